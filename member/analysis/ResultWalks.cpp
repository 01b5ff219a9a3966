// clsAnalysis: the walks through supports, stations, members and load conditions, and what is found there.
#include <algorithm>

#include "SolvedBeam.h"
#include "clsAnalysis.h"

namespace selvara {

namespace {

// Guards the access to cursors: a kind outside this range moves nothing and is never first, last
// or at its end.
constexpr bool isWalk(int walk) {
    return walk >= walkSupports && walk <= walkConditions;
}
constexpr bool isStationWalk(int walk) {
    return walk == walkShears || walk == walkMoments;
}
// The self-weight is part of all other conditions.
constexpr int firstOf(int walk) {
    return walk == walkConditions ? deadCondition : 1;
}

}  // namespace

int clsAnalysis::stationCount() const {
    return static_cast<int>(solved->stations().size());
}

// The walks of shears and moments fall to the default: the stations first, then the zero-shear
// points of all conditions in one list.
int clsAnalysis::lengthOf(int walk) const {
    switch (walk) {
        case walkSupports:
            return supportCount();
        case walkMembers:
            return memberCount();
        case walkConditions:
            return solved->conditionCount();
        default:
            return stationCount() + static_cast<int>(solved->zeroShearPoints().size());
    }
}

void clsAnalysis::MoveFirst(AnalysisIndexKind walk, AnalysisIndexKind) {
    if (isWalk(walk)) cursors[walk] = firstOf(walk);
}

void clsAnalysis::MoveNext(AnalysisIndexKind walk, AnalysisIndexKind) {
    // The cursor stops one place behind the end, however often this is called: with 5 supports it
    // goes from 5 to 6 and stays at 6.
    if (isWalk(walk)) cursors[walk] = std::min(cursors[walk], lengthOf(walk)) + 1;
}

bool clsAnalysis::IndexEOF(AnalysisIndexKind walk, AnalysisIndexKind) const {
    return isWalk(walk) && cursors[walk] > lengthOf(walk);
}

int clsAnalysis::Index(AnalysisIndexKind walk, AnalysisIndexKind) const {
    return walk == walkMembers ? cursors[walk] : 0;
}

bool clsAnalysis::IndexFirst(AnalysisIndexKind walk, AnalysisIndexKind) const {
    return isWalk(walk) && cursors[walk] == firstOf(walk);
}

// A walk of stations has its last one at the member's end; the places of zero shear come behind it.
bool clsAnalysis::IndexLast(AnalysisIndexKind walk, AnalysisIndexKind) const {
    // With 8 stations and 2 places of zero shear, place 8 is the last, yet the walk goes on to 10
    // and ends at 11.
    return isWalk(walk) && cursors[walk] == (isStationWalk(walk) ? stationCount() : lengthOf(walk));
}

// The places of zero shear come behind the stations. There is none at a station, and none at the end.
const ZeroShearPoint* clsAnalysis::zeroShearPoint(int walk) const {
    // With 8 stations, place 9 gives the first point. The pointer leads into the list that
    // SolvedBeam::apply clears, so it must not be kept across a new spacing or weight.
    const int index = cursors[walk] - stationCount();
    return index < 1 || cursors[walk] > lengthOf(walk) ? nullptr : &solved->zeroShearPoints()[index - 1];
}

std::int32_t clsAnalysis::LoadConditionIndex(int walk) const {
    // A place of zero shear belongs to the condition that made it, whatever the walk of conditions
    // stands at.
    const ZeroShearPoint* point = isStationWalk(walk) ? zeroShearPoint(walk) : nullptr;
    return point ? point->ConditionIndex : cursors[walkConditions];
}

int clsAnalysis::conditionOf(int index, int walk) const {
    // Index 0 stands for the condition at hand; in a walk of stations any index does.
    return index == 0 || isStationWalk(walk) ? LoadConditionIndex(walk) : index;
}

LoadDuration clsAnalysis::LoadConditionDuration(int index, int walk, std::int32_t) const {
    const int number = conditionOf(index, walk);
    const float factor = rowOf(durationFactors, number);
    // A condition without a positive factor is reported as dead load, with the dead load's own
    // factor.
    if (factor <= 0) return {loadDurationDL, Dead};
    return {factor, solved->condition(number).DurationIndex};
}

std::int32_t clsAnalysis::LoadConditionMask(int index, int walk, AnalysisIndexKind) const {
    const int number = conditionOf(index, walk);
    // Tested here because condition() raises error 9 outside its range, while callers of this get
    // a mask of 0.
    return number < 1 || number > solved->conditionCount() ? 0 : solved->condition(number).Mask;
}

bool clsAnalysis::LoadConditionSimpleSpan(int index, int walk) const {
    return LoadConditionMask(index, walk, strengthCombinations) == loadMask::simpleSpan;
}

float clsAnalysis::Location(AnalysisIndexKind walk) const {
    if (walk != walkShears || IndexEOF(walk, strengthCombinations)) return 0;
    const ZeroShearPoint* point = zeroShearPoint(walk);
    return static_cast<float>(point ? point->Location : rowOf(solved->stations(), cursors[walk]).Position);
}

bool clsAnalysis::isIn(int condition, int groups) const {
    return (LoadMaskGroup(solved->condition(condition).Mask) & groups) != 0;
}

// Side 1 reads the start of the stretch behind the station, any other side the end of the one
// before it: at station 4, stretch 4 or 3. At a place of zero shear the value stays 0.
StationForce clsAnalysis::Shear(int side, float, bool includeHoles) const {
    const int condition = cursors[walkConditions], station = cursors[walkShears];
    const int groups = strengthGroups | (includeHoles ? loadMask::holes : 0);
    StationForce found{0, Location(walkShears), combination.ID};
    // There is no stretch before the first station, and none behind the last.
    const int stretch = side == 1 ? station : station - 1;
    if (stretch < 1 || stretch >= stationCount() || !isIn(condition, groups)) return found;
    const StretchForces forces = solved->forces(condition, stretch);
    found.Value = side == 1 ? forces.ShearStart : forces.ShearEnd;
    return found;
}

StationForce clsAnalysis::Moment(float) const {
    StationForce found{0, 0, combination.ID};
    if (IndexEOF(walkMoments, strengthCombinations)) return found;
    // At a place of zero shear this is the point's own condition, which may differ from the one
    // that Shear reads.
    const int condition = LoadConditionIndex(walkMoments), station = cursors[walkMoments];
    if (!isIn(condition, strengthGroups)) return found;
    if (const ZeroShearPoint* point = zeroShearPoint(walkMoments)) {
        found.Value = point->Moment;
        found.Location = static_cast<float>(point->Location);
        found.IsLowest = point->IsLowest;
    } else {
        // The last station has a record too, so its moment can be read as a start although no
        // stretch follows.
        found.Value = solved->forces(condition, station).MomentStart;
        found.Location = static_cast<float>(solved->stations()[station - 1].Position);
    }
    return found;
}

}  // namespace selvara
