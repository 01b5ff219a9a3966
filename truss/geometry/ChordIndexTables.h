// Where the chords begin and end in the numbering of a model, and which members lie at the supports.
#pragma once
#include <optional>

#include "truss/records/ChordGeometry.h"
#include "truss/records/TrussInput.h"
#include "truss/records/TrussModel.h"

namespace trelvapi {

struct MembersAtSupport {
    int inner = 0;
    std::optional<int> outer;  // only beyond the double pins of a cantilever

    bool operator==(const MembersAtSupport&) const = default;
};

struct ChordIndexTables {
    ByChord<ByEnd<int>> ChordMembers;       // the first and the last
    ByChord<ByEnd<int>> InnerChordMembers;  // the same without those two
    ByChord<ByEnd<int>> ChordEndNodes;

    ByEnd<Chord> BearingChord{Chord::top, Chord::top};
    ByEnd<bool> DoublePinEnd;  // as built: only a cantilever gets two pins
    ByEnd<bool> CantileverEnd;
    ByEnd<bool> OverhangingEnd;  // that, or the top chord alone runs past the support
    ByEnd<int> BearingMember;    // the outermost top chord member of the span between the supports
    ByEnd<MembersAtSupport> SupportMembers;  // of the bearing chord

    bool operator==(const ChordIndexTables&) const = default;
};

// Fills the first three tables, which follow from the model's counts.
ChordIndexTables SetChordNodeRanges(const TrussModel& model, const TrussInput& input);

// Fills all tables, for a model with its members and supports.
ChordIndexTables SetEndConditions(const TrussModel& model, const TrussInput& input,
                                  const ChordGeometry& chords);

}  // namespace trelvapi
