// The load step of an analysis: from load groups to analysis cases and their load vectors.
#pragma once
#include "LoadContext.h"
#include "MemberLoadTables.h"
#include "TrussLoadList.h"

namespace trelvapi {

// Every group carries the base loads too, at its own spacing; their classes are entered in the list. The
// bridging rows are taken as they stand in the job's records.
MemberLoadTables BuildMemberLoads(const LoadContext& context, TrussLoadList& list);

// The top chord runs on beyond its bearing pin without being a cantilever.
inline bool hasEndPiece(const ChordIndexTables& index, End end) {
    return index.BearingChord[end] == Chord::top && !index.CantileverEnd[end];
}

constexpr AnalysisType endPieceType(End end) {
    return end == End::left ? AnalysisType::leftEndPiece : AnalysisType::rightEndPiece;
}

// The first and the last support of an end. The bearing pins count from the left.
inline ByEnd<int> SupportSlotRange(const ChordIndexTables& index, End end) {
    const int first = end == End::left ? 1 : 2 + index.DoublePinEnd[End::left];
    return {first, first + index.DoublePinEnd[end]};
}

// Its reaction puts a couple on the chord.
inline bool isEccentric(const BearingClipRecord& clip) {
    return clip.Eccentricity > 0 && clip.MomentArm > 0;
}

}  // namespace trelvapi
