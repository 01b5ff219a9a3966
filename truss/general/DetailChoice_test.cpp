/*
 * Tests the choice of bearing details on a workspace with its own text database. The tests set
 * fields of the stored ends, open the choice, and look at the lists, loads and pictures it offers;
 * most then confirm and read the stored ends again. The messages shown to the user are read back
 * with said().
 */
#include "DetailChoice.h"

#include <filesystem>

#include "truss/testing/WorkspaceTest.h"

namespace trelvapi {
namespace {

using Loads = std::array<std::string, 4>;

struct BearingDetails : WorkspaceTest {
    // These refer to the stored ends themselves, so they show what confirm() writes without being
    // fetched again.
    TrussEndInput& left = records.input.LeftEnd;
    TrussEndInput& right = records.input.RightEnd;
    DetailChoice choice{workspace};
};

TEST_F(BearingDetails, TheListGoesByClipAndSupport) {
    const BearingClipRecord onTop{.ClipID = 101, .Style = ClipStyle::rotated};
    const BearingClipRecord flush{.ClipID = 214, .Style = ClipStyle::flush, .flushKind = {.hasSecond = true}};
    const BearingClipRecord doubleFlush{
        .ClipID = 216, .Style = ClipStyle::flush, .flushKind = {.isDouble = true}};
    // The number expected is that of the left end; the right end is left alone and has detail 2 in
    // each case.
    struct Case {
        BearingClipRecord clip;
        bool steel;
        const char* name;
        int leftNumber;
    };
    const Case cases[] = {
        {onTop, false, "Bearing on wood", 1},
        {onTop, true, "Bearing on steel", 3},
        {flush, false, "Flush clip", 5},
        {doubleFlush, true, "Double flush clip", 7},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        records.input.BearingClipRecords[End::left] = c.clip;
        left.IsSupportSteel = c.steel;
        choice.open();
        ASSERT_EQ(choice[End::left].details.size(), 1u);
        EXPECT_EQ(choice[End::left].details[0].name, c.name);
        EXPECT_EQ(choice[End::left].details[0].number, c.leftNumber);
        EXPECT_EQ(choice[End::right].details.at(0).number, 2);
    }
}

TEST_F(BearingDetails, TheLastEntryWithTheNumberIsChosenOrElseTheFirst) {
    // The last two columns are the left and the right number. The new rows join the one that fits
    // already, so the left list has 9 at places 1 and 2 and the last wins. No right number is 99,
    // which leaves the first.
    host.change("TEXT_QW.MDB",
                "INSERT INTO [Detail Names] VALUES (0, 0, 0, 'A', 9, 10), (0, 0, 0, 'B', 9, 12)");
    left.DetailResourceID = 9;
    right.DetailResourceID = 99;
    choice.open();
    EXPECT_EQ(choice[End::left].chosen, 2);
    EXPECT_EQ(choice[End::right].chosen, 0);

    // Place 1 at the right end is row A, whose right number is 10.
    choice.choose(End::right, 1);
    choice.confirm();
    EXPECT_EQ(left.DetailResourceID, 9);
    EXPECT_EQ(right.DetailResourceID, 10);
}

TEST_F(BearingDetails, EveryReinforcementOnOfferHasItsDetail) {
    for (const TableEntry& reinforcement : services.texts.entries("ReinforcementForCBO")) {
        left.ReinforcementIndex = reinforcement.DIndex;
        choice.open();
        EXPECT_EQ(choice[End::left].details.size(), 1u) << reinforcement.DIndex;
    }
}

TEST_F(BearingDetails, AnEndWithAnEmptyListKeepsItsNumber) {
    // No detail is listed for this index, so nothing is chosen and confirm() has no number to
    // write.
    left.ReinforcementIndex = 19;
    left.DetailResourceID = 7;
    choice.open();
    EXPECT_FALSE(choice[End::left].chosen || choice[End::left].picture);
    choice.confirm();
    EXPECT_EQ(left.DetailResourceID, 7);
}

TEST_F(BearingDetails, OnlyAnOverhangHasLoads) {
    struct Case {
        int reinforcement;
        double cutoff;
        bool hasOverhang;
    };
    // Index 20 is no added wood, and being other than 0 it also makes the cutoff of 12 count for
    // nothing. Index 21 has an overhang without a cutoff. With index 0 the cutoff decides: 0 gives
    // none, 0.5 gives one.
    for (const Case& c : {Case{20, 12, false}, {21, 0, true}, {0, 0, false}, {0, 0.5, true}}) {
        left.ReinforcementIndex = c.reinforcement;
        left.TopChordAdjustment = c.cutoff;
        left.ReinforceLoads = {.PointLiveLoad = 1.5, .UniformDeadLoad = 2, .UniformLiveLoad = 3};
        choice.open();
        EXPECT_EQ(choice[End::left].hasOverhang, c.hasOverhang);
        // The texts run fascia live, fascia dead, uniform live, uniform dead. The fascia dead load
        // was left at 0, so the usual 60.0 stands in its place.
        EXPECT_EQ(choice[End::left].loads,
                  (c.hasOverhang ? Loads{"1.5", "60.0", "3", "2"} : Loads{"0", "0", "0", "0"}));
        choice.confirm();
        // The record has the dead load before the live one in each pair, so the same loads read
        // 60, 1.5, 2, 3. Without an overhang the stored loads are cleared.
        EXPECT_EQ(left.ReinforceLoads,
                  (c.hasOverhang ? ReinforcementLoads{60, 1.5, 2, 3} : ReinforcementLoads{}));
    }
}

TEST_F(BearingDetails, AChangeIsStoredAndTakesTheDesignAway) {
    design();
    choice.open();
    // Nothing is edited, yet the detail picked on opening differs from the stored one, and that
    // alone is a change.
    choice.confirm();
    EXPECT_FALSE(workspace.isDesigned());
    workspace.readTruss();
    EXPECT_EQ(right.DetailResourceID, 2);

    // The same steps again now find their own result in the store, so nothing differs and the
    // design stays.
    design();
    choice.open();
    choice.confirm();
    EXPECT_TRUE(workspace.isDesigned());
}

TEST_F(BearingDetails, AMissingPictureIsToldAndTheChoiceGoesOn) {
    std::filesystem::remove(host.installedFile("BearingDetail.png"));
    choice.open();
    const std::string told = said();
    EXPECT_TRUE(told.starts_with("An unexpected error occured:\r\n53, "));
    EXPECT_TRUE(
        told.ends_with("\r\nIt was trapped in:\r\nModule: VostrelResource\r\nRoutine: LoadPictureResource"));
    // The detail stays chosen although its picture could not be fetched.
    EXPECT_EQ(choice[End::left].chosen, 0);
    EXPECT_FALSE(choice[End::left].picture);
}

TEST_F(BearingDetails, NoOtherHolderOfPicturesIsLoaded) {
    CResLoad loader(services);
    loader.ClassModuleName = "Pictures";
    loader.InitializeResourceFileObject();
    EXPECT_TRUE(said().ends_with("Module: CResLoad\r\nRoutine: InitializeResourceFileObject"));
    // The refused name left no holder, so asking for a picture fails with a report of its own.
    EXPECT_FALSE(loader.pictureGet());
    EXPECT_TRUE(said().ends_with("Routine: pictureGet"));
}

}  // namespace
}  // namespace trelvapi
