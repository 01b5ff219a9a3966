/*
 * Shows the user information lines of a truss for editing. A TrussUserLines object reads them when
 * the window opens, receives the changes from the text box, and stores them when OK is pressed.
 * Cancel closes the window without calling store(), so edits made until then stay in this object
 * and vanish with it.
 */
#include "frmUserInfo.h"

#include "truss/designpage/TrussUserLines.h"
#include "truss/jobfiles/StoredField.h"
#include "truss/workspace/window/ControlLooks.h"
#include "truss/workspace/window/Dialog.h"
#include "truss/workspace/window/LinesBox.h"

namespace trelvapi {

using namespace platform;

namespace {

constexpr TextId captionWindow{49901}, captionOK{49902}, captionCancel{49903}, textHint{49904},
    textHintEnd{49905};
constexpr TextId tipOK{49951}, tipCancel{49952}, tipLines{49953};

// This box passes over the separator without a beep.
class QuietLinesBox : public LinesBox {
public:
    using LinesBox::LinesBox;

private:
    void keyPressEvent(QKeyEvent* event) override {
        // The separator is dropped before the base class sees it, since a line that held it could
        // not be told from two fields when stored.
        if (event->text() != fieldSeparator) LinesBox::keyPressEvent(event);
    }
};

class frmUserInfo : public Dialog {
public:
    frmUserInfo(Engine& engine, QWidget* parent)
        : Dialog(engine.services, "frmUserInfo", engine.services.texts.caption(captionWindow), parent),
          rules(engine) {
        QPushButton* cmdOK = command("cmd(0)", captionOK, tipOK, [this] {
            // The lines are stored before the window is accepted, so a true answer from
            // showUserInfo() means that store() has already run.
            rules.store();
            accept();
        });
        QPushButton* cmdCancel = cancelButton("cmd(1)", text(captionCancel));
        tip(*cmdCancel, tipCancel);
        tip(*txtUserInformation, tipLines);
        QLabel* hint = yellowLabel(text(textHint) + "\n" + text(textHintEnd), "lbl");
        auto* frame = new Section("", column({txtUserInformation, hint}));
        frame->setObjectName("fraUserInformation");
        // Pins the box to its minimum height, so the layout cannot stretch it when the window
        // takes its fixed size.
        txtUserInformation->setFixedHeight(txtUserInformation->minimumHeight());
        fill(*this, column({frame, row({stretch, cmdOK, cmdCancel})}));
        layout()->setSizeConstraint(QLayout::SetFixedSize);
    }

private:
    bool opening() override {
        rules.read();
        return true;
    }

    void display() override { txtUserInformation->display(rules.lines); }

    TrussUserLines rules;
    LinesBox* const txtUserInformation =
        new QuietLinesBox(services, "txtUserInformation", [this](const auto& lines) {
            // The whole set of lines is replaced by what the box reports, then shown again, so
            // that box and rules agree after an entry.
            rules.lines = lines;
            display();
        });
};

}  // namespace

bool showUserInfo(Engine& engine, QWidget* parent) {
    return frmUserInfo(engine, parent).showModal();
}

}  // namespace trelvapi
