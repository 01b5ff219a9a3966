/*
 * Holds small steps around a mesh: placing the clips, testing the fit and refreshing the display.
 */
#include "MeshSteps.h"

#include <cmath>

#include "BearingClips.h"
#include "MeshQuestions.h"

namespace trelvapi {

std::optional<MeshObstacle> placeClipsAnew(const MeshContext& context, ByEnd<double>& firstWebAngles) {
    // The reset comes first, or a repeated pass would start from the cutoffs that the last one
    // left.
    resetCutoffLengths(context.chords);
    return PlaceBearingClips(context, firstWebAngles);
}

bool fitsClearSpan(const MeshContext& context) {
    constexpr double tolerance = 0.02;  // inches
    const double span = LayoutDesignSpan(context.mesh.model, context.input, context.mesh.bearings);
    return std::abs(span - context.input.ClearSpan) <= tolerance;
}

void showResultsNowAndThen(const MeshContext& context) {
    constexpr int meshesPerRefresh = 100;
    TrussModel& model = context.mesh.model;
    // With the last refresh at 0, run 100 still returns here and run 101 lists.
    if (model.MeshRunCount <= model.MeshRunCountAtRefresh + meshesPerRefresh) return;
    if (context.display.listDesignResults) context.display.listDesignResults();
    // The count moves on even when no display is attached.
    model.MeshRunCountAtRefresh = model.MeshRunCount;
}

}  // namespace trelvapi
