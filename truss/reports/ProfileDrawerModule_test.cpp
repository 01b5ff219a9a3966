/*
 * Tests the checks and requests for profile drawings, and the data that the writer receives. A
 * recording writer notes what it is told in a Requests struct owned by the fixture, since each
 * request makes its own writer and drops it. The fixture starts with a small model whose length
 * and bottom slope a test can set. The last tests run a whole design instead and compare the
 * transfer with geometry worked out by hand.
 */
#include "ProfileDrawerModule.h"

#include <gtest/gtest.h>

#include <cmath>

#include "platform/testing/ScriptedPrinters.h"
#include "truss/testing/DesignedTruss.h"
#include "truss/testing/HandModel.h"

namespace trelvapi {
namespace {

using namespace platform;

// What a writer was told.
struct Requests {
    PanelArrays panels;
    std::optional<ProfileTransfer> truss;
    std::vector<Paper> printed;
    // The first flag makes only takePanels throw; the second makes both ways of printing throw.
    bool refusesPanels = false, fails = false;
};

struct RecordingWriter : CWriter {
    // Keeps a reference, so the notes outlive the writer, which is destroyed when its request
    // ends.
    explicit RecordingWriter(Requests& told) : told(told) {}

    void takePanels(const PanelArrays& panels) override {
        if (told.refusesPanels) throw Error(errTypeMismatch, "Type mismatch");
        told.panels = panels;
    }
    void WriteLatticaProfileTransferFile(const ProfileTransfer& truss) override { told.truss = truss; }
    void ProfileVPrint(const ProfileRequest&, const ProfilePaper& paper) override {
        if (told.fails) throw Error(errPrinter, "Out of paper");
        told.printed.push_back(paper.PaperSize);
    }
    void ProfilePrint(const ProfileRequest& request, const ProfilePaper& paper,
                      const ProfilePrinter&) override {
        // Both ways of printing land in the same list and fail by the same flag.
        ProfileVPrint(request, paper);
    }
    void ProfileDialog(const ProfileRequest&, const ProfileCaller&) override {}

    Requests& told;
};

struct Profile : testing::Test, DesignedTruss {
    // Puts the recording writer in place of the context's default, builtInWriter, before any test
    // makes a request.
    Profile() : DesignedTruss(Fixture::trussA) {
        giveModel(300);
        profile.makeWriter = [this] { return std::make_unique<RecordingWriter>(told); };
    }

    void giveModel(double length, double tangent = 0) {
        // The first chord runs from 0 to length and the second is 12 inches shorter, so
        // TrussLength answers length.
        run.mesh.model = levelModel({0, 3, length - 3, length}, {6, 15, length - 6});
        // Stored as an angle, because checkSlope takes the tangent of it again.
        records.chords.TrussChordSlope[Segment::bottomLeft] = std::atan(tangent);
    }
    void printOnOffice() { PrintProfileOnPrinter(profile, printers, {"Office", 0, 0, "printer.txt"}); }

    Requests told;
    ScriptedPrinters printers;
    // The context refers to this variable: a test picks the paper by setting it, and PrintProfile
    // writes its own choice into it.
    Paper paper = Paper::letter;
    ProfileContext profile{{services, units, PropertyDB, records, run, "0"}, job, paper};
};

double lengthOf(const std::vector<PanelColumn>& columns) {
    double length = 0;
    for (const PanelColumn& column : columns) length += column.count * column.length;
    return length;
}

TEST_F(Profile, TheLongerTheTrussTheFlatterItMustBe) {
    struct Case {
        double length, tangent;
        const char* limit;  // none when it can be drawn
        Paper paper;
    };
    // The tangents sit just beside the limits. At 360 inches 0.6666 is below 0.66667, and -0.6667
    // is above it once the sign is dropped. A length of 420 still allows 0.58335, while 420.01
    // already falls under the limit of 0.5.
    const Case cases[] = {
        {360, 0.6666, nullptr, Paper::letter},
        {360, -0.6667, "up to 30 feet, the maximum bottom chord slope for the profile drawer is 8/12.",
         Paper::letter},
        {420, 0.58335, nullptr, Paper::letter},
        {420.01, 0.5001, "between 35 and 42 feet", Paper::letter},
        {840, 0.33335, nullptr, Paper::letter},
        {1200, 0.2501, "between 70 and 100 feet", Paper::legal},
        {1201, 0.1667, "greater than 100 feet", Paper::tabloid},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.length);
        giveModel(c.length, c.tangent);
        const ErrorLines problems = CheckProfileAvailable(profile);
        EXPECT_EQ(problems.count, c.limit ? 1 : 0);
        EXPECT_TRUE(!c.limit ||
                    problems.text.words.starts_with(std::string("1. For truss lengths ") + c.limit));
        // PrintProfile does not test the slope, so it prints the refused cases too, on a paper
        // chosen by length alone.
        ASSERT_TRUE(PrintProfile(profile));
        EXPECT_EQ(told.printed.back(), c.paper);
    }
}

TEST_F(Profile, IsPrintedOnlyWithoutAProblem) {
    // The printer knows the paper only by its other name, yet the writer must still be asked for
    // tabloid.
    printers.papers = {Paper::elevenBySeventeen};
    paper = Paper::tabloid;
    printOnOffice();
    EXPECT_EQ(told.printed, std::vector{Paper::tabloid});

    paper = Paper::legal;
    // A tangent of 1 is far too steep, but a what-if design skips that test, so the second line is
    // about the paper.
    giveModel(300, 1);
    run.loads.groups.LoadGroupsChosen = true;
    printOnOffice();
    EXPECT_EQ(told.printed.size(), 1u);
    EXPECT_TRUE(
        takeMessages().starts_with("1. Profile is not available for \"What If\" designs.\r\n"
                                   "2. An error occurred setting up the paper size"));
}

TEST_F(Profile, FailuresOfTheWriterAreTold) {
    told.fails = told.refusesPanels = true;
    EXPECT_FALSE(PrintProfile(profile));
    EXPECT_EQ(takeMessages(), "");
    // The failure that PrintProfile only answers with false is told here, with its number and
    // description.
    printOnOffice();
    EXPECT_EQ(takeMessages(), "Unexpected error occured: \r\n482\r\nDescription: Out of paper\n");
    // Refused panels stop the request, so no transfer reaches the writer.
    WriteProfileTransfer(profile, "A.qwp");
    EXPECT_EQ(takeMessages(), "The panel layout could not be handed to the profile writer.\n");
    EXPECT_FALSE(told.truss);
}

TEST_F(Profile, ThatThereIsNoWriterIsToldOnlyToAPerson) {
    // With this maker the requests meet errNoComponent. It stays untold under the fixture's
    // APIMode until the main window is open.
    profile.makeWriter = builtInWriter;
    EXPECT_FALSE(PrintProfile(profile));
    WriteProfileTransfer(profile, "A.qwp");
    EXPECT_EQ(takeMessages(), "");

    services.flags.MainWindowOpen = true;
    ShowProfileDialog(profile, {});
    EXPECT_TRUE(takeMessages().starts_with("The QWProfiler project must be added"));
}

TEST(PanelArrays, TheRunThatHoldsTheRidgeBecomesTwo) {
    TrussModel model = levelModel({0, 3, 27, 51, 75, 99, 123, 126}, {6, 15, 39, 63, 87, 111, 120});
    const ByChord<PanelGroups> groups{PanelGroups{{1, 3}, {5, 24}, {1, 3}},
                                      PanelGroups{{1, 9}, {4, 24}, {1, 9}}};
    using Columns = std::vector<PanelColumn>;
    const auto topWithRidgeAt = [&](int node, TrussProfile profile = TrussProfile::pitched) {
        model.RidgeNode = node;
        const PanelArrays arrays = BuildPanelArrays(model, profile, groups);
        // No apex member is set, so the bottom chord stays in one column wherever the ridge lies.
        EXPECT_EQ(arrays.vBtmPanels, Columns(1, {4, 24}));
        return arrays.vTopPanels;
    };
    // Node 9 ends the third of five panels, which gives 3 and 2. At node 13 the ridge falls at the
    // end of the run, so no empty column follows. A parallel profile ignores RidgeNode.
    EXPECT_EQ(topWithRidgeAt(9), (Columns{PanelColumn{3, 24}, PanelColumn{2, 24}}));
    EXPECT_EQ(topWithRidgeAt(13), Columns(1, {5, 24}));
    EXPECT_EQ(topWithRidgeAt(9, TrussProfile::parallel), Columns(1, {5, 24}));
}

TEST(WebArray, NamesEachWebsTubeAndPins) {
    Table<WebMaterialRow> tubes = Table<WebMaterialRow>::withRows(2);
    tubes[2].Diameter = 1.5;
    tubes[2].Gauge = 16;
    const char* types[] = {"", "S", "L", "T", ""};
    // Counts 0 and 4 lie outside the known zones and must give an empty type. The 1 in the
    // expected row is not set by BuildWebArray but is the row's own default.
    for (int zones = 0; zones <= 4; ++zones) {
        WebDesign web;
        web.MaterialRow = 2;
        web.PinZones = zones;
        EXPECT_EQ(BuildWebArray({web}, tubes).at(0), (ProfileWeb{1.5, 16, 1, types[zones]}));
    }
}

TEST_F(Profile, ALevelTrussIsHandedOverWhole) {
    design(TrussShape{});
    WriteProfileTransfer(profile, "A.qwp");

    ASSERT_TRUE(told.truss) << takeMessages();
    const ProfileTransfer& truss = *told.truss;
    const ProfileEnd &left = truss.ends[End::left], &right = truss.ends[End::right];
    EXPECT_EQ(truss.ReleaseNumber, "R1");
    EXPECT_EQ(truss.shape.LeftDepth, 16);
    EXPECT_FALSE(truss.shape.RightDepth);
    EXPECT_NEAR(truss.fTopChordLength, 287.5, 0.001);  // both ends are cut a quarter inch short
    // The columns hold only the inner panels, so both cutoffs are added to reach the whole chord.
    EXPECT_NEAR(lengthOf(told.panels.vTopPanels) + left.TopCutoff + right.TopCutoff, 287.5, 0.2);
    EXPECT_EQ(left.BrgPin1, 1);
    EXPECT_EQ(right.BrgPin1, model.TopChordMemberCount - 1);
    EXPECT_FALSE(right.DoubleBearings);
    EXPECT_NE(right.sBearingInfo.find(" at right end, "), Text::npos);
    EXPECT_FALSE(truss.sTopChordMaterial.empty());
    // A chord without a ridge has no right half, so that half's material stays empty.
    EXPECT_EQ(truss.sTopChordMaterialRight, "");
    // The rows come from the design's web table and the count from the mesh, so this checks that
    // the two agree.
    ASSERT_EQ(std::ssize(truss.vWebs), truss.ValidWebRows);
    ASSERT_GT(truss.BridgingRows, 0);
    for (const std::string& place : truss.BridgingLocs) EXPECT_GT(std::stoi(place), 1);

    // The truss is not designed again, so the change comes from the transfer alone: the left
    // cutoff becomes 0 and the chord shrinks by the same amount.
    records.input.BearingClipRecords[End::left].Style =
        ClipStyle::flush;  // what lies in the clip is no lumber
    const ProfileTransfer flush = profileTransfer(profile, "A.qwp");
    EXPECT_EQ(flush.ends[End::left].TopCutoff, 0);
    EXPECT_NEAR(flush.fTopChordLength, 287.5 - left.TopCutoff, 0.001);
}

TEST_F(Profile, TheHalvesOfARidgedTrussAreHandedOverApart) {
    struct Case {
        TrussProfile profile;
        double ridgeDepth, bottomSlope;
    };
    const Case cases[] = {
        {TrussProfile::pitched, 28, 0},
        {TrussProfile::radiusPitched, 20, 0},
        {TrussProfile::scissors, 24, 1},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(numberOf(c.profile));
        design({.profile = c.profile, .slope = c.bottomSlope, .ridgeDepth = c.ridgeDepth});
        ASSERT_TRUE(run.isFinished);
        WriteProfileTransfer(profile, "A.qwp");

        const ProfileTransfer& truss = told.truss.value();
        // The ends are 16 deep, so a ridge depth of 28 rises 12 inches over 12 feet, or 1 in 12.
        // The scissors case adds its bottom slope: 1 + 8/12 is about 1.667.
        const double topSlope = c.bottomSlope + (c.ridgeDepth - 16) / 12;  // over 12 ft
        // Half of 287.5, stretched along the slope: at 1 in 12 it is 143.75 * 12.0416 / 12, about
        // 144.25.
        const double half = 143.75 * std::hypot(12, topSlope) / 12;
        EXPECT_NEAR(truss.shape.TopChordSlope, topSlope, 0.05);
        EXPECT_NEAR(truss.shape.TopChordSlopeRight.value(), -topSlope, 0.05);
        EXPECT_NEAR(truss.fTopChordLength, half, 1.5);
        EXPECT_NEAR(truss.fTopChordLengthRight, half, 1.5);
        EXPECT_EQ(truss.shape.RidgeDepth, c.ridgeDepth);
        // Of these cases only the radius pitched one has a ridge correction, and only the scissors
        // have a bottom chord in two halves.
        EXPECT_EQ(truss.shape.RidgeCorrection > 0, c.profile == TrussProfile::radiusPitched);
        EXPECT_EQ(truss.fBtmChordLengthRight > 0, c.profile == TrussProfile::scissors);
    }
}

}  // namespace
}  // namespace trelvapi
