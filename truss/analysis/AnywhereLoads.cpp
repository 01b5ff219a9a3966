// The roaming loads of the groups, added to the design cases at their worst.
#include "CompositeAction.h"
#include "LoadCaseSteps.h"
#include "MemberLoads.h"
#include "RoamingLoad.h"

namespace trelvapi {

namespace {

LoadRange rangeOf(const LoadContext& context, const TrussGroupLoad& load) {
    const bool startsAtNodeTwo =
        load.LoadingChordID != LoadedChord::both && chordOf(load) != context.index.BearingChord[End::left];
    const double origin = startsAtNodeTwo ? context.model.NodeX[2] : 0;
    return {load.LoadingChordID, origin + load.LoadStartLocation, origin + load.LoadEndLocation};
}

class AnywhereLoads {
public:
    AnywhereLoads(const LoadContext& context, AnalysedLayout& layout)
        : context(context),
          layout(layout),
          statics(context, deflectionModulus(context.properties, layout.results)) {}

    void AddLoadToDesignCase(int designCase, LoadRange range, double entered, double factor) {
        const double magnitude = factor * entered;
        const RoamingLoad load(context, statics, range, magnitude);
        addToPanelPoints(load, designCase);
        addToMembers(load, layout.cases.MemberCaseResults[designCase]);
        addSupportShares(range, magnitude, layout.cases.DesignReactions[designCase]);
        if (factor != 0) addSupportShares(range, entered, layout.cases.ServiceReactions[designCase]);
    }

    // Each support takes the most that the load can give it.
    void addSupportShares(LoadRange range, double magnitude, SupportForces& reactions) const {
        for (End end : bothEnds) {
            const ByEnd<int> supports = SupportSlotRange(context.index, end);
            reactions[supports[End::left]].vertical += magnitude * SupportShare(range, end, End::left);
            if (context.index.DoublePinEnd[end])
                reactions[supports[End::right]].vertical += magnitude * SupportShare(range, end, End::right);
        }
    }

private:
    // Of two pins, each carries what stands on its own side of the inner one.
    double SupportShare(LoadRange range, End end, End side) const {
        const SupportPins& pins = model.SupportNodes[end];
        const double pin = model.NodeX[side == End::left ? pins.pin : pins.secondPin.value_or(pins.pin)];
        const double onPin = range.start <= pin && pin <= range.end ? 1 : 0;
        if (context.index.DoublePinEnd[end]) {
            if (side == End::left) range.end = std::min(range.end, statics.supportX(end));
            if (side == End::right) range.start = std::max(range.start, statics.supportX(end));
        }
        if (range.start > range.end) return 0;
        return std::max(
            {onPin, statics.UnitReaction(end, range.start), statics.UnitReaction(end, range.end)});
    }

    void addToPanelPoints(const RoamingLoad& load, int designCase) {
        const double composite =
            EffectiveStiffness(model, context.input, context.parameters, context.properties,
                               layout.groupOf(designCase).LoadGroupOCSpacing);
        for (int node = 1; node <= model.NodeCount; ++node) {
            if (layout.cases.NodeKind[node] != PanelPointCheckKind::ordinary) continue;
            PanelPointResult& result = layout.cases.PanelPointResults[designCase][node];
            result.ChordForce += load.PanelPointChordForce(node, result.ChordForce);
            result.ForceDifference += load.PanelPointForceDifference(node, result.ForceDifference);
            result.Deflection += load.PanelPointDeflection(node, composite, result.Deflection);
            if (!load.LoadReachesPanelPoint(node)) continue;
            result.ChordMoment += load.PanelPointMoment(node);
            result.ShearSum += load.PanelPointShear(node);
            result.CeilingFlag = false;
        }
    }

    void addToMembers(const RoamingLoad& load, Table<MemberCaseResult>& results) const {
        for (int web = 1; web <= model.WebMemberCount; ++web)
            results[web].AxialForce += load.WebForce(web, results[web].AxialForce);
        for (int member = model.firstMember(Chord::top); member <= model.MemberCount; ++member) {
            if (!load.IsCheckedChordMember(member)) continue;
            MemberCaseResult& result = results[member];
            result.AxialForce += load.ChordMemberForce(member, result.AxialForce);
            if (!load.LoadReachesMember(member)) continue;
            result.PanelMoment += load.ChordMemberMoment(member);
            result.CeilingFlag = false;
        }
    }

    const LoadContext& context;
    const TrussModel& model = context.model;
    AnalysedLayout& layout;
    const SpanStatics statics;
};

double factorOf(const std::vector<CaseMultiplier>& multipliers, int analysisCase) {
    const auto found = std::ranges::find(multipliers, analysisCase, &CaseMultiplier::analysisCase);
    return found == multipliers.end() ? 0 : found->factored;
}

}  // namespace

// The analysis cases keep the order of the loads, which counts: each stands where it worsens those before.
void AddAnywhereLoads(const LoadContext& context, const CaseMultipliers& multipliers,
                      AnalysedLayout& layout) {
    AnywhereLoads anywhere(context, layout);
    for (int analysisCase = 1; analysisCase <= layout.loads.AnalysisCaseCount(); ++analysisCase) {
        const AnalysisCase& analysed = layout.loads.AnalysisCases[analysisCase];
        if (!analysed.Link) continue;
        const TrussGroupLoad& load = layout.loadList.Groups[analysed.CaseGroup].Loads[analysed.Link->Load];
        const LoadRange range = rangeOf(context, load);
        const bool dead = analysed.Link->Part == LoadPart::dead;
        const double entered = dead ? load.StartDeadLoad : load.StartLiveLoad;

        if (dead) anywhere.addSupportShares(range, entered, layout.results.Reaction[analysisCase]);
        for (int designCase = 1; designCase <= layout.cases.DesignCaseCount(); ++designCase) {
            const DesignCase& row = layout.cases.DesignCases[designCase];
            if (row.GroupPosition != analysed.CaseGroup || row.PatternNumber > Pattern::full) continue;
            anywhere.AddLoadToDesignCase(designCase, range, entered,
                                         factorOf(multipliers[designCase], analysisCase));
        }
    }
}

}  // namespace trelvapi
