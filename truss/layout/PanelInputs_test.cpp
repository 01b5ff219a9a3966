/*
 * Checks how a panel layout travels between the mesh, the Panels dialog and the FixedPanelLayout
 * that is stored. The tests set cells and boxes of the form directly, then compare what
 * ShowPanelLayout or ReadPanelInputs answers, as a whole layout or as groups in words. In those
 * words 2x20.0625 is a quantity and a length, and a star marks the group whose flag is true.
 */
#include "PanelInputs.h"

#include "LayoutTest.h"
#include "platform/testing/ErrorOf.h"

namespace trelvapi {
namespace {

struct PanelsDialog : LayoutTest {
    quenmar::cfrmPanels& form = forms.gfrmPanels;
};

TEST_F(PanelsDialog, TakesTheLayoutOfTrussR) {
    // Leaves an old quantity in column 2. The expected top chord has a single group, so showing
    // the layout must clear the columns it does not fill.
    form.grdTopPanels.SetText(2, quantityRow, "4");
    FixedPanelLayout expected{
        .Groups = {}, .EndToLeftFirstPin = 3, .FirstWeb = 12, .NumberWebs = 1, .BearingPins = {1, 0, 13, 0}};
    expected.Groups[Chord::top].add({12, 24, true});
    expected.Groups[Chord::bottom].add({11, 24, true});
    EXPECT_EQ(ShowPanelLayout(context, form, false), expected);
    // A second pin of 0 is shown as an empty box, which reads back as 0.
    EXPECT_EQ(form.txtLeftBrgPin2.Text(), "");
    EXPECT_EQ(form.cmdNumberWeb.Caption, "Web = 1");
    EXPECT_NEAR(layout.FirstWebValues[End::right].Run, 12, 1e-9);
}

TEST_F(PanelsDialog, GivesBackWhatWasLoadedUntilItIsCleared) {
    FixedPanelLayout stored{.Groups = {},
                            .EndToLeftFirstPin = 4.125,
                            .FirstWeb = -6.9375,
                            .NumberWebs = 2,
                            .BearingPins = {3, 4, 12, 13},
                            .PanelsLocked = true};
    stored.Groups[Chord::top] = {{2, 20.0625, false}, {9, 24, true}};
    stored.Groups[Chord::bottom] = {{10, 23.5, true}, {1, 30, false}};
    LoadPanelInputs(units, stored, form);
    EXPECT_EQ(ReadPanelInputs(units, form, true), stored);

    // Quantities end the top groups, and lengths the bottom ones.
    form.grdTopPanels.SetText(2, lengthRow, "");
    form.grdBtmPanels.SetText(2, lengthRow, "0");
    // Column 2 of the top grid still has its quantity 9, so it stays a group, with length 0.
    // Column 2 of the bottom grid ends the groups, though its quantity 1 is still there.
    EXPECT_EQ(inWords(ReadPanelInputs(units, form, true)->Groups[Chord::top]), "2x20.0625 9x0*");
    EXPECT_EQ(inWords(ReadPanelInputs(units, form, true)->Groups[Chord::bottom]), "10x23.5*");

    form.txtRightBrgPin2.Text("13a");
    EXPECT_EQ(ReadPanelInputs(units, form, true), std::nullopt);

    ClearPanelInputs(units, form);
    EXPECT_EQ(platform::errorOf([&] { ReadPanelInputs(units, form, false); }), platform::errTypeMismatch);
    form.txtLeftBrgPin1.Text("1");
    form.txtRightBrgPin1.Text("9");
    EXPECT_EQ(ReadPanelInputs(units, form, false),
              (FixedPanelLayout{.Groups = {}, .NumberWebs = 1, .BearingPins = {1, 0, 9, 0}}));
}

TEST_F(PanelsDialog, ShowsFifteenGroupsAndLosesNone) {
    std::vector<double> panels;
    // Lengths from 22 to 26.25, no two alike, so that nothing merges and there are 18 groups for
    // 15 columns.
    for (int panel = 0; panel < 18; ++panel) panels.push_back(22 + 0.25 * panel);
    layBottomPanels(panels);
    EXPECT_EQ(ShowPanelLayout(context, form, false).Groups[Chord::bottom].size(), 18);
    EXPECT_EQ(form.grdBtmPanels.GetText(15, quantityRow), "1");
    EXPECT_EQ(form.grdBtmPanels.GetText(16, quantityRow), "");
}

TEST_F(PanelsDialog, KeepsPanelsThatAreAsLongAsTheEndPiece) {
    layBottomPanels({9, 9, 24, 24});
    EXPECT_EQ(inWords(ShowPanelLayout(context, form, false).Groups[Chord::bottom]), "2x9 2x24*");
}

}  // namespace
}  // namespace trelvapi
