// A layout of the truss turned round, its left end on the right, and back again as the truss itself has it.
#pragma once
#include "MeshContext.h"

namespace trelvapi {

// Exchanges what the two ends have.
template <class T>
ByEnd<T> turnedRound(const ByEnd<T>& values) {
    return {values[End::right], values[End::left]};
}
template <class T>
BySegment<T> turnedRound(const BySegment<T>& values) {
    BySegment<T> turned;
    for (const Segment segment : allSegments)
        turned[EndChordToCode(chordOf(segment), other(endOf(segment)))] = values[segment];
    return turned;
}

// Makes the valid mesh of the truss turned round that of the context's truss, with its bearings and cutoffs.
// No template stands for such a layout. After an obstacle the model is half built.
[[nodiscard]] std::optional<MeshObstacle> takeTurnedLayout(const MeshContext& context,
                                                           const MeshRecords& turned,
                                                           const ChordGeometry& turnedChords);

}  // namespace trelvapi
