// What a choice in the header or on the General page brings with it, on the installed data.
#include "HeaderEdits.h"

#include "GeneralEdits.h"
#include "SupportChoice.h"
#include "truss/services/InstalledFiles.h"
#include "truss/testing/WorkspaceTest.h"
#include "truss/workspace/Lumber.h"

namespace trelvapi {
namespace {

using enum GeneralBox;

// Both kinds of edits work on the one workspace of the base class, so a choice in the header is
// seen by the General page and the other way round. The input is const here: tests change it only
// through the edits or by reading the truss.
class Choices : public WorkspaceTest {
protected:
    Choices() : WorkspaceTest(Fixture::installed) {}

    static constexpr int parallel = 0, tapered = 1, pitched = 2;  // places in the list of profiles

    // Confirms at each end what the support dialog proposes, without touching a choice, so that
    // both ends have their clips.
    void configure() {
        for (const End end : bothEnds) EXPECT_TRUE(SupportChoice(workspace, end).confirm());
    }

    GeneralEdits general{workspace};
    HeaderEdits header{workspace};
    const TrussInput& input = records.input;
};

TEST_F(Choices, AreStoredAtOnceAndThoseOfTheShapeReleaseThePanels) {
    struct Case {
        const char* name;
        std::function<void()> choose;
        bool panelsStayLocked;
    };
    const Case cases[] = {
        {"support face", [&] { general.chooseSupportReference(End::left, 1); }, true},
        {"lumber", [&] { general.chooseLumber(Chord::top, 1); }, true},
        {"profile", [&] { header.chooseProfile(pitched); }, false},
        {"skew",
         [&] {
             SupportChoice support(workspace, End::right);
             support.enterSkew("10");
             support.confirm();
         },
         false},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        const TrussInput before = input;
        // Locked afresh for every case, since the last case ended with the panels released.
        workspace.SetLockButton(Lock::panels, true);
        c.choose();
        EXPECT_EQ(workspace.isLocked(Lock::panels), c.panelsStayLocked);

        // Reading again replaces the input in memory, so a difference from the copy proves that
        // the choice had been stored. The lock does not survive the reading.
        workspace.readTruss();
        EXPECT_FALSE(workspace.isLocked(Lock::panels));
        EXPECT_FALSE(input == before);
    }
    // Checked after all cases, so it also shows that no later choice undid an earlier one.
    EXPECT_EQ(input.LeftEnd.OffsetLocationIndex, SupportFace::centreLine);
    EXPECT_EQ(FillChordMaterialList(services.texts, input, Chord::top).chosen, 1);
    EXPECT_EQ(input.Profile, TrussProfile::pitched);
    // 10 degrees is 10 × π / 180 = 0.17453 radians.
    EXPECT_NEAR(input.RightEnd.SkewAngle, 0.17453, 0.00001);
}

TEST_F(Choices, AProfileBringsItsDepthsAndSlopes) {
    // Leaves a measure and a slope that the new profile has to reset.
    header.chooseSlopeMeasure(SlopeMeasure::rise);
    header.enterSlope(End::left, "6");
    header.chooseProfile(tapered);
    EXPECT_EQ(input.SlopeMeasured, SlopeMeasure::slopes);
    EXPECT_EQ(input.BottomChordSlopeInput[End::left], 0);  // not 6 as a tangent

    // In a tapered truss the depths are independent, so 30 at the right leaves 16 at the left.
    // Parallel chords then copy the left depth over the 30.
    general.enter(depth, End::right, "30");
    EXPECT_EQ(input.LeftEnd.TrussDepth, 16);
    header.chooseProfile(parallel);
    EXPECT_EQ(input.RightEnd.TrussDepth, 16);
}

TEST_F(Choices, ASeriesBringsItsKindOfBridging) {
    // Without this the test would pass even if the series changed nothing.
    ASSERT_TRUE(records.design.Bridging.PinBearing);
    header.chooseSeries(1);  // of double chords
    EXPECT_FALSE(records.design.Bridging.PinBearing);
}

TEST_F(Choices, ARidgeConnectorIsKept) {
    // The extra row gives the list a second entry, which place 1 then selects.
    host.change(textFile, "INSERT INTO RidgeConnector VALUES (2, 3, 'Long ridge plate')");
    header.chooseSeries(1);
    header.chooseProfile(pitched);
    configure();
    EXPECT_EQ(input.RidgeConnectorID, 2);
    general.chooseRidgeConnector(1);
    workspace.readTruss();
    EXPECT_EQ(input.RidgeConnectorID, 3);
}

TEST_F(Choices, AnEndThatComesToBearOnTheBottomChordStartsAnew) {
    header.chooseConfiguration(2);  // bottom, top
    EXPECT_EQ(input.LeftEnd.BtmChordAdjustment, -0.25);
    EXPECT_EQ(input.RightEnd.BtmChordAdjustment, -0.75);

    SupportChoice support(workspace, End::left);
    // Minimum bearing can be ticked only at an end on the bottom chord, so this depends on the
    // configuration chosen above.
    support.tick(&SupportChoice::Choices::minimumBearing, true);
    support.confirm();
    workspace.readTruss();
    EXPECT_TRUE(input.LeftEnd.MinimumPinBearing);
}

TEST_F(Choices, TheTrussToMatchIsKept) {
    addTruss("B");
    addTruss("C");
    // The rows change behind the workspace's back, so the truss is read again before matching.
    job.JobDB.file().run({"UPDATE MasterIndex SET MemberStatus = 5"});
    workspace.readTruss();
    // A place above 0 enables the list of trusses to match, which the next choice uses.
    header.chooseMatching(1);
    header.chooseMatchedTruss(1);
    workspace.readTruss();
    EXPECT_EQ(input.MatchToTypeID, "C");
}

TEST_F(Choices, ASmallCutoffMinimumIsTakenWithAWarning) {
    // 3 is the usual least itself and draws no warning; 2.5 does, yet is stored.
    EXPECT_TRUE(general.enter(topMinimum, End::left, "3"));
    EXPECT_EQ(said(), "");
    EXPECT_TRUE(general.enter(topMinimum, End::left, "2.5"));
    EXPECT_EQ(said(), wording(1590) + " 3.000\"");
    EXPECT_EQ(input.LeftEnd.TopMinimumCutoff, 2.5);
}

}  // namespace
}  // namespace trelvapi
