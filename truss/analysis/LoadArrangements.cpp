#include "LoadArrangements.h"

#include <cmath>

#include "ArrangedPart.h"
#include "CompositeAction.h"
#include "VaryingLoads.h"
#include "truss/loads/CheckFactors.h"
#include "truss/loads/MemberLoads.h"
#include "truss/records/ModelQuestions.h"

namespace trelvapi {

namespace {

// Keeps the actions, unless others exceed them in everything that counts, and drops those that they exceed.
template <class Actions, class Exceeds>
void keepWorst(const Actions& actions, std::vector<Actions>& kept, Exceeds exceeds) {
    if (std::ranges::any_of(kept, [&](const Actions& other) { return exceeds(other, actions); })) return;
    std::erase_if(kept, [&](const Actions& other) { return exceeds(actions, other); });
    kept.push_back(actions);
}

void keepWorst(const ChordActions& actions, std::vector<ChordActions>& kept) {
    keepWorst(actions, kept, [](const ChordActions& one, const ChordActions& other) {
        return ForceSense(one.force) == ForceSense(other.force) &&
               std::abs(one.force) >= std::abs(other.force) && one.bending >= other.bending &&
               one.boosted >= other.boosted;
    });
}

// By Hankinson's formula a pin uses the wood by A^2/R along the grain and by B^2/R across it, where R is the
// resultant of A and B.
void keepWorst(const PinActions& actions, std::vector<PinActions>& kept) {
    keepWorst(actions, kept, [](const PinActions& one, const PinActions& other) {
        const double a = one.alongGrain * one.alongGrain, b = one.acrossGrain * one.acrossGrain;
        const double c = other.alongGrain * other.alongGrain, d = other.acrossGrain * other.acrossGrain;
        return (one.alongGrain > 0) == (other.alongGrain > 0) && a * a * (c + d) >= c * c * (a + b) &&
               b * b * (c + d) >= d * d * (a + b);
    });
}

class Member : public ArrangedPart {
public:
    Member(VaryingTruss& truss, int member)
        : ArrangedPart(truss, truss.context.model.MemberNodes[member]), member(member) {}

protected:
    Ends endsIn(const Table<EndForces>& forces) const override {
        return {.onLeft = {}, .onRight = forces[member].start};
    }
    double tension(const Ends& ends) const { return -along(model, member, ends.onRight); }

    const int member;
};

class Web : public Member {
public:
    using Member::Member;

private:
    bool countsUnderSafeLoad() const override { return false; }
    Measures measuresOf(const Ends& ends, const LoadPlace&) const override { return {tension(ends)}; }
    bool isOnPart(const LoadPlace&) const override { return false; }
    void note(std::size_t number, const Ends& ends, const Arrangement&) override {
        const double force = tension(ends);
        double& most = cases.WebAxialTable[truss.varying[number].designCase][member][ForceSense(force)];
        most = std::max(most, std::abs(force));
    }
};

// A chord member, cut free of its nodes.
class Panel : public Member {
public:
    using Member::Member;

protected:
    bool countsUnderSafeLoad() const override { return member <= model.lastMember(Chord::top); }
    Measures measuresOf(const Ends& ends, const LoadPlace& place) const override {
        std::vector<FactoredLoad> loads;
        addLoads(place, 1, loads);
        const FreePanel panel = under(ends, loads, 0);
        return {panel.atStart.axial, bendingAt(panel, panel.length / 2).largest, panel.atStart.shear};
    }
    bool isOnPart(const LoadPlace& place) const override {
        const auto [start, end] = model.MemberNodes[member];
        return chordOfMember(model, place.onChord.front().LoadMember) == chordOfMember(model, member) &&
               place.x >= model.NodeX[start] && place.x <= model.NodeX[end];
    }
    void note(std::size_t number, const Ends& ends, const Arrangement& arrangement) override {
        const FreePanel fixed = truss.fixedLoads[number].of(member);
        loads.assign(fixed.loads.begin(), fixed.loads.end());
        for (std::size_t load = 0; load < arrangement.size(); ++load) {
            if (arrangement[load])
                addLoads(*arrangement[load]->place, truss.varying[number].loads[load].factored, loads);
        }
        noteBending(number, under(ends, loads, fixed.ceiling));
    }

    virtual void noteBending(std::size_t number, const FreePanel& panel) {
        const int designCase = truss.varying[number].designCase;
        const PanelBending bending = bendingBetweenPins(panel);
        keepWorst(truss.checked[number].inPanel(member, bending.axialForce, bending.largest, bending.least),
                  cases.FurtherPanelActions[designCase][member]);
        if (member > model.lastMember(Chord::top)) return;
        double& shear = cases.MemberCaseResults[designCase][member].PanelShear;
        shear = std::max(shear, largestShear(panel, truss.context.properties.Series.ChordDepth));
    }

private:
    void addLoads(const LoadPlace& place, double factor, std::vector<FactoredLoad>& all) const {
        for (const MemberLoad& load : place.onChord) {
            if (load.LoadMember == member) all.push_back({&load, factor});
        }
    }
    FreePanel under(const Ends& ends, std::span<const FactoredLoad> all, double ceiling) const {
        const ForceAtEnd& start = ends.onRight;
        return {model.MemberLength[member],
                {tension(ends), across(model, member, start), start.moment},
                all,
                ceiling};
    }

    std::vector<FactoredLoad> loads;
};

// The end piece of a chord where it leaves the support that it overhangs alone. The chord counts as drilled
// all along the support, so that its bearing pin is checked for this place, too.
class OuterFace : public Panel {
public:
    OuterFace(VaryingTruss& truss, End end, double fromPin)
        : Panel(truss, EndMember(truss.context.model, Chord::top, end)),
          pin(model.SupportNodes[end].pin),
          place(end == End::left ? model.MemberLength[member] - fromPin : fromPin) {}

private:
    void noteBending(std::size_t number, const FreePanel& panel) override {
        const PanelBending bending = bendingAt(panel, place);
        keepWorst(truss.checked[number].atPin(pin, bending.axialForce, bending.largest),
                  cases.FurtherChordActions[truss.varying[number].designCase][pin]);
    }

    const int pin;
    const double place;
};

class Pin : public ArrangedPart {
public:
    Pin(VaryingTruss& truss, const PanelPoint& point)
        : ArrangedPart(truss, {point.node, point.node}), point(point) {}

private:
    bool countsUnderSafeLoad() const override { return isTopChord(truss.context.input, point.node); }
    Ends endsIn(const Table<EndForces>& forces) const override {
        return {forces[point.panels[End::left]].end, forces[point.panels[End::right]].start};
    }
    Measures measuresOf(const Ends& ends, const LoadPlace&) const override {
        const PanelPointResult result = resultAt(model, point, ends, 1);
        return {tensionAtHole(chordForces(model, point, ends)), result.ChordMoment, result.ShearSum,
                result.ForceDifference};
    }
    // Which of the two panels counts at the hole may change with any step of a roaming load. The concentrated
    // load of a floor comes without live load, and does most beside the pin.
    bool isOnPart(const LoadPlace& place) const override {
        if (place.onChord.front().LoadShape == Shape::point && place.countsFromAfar) return true;
        return place.x >= model.NodeX[model.MemberNodes[point.panels[End::left]].start] &&
               place.x <= model.NodeX[model.MemberNodes[point.panels[End::right]].end];
    }
    void note(std::size_t number, const Ends& ends, const Arrangement& arrangement) override {
        const int designCase = truss.varying[number].designCase;
        const PanelPointResult result = resultAt(model, point, ends, 1);
        truss.checked[number].forEachAtPin(point.node, result, [&](const ChordActions& actions) {
            keepWorst(actions, cases.FurtherChordActions[designCase][point.node]);
        });
        if (designCase == cases.SafeLoadCheckCase) return;
        double onPin = cases.PanelPointResults[designCase][point.node].PointLoadTransverse;
        for (const Choice* choice : arrangement) {
            for (std::size_t load = 0; choice && load < choice->place->onChord.size(); ++load)
                onPin += transverseOnPin(choice->place->onChord[load]);
        }
        keepWorst({result.ForceDifference, onPin + result.ShearSum},
                  cases.FurtherPinActions[designCase][point.node]);
    }

    double transverseOnPin(const MemberLoad& load) const {
        if (load.LoadShape != Shape::atNode) return 0;
        const auto [start, end] = model.MemberNodes[load.LoadMember];
        return (load.StartPos == 0 ? start : end) == point.node ? load.TransverseLoad : 0;
    }

    const PanelPoint& point;
};

}  // namespace

void widenDeflections(const LoadContext& context, const std::vector<VaryingCase>& varying,
                      AnalysedLayout& layout) {
    const TrussModel& model = context.model;
    for (const PanelPoint& point : panelPoints(context, layout.cases)) {
        const auto movedBy = [&](int analysisCase) {
            return layout.results.displacementOf(model, analysisCase, point.node, Freedom::y);
        };
        std::map<const void*, ByEnd<double>> known;  // the least and the most under 1 lb
        const auto reachOf = [&](const VaryingLoad& load) -> std::pair<double, double> {
            const auto [found, isNew] = known.try_emplace(load.places.get());
            auto& [least, most] = found->second.entries;
            if (!isNew) return std::minmax(load.unfactored * least, load.unfactored * most);
            for (const LoadPlace& place : *load.places) {
                // A load on a free end counts as a fixed one in a group of its own.
                if (!place.countsFromAfar || EndMemberNode(model, place.onChord.front().LoadMember)) continue;
                double sum = 0;
                for (const auto& [analysisCase, share] : place.cases) sum += share * movedBy(analysisCase);
                least = std::min(least, sum);
                most = std::max(most, sum);
            }
            return std::minmax(load.unfactored * least, load.unfactored * most);
        };
        for (const VaryingCase& each : varying) {
            const double composite =
                EffectiveStiffness(model, context.input, context.parameters, context.properties,
                                   layout.groupOf(each.designCase).LoadGroupOCSpacing);
            double lowest = each.deflections[point.node], highest = lowest;
            for (const VaryingLoad& load : each.loads) {
                if (!load.moves) continue;
                const auto [least, most] = reachOf(load);
                lowest += least / composite;
                highest += most / composite;
            }
            double& deflection = layout.cases.PanelPointResults[each.designCase][point.node].Deflection;
            for (const double reached : {lowest, highest}) {
                if (std::abs(reached) > std::abs(deflection)) deflection = reached;
            }
        }
    }
}

void addArrangements(const LoadContext& context, AnalysedLayout& layout) {
    if (!std::exchange(layout.AwaitsArrangements, false)) return;
    std::vector<VaryingCase> varying = std::exchange(layout.varying, {});
    // Most layouts of a search fail before this, so that the places of this load are analysed here.
    if (layout.cases.SafeLoadCheckCase) {
        addPlacesOfSafeLoad(context, layout.loadList, layout.loads);
        analyseFurtherCases(context.model, context.input, layout.loads, layout.results);
        std::ranges::move(safeLoadCases(context, layout), std::back_inserter(varying));
    }
    const TrussModel& model = context.model;
    LoadCaseTables& cases = layout.cases;
    resetRows(cases.DesignCaseCount(), cases.FurtherPanelActions, cases.FurtherChordActions,
              cases.FurtherPinActions);
    for (const VaryingCase& each : varying) {
        cases.FurtherPanelActions[each.designCase].resize(model.MemberCount);
        cases.FurtherChordActions[each.designCase].resize(model.NodeCount);
        cases.FurtherPinActions[each.designCase].resize(model.NodeCount);
    }

    VaryingTruss truss(context, varying, layout);
    for (int web = 1; web <= model.WebMemberCount; ++web) Web(truss, web).lookAtArrangements();
    for (int member = model.firstMember(Chord::top); member <= model.MemberCount; ++member) {
        if (EndMemberNode(model, member) || member == model.ScissorsApexMember) continue;
        Panel(truss, member).lookAtArrangements();
    }
    for (const PanelPoint& point : panelPoints(context, cases)) {
        if (cases.NodeKind[point.node] == PanelPointCheckKind::ordinary && !point.isTip)
            Pin(truss, point).lookAtArrangements();
    }
    for (const End end : bothEnds) {
        if (const std::optional<double> fromPin = overhungSupportFace(context, end))
            OuterFace(truss, end, *fromPin).lookAtArrangements();
    }
}

}  // namespace trelvapi
