// Makes the panels on both sides of a pitched ridge alike. What is left over goes to the bearing.
#include <algorithm>

#include "Angles.h"
#include "MeshPass.h"
#include "Point.h"
#include "truss/records/ModelQuestions.h"

namespace trelvapi {

namespace {

// The top chord of one side, from the bearing: the special panels, then the regular ones.
struct TopPanels {
    int count = 0;
    int specialCount = 0;
    double specialLength = 0;
    double regularLength = 0;
};

// Moves no node, so RelayRidgePanels can still turn to the other end after looking at the plan.
TopPanels planTopPanels(const MeshContext& context, End end) {
    constexpr double sameLength = 0.0005;
    const TrussModel& model = context.mesh.model;
    const auto cosine = [&](End side) { return std::cos(endSlope(context.chords, Chord::top, side)); };
    const int ridge = model.RidgeNode, first = firstPinOfSpan(model, context.input, Chord::top, end);

    TopPanels panels;
    // Neighbours on one chord differ by two in number: a ridge at 11 and a first pin at 23 make
    // six panels.
    panels.count = std::abs(ridge - first) / 2;
    // Gives this side the horizontal run of the first panel past the ridge. A panel of 24 at a
    // cosine of 0.99 runs 23.76, so at a cosine of 0.96 here it must be 24.75 long.
    panels.regularLength =
        cosine(other(end)) * NodeDistance(model, ridge, ridge + 2 * inward(end)) / cosine(end);
    // At least one, because the remainder is divided by this count.
    panels.specialCount =
        std::max(1, context.mesh.currentTemplate().TemplatePanelCounts(EndChordToCode(Chord::top, end)));
    const double regular = panels.regularLength * (panels.count - panels.specialCount);
    panels.specialLength = (NodeDistance(model, ridge, first) - regular) / panels.specialCount;
    // A lone special panel this close takes the regular length exactly, so rounding does not make
    // it a size of its own.
    if (panels.specialCount == 1 && std::abs(panels.specialLength - panels.regularLength) < sameLength) {
        panels.specialLength = panels.regularLength;
    }
    return panels;
}

void relayTopChord(const MeshContext& context, End end, const TopPanels& panels) {
    TrussModel& model = context.mesh.model;
    int node = firstPinOfSpan(model, context.input, Chord::top, end);
    const Point towardRidge = (pointOf(model, model.RidgeNode) - pointOf(model, node)).unit();
    // Each node is set from the one before it, which is already in its new place. The last panel
    // is not laid: the planned lengths add up to the distance, so it closes on the ridge, which
    // stays put like the first pin.
    for (int panel = 1; panel < panels.count; ++panel, node += 2 * inward(end)) {
        const double length = panel <= panels.specialCount ? panels.specialLength : panels.regularLength;
        moveNode(model, node + 2 * inward(end), pointOf(model, node) + towardRidge * length);
    }
}

// Lays the bottom chord from the ridge outward: panels as long as the one across the ridge, then those of the
// template.
bool relayBottomChord(const MeshContext& context, End end) {
    TrussModel& model = context.mesh.model;
    const TrussEndInput& input = context.input[end];
    const Table<double>& templatePanels =
        context.mesh.currentTemplate().TemplatePanelLengths[EndChordToCode(Chord::bottom, end)];
    const int out = -inward(end);
    const int bearing = innerSupportNode(model, end);
    // Where the template's panels take over, counted back from the first pin. At the right end, a
    // first pin at 24, two template panels and no vertical web give 24 - 4 = 20.
    const int lastRegular = firstPinOfSpan(model, context.input, Chord::bottom, end) -
                            2 * out * (templatePanels.size() + (input.VerticalWeb ? 1 : 0));
    const Point outward = (pointOf(model, firstPinOfSpan(model, context.input, Chord::bottom, end)) -
                           pointOf(model, firstPinOfSpan(model, context.input, Chord::bottom, other(end))))
                              .unit();

    // This node stays and is the start. For the right end and a ridge at 13 it is 12, the panel to
    // copy is 10 to 12, and the first node to move is 14.
    const int acrossRidge = model.RidgeNode - out;
    const double regularLength = NodeDistance(model, acrossRidge, acrossRidge - 2 * out);
    int node = acrossRidge;
    const auto stepToward = [&](int limit, double length) {
        const int next = node + 2 * out;
        // Refuses a step past the limit or onto the bearing's own node, so the bearing is left
        // where it is.
        if ((limit - next) * out < 0 || (bearing - next) * out <= 0) return false;
        moveNode(model, next, pointOf(model, node) + outward * length);
        node = next;
        return true;
    };

    while (stepToward(lastRegular, regularLength)) {
    }
    // Not one regular step was possible, which passes if the template has no panels to lay either.
    if (node == acrossRidge) return templatePanels.empty();
    // Going outward, the template's first panel comes last. Steps that would reach the bearing are
    // dropped.
    for (int panel = templatePanels.last(); panel >= 1; --panel) stepToward(bearing, templatePanels[panel]);
    return true;
}

}  // namespace

// The right end is tried first, and the first end whose special panels are long enough decides the
// result. If both come out too short, nothing moves and the answer is true. Too many special
// panels give false before a node moves, but a false from the bottom chord comes after the top
// chord has been laid.
bool RelayRidgePanels(const MeshContext& context) {
    for (End end : {End::right, End::left}) {
        const TopPanels panels = planTopPanels(context, end);
        if (panels.specialLength < context.properties.PanelSizes.MinimumSpecialPanelSize) continue;
        if (panels.specialCount > panels.count) return false;
        relayTopChord(context, end, panels);
        return relayBottomChord(context, end);
    }
    return true;
}

}  // namespace trelvapi
