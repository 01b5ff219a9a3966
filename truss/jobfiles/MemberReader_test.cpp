// A truss on its way into the job file and back.
#include "MemberReader.h"

#include "MemberSave.h"
#include "truss/testing/JobFileTest.h"

namespace trelvapi {
namespace {

using namespace platform;

// Gives each test a saved truss and two short ways to it: read, which fills given records, and
// savedAndRead, which makes the full round trip.
struct MemberReader : JobFileTest {
    bool read(JobRecords& into, Copy copy = Copy::input) {
        return ReadTrussInput(services, job, PropertyDB, keys, copy, into);
    }

    // Saves the truss, and reads it into records that know only which truss is in work.
    JobRecords savedAndRead(Copy copy) {
        EXPECT_TRUE(SaveTrussInput(services, job, records, {.copy = copy}));
        JobRecords back;
        // The index in the identity is what finds the shop notes. Everything else starts at its
        // default, so a value that comes back can only have come from the file or the property
        // data.
        back.identity = records.identity;
        EXPECT_TRUE(read(back, copy));
        return back;
    }
};

// Every number is a different one, also from those of the other end.
TrussEndInput endOffItsDefaults(double n) {
    // The sums run from 21.1 to 39.1 for n = 20.1 and from 51.7 to 69.7 for n = 50.7, so the two
    // ends cannot be mixed up unnoticed. The texts are awkward on purpose: the label's leading
    // zero would be lost if it were read as a number, and the quotes in the support size and the
    // clip name would break a statement that did not bind them.
    return {.IsTopChordBearing = true,
            .EndConfiguration = SupportGroup::masonry,
            .ReinforcementIndex = 11,
            .TrussDepth = n + 1,
            .ReferenceLabel = "0" + std::to_string(n),
            .OffsetDistance = n + 2,
            .OffsetLocationIndex = SupportFace::centreLine,
            .SupportMaterialIndex = int(n) + 3,
            .IsSupportSteel = true,
            .UsersSupportSize = std::to_string(n) + "\"",
            .SupportWidth = n + 4,
            .SupportThickness = n + 5,
            .SkewAngle = n / 100,
            .PreservativeTreatment = true,
            .TopChordAdjustment = n + 6,
            .IsTopChordMinimum = true,
            .BtmChordAdjustment = n + 7,
            .IsBtmChordMinimum = true,
            .TopMinimumCutoff = n + 8,
            .TopMaximumCutoff = n + 9,
            .BtmMinimumCutoff = n + 10,
            .BtmMaximumCutoff = n + 11,
            .TopChordEnd = n + 12,
            .BottomChordEnd = n + 13,
            .MinimumFirstWeb = n + 14,
            .IsMinimumFirstWebAngle = true,
            .VerticalWeb = true,
            .CantileverVerticalWebs = {true, true},
            .DoublePinFlag = true,
            .MinimumPinBearing = true,
            .ClipIDIndex = 201,
            .BearingClipID = int(n) + 70000,
            .BearingClipName = "Clip '" + std::to_string(n),
            .DetailResourceID = int(n) + 15,
            .ReinforceLoads = {n + 16, n + 17, n + 18, n + 19}};
}

TrussInput inputOffItsDefaults() {
    TrussInput input;
    input.DesignParameterID = "ROOF";
    input.Quantity = 12;
    input.ApplicationOCSpacing = 19.2;
    input.DirectCeiling = true;
    input.PaintedTrussEnd = 2;
    input.Series = 2;
    input.ChordIndex = {31, 32};
    input.MultiGradeChord = {true, true};
    input.Profile = TrussProfile::scissors;
    input.BearingLocation = BearingChords::topTop;
    // A third has no short decimal form, so rounding on the way into the file would show.
    input.ReferenceSpan = 1000 / 3.0;
    input.LeftEnd = endOffItsDefaults(20.1);
    input.RightEnd = endOffItsDefaults(50.7);
    input.SlopeDirection = SlopeSource::fromTwoSlopes;
    input.SlopeMeasured = SlopeMeasure::rise;
    input.BottomChordSlopeInput = {0.25, -0.125};
    input.RidgeLocation = 150;
    input.RidgeDepth = 48;
    input.RidgeConnectorName = "Plate";
    input.RidgeConnectorID = 2;
    input.SpliceTensionConnector = true;
    input.FixedPin = true;
    input.FixedPinTol = 0.5;
    input.FixedPinDistanceFromGridInInches = 99;
    input.Matching = MatchingMode::camber;
    // Text again, although it looks like a number: "02" must not come back as "2".
    input.MatchToTypeID = "02";
    input.SymmetricalLayouts = true;
    input.RestrictToUniformLayout = true;
    input.Camber = CamberMode::percent;
    input.CamberAmount = 75;
    return input;
}

// The clips' rows come from the property data.
TrussInput withoutClipRows(TrussInput input) {
    // Reading fills these two in, while the records that were saved have none. They are emptied so
    // that the comparison covers what the job file itself holds.
    input.BearingClipRecords = {};
    input.ClipDesignRecords = {};
    return input;
}

TEST_F(MemberReader, ATrussWithEveryFieldOffItsDefaultComesBackFromBothCopies) {
    // A roof, because DirectCeiling comes back as false for a floor, as WhatStandsForNothing
    // shows.
    records.parameters.MemberApplication = Application::roof;
    records.input = inputOffItsDefaults();
    records.chords.TrussChordSlope = {0.1, 0.2, -0.3, -0.4};
    records.design.Bridging = {
        .PinBearing = false, .BridgingOptions = 3, .NumberBridgingRows = 2, .BridgingRows = {}};
    records.design.CamberComputed = 0.75;
    records.design.CamberUnit = 0.001;
    records.design.ShopNotes = {{"a", "b"}, {"c"}};

    const JobRecords entered = savedAndRead(Copy::input);
    EXPECT_EQ(withoutClipRows(entered.input), records.input);
    EXPECT_EQ(entered.design.Bridging, records.design.Bridging);
    // The input copy brings no slopes, so the chords stay at their defaults although the saved
    // records had some.
    EXPECT_EQ(entered.chords, ChordGeometry{});

    const JobRecords designed = savedAndRead(Copy::designed);
    EXPECT_EQ(withoutClipRows(designed.input), records.input);
    EXPECT_EQ(designed.chords, records.chords);
    // The saved records hold no layout to compare with. Taking over the one that was read lets a
    // single comparison cover the rest of the design.
    records.design.PanelLayout = designed.design.PanelLayout;
    EXPECT_EQ(designed.design, records.design);
    EXPECT_EQ(takeMessages(), "");
}

// Equal records prove nothing when a flag stands in another's column. Each shows in the one of its name.
TEST_F(MemberReader, EachFlagHasItsOwnColumn) {
    // References into the fixture's records: setting a flag through its pointer changes what the
    // next SaveTrussInput stores.
    TrussInput& input = records.input;
    TrussEndInput& end = input.RightEnd;
    // Two ways of storing a flag occur: -1 for yes and 0 for no, or 6 for yes and 7 for no. Adding
    // 0 makes the database answer with a number.
    const std::tuple<bool*, std::string, const char*> flags[] = {
        {&end.IsSupportSteel, "Right_IsSupportSteel + 0", "-1"},
        {&end.IsTopChordMinimum, "Right_IsTopChordMinimum + 0", "-1"},
        {&end.IsMinimumFirstWebAngle, "Right_IsMinimumFirstWebAngle + 0", "-1"},
        {&end.MinimumPinBearing, "Right_MinimumPinBearing + 0", "-1"},
        {&end.PreservativeTreatment, "Right_PreservativeTreatment", "6"},
        {&end.VerticalWeb, "BotBearVertWebRight", "6"},
        {&end.DoublePinFlag, "DoublePinFlagRight", "6"},
        {&end.CantileverVerticalWebs[2], "Right_VerticalWebCant2", "6"},
        {&input.SymmetricalLayouts, "SymmetricalLayouts", "6"},
        {&input.FixedPin, "FixedPin", "6"},
    };
    for (const auto& [flag, column, yes] : flags) {
        // Flags set in earlier rounds stay set. This check before the change therefore also fails
        // when one of them was written to the column that is now due.
        EXPECT_EQ(select(column + " FROM TrussIDInfo"), Text(yes) == "6" ? "7" : "0") << column;
        *flag = true;
        SaveTrussInput(services, job, records);
        EXPECT_EQ(select(column + " FROM TrussIDInfo"), yes) << column;
    }
}

TEST_F(MemberReader, WhatStandsForNothing) {
    // Each of these values has no meaning in the file and is stored or read as a stand for
    // nothing. ATrussWithEveryFieldOffItsDefault has the counterpart, where a camber of 0.75 and a
    // unit of 0.001 survive.
    records.input.MatchToTypeID = "";
    records.input.RidgeConnectorID = 3;  // under the name "NA"
    records.input.DirectCeiling = true;  // but the floor has no ceiling
    records.design.CamberComputed = -0.5;
    records.design.CamberUnit = 0.002;
    records.design.Bridging.NumberBridgingRows.reset();

    const JobRecords back = savedAndRead(Copy::designed);
    EXPECT_EQ(select("CamberComputed, CamberUnit, NumberBridgingRows FROM TrussIDInfo_Designed"),
              "-999 -999 -999");
    // The text keeps the -999, whereas the numbers below turn it into 0 or into no value.
    EXPECT_EQ(back.input.MatchToTypeID, "-999");
    EXPECT_EQ(back.input.RidgeConnectorID, std::nullopt);
    EXPECT_FALSE(back.input.DirectCeiling);
    EXPECT_EQ(back.design.CamberComputed, 0);
    EXPECT_EQ(back.design.CamberUnit, 0);
    EXPECT_EQ(back.design.Bridging.NumberBridgingRows, std::nullopt);

    // NULL has to read just like the values stored above.
    run("UPDATE TrussIDInfo_Designed SET RidgeConnectorName = NULL, RidgeConnectorID = NULL, "
        "BridgingOptions = NULL, CamberComputed = NULL, CamberUnit = NULL");
    // The records still hold what was entered before the save, and now a wrong name as well. They
    // equal the first result only if the read overwrites all of that.
    records.input.RidgeConnectorName = "Plate";
    ASSERT_TRUE(read(records, Copy::designed));
    EXPECT_EQ(records.input, back.input);
    EXPECT_EQ(records.design, back.design);
}

TEST_F(MemberReader, AValueThatCannotBeUsedIsRefusedByNameAndNothingIsTaken) {
    // Covers a missing value, text in place of a number, 9e999, which overflows to infinity, and
    // numbers that are out of range for their field.
    const std::pair<std::string, std::string> cases[] = {
        {"Right_TrussDepth", "NULL"}, {"ReferenceSpan", "'wide'"},
        {"RidgeDepth", "9e999"},      {"Profile", "6"},
        {"Quantity", "1e9"},          {"Left_OffsetLocationIndex", "0"},
        {"Left_SkewAngle", "-5"},
    };
    const JobRecords before = records;
    for (const auto& [column, value] : cases) {
        // Every case starts from the sound row, since the damage is rolled back at the end of the
        // round.
        job.JobDB.file().begin();
        // The spacing of 12 is a usable change in the same row. If the read wrote straight into
        // the records, it could slip in before the bad value throws.
        run("UPDATE TrussIDInfo SET ApplicationOCSpacing = 12, " + column + " = " + value);
        EXPECT_NE(errorTextOf([&] { read(records); }).find(column), std::string::npos) << column;
        EXPECT_EQ(records, before) << column;
        // The flag is raised while reading, and the exception must not leave it so.
        EXPECT_FALSE(services.flags.LoadingFromJob);
        job.JobDB.file().rollBack();
    }
}

TEST_F(MemberReader, AClipsUpliftGoesToTheRecordOfItsOwnStyle) {
    // Gives the uplift at one end from both records, the plain clip's first and the flush clip's
    // second. Exactly one should be filled when a clip is found.
    const auto uplifts = [&](End end) {
        return std::pair{records.input.BearingClipRecords[end].Uplift100,
                         records.input.ClipDesignRecords[end].Uplift100};
    };
    run("UPDATE TrussIDInfo SET Right_ClipIDIndex = 113");  // flush, after a truss with plain clips
    ASSERT_TRUE(read(records));
    EXPECT_EQ(uplifts(End::left), std::pair(800.0, 0.0));
    // The right end had a plain clip before, so the 0 shows that the record of the other style is
    // emptied and does not keep 800.
    EXPECT_EQ(uplifts(End::right), std::pair(0.0, 400.0));

    // The same the other way round: back to a plain clip, and the 400 of the flush one must go.
    run("UPDATE TrussIDInfo SET Right_ClipIDIndex = 101");
    ASSERT_TRUE(read(records));
    EXPECT_EQ(uplifts(End::right), std::pair(800.0, 0.0));

    run("UPDATE TrussIDInfo SET Right_ClipIDIndex = 111");  // not one for the top chord
    // False, yet the records are taken over: the clip gets the id 0 and neither uplift remains
    // from the 800 before.
    EXPECT_FALSE(read(records));
    EXPECT_EQ(records.input.BearingClipRecords[End::right].ClipID, 0);
    EXPECT_EQ(uplifts(End::right), std::pair(0.0, 0.0));
}

TEST_F(MemberReader, TheDesignedCopyIsPreferredUnlessAClientHasSentTheTruss) {
    // The quantity tells the copies apart: 1000 in the input copy, and 5 in the designed one once
    // it has been saved.
    const auto quantityRead = [&] {
        EXPECT_TRUE(ReadMember(services, job, PropertyDB, keys, Copy::designed, records));
        return std::pair{records.input.Quantity, job.ReadFromDesignedCopy};
    };
    // There is no designed copy yet, so the read falls back to the input copy and the flag says
    // so.
    EXPECT_EQ(quantityRead(), std::pair(1000, false));
    records.input.Quantity = 5;
    SaveTrussInput(services, job, records, {.copy = Copy::designed});
    EXPECT_EQ(quantityRead(), std::pair(5, true));
    services.flags.AutomationInputFlag = true;
    // The input copy is read although a designed one exists. The flag is still true because
    // ReadMember does not touch it on this path; it is left from the call before.
    EXPECT_EQ(quantityRead(), std::pair(1000, true));

    // Without a row for the keys, the answer is False.
    EXPECT_FALSE(
        ReadMember(services, job, PropertyDB, {"00000", "1", unusedAreaName, "Z"}, Copy::input, records));
}

// The layout that the fixture's job file holds for its truss. Twelve top panels of 286 / 12 make
// 286 inches; below, eleven such panels leave one panel length over, which is two halves of 286 /
// 24, the size of FirstWeb.
const FixedPanelLayout sampleLayout{
    .Groups = {Table<PanelGroup>{{12, 286 / 12.0, true}}, {{11, 286 / 12.0, true}}},
    .EndToLeftFirstPin = 4.25,
    .FirstWeb = 286 / 24.0,
    .NumberWebs = 1,
    .BearingPins = {1, 0, 13, 0}};

TEST_F(MemberReader, OnlyACompleteLayoutIsHandedOn) {
    // The first has a status above 7 and the second no status row at all, which throws and is
    // caught. The others lack rows, disagree on the number of panels or groups, or miss a length.
    const char* damages[] = {
        "UPDATE MasterIndex SET MemberStatus = 8",
        "DELETE FROM MasterIndex",
        "DELETE FROM PanelDesigns; DELETE FROM PanelDesigns_Misc",
        "DELETE FROM PanelDesigns_Misc",
        "DELETE FROM PanelDesigns WHERE Chord = 2",
        "UPDATE PanelDesigns_Misc SET TopPanelCount = 2",
        "UPDATE PanelDesigns SET GroupNumber = 2",
        "UPDATE PanelDesigns SET Length = NULL WHERE Chord = 2",
    };
    for (const char* damage : damages) {
        SCOPED_TRACE(damage);
        FixedPanelLayout layout;
        // Reading the sound layout first proves that the last rollback worked. It also fills the
        // variable, so that the empty layout below must come from ReadStoredLayout.
        ASSERT_TRUE(ReadStoredLayout(services, job, keys, layout));
        EXPECT_EQ(layout, sampleLayout);

        job.JobDB.file().begin();
        run(damage);
        EXPECT_FALSE(ReadStoredLayout(services, job, keys, layout));
        EXPECT_EQ(layout, FixedPanelLayout{});
        job.JobDB.file().rollBack();
    }
    // One message for eight damages: only the unknown status is reported, the rest are passed over
    // in silence.
    EXPECT_EQ(takeMessages(), "Design results from last run for member A are unavailable.\n");
}

TEST_F(MemberReader, TheMarkedPanelsOfABrokenSaveAreDeletedAndTheNextReadSucceeds) {
    // The -1 in the last column is the mark of a save that did not finish. The row joins the
    // complete, unmarked ones of the fixture.
    run("INSERT INTO PanelDesigns VALUES (1, 1, 1, 1, 10, 28.6, -1)");
    FixedPanelLayout layout;
    // This read finds the mark, deletes the row and answers False, although a complete layout lies
    // beside it.
    EXPECT_FALSE(ReadStoredLayout(services, job, keys, layout));
    EXPECT_TRUE(ReadStoredLayout(services, job, keys, layout));
    // Equality shows that only the marked row went and the unmarked ones were left alone.
    EXPECT_EQ(layout, sampleLayout);
}

}  // namespace
}  // namespace trelvapi
