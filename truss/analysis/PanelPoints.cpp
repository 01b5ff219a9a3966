/*
 * Lists the places where the checks look at a chord's pins: first the tips of an overhanging top
 * chord, then by node number the nodes with a chord member on both sides. Callers refer to a place
 * by its position in this list, so whatever is kept beside it must follow the same order.
 */
#include "PanelPoints.h"

namespace trelvapi {

std::vector<PanelPoint> panelPoints(const LoadContext& context, const LoadCaseTables& cases) {
    const TrussModel& model = context.model;
    std::vector<PanelPoint> points;
    points.reserve(static_cast<std::size_t>(model.NodeCount));
    for (const End end : bothEnds) {
        if (!context.index.OverhangingEnd[end]) continue;
        // A tip has a single piece, which therefore stands for both sides.
        const int piece = context.index.ChordMembers[Chord::top][end];
        points.push_back({.node = context.index.ChordEndNodes[Chord::top][end],
                          .panels = {piece, piece},
                          .isChordEnd = {true, true},
                          .atRidge = false,
                          .isTip = true,
                          .directions{}});
    }
    for (int node = 1; node <= model.NodeCount; ++node) {
        const auto [ending, starting] = model.NodeChordMembers[node];
        if (!ending || !starting) continue;
        // The apex member of scissors is stepped over to the panel beyond it. If it is member 7, a
        // node where it ends gets 6 on its left, and one where it starts gets 8 on its right.
        const int left = *ending - (ending == model.ScissorsApexMember);
        const int right = *starting + (starting == model.ScissorsApexMember);
        const Chord chord = chordOfMember(model, left);
        points.push_back({node,
                          {left, right},
                          {left == model.firstMember(chord), right == model.lastMember(chord)},
                          cases.NodeKind[node] == PanelPointCheckKind::ridge,
                          false,
                          {directionOf(model, left), directionOf(model, right)}});
    }
    return points;
}

}  // namespace trelvapi
