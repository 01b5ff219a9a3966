/*
 * Finds how far loads that may stand anywhere in a range drive the results of a frame that is
 * already analysed. The constructor moves a pound over the frame, scales its effects by each load
 * and adds them to the results without these loads, which gives the extremes of each design case.
 * Then widen writes them into the case tables, where values only move away from 0 or stay. Points,
 * the effects of the pound and the reached points all go by the same place numbers, while the case
 * tables go by node.
 */
#include "RoamingInFrame.h"

#include <cmath>

#include "CompositeAction.h"

namespace trelvapi {

namespace {

// Of two equally far from 0, the positive one is taken.
double furthest(const Extent& extent) {
    return -extent.least > extent.most ? extent.least : extent.most;
}

// Widens the value to the furthest from 0 that it comes to, and answers how far it goes the other way.
double widenTo(Extent extent, double& value) {
    // With 0 inside the extent, the other way comes to 0 if nothing goes there. From 100 to 400
    // the value becomes 400 and the answer is 0; from -500 to 200 they are -500 and 200.
    extent.reach(0);
    extent.reach(value);
    value = furthest(extent);
    return value == extent.least ? extent.most : extent.least;
}

void add(const ShearAtPoint& ofPound, double pounds, ShearAtPoint& sum) {
    sum.shear += pounds * ofPound.shear;
    sum.difference += pounds * ofPound.difference;
}

// How hard the wood bears, by Hankinson's formula with about the usual strengths. It serves to compare
// places; the checks know the strengths.
double bearingMeasure(const ShearAtPoint& at) {
    constexpr double strengthAcrossGrain = 1.0 / 3;  // over that along it
    const double resultant = std::sqrt(at.shear * at.shear + at.difference * at.difference);
    // Without any force the formula would divide 0 by 0.
    if (resultant == 0) return 0;
    // A shear of 300 with a difference of 400 gives (90000 + 53333) / 500 = 287, less than the 300
    // of that shear alone, though its resultant is larger.
    return (at.shear * at.shear + strengthAcrossGrain * at.difference * at.difference) / resultant;
}

}  // namespace

RoamingInFrame::RoamingInFrame(const LoadContext& context, const CaseMultipliers& multipliers,
                               const AnalysedLayout& layout)
    : context(context), model(context.model), layout(layout), points(panelPoints(context, layout.cases)) {
    // The loads of each case point to effects obtained from this object, so they are used up in
    // the loop and only the extremes are kept.
    MovingPound pound(model, layout, points);
    for (int designCase = 1; designCase <= layout.cases.DesignCaseCount(); ++designCase) {
        const std::vector<Load> loads = loadsIn(multipliers[designCase], pound);
        // A design case without such a load gets no entry, and so widen leaves its results alone.
        if (!loads.empty()) reached.push_back(reachedIn(designCase, loads, multipliers[designCase]));
    }
}

std::vector<RoamingInFrame::Load> RoamingInFrame::loadsIn(const std::vector<CaseMultiplier>& multipliers,
                                                          MovingPound& pound) const {
    std::vector<Load> loads;
    for (const auto& [number, factored, unfactored, entered] : multipliers) {
        const AnalysisCase& analysed = layout.loads.AnalysisCases[number];
        const auto part = roamingPartOf(context, layout.loadList, analysed);
        if (!part) continue;
        // Several analysis cases may belong to one load. They are merged, because their parts
        // stand at the same place; as separate loads they could each take a different worst place.
        auto load = std::ranges::find(loads, analysed.Link->Load, &Load::number);
        if (load == loads.end())
            load = loads.insert(load, {analysed.Link->Load, 0, 0, &pound.within(part->range)});
        load->factored += part->magnitude * factored;
        load->unfactored += part->magnitude * unfactored;
    }
    return loads;
}

RoamingInFrame::ReachedCase RoamingInFrame::reachedIn(int designCase, const std::vector<Load>& loads,
                                                      const std::vector<CaseMultiplier>& multipliers) const {
    ReachedCase all{designCase, {}, {}, {}};
    for (int member = 1; member <= model.MemberCount; ++member) {
        const MemberCaseResult& alone = layout.cases.MemberCaseResults[designCase][member];
        // Starts from the results without these loads, so a load can only add to what is there.
        Extent axial{alone.AxialForce, alone.AxialForce}, bending{alone.LeastPanelMoment, alone.PanelMoment};
        for (const Load& load : loads) {
            axial.add(load.ofPound->axial[member], load.factored);
            bending.add(load.ofPound->bending[member], load.factored);
        }
        all.axial.add(axial);
        all.bending.add(bending);
    }
    const FreePanels alone(context, layout, designCase, multipliers);
    // Has to follow the loop above, as it widens the bending that was gathered there for each
    // member.
    for (const Load& load : loads) reachUnder(load, loads, alone, all.bending);
    const double composite = EffectiveStiffness(model, context.input, context.parameters, context.properties,
                                                layout.groupOf(designCase).LoadGroupOCSpacing);
    for (std::size_t place = 0; place < points.size(); ++place) {
        const PanelPoint& point = points[place];
        ReachedPoint at =
            reachedAt(place, layout.cases.PanelPointResults[designCase][point.node], composite, loads);
        // The governing force picks one of the two panels and so does not add up from load to
        // load. It is found from the forces on both sides instead.
        at.force = chordForceAt(
            place, chordForces(model, point, forcesAt(model, layout.results, point, multipliers)), loads);
        all.points.push_back(at);
    }
    return all;
}

// Without a load between its pins, a panel counts as bending most in its middle, where its shear is 0 or
// under its other loads. Beside a hinge it may bend further near its other pin, and there this load can
// stand.
void RoamingInFrame::reachUnder(const Load& load, const std::vector<Load>& loads, const FreePanels& alone,
                                Table<Extent>& bending) const {
    for (const auto& [member, place, moment] : load.ofPound->underPound) {
        // The bending of the fixed loads is taken at the very place where the pound stands, to go
        // with the pound's moment there.
        const PanelBending here = bendingAt(alone.of(member), place);
        Extent sum{here.least, here.largest};
        // This load counts with its moment at this place, the others with their whole extent, as
        // each of them may stand elsewhere.
        for (const Load& each : loads)
            sum.add(&each == &load ? Extent{moment, moment} : each.ofPound->bending[member], each.factored);
        Extent& reached = bending[member];
        // A load that presses down can only raise the largest moment under itself, and one that
        // lifts can only lower the least.
        if (load.factored > 0) reached.most = std::max(reached.most, sum.most);
        if (load.factored < 0) reached.least = std::min(reached.least, sum.least);
    }
}

RoamingInFrame::ReachedPoint RoamingInFrame::reachedAt(std::size_t place, const PanelPointResult& alone,
                                                       double composite,
                                                       const std::vector<Load>& loads) const {
    ReachedPoint at{.force = {},
                    .difference = {alone.ForceDifference, alone.ForceDifference},
                    .moment = {alone.ChordMoment, alone.ChordMoment},
                    .deflection = {alone.Deflection, alone.Deflection},
                    .shear = {},
                    .hardest = {}};
    // Shear and difference stay together as a pair, so that the difference is the one that comes
    // with that shear and not an extreme from another place.
    ShearAtPoint least{alone.ShearSum, alone.ForceDifference}, most = least;
    for (const Load& load : loads) {
        const PointExtents& ofPound = load.ofPound->points[place];
        at.difference.add(ofPound.difference, load.factored);
        at.moment.add(ofPound.moment, load.factored);
        // Deflection goes by the unfactored load, and the stiffness of composite action reduces
        // it.
        at.deflection.add(ofPound.deflection, load.unfactored / composite);
        // A negative load turns the extremes around. If a pound gives shears from -0.3 to 0.7,
        // then -200 lb reach their least, -140, where the pound has its most.
        const bool lifts = load.factored < 0;
        add(lifts ? ofPound.mostShear : ofPound.leastShear, load.factored, least);
        add(lifts ? ofPound.leastShear : ofPound.mostShear, load.factored, most);
    }
    // Keeps the sign of the larger one; if both are equally far from 0, the positive one stays.
    at.shear = -least.shear > most.shear ? least : most;
    at.hardest = hardestAt(place, at.shear, loads);
    return at;
}

// Where a little less shear comes with much less along the grain, which the wood takes better, the pin bears
// harder. One load stands there, and the others stay.
ShearAtPoint RoamingInFrame::hardestAt(std::size_t place, const ShearAtPoint& largestShear,
                                       const std::vector<Load>& loads) const {
    ShearAtPoint hardest = largestShear;
    for (const Load& load : loads) {
        const PointExtents& ofPound = load.ofPound->points[place];
        // The sign of the shear tells which of the two sums it came from, and with the sign of the
        // load which extreme of the pound went into it. This must mirror the choice in reachedAt,
        // or the next step would take off something that was never added.
        const bool isLeast = (largestShear.shear < 0) != (load.factored < 0);
        ShearAtPoint others = largestShear;
        add(isLeast ? ofPound.leastShear : ofPound.mostShear, -load.factored, others);
        for (const PointEffect& at : ofPound.places) {
            ShearAtPoint here = others;
            // The load is put back at one place after another, with the shear and the difference
            // that belong there.
            add({at.shear, at.difference}, load.factored, here);
            hardest = std::ranges::max(hardest, here, {}, bearingMeasure);
        }
    }
    return hardest;
}

// Each load stands where it worsens those before.
Extent RoamingInFrame::chordForceAt(std::size_t place, const ByEnd<double>& alone,
                                    const std::vector<Load>& loads) const {
    // Both panels are carried along, as the one that governs can change. Between compressed panels
    // of -800 and -300 the pin holds -300; a load that adds -100 and -400 makes them -900 and
    // -700, and the pin holds -700.
    ByEnd<double> least = alone, most = alone;
    const auto governing = [&](const ByEnd<double>& forces) {
        return governingChordForce(points[place], forces);
    };
    for (const Load& load : loads) {
        // Each place is tried on the forces from before this load. Without these copies the load
        // would be added again at each further place.
        const ByEnd<double> leastBefore = least, mostBefore = most;
        const auto with = [&](const ByEnd<double>& before, const ByEnd<double>& ofPound) {
            return ByEnd<double>{before[End::left] + load.factored * ofPound[End::left],
                                 before[End::right] + load.factored * ofPound[End::right]};
        };
        for (const PointEffect& ofPound : load.ofPound->points[place].places) {
            // The forces found so far stay in the comparison, so a load that only relieves the pin
            // changes nothing.
            least = std::ranges::min(least, with(leastBefore, ofPound.chordForces), {}, governing);
            most = std::ranges::max(most, with(mostBefore, ofPound.chordForces), {}, tensionAtHole);
        }
    }
    return {governing(least), tensionAtHole(most)};
}

void RoamingInFrame::widen(LoadCaseTables& cases) const {
    for (const ReachedCase& all : reached) {
        Table<MemberCaseResult>& members = cases.MemberCaseResults[all.designCase];
        for (int member = 1; member <= model.MemberCount; ++member) {
            MemberCaseResult& result = members[member];
            // The force furthest from 0 becomes the axial force, and what the member reaches the
            // other way is kept as its reversed force.
            result.ReversedForce = widenTo(all.axial[member], result.AxialForce);
            result.PanelMoment = std::max(result.PanelMoment, all.bending[member].most);
            // A least moment that still sags is no hogging and is not written.
            if (all.bending[member].least < 0)
                result.LeastPanelMoment = std::min(result.LeastPanelMoment, all.bending[member].least);
        }
        for (std::size_t place = 0; place < points.size(); ++place) {
            PanelPointResult& result = cases.PanelPointResults[all.designCase][points[place].node];
            const ReachedPoint& at = all.points[place];
            // The extent runs from the governing force to the tension at the hole: from -700 to
            // 250 the chord force becomes -700 and the reversed force 250.
            result.ReversedForce = widenTo(at.force, result.ChordForce);
            widenTo(at.difference, result.ForceDifference);
            widenTo(at.moment, result.ChordMoment);
            widenTo(at.deflection, result.Deflection);
            // The shear comes as a single value with its sign, and replaces the one in the table
            // only if it is further from 0.
            widenTo({at.shear.shear, at.shear.shear}, result.ShearSum);
            result.Hardest = at.hardest;
        }
    }
}

}  // namespace trelvapi
