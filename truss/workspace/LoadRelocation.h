// When a chord's end moves, the loads that stood at it follow, and none is left beyond it.
#pragma once
#include <set>
#include <string>

#include "truss/input/EndInputs.h"
#include "truss/jobfiles/JobFile.h"

namespace trelvapi {

using ChordEnds = ByChord<Stretch>;

ChordEnds chordEndsOf(const TrussInput& input);

// Moves the loads in one transaction. Answers the groups in which a load has moved, by their positions from
// 1.
std::set<int> MoveLoadsAfterChordChange(JobFile& job, int member, const ChordEnds& before,
                                        const ChordEnds& now);

std::string LoadsMovedMessage(const std::set<int>& groups);

}  // namespace trelvapi
