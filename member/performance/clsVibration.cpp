// Compares what a floor deflects under one person, and its joists under an even load, with what is allowed.
#include "clsVibration.h"

#include <algorithm>
#include <cmath>
#include <numeric>

#include "FloorTrace.h"
#include "Numbers.h"
#include "Texts.h"
#include "clsAnalysis.h"
#include "clsPerformance.h"

namespace selvara {

using std::pow;

namespace {

struct SpanCheck {
    FloorSpan floor;
    double allowable = 0;                          // under 1 kN
    double bareDeflection = 0, bareAllowable = 0;  // of the joists without their floor, under 40 psf
    double bareRatio = 0;
    double Ratio() const { return std::max(floor.PR, bareRatio); }
};

// The largest deflection of one span, counted from 0, under a load on the joists without their floor.
double bareDeflection(const Services& services, const FloorModel& model, const FloorCalculation& calculation,
                      std::size_t span, AnalysisLoad load) {
    load.LoadDurationIndex = Floor;
    load.ApplicationLoad = -1;
    clsAnalysis analysis(services.texts);
    analysis.DesignMethod(NBCAllowableStress);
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
    const double simple = pow(length, 3) * pointLoad / (48 * joist.EIy) + 2 * pointLoad * length / joist.Ky;
    return hasNeighbours ? std::clamp(simple / deflection, 1.0, 1.2) : simple / deflection;
}

double allowablePointDeflection(double length) {
    if (length <= 114.4f) return 0.0787;
    if (length <= 216.7f) return 37.32 / pow(length, 1.3);
    if (length <= 392.3f) return 1.016 / pow(length, 0.63);
    return 0.0236;
}

SpanCheck checkSpan(const Services& services, const FloorModel& model, const FloorCalculation& calculation,
                    std::size_t index) {
    constexpr float uniformLoad = 40;  // psf
    const std::vector<float>& spans = model.input.Spans;
    const float length = spans[index];
    SpanCheck span;
    float stiffening = 1;
    if (model.series == SeriesKind::openWeb) {
        span.bareDeflection = uniformLoad / model.input.AppLoad * model.input.AppDefl;
    } else {
        const float start = std::accumulate(spans.begin(), spans.begin() + index, 0.0f);
        AnalysisLoad point, uniform;
        point.PointLoad = true;
        point.StartLL = pointLoad;
        point.StartLocation = start + length / 2;
        uniform.StartLL = uniform.EndLL = uniformLoad / calculation.BaseUnit;
        uniform.EndLocation = std::accumulate(spans.begin(), spans.end(), 0.0f);
        uniform.UseOC = true;
        const double deflection = bareDeflection(services, model, calculation, index, point);
        stiffening = continuity(length, deflection, model.joist, spans.size() > 1);
        span.bareDeflection = bareDeflection(services, model, calculation, index, uniform);
    }
    span.floor = model.Span(length, stiffening);
    span.allowable = allowablePointDeflection(length);
    span.floor.PR = std::max(span.floor.Deflection / span.allowable, leastRatio);
    span.bareAllowable = length / 360;
    span.bareRatio = std::max(span.bareDeflection / span.bareAllowable, leastRatio);
    return span;
}

std::string percent(double ratio) {
    return platform::format(ratio * 100, "0") + "%";
}

FloorResult resultOf(const FloorModel& model, const SpanCheck& span) {
    const FloorInput& input = model.input;
    const auto nameOr = [](const FloorChoice& choice, const char* otherwise) {
        return choice.isNamed() ? platform::trimmed(choice.Name) : otherwise;
    };
    const double rating = span.Ratio();
    const bool fails = static_cast<float>(rating) >= 1.005f;
    FloorResult result;
    result.Rating = rating;
    result.Note = std::string(fails ? "Does not meet" : "Meets") +
                  " Canadian Vibration Criteria, based on: " + platform::trimmed(input.Sheathing.Name) +
                  " sheathing, " + (input.Joist.GluedFloor ? "glued and nailed" : "nailed") + ", " +
                  nameOr(input.Ceiling, "no") + " ceiling, " + nameOr(input.Topping, "no") + " topping, " +
                  nameOr(input.Bridging, "no blocking") + ". Design / Control = " + percent(rating);
    if (fails) result.Warning = "Critical vibration control: " + percent(rating) + ".";
    if (fails || model.series == SeriesKind::openWeb)
        result.Message = "Vibration controls: 1 kN = " + percent(span.floor.PR) +
                         ", bare truss = " + percent(span.bareRatio) + ".";
    return result;
}

TraceValues valuesOf(const FloorModel& model, const SpanCheck& span) {
    TraceValues values = floorValues(model, span.floor);
    const auto place = [&](platform::Text label) {
        return std::ranges::find(values, label, &TraceValues::value_type::first);
    };
    values.erase(place("Transformed A"));
    values.emplace(place("DFb"), "Defl", span.bareDeflection);
    values.emplace_back("Design Defl. 1", span.floor.Deflection);
    values.emplace_back("Allow. Defl. 1", span.allowable);
    values.emplace_back("Design Defl. 2", span.bareDeflection);
    values.emplace_back("Allow. Defl. 2", span.bareAllowable);
    return values;
}

}  // namespace

void clsVibration::Reset() {
    FloorCheck::Reset();
    feel = {};
}

std::string clsVibration::Calc(const FloorCalculation& calculation) {
    result = {};
    feel = {};
    if (input.AppClass != 0) return {};
    if (calculation.WithPerformance) {
        clsPerformance performance(services, input);
        performance.Calc(calculation);
        feel = {.Note = performance.Note(), .Rating = performance.Rating()};
    }
    if (!calculation.NBC || platform::roundEven(input.Joist.EIy) == 0) return {};
    try {
        const FloorModel model(input, calculation);
        std::vector<SpanCheck> checks;
        std::vector<FloorSpan> floors;
        for (std::size_t i = 0; i < input.Spans.size(); ++i) {
            checks.push_back(checkSpan(services, model, calculation, i));
            floors.push_back(checks.back().floor);
        }
        const FloorResult found = resultOf(model, *std::ranges::max_element(checks, {}, &SpanCheck::Ratio));
        offerTrace(services, floors, found.Note,
                   {
                       {"", valuesOf(model, checks.back())}
        });
        result = found;
        return result.Note;
    } catch (const platform::Error&) {
        return "Cannot check vibration.";
    }
}

}  // namespace selvara
