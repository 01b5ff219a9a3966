// clsDesign: the bending moments along the member.
#include <array>

#include "StrengthCases.h"
#include "clsDesign.h"
#include "member/model/clsGeometry.h"

namespace selvara {

// Where two members meet, the moment is checked in the longer one, and in every overhang.
bool clsDesign::checkMoments(const StrengthCases& cases) {
    clsProduct& product = candidate();
    const float spacing = product.Tributary(), baseUnit = services.user.BaseUnit();
    std::array<double, 2> kept{};  // ratios of positive and of negative moments
    // A check of the basic load goes on from the ratios that the product already holds, so it
    // replaces a record only with a worse one.
    if (cases.BasicLoad) kept = {product.PercentMomentControl(1), product.PercentMomentControl(-1)};

    return cases.every(walkMoments, [&] {
        const StationForce station = cases.Analysis.Moment(spacing);
        const double moment = station.Value / baseUnit;
        // A zero moment has no sign and would govern nothing.
        if (moment == 0) return true;

        const bool negative = moment < 0;
        // Rounded first, so that a trace of negative moment does not count: -0.4 becomes 0, while
        // -0.6 becomes -1.
        if (station.IsLowest && platform::roundEven(moment) < 0) product.SaveUpwardBending();
        const LoadDuration duration = cases.duration(walkMoments);
        const int support = cases.Analysis.SupportNumber(station.Location);
        const int reinforceable = cases.BasicLoad ? 0 : reinforceableEnd(support);
        // Side 2 is the member that ends here and side 1 the one that begins. Inside a member both
        // are the same.
        const int left = cases.Analysis.MemberNumber(2, station.Location);
        const int right = cases.Analysis.MemberNumber(1, station.Location);
        const bool leftIsLonger = cases.Analysis.Member(left).Length >= cases.Analysis.Member(right).Length;
        for (const int number : {left, right}) {
            const AnalysisMember& member = cases.Analysis.Member(number);
            const bool overhang = member.Kind != spanMember;
            // Of spans of 10 and 16 ft that meet, only the longer is checked. An overhang is
            // checked even beside a longer span, and a span beside a longer overhang is skipped.
            // Of equal lengths the left one counts.
            if (!overhang && number != (leftIsLonger ? left : right)) continue;

            const BendingCase bending{negative,
                                      duration.Factor,
                                      member.Length,
                                      overhang,
                                      unbracedLengths[negative ? bottomEdge : topEdge][number],
                                      AllowNegativeLoads()};
            const auto allowable = static_cast<float>(product.AllowableMoment(bending, reinforceable != 0));
            const double ratio = StrengthRatio(moment, allowable);
            // On true the candidate is another product already, so nothing found for the old one
            // may be saved after this.
            if (advanceFrom(ratio, cases)) return false;
            if (ratio > 1 && reinforceable != 0 && overhang) product.SaveReinforcedControl(reinforceable);

            // Each sign keeps its own ratio, so a small negative moment is recorded beside a
            // larger positive one.
            double& before = kept[negative ? 1 : 0];
            // Only a larger ratio replaces the record, so of equal ones the first place stays.
            if (isLarger(ratio, before)) {
                StrengthControlEntry entry =
                    cases.entry(walkMoments, duration, static_cast<float>(moment), allowable);
                entry.MemberNumber = static_cast<std::int16_t>(number);
                entry.Location = station.Location;
                product.SaveMomentControl(entry);
                before = ratio;
            }
            // Inside a member the second pass would repeat the first.
            if (left == right) break;
        }
        return true;
    });
}

std::string clsDesign::MomentControl(int sign) const {
    return analysis->LoadMaskName(ControlMomentLoadMask(sign));
}

}  // namespace selvara
