/*
 * Checks every span against the vibration criterion and reports the worst ratio. Calc first has
 * clsPerformance rate the same input when asked, then softens the stiffness, checks the spans and
 * fills the result. The two results are kept apart, and either can be empty while the other is
 * filled.
 */
#include "clsVibration.h"

#include <algorithm>

#include "TrussFloors.h"
#include "clsPerformance.h"
#include "floor/VibrationCriterion.h"
#include "platform/Numbers.h"
#include "platform/Texts.h"
#include "truss/records/SeriesRules.h"

namespace trelvapi {

using namespace flooring;

namespace {

std::string noteFor(const FloorInput& input, double ratio) {
    return std::string("Truss design ") + (failsCriterion(ratio) ? "DOES NOT MEET" : "MEETS") +
           " Canadian Vibration Criteria, based on: " + input.Sheathing.Name + " sheathing, " +
           fasteningOf(input.Joist) + ", " + lineBreak + chosenName(input.Ceiling).value_or("no") +
           " ceiling, " + chosenName(input.Topping).value_or("no") +
           " topping. Design / Control = " + percent(ratio);
}

// A truss's own EA is not shown apart from that of its layers.
FloorTrace traceOf(const FloorModel& model, std::vector<SpanCheck> spans) {
    // `spans` is a copy, so the caller's values stay as they are. It must not be empty.
    spans.back().floor.EA = spans.back().floor.TransformedArea;
    return vibrationTrace(model, spans);
}

}  // namespace

void clsVibration::Reset() {
    const double rating = result.Rating;
    VibrationCheck::Reset();
    result.Rating = rating;
}

std::string clsVibration::Calc(const FloorCalculation& calculation) {
    // Cleared before any return, so that no earlier rating outlives a call that makes none.
    performanceResult = {};
    if (input.AppClass != 0) return result.Note;
    // Comes before the test of NBC: the rating is made for other building codes too.
    if (calculation.WithPerformance) rateBy(clsPerformance(services, series, input), calculation);

    result = {.Rating = result.Rating};
    try {
        if (!calculation.NBC || platform::roundEven(input.Joist.EIy) == 0) return {};
        const FloorInput softened = withStiffnessShare(input, stiffnessShareInVibration(calculation.Series));
        const FloorModel model(softened, calculation, SeriesKind::openWeb);
        std::vector<SpanCheck> spans;
        for (const float length : input.Spans) spans.push_back(checkTrussSpan(model, length));

        // The largest ratio governs the note, warning and rating, while the message describes the
        // last span.
        const double ratio = std::ranges::max(spans, {}, &SpanCheck::Ratio).Ratio();
        result = {.Note = noteFor(input, ratio),
                  .Message = vibrationMessage(spans.back()),
                  .Warning = vibrationWarning(ratio),
                  .Rating = ratio};
        traceOnRequest(services, traceOf(model, spans), result.Note);
        return result.Note;
    } catch (const platform::Error&) {
        result = {};
        return cannotCheckVibration;
    }
}

}  // namespace trelvapi
