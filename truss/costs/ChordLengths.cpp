/*
 * Adds up the member lengths of each piece of chord.
 */
#include "ChordLengths.h"

#include "truss/output/ChordPieces.h"

namespace trelvapi {

BySegment<double> CostChords(const TrussModel& model, const TrussInput& input) {
    BySegment<double> lengths;
    for (const Segment segment : allSegments) {
        const std::optional<MemberRange> piece =
            ChordSegmentNodes(model, input, chordOf(segment), endOf(segment));
        // A segment without a piece adds nothing, so its length stays at 0 and the others are
        // still counted.
        if (!piece) continue;
        for (int member = piece->first; member <= piece->last; ++member)
            lengths[segment] += model.MemberLength[member];
    }
    return lengths;
}

}  // namespace trelvapi
