// Where the concentrated loads of a layout stand, and the roaming ones may stand.
#pragma once
#include "LoadContext.h"
#include "MemberLoadTables.h"
#include "truss/records/TrussLoadList.h"

namespace trelvapi {

// Finds the member under a concentrated load, and its nearer pin.
void LocateChordPanelPoint(const TrussModel& model, TrussGroupLoad& load);

// Whether a roaming load may stand on this chord.
bool holdsRoamingLoads(const TrussLoadList& list, Chord chord);

// The concentrated load that may stand anywhere on the top chord of a floor spreads over this square.
constexpr double safeLoadSide = 30;  // inches

// Whether a truss is checked for it: such a load is asked for, and the truss is a level floor truss with
// parallel chords.
bool SafeLoadCaseApplies(const TrussInput& input, const ChordGeometry& chords,
                         const DesignParameterInput& parameters);

// The pounds of it that one truss carries, with their load factor.
double safeLoadOnTruss(const LoadContext& context);

// The dead or the live part of a roaming load.
struct RoamingPart {
    LoadRange range;
    double magnitude = 0;  // positive downward
};

// The part of a roaming load that the analysis case stands for, if it is a case for such a load.
std::optional<RoamingPart> roamingPartOf(const LoadContext& context, const TrussLoadList& list,
                                         const AnalysisCase& analysed);

// Repeats the groups with roaming loads for each tip that they reach: where the chord runs on beyond its last
// pin, or the support of a cantilever, with nothing below it. A roaming load at such a tip works there as a
// fixed one does.
void repeatGroupsForFreeEnds(const LoadContext& context, TrussLoadList& list);

}  // namespace trelvapi
