// clsAnalysisEngine: the walks through the load combinations, and the results that govern over all of them.
#include <algorithm>
#include <cmath>

#include "SolvedBeam.h"
#include "clsAnalysis.h"
#include "clsAnalysisEngine.h"

namespace selvara {

namespace {

// Tells the walks that move through a list of combinations from those that run inside one
// analysis.
constexpr bool isOfCombinations(int walk) {
    return walk == strengthCombinations || walk == serviceCombinations;
}

}  // namespace

// Counts from 1, and 0 says that no combination has this element. The first match counts.
int clsAnalysisEngine::Combinations::positionOf(int elementID) const {
    const auto found = std::find_if(Analyses.begin(), Analyses.end(), [&](const auto& analysis) {
        return analysis->combination.ElementID == elementID;
    });
    return found == Analyses.end() ? 0 : static_cast<int>(found - Analyses.begin()) + 1;
}

// An ID of 0 or less asks for the combination where the walk stands, and there is none before the
// first or past the end. A positive ID is looked up in the whole list, wherever the walk stands.
clsAnalysis* clsAnalysisEngine::Combinations::find(std::int32_t combinationID) const {
    if (combinationID <= 0) return Position < 1 || isPastEnd() ? nullptr : Analyses[Position - 1].get();
    const auto found = std::find_if(Analyses.begin(), Analyses.end(), [&](const auto& analysis) {
        return analysis->combination.ID == combinationID;
    });
    return found == Analyses.end() ? nullptr : found->get();
}

// For callers that need an analysis: where find gives null, this throws, so the reference can be
// used without a check.
clsAnalysis& clsAnalysisEngine::Combinations::get(std::int32_t combinationID) const {
    if (clsAnalysis* analysis = find(combinationID)) return *analysis;
    throw platform::Error(platform::errIndex, "Subscript out of range", "clsAnalysisEngine");
}

// The walks of combinations move here, all others in the analysis where such a walk stands.

void clsAnalysisEngine::MoveFirst(AnalysisIndexKind walk, AnalysisIndexKind combinations) {
    // The second argument matters only for a walk inside an analysis: it says in which list the
    // current analysis is looked up. Past the end of that list the call does nothing.
    Combinations& list = listOf(isOfCombinations(walk) ? walk : combinations);
    if (isOfCombinations(walk))
        list.Position = 1;
    else if (!list.isPastEnd())
        list.get().MoveFirst(walk, combinations);
}

// The position is not held at the last combination but runs on past it, which is how IndexEOF ends
// a loop.
void clsAnalysisEngine::MoveNext(AnalysisIndexKind walk, AnalysisIndexKind combinations) {
    Combinations& list = listOf(isOfCombinations(walk) ? walk : combinations);
    if (isOfCombinations(walk))
        ++list.Position;
    else if (!list.isPastEnd())
        list.get().MoveNext(walk, combinations);
}

// The element is looked up in the list of the last argument, and its place there becomes the place
// in the list of the walk, so two different lists must have the same order. An unknown element
// puts the walk past the end: in a list of 5 it goes to 6.
void clsAnalysisEngine::MoveAbsolute(AnalysisIndexKind walk, int elementID, AnalysisIndexKind combinations) {
    if (!isOfCombinations(walk)) return;
    Combinations& list = listOf(walk);
    const int position = listOf(combinations).positionOf(elementID);
    list.Position = position == 0 ? list.count() + 1 : position;
}

// Unlike MoveFirst and MoveNext, a walk inside an analysis throws here once the walk of
// combinations is past its end, as get finds nothing. A nested loop has to test the outer walk
// first.
bool clsAnalysisEngine::IndexEOF(AnalysisIndexKind walk, AnalysisIndexKind combinations) const {
    return isOfCombinations(walk) ? listOf(walk).isPastEnd()
                                  : listOf(combinations).get().IndexEOF(walk, combinations);
}

int clsAnalysisEngine::Index(AnalysisIndexKind walk, AnalysisIndexKind combinations) const {
    return isOfCombinations(walk) ? listOf(walk).Position
                                  : listOf(combinations).get().Index(walk, combinations);
}

bool clsAnalysisEngine::IndexFirst(AnalysisIndexKind walk, AnalysisIndexKind combinations) const {
    return isOfCombinations(walk) ? listOf(walk).Position == 1
                                  : listOf(combinations).get().IndexFirst(walk, combinations);
}

bool clsAnalysisEngine::IndexLast(AnalysisIndexKind walk, AnalysisIndexKind combinations) const {
    return isOfCombinations(walk) ? listOf(walk).Position == listOf(walk).count()
                                  : listOf(combinations).get().IndexLast(walk, combinations);
}

// The ID picks the analysis here. The analysis itself stands for one combination, so it is asked
// with 0.
LoadDuration clsAnalysisEngine::LoadCombinationDurationID(std::int32_t combinationID) const {
    return strength.get(combinationID).LoadCombinationDurationID(0);
}

CombinationKind clsAnalysisEngine::combinationKind(AnalysisIndexKind combinations) const {
    return listOf(combinations).get().combinationKind(combinations);
}

std::string clsAnalysisEngine::LoadCombinationElement() const {
    return strength.isPastEnd() ? "" : strength.get().LoadCombinationElement();
}

// An ID of 0 or less gives an empty text here, not the current combination as elsewhere. An
// unknown positive ID throws.
std::string clsAnalysisEngine::LoadCombinationElements(std::int32_t combinationID) const {
    return combinationID <= 0 ? "" : strength.get(combinationID).LoadCombinationElement();
}

// Gives 0 both before the first combination and past the last one, where get would throw.
std::int32_t clsAnalysisEngine::LoadCombinationElementID() const {
    return strength.Position == 0 || strength.isPastEnd() ? 0 : strength.get().LoadCombinationElementID();
}

// Goes through find and not get, so an unknown ID gives an empty name instead of an error.
std::string clsAnalysisEngine::LoadCombinationElementsName(std::int32_t combinationID,
                                                           AnalysisIndexKind combinations) const {
    const clsAnalysis* analysis = listOf(combinations).find(combinationID);
    return analysis ? analysis->LoadCombinationElementName() : "";
}

// Without an element the current combination answers. An unknown element has position 0, which
// rowOf refuses with an error, so that no wrong ID comes back.
std::int32_t clsAnalysisEngine::LoadCombinationID(AnalysisIndexKind combinations,
                                                  std::int32_t elementID) const {
    const Combinations& list = listOf(combinations);
    if (elementID == 0) return list.get().LoadCombinationID(combinations, 0);
    return rowOf(list.Analyses, list.positionOf(elementID))->LoadCombinationID(combinations, 0);
}

float clsAnalysisEngine::LoadFactorLSD(AnalysisLoadType loadType, bool deadLoadOnly) const {
    return strength.get().LoadFactorLSD(loadType, deadLoadOnly);
}

std::int32_t clsAnalysisEngine::LoadConditionIndex(int walk) const {
    return strength.get().LoadConditionIndex(walk);
}

// The walk picks the list here, and the ID the combination in it. Where there is none, the answer
// is an empty duration instead of an error.
LoadDuration clsAnalysisEngine::LoadConditionDuration(int index, int walk, std::int32_t combinationID) const {
    const clsAnalysis* analysis = listOf(walk).find(combinationID);
    return analysis ? analysis->LoadConditionDuration(index, walk, 0) : LoadDuration{};
}

std::int32_t clsAnalysisEngine::LoadConditionMask(int index, int walk, AnalysisIndexKind combinations) const {
    return listOf(combinations).get().LoadConditionMask(index, walk, combinations);
}

bool clsAnalysisEngine::LoadConditionSimpleSpan(int index, int walk) const {
    return strength.get().LoadConditionSimpleSpan(index, walk);
}

float clsAnalysisEngine::Location(AnalysisIndexKind walk) const {
    return strength.get().Location(walk);
}

// Without a shear there is no location.
StationForce clsAnalysisEngine::Shear(int side, float spacing, bool includeHoles) const {
    StationForce force = strength.get().Shear(side, spacing, includeHoles);
    if (force.Value == 0) force.Location = 0;
    return force;
}

StationForce clsAnalysisEngine::Moment(float spacing) const {
    return strength.get().Moment(spacing);
}

SupportReaction clsAnalysisEngine::Reaction(float spacing, float memberWeight) const {
    return strength.get().Reaction(spacing, memberWeight);
}

// Limit states ask for the loads as they were entered, which this analysis itself carries.
float clsAnalysisEngine::AccumulateLoad(int loadCondition, float spacing, float from, float to,
                                        bool unfactored) const {
    // One factor of 1 for each load type leaves the loads as they are. Only this branch uses the
    // load condition that the caller gave.
    if (unfactored && isLimitStates(designMethod))
        return static_cast<float>(accumulate(loadCondition, spacing, from, to, {1, 1, 1, 1, 1, 1}));
    const clsAnalysis& analysis = strength.get();
    // The combination's own current condition is taken, because the conditions are numbered within
    // each analysis.
    return analysis.AccumulateLoad(analysis.LoadConditionIndex(0), spacing, from, to, false);
}

double clsAnalysisEngine::evenLoad(double support, double upTo, bool withWalls) const {
    return strength.get().evenLoad(support, upTo, withWalls);
}

int clsAnalysisEngine::HoleNumber(float location) const {
    return strength.get().HoleNumber(location);
}

// Called before the walks over all combinations: with an empty list these would otherwise hand
// back their starting value as if it were a result.
void clsAnalysisEngine::checkComplete() const {
    if (!Complete())
        throw platform::Error(platform::errObjectNotSet, "Object variable not set", "clsAnalysisEngine");
}

namespace {

// A downward value goes before an upward one.
bool isMoreCritical(bool maxAbs, double kept, double value) {
    // By size alone, so an upward 7 replaces a downward 5, and equal sizes keep the earlier one.
    if (maxAbs) return std::abs(value) > std::abs(kept);
    if (kept == 0) return true;
    // Of two upward values the more negative one wins, otherwise the greater one: -7 replaces -5,
    // and 2 replaces -5, but -5 doesn't replace 2. A zero would replace -5 as well, so callers
    // that want to keep an upward value must leave zeros out.
    return kept < 0 && value < 0 ? value < kept : value > kept;
}

// The index of a condition means something only within its own analysis, so it is turned into the
// mask while that analysis is still at hand.
Deflection withMask(const clsAnalysis& analysis, Deflection deflection) {
    deflection.LoadCondition = analysis.LoadConditionMask(deflection.LoadCondition, 0, serviceCombinations);
    return deflection;
}

// Makes reactions of different durations comparable: 1000 at a factor of 1.15 counts as 870 and so
// yields to 900 at a factor of 1. A factor of 0 means none was set, and the value stays as it is.
double perDuration(const GoverningReaction& reaction) {
    return reaction.LoadDuration == 0 ? reaction.Value : reaction.Value / reaction.LoadDuration;
}

}  // namespace

// The loads as they were entered are no combination of the code.
std::vector<const clsAnalysis*> clsAnalysisEngine::serviceAnalyses(const DeflectionCase& asked) const {
    // The pointers are only borrowed from the service list. If the current combination is asked
    // for, it is taken whatever its kind; past the end the result is empty, and the callers return
    // their starting value.
    std::vector<const clsAnalysis*> analyses;
    if (asked.UseCurrentLoadCondition) {
        if (!service.isPastEnd()) analyses.push_back(&service.get());
        return analyses;
    }
    for (const auto& analysis : service.Analyses)
        if (analysis->combination.Kind != CombinationKind::asEntered) analyses.push_back(analysis.get());
    return analyses;
}

GoverningReaction clsAnalysisEngine::MaxVerticalReaction(int support, AnalysisLoadType loadType,
                                                         float spacing, float memberWeight, bool critical,
                                                         bool unfactored) {
    checkComplete();
    GoverningReaction kept;
    for (const auto& analysis : strength.Analyses) {
        const GoverningReaction own =
            analysis->MaxVerticalReaction(support, loadType, spacing, memberWeight, critical, unfactored);
        // The quotient only decides which combination governs; what is returned is the undivided
        // reaction together with its own duration.
        if (critical ? perDuration(own) > perDuration(kept) : isMoreCritical(false, kept.Value, own.Value))
            kept = own;
    }
    return kept;
}

// The counterpart of MaxVerticalReaction: uplift is negative, so here the lowest value governs.
// With the critical flag it is the lowest one after division by the duration factor.
GoverningReaction clsAnalysisEngine::NetUplift(int support, AnalysisLoadType loadType, float spacing,
                                               float memberWeight, bool unfactored, bool critical) {
    checkComplete();
    GoverningReaction kept;
    for (const auto& analysis : strength.Analyses) {
        const GoverningReaction own =
            analysis->NetUplift(support, loadType, spacing, memberWeight, unfactored, critical);
        if (critical ? perDuration(own) < perDuration(kept) : own.Value < kept.Value) kept = own;
    }
    return kept;
}

// Of dead load alone a joist carries less. By the maker's rule a post counts as it was entered: that holds
// beside the combinations, in Canada with their largest factor.
float clsAnalysisEngine::factoredConcentratedLoad(float spacing, float location) const {
    const float largestFactor = isLimitStates(designMethod) ? 1.5f : 1;  // NBC, table 4.1.3.2.-A
    // Starts from the loads that this analysis carries itself, so the result can't fall below
    // them. If 1000 was entered and a combination has the same 1000 at a factor of 1.15, that
    // counts as 870 and the 1000 stays.
    double largest = largestFactor * MaximumConcentratedLoad(spacing, location);
    for (const auto& analysis : strength.Analyses)
        largest = std::max(largest, perDuration({analysis->MaximumConcentratedLoad(spacing, location),
                                                 analysis->LoadCombinationDurationID(0).Factor}));
    return static_cast<float>(largest);
}

// What this analysis solved itself carries no factors.
double clsAnalysisEngine::EnteredReaction(int support, LoadDurationIndex loadType, bool upward,
                                          float spacing) const {
    return solved->enteredReaction(support, loadType, upward, spacing);
}

Deflection clsAnalysisEngine::MaximumDeflections(const DeflectionCase& asked, bool maxAbs) const {
    checkComplete();
    Deflection kept;
    for (const clsAnalysis* analysis : serviceAnalyses(asked)) {
        const Deflection own = analysis->MaximumDeflection(asked);
        // Zeros are passed over, since isMoreCritical would let a zero take the place of an upward
        // deflection.
        if (own.Value != 0 && isMoreCritical(maxAbs, kept.Value, own.Value)) kept = withMask(*analysis, own);
    }
    return kept;
}

Deflection clsAnalysisEngine::MinimumDeflections(const DeflectionCase& asked) const {
    checkComplete();
    // Starts at the upper bound so that the first smaller value replaces it. If no combination
    // gives one, the caller gets this bound back with condition 0.
    Deflection kept{unlimited, 0, 0};
    for (const clsAnalysis* analysis : serviceAnalyses(asked)) {
        const Deflection own = analysis->MinimumDeflection(asked);
        if (own.Value < kept.Value) kept = withMask(*analysis, own);
    }
    return kept;
}

// Looks only at the combination where the service walk stands, while the deflections above go over
// all of them. The caller has to walk the list to find the worst ratio.
DeflectionRatio clsAnalysisEngine::MaximumDeflectionRatio(AnalysisLoadType loadType, float EI, float K,
                                                          float spacing, float memberWeight) const {
    return service.get().MaximumDeflectionRatio(loadType, EI, K, spacing, memberWeight);
}

std::string clsAnalysisEngine::LoadMaskName(std::int32_t mask, int holeNumber) const {
    if (mask == 0 && holeNumber == 0) return {};
    // The dead load alone is named like the load on all spans. The class has to be named in the
    // call, or this override would call itself.
    return BeamAnalysis::LoadMaskName(mask == loadMask::deadLoad ? loadMask::allSpans : mask, holeNumber);
}

// Members up to 30 inches have only the check load in their middle.
bool clsAnalysisEngine::LoadMaskExists(std::int32_t mask) const {
    // Only a check load at one end of a member, and nothing else in the mask, is judged by length:
    // for a member of 24 inches both such masks are missing, for one of 36 they exist. Any other
    // mask counts as existing, also for members past the last checked one.
    for (int number = 1; number <= std::min(memberCount(), loadMask::checkedMembers); ++number)
        if (mask == (loadMask::checkLeftEnd | loadMask::member(number)) ||
            mask == (loadMask::checkRightEnd | loadMask::member(number)))
            return Member(number).Length > 2 * checkLoadFromEnd;
    return true;
}

}  // namespace selvara
