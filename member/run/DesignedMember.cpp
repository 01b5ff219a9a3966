/*
 * Judges the deflections of a member and builds the diagram of its loads, shears and moments. The
 * verdict on a truss asks for strength first and then for the deflections of spans and overhangs.
 * The diagram grows in one graph: geometry, load rows and holes first, and the member's weight and
 * the analysis curves only when there are results.
 */
#include "DesignedMember.h"

#include <cmath>
#include <set>

namespace selvara {
namespace {

// An allowable of 0 means no limit, and testing it first avoids a division by zero. The sign does
// not count, and a ratio equal to passLimit fails: 0.31 of 0.67 is compared as 0.46.
bool isAllowed(const LargestDeflection& deflection) {
    return deflection.Allowable == 0 ||
           static_cast<float>(std::abs(deflection.Value / deflection.Allowable)) < passLimit;
}

bool deflectionsOK(const IDesign& design, const DeflectionSearch& search) {
    return isAllowed(design.MaximumDeflectionLL(search)) && isAllowed(design.MaximumDeflectionTL(search));
}

DiagramLoad overWholeMember(const DesignedMember& member, float liveLoad, float deadLoad) {
    DiagramLoad load;
    load.StartLL = load.EndLL = liveLoad;
    load.StartDL = load.EndDL = deadLoad;
    load.EndLocation = member.geometry.OverallLength();
    return load;
}

// The application loads of an open-web truss, which have no rows in its loads table.
void appendApplicationLoads(const DesignedMember& member, float spacing, clsGraph& graph) {
    // Without a spacing the loads stay per square foot, as if the width were 1.
    const float width = spacing == 0 ? 1 : spacing;
    const auto append = [&](float liveLoad, float deadLoad) {
        if (liveLoad == 0 && deadLoad == 0) return;
        DiagramLoad load = overWholeMember(member, liveLoad * width, deadLoad * width);
        load.ApplicationLoad = -1;
        graph.AppendLoad(load);
    };
    append(member.design.AppLiveLoad, member.design.AppDeadLoad);
    // Partitions are live load in an entry of their own, apart from the other application loads.
    append(member.design.AppPartitionLoad, 0);
}

bool hasSeveralLiveTypes(const DesignedMember& member) {
    std::set<int> types;
    const auto add = [&](std::int16_t type) { types.insert(member.loading.nameUnderCode(type)); };
    if (member.design.AppLiveLoad != 0) add(member.design.AppLoadDurationIndex);
    for (const LoadRow& load : member.loading.rows())
        if (load.hasLiveLoad()) add(load.LoadDurationIndex);
    // Live load filed under Dead makes no second type: Floor with Dead counts as one, Floor with
    // Snow as two.
    types.erase(Dead);
    return types.size() > 1;
}

}  // namespace

bool SpanDeflectionsOK(const IDesign& design) {
    return deflectionsOK(design, {});
}

bool OverhangDeflectionsOK(const IDesign& design, const clsGeometry& geometry) {
    // A failing tip decides before the overhangs are counted.
    if (design.hasFailingTip()) return false;
    return geometry.Count(countOverhangs) == 0 || deflectionsOK(design, {.MemberKind = overhangMembers});
}

TrussVerdict verdictOnTruss(const IDesign& design, const clsGeometry& geometry) {
    if (!design.OK()) return trussOverstressed;
    if (DeflectionsOK(design, geometry)) return trussPasses;
    // Here the truss is strong enough and only deflects too far.
    return design.DesignBest() ? trussCaution : trussOverstressed;
}

clsGraph diagramOf(const DesignedMember& member, float spacing) {
    clsGraph graph;
    member.geometry.LoadObject(graph);
    member.loading.LoadObject(graph, spacing);
    member.holes.LoadObject(graph);
    // Where the table already has rows for the application loads, adding them here would draw them
    // twice.
    if (!member.loading.ApplicationLoadExists()) appendApplicationLoads(member, spacing, graph);
    if (!member.analysis.Complete()) return graph;

    if (hasSeveralLiveTypes(member))
        graph.caption("This picture is the plain sum of all loads, not the design case.");
    const float baseUnit = member.services.user.BaseUnit();
    const float weight = member.design.UniformWeight(false) * baseUnit;
    if (weight > 0) {
        DiagramLoad load = overWholeMember(member, 0, weight);
        // One past the last row, so with 3 rows the weight gets index 4.
        load.Index = member.loading.Count() + 1;
        graph.AppendLoad(load);
    }
    member.analysis.LoadObject(graph, spacing, baseUnit);
    return graph;
}

}  // namespace selvara
