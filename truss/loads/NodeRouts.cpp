/*
 * Works out which routs the truss's pins need beyond those for their webs, as a table with a row
 * per node. The bridging rows are marked first, then the point loads of all groups that hang on a
 * header or an inverted clip. The two passes write different fields of a row, so neither undoes
 * the other.
 */
#include "NodeRouts.h"

#include <algorithm>

namespace trelvapi {

namespace {

// The rout at the outermost pin of the webs, where only one tube ends.
constexpr int outerHeaderRout = 1;
constexpr int outerInvertedClipRout = 2;

// False where the first web and a chord's first member meet, or the last web and a chord's last
// member; one matching chord is enough.
bool TakesPropertyRout(const TrussModel& model, int node) {
    return std::ranges::none_of(bothChords, [&](Chord chord) {
        return (node == model.MemberNodes[model.firstMember(chord)].end &&
                node == model.MemberNodes[1].start) ||
               (node == model.MemberNodes[model.lastMember(chord)].start &&
                node == model.MemberNodes[model.WebMemberCount].end);
    });
}

// The rout depends on the node and the kind of hanger, not on the load's size, so several loads on
// one pin simply write the same value again.
void MarkLoadedPanelPointRout(const LoadContext& context, const TrussGroupLoad& load, ExtraRouts& routs) {
    const ExtraRoutWidths& widths = context.properties.ExtraRouts;
    const bool inner = TakesPropertyRout(context.model, load.PanelPointNode);
    if (load.LoadAppliedToID == appliedOnHeader)
        routs.Header = inner ? widths.HeaderRoutID[2] : outerHeaderRout;
    if (load.LoadAppliedToID == appliedOnInvertedClip)
        routs.InvertedClip = inner ? widths.InvertedBearingClipRoutID : outerInvertedClipRout;
}

void MarkBridgingRouts(const LoadContext& context, Table<ExtraRouts>& routs) {
    const BridgingState& bridging = context.job.design.Bridging;
    if (!bridging.PinBearing || !bridging.NumberBridgingRows) return;
    for (const BridgingRow& row : bridging.BridgingRows) {
        // Until the rows are placed for this layout, they are those of another.
        if (routs.has(row.NodeNumber))
            routs[row.NodeNumber].Bridging = context.properties.ExtraRouts.BridgingRoutID;
    }
}

}  // namespace

Table<ExtraRouts> markExtraRouts(const LoadContext& context, const TrussLoadList& list) {
    auto routs = Table<ExtraRouts>::withRows(context.model.NodeCount);
    MarkBridgingRouts(context, routs);
    for (const TrussLoadGroup& group : list.Groups) {
        for (const TrussGroupLoad& load : group.Loads) {
            if (load.LoadTypeID == LoadType::point)
                MarkLoadedPanelPointRout(context, load, routs[load.PanelPointNode]);
        }
    }
    return routs;
}

}  // namespace trelvapi
