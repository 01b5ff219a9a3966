/*
 * Tests the materials page within a whole workspace. A test designs the truss, opens the page,
 * makes entries and designs again, then compares use percentages, the stored selection or what the
 * program said. Entries are stored when another page opens, so passes goes to General before it
 * designs. The page and the fixture share the workspace's forms and records.
 */
#include "MaterialsPage.h"

#include "truss/designpage/DesignCommand.h"
#include "truss/mainwindow/MainCommands.h"
#include "truss/testing/TrussShape.h"
#include "truss/testing/WorkspaceTest.h"

namespace trelvapi {
namespace {

constexpr int thinnestTube = 0, cheapestGrade = 3;  // places in their lists

struct Materials : WorkspaceTest {
    Materials() : WorkspaceTest(Fixture::trussR) {}

    bool passes() {
        // Leaving the materials page stores the entries, without which the design would not see
        // them.
        EXPECT_TRUE(workspace.openPage(PageButton::general)) << said();
        DesignView nobody;
        DesignCommand(workspace).design(nobody);
        return workspace.isDesigned();
    }
    void designAndOpen() {
        // A fatal assertion ends only this helper, not the test that called it.
        ASSERT_TRUE(passes());
        // Takes away what the design has said, so that a later comparison sees only the messages
        // of the step under test.
        said();
        ASSERT_TRUE(workspace.openPage(PageButton::materials));
    }
    // Reads the tables of the run, not the form, and so shows the tube that the design worked
    // with.
    std::string tubeOf(int web) const {
        return run.properties.WebMaterialTable[run.tables.Webs[web].MaterialRow].Label;
    }

    MaterialsPage page{workspace};
    DesignRun& run = workspace.run;
    // A reference to the live record; tests that compare with an earlier state must copy it first.
    const MaterialSelection& selection = records.design.Materials;
};

TEST_F(Materials, OpenOnlyAfterADesignAndALookChangesNothingButTheLocks) {
    EXPECT_FALSE(workspace.openPage(PageButton::materials));
    EXPECT_EQ(said(), "Material" + wording(582));
    EXPECT_EQ(workspace.page(), PageButton::general);

    designAndOpen();
    // A copy, because the selection itself would change along with the page.
    const MaterialSelection designed = selection;
    EXPECT_TRUE(workspace.isLocked(Lock::panels) && workspace.isLocked(Lock::materials));
    EXPECT_TRUE(workspace.openPage(PageButton::general));
    EXPECT_TRUE(selection == designed);
    // The form gives back the same materials, so storing them finds no difference and keeps the
    // results.
    EXPECT_TRUE(workspace.isDesigned());
    EXPECT_NE(status(), DesignStatus::notDesigned);
}

TEST_F(Materials, ALockedGradeThatIsTooWeakFailsTheNextDesign) {
    designAndOpen();
    page.chooseMainGrade(Chord::bottom, cheapestGrade);
    // The entry alone takes the results away, before any new design.
    EXPECT_FALSE(workspace.isDesigned());
    EXPECT_EQ(status(), DesignStatus::notDesigned);
    EXPECT_FALSE(passes());
    // The pin's share grows as the strength falls: 95 * 1925 / 1020 is about 179 %, well over the
    // limit.
    EXPECT_GT(run.use.PinPercent[14], 150);  // 95 % in a grade with 1925 psi in place of 1020
    EXPECT_EQ(status(), DesignStatus::notDesigned);

    ASSERT_TRUE(workspace.openPage(PageButton::materials));
    page.chooseMainGrade(Chord::bottom, 0);
    EXPECT_TRUE(passes());
    // Place 0 of the main list is row 1 of the table.
    EXPECT_EQ(selection.Chords[Chord::bottom].DataMain, 1);
}

TEST_F(Materials, AnEndGradeHoldsUpToItsPins) {
    // Must be set before the page opens, or activate would hide the box and remove the end grade.
    records.input.MultiGradeChord[Chord::bottom] = true;
    designAndOpen();
    page.chooseMainGrade(Chord::bottom, 0);
    page.tickEndGrade(Chord::bottom, true);
    // The end list lacks the first main grade, so its places lie one lower: place 2 here is row 4,
    // which is place 3 in the main list.
    page.chooseEndGrade(Chord::bottom, cheapestGrade - 1);
    page.enterTransitionPin(Chord::bottom, End::left, "2");
    page.enterTransitionPin(Chord::bottom, End::right, "7");
    EXPECT_FALSE(passes());
    // In order: several grades, end row 4, main row 1, left pin 2 and right pin 7.
    EXPECT_EQ(selection.Chords[Chord::bottom], (ChordGradeRecord{true, 4, 1, 2, 7}));
    // Joint 14 fails when the whole chord has the cheapest grade. Here it holds, while joint 18 is
    // overloaded.
    EXPECT_LT(run.use.PinPercent[14], 100);
    EXPECT_GT(run.use.PinPercent[18], 100);

    workspace.chooseTruss("A");
    // Choosing a truss must also clear the tick that the former entries left in the form.
    EXPECT_EQ(ChordControls(engine.forms.gfrmMaterials, Chord::bottom).hasEndGrade.Value, 0);
}

TEST_F(Materials, ALockedTubeThatIsTooWeakFailsTheNextDesign) {
    // Changed before the first design, which then gives web 1 the next tube, so that the thinnest
    // is there as a wrong choice.
    host.change("PROPERTY_QW.MDB", "UPDATE WebMaterial SET tension = 1200 WHERE Label = '1.00018'");
    designAndOpen();
    ASSERT_EQ(tubeOf(1), "1.00016");
    page.chooseInGrid(WebColumn::material, 1, thinnestTube);
    EXPECT_FALSE(passes());
    EXPECT_EQ(tubeOf(1), "1.00018");
    // A force of 1605 on a strength of 1200 gives 133.75 %, with 3 points of tolerance.
    EXPECT_NEAR(run.use.WebPercent[1], 100 * 1605 / 1200.0, 3);
}

TEST_F(Materials, StandardPinsThatAreTooWeakFailTheNextDesign) {
    designAndOpen();
    // Only the left box changes; the right one keeps what the design put there.
    page.enterWebTransition(End::left, "2");
    EXPECT_FALSE(passes());
    EXPECT_EQ(run.tables.NodePinZone[5], standardPin);
    EXPECT_GT(run.use.PinBearingPercent[5], 100);
}

TEST_F(Materials, TheLockOffersRestrictedTubesAndKeepsThoseOfTheDesign) {
    // The first design cannot use the restricted tube; opening the page then adds it to the table.
    host.change("PROPERTY_QW.MDB", "UPDATE WebMaterial SET [Web Availability] = 2 WHERE Label = '1.00018'");
    design();
    ASSERT_TRUE(workspace.openPage(PageButton::materials));
    // The added tube may shift the rows, yet web 12 must still show the tube that the design gave
    // it.
    EXPECT_EQ(chosenEntry(page.form(), WebColumn::material, 12), "1.00016");
    page.chooseInGrid(WebColumn::material, 11, thinnestTube);
    EXPECT_TRUE(passes());
    EXPECT_EQ(tubeOf(11) + " " + tubeOf(12), "1.00018 1.00016");
}

TEST_F(Materials, AnErrorOutlastsOtherEntriesAndCancellingStoresNothing) {
    designAndOpen();
    const MaterialSelection designed = selection;
    // Place 1 is a fork at the start of the web alone.
    page.chooseInGrid(WebColumn::endOption, 12, 1);
    // A sound entry for a chord renews the list, and the error of the web must appear in it again.
    page.chooseMainGrade(Chord::top, cheapestGrade);
    EXPECT_TRUE(page.listsErrors());
    EXPECT_FALSE(workspace.openPage(PageButton::design));

    page.cancelChanges();
    EXPECT_EQ(workspace.page(), PageButton::general);
    // The entries were only in the form, so the record is still that of the design.
    EXPECT_TRUE(selection == designed);
    EXPECT_FALSE(workspace.hasLayout() || workspace.isLocked(Lock::materials));
    EXPECT_TRUE(passes());
}

TEST_F(Materials, TheWebsThatTheDesignChoseAreSound) {
    constexpr EndShape plumb{.bearing = Chord::bottom, .verticalWeb = true};
    constexpr EndShape overhang{.cantilever = 48};
    for (const TrussShape& shape : {TrussShape{.left = plumb, .right = plumb},
                                    {.left = overhang, .series = 2},
                                    {.left = plumb, .series = 2}}) {
        giveShape(shape, records.input);
        SaveTrussInput(services, job, records, {.status = DesignStatus::notDesigned});
        workspace.readTruss();
        designAndOpen();
        const int tube = chosenPlace(page.form(), WebColumn::material, 6);
        // Choosing the same tube again alters nothing but counts as a touch, without which the
        // webs would not be checked and the list would prove nothing.
        page.chooseInGrid(WebColumn::material, 6, tube);
        const quenmar::cListBox& errors = engine.forms.gfrmMaterials.lstMaterialErrors;
        EXPECT_FALSE(page.listsErrors()) << errors.List(0);
        // Drops the layout, so that the next shape starts without that of the last.
        page.cancelChanges();
    }
}

TEST_F(Materials, TheRedesignOfAnotherDayTakesThoseThatTheUserChose) {
    designAndOpen();
    const MaterialSelection searched = selection;
    page.chooseInGrid(WebColumn::material, 12, chosenPlace(page.form(), WebColumn::material, 12) + 1);
    page.chooseMainGrade(Chord::top, 0);
    page.tickEndGrade(Chord::top, false);
    ASSERT_TRUE(passes());
    const MaterialSelection chosen = selection;
    // Makes sure that the entries differ from what the search had found; otherwise the comparison
    // below would pass without proving anything.
    ASSERT_NE(chosen.Chords, searched.Chords);
    const std::string tube = tubeOf(12);

    // Reads the truss again, so that the choices must come from what was saved.
    workspace.readTruss();
    MainCommands(workspace).StartAutoDesign();
    ASSERT_TRUE(passes());
    EXPECT_EQ(selection.Chords, chosen.Chords);
    EXPECT_EQ(tubeOf(12), tube);
}

TEST_F(Materials, APlaceholderIsNoGrade) {
    designAndOpen();
    quenmar::cListBox& grades = ChordControls(engine.forms.gfrmMaterials, Chord::top).mainGrades;
    // Puts a placeholder over the first grade; the second entry is then the first real choice.
    grades.List(0, "-- none --");
    page.chooseMainGrade(Chord::top, 0);
    EXPECT_EQ(grades.ListIndex(), 1);
    EXPECT_EQ(said(), wording(6530));
}

TEST_F(Materials, ALayoutWithoutMaterialsIsDesignedFirst) {
    ASSERT_TRUE(passes());
    // An empty selection has no webs and cannot fit the layout, so opening the page has to analyse
    // it anew.
    records.design.Materials = {};
    ASSERT_TRUE(workspace.openPage(PageButton::materials));
    EXPECT_EQ(transitionBox(page.form(), End::right).Text(), "22");
    // The analysis chooses materials but leaves no finished design behind.
    EXPECT_FALSE(workspace.isDesigned());
}

}  // namespace
}  // namespace trelvapi
