// clsInputData: spans, overhangs, slope and supports go into the geometry and into the working copy.
#include <cmath>

#include "Refusals.h"
#include "clsInputData.h"

namespace selvara {
namespace {

struct LengthLimits {
    float Least, Most;  // feet
    Refusal TooShort, TooLong;
};
constexpr LengthLimits overhangLimits{0.5f, 20, shortOverhang, longOverhang};

LengthLimits spanLimits(bool openWeb, const clsUser& user) {
    if (openWeb) return {3, 70, shortSpan, longSpan};
    return {2, (user.Permissions() & engineer) != 0 ? 72.0f : 60.0f, shortSpan, longSpan};
}

// There need not be such a span or overhang.
void check(float feet, const LengthLimits& limits, const StringTable& texts) {
    if (feet > 0 && feet < limits.Least) refuse(limits.TooShort, texts);
    if (feet > limits.Most) refuse(limits.TooLong, texts);
}

// The distance between braces; the two choices that take its place stay as they are.
float feetOf(float unbracedLength, const clsUser& user) {
    return unbracedLength > 0 ? unbracedLength / user.BaseUnit() : unbracedLength;
}

}  // namespace

void clsInputData::Span(int number, float feet) {
    float& entered = InputDetail().Span[number];
    check(feet, spanLimits(openWeb, services.user), services.texts);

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
    check(feet, overhangLimits, services.texts);
    geometry.OHLeft(feet);
    InputDetail().OHLeft = feet;
}

void clsInputData::OHRight(float feet) {
    check(feet, overhangLimits, services.texts);
    geometry.OHRight(feet);
    InputDetail().OHRight = feet;
}

std::optional<Refusal> clsInputData::slopeRefusal(float inches) const {
    if (inches != 0 && design().IsFloor()) return slopeOfFloor;
    if (std::abs(inches / services.user.BaseUnit()) > 1) return steepSlope;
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
    const MemberValues& member = InputDetail();
    const auto bit = [&](int place, int support) {
        return member.SType[support] == supportOnBeam ? 1 << place : 0;
    };
    std::int32_t mask = bit(0, 1);
    int spans = 1;
    for (; spans < member.Span.Last && member.Span[spans + 1] != 0; ++spans) mask |= bit(spans, spans + 2);
    return mask | bit(spans, 2);
}

void clsInputData::BearingLocation(std::int16_t value) {
    geometry.BearingLocation(value);
    InputDetail().BearingLocation = value;
}

}  // namespace selvara
