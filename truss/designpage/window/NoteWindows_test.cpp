/*
 * Works the note, macro, user information and cost windows with keys, clicks and the clipboard, as
 * a user would. The steps for a dialog are handed over before the call that shows it, and the
 * call's answer or the stored record is then compared.
 */
#include <QClipboard>
#include <QMouseEvent>

#include "frmCosts.h"
#include "frmHeaderClipMacro.h"
#include "frmLTBMacro.h"
#include "frmSelectMacro.h"
#include "frmShopNotesEdit.h"
#include "frmUserInfo.h"
#include "truss/design/AutomatedAnalysis.h"
#include "truss/testing/HeaderTest.h"
#include "truss/testing/window/WindowTest.h"
#include "truss/workspace/TrussWorkspace.h"

namespace trelvapi {
namespace {

class NoteWindows : public WindowTest {
protected:
    // Goes through the clipboard and Ctrl+V, so the text takes the field's own way of pasting,
    // which differs from typing.
    void paste(const QString& text) {
        QApplication::clipboard()->setText(text);
        press(Qt::Key_V, Qt::ControlModifier);
    }

    std::optional<std::string> edited(const ShopNoteRequest& request, std::function<void()> steps) {
        // The steps must be waiting before the editor opens, for the call returns once the dialog
        // is closed.
        inDialog("frmShopNotesEdit", std::move(steps));
        return showShopNoteEditor(services, request);
    }

    DesignRun& designed() {
        workspace.readTruss();
        // Nobody watches this design: a plain DesignView stands in for the window.
        DesignView nobody;
        EXPECT_EQ(AutomatedAnalysis(workspace.context(nobody)), std::nullopt);
        // Clears what the design had to say, so that later checks see the messages of their own
        // steps.
        said();
        return workspace.run;
    }

    TrussWorkspace workspace{engine};
};

TEST_F(NoteWindows, ANoteStaysOneShortLineWithoutTheSeparator) {
    const auto typeAndPaste = [&] {
        // A typed separator and the Return key add nothing, whereas a pasted separator or line
        // break becomes a blank. Had the typed one become a blank too, two would stand before
        // "both". The first key also replaces the old note.
        type("Paint|");
        press(Qt::Key_Return);
        paste(" BOTH|ends\nred");
        picture("frmShopNotesEdit");
        click("cmd(1)");
    };
    EXPECT_EQ(edited({ShopNoteRequest::edit, false, "old note"}, typeAndPaste), "paint both ends red");

    const auto overfill = [&] {
        // The limit is 255 characters: after 254, a paste of two keeps its first, and the next key
        // finds no room.
        paste(QString(254, 'a'));
        paste("bc");
        type("d");
        click("cmd(1)");
    };
    EXPECT_EQ(edited({}, overfill), std::string(254, 'a') + "b");

    // Escape gives no note at all, which differs from the empty note that confirming an untouched
    // new one gives below.
    const auto cancel = [&] {
        type("never mind");
        press(Qt::Key_Escape);
    };
    EXPECT_EQ(edited({}, cancel), std::nullopt);
    EXPECT_EQ(edited({}, [&] { click("cmd(1)"); }), "");
}

TEST_F(NoteWindows, AProgramNoteCannotBeEmptied) {
    const auto steps = [&] {
        // The button for standard notes is off, because these are offered for the user's own
        // notes.
        EXPECT_FALSE(find("cmd(0)").isEnabled());
        // One key empties the field. Confirming is then refused, the old text is back and the
        // dialog stays open for another try.
        press(Qt::Key_Delete);
        click("cmd(1)");
        EXPECT_EQ(said(), wording(7511));
        EXPECT_EQ(text("txt"), "NO BRIDGING");
        type("txt", "one row");
        click("cmd(1)");
    };
    EXPECT_EQ(edited({ShopNoteRequest::edit, true, "NO BRIDGING"}, steps), "ONE ROW");
}

TEST_F(NoteWindows, AStandardNoteTakesThePlaceOfTheText) {
    const auto steps = [&] {
        type("mine");
        // Set up before the click that opens the list. Leaving the list by its second button keeps
        // the text as typed.
        inDialog("frmShopNotesDefaults", [&] { click("cmd(1)"); });
        click("cmd(0)");
        EXPECT_EQ(text("txt"), "mine");
        // This time Return accepts the picked line, which replaces "mine" instead of being added
        // to it.
        inDialog("frmShopNotesDefaults", [&] {
            pick("lst", "bundle with the next truss type.");
            picture("frmShopNotesDefaults");
            press(Qt::Key_Return);
        });
        click("cmd(0)");
        click("cmd(1)");
    };
    EXPECT_EQ(edited({}, steps), "bundle with the next truss type.");
}

TEST_F(NoteWindows, TheMacroIsChosenByContinueOrADoubleClick) {
    inDialog("frmSelectMacro", [&] {
        click("optMacro(0)");
        picture("frmSelectMacro");
        // The double click is sent straight to the option and ends the dialog without the Continue
        // button.
        QMouseEvent second(QEvent::MouseButtonDblClick, {8, 8}, {8, 8}, Qt::LeftButton, Qt::LeftButton, {});
        QApplication::sendEvent(&find("optMacro(0)"), &second);
    });
    EXPECT_EQ(showMacroChoice(services), ShopNoteMacro::headerClip);

    // With nothing chosen, Continue takes the transfer blocks.
    inDialog("frmSelectMacro", [&] { click("cmdContinue"); });
    EXPECT_EQ(showMacroChoice(services), ShopNoteMacro::transferBlocks);
}

TEST_F(NoteWindows, TheHeaderWindowMakesSeveralNotesInOneVisit) {
    DesignRun& run = designed();
    // Headers at nodes 9 and 13 appear as pins 4 and 6.
    hangHeaders(run, {9, 13});
    std::vector<std::string> notes;
    inDialog("frmHeaderClipMacro", [&] {
        pick("cboDepth", "5.5\"");
        picture("frmHeaderClipMacro");
        click("cmdCreateNote");
        // A refused length gets its own message at once and makes no note.
        enter("txtDistance", "2½");
        EXPECT_EQ(said(), "'2½' is not a length.");
        // This is a length, shown as 2.50" afterwards, but it brings the header too near the webs,
        // so the second click on the button gives a reason and no note.
        type("txtDistance", "2.5");
        click("cmdCreateNote");
        EXPECT_EQ(text("txtDistance"), "2.50\"");
        EXPECT_TRUE(said().ends_with("2.97\""));
        // The window is still open after the refusal. At pin 6 the clip takes 5.5 + 5 - 0.88 + 1.5
        // = 11.12 in., which is 0.927 ft.
        enter("txtDistance", "5");
        pick("cboPinNumber", "6");
        click("cmdCreateNote");
        click("cmdClose");
    });
    // Each note is handed over as it is made, so the two arrive in the order of their clicks.
    showHeaderClipMacro(engine, run, [&](const std::string& note) { notes.push_back(note); });
    ASSERT_EQ(notes.size(), 2u);
    EXPECT_TRUE(notes[0].starts_with("Header clip at top pin 4") && notes[0].ends_with("0.885}")) << notes[0];
    EXPECT_TRUE(notes[1].starts_with("Header clip at top pin 6") && notes[1].ends_with("0.927}")) << notes[1];
}

TEST_F(NoteWindows, TheBlocksNoteFollowsEachKey) {
    const DesignRun& run = designed();
    inDialog("frmLTBMacro", [&] {
        // Replaces the quantity of 1 that the window starts with; the note vanishes with the key,
        // before any button is pressed.
        type("0");
        EXPECT_EQ(text("txtLTBDescription"), "");
        click("cmdTransferDescription");
        EXPECT_EQ(said(), wording(53329));
        // The point isn't taken, so the quantity is 12, and 12 x 25 ft make 300.
        type("txtQuantity", "1.2");
        EXPECT_TRUE(text("txtLTBDescription").ends_with("{TLF=  300}"));
        pick("cboLTBType", "for two trusses");
        picture("frmLTBMacro");
        click("cmdTransferDescription");
    });
    EXPECT_EQ(showLTBMacro(engine, run),
              "* Load transfer blocks: 12 for two trusses (2x4 blocks) {TLF=  300}");

    // Building a note is not enough: closed without a transfer, the window answers with an empty
    // one.
    inDialog("frmLTBMacro", [&] {
        click("cmdBuildDescription");
        click("cmdClose");
    });
    EXPECT_EQ(showLTBMacro(engine, run), "");
}

TEST_F(NoteWindows, UserInformationIsClosedUpAndStoredForTheTrussAlone) {
    const int member = records.identity.MemberTypeIDIndex;
    const UserInformationLines ofProgram = engine.UserInformation;
    // The gap between the two lines is there to be closed up by the window.
    WriteUserInformation(job, member, "Ann Lee||Boise||||");

    // Leaving with Escape stores nothing, so even the gap is still in the record.
    inDialog("frmUserInfo", [&] {
        type("other");
        press(Qt::Key_Escape);
    });
    EXPECT_FALSE(showUserInfo(engine));
    EXPECT_EQ(ReadUserInformation(job, member), "Ann Lee||Boise||||");

    inDialog("frmUserInfo", [&] {
        press(Qt::Key_End, Qt::ControlModifier);
        // A typed separator is passed over without a beep. The pasted one becomes a blank, and the
        // pasted line break starts a new line.
        type("|");
        EXPECT_EQ(host.beeps, 0);
        paste("|Idaho\n555-0100");
        picture("frmUserInfo");
        click("cmd(0)");
    });
    EXPECT_TRUE(showUserInfo(engine));
    EXPECT_EQ(ReadUserInformation(job, member), "Ann Lee|Boise Idaho|555-0100||||");
    // The program's own lines are a separate set, which an edit for one truss must leave alone.
    EXPECT_EQ(engine.UserInformation, ofProgram);
}

TEST_F(NoteWindows, CostsAreListedWithTheirTotal) {
    // Each cost is quantity times price: 574.5 x 0.125 = 71.81, 445.8 x 1 and 25 x 40 = 1,000,
    // together 1,517.61. The 2 in the web's row doesn't multiply its cost. The flag at the end
    // brings up the label about missing prices.
    const TrussCosts costs{{{CostKind::chord, 1, "2100 MSR", 574.5, 0.125},
                            {CostKind::web, 2, "1.00016", 445.8, 1},
                            {CostKind::pin, 1, "Vek-T", 25, 40}},
                           true};
    inDialog("frmCosts", [&] {
        EXPECT_EQ(cell("grdCosts", 0, 4), "71.81");
        EXPECT_EQ(cell("grdCosts", 2, 2), "25");
        EXPECT_EQ(text("lblTotal"), "Total: 1,517.61");
        EXPECT_TRUE(isShown("lblMissing"));
        picture("frmCosts");
        click("cmdClose");
    });
    showCosts(services, costs);
}

}  // namespace
}  // namespace trelvapi
