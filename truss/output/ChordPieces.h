// The pieces of lumber that a chord is made of: to either side of a ridge, and between changes of grade.
// Inches.
#pragma once
#include "truss/properties/SeriesProperties.h"
#include "truss/records/MaterialSelection.h"
#include "truss/records/TrussInput.h"
#include "truss/records/TrussModel.h"

namespace trelvapi {

struct MemberRange {
    int first = 0;
    int last = 0;

    bool operator==(const MemberRange&) const = default;
};

// Whether the chord comes in two halves.
bool IsRidgeProfile(const TrussInput& input, Chord chord);
bool HasSpliceConnector(const TrussInput& input, Chord chord);

// A chord in one piece is all left half, and has no right one. The member with a splice belongs to both
// halves, the one at the apex of a scissors truss to neither.
std::optional<MemberRange> ChordSegmentNodes(const TrussModel& model, const TrussInput& input, Chord chord,
                                             End half);

// The members of that half which have the main grade, for clients; there are none when the grade does not
// change there. A single member of the end grade counts to them.
std::optional<MemberRange> GradeTransitionRange(const TrussModel& model, const TrussInput& input,
                                                const ChordGradeRecord& grades, Chord chord, End half);

// The length of each piece of chord. A chord that has no right half is all left.
BySegment<double> CostChords(const TrussModel& model, const TrussInput& input);

// What a skewed support takes from the end of a chord that hangs in a second clip; 0 at every other end.
double ChordEndOffset(const TrussInput& input, const SeriesProperties& series, End end);

}  // namespace trelvapi
