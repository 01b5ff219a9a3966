/*
 * Runs whole design commands on sample trusses and checks what the page, the memory and the job
 * file hold afterwards. In the DesignCommands fixture click() stands for the Design button, and
 * redesign() reads the truss again and starts an automatic one. Tests prepare a case through the
 * records, the form or the tables, where sql() changes the job file and host.change() the property
 * file behind the program's back. They then compare messages by their wording number, the locks as
 * a short string, and the status in the job file.
 */
#include "DesignCommand.h"

#include "platform/Files.h"
#include "platform/Texts.h"
#include "truss/general/GeneralEdits.h"
#include "truss/general/HeaderEdits.h"
#include "truss/jobfiles/DesignDetails.h"
#include "truss/jobfiles/LoadGroupRows.h"
#include "truss/layout/PanelInputs.h"
#include "truss/loadentry/LoadGroupChoice.h"
#include "truss/mainwindow/MainCommands.h"
#include "truss/printing/OutputSources.h"
#include "truss/reports/TextOutputs.h"
#include "truss/services/InstalledFiles.h"
#include "truss/services/Lists.h"
#include "truss/testing/WorkspaceTest.h"

namespace trelvapi {
namespace {

using namespace platform;

constexpr DesignStatus designed = DesignStatus::clean;

// Ends each line with a break, so an empty list gives an empty string and starts_with() can test
// the first line.
std::string linesOf(const quenmar::cListBox& list) {
    std::string lines;
    for (int place = 0; place < list.ListCount(); ++place) lines += list.List(place) + "\n";
    return lines;
}

class DesignCommands : public WorkspaceTest {
protected:
    using WorkspaceTest::WorkspaceTest;

    // A view that counts the runs, and can break one.
    struct Watcher : DesignView {
        // The count goes up before it is compared, so the first picture is number 1 and a breaksAt
        // of 0 breaks none.
        int layoutsShown = 0, breaksAt = 0;
        void clearPicture() override {
            if (++layoutsShown == breaksAt) throw Error(errOverflow, "Overflow");
        }
    } view;

    void click(const DesignWishes& wishes = {}) { command.design(view, wishes); }
    void redesign() {
        // Reading the truss again brings in what sql() has changed in the file.
        workspace.readTruss();
        MainCommands(workspace).StartAutoDesign();
        click();
        workspace.openPage(PageButton::general);
    }

    // One digit for each lock in the order panels, bridging, materials: 101 means that the
    // bridging alone is free.
    std::string locks() const {
        std::string pressed;
        for (const Lock lock : {Lock::panels, Lock::bridging, Lock::materials})
            pressed += workspace.isLocked(lock) ? "1" : "0";
        return pressed;
    }
    double controlling() const { return command.verdict().value().controlling.percent; }
    std::string results() const { return linesOf(engine.forms.gfrmDesign.lstOverLoaded); }
    void sql(const std::string& statement) { job.JobDB.file().run({statement}); }

    // Gives labels and not row numbers, since the same row may hold another tube after the table
    // has been built again.
    std::vector<std::string> tubes() const {
        std::vector<std::string> labels;
        for (const WebDesign& web : records.design.Materials.Webs)
            labels.push_back(workspace.run.properties.WebMaterialTable[web.MaterialRow].Label);
        return labels;
    }

    DesignCommand command{workspace};
};

TEST_F(DesignCommands, DesignsTheSampleTwiceAlikeAndStoresIt) {
    // The second round starts from the stored design of the first and must arrive at the same
    // result.
    for (int round = 1; round <= 2; ++round) {
        click();
        EXPECT_EQ(said(), "");
        ASSERT_TRUE(workspace.isDesigned()) << results();
        EXPECT_NEAR(controlling(), 90.6, 0.1);
        EXPECT_TRUE(engine.options.FixedLayoutRequested);  // it is the repeated pass that stands
        EXPECT_EQ(locks(), "000");
        EXPECT_EQ(status(), designed);
    }
    // Read back from the job file, not from memory. Twelve panels of 23.8333 make 285.9996, which
    // is 286 but for the rounding.
    FixedPanelLayout stored;
    ASSERT_TRUE(ReadPanelLayout(job, records.identity.MemberTypeIDIndex, stored).found);
    EXPECT_EQ(stored.Groups[Chord::top][1].Quantity, 12);
    EXPECT_NEAR(stored.Groups[Chord::top][1].Length, 23.8333, 1e-4);
    ASSERT_EQ(records.design.Bridging.BridgingRows.size(), 1);
    EXPECT_EQ(records.design.Bridging.BridgingRows[1].NodeNumber, 16);
}

TEST_F(DesignCommands, ATrussWhoseSetIsGoneWaitsUntilAnotherIsChosen) {
    // The truss now names a parameter set that does not exist. The command refuses in prepare(),
    // so no layout comes about and the truss stays not designed.
    sql("UPDATE TrussIDInfo SET DesignParameterID = 'STORAGE'");
    workspace.readTruss();
    const quenmar::cListBox& sets = engine.forms.gMDI.cboDesignParameter;
    EXPECT_EQ(sets.Text(), "STORAGE");
    click();
    EXPECT_EQ(said(), replaceAll(wording(661), "<DesignParameterID>", "STORAGE"));
    EXPECT_FALSE(workspace.hasLayout());
    EXPECT_EQ(status(), DesignStatus::notDesigned);

    HeaderEdits(workspace).chooseParameterSet(sets.FindItem("DEFAULTS") - 1);
    EXPECT_EQ(sets.ListCount(), 1);
    click();
    EXPECT_TRUE(workspace.isDesigned());
}

TEST_F(DesignCommands, ASetThatAnotherProgramHasDeletedCannotBeChosen) {
    sql("INSERT INTO DesignParameterInfo (ProjectNumber, DesignParameterID) "
        "SELECT ProjectNumber, 'OFFICE' FROM DesignParameterInfo");
    workspace.readTruss();
    const int office = engine.forms.gMDI.cboDesignParameter.FindItem("OFFICE") - 1;
    // Deleted after the list was filled, so the list still offers the set. The choice is refused
    // and the old set stays.
    sql("DELETE FROM DesignParameterInfo WHERE DesignParameterID = 'OFFICE'");
    HeaderEdits(workspace).chooseParameterSet(office);
    EXPECT_EQ(said(), replaceAll(wording(661), "<DesignParameterID>", "OFFICE"));
    EXPECT_EQ(records.input.DesignParameterID, "DEFAULTS");
}

TEST_F(DesignCommands, SwitchesOffTheVerticalWebsOfACantileverAndSaysSoOnce) {
    *records.input.RightEnd.CantileverVerticalWebs.begin() = true;
    click();
    // Both passes look for such webs. The first switches them off in the input, so the second
    // finds none and the message comes once.
    EXPECT_EQ(said(), wording(42008));
    EXPECT_TRUE(workspace.isDesigned());
}

TEST_F(DesignCommands, KeepsTheLocksThatTheUserHasSet) {
    click();
    workspace.SetLockButton(Lock::panels, true);
    // The repeated pass presses the bridging lock for a while, and it has to be free again at the
    // end.
    workspace.SetLockButton(Lock::materials, true);
    click();
    EXPECT_TRUE(workspace.isDesigned());
    EXPECT_EQ(locks(), "101");
}

TEST_F(DesignCommands, GroupsBeyondTheGridBelongToTheLayoutUntilTheGridIsChanged) {
    click();
    FixedPanelLayout layout = records.design.PanelLayout;
    layout.Groups = {};
    // The lengths alternate, so no two neighbours are alike and could count as one group. Eight
    // times 17.876 and eight times 17.874 make 286, the same as sixteen times 17.875.
    for (int panel = 1; panel <= 16; ++panel)
        layout.Groups[Chord::top].add({1, panel % 2 == 0 ? 17.874 : 17.876, panel == 1});
    layout.Groups[Chord::bottom].add({15, 17.875, true});
    layout.FirstWeb = 9;
    layout.BearingPins[3] = 17;
    records.design.PanelLayout = layout;
    LoadPanelInputs(engine.units, layout, engine.forms.gfrmPanels);
    workspace.SetLockButton(Lock::panels, true);

    click();
    ASSERT_TRUE(workspace.isDesigned()) << said() << results();
    // The redesign takes the layout from the job file, so the sixteenth group must have been
    // stored although it lies beyond the grid.
    redesign();
    ASSERT_TRUE(workspace.isDesigned()) << said() << results();
    ASSERT_EQ(records.design.PanelLayout.Groups[Chord::top].size(), 16);
    EXPECT_NEAR(records.design.PanelLayout.Groups[Chord::top][16].Length, 17.874, 1e-4);

    // A change in the grid gives up the group beyond it, and the rest alone is not accepted as a
    // layout.
    engine.forms.gfrmPanels.grdTopPanels.SetText(15, lengthRow, "18.125");
    workspace.SetLockButton(Lock::panels, true);
    click();
    EXPECT_FALSE(workspace.isDesigned());
    EXPECT_PRED_FORMAT2(testing::IsSubstring, wording(551), said());
}

TEST_F(DesignCommands, AnOverloadedTrussIsNeitherDesignedNorLeftStoredAsSuch) {
    click();
    records.parameters.BaseLoads.TCLiveLoad *= 55.0 / 40;
    records.input.RestrictToUniformLayout = true;
    click();
    EXPECT_FALSE(workspace.isDesigned());
    // A finished layout stays in the workspace although it fails, while the job file no longer
    // counts it as designed.
    EXPECT_TRUE(workspace.hasLayout());
    EXPECT_GT(controlling(), 105);
    EXPECT_TRUE(results().starts_with(wording(99004))) << results();
    EXPECT_EQ(status(), DesignStatus::notDesigned);
}

TEST_F(DesignCommands, ALockedLayoutThatFailsIsStoredForAnotherDay) {
    records.parameters.BaseLoads.TCLiveLoad *= 2;
    // Typed with two decimals, and shown with four after reading. The layout was stored before the
    // pass that failed.
    engine.forms.gfrmPanels.grdTopPanels.SetText(1, lengthRow, "23.83");
    workspace.SetLockButton(Lock::panels, true);
    click();
    EXPECT_FALSE(workspace.isDesigned());
    workspace.readTruss();
    EXPECT_EQ(engine.forms.gfrmPanels.grdTopPanels.GetText(1, lengthRow), "23.8300\"");
}

// Twelve panels, of which each is that much too long.
TEST_F(DesignCommands, TellsOnceThatALockedLayoutMissesTheSpanAndStillRests) {
    // Over twelve panels the excess adds up to 0.24 in the second case and 0.30 in the third, so
    // the limit lies between these two.
    const std::pair<double, std::string> cases[] = {
        {0, ""},
        {0.02, ""},
        {0.025, "Design Span Error: A DESIGN SPAN ERROR HAS OCCURRED. - VALIDATE DESIGN\n"},
    };
    workspace.SetLockButton(Lock::panels, true);
    for (const auto& [tooLong, message] : cases) {
        SCOPED_TRACE(tooLong);
        for (const Chord chord : bothChords)
            gridOf(engine.forms.gfrmPanels, chord).SetText(1, lengthRow, format(23.8333 + tooLong, "0.0000"));
        click();
        EXPECT_TRUE(workspace.isDesigned()) << results();
        std::string told;
        for (const auto& box : std::exchange(host.asked, {})) told += box.title + ": " + box.text + "\n";
        EXPECT_EQ(told, message);
    }

    engine.forms.gfrmPanels.grdTopPanels.SetText(1, quantityRow, "1");
    click();
    EXPECT_TRUE(said().ends_with(wording(5502) + "\r\n")) << "there is no layout that could miss it";
}

// The search does not look at the bearings, and finds its layout passing.
TEST_F(DesignCommands, AnOverloadedClipFailsTheTruss) {
    host.change(propertyFile,
                "UPDATE AllowedReaction SET [Maximum Down @ 100%] = 1000, [Maximum Down] = 1000");
    click();
    EXPECT_FALSE(workspace.isDesigned());
    EXPECT_GT(command.verdict().value().parts.bearing.percent, 130);
    EXPECT_EQ(status(), DesignStatus::notDesigned);
}

TEST_F(DesignCommands, ATubeThatOnlyTheLockAdmitsDoesNotReplaceTheChosenOnes) {
    click();
    const std::vector<std::string> chosen = tubes();
    const int offered = workspace.run.properties.WebMaterialTable.size();
    host.change(propertyFile, "UPDATE WebMaterial SET [Web Availability] = 2 WHERE [Web Availability] = 3");
    click();
    // The table now offers more tubes than before, which may move the rows. The same labels show
    // that the stored webs were followed to their new rows.
    ASSERT_GT(workspace.run.properties.WebMaterialTable.size(), offered);
    EXPECT_TRUE(workspace.isDesigned());
    EXPECT_EQ(tubes(), chosen);
}

TEST_F(DesignCommands, MatchesATrussToItsNeighbour) {
    addTruss("B");
    click();
    const FixedPanelLayout ofNeighbour = records.design.PanelLayout;
    const double camberOfNeighbour = records.design.CamberComputed;
    for (const MatchingMode mode : {MatchingMode::leftEnd, MatchingMode::camber}) {
        workspace.chooseTruss("B");
        HeaderEdits header(workspace);
        quenmar::cListBox modes = engine.forms.gMDI.cboMatching;
        ASSERT_TRUE(selectItemData(modes, numberOf(mode)));
        header.chooseMatching(modes.ListIndex());
        header.chooseMatchedTruss(engine.forms.gMDI.cboMainTypes.FindItem("A") - 1);
        records.input.RestrictToUniformLayout = true;
        click();
        ASSERT_TRUE(workspace.isDesigned()) << said() << results();
        EXPECT_EQ(status(), designed);
        EXPECT_EQ(locks(), "000");
        EXPECT_NEAR(records.design.PanelLayout.Groups[Chord::top][1].Length,
                    ofNeighbour.Groups[Chord::top][1].Length, 0.01);
        EXPECT_NEAR(records.design.CamberComputed, camberOfNeighbour, 0.001);
        EXPECT_FALSE(records.input.RestrictToUniformLayout);
        // Matched panels have no repeated pass, which would clear the list.
        EXPECT_EQ(results().find(wording(10003)) != std::string::npos, matchesPanels(mode));
    }
}

TEST_F(DesignCommands, AMatchedTrussLosesItsDesignWithThePanelsThatItTookOver) {
    addTruss("B");
    click();
    workspace.chooseTruss("B");
    HeaderEdits(workspace).chooseMatching(1);
    click();
    ASSERT_TRUE(workspace.isDesigned()) << said() << results();
    const auto statusOf = [&](const char* mark) {
        MemberKeys keys = keysOf(records.identity);
        keys.MemberTypeID = mark;
        return MemberStatus(job, keys);
    };
    workspace.chooseTruss("A");
    click();
    EXPECT_EQ(statusOf("B"), designed);  // the same panels again

    host.change(propertyFile,
                "UPDATE AllowedReaction SET [Maximum Down @ 100%] = 1000, [Maximum Down] = 1000");
    // Truss A now fails at its bearings, which is enough to take back the design of B.
    click();
    EXPECT_EQ(statusOf("B"), DesignStatus::notDesigned);
    // Gives the trusses a new status, so that the change of the depth has something to take back.
    sql("UPDATE MasterIndex SET MemberStatus = 5");
    ASSERT_TRUE(GeneralEdits(workspace).enter(GeneralBox::depth, End::left, "18"));
    EXPECT_EQ(statusOf("B"), DesignStatus::notDesigned);

    workspace.chooseTruss("B");
    // Empties the messages of the choice, so that the next check sees those of the click.
    said();
    EXPECT_EQ(engine.forms.gMDI.cboMainTypes.Text(), "A");
    click();
    EXPECT_EQ(said(), wording(40682) + "A");
    EXPECT_FALSE(workspace.isDesigned());
}

TEST_F(DesignCommands, ALockedLayoutMustBeThere) {
    ClearPanelInputs(engine.units, engine.forms.gfrmPanels);
    workspace.SetLockButton(Lock::panels, true);
    click();
    EXPECT_EQ(said(), wording(10516) + "\r\n\r\n" + wording(10517));
    EXPECT_FALSE(workspace.isDesigned());

    // Locked panels together with matched ones are refused before the layout is read, so the empty
    // grid is not mentioned.
    records.input.Matching = MatchingMode::leftEnd;
    click();
    EXPECT_EQ(said(), wording(10505));
}

TEST_F(DesignCommands, TheUserMayAcceptPanelsWithoutRoomOnTheDrillButNoneBeyondTheirLimits) {
    // The question must be the last message: whatever the answer, the design goes on and tells its
    // result in the list.
    const auto passesAfter = [&](int answer) {
        host.answers = {answer};
        click({.relaxDrill = true});
        EXPECT_TRUE(said().ends_with(wording(10514)));
        return workspace.isDesigned();
    };
    host.change(propertyFile,
                "UPDATE Series SET [Minimum Distance Between Specials] = 2, "
                "[Left Drill Head Lower Bar Left] = 3, [Left Drill Head Lower Bar Right] = 3");
    FixedPanelLayout layout = records.design.PanelLayout;
    // The first panel is 0.25 longer than the last ten and the second 0.25 shorter, so the sum
    // stays that of twelve equal panels.
    layout.Groups[Chord::top] = {{1, 24.0833}, {1, 23.5833}, {10, 23.8333, true}};
    LoadPanelInputs(engine.units, layout, engine.forms.gfrmPanels);
    workspace.SetLockButton(Lock::panels, true);
    EXPECT_FALSE(passesAfter(answerNo));
    EXPECT_TRUE(passesAfter(answerYes)) << results();
    EXPECT_NE(platform::join(wordsOf(workspace.run.findings.warnings), "\n").find(wording(50021)),
              std::string::npos);

    // The longest panel is 24.0833, so all of them are below the new limit, which a Yes does not
    // lift.
    host.change(propertyFile, "UPDATE Series SET [Minimum Main Panel Size] = 25");
    EXPECT_FALSE(passesAfter(answerYes));
    EXPECT_TRUE(results().starts_with(wording(99004) + "\n" + wording(99221))) << results();
}

TEST_F(DesignCommands, NoDesignBeginsWhileItsOldOutputsAreOutOfReach) {
    const Path folder = outputPath(jobOutputs(engine), OutputType::loadGroups).parent_path();
    std::filesystem::remove_all(folder);
    // A file in place of the folder keeps the command from clearing the old outputs.
    writeFile(folder, "no folder");
    click();
    EXPECT_TRUE(said().ends_with(wording(10518)));
    EXPECT_FALSE(workspace.hasLayout());
}

TEST_F(DesignCommands, AnErrorLeavesNoDesign) {
    click();
    // The next picture is the one that the command clears before its passes, so the error comes
    // between the checks and the first pass.
    view.breaksAt = view.layoutsShown + 1;
    click();
    EXPECT_EQ(said(), wording(10510) + "\r\nError Number: 6. Overflow");
    EXPECT_FALSE(workspace.hasLayout());
    EXPECT_EQ(results(), "");
}

TEST_F(DesignCommands, AnErrorInTheRepeatedPassTakesBackTheStoredDesignAndTheLocks) {
    view.breaksAt = 3;  // the command's own picture, and one for each pass
    click();
    EXPECT_NE(said(), "");
    EXPECT_FALSE(workspace.isDesigned());
    EXPECT_EQ(locks(), "000");
    // The first pass had stored its design by then, and the start of the second took the status
    // back.
    EXPECT_EQ(status(), DesignStatus::notDesigned);
}

TEST_F(DesignCommands, ADesignThatCannotBeStoredWholeIsNone) {
    // The rows go first, since a unique index cannot be made over duplicates. With the index a
    // second web of the truss cannot be stored, so the save loses details.
    sql("DELETE FROM WebDesigns");
    sql("CREATE UNIQUE INDEX RoomForOneWeb ON WebDesigns (MemberTypeIDIndex)");
    click();
    EXPECT_FALSE(workspace.isDesigned());
    EXPECT_EQ(status(), DesignStatus::notDesigned);
    EXPECT_NE(results().find(wording(34507)), std::string::npos) << results();

    // Without the table the save fails outright and the user gets a message, not just a line in
    // the list.
    sql("DROP TABLE ChordDesigns");
    click();
    EXPECT_FALSE(workspace.isDesigned());
    EXPECT_NE(said().find(wording(34501)), std::string::npos);
}

// The search and its locked repetition may place a row on different sides of the middle.
TEST_F(DesignCommands, FreshListsLeaveTheBridgingWhereItWasStored) {
    click();
    sql("UPDATE BridgingDesigns SET NodeNumber = 12, PinNumber = 5");
    redesign();
    workspace.SetLockButton(Lock::panels, false);
    const StoredDesign stored = records.design;
    RefreshDesignLists(workspace);
    EXPECT_EQ(records.design.Bridging, stored.Bridging);
    EXPECT_EQ(records.design.ShopNotes, stored.ShopNotes);
}

TEST_F(DesignCommands, WhatIfIsReleasedForATrussWithoutGroups) {
    std::int32_t& whatIf = engine.forms.gMDI.tbrMenu.Buttons[whatIfButton].Value = 1;
    // Fails the test if the user is asked, for there are no groups to choose from.
    click({.chooseGroups = [](LoadGroupChoice&) { ADD_FAILURE(); }});
    EXPECT_EQ(whatIf, 0);
    EXPECT_EQ(status(), designed);
}

TEST_F(DesignCommands, TheRedesignTakesTheStoredBridging) {
    click();
    sql("UPDATE BridgingDesigns SET NodeNumber = 12, PinNumber = 5, [Offset] = 2");
    redesign();
    EXPECT_EQ(said(), "");
    EXPECT_TRUE(workspace.isDesigned());
    // The offset 2 in the table comes back as afterPin, and the node is the stored 12 in place of
    // the 16 that the plain design finds.
    EXPECT_EQ(records.design.Bridging.BridgingRows[1], (BridgingRow{12, BridgingOffset::afterPin}));
    // An automatic redesign leaves its locks pressed, unlike a plain design.
    EXPECT_EQ(locks(), "111");
    EXPECT_EQ(engine.forms.gMDI.tbrDialog.Buttons[autoButton].Value, 0);
    EXPECT_EQ(status(), designed);
}

TEST_F(DesignCommands, TheRedesignDropsWhatASaveHasLeftHalfDone) {
    struct Case {
        const char* table;
        std::string message;
        bool isDesigned;
        const char* locks;
    };
    // Half-stored bridging is dropped and worked out anew, so its lock stays open. Half-stored
    // webs or chords end the redesign, and the truss is left undesigned.
    const Case cases[] = {
        {"BridgingDesigns", wording(10506), true, "101"},
        {"WebDesigns", "1. " + wording(10012), false, "000"},
        {"ChordDesigns", "1. " + wording(10013), false, "000"},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.table);
        workspace.readTruss();
        // Stores a whole design again, so a case does not suffer from the one before.
        click();
        sql(std::string("UPDATE ") + c.table + " SET StatusFlag = 1");
        redesign();
        EXPECT_EQ(said(), c.message);
        EXPECT_EQ(workspace.isDesigned(), c.isDesigned);
        EXPECT_EQ(status(), c.isDesigned ? designed : DesignStatus::notDesigned);
        EXPECT_EQ(locks(), c.locks);
    }
}

TEST_F(DesignCommands, ARedesignThatFailsKeepsTheStoredLayoutButNotItsStatus) {
    click();
    // Panels of this length do not pass, so the redesign ends after its first pass.
    sql("UPDATE PanelDesigns SET Length = 60");
    redesign();
    EXPECT_TRUE(said().ends_with(wording(10507)));
    EXPECT_FALSE(workspace.isDesigned());
    EXPECT_EQ(status(), DesignStatus::notDesigned);
    // An automatic redesign takes back the status alone and leaves the details, so the panels can
    // still be read.
    FixedPanelLayout stored;
    EXPECT_TRUE(ReadPanelLayout(job, records.identity.MemberTypeIDIndex, stored).found);
}

class DesignCommandsOfTrussR : public DesignCommands {
protected:
    DesignCommandsOfTrussR() : DesignCommands(Fixture::trussR) {}
};

TEST_F(DesignCommandsOfTrussR, TheRedesignRefusesStoredWebsThatNoLongerSuit) {
    click();
    const int forkedTube = 4;  // which does not go among standard pins
    const int id = workspace.run.properties.WebMaterialTable[forkedTube].WebMaterialID;
    // Row and number name the same tube, so the refusal is due to the tube and not to a
    // contradiction between them.
    sql("UPDATE WebDesigns SET LeftEndType = 1, SourceDataPointer = " + std::to_string(forkedTube) +
        ", WebMaterialID = " + std::to_string(id) + " WHERE WebNumber = 12");
    redesign();
    EXPECT_EQ(said(), "Web 12:  " + wording(6503));
    EXPECT_FALSE(workspace.isDesigned());
    EXPECT_EQ(status(), DesignStatus::notDesigned);
}

class DesignCommandsOfTrussA : public DesignCommands {
protected:
    DesignCommandsOfTrussA() : DesignCommands(Fixture::trussA) {}
};

TEST_F(DesignCommandsOfTrussA, TakesTheLayoutAndMaterialsOfAPlainSearch) {
    SaveLoadGroups(job, records.identity.MemberTypeIDIndex, {});
    design();
    const StoredDesign searched = records.design;
    const std::vector<std::string> searchedTubes = tubes();
    workspace.readTruss();
    click();
    ASSERT_TRUE(workspace.isDesigned()) << results();
    // The locked repetition must not move the result away from that of the search.
    EXPECT_EQ(records.design.PanelLayout.Groups, searched.PanelLayout.Groups);
    EXPECT_EQ(records.design.Materials.Chords, searched.Materials.Chords);
    EXPECT_EQ(tubes(), searchedTubes);
}

TEST_F(DesignCommandsOfTrussA, WhatIfAsksOnceForBothPasses) {
    engine.forms.gMDI.tbrMenu.Buttons[whatIfButton].Value = 1;
    int asked = 0;
    click({.chooseGroups = [&](LoadGroupChoice& choice) {
        ++asked;
        // No group is ticked, so the application loads are the one group that the run keeps.
        choice.tickAll(false);
    }});
    EXPECT_EQ(asked, 1);
    EXPECT_TRUE(workspace.isDesigned());
    EXPECT_EQ(workspace.run.loads.groups.Groups.size(), 1);  // the application loads
    EXPECT_TRUE(results().starts_with(wording(99220))) << results();
    EXPECT_EQ(status(), DesignStatus::withMessages);
}

}  // namespace
}  // namespace trelvapi
