// Where the concentrated loads of a layout stand, and the roaming ones may stand.
#pragma once
#include "LoadContext.h"
#include "MemberLoadTables.h"
#include "truss/records/TrussLoadList.h"

namespace trelvapi {

// Finds the member under a concentrated load, and its nearer pin.
void LocateChordPanelPoint(const TrussModel& model, TrussGroupLoad& load);

// A roaming load may stand on this chord.
bool holdsRoamingLoads(const TrussLoadList& list, Chord chord);

// The dead or the live part of a roaming load.
struct RoamingPart {
    LoadRange range;
    double magnitude = 0;  // positive downward
};

// Of the load that the analysis case stands for, if it is one for a roaming load.
std::optional<RoamingPart> roamingPartOf(const LoadContext& context, const TrussLoadList& list,
                                         const AnalysisCase& analysed);

// The chord runs on beyond its last pin, or the support of a cantilever, with nothing below it. A roaming
// load at its tip works there as a fixed one does, so each group with such loads comes once more for each tip
// that they reach.
void repeatGroupsForFreeEnds(const LoadContext& context, TrussLoadList& list);

}  // namespace trelvapi
