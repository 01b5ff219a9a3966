// The clips, connectors and reinforcements that a truss can have: what is offered, and the rows of what was
// chosen.
#pragma once
#include <string>

#include "BearingClipList.h"
#include "truss/records/ProjectDesignInput.h"
#include "truss/records/TrussInput.h"
#include "truss/services/QueryDatabase.h"
#include "truss/services/Services.h"

namespace trelvapi {

// The group of a support type, which is the end's ReinforcementIndex.
SupportGroup ConfigurationGroup(int supportType);

// The query that lists the clips for such a support; empty for a type of no group.
std::string BearingQueryName(int supportType, bool topBearing, bool cantilevered);

// The clips of that query. When it has none, that is reported and the list is empty. `withoutClip201` keeps
// this clip out of the list for the bottom chord of series 2.
BearingClipList ReadBearingClipList(Services& services, const QueryDatabase& PropertyDB,
                                    const ProjectDesignInput& project, int series,
                                    const std::string& queryName, bool withoutClip201);

// The clips for the support of one end, and the choice of one of them: its id, style and uplift go to the
// clip records.
BearingClipList clipsOfEnd(Services& services, const QueryDatabase& PropertyDB,
                           const ProjectDesignInput& project, const TrussInput& input, End end);
void takeClip(const BearingClipRow& clip, End end, TrussInput& input);
// Takes a clip for an end that may be reinforced: the uplift is then that of its reinforcement.
void takeClipOfSupport(const QueryDatabase& PropertyDB, const ProjectDesignInput& project,
                       BearingClipRow clip, End end, TrussInput& input);

// Fills the clip records of both ends by their ClipID. Answers False at the first clip that the data lacks.
bool ReadBearingClipInfo(const Services& services, const QueryDatabase& PropertyDB, TrussInput& input);

// Fills RidgeConnector by RidgeConnectorID, or clears it. Answers False when the data lacks the connector.
bool ReadRidgeConnectorInfo(const QueryDatabase& PropertyDB, const ProjectDesignInput& project,
                            TrussInput& input);

// The style of a clip, for clients. A clip that the data lacks is reported, and counts as a rotated one.
ClipStyle ReadClipStyle(Services& services, const QueryDatabase& PropertyDB, int clipID);

struct ReinforcementUplift {
    ByMethod<int> Uplift100;  // lb
    ByMethod<int> UpliftMax;
    double DepthOfReinforcement = 0;  // inches
};
ReinforcementUplift ReadReinforcementUplift(const QueryDatabase& PropertyDB, int supportType);

}  // namespace trelvapi
