/*
 * Drives the Loads page and the dialogs it opens through their controls, as a user would with keys
 * and clicks, and checks the shown texts against the stored rows. The tests start on the Loads
 * page of the same fixture. A dialog blocks until it closes, so the steps to take in it are handed
 * over before the click that opens it. Some tests also take pictures of the windows on the way.
 */
#include <QClipboard>

#include "frmAddLoads.h"
#include "platform/Texts.h"
#include "truss/design/AutomatedAnalysis.h"
#include "truss/testing/window/MainWindowTest.h"

namespace trelvapi {
namespace {

using namespace platform;

class LoadWindows : public MainWindowTest {
protected:
    LoadWindows() : MainWindowTest(Fixture::trussA) { goTo(PageButton::loads); }

    void inEditor(std::function<void()> steps) {
        inDialog("frmAdditionalLoads", std::move(steps));
        click("cmdEditLoads");
    }
    // Gives one letter for each control in the order asked, x for visible and - for hidden, so
    // that a whole set can be compared at once.
    std::string visible(std::initializer_list<const char*> controls) {
        std::string seen;
        for (const char* name : controls) seen += find(name).isVisible() ? 'x' : '-';
        return seen;
    }

    LoadTables tables{engine.units, job, records.identity.MemberTypeIDIndex};
};

TEST_F(LoadWindows, AGroupIsAddedWithAPointLoadAndDeletedAgain) {
    EXPECT_EQ(focus(), "txtLoadComment");
    type("txtLoadComment", "Floor");
    // The typed comment has not been left yet, so the click must store it in group 1 before the
    // new group is shown.
    click("cmdAddLG");
    EXPECT_EQ(tables.groups()[0].LoadGroupComment, "Floor");
    EXPECT_EQ(text("datLoadGroupCaption"), "Load Group # 2 of  2");
    enter("DBSpacings", "1 ft 4 in");
    EXPECT_EQ(text("DBSpacings"), "16.000\"");
    // A refused entry stays in the box for correction, and Escape brings back the stored 16
    // inches.
    enter("DBSpacings", "19½");
    EXPECT_EQ(said(), "'19½' is not a length.");
    EXPECT_EQ(text("DBSpacings"), "19½");
    press(Qt::Key_Escape);
    EXPECT_EQ(text("DBSpacings"), "16.000\"");

    inEditor([&] {
        type("txtStartLiveLoad", "500");
        // Handed over here for the click on cmdLoc(1) below. Two feet from the right grid line
        // give 264 inches, so the grid line stands at 264 + 24 = 288.
        inDialog("frmRightGrid", [&] {
            type("txtRightGridLocation", "2 ft");
            EXPECT_FALSE(find("cmdTransfer").isEnabled());
            click("cmdCalculate");
            picture("frmRightGrid");
            click("cmdTransfer");
        });
        click("cmdLoc(1)");
        type("txtStartDeadLoad", "-20");
        click("cmdOK");
    });
    EXPECT_EQ(cell("grdLoadInputs", 0, 2), "Dead -20, live 500 LBS at 264.000\"");
    EXPECT_EQ(tables.loads(2)[0].StartLiveLoad, 500);

    // Escape leaves the group in place, so the same question has to come again before cmd(0)
    // deletes it.
    inDialog("frmMessage", [&] { press(Qt::Key_Escape); });
    click("cmdDeleteLG");
    inDialog("frmMessage", [&] {
        EXPECT_EQ(text("lbl"), wording(3044));
        EXPECT_FALSE(isShown("chk"));
        click("cmd(0)");
    });
    click("cmdDeleteLG");
    EXPECT_EQ(text("datLoadGroupCaption"), "Load Group # 1 of  1");
    EXPECT_EQ(said(), "");
}

TEST_F(LoadWindows, ACommaThatMayGroupThousandsIsRefusedByName) {
    const auto paste = [&](const char* box, const char* pasted) {
        QApplication::clipboard()->setText(pasted);
        type(box, "");
        press(Qt::Key_V, Qt::ControlModifier);
        press(Qt::Key_Tab);
        return said();
    };
    inEditor([&] {
        const std::string before = text("txtLoadStartLocation");
        // A comma before three digits could group thousands, so 1,200 is refused rather than read
        // as 1.2, while in 2,5 it can only be a decimal comma.
        EXPECT_EQ(paste("txtStartDeadLoad", "1,200"), "'1,200' is not a number.");
        EXPECT_EQ(paste("txtLoadStartLocation", "1,200"), "'1,200' is not a length.");
        EXPECT_EQ(text("txtLoadStartLocation"), before);
        EXPECT_EQ(paste("txtStartDeadLoad", "2,5"), "");
        EXPECT_EQ(text("txtStartDeadLoad"), "2.5");
        type("txtStartDeadLoad", "7,5");
        press(Qt::Key_Tab);
        EXPECT_EQ(text("txtStartDeadLoad"), "7.5");
        press(Qt::Key_Escape);
    });
}

TEST_F(LoadWindows, LookingAtTheLoadsChangesNothing) {
    const std::vector<LoadGroupDetail> before = tables.loads(1);
    clickCell("grdLoadInputs", 1, 1);
    picture("frmAddLoads");
    inEditor([&] {
        std::vector<std::string> visited;
        find("dbLoadType").setFocus();
        // The walk passes over the reference end, which is disabled for a load with a start
        // location, and over the end location, which is hidden for a concentrated load.
        for (int control = 0; control < 11; ++control) {
            press(Qt::Key_Tab);
            visited.push_back(focus());
        }
        EXPECT_EQ(join(visited, " "),
                  "cmdGraphicsRefresh dbReferencePoint txtLoadComment txtLoadStartLocation cmdLoc(1) "
                  "dbLoadingChord dbLoadClass dbLoadUnits txtStartLiveLoad txtStartDeadLoad dbSideView");
        click("datLoadNaviLast");
        EXPECT_EQ(text("txtStartLiveLoad"), "60");
        press(Qt::Key_Escape);
    });
    EXPECT_EQ(tables.loads(1), before);

    inDialog("frmDescriptionDisplay", [&] {
        EXPECT_TRUE(text("txtDescriptionDisplay").ends_with("Acts in addition to the application load."));
        picture("frmDescriptionDisplay");
        press(Qt::Key_Return);
    });
    find<frmAddLoads>("frmAddLoads").ShowLoadDescription(1, 2);
}

TEST_F(LoadWindows, EachTypeOfLoadShowsItsOwnBoxes) {
    const auto boxes = [&] {
        return visible({"txtLoadStartLocation", "txtLoadEndLocation", "txtEndLiveLoad",
                        "txtAngleFromHorizontal", "dbAddReplace", "dbLoadUnits", "dbLoadingChord",
                        "txtWSHeight", "chkBtmPinFlag"});
    };
    // The tapered load shows both locations, the end magnitude, the add or replace list, units and
    // chord, but no angle and no wind screen boxes.
    const std::pair<const char*, const char*> cases[] = {
        {"Tapered load", "xxx-xxx--"},
        {"Load at an angle", "x--x--x--"},
        {"Load along the chord end", "------x--"},
        {"Roaming", "xx---xx--"},
        {"Concentrated load", "x----xx--"},
    };
    // Load 1 becomes a wind screen in the job itself, and the types below are then picked for load
    // 2.
    job.JobDB.file().run(
        {"UPDATE LoadGroupDetail SET LoadTypeID = 7, WsScreenHeight = 48 WHERE LoadNumber = 1"});
    inEditor([&] {
        EXPECT_EQ(boxes(), "x------xx");
        picture("Wind screen");
        click("datLoadNaviNext");
        for (const auto& [type, shown] : cases) {
            pick("dbLoadType", type);
            EXPECT_EQ(boxes(), shown) << type;
            picture(type);
        }
        EXPECT_EQ(text("dbLoadUnits"), "LBS");  // since it was a load at an angle
        click("cmdOK");
    });
}

TEST_F(LoadWindows, AQuickDesignOnlyShowsItsLoads) {
    services.flags.ZipvaneMode = true;
    // Setting the flag changes no control by itself, so the window has to display again.
    window.display();
    EXPECT_EQ(visible({"cmdEditLoads", "cmdDeleteLG", "grdLoadInputs"}), "--x");
    EXPECT_FALSE(find("DBSpacings").isEnabled());
}

TEST_F(LoadWindows, TheSlopeQuestionReachesTheUser) {
    records.chords.TrussChordSlope[Segment::bottomLeft] = std::atan(1.5 / 12);
    inDialog("frmMessage", [&] {
        click("chk");
        picture("frmMessage");
        click("cmd(1)");
    });
    bool questionOff = false;
    EXPECT_TRUE(bSlopeCorrectDeadLoad(services, records.chords, engine.forms.gfrmMessage, questionOff));
    EXPECT_TRUE(questionOff);
}

}  // namespace
}  // namespace trelvapi
