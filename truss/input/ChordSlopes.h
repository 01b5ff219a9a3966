// The slopes of the four chord segments, from the slope boxes and the depths. A slope is inches of rise per
// foot, to the right.
#pragma once
#include <optional>

#include "QWVirtualForms/Forms.h"
#include "truss/records/ChordGeometry.h"
#include "truss/records/TrussInput.h"
#include "truss/services/ErrorLines.h"
#include "truss/units/Units.h"

namespace trelvapi {

// Reads the boxes, and sets both tables of slopes. Answers False when it adds an error line instead.
bool ReadSlopeInputs(const Units& units, quenmar::cMDI& gMDI, TrussInput& input, ChordGeometry& chords,
                     ErrorLines& errors);

// The one slope whose chord is as long as those of the two inputs are on average. When they are too unlike
// there is none, but an error line.
std::optional<double> SlopeFromTwoSlopes(TextDatabase& texts, const TrussInput& input, ErrorLines& errors);

// Sets the slopes of the straight lines over the ends, ChordSlopeAngle. Only a scissors truss has a right
// slope of its own.
void SetChordSlopes(const TrussInput& input, double slope, double rightSlope, ChordGeometry& chords);

// Sets the slopes of the real chords, TrussChordSlope; all are 0 when the ridge has no depth or lies too near
// an end.
void ComputeChordSlopes(const TextDatabase& texts, const TrussInput& input, ChordGeometry& chords);

// Whether the top chord rises or falls a quarter of an inch per foot at the left end, or the design may make
// it so.
bool bIsSlopedTruss(const TrussInput& input, const ChordGeometry& chords);

// Adds an error line for each flush clip whose top chord is steeper than it allows.
void CheckClipSlopeLimits(const TrussInput& input, const ChordGeometry& chords, ErrorLines& errors);

}  // namespace trelvapi
