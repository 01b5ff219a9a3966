// What a diagram shows. Places are feet from the member's left end, moments foot-pounds.
#pragma once
#include <cstdint>
#include <string>
#include <vector>

namespace selvara {

// A point load, or a load that changes evenly from its start to its end. Live and dead load are summed, and
// downward is positive.
struct GraphLoad {
    float StartLoad = 0, EndLoad = 0;  // pounds, or pounds per foot
    float StartLocation = 0, EndLocation = 0;
    bool PointLoad = false;
    bool Replace = false;  // no application load acts where it lies
    bool ApplicationLoad = false;
    std::int32_t LoadID = 0;  // row of the loads table
    std::string Label;        // "P1" for a point load, "W2" for a distributed one
    bool Labelled = false;    // the drawing tells its name and length
};

struct GraphHole {
    float Diameter = 0;  // 0 for a rectangle
    float Height = 0, Width = 0, Location = 0;
};

struct VMStation {
    double ShearRight = 0, ShearLeft = 0, Moment = 0, Location = 0;
};

struct GraphData {
    std::vector<double> Supports;
    double MemberLength = 0;
    std::vector<GraphLoad> Loads;
    std::vector<GraphHole> Holes;
    std::vector<VMStation> Stations;
    double OverallVMLength = 0;  // along a sloped member it is longer than MemberLength
    std::string Caption;
};

// What a distributed load is at a place inside it.
float LoadAt(const GraphLoad& load, float location);

// The distributed loads as pieces that lie side by side, each with the sum of what acts there.
std::vector<GraphLoad> LoadSegments(const std::vector<GraphLoad>& loads);

}  // namespace selvara
