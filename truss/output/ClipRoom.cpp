#include "ClipRoom.h"

#include <algorithm>
#include <cmath>

#include "truss/records/InputQuestions.h"

namespace trelvapi {

namespace {

constexpr double largestShift = 3;  // inches, on any support

// The narrowest support that a clip takes is as long as its bearing area.
double bearingLength(const TrussInput& input, End end) {
    return valueOfClip(input, end, [](const auto& clip) {
        return std::min(clip.MinimumSupportWidthSinglePin, clip.MinimumSupportWidthDoublePin);
    });
}

}  // namespace

ClipRoom clipRoom(const TrussInput& input, const BearingState& bearings, End end) {
    const TrussEndInput& support = input[end];
    const double width = support.SupportWidth / std::cos(support.SkewAngle);
    const double needed = bearingLength(input, end);
    const double most = std::min(support.SupportWidth / 2, largestShift);
    const auto room = [&](double length) { return std::clamp(length, 0.0, most); };

    // With its pin over the support a clip bears on both sides of that: by half of its length at least, and
    // outward as far as it holds the chord.
    const BearingClipRecord& clip = input.BearingClipRecords[end];
    if (clip.Style == ClipStyle::centredPin || clip.Style == ClipStyle::flush) {
        const double innerPin = -bearings.BearingOffset[end];
        const double outerPin = innerPin + bearings.DoublePinSpacing[end];
        const double beyondPin = std::clamp(clip.PTEFIX, needed / 2, needed);
        const double intoSpan = room(innerPin - (needed - beyondPin));
        const double outward = room(width - outerPin - needed / 2);
        return {intoSpan, outward, intoSpan, outward};
    }

    // A clip with its pin beside the support lies under the chord, as far as that reaches.
    const double cutoff = support.IsTopChordBearing ? support.TopChordAdjustment : support.BtmChordAdjustment;
    const double underChord = room(width + std::min(cutoff, 0.0) - needed);
    return {underChord, room(width - needed), most, underChord};
}

}  // namespace trelvapi
