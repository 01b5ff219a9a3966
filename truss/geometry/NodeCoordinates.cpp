/*
 * Gives the nodes their final coordinates and the freedoms their numbers. Chord ends are cut by
 * distances from the bearing pins, while their height follows from the next pin on the same chord,
 * so the pins have to be in place first. The model also carries a saved copy of the coordinates,
 * which FinishNodeCoordinates fills and cutChord updates at a bottom chord bearing.
 */
#include "NodeCoordinates.h"

#include "Point.h"
#include "truss/records/InputQuestions.h"
#include "truss/records/ModelQuestions.h"

namespace trelvapi {

namespace {

// The x of a chord's end that lies its cutoff beyond the bearing pin.
double cutoffX(const MeshContext& context, Segment segment) {
    const End end = endOf(segment);
    // The cutoff runs along the chord, so only its level part counts for x. A level cutoff of 4.5
    // ends at 0 from a left pin at 4.5, and at 287.5 from a right pin at 283.
    const double run =
        std::cos(context.chords.TrussChordSlope[segment]) * context.chords.ChordCutoffLength[segment];
    return context.mesh.model.NodeX[nodeFromEnd(context.mesh.model, end, 3)] - inward(end) * run;
}

// Under a top chord bearing the adjustment counts from the support's face. As a minimum it only keeps the
// chord from running further.
double hangingChordEndX(const MeshContext& context, End end) {
    const TrussModel& model = context.mesh.model;
    const TrussEndInput& input = context.input[end];
    const double reach = BearingEndDistance(context.input, end, input.BtmChordAdjustment);
    const double adjusted = model.NodeX[nodeFromEnd(model, end, 3)] -
                            inward(end) * (context.mesh.bearings.BearingOffset[end] + reach);
    if (!input.IsBtmChordMinimum) return adjusted;

    const double beyondPin = model.NodeX[nodeFromEnd(model, end, 4)] -
                             inward(end) * context.chords.ChordCutoff[EndChordToCode(Chord::bottom, end)];
    // The end nearer to midspan wins. With pin 4 at 18.425 and a cutoff of 9, beyondPin is 9.425
    // at the left; an adjusted end of 3.5 would run further out and is dropped.
    return inward(end) * (beyondPin - adjusted) < 0 ? adjusted : beyondPin;
}

void cutChord(const MeshContext& context, Segment segment, double x) {
    TrussModel& model = context.mesh.model;
    const End end = endOf(segment);
    const int node = chordEndNode(model, context.input, chordOf(segment), end);
    // The next pin on the same chord fixes the line, so the end keeps the chord's slope wherever x
    // puts it.
    const Point firstPin = pointOf(model, node + 2 * inward(end));
    moveNode(model, node, firstPin.along(std::tan(context.chords.TrussChordSlope[segment]), x));
    if (context.input[end].IsTopChordBearing) return;
    model.SavedNodeX[node] = model.NodeX[node];
    model.SavedNodeY[node] = model.NodeY[node];
}

}  // namespace

void NumberDegreesOfFreedom(TrussModel& model) {
    model.DofCount = 0;
    // Numbers run from 1 without gaps over the freedoms that can move, in the order x, y, rotation
    // within a node. The count starts anew in each call, so the numbering can be repeated once a
    // hinge is set.
    const auto freeUnless = [&](bool isHeld) { return isHeld ? restrainedFreedom : ++model.DofCount; };
    for (int node = 1; node <= model.NodeCount; ++node) {
        NodeFreedoms& freedoms = model.NodeDofTable[node];
        if (isCentredPin(model, node)) {
            freedoms.entries.fill(virtualFreedom);
            continue;
        }
        freedoms[Freedom::x] = freeUnless(node == innerSupportNode(model, End::left));
        freedoms[Freedom::y] = freeUnless(model.supportAt(node).has_value());
        freedoms[Freedom::rotation] = freeUnless(node == model.RidgeHinge);
    }
}

void FinishNodeCoordinates(TrussModel& model) {
    // Kept apart because the loop changes NodeX[1] itself.
    const double origin = model.NodeX[1];
    for (double& x : model.NodeX) x -= origin;
    CentrePins(model);
    model.SavedNodeX = model.NodeX;
    model.SavedNodeY = model.NodeY;
}

void CentrePins(TrussModel& model) {
    for (const std::optional<int>& node : model.CentrePinTable) {
        if (!node || *node - 2 < 1 || *node + 2 > model.NodeCount) continue;
        moveNode(model, *node, (pointOf(model, *node - 2) + pointOf(model, *node + 2)) * 0.5);
    }
}

void AdjustEndNodesForClips(const MeshContext& context) {
    for (End end : bothEnds) {
        const TrussEndInput& input = context.input[end];
        const Segment top = EndChordToCode(Chord::top, end), bottom = EndChordToCode(Chord::bottom, end);
        if (context.chords.CantileverChordExtension[top] != 0) continue;

        // A user's layout gives the distance to the first pin itself.
        const bool isGiven = end == End::left && context.options.FixedLayoutRequested &&
                             !(input.IsTopChordBearing && input.IsBtmChordMinimum);
        if (!isGiven) cutChord(context, top, cutoffX(context, top));
        cutChord(context, bottom,
                 input.IsTopChordBearing ? hangingChordEndX(context, end) : cutoffX(context, bottom));
    }
}

}  // namespace trelvapi
