// Places in the layout of the other truss, and which of its panels are carried over. Inches. A place that
// the layout does not have is Error 9.
#pragma once
#include "Match.h"

namespace trelvapi {

struct PointOnChord {
    Chord chord;
    int index;
};

// Of two pins, the one nearer the middle of the truss.
PointOnChord FindMatchBearingPin(const MatchedLayout& layout, End end);
double MatchBearingPinX(const MatchedLayout& layout, End end);

// The index of that bearing pin on its chord; on the other chord, that of the point that its web into the
// span reaches.
int MatchPinIndexOnChord(const MatchedLayout& layout, Chord chord, End end);

// The last point of the carried-over stretch, going inward from that end; 0 when it is not marked.
int zoneBoundary(const MatchedLayout& layout, Chord chord, End end);
double MatchedZoneBoundaryX(const MatchedLayout& layout, Chord chord, End end);

// Whether that end is a cantilever whose outermost pin is on the chord that does not bear.
bool IsFixedEndPanelSet(const MatchedLayout& layout, const TrussInput& input, End end);

// Finds the main panels of each chord, the longest row of equal ones between the supports, and marks what is
// carried over: an end up to its first main panel, or the panels about the middle or the ridge.
void MarkMatchedPanels(MatchedLayout& layout, MatchingMode mode, const BySegment<double>& slopes);

// Camber goes into the chords that do not bear at both ends. Between trusses that bear differently the
// panels are therefore stretched by this share of the camber's ratio.
double BearingShiftFactor(BearingChords matchTo, BearingChords current);

}  // namespace trelvapi
