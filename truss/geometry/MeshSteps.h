// The steps and limits that a mesh shares with the layouts whose panels are given.
#pragma once
#include "MeshContext.h"

namespace trelvapi {

// How many members a chord may have, with the pieces beyond its outermost pins.
constexpr int fewestTopMembers = 4, mostTopMembers = 37, mostBottomMembers = 38;

constexpr bool areMemberCountsAllowed(int top, int bottom) {
    return top >= fewestTopMembers && top <= mostTopMembers && bottom <= mostBottomMembers;
}

// So often may a pedestal clip be placed anew, with the angle that its web took in the pass before.
constexpr int mostClipPasses = 16;

// Runs PlaceBearingClips from the cutoffs as they were entered.
std::optional<MeshObstacle> placeClipsAnew(const MeshContext& context, ByEnd<double>& firstWebAngles);

// Whether the bearing pins of the model stand where the supports are.
bool fitsClearSpan(const MeshContext& context);

// Lists in the display what stands in the way, once in every hundred meshes of refused layouts.
void showResultsNowAndThen(const MeshContext& context);

}  // namespace trelvapi
