#include "PaintedEnd.h"

#include <algorithm>
#include <cmath>
#include <ranges>

namespace trelvapi {

namespace {

// Whether the ends look so different that nobody would put the truss in the wrong way round.
bool endsLookDifferent(const CheckContext& context) {
    const TrussInput& input = context.input;
    const TrussEndInput &left = input.LeftEnd, &right = input.RightEnd;
    const ByEnd<bool>& overhangs = context.index.OverhangingEnd;
    if (left.bearingChord() != right.bearingChord() || input.Profile == TrussProfile::tapered) return true;
    if (left.EndIsCantilevered() != right.EndIsCantilevered() &&
        overhangs[End::left] != overhangs[End::right])
        return true;
    const auto hasBareChord = [](const TrussEndInput& end) {
        return end.ReinforcementIndex == 0 || end.hasOutriggers();
    };
    return hasBareChord(left) ? right.isOnMasonryOrBlocks() : hasBareChord(right);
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

// Whether whatever carries the truss's loads equals its mirror image. An overhang at one end alone has none,
// but nobody overlooks it.
bool isSameTurnedRound(const CheckContext& context, const MemberDesignTables& tables) {
    const TrussModel& model = context.model;
    if (model.WebMemberCount % 2 != 0) return false;
    for (int web = 1, twin = model.WebMemberCount; web < twin; ++web, --twin) {
        if (!mirrors(tables.Webs[web], tables.Webs[twin]) || !haveSameLength(model, web, twin)) return false;
    }
    if (std::ranges::count(context.index.OverhangingEnd, true) == 2 &&
        !haveSameLength(model, model.firstMember(Chord::top), model.lastMember(Chord::top)))
        return false;
    const ByEnd<BearingClipRecord>& clips = context.input.BearingClipRecords;
    return std::ranges::equal(tables.NodeChordRow, tables.NodeChordRow | std::views::reverse) &&
           clips[End::left].ClipID == clips[End::right].ClipID;
}

}  // namespace

std::optional<End> paintedEnd(const CheckContext& context, const MemberDesignTables& tables) {
    for (const End end : bothEnds) {
        if (context.input.PaintedTrussEnd == numberOf(end)) return end;
    }
    if (endsLookDifferent(context) || isSameTurnedRound(context, tables)) return std::nullopt;
    return End::left;
}

}  // namespace trelvapi
