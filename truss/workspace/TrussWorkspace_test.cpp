/*
 * Drives one workspace through its edit, header and command objects against a job database, and
 * checks the records, the forms and the messages that result. Many cases make a design first, then
 * change something and read the truss again or come back to it, which shows whether the change
 * reached the database and not just the records in memory. The cases that write SQL do so behind
 * the back of the workspace, so they have to read the truss or choose the set again before the new
 * values count.
 */
#include "TrussWorkspace.h"

#include "truss/general/GeneralEdits.h"
#include "truss/general/HeaderEdits.h"
#include "truss/general/SupportChoice.h"
#include "truss/input/HeaderLists.h"
#include "truss/mainwindow/MainCommands.h"
#include "truss/testing/WorkspaceTest.h"

namespace trelvapi {
namespace {

using namespace platform;
using enum GeneralBox;

// The edit objects share one workspace, so what is entered through one is seen by the others. The
// input is a reference into the records, not a copy, so it follows whichever truss is read next.
class Workspace : public WorkspaceTest {
protected:
    void sql(Text script) { job.JobDB.file().runScript(script); }
    // Makes later updates of TrussIDInfo fail by a trigger that aborts the statement; inserts and
    // deletes still work. A temporary trigger belongs to this connection and is not written to the
    // job file. It stays in force until it is dropped by its name.
    void refuseChanges() {
        sql("CREATE TEMP TRIGGER Full BEFORE UPDATE ON TrussIDInfo BEGIN SELECT RAISE(ABORT, 'disk full'); "
            "END");
    }
    // Confirms the support choice of one end with what it proposes, without picking anything.
    void configure(End end) { EXPECT_TRUE(SupportChoice(workspace, end).confirm()); }

    GeneralEdits general{workspace};
    HeaderEdits header{workspace};
    MainCommands commands{workspace};
    TrussInput& input = records.input;
};

TEST_F(Workspace, AChangeAfterADesignIsThereWhenTheUserComesBack) {
    addTruss("B");
    designAndSave();
    // The depth is entered at the left end alone, yet both ends read 18 later, while B keeps its
    // 16. The entry has to be stored before B is read, as both trusses pass through the same
    // records.
    ASSERT_TRUE(general.enter(depth, End::left, "18"));
    workspace.chooseTruss("B");
    EXPECT_EQ(input.RightEnd.TrussDepth, 16);

    workspace.chooseTruss("A");
    EXPECT_EQ(input.LeftEnd.TrussDepth, 18);
    EXPECT_EQ(input.RightEnd.TrussDepth, 18);
    EXPECT_EQ(status(), DesignStatus::notDesigned);
    EXPECT_FALSE(workspace.hasLayout());
    EXPECT_EQ(engine.forms.gfrmPanels.txtRightBrgPin1.Text(), "13");  // the panels of its design
    EXPECT_EQ(said(), "");
}

TEST_F(Workspace, EveryChangeTakesTheDesignAwayAndIsStored) {
    struct Case {
        const char* name;
        std::function<void()> change;
        // Of these cases only the span releases the panels. The lock of the materials goes with
        // each of them.
        bool panelsStayLocked;
    };
    // The changes are not undone between the cases, so they add up, and the expectations below the
    // loop can check them together. The lambdas run later, in the loop, and work on the fixture by
    // reference.
    const Case cases[] = {
        {"quantity", [&] { header.enterQuantity("7"); }, true},
        {"spacing", [&] { header.enterSpacing("19.2"); }, true},
        {"camber", [&] { header.enterCamber("50%"); }, true},
        {"slope", [&] { header.enterSlope(End::left, "0.125"); }, true},
        {"cutoff", [&] { general.enter(topCutoff, End::right, "0"); }, true},
        {"first web", [&] { general.enter(firstWeb, End::left, "25"); }, true},
        {"label", [&] { general.enterReferenceLabel(End::left, "C"); }, true},
        {"minimum", [&] { general.tickMinimum(Chord::bottom, End::left, false); }, true},
        {"material", [&] { general.chooseSupportMaterial(End::left, 1); }, true},
        {"span", [&] { general.enter(span, End::left, "23'"); }, false},
    };
    addTruss("B");
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        // The case before has taken the design away and released locks, so both are made anew for
        // each case. Otherwise the expectations would hold without the change doing anything.
        designAndSave();
        workspace.SetLockButton(Lock::panels, true);
        workspace.SetLockButton(Lock::materials, true);
        c.change();
        EXPECT_EQ(said(), "");
        EXPECT_FALSE(workspace.hasLayout());
        EXPECT_EQ(engine.forms.gfrmDesign.lstOverLoaded.ListCount(), 0);
        EXPECT_EQ(status(), DesignStatus::notDesigned);
        EXPECT_EQ(workspace.isLocked(Lock::panels), c.panelsStayLocked);
        EXPECT_FALSE(workspace.isLocked(Lock::materials));
        // Reads back what was stored, so that the values checked after the loop come from the
        // database.
        workspace.readTruss();
    }
    EXPECT_EQ(input.Quantity, 7);
    EXPECT_DOUBLE_EQ(input.ApplicationOCSpacing, 19.2);
    EXPECT_EQ(input.Camber, CamberMode::percent);
    EXPECT_EQ(input.CamberAmount, 50);
    // A slope is typed as a rise over 12 and kept as a ratio: 0.125 / 12 is about 0.0104.
    EXPECT_NEAR(input.BottomChordSlopeInput[End::left], 0.125 / 12, 1e-6);
    EXPECT_EQ(input.RightEnd.TopChordAdjustment, 0);
    EXPECT_EQ(input.LeftEnd.MinimumFirstWeb, 25);
    EXPECT_TRUE(input.LeftEnd.IsMinimumFirstWebAngle);
    EXPECT_EQ(input.LeftEnd.ReferenceLabel, "C");
    EXPECT_FALSE(input.LeftEnd.IsBtmChordMinimum);
    EXPECT_NE(input.LeftEnd.SupportMaterialIndex, input.RightEnd.SupportMaterialIndex);
    // A span is kept in inches: 23 feet are 23 * 12 = 276.
    EXPECT_EQ(input.ReferenceSpan, 276);
}

TEST_F(Workspace, ARefusedEntryIsExplainedAndChangesNothing) {
    struct Case {
        std::function<bool()> entry;
        std::string said;
    };
    const Case cases[] = {
        {[&] { return header.enterQuantity("0"); }, wording(508) + " 0."},
        {[&] { return header.enterQuantity("1.5"); }, wording(508) + " 1.5."},
        {[&] { return header.enterSlope(End::left, "1-6"); }, "'1-6' is not a slope."},
        {[&] { return header.enterSlope(End::left, "3 1/2 /12"); }, "'3 1/2 /12' is not a slope."},
        {[&] { return general.enter(firstWeb, End::left, "5 3/8"); }, wording(1521) + ", " + wording(1904)},
        {[&] { return header.enterSpacing("7"); }, wording(502)},
        {[&] { return header.enterSpacing("24 ME"); }, "'24 ME' is not a length."},
        {[&] { return header.enterCamber("Matched"); }, wording(574)},
        {[&] { return header.enterCamber("1 ELL"); }, "'1 ELL' is not a length."},
        {[&] { return general.enter(depth, End::right, ""); }, wording(1502) + ", " + wording(1930)},
        {[&] { return general.enter(depth, End::left, "145"); }, wording(1501) + ", " + wording(1906)},
        {[&] { return general.enter(supportWidth, End::left, "1"); }, wording(1507) + ", " + wording(1905)},
        {[&] { return general.enter(firstWeb, End::left, "any1"); }, "Left Minimum, " + wording(1904)},
        {[&] { return general.enter(firstWeb, End::right, "4d5"); }, wording(1522) + ", " + wording(1904)},
        {[&] { return general.enter(firstWeb, End::right, "49D"); }, wording(1522) + ", " + wording(1908)},
        {[&] { return general.enter(ridgeLocation, End::left, "0"); }, wording(1563)},
    };
    designAndSave();
    // A full copy, taken after the design is saved, so that one comparison at the end covers the
    // whole series of refused entries.
    const JobRecords before = records;
    for (const Case& c : cases) {
        SCOPED_TRACE(c.said);
        EXPECT_FALSE(c.entry());
        // Only the start of the message is compared, cut to the length of the expected text. What
        // follows it is left unchecked.
        EXPECT_EQ(said().substr(0, c.said.size()), c.said);
    }
    EXPECT_TRUE(records == before);
    EXPECT_TRUE(workspace.isDesigned());
    EXPECT_EQ(status(), DesignStatus::clean);
}

TEST_F(Workspace, AValueEnteredOnceMoreKeepsTheDesign) {
    // Entered before the design, so that the 50.2% further down meets a stored 50%.
    header.enterCamber("50%");
    designAndSave();
    // These entries are written differently from the stored values but come to the same: a leading
    // zero, an inch sign, or 50.2% that is taken as 50%. What counts is the value after reading,
    // not the text, so the design stays.
    EXPECT_TRUE(header.enterQuantity("0" + std::to_string(input.Quantity)));
    EXPECT_TRUE(header.enterSpacing("24\""));
    EXPECT_TRUE(header.enterCamber("50.2%"));
    EXPECT_TRUE(header.enterSlope(End::left, "0.0"));
    EXPECT_TRUE(general.enter(depth, End::left, "16"));
    EXPECT_TRUE(workspace.isDesigned());
    EXPECT_EQ(status(), DesignStatus::clean);
}

TEST_F(Workspace, ASeriesWithoutLumberIsRefusedByName) {
    const JobRecords before = records;
    // The place that chooseSeries() takes is one less than the number that FindItem() answers.
    header.chooseSeries(engine.forms.gMDI.cboSeries.FindItem("Vek-D") - 1);
    EXPECT_EQ(said(), "Vek-D" + wording(654));
    EXPECT_TRUE(records == before);
}

TEST_F(Workspace, ASlopeBoxShowsTheSlopeThatWasTaken) {
    engine.units.ScreenUOM.Slope.Index = engine.units.ActiveUOM.Slope.Index = slopeDegrees;
    // A line at 178 degrees has the same slope as one at 178 - 180 = -2 degrees, and the box shows
    // the latter instead of the typed text.
    header.enterSlope(End::left, "178");
    EXPECT_EQ(engine.forms.gMDI.txtLeftBottomChordSlope.Text(), "-2.0°");
}

TEST_F(Workspace, TheCeilingOfAFloorProposesACamberButTheUsersChoiceHolds) {
    quenmar::cListBox& camber = engine.forms.gMDI.cboCamber;
    const std::string standard = camber.List(0);
    // The ceiling is changed in the database alone, so the header learns of it when the set is
    // chosen on the next line.
    sql("UPDATE DesignParameterInfo SET CeilingMaterialIndex = 1");
    header.chooseParameterSet(0);
    EXPECT_EQ(camber.ListIndex(), 1);

    // The camber is proposed when a set is chosen, not when a truss is read. A proposal on reading
    // would overwrite the choice made here.
    header.enterCamber(standard);
    workspace.readTruss();
    EXPECT_EQ(camber.Text(), standard);
}

TEST_F(Workspace, ARoofHasTheCeilingThatItsButtonShows) {
    // Gives the sets in the job this application and chooses the first one anew, which brings the
    // change into the records.
    const auto chooseSetFor = [&](Application application) {
        job.JobDB.file().run(
            {"UPDATE DesignParameterInfo SET MemberApplication = ?", {numberOf(application)}});
        header.chooseParameterSet(0);
    };
    chooseSetFor(Application::roof);
    header.switchCeiling();
    workspace.readTruss();
    ASSERT_TRUE(input.DirectCeiling);
    EXPECT_EQ(engine.forms.gMDI.cboCamber.ListIndex(), 1);

    // The way through a floor must not leave a direct ceiling behind: when the roof returns, the
    // button is up and the input agrees with it.
    chooseSetFor(Application::commercialFloor);
    chooseSetFor(Application::roof);
    EXPECT_EQ(engine.forms.gMDI.tbrMenu.Buttons[ceilingButton].Value, 0);
    EXPECT_FALSE(input.DirectCeiling);
}

TEST_F(Workspace, ATrussWithoutItsSupportsIsNeitherStoredNorLeftUnasked) {
    addTruss("B");
    // Another series leaves both ends without supports, hence the two numbered lines in the
    // message, one for each end.
    header.chooseSeries(1);
    EXPECT_FALSE(workspace.openPage(PageButton::loads));
    EXPECT_EQ(said(), "1. " + wording(1539) + "\r\n2. " + wording(1539) + "\r\n");

    // Leaving is refused while the supports are missing, so A remains the truss in the records.
    workspace.chooseTruss("B");
    EXPECT_EQ(said(), wording(651));
    EXPECT_EQ(records.identity.MemberTypeID, "A");
    // The callback would carry out the change of job. It fails the test if it is called, as the
    // refusal must come before it.
    commands.changeJob([] { ADD_FAILURE(); });
    EXPECT_EQ(said(), wording(651));

    for (const End end : bothEnds) configure(end);
    workspace.readTruss();
    // The choice counts from 0 and the record from 1, so choosing 1 stores series 2.
    EXPECT_EQ(input.Series, 2);
    EXPECT_EQ(input.ChordIndex[Chord::bottom], 30);
    EXPECT_EQ(input.BearingClipRecords[End::right].ClipID, 201);
}

TEST_F(Workspace, AnEndWhoseClipIsNotOfferedCountsAsNotConfiguredForThatTrussAlone) {
    addTruss("B");
    // No clip with the number 999 is offered. The WHERE clause limits it to one row, so B keeps
    // its own clip.
    sql("UPDATE TrussIDInfo SET Right_ClipIDIndex = 999 WHERE MemberTypeIDIndex = 1");
    workspace.readTruss();
    EXPECT_FALSE(workspace.isConfigured(End::right));
    workspace.chooseTruss("B");
    EXPECT_TRUE(workspace.isConfigured(End::right));
}

TEST_F(Workspace, AChangeThatCannotBeStoredKeepsThePageAndTheWindowOpen) {
    refuseChanges();
    // Here and on opening a page the error reaches the caller, whereas mayClose() reports it and
    // answers False.
    EXPECT_THROW(general.enter(depth, End::left, "18"), Error);
    EXPECT_THROW(workspace.openPage(PageButton::design), Error);
    EXPECT_FALSE(commands.mayClose());
    EXPECT_NE(said().find("disk full"), std::string::npos);

    // The refused change is still held in memory. Once the trigger is gone mayClose() stores it,
    // and reading 18 back proves that.
    sql("DROP TRIGGER Full");
    EXPECT_TRUE(commands.mayClose());
    workspace.readTruss();
    EXPECT_EQ(input.LeftEnd.TrussDepth, 18);
}

TEST_F(Workspace, AListedTrussThatHasLostItsInputRowKeepsAChange) {
    designAndSave();
    // The truss stays listed but has no row left. An UPDATE would then match nothing and lose the
    // change without an error, so storing has to cope with a missing row.
    job.JobDB.file().runScript("DELETE FROM TrussIDInfo");
    workspace.readTruss();
    ASSERT_TRUE(general.enter(depth, End::left, "18"));
    workspace.readTruss();
    EXPECT_EQ(input.LeftEnd.TrussDepth, 18);
}

TEST_F(Workspace, ADesignIsOldByTheNumberOfItsVersion) {
    designAndSave();
    // The parts of a version are compared as numbers. Compared as text, "10.0.0" would come before
    // "5.0.0" and pass for an old design.
    for (const auto& [version, isOld] : {std::pair{"4.9.1", true}, {"5.0.0", false}, {"10.0.0", false}}) {
        job.JobDB.file().run({"UPDATE MasterIndex SET LastDesigned_VersionNumber = ?", {version}});
        workspace.readTruss();
        EXPECT_EQ(engine.options.OldDesignFlag, isOld) << version;
    }
}

TEST_F(Workspace, ATrussFindsItsSetInAnyLetterCase) {
    // The load is stored per square inch: 125 / 144.0 is about 0.868. The decimal point matters,
    // as SQL would divide two whole numbers to 0.
    sql("INSERT INTO DesignParameterInfo (ProjectNumber, DesignParameterID, MemberApplication, "
        "BaseLoads_TCLiveLoad) VALUES ('00000', 'Storage', 2, 125 / 144.0);"
        "UPDATE TrussIDInfo SET DesignParameterID = 'STORAGE'; UPDATE MasterIndex SET MemberStatus = 1");
    workspace.readTruss();
    // The truss takes over the spelling of the set, not the one in its own row.
    EXPECT_EQ(input.DesignParameterID, "Storage");
    EXPECT_NEAR(records.parameters.BaseLoads.TCLiveLoad * 144, 125, 0.001);
}

TEST_F(Workspace, APageThatCannotBeShownLeavesTheFormerInFront) {
    // A page that needs a layout, while no design has been made here. It is tied to the workspace
    // by its constructor, and has to outlive the call of openPage() below.
    struct Materials : PageRules {
        explicit Materials(TrussWorkspace& workspace) : PageRules(workspace, PageButton::materials) {}
        bool mayOpen() override { return workspace.RequireTrussLayout("Material"); }
    } materials(workspace);
    EXPECT_FALSE(workspace.openPage(PageButton::materials));
    EXPECT_EQ(said(), "Material" + wording(582));
    EXPECT_EQ(workspace.page(), PageButton::general);
}

TEST_F(Workspace, LocksAreSetOnTheGeneralPageAndThePanelsReleaseTheOthers) {
    commands.clickLock(Lock::panels);
    // Without a layout the panels can be locked, but the bridging cannot.
    commands.clickLock(Lock::bridging);
    EXPECT_EQ(said(), "Bridging" + wording(582));
    EXPECT_FALSE(workspace.isLocked(Lock::bridging));

    // A click switches the lock over: this one releases the panels, and the one after the design
    // locks them again.
    commands.clickLock(Lock::panels);
    design();
    commands.clickLock(Lock::panels);
    commands.clickLock(Lock::materials);
    workspace.openPage(PageButton::loads);
    // On the loads page the click is refused, so the panels stay locked and the materials with
    // them. The same click on the general page releases both.
    commands.clickLock(Lock::panels);
    EXPECT_EQ(said(), wording(571));
    EXPECT_TRUE(workspace.isLocked(Lock::materials));

    workspace.openPage(PageButton::general);
    commands.clickLock(Lock::panels);
    EXPECT_FALSE(workspace.isLocked(Lock::materials));
}

TEST_F(Workspace, AutoNeedsAnEarlierDesignAndAnIndependentTruss) {
    addTruss("B");
    workspace.chooseTruss("B");
    commands.StartAutoDesign();
    EXPECT_EQ(said(), wording(599));

    designAndSave();
    // Matching the left end also sets the camber to matched. Both have to be undone before an
    // automatic design can start.
    header.chooseMatching(1);
    EXPECT_EQ(input.Camber, CamberMode::matched);
    commands.StartAutoDesign();  // No
    EXPECT_EQ(input.Matching, MatchingMode::leftEnd);
    EXPECT_FALSE(workspace.AutoRedesignArmed || workspace.isLocked(Lock::panels));

    // The answer is laid ready before the question comes. With it the truss becomes independent,
    // its camber returns to standard, and the panels are locked for the design page.
    host.answers = {answerYes};
    commands.StartAutoDesign();
    EXPECT_EQ(input.Matching, MatchingMode::independent);
    EXPECT_EQ(input.Camber, CamberMode::standard);
    EXPECT_TRUE(workspace.AutoRedesignArmed && workspace.isLocked(Lock::panels));
    EXPECT_EQ(workspace.page(), PageButton::design);
}

TEST_F(Workspace, TheSlopeButtonOffersTheLargestSlopeOnlyForRiseOverRun) {
    const auto captionsOfThreeClicks = [&] {
        std::string captions;
        for (int click = 0; click < 3; ++click) {
            // A slope other than 0 is entered before each click, so that the 0 checked below is
            // the work of the click.
            header.enterSlope(End::left, "1");
            header.nextSlopeDirection();
            EXPECT_EQ(input.BottomChordSlopeInput[End::left], 0);
            captions += engine.forms.gMDI.cmdSlopeDirection.Caption;
        }
        return captions;
    };
    EXPECT_EQ(captionsOfThreeClicks(), "<P=");
    header.chooseSlopeMeasure(SlopeMeasure::rise);
    // There is one character for each click. The first run ended at "=", so this one goes on with
    // "<", "=" and "<", and the P no longer comes up.
    EXPECT_EQ(captionsOfThreeClicks(), "<=<");
}

TEST_F(Workspace, ARidgeMustStandClearOfTheSupports) {
    header.chooseProfile(2);
    general.enter(ridgeDepth, End::left, "24");
    // The centre is at 144, so the far end is at 288, and a ridge at 270 stands 18 from it, less
    // than the 24 asked for.
    general.enter(ridgeLocation, End::left, "270");
    EXPECT_FALSE(general.mayLeave());
    EXPECT_TRUE(said().starts_with("1. Ridge location must be at least 24"));
    general.enter(ridgeLocation, End::left, "100");
    // No depth changes between this check and the last one. Moving the ridge from 100 to the
    // centre is enough to clear the suspicion.
    EXPECT_TRUE(general.areDepthsSuspect());

    general.centreRidge();
    EXPECT_DOUBLE_EQ(input.RidgeDistance, 144);
    EXPECT_TRUE(general.mayLeave());
    EXPECT_FALSE(general.areDepthsSuspect());
}

}  // namespace
}  // namespace trelvapi
