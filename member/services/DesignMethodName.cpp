/*
 * Maps design methods to names and back by walking one small table, where a name is a numbered
 * text followed by a year.
 */
#include "DesignMethodName.h"

namespace selvara {
namespace {

struct MethodName {
    std::int32_t designMethod, text;
    const char* year;
};
constexpr MethodName names[] = {
    // clang-format off
    {IBC2012,            1620, " 2012"},
    {IBC2015,            1620, " 2015"},
    {IBC2018,            1620, " 2018"},
    {IBC2021,            1620, " 2021"},
    {IBC2024,            1620, " 2024"},
    {NBC2010,            1618, ""     },
    {NBC2015,            1618, " 2015"},
    {NBCAllowableStress, 1619, ""     },
    // clang-format on
};

}  // namespace

std::string designMethodName(const StringTable& texts, std::int32_t designMethod) {
    // IBC2009 has no row, so it gets the same empty name as an unknown number.
    for (const MethodName& name : names)
        if (name.designMethod == designMethod) return texts[name.text] + name.year;
    return {};
}

std::int32_t designMethodNamed(const StringTable& texts, platform::Text name) {
    // The year must match as well: text 1618 alone means NBC2010, with " 2015" it means NBC2015.
    for (const MethodName& each : names)
        if (name == texts[each.text] + each.year) return each.designMethod;
    return 0;
}

}  // namespace selvara
