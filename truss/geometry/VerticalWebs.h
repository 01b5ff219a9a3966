// Room for the first diagonal beside a vertical web at a bearing.
#pragma once
#include "MeshContext.h"

namespace trelvapi {

constexpr double mostOutOfPlumb = 0.75;  // inches between the head and the foot of a vertical web

// These limits are degrees. As they stand they leave the series' own angles in force.
struct VerticalWebLimits {
    double betweenWebs = 99;  // for a series whose table asks for none
    double webToChord = 99;   // holds where it is less than the series'
};

// Moves the first pins of each end with a vertical web until its webs keep their angles, and builds the
// members again. There is an obstacle when an end has no such place; the model is then as it was. After 100
// meshes in a row whose slope leaves no room at all it says so, and stops the run.
std::optional<MeshObstacle> InsertVerticalWebs(const MeshContext& context, VerticalWebLimits limits = {});

}  // namespace trelvapi
