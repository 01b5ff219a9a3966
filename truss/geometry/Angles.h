// From the radians of the slopes to the degrees of the limits, and back.
#pragma once
#include <algorithm>
#include <cmath>

#include "truss/records/ChordGeometry.h"

namespace trelvapi {

constexpr double degreesPerRadian = 57.29577951;

constexpr double degreesOf(double radians) {
    return radians * degreesPerRadian;
}
constexpr double radiansOf(double degrees) {
    return degrees * radiansPerDegree;
}

// The slope of the real chord at one end.
constexpr double endSlope(const ChordGeometry& chords, Chord chord, End end) {
    return chords.TrussChordSlope[EndChordToCode(chord, end)];
}

inline double steepestBottomSlope(const ChordGeometry& chords) {
    return std::max(std::abs(endSlope(chords, Chord::bottom, End::left)),
                    std::abs(endSlope(chords, Chord::bottom, End::right)));
}

// How much steeper the top chord rises there than the bottom chord.
constexpr double angleBetweenChords(const ChordGeometry& chords, End end) {
    return endSlope(chords, Chord::top, end) - endSlope(chords, Chord::bottom, end);
}

}  // namespace trelvapi
