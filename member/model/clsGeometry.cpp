/*
 * Keeps the lengths of a member in feet as entered and derives from them the design lengths in
 * inches. parts() walks from the left overhang over the spans to the right one and asks
 * ClearSpanAdjustment for the bearing that falls to each piece. The LoadObject methods pass these
 * pieces on, with or without the slope, as their receiver needs them. The results depend on the
 * current base unit, beam and clear span settings, so set these before handing over.
 */
#include "clsGeometry.h"

#include <cmath>
#include <numbers>
#include <numeric>

#include "platform/Error.h"
#include "platform/Numbers.h"
#include "platform/Texts.h"

namespace selvara {
namespace {

constexpr std::size_t mostSpans = 5;

// What a bearing takes of a span at each of its ends, in inches.
constexpr float supportAllowance(bool beam) {
    return beam ? 6.0f : 1.75f;
}

}  // namespace

// ---- Spans and overhangs

void clsGeometry::Span(int index, float feet) {
    // The checks come before the change, so a refused length leaves the spans as they were.
    if (feet < 0) throw platform::Error(33793, (*texts)[1025]);
    if (feet == 0 && index == 1) throw platform::Error(33794, (*texts)[1026]);
    // A new length goes to the next free place, whatever its index: index 5 with two spans adds
    // the third. A zero behind the first span and a sixth span are ignored without an error.
    if (feet > 0 && index > UpperSpanBound() && spans.size() < mostSpans) spans.push_back(feet);
}

void clsGeometry::RedimSpans(int count) {
    if (count >= 0 && count < UpperSpanBound()) spans.resize(count);
}

float clsGeometry::TheSpan(int index) const {
    // Without spans both bounds are 0, so a client's loop from the lower to the upper one asks for
    // span 0 once.
    if (index == 0 && spans.empty()) return 0;
    if (index < 1 || index > UpperSpanBound())
        throw platform::Error(platform::errIndex, "There is no such span.");
    return spans[index - 1];
}

void clsGeometry::OHLeft(float feet) {
    if (feet < 0) throw platform::Error(33796, (*texts)[1028]);
    ohLeft = feet;
}

void clsGeometry::OHRight(float feet) {
    if (feet < 0) throw platform::Error(33796, (*texts)[1028]);
    ohRight = feet;
}

int clsGeometry::Count(GeometryCount what) const {
    const int overhangs = (ohLeft > 0) + (ohRight > 0);
    switch (what) {
        case countSpans:
            return UpperSpanBound();
        case countOverhangs:
            return overhangs;
        case countMembers:
            return UpperSpanBound() + overhangs;
        case countSupports:
            return spans.empty() ? 0 : UpperSpanBound() + 1;
    }
    return 0;
}

float clsGeometry::SupportLocation(int support) const {
    if (support < 1 || support > Count(countSupports))
        throw platform::Error(platform::errIndex, "There is no such support.");
    // Sums the overhang and the spans left of the support: with 2 ft and spans of 10 and 12,
    // support 3 is at 24.
    return std::accumulate(spans.begin(), spans.begin() + support - 1, ohLeft);
}

float clsGeometry::OverallLength(LengthMeasure measure) const {
    const float length = std::accumulate(spans.begin(), spans.end(), ohLeft) + ohRight;
    // Divided by the cosine, 12 ft on a slope of 5 in 12 are 13 ft along the member.
    return measure == slopedLength ? static_cast<float>(length / SlopeCorrection()) : length;
}

// ---- Slope

void clsGeometry::Slope(float value) {
    slope = platform::roundEven(value, 4);
}

double clsGeometry::slopeAngle() const {
    return std::atan(slope / baseUnit);
}

double clsGeometry::SlopeCorrection() const {
    return std::cos(slopeAngle());
}

double clsGeometry::SlopeAngleDegrees() const {
    return platform::roundEven(slopeAngle() * 180 / std::numbers::pi);
}

// ---- From clear spans to design lengths

// Half of a bearing carries the end of the member, and all of it the place where two members meet.
float clsGeometry::leftShare(std::size_t span) const {
    return span > 0 || ohLeft > 0 ? 1.0f : 0.5f;
}

float clsGeometry::rightShare(std::size_t span) const {
    return span + 1 < spans.size() || ohRight > 0 ? 1.0f : 0.5f;
}

float clsGeometry::ClearSpanAdjustment(float inches, float offset) const {
    // A piece is as long as the distance between the design positions of its ends. With a 2 ft
    // overhang and clear joist spans of 10 and 12, the first span gives 149.25 - 25.75 = 123.5.
    if (offset != 0) return ClearSpanAdjustment(offset + inches) - ClearSpanAdjustment(offset);
    if (!clearSpan || openWeb) return inches;

    // The support faces that lie before the place. The far end of a member counts from its face on, the near
    // end of the next one only behind it.
    const float place = inches / baseUnit;
    // face moves from support to support in feet while shares adds up the bearing passed. For 144
    // in in the example above, the overhang's end and both ends of the first span count: 3 * 1.75
    // = 5.25.
    float shares = 0, face = ohLeft;
    if (ohLeft > 0 && !isBefore(place, face)) shares += 1;
    for (std::size_t i = 0; i < spans.size(); ++i) {
        // Strictly behind the face, unlike the far end below. Otherwise a piece that ends at a
        // support would also get the bearing of the next one.
        if (isBefore(face, place)) shares += leftShare(i);
        face += spans[i];
        if (!isBefore(place, face)) shares += rightShare(i);
    }
    if (ohRight > 0 && isBefore(face, place)) shares += 1;
    return inches + shares * supportAllowance(beam);
}

float clsGeometry::ClearSpanLength(int span, bool openWebMember) const {
    if (span < 1 || span > UpperSpanBound()) return 0;
    // Here the argument decides about open web, not the value set by IsBeam. Spans entered clear
    // need no deduction; else a 12 ft joist span at the right end loses 1.5 * 1.75 and leaves
    // 141.375.
    const float allowance = clearSpan || openWebMember ? 0 : supportAllowance(beam);
    return spans[span - 1] * baseUnit - (leftShare(span - 1) + rightShare(span - 1)) * allowance;
}

// ---- Unbraced lengths

std::string clsGeometry::UnbracedTypeName(float value) const {
    if (value == unbracedAtSupports) return (*texts)[849];
    if (value == unbracedContinuous) return (*texts)[850];
    return platform::trimmed(platform::format(value, (*texts)[64]));
}

platform::Grid clsGeometry::PickList() const {
    constexpr std::int32_t noChoice = 32767;
    // The values 0 and -1 must stay equal to unbracedContinuous and unbracedAtSupports. No row of
    // column names follows here.
    return {{noChoice, 0, -1}, {std::string(), (*texts)[850], (*texts)[849]}};
}

// ---- Handing over

std::vector<clsGeometry::Part> clsGeometry::parts() const {
    std::vector<Part> result;
    float start = 0;
    // start is the place where the next piece begins, so the calls must go from left to right. A
    // missing overhang adds no part.
    const auto add = [&](float length, MemberKind kind) {
        if (length > 0)
            result.push_back({length, ClearSpanAdjustment(baseUnit * length, baseUnit * start), kind});
        start += length;
    };
    add(ohLeft, leftOverhang);
    for (const float span : spans) add(span, spanMember);
    add(ohRight, rightOverhang);
    return result;
}

void clsGeometry::LoadObject(AnalysisReceiver& analysis) const {
    const double correction = analysis.IsLattica() ? 1 : SlopeCorrection();
    for (const Part& part : parts())
        analysis.AppendMember(static_cast<float>(part.DesignLength / correction), part.Kind);
}

void clsGeometry::LoadObject(DesignReceiver& design) const {
    design.Slope(slope);
    int member = 0;
    for (const Part& part : parts()) {
        ++member;
        for (const MemberEdge edge : {topEdge, bottomEdge}) {
            // A negative value means braces at the supports: the whole design length along the
            // slope counts. Entered distances are only turned into inches, and 0 stays 0.
            const float unbracedFeet = UnbracedLength(edge);
            design.UnbracedLength(edge, member, 0,
                                  unbracedFeet >= 0
                                      ? baseUnit * unbracedFeet
                                      : static_cast<float>(part.DesignLength / SlopeCorrection()));
        }
    }
}

void clsGeometry::LoadObject(DiagramReceiver& diagram) const {
    for (const Part& part : parts()) diagram.AppendMember(part.Length, part.Kind);
}

}  // namespace selvara
