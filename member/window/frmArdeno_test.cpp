// The tabs, the tree, the toolbar and the menus of a project window.
#include <QAccessible>
#include <QContextMenuEvent>
#include <QMenuBar>
#include <QToolBar>
#include <QWindow>

#include "FrameTest.h"
#include "frmCustom.h"
#include "member/editing/KindEdits.h"
#include "member/workspace/DesignCommand.h"

namespace selvara {
namespace {

using namespace platform;

class ProjectWindow : public FrameTest {
protected:
    ProjectWindow() { start(); }

    // Goes through the window's run(), as a command does. The ASSERT leaves just the lambda when
    // it fails; the test itself goes on.
    void design() {
        frame.projectWindow()->run([&] { ASSERT_TRUE(designMember(workspace())); });
    }
    // Leaves the second load tab in front with one new row, on a member whose load type is Roof.
    // The later checks read that type back from column 6 of the row.
    void addLoadOnRoof() {
        goTo(Tab::member);
        click("optInput(1)");
        goTo(Tab::loads);
        pick("cboInput(18)", "Roof");
        clickTab("tabLoads", 1);
        click("cmdGridRowAddOrDelete(0)");
    }
    // Walks from Design with the Next arrow until it turns grey. The page is noted after each
    // click, so Design itself is not in the list.
    std::vector<Tab> tabsByNext() {
        std::vector<Tab> visited;
        for (goTo(Tab::design); find("cmdTabNavigation(1)").isEnabled(); visited.push_back(tab()))
            click("cmdTabNavigation(1)");
        return visited;
    }
    // Copies the type named New Type and names the copy, which is then the type that is shown.
    void copyAs(const QString& text) {
        pick("tvwProject", "New Type");
        click("cmdTreeView(1)");
        typeLine(text);
    }
    // Gives the enabled buttons as digits: "02" means that the first and third can be clicked and
    // the second cannot.
    std::string enabledButtons() const {
        std::string numbers;
        for (const char* number : {"0", "1", "2"})
            if (find(QString("cmdTreeView(%1)").arg(number)).isEnabled()) numbers += number;
        return numbers;
    }
    // Takes the first node with this text, so it needs a name that is in the tree, and one without
    // a double if the place matters.
    QRect placeOf(const QString& node) const {
        const auto& view = find<QTreeWidget>("tvwProject");
        return view.visualItemRect(view.findItems(node, Qt::MatchRecursive).at(0));
    }
    QWidget& nodes() const { return *find<QTreeWidget>("tvwProject").viewport(); }
    bool isChecked(const QString& entry) const { return find<QAction>(entry).isChecked(); }
};

TEST_F(ProjectWindow, TheArrowsLeadThroughThePagesThatAreEnabled) {
    EXPECT_FALSE(find("cmdTabNavigation(0)").isEnabled());
    // Without a design, Results, Hangers and Print are disabled, so one click on Next leads from
    // Design to Batch.
    EXPECT_EQ(tabsByNext(), std::vector{Tab::batch});
    design();
    EXPECT_EQ(tabsByNext(), (std::vector{Tab::results, Tab::hangers, Tab::print, Tab::batch}));
    // The edit takes the results away as well as the kind, and the Hanger button goes grey with
    // its tab.
    workspace().edit([](Editing member) { chooseKind(member, Kind::parallelTruss); });
    EXPECT_FALSE(find<QAction>("tbrInput(Hanger)").isEnabled());
    goTo(Tab::design);
    click("cmdTabNavigation(0)");
    // Holes lies between the two pages but is disabled for this kind, so the arrow passes over it.
    EXPECT_EQ(tab(), Tab::serviceability);

    frame.projectWindow()->run([&] { workspace().results(Results{.rows = {ResultRow()}, .openWeb = true}); });
    const auto& tabs = find<PageTabs>("tabRoot");
    // The numbers are those of Tab: 8 is Results, 9 Hangers and 10 Print. Hangers stays shut even
    // with results, because this kind has no hanger inputs.
    EXPECT_TRUE(tabs.isTabEnabled(8) && !tabs.isTabEnabled(9) && tabs.isTabEnabled(10));
}

TEST_F(ProjectWindow, ACopyThatIsNotSavedYetFollowsTheBuildingCode) {
    goTo(Tab::member);
    click("optInput(1)");
    goTo(Tab::project);
    pick("cboInput(6)", "2015 NBC LSD (Canada)");
    goTo(Tab::loads);
    pick("cboInput(18)", "Snow roof, 25 psf");
    pick("cboInput(18)", "Roof");
    EXPECT_EQ(text("txtInput(4)"), "21");
    pick("tvwProject", "New Type");
    click("cmdTreeView(1)");
    press(Qt::Key_Escape);  // keeps the name that it has
    pick("tvwProject", "New Type");
    goTo(Tab::project);
    // The code is changed while the original is shown, so the copy has to be dealt with although
    // it is neither open nor saved.
    pick("cboInput(6)", "2009 IBC ASD (US)");
    press(Qt::Key_S, Qt::ControlModifier);
    // The first round reads the copy from the open window, the second from the file, and both must
    // give the same load.
    for (const bool anew : {false, true}) {
        if (anew) reopen();
        pick("tvwProject", "New Type copy");
        EXPECT_EQ(text("txtInput(4)"), "21") << anew;
    }
}

TEST_F(ProjectWindow, ALookAtCanadaLeavesAMemberItsVerdict) {
    // Switches to the Canadian code and back. A control named in way is clicked in between, so the
    // kind changes while the other code is in force; an empty one skips that.
    const auto look = [this](const char* way) {
        goTo(Tab::project);
        pick("cboInput(6)", "2015 NBC LSD (Canada)");
        if (*way) {
            goTo(Tab::member);
            click(way);
            goTo(Tab::project);
        }
        pick("cboInput(6)", "2021 IBC ASD (US)");
    };
    // Designs anew and returns the verdict. The test compares verdicts from before and after the
    // look, so it does not depend on whether the member passes.
    const auto passes = [this] {
        design();
        return workspace().member().design().OK();
    };
    look("");
    goTo(Tab::loads);
    pick("cboInput(18)", "Residential, sleeping areas");
    enter("txtInput(4)", "40");
    goTo(Tab::spans);
    enter("txtInput(9)", "24");
    const bool passedFloor = passes();
    goTo(Tab::member);
    click("optInput(1)");
    // The member went to the roof kind under the US code and comes back to the floor kind under
    // the Canadian one; the typed load of 40 must survive both.
    look("optInput(0)");
    goTo(Tab::loads);
    EXPECT_EQ(text("txtInput(4)"), "40");
    EXPECT_EQ(passes(), passedFloor);

    addLoadOnRoof();
    enterCell("grdInput(0)", 0, 1, "30");
    const bool passedRoof = passes();
    look("");
    EXPECT_EQ(cell("grdInput(0)", 0, 6), "Roof");
    EXPECT_EQ(passes(), passedRoof);
}

TEST_F(ProjectWindow, LoadsOfOtherTypesFollowTheBuildingCodeBeforeARowIsAdded) {
    addLoadOnRoof();
    EXPECT_EQ(cell("grdInput(0)", 0, 6), "Roof");
    copyAs("R2");
    goTo(Tab::project);
    pick("cboInput(6)", "2015 NBC LSD (Canada)");
    press(Qt::Key_S, Qt::ControlModifier);
    // New Type was not shown when the code changed. Its row must read Snow as soon as it is
    // opened, before anything on the page is edited.
    pick("tvwProject", "New Type");
    EXPECT_EQ(cell("grdInput(0)", 0, 6), "Snow");
}

TEST_F(ProjectWindow, ANumberBehindTheInchMarkIsRefusedByName) {
    goTo(Tab::spans);
    enter("txtInput(9)", "16");
    find("txtInput(9)").setFocus();
    // The field shows the length as 16'- 0.0", so End puts the cursor behind the inch mark and the
    // digits land there.
    press(Qt::Key_End);
    type("900");
    press(Qt::Key_Tab);
    ASSERT_EQ(host.asked.size(), 1u);
    EXPECT_TRUE(host.asked[0].text.starts_with("\"16'- 0.0\"900\" is not a length.")) << host.asked[0].text;
}

TEST_F(ProjectWindow, ACommentThatIsTypedOverAnotherTakesItsPlace) {
    goTo(Tab::holes);
    click("cmdGridRowAddOrDelete(6)");
    // The second round types over the first comment. Text that was added instead of replaced would
    // read 127.
    for (const char* comment : {"12", "7"}) {
        clickCell("grdInput(4)", 0, 4);
        clickCell("grdInput(4)", 0, 5);
        typeLine(comment);
        EXPECT_EQ(cell("grdInput(4)", 0, 5), comment);
    }
}

TEST_F(ProjectWindow, ABeamLosesTheHolesPageAndKeepsItsRatios) {
    goTo(Tab::member);
    click("optInput(4)");
    goTo(Tab::serviceability);
    enter("cboInput(11)", "600");
    EXPECT_EQ(workspace().member().record().LLDefl, 600);
    // Next goes from Serviceability straight to Design, since Holes is disabled for a beam.
    click("cmdTabNavigation(1)");
    EXPECT_EQ(tab(), Tab::design);
}

TEST_F(ProjectWindow, AnOpenEntryTakesTheResultsAwayBeforeTheirPageOpens) {
    design();
    goTo(Tab::spans);
    // The entry is left open on purpose. Going to Print finishes it, the new span of 12 removes
    // the results, and the Print tab is disabled before it can open.
    type("txtInput(9)", "12");
    goTo(Tab::print);
    EXPECT_EQ(tab(), Tab::spans);
    EXPECT_EQ(record().Span[1], 12);
}

TEST_F(ProjectWindow, TheKeysStayInTheTreeWhenItsNextTypeHasNoResults) {
    // B alone gets a design. Picking New Type while Print is open disables that page, and the
    // window falls back to Design.
    copyAs("B");
    design();
    goTo(Tab::print);
    pick("tvwProject", "New Type");
    // F2 renames a node only if the tree still has the keys, so the new name J1 proves where the
    // focus is.
    press(Qt::Key_F2);
    typeLine("J1");
    EXPECT_EQ(tree(), "(no job number), New Folder, [J1*], B");
    EXPECT_EQ(tab(), Tab::design);
}

TEST_F(ProjectWindow, LosingTheResultsOnTheirPageWritesNoReport) {
    click("mnuOptionsSaveToPDF");
    copyAs("B");
    design();
    goTo(Tab::results);
    pick("tvwProject", "New Type");
    EXPECT_EQ(tab(), Tab::design);
    EXPECT_FALSE(std::filesystem::exists(host.folders / "Job Batch"));
}

TEST_F(ProjectWindow, TheTreeAddsRenamesAndDeletes) {
    EXPECT_EQ(enabledButtons(), "0");
    click("mnuRenameProject");
    // The slash is dropped from the job number: the tree shows J7.
    typeLine("J/7");
    // The answer for the folder's name. With the job highlighted the button adds a folder and a
    // type in it; further down, with a folder highlighted, it adds just a type.
    host.texts = {"Roof"};
    click("cmdTreeView(0)");
    typeLine("R1");
    EXPECT_EQ(tree(), "J7, New Folder, New Type, Roof, [R1*]");
    EXPECT_EQ(enabledButtons(), "012");

    pick("tvwProject", "Roof");
    // A folder can be added to and deleted but not copied, so the middle button is grey.
    EXPECT_EQ(enabledButtons(), "02");
    click("cmdTreeView(0)");
    type("R2");
    press(Qt::Key_S, Qt::ControlModifier);  // while the name is being typed
    reopen();
    // Brackets and star part here: after reopening, the highlight is on the job while the star
    // stays with a type. R2 is there, so saving took in the name that was still being typed.
    EXPECT_EQ(tree(), "[J7], New Folder, New Type*, Roof, R1, R2");

    pick("tvwProject", "New Folder");
    host.answers = {answerYes};
    click("cmdTreeView(2)");
    // Deleting the folder took New Type with it.
    EXPECT_EQ(tree(), "J7, Roof, [R1*], R2");
    EXPECT_EQ(focus(), "tvwProject");
}

TEST_F(ProjectWindow, TheHighlightedTypeIsAlwaysTheOneThatIsShown) {
    copyAs("B");
    press(Qt::Key_Up);
    press(Qt::Key_F2);
    // Tab ends the renaming and must not carry the highlight on to the next node.
    press(Qt::Key_Tab);
    EXPECT_EQ(tree(), "(no job number), New Folder, [New Type*], B");

    clickAt(nodes(), placeOf("B").center(), Qt::RightButton);
    EXPECT_EQ(tree(), "(no job number), New Folder, New Type, [B*]");
    // The click above sends mouse events alone, so the request for the context menu has to be sent
    // separately.
    QContextMenuEvent menu(QContextMenuEvent::Mouse, placeOf("B").center(), {});
    QApplication::sendEvent(&nodes(), &menu);
    EXPECT_EQ(QApplication::activePopupWidget(), find<QAction>("mnuMark").menu<QMenu*>());
}

TEST_F(ProjectWindow, FoldersCanBeFoldedAndTheJobCannot) {
    QTreeWidgetItem& job = *find<QTreeWidget>("tvwProject").topLevelItem(0);
    pick("tvwProject", "New Folder");
    press(Qt::Key_Left);
    pick("tvwProject", "(no job number)");
    // Both keys fold a branch in a Qt tree view. The job has to ignore them, and the folder below
    // must stay folded meanwhile.
    for (const auto key : {Qt::Key_Left, Qt::Key_Minus}) {
        press(key);
        EXPECT_TRUE(job.isExpanded()) << key;
        EXPECT_FALSE(job.child(0)->isExpanded());
    }
    // Asterisk unfolds everything below the current node.
    press(Qt::Key_Asterisk);
    EXPECT_TRUE(job.child(0)->isExpanded());
}

TEST_F(ProjectWindow, ATypeThatAnotherProgramAddsMovesNoClickAndOpensNoFolder) {
    copyAs("B");
    pick("tvwProject", "(no job number)");
    host.texts = {"Roof"};
    click("cmdTreeView(0)");
    typeLine("R1");
    press(Qt::Key_S, Qt::ControlModifier);
    // Writes to the file through a connection of its own, as another program would, so the window
    // learns of the row when it next refreshes.
    const auto addType = [this] {
        Database::open(path).run({"INSERT INTO Spans (ProjID, Mark) VALUES (1, 'C')"});
    };

    pick("tvwProject", "B");
    addType();
    // The place of R1 is taken before C is in the tree. The first click can bring C in and push R1
    // down a row, yet the double click must still end on R1.
    doubleClickAt(nodes(), placeOf("R1").center());
    EXPECT_EQ(tree(), "(no job number), New Folder, New Type, B, C, Roof, [R1*]");

    QTreeWidgetItem& folder = *find<QTreeWidget>("tvwProject").topLevelItem(0)->child(0);
    folder.setExpanded(false);
    addType();
    pick("tvwProject", "Roof");
    // New Type, B and the two rows named C make 4: the second one was taken in although the folder
    // stayed folded.
    EXPECT_EQ(folder.childCount(), 4);
    EXPECT_FALSE(folder.isExpanded());
}

TEST_F(ProjectWindow, AClickOnTheShownTypeShowsWhatOthersHaveSavedOfIt) {
    pick("tvwProject", "New Type");
    design();
    pick("tvwProject", "New Type");
    // Picking the shown type reads it again, but with nothing changed in the file the design must
    // survive.
    EXPECT_TRUE(workspace().results());
    Database::open(path).run({"UPDATE Spans SET Span1 = 17"});
    pick("tvwProject", "New Type");
    EXPECT_EQ(record().Span[1], 17);
    Database::open(path).run({"UPDATE Spans SET Span1 = 18"});
    // No click on the type this time: pageChanged() refreshes the workspace, and that brings in
    // the 18.
    goTo(Tab::loads);
    EXPECT_EQ(record().Span[1], 18) << "as does another page";
}

TEST_F(ProjectWindow, WhatIsTypedForADeletedTypeReachesNoOtherOne) {
    copyAs("B");
    press(Qt::Key_S, Qt::ControlModifier);
    pick("tvwProject", "New Type");
    goTo(Tab::spans);
    // Still open when the row is deleted. The 9 belongs to New Type, and the checks at the end
    // look for it in B, whose span must still be 20.
    type("txtInput(9)", "9");
    Database::open(path).run({"DELETE FROM Spans WHERE SpanID = 1"});
    // Drops earlier messages, so that the count covers the first save after the deletion.
    host.asked.clear();
    press(Qt::Key_S, Qt::ControlModifier);
    EXPECT_EQ(host.asked.size(), 1u);
    press(Qt::Key_S, Qt::ControlModifier);
    EXPECT_EQ(tree(), "(no job number), New Folder, [B*]");
    EXPECT_EQ(text("txtInput(9)"), "20'- 0.0\"");
    EXPECT_EQ(record().Span[1], 20);
}

TEST_F(ProjectWindow, OneBoxTellsWhyThePrintPageDoesNotOpen) {
    design();
    Database::open(path).run({"UPDATE Spans SET Span1 = 17"});
    host.asked.clear();
    goTo(Tab::print);
    // The refresh finds the changed row and the design goes, so the page falls back to Design with
    // a single message and not one for each step.
    EXPECT_EQ(tab(), Tab::design);
    EXPECT_EQ(host.asked.size(), 1u);
}

TEST_F(ProjectWindow, ANameThatIsTypedForADeletedTypeTakesItsCommandWithIt) {
    copyAs("B");
    press(Qt::Key_S, Qt::ControlModifier);
    pick("tvwProject", "New Type");
    press(Qt::Key_F2);
    type("J1");
    Database::open(path).run({"DELETE FROM Spans WHERE SpanID = 1"});
    host.asked.clear();
    // Ctrl+P first has to finish the name, and its type no longer exists. One message is expected,
    // and the window moves to B.
    press(Qt::Key_P, Qt::ControlModifier);
    EXPECT_EQ(host.asked.size(), 1u);
    EXPECT_EQ(tree(), "(no job number), New Folder, [B*]");
}

TEST_F(ProjectWindow, TicksShowOnTheBatchPageOnlyAndOpenNothing) {
    copyAs("B");
    // Clicks 9 pixels from the node's left edge at half its height, where the tick box is drawn on
    // the Batch page.
    const auto clickTick = [&](const char* node) {
        clickAt(nodes(), placeOf(node).topLeft() + QPoint(9, placeOf(node).height() / 2));
    };
    goTo(Tab::batch);
    // The folder's tick covers both types, and the next click clears New Type again, so B alone
    // stays ticked.
    clickTick("New Folder");
    clickTick("New Type");
    EXPECT_EQ(tree(), "(no job number), New Folder, New Type, [B*]");
    goTo(Tab::project);
    // Away from the Batch page the same spot holds no box, so the count must still be 1.
    clickTick("B");
    EXPECT_EQ(workspace().outline().CountCheckedTypes(), 1);

    goTo(Tab::batch);
    click("cmdBatch");
    EXPECT_EQ(tab(), Tab::results);
    // The file's name is made from the folder and the type, and lies in a folder of its own under
    // Job Batch.
    EXPECT_TRUE(std::filesystem::exists(host.folders / "Job Batch/New Folder/_New Folder_B.pdf"));
}

TEST_F(ProjectWindow, AnEmptyTickBoxCanBeSeenInADarkThemeToo) {
    goTo(Tab::batch);
    // One light and one dark window colour.
    for (const QRgb window : {0xffefefef, 0xff353535}) {
        QApplication::setPalette(QPalette(window));
        settle();
        const QImage box = nodes().grab(QRect(placeOf("New Type").topLeft(), QSize(12, 12))).toImage();
        int darkest = 255, lightest = 0;
        // Scans the bottom row of a 12 by 12 picture from the node's corner. The box's edge
        // crosses it, so dark and light must lie more than 50 apart; an invisible box would give
        // nearly one tone.
        for (int x = 0; x < box.width(); ++x) {
            const int tone = box.pixelColor(x, box.height() - 1).lightness();
            darkest = std::min(darkest, tone);
            lightest = std::max(lightest, tone);
        }
        EXPECT_GT(lightest - darkest, 50);
    }
}

TEST_F(ProjectWindow, TheToolbarDesignsPrintsAndOpensThePages) {
    struct Step {
        const char* button;
        Tab before, after;  // a design; project stands for a button that opens nothing
    };
    // Design must come last: it creates the results in the first round that all the steps of the
    // second round rely on.
    const Step steps[] = {
        {"Hanger", Tab::project, Tab::hangers}, {"Hole", Tab::holes, Tab::holes},
        {"Result", Tab::project, Tab::results}, {"Vib", Tab::serviceability, Tab::serviceability},
        {"Graph", Tab::project, Tab::loads},    {"Design", Tab::results, Tab::results},
    };
    for (const bool designed : {false, true})
        for (const auto& [button, before, after] : steps) {
            SCOPED_TRACE(testing::Message() << button << designed);
            goTo(Tab::project);
            pick("tvwProject", "New Type");
            const QString name = QString("tbrInput(%1)").arg(button);
            // Hanger and Result are grey without a design. They are not clicked then, and the page
            // must still be Project.
            if (find<QAction>(name).isEnabled()) click(name);
            EXPECT_EQ(tab(), designed ? after : before);
            EXPECT_EQ(focus(), "tvwProject") << "Down would change the member";
        }
    click("tbrInput(Print)");
    EXPECT_EQ(printer.jobs.size(), 1u);

    workspace().edit([](Editing member) {
        chooseKind(member, Kind::beam);
        // With no tributary width there is nothing to design for, so the Design button leads to
        // the page where it is entered.
        member.record().Tributary = 0;
    });
    EXPECT_FALSE(find<QAction>("tbrInput(Hole)").isEnabled());
    goTo(Tab::loads);
    click("tbrInput(Design)");
    EXPECT_EQ(tab(), Tab::design) << "where the width is chosen";
}

TEST_F(ProjectWindow, ADoubleClickIsOneClickButOnTheArrowsOfThePages) {
    const auto doubleClick = [this](QWidget& button) { doubleClickAt(button, button.rect().center()); };
    doubleClick(find("cmdTabNavigation(1)"));
    // Two pages on from Project, past Member: here both clicks count.
    EXPECT_EQ(tab(), Tab::spans);
    enter("txtInput(10)", "18");
    doubleClick(find("imgPlusMinus(2)"));
    EXPECT_EQ(record().Span[2], 0);
    goTo(Tab::loads);
    clickTab("tabLoads", 1);
    for (int row = 0; row < 3; ++row) click("cmdGridRowAddOrDelete(0)");
    doubleClick(find("cmdGridRowAddOrDelete(1)"));
    // Three rows less one. Had the double click counted twice, one would be left.
    EXPECT_EQ(record().Loading.Count("SP"), 2);
    pick("tvwProject", "New Type");
    doubleClick(find("cmdTreeView(0)"));
    EXPECT_EQ(tree(), "(no job number), New Folder, New Type, [New Type*]");
    design();
    doubleClick(*find<QToolBar>("tbrInput").widgetForAction(&find<QAction>("tbrInput(Print)")));
    EXPECT_EQ(printer.jobs.size(), 1u);
}

TEST_F(ProjectWindow, LettersThatAreTypedInTheTreeSelectNothing) {
    copyAs("R1");
    pick("tvwProject", "New Type");
    // A Qt tree view normally searches for typed letters, and the R would have moved the highlight
    // to R1.
    type("R2 Porch");
    EXPECT_EQ(tree(), "(no job number), New Folder, [New Type*], R1");
}

TEST_F(ProjectWindow, GraphsNeedADesignAndCloseNoFile) {
    click("tbrInput(Graph)");
    // The click changes no page and closes nothing; it gives this message.
    EXPECT_EQ(host.asked.back().text, "The member must be designed prior to viewing.");
    design();
    click("mnuOptionTLGraphs");
    // An ASSERT, because the lines below use the workspace, which goes with the window.
    ASSERT_TRUE(isOpen());
    EXPECT_TRUE(workspace().results()->graphs);
    EXPECT_EQ(tab(), Tab::loads);
    click("tbrInput(Design)");
    // A new design replaces the results, and the diagrams of the old ones go with them.
    EXPECT_FALSE(workspace().results()->graphs);
}

TEST_F(ProjectWindow, PrintsOnlyWhereThereIsAPrinter) {
    design();
    press(Qt::Key_P, Qt::ControlModifier);
    click("mnuFilePrintCoverSheet");
    // One job from the keys and one from the cover sheet.
    EXPECT_EQ(printer.jobs.size(), 2u);
    printer.installed = false;
    // Needed because the entry is enabled or greyed when the window is made.
    reopen();
    EXPECT_FALSE(find<QAction>("mnuFilePrint").isEnabled());
}

TEST_F(ProjectWindow, APreviewNeedsADesignAndGoesWithItsFile) {
    // Counts the top-level windows by title, as a preview is no child of the frame that find()
    // could name.
    const auto previews = [] {
        return std::ranges::count(QApplication::topLevelWidgets(), "Form1", &QWidget::windowTitle);
    };
    // The entry has to be shown and enabled by hand before it can be clicked.
    find<QAction>("mnuFilePrintPreview").setVisible(true);
    find<QAction>("mnuFilePrintPreview").setEnabled(true);
    click("mnuFilePrintPreview");
    EXPECT_EQ(host.asked.at(0).text, "The member must be designed prior to previewing.");
    design();
    // Changed behind the window's back, so the design no longer fits the type: the preview is
    // refused with a message and no window opens.
    platform::Database::open(path).run({"UPDATE Spans SET Span1 = 17"});
    click("mnuFilePrintPreview");
    EXPECT_TRUE(host.asked.back().text.starts_with("Another program has changed the type"));
    EXPECT_EQ(previews(), 0);
    design();
    click("mnuFilePrintPreview");
    EXPECT_EQ(previews(), 1);
    click("mnuFileClose");
    EXPECT_EQ(previews(), 0);
}

TEST_F(ProjectWindow, CheckMarksShowTheOptions) {
    EXPECT_TRUE(isChecked("mnuOptionsCodesUSA"));
    // The 2012 code is listed twice because a second click would clear the mark of a checkable
    // entry, while the chosen code must stay marked.
    for (const char* entry : {"mnuOptionsCodesUSA2012", "mnuOptionsCodesUSA2012", "mnuOptionsSaveToPDF",
                              "mnuOptionsShowGraphs"}) {
        click(entry);
        EXPECT_TRUE(isChecked(entry)) << entry;
    }
    workspace().edit([](Editing member) { chooseKind(member, Kind::parallelTruss); });
    // This kind has no load cases, so displayMenus() has switched the option off.
    EXPECT_FALSE(isChecked("mnuOptionsShowGraphs"));

    // The code and the PDF option outlive the window.
    reopen();
    EXPECT_FALSE(isChecked("mnuOptionsCodesUSA"));
    EXPECT_TRUE(isChecked("mnuOptionsCodesUSA2012") && isChecked("mnuOptionsSaveToPDF"));
}

TEST_F(ProjectWindow, KeysBehindAnAccessKeyAreForItsPage) {
    for (const Qt::Key spans : {Qt::Key_S, Qt::Key_S}) {  // also when the page is open already
        pick("tvwProject", "New Type");
        press(spans, Qt::AltModifier);
        EXPECT_EQ(focus(), "txtInput(14)");
    }
    // Lands in the field that Alt+S has focused. Alt+L then leaves the page, which finishes the
    // entry and stores the 2.
    type("2");
    press(Qt::Key_L, Qt::AltModifier);
    EXPECT_EQ(record().OHLeft, 2);
}

// A combo has its entry for a name, and is told by its label.
TEST_F(ProjectWindow, AScreenReaderTellsWhatProductsAndHangersAreChosenBy) {
    design();
    int controls = 0;
    for (const Tab page : {Tab::design, Tab::hangers}) {
        goTo(page);
        for (QWidget* control : find("tabRoot").findChildren<QWidget*>()) {
            const bool isPart = control->objectName().isEmpty();  // of another control
            if (isPart || !control->isVisible() || !(control->focusPolicy() & Qt::TabFocus)) continue;
            QAccessibleInterface& told = *QAccessible::queryAccessibleInterface(control);
            // A combo box's name can be its current entry, which does not say what is being
            // chosen, so it must have a label instead.
            const bool isNamed =
                told.role() != QAccessible::ComboBox && !told.text(QAccessible::Name).isEmpty();
            EXPECT_TRUE(isNamed || !told.relations(QAccessible::Label).empty())
                << control->objectName().toStdString();
            ++controls;
        }
    }
    // Guards against a loop that passes because it found next to nothing to check.
    EXPECT_GT(controls, 15);
}

TEST_F(ProjectWindow, KeysThatTheMouseHasLeftBehindChooseNothing) {
    // A point in the toolbar, 10 pixels below the menu bar.
    const QPointF toolbar(frame.width() / 2.0, frame.menuBar()->height() + 10);
    QMouseEvent click(QEvent::MouseButtonPress, toolbar, toolbar, Qt::LeftButton, Qt::LeftButton, {});
    const struct {
        Tab page;
        const char* control;
        Qt::Key key;
    } choices[] = {{Tab::member, "optInput(0)", Qt::Key_Right},
                   {Tab::loads, "cboInput(18)", Qt::Key_Down},
                   {Tab::design, "lstInput(2)", Qt::Key_Down}};
    for (const bool byMouse : {true, false})
        for (const auto& choice : choices) {
            goTo(choice.page);
            find(choice.control).setFocus();
            // Sent to the native window and not to a widget, so that it takes the way of a real
            // press and the focus can react to it.
            if (byMouse) QApplication::sendEvent(frame.windowHandle(), &click);
            const MemberValues before = record();
            press(choice.key);
            // After the press on the toolbar the key must leave the record as it was; without the
            // press the same key must change it, which shows that the key does work.
            EXPECT_EQ(record() == before, byMouse) << choice.control;
        }
}

TEST_F(ProjectWindow, HelpFollowsTheFocusAndThePage) {
    const auto topicOn = [&](Tab page) {
        goTo(page);
        return frame.projectWindow()->helpTopic();
    };
    pick("tvwProject", "New Type");
    EXPECT_EQ(frame.projectWindow()->helpTopic(), 1054);
    goTo(Tab::spans);
    click("txtInput(9)");
    EXPECT_EQ(topicOn(Tab::spans), 1013);
    // Batch has no topic in tabTable, so the one from Spans remains.
    EXPECT_EQ(topicOn(Tab::batch), 1013);
}

TEST_F(ProjectWindow, TheProductListMarksEveryRowOfAnExcludedType) {
    frmCustom dialog(services, properties, nullptr);
    show(dialog, {520, 520});
    auto& grid = find<QTableView>("grdCustom");
    // The second row is hidden but belongs to the same type as the first, so it can be checked for
    // a mark without being clicked.
    ASSERT_TRUE(grid.isRowHidden(1));
    clickCell("grdCustom", 0, 2);
    // The column of marks cannot become current: a click there leaves the cursor in a column
    // before it.
    EXPECT_LT(grid.currentIndex().column(), 2);
    clickCell("grdCustom", 0, 0);
    click("mnuEditExclude");
    // Both cells are joined, so two marks mean that the hidden row was excluded along with the
    // visible one.
    EXPECT_EQ(cell("grdCustom", 0, 2) + cell("grdCustom", 1, 2), "✓✓");
    click("mnuEditUse");
    EXPECT_EQ(cell("grdCustom", 1, 2), "");
}

}  // namespace
}  // namespace selvara
