// The panel table of a series: the uniform load, in pounds per foot, that a compressed chord panel carries.
#pragma once
#include <vector>

namespace trelvapi {

// The values of a grid along one of its sides, in inches.
struct GridAxis {
    float First = 0;
    float Last = 0;
    float Step = 0;

    bool operator==(const GridAxis&) const = default;
};

// A grid has a value for each span, depth, panel length and camber, the span changing fastest; 0 is none.
constexpr int gridSpans = 14;
constexpr int gridDepths = 8;
constexpr int gridPanels = 5;
constexpr int gridCambers = 3;

struct PanelGrids {
    std::vector<float> Allowable100;  // at these load durations, in percent
    std::vector<float> Allowable115;
    std::vector<float> Allowable125;
    std::vector<float> Breaking66;
    std::vector<float> Breaking115;

    GridAxis Spans;           // of a simple span that gives the panel its force
    GridAxis Depths;          // between the chords' pins
    GridAxis Panels;          // horizontal
    float SaggingRadius = 0;  // of the first camber and of the last; the middle one is straight
    float CamberedRadius = 0;

    bool operator==(const PanelGrids&) const = default;
};

struct PanelTable {
    PanelGrids EndPanels;
    PanelGrids InnerPanels;

    bool operator==(const PanelTable&) const = default;
};

}  // namespace trelvapi
