// The optional file that narrows the products on offer.
#pragma once
#include "CodeLists.h"

namespace selvara {

AvailabilityLists readAvailabilityFile(std::string content);

}  // namespace selvara
