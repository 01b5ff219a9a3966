// Works out a floor's frequency and acceleration, and blends them with its deflection into one rating.
#include "FloorRating.h"

#include <algorithm>
#include <cmath>

namespace flooring {

using std::log;
using std::pow;

namespace {

// A ratio of 1 rates 5, smaller ones come near to 10 and larger ones to 0. How deflection and acceleration
// become one rating is the maker's rule.
double ratingOf(double ratio) {
    // The logarithm needs a ratio above 0, hence the lower bound. The curve is even around 1: a
    // ratio of 0.5 rates about 8.9 and one of 2 about 1.1.
    return 5 * (1 - std::sin(std::atan(1.84973 * log(std::max(ratio, leastRatio)))));
}

// Heights are measured from the bottom of the joist. The sheathing is joined to the joist here,
// while the topping adds just its own bending stiffness later and the ceiling counts across the
// joists alone.
void stiffen(SpanRating& span, const FloorModel& model, const BareJoist& bare) {
    const FloorJoist& joist = model.joist;
    const double EI = bare.EI, middle = joist.MemberDepth / 2, EA = span.floor.EA;
    const double deck = joist.MemberDepth + model.sheathing.Thickness / 2;
    const double deckEA = model.sheathing.VibrationEAAlong * model.deckWidth;
    const double deckEI = model.sheathing.VibrationEIAlong * model.deckWidth;
    const double squared = pow(span.floor.Length, 2);

    span.neutralAxis = (middle * EA + deck * deckEA) / (EA + deckEA);
    span.fullEI =
        EI + EA * pow(middle - span.neutralAxis, 2) + deckEI + deckEA * pow(deck - span.neutralAxis, 2);
    // With 300 for the joist and 500 for full composite action, a glued floor gets 390 and another
    // one 350.
    span.partialEI = std::lerp(EI, span.fullEI, joist.GluedFloor ? 0.45 : 0.25);  // the maker's shares
    // This takes off the shear under a uniform load, which is why the term differs from the one
    // that the model uses for a point load.
    span.apparentEI = squared / (squared / span.partialEI + 384 / (5 * bare.Ky));
    span.EIAlong = (model.spacing * model.topping.VibrationEI + span.apparentEI) * span.floor.Kspan;
    // The layers' values are for an inch of width; the factor makes them those of a foot, to match
    // the stiffness along the joists once that is divided by the tributary width in feet.
    span.EIAcross =
        (model.sheathing.VibrationEIAcross + model.ceiling.EIAcross + model.topping.VibrationEI) * 12;
}

// Frequency, width and acceleration are those of the AISC's Design Guide 11 (1997), chapter 4; the weights
// and the damping are the maker's values.
void swing(SpanRating& span, const FloorModel& model, double joistWeight, double tributary) {
    constexpr double sheathingWeight = 3.3, ceilingWeight = 4, toppingWeight = 9.167;  // psf for each inch
    constexpr double otherWeight = 5;                                                  // psf
    const double length = span.floor.Length, feet = length / 12;
    const double topping = model.topping.Thickness * toppingWeight;
    // Pounds per foot of joist, so the sag below divides by 12 to work in inches.
    span.load = joistWeight + tributary * (model.sheathing.Thickness * sheathingWeight +
                                           model.ceiling.Thickness * ceilingWeight + topping + otherWeight);
    const double sag = 5 * (span.load / 12) * pow(length, 4) / (384 * span.EIAlong);
    // 386 is gravity in inches per second squared. A sag of 0.1 in gives about 11.1 Hz.
    span.frequency = 0.1792 * std::sqrt(386 / sag);
    span.width = 2 * pow(span.EIAcross / (span.EIAlong / tributary), 0.25) * feet;
    span.weight = span.load / tributary * span.width * feet;
    // Damping falls from 0.04 to 0.03 as the topping grows to 13.75 psf, about 1.5 in, and no
    // further.
    span.damping = 0.04 - 0.01 * std::min(1.0, topping / 13.75);
    span.acceleration = 65 * std::exp(-0.35 * span.frequency) / span.damping / span.weight;
    // Both branches meet at 8 Hz with 0.005. At 10 Hz the limit is 0.00625.
    span.limit = span.frequency > 8 ? span.frequency / 1600 : 0.005;
}

void rate(SpanRating& span, double support) {
    // Both values are normally far below 1, so the smaller one has the larger squared logarithm.
    // An acceleration of 0.0025 against a limit of 0.005 gives 0.78, which rates above 5.
    const double accelerationRatio = support * pow(log(span.limit), 2) / pow(log(span.acceleration), 2);
    span.accelerationRating = ratingOf(accelerationRatio);
    span.deflectionRating = ratingOf(span.floor.PR);
    // The higher the frequency, the more the deflection decides: at 14 Hz the acceleration has a
    // weight of 0.25. Up to 7 Hz the weighting keeps its initial value.
    if (span.frequency > 7) span.weighting = pow(7 / span.frequency, 2);
    span.overall = std::lerp(span.deflectionRating, span.accelerationRating, span.weighting);
    if (span.frequency < 3) span.overall = 0;
    if (!std::isfinite(span.overall))
        throw platform::Error(platform::errOverflow, "The floor has no weight or stiffness.", "rateFloor");
}

SpanRating rateSpan(const FloorModel& model, const FloorCalculation& calculation, std::size_t index,
                    const BareJoist& bare) {
    const std::vector<float>& lengths = model.input.Spans;
    const float length = lengths[index], continuous = 1.4f;
    SpanRating span;
    // Each support has a bit, and a span looks at the two at its ends. With a value of 4 the first
    // span is rigid, while the second and third share the support that is not.
    span.rigidSupports = (calculation.BeamSupport >> index & 3) == 0;
    const double support = span.rigidSupports ? 1 : 1.05;

    span.floor = model.Span(length, lengths.size() > 1 ? continuous : 1);
    // A support that gives way adds 5 percent, and this must be in the deflection before its ratio
    // to the limit is taken.
    span.floor.Deflection *= support;
    // The curve joins the constant at 114.4 in. At 180 in it allows about 0.044 in.
    span.allowableDeflection = length <= 114.4f ? 0.0787 : 37.32 / pow(length, 1.3);
    span.floor.PR = span.floor.Deflection / span.allowableDeflection;
    // The order matters: the swing needs the stiffnesses, and the rating needs the frequency,
    // acceleration and limit.
    stiffen(span, model, bare);
    swing(span, model, bare.Weight, calculation.Tributary);
    rate(span, support);
    return span;
}

TraceValues deflectionValues(const FloorModel& model, const SpanRating& span) {
    TraceValues values = floorValues(model, span.floor);
    values.emplace_back("Design Defl.", span.floor.Deflection);
    values.emplace_back("Allow. Defl.", span.allowableDeflection);
    return values;
}

TraceValues accelerationValues(const SpanRating& span) {
    return {
        {"Neutral axis", span.neutralAxis},
        {"Full composite EI", span.fullEI},
        {"Partial composite EI", span.partialEI},
        {"Apparent composite EI", span.apparentEI},
        {"EI parallel", span.EIAlong},
        {"EI perp.", span.EIAcross},
        {"Participating load", span.load},
        {"Frequency", span.frequency},
        {"Effective width", span.width},
        {"Effective weight", span.weight},
        {"Damping ratio", span.damping},
        {"Acceleration (g)", span.acceleration},
        {"Accel. limit", span.limit},
        {"Accel. rating", span.accelerationRating},
        {"Deflection rating", span.deflectionRating},
        {"Weighting factor", span.weighting},
        {"Overall rating", span.overall},
    };
}

}  // namespace

// The worst span and the last one are both kept. The trace holds the floor values of each span,
// but its two sections describe the last. The model refuses an input without spans, so there is
// one to describe.
FloorRating rateFloor(const FloorModel& model, const FloorCalculation& calculation,
                      const std::function<BareJoist(float length)>& joistOfSpan) {
    FloorRating rating;
    for (std::size_t i = 0; i < model.input.Spans.size(); ++i) {
        rating.last = rateSpan(model, calculation, i, joistOfSpan(model.input.Spans[i]));
        // The first span is taken whatever it rates. After that a tie keeps the earlier one.
        if (i == 0 || rating.last.overall < rating.worst.overall) rating.worst = rating.last;
        rating.trace.Spans.push_back(rating.last.floor);
    }
    rating.trace.Sections.push_back({"DEFLECTION", deflectionValues(model, rating.last)});
    rating.trace.Sections.push_back({"ACCELERATION", accelerationValues(rating.last)});
    return rating;
}

}  // namespace flooring
