// Compares what a floor deflects under one person, and its joists under an even load, with what is allowed.
#include "clsVibration.h"

#include <algorithm>
#include <cmath>
#include <numeric>

#include "clsPerformance.h"
#include "floor/VibrationCriterion.h"
#include "member/analysis/clsAnalysis.h"
#include "platform/Numbers.h"
#include "platform/Texts.h"

namespace selvara {

using namespace flooring;
using std::pow;

namespace {

// The largest deflection of one span, counted from 0, under a load on the joists without their floor.
double bareDeflection(const Services& services, const FloorModel& model, const FloorCalculation& calculation,
                      std::size_t span, AnalysisLoad load) {
    load.LoadDurationIndex = Floor;
    load.ApplicationLoad = -1;
    // Each call builds its own analysis, so the members and the load of one run cannot leak into
    // the next.
    clsAnalysis analysis(services.texts);
    analysis.DesignMethod(NBCAllowableStress);
    // The spans are all entered, though one is asked about, because its neighbours hold it down
    // and so change its deflection.
    for (const float length : model.input.Spans) analysis.AppendMember(length, spanMember);
    analysis.AppendLoad(load);
    LoadCombinationValues combination;
    combination.LoadDurationID = Floor;
    combination.ElementName = "D+L";
    combination.Factors = {1, 1};
    analysis.LoadCombination(combination);
    AnalysisRun run;
    run.OC = calculation.Tributary;
    analysis.DoAnalysis(run);
    // Members count from 1, so span 0 is member 1. The stiffnesses are those of the joist by
    // itself; the floor's share comes in later, in checkSpan.
    return analysis
        .MaximumDeflection({.MemberIndex = static_cast<int>(span) + 1,
                            .LoadType = totalLoad,
                            .EI = model.joist.EIy,
                            .K = model.joist.Ky,
                            .OC = calculation.Tributary})
        .Value;
}

// How much stiffer the neighbours make a span under a point load in its middle.
double continuity(double length, double deflection, const FloorJoist& joist, bool hasNeighbours) {
    // Bending and shear deflection of a simple span with the load at midspan. It must use the same
    // EIy and Ky as bareDeflection, or the quotient would show more than the effect of the
    // neighbours. With neighbours, 0.050 against 0.040 gives 1.25, which is cut to 1.2; a quotient
    // below 1 is raised to 1.
    const double simple = pow(length, 3) * pointLoad / (48 * joist.EIy) + 2 * pointLoad * length / joist.Ky;
    return hasNeighbours ? std::clamp(simple / deflection, 1.0, 1.2) : simple / deflection;
}

// Runs two analyses of the bare joists: a point load in the middle of this span yields the
// continuity factor, and an even load over the spans yields the deflection that checkSpan gets
// beside it.
SpanCheck checkJoistSpan(const Services& services, const FloorModel& model,
                         const FloorCalculation& calculation, std::size_t index) {
    const std::vector<float>& spans = model.input.Spans;
    const float length = spans[index];
    // Trusses have their own check and need neither analysis.
    if (model.series == SeriesKind::openWeb) return checkTrussSpan(model, length);

    AnalysisLoad point, uniform;
    point.PointLoad = true;
    point.StartLL = pointLoad;
    // Locations count from the start of the first span: for spans of 192 and 96, the second has
    // its middle at 192 + 48 = 240. The 0.0f keeps the sum in float; a plain 0 would cut each
    // partial sum to an integer.
    point.StartLocation = std::accumulate(spans.begin(), spans.begin() + index, 0.0f) + length / 2;
    uniform.StartLL = uniform.EndLL = criterionLoad / calculation.BaseUnit;
    uniform.EndLocation = std::accumulate(spans.begin(), spans.end(), 0.0f);
    uniform.UseOC = true;
    const double deflection = bareDeflection(services, model, calculation, index, point);
    return checkSpan(model, length, continuity(length, deflection, model.joist, spans.size() > 1),
                     bareDeflection(services, model, calculation, index, uniform));
}

FloorResult resultOf(const FloorModel& model, const SpanCheck& span) {
    const FloorInput& input = model.input;
    const auto nameOr = [](const FloorChoice& choice, const char* otherwise) {
        return choice.isNamed() ? platform::trimmed(choice.Name) : otherwise;
    };
    // The rating is design over control, so a larger one is worse; note, warning and message all
    // follow from this one number.
    const double rating = span.Ratio();
    const bool fails = failsCriterion(rating);
    FloorResult result;
    result.Rating = rating;
    result.Note = std::string(fails ? "Does not meet" : "Meets") +
                  " Canadian Vibration Criteria, based on: " + platform::trimmed(input.Sheathing.Name) +
                  " sheathing, " + (input.Joist.GluedFloor ? "glued and nailed" : "nailed") + ", " +
                  nameOr(input.Ceiling, "no") + " ceiling, " + nameOr(input.Topping, "no") + " topping, " +
                  nameOr(input.Bridging, "no blocking") + ". Design / Control = " + percent(rating);
    result.Warning = vibrationWarning(rating);
    // A truss gets the message even when it passes, a joist only when it fails.
    if (fails || model.series == SeriesKind::openWeb) result.Message = vibrationMessage(span);
    return result;
}

}  // namespace

std::string clsVibration::Calc(const FloorCalculation& calculation) {
    // Both results are cleared before the first return, so no exit can leave those of the previous
    // product.
    result = {};
    performanceResult = {};
    if (input.AppClass != 0) return {};
    // Comes before the test of the building code, because the performance rating is wanted under
    // other codes too.
    if (calculation.WithPerformance) rateBy(clsPerformance(services, input), calculation);
    // A stiffness that rounds to 0, such as 0.4, counts as none and ends without an error text.
    if (!calculation.NBC || platform::roundEven(input.Joist.EIy) == 0) return {};
    try {
        const FloorModel model(input, calculation, seriesKindOf(calculation.Series));
        std::vector<SpanCheck> checks;
        for (std::size_t i = 0; i < input.Spans.size(); ++i)
            checks.push_back(checkJoistSpan(services, model, calculation, i));
        // The largest ratio decides. There must be at least one check to point at, so the model
        // has to refuse a floor without spans by throwing first.
        const FloorResult found = resultOf(model, *std::ranges::max_element(checks, {}, &SpanCheck::Ratio));
        traceOnRequest(services.host, vibrationTrace(model, checks), found.Note);
        // Stored last, so that an error anywhere above leaves the result empty.
        result = found;
        return result.Note;
    } catch (const platform::Error&) {
        return "Cannot check vibration.";
    }
}

}  // namespace selvara
