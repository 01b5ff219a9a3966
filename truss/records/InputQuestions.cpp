/*
 * Answers questions that follow from a truss's input records and keeps no state between calls. The
 * series and the clip records settle chord depth, pin offset and the place of the bridging;
 * support faces, offsets and skews settle the lengths. The lengths build on each other: clear span
 * and ridge distance start from the way between grid line and inside face, and the end distance at
 * a skewed support takes off a cut that depends on the chord depth.
 */
#include "InputQuestions.h"

#include <algorithm>
#include <cmath>
#include <initializer_list>

#include "SeriesRules.h"
#include "platform/Numbers.h"

namespace trelvapi {

namespace {

// A little under 125 / 144 = 0.868056, so a floor of exactly 125 psf reaches the limit.
constexpr double heavyFloorLiveLoad = 0.86805;  // psi: 125 psf
constexpr int bridgingOnPins = 1;
constexpr int firstChordBridging = 2;

bool isOneOf(int value, std::initializer_list<int> values) {
    return std::ranges::find(values, value) != values.end();
}

}  // namespace

double SeriesChordDepth(int series) {
    return seriesRules(series).hasWideChord ? 2.375 : 1.75;
}

bool IsChordIndexGroup50(int chordMaterialID) {
    return isOneOf(chordMaterialID, {50, 52, 54});
}

bool hasLvlPairs(const TrussInput& input) {
    return isDoubleChordSeries(input.Series) && input.ChordIndex[Chord::top] == lvlGradeOfDoubleChords;
}

bool bSpliceConnectorApplies(const TrussInput& input) {
    return input.Profile == TrussProfile::pitched && isDoubleChordSeries(input.Series);
}

bool bIsClipEndConfiguration(const TrussInput& input, End end) {
    const BearingClipRecord& clip = input.BearingClipRecords[end];
    return clip.ClipID != 0 && clip.Style == ClipStyle::flush;
}

bool hasFlushClip(const TrussInput& input) {
    return bIsClipEndConfiguration(input, End::left) || bIsClipEndConfiguration(input, End::right);
}

bool bIsSecondClipConfiguration(const TrussInput& input, End end) {
    return bIsClipEndConfiguration(input, end) && input.BearingClipRecords[end].flushKind.hasSecond;
}

bool bIsDoubleClipConfiguration(const TrussInput& input, End end) {
    return bIsClipEndConfiguration(input, end) && input.BearingClipRecords[end].flushKind.isDouble;
}

bool isChordOverhang(const TrussEndInput& end) {
    return end.IsTopChordBearing && !end.EndIsCantilevered() && !end.hasAddedWood() &&
           end.TopChordAdjustment > 0;
}

// The order of the cases counts: a routed series keeps 0.25 even with a flush clip. For double
// chords a flush clip at one end is enough.
double PinOffsetBySeries(const TrussInput& input) {
    if (isRoutedSeries(input.Series)) return 0.25;
    if (hasLowTwinChords(input.Series)) return 0.5;
    return isDoubleChordSeries(input.Series) && hasFlushClip(input) ? 0.5 : 0;
}

double skewCut(const TrussInput& input, End end) {
    return SeriesChordDepth(input.Series) * std::tan(std::abs(input[end].SkewAngle));
}

// With 51.5 square to a support skewed by 30 degrees, 2 along and a half chord of 1.75: 59.467 + 2
// - 1.010 = 60.457.
double BearingEndDistance(const TrussInput& input, End end, double square, double along) {
    return square / std::cos(input[end].SkewAngle) + along - skewCut(input, end);
}

// Negative where the inside face lies inward of the grid line, which shortens the clear span.
double gridToInsideFace(const TrussEndInput& end) {
    const double offset = platform::strictNumber(platform::plain(end.OffsetDistance));  // as it is shown
    return (offset + end.distanceTo(SupportFace::inside)) / std::cos(end.SkewAngle);
}

double ClearSpan(const TrussInput& input) {
    return gridToInsideFace(input.LeftEnd) + input.ReferenceSpan + gridToInsideFace(input.RightEnd);
}

double RidgeDistance(const TrussInput& input) {
    return hasRidge(input.Profile) ? gridToInsideFace(input.LeftEnd) + input.RidgeLocation : 0;
}

double DepthAtDistanceFromEnd(const TrussInput& input, const ChordGeometry& chords, End end, double distance,
                              double bearingOffset) {
    // Distances count to the right, so the pin's inward offset is added at the left end and
    // subtracted at the right.
    const double fromFace = end == End::left ? distance + bearingOffset : distance - bearingOffset;
    const auto rise = [&](Chord chord) {
        return fromFace * std::tan(chords.TrussChordSlope[EndChordToCode(chord, end)]);
    };
    return input[end].TrussDepth + rise(Chord::top) - rise(Chord::bottom);
}

bool IsDirectCeiling(const TrussInput& input, const DesignParameterInput& parameters) {
    if (!parameters.isFloor()) return input.DirectCeiling;
    // An empty code equals neither number, so a floor without a ceiling gives false.
    return parameters.CeilingMaterialIndex == 1 || parameters.CeilingMaterialIndex == 2;
}

bool bExtraLoadCheckApplies(const DesignParameterInput& parameters) {
    return !parameters.isFloor() || parameters.BaseLoads.TCLiveLoad >= heavyFloorLiveLoad;
}

std::optional<double> MatchedCamber(double span, double matchSpan, double matchCamber) {
    if (span <= 1 || matchSpan <= 1) return std::nullopt;
    if (matchCamber <= 0) return 0;
    // The camber grows with the square of the span: 0.5 at 240 becomes 0.5 * 1.2 * 1.2 = 0.72 at
    // 288. The checks above keep zero out of the divisors.
    return span / ((matchSpan / matchCamber) * (matchSpan / span));
}

void SetBridgingOption(BridgingState& bridging, int series, bool storedPinBearing, int storedOption) {
    const bool storedOnChord = !isOneOf(storedOption, {0, bridgingOnPins});
    // Low twin chords are bridged on the chord only if both stored values say so; double chords
    // are in any case.
    const bool onChord =
        isDoubleChordSeries(series) || (hasLowTwinChords(series) && !storedPinBearing && storedOnChord);
    bridging.PinBearing = !onChord;
    bridging.BridgingOptions = !onChord ? bridgingOnPins : storedOnChord ? storedOption : firstChordBridging;
}

}  // namespace trelvapi
