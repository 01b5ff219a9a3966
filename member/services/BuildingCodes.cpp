/*
 * Turns design method numbers into the names that files store and back again, with both ways
 * composing the name in one place, and checks the table of codes while compiling.
 */
#include "BuildingCodes.h"

#include <string_view>

#include "platform/Error.h"

namespace selvara {
namespace {

// The row of a new edition begins as a copy. What stays in it of the former one would pass for that.
constexpr bool isHalfCopied(const BuildingCode& row, const BuildingCode& other) {
    if (row.DesignMethod == other.DesignMethod) return true;
    // Year 0 exempts a row: NBCAllowableStress shares the edition "2009" with IBC2009.
    if (row.Year == 0 || other.Year == 0 || row.Combinations() != std::string_view(other.Combinations()))
        return false;
    return row.Year == other.Year || row.Name == std::string_view(other.Name) ||
           row.Edition == std::string_view(other.Edition) ||
           row.StoredYear == std::string_view(other.StoredYear);
}
constexpr bool isHalfCopied() {
    for (const BuildingCode& row : buildingCodes)
        for (const BuildingCode& other : buildingCodes)
            if (&row != &other && isHalfCopied(row, other)) return true;
    return false;
}
static_assert(!isHalfCopied(), "A building code still has a value of the one that it was copied from.");

std::string storedName(const StringTable& texts, const BuildingCode& code) {
    // Text number 0 must not be looked up, as the table throws for a number that it lacks.
    return code.StoredText == 0 ? "" : texts[code.StoredText] + code.StoredYear;
}

}  // namespace

void refuseUnknownCode() {
    throw platform::Error(platform::errObjectBase,
                          "The file has a building code that this version of Selvara™ does not know.",
                          "BuildingCodes");
}

std::string designMethodName(const StringTable& texts, std::int32_t designMethod) {
    // 0 yields the empty name of the 2009 code, and an unknown number throws.
    return storedName(texts, buildingCode(designMethod));
}

std::int32_t designMethodNamed(const StringTable& texts, platform::Text name) {
    for (const BuildingCode& code : buildingCodes)
        if (!name.empty() && name == storedName(texts, code)) return code.DesignMethod;
    return 0;
}

}  // namespace selvara
