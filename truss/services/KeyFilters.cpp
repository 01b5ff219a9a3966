#include "KeyFilters.h"

#include "Texts.h"

namespace trelvapi {

using namespace platform;

bool NumericKeyFilter(const Services& services, char key, Text extra, Text refused) {
    const auto isIn = [&](Text keys) { return findText(keys, {&key, 1}) != Text::npos; };
    if ((isIn("1234567890.\"\b") || isIn(extra)) && !isIn(refused)) return true;
    BeepUser(services);
    return false;
}

bool DimensionKeyFilter(const Services& services, char key, Text extra) {
    return NumericKeyFilter(services, key, std::string("',m").append(extra));
}

}  // namespace trelvapi
