/*
 * Finds the forces in the parts of a truss when some loads may stand at many places or be absent,
 * and widens the tables of the design cases by them. addArrangements makes a short-lived Web,
 * Panel, Pin or OuterFace for each part that it looks at. begin points such a part to its rows in
 * the tables and note adds the effect of one arrangement to them, so begin has to come first.
 * Through Worst, chords and pins keep combinations of forces that act together, while web forces
 * and panel shears keep just their largest. widenDeflections works apart from this, on
 * displacements alone.
 */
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

// What counts of a chord's actions. This strain and the next are compared without branches, which the
// processor could not foresee.
struct ChordStrain {
    explicit ChordStrain(const ChordActions& actions)
        : sense(ForceSense(actions.force)),
          force(std::abs(actions.force)),
          bending(actions.bending),
          boosted(actions.boosted) {}

    // Equal actions exceed each other, too, so a repeated one is not kept twice. With equal
    // boosted values, a pull of 1000 with bending 500 exceeds a pull of 900 with 500, but not one
    // of 900 with 600, so that those two are both kept.
    bool exceeds(const ChordStrain& other) const {
        return (sense == other.sense) & (force >= other.force) & (bending >= other.bending) &
               (boosted >= other.boosted);
    }

    Sense sense;
    double force, bending, boosted;
};

// By Hankinson's formula a pin uses the wood by A^2/R along the grain and by B^2/R across it, where R is the
// resultant of A and B. All are squared here.
struct PinStrain {
    explicit PinStrain(const PinActions& actions) : isForward(actions.alongGrain > 0) {
        const double a = actions.alongGrain * actions.alongGrain;
        const double b = actions.acrossGrain * actions.acrossGrain;
        // With A = 3 and B = 4, a is 9 and b is 16, which gives along = 81, across = 256 and
        // resultant = 25. The use along the grain is 9/5 = 1.8, and its square 3.24 is 81/25.
        along = a * a;
        across = b * b;
        resultant = a + b;
    }

    bool exceeds(const PinStrain& other) const {
        // The quotients along / resultant and across / resultant are compared by multiplying
        // crosswise, which spares the divisions. Forces of opposite direction along the grain do
        // not replace each other.
        return (isForward == other.isForward) & (along * other.resultant >= other.along * resultant) &
               (across * other.resultant >= other.across * resultant);
    }

    bool isForward;
    double along, across, resultant;
};

// Keeps those actions in a row of the further ones that no others exceed.
template <class Actions, class Strain>
class Worst {
public:
    // The row may already hold actions, as when an OuterFace goes on with the row of a Pin. Their
    // strains are worked out again so that newcomers are compared with them, too. The row must
    // stay where it is while actions are added, since only its address is kept.
    void beginWith(std::vector<Actions>& row) {
        kept = &row;
        strains.clear();
        for (const Actions& actions : row) strains.emplace_back(actions);
    }

    // A newcomer is dropped if a kept one exceeds it. Otherwise it drives out those that it
    // exceeds itself and joins the row.
    void add(const Actions& actions) {
        const Strain strain(actions);
        // What exceeded the last ones mostly exceeds the next, too.
        if (strongest < strains.size() && strains[strongest].exceeds(strain)) return;
        const auto found =
            std::ranges::find_if(strains, [&](const Strain& other) { return other.exceeds(strain); });
        // If nothing exceeds the newcomer, this is the old size, which is just the index that the
        // newcomer gets if none is erased: with three kept, it becomes the fourth at index 3. If
        // some are erased, the index lies past the end, and the check of the size above skips the
        // shortcut next time.
        strongest = static_cast<std::size_t>(found - strains.begin());
        if (found != strains.end()) return;

        // Going backward, an erasure shifts only entries that were already looked at. The index is
        // signed so that the loop can end below 0.
        for (auto each = std::ssize(strains) - 1; each >= 0; --each) {
            if (!strain.exceeds(strains[static_cast<std::size_t>(each)])) continue;
            strains.erase(strains.begin() + each);
            // Both vectors change together, as an index has to mean the same actions in each.
            kept->erase(kept->begin() + each);
        }
        kept->push_back(actions);
        strains.push_back(strain);
    }

private:
    std::vector<Actions>* kept = nullptr;
    std::vector<Strain> strains;  // of those that are kept
    // beginWith does not reset this. An index left from another row merely picks a different one
    // to try first.
    std::size_t strongest = 0;
};
using WorstInChord = Worst<ChordActions, ChordStrain>;

class Member : public ArrangedPart {
public:
    Member(VaryingTruss& truss, int member)
        : ArrangedPart(truss, truss.context.model.MemberNodes[member], {}, member), member(member) {}

protected:
    // The sign is turned because tension is positive in the tables.
    double tension(const Ends& ends) const { return -direction.along(ends.onRight); }

    const int member;
    // Has to be declared after member, which its initializer reads.
    const Direction direction = directionOf(model, member);
};

// A web has a single measure, its axial force. No loads stand on it, so it needs nothing but the
// forces at its ends.
class Web : public Member {
public:
    using Member::Member;

private:
    bool countsUnderSafeLoad() const override { return false; }
    Measures measuresOf(const Choice& choice) override { return {tension(choice.effect.ends)}; }
    bool carries(const MemberLoad&) const override { return false; }
    bool isOnPart(const LoadPlace&) const override { return false; }
    void begin(std::size_t number) override {
        // This entry already holds the forces of the case itself, and note raises it in place.
        largest = &cases.WebAxialTable[truss.varying[number].designCase][member];
    }
    void note(const Ends& ends, const Arrangement&) override {
        const double force = tension(ends);
        double& most = (*largest)[ForceSense(force)];
        // The senses are kept apart: if the entry holds 800 in tension and 0 in compression, an
        // arrangement with a force of -300 leaves 800 and makes the other 300.
        most = std::max(most, std::abs(force));
    }

    BySense<double>* largest = nullptr;
};

// A chord member, cut free of its nodes.
class Panel : public Member {
public:
    using Member::Member;

protected:
    // The safe load case has forces in the top chord only, and the members of the bottom chord are
    // numbered after it.
    bool countsUnderSafeLoad() const override { return member <= model.lastMember(Chord::top); }
    Measures measuresOf(const Choice& choice) override {
        loads.clear();
        // Here the loads count with a factor of 1 and without the ceiling, while note takes them
        // as factored and adds the ceiling.
        for (const MemberLoad* load : choice.loadsOnPart) loads.push_back({load, 1});
        const FreePanel panel = under(choice.effect.ends, 0);
        const ByEnd<double> shear = shearAtEnds(panel, truss.context.properties.Series.ChordDepth);
        return {panel.atStart.axial, bendingAt(panel, panel.length / 2).largest, shear[End::left],
                shear[End::right]};
    }
    bool carries(const MemberLoad& load) const override { return load.LoadMember == member; }
    bool isOnPart(const LoadPlace& place) const override {
        const auto [start, end] = model.MemberNodes[member];
        // The chords are compared first, since x alone would also match a panel of the other
        // chord. Both ends belong to the panel, so a place right at a node counts for the panels
        // on either side.
        return chordOfMember(model, place.onChord.front().LoadMember) == chordOfMember(model, member) &&
               place.x >= model.NodeX[start] && place.x <= model.NodeX[end];
    }
    void begin(std::size_t number) override {
        varying = &truss.varying[number];
        // The fixed loads and the ceiling are the same in each arrangement of a case, so they are
        // fetched once here.
        fixed = truss.fixedLoads[number].of(member, {});
        beginBending(truss.checked[number], varying->designCase);
    }
    void note(const Ends& ends, const Arrangement& arrangement) override {
        // Starts over from the fixed loads, or those of the previous arrangement would still be in
        // the list.
        loads.assign(fixed.loads.begin(), fixed.loads.end());
        // An arrangement has one entry for each varying load, in the order of varying->loads, and
        // null means that the load is absent. If the second of three is null, the factors of the
        // first and third are used.
        for (std::size_t load = 0; load < arrangement.size(); ++load) {
            if (!arrangement[load]) continue;
            for (const MemberLoad* each : arrangement[load]->loadsOnPart)
                loads.push_back({each, varying->loads[load].factored});
        }
        noteBending(under(ends, fixed.ceiling));
    }

    // Chooses the row that the bending goes to. OuterFace overrides this and noteBending together,
    // as each relies on what the other sets.
    virtual void beginBending(const CheckedForces& forces, int designCase) {
        checked = forces.panel(member);
        worst.beginWith(cases.FurtherPanelActions[designCase][member]);
        largestShearSoFar = &cases.MemberCaseResults[designCase][member].PanelShear;
    }
    virtual void noteBending(const FreePanel& panel) {
        const PanelBending bending = bendingBetweenPins(panel);
        worst.add(checked.under(bending.axialForce, bending.largest, bending.least));
        // PanelShear is kept for the top chord only.
        if (member > model.lastMember(Chord::top)) return;
        *largestShearSoFar =
            std::max(*largestShearSoFar, largestShear(panel, truss.context.properties.Series.ChordDepth));
    }

    WorstInChord worst;

private:
    // Takes the loads from the member of that name, so the caller has to fill it first. The forces
    // and the moment are those at the start of the panel.
    FreePanel under(const Ends& ends, double ceiling) const {
        return {model.MemberLength[member],
                {tension(ends), direction.across(ends.onRight), ends.onRight.moment},
                loads,
                ceiling};
    }

    const VaryingCase* varying = nullptr;
    FreePanel fixed;
    CheckedPanel checked;
    double* largestShearSoFar = nullptr;
    std::vector<FactoredLoad> loads;
};

// The end piece of a chord where it leaves the support that it overhangs alone. The chord counts as drilled
// all along the support, so that its bearing pin is checked for this place, too.
class OuterFace : public Panel {
public:
    // The place is measured from the left node of the end member. At the left end the pin is the
    // right node, so with a member of 20 in and a face 2 in from the pin it is 18; at the right
    // end the pin is the left node, and it is 2.
    OuterFace(VaryingTruss& truss, End end, double fromPin)
        : Panel(truss, EndMember(truss.context.model, Chord::top, end)),
          pin(model.SupportNodes[end].pin),
          place(end == End::left ? model.MemberLength[member] - fromPin : fromPin) {}

private:
    // The actions go to the row of the pin, not of the panel, and join what Pin has found there.
    void beginBending(const CheckedForces& forces, int designCase) override {
        checked = forces.pin(pin);
        worst.beginWith(cases.FurtherChordActions[designCase][pin]);
    }
    // Looks at the bending in one place instead of the whole panel, and leaves out the shear, for
    // which beginBending here sets no target.
    void noteBending(const FreePanel& panel) override {
        const PanelBending bending = bendingAt(panel, place);
        worst.add(checked.under(bending.axialForce, bending.largest));
    }

    const int pin;
    const double place;
    // Hides the one of Panel, which has another type and stays unused here.
    CheckedPin checked;
};

class Pin : public ArrangedPart {
public:
    // Both nodes are the same one, as the part is just the pin with the panels on its two sides.
    Pin(VaryingTruss& truss, const PanelPoint& point)
        : ArrangedPart(truss, {point.node, point.node}, point.panels[End::left], point.panels[End::right]),
          point(point) {}

private:
    bool countsUnderSafeLoad() const override { return isTopChord(truss.context.input, point.node); }
    Measures measuresOf(const Choice& choice) override {
        const PanelPointResult result = point.resultUnder(choice.effect.ends);
        return {tensionAtHole(point.chordForces(choice.effect.ends)), result.ChordMoment, result.ShearSum,
                result.ForceDifference};
    }
    bool carries(const MemberLoad& load) const override {
        if (load.LoadShape != Shape::atNode) return false;
        // The load may be listed with the member on either side of the pin, so its node is worked
        // out: a StartPos of 0 means the start of its member, and anything else the end.
        const auto [start, end] = model.MemberNodes[load.LoadMember];
        return (load.StartPos == 0 ? start : end) == point.node;
    }
    // Which of the two panels counts at the hole may change with any step of a roaming load. The concentrated
    // load of a floor comes without live load, and does most beside the pin.
    bool isOnPart(const LoadPlace& place) const override {
        if (place.onChord.front().LoadShape == Shape::point && place.countsFromAfar) return true;
        return place.x >= model.NodeX[model.MemberNodes[point.panels[End::left]].start] &&
               place.x <= model.NodeX[model.MemberNodes[point.panels[End::right]].end];
    }
    void begin(std::size_t number) override {
        const int designCase = truss.varying[number].designCase;
        checked = truss.checked[number].pin(point.node);
        worstInChord.beginWith(cases.FurtherChordActions[designCase][point.node]);
        worstOfPin.beginWith(cases.FurtherPinActions[designCase][point.node]);
        // Without a safe load case the optional is empty and equals no case number.
        isUnderSafeLoad = designCase == cases.SafeLoadCheckCase;
        fixedOnPin = cases.PanelPointResults[designCase][point.node].PointLoadTransverse;
    }
    void note(const Ends& ends, const Arrangement& arrangement) override {
        const PanelPointResult result = point.resultUnder(ends);
        checked.forEachForce(result, [&](const ChordActions& actions) { worstInChord.add(actions); });
        // In the safe load case only the chord is looked at, and the row of pin actions stays
        // empty.
        if (isUnderSafeLoad) return;
        double onPin = fixedOnPin;
        for (const Choice* choice : arrangement) {
            if (!choice) continue;
            for (const MemberLoad* load : choice->loadsOnPart) onPin += load->TransverseLoad;
        }
        worstOfPin.add({result.ForceDifference, onPin + result.ShearSum});
    }

    const PanelPoint& point;
    CheckedPin checked;
    WorstInChord worstInChord;
    Worst<PinActions, PinStrain> worstOfPin;
    bool isUnderSafeLoad = false;
    double fixedOnPin = 0;
};

}  // namespace

void widenDeflections(const LoadContext& context, const std::vector<VaryingCase>& varying,
                      AnalysedLayout& layout) {
    const TrussModel& model = context.model;
    std::vector<std::pair<const VaryingCase*, double>> moving;  // with the help of the deck
    for (const VaryingCase& each : varying) {
        if (std::ranges::none_of(each.loads, &VaryingLoad::moves)) continue;
        // The help of the deck depends on the spacing of the case's load group, so it is found for
        // each case.
        moving.emplace_back(&each,
                            EffectiveStiffness(model, context.input, context.parameters, context.properties,
                                               layout.groupOf(each.designCase).LoadGroupOCSpacing));
    }
    if (moving.empty()) return;

    auto movedBy = Table<double>::withRows(layout.results.LoadCaseCount());
    // The displacements of one point in all analysis cases are read once, and then serve every
    // load and design case.
    for (const PanelPoint& point : panelPoints(context, layout.cases)) {
        for (int analysisCase = 1; analysisCase <= movedBy.last(); ++analysisCase)
            movedBy[analysisCase] =
                layout.results.displacementOf(model, analysisCase, point.node, Freedom::y);
        // Loads that share a list of places share its reach, so the key is the address of the
        // list. The map belongs to one point, as the displacements differ at the next.
        std::map<const void*, ByEnd<double>> known;  // the least and the most under 1 lb
        const auto reachOf = [&](const VaryingLoad& load) -> std::pair<double, double> {
            const auto [found, isNew] = known.try_emplace(load.places.get());
            // Both begin at 0, which stands for the load being absent. So least is never above 0
            // and most never below it.
            auto& [least, most] = found->second.entries;
            if (!isNew) return std::minmax(load.unfactored * least, load.unfactored * most);
            for (const LoadPlace& place : *load.places) {
                // A load on a free end counts as a fixed one in a group of its own.
                if (!place.countsFromAfar || EndMemberNode(model, place.onChord.front().LoadMember)) continue;
                double sum = 0;
                // A place is a mix of analysis cases: shares of 0.25 and 0.75 in cases that move
                // the point by -0.004 and -0.008 give -0.007.
                for (const auto& [analysisCase, share] : place.cases) sum += share * movedBy[analysisCase];
                least = std::min(least, sum);
                most = std::max(most, sum);
            }
            // A negative load swaps the two, so they are put in order again.
            return std::minmax(load.unfactored * least, load.unfactored * most);
        };
        for (const auto& [each, composite] : moving) {
            // The loads add up at their worst in each direction, wherever each has to stand for
            // it. From -0.10, a load that reaches -0.50 and 0.05 with a composite of 1.25 gives
            // -0.50 and -0.06.
            double lowest = each->deflections[point.node], highest = lowest;
            for (const VaryingLoad& load : each->loads) {
                if (!load.moves) continue;
                const auto [least, most] = reachOf(load);
                lowest += least / composite;
                highest += most / composite;
            }
            double& deflection = layout.cases.PanelPointResults[each->designCase][point.node].Deflection;
            // The one farther from 0 wins, with its sign, and only if it exceeds what the table
            // holds.
            for (const double reached : {lowest, highest}) {
                if (std::abs(reached) > std::abs(deflection)) deflection = reached;
            }
        }
    }
}

void addArrangements(const LoadContext& context, AnalysedLayout& layout) {
    // The flag is cleared at once, so that a second call for the same layout does nothing.
    if (!std::exchange(layout.AwaitsArrangements, false)) return;
    std::vector<VaryingCase> varying = std::exchange(layout.varying, {});
    // Most layouts of a search fail before this, so that the places of this load are analysed here.
    if (layout.cases.SafeLoadCheckCase) {
        // The order matters: the places first become loads, then these are analysed, and only then
        // are the cases made from the layout.
        addPlacesOfSafeLoad(context, layout.loadList, layout.loads);
        analyseFurtherCases(context.model, context.input, layout.loads, layout.results);
        std::ranges::move(safeLoadCases(context, layout), std::back_inserter(varying));
    }
    const TrussModel& model = context.model;
    LoadCaseTables& cases = layout.cases;
    resetRows(cases.DesignCaseCount(), cases.FurtherPanelActions, cases.FurtherChordActions,
              cases.FurtherPinActions);
    // Only cases with varying loads get rows; furtherActions returns an empty span for the others.
    // The rows get their size before any part is looked at, because the parts keep pointers into
    // them.
    for (const VaryingCase& each : varying) {
        cases.FurtherPanelActions[each.designCase].resize(model.MemberCount);
        cases.FurtherChordActions[each.designCase].resize(model.NodeCount);
        cases.FurtherPinActions[each.designCase].resize(model.NodeCount);
    }

    VaryingTruss truss(context, varying, layout);
    for (int web = 1; web <= model.WebMemberCount; ++web) Web(truss, web).lookAtArrangements();
    for (int member = model.firstMember(Chord::top); member <= model.MemberCount; ++member) {
        // End members and the apex member of a scissors truss are not looked at as panels.
        if (EndMemberNode(model, member) || member == model.ScissorsApexMember) continue;
        Panel(truss, member).lookAtArrangements();
    }
    for (const PanelPoint& point : panelPoints(context, cases)) {
        if (cases.NodeKind[point.node] == PanelPointCheckKind::ordinary && !point.isTip)
            Pin(truss, point).lookAtArrangements();
    }
    // An end without such a face gives no value and is skipped.
    for (const End end : bothEnds) {
        if (const std::optional<double> fromPin = overhungSupportFace(context, end))
            OuterFace(truss, end, *fromPin).lookAtArrangements();
    }
}

}  // namespace trelvapi
