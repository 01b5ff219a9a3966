// The loads of a member, sorted by what they have in common, between the places at which results are kept.
#pragma once
#include <vector>

#include "BeamTables.h"
#include "LoadTerms.h"

namespace selvara {

// Members and supports count from 0 here.
struct Station {
    double Position = 0;
    int Support = -1;  // that stands here
    int Member = 0;    // that holds the stretch up to the next station
};

// Stations stand at supports, hole edges, result locations and the ends of loads, and at nine places within a
// load whose intensity changes.
std::vector<Station> stationsOf(const BeamTables& beam, const std::vector<LoadRecord>& loads);

struct MemberLoad : LineLoad {
    int Member = 0;
    double Middle = 0;  // of the whole load
    int Station = 0;    // where a point load stands
};

// Load per inch at both ends of a stretch.
struct StretchLoad {
    double Start = 0, End = 0;
};

// The loads of one type that grow alike with the spacing.
struct LoadSet {
    LoadCategory Category = deadPart;
    std::int16_t DurationIndex = Dead;
    int SpacingPart = 0;  // 1 for loads per unit of spacing
    bool IsWall = false;
    std::vector<MemberLoad> Loads;       // cut where members meet
    std::vector<LoadTerms> Terms;        // of all loads on each member
    std::vector<StretchLoad> Stretches;  // from each station on; without point loads
};

std::vector<LoadSet> loadSets(const std::vector<BeamMember>& members, const std::vector<Station>& stations,
                              const std::vector<LoadRecord>& loads);

}  // namespace selvara
