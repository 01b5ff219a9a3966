// The ends and slopes of the chords, as the mesh works with them. Every read of the input writes them anew.
// Inches and radians; a slope is positive where the chord rises to the right.
#pragma once
#include "Enums.h"

namespace trelvapi {

constexpr double radiansPerDegree = 0.01745329252;

struct ChordGeometry {
    double DesignSpan = 0;  // between the bearing pins; the clear span until the clips are placed

    BySegment<double> ChordCutoff;               // horizontal, from the support's inside face
    BySegment<double> ChordCutoffLength;         // the same along the chord
    BySegment<double> ChordCutoffMaximum;        // of a cantilever, else 0
    BySegment<double> CantileverChordExtension;  // cutoff and support width of a cantilever, else 0
    ByEnd<bool> BottomCutoffIsMinimum;

    ByEnd<double> FirstWebOfEnd;  // of an end on the top chord without cantilever; 0 for any
    ByEnd<bool> FirstWebIsAngle;  // then it is degrees

    // The slopes of straight lines over the two ends, whatever lies between them.
    BySegment<double> ChordSlopeAngle;
    BySegment<double> ChordSlopeCos{1, 1, 1, 1};
    BySegment<double> ChordSlopeSin;
    ByEnd<double> ChordSlopeDifferenceCos{1, 1};  // of the angle between the two chords

    // The slopes of the real chords. They differ from the lines above where the truss has a ridge.
    BySegment<double> TrussChordSlope;

    bool operator==(const ChordGeometry&) const = default;
};

}  // namespace trelvapi
