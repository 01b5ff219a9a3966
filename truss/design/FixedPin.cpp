/*
 * Measures how far a pin lies from the fixed place, and works out the panel length that would
 * bring it there. The length comes from two trial meshes, one with the panel as it is and one with
 * it slightly longer. Both overwrite the model of the run, so a caller must mesh again before
 * using it.
 */
#include "FixedPin.h"

#include <cmath>

#include "RunSteps.h"
#include "truss/records/ModelQuestions.h"

namespace trelvapi {
namespace {

constexpr double probeShare = 0.001;  // of the span

// Finds where the pins lie before the chords are bent, whatever limits the layout breaks.
std::optional<PinClearance> probe(const DesignContext& context, std::optional<int> node) {
    bool& PinProbe = context.run.mesh.request.PinProbe;
    PinProbe = true;
    const std::optional<MeshObstacle> obstacle = MeshTruss(context, Ridge::leftStraight);
    PinProbe = false;
    // An empty node never exceeds NodeCount, so the first probe passes this test and looks for the
    // nearest pin itself.
    if (obstacle || node > context.run.mesh.model.NodeCount) return std::nullopt;
    return FixedPinClearance(context, node);
}

}  // namespace

PinClearance FixedPinClearance(const DesignContext& context, std::optional<int> node) {
    const TrussInput& input = context.job.input;
    const TrussModel& model = context.run.mesh.model;
    const int leftPin = innerSupportNode(model, End::left), rightPin = innerSupportNode(model, End::right);
    const double place =
        input.FixedPinLocation + model.NodeX[leftPin] - context.run.mesh.bearings.BearingOffset[End::left];
    const auto clearanceOf = [&](int pin) {
        // With a place of 120, a pin at 118 and a tolerance of 0.5, the distance is 2 and the
        // clearance 1.5. A pin at 119.7 gets 0.
        const double distance = place - model.NodeX[pin];
        const double beyond = std::abs(distance) - input.FixedPinTol;
        return PinClearance{pin, beyond > 0 ? std::copysign(beyond, distance) : 0};
    };
    if (node) return clearanceOf(*node);

    // Node 0 stands for no pin. It remains when no pin is nearer than the whole span.
    PinClearance nearest{0, context.job.chords.DesignSpan};
    for (int pin = leftPin + (input.LeftEnd.IsTopChordBearing ? 2 : 1); pin < rightPin; pin += 2) {
        if (std::abs(clearanceOf(pin).clearance) < std::abs(nearest.clearance)) nearest = clearanceOf(pin);
    }
    return nearest;
}

// The pins move in proportion to the panel, so one step of Newton's method finds it.
std::optional<double> lengthForFixedPin(const DesignContext& context, TemplatePanel panel) {
    double& length = context.run.mesh.currentTemplate().length(panel);
    const double start = length;
    const std::optional<PinClearance> before = probe(context, {});
    if (!before || before->node == 0) return std::nullopt;
    if (before->PinMatched()) return start;

    const double step = probeShare * context.job.chords.DesignSpan;
    length = start + step;
    // Follows the same pin as before, since another one may be the nearest now.
    const std::optional<PinClearance> after = probe(context, before->node);
    length = start;
    if (!after) return std::nullopt;

    const double FixedPinSlope = (after->clearance - before->clearance) / step;
    if (FixedPinSlope == 0) return std::nullopt;
    // If 0.24 more length lowers a clearance of 3 to 2.76, the slope is -1, and a panel of 20 must
    // become 23.
    return start - before->clearance / FixedPinSlope;
}

}  // namespace trelvapi
