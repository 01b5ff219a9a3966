/*
 * Reads a building code's load combinations from the system database and keeps the set of one code
 * in memory, split into strength and service rows. Each row of the table becomes a
 * LoadCombinationRow, and the dead load factors are derived from the strength rows. combinationsOf
 * reads afresh and leaves the kept set alone, while SetupLoadCombinations replaces it, so
 * LoadCombinations answers for the code that was set up last.
 */
#include "clsSystem.h"

#include <algorithm>

#include "member/services/BuildingCodes.h"
#include "member/services/Services.h"
#include "platform/Error.h"
#include "platform/UserCopy.h"

namespace selvara {
namespace {

using platform::as;
using platform::Rows;

constexpr std::int32_t unitedStates = 0x10000, canada = 0x20000;

LoadFactors factors(const Rows& row, const char* suffix) {
    constexpr const char* types[] = {"Dead", "Floor", "Snow", "Roof", "Wind", "Quake"};
    LoadFactors values;
    // Writes without a bound, so types must hold exactly loadTypeCount names, in the order of the
    // load type indexes. With the suffix "_FactorATE" the third value comes from the column
    // "Snow_FactorATE".
    std::transform(std::begin(types), std::end(types), values.begin(),
                   [&](const char* type) { return as<double>(row[std::string(type) + suffix]); });
    return values;
}

CombinationKind kindOf(platform::Text elements) {
    return elements == "Safe"          ? CombinationKind::concentratedLoad
           : elements == "Un-factored" ? CombinationKind::asEntered
                                       : CombinationKind::ofCode;
}

LoadCombinationRow combination(const Rows& row) {
    return {.ID = as<std::int32_t>(row["ID"]),
            .ElementID = as<std::int32_t>(row["Element ID"]),
            .Kind = kindOf(textOf(row["Elements"])),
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
        // Dead load takes no part in such a row. Let in, its 0 would pull the smallest factor down
        // to 0, which below stands for none found yet. Factors 1, 0 and 0.6 give 1 and 0.6.
        if (dead == 0) continue;
        found.DeadOnlyFactor = std::max(found.DeadOnlyFactor, dead);
        found.UpliftFactor = found.UpliftFactor == 0 ? dead : std::min(found.UpliftFactor, dead);
    }
    return found;
}

}  // namespace

clsSystem::clsSystem(Services& services) : services(services) {
    const platform::Path installed = services.application.Path(platform::Folder::commonData) / "Selvara.sys";
    DataSource(platform::Database::open(platform::readableVersion(installed)));
}

std::vector<LoadCombinationRow> clsSystem::combinationsOf(std::int32_t designMethod) const {
    const BuildingCode& code = buildingCode(designMethod);
    std::vector<LoadCombinationRow> combinations;
    platform::Sql query{
        "SELECT * FROM LoadCombinations WHERE [Building Code] = ? AND Edition = ? ORDER BY rowid"};
    query.bound = {code.Combinations(), code.Edition};
    for (Rows row = database.read(query); row.any(); row.next()) combinations.push_back(combination(row));
    // Without them a member would carry no load, and pass.
    if (combinations.empty())
        throw platform::Error(platform::errObjectBase,
                              std::string("No load combinations are installed for ") + code.Combinations() +
                                  " " + code.Edition + ".",
                              "clsSystem");
    return combinations;
}

DeadLoadFactors clsSystem::SetupLoadCombinations(std::int32_t designMethod) {
    if (designMethod == codeInMemory) return deadFactors;
    // Forgotten before the read, as combinationsOf may throw: a second call with the same code
    // then reads again instead of returning early with emptied lists.
    codeInMemory.reset();
    strength.clear();
    service.clear();
    for (const LoadCombinationRow& row : combinationsOf(designMethod))
        (row.isStrength() ? strength : service).push_back(row);
    // The first such row in table order decides where a code has several.
    const auto safe =
        std::ranges::find(strength, CombinationKind::concentratedLoad, &LoadCombinationRow::Kind);
    if (safe != strength.end()) safeLoadElement = static_cast<std::int16_t>(safe->ElementID);
    deadFactors = deadLoadFactors(strength);
    codeInMemory = designMethod;
    return deadFactors;
}

// The reference stays good, but the rows behind it change when another code is set up.
const std::vector<LoadCombinationRow>& clsSystem::LoadCombinations(int index) const {
    return index == 0 ? strength : service;
}

std::int32_t clsSystem::BuildingCodeRegion(std::int32_t designMethod, platform::Text name) const {
    if (designMethod == 0) {
        const std::string& allowableStress = services.texts[1620];
        if (name.empty() || name == allowableStress) return unitedStates;
        designMethod = designMethodNamed(services.texts, name);
        // If "2015" is not found as it stands, it is looked up again with the allowable stress
        // text and a blank before it. A name that fails both times leaves 0 and counts as
        // Canadian.
        if (designMethod == 0)  // the year alone
            designMethod = designMethodNamed(services.texts, allowableStress + " " + std::string(name));
    }
    return designMethod == 0 || isCanadian(designMethod) ? canada : unitedStates;
}

}  // namespace selvara
