// The choices that describe a truss. Their numbers are those of the job file, the lists and the data.
#pragma once
#include <array>
#include <type_traits>

#include "Table.h"

namespace trelvapi {

template <class Enum>
requires std::is_enum_v<Enum>
constexpr int numberOf(Enum value) {
    return static_cast<int>(value);
}

enum class End { left = 1, right = 2 };
enum class Chord { top = 1, bottom = 2 };
enum class Segment { topLeft = 1, bottomLeft = 2, topRight = 3, bottomRight = 4 };  // a chord at one end
enum class Sense { compression = 1, tension = 2 };

inline constexpr std::array bothEnds{End::left, End::right};
inline constexpr std::array bothChords{Chord::top, Chord::bottom};
inline constexpr std::array allSegments{Segment::topLeft, Segment::bottomLeft, Segment::topRight,
                                        Segment::bottomRight};
inline constexpr std::array bothSenses{Sense::compression, Sense::tension};

template <class T>
using ByEnd = FixedTable<T, End::left, End::right>;
template <class T>
using ByChord = FixedTable<T, Chord::top, Chord::bottom>;
template <class T>
using BySegment = FixedTable<T, Segment::topLeft, Segment::bottomRight>;
template <class T>
using BySense = FixedTable<T, Sense::compression, Sense::tension>;

constexpr End other(End end) {
    return end == End::left ? End::right : End::left;
}
constexpr Chord other(Chord chord) {
    return chord == Chord::top ? Chord::bottom : Chord::top;
}
// The step from an end toward the middle of the truss, in x and in the numbers of nodes and members.
constexpr int inward(End end) {
    return end == End::left ? 1 : -1;
}
constexpr Segment EndChordToCode(Chord chord, End end) {
    return static_cast<Segment>(numberOf(chord) + 2 * (numberOf(end) - 1));
}
constexpr Chord chordOf(Segment segment) {
    return segment == Segment::topLeft || segment == Segment::topRight ? Chord::top : Chord::bottom;
}
constexpr End endOf(Segment segment) {
    return segment == Segment::topLeft || segment == Segment::bottomLeft ? End::left : End::right;
}

enum class TrussProfile { parallel = 1, tapered = 2, pitched = 3, radiusPitched = 4, scissors = 5 };

constexpr bool hasRidge(TrussProfile profile) {
    return profile >= TrussProfile::pitched;
}

// Only the top chord has a ridge.
constexpr bool isPitched(TrussProfile profile) {
    return profile == TrussProfile::pitched || profile == TrussProfile::radiusPitched;
}

// The chord that bears at the left end is named first, then the one at the right end.
enum class BearingChords { notSet = 0, topTop = 1, topBottom = 2, bottomTop = 3, bottomBottom = 4 };

constexpr bool bearsOnTopChord(BearingChords location, End end) {
    return location == BearingChords::topTop ||
           location == (end == End::left ? BearingChords::topBottom : BearingChords::bottomTop);
}

// What the layout takes over from another truss.
enum class MatchingMode { independent = 1, leftEnd = 2, rightEnd = 3, centrePanels = 4, camber = 5 };

// `amount` is in inches, `percent` of the deflection under the whole load.
enum class CamberMode { standard = 1, reduced = 2, matched = 3, amount = 4, percent = 5 };

// Where the slope of the bottom chord comes from. The last two choices serve parallel chords only.
enum class SlopeSource { given = 1, fromTwoSlopes = 2, leftToDesign = 3 };

// What the two slope boxes hold.
enum class SlopeMeasure { slopes = 4, endHeights = 5, rise = 6 };

enum class SupportFace { outside = 1, centreLine = 2, inside = 3 };

// How much of a support's width lies inward of a face.
constexpr double shareInward(SupportFace face) {
    return face == SupportFace::outside ? 1 : face == SupportFace::centreLine ? 0.5 : 0;
}

enum class SupportGroup { plain = 0, masonry = 1, bearingBlocks = 2, outrigger = 3, cantilever = 4 };
enum class ClipStyle { notSet = 0, rotated = 1, centredPin = 2, pedestal = 3, flush = 4 };

// "Repetitive Member ID" of the data: machine stress rated lumber, or laminated veneer lumber.
enum class Lumber { msr = 1, lvl = 2 };

enum class DesignMethod { allowableStress = 1, limitStates = 2 };
enum class Application { residentialFloor = 1, commercialFloor = 2, snowRoof = 3, roof = 4 };

// The class of a load, which also tells how long it lasts.
enum class LoadClass { none = 0, dead = 1, live = 2, snow = 3, roof = 4, wind = 5, earthquake = 6 };

inline constexpr std::array bothMethods{DesignMethod::allowableStress, DesignMethod::limitStates};
inline constexpr std::array allLoadClasses{LoadClass::dead, LoadClass::live, LoadClass::snow,
                                           LoadClass::roof, LoadClass::wind, LoadClass::earthquake};

template <class T>
using ByLumber = FixedTable<T, Lumber::msr, Lumber::lvl>;
template <class T>
using ByMethod = FixedTable<T, DesignMethod::allowableStress, DesignMethod::limitStates>;
template <class T>
using ByLoadClass = FixedTable<T, LoadClass::dead, LoadClass::earthquake>;

}  // namespace trelvapi
