/*
 * Appends one design case for a concentrated load on the top chord and fills its member and pin
 * results. The dead load part comes from unit cases that the analysis has already solved, so the
 * loads and results of the layout must be in place before the call. The concentrated load itself
 * is added by simple beam statics, placed afresh on each pin or panel, so the rows of this case
 * are an envelope and not one state of equilibrium. The new row is added to each case table first,
 * and the walk along the chord then writes into it.
 */
#include "SafeLoadCheck.h"

#include <algorithm>
#include <cmath>

#include "PanelPoints.h"
#include "truss/geometry/MeshQuestions.h"
#include "truss/loads/LoadGroups.h"
#include "truss/loads/LoadPlaces.h"
#include "truss/records/ModelQuestions.h"

namespace trelvapi {

namespace {

constexpr int liveLoadReferenceNumber = 2;

// A top chord member under the dead load.
struct DeadForces {
    double axial = 0;
    ByEnd<double> moments;
};

// The top chord under the dead load, with the safe load on each pin or panel in turn.
class SafeLoad {
public:
    SafeLoad(const LoadContext& context, const AnalysedLayout& layout)
        : context(context), model(context.model), layout(layout) {}

    // The result at the start of a member.
    PanelPointResult atPin(int member) const {
        // Both forces have the load on this same pin: `member - 1` is the panel to its left and
        // `member` the one to its right. This relies on top chord members being numbered from left
        // to right without a gap.
        const double before = axialForce(member - 1, member), after = axialForce(member, member);
        PanelPointResult result;
        // With tension on either side the force of larger size counts and keeps its sign: 100 and
        // -300 give -300. With no tension the one nearer to 0 counts: -500 and -800 give -500.
        if (before > 0 || after > 0) {
            result.ChordForce = std::abs(before) > std::abs(after) ? before : after;
        } else {
            result.ChordForce = std::max(before, after);
        }
        // A pin in tension or at 0 keeps the default here. For one in compression a negative
        // result is raised to 0.
        if (result.ChordForce < 0) result.TensionBeside = std::max(tensionAtHole({before, after}), 0.0);
        // PL/8 is the moment at a fixed end under a load at the middle of the panel. The longer
        // neighbour gives the larger one: a load of 200 beside panels of 20 and 24 takes 200 * 24
        // / 8 = 600 from the dead moment.
        const double longerPanel =
            std::max(horizontalLength(model, member - 1), horizontalLength(model, member));
        result.ChordMoment = deadForces(member).moments[End::left] - momentLoad * longerPanel / 8;
        return result;
    }

    // The axial force is the mean of those with the load on either pin of the panel. The second
    // needs `member + 1` to be a chord member that starts at this one's end, so the caller must
    // not ask for the last panel.
    MemberCaseResult inPanel(int member) const {
        const double length = horizontalLength(model, member);
        const ByEnd<double> ends = deadForces(member).moments;
        MemberCaseResult result;
        result.AxialForce = (axialForce(member, member) + axialForce(member, member + 1)) / 2;
        // The dead load gives the moment of a simple span, which the mean of the two end moments
        // then shifts. The concentrated load gives PL/8, the middle moment of a panel with fixed
        // ends, so it needs no such shift.
        result.PanelMoment = result.LeastPanelMoment = topDeadLoad * length * model.MemberLength[member] / 8 +
                                                       momentLoad * length / 8 +
                                                       (ends[End::left] + ends[End::right]) / 2;
        return result;
    }

private:
    // The forces from the unit load on the top chord and the couples that its reactions cause. The ceiling
    // adds to the force, but does not bend this chord.
    DeadForces deadForces(int member) const {
        // The search starts at the unit case and takes, besides it, just the later cases that are
        // the couple of a support.
        const int unitCase = layout.loads.FirstCaseOfType(AnalysisType::unitTopChord);
        DeadForces sum;
        for (int analysed = unitCase; analysed <= layout.loads.AnalysisCaseCount(); ++analysed) {
            const std::optional<int> support = layout.loads.AnalysisCases[analysed].coupleSupport();
            if (analysed != unitCase && !support) continue;
            // A couple case is solved for a unit reaction, so it is scaled by the reaction that
            // the unit load causes there. With a reaction of 120 and a dead factor of 0.9 its
            // share is 108, while that of the unit case is 0.9.
            const double share = factors.ConcentratedLoadDeadFactor *
                                 (support ? layout.results.Reaction[unitCase][*support].vertical : 1);
            const EndForces ends = layout.results.EndForce[analysed][member];
            sum.axial += share * wholeDeadLoad * layout.results.AxialForce[analysed][member];
            sum.moments[End::left] += share * topDeadLoad * ends.start.moment;
            sum.moments[End::right] += share * topDeadLoad * ends.end.moment;
        }
        return sum;
    }

    // The force of a member, with the load on the start of `loaded`.
    double axialForce(int member, int loaded) const {
        // A unit load at x bends a simple span by toLeft * toRight / span, and dividing by the
        // depth gives the chord force. At 60 from the left of a 240 span with a depth of 12 that
        // is 60 * 180 / (240 * 12) = 3.75.
        const double x = model.NodeX[model.MemberNodes[loaded].start];
        const double toLeft = x - model.NodeX[innerSupportNode(model, End::left)];
        const double toRight = model.NodeX[innerSupportNode(model, End::right)] - x;
        const double unitForce = toLeft * toRight / ((toLeft + toRight) * depth);
        // Compression is negative, so the load is subtracted. The slope is that of the loaded
        // member, also when the force is wanted in its neighbour.
        return deadForces(member).axial -
               axialLoad * (model.MemberSin[loaded] + model.MemberCos[loaded] * unitForce);
    }

    const LoadContext& context;
    const TrussModel& model;
    const AnalysedLayout& layout;

    // These initialisers use one another and `context`, so the order of declaration matters:
    // `factors` and `load` must come before the two factored loads, and `topDeadLoad` before
    // `wholeDeadLoad`.
    const DesignMethodologyProperties& factors = context.properties.DesignMethodology;
    const double load = safeLoadOnTruss(context);
    const double axialLoad = load * factors.ConcentratedLoadAxialFactor;
    const double momentLoad = load * factors.ConcentratedLoadMomentFactor;
    const double topDeadLoad = context.input.ApplicationOCSpacing * context.parameters.BaseLoads.TCDeadLoad;
    const double wholeDeadLoad =
        topDeadLoad + context.input.ApplicationOCSpacing * context.parameters.BaseLoads.BCDeadLoad;
    const double depth = EffectiveDepth(model, context.input, context.properties.Series);
};

// The pins between the supports get values, and the panels between those pins.
void SetSafeLoadMembers(const LoadContext& context, const SafeLoad& safeLoad,
                        CaseRows<MemberCaseResult> members, CaseRows<PanelPointResult> nodes) {
    // If no chord member is found at one of the supports, the rows keep the values they were added
    // with.
    const auto atSupport = [&](End end) {
        return FindMemberAtSupport(context.model, context.input, MemberGroup::chord, Chord::top, end);
    };
    const std::optional<int> first = atSupport(End::left), last = atSupport(End::right);
    if (!first || !last) return;
    // With members 20 and 24 at the supports, the pins at the starts of 21 to 24 get values, and
    // so do panels 21 to 23. Panel 24 is set to an empty result, since it has no next pin between
    // the supports.
    for (int member = *first + 1; member <= *last; ++member) {
        nodes[context.model.MemberNodes[member].start] = safeLoad.atPin(member);
        members[member] = member < *last ? safeLoad.inPanel(member) : MemberCaseResult{};
    }
}

}  // namespace

void AddSafeLoadCase(const LoadContext& context, AnalysedLayout& layout) {
    if (!SafeLoadCaseApplies(context.input, context.job.chords, context.parameters)) return;

    LoadCaseTables& cases = layout.cases;
    // The group comes first because the design case stores its number.
    const int group = AddSafeLoadGroup(context, layout.loadList);
    cases.DesignCases.add({liveLoadReferenceNumber, 0, LoadClass::live, group, Pattern::full});
    // The count after the add is the number of the new case. Each table below must grow by one row
    // too, or this number would point past its end or at another case.
    cases.SafeLoadCheckCase = cases.DesignCaseCount();
    cases.CaseLoadFactors.add({});
    cases.CaseCombinationFactors.add({});
    cases.DesignReactions.add({});
    cases.EndReactions.add({});
    cases.ServiceReactions.add({});
    cases.MemberCaseResults.addCases(1, context.model.MemberCount, {.CeilingFlag = true});
    cases.PanelPointResults.addCases(1, context.model.NodeCount);
    SetSafeLoadMembers(context, SafeLoad(context, layout), cases.MemberCaseResults[*cases.SafeLoadCheckCase],
                       cases.PanelPointResults[*cases.SafeLoadCheckCase]);
}

}  // namespace trelvapi
