/*
 * Rates the downward reaction at the bearing pins as a percentage of what clip and support carry.
 * Rows are added from the left end to the right, and a row's number is also the support's number
 * in the analysed reactions, so the order must not change. A row keeps its highest percentage over
 * the design cases, because the allowable reaction depends on the duration too.
 */
#include "DesignReactions.h"

#include <algorithm>

#include "Ratios.h"
#include "truss/records/InputQuestions.h"

namespace trelvapi {

namespace {

constexpr double leastForce = 1;          // lb; a smaller reaction or capacity counts as none
constexpr double extensionAllowance = 5;  // lb for each inch of spacing

// The load on the chord beyond the support goes straight into bearing blocks.
double ReinforcementExtensionLoad(const CheckContext& context, End end) {
    const AreaLoads& loads = context.parameters.BaseLoads;
    const double areaLoad = loads.TCDeadLoad + loads.TCLiveLoad + loads.TCPartLoad;
    // For 50 lb/ft2, which is 0.3472 lb/in2, an adjustment of -0.25 in and a spacing of 24 in,
    // this gives (-0.087 + 5) * 24 = 117.9 lb.
    return (areaLoad * context.input[end].TopChordAdjustment + extensionAllowance) *
           context.input.ApplicationOCSpacing;
}

double reinforcedReaction(const CheckContext& context, End end, double duration) {
    const SupportProperties& support = context.properties.Supports[end];
    double wood = support.ReinforcementWoodForce * duration;
    double steel = support.ReinforcementSteelForce;
    if (context.job.project.DesignMethodologyID == DesignMethod::limitStates) {
        wood *= context.properties.DesignMethodology.SoftConversionFactorForWood;
        steel *= context.properties.DesignMethodology.SoftConversionFactorForSteel;
    }
    // The extension's load is added after the weaker material is found, so neither duration nor
    // conversion factors change it.
    return std::min(wood, steel) +
           (context.input[end].hasAddedWood() ? ReinforcementExtensionLoad(context, end) : 0);
}

// Adds the row of the next bearing pin.
void addBearingPin(const CheckContext& context, MemberDesignTables& tables, End end, bool outerPin) {
    const int support = tables.DesignReactionPercent.size() + 1;
    const auto percentIn = [&](int designCase) {
        const double reaction = finiteValue(context.cases.DesignReactions[designCase][support].vertical);
        // Uplift ends here as well, being negative. Testing the reaction first means that a
        // support without capacity gets largestPercent only if something bears on it.
        if (reaction < leastForce) return 0.0;
        const double allowable =
            finiteValue(AllowableReaction(context, end, outerPin, designCase, ReactionKind::downward));
        return allowable < leastForce ? largestPercent : std::min(reaction / allowable * 100, largestPercent);
    };
    double percent = 0;
    for (int designCase = 1; designCase <= context.cases.DesignCaseCount(); ++designCase)
        percent = std::max(percent, percentIn(designCase));
    tables.DesignReactionPercent.add(percent);
}

}  // namespace

void ComputeDesignReactions(const CheckContext& context, MemberDesignTables& tables) {
    resetRows(0, tables.DesignReactionPercent);
    const ByEnd<SupportPins>& pins = context.model.SupportNodes;
    addBearingPin(context, tables, End::left, true);
    if (pins[End::left].secondPin) addBearingPin(context, tables, End::left, false);
    // With two pins at the right the inner one comes first, so it is the outer one only when it
    // stands alone.
    addBearingPin(context, tables, End::right, !pins[End::right].secondPin);
    if (pins[End::right].secondPin) addBearingPin(context, tables, End::right, true);
}

double AllowableReaction(const CheckContext& context, End end, bool outerPin, int designCase,
                         ReactionKind kind) {
    const bool lifts = kind == ReactionKind::uplift;
    const double duration =
        bIsClipEndConfiguration(context.input, end) ? 1 : context.cases.uncappedDurationFactor(designCase);
    // Blocks only push up, so uplift goes on to the clip's own capacity.
    if (context.input[end].isOnMasonryOrBlocks() && !lifts) return reinforcedReaction(context, end, duration);

    const ClipCapacities& capacities = context.bearings.ClipCapacity[end];
    const ReactionCapacity& clip = lifts ? capacities.Uplift : capacities.Downward;
    const double inboard = context.bearings.InboardClipCapacity[end];
    // On steel the duration plays no part.
    if (context.input[end].IsSupportSteel) return outerPin ? clip.Maximum : std::min(inboard, clip.Maximum);
    const double onWood = outerPin || lifts ? clip.AtFullDuration : inboard;
    // At 3000 lb and a maximum of 3990, a duration of 1.25 gives 3750, but 1.5 gives 3990 instead
    // of 4500.
    return std::min(duration * onWood, clip.Maximum);
}

}  // namespace trelvapi
