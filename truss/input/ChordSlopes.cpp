/*
 * Turns the slope boxes and the depths into two tables of chord angles in radians. ReadSlopeInputs
 * settles on one bottom chord slope, SetChordSlopes makes the straight lines from end to end out
 * of it, and ComputeChordSlopes then derives the real chords. That order matters, since a truss
 * without a ridge copies its real slopes from the first table. The box values are tangents, unless
 * they are heights or a rise, and are multiplied by 12 where inches per foot are wanted. The last
 * two functions judge the finished real slopes.
 */
#include "ChordSlopes.h"

#include <algorithm>
#include <cmath>

#include "HeaderBoxes.h"
#include "TextNumbers.h"
#include "platform/Numbers.h"
#include "truss/records/InputQuestions.h"

namespace trelvapi {
namespace {

constexpr double chordLengthTolerance = 0.5;  // in
// A little under a quarter inch, so a slope of 0.25 that comes back slightly smaller from its
// angle still counts.
constexpr double leastRealSlope = 0.249;      // in per foot

double slopeOfAngle(double angle) {
    // The sign is dropped, so a falling chord is held to the same limits as a rising one.
    return std::abs(std::tan(angle)) * inchesPerFoot;
}

// The return type fits any optional, so a caller can add the error line and give up in one
// statement.
std::nullopt_t refuse(TextDatabase& texts, TextId reason, ErrorLines& errors) {
    errors.addBehindNumber(texts.sGetmessage(reason) + lineBreak);
    return std::nullopt;
}

double givenSlope(const TrussInput& input) {
    const auto [left, right] = input.BottomChordSlopeInput.entries;
    if (input.Profile != TrussProfile::parallel || input.SlopeMeasured == SlopeMeasure::slopes) {
        return left * inchesPerFoot;
    }
    // End heights of 10 and 40 over a span of 360 rise 30, which is 30 / 360 * 12 = 1 inch per
    // foot. When the rise itself is given, the left box holds all of it. The span must not be 0
    // here; ReadSlopeInputs has turned that away.
    const double rise = input.SlopeMeasured == SlopeMeasure::endHeights ? right - left : left;
    return rise / input.ClearSpan * inchesPerFoot;
}

std::optional<double> bottomChordSlope(TextDatabase& texts, const TrussInput& input, ErrorLines& errors) {
    const bool parallel = input.Profile == TrussProfile::parallel;
    switch (input.SlopeDirection) {
        case SlopeSource::given:
            return givenSlope(input);
        case SlopeSource::fromTwoSlopes:
            if (!parallel) return refuse(texts, textTwoSlopesNeedParallel, errors);
            return SlopeFromTwoSlopes(texts, input, errors);
        case SlopeSource::leftToDesign:
            if (!parallel) return refuse(texts, textFreeSlopeNeedsParallel, errors);
    }
    // A slope left to the design starts out level.
    return 0;
}

}  // namespace

bool ReadSlopeInputs(const Units& units, quenmar::cMDI& gMDI, TrussInput& input, ChordGeometry& chords,
                     ErrorLines& errors) {
    TextDatabase& texts = units.services.texts;
    for (quenmar::cListBox* box : {&gMDI.txtLeftBottomChordSlope, &gMDI.txtRightBottomChordSlope}) {
        if (box->Text().empty()) box->Text("0");
    }
    readSlopeBoxes(units, gMDI, input);
    // Cleared before the first way out, so a refused input does not keep the flag of an earlier
    // reading.
    input.SlopeToBeFound = false;
    if (input.ClearSpan <= 0) {
        errors.add(texts.sGetmessage(textNoClearSpan));
        return false;
    }
    const std::optional<double> slope = bottomChordSlope(texts, input, errors);
    // Both tables of slopes keep their former values when the input is refused.
    if (!slope) return false;

    input.SlopeToBeFound = input.SlopeDirection == SlopeSource::leftToDesign;
    SetChordSlopes(input, *slope, input.BottomChordSlopeInput[End::right] * inchesPerFoot, chords);
    ComputeChordSlopes(texts, input, chords);
    return true;
}

std::optional<double> SlopeFromTwoSlopes(TextDatabase& texts, const TrussInput& input, ErrorLines& errors) {
    const double span = input.ClearSpan;
    // A rise is divided by the span to become a tangent; the other inputs are taken as tangents
    // already.
    const double run = input.SlopeMeasured == SlopeMeasure::rise ? span : 1;
    const double left = input.BottomChordSlopeInput[End::left] / run;
    const double right = input.BottomChordSlopeInput[End::right] / run;
    const double leftLength = span * std::hypot(1, left), rightLength = span * std::hypot(1, right);

    if (std::abs(leftLength - rightLength) > chordLengthTolerance) {
        return refuse(texts, textChordLengthsDiffer, errors);
    }
    // Opposite slopes pass while they are slight. Over a span of 480, tangents of 0.04 and -0.04
    // make the chord 0.38 longer and are accepted; 0.05 and -0.05 make it 0.60 longer and are
    // refused.
    if (left * right < 0 && std::max(leftLength, rightLength) - span > chordLengthTolerance) {
        return refuse(texts, textSlopesOppose, errors);
    }
    const double length = (leftLength + rightLength) / 2;
    // This solves the right triangle backward from the mean length. Over 480, tangents of 0.05 and
    // 0.06 give lengths of 480.60 and 480.86, a mean of 480.73 and so a slope of about 0.663. The
    // root has no sign, so the sum of the inputs supplies it.
    const double slope = std::sqrt(length * length - span * span) / span * inchesPerFoot;
    return left + right < 0 ? -slope : slope;
}

void SetChordSlopes(const TrussInput& input, double slope, double rightSlope, ChordGeometry& chords) {
    const double span = input.ClearSpan;
    double bottom = slope / inchesPerFoot;  // tangents
    if (input.Profile == TrussProfile::scissors) {
        const double ridge = input.RidgeDistance;
        // The straight line of a scissors chord is the net rise of both halves over the span. With
        // the ridge at 120 of 480 and slopes of 2 and -1, the chord rises 20 and falls 30, so the
        // tangent is -10 / 480.
        bottom = (ridge * slope + (span - ridge) * rightSlope) / inchesPerFoot / span;
    }
    const double top = bottom + (input.RightEnd.TrussDepth - input.LeftEnd.TrussDepth) / span;

    for (const Segment segment : allSegments) {
        const double angle = std::atan(chordOf(segment) == Chord::top ? top : bottom);
        chords.ChordSlopeAngle[segment] = angle;
        chords.ChordSlopeCos[segment] = std::cos(angle);
        chords.ChordSlopeSin[segment] = std::sin(angle);
    }
    // The cosine of the angle between the two chords; straight lines give the same value at both
    // ends.
    const double between = std::cos(std::atan(top) - std::atan(bottom));
    chords.ChordSlopeDifferenceCos = {between, between};
}

void ComputeChordSlopes(const TextDatabase& texts, const TrussInput& input, ChordGeometry& chords) {
    if (!hasRidge(input.Profile)) {
        chords.TrussChordSlope = chords.ChordSlopeAngle;
        return;
    }
    chords.TrussChordSlope = {};
    const double leftRun = input.RidgeDistance, rightRun = input.ClearSpan - input.RidgeDistance;
    // Without a usable ridge the slopes stay at 0. This also keeps the runs below from being zero
    // or negative, as long as the limit is not negative.
    if (input.RidgeDepth == 0 || std::min(leftRun, rightRun) <= texts.number(limitRidgeFromEnd)) return;

    // These slopes are tangents. A top chord rises by what its bottom chord does, and by what the depth
    // grows.
    const double left = input.BottomChordSlopeInput[End::left];
    const double right =
        input.Profile == TrussProfile::scissors ? input.BottomChordSlopeInput[End::right] : left;
    // From a depth of 20 to a ridge depth of 44 over a run of 240, the top chord gains 24 / 240 =
    // 0.1 on the bottom chord. The right half runs from the ridge down to its end, so there the
    // ridge depth is subtracted.
    const double leftTop = left + (input.RidgeDepth - input.LeftEnd.TrussDepth) / leftRun;
    const double rightTop = right + (input.RightEnd.TrussDepth - input.RidgeDepth) / rightRun;
    chords.TrussChordSlope = {std::atan(leftTop), std::atan(left), std::atan(rightTop), std::atan(right)};
}

bool bIsSlopedTruss(const TrussInput& input, const ChordGeometry& chords) {
    if (slopeOfAngle(chords.TrussChordSlope[Segment::topLeft]) >= leastRealSlope) return true;
    // While the slope is still to be found the chord may be level, so the left box is taken as the
    // slope that the design may reach.
    const double allowed = std::abs(input.BottomChordSlopeInput[End::left]) * inchesPerFoot;
    return input.SlopeDirection == SlopeSource::leftToDesign &&
           platform::roundEven(allowed, 3) >= leastRealSlope;
}

void CheckClipSlopeLimits(const TrussInput& input, const ChordGeometry& chords, ErrorLines& errors) {
    constexpr double roundingNoise = 1e-9;  // a slope typed at the limit comes back from its angle
    for (const End end : bothEnds) {
        if (!bIsClipEndConfiguration(input, end)) continue;
        const double slope = slopeOfAngle(chords.TrussChordSlope[EndChordToCode(Chord::top, end)]);
        if (slope <= input.ClipDesignRecords[end].MaximumSlope + roundingNoise) continue;
        errors.add(std::string("Input top chord slope exceeds the allowable for the clip selected at the ") +
                   (end == End::left ? "left end." : "right end."));
    }
}

}  // namespace trelvapi
