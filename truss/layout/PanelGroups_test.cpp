/*
 * Checks the grouping of panels on chords laid by hand, mostly by comparing the groups in words.
 * Each test lays the panels or alters the fixture's inputs, builds the groups and reads the layout
 * or the forms. The building must be repeated after each change, which `built` does by itself and
 * the other tests do explicitly where they need groups.
 */
#include "PanelGroups.h"

#include "LayoutTest.h"
#include "LayoutTexts.h"

namespace trelvapi {
namespace {

struct Groups : LayoutTest {
    // Rebuilds both chords on every call, so a change of options between two calls shows in the
    // second.
    std::string built(Chord chord) {
        BuildPanelGroups(context);
        return inWords(layout.groups.Plain[chord]);
    }
};

TEST_F(Groups, OfTrussRAreListed) {
    EXPECT_EQ(built(Chord::top), "3 12x24* 3");
    EXPECT_EQ(built(Chord::bottom), "9 11x24* 9");

    quenmar::cfrmDesign& form = forms.gfrmDesign;
    // A line left from earlier, to prove that the list is emptied before it is filled.
    form.lstPanels.AddItem("of the layout before");
    listPanelLayout(context, LayoutDisplay(form), 7);
    EXPECT_EQ(linesOf(form.lstPanels),
              (std::vector<std::string>{"Different panel lengths: 1", "Top panels: 12@ 24.0000\"",
                                        "Bottom panels: 11@ 24.0000\""}));
    EXPECT_EQ(form.txtPreviousLayoutNbr.Text(), "7");
    // Two fewer than the members of the top chord, which has an end piece on either side.
    EXPECT_EQ(form.txtPreviousNbrTopPanels.Text(), "12");
}

TEST_F(Groups, HaveOneMainGroup) {
    struct Case {
        const char* name;
        std::vector<double> panels;
        const char* groups;
    };
    // The mesh's main length is 24 here. So 2x24 beats 3x20 as the length laid, whereas a lone 24
    // gives way to 2x20. Where no 24 is present the fullest inner group wins, subject to the
    // series' limit.
    const Case cases[] = {
        {"a running mean", {24, 24.0008, 24}, "9 3x24.0002* 9"},
        {"as laid, though not the fullest", {20, 20, 20, 24, 24}, "9 3x20 2x24* 9"},
        {"the first of two as laid", {24, 24, 20, 24, 24}, "9 2x24* 20 2x24 9"},
        {"a single panel as laid yields", {20, 20, 24}, "9 2x20* 24 9"},
        {"the longer of two as full", {20, 20, 22, 22, 21, 21}, "9 2x20 2x22* 2x21 9"},
        {"not below the series' limit", {8, 8, 8, 20}, "9 3x8 20* 9"},
        {"unless all are", {8, 8, 7}, "9 2x8* 7 9"},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        layBottomPanels(c.panels);
        EXPECT_EQ(built(Chord::bottom), c.groups);
    }
}

TEST_F(Groups, OfTheTopChordFollowTheBottomOnesUnlessTheUserHasChosen) {
    layPanels({20, 24, 24, 24}, {20, 20, 22});
    // The groups on top are 3, 20, 3x24 and 3, so number 4 is the last one and cannot be the main
    // group. Number 3 on the bottom is the 22.
    layout.groups.PresetMainGroup = {4, 3};  // the top one is an end piece
    // The presets do not count yet. The bottom chord takes 2x20 as its fullest group, and the top
    // chord follows with its single 20, although 3x24 is fuller.
    EXPECT_EQ(built(Chord::top), "3 20* 3x24 3");
    EXPECT_EQ(model.MainPanelLength, 24);

    options.FixedLayoutRequested = true;
    // Now the top chord chooses for itself: its preset is rejected and 3x24 wins as the length
    // laid.
    EXPECT_EQ(built(Chord::top), "3 20 3x24* 3");
    EXPECT_EQ(built(Chord::bottom), "9 2x20 22* 9");
    // The bottom preset made 22 the main length, and the build passed it on to the model.
    EXPECT_EQ(model.MainPanelLength, 22);
}

TEST_F(Groups, DifferMoreAtARoundedRidge) {
    layPanels({24.1, 24, 24, 24.1, 24.1, 24, 24, 24}, std::vector(7, 24.0));
    input.Profile = TrussProfile::radiusPitched;
    // The ridge lies between the fourth and the fifth panel, so their 24.1 falls under the wide
    // tolerance and joins the 24s. The first panel is too far away and keeps a group of its own.
    model.RidgeNode = 11;
    EXPECT_EQ(built(Chord::top), "3 24.1 7x24* 3");
}

TEST_F(Groups, GrowWithTheLayout) {
    std::vector<double> top, bottom;
    for (int panel = 0; panel < 20; ++panel) top.push_back(20 + 0.25 * panel);
    // Set off by 0.125 from the top lengths, so no two match: 20 on top and 19 below make 39
    // lengths. The 22 groups on top include both end pieces.
    for (int panel = 0; panel < 19; ++panel) bottom.push_back(20.125 + 0.25 * panel);
    layPanels(top, bottom);
    BuildPanelGroups(context);
    EXPECT_EQ(layout.groups.Plain[Chord::top].size(), 22);
    EXPECT_EQ(CountDistinctPanelLengths(layout.groups, chords), 39);
}

TEST_F(Groups, ASecondMainLengthNeedsThreePanelsAndRoomOnTheDrill) {
    struct Case {
        std::vector<double> others;
        double second;
    };
    const Case cases[] = {
        {{20, 20}, 24},
        {{20, 20, 22, 20}, 20},
        {{22.9, 22.9, 22.9}, 24},
        {{19, 19, 19, 20, 20, 20}, 20},
        {{19, 19, 19, 19, 20, 20, 20}, 19},
    };
    input.Series = 2;
    // With the allowance of 0.125 a second length must lie at least 1.125 from the main one; 22.9
    // is 1.1 from 24 and fails.
    properties.Series.MinimumDistanceBetweenMains = 1;
    for (Case c : cases) {
        // Five panels of 24 in front keep 24 the main length in every case. The loop takes each
        // case by copy because this alters it.
        c.others.insert(c.others.begin(), 5, 24);
        layBottomPanels(c.others);
        BuildPanelGroups(context);
        EXPECT_EQ(MainPanelLengths(context, Chord::bottom, SecondMain::search), (MainLengths{24, c.second}));
        EXPECT_EQ(MainPanelLengths(context, Chord::bottom, SecondMain::skip), (MainLengths{24, 24}));
    }
}

TEST_F(Groups, ADoubleChordHasAMainLengthOnEitherSideOfItsRidge) {
    // Left of the ridge 2x24 outnumbers the single 20 and 26. On the right 2x22 and 2x18 are as
    // full, and 22 covers more.
    layPanels({20, 24, 24, 26, 22, 22, 18, 18}, std::vector(7, 22.0));
    input.Profile = TrussProfile::pitched;
    model.RidgeNode = 11;
    properties.Series.DoubleChord = true;
    BuildPanelGroups(context);
    // Two lengths come back even with `skip`, since the ridge is dealt with before any search.
    EXPECT_EQ(MainPanelLengths(context, Chord::top, SecondMain::skip), (MainLengths{24, 22}));
}

TEST_F(Groups, TheStatusTellsHowFarTheSpanIsMissed) {
    quenmar::cfrmPanels& form = forms.gfrmPanels;
    form.BackColor = 0xC0C0C0;
    // As numbers, 255 is the red and 65535 the yellow of the status bar; the form's own grey shows
    // that the colour was left alone. The last two spans miss by less than 0.02.
    for (const auto& [clearSpan, colour] :
         {std::pair{283.2, 255}, {283.6, 65535}, {283.51, 0xC0C0C0}, {283.5, 0xC0C0C0}}) {
        input.ClearSpan = clearSpan;
        ReportPanelLayout(context, form);
        EXPECT_EQ(form.txtStatusBarPanel[1].BackColor, colour) << clearSpan;
    }
    EXPECT_EQ(form.txtStatusBarPanel[0].Text(), "Span between bearing pins: " + units.lengthText(288));
    EXPECT_EQ(form.txtStatusBarPanel[2].Text(), "Web pairing: all or nearly all webs");
    EXPECT_EQ(WebPairingPercentage(model), 100);

    model.WebMemberCount = 6;
    // The two 40s are a pair, and so are 52 and 52.005, which differ by less than 0.01. That is 4
    // of 6 webs, below the 75 percent that avoids yellow.
    model.MemberLength = {30, 40, 40, 52, 52.005, 61};
    ReportPanelLayout(context, form);
    EXPECT_EQ(form.txtStatusBarPanel[2].Text(), "Web pairing: 67% of the webs");
    EXPECT_EQ(form.txtStatusBarPanel[2].BackColor, 65535);
}

}  // namespace
}  // namespace trelvapi
