// clsDesign: the reactions at the supports, and the bearing that they need.
#include <algorithm>
#include <array>

#include "StrengthCases.h"
#include "clsDesign.h"
#include "member/model/clsGeometry.h"

namespace selvara {

// An end support that an overhang of some length loads from its other side carries as one between spans.
bool clsDesign::checkReactions(const StrengthCases& cases) {
    clsProduct& product = candidate();
    const float spacing = product.Tributary(), weight = UniformWeight();
    const int supports = cases.Analysis.supportCount();
    std::array<double, 2> kept{};  // ratios at end supports, and at others
    // The longest bearing lengths of the reactions that were recorded, plain and with stiffeners.
    // End and other supports share them, though their ratios are kept apart.
    BearingLengths longest{};
    // A check of the basic load goes on from the ratios on record and leaves the bearings as they
    // are; other checks start both anew.
    if (cases.BasicLoad)
        kept = {product.PercentReactionControl(true), product.PercentReactionControl(false)};
    else
        product.ResetBearingControl();

    return cases.every(walkSupports, [&] {
        const SupportReaction found = cases.Analysis.Reaction(spacing, weight);
        const int support = found.SupportNumber;
        const auto reaction = static_cast<float>(found.Value / geometry->SlopeCorrection());
        if (reaction == 0) return true;

        const bool atOverhang =
            (support == 1 && LeftOverhangExists()) || (support == supports && RightOverhangExists());
        // An end support beside an overhang that counts is not exterior, so its ratio competes
        // with those of supports between spans.
        const bool exterior = found.EndSupport && !atOverhang;
        const int reinforceable = cases.BasicLoad ? 0 : reinforceableEnd(support);
        float loadNearby = 0;
        if (!product.ICrossSection()) {
            const auto position = static_cast<float>(cases.Analysis.Support(support));
            const float depth = product.DepthAtX();
            // Adds up the load within one depth on either side and turns its sign. A support at
            // 120 and a depth of 9.5 take in the stretch from 110.5 to 129.5. For an I-section the
            // value stays 0.
            loadNearby = -cases.Analysis.AccumulateLoad(cases.Analysis.LoadConditionIndex(), spacing,
                                                        position - depth, position + depth);
        }
        const LoadDuration duration = cases.duration(walkSupports);
        BearingLengths bearing{};
        const auto allowable = static_cast<float>(
            product.AllowableReaction({Vented, exterior, atOverhang}, reaction, duration.Factor, loadNearby,
                                      bearing, reinforceable != 0));
        const double ratio = StrengthRatio(reaction, allowable);
        // Leaves before anything is saved, as the candidate is then another product.
        if (advanceFrom(ratio, cases)) return false;
        if (ratio > 1 && reinforceable != 0) product.SaveReinforcedControl(reinforceable);

        // Recorded for each support that is reached here, whether or not its reaction governs.
        product.SaveBearingControl(bearing, support, exterior);

        // Of equal ratios the one that needs the longer bearing governs.
        double& before = kept[exterior ? 0 : 1];
        const auto& [plain, stiffened] = bearing;
        // A negative stiffened length governs whatever the ratio. A negative plain length, or one
        // that exceeds the longest so far, governs only if the ratio is not below the one kept.
        // With both ratios at 0.8, a bearing of 3.5 replaces one of 3.
        const bool needsMore =
            !cases.BasicLoad &&
            (stiffened < 0 ||
             (!isLarger(before, ratio) && (plain < 0 || plain > longest[0] || stiffened > longest[1])));
        // The first reaction of each kind is recorded however small it is, because its kept ratio
        // is still 0.
        if (before == 0 || isLarger(ratio, before) || needsMore) {
            product.SaveReactionControl(cases.entry(walkSupports, duration, reaction, allowable), exterior);
            before = ratio;
            // Each length grows by itself, so the two may come from different reactions.
            for (std::size_t i = 0; i < longest.size(); ++i) longest[i] = std::max(longest[i], bearing[i]);
        }
        return true;
    });
}

// Holds for I-sections alone, and only when the load is above what the product bears; an equal
// load needs no stiffeners.
bool clsDesign::RequireWebStiffeners(float location) const {
    return ICrossSection() &&
           analysis->factoredConcentratedLoad(Tributary(), placeOf(location)) > candidate().PointLoadWS();
}

std::string clsDesign::ReactionControl(int support) const {
    return analysis->LoadMaskName(ControlReactionLoadMask(support));
}

void clsDesign::Hanger(int end, std::shared_ptr<CHangerVAZ> request) {
    candidate().Hanger(end, std::move(request));
}

}  // namespace selvara
