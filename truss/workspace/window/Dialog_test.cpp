/*
 * Runs a small dialog modally and plays the person in it. The steps are handed to inDialog()
 * beforehand, because showModal() does not return until the dialog closes. The last case needs no
 * dialog and replaces numbers in captions and tips with texts.
 */
#include "Dialog.h"

#include "NumberedTexts.h"
#include "truss/testing/window/WindowTest.h"
#include "truss/workspace/Prompts.h"

namespace trelvapi {

using namespace platform;

namespace {

// A dialog that takes any name but "bad", and asks before it closes.
struct NameDialog : Dialog {
    // The members are initialised before this body runs, so the box exists when it is placed in
    // the row.
    explicit NameDialog(Services& services) : Dialog(services, "frmName", "Name") {
        fill(*this,
             row({box, command("cmdOK", "OK", [this] { finish(); }), cancelButton("cmdCancel", "Cancel")}));
    }
    void display() override { box->display(name); }
    void finish() {
        // The box takes this name, so the error arises in the command and not in the entry.
        if (name == "fails") throw Error(errInvalidArgument, "The disk is full.");
        if (services.messages.ReportMessage("Sure?", boxYesNo) == answerYes) accept();
    }

    std::string name;
    EditBox* box = textBox("txtName", [this](Text typed) {
        if (typed == "bad") return refuse(services, "No.");
        name = typed;
        return true;
    });
};

class Dialogs : public WindowTest {
protected:
    NameDialog dialog{services};
};

TEST_F(Dialogs, ACommandTakesTheOpenEntryAndItsQuestionIsAnsweredAndFiled) {
    host.answers = {answerYes};
    inDialog("frmName", [&] {
        type("txtName", "Ann");
        click("cmdOK");
    });
    EXPECT_TRUE(dialog.showModal());
    EXPECT_EQ(dialog.name, "Ann");
    ASSERT_EQ(services.messages.waiting().size(), 1u);
}

TEST_F(Dialogs, NeitherAnErrorNorARefusedEntryClosesOrHoldsTheWindow) {
    inDialog("frmName", [&] {
        type("txtName", "fails");
        click("cmdOK");
        EXPECT_TRUE(said().ends_with("The disk is full."));
        type("txtName", "bad");
        // The refused entry must stop the command. The name is still "fails", so if finish() ran,
        // the last message would be about the disk and not "No."
        click("cmdOK");
        EXPECT_EQ(said(), "No.");
        click("cmdCancel");
    });
    EXPECT_FALSE(dialog.showModal());
    EXPECT_EQ(said(), "");
}

TEST_F(Dialogs, NumbersInCaptionsAndTipsGiveWayToTheirTexts) {
    QWidget window;
    // The captions are replaced for 20000 to 20248, so 20249 lies just beyond and stays a number.
    // The check box gets its text by its tag, not by its caption.
    QLabel numbered("20011", &window), worded("Word", &window), beyond("20249", &window);
    QCheckBox tagged("Tag me", &window);
    tagged.setProperty("Tag", 20034);
    worded.setToolTip("20260");
    SetCaptionsFromTags(services.texts, window, 20000, 20248);
    SetToolTipsByType(services.texts, window, 20250, 20499);
    EXPECT_EQ((numbered.text() + worded.text() + beyond.text() + tagged.text()).toStdString(),
              "PrintWord20249Submit");
    EXPECT_TRUE(worded.toolTip().contains("Print the list of trusses"));
}

}  // namespace
}  // namespace trelvapi
