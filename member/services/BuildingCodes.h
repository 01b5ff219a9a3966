// The building codes that members are designed by. Whatever differs from one to the next stands here; what
// follows from its family is told by its number (DesignMethod.h).
#pragma once
#include <algorithm>
#include <cstdint>
#include <iterator>

#include "DesignMethod.h"
#include "StringTable.h"
#include "platform/Value.h"

namespace selvara {

struct BuildingCode {
    std::int32_t DesignMethod;  // a DesignMethodCode
    std::int32_t Year;          // 0 for one that is not offered any more
    const char* Name;           // as lists and menus show it

    // Under these names its load combinations stand in the system database.
    constexpr const char* Combinations() const { return isLimitStates(DesignMethod) ? "NBC LSD" : "IBC ASD"; }
    const char* Edition;
    // Bring snow and wind, as they are entered under this code, to the level of service. The maps of ASCE 7
    // are for that of strength since its editions of 2022 and 2010.
    constexpr double ServiceSnow() const { return !isLimitStates(DesignMethod) && Year >= 2024 ? 0.7 : 1; }
    constexpr double ServiceWind() const { return !isLimitStates(DesignMethod) && Year >= 2012 ? 0.6 : 1; }

    // The name under which it is stored: a text, and what follows it. That of 2009 has none.
    std::int32_t StoredText;
    const char* StoredYear;
};

// In the order in which they are offered.
constexpr BuildingCode buildingCodes[] = {
    // clang-format off
    {IBC2024,            2024, "2024 IBC ASD (US)",     "2024", 1620, " 2024"},
    {IBC2021,            2021, "2021 IBC ASD (US)",     "2021", 1620, " 2021"},
    {IBC2018,            2018, "2018 IBC ASD (US)",     "2018", 1620, " 2018"},
    {IBC2015,            2015, "2015 IBC ASD (US)",     "2015", 1620, " 2015"},
    {IBC2012,            2012, "2012 IBC ASD (US)",     "2012", 1620, " 2012"},
    {IBC2009,            2009, "2009 IBC ASD (US)",     "2009", 0,    ""     },
    {NBC2015,            2015, "2015 NBC LSD (Canada)", "2015", 1618, " 2015"},
    {NBC2010,            2010, "2010 NBC LSD (Canada)", "2005", 1618, ""     },
    {NBCAllowableStress, 0,    "",                      "2009", 1619, ""     },
    // clang-format on
};

// Only a newer program knows it. 0 is none at all.
constexpr bool isUnknownCode(std::int32_t designMethod) {
    return designMethod != 0 && std::ranges::find(buildingCodes, designMethod, &BuildingCode::DesignMethod) ==
                                    std::end(buildingCodes);
}

[[noreturn]] void refuseUnknownCode();

// That of 2009 for 0. An unknown one is refused: the loads would mean something else.
constexpr const BuildingCode& buildingCode(std::int32_t designMethod) {
    if (isUnknownCode(designMethod)) refuseUnknownCode();
    return *std::ranges::find(buildingCodes, designMethod == 0 ? IBC2009 : designMethod,
                              &BuildingCode::DesignMethod);
}

// Loads that are entered at the level of service under some codes, and at that of strength under others.
struct LeveledLoad {
    const char* Name;
    std::int16_t LoadType;
    double (BuildingCode::*ToService)() const;

    bool isService(const BuildingCode& code) const { return (code.*ToService)() == 1; }
};
constexpr LeveledLoad leveledLoads[] = {
    {"Snow", Snow, &BuildingCode::ServiceSnow},
    {"Wind", Wind, &BuildingCode::ServiceWind},
};

// The name that is stored: "Allowable Stress Design 2018"; empty for the code of 2009.
std::string designMethodName(const StringTable& texts, std::int32_t designMethod);

// The code with exactly this stored name, else 0.
std::int32_t designMethodNamed(const StringTable& texts, platform::Text name);

}  // namespace selvara
