/*
 * Chooses the pin size at the nodes and then the depth of rout that the webs need there.
 * SetPinZones must run before SetRoutes, because the walk along the webs picks a rout by the zone
 * of the node. The walk also counts the supports it passes, and a last pass takes off what
 * bridging, headers and inverted clips use up.
 */
#include "PinHoles.h"

#include <algorithm>

namespace trelvapi {

namespace {

// Follows the webs from left to right, and gives each of their pins the rout of the rout table.
class RoutWalk {
public:
    RoutWalk(const CheckContext& context, MemberDesignTables& tables)
        : model(context.model), properties(context.properties), tables(tables) {}

    // The two outermost pins have one web, so they use that web's own entry. A web that does not
    // start where the one before it ended means a support with two pins.
    void run() {
        const int last = model.WebMemberCount;
        setRout(model.MemberNodes[1].start, routsFor(1));
        for (int web = 2; web <= last; ++web) {
            if (model.MemberNodes[web].start == model.MemberNodes[web - 1].end) {
                routSharedPin(web - 1, web);
            } else {
                routDoubleBearing(web - 1, web);
            }
        }
        setRout(model.MemberNodes[last].end, routsFor(last));
    }

private:
    // A label without an index falls back to class 0, which is also the column for a pin with no
    // second web.
    int WebLabelClass(int web) const {
        const WebMaterialRow& tube = properties.WebMaterialTable[tables.Webs[web].MaterialRow];
        return properties.WebLabelIndex(tube.Label).value_or(0);
    }

    const RoutEntry& routsFor(int web) const { return properties.RoutTable[WebLabelClass(web)][0]; }

    // The next of the two supports; a third one is Error 9.
    End nextSupport() { return static_cast<End>(++supportsPassed); }

    // Only a bearing pin moves the support counter on, so the pins must be visited once and from
    // left to right.
    void setRout(int node, const RoutEntry& routs) {
        tables.NodeRout[node] =
            model.isBearingPin(node) ? routs.EndRout[nextSupport()] : routs.Rout[tables.NodePinZone[node]];
    }

    void routSharedPin(int before, int after) {
        const int node = model.MemberNodes[after].start;
        setRout(node, properties.RoutTable[WebLabelClass(before)][WebLabelClass(after)]);

        const int forks =
            (tables.Webs[before].SideFlag[End::right] == 1) + (tables.Webs[after].SideFlag[End::left] == 1);
        // The forks change what setRout has just written. With a FirstRout of 1, a rout of 5
        // becomes 4 for one forked end and 1 for two.
        int& rout = tables.NodeRout[node];
        if (forks == 1) rout = std::max(rout - 1, properties.Routs.FirstRout);
        if (forks == 2) rout = properties.Routs.FirstRout;
    }

    // Both pins belong to one support, so the counter moves once for the two of them.
    void routDoubleBearing(int before, int after) {
        const End support = nextSupport();
        tables.NodeRout[model.MemberNodes[before].end] = routsFor(before).EndRout[support];
        tables.NodeRout[model.MemberNodes[after].start] = routsFor(after).EndRout[support];
    }

    const TrussModel& model;
    const Properties& properties;
    MemberDesignTables& tables;
    int supportsPassed = 0;
};

}  // namespace

void SetPinZones(const TrussModel& model, const TrussInput& input, MemberDesignTables& tables,
                 std::optional<ByEnd<int>> transitionWebs) {
    const auto setZone = [&](int first, int last, int zone) {
        for (int node = first; node <= last; ++node) tables.NodePinZone[node] = zone;
    };
    // The later calls overwrite the earlier ones: large pins first, standard ones between the
    // transition webs, and the ridge last. The two nodes at either end of the numbering are left
    // alone here.
    setZone(3, model.NodeCount - 2, largePin);
    if (transitionWebs) {
        setZone(model.MemberNodes[(*transitionWebs)[End::left]].end,
                model.MemberNodes[(*transitionWebs)[End::right]].start, standardPin);
    }
    if (const auto ridge = model.RidgeHinge; ridge && input.Profile != TrussProfile::radiusPitched) {
        // On scissors the nodes beside the ridge get large pins too: a ridge at node 9 sets 8 to
        // 10.
        const int beside = input.Profile == TrussProfile::scissors ? 1 : 0;
        setZone(*ridge - beside, *ridge + beside, largePin);
    }
    for (int web = 1; web <= model.WebMemberCount; ++web) {
        const MemberEnds& nodes = model.MemberNodes[web];
        tables.Webs[web].PinZones = tables.NodePinZone[nodes.start] | tables.NodePinZone[nodes.end];
    }
}

void SetRoutes(const CheckContext& context, MemberDesignTables& tables) {
    if (context.properties.Series.DoubleChord) return;
    RoutWalk(context, tables).run();

    for (int node = 1; node <= context.model.NodeCount; ++node) {
        int& rout = tables.NodeRout[node];
        // A node without a positive rout has nothing to reduce and keeps its value.
        if (rout <= 0) continue;
        const ExtraRouts& extra = context.analysed.loads.NodeRouts[node];
        rout = context.properties.Routs.nearest(rout - tables.NodeBridgingRout[node] - extra.Header -
                                                extra.InvertedClip);
    }
}

}  // namespace trelvapi
