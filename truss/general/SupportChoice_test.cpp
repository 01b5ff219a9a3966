/*
 * Checks the way of a support from the handlers of SupportChoice through confirm to the stored
 * truss input, in some cases also through a further readTruss. A case makes its choice on the
 * fixture's workspace, changes it and looks at the records. Where a stored support has to be
 * changed again, a second SupportChoice is made, so that it starts from what the first one stored.
 */
#include "SupportChoice.h"

#include "HeaderEdits.h"
#include "truss/services/Lists.h"
#include "truss/testing/WorkspaceTest.h"

namespace trelvapi {
namespace {

using namespace platform;
using Choices = SupportChoice::Choices;

class Supports : public WorkspaceTest {
protected:
    Supports() : WorkspaceTest(Fixture::installed) {}

    // Turns an item code into the place that the choose handlers take. A code that cannot be
    // selected fails the test and is printed with the failure.
    static int placeOf(quenmar::cListBox list, int code) {
        EXPECT_TRUE(selectItemData(list, code)) << code;
        return list.ListIndex();
    }

    // These are references into the records, so they show the new values after confirm without
    // being fetched again.
    const TrussInput& input = records.input;
    const TrussEndInput& left = input.LeftEnd;
};

TEST_F(Supports, NothingReachesTheTrussWithoutOK) {
    design();
    // The copy is taken after the design, so the comparison below covers the results of the design
    // as well as the input.
    const JobRecords before = records;
    SupportChoice choice(workspace, End::left);
    choice.enterSkew("20");
    choice.chooseBearingType(1);
    // Bearing type 1 ticks the double pins at once. This shows that the choice itself has changed
    // although the records have not.
    EXPECT_TRUE(choice.choices().doublePins.ticked);
    EXPECT_TRUE(records == before);
    EXPECT_TRUE(workspace.isDesigned());
}

TEST_F(Supports, ACantileverBringsItsCutoffsAndTakesThemAwayAgain) {
    // The order matters: type 1 stores the cantilever first, and type 0 then has to take its
    // cutoffs of 48 back to -0.25 and -0.75.
    for (const int type : {1, 0}) {
        SupportChoice choice(workspace, End::left);
        choice.chooseBearingType(type);
        ASSERT_TRUE(choice.confirm());
        workspace.readTruss();
        EXPECT_EQ(left.EndIsCantilevered(), type == 1);
        EXPECT_EQ(left.DoublePinFlag, type == 1);
        EXPECT_EQ(left.TopChordAdjustment, type == 1 ? 48 : -0.25);
        EXPECT_EQ(left.BtmChordAdjustment, type == 1 ? 48 : -0.75);
        EXPECT_EQ(left.BtmMaximumCutoff, type == 1 ? 20 : 0);
    }
}

TEST_F(Supports, OnlyMasonryCanBeTreated) {
    SupportChoice choice(workspace, End::left);
    ASSERT_TRUE(choice.choices().reinforcement.Enabled);
    choice.chooseReinforcement(placeOf(choice.choices().reinforcement, 12));
    choice.tick(&Choices::treated, true);
    ASSERT_TRUE(choice.confirm());
    EXPECT_EQ(left.EndConfiguration, SupportGroup::masonry);
    EXPECT_TRUE(left.PreservativeTreatment);

    // The new choice starts from the stored masonry with its treatment on. Code 31 makes the end
    // an outrigger, and the treatment must go although nobody unticks it.
    SupportChoice again(workspace, End::left);
    again.chooseReinforcement(placeOf(again.choices().reinforcement, 31));
    ASSERT_TRUE(again.confirm());
    EXPECT_EQ(left.EndConfiguration, SupportGroup::outrigger);
    EXPECT_FALSE(left.PreservativeTreatment);
}

TEST_F(Supports, AReinforcedEndHasTheUpliftOfItsReinforcementAlsoWhenItIsReadAgain) {
    SupportChoice choice(workspace, End::left);
    choice.chooseReinforcement(placeOf(choice.choices().reinforcement, 31));
    ASSERT_TRUE(choice.confirm());
    EXPECT_EQ(input.BearingClipRecords[End::left].UpliftMax, 640);
    // Reading the truss again must give the same 640, and the right end must not get it.
    workspace.readTruss();
    EXPECT_EQ(input.BearingClipRecords[End::left].UpliftMax, 640);
    EXPECT_NE(input.BearingClipRecords[End::right].UpliftMax, 640);
}

TEST_F(Supports, AFlushClipTakesNoSkewAndNoCutoff) {
    SupportChoice choice(workspace, End::left);
    EXPECT_FALSE(choice.enterSkew("46"));
    EXPECT_FALSE(choice.enterSkew("1°5"));
    ASSERT_TRUE(choice.enterSkew("30"));
    // 30 degrees is 30 * pi / 180 = 0.5236 radians.
    EXPECT_NEAR(choice.choices().skew, 0.5236, 0.0001);
    // The 30 degrees are already entered when the flush clip is chosen, so a stored skew of 0
    // shows that the clip overrides an earlier entry.
    choice.chooseClip(placeOf(choice.choices().clip, 113));
    EXPECT_FALSE(choice.takesSkew());
    ASSERT_TRUE(choice.confirm());
    EXPECT_EQ(left.SkewAngle, 0);
    EXPECT_EQ(left.TopChordAdjustment, 0);
    EXPECT_GT(input.ClipDesignRecords[End::left].UpliftMax, 0);

    SupportChoice back(workspace, End::left);
    back.chooseClip(placeOf(back.choices().clip, 101));
    ASSERT_TRUE(back.confirm());
    EXPECT_EQ(left.TopChordAdjustment, -0.25);
}

TEST_F(Supports, AnEndOnTheBottomChordIsOfferedAVerticalWeb) {
    HeaderEdits(workspace).chooseConfiguration(2);  // bottom, top
    EXPECT_FALSE(workspace.isConfigured(End::left));
    EXPECT_TRUE(workspace.isConfigured(End::right));

    SupportChoice choice(workspace, End::left);
    EXPECT_EQ(ListItemData(choice.choices().clip), 111);
    EXPECT_TRUE(choice.choices().minimumBearing.enabled);
    EXPECT_FALSE(choice.choices().reinforcement.Enabled);
    // The answer must be ready before confirm, which asks about the vertical web and stores it on
    // yes.
    host.answers = {answerYes};
    ASSERT_TRUE(choice.confirm());
    EXPECT_EQ(said(), wording(9501));
    EXPECT_TRUE(left.VerticalWeb);
    design();
}

TEST_F(Supports, ASeriesWithoutClipsCannotBeConfirmed) {
    records.input.Series = 6;
    SupportChoice choice(workspace, End::right);
    EXPECT_EQ(choice.choices().reinforcement.ListCount(), 1);
    // Takes up what was said before, so that the next said() is about the refusal by confirm.
    said();
    EXPECT_FALSE(choice.confirm());
    EXPECT_EQ(said(), wording(1539));
}

}  // namespace
}  // namespace trelvapi
