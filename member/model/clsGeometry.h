// The spans and overhangs of one member, as they were entered and as a design measures them.
#pragma once
#include <array>
#include <cstdint>
#include <string>
#include <vector>

#include "Receivers.h"
#include "member/services/StringTable.h"
#include "platform/Value.h"

namespace selvara {

enum GeometryCount : int { countSpans = 1, countOverhangs, countMembers, countSupports };
enum LengthMeasure : int { horizontalLength = 0, slopedLength = 6 };
enum MemberEdge : int { topEdge = 1, bottomEdge = 2 };

// These two stand in the place of an unbraced length.
constexpr float unbracedContinuous = 0;
constexpr float unbracedAtSupports = -1;

// Compares places in feet. A sum of lengths misses the place that was entered by a little, which does not
// count.
constexpr bool isBefore(float place, float other) {
    return place < other - 0.0008f;
}
constexpr bool coincide(float place, float other) {
    return !isBefore(place, other) && !isBefore(other, place);
}

// Lengths are feet, members and supports count from 1 at the left end. A span that was entered clear runs
// from face to face of its supports; a design measures between bearing points, in inches.
class clsGeometry {
public:
    explicit clsGeometry(const StringTable& texts) : texts(&texts) {}

    // The design position of a place, both in inches; with an offset the design length of a piece that begins
    // there.
    float ClearSpanAdjustment(float inches, float offset = 0) const;
    float ClearSpanLength(int span, bool openWeb) const;  // between the supports, in inches

    // Spans are set from left to right. A span that is there stays as it is: to change one, take them all
    // away and set them anew. Errors 33793, 33794.
    void Span(int index, float feet);
    void RedimSpans(int count);                                   // keeps this many from the left
    int LowerSpanBound() const { return spans.empty() ? 0 : 1; }  // for clients
    int UpperSpanBound() const { return static_cast<int>(spans.size()); }
    float TheSpan(int index) const;
    int Count(GeometryCount what) const;
    int FirstSpanMember() const { return ohLeft > 0 ? 2 : 1; }
    int LastSpanMember() const { return UpperSpanBound() + (ohLeft > 0 ? 1 : 0); }
    float SupportLocation(int support) const;  // for clients
    float OverallLength(LengthMeasure measure = horizontalLength) const;

    float OHLeft() const { return ohLeft; }  // 0 without an overhang
    void OHLeft(float feet);                 // Error 33796
    float OHRight() const { return ohRight; }
    void OHRight(float feet);

    float Slope() const { return slope; }  // inches of rise for each foot
    void Slope(float value);
    double SlopeCorrection() const;  // the cosine of its angle
    double SlopeAngleDegrees() const;

    // The distance between braces in feet, or one of the two choices above.
    float UnbracedLength(MemberEdge edge) const { return unbraced[edge - 1]; }
    void UnbracedLength(MemberEdge edge, float value) { unbraced[edge - 1] = value; }
    std::string UnbracedTypeName(float value) const;
    platform::Grid PickList() const;  // the choices: value, name

    void BaseUnit(float inches) { baseUnit = inches; }
    void IsBeam(bool openWebMember, bool value) {
        openWeb = openWebMember;
        beam = value;
    }
    bool ClearSpan() const { return clearSpan; }
    void ClearSpan(bool value) { clearSpan = value; }
    std::int16_t BearingLocation() const { return bearingLocation; }
    void BearingLocation(std::int16_t value) { bearingLocation = value; }

    // These hand over the members from left to right.
    void LoadObject(AnalysisReceiver& analysis) const;
    void LoadObject(DesignReceiver& design) const;
    void LoadObject(DiagramReceiver& diagram) const;

private:
    struct Part {
        float Length, DesignLength;  // feet and inches
        MemberKind Kind;
    };
    std::vector<Part> parts() const;  // overhangs and spans from left to right
    double slopeAngle() const;
    float leftShare(std::size_t span) const;
    float rightShare(std::size_t span) const;

    const StringTable* texts;
    std::vector<float> spans;
    float ohLeft = 0, ohRight = 0;
    float slope = 0;
    std::array<float, 2> unbraced{};
    std::int16_t bearingLocation = 0;
    bool clearSpan = false, beam = false, openWeb = false;
    float baseUnit = 12;  // inches in a foot
};

}  // namespace selvara
