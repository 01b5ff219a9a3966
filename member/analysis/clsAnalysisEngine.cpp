#include "clsAnalysisEngine.h"

#include <algorithm>
#include <cmath>

#include "Numbers.h"
#include "PlacedLoads.h"
#include "SolvedBeam.h"
#include "Texts.h"
#include "clsAnalysis.h"

namespace selvara {

namespace {

constexpr char typeLetters[loadTypeCount + 1] = "DLSRWE";

// "D+L" with its factors: "1.2D+1.6L". A type that takes no part loses its letter.
std::string elementName(const LoadCombinationRow& row) {
    if (row.isSafe() || row.isUnfactored()) return row.Elements;
    std::string name;
    for (char letter : row.Elements) {
        const auto type = std::string_view(typeLetters).find(letter);
        if (type == std::string_view::npos)
            name += letter;
        else if (std::abs(row.Factors[type]) >= 0.0002)
            name += platform::format(row.Factors[type], "0.0##") + letter;
    }
    return platform::replaceAll(platform::replaceAll(name, "--", "-"), "+-", "-");
}

}  // namespace

clsAnalysisEngine::clsAnalysisEngine(clsSystem& system, const StringTable& texts)
    : BeamAnalysis(texts), system(system) {}
clsAnalysisEngine::~clsAnalysisEngine() = default;

void clsAnalysisEngine::DoAnalysis(const AnalysisRun& run) {
    const DeadLoadFactors factors = system.SetupLoadCombinations(designMethod);
    std::vector<LoadRecord> loads = placedLoads(*beam);
    const LoadDuration longest = liveDurations(loads).back();
    solve(std::move(loads), {longest}, false);
    for (int kind : {0, 1}) {
        Combinations& list = kind == 0 ? strength : service;
        list.Analyses.clear();
        for (const LoadCombinationRow& row : system.LoadCombinations(kind)) {
            if (!applies(row)) continue;
            list.Analyses.push_back(analysisOf(row, factors));
            list.Analyses.back()->solveFor(run);
        }
    }
    CalculateShearsMoments(run.OC, run.MemberWeight);
    if (run.DisplayAllGraphs)
        for (const auto& analysis : strength.Analyses) analysis->DrawAnalysisTrace(run);
}

// A member always has dead load: its own weight.
bool clsAnalysisEngine::applies(const LoadCombinationRow& row) const {
    std::array<bool, loadTypeCount> present{true};
    for (const LoadRecord& load : beam->Loads) present[load.DurationIndex] = true;
    bool any = false;
    for (int type = 0; type < loadTypeCount; ++type) {
        if (row.Factors[type] == 0) continue;
        if (!present[type]) return row.isUnfactored();
        any = true;
    }
    return any || row.isUnfactored();
}

// Its loads carry the combination's factors, and it has results wherever any load of the member begins or
// ends.
std::unique_ptr<clsAnalysis> clsAnalysisEngine::analysisOf(const LoadCombinationRow& row,
                                                           const DeadLoadFactors& dead) const {
    auto analysis = std::make_unique<clsAnalysis>(texts);
    BeamTables& own = *analysis->beam;
    own.Members = beam->Members;
    own.Supports = beam->Supports;
    own.Holes = beam->Holes;
    own.TotalLength = beam->TotalLength;
    for (const Station& station : solved->stations()) own.ResultLocations.push_back(station.Position);

    std::int16_t longest = Dead;
    float duration = row.LoadDuration;
    for (LoadRecord load : beam->Loads) {
        const double factor = row.Factors[load.DurationIndex];
        if (factor == 0 || (row.isSafe() && load.DurationIndex != Dead)) continue;
        load.StartIntensity *= factor;
        load.EndIntensity *= factor;
        if (load.DurationIndex == Dead) load.Category = deadPart;
        longest = std::max(longest, load.DurationIndex);
        // The user may have set another duration for the snow on a roof.
        if (load.ApplicationLoad != 0 && load.DurationIndex == Snow && load.DurationFactor != 0)
            duration = load.DurationFactor;
        own.Loads.push_back(load);
    }
    if (longest != Snow) duration = row.LoadDuration;
    if (row.isSafe()) longest = Floor;  // of the check load to come

    analysis->LoadCombination({
        .ID = row.ID,
        .Use = row.Use,
        .Description = row.Description,
        .LoadDuration = duration,
        .LoadDurationID = longest,
        .LoadDurationDL = loadDurationDL,
        .Element = row.Elements,
        .ElementName = elementName(row),
        .Factors = row.Factors,
        .FactorsATE = {0, row.FactorsATE[Floor], row.FactorsATE[Snow], dead.DeadOnlyFactor, dead.UpliftFactor,
                       0},
        .ElementID = row.ElementID
    });
    analysis->DesignMethod(designMethod);
    return analysis;
}

void clsAnalysisEngine::CalculateShearsMoments(float spacing, float memberWeight) {
    const float applied = spacing == 0 ? 1 : spacing;
    for (const Combinations* list : {&strength, &service})
        for (const auto& analysis : list->Analyses) analysis->CalculateShearsMoments(applied, memberWeight);
    solved->apply(applied, std::max(memberWeight, 0.0f) / nominalWeight);
}

IAnalysis* clsAnalysisEngine::BasicLoadAnalysis() {
    const int position = strength.positionOf(0, "Safe");
    return position == 0 ? nullptr : strength.Analyses[position - 1].get();
}

}  // namespace selvara
