// From the general form to the records, and where the chords then end. x runs from the left grid line.
#pragma once
#include <optional>

#include "QWVirtualForms/Forms.h"
#include "truss/records/TrussInput.h"
#include "truss/records/TrussLoadList.h"
#include "truss/services/ErrorLines.h"
#include "truss/units/Units.h"

namespace trelvapi {

// Reads the span, the ridge and both ends, and works out the chords' ends, ClearSpan and RidgeDistance. An
// empty box is 0. One that cannot be read is reported and adds an error line; the record is then as it was.
void UpdateEndGeometry(const Units& units, quenmar::cfrmGeneral& form, TrussInput& input, ErrorLines& errors);

// Where a chord ends, by the end's offset, support, skew and cutoff.
double EndChordPosition(const TrussInput& input, End end, Chord chord);

struct Stretch {
    double start = 0, end = 0;
    bool operator==(const Stretch&) const = default;
};

// The stretch from end to end of the top or the bottom chord; for any other choice, of both together.
Stretch chordExtent(const TrussInput& input, LoadedChord chord);

// The load's places in order, moved to lie that far inside its chord. There is no answer when the chord is
// unknown or too short for the margin.
std::optional<Stretch> bClampLoadToChord(const TrussInput& input, LoadedChord chord, Stretch load,
                                         double margin);

}  // namespace trelvapi
