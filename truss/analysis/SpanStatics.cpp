/*
 * Solves the truss as a simple span under a unit load by cutting it through a web and balancing
 * one of the two parts. The constructor prepares the support positions, the stiffnesses and the
 * lever arms of the members about both supports, and the queries then only read them. Reactions
 * feed the section forces, which feed the chord forces. Deflections come from beam formulas
 * instead, with the truss taken as one member that bends and shears.
 */
#include "SpanStatics.h"

#include <algorithm>
#include <cmath>

#include "platform/Numbers.h"
#include "truss/geometry/MeshQuestions.h"
#include "truss/records/ModelQuestions.h"
#include "truss/records/SeriesRules.h"

namespace trelvapi {

namespace {

constexpr int decimals = 6;  // of lever arms and unit forces, so that equal ones compare as equal
// Below this the three cut members nearly meet in a point or run parallel, and the division would
// blow up.
constexpr double leastDeterminant = 1e-8;
constexpr double webShearModulus = 1.1e7;  // psi

// What a force gives to the three conditions of equilibrium.
struct Action {
    double x, y, moment;
};

// The actions are the columns of a 3 by 3 matrix, expanded along its x row.
double determinant(const Action& a, const Action& b, const Action& c) {
    return a.x * (b.y * c.moment - c.y * b.moment) - b.x * (a.y * c.moment - c.y * a.moment) +
           c.x * (a.y * b.moment - b.y * a.moment);
}

}  // namespace

SpanStatics::SpanStatics(const LoadContext& context, double modulus)
    : model(context.model),
      overhangs(context.index.OverhangingEnd),
      shearStiffness(seriesRules(context.input.Series).frame.shearArea * webShearModulus) {
    for (End end : bothEnds) supports[end] = model.NodeX[innerSupportNode(model, end)];
    span = supports[End::right] - supports[End::left];

    const ChordSection& chord = context.properties.wholeChordSection();
    const double depth = EffectiveDepth(model, context.input, context.properties.Series);
    chordStiffness = modulus * chord.MomentOfInertia;
    // Each chord adds its own EI and, by the parallel axis theorem, EA(d/2)². For two chords the
    // latter makes EAd²/2: an area of 5 and a depth of 12 give 360 E.
    trussStiffness = 2 * chordStiffness + modulus * chord.Area * depth * depth / 2;

    // Rows are added in the order of the members, so that a member's number is also its row.
    for (int member = 1; member <= model.MemberCount; ++member)
        leverArms.add({LeverArm(member, End::left), LeverArm(member, End::right)});
}

// A point exactly over a support does not count as on the overhang.
std::optional<End> SpanStatics::overhangAt(double x) const {
    for (End end : bothEnds) {
        if (overhangs[end] && (supports[end] - x) * inward(end) > 0) return end;
    }
    return std::nullopt;
}

// Beyond a support without an overhang, x is moved back onto the support. On an overhang it stays,
// and the far support pulls down: for supports at 0 and 240 and a load at -48, the left one
// carries 1.2 and the right one -0.2.
double SpanStatics::UnitReaction(End end, double x) const {
    if (!overhangAt(x)) x = std::clamp(x, supports[End::left], supports[End::right]);
    return (supports[other(end)] - x) * inward(end) / span;
}

// The moment about the pin of a unit force along the member, counterclockwise positive.
double SpanStatics::LeverArm(int member, End support) const {
    const int from = model.MemberNodes[member].start, pin = innerSupportNode(model, support);
    return platform::roundEven(model.MemberSin[member] * (model.NodeX[from] - model.NodeX[pin]) -
                                   model.MemberCos[member] * (model.NodeY[from] - model.NodeY[pin]),
                               decimals);
}

SectionForces SpanStatics::sectionThrough(std::optional<int> web, double x) const {
    if (!web) return {};
    const std::optional<int> fromStart = model.NodeChordMembers[model.MemberNodes[*web].start].starting;
    const std::optional<int> toEnd = model.NodeChordMembers[model.MemberNodes[*web].end].ending;
    if (!fromStart || !toEnd) return {};

    // The part without the load, which hangs on its support alone.
    const End support = x <= MemberMidpoint(*web) ? End::right : End::left;
    const auto actionOf = [&](int member) {
        return Action{model.MemberCos[member], model.MemberSin[member], leverArms[member][support]};
    };
    const Action first = actionOf(*fromStart), second = actionOf(*toEnd), third = actionOf(*web);
    // Moments are taken about the support of the kept part, so its reaction has none. The reaction
    // has the same sign for either part, while the cut forces pull the opposite way, hence the
    // change of sign with the side of the load.
    const Action held{0, -UnitReaction(support, x), 0};
    const double all = determinant(first, second, third);
    if (std::abs(all) < leastDeterminant) return {};
    // Cramer's rule: the reaction replaces the column of each unknown in turn.
    return {determinant(held, second, third) / all, determinant(first, held, third) / all,
            determinant(first, second, held) / all};
}

// The chord member is cut together with the web at its start or the one at its end. The cut at the
// end serves a load up to the right end of the first web, and its result is negated because
// compression is positive there. Without either web the force is 0.
double SpanStatics::UnitChordForce(int member, double x) const {
    const std::optional<int> before = model.NodeWebMembers[model.MemberNodes[member].start].starting;
    const std::optional<int> after = model.NodeWebMembers[model.MemberNodes[member].end].ending;
    const bool cutAfter = !before || (after && xOf(*before, End::right) >= x);
    return platform::roundEven(
        cutAfter ? -sectionThrough(after, x).toEnd : sectionThrough(before, x).fromStart, decimals);
}

// The bending part is the standard formula for a point load on a simple beam, so load and point
// can change places. Both at midspan give L³/48EI: for a span of 240, 60 * 28800 / 6 = 288000 over
// EI.
double SpanStatics::UnitDeflection(double load, double point) const {
    if (overhangAt(load) || overhangAt(point)) return 0;
    const double left = std::min(load, point) - supports[End::left];
    const double right = supports[End::right] - std::max(load, point);
    const double moment = left * right / span;
    return -moment *
           ((span * span - left * left - right * right) / (6 * trussStiffness) + 1 / shearStiffness);
}

// Takes the curve as a parabola with the midspan deflection that a load at x causes. Its curvature
// is 8 times the deflection over the span squared, and the chord's EI turns that into a moment.
// The sign makes sagging positive.
double SpanStatics::CurvatureMoment(double x) const {
    return -8 * chordStiffness * UnitDeflection(x, supports[End::left] + span / 2) / (span * span);
}

double SpanStatics::xOf(int member, End end) const {
    const MemberEnds& nodes = model.MemberNodes[member];
    return model.NodeX[end == End::left ? nodes.start : nodes.end];
}

}  // namespace trelvapi
