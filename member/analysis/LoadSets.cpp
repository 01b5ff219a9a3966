/*
 * Divides a member into stretches between stations and sorts its loads into sets that can be
 * scaled and combined as one. The stations come first and must already hold the ends of the loads,
 * because loadSets finds each load's place among them. A point load goes to one station and one
 * member; a distributed load is cut at the members and also added up stretch by stretch. Terms run
 * parallel to the members and Stretches to the stations, so a set is of use only with the lists
 * that it was made from.
 */
#include "LoadSets.h"

#include <algorithm>
#include <cmath>
#include <numeric>

#include "platform/Numbers.h"

namespace selvara {

namespace {

// Rounding moves a place off the support on which it falls, by up to 0.0012 in on a long slope. Beside it,
// the place would have the shear of one span and be taken for the end of the other.
bool isSupport(const BeamTables& beam, double place) {
    constexpr double rounding = 0.01;
    return std::ranges::any_of(beam.Supports,
                               [=](double support) { return std::abs(place - support) < rounding; });
}

// The last station may stand for any place behind it.
int stationAt(const std::vector<Station>& stations, double position) {
    // The last station is kept out of the search, so a place behind all others yields it and not
    // an index past the end. There must be at least one station. Taking off samePosition lets a
    // station just short of the place count as standing on it.
    const auto found =
        std::lower_bound(stations.begin(), stations.end() - 1, position - samePosition,
                         [](const Station& station, double x) { return station.Position < x; });
    return static_cast<int>(found - stations.begin());
}

void addPoint(LoadSet& set, const std::vector<BeamMember>& members, const std::vector<Station>& stations,
              const LineLoad& load) {
    const int station = stationAt(stations, load.StartPosition);
    const int member = stations[station].Member;
    set.Loads.push_back({load, member, load.StartPosition, station});
    set.Terms[member] += loadTerms(members[member], load);
}

void addDistributed(LoadSet& set, const std::vector<BeamMember>& members,
                    const std::vector<Station>& stations, const LineLoad& load) {
    for (std::size_t member = 0; member < members.size(); ++member) {
        LineLoad part = load;
        if (!part.cut(members[member].Start, members[member].Start + members[member].Length)) continue;
        // Each piece keeps the middle of the uncut load: a load from 0 to 300 that is cut at 120
        // gives two pieces, both with 150.
        set.Loads.push_back(
            {part, static_cast<int>(member), std::midpoint(load.StartPosition, load.EndPosition)});
        set.Terms[member] += loadTerms(members[member], part);
    }
    const int last = stationAt(stations, load.EndPosition);
    // A load from station 3 to station 6 adds to stretches 3, 4 and 5. The uncut load is read at
    // both ends of each stretch, which is exact only because stations stand at the load's own
    // ends.
    for (int i = stationAt(stations, load.StartPosition); i < last; ++i) {
        set.Stretches[i].Start += load.intensityAt(stations[i].Position);
        set.Stretches[i].End += load.intensityAt(stations[i + 1].Position);
    }
}

}  // namespace

std::vector<Station> stationsOf(const BeamTables& beam, const std::vector<LoadRecord>& loads) {
    std::vector<double> positions = beam.Supports;
    positions.insert(positions.end(), {0, beam.TotalLength});
    positions.insert(positions.end(), beam.ResultLocations.begin(), beam.ResultLocations.end());
    for (const HoleRecord& hole : beam.Holes)
        positions.insert(positions.end(), {hole.LeftEdge, hole.RightEdge});
    for (const LoadRecord& load : loads) {
        positions.insert(positions.end(), {load.StartPosition, load.EndPosition});
        if (load.IsPointLoad || load.StartIntensity == load.EndIntensity) continue;
        // A load from 0 to 120 whose intensity changes gets places at 12, 24 and so on up to 108;
        // its ends are in the list already.
        const double tenth = (load.EndPosition - load.StartPosition) / 10;
        for (int i = 1; i < 10; ++i) {
            const double place = platform::roundEven(load.StartPosition + i * tenth, 4);
            if (!isSupport(beam, place)) positions.push_back(place);
        }
    }
    // Loads may reach beyond the member. Clamping them before the sort puts such ends on the
    // member's ends, so no station stands outside it.
    for (double& position : positions) position = std::clamp(position, 0.0, beam.TotalLength);
    std::sort(positions.begin(), positions.end());

    std::vector<Station> stations;
    for (double position : positions) {
        // The distance is taken from the last station kept, not from the place before, so a row of
        // close places cannot merge into one over a longer way.
        if (!stations.empty() && position - stations.back().Position < samePosition) continue;
        stations.push_back({position, -1, beam.memberNumber(1, position) - 1});
    }
    // Merging may have left a station a hair away from the support in its stead, so supports are
    // looked up with the tolerance once all stations stand.
    for (std::size_t i = 0; i < beam.Supports.size(); ++i)
        stations[stationAt(stations, beam.Supports[i])].Support = static_cast<int>(i);
    return stations;
}

std::vector<LoadSet> loadSets(const std::vector<BeamMember>& members, const std::vector<Station>& stations,
                              const std::vector<LoadRecord>& loads) {
    std::vector<LoadSet> sets;
    for (const LoadRecord& load : loads) {
        const int part = load.PerSpacing ? 1 : 0;
        auto set = std::find_if(sets.begin(), sets.end(), [&](const LoadSet& each) {
            return each.Category == load.Category && each.DurationIndex == load.DurationIndex &&
                   each.SpacingPart == part && each.IsWall == load.isWall();
        });
        if (set == sets.end()) {
            sets.push_back({load.Category, load.DurationIndex, part, load.isWall(), {}, {}, {}});
            // push_back may move the sets and leave the iterator invalid, so it is taken anew.
            set = sets.end() - 1;
            set->Terms.resize(members.size());
            set->Stretches.resize(stations.size());
        }
        load.IsPointLoad ? addPoint(*set, members, stations, load)
                         : addDistributed(*set, members, stations, load);
    }
    return sets;
}

}  // namespace selvara
