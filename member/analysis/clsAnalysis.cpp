#include "clsAnalysis.h"

#include <algorithm>
#include <cmath>

#include "PlacedLoads.h"
#include "SolvedBeam.h"
#include "member/services/modArdeno.h"
#include "platform/Texts.h"

namespace selvara {

void clsAnalysis::LoadCombination(const LoadCombinationValues& values) {
    combination = values;
    loadDuration = values.LoadDuration;
    loadDurationDL = values.LoadDurationDL;
}

void clsAnalysis::DesignMethod(std::int32_t code) {
    const auto orOne = [](double factor) { return factor == 0 ? 1 : static_cast<float>(factor); };
    designMethod = code;
    deadLoadFactor = static_cast<float>(combination.Factors[Dead]);
    liveLoadFactor = orOne(combination.Factors[Floor]);
}

LoadDuration clsAnalysis::LoadCombinationDurationID(std::int32_t) const {
    return {static_cast<float>(loadDuration), combination.LoadDurationID};
}

std::string clsAnalysis::LoadCombinationElementName() const {
    return isCheckLoad() ? "Concentrated Load" : platform::replaceAll(combination.ElementName, "R", "Lr");
}

float clsAnalysis::LoadFactorLSD(AnalysisLoadType loadType, bool) const {
    return loadType == deadLoad ? deadLoadFactor : liveLoadFactor;
}

void clsAnalysis::Clone(IAnalysis& newAnalysis, int option) const {
    LoadCombinationValues values = combination;
    values.LoadDuration = loadDuration;
    values.LoadDurationDL = loadDurationDL;
    newAnalysis.LoadCombination(values);
    copyTo(newAnalysis, option, deadLoadFactor, liveLoadFactor);
}

void clsAnalysis::DoAnalysis(const AnalysisRun& run) {
    solveFor(run);
    CalculateShearsMoments(run.OC, run.MemberWeight);
}

void clsAnalysis::solveFor(const AnalysisRun& run) {
    basicLoad = run.BasicLoad;
    isAlone = run.Alone;
    solveAt(run.OC);
}

void clsAnalysis::solveAt(float spacing) {
    const bool safeLoad = isCheckLoad();
    solvedSpacing = spacing;
    std::vector<LoadRecord> loads = placedLoads(*beam);
    beam->spreadHoles(loads);
    if (safeLoad) {
        const std::vector<LoadRecord> check = checkLoads(*beam, checkForce(spacing));
        loads.insert(loads.end(), check.begin(), check.end());
    }
    std::vector<LoadDuration> durations = liveDurations(loads);
    if (!safeLoad) {
        std::erase_if(durations, [&](const LoadDuration& each) {
            return each.Factor != 0 && each.ID != combination.LoadDurationID;
        });
    }
    solve(std::move(loads), durations, safeLoad);
}

// A design may try one spacing after the other.
void clsAnalysis::takeSpacing(float spacing) {
    if (isCheckLoad() && checkForce(spacing) != checkForce(solvedSpacing)) solveAt(spacing);
}

// Joists that stand close share a concentrated load: the maker's rule.
bool clsAnalysis::halvesCheckLoad(float spacing) const {
    constexpr float close = 2;  // feet
    return !isAlone && spacing != 0 && spacing <= close;
}

double clsAnalysis::checkForce(float spacing) const {
    const double factor = combination.Factors[Floor] == 0 ? 1 : combination.Factors[Floor];
    return basicLoad * factor * (halvesCheckLoad(spacing) ? 0.5 : 1);
}

void clsAnalysis::CalculateShearsMoments(float spacing, float memberWeight) {
    findLoadDurations(spacing, memberWeight);
    solved->apply(spacing == 0 ? 1 : spacing, std::max(memberWeight * deadLoadFactor, 0.0f) / nominalWeight);
}

// Under limit states the other patterns last as long as the load on all spans.
void clsAnalysis::findLoadDurations(float spacing, float memberWeight) {
    loadDuration = combination.LoadDuration;
    durationFactors.clear();
    std::array<float, loadTypeCount> onAllSpans{};  // by the type that the condition is made for
    for (int i = 1; i <= solved->conditionCount(); ++i) {
        const LoadCondition& condition = solved->condition(i);
        float factor = condition.DurationFactor;
        if (isLimitStates(designMethod) && i > deadCondition && condition.DurationIndex <= Roof) {
            float& common = onAllSpans[condition.DurationIndex];
            if (condition.Mask == loadMask::allSpans) common = mixtureDuration(i, spacing, memberWeight);
            if (common != 0) factor = common;
        }
        durationFactors.push_back(factor);
    }
}

// Where dead load prevails, the whole counts as lasting longer. What stands on a support bends nothing, so
// that it must not make up for dead load elsewhere; and dead load that stands there still lasts on its
// bearing.
float clsAnalysis::mixtureDuration(int condition, float spacing, float memberWeight) {
    const float longer = std::min(longTermFactor(condition, spacing, memberWeight, wholeMember),
                                  longTermFactor(condition, spacing, memberWeight, besideSupports));
    if (longer == 1) return solved->condition(condition).DurationFactor;
    loadDuration = std::min<double>(loadDuration, longer);
    return longer;
}

// Weighs the dead load against the loads of standard term (CSA O86), both without load factors. The factor is
// 1 where dead load doesn't prevail.
float clsAnalysis::longTermFactor(int condition, float spacing, float memberWeight, Stretch stretch) const {
    std::array<double, loadTypeCount> ofDead{1}, ofStandardTerm{};
    for (int type = Floor; type < loadTypeCount; ++type)
        if (const double factor = combination.Factors[type]; factor != 0)
            ofStandardTerm[type] = combination.FactorsATE[type] / factor;

    const double weight = std::abs(memberWeight * deadLoadFactor) / nominalWeight;
    const double factored = loadOn(stretch, deadCondition, spacing, ofDead) +
                            weight * loadOn(stretch, weightCondition, spacing, ofDead);
    if (static_cast<float>(factored) == 0) return 1;
    if (deadLoadFactor == 0)
        throw platform::Error(platform::errDivisionByZero, "Division by zero",
                              "IAnalysis.CalculateShearsMoments");
    const double dead = factored / deadLoadFactor;
    const double standard = loadOn(stretch, condition, spacing, ofStandardTerm);
    if (standard == 0 || standard >= dead) return 1;
    if (std::abs(standard) <= 1) return loadDurationDL;
    return std::max(loadDurationDL, static_cast<float>(1 - 0.5 * Log10(dead / standard)));
}

// Each type of load counts with its own weight.
double clsAnalysis::loadOn(Stretch stretch, int condition, float spacing,
                           const std::array<double, loadTypeCount>& weights) const {
    constexpr float beyond = 1;  // inches: a load at the very end counts
    const auto end = static_cast<float>(beam->TotalLength + beyond);
    return -accumulate(condition, spacing, -beyond, end, weights, stretch);
}

}  // namespace selvara
