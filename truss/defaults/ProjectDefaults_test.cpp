/*
 * Drives the rules of the Defaults window against a job file, without widgets, and checks the
 * outcome in the rows of the file, the engine's records and the messages shown. The fixture has
 * two deliveries with one truss each and opens the window before each test; where a test alters
 * the file and the window must read that, it opens it again. Equal rowsWritten() before and after
 * show that nothing was saved. statuses() gives a number for each truss: 3 as the fixture has
 * them, 1 once a design no longer holds.
 */
#include "ProjectDefaults.h"

#include "platform/Error.h"
#include "platform/testing/RecordingCanvas.h"
#include "truss/input/HeaderLists.h"
#include "truss/projects/ParameterSetRows.h"
#include "truss/properties/DefaultDurations.h"
#include "truss/testing/DefaultsTest.h"
#include "truss/workspace/JobLists.h"

namespace trelvapi {
namespace {

using namespace platform;
using Texts = std::vector<std::string>;

class DefaultsRules : public WithTwoDeliveries<DialogTest> {
protected:
    DefaultsRules() { window.open(); }

    void name(SetNameMode mode, Text typed) {
        sets.BeginSetNameEntry(mode);
        sets.newName(typed);
        window.acceptSetName();
    }
    // Adds a set for a roof. The truss of delivery 2 has been designed with it, and it is shown.
    void addRoofSet() {
        name(SetNameMode::copy, "Roofs");
        // The trusses name the set in capitals although it is called Roofs, so the tests using it
        // also depend on names being matched without regard to case.
        for (const std::string table : {"TrussIDInfo", "TrussIDInfo_Designed"})
            run("UPDATE " + table + " SET DesignParameterID = 'ROOFS' WHERE MemberTypeIDIndex = 2");
    }
    std::string setsOfTrusses(const std::string& table = "TrussIDInfo") const {
        return select("DesignParameterID FROM " + table + " ORDER BY rowid");
    }
    std::string liveLoads() const {
        // Loads are stored per square inch: 60 psf stands as about 0.4167, and times 144 it is 60
        // again. There is one number for each set.
        return select("CAST(round(BaseLoads_TCLiveLoad * 144) AS INTEGER) AS psf FROM DesignParameterInfo");
    }

    Defaults window{engine};
    DesignParameterSets& sets = window.sets;
    quenmar::cMDI& gMDI = engine.forms.gMDI;
};

TEST_F(DefaultsRules, OpeningLookingAroundAndOKWriteNothing) {
    // 0.27123456 times 144 is about 39.06 psf, so a save that went by way of rounded text would
    // change the row.
    run("UPDATE DesignParameterInfo SET BaseLoads_TCLiveLoad = 0.27123456, DeckMaterialIndex = 99");
    const std::string before = rowsWritten();
    window.open();
    window.chooseRelease("2");
    // Opening another window makes the chosen delivery current, which choosing alone does not.
    window.browse(JobLevel::release, [&] { EXPECT_EQ(records.identity.ReleaseNumber, "2"); });
    EXPECT_TRUE(window.ok());
    EXPECT_EQ(rowsWritten(), before);
    EXPECT_EQ(statuses(), "3, 3");
    EXPECT_EQ(said(), "");
}

TEST_F(DefaultsRules, OKMakesTheChosenTrussCurrentWithItsIndexAndInput) {
    addTruss("2", "B", 120);
    window.chooseRelease("2");
    // Rows count from 0, so 1 is truss B, the third truss of the job, hence index 3 below.
    window.summary.choose(1);
    EXPECT_EQ(records.identity.ReleaseNumber, "1");

    gMDI.tbrDialog.Buttons[9].Value = 1;
    ASSERT_TRUE(window.ok());
    EXPECT_EQ(records.identity.ReleaseNumber + records.identity.MemberTypeID, "2B");
    EXPECT_EQ(records.identity.MemberTypeIDIndex, 3);
    EXPECT_EQ(records.input.ReferenceSpan, 120);
    EXPECT_EQ(gMDI.cboMemberTypeID.Text(), "B");
    EXPECT_EQ(gMDI.tbrDialog.Buttons[9].Value, 0);
}

TEST_F(DefaultsRules, ADeliveryWithoutTrussesHasNoCurrentOne) {
    run("INSERT INTO ReleaseInfo VALUES ('00000', '3', NULL)");
    window.chooseRelease("3");
    ASSERT_TRUE(window.ok());
    EXPECT_EQ(records.identity.MemberTypeID, "");
    EXPECT_EQ(records.identity.MemberTypeIDIndex, 0);
}

TEST_F(DefaultsRules, DeliveriesAreFoundByTheirNumberAndNotAsPatterns) {
    run("INSERT INTO ReleaseInfo VALUES ('00000', '11', NULL), ('00000', '[', NULL)");
    // Where # stands for any digit, #1 would match 11. Taken as plain text it is not listed, and
    // the first delivery, [, takes its place.
    for (const auto& [current, found] : {std::pair{"[", "["}, {"#1", "["}, {"11", "11"}}) {
        records.identity.ReleaseNumber = current;
        window.open();
        EXPECT_EQ(records.identity.ReleaseNumber, found);
    }
}

TEST_F(DefaultsRules, AChangeOfTheProjectTakesAllDesignsAndOneOfASetOnlyItsOwn) {
    addRoofSet();
    window.chooseSet("DEFAULTS");
    window.edits.enter(DefaultsBox::topLive, "60");
    ASSERT_TRUE(window.ok());
    EXPECT_EQ(liveLoads(), "60, 40");
    // Truss 1 uses DEFAULTS and loses its design; truss 2 uses the roof set and keeps status 3.
    EXPECT_EQ(statuses(), "1, 3");

    window.open();
    // A percentage: 120 is stored as the factor 1.2, in the job file and also as the program's own
    // default.
    window.edits.enter(DefaultsBox::snowDuration, "120");
    window.chooseRelease("2");
    ASSERT_TRUE(window.ok());
    EXPECT_EQ(statuses(), "1, 1");
    EXPECT_EQ(select("ASD_LoadDurations_SnowLoad FROM ProjectInfo"), "1.2");
    EXPECT_EQ(ReadLoadDurationFactors(services).Project[DesignMethod::allowableStress][LoadClass::snow],
              1.2f);
}

// Neither the NULL nor the other LSD factor counts as a difference here, but the capacity limit
// does, and so does a project with no designed row to compare with.
TEST_F(DefaultsRules, TheProjectIsComparedWithItsLastDesign) {
    run("UPDATE ProjectInfo_Designed SET Methodology = NULL, LSD_LoadDurations_SnowLoad = 0.5");
    EXPECT_FALSE(bProjectDesignInfoChanged(job, records));
    run("UPDATE ProjectInfo_Designed SET MFRCapacityLimit = 90");
    EXPECT_TRUE(bProjectDesignInfoChanged(job, records));
    run("DELETE FROM ProjectInfo_Designed");
    EXPECT_TRUE(bProjectDesignInfoChanged(job, records));
}

TEST_F(DefaultsRules, NeitherARefusalNorQuittingSavesAnything) {
    const JobRecords before = records;
    const std::string written = rowsWritten();
    window.edits.enter(DefaultsBox::topLive, "60");
    window.edits.enter(DefaultsBox::snowDuration, "110");
    window.edits.pick(DefaultsList::methodology, 2);
    window.chooseRelease("2");
    EXPECT_FALSE(window.ok());
    // OK and browse() each refuse once with the same message, and the callback fails the test if
    // the window is shown all the same.
    window.browse(JobLevel::release, [] { ADD_FAILURE(); });
    EXPECT_EQ(said(), wording(21515) + "\n" + wording(21515));

    window.quit();
    EXPECT_TRUE(records == before);
    EXPECT_EQ(rowsWritten(), written);
}

TEST_F(DefaultsRules, AnotherProjectIsShownWithItsOwnValues) {
    window.edits.enter(DefaultsBox::topLive, "60");
    window.browse(JobLevel::project, [&] {
        // By now the edit has been saved to the first job file; the next line puts another file in
        // its place, as choosing a project would.
        EXPECT_EQ(liveLoads(), "60");
        job = openJobFile(host.newJobFile("other.JOB"));
        run("UPDATE ProjectInfo SET ProjectName = 'Barn', MFRCapacityLimit = 90");
    });
    EXPECT_EQ(records.identity.ProjectName, "Barn");
    EXPECT_EQ(window.releases(), Texts{"1"});
    EXPECT_EQ(window.edits.text(DefaultsBox::topLive), "40");

    const std::string before = rowsWritten();
    EXPECT_TRUE(window.ok());
    EXPECT_EQ(rowsWritten(), before);
}

TEST_F(DefaultsRules, AnErrorInAnotherWindowEndsTheRun) {
    window.browse(JobLevel::release, [] { throw Error(errDisk, "The disk fails."); });
    EXPECT_TRUE(services.flags.ShuttingDown);
    EXPECT_NE(said().find(wording(21518)), Text::npos);
}

TEST_F(DefaultsRules, AProjectWithoutSetsGetsOneForACommercialFloor) {
    DeleteDesignParameterSets(job, "00000");
    window.open();
    EXPECT_EQ(said(), wording(24515));
    EXPECT_EQ(sets.names(), Texts{"DEFAULTS"});
    EXPECT_EQ(liveLoads(), "50");
    EXPECT_EQ(records.parameters.MemberApplication, Application::commercialFloor);
    EXPECT_EQ(records.parameters.DeckMaterialIndex, 4);
}

TEST_F(DefaultsRules, SwitchingSetsKeepsTheEditsOfEach) {
    addRoofSet();
    window.edits.enter(DefaultsBox::topLive, "25");
    window.chooseSet("DEFAULTS");
    EXPECT_EQ(window.edits.text(DefaultsBox::topLive), "40");
    // The 25 is in the job file although OK was not pressed: leaving a set saves it.
    EXPECT_EQ(liveLoads(), "40, 25");
}

TEST_F(DefaultsRules, ANameThatIsShortTakenOrTheOwnChangesNothing) {
    sets.BeginSetNameEntry(SetNameMode::rename);
    EXPECT_FALSE(sets.isNaming());
    EXPECT_EQ(said(), wording(21507));

    addRoofSet();
    const std::string before = rowsWritten();
    // The blanks around abc do not make it long enough. The set's own name in other letter case is
    // accepted as no change, so nothing is written.
    for (const auto& [typed, refusal] :
         {std::pair{" abc ", wording(21511)},
          {"defaults", "There is already a set DEFAULTS. Choose another name."},
          {"rOOFS", ""}}) {
        name(SetNameMode::rename, typed);
        EXPECT_EQ(said(), refusal);
        EXPECT_EQ(sets.isNaming(), !refusal.empty());
    }
    EXPECT_EQ(rowsWritten(), before);
}

TEST_F(DefaultsRules, ARenamedSetTakesItsTrussesAlongOrStaysWhole) {
    addRoofSet();
    FillDesignParameterList(engine, "Roofs", gMDI.cboDesignParameter);
    // Makes the rename fail at the insertion of a row into DesignParameterInfo, to show that names
    // and trusses are then as before.
    run("CREATE TEMP TRIGGER Refuse BEFORE INSERT ON DesignParameterInfo BEGIN SELECT RAISE(ABORT, 'no'); "
        "END");
    EXPECT_THROW(name(SetNameMode::rename, "Tops"), Error);
    EXPECT_EQ(parameterSetNames(job, "00000"), (Texts{"DEFAULTS", "Roofs"}));
    EXPECT_EQ(setsOfTrusses(), "DEFAULTS, ROOFS");

    run("DROP TRIGGER Refuse");
    // The entry is still open with Tops in it after the error, so accepting again is enough.
    window.acceptSetName();
    EXPECT_EQ(sets.names(), (Texts{"DEFAULTS", "Tops"}));
    EXPECT_EQ(setsOfTrusses(), "DEFAULTS, Tops");
    EXPECT_EQ(setsOfTrusses("TrussIDInfo_Designed"), "DEFAULTS, Tops");
    EXPECT_EQ(statuses(), "3, 1");
    EXPECT_EQ(gMDI.cboDesignParameter.Text(), "Tops");
}

TEST_F(DefaultsRules, NoSetTakesTheNameOfAnother) {
    addRoofSet();
    window.chooseSet("DEFAULTS");
    const std::string before = rowsWritten();
    name(SetNameMode::copy, "rOOFS");
    EXPECT_EQ(said(), "There is already a set Roofs. Choose another name.");
    name(SetNameMode::copy, "defaults");
    EXPECT_EQ(said(), "There is already a set DEFAULTS. Choose another name.");
    EXPECT_EQ(rowsWritten(), before);
}

TEST_F(DefaultsRules, DeletingASetInUseAsksFirst) {
    window.deleteSet();
    EXPECT_EQ(said(), wording(21508));

    addRoofSet();
    addTruss("2", "B", 360);
    // Truss 3 uses DEFAULTS, but was designed to match A of the same delivery, so deleting the
    // roof set takes its design too.
    run("UPDATE TrussIDInfo_Designed SET Matching = 2, MatchToTypeID = 'A' WHERE MemberTypeIDIndex = 3");
    host.answers = {answerCancel, answerOK, answerOK};
    window.deleteSet();
    EXPECT_EQ(said(), replaceAll(wording(21509), "<DesignParameterID>", "Roofs") +
                          "\nThe set Roofs was not deleted.");
    window.deleteSet();
    EXPECT_EQ(sets.names(), Texts{"DEFAULTS"});
    EXPECT_EQ(statuses(), "3, 1, 1");
    EXPECT_EQ(setsOfTrusses(), "DEFAULTS, ROOFS, DEFAULTS");
}

TEST_F(DefaultsRules, TheCeilingButtonFollowsTheSetOfAFloor) {
    const quenmar::cButton& button = gMDI.tbrMenu.Buttons[ceilingButton];
    // The choice of a ceiling selects an entry of this list, so it needs two before OK: ceiling 1
    // leads to the second.
    for (const char* camber : {"first", "second"}) gMDI.cboCamber.AddItem(camber);
    ASSERT_TRUE(window.ok());
    EXPECT_FALSE(button.Enabled || button.Value);

    window.edits.pick(DefaultsList::ceiling, 1);
    ASSERT_TRUE(window.ok());
    EXPECT_TRUE(!button.Enabled && button.Value);
    EXPECT_EQ(gMDI.cboCamber.Text(), "second");

    window.edits.pick(DefaultsList::structureClass, 3);
    ASSERT_TRUE(window.ok());
    EXPECT_TRUE(button.Enabled && button.Value);
}

TEST_F(DefaultsRules, TheListShowsTheLastDesigns) {
    addTruss("1", "B", 120);
    addTruss("1", "C", 120);
    // 300 inches show as 25', and 110 / 12.0 per inch as 110 per foot; with 12 instead of 12.0
    // SQLite would divide integers and give 9, which makes 108. Truss A gets the same values but
    // shows dashes at status 3.
    run("UPDATE TrussIDInfo_Designed SET PricingLength = 300, PriceLoad = 110 / 12.0;"
        "UPDATE TrussIDInfo_Designed SET Profile = 2, Left_TrussDepth = 12, Right_TrussDepth = 18.5 "
        "WHERE MemberTypeIDIndex = 3; DELETE FROM TrussIDInfo_Designed WHERE MemberTypeIDIndex = 4;"
        "UPDATE MasterIndex SET MemberStatus = 5 WHERE MemberTypeID = 'B';"
        "UPDATE MasterIndex SET MemberStatus = 1 WHERE MemberTypeID = 'C'");
    window.chooseRelease("1");
    EXPECT_EQ(window.summary.rows(),
              (std::vector<Texts>{
                  {"1000", "A", "Vek-T", "Parallel", "16.0\"", "--", "--", "Designed, with messages"},
                  {"1000", "B", "Vek-T", "Tapered", "12.0\"/18.5\"", "25'", "110", "Designed"},
                  {"--", "C", "--", "--", "--", "--", "--", "New"},
              }));
}

TEST_F(DefaultsRules, EveryPrintedPageHasTheHeadingAndAFailureIsTold) {
    for (const char* mark : {"B", "C", "D"}) addTruss("2", mark, 120);
    window.chooseRelease("2");
    // The page is so low that the four trusses of delivery 2 need two of them, and so two
    // headings.
    RecordingCanvas pages({12240, 2400}, Surface::printer);
    // The error comes after the drawing, so all four rows are on the pages although the message
    // says that the list was not printed.
    window.summary.print(pages, [] { throw Error(errPrinter, "No paper."); });

    const Texts words = split(pages.words(), "\n");
    EXPECT_EQ(std::ranges::count(words, "Project 00000, 00000, R2 - Roof"), 2);
    EXPECT_EQ(std::ranges::count(words, "Parallel"), 4);
    EXPECT_EQ(said(), "482. No paper. The list was not printed.");
}

}  // namespace
}  // namespace trelvapi
