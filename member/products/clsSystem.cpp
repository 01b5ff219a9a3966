#include "clsSystem.h"

#include <algorithm>

#include "DesignMethodName.h"
#include "Services.h"

namespace selvara {
namespace {

using platform::as;
using platform::Rows;

constexpr std::int32_t unitedStates = 0x10000, canada = 0x20000;

// What the table of load combinations calls a design method.
struct CodeEdition {
    std::int32_t DesignMethod;
    const char *BuildingCode, *Edition;
};
constexpr CodeEdition codeEditions[] = {
    {IBC2012, "IBC ASD", "2012"},
    {IBC2015, "IBC ASD", "2015"},
    {IBC2018, "IBC ASD", "2018"},
    {IBC2021, "IBC ASD", "2021"},
    {IBC2024, "IBC ASD", "2024"},
    {NBC2010, "NBC LSD", "2005"},
    {NBC2015, "NBC LSD", "2015"},
    {IBC2009, "IBC ASD", "2009"}, // and every other code
};

LoadFactors factors(const Rows& row, const char* suffix) {
    constexpr const char* types[] = {"Dead", "Floor", "Snow", "Roof", "Wind", "Quake"};
    LoadFactors values;
    std::transform(std::begin(types), std::end(types), values.begin(),
                   [&](const char* type) { return as<double>(row[std::string(type) + suffix]); });
    return values;
}

LoadCombinationRow combination(const Rows& row) {
    return {.ID = as<std::int32_t>(row["ID"]),
            .ElementID = as<std::int32_t>(row["Element ID"]),
            .Elements = textOf(row["Elements"]),
            .Description = textOf(row["Description"]),
            .Use = textOf(row["Use"]),
            .LoadDuration = as<float>(row["Load Duration"]),
            .Factors = factors(row, ""),
            .FactorsATE = factors(row, "_FactorATE")};
}

DeadLoadFactors deadLoadFactors(const std::vector<LoadCombinationRow>& strength) {
    DeadLoadFactors found;
    for (const LoadCombinationRow& row : strength) {
        const auto dead = static_cast<float>(row.Factors[Dead]);
        if (dead == 0) continue;
        found.DeadOnlyFactor = std::max(found.DeadOnlyFactor, dead);
        found.UpliftFactor = found.UpliftFactor == 0 ? dead : std::min(found.UpliftFactor, dead);
    }
    return found;
}

}  // namespace

clsSystem::clsSystem(Services& services) : services(services) {
    DataSource(
        platform::Database::open(services.application.Path(platform::Folder::commonData) / "Selvara.sys"));
}

DeadLoadFactors clsSystem::SetupLoadCombinations(std::int32_t designMethod) {
    strength.clear();
    service.clear();
    if (designMethod == 0) return {};

    const auto* code =
        std::find_if(std::begin(codeEditions), std::end(codeEditions) - 1,
                     [&](const CodeEdition& each) { return each.DesignMethod == designMethod; });
    for (Rows row = database.read({
             "SELECT * FROM LoadCombinations WHERE [Building Code] = ? AND Edition = ? ORDER BY rowid",
             {code->BuildingCode, code->Edition}
    });
         row.any(); row.next()) {
        const LoadCombinationRow next = combination(row);
        (next.Use == "Strength" ? strength : service).push_back(next);
    }

    const auto safe =
        std::find_if(strength.begin(), strength.end(), [](const auto& row) { return row.isSafe(); });
    if (safe != strength.end()) safeLoadElement = static_cast<std::int16_t>(safe->ElementID);
    return deadLoadFactors(strength);
}

const std::vector<LoadCombinationRow>& clsSystem::LoadCombinations(int index) const {
    return index == 0 ? strength : service;
}

std::int32_t clsSystem::BuildingCodeRegion(std::int32_t designMethod, platform::Text name) const {
    if (designMethod == 0) {
        const std::string& allowableStress = services.texts[1620];
        if (name.empty() || name == allowableStress) return unitedStates;
        designMethod = designMethodNamed(services.texts, name);
        if (designMethod == 0)  // the year alone
            designMethod = designMethodNamed(services.texts, allowableStress + " " + std::string(name));
    }
    const bool known =
        std::any_of(std::begin(codeEditions), std::end(codeEditions),
                    [&](const CodeEdition& each) { return each.DesignMethod == designMethod; });
    return known && !isLimitStates(designMethod) ? unitedStates : canada;
}

}  // namespace selvara
