/*
 * Rates a truss floor by turning the truss into a bare joist with a chord stiffness, a shear
 * stiffness and a weight, and handing these to rateFloor. Calc looks up the series, rates, then
 * fills the result and offers the trace. A platform::Error on the way ends in Calc, which clears
 * the result.
 */
#include "clsPerformance.h"

#include <cmath>
#include <limits>

#include "TrussFloors.h"
#include "floor/FloorRating.h"
#include "platform/Numbers.h"
#include "platform/Texts.h"
#include "truss/records/SeriesRules.h"

namespace trelvapi {

using namespace flooring;

namespace {

const RatedSeries& ratedSeriesOf(int id) {
    if (const RatedSeries* series = ratedSeries(id)) return *series;
    throw platform::Error(platform::errIndex, "No floor rating is known for this series.",
                          "clsPerformance.Calc");
}

float chordStiffness(const FloorJoist& truss) {
    // Two flanges, each with its own inertia plus its area times the arm squared. A depth of 16,
    // flanges of 1.5 by 3.5 and an MOE of 2e6 give an arm of 7.25 and about 1.108e9.
    const double area = truss.FThickness * truss.FWidth;
    const double arm = (truss.MemberDepth - truss.FThickness) / 2;
    return 2 * truss.MOE * area * (truss.FThickness * truss.FThickness / 12 + arm * arm);
}

// The stiffness in shear, from what the truss deflects more than its chords alone would. One that is deeper
// in the span than at its left end may deflect less: then nothing is put down to shear.
float shearStiffness(const FloorModel& model, double length, double chordEI) {
    // Dividing by 144 turns psf times inches into pounds per inch: 16 in and 50 psf give 5.56.
    // Over 240 in the chords above then deflect 0.217 in, so an AppDefl of 0.45 leaves 0.233 for
    // shear.
    const double lineLoad = model.spacing * model.input.AppLoad / 144;
    const double byShear = model.input.AppDefl - 5 * lineLoad * std::pow(length, 4) / (384 * chordEI);
    return byShear > 0 ? lineLoad * length * length / byShear : std::numeric_limits<float>::infinity();
}

std::string noteFor(const FloorInput& input, bool rigidSupports) {
    const std::vector<std::string> basis{input.Sheathing.Name,
                                         fasteningOf(input.Joist),
                                         chosenName(input.Ceiling).value_or("no ceiling"),
                                         chosenName(input.Topping).value_or("no topping"),
                                         input.Spans.size() > 1 ? "continuous spans" : "simple span",
                                         rigidSupports ? "rigid supports" : "flexible support"};
    return "Performance rating is based on: " + platform::join(basis, ", ") +
           ". Selvara has not performed a structural analysis of the sheathing.";
}

FloorRating rateTrussFloor(const FloorInput& input, const RatedSeries& series,
                           const FloorCalculation& calculation) {
    const FloorInput softened = withStiffnessShare(input, series.SeriesEIFactor);
    const FloorModel model(softened, calculation, SeriesKind::openWeb);
    // Taken from the input as given; the share of the series goes into the model only.
    const float chordEI = chordStiffness(input.Joist);
    const float weight =
        (series.weightPerDepth * input.Joist.MemberDepth + series.baseWeight) / calculation.BaseUnit;
    return rateFloor(model, calculation, [&](float length) {
        return BareJoist{chordEI, shearStiffness(model, length, chordEI), weight};
    });
}

}  // namespace

void clsPerformance::Reset() {
    const double rating = result.Rating;
    FloorCheck::Reset();
    result.Rating = rating;
}

std::string clsPerformance::Calc(const FloorCalculation& calculation) {
    // Keeps the old rating alone, so the early return below leaves it standing; the catch clears
    // it too.
    result = {.Rating = result.Rating};
    try {
        // Rounds half to even: an EIy of 0.5 counts as 0.
        if (platform::roundEven(input.Joist.EIy) == 0) return {};
        const FloorRating rating = rateTrussFloor(input, ratedSeriesOf(series), calculation);
        const std::string frequency = platform::format(rating.last.frequency, "0.0");
        result = {.Note = noteFor(input, rating.worst.rigidSupports),
                  .Message = "Performance controls: frequency = " + frequency + " Hz.",
                  .Rating = rating.worst.overall};
        traceOnRequest(services, rating.trace, result.Note);
        return result.Note;
    } catch (const platform::Error&) {
        result = {};
        return "Cannot check performance.";
    }
}

}  // namespace trelvapi
