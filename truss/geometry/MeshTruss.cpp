/*
 * Runs one mesh between preparation and cleanup, so that a refused layout or a trapped error
 * leaves an empty model and a recorded obstacle. The prepared inputs change the caller's chord
 * cutoffs while they live, but put plumb depths in a copy.
 */
#include "MeshTruss.h"

#include <cmath>

#include "MeshDriver.h"
#include "truss/records/InputQuestions.h"
#include "truss/records/ModelQuestions.h"
#include "truss/services/ErrorTraps.h"

namespace trelvapi {

std::optional<MeshObstacle> MeshTruss(const MeshContext& context, Ridge ridge) {
    context.mesh.obstacle.reset();
    // This must outlive the call to GenerateMesh; its destructor zeroes the flush cutoffs on every
    // way out.
    const PreparedMeshInputs prepared(context);
    const std::optional<MeshObstacle> obstacle = trapped(
        context.services, [&] { return GenerateMesh(prepared.context(), ridge); },
        [&](const platform::Error& error) -> std::optional<MeshObstacle> {
            ClearMesh(context.mesh.model);
            // Negative error numbers go to the unexpected-error exit, and the others count as a
            // layout that cannot be worked out.
            if (error.number < 0) UnexpectedErrorExit(context.services, error);
            return MeshObstacle::calculation;
        });
    if (!obstacle) return std::nullopt;
    ClearMesh(context.mesh.model);
    context.mesh.refuse(*obstacle);
    return obstacle;
}

PreparedMeshInputs::PreparedMeshInputs(const MeshContext& context) : entered(context) {
    const BySegment<double>& slopes = context.chords.TrussChordSlope;
    if (context.input.Profile == TrussProfile::parallel && slopes != BySegment<double>{}) {
        plumb = context.input;
        // A depth of 20 square to a chord whose slope has a cosine of 0.8 is 25 when plumb.
        for (End end : bothEnds)
            (*plumb)[end].TrussDepth /= std::cos(slopes[EndChordToCode(Chord::top, end)]);
    }
    setFlushCutoffs(PinOffsetBySeries(context.input));
}

PreparedMeshInputs::~PreparedMeshInputs() {
    setFlushCutoffs(0);
}

void PreparedMeshInputs::setFlushCutoffs(double cutoff) const {
    ChordGeometry& chords = entered.chords;
    for (End end : bothEnds) {
        if (!bIsClipEndConfiguration(entered.input, end)) continue;
        const Segment segment = EndChordToCode(entered.input[end].bearingChord(), end);
        // All three cutoffs are set alike, so whichever one a later step reads or resets from
        // agrees with the clip.
        chords.ChordCutoff[segment] = chords.ChordCutoffLength[segment] = chords.ChordCutoffMaximum[segment] =
            cutoff;
    }
}

}  // namespace trelvapi
