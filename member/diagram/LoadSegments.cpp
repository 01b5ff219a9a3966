// Sums the distributed loads of a diagram piece by piece.
#include <algorithm>
#include <set>

#include "GraphData.h"

namespace selvara {

float LoadAt(const GraphLoad& load, float location) {
    // The load must have a length, since that is the divisor. A load from 55 to 205 over 10 feet
    // has a slope of 15, and is 55 + 4 * 15 = 115 four feet from its start.
    const float slope = (load.EndLoad - load.StartLoad) / (load.EndLocation - load.StartLocation);
    return load.StartLoad + (location - load.StartLocation) * slope;
}

namespace {

// Adds the loads that lie over the whole segment: the application loads, or all others.
void addLoads(GraphLoad& segment, const std::vector<GraphLoad>& loads, bool applicationLoads) {
    for (const GraphLoad& load : loads) {
        if (load.PointLoad || load.ApplicationLoad != applicationLoads) continue;
        // Pieces are cut at the ends of all loads that aren't zero, so such a load covers a piece
        // wholly or not at all.
        if (load.StartLocation > segment.StartLocation || load.EndLocation < segment.EndLocation) continue;
        segment.StartLoad += LoadAt(load, segment.StartLocation);
        segment.EndLoad += LoadAt(load, segment.EndLocation);
        segment.Replace |= load.Replace;
    }
}

}  // namespace

std::vector<GraphLoad> LoadSegments(const std::vector<GraphLoad>& loads) {
    // The set sorts the ends and drops duplicates, so each piece has a length. Loads over 0 to 10
    // and 4 to 6 give the pieces 0 to 4, 4 to 6 and 6 to 10.
    std::set<float> ends;
    for (const GraphLoad& load : loads)
        if (!load.PointLoad && (load.StartLoad != 0 || load.EndLoad != 0))
            ends.insert({load.StartLocation, load.EndLocation});

    std::vector<GraphLoad> segments;
    for (auto end = ends.begin(); end != ends.end() && std::next(end) != ends.end(); ++end) {
        GraphLoad segment;
        segment.StartLocation = *end;
        segment.EndLocation = *std::next(end);
        addLoads(segment, loads, false);
        // The other loads must come first, because they tell whether the application loads are
        // replaced here.
        if (!segment.Replace) addLoads(segment, loads, true);
        segments.push_back(segment);
    }
    return segments;
}

}  // namespace selvara
