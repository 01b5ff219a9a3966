/*
 * Turns the loads as entered into the loads that are analysed, working on a copy so that the
 * tables stay as they are. Ends are first drawn together, then application loads are cut back
 * where others replace them, and last the point loads are moved onto supports.
 */
#include "PlacedLoads.h"

#include <algorithm>
#include <cmath>

#include "platform/Numbers.h"

namespace selvara {

namespace {

// The points hold addresses of the loads' own ends and write through them, so the list of loads
// must not grow or be sorted while this runs.
void snapEnds(const BeamTables& beam, std::vector<LoadRecord>& loads) {
    constexpr double toNeighbour = 0.0002, toFirst = 0.0004;
    struct Point {
        double Position;
        double* End;  // of a load; null where a member ends, which does not move
    };
    std::vector<Point> points = {{beam.TotalLength, nullptr}};
    points.reserve(beam.Members.size() + 2 * loads.size() + 1);
    for (const AnalysisMember& member : beam.Members) points.push_back({member.Start, nullptr});
    for (LoadRecord& load : loads) {
        points.push_back({load.StartPosition, &load.StartPosition});
        points.push_back({load.EndPosition, &load.EndPosition});
    }
    std::sort(points.begin(), points.end(),
              [](const Point& a, const Point& b) { return a.Position < b.Position; });

    for (auto first = points.begin(), last = first; first != points.end(); first = last) {
        double sum = 0;
        const Point* memberEnd = nullptr;
        // Sorted places join a group while both limits hold. Of 10, 10.00015, 10.0003 and 10.00045
        // the last begins a new group: it is close to its neighbour but 0.00045 from the first.
        // The second limit keeps a chain of small gaps from pulling far ends together.
        do {
            sum += last->Position;
            if (!last->End && !memberEnd) memberEnd = &*last;
            ++last;
        } while (last != points.end() && last->Position - std::prev(last)->Position < toNeighbour &&
                 last->Position - first->Position < toFirst);
        const double mean = sum / static_cast<double>(last - first);
        // Ends at 48, 48.0001 and 48.0002 meet at 48.0001, but a member's end among them wins over
        // the mean. An end that stands alone is rounded to four places too.
        const double place = memberEnd ? memberEnd->Position : platform::roundEven(mean, 4);
        for (auto point = first; point != last; ++point)
            if (point->End) *point->End = place;
    }
}

// The application loads keep the stretches that no other load takes from them.
std::vector<LoadRecord> replaceApplicationLoads(const std::vector<LoadRecord>& loads) {
    std::vector<std::pair<double, double>> replaced;
    for (const LoadRecord& load : loads)
        if (load.Replace) replaced.emplace_back(load.StartPosition, load.EndPosition);
    if (replaced.empty()) return loads;
    std::sort(replaced.begin(), replaced.end());

    std::vector<LoadRecord> kept;
    for (const LoadRecord& load : loads) {
        if (load.ApplicationLoad != -1 || load.IsPointLoad) {
            kept.push_back(load);
            continue;
        }
        double from = load.StartPosition;
        const auto keepUpTo = [&](double to) {
            LoadRecord part = load;
            if (part.cut(from, to)) kept.push_back(part);
        };
        // With 20 to 40 and 30 to 60 replaced, a load from 0 to 100 keeps 0 to 20 and 60 to 100.
        // The maximum is needed where one stretch lies within another: the shorter one must not
        // move "from" back.
        for (const auto& [start, end] : replaced) {
            keepUpTo(start);
            from = std::max(from, end);
        }
        keepUpTo(load.EndPosition);
    }
    return kept;
}

// With a support at 120, a load at 119.6 moves onto it and one at 119.4 stays. A point load beyond
// the member ends up on its nearer end.
void putOnSupport(const BeamTables& beam, LoadRecord& load) {
    constexpr double onSupport = 0.5;
    const auto near = std::find_if(beam.Supports.begin(), beam.Supports.end(), [&](double support) {
        return std::abs(load.StartPosition - support) <= onSupport;
    });
    if (near != beam.Supports.end()) load.StartPosition = *near;
    load.StartPosition = load.EndPosition = std::clamp(load.StartPosition, 0.0, beam.TotalLength);
}

}  // namespace

std::vector<LoadRecord> placedLoads(const BeamTables& beam) {
    std::vector<LoadRecord> loads = beam.Loads;
    snapEnds(beam, loads);
    // Needs the snapped ends: a difference of mere rounding between a load and the one replacing
    // it would leave a sliver of the application load.
    loads = replaceApplicationLoads(loads);
    for (LoadRecord& load : loads)
        if (load.IsPointLoad) putOnSupport(beam, load);
    return loads;
}

}  // namespace selvara
