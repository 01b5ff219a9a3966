// clsInputData: spans, overhangs, slope and supports go into the geometry and into the working copy.
#include <cmath>

#include "LengthLimits.h"
#include "Refusals.h"
#include "clsInputData.h"

namespace selvara {
namespace {

// What a file holds may exceed what a page takes: engineers have longer joists, and a truss may have as short
// an overhang as a joist.
LengthLimits storedSpanLimits(bool openWeb, const clsUser& user) {
    LengthLimits limits = spanLimits(openWeb);
    if (!openWeb && (user.Permissions() & engineer) != 0) limits.Most = 72;
    return limits;
}
constexpr LengthLimits storedOverhangLimits = overhangLimits(false);

// There need not be such a span or overhang.
void check(float feet, const LengthLimits& limits, Refusal tooShort, Refusal tooLong,
           const StringTable& texts) {
    if (feet > 0 && feet < limits.Least) refuse(tooShort, texts);
    if (feet > limits.Most) refuse(tooLong, texts);
}

// The distance between braces; the two choices that take its place stay as they are.
float feetOf(float unbracedLength, const clsUser& user) {
    return unbracedLength > 0 ? unbracedLength / user.BaseUnit() : unbracedLength;
}

}  // namespace

void clsInputData::Span(int number, float feet) {
    float& entered = InputDetail().Span[number];
    check(feet, storedSpanLimits(openWeb, services.user), shortSpan, longSpan, services.texts);

    // The geometry takes spans from left to right alone: those from this one on are set anew.
    clsGeometry changed = geometry;
    changed.RedimSpans(number - 1);
    changed.Span(number, feet);
    for (int span = number + 1; span <= geometry.UpperSpanBound(); ++span)
        changed.Span(span, geometry.TheSpan(span));
    geometry = changed;
    entered = feet;
}

void clsInputData::OHLeft(float feet) {
    check(feet, storedOverhangLimits, shortOverhang, longOverhang, services.texts);
    geometry.OHLeft(feet);
    InputDetail().OHLeft = feet;
}

void clsInputData::OHRight(float feet) {
    check(feet, storedOverhangLimits, shortOverhang, longOverhang, services.texts);
    geometry.OHRight(feet);
    InputDetail().OHRight = feet;
}

std::optional<Refusal> clsInputData::slopeRefusal(float inches) const {
    if (inches != 0 && design().IsFloor()) return slopeOfFloor;
    if (!(std::abs(inches / services.user.BaseUnit()) <= 1)) return steepSlope;  // also one that is no number
    return {};
}

void clsInputData::Slope(float inches) {
    if (const auto refusal = slopeRefusal(inches)) {
        services.host.ask(textOf(*refusal, services.texts));
        inches = 0;
    }
    geometry.Slope(inches);
    InputDetail().Slope = inches;
}

void clsInputData::UnbracedLengthTop(float inches) {
    geometry.UnbracedLength(topEdge, feetOf(inches, services.user));
    InputDetail().UnBracedTop = inches;
}

void clsInputData::UnbracedLengthBottom(float inches) {
    geometry.UnbracedLength(bottomEdge, feetOf(inches, services.user));
    InputDetail().UnBracedBottom = inches;
}

std::int32_t clsInputData::BeamSupportMask() const {
    std::int32_t mask = 0, bit = 1;
    for (const int support : supportsFromLeft(InputDetail())) {
        if (SType(support) == supportOnBeam) mask |= bit;
        bit <<= 1;
    }
    return mask;
}

void clsInputData::BearingLocation(std::int16_t value) {
    geometry.BearingLocation(value);
    InputDetail().BearingLocation = value;
}

}  // namespace selvara
