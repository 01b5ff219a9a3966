// What follows from the input of a truss alone. Inches and radians.
#pragma once
#include <optional>

#include "BridgingState.h"
#include "ChordGeometry.h"
#include "DesignParameterInput.h"
#include "TrussInput.h"

namespace trelvapi {

double SeriesChordDepth(int series);  // half the width of a chord

constexpr int lvlGradeOfDoubleChords = 20;  // "Chord Material ID"
bool hasLvlPairs(const TrussInput& input);  // the grade that is asked for is such a one

// Only the double chords of a pitched truss are joined by a tension connector.
bool bSpliceConnectorApplies(const TrussInput& input);

// Whether the grade is one of 50, 52 and 54, which take no standard pin.
bool IsChordIndexGroup50(int chordMaterialID);

// Whether the end hangs in a flush clip; in one with a second clip; in a double one. A support that is to be
// chosen anew has no clip, but keeps the style of its last one.
bool bIsClipEndConfiguration(const TrussInput& input, End end);
bool hasFlushClip(const TrussInput& input);  // at either end
bool bIsSecondClipConfiguration(const TrussInput& input, End end);
bool bIsDoubleClipConfiguration(const TrussInput& input, End end);

// Reads a value that both kinds of clip have from the end's clip.
template <class Read>
auto valueOfClip(const TrussInput& input, End end, Read read) {
    const BearingClipRecord& clip = input.BearingClipRecords[end];
    return clip.Style == ClipStyle::flush ? read(input.ClipDesignRecords[end]) : read(clip);
}

// Whether the top chord alone runs on past its support, and carries what stands there like a beam. Where wood
// is added to it, that brings the loads to the support.
bool isChordOverhang(const TrussEndInput& end);

// The allowance for the pin at a flush clip.
double PinOffsetBySeries(const TrussInput& input);

// A chord is cut parallel to its support: where that is skewed, one corner falls short of the chord's middle
// by the first length. The second is the way along the truss to that corner, from a length square to the
// support and one along the truss.
double skewCut(const TrussInput& input, End end);
double BearingEndDistance(const TrussInput& input, End end, double square, double along = 0);

// From an end's grid line outward to the inside face of its support, along the truss.
double gridToInsideFace(const TrussEndInput& end);

// The lengths between the supports' inside faces, and from the left one to the ridge (0 without a ridge).
double ClearSpan(const TrussInput& input);
double RidgeDistance(const TrussInput& input);

// The depth at a distance to the right of an end's bearing pin, whose offset the clip placement gives.
double DepthAtDistanceFromEnd(const TrussInput& input, const ChordGeometry& chords, End end, double distance,
                              double bearingOffset);

// Whether a ceiling is fastened to the bottom chord.
bool IsDirectCeiling(const TrussInput& input, const DesignParameterInput& parameters);

// Whether the truss is also checked with live load on one half of the span, as roofs and heavy floors are.
bool bExtraLoadCheckApplies(const DesignParameterInput& parameters);

// The camber that bends a span to the radius of the truss that it matches. There is none when either span is
// not above an inch.
std::optional<double> MatchedCamber(double span, double matchSpan, double matchCamber);

// Sets BridgingOptions and PinBearing to what the series allows of the stored values.
void SetBridgingOption(BridgingState& bridging, int series, bool storedPinBearing, int storedOption);

}  // namespace trelvapi
