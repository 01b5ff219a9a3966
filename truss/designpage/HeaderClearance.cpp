/*
 * Works out how much room a header has within the truss, above the bottom chord and beside the
 * webs at its node, and how far down it must hang to clear those webs. webAt() reduces a web to a
 * tangent and a width, besideWeb() makes a gap of them, and topToTopForWebs() solves the same
 * equation for the depth.
 */
#include "HeaderClearance.h"

#include "platform/Error.h"
#include "platform/Numbers.h"
#include "truss/geometry/Angles.h"
#include "truss/geometry/WebAngles.h"
#include "truss/records/InputQuestions.h"
#include "truss/records/ModelQuestions.h"

namespace trelvapi {

using namespace platform;

namespace {

constexpr double clipThickness = 0.09375;
// A gap that misses leastBesideWeb by no more than this still counts as enough.
constexpr double halfHundredth = 0.005;
constexpr double verticalTangent = 1e-9;

double hundredths(double inches) {
    return roundEven(inches, 2);
}

}  // namespace

double HeaderClearance::topChordHalfDepth() const {
    const auto halfDepth = [this](End end) {
        // A vertical cut through a sloping chord is longer than its depth: 1.5 deep at a cosine of
        // 0.8 gives 0.75 / 0.8 = 0.9375, rounded to 0.94.
        return run.properties.Series.ChordDepth * 0.5 / std::cos(endSlope(chords, Chord::top, end));
    };
    // At the ridge both slopes meet, and the larger half depth counts.
    if (hasRidge(input.Profile) && header.node == model.RidgeNode)
        return hundredths(std::max(halfDepth(End::left), halfDepth(End::right)));
    return hundredths(halfDepth(isRightOfRidge() ? End::right : End::left));
}

double HeaderClearance::aboveBottomChord() const {
    const End end = isRightOfRidge() ? End::right : End::left;
    const double fromBearingPin = model.NodeX[header.node] - model.NodeX[innerSupportNode(model, end)];
    const double trussDepth =
        DepthAtDistanceFromEnd(input, chords, end, fromBearingPin, run.mesh.bearings.BearingOffset[end]);
    const double cosine = std::cos(endSlope(chords, Chord::bottom, end));

    // Over the header's thickness the chord comes nearer to one of its edges.
    const End slopedEnd = input.Profile == TrussProfile::scissors ? end : End::left;
    const double rise =
        (header.plyThickness / 2 + clipThickness) * std::tan(endSlope(chords, Chord::bottom, slopedEnd));

    // The sign of the slope does not matter, hence the absolute value. A negative result means
    // that the header reaches into the chord.
    return hundredths(trussDepth / cosine - header.topToTop - header.depth -
                      run.properties.Series.ChordDepth / cosine - std::abs(rise));
}

std::optional<HeaderClearance::Web> HeaderClearance::webAt(End side) const {
    const MembersAtNode& webs = model.NodeWebMembers[header.node];
    const std::optional<int> web = side == End::left ? webs.ending : webs.starting;
    if (!web) return std::nullopt;
    // The left web lies in the panel that ends at the node, the right one in the panel that starts
    // there: for node 5, panels 4 to 5 and 5 to 6.
    const int from = side == End::left ? header.node - 1 : header.node;
    const double angle = radiansOf(MemberAngle(model, from, from + 1));
    const double diameter = run.properties.WebMaterialTable[run.tables.Webs[*web].MaterialRow].Diameter;
    // With a ply of 1.5, a web diameter of 1 and a cosine of 0.8, the width is 0.09375 + 0.75 +
    // 0.625 = 1.46875.
    return Web{std::tan(angle), clipThickness + header.plyThickness / 2 + diameter / 2 / std::cos(angle)};
}

std::optional<double> HeaderClearance::besideWeb(End side) const {
    const std::optional<Web> web = webAt(side);
    if (!web) return std::nullopt;
    const double gap = pinToHeader() * web->tangent - web->widthTaken;
    return side == End::left ? gap : hundredths(gap);
}

std::optional<double> HeaderClearance::topToTopForWebs() const {
    double belowPin = 0;
    for (const End side : bothEnds) {
        // A side without a web counts as having just enough room, so webAt() below has a value.
        if (besideWeb(side).value_or(leastBesideWeb) >= leastBesideWeb - halfHundredth) continue;
        const Web web = *webAt(side);
        // Beside a vertical web the gap does not grow with depth, so no depth would do.
        if (web.tangent < verticalTangent) throw Error(errDivisionByZero, "The web is vertical.");
        belowPin = std::max(belowPin, hundredths((web.widthTaken + leastBesideWeb) / web.tangent));
    }
    // Still 0 when neither side is short of room, and then no depth is asked for.
    if (belowPin == 0) return std::nullopt;
    return belowPin + topChordHalfDepth();
}

}  // namespace trelvapi
