#include "PaintedEnd.h"

#include <algorithm>
#include <cmath>
#include <ranges>

#include "truss/loads/MemberLoads.h"

namespace trelvapi {

namespace {

// Whether each end fits its own support alone. An overhang or a taper may well fit turned round.
bool fitsOneWayOnly(const TrussInput& input) {
    const TrussEndInput &left = input.LeftEnd, &right = input.RightEnd;
    if (left.bearingChord() != right.bearingChord()) return true;
    const auto hasBareChord = [](const TrussEndInput& end) {
        return end.ReinforcementIndex == 0 || end.hasOutriggers();
    };
    return hasBareChord(left) ? right.isOnMasonryOrBlocks() : hasBareChord(right);
}

// Whether a load presses alike from both ends: it roams over its whole chord, or lies evenly about the middle
// between the supports.
bool pressesAlike(const CheckContext& context, const TrussGroupLoad& load) {
    constexpr double tolerance = 0.25;  // inches
    const TrussModel& model = context.model;
    const ByEnd<int>& chordEnds = context.index.ChordEndNodes[chordOf(load)];
    const double start = model.NodeX[chordEnds[End::left]], end = model.NodeX[chordEnds[End::right]];
    if (load.LoadTypeID == LoadType::roaming)
        return load.LoadStartLocation < tolerance && load.LoadEndLocation > end - start - tolerance;
    const ByEnd<SupportPins>& supports = model.SupportNodes;
    const double middle = (model.NodeX[supports[End::left].pin] + model.NodeX[supports[End::right].pin]) / 2;
    return load.LoadTypeID == LoadType::uniform &&
           std::abs(start + (load.LoadStartLocation + load.LoadEndLocation) / 2 - middle) < tolerance;
}

// Whether the house treats both ends alike: its loads do, and its supports, as clips carry more on steel. The
// groups behind that of the application loads are the engine's own, which load both ends in turn.
bool isTreatedAlike(const CheckContext& context) {
    const TrussLoadList& list = context.analysed.loadList;
    for (int group = 1; group <= list.BaseGroupIndex; ++group) {
        for (const TrussGroupLoad& load : list.Groups[group].Loads)
            if (!pressesAlike(context, load)) return false;
    }
    return context.input.LeftEnd.IsSupportSteel == context.input.RightEnd.IsSupportSteel;
}

bool mirrors(const WebDesign& one, const WebDesign& two) {
    return one.MaterialRow == two.MaterialRow && one.PinZones == two.PinZones &&
           one.SideFlag[End::left] == two.SideFlag[End::right] &&
           one.SideFlag[End::right] == two.SideFlag[End::left];
}

bool haveSameLength(const TrussModel& model, int one, int two) {
    constexpr double tolerance = 0.005;  // inches
    return std::abs(model.MemberLength[one] - model.MemberLength[two]) <= tolerance;
}

bool mirrorsItself(const Table<int>& byNode) {
    return std::ranges::equal(byNode, byNode | std::views::reverse);
}

// Whether whatever carries the truss's loads equals its mirror image. A chord's end that lies on its support
// carries none.
bool isSameTurnedRound(const CheckContext& context, const MemberDesignTables& tables) {
    const TrussModel& model = context.model;
    if (model.WebMemberCount % 2 != 0) return false;
    for (int web = 1, twin = model.WebMemberCount; web < twin; ++web, --twin) {
        if (!mirrors(tables.Webs[web], tables.Webs[twin]) || !haveSameLength(model, web, twin)) return false;
    }
    const bool liesOnSupports =
        hasEndPiece(context.index, End::left) && hasEndPiece(context.index, End::right);
    if (!liesOnSupports &&
        !haveSameLength(model, model.firstMember(Chord::top), model.lastMember(Chord::top)))
        return false;
    const ByEnd<BearingClipRecord>& clips = context.input.BearingClipRecords;
    return mirrorsItself(tables.NodeChordRow) && mirrorsItself(tables.NodeRout) &&
           clips[End::left].ClipID == clips[End::right].ClipID;
}

}  // namespace

std::optional<End> paintedEnd(const CheckContext& context, const MemberDesignTables& tables) {
    for (const End end : bothEnds) {
        if (context.input.PaintedTrussEnd == numberOf(end)) return end;
    }
    if (fitsOneWayOnly(context.input) || isTreatedAlike(context) || isSameTurnedRound(context, tables))
        return std::nullopt;
    return End::left;
}

}  // namespace trelvapi
