/*
 * Runs a design, hands its floor to the vibration check and compares the kept results with those
 * of a second check that is fed the same data directly.
 */
#include "DesignTest.h"
#include "member/performance/clsVibration.h"

namespace selvara {
namespace {

class VibrationHandOff : public DesignTest {};

// Joists count with their full spans, and each candidate keeps the results of its own floor.
TEST_F(VibrationHandOff, KeepsTheRatingOnTheCandidate) {
    const FloorCalculation floor{
        .Tributary = 16 / 12.0f, .Series = "Vek-I T", .NBC = true, .WithPerformance = true};
    // Both checks are described by this one function, which reads depth, stiffness and deflection
    // from the design, so the run has to come first.
    const auto describe = [&](IPerformance& vibration) {
        vibration.Sheathing(4, "23/32");
        vibration.Check({.MemberDepth = design.ShearDepth(),
                         .MOE = static_cast<float>(design.MOE()),
                         .EIy = static_cast<float>(design.MOEI(true)),
                         .Ky = static_cast<float>(design.MORK()),
                         .FThickness = 1.5f,
                         .FWidth = 2.5f,
                         .ISection = true,
                         .MemberWeight = 3});
        vibration.AppLoad(0, 40);
        vibration.AppDefl(static_cast<float>(design.MaximumDeflectionLL().Value));
    };
    geometry.Span(1, 16);
    run();
    design.ResetVibration();
    describe(design.Vibration());
    const std::string note = design.VibrationCalc(floor);

    clsVibration direct(services);
    // ResetVibration has to arrive at the same length from the geometry: 16 ft x 12 = 192 inches.
    direct.AppendMember(192);
    describe(direct);
    EXPECT_EQ(design.VibrationNote(), direct.Calc(floor));
    // Two ratings of 0 would let the comparison below pass for nothing.
    EXPECT_GT(direct.Rating(), 0);
    EXPECT_EQ(design.VibrationRating(), direct.Rating());
    EXPECT_EQ(note, direct.Note(true));
    EXPECT_EQ(design.PerformanceRating(), direct.Rating(true));
}

}  // namespace
}  // namespace selvara
