#include "clsAnalysisEngine.h"

#include <algorithm>
#include <cmath>
#include <ranges>

#include "PlacedLoads.h"
#include "SolvedBeam.h"
#include "clsAnalysis.h"
#include "platform/Numbers.h"
#include "platform/Texts.h"

namespace selvara {

namespace {

bool isCheckLoad(const LoadCombinationRow& row) {
    return row.Kind == CombinationKind::concentratedLoad;
}

constexpr char typeLetters[loadTypeCount + 1] = "DLSRWE";

// "D+L" with its factors: "1.2D+1.6L". A type that takes no part loses its letter.
std::string elementName(const LoadCombinationRow& row) {
    if (row.Kind != CombinationKind::ofCode) return row.Elements;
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

// The check for a concentrated load takes only the dead loads.
std::vector<LoadRecord> factoredLoads(const std::vector<LoadRecord>& loads, const LoadCombinationRow& row) {
    std::vector<LoadRecord> factored;
    for (LoadRecord load : loads) {
        const double factor = row.Factors[load.DurationIndex];
        if (factor == 0 || (isCheckLoad(row) && load.DurationIndex != Dead)) continue;
        load.StartIntensity *= factor;
        load.EndIntensity *= factor;
        if (load.DurationIndex == Dead) load.Category = deadPart;
        factored.push_back(load);
    }
    return factored;
}

// Storage areas are told by their live load per area, also where a row replaces that of the application. Of a
// row that changes along the member its heavier end counts.
bool isStorageArea(const std::vector<LoadRecord>& loads) {
    constexpr double storageLoad = 100, tolerance = 0.072;  // psf
    return std::ranges::any_of(loads, [](const LoadRecord& load) {
        return (load.ApplicationLoad != 0 || (load.Replace && load.PerSpacing)) &&
               load.Category == livePart && load.DurationIndex == Floor &&
               -std::min(load.StartIntensity, load.EndIntensity) * platform::inchesPerFoot >=
                   storageLoad - tolerance;
    });
}

// As the companion of another load their floor load has a factor that is larger by a half (NBC, 4.1.3.2.(7)).
// As the principal load it has no more than ever.
void raiseCompanion(double& floorFactor) {
    constexpr double principalFactor = 1.5;
    if (floorFactor > 0) floorFactor = std::min(floorFactor + 0.5, principalFactor);
}

// Where snow is the last to come, the duration that was set for the roof's own snow goes before the code's.
float loadDuration(const LoadCombinationRow& row, const std::vector<LoadRecord>& loads, int longest) {
    if (longest == Snow)
        for (const LoadRecord& load : loads)
            if (load.ApplicationLoad != 0 && load.DurationIndex == Snow && load.DurationFactor != 0)
                return load.DurationFactor;
    return row.LoadDuration;
}

}  // namespace

clsAnalysisEngine::clsAnalysisEngine(clsSystem& system, const StringTable& texts)
    : BeamAnalysis(texts), system(system) {}
clsAnalysisEngine::~clsAnalysisEngine() = default;

void clsAnalysisEngine::DoAnalysis(const AnalysisRun& run) {
    std::vector<LoadRecord> loads = placedLoads(*beam);
    const LoadDuration longest = liveDurations(loads).back();
    solve(std::move(loads), {longest}, false);

    system.SetupLoadCombinations(designMethod);
    const bool isStorage = isLimitStates(designMethod) && isStorageArea(beam->Loads);
    for (Combinations* list : {&strength, &service}) {
        list->Analyses.clear();
        for (LoadCombinationRow row : system.LoadCombinations(list == &strength ? 0 : 1)) {
            if (!applies(row)) continue;
            if (isStorage && list == &strength) raiseCompanion(row.Factors[Floor]);
            for (const LiveLoads live : {allLiveLoads, downwardAlone, upwardAlone, apart}) {
                if (!mayCome(row, live)) continue;
                list->Analyses.push_back(analysisOf(row, live));
                list->Analyses.back()->solveFor(run);
            }
        }
    }
    CalculateShearsMoments(run.OC, run.MemberWeight);
}

void clsAnalysisEngine::DrawAnalysisTrace(PreviewWindows& windows, const AnalysisRun& run) {
    for (const auto& analysis : strength.Analyses) analysis->DrawAnalysisTrace(windows, run);
}

// A member always has dead load: its own weight. The check for a concentrated load brings its live load
// along.
bool clsAnalysisEngine::applies(const LoadCombinationRow& row) const {
    if (isCheckLoad(row)) return row.Factors[Dead] != 0;
    const bool isAsEntered = row.Kind == CombinationKind::asEntered;
    std::array<bool, loadTypeCount> present{true};
    for (const LoadRecord& load : beam->Loads) present[load.DurationIndex] = true;
    bool any = false;
    for (int type = 0; type < loadTypeCount; ++type) {
        if (row.Factors[type] == 0) continue;
        if (!present[type]) return isAsEntered;
        any = true;
    }
    return any || isAsEntered;
}

// Any live load may be absent while others act (ASCE 7, 2.4.1 and 4.3.3). Of one type, those that lift the
// member may come without the others, and the other way round; different types have combinations without each
// other. And loads that lift one span may come with those that press on the next, or beyond a hole.
bool clsAnalysisEngine::mayCome(const LoadCombinationRow& row, LiveLoads live) const {
    if (live == allLiveLoads || row.Kind != CombinationKind::ofCode) return live == allLiveLoads;
    std::array<bool, loadTypeCount> up{}, down{};
    for (const LoadRecord& load : beam->Loads)
        if (load.Category == livePart && row.Factors[load.DurationIndex] != 0)
            (load.isUpward() ? up : down)[load.DurationIndex] = true;
    if (live == apart)
        return (memberCount() > 1 || !beam->Holes.empty()) && std::ranges::count(up, true) > 0 &&
               std::ranges::count(down, true) > 0;
    return std::ranges::any_of(std::views::iota(0, loadTypeCount),
                               [&](int type) { return up[type] && down[type]; });
}

// It has results wherever any load of the member begins or ends.
std::unique_ptr<clsAnalysis> clsAnalysisEngine::analysisOf(const LoadCombinationRow& row,
                                                           LiveLoads live) const {
    auto analysis = std::make_unique<clsAnalysis>(texts);
    constexpr const char* parts[] = {"", ", downward alone", ", upward alone", ", upward and downward apart"};
    BeamTables& own = *analysis->beam;
    own.Members = beam->Members;
    own.Supports = beam->Supports;
    own.Holes = beam->Holes;
    own.TotalLength = beam->TotalLength;
    own.Loads = factoredLoads(beam->Loads, row);
    if (live == apart) {
        for (LoadRecord& load : own.Loads)
            if (load.Category == livePart && load.isUpward()) load.Category = liftingPart;
    } else if (live != allLiveLoads) {
        std::erase_if(own.Loads, [&](const LoadRecord& load) {
            return load.Category == livePart && load.isUpward() != (live == upwardAlone);
        });
    }
    for (const Station& station : solved->stations()) own.ResultLocations.push_back(station.Position);

    int longest = isCheckLoad(row) ? Floor : Dead;
    for (const LoadRecord& load : own.Loads) longest = std::max<int>(longest, load.DurationIndex);
    analysis->LoadCombination({.ID = row.ID,
                               .Use = row.Use,
                               .Description = row.Description + parts[live],
                               .LoadDuration = loadDuration(row, own.Loads, longest),
                               .LoadDurationID = longest,
                               .LoadDurationDL = loadDurationDL,
                               .Kind = row.Kind,
                               .Element = row.Elements,
                               .ElementName = elementName(row),
                               .Factors = row.Factors,
                               .FactorsATE = row.FactorsATE,
                               .ElementID = row.ElementID});
    analysis->DesignMethod(designMethod);
    return analysis;
}

void clsAnalysisEngine::CalculateShearsMoments(float spacing, float memberWeight) {
    if (spacing != 0)
        for (const auto& analysis : strength.Analyses) analysis->takeSpacing(spacing);
    const float applied = spacing == 0 ? 1 : spacing;
    for (const Combinations* list : {&strength, &service})
        for (const auto& analysis : list->Analyses) analysis->CalculateShearsMoments(applied, memberWeight);
    solved->apply(applied, std::max(memberWeight, 0.0f) / nominalWeight);
}

IAnalysis* clsAnalysisEngine::BasicLoadAnalysis() {
    const auto found =
        std::ranges::find_if(strength.Analyses, [](const auto& analysis) { return analysis->isCheckLoad(); });
    return found == strength.Analyses.end() ? nullptr : found->get();
}

}  // namespace selvara
