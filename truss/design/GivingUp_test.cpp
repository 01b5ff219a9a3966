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

using GivingUpTheSample = DesignTest<Fixture::sample>;

TEST_F(GivingUpTheSample, ForATopChordThatBreaksOffWhereItRunsOnPastItsSupport) {
    design();
    for (ChordMaterialRow& grade : run.properties.ChordMaterialTable) {
        run.properties.DesignMethodology.RepetitiveMemberFactor[grade.RepetitiveMemberID] = 1;
        grade.BendingCapacity = {};
        grade.BendingCapacity[noPin][0] = 4000;
        grade.BendingCapacity[standardPin][1] = 3000;
    }
    LoadCaseTables& cases = run.analysed.cases;
    double& moment =
        cases.PanelPointBendingTable[1][run.mesh.model.SupportNodes[End::right].pin][Sense::tension];
    const double most = 3000 * cases.uncappedDurationFactor(1) * run.control.DesignCapacityLimit / 100;
    moment = most + 1;
    EXPECT_FALSE(breaksOffAtSupport(context()));
    input.RightEnd.TopChordAdjustment = 12;
    EXPECT_TRUE(breaksOffAtSupport(context()));
    moment = most - 1;
    EXPECT_FALSE(breaksOffAtSupport(context()));
}

using GivingUpInstalled = DesignTest<Fixture::installed>;

TEST_F(GivingUpInstalled, ForATopChordThatShearsOffBeyondItsSupport) {
    load(Application::residentialFloor, 40);
    giveShape({}, input);
    input.RightEnd.TopChordAdjustment = 18;
    ASSERT_EQ(design(), std::nullopt);
    EXPECT_FALSE(breaksOffAtSupport(context()));
    for (ChordMaterialRow& grade : run.properties.ChordMaterialTable) {
        for (double& force : grade.PerpendicularToGrainForce[largePin]) force /= 100;
    }
    EXPECT_TRUE(breaksOffAtSupport(context()));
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
