// The keys of boxes for numbers, for textBox() and typedChoice(). No sign is typed twice, and the first key
// empties a box whose whole text is selected, even a key that is then refused. A box for a length takes any
// key: without one of them, "10ft6in" would be another length.
#pragma once
#include <string>

#include "platform/qt/Entry.h"
#include "truss/services/Services.h"

namespace trelvapi {

platform::KeyFilter numberKeys(const Services& services, std::string extra = {}, std::string refused = {});

}  // namespace trelvapi
