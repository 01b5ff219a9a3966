/*
 * Tests CheckInputErrors, which turns an entered truss into numbered lines of faults. The fixture
 * passes a sample truss through the forms once, so a test starts from sound records, changes a few
 * fields and compares the lines that come back. Calls to check() judge the records as they stand,
 * while enter() runs the whole read first and so computes fields such as the chord slopes afresh.
 * Additional loads are judged from the job file, so checkLoads writes its rows there before it
 * checks.
 */
#include "InputChecks.h"

#include <gtest/gtest.h>

#include "platform/Texts.h"
#include "truss/services/InstalledFiles.h"
#include "truss/testing/EnteredTruss.h"

namespace trelvapi {
namespace {

// The sample must be sound before a test changes it, or the lines of a test could come from the
// sample itself; the constructor therefore expects an empty answer.
struct InputChecks : testing::Test, EnteredTruss {
    InputChecks() { EXPECT_EQ(enter(), ""); }

    // Goes straight to the checks without reading the forms, so a value that the read would
    // derive, such as ClearSpan or a chord slope, can be set by hand and is judged as set.
    ErrorLines check() { return CheckInputErrors(units, job, PropertyDB, options, records); }

    // Each row: group, type, class, start, end, start dead, end dead, start live.
    std::string checkLoads(const std::string& rows, const std::string& change = {}) {
        // Replaces the loads of the job, so cases do not add up. Rows get member type 1 and load
        // number 7, which is why the expected lines speak of load 7. DISTINCT gives a group with
        // several loads a single summary row, and the optional change has no WHERE, so it alters
        // all the rows.
        job.JobDB.file().runScript(
            "DELETE FROM LoadGroupSummary; DELETE FROM LoadGroupDetail;"
            "INSERT INTO LoadGroupDetail (MemberTypeIDIndex, LoadNumber, LoadGroup, LoadTypeID, LoadClassID, "
            "LoadStartLocation, LoadEndLocation, StartDeadLoad, EndDeadLoad, StartLiveLoad) "
            "SELECT 1, 7, * FROM (VALUES " +
            rows +
            ");"
            "INSERT INTO LoadGroupSummary (MemberTypeIDIndex, LoadGroup) "
            "SELECT DISTINCT 1, LoadGroup FROM LoadGroupDetail;" +
            (change.empty() ? "" : "UPDATE LoadGroupDetail SET " + change));
        // A line begins with CR LF, so it begins with a bar here; a line break inside a text
        // becomes a bar too.
        return platform::replaceAll(check().text.words, "\r\n", "|");
    }

    // Stays valid when a test assigns to records as a whole, because the assignment fills the same
    // object.
    TrussInput& input = records.input;
};

// Three limits are broken at once, to see that one call gathers all the lines and numbers them in
// order. Both ends are too shallow, yet they share one line.
TEST_F(InputChecks, LinesAreNumberedAndShowTheLimits) {
    input.ReferenceSpan = 800;
    input.LeftEnd.TrussDepth = input.RightEnd.TrussDepth = 9;
    // Area loads are held per square inch, so 30 PSF is 30 / 144; the line shows its limit of 40
    // in PSF again.
    records.parameters.BaseLoads.TCLiveLoad = 30 / 144.0;
    units.ListUnitSystem = imperialLists;
    EXPECT_EQ(enter(),
              "\r\n1. The clear span is longer than the series allows. Maximum = 720.000\""
              "\r\n2. The depth at an end is too small. Series minimum = 10.000\""
              "\r\n3. The application live load is too low. Minimum = 40 PSF");
    // The lines travel in one message, however many there are.
    ASSERT_EQ(services.messages.waiting().size(), 1u);
    EXPECT_FALSE(services.messages.waiting()[0].Ignore);

    // Without the imperial lists the same limit is shown as 9.980 instead of 10.000. The
    // residential floor also drops the live load line, which ends_with proves, as that line would
    // come last.
    units.ListUnitSystem = 0;
    records.parameters.MemberApplication = Application::residentialFloor;
    EXPECT_TRUE(enter().ends_with("Series minimum = 9.980\""));
}

// The default ridge of 30 is deeper than the sample's ends of 16. A ridge of 16 is refused as no
// deeper than the ends, but is accepted once one end is only 15.
void ridged(JobRecords& r, TrussProfile profile = TrussProfile::pitched, double depth = 30) {
    r.input.Profile = profile;
    r.input.RidgeDepth = depth;
}

// Makes a right cantilever that passes. The cases below take away one of its conditions at a time,
// such as the double pin or a cutoff, and expect the line for that one.
void cantilevered(JobRecords& r) {
    TrussEndInput& end = r.input.RightEnd;
    end.EndConfiguration = SupportGroup::cantilever;
    end.DoublePinFlag = true;
    end.TopChordAdjustment = end.BtmChordAdjustment = end.TopMaximumCutoff = end.BtmMaximumCutoff = 24;
    r.input.BearingClipRecords[End::right].MinimumSupportWidthDoublePin = 3.5;
}

// Series and chord indices change together, so that the chords are judged within series 2.
void doubleChord(JobRecords& r, int top = 30, int bottom = 30) {
    r.input.Series = 2;
    r.input.ChordIndex = {top, bottom};
}

// The rows often come in pairs on both sides of a limit: a bottom slope still to be found passes
// at 0.5 and fails at 0.51. A row changes no more than its fault needs, since a second line would
// fail it.
TEST_F(InputChecks, EachFaultGivesItsLineAndItsNeighbourNone) {
    struct Case {
        int text;  // 0 for a sound truss
        // A plain function pointer suffices, because the lambdas capture nothing and work on the
        // records they are given.
        void (*change)(JobRecords&);
    };
    using R = JobRecords;
    // clang-format off
    const Case cases[] = {
        {0,     [](R& r) { r.input.ClearSpan = 720; }},
        {517,   [](R& r) { r.input.Profile = TrussProfile::tapered; }},
        {598,   [](R& r) { ridged(r, TrussProfile::pitched, 16); }},
        {0,     [](R& r) { ridged(r, TrussProfile::pitched, 16); r.input.LeftEnd.TrussDepth = 15; }},
        {518,   [](R& r) { ridged(r); r.input.RightEnd.TrussDepth = 31; }},
        {521,   [](R& r) { r.input.RightEnd.TrussDepth = 48.03; }},
        {522,   [](R& r) { ridged(r, TrussProfile::pitched, 48.03); }},
        {0,     [](R& r) { ridged(r, TrussProfile::pitched, 84); r.input.Series = 6;
                           // Depths of 84 and 60 pass in series 6, although 48.03 is already too
                           // deep for the sample's series.
                           r.input.LeftEnd.TrussDepth = r.input.RightEnd.TrussDepth = 60; }},
        {524,   [](R& r) { r.parameters.BaseLoads.TCDeadLoad = 4.8 / 144; }},
        {525,   [](R& r) { r.chords.TrussChordSlope[Segment::bottomRight] = -0.247; }},
        {0,     [](R& r) { r.input.SlopeToBeFound = true; r.input.BottomChordSlopeInput = {0.5, 0}; }},
        {526,   [](R& r) { r.input.SlopeToBeFound = true; r.input.BottomChordSlopeInput = {0.51, 0}; }},
        {527,   [](R& r) { ridged(r); r.chords.TrussChordSlope[Segment::bottomLeft] = 0.01; }},
        {528,   [](R& r) { ridged(r, TrussProfile::scissors); r.chords.TrussChordSlope = {0, 0.1, 0, 0}; }},
        {529,   [](R& r) { ridged(r, TrussProfile::radiusPitched); doubleChord(r); }},
        {0,     [](R& r) { cantilevered(r); }},
        {535,   [](R& r) { cantilevered(r); r.input.RightEnd.DoublePinFlag = false; }},
        {538,   [](R& r) { cantilevered(r);
                           // Far more than the support can offer, so the cantilever fails on its
                           // width alone.
                           r.input.BearingClipRecords[End::right].MinimumSupportWidthDoublePin = 1000; }},
        {1585,  [](R& r) { cantilevered(r); r.input.RightEnd.BtmMaximumCutoff = 0; }},
        {1586,  [](R& r) { cantilevered(r); r.input.RightEnd.TopChordAdjustment = 0; }},
        {0,     [](R& r) { cantilevered(r); r.input.RightEnd.BtmMaximumCutoff = 0; r.design.PanelsLocked = true; }},
        {531,   [](R& r) { r.input.BearingClipRecords[End::right].Style = ClipStyle::pedestal;
                           r.input.RightEnd.TopChordAdjustment = -0.3; }},
        {536,   [](R& r) { r.input.BearingClipRecords[End::left].Style = ClipStyle::flush;
                           // The sample's support is 3.5 wide, so a need of 3.52 is just too much.
                           r.input.ClipDesignRecords[End::left].MinimumSupportWidthSinglePin = 3.52; }},
        {560,   [](R& r) { ridged(r); r.input.SpliceTensionConnector = true; }},
        {594,   [](R& r) { r.input.SlopeDirection = SlopeSource::fromTwoSlopes;
                           r.input.BearingLocation = BearingChords::topBottom; }},
        {595,   [](R& r) { r.input.Camber = CamberMode::matched; }},
        {1589,  [](R& r) { doubleChord(r); r.design.UserFixedMaterials = true;
                           r.design.Materials.Chords[Chord::bottom].DataMain = 1; }},
        {21524, [](R& r) { r.input.ChordIndex = {10, 52}; r.parameters.WoodReductionFactor = 0.9; }},
        {603,   [](R& r) { r.input.ChordIndex = {50, 50}; r.project.ProjectBuildingCode = 7; }},
        {21523, [](R& r) { r.input.ChordIndex = {54, 10}; r.parameters.CompressionChordAnalysis = 2; }},
        {0,     [](R& r) { r.input.LeftEnd.ReinforcementIndex = 35; r.input.LeftEnd.TopChordAdjustment = 24; }},
        {1605,  [](R& r) { r.input.LeftEnd.ReinforcementIndex = 21; r.input.LeftEnd.TopChordAdjustment = 12.02; }},
        {607,   [](R& r) { for (BearingClipRecord& clip : r.input.BearingClipRecords) clip.Style = ClipStyle::flush;
                           // Both clips are flush here, and the fault is that one of them is
                           // double and the other is not.
                           r.input.BearingClipRecords[End::right].flushKind.isDouble = true; }},
    };
    // clang-format on
    const JobRecords sample = records;
    for (const Case& c : cases) {
        // Starts from the untouched sample again, so that a change of one case cannot reach the
        // next.
        records = sample;
        c.change(records);
        const ErrorLines lines = check();
        // The rows have no names, so a failure is traced by its index and by the lines it gave.
        SCOPED_TRACE("case " + std::to_string(&c - cases) + lines.text.words);
        // The count catches extra lines, and the search below catches a wrong one. The caption is
        // searched for, not compared, because the line also carries its number.
        EXPECT_EQ(lines.count, c.text == 0 ? 0 : 1);
        if (c.text == 0) continue;
        EXPECT_NE(lines.text.words.find(services.texts.caption(TextId{c.text})), std::string::npos);
    }
}

// The locked rows pass for wet use until the bottom chord's end material is set to 1; then the
// check refuses the grade. Once unlocked, the chord indices are judged instead, and 20 above 30
// mixes LVL with another material.
TEST_F(InputChecks, LockedMaterialsAreJudgedByTheirRows) {
    host.change(propertyFile, "UPDATE ChordMaterial SET [Chord Material ID] = 52 WHERE [Series ID] = 1");
    records.parameters.WetUse = records.design.UserFixedMaterials = true;
    EXPECT_EQ(check().text.words, "");
    records.design.Materials.Chords[Chord::bottom].DataEnd = 1;
    EXPECT_EQ(check().text.words, "\r\n1. The locked chord grade is not for wet use");

    records.design.UserFixedMaterials = false;
    input.SeriesText = "Vek-N";
    doubleChord(records, 20, 30);
    EXPECT_EQ(check().text.words, "\r\n1. Vek-N: use LVL for both chords or for neither.");
}

TEST_F(InputChecks, ASkewedSupportOffersAReinforcedChordLessWidth) {
    input.LeftEnd.ReinforcementIndex = 11;
    // Adds to the support width of 3.5 and so gives the 3.75 in the sum below.
    input.LeftEnd.TopChordAdjustment = 0.25;
    input.LeftEnd.SkewAngle = 30 * radiansPerDegree;  // leaves 3.75 / cos 30 - 1.75 tan 30 = 3.3198
    const auto needing = [&](const std::string& width) {
        host.change(textFile, "UPDATE General_Strings SET English = '" + width + "' WHERE ID = 80003");
        // The texts are opened again after the change, so that the check works with the new entry.
        OpenTextDatabase(services);
        return check().text.words;
    };
    // 3.3 is below the 3.3198 that the skew leaves, and 3.35 is above it.
    EXPECT_EQ(needing("3.3"), "");
    EXPECT_EQ(needing("3.35"),
              "\r\n1. Left end. The chord needs a bearing length of at least 3.350\". Support is skewed and "
              "limits available bearing surface.");
}

// A load must start at least 1/16 inside its chord: -3.25 + 0.0625 = -3.1875 passes and -3.19 does
// not. Lines count the groups by position, not by their stored number, so group 4 is called 1 when
// alone and 2 when it follows group 2. The right end is a cantilever for the last two cases, where
// the same end load passes at one end and fails at the other.
TEST_F(InputChecks, AdditionalLoads) {
    const std::string offChord = ". Load is not located on the chord member. Load Group: 1, Load #: 7";
    struct Case {
        // The change sets a column that the rows leave out, such as the loaded chord or the
        // reference point.
        std::string rows, lines, change = {};
    };
    // The top chord begins at -3.25, the bottom chord at 0.75.
    // clang-format off
    const Case cases[] = {
        {"(4, 1, 2, -3.1875, 0, 1, 0, 0)", ""},
        {"(4, 1, 2, -3.19, 0, 1, 0, 0)", "|1" + offChord},
        {"(4, 5, 2, 0, 0, 1, 0, 0)", "|1" + offChord, "LoadingChordID = 2"},
        {"(4, 3, 2, 12, 12.5, 1, 0, 0)", "|1. Load group 1, load 7. The load is shorter than 1 inch."},
        {"(4, 3, 2, 292, 50, 1, 0, 0)",
         "|1" + offChord + "|2. Load Start Location greater than Load End Location.  Load Group: 1,  Load Number: 7"},
        {"(4, 3, 2, 0, 50, 0, 0, 1)",
         "|1. A load that replaces the top chord load needs a dead load.  Load Group: 1,  Load: 7", "AddReplaceID = 2"},
        {"(2, 4, 2, 0, 50, 10, 0, 0), (4, 4, 2, 0, 50, 10, -5, 0)",
         "|1. Load group 2, load 7. The start and end values have opposite signs."},
        {"(4, 4, 2, 0, 50, 0, 0, 0)", "|1. Load group 1, load 7. All four load values are zero."},
        {"(4, 10, 2, 0, 50, 5, 0, 0), (4, 10, 2, 0, 50, 0, 0, -3)",
         "|1. Loads placed anywhere act both up and down in one load group."},
        {"(2, 10, 2, 0, 50, 5, 0, 0), (4, 10, 2, 0, 50, 0, 0, -3)", ""},
        {"(4, 1, 3, 9, 0, 1, 0, 1), (4, 1, 5, 9, 0, 1, 0, 1), (4, 1, 6, 9, 0, 1, 0, 1), (5, 1, 4, 9, 0, 1, 0, 1)",
         "|1. A load group may hold at most three load classes."
         "|2. Wind and earthquake loads cannot share a load group."
         "|3. Snow and roof loads cannot be mixed in one truss."},
        {"(4, 7, 2, 9, 0, 1, 0, 0)", "|1. A wind screen load must be of class wind."},
        {"(2, 1, 2, 9, 0, 1, 0, 0), (4, 1, 2, 999, 0, 1, 0, 0)",
         "|1. Load location check is not prepared to check for load placement|when reference end is right or "
         "reference location is not grid line.", "ReferencePointID = 2"},
        {"(4, 6, 2, 0, 0, 1, 0, 0)", ""},
        {"(4, 6, 2, 0, 0, 1, 0, 0)", "|1. Load group 1, load 7. An end load cannot act on a cantilevered end.",
         "ReferenceLocationID = 2"},
    };
    // clang-format on
    cantilevered(records);
    for (const Case& c : cases) EXPECT_EQ(checkLoads(c.rows, c.change), c.lines) << c.rows;
}

}  // namespace
}  // namespace trelvapi
