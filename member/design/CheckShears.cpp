// clsDesign: the shears along the member, and beside the holes in its web.
#include "StrengthCases.h"
#include "clsDesign.h"
#include "member/model/clsGeometry.h"
#include "member/model/clsHoles.h"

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

// Goes through the member once. Side 2 of a place is the right end of the member that ends there, side 1 the
// left end of the one that begins there.
class clsDesign::ShearCheck {
public:
    ShearCheck(clsDesign& design, const StrengthCases& cases)
        : design(design), cases(cases), beam(cases.Analysis), product(design.candidate()) {
        if (!cases.BasicLoad) return;
        kept = product.PercentShearControl();
        keptAtHole = product.PercentHoleShearControl();
    }

    // Checks the place where the walk stands. False when the candidate went on to another product.
    bool check() {
        x = beam.Location(walkShears);
        const int support = beam.SupportNumber(x), hole = beam.HoleNumber(x);
        for (const int side : {2, 1}) {
            const double found = beam.Shear(side, spacing, hole != 0).Value;
            if (found == 0) continue;
            const int member = beam.MemberNumber(side, x);
            const bool besideHole = hole != 0 && support == 0;
            const auto shear = static_cast<float>(besideHole ? found : found - sparedShear(member));
            if (!(hole == 0 ? checkSection(shear, found, member, support) : checkHole(shear, hole)))
                return false;
        }
        return true;
    }

private:
    // Load that lies evenly on one depth beside a support reaches it without shear in the web (NDS 3.4.3.1).
    // In an I-joist that holds between its parts alone: the maker's rule. A wall, which may cover its depth,
    // always counts there: our own rule.
    bool sparesLoadNearby(int side, int member) const {
        return !cases.BasicLoad && (!product.ICrossSection() || design.isInteriorSupport(side, member));
    }

    // The shear at the place that comes from such load between it and the end of that depth.
    double sparedShear(int number) const {
        const AnalysisMember& member = beam.Member(number);
        const auto& [left, right] = member.EndSupport;
        const bool isLeft = right == 0 || (left != 0 && x - member.Start < member.Length / 2);
        const double support = beam.Support(isLeft ? left : right), depth = product.DepthAtX();
        const double rest = depth - std::abs(x - support);
        if (rest <= 0 || !sparesLoadNearby(isLeft ? 1 : 2, number)) return 0;
        const double even =
            beam.evenLoad(support, isLeft ? support + depth : support - depth, !product.ICrossSection());
        return (isLeft ? -rest : rest) * even;
    }

    bool checkSection(float shear, double ofAllLoad, int member, int support) {
        const bool reinforceable = !cases.BasicLoad && design.isReinforceable(beam.Member(member).Kind);
        const LoadDuration duration = cases.duration(walkShears);
        const auto allowable =
            static_cast<float>(product.AllowableShear(duration.Factor, reinforceable, overallLength));
        const double ratio = StrengthRatio(shear, allowable);
        if (design.advanceFrom(ratio, cases)) return false;
        if (ratio > 1 && reinforceable && support != 0)
            product.SaveReinforcedControl(design.reinforceableEnd(support));
        if (StrengthRatio(ofAllLoad, allowable) >= passLimit) product.SaveFailureWithAllLoad();
        if (kept != 0 && !isLarger(ratio, kept)) return true;

        StrengthControlEntry entry = cases.entry(walkShears, duration, shear, allowable);
        entry.MemberNumber = static_cast<std::int16_t>(member);
        entry.Location = x;
        product.SaveShearControl(entry);
        kept = ratio;
        return true;
    }

    // Of equal ratios the one with the longer duration factor governs.
    bool checkHole(float shear, int number) {
        const HoleRow& hole = design.holes->row(beam.HoleIndex(number));
        const LoadDuration duration = cases.duration(walkShears);
        const auto allowable = static_cast<float>(
            product.AllowableShear(duration.Factor, {hole.Shape, hole.Height, hole.Width}));
        const double ratio = StrengthRatio(shear, allowable);
        if (design.advanceFrom(ratio, cases)) return false;
        if (ratio < keptAtHole || (ratio == keptAtHole && duration.Factor <= keptDuration)) return true;

        StrengthControlEntry entry = cases.entry(walkShears, duration, shear, allowable);
        entry.LoadMask &= ~loadMask::rightOfHole;
        if (isAtRightEdge(hole)) entry.LoadMask |= loadMask::rightOfHole;
        entry.HoleNumber = static_cast<std::int16_t>(number);
        product.SaveHoleShearControl(entry);
        keptAtHole = ratio;
        keptDuration = duration.Factor;
        return true;
    }

    bool isAtRightEdge(const HoleRow& hole) const {
        return hole.Shape != roundHole && x > design.placeOf(hole.Location);
    }

    clsDesign& design;
    const StrengthCases& cases;
    IAnalysis& beam;
    clsProduct& product;
    const float spacing = product.Tributary();
    const float overallLength =
        design.geometry->OverallLength(slopedLength) * design.services.user.BaseUnit();
    float x = 0;                      // the place
    double kept = 0, keptAtHole = 0;  // the ratios that govern so far
    float keptDuration = 0;
};

bool clsDesign::checkShears(const StrengthCases& cases) {
    ShearCheck shears(*this, cases);
    return cases.every(walkShears, [&] { return shears.check(); });
}

std::string clsDesign::ShearControl() const {
    return analysis->LoadMaskName(ControlShearLoadMask());
}

}  // namespace selvara
