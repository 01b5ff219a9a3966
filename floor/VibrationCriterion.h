// The Canadian vibration criterion: what a floor may deflect under one person, and its bare joists under an
// even load.
#pragma once
#include "FloorTrace.h"

namespace flooring {

constexpr float criterionLoad = 40;  // psf

struct SpanCheck {
    FloorSpan floor;
    double allowable = 0;                          // under 1 kN
    double bareDeflection = 0, bareAllowable = 0;  // of the joists without their floor, under 40 psf
    double bareRatio = 0;

    double Ratio() const;
};

// "continuity" is how much stiffer the span is than one without neighbours. Error when a ratio is no number.
SpanCheck checkSpan(const FloorModel& model, float length, float continuity, double bareDeflection);

// A truss brings its own deflection, and gains nothing by neighbours.
SpanCheck checkTrussSpan(const FloorModel& model, float length);

bool failsCriterion(double ratio);

std::string percent(double ratio);           // "88%"
std::string vibrationWarning(double ratio);  // empty for a floor that meets the criterion
std::string vibrationMessage(const SpanCheck& span);

FloorTrace vibrationTrace(const FloorModel& model, const std::vector<SpanCheck>& spans);

}  // namespace flooring
