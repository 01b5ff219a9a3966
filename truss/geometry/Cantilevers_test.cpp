/*
 * Checks the panels chosen for a cantilever on a small level truss with round dimensions, so that
 * each expected length can be added up by hand. A test changes the records it needs and calls
 * layOut(), which sets the bearing and the length and runs the layout. expectRun() then compares
 * the resulting run of one chord. Failures are read from the list on the display and from the stop
 * flag.
 */
#include "Cantilevers.h"

#include <gtest/gtest.h>

#include "truss/testing/MeshedTruss.h"

namespace trelvapi {
namespace {

constexpr double tolerance = 0.001;

// A level truss 16 deep with main panels of 24, panels of 12 to 30, and end pieces of 4 to 14. On the top
// chord it has two pins 6 apart.
struct Cantilevers : testing::Test, MeshedTruss {
    Cantilevers() : MeshedTruss(Fixture::trussA) {
        records.chords.ChordCutoff = {4, 4, 4, 4};
        records.chords.ChordCutoffMaximum = {14, 14, 14, 14};
        mesh.ends.MinimumEndPanelLength = {12, 12};
        mesh.bearings.BearingDepth = {16, 16};
        mesh.bearings.DoublePinSpacing = {6, 6};
        mesh.bearings.StarterWebAngleLimit = {22, 22, 22, 22};
        model.MainPanelLength = 24;
        model.ChordEndOffset = {12, 12, 12, 12};
    }

    // Lays out both chords `length` past the inner bearing pin. Answers false when the layout is rejected.
    bool layOut(Chord bearing, double length, End end = End::left) {
        TrussInput& input = records.input;
        input.BearingLocation = bearing == Chord::top ? BearingChords::topTop : BearingChords::bottomBottom;
        input[end].EndConfiguration = SupportGroup::cantilever;
        // Bearing on the top chord also means two pins here, which take 6 of the length, and
        // bearing on the bottom chord means one.
        input[end].DoublePinFlag = bearing == Chord::top;
        input[other(end)].EndConfiguration = SupportGroup::plain;
        records.chords.CantileverChordExtension = {length, length, length, length};
        return !LayoutCantileverPanels(context());
    }

    struct Run {
        int mainPanels, ownPanels;
        double ownLength, innerPanel;
    };
    void expectRun(Segment segment, const Run& expected) {
        const CantileverRun& run = mesh.cantilevers[segment];
        EXPECT_EQ(run.CantileverMainPanels, expected.mainPanels);
        EXPECT_EQ(run.CantileverPanelCount, expected.ownPanels);
        EXPECT_NEAR(run.CantileverPanelLength, expected.ownLength, tolerance);
        EXPECT_NEAR(run.CantileverInnerPanelLength, expected.innerPanel, tolerance);
    }
};

TEST_F(Cantilevers, KeepAsManyMainPanelsAsFit) {
    struct Case {
        const char* name;
        Chord bearing;
        double length;
        Run bears, opposite;
    };
    const Case cases[] = {
        // clang-format off
        {"two main panels leave 6",                    Chord::top,    60, {2, 0, 0, 0},    {0, 1, 28, 30}  },
        {"one short panel",                            Chord::top,    29, {0, 1, 18.5, 0}, {0, 0, 0, 27.25}},
        {"the longest third panel that fits",          Chord::bottom, 72, {2, 1, 20, 0},   {2, 0, 0, 24}   },
        {"two panels share what is too short for one", Chord::bottom, 63, {1, 2, 17.5, 0}, {1, 1, 23, 24}  },
        {"only the end piece",                         Chord::bottom, 12, {0, 0, 0, 0},    {0, 0, 0, 19.5} },
        {"two panels where one would be 32 long",      Chord::top,    64, {2, 0, 0, 0},    {1, 1, 18, 30}  },
        // clang-format on
    };
    // In the first case 60 less 6 for the pins and 48 for two main panels leaves 6. The opposite
    // chord has 12 + 60 - 30 = 42 beyond its inner panel, which is cut into 28 and the longest end
    // piece, 14. In the fourth, 63 - 48 = 15 is too long for an end piece and holds no panel of 12
    // beside one of 4, so two panels share 63 - 24 - 4 = 35.
    for (const Case& c : cases) {
        for (End end : bothEnds) {
            SCOPED_TRACE(c.name);
            ASSERT_TRUE(layOut(c.bearing, c.length, end));
            expectRun(EndChordToCode(c.bearing, end), c.bears);
            expectRun(EndChordToCode(other(c.bearing), end), c.opposite);
            // The plain end must keep an empty run, although the extensions are set for all four
            // segments.
            EXPECT_EQ(mesh.cantilevers[EndChordToCode(c.bearing, other(end))], CantileverRun{});
        }
    }
}

TEST_F(Cantilevers, TakeALengthOfTheTemplateBeforeANewOne) {
    // 20.4 leaves too short an end piece, and 20 is too near it to count.
    mesh.currentTemplate().TemplatePanelLengths[Segment::topRight] = {20.4, 20, 15};
    ASSERT_TRUE(layOut(Chord::bottom, 72));
    // Two main panels leave 24. With 20.4 the end piece would get 3.6, below its least length of
    // 4; with 15 it gets 9. Without the template a new length of 20 would be cut.
    expectRun(Segment::bottomLeft, {2, 1, 15, 0});
}

TEST_F(Cantilevers, TakeOnePanelFewerWhereOthersWouldBeTooShort) {
    mesh.ends.MinimumEndPanelLength = {20, 20};  // of 40 with an end piece two panels get 18 at most
    ASSERT_TRUE(layOut(Chord::bottom, 40));
    // One main panel of 24 would leave 16, too much for an end piece. A single panel at the limit
    // of 30 leaves 10.
    expectRun(Segment::bottomLeft, {0, 1, 30, 0});
}

TEST_F(Cantilevers, NeedNoMainPanelThatWouldBeTooLongForThem) {
    model.MainPanelLength = 40;
    model.ChordEndOffset = {20, 20, 20, 20};
    ASSERT_TRUE(layOut(Chord::bottom, 12));
    // No panel stands between the inner one and the end piece, so the inner one takes 20 + 12 less
    // the shortest end piece of 4 and a spare of 0.5.
    expectRun(Segment::topLeft, {0, 0, 0, 27.5});
    ASSERT_TRUE(layOut(Chord::bottom, 60));
    // A main panel of 40 exceeds the longest panel of 30, so none is used: two panels of 28 and an
    // end piece of 4 make up the 60.
    expectRun(Segment::bottomLeft, {0, 2, 28, 0});
}

TEST_F(Cantilevers, NameTheChordForWhichNothingFits) {
    struct Case {
        const char* name;
        double length;
        int text;
    };
    // With 20, the pins leave 14, but a panel of 12 and an end piece of 4 need 16. With 30, it is
    // the opposite chord that fails: 14.25 less an end piece of 4 leaves 10.25, under the least
    // panel of 12.
    const Case cases[] = {
        {"no room for a panel beyond two pins", 20, 41001},
        {"14.25 is too long for an end piece, and leaves no panel", 30, 41002},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        EXPECT_FALSE(layOut(Chord::top, c.length));
        ASSERT_EQ(display.lstOverLoaded.ListCount(), 1);
        EXPECT_EQ(display.lstOverLoaded.List(0), services.texts.caption(TextId{c.text}));
        // These failures do not stop the run, since a layout with other main panels may still
        // succeed.
        EXPECT_FALSE(control.DesignStopFlag);
    }
}

// A design tries hundreds of layouts: none of them may first divide such a length.
TEST_F(Cantilevers, AreRefusedWhereTheyNeedMorePanelsThanAChordMayHave) {
    for (End end : bothEnds) {
        EXPECT_FALSE(layOut(Chord::top, 1'000'000, end));
        // layOut() only tells that the layout was refused, so a second call on the same records
        // asks for the reason.
        EXPECT_EQ(LayoutCantileverPanels(context()), MeshObstacle::panelCount);
    }
}

TEST_F(Cantilevers, ObeyTheSearchAndLeaveAMatchedEndAlone) {
    // The flag is set before the layout, which clears the rest of the run but must keep this.
    mesh.cantilevers[Segment::topLeft].CantileverSkipMainLayout = true;
    ASSERT_TRUE(layOut(Chord::top, 60));
    // Of the 54 beyond the pins, one main panel takes 24, two panels of 13 take 26, and 4 remain
    // for the end piece.
    expectRun(Segment::topLeft, {1, 2, 13, 0});  // not the two main panels that fit
    EXPECT_TRUE(mesh.cantilevers[Segment::topLeft].CantileverSkipMainLayout);

    records.input.Matching = MatchingMode::leftEnd;
    EXPECT_TRUE(layOut(Chord::top, 60));
    // The run of the first layout is cleared even though the end is skipped, and skipping is no
    // failure.
    expectRun(Segment::topLeft, {0, 0, 0, 0});
}

TEST_F(Cantilevers, EndInAVerticalWeb) {
    records.input.LeftEnd.CantileverVerticalWebs = {true, true};
    ASSERT_TRUE(layOut(Chord::bottom, 30));
    // The bearing chord first gets one main panel and an end piece of 6, to which the opposite
    // chord finds no match. Split in two, the 24 gives 12 and 12, and the opposite chord may have
    // a panel: 42 - 12.023 - 6 = 23.977.
    expectRun(Segment::bottomLeft, {0, 2, 12, 0});        // the one main panel is halved
    expectRun(Segment::topLeft, {0, 1, 23.977, 12.023});  // 13 tan 0.1 degrees past the bearing

    // The inner panel must reach past the bearing and would now be 29.023, just over the longest
    // one allowed. More panels cannot cure this, so the run is stopped as well.
    model.ChordEndOffset[Segment::topLeft] = 29;
    EXPECT_FALSE(layOut(Chord::bottom, 30));
    EXPECT_TRUE(control.DesignStopFlag);
    EXPECT_TRUE(display.lstOverLoaded.List(0).starts_with("Can't find a panel layout in cantilever"));
}

}  // namespace
}  // namespace trelvapi
