// The keys of boxes for numbers and lengths, for textBox() and typedChoice(). No number gets a
// sign twice. The first key empties a box whose whole text is selected, even a key that is then refused.
#pragma once
#include <string>

#include "platform/qt/Entry.h"
#include "truss/services/Services.h"

namespace trelvapi {

platform::KeyFilter numberKeys(const Services& services, std::string extra = {}, std::string refused = {});
platform::KeyFilter dimensionKeys(const Services& services);

}  // namespace trelvapi
