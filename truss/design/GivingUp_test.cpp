#include "GivingUp.h"

#include "DesignTest.h"

namespace trelvapi {
namespace {

// The truss has 10 lb/in on a chord whose best grade holds 5000 lb beside a pin, and 4000 in-lb where it is
// whole.
struct GivingUp : testing::Test {
    GivingUp() {
        job.parameters.BaseLoads = {.TCLiveLoad = 0.3, .TCDeadLoad = 0.2};
        job.parameters.ApplicationLoadTYPE = LoadClass::live;
        job.input.ApplicationOCSpacing = 20;
        job.input.LeftEnd.TrussDepth = job.input.RightEnd.TrussDepth = 16;
        job.project.DesignMethodologyID = DesignMethod::allowableStress;
        for (ByLoadClass<float>& factors : job.durations.Project) factors.entries.fill(1);
        job.chords.DesignSpan = 240;

        for (const double tension : {5000, 3000}) {
            ChordMaterialRow grade;
            grade.TensionCapacity[noPin][0] = 2 * tension;
            grade.TensionCapacity[largePin][3] = tension;
            grade.BendingCapacity[noPin][0] = 0.8 * tension;
            properties.ChordMaterialTable.add(grade);
        }
    }

    JobRecords job;
    Properties properties;
};

TEST_F(GivingUp, PullsAtTheChordByTheDepth) {
    constexpr double simpleBeam = 10.0 * 240 * 240 / 8;
    EXPECT_NEAR(leastChordPercent(job, properties), 100 * simpleBeam / 16 / 5000, 0.01);

    job.input.RightEnd.TrussDepth = 32;
    EXPECT_NEAR(leastChordPercent(job, properties), 100 * simpleBeam / 32 / 5000, 0.01);

    // The moment is half of w b^2 / 2, with b from the inner face of the support.
    job.input.LeftEnd.TopChordAdjustment = 54.5;
    job.input.LeftEnd.SupportWidth = 5.5;
    EXPECT_NEAR(leastChordPercent(job, properties), 100 * (simpleBeam - 10.0 * 60 * 60 / 4) / 32 / 5000,
                0.01);
}

TEST_F(GivingUp, BreaksOffAChordThatOverhangsTooFarAlone) {
    for (const auto& [length, holds] : {std::pair(28.2, true), {28.4, false}}) {  // w b^2 / 2 = 4000
        job.input.RightEnd.TopChordAdjustment = length;
        EXPECT_EQ(canOverhangAlone(job, properties, End::right), holds) << length;
    }
}

using GivingUpInstalled = DesignTest<Fixture::installed>;

// The load beyond the support, or beyond the clip that holds the chord, shears it off there: 50 psf on 24 in
// are 8.33 lb/in. Half of the force that a pin may put on the wood is what its shear may be.
TEST_F(GivingUpInstalled, ForATopChordThatShearsOffBeyondItsSupport) {
    const struct {
        const char* name;
        TrussShape shape;
        double beyond;  // inches
    } cases[] = {
        {"an overhang of the top chord alone", {.right = {.topOverhang = 18}}, 18},
        {"a chord on its support, held by 4 of the 4.75 in beyond its pin", {.series = 2}, 0.75},
    };
    load(Application::residentialFloor, 40);
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        ASSERT_EQ(design(c.shape), std::nullopt);
        const double shear = 50.0 / 144 * 24 * c.beyond;
        for (const auto& [share, breaks] : {std::pair{0.98, true}, {1.02, false}}) {
            for (ChordMaterialRow& grade : run.properties.ChordMaterialTable) {
                for (double& force : grade.PerpendicularToGrainForce[largePin])
                    force = force == 0 ? 0 : 2 * share * shear;  // not each grade comes with each hole
            }
            EXPECT_EQ(breaksOffAtSupport(context()), breaks) << share;
        }
    }
}

TEST_F(GivingUpInstalled, WhereNoPanelFitsBeyondTwoBearingPins) {
    load(Application::residentialFloor, 40);
    for (const auto& [overhang, fits] : {std::pair{36, true}, {12, false}}) {
        ASSERT_EQ(design({.left = {.depth = 24, .cantilever = 1.0 * overhang}, .right = {.depth = 24}}),
                  std::nullopt);
        EXPECT_EQ(passes(), fits) << overhang;
        EXPECT_LT(model.MeshRunCount, 30) << overhang;
    }
}

}  // namespace
}  // namespace trelvapi
