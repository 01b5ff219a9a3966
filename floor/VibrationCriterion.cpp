// Compares a span's two deflections with what is allowed.
#include "VibrationCriterion.h"

#include <algorithm>
#include <cmath>

#include "platform/Numbers.h"

namespace flooring {

using std::pow;

namespace {

// The CCMC's limits: 2 mm, 8 / L^1.3, 2.55 / L^0.63 and 0.6 mm, with L in metres.
double allowablePointDeflection(double length) {
    // The length is in inches here, and the factors are converted to match, so that neighbouring
    // branches meet: at 114.4 in the second formula gives 0.0787 as well, and at 216.7 in both
    // powers give about 0.0343. A span of 144 in may deflect 0.058 in.
    if (length <= 114.4f) return 0.0787;
    if (length <= 216.7f) return 37.32 / pow(length, 1.3);
    if (length <= 392.3f) return 1.016 / pow(length, 0.63);
    return 0.0236;
}

TraceValues valuesOf(const FloorModel& model, const SpanCheck& span) {
    TraceValues values = floorValues(model, span.floor);
    // Looks the label up anew for each use, because erasing from a vector or inserting into it
    // invalidates earlier iterators.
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

// The worse of the two checks decides; above 1, a deflection exceeds what is allowed.
double SpanCheck::Ratio() const {
    return std::max(floor.PR, bareRatio);
}

SpanCheck checkSpan(const FloorModel& model, float length, float continuity, double bareDeflection) {
    SpanCheck span;
    span.floor = model.Span(length, continuity);
    span.allowable = allowablePointDeflection(length);
    span.floor.PR = std::max(span.floor.Deflection / span.allowable, leastRatio);
    span.bareDeflection = bareDeflection;
    // A span of 144 in may deflect 0.4 in, so a bare deflection of 0.3 in gives a ratio of 0.75.
    span.bareAllowable = length / 360;
    span.bareRatio = std::max(span.bareDeflection / span.bareAllowable, leastRatio);
    // std::max returns its first argument when that is NaN, so NaN reaches this test just as
    // infinity does.
    if (!std::isfinite(span.bareRatio))
        throw platform::Error(platform::errOverflow, "The joists have no stiffness.", "checkSpan");
    return span;
}

// Deflection grows in proportion to load, so the truss's own value is scaled to 40 psf: 0.3 in
// under 50 psf counts as 0.24 in. A load of 0 makes the ratio infinite or NaN, which checkSpan
// refuses.
SpanCheck checkTrussSpan(const FloorModel& model, float length) {
    return checkSpan(model, length, 1, criterionLoad / model.input.AppLoad * model.input.AppDefl);
}

// The limit lies where a ratio rounds to 101%, so 1.004 still passes. The cast makes a double of
// 1.005 equal to the float limit.
bool failsCriterion(double ratio) {
    return static_cast<float>(ratio) >= 1.005f;
}

std::string percent(double ratio) {
    return platform::format(ratio * 100, "0") + "%";
}

std::string vibrationWarning(double ratio) {
    return failsCriterion(ratio) ? "Critical vibration control: " + percent(ratio) + "." : "";
}

std::string vibrationMessage(const SpanCheck& span) {
    return "Vibration controls: 1 kN = " + percent(span.floor.PR) +
           ", bare truss = " + percent(span.bareRatio) + ".";
}

// Needs at least one span, because the section of values describes the last one.
FloorTrace vibrationTrace(const FloorModel& model, const std::vector<SpanCheck>& spans) {
    FloorTrace trace;
    for (const SpanCheck& span : spans) trace.Spans.push_back(span.floor);
    trace.Sections.push_back({"", valuesOf(model, spans.back())});
    return trace;
}

}  // namespace flooring
