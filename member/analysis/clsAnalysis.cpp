#include "clsAnalysis.h"

#include <algorithm>
#include <cmath>

#include "PlacedLoads.h"
#include "SolvedBeam.h"
#include "Texts.h"
#include "modArdeno.h"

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
    snowLoadFactor = orOne(combination.Factors[Snow]);
}

LoadDuration clsAnalysis::LoadCombinationDurationID(std::int32_t) const {
    return {static_cast<float>(loadDuration), combination.LoadDurationID};
}

std::string clsAnalysis::LoadCombinationElementName() const {
    const std::string name = platform::replaceAll(combination.ElementName, "R", "Lr");
    return platform::replaceAll(name, "Safe", "Concentrated Load");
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
    if (run.DisplayAllGraphs) DrawAnalysisTrace(run);
}

void clsAnalysis::solveFor(const AnalysisRun& run) {
    const bool safeLoad = isCheckLoad();
    std::vector<LoadRecord> loads = placedLoads(*beam);
    if (safeLoad) {
        const std::vector<LoadRecord> check = checkLoads(*beam, checkForce(run));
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

// Members that stand close share a concentrated load.
double clsAnalysis::checkForce(const AnalysisRun& run) const {
    constexpr float close = 2;  // feet
    const double factor = combination.Factors[Floor] == 0 ? 1 : combination.Factors[Floor];
    return run.BasicLoad * factor * (run.OC != 0 && run.OC <= close ? 0.5 : 1);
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
    const double dead = isLimitStates(designMethod) ? permanentLoad(spacing, memberWeight) : 0;
    for (int i = 1; i <= solved->conditionCount(); ++i) {
        const LoadCondition& condition = solved->condition(i);
        float factor = condition.DurationFactor;
        if (dead != 0 && i > deadCondition && condition.DurationIndex <= Roof) {
            float& common = onAllSpans[condition.DurationIndex];
            if (condition.Mask == loadMask::allSpans)
                common = mixtureDuration(dead, standardTermLoad(i, spacing), factor);
            if (common != 0) factor = common;
        }
        durationFactors.push_back(factor);
    }
}

// Where dead load prevails over floor and snow the whole counts as lasting longer.
float clsAnalysis::mixtureDuration(double dead, double standard, float factor) {
    if (standard == 0 || standard >= dead) return factor;
    float longer = loadDurationDL;
    if (std::abs(standard) > 1)
        longer = std::max(longer, static_cast<float>(1 - 0.5 * Log10(dead / standard)));
    loadDuration = std::min<double>(loadDuration, longer);
    return longer;
}

// These two are sums over the whole member, without load factors.
double clsAnalysis::permanentLoad(float spacing, float memberWeight) const {
    double load = 0;
    for (int support = 1; support <= supportCount(); ++support)
        load +=
            reaction(deadCondition, support, spacing) + weightReaction(support, memberWeight, deadLoadFactor);
    if (static_cast<float>(load) == 0) return 0;
    if (deadLoadFactor == 0)
        throw platform::Error(platform::errDivisionByZero, "Division by zero",
                              "IAnalysis.CalculateShearsMoments");
    return load / deadLoadFactor;
}

// Floor and snow, each with its weight in the mixture.
double clsAnalysis::standardTermLoad(int condition, float spacing) const {
    double floor = 0, snow = 0;
    for (int support = 1; support <= supportCount(); ++support) {
        const DurationValues& values = solved->reaction(condition, support).Reaction;
        floor += values(0, Floor) + spacing * values(1, Floor);
        snow += values(0, Snow) + spacing * values(1, Snow);
    }
    return floor / liveLoadFactor * combination.FactorsATE[Floor] +
           snow / snowLoadFactor * combination.FactorsATE[Snow];
}

}  // namespace selvara
