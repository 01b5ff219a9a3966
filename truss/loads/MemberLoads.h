// The load step of an analysis: from load groups to analysis cases.
#pragma once
#include <optional>

#include "LoadContext.h"
#include "MemberLoadTables.h"
#include "truss/records/TrussLoadList.h"

namespace trelvapi {

// Every group carries the base loads too, at its own spacing; their classes are entered in the list. The
// bridging rows are taken as they stand in the job's records.
MemberLoadTables BuildMemberLoads(const LoadContext& context, TrussLoadList& list);

// Adds the cases for the places of the concentrated load of a floor, unless a roaming load has brought them.
void addPlacesOfSafeLoad(const LoadContext& context, const TrussLoadList& list, MemberLoadTables& tables);

// Whether the top chord ends on its support, somewhere beyond the bearing pin.
inline bool hasEndPiece(const ChordIndexTables& index, End end) {
    return index.BearingChord[end] == Chord::top && !index.OverhangingEnd[end];
}

// How much of a chord's end piece, from its pin on, lies on the support.
double lengthOnSupport(const LoadContext& context, Chord chord, End end);

// How far a top chord that overhangs its support alone lies on it: from the bearing pin to the outer face.
// There is no such place where the chord touches its clip alone.
std::optional<double> overhungSupportFace(const LoadContext& context, End end);

constexpr AnalysisType endPieceType(End end) {
    return end == End::left ? AnalysisType::leftEndPiece : AnalysisType::rightEndPiece;
}
constexpr AnalysisType supportFaceType(End end) {
    return end == End::left ? AnalysisType::leftSupportFace : AnalysisType::rightSupportFace;
}

// The first and the last support of an end. The bearing pins count from the left.
inline ByEnd<int> SupportSlotRange(const ChordIndexTables& index, End end) {
    const int first = end == End::left ? 1 : 2 + index.DoublePinEnd[End::left];
    return {first, first + index.DoublePinEnd[end]};
}

// Whether the clip's reaction puts a couple on the chord.
inline bool isEccentric(const BearingClipRecord& clip) {
    return clip.Eccentricity > 0 && clip.MomentArm > 0;
}

}  // namespace trelvapi
