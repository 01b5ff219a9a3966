// Joins a joist with its floor, and shares a point load between the joists. The method is that of the
// Canadian criterion for floors of engineered wood (CCMC, concluding report of 1997).
#include "FloorModel.h"

#include <algorithm>
#include <cmath>

#include "platform/Texts.h"

namespace flooring {

using platform::Text;

namespace {

// A name that holds both words counts as cross bridging. One with neither gives none, which the
// constructor reads as a strap if the bridging has a code.
BridgingKind bridgingKindOf(Text name) {
    if (platform::hasText(name, "cross")) return BridgingKind::cross;
    return platform::hasText(name, "block") ? BridgingKind::blocking : BridgingKind::none;
}

// A layer that is nailed or glued on slips a little: it counts with less than its own EA.
double connectedEA(double EA, double connectedLength, double connection) {
    // For an EA of 1,000,000 over 48 in, a connection of 600 leaves about 121,000 and one of
    // 50,000 about 920,000. The longer the connected length, the less is lost.
    return EA / (1 + 10 * EA / (connectedLength * connectedLength * connection));
}

// Rows of bridging work best in the middle of a span. They stand evenly around it.
double rowsOfBridging(int rows, double gap, double length) {
    double sum = 0;
    for (int row = 0; row < rows; ++row) {
        // Three rows 60 in apart in a span of 240 in stand at 60, 120 and 180. The middle one
        // counts 1 and the outer ones 0.31 each, about 1.61 in all.
        const double place = (length - (rows - 1) * gap) / 2 + row * gap;
        const double toEnd = std::min(place, length - place);
        // Rows that don't fit into the span add nothing. A negative base with this exponent would
        // give NaN.
        if (toEnd > 0) sum += std::pow(2 * toEnd / length, 1.71);
    }
    return sum;
}

}  // namespace

// Members are initialised in the order of their declaration, and some need earlier ones: the strap
// needs the kind of bridging, and the deck's width needs the spacing. Keep that order in the
// class.
FloorModel::FloorModel(const FloorInput& input, const FloorCalculation& calculation, SeriesKind series)
    : input(input),
      joist(input.Joist),
      sheathing(FloorType(sheathingTypes, input.Sheathing.Code)),
      topping(FloorType(toppingTypes, input.Topping.Code)),
      ceiling(FloorType(ceilingTypes, input.Ceiling.Code)),
      bridging(FloorType(bridgingTypes, input.Bridging.Code)),
      series(series),
      bridgingKind(bridgingKindOf(input.Bridging.Name)),
      strapped(bridgingKind == BridgingKind::none && bridging.Code > 0),
      spacing(calculation.BaseUnit * calculation.Tributary),
      deckWidth(std::min(spacing, 24.0f)) {
    // An open web joist has its stiffness derived from the application load and deflection, so
    // both must be above 0. The other series need Ky, by which the shear term of an I-joist
    // divides.
    const bool deflects = input.AppLoad > 0 && input.AppDefl > 0 && std::isfinite(input.AppDefl);
    const bool known = series == SeriesKind::openWeb ? deflects : joist.Ky > 0;
    if (!known || spacing <= 0 || input.Spans.empty())
        throw platform::Error(platform::errDivisionByZero, "The floor has no spans, spacing or stiffness.",
                              "FloorModel");
}

// Sharing the load must come last: it reads the stiffness along the joist from the first step and
// those across and upright from the next two. The deflection is then that of a simple beam with a
// load at midspan, PL^3/48EI, for the joist's part of the load.
FloorSpan FloorModel::Span(float length, float continuity) const {
    FloorSpan span;
    span.Length = length;
    span.Kspan = continuity;
    connectLayers(span);
    stiffenAcross(span);
    holdUpright(span);
    shareLoad(span);
    const double cubed = std::pow(span.Length, 3);
    span.Deflection = (span.DFb - span.DFv) * pointLoad * cubed / 48 / span.EIeff;
    // With a deck EA of 0 the height of the deck becomes 0/0, and the NaN runs on through the
    // stiffness to this test.
    if (!std::isfinite(span.Deflection))
        throw platform::Error(platform::errOverflow, "The floor has no stiffness.", "FloorModel.Span");
    return span;
}

double FloorModel::joistStiffness(double length) const {
    const double squared = length * length;
    switch (series) {
        case SeriesKind::openWeb:  // as its deflection under the application load tells
            // The deflection under a uniform load, 5wL^4/384EI, solved for EI. Dividing by 144
            // turns a load per square foot times a spacing in inches into pounds per inch: 40 at
            // 24 in gives 6.67.
            return 5 * input.AppLoad * spacing / 144 * squared * squared / 384 / input.AppDefl;
        case SeriesKind::iJoist:  // less what it gives way in shear
            // The shear term doesn't grow with the span, so short spans lose more. With an EIy of
            // 300 million, a Ky of 6 million and 192 in, about 265 million remain.
            return squared / (squared / joist.EIy + 96 / joist.Ky);
        case SeriesKind::solid:
            break;
    }
    return joist.EIy;
}

// The area of one ply; the caller multiplies by the plies. An open web joist counts with its two
// chords alone.
double FloorModel::joistArea() const {
    const double flange = joist.FWidth * joist.FThickness;
    switch (series) {
        case SeriesKind::openWeb:
            return 2 * flange;
        case SeriesKind::iJoist:
            return 2 * flange + webThickness * (joist.MemberDepth - 2 * joist.FThickness);
        case SeriesKind::solid:
            break;
    }
    return joist.FWidth * joist.MemberDepth;
}

void FloorModel::connectLayers(FloorSpan& span) const {
    constexpr double ceilingConnection = 260, nailed = 600, glued = 50000, deckPanel = 48;
    span.EIjoist = joistStiffness(span.Length);
    span.EIu = (sheathing.EIAlong + topping.EI + ceiling.EIAlong) * deckWidth + span.EIjoist;

    const double deckEA = sheathing.EAAlong + topping.EA;
    // Without a topping the deck is taken as connected over the length of a panel; a topping
    // carries it through the whole span.
    span.EA1 = connectedEA(deckEA * deckWidth, topping.Code == 0 ? deckPanel : span.Length,
                           joist.GluedFloor ? glued : nailed);
    if (ceilingIsConnected())
        span.EA2 = connectedEA(ceiling.EAAlong * deckWidth, span.Length, ceilingConnection);
    span.EA = joist.MOE * joistArea() * joist.Plies;
    span.TransformedArea = span.EA + span.EA1 + span.EA2;

    const double half = joist.MemberDepth / 2;
    // The deck's centre is the mean of its layers' middles, weighted by their EA, with the topping
    // lying on the sheathing.
    span.H1 = half + (sheathing.EAAlong * sheathing.Thickness / 2 +
                      topping.EA * (topping.Thickness / 2 + sheathing.Thickness)) /
                         deckEA;
    span.H2 = half + (ceilingIsConnected() ? ceiling.Thickness / 2 : strapped ? bridging.StrapDepth : 0);
    span.Y = (span.H1 * span.EA1 - span.H2 * span.EA2) / span.TransformedArea;
    // The EA terms are taken about the joist's middle and then moved to the common axis by the
    // last one. A deck of 1 million at 6 in on a joist of 3 million puts the axis at 1.5 in: 36
    // million less 9 million adds 27 million.
    span.EIeff = (span.EIu + span.EA1 * span.H1 * span.H1 + span.EA2 * span.H2 * span.H2 -
                  span.TransformedArea * span.Y * span.Y) *
                 span.Kspan;
}

void FloorModel::stiffenAcross(FloorSpan& span) const {
    const double cubed = std::pow(spacing, 3), share = 0.585 * span.Length / cubed;
    if (ceilingIsConnected()) span.Kgp = ceiling.EIAcross * share;
    if (topping.Code == 0) {
        span.Ksp = sheathing.EIAcross * share;
    } else {
        const double apart = (sheathing.Thickness + topping.Thickness) / 2;
        // Sheathing and topping bend as one plate, with their EA combined like springs in series:
        // two of 2 million make 1 million. This value replaces that of the sheathing alone, so Ksp
        // stays 0 here.
        const double joined = sheathing.EAAcross * topping.EA / (sheathing.EAAcross + topping.EA);
        span.Kc = (sheathing.EIAcross + topping.EI + apart * apart * joined) * share;
    }
    constexpr double strapMOE = 0.725e6, strapGap = 60;
    span.EIst = strapMOE * bridging.StrapWidth * std::pow(bridging.StrapDepth, 3) / 12;
    if (strapped) span.Kst = span.EIst / cubed * rowsOfBridging(bridging.Rows, strapGap, span.Length);
}

void FloorModel::holdUpright(FloorSpan& span) const {
    constexpr double crossStiffness = 1000, blockStiffness = 1500, crossGap = 24, blockWidth = 1.5;
    // A ceiling doubles what the bridging is worth. Without cross bridging or blocking neither
    // branch below applies, and Kv stays 0.
    const double perInch = (ceiling.Code != 0 || strapped ? 2 : 1) / spacing;
    if (bridgingKind == BridgingKind::cross) {
        span.BridgingArea = joist.MemberDepth * bridging.StrapDepth;
        span.Kv = span.BridgingArea * crossStiffness * perInch *
                  rowsOfBridging(bridging.Rows, crossGap, span.Length);
    } else if (bridgingKind == BridgingKind::blocking) {
        span.BridgingArea = joist.MemberDepth * (joist.ISection ? blockWidth : joist.FWidth);
        span.Kv = span.BridgingArea * blockStiffness * perInch * bridging.BlockingFactor;
    }
}

void FloorModel::shareLoad(FloorSpan& span) const {
    span.Kb = span.Kc + span.Kgp + span.Ksp + span.Kst;
    span.Kj = span.EIeff / std::pow(span.Length, 3);
    // The nearer this is to 1, the more of the load the joist keeps. A Kj of 300 beside a Kb of
    // 100 gives 0.75 and a DFb of about 0.725. Without upright bridging the fitted DFv is then
    // about -0.082 and counts as 0, so the joist bears 0.725 of the load.
    span.Kdf1 = span.Kj / (span.Kj + span.Kb);
    span.Kdf2 = span.Kv / span.Kb;
    const double root = std::pow(span.Kdf1, 0.25);
    span.DFb = 0.0294 + 0.536 * root + 0.516 * root * root - 0.31 * root * root * root;
    span.FittedDFv = 0.0797 * std::sqrt(span.Kdf2) - 0.0854 * root - 0.00253 - 0.00327 * span.Kdf2;
    span.DFv = std::max(0.0f, span.FittedDFv);
}

}  // namespace flooring
