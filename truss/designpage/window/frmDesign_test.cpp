/*
 * Drives the Design page through the main window: the tests click, type and pick by widget name,
 * then check the controls, the workspace and the stored job. A modal window holds up the click
 * that opens it, so inDialog() is given its steps before that click. duringSearch() does the same
 * for a run, using a timer that fires while the run handles events.
 */
#include <QTimer>
#include <QToolBar>

#include "platform/qt/QtText.h"
#include "truss/general/HeaderEdits.h"
#include "truss/jobfiles/LoadGroupRows.h"
#include "truss/jobfiles/ShopNotes.h"
#include "truss/testing/window/MainWindowTest.h"
#include "truss/workspace/window/LineList.h"

namespace trelvapi {
namespace {

using namespace platform;

class DesignWindows : public MainWindowTest {
protected:
    using MainWindowTest::MainWindowTest;

    void openTab(int tab) { clickTab("ssTabDesign", tab); }
    bool takesCommands() { return find<QToolBar>("tbrDialog").isEnabled(); }

    // The search of an overloaded truss is long, and handles events at its first step.
    void duringSearch(const std::function<void()>& steps) {
        records.parameters.BaseLoads.TCLiveLoad *= 1.4;
        goTo(PageButton::design);
        QTimer timer;
        // A timer without an interval fires whenever events are handled, also before the run
        // begins, hence the test of the state. The steps should end the run, or they are repeated
        // at the next events.
        QObject::connect(&timer, &QTimer::timeout, [&] {
            if (workspace.designState == DesignState::running) steps();
        });
        timer.start();
        // This returns only after the run is over, so the timer outlives the steps it has to
        // start.
        click("cmdDesign");
    }
};

TEST_F(DesignWindows, DesignsShowsAndPrints) {
    goTo(PageButton::design);
    // Entering the page without an automatic design leaves the focus on the Design button.
    EXPECT_EQ(focus(), "cmdDesign");
    picture("design-before");
    click("cmdDesign");
    EXPECT_EQ(said(), "");
    EXPECT_EQ(text("txtNbrTemplates"), "225");
    EXPECT_EQ(text("cboDisplayTypes"), "Bridging");
    EXPECT_GT(find<LineList>("lstPanels").count(), 0);
    picture("design-monitor");
    pick("cboDisplayTypes", "Truss");
    openTab(2);
    picture("design-messages");

    openTab(1);
    // Opening the results asks for the load groups of the report, so the answer has to stand ready
    // before the output is picked.
    inDialog("frmGroupSel", [&] {
        picture("design-report-groups");
        click("cmd(1)");
    });
    pick("cboOutputType", "Load groups");
    EXPECT_NE(text("rtbDesignResults").find("90.6"), std::string::npos);
    picture("design-results");
    inDialog("frmLatticaPrint", [&] {
        click("chkReportType(6)");
        click("cmd(0)");
    });
    click("cmdPrint");
    EXPECT_EQ(printers.jobCount(), 1);
}

TEST_F(DesignWindows, OnlyTheStopButtonTakesInputDuringARun) {
    duringSearch([&] {
        EXPECT_FALSE(takesCommands());
        for (const char* name : {"cmdDesign", "chkUniformLayout", "cboPaintedEnd", "txtNbrTemplates"})
            EXPECT_FALSE(find(name).isEnabled()) << name;
        picture("design-running");
        click("cmdStopDesignProcess");
        // The stop click has returned but the run has not, so a new design is still refused.
        EXPECT_FALSE(find("cmdDesign").isEnabled());
    });
    EXPECT_EQ(find<LineList>("lstOverLoaded").item(0)->text().toStdString(), wording(10008));
    EXPECT_FALSE(workspace.hasLayout());
    EXPECT_TRUE(takesCommands());
    EXPECT_TRUE(find("cmdDesign").isEnabled());
    EXPECT_FALSE(find("cmdStopDesignProcess").isEnabled());
}

TEST_F(DesignWindows, ClosingStopsTheRunFirst) {
    duringSearch([&] {
        // The first close is refused and only stops the run; the window is gone once the run has
        // returned, as the check after the search shows.
        EXPECT_FALSE(window.close());
        EXPECT_FALSE(services.flags.ShuttingDown);
    });
    EXPECT_FALSE(window.isVisible());
    EXPECT_EQ(said(), "");
}

TEST_F(DesignWindows, ShowsWhyATrussFails) {
    // The same overload as in duringSearch(), but here the search goes on to its own end and
    // reports another reason.
    records.parameters.BaseLoads.TCLiveLoad *= 1.4;
    goTo(PageButton::design);
    click("chkUniformLayout");
    click("cmdDesign");
    EXPECT_EQ(find<LineList>("lstOverLoaded").item(0)->text().toStdString(), wording(99004));
    picture("design-failing");
    openTab(1);
    EXPECT_FALSE(isShown("cmdPrint"));
}

TEST_F(DesignWindows, ShopNotesHoldTheWindowUntilTheyAreSubmitted) {
    goTo(PageButton::design);
    click("cmdDesign");
    openTab(3);
    inDialog("frmShopNotesEdit", [&] {
        type("txt", "paint it");
        click("cmd(1)");
    });
    // This cmd(1) is the Insert button of the tab; the one clicked in the steps above belongs to
    // the note editor it opens.
    click("cmd(1)");
    picture("design-shop-notes");
    EXPECT_EQ(text("lbl"), wording(7003));
    EXPECT_FALSE(takesCommands());
    // A note not yet submitted blocks closing as well as leaving the tab: the click on tab 0 below
    // brings a message and the list stays in view.
    EXPECT_FALSE(window.close());
    openTab(0);
    EXPECT_EQ(said(), wording(7508));
    EXPECT_TRUE(find("lstShopNotes").isVisible());

    click("cmd(3)");
    EXPECT_TRUE(takesCommands());
    EXPECT_EQ(SplitShopNotes(ReadShopNotes(job, records.identity.MemberTypeIDIndex)).UserNotes[1],
              "paint it");
    // A note made by the program can be chosen but not removed.
    pick("lstShopNotes", qtText(records.design.ShopNotes.ProgramNotes[1]));
    EXPECT_FALSE(find("cmd(2)").isEnabled());
}

TEST_F(DesignWindows, OpensItsSmallWindows) {
    goTo(PageButton::design);
    click("cmdDesign");
    const auto opens = [&](const char* button, const char* dialog) {
        // Escape gives the window up, so the macro at the end adds no note and the commands stay
        // available.
        inDialog(dialog, [&] { press(Qt::Key_Escape); });
        click(button);
    };
    opens("cmdCosts", "frmCosts");
    openTab(1);
    opens("cmdUserInformation", "frmUserInfo");
    opens("cmdOutput", "frmOutputViewer");
    openTab(3);
    // This truss has no header load, so the macro button skips the choice and opens this window
    // directly.
    opens("cmd(5)", "frmLTBMacro");
    EXPECT_TRUE(takesCommands());
}

TEST_F(DesignWindows, AHeaderLoadGetsItsClipNoteThroughTheMacro) {
    TrussGroupLoad header;
    header.LoadNumber = header.ReferenceLocationID = 1;
    header.LoadStartLocation = header.LoadEndLocation = 72.5;  // the fourth top pin
    header.StartDeadLoad = header.EndDeadLoad = 20;
    header.DeadLoadClass = LoadClass::dead;
    header.LoadAppliedToID = appliedOnHeader;
    TrussLoadGroup group;
    group.LoadGroup = group.LoadGroupTrussQuantity = 1;
    group.LoadGroupOCSpacing = 24;
    group.Loads.add(header);
    const int member = records.identity.MemberTypeIDIndex;
    // The load has to be in the job before the page is opened and the truss designed, as it is
    // what makes the macro choice appear.
    SaveLoadGroups(job, member, {group});

    goTo(PageButton::design);
    click("cmdDesign");
    ASSERT_TRUE(workspace.isDesigned()) << said();
    openTab(3);
    // One click on the macro button opens both windows in turn, so both sets of steps are laid
    // down ahead of it.
    inDialog("frmSelectMacro", [&] {
        click("optMacro(0)");
        click("cmdContinue");
    });
    inDialog("frmHeaderClipMacro", [&] {
        click("cmdCreateNote");
        click("cmdClose");
    });
    click("cmd(5)");
    // The new note is only in the edited list until it is submitted; the job is read after that.
    click("cmd(3)");
    EXPECT_EQ(said(), "");
    EXPECT_NE(ReadShopNotes(job, member).find("2|Header clip at top pin 4"), std::string::npos);
}

TEST_F(DesignWindows, NoToTheSlopeQuestionLeavesTheTrussUndesigned) {
    ASSERT_TRUE(HeaderEdits(workspace).enterSlope(End::left, "1.5"));
    goTo(PageButton::design);
    inDialog("frmMessage", [&] { click("cmd(1)"); });
    click("cmdDesign");
    EXPECT_FALSE(workspace.hasLayout());
    EXPECT_TRUE(takesCommands());

    // Ticking the box along with the yes answer settles the question for later runs, so the last
    // click below needs no steps for a window.
    inDialog("frmMessage", [&] {
        click("chk");
        click("cmd(0)");
    });
    click("cmdDesign");
    EXPECT_TRUE(workspace.hasLayout());
    click("cmdDesign");  // and is not asked again
}

TEST_F(DesignWindows, AutoDesignsAtOnce) {
    goTo(PageButton::design);
    click("cmdDesign");
    // Leaving for another page first shows that the toolbar button itself returns to the Design
    // page and designs there.
    goTo(PageButton::general);
    click("tbrDialog9");
    EXPECT_EQ(said(), "");
    EXPECT_EQ(workspace.page(), PageButton::design);
    EXPECT_TRUE(workspace.isDesigned());
    EXPECT_FALSE(find<QAction>("tbrDialog9").isChecked());
}

class DesignWindowsOfTrussA : public DesignWindows {
protected:
    DesignWindowsOfTrussA() : DesignWindows(Fixture::trussA) {}
};

TEST_F(DesignWindowsOfTrussA, WhatIfDesignsTheTickedGroups) {
    click("tbrMenu16");
    goTo(PageButton::design);
    inDialog("frmLoadGroupSelect", [&] {
        picture("design-what-if");
        // Clearing the ticks first makes chk(1) the only group that is chosen.
        click("cmdDeselectAll");
        EXPECT_FALSE(find<QCheckBox>("chk(1)").isChecked());
        click("chk(1)");
        click("cmdContinue");
    });
    click("cmdDesign");
    EXPECT_TRUE(workspace.run.loads.groups.LoadGroupsChosen);
    EXPECT_EQ(workspace.run.loads.groups.Groups.size(), 2);
}

}  // namespace
}  // namespace trelvapi
