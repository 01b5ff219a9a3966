// Which pins bear.
#include <cmath>

#include "MeshPass.h"
#include "NodeCoordinates.h"
#include "platform/Numbers.h"
#include "truss/records/ModelQuestions.h"
#include "truss/services/Services.h"

namespace trelvapi {

namespace {

// Finds the left bearing's x from node 1: by the whole extension on a cantilever, otherwise by the
// horizontal share of the sloping cutoff.
double leftBearingX(const MeshContext& context) {
    const ChordGeometry& chords = context.chords;
    const Segment segment = EndChordToCode(context.input.LeftEnd.bearingChord(), End::left);
    return context.mesh.model.NodeX[1] +
           (context.input.LeftEnd.EndIsCantilevered()
                ? chords.CantileverChordExtension[segment]
                : chords.ChordSlopeCos[segment] * chords.ChordCutoffLength[segment]);
}

// The one pin under a cantilever is a bottom chord pin like the others, and known only by its place.
int bottomPinOverSupport(const MeshContext& context, End end) {
    // Left, then right. The right end is looser; its place is reached by adding the design span.
    constexpr ByEnd<double> tolerance{0.001, 0.01};
    const TrussModel& model = context.mesh.model;
    const double x = leftBearingX(context) + (end == End::right ? context.chords.DesignSpan : 0);
    for (int node = firstNode(context.input, Chord::bottom); node <= model.NodeCount; node += 2) {
        // Centre pins also turn up in this walk along the bottom chord, but cannot be the support.
        // If no pin matches, the result is 0, which PlaceBearingPins turns into an obstacle.
        if (!isCentredPin(model, node) && std::abs(model.NodeX[node] - x) < tolerance[end]) return node;
    }
    return 0;
}

SupportPins findSupportPins(const MeshContext& context, End end) {
    const TrussModel& model = context.mesh.model;
    const TrussEndInput& input = context.input[end];
    // A centre pin on the opposite chord means that its two neighbours bear: pin 6 gives 5 and 7.
    // The lower number comes first, and the code that looks for the outer web relies on that
    // order.
    if (const auto across = model.CentrePinTable[EndChordToCode(other(input.bearingChord()), end)]) {
        return {*across - 1, *across + 1};
    }
    return {input.EndIsCantilevered() ? bottomPinOverSupport(context, end) : nodeFromEnd(model, end, 3),
            std::nullopt};
}

void traceSupports(const MeshContext& context) {
    std::string text = "Dump of Bearing Pins: ";
    for (const SupportPins& pins : context.mesh.model.SupportNodes) {
        text += platform::plain(pins.pin) + " " + platform::plain(pins.secondPin.value_or(0)) + " ";
    }
    context.services.messages.ReportMessage(text, 0);
}

}  // namespace

std::optional<MeshObstacle> PlaceBearingPins(const MeshContext& context) {
    TrussModel& model = context.mesh.model;
    for (End end : bothEnds) model.SupportNodes[end] = findSupportPins(context, end);
    // Runs once the supports of both ends are stored, since the model it is given must already
    // hold them.
    NumberDegreesOfFreedom(model);

    const bool found = model.SupportNodes[End::left].pin != 0 && model.SupportNodes[End::right].pin != 0;
    // A missing pin is an ordinary outcome for a layout that does not fit, so the dump is kept out
    // of production runs.
    if (!found && !context.services.flags.ProductionMode) traceSupports(context);
    return unless(found, MeshObstacle::endPanelLength);
}

}  // namespace trelvapi
