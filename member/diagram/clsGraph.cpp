// Takes in what a diagram shows, and lays the diagrams out.
#include "clsGraph.h"

#include <algorithm>

#include "platform/Error.h"
#include "platform/Numbers.h"

namespace selvara {

using platform::roundEven;

namespace {
constexpr int locationDecimals = 4, loadDecimals = 1;
}

// Members come from left to right. An overhang of 2 and spans of 10 and 12 move the first support
// from 0 to 2 and add supports at 12 and 24. Other kinds only lengthen the member.
void clsGraph::AppendMember(float length, MemberKind kind) {
    if (data.Supports.empty()) data.Supports = {0};
    data.MemberLength += length;
    if (kind == leftOverhang) data.Supports.back() = data.MemberLength;
    if (kind == spanMember) data.Supports.push_back(data.MemberLength);
}

void clsGraph::AppendLoad(const DiagramLoad& load) {
    // Live and dead load are rounded before they are summed: 10.04 and 10.04 give 20.0, not 20.1.
    // Rounded places let loads that meet share exactly one end in LoadSegments. The label counts
    // both kinds of load together.
    data.Loads.push_back({
        .StartLoad = roundEven(load.StartLL, loadDecimals) + roundEven(load.StartDL, loadDecimals),
        .EndLoad = roundEven(load.EndLL, loadDecimals) + roundEven(load.EndDL, loadDecimals),
        .StartLocation = roundEven(load.StartLocation, locationDecimals),
        .EndLocation = roundEven(load.EndLocation, locationDecimals),
        .PointLoad = load.PointLoad,
        .Replace = load.AddOrReplace != 0,
        .ApplicationLoad = load.ApplicationLoad == -1,
        .LoadID = load.Index,
        .Label = (load.PointLoad ? "P" : "W") + std::to_string(data.Loads.size() + 1),
    });
}

void clsGraph::AppendHole(float diameter, float height, float width, float location) {
    data.Holes.push_back({diameter, height, width, roundEven(location, locationDecimals)});
}

// While this is 0, ShowGraphs leaves out shear and moment.
void clsGraph::OverallVMLength(double length) {
    data.OverallVMLength = roundEven(length, locationDecimals);
}

void clsGraph::AppendVM(double shearRight, double shearLeft, double moment, double location) {
    const VMStation station = {shearRight, shearLeft, moment, roundEven(location, locationDecimals)};
    // Stations stay sorted by place, whatever the order of the calls. Those at the same place keep
    // the order in which they were added.
    data.Stations.insert(std::ranges::upper_bound(data.Stations, station.Location, {}, &VMStation::Location),
                         station);
}

void clsGraph::AppendLabels() {
    current();  // throws past the end
    data.Loads[position].Labelled = true;
}

const GraphLoad& clsGraph::current() const {
    if (IndexEOF()) throw platform::Error(platform::errIndex, "The diagram has no more loads.", "clsGraph");
    return data.Loads[position];
}

}  // namespace selvara
