// clsDesign: the shears along the member, and beside the holes in its web.
#include "StrengthCases.h"
#include "clsDesign.h"
#include "clsGeometry.h"
#include "clsHoles.h"

namespace selvara {

// Whether this end of a member lies between two parts of the structure. An overhang counts from a certain
// length on, and is not reduced itself.
bool clsDesign::isInteriorSupport(int side, int member) const {
    const int members = geometry->Count(countMembers), neighbour = side == 2 ? member + 1 : member - 1;
    const auto isLeftOverhang = [&](int number) { return number == 1 && geometry->OHLeft() > 0; };
    const auto isRightOverhang = [&](int number) { return number == members && geometry->OHRight() > 0; };
    if (member < 1 || neighbour < 1 || neighbour > members || isLeftOverhang(member) ||
        isRightOverhang(member))
        return false;
    return isLeftOverhang(neighbour)    ? LeftOverhangExists()
           : isRightOverhang(neighbour) ? RightOverhangExists()
                                        : true;
}

// Side 2 is the right end of the member that ends at a place, side 1 the left end of the one that begins
// there.
bool clsDesign::checkShears(const StrengthCases& cases) {
    IAnalysis& beam = cases.Analysis;
    clsProduct& product = candidate();
    const float spacing = product.Tributary(), weight = UniformWeight(), depth = product.DepthAtX();
    const float overallLength = geometry->OverallLength(slopedLength) * services.user.BaseUnit();
    double kept = cases.BasicLoad ? product.PercentShearControl() : 0;
    double keptAtHole = cases.BasicLoad ? product.PercentHoleShearControl() : 0;
    float keptDuration = 0;

    // Loads within one depth of a support reach it without shear in the web. An I-joist has that inside
    // alone.
    const auto loadNearby = [&](int side, int member, float x) {
        if (cases.BasicLoad || (product.ICrossSection() && !isInteriorSupport(side, member))) return 0.0f;
        const bool deadAlone = beam.LoadConditionMask(0, walkShears) == loadMask::deadLoad;
        const float from = side == 2 ? x - depth : x;
        return beam.AccumulateLoad(beam.LoadConditionIndex(), spacing, from, from + depth, deadAlone) -
               beam.LoadFactorLSD(deadLoad, deadAlone) * depth * weight;
    };

    // The mask tells at which edge of the hole the shear acts.
    const auto holeMask = [&](std::int32_t mask, const HoleRow& hole, float x) {
        const double centre = geometry->ClearSpanAdjustment(hole.Location * services.user.BaseUnit()) /
                              geometry->SlopeCorrection();
        const bool atRightEdge = hole.Shape != roundHole && x > centre;
        return atRightEdge ? mask | loadMask::rightOfHole : mask & ~loadMask::rightOfHole;
    };

    return cases.every(walkShears, [&] {
        const float x = beam.Location(walkShears);
        const int support = beam.SupportNumber(x), hole = beam.HoleNumber(x);
        for (const int side : {2, 1}) {
            const StationForce found = beam.Shear(side, spacing, hole != 0);
            if (found.Value == 0) continue;
            const int member = beam.MemberNumber(side, x);
            const float reduction = support == 0 ? 0 : loadNearby(side, member, x);
            const auto shear =
                static_cast<float>(side == 2 ? found.Value - reduction : found.Value + reduction);

            StrengthControlEntry entry;
            const LoadDuration duration = cases.duration(walkShears);
            entry.LoadDuration = duration.Factor;
            entry.LoadDurationID = duration.ID;
            entry.LoadCombinationID = found.LoadCombinationID;
            entry.Applied = shear;
            if (hole == 0) {
                const bool reinforceable = !cases.BasicLoad && isReinforceable(beam.Member(member).Kind);
                entry.Allowable =
                    static_cast<float>(product.AllowableShear(duration.Factor, reinforceable, overallLength));
                const double ratio = StrengthRatio(shear, entry.Allowable);
                if (advanceFrom(ratio, cases)) return false;
                if (ratio > 1 && reinforceable && support != 0)
                    product.SaveReinforcedControl(reinforceableEnd(support));
                if (kept != 0 && !isLarger(ratio, kept)) continue;
                entry.LoadMask = beam.LoadConditionMask(0, walkShears);
                entry.SupportNumber = static_cast<std::int16_t>(support);
                entry.MemberNumber = static_cast<std::int16_t>(member);
                entry.Location = x;
                product.SaveShearControl(entry);
                kept = ratio;
            } else {
                const HoleRow& row = holes->row(beam.HoleIndex(hole));
                entry.Allowable = static_cast<float>(
                    product.AllowableShear(duration.Factor, {row.Shape, row.Height, row.Width}));
                const double ratio = StrengthRatio(shear, entry.Allowable);
                if (advanceFrom(ratio, cases)) return false;
                if (ratio < keptAtHole || (ratio == keptAtHole && duration.Factor <= keptDuration)) continue;
                entry.LoadMask = holeMask(beam.LoadConditionMask(), row, x);
                entry.HoleNumber = static_cast<std::int16_t>(hole);
                product.SaveHoleShearControl(entry);
                keptAtHole = ratio;
                keptDuration = duration.Factor;
            }
        }
        return true;
    });
}

std::string clsDesign::ShearControl() const {
    return analysis->LoadMaskName(ControlShearLoadMask());
}

}  // namespace selvara
