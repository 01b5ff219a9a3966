// The roaming loads of the groups, added to the design cases at their worst.
#include "CompositeAction.h"
#include "LoadCaseSteps.h"
#include "RoamingLoad.h"
#include "truss/loads/LoadPlaces.h"
#include "truss/loads/MemberLoads.h"

namespace trelvapi {

namespace {

// Adds one roaming load after another to the results in `layout.cases`. The load is placed
// separately for forces, moments and deflections, so the sums are envelopes and need not belong to
// one place of the load.
class AnywhereLoads {
public:
    AnywhereLoads(const LoadContext& context, AnalysedLayout& layout)
        : context(context),
          layout(layout),
          statics(context, deflectionModulus(context.properties, layout.results)) {}

    // `entered` is the load before factoring, `factor` that of the design case. With 200 and 1.6
    // the actions and design reactions come from 320, but ServiceReactions take 200. A factor of 0
    // keeps the load out of those too.
    void AddLoadToDesignCase(int designCase, LoadRange range, double entered, double factor) {
        const double magnitude = factor * entered;
        const RoamingLoad load(context, statics, range, magnitude);
        addToPanelPoints(load, designCase);
        addToMembers(load, layout.cases.MemberCaseResults[designCase]);
        addSupportShares(designCase, range, magnitude);
        if (factor != 0) addEndShares(range, entered, layout.cases.ServiceReactions[designCase]);
    }

    // The most that the load can give to each end, put on one of its pins.
    void addEndShares(const LoadRange& range, double magnitude, SupportForces& reactions) const {
        for (End end : bothEnds)
            reactions[SupportSlotRange(context.index, end)[End::left]].vertical +=
                magnitude * endShare(range, end);
    }

private:
    double largestReaction(const LoadRange& range, End end) const {
        // The reaction changes evenly along the range, so its largest value is at one of the two
        // ends.
        return std::max(statics.UnitReaction(end, range.start), statics.UnitReaction(end, range.end));
    }

    // On a free end, which gives more, the load counts as a fixed one in a group of its own.
    double endShare(const LoadRange& range, End end) const {
        // Where a load beyond the support would give this end 1.25 of itself, it counts as 1.
        return std::min(largestReaction(range, end), 1.0);
    }

    // Each pin takes the most that the load can give it.
    void addSupportShares(int designCase, const LoadRange& range, double magnitude) {
        SupportForces& reactions = layout.cases.DesignReactions[designCase];
        for (End end : bothEnds) {
            const ByEnd<int> supports = SupportSlotRange(context.index, end);
            for (int support = supports[End::left]; support <= supports[End::right]; ++support) {
                const End side = support == supports[End::left] ? End::left : End::right;
                reactions[support].vertical += magnitude * SupportShare(range, end, side);
            }
            // Added once for the end and limited to 1. The shares of the pins are not limited, and
            // as each has its own worst place, their sum can exceed this.
            layout.cases.EndReactions[designCase][end] += magnitude * endShare(range, end);
        }
    }

    // The share of one pin. Of two pins, each carries what stands on its own side of the inner one.
    double SupportShare(LoadRange range, End end, End side) const {
        if (!context.index.DoublePinEnd[end]) return largestReaction(range, end);
        const SupportPins& pins = model.SupportNodes[end];
        const double pin = model.NodeX[side == End::left ? pins.pin : pins.secondPin.value_or(pins.pin)];
        // A load that can stand right on the pin gives it at least its whole weight.
        const double onPin = range.start <= pin && pin <= range.end ? 1 : 0;
        // Cuts the range at the support. With that at 30, a range of 10 to 100 leaves 10 to 30 for
        // the left pin and 30 to 100 for the right; one of 40 to 100 leaves the left pin nothing,
        // as its start is then past its end.
        if (side == End::left) range.end = std::min(range.end, statics.supportX(end));
        if (side == End::right) range.start = std::max(range.start, statics.supportX(end));
        return range.start > range.end ? 0 : std::max(onPin, largestReaction(range, end));
    }

    void addToPanelPoints(const RoamingLoad& load, int designCase) {
        const double composite =
            EffectiveStiffness(model, context.input, context.parameters, context.properties,
                               layout.groupOf(designCase).LoadGroupOCSpacing);
        for (int node = 1; node <= model.NodeCount; ++node) {
            if (layout.cases.NodeKind[node] != PanelPointCheckKind::ordinary) continue;
            PanelPointResult& result = layout.cases.PanelPointResults[designCase][node];
            if (!hasOverhang) {
                // The sum so far goes in, as it decides which place of the load makes it worse.
                result.ChordForce += load.PanelPointChordForce(node, result.ChordForce);
                result.ForceDifference += load.PanelPointForceDifference(node, result.ForceDifference);
            }
            result.Deflection += load.PanelPointDeflection(node, composite, result.Deflection);
            // Moment and shear come only from a load that can get to this panel point; the
            // deflection above counts wherever it stands.
            if (!load.LoadReachesPanelPoint(node)) continue;
            result.ChordMoment += load.PanelPointMoment(node);
            result.ShearSum += load.PanelPointShear(node);
        }
    }

    void addToMembers(const RoamingLoad& load, CaseRows<MemberCaseResult> results) const {
        for (int web = 1; web <= model.WebMemberCount && !hasOverhang; ++web)
            results[web].AxialForce += load.WebForce(web, results[web].AxialForce);
        for (int member = model.firstMember(Chord::top); member <= model.MemberCount; ++member) {
            if (!load.IsCheckedChordMember(member)) continue;
            MemberCaseResult& result = results[member];
            if (!hasOverhang) result.AxialForce += load.ChordMemberForce(member, result.AxialForce);
            if (!load.LoadReachesMember(member)) continue;
            // Positive and negative moments go into separate sums, so that loads of opposite
            // effect don't cancel.
            const double moment = load.ChordMemberMoment(member);
            (moment > 0 ? result.PanelMoment : result.LeastPanelMoment) += moment;
            if (moment == 0) continue;
            // Only a moment other than 0 takes these away; a load that doesn't bend the panel
            // leaves them.
            result.InteriorChordFlag = false;
            result.PanelUniformLoad = 0;
        }
    }

    const LoadContext& context;
    const TrussModel& model = context.model;
    AnalysedLayout& layout;
    // Reads `layout.results` as it is built, so the analysis must be finished by then.
    const SpanStatics statics;

    // Beside the support of an overhang, only the frame knows the forces.
    const bool hasOverhang = std::ranges::count(context.index.OverhangingEnd, true) > 0;
};

double factorOf(const std::vector<CaseMultiplier>& multipliers, int analysisCase) {
    // A load that the design case leaves out has no multiplier, and counts as 0.
    const auto found = std::ranges::find(multipliers, analysisCase, &CaseMultiplier::analysisCase);
    return found == multipliers.end() ? 0 : found->factored;
}

}  // namespace

// The analysis cases keep the order of the loads, which counts: each stands where it worsens those before.
void AddAnywhereLoads(const LoadContext& context, const CaseMultipliers& multipliers,
                      AnalysedLayout& layout) {
    const auto roams = [](const AnalysisCase& analysed) { return analysed.Link.has_value(); };
    if (std::ranges::none_of(layout.loads.AnalysisCases, roams)) return;
    AnywhereLoads anywhere(context, layout);
    for (int analysisCase = 1; analysisCase <= layout.loads.AnalysisCaseCount(); ++analysisCase) {
        const AnalysisCase& analysed = layout.loads.AnalysisCases[analysisCase];
        // Empty for a case that does not roam. A part is taken to come with a Link, which is read
        // below without a test.
        const std::optional<RoamingPart> load = roamingPartOf(context, layout.loadList, analysed);
        if (!load) continue;

        // Added once, unfactored, to the analysis case itself. As the sums here grow in place, a
        // second run over the same layout would count the loads twice.
        if (analysed.Link->Part == LoadPart::dead)
            anywhere.addEndShares(load->range, load->magnitude, layout.results.Reaction[analysisCase]);
        for (int designCase = 1; designCase <= layout.cases.DesignCaseCount(); ++designCase) {
            if (layout.cases.DesignCases[designCase].GroupPosition != analysed.CaseGroup) continue;
            anywhere.AddLoadToDesignCase(designCase, load->range, load->magnitude,
                                         factorOf(multipliers[designCase], analysisCase));
        }
    }
}

}  // namespace trelvapi
