// Which combinations and patterns each load group is designed for, and with which factors.
#include "LoadCaseSteps.h"
#include "truss/loads/LoadGroups.h"

namespace trelvapi {

namespace {

Pattern highestPattern(const LoadContext& context) {
    const ByEnd<bool>& overhangs = context.index.OverhangingEnd;
    if (context.input.UnbalancedLoadPercent == 0) return Pattern::full;
    if (overhangs[End::left] && overhangs[End::right]) return Pattern::rightCantileverReduced;
    return overhangs[End::left] || overhangs[End::right] ? Pattern::spanReduced : Pattern::full;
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
    return suitsRoofLoads(combination, group) ? highest : std::nullopt;
}

// Where a group lacks a companion, two combinations may be the same.
bool areSameFor(const AnalysedClasses& classes, const LoadCombination& one, const LoadCombination& other) {
    return std::ranges::all_of(allLoadClasses, [&](LoadClass loadClass) {
        return !classes.any[loadClass] ||
               (one.CombinationFactor[loadClass] == other.CombinationFactor[loadClass] &&
                one.LoadFactor[loadClass] == other.LoadFactor[loadClass]);
    });
}

bool isPatterned(const LoadCombination& combination, const AnalysedClasses& classes) {
    return std::ranges::any_of(allLoadClasses, [&](LoadClass loadClass) {
        return classes.patterned[loadClass] && combination.CombinationFactor[loadClass] != 0;
    });
}

// What may lift a support off its dead load.
enum class Lift { none, byOverhang, byLoad };

// A load on an overhang lifts the other support, whichever way the truss is loaded besides.
Lift liftIn(const LoadCombination& combination, const TrussLoadGroup& group, bool hasOverhang) {
    const bool pullsUpward = std::ranges::any_of(allLoadClasses, [&](LoadClass loadClass) {
        return group.GroupUpliftFlags[loadClass] && combination.CombinationFactor[loadClass] != 0;
    });
    return pullsUpward ? Lift::byLoad : hasOverhang ? Lift::byOverhang : Lift::none;
}

// A way of taking the dead load of a combination.
struct DeadLoadCase {
    double factor;
    bool holdsDown;  // it is there for a support that is lifted
};

// A lower factor for dead load that holds the truss down comes beside the usual one, not in its place: the
// same group may press other parts down. By allowable stress it is a combination of its own.
std::vector<DeadLoadCase> deadLoadCases(const LoadFactorTables& factors, const LoadCombination& combination,
                                        LoadClass governing, Lift lift) {
    const LoadClass principal = combination.CombinationLoadClass;
    if (principal == LoadClass::none) return {{0, false}};
    const bool onlyHoldsDown = combination.NegLoadOnly[governing];
    if (onlyHoldsDown && lift == Lift::none) return {};

    const double usual = combination.LoadFactor[LoadClass::dead];
    std::vector<DeadLoadCase> cases{{usual, onlyHoldsDown}};
    const double holdingDown = principal == LoadClass::dead ? 0 : factors.UpliftFactors[principal];
    if (lift != Lift::none && holdingDown != 0 && holdingDown != usual) cases.push_back({holdingDown, true});
    return cases;
}

void listCasesOfGroup(const LoadContext& context, const LoadFactorTables& factors, int position,
                      AnalysedLayout& layout) {
    LoadCaseTables& cases = layout.cases;
    const TrussLoadGroup& group = layout.loadList.Groups[position];
    const AnalysedClasses classes = analysedClasses(layout.loads, position);
    const bool hasOverhang = std::ranges::count(context.index.OverhangingEnd, true) > 0;
    std::vector<LoadCombination> listed;
    for (int id = deadLoadCombination; id <= lastCombination; ++id) {
        const LoadCombination& combination = factors.Combinations[id];
        const std::optional<LoadClass> governing = governingClass(combination, group, classes);
        const auto isThisOne = [&](const LoadCombination& other) {
            return areSameFor(classes, combination, other);
        };
        if (!governing || std::ranges::any_of(listed, isThisOne)) continue;
        listed.push_back(combination);

        const Pattern first = id == deadLoadCombination ? Pattern::deadLoad : Pattern::full;
        const Pattern last = isPatterned(combination, classes) ? cases.HighestPattern : first;
        const Lift lift = liftIn(combination, group, hasOverhang);
        ByLoadClass<double> loadFactors = combination.LoadFactor;
        for (const DeadLoadCase& dead : deadLoadCases(factors, combination, *governing, lift)) {
            loadFactors[LoadClass::dead] = dead.factor;
            for (int number = numberOf(first); number <= numberOf(last); ++number) {
                const Pattern pattern{number};
                // What presses on an overhang lifts most while the span is free.
                const bool isMild =
                    dead.holdsDown && lift == Lift::byOverhang && pattern != Pattern::spanReduced;
                if (isMild && last > Pattern::full) continue;
                cases.DesignCases.add(
                    {combination.LoadCombinationReferenceNumber, id, *governing, position, pattern});
                cases.CaseLoadFactors.add(loadFactors);
                cases.CaseCombinationFactors.add(combination.CombinationFactor);
            }
        }
    }
}

}  // namespace

void ListDesignCases(const LoadContext& context, const LoadFactorTables& factors, AnalysedLayout& layout) {
    LoadCaseTables& cases = layout.cases;
    cases.Method = context.job.project.DesignMethodologyID;
    cases.HighestPattern = highestPattern(context);
    cases.ReducedShare = (100 - context.input.UnbalancedLoadPercent) / 100.0;
    for (int group = 1; group <= layout.loadList.Groups.size(); ++group)
        listCasesOfGroup(context, factors, group, layout);

    for (int number = 1; number <= cases.DesignCaseCount(); ++number) {
        const DesignCase& row = cases.DesignCases[number];
        if (row.GroupPosition == layout.loadList.BaseGroupIndex && row.PatternNumber == Pattern::full &&
            row.LoadCombinationID == numberOf(context.parameters.ApplicationLoadTYPE)) {
            cases.LiveDeflectionCase = number;
        }
    }
}

}  // namespace trelvapi
