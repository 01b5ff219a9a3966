/*
 * Drives the Defaults window as a user would, by the names of its controls, and then compares the
 * database, the records in work and the messages with what is expected. The fixture offers two
 * deliveries with a truss each, and a printer that records its jobs. Each visit() hands over its
 * steps and then shows the window, which runs them while it is open. The last test has no part in
 * this and checks the mouse wheel hook on a widget of its own.
 */
#include "frmDefaults.h"

#include <QTabBar>
#include <QWheelEvent>

#include "DefaultsWindow.h"
#include "platform/qt/PageTabs.h"
#include "truss/jobs/JobItems.h"
#include "truss/properties/DefaultDurations.h"
#include "truss/testing/DefaultsTest.h"
#include "truss/testing/window/WindowTest.h"
#include "truss/workspace/window/CMouseWheel.h"

namespace trelvapi {
namespace {

using namespace platform;

// Whether the right end of a list is one colour.
bool hasNoArrow(QWidget& list) {
    // Cuts out a square as wide as the list is high: from a list of 200 by 24 pixels, the part
    // from x = 176 on. An arrow there would differ from the colour of the corner pixel.
    const int height = list.height();
    const QImage end = list.grab().toImage().copy(list.width() - height, 0, height, height);
    // A copy has the same size and format, so the comparison below depends on the pixels alone.
    QImage plain = end;
    plain.fill(end.pixelColor(0, 0));
    return end == plain;
}

class DefaultsWidgets : public WithTwoDeliveries<WindowTest> {
protected:
    // The window is a member and so is already built here, but it is not open yet; the names are
    // in the database before it shows them.
    DefaultsWidgets() {
        run("UPDATE ProjectInfo SET ProjectName = 'Miller <b>barn</b>', CityState = 'Boise, ID'");
    }

    // The steps must be handed over first, because showModal() does not return until the window
    // closes. The result is true after OK.
    bool visit(std::function<void()> steps) {
        inDialog("frmDefaults", std::move(steps));
        return window.showModal();
    }

    RecordingPrinter printer;
    // Comes after the printer, to which it keeps a reference.
    frmDefaults window{engine, printer};
};

TEST_F(DefaultsWidgets, AUserChoosesDeliveryAndTrussAndNothingIsWritten) {
    // The two trusses of the fixture are numbers 1 and 2, so this one is number 3 and stands
    // second in delivery 2.
    addTruss("2", "B", 120);
    const std::string before = rowsWritten();
    // Asks for a tab that the restriction takes away, to see that the first one opens all the
    // same.
    window.DefaultsStartTab = 1;
    window.restrictToDeliveries();
    EXPECT_TRUE(visit([&] {
        EXPECT_EQ(find<PageTabs>("tabDefaults").current(), 0);
        EXPECT_FALSE(find("cboCode").isEnabled());
        EXPECT_TRUE(hasNoArrow(find("cboCode")) && !hasNoArrow(find("cboReleaseNumber")));
        EXPECT_FALSE(isShown("cmdBrowse(0)") || find<PageTabs>("tabDefaults").bar().isVisible());
        EXPECT_FALSE(isShown("cmdSubmit"));
        pick("cboReleaseNumber", "2");
        EXPECT_EQ(text("txtReleaseDescription"), "Roof");
        // Rows count from 0, so this is the truss added above, whose index 3 is expected at the
        // end.
        clickCell("grdProjectSummary", 1, 3);
        click("cmdPrint");
        picture("frmDefaults");
        click("cmd(0)");
    }));
    EXPECT_EQ(printer.jobs, std::vector{1});
    EXPECT_EQ(records.identity.MemberTypeIDIndex, 3);
    EXPECT_EQ(rowsWritten(), before);
    EXPECT_EQ(said(), "");
}

TEST_F(DefaultsWidgets, ValuesThatNobodyCanMendHereHoldNobody) {
    // The 144.0 keeps the fraction, about 2.22; with whole numbers SQL may cut the result to 2.
    run("UPDATE ProjectInfo SET MFRCapacityLimit = 110, ASD_LoadDurations_SnowLoad = 1.3;"
        "UPDATE DesignParameterInfo SET BaseLoads_TCLiveLoad = 320 / 144.0, WetUse = -1, "
        "CompressionChordAnalysis = 0");
    const std::string before = rowsWritten();
    inDialog("frmDefaults", [&] {
        EXPECT_FALSE(find("txtMFRCapacityLimit").isEnabled());
        click("cmd(0)");
    });
    // OK closes the window without a message, although the user has no way to change these values
    // here.
    EXPECT_TRUE(showDefaultsWindow(engine));
    EXPECT_EQ(said(), "");
    // The odd factor stays in the database as it was, yet the reader gives 1.15 in its place.
    EXPECT_EQ(select("ASD_LoadDurations_SnowLoad FROM ProjectInfo"), "1.3");
    EXPECT_EQ(ReadLoadDurationFactors(services).Project[DesignMethod::allowableStress][LoadClass::snow],
              1.15f);
}

TEST_F(DefaultsWidgets, ALookIntoTheJobsWindowOverwritesNoTruss) {
    const std::string before = rowsWritten();
    EXPECT_TRUE(visit([&] {
        pick("cboReleaseNumber", "2");
        // Handed over before the click that opens the jobs window, as that click returns only
        // after the window has closed.
        inDialog("frmJobsDB", [&] {
            EXPECT_EQ(text("cboReleaseNumber"), "2");
            click("cmdClose");
        });
        click("cmdBrowse(1)");
        click("cmd(0)");
    }));
    // The truss of delivery 1 has span 288 and that of delivery 2 has 360. Had the look carried
    // one truss over the other, both would be alike.
    EXPECT_EQ(select("ReferenceSpan FROM TrussIDInfo"), "288, 360");
    EXPECT_EQ(rowsWritten(), before);
}

TEST_F(DefaultsWidgets, ADeliveryThatIsMadeInTheJobsWindowIsListedAndChosen) {
    EXPECT_TRUE(visit([&] {
        inDialog("frmJobsDB", [&] {
            enter("cboReleaseNumber", "10");
            enter("txtReleaseDescription", "Porch");
            click("cmdCreate");
            click("cmdClose");
        });
        click("cmdBrowse(1)");
        EXPECT_EQ(text("cboReleaseNumber"), "10");
        EXPECT_EQ(text("txtReleaseDescription"), "Porch");
        click("cmd(0)");
    }));
    // The new delivery has a truss of its own, the third in the database, and it is the one in
    // work.
    EXPECT_EQ(records.identity.MemberTypeIDIndex, 3);
}

TEST_F(DefaultsWidgets, ATrussMadeAfterOKHasTheLoadsOfTheChosenDelivery) {
    // Only the truss of delivery 1 gets a load group, so that it shows from which delivery a new
    // truss takes its loads.
    run("INSERT INTO LoadGroupSummary (MemberTypeIDIndex, LoadGroup) VALUES (1, 1)");
    visit([&] {
        pick("cboReleaseNumber", "2");
        click("cmd(0)");
    });
    JobItems jobs(engine, {});
    jobs.open();
    jobs.enterMember("C");
    jobs.includeLoads(true);
    jobs.create();
    // The third span is 360, from the truss of delivery 2; from delivery 1 it would be 288.
    EXPECT_EQ(select("ReferenceSpan FROM TrussIDInfo"), "288, 360, 360");
    // Still one row, since the truss of delivery 2 had no group to pass on.
    EXPECT_EQ(select("MemberTypeIDIndex FROM LoadGroupSummary"), "1");
}

TEST_F(DefaultsWidgets, ANewProjectTakesThePlaceOfTheOpenOne) {
    EXPECT_TRUE(visit([&] {
        picture("frmDefaults-project");
        // Quitting the selection leaves the open project as it was.
        inDialog("frmProjectSelect", [&] { click("cmdQuit"); });
        click("cmdBrowse(0)");
        EXPECT_EQ(text("txtProjectNumber"), "00000");

        // Moves away from the first delivery, so that the "1" expected below can come only from
        // the new project.
        pick("cboReleaseNumber", "2");
        inDialog("frmProjectSelect", [&] {
            click("opt1");
            enter("txtProjectNumber", "12345");
            enter("txtProjectName", "Arena");
            enter("txtProjectLocation", "Regina, SK");
            pick("cboBuildingCode", "NBCC");
            click("cmdContinue");
        });
        click("cmdBrowse(0)");
        EXPECT_EQ(text("txtProjectName") + " " + text("cboMethodology") + " " + text("cboReleaseNumber"),
                  "Arena LSD 1");
        // The last of the eight columns, counted from 0.
        EXPECT_EQ(cell("grdProjectSummary", 0, 7), "New");
        click("cmd(0)");
    }));
    EXPECT_EQ(records.identity.ProjectNumber + records.identity.MemberTypeID, "12345A");
    EXPECT_EQ(said(), "");
}

TEST_F(DefaultsWidgets, ASetIsCopiedAndEditedByKeys) {
    window.DefaultsStartTab = 1;
    EXPECT_TRUE(visit([&] {
        picture("frmDefaults-floor");
        // The first copy is given up by Escape; the second must then begin afresh, with the
        // proposed name.
        click("cmdDesignParameterCopy");
        press(Qt::Key_Escape);
        click("cmdDesignParameterCopy");
        EXPECT_EQ(focus(), "txtDesignParameterNew");
        EXPECT_EQ(text("txtDesignParameterNew"), "DEFAULTS copy");
        EXPECT_FALSE(find("cmd(0)").isEnabled());
        picture("frmDefaults-naming");
        type("Roofs");
        press(Qt::Key_Return);
        press(Qt::Key_Return);

        pick("cboStructureClass", "Snow roof");
        EXPECT_FALSE(isShown("fraFloorOptions"));
        click("chkSnowUnbalancing");
        // The box does not let go of 400: the focus is still there afterwards.
        enter("txtTopDL", "400");
        EXPECT_EQ(focus(), "txtTopDL");
        // A letter is refused, and what stood in the box is gone.
        type("x");
        EXPECT_EQ(text("txtTopDL"), "");
        // The second point is dropped, which leaves 1.25.
        type("1.2.5");
        EXPECT_EQ(text("txtTopDL"), "1.25");
        picture("frmDefaults-roof");
        click("cmd(0)");
    }));
    // The load is stored divided by 144, so the query multiplies it back and rounds before it
    // compares.
    EXPECT_EQ(select("DesignParameterID FROM DesignParameterInfo WHERE FullUnbalancedSnowLoad AND "
                     "MemberApplication = 3 AND round(BaseLoads_TCDeadLoad * 144, 2) = 1.25"),
              "Roofs");
}

TEST_F(DefaultsWidgets, UserInformationKeepsItsLineRules) {
    window.DefaultsStartTab = 2;
    visit([&] {
        click("txtUserInformation");
        press(Qt::Key_A, Qt::ControlModifier);
        // The bar separates the lines in the stored text and is not taken when typed. That leaves
        // A and 52 times n, cut to 50 characters: A and 49 times n.
        type("Ann|" + QString(50, 'n'));
        press(Qt::Key_Return);
        type("Boise");
        click("cmdUI");
        picture("frmDefaults-system");

        PageTabs& tabs = find<PageTabs>("tabDefaults");
        // The window hides this tab, so the test has to show it before it can be opened.
        tabs.bar().setTabVisible(3, true);
        tabs.open(3);
        click("cmdResetToFactory");
        EXPECT_EQ(said(), wording(24510));
        picture("frmDefaults-deflection");
        // Ends without OK. The lines are stored nevertheless, because their own button has saved
        // them.
        window.close();
    });
    EXPECT_EQ(ReadUserInformation(services), "A" + std::string(49, 'n') + "|Boise|||||");
    EXPECT_EQ(engine.UserInformation[2], "Boise");
}

TEST(MouseWheel, ReachesItsWidgetUnlessTheHandlerCancels) {
    struct Counter : QWidget {
        void wheelEvent(QWheelEvent*) override { ++turns; }
        int turns = 0;
    };
    // Qt needs its application before the first widget is made, so this stands above the counter.
    const Desktop desktop;
    Counter widget;
    const auto turn = [&] {
        // An angle of 120 is one notch of a usual wheel.
        QWheelEvent event({}, {}, {}, {0, 120}, Qt::NoButton, Qt::NoModifier, Qt::NoScrollPhase, false);
        // sendEvent() delivers at once, so the count can be read right after it.
        QApplication::sendEvent(&widget, &event);
        return widget.turns;
    };
    CMouseWheel hook;
    hook.Form(widget);
    hook.SubClassHookForm();
    EXPECT_EQ(turn(), 1);
    // With cancel set, the turn does not reach the widget and the count stays at 1.
    hook.MouseWheel = [](bool& cancel) { cancel = true; };
    EXPECT_EQ(turn(), 1);
    hook.MouseWheel = [](bool&) {};
    EXPECT_EQ(turn(), 1);
    // Without the hook, a turn goes to the widget directly again.
    hook.SubClassUnHookForm();
    EXPECT_EQ(turn(), 2);
}

}  // namespace
}  // namespace trelvapi
