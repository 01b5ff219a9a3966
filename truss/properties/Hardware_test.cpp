/*
 * Exercises the clip, reinforcement and ridge connector lookups, and the series lists, on a
 * FloorTruss that opens its own copy of the installed data. SQL given to the constructor changes
 * that copy before the database opens, so a test that needs other rows builds another truss.
 * Within a test the records in `truss.input` are set by hand and read again, and messages pile up
 * in the truss's services. A count of messages therefore covers all that the test did before it.
 */
#include "Hardware.h"

#include "PropertiesTest.h"
#include "SeriesLists.h"
#include "truss/records/InputQuestions.h"

namespace trelvapi {
namespace {

// Goes the way of a caller: the support type gives the query name, and the query runs for the
// series that the truss has at that moment. A test can thus change `Series` between two calls.
BearingClipList clipList(FloorTruss& truss, int supportType, bool onTop, bool cantilevered,
                         bool without201 = false) {
    return ReadBearingClipList(truss.services, truss.database, truss.project, truss.input.Series,
                               BearingQueryName(supportType, onTop, cantilevered), without201);
}

Table<int> idsOf(const BearingClipList& clips) {
    Table<int> ids;
    for (const BearingClipRow& clip : clips) ids.add(clip.BearingClipID);
    return ids;
}

// Clip 113 is offered for support type 0 on the top chord, but drops out when the end is
// cantilevered. The lists count from 1, so `[3]` of 101, 102, 105, 113 is clip 105.
TEST(Hardware, ListsTheClipsThatSuitASupport) {
    FloorTruss truss;
    EXPECT_EQ(idsOf(clipList(truss, 0, true, false)), (Table<int>{101, 102, 105, 113}));
    EXPECT_EQ(idsOf(clipList(truss, 0, true, true)), (Table<int>{101, 102, 105}));
    EXPECT_EQ(idsOf(clipList(truss, 7, false, true)), (Table<int>{111, 112}));
    EXPECT_EQ(idsOf(clipList(truss, 25, false, false)), (Table<int>{101, 105}));
    EXPECT_EQ(BearingQueryName(40, true, false), "");

    EXPECT_EQ(clipList(truss, 0, true, false)[3],
              (BearingClipRow{105, 105, ClipStyle::rotated, "Chord clip, light", 70105, 400, 640, 2.5, 3.5}));
    // With support type 11 the row of the clip carries no uplift of its own. The uplift comes from
    // the reinforcement, which is read separately and gives 640 lb.
    EXPECT_EQ(clipList(truss, 11, true, false)[1].Uplift100, 0);
    EXPECT_EQ(ReadReinforcementUplift(truss.database, 11).UpliftMax[DesignMethod::allowableStress], 640);
    EXPECT_TRUE(truss.messages().empty());

    truss.input.Series = 3;
    EXPECT_TRUE(clipList(truss, 0, true, false).empty());
    // Must hold before the message is indexed; it also shows that the lists read above reported
    // nothing.
    ASSERT_EQ(truss.messages().size(), 1u);
    EXPECT_EQ(truss.messages()[0].MessageString,
              "Reinforcement selected does not have an appropriate bearing clip.");
}

// The default clip changes places with the first one and the rest stay put: 101, 102, 105 becomes
// 105, 102, 101, not 105, 101, 102. Without a default for the chord asked for, the order stays as
// it was.
TEST(Hardware, PutsTheDefaultClipFirst) {
    FloorTruss lightFirst(Fixture::none, "DELETE FROM [ZanthB Bearing Clip Info] WHERE DIndex IN (101, 102)");
    EXPECT_EQ(idsOf(clipList(lightFirst, 0, true, true)), (Table<int>{105, 102, 101}));

    // The one row that is left is no default for the top chord.
    FloorTruss noDefault(Fixture::none,
                         "DELETE FROM [ZanthB Bearing Clip Info] WHERE DIndex <> 105;"
                         "UPDATE [ZanthB Bearing Clip Info] SET TopBottom = 'Bottom'");
    EXPECT_EQ(idsOf(clipList(noDefault, 0, true, true)), (Table<int>{101, 102, 105}));
}

// Clip 201 is put into the data first, as the second choice of the bottom chord. The flag drops it
// there, while the list for the top chord still begins with 201 although the flag is set.
TEST(Hardware, LeavesClip201OffTheBottomChordOnRequest) {
    FloorTruss truss(Fixture::none, "UPDATE BearingOption SET [Bearing Clip ID] = 201 WHERE DIndex = 212");
    truss.input.Series = 2;
    EXPECT_EQ(idsOf(clipList(truss, 0, false, false, false)), (Table<int>{211, 201}));
    EXPECT_EQ(idsOf(clipList(truss, 0, false, false, true)), (Table<int>{211}));
    EXPECT_EQ(clipList(truss, 0, true, false, true)[1].BearingClipID, 201);
}

// Reading a clip replaces what depends on its id and keeps the uplift chosen earlier, here 800.
// For a flush clip the 2.25 that a plain clip left in PTEFIX must go, which the comparison of the
// whole record proves. The flush clip also fills the design record of its end.
TEST(Hardware, ReadsThePlainAndTheFlushClipOfATruss) {
    FloorTruss truss(Fixture::none, "UPDATE FlushClip SET [Moment Arm] = 0.75");
    ByEnd<BearingClipRecord>& clips = truss.input.BearingClipRecords;
    clips = {
        BearingClipRecord{.ClipID = 102, .Uplift100 = 800},
        {.ClipID = 113, .PTEFIX = 2.25}  // left by a plain clip
    };
    ASSERT_TRUE(ReadBearingClipInfo(truss.services, truss.database, truss.input));
    EXPECT_EQ(clips[End::left].Style, ClipStyle::centredPin);
    EXPECT_EQ(clips[End::left].PTEFIX, 2);
    EXPECT_TRUE(clips[End::left].AllowableReactionBasedOnCutoff);
    EXPECT_EQ(clips[End::left].Uplift100, 800);
    EXPECT_EQ(clips[End::right],
              (BearingClipRecord{.ClipID = 113, .Style = ClipStyle::flush, .MomentArm = 0.75}));
    EXPECT_EQ(truss.input.ClipDesignRecords[End::right].ClipID, 113);
    EXPECT_EQ(truss.input.ClipDesignRecords[End::right].SupportPinToLastPin, 4);

    // Clip 215 has no row in the data as it stands, so the read fails although the left clip is
    // found.
    clips[End::right].ClipID = 215;
    EXPECT_FALSE(ReadBearingClipInfo(truss.services, truss.database, truss.input));

    EXPECT_EQ(ReadClipStyle(truss.services, truss.database, 204), ClipStyle::pedestal);
    EXPECT_EQ(ReadClipStyle(truss.services, truss.database, 113), ClipStyle::flush);
    EXPECT_EQ(ReadClipStyle(truss.services, truss.database, 999), ClipStyle::rotated);
    // Only the unknown clip 999 leaves a message; the two styles found before it leave none.
    ASSERT_EQ(truss.messages().size(), 1u);
    EXPECT_EQ(truss.messages()[0].MessageString, truss.services.texts.caption(TextId{9505}));
}

// Each case renames the row of clip 113 and changes nothing else in it, so the kind can only
// follow from the id. The left end keeps clip 101 and must show the default kind, so that nothing
// spills over from the right end.
TEST(Hardware, TellsTheKindsOfFlushClip) {
    const std::pair<int, FlushClipKind> cases[] = {
        {114, {.hasSecond = true}},
        {215, {}},
        {216, {.isDouble = true}},
        {317, {.hasSecond = true, .isDouble = true}},
    };
    for (const auto& [clipID, kind] : cases) {
        SCOPED_TRACE(clipID);
        FloorTruss truss(Fixture::none, "UPDATE FlushClip SET [Bearing Clip ID] = " + std::to_string(clipID) +
                                            " WHERE [Bearing Clip ID] = 113");
        truss.input.BearingClipRecords[End::right].ClipID = clipID;
        ASSERT_TRUE(ReadBearingClipInfo(truss.services, truss.database, truss.input));
        EXPECT_TRUE(bIsClipEndConfiguration(truss.input, End::right));
        EXPECT_EQ(truss.input.BearingClipRecords[End::right].flushKind, kind);
        EXPECT_EQ(truss.input.BearingClipRecords[End::left].flushKind, FlushClipKind{});
    }
}

// Both ends keep clip 101, which by itself gives 2.25 and 1. One truss serves all cases on
// purpose: type 24 comes after type 15, which set 3 and 1.25, and must bring back 2.25 and 1.
// Values left from an earlier read would show there, and a change to the wrong end would show in
// the last check.
TEST(Hardware, LetsAReinforcementOverruleTheClip) {
    struct Case {
        int supportType, series;
        double skew, pinToEnd, leastBearing;
    };
    const Case cases[] = {
        // clang-format off
        {0,  1, 0,   2.25, 1   },
        {11, 1, 0.5, 2.5,  1.25},
        {23, 7, 0,   2.5,  1.25},
        {15, 7, 0.5, 3,    1.25},
        {24, 1, 0,   2.25, 1   },
        {35, 7, 0.5, 2.5,  1   },
        // clang-format on
    };
    FloorTruss truss;
    for (const Case& c : cases) {
        SCOPED_TRACE(c.supportType);
        truss.input.Series = c.series;
        truss.input.RightEnd.ReinforcementIndex = c.supportType;
        truss.input.RightEnd.SkewAngle = c.skew;
        ASSERT_TRUE(ReadBearingClipInfo(truss.services, truss.database, truss.input));
        EXPECT_EQ(truss.input.BearingClipRecords[End::right].PTEFIX, c.pinToEnd);
        EXPECT_EQ(truss.input.BearingClipRecords[End::right].MinimumPinBearing, c.leastBearing);
        EXPECT_EQ(truss.input.BearingClipRecords[End::left].PTEFIX, 2.25);
    }
}

// No id counts as success and resets the record to its defaults, whereas an id that the data lacks
// for this project answers False.
TEST(Hardware, ReadsOrClearsTheRidgeConnector) {
    FloorTruss truss;
    const auto read = [&](std::optional<int> style) {
        truss.input.RidgeConnectorID = style;
        return ReadRidgeConnectorInfo(truss.database, truss.project, truss.input);
    };
    EXPECT_TRUE(read(1));
    EXPECT_EQ(truss.input.RidgeConnector, (RidgeConnectorRecord{10, 2, 4, 2, 6000, 5000, 5000}));
    EXPECT_FALSE(read(2));  // that of series N
    EXPECT_TRUE(read(std::nullopt));
    EXPECT_EQ(truss.input.RidgeConnector, RidgeConnectorRecord{});
}

// The lists come from the text database and the chord table from the property database, so the
// loop checks that both give a grade the same label. Grade 10 is listed twice, with different
// flags. An id without a row throws an error that names the query, the file and the id.
TEST(SeriesLists, OfferWhatThePropertyDataHolds) {
    FloorTruss truss;
    const TextDatabase& texts = truss.services.texts;
    const Table<SeriesChord> grades = ReadSeriesChords(texts, 1, Chord::bottom);
    EXPECT_EQ(grades, (Table<SeriesChord>{{10, true}, {10, false}, {11, false}, {12, false}, {13, false}}));
    const Properties read = truss.properties();
    for (const ChordMaterialRow& grade : read.ChordMaterialTable) {
        EXPECT_EQ(ChordLabel(texts, grade.ChordMaterialID), grade.Label);
    }
    EXPECT_EQ(RidgeConnectorLabel(texts, ReadSeriesRidgeConnectors(texts, 2)[1]), "Double ridge plate");
    EXPECT_EQ(platform::errorTextOf([&] { ChordLabel(texts, 99); }),
              "3021: 'qryChordLabels' of TEXT_QW.MDB has no row for ChordID '99'.");
}

}  // namespace
}  // namespace trelvapi
