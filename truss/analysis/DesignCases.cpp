// Which combinations and patterns each load group is designed for, and with which factors.
#include <cmath>

#include "LoadCaseSteps.h"
#include "LoadGroups.h"

namespace trelvapi {

namespace {

constexpr double lowestLongTermFactor = 0.65;

Pattern highestPattern(const LoadContext& context) {
    const ByEnd<bool>& cantilever = context.index.CantileverEnd;
    if (context.input.UnbalancedLoadPercent == 0) return Pattern::full;
    if (cantilever[End::left] && cantilever[End::right]) return Pattern::rightCantileverReduced;
    return cantilever[End::left] || cantilever[End::right] ? Pattern::spanReduced : Pattern::full;
}

// The classes of a group that have an analysis case, and those that have one to be patterned.
struct AnalysedClasses {
    ByLoadClass<bool> any;
    ByLoadClass<bool> patterned;
};

AnalysedClasses analysedClasses(const MemberLoadTables& loads, int group) {
    AnalysedClasses classes;
    for (const AnalysisCase& analysed : loads.AnalysisCases) {
        if (analysed.CaseGroup != group) continue;
        classes.any[analysed.CaseClass] = true;
        classes.patterned[analysed.CaseClass] |= analysed.isPatternPiece();
    }
    return classes;
}

// Snow and roof load never act together: a group with both is designed for each.
bool suitsRoofLoads(const LoadCombination& combination, const TrussLoadGroup& group) {
    return std::ranges::all_of(std::array{LoadClass::snow, LoadClass::roof}, [&](LoadClass loadClass) {
        return combination.CombinationFactor[loadClass] == 0 || holdsClass(group, loadClass);
    });
}

// The combination's highest class, if the group is to be designed for it.
std::optional<LoadClass> governingClass(const LoadCombination& combination, const TrussLoadGroup& group,
                                        const AnalysedClasses& classes) {
    std::optional<LoadClass> highest;
    for (LoadClass loadClass : allLoadClasses) {
        if (combination.CombinationFactor[loadClass] != 0) highest = loadClass;
    }
    if (!highest || combination.CombinationFactor[*highest] < 0 || !classes.any[*highest])
        return std::nullopt;
    if (combination.NegLoadOnly[*highest] && !group.GroupUpliftFlags[*highest]) return std::nullopt;
    return suitsRoofLoads(combination, group) ? highest : std::nullopt;
}

bool isPatterned(const LoadCombination& combination, const AnalysedClasses& classes) {
    return std::ranges::any_of(allLoadClasses, [&](LoadClass loadClass) {
        return classes.patterned[loadClass] && combination.CombinationFactor[loadClass] != 0;
    });
}

// By limit states the companion loads count too: floor load in the combinations 3 and 5, floor or snow load
// in 6 and 7.
bool UpliftDeadFactorApplies(DesignMethod method, const ByLoadClass<bool>& uplift, LoadClass principal,
                             int id) {
    if (uplift[principal]) return true;
    if (method != DesignMethod::limitStates) return false;
    if (id == 3 || id == 5) return uplift[LoadClass::live];
    return (id == 6 || id == 7) && (uplift[LoadClass::live] || uplift[LoadClass::snow]);
}

// A lower one for dead load that holds the truss down comes beside the usual one, not in its place: the same
// group may press other parts down.
std::vector<double> deadLoadFactors(DesignMethod method, const LoadFactorTables& factors, int id,
                                    const TrussLoadGroup& group) {
    const LoadCombination& combination = factors.Combinations[id];
    const LoadClass principal = combination.CombinationLoadClass;
    if (principal == LoadClass::none) return {0};
    const double usual = combination.LoadFactor[LoadClass::dead];
    if (principal == LoadClass::dead) return {usual};

    const double holdingDown = factors.UpliftFactors[principal];
    const bool needsBoth = holdingDown != 0 && holdingDown != usual &&
                           UpliftDeadFactorApplies(method, group.GroupUpliftFlags, principal, id);
    return needsBoth ? std::vector{usual, holdingDown} : std::vector{usual};
}

void listCasesOfGroup(const LoadFactorTables& factors, int position, AnalysedLayout& layout) {
    LoadCaseTables& cases = layout.cases;
    const TrussLoadGroup& group = layout.loadList.Groups[position];
    const AnalysedClasses classes = analysedClasses(layout.loads, position);
    for (int id = deadLoadCombination; id <= lastCombination; ++id) {
        const LoadCombination& combination = factors.Combinations[id];
        const std::optional<LoadClass> governing = governingClass(combination, group, classes);
        if (!governing) continue;

        const Pattern first = id == deadLoadCombination ? Pattern::deadLoad : Pattern::full;
        const Pattern last = isPatterned(combination, classes) ? cases.HighestPattern : first;
        ByLoadClass<double> loadFactors = combination.LoadFactor;
        for (const double deadFactor : deadLoadFactors(cases.Method, factors, id, group)) {
            loadFactors[LoadClass::dead] = deadFactor;
            for (int pattern = numberOf(first); pattern <= numberOf(last); ++pattern) {
                cases.DesignCases.add({combination.LoadCombinationReferenceNumber, id, *governing, position,
                                       static_cast<Pattern>(pattern)});
                cases.CaseLoadFactors.add(loadFactors);
                cases.CaseCombinationFactors.add(combination.CombinationFactor);
            }
        }
    }
}

double groupDurationFactor(const AnalysedLayout& layout, int group, LoadClass loadClass) {
    if (std::ranges::count(layout.cases.DesignCases, loadClass, &DesignCase::GoverningLoadClass) == 0)
        return 1;
    double dead = 0, others = 0;
    for (int number = 1; number <= layout.loads.AnalysisCaseCount(); ++number) {
        const AnalysisCase& analysed = layout.loads.AnalysisCases[number];
        if (analysed.CaseGroup != group) continue;
        (analysed.CaseClass == LoadClass::dead ? dead : others) +=
            carriedLoad(layout.results.Reaction[number]);
    }
    if (others <= 0 || dead <= others) return 1;
    return std::max(1 - std::log10(dead / others) / 2, lowestLongTermFactor);
}

void SetLimitStatesDurationFactors(Application application, AnalysedLayout& layout) {
    LoadCaseTables& cases = layout.cases;
    for (int group = 1; group <= layout.loadList.Groups.size(); ++group) {
        if (layout.loadList.Groups[group].LoadGroup == safeLoadGroup) continue;
        for (LoadClass loadClass : {LoadClass::live, LoadClass::snow}) {
            const auto factor = static_cast<float>(groupDurationFactor(layout, group, loadClass));
            cases.Durations.Groups[group][DesignMethod::limitStates][loadClass] = factor;
            if (numberOf(loadClass) == numberOf(application))
                cases.ApplicationLoadFactor = std::min(cases.ApplicationLoadFactor, factor);
        }
    }
}

}  // namespace

void ListDesignCases(const LoadContext& context, const LoadFactorTables& factors, AnalysedLayout& layout) {
    LoadCaseTables& cases = layout.cases;
    cases.Method = context.job.project.DesignMethodologyID;
    cases.HighestPattern = highestPattern(context);
    for (int group = 1; group <= layout.loadList.Groups.size(); ++group)
        listCasesOfGroup(factors, group, layout);

    for (int number = 1; number <= cases.DesignCaseCount(); ++number) {
        const DesignCase& row = cases.DesignCases[number];
        if (row.GroupPosition == layout.loadList.BaseGroupIndex && row.PatternNumber == Pattern::full &&
            row.LoadCombinationID == numberOf(context.parameters.ApplicationLoadTYPE)) {
            cases.LiveDeflectionCase = number;
        }
    }
}

void setDurationFactors(const LoadContext& context, AnalysedLayout& layout) {
    const DurationFactorSet& project = context.job.durations.Project;
    layout.cases.Durations = {
        project, Table<DurationFactorSet>::withBounds(0, layout.loadList.Groups.size(), project)};
    layout.cases.ApplicationLoadFactor = context.parameters.ApplicationLoadFactor;
    if (layout.cases.Method == DesignMethod::limitStates)
        SetLimitStatesDurationFactors(context.parameters.MemberApplication, layout);
}

}  // namespace trelvapi
