/*
 * Prepares the webs of a layout for design and rates one web against one row of the tube table.
 * SetWebDesignData runs first: it stores the governing case of each web and sense, the supports
 * and the forked ends in the design tables. CheckWebs then reads those back, so it can be called
 * again for other material rows without another search of the cases.
 */
#include "WebChecks.h"

#include <algorithm>

#include "CaseValues.h"
#include "SharedPins.h"
#include "WebFormulas.h"
#include "truss/records/ModelQuestions.h"

namespace trelvapi {

namespace {

// Notes where the web's ends bear, and forks what the clip there asks for.
void markSupportEnds(const CheckContext& context, Table<WebDesign>& webs, int web) {
    // The support is asked for by node, and the answer names the end of the truss, which need not
    // be the same side as the web's own end.
    const MemberEnds& nodes = context.model.MemberNodes[web];
    for (End webEnd : bothEnds) {
        const std::optional<End> support =
            context.model.supportAt(webEnd == End::left ? nodes.start : nodes.end);
        webs[web].EndSupport[webEnd] = support;
        if (!support) continue;
        const std::optional<ForkedEnds> forked = WebEndNode(context.model, context.input, webs, web, webEnd,
                                                            context.input.BearingClipRecords[*support]);
        // The web to fork is the one that the answer names, which may be another than the web
        // being looked at. Flags are only set here and not cleared, so they are complete once the
        // loop over the webs is through.
        for (End side : bothEnds) {
            if (forked && forked->marked[side]) webs[forked->web].SideFlag[side] = 1;
        }
    }
}

// The bearing pin is large, and with it the first pin of the other chord; on the bottom chord also the next.
int outermostTransitionWeb(const CheckContext& context, End end) {
    const TrussModel& model = context.model;
    const int pin = innerSupportNode(model, end);
    // Counts down from the last web, so the highest numbered web at the pin is found. The loop has
    // no lower bound: some web must meet that pin.
    int web = model.WebMemberCount;
    while (model.MemberNodes[web].start != pin && model.MemberNodes[web].end != pin) --web;
    return web + inward(end) * (bearsOnTopChord(context.input.BearingLocation, end) ? 1 : 2);
}

}  // namespace

void CheckWebs(const CheckContext& context, MemberDesignTables& tables, int web, int materialRow,
               const BySense<double>& leastForces) {
    WebDesign& design = tables.Webs[web];
    const WebMaterialRow& tube = context.properties.WebMaterialTable[materialRow];
    // One forked end is enough to ask for a forked tube.
    const TubeEnds ends{.forked = design.SideFlag[End::left] > 0 || design.SideFlag[End::right] > 0,
                        .flattened = std::ranges::count(tables.FlattenedEndWebs, web) > 0};
    const auto forceIn = [&](Sense sense) {
        const int designCase = tables.WebGoverningCase[web][sense];
        const double force = context.cases.WebAxialTable[designCase][web][sense];
        return std::max(force, finiteValue(leastForces[sense]));
    };
    const BySense<double> forces{forceIn(Sense::compression), forceIn(Sense::tension)};
    // Where nothing compresses the web, it need not be a column.
    const double column =
        forces[Sense::compression] == 0
            ? INFINITY
            : ColumnCapacity(tube, context.properties.Miscellaneous, context.job.project.DesignMethodologyID,
                             context.model.MemberLength[web]);
    // An infinite column capacity drops out of the minimum there, which leaves the tube's own
    // limits.
    const BySense<double> capacity = WebCapacity(tube, ends, column);
    design.CompressionRatio = ratioOf(forces[Sense::compression], capacity[Sense::compression]);
    design.TensionRatio = ratioOf(forces[Sense::tension], capacity[Sense::tension]);
}

void SetWebDesignData(const CheckContext& context, MemberDesignTables& tables) {
    const LoadCaseTables& cases = context.cases;
    // Pairing comes before the marking of the ends, which is handed the same web table.
    PairWebs(context.model, context.input, tables.Webs);
    for (int web = 1; web <= context.model.WebMemberCount; ++web) {
        const auto governing =
            findGoverningCases(cases, [&](int designCase) { return cases.WebAxialTable[designCase][web]; });
        for (Sense sense : bothSenses) tables.WebGoverningCase[web][sense] = governing[sense].number;
        markSupportEnds(context, tables.Webs, web);
    }
    for (End end : bothEnds) tables.TransitionRange[end] = outermostTransitionWeb(context, end);
}

}  // namespace trelvapi
