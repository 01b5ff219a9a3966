/*
 * Drives the panels page on a sample truss and reads the outcome from the form's grids, the
 * messages and the state of the design. The first tests cover column edits and single entries,
 * with what each refusal leaves untouched. The later ones follow the preview from a good layout
 * through several kinds of failure. The last two check the fixed pin, which is held apart from the
 * truss until it is stored.
 */
#include "PanelsPage.h"

#include "FixedPinChoice.h"
#include "platform/testing/RecordingCanvas.h"
#include "truss/layout/PanelInputs.h"
#include "truss/testing/WorkspaceTest.h"

namespace trelvapi {
namespace {

using testing::IsSubstring;
constexpr Chord top = Chord::top, bottom = Chord::bottom;

// The page stands open on the sample, whose stored layout has 12 and 11 panels.
struct Panels : WorkspaceTest {
    // Opening the page locks the panels, so tests that need a free design unlock them first.
    Panels() { EXPECT_TRUE(workspace.openPage(PageButton::panels)); }

    // The quantities of the top grid, and a star behind the main panels.
    std::string topGroups() {
        std::string words;
        for (int column = 1; column <= panelGridColumns; ++column) {
            words += form.grdTopPanels.GetText(column, quantityRow);
            words += form.grdTopPanels.Item(column, mainRow).Value == 1 ? "*," : ",";
        }
        return words;
    }

    // Gives each column its own number and marks the third, so that topGroups() shows where each
    // group and its mark went.
    void numberTheColumns() {
        for (int column = 1; column <= panelGridColumns; ++column) {
            form.grdTopPanels.SetText(column, quantityRow, std::to_string(column));
            form.grdTopPanels.Item(column, mainRow).Value = column == 3;
        }
    }

    bool drawsTruss() {
        platform::RecordingCanvas canvas;
        // Both are asked for: draw() has to claim the picture and has to put something on the
        // canvas.
        return page.draw(canvas) && !canvas.steps.empty();
    }

    PanelsPage page{workspace};
    quenmar::cfrmPanels& form = engine.forms.gfrmPanels;
};

TEST_F(Panels, InsertsAndDeletesTheSelectedColumns) {
    numberTheColumns();
    page.selectColumn(top, 4);
    // Extends to the left, so the range is 3 to 4. The two empty columns push groups 14 and 15 off
    // the end of the grid.
    page.selectColumn(top, 3, true);
    page.insertColumns();
    EXPECT_EQ(topGroups(), "1,2,,,3*,4,5,6,7,8,9,10,11,12,13,");
    // The edit has used the selection up.
    EXPECT_FALSE(page.isSelected(top, 3));

    // Numbered afresh, so that the deletion does not build on the insertion.
    numberTheColumns();
    page.selectColumn(top, 1);
    page.selectColumn(top, 2, true);
    page.deleteColumns();
    EXPECT_EQ(topGroups(), "3*,4,5,6,7,8,9,10,11,12,13,14,15,,,");
    EXPECT_EQ(said(), "");
}

TEST_F(Panels, ARefusedColumnEditChangesNoCellAndForgetsTheDesignAllTheSame) {
    workspace.SetLockButton(Lock::panels, false);
    design();
    const std::string before = topGroups();
    // Column 15 is the last of the grid, so nothing can be inserted there.
    page.selectColumn(top, 15);
    page.insertColumns();
    EXPECT_EQ(said(), wording(5507));
    EXPECT_FALSE(workspace.hasLayout());

    // A plain click replaces the refused selection of column 15, which is still there. With the
    // bottom chord selected too, the command cannot tell which one is meant.
    page.selectColumn(top, 1);
    page.selectColumn(bottom, 1);
    page.deleteColumns();
    EXPECT_EQ(said(), wording(5503) + "\r\n" + wording(5504));

    // A second click on a column selected alone lets it go, which leaves neither chord with a
    // selection.
    for (Chord chord : bothChords) page.selectColumn(chord, 1);
    page.deleteColumns();
    EXPECT_EQ(said(), wording(5505) + "\r\n" + wording(5506));
    EXPECT_EQ(topGroups(), before);
}

TEST_F(Panels, AMainsMarkOrABearingPinTakesTheDesignAway) {
    workspace.SetLockButton(Lock::panels, false);
    for (const bool marks : {true, false}) {
        // Designed again in each round, because the first edit has taken the design away.
        designAndSave();
        marks ? page.markMainPanels(top, 1, false) : page.enterBearingPin(1, "2");
        EXPECT_FALSE(workspace.hasLayout());
        EXPECT_EQ(status(), DesignStatus::notDesigned);
    }
}

TEST_F(Panels, ACellTakesWhatCanBeReadAndRefusesTheRestByName) {
    // Answers the cell's text when the entry is taken and the message when it is refused, so one
    // comparison covers both outcomes.
    const auto quantity = [&](const char* typed) {
        return page.enterQuantity(bottom, 2, typed) ? form.grdBtmPanels.GetText(2, quantityRow) : said();
    };
    const auto length = [&](const char* typed) {
        return page.enterLength(bottom, 2, typed) ? form.grdBtmPanels.GetText(2, lengthRow) : said();
    };
    EXPECT_EQ(quantity("3"), "3");
    for (const std::string typed : {"1.5", "3m", "-4", "1-6"})
        EXPECT_EQ(quantity(typed.c_str()), "'" + typed + "' is not a number of panels.");
    // The four refusals have left the 3 in its cell.
    EXPECT_EQ(form.grdBtmPanels.GetText(2, quantityRow), "3");
    EXPECT_EQ(quantity(""), "");

    EXPECT_EQ(length("23.83333333"), "23.8333\"");
    // 609.6 mm divided by 25.4 is 24 inches.
    EXPECT_EQ(length("609.6mm"), "24.0000\"");
    // Two numbers are read as feet and inches: 8 times 12, plus 6, is 102.
    EXPECT_EQ(length("8 6"), "102.0000\"");
    for (const std::string typed : {"1-6", "Hall 2", "-40"})
        EXPECT_EQ(length(typed.c_str()), "'" + typed + "' is not a length.");
    EXPECT_EQ(form.grdBtmPanels.GetText(2, lengthRow), "102.0000\"");
    EXPECT_EQ(length(""), "");
    EXPECT_EQ(status(), DesignStatus::notDesigned);
}

TEST_F(Panels, RefusesADistanceBeyondItsLimits) {
    // A negative distance is allowed here, unlike in the grids. The refused 48.5 must then leave
    // the -48 standing.
    EXPECT_TRUE(page.enterFirstWeb("-48"));
    EXPECT_FALSE(page.enterFirstWeb("48.5"));
    EXPECT_PRED_FORMAT2(IsSubstring, wording(5538) + ", ", said());
    EXPECT_EQ(ParsePanelLength(engine.units, form.txtFirstWeb.Text()), -48);

    // An empty text is no refusal: the box then shows 0.
    EXPECT_TRUE(page.enterEndToFirstPin(""));
    EXPECT_EQ(form.txtTopLeftCutoff.Text(), "0");
}

TEST_F(Panels, APreviewDrawsTheLayoutAndTellsHowItFitsTheSpan) {
    EXPECT_TRUE(workspace.isLocked(Lock::panels));
    // With neither a design nor a preview there is nothing to draw.
    EXPECT_FALSE(drawsTruss());
    page.enterLength(top, 1, "24");
    page.enterLength(bottom, 1, "24");
    page.preview();
    EXPECT_EQ(said(), "");
    EXPECT_TRUE(drawsTruss());
    EXPECT_PRED_FORMAT2(IsSubstring, wording(5001) + "288", form.txtStatusBarPanel[0].Text());
    EXPECT_PRED_FORMAT2(IsSubstring, wording(5002) + "2", form.txtStatusBarPanel[1].Text());

    // Any change makes the preview out of date, so the truss is no longer drawn, although no new
    // layout has been built.
    page.toggleNumberOfWebs();
    EXPECT_EQ(form.cmdNumberWeb.Caption, "Web = 2");
    EXPECT_FALSE(drawsTruss());
    page.clear();
    EXPECT_EQ(form.txtStatusBarPanel[1].Text(), wording(5002) + " " + wording(5006));
}

TEST_F(Panels, NoEndOfAPreviewLeavesAModelOrTheFixedLayoutRequested) {
    // Each way to fail must leave the workspace without a layout and the engine's own options as
    // they were.
    const auto expectPreviewToSay = [&](const std::string& message) {
        page.preview();
        EXPECT_PRED_FORMAT2(IsSubstring, message, said());
        EXPECT_FALSE(workspace.hasLayout());
        EXPECT_FALSE(engine.options.FixedLayoutRequested);
    };
    // This layout can be built, but it misses the left bearing by a quarter inch.
    page.enterEndToFirstPin("4.5");
    expectPreviewToSay(wording(5018) + " 0.2500\"");
    // The faults pile up from here on, as none is put right. Each new one stops the run with a
    // message of its own in place of the one before.
    page.enterLength(top, 1, "0.1");
    expectPreviewToSay(wording(5502) + "\r\n" + wording(5546));
    engine.forms.gfrmGeneral.txtReferenceDimension.Text("0");
    expectPreviewToSay("1. ");
    records.input.BearingClipRecords[End::left].ClipID = 999;
    expectPreviewToSay(wording(5501));
}

using FixedPin = WorkspaceTest;

TEST_F(FixedPin, IsStoredWithTheTrussAndClearedAgain) {
    design();
    FixedPinChoice pin(workspace);
    // 10 feet 6 inches is 10 times 12 plus 6, or 126 inches.
    pin.enter("10' 6");
    // Typing changes the choice's own text; the design goes when store() changes the truss.
    EXPECT_TRUE(workspace.hasLayout());
    pin.store();
    EXPECT_FALSE(workspace.hasLayout());
    workspace.readTruss();
    EXPECT_TRUE(records.input.FixedPin);
    EXPECT_EQ(records.input.FixedPinDistanceFromGridInInches, 126);

    // An empty text reads as 0, and a pin needs a distance above 0.
    pin.clear();
    pin.store();
    EXPECT_FALSE(records.input.FixedPin);
    EXPECT_EQ(records.input.FixedPinDistanceFromGridInInches, 0);
}

TEST_F(FixedPin, KeepsItsPlaceInMetricUnits) {
    engine.units.ActiveUOM.Length.Index = lengthMillimetres;
    records.input.FixedPinDistanceFromGridInInches = 24;
    FixedPinChoice pin(workspace);
    pin.store();
    // The distance goes through a text in millimetres and back. 24 inches are 609.6 mm, and even
    // 610 mm would return as 24.016, within the 0.02 allowed.
    EXPECT_NEAR(records.input.FixedPinDistanceFromGridInInches, 24, 0.02) << pin.location();
}

}  // namespace
}  // namespace trelvapi
