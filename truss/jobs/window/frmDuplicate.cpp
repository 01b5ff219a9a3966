/*
 * Lets the user copy one delivery of a project to a new number, and lists the causes when that
 * fails. The main dialog keeps its state in one Duplication object: the boxes' listeners write the
 * chosen source and the typed number into it, and display() fills the boxes from it again. The
 * Duplicate button runs the copy, which reports its progress through a callback and returns its
 * errors. Those go to a second, modal dialog, which opens only if there are some.
 */
#include "frmDuplicate.h"

#include "platform/qt/QtText.h"
#include "truss/jobs/Duplication.h"
#include "truss/jobs/JobInputs.h"
#include "truss/services/KeyFilters.h"
#include "truss/workspace/window/ControlLooks.h"
#include "truss/workspace/window/Dialog.h"
#include "truss/workspace/window/LineList.h"

namespace trelvapi {

using namespace platform;

namespace {

constexpr TextId captionDuplicate{20550}, captionClose{20551}, captionProject{20552}, captionSource{20553};
constexpr TextId captionNewNumber{20554}, captionMembers{20555}, captionWindow{20557}, textWarning{20558};
constexpr TextId tipDuplicate{20575}, tipClose{20576}, tipProject{20577}, tipSource{20578};
constexpr TextId tipNewNumber{20579}, tipWarning{20580};

constexpr int boxWidth = 16, errorWidth = 70;  // characters
constexpr int memberColumns = 4;

class frmDuplicateErrors : public Dialog {
public:
    frmDuplicateErrors(Services& services, const std::vector<std::string>& errors, QWidget* parent)
        : Dialog(services, "frmDuplicateErrors", "Duplication - Error Messages", parent) {
        auto* lstErrors = new LineList("lstErrors");
        lstErrors->setMinimumWidth(errorWidth * fontMetrics().averageCharWidth());
        lstErrors->display(errors);
        QPushButton* cmdClose = cancelButton("cmdClose", "&Close");
        // As the default button it also answers to Enter.
        cmdClose->setDefault(true);
        fill(*this, column({Piece(lstErrors, 1), row({stretch, cmdClose})}));
    }

private:
    // Nothing to refresh: the constructor has filled the list, and the errors do not change while
    // the window is open.
    void display() override {}
};

class frmDuplicate : public Dialog {
public:
    frmDuplicate(Engine& engine, QWidget* parent)
        : Dialog(engine.services, "frmDuplicate", engine.services.texts.caption(captionWindow), parent),
          rules(engine) {
        txtProjectNumber->setReadOnly(true);
        // Tab passes over this box, since it only shows the project number.
        txtProjectNumber->setFocusPolicy(Qt::NoFocus);
        txtNewReleaseNumber->limitTyping(longestReleaseNumber);
        lstMembers->setFocusPolicy(Qt::NoFocus);
        lstMembers->setFlow(QListView::LeftToRight);
        lstMembers->setWrapping(true);
        lstMembers->setResizeMode(QListView::Adjust);
        const QFontMetrics font = fontMetrics();
        // Four columns share the width of the three fields above: 3 * 16 characters / 4 makes a
        // cell 12 digits wide, which is 96 pixels for a digit of 8. A cell is one and a half lines
        // high.
        lstMembers->setGridSize(
            {3 * boxWidth * font.horizontalAdvance('0') / memberColumns, font.height() * 3 / 2});

        QPushButton* cmdDuplicate =
            command("cmdDuplicate", captionDuplicate, tipDuplicate, [this] { duplicate(); });
        QPushButton* cmdClose = cancelButton("cmdClose", text(captionClose));
        tip(*cmdClose, tipClose);
        QLayout* numbers = row({field(*txtProjectNumber, captionProject, tipProject),
                                field(*cboReleaseNumbers, captionSource, tipSource),
                                field(*txtNewReleaseNumber, captionNewNumber, tipNewNumber)});
        fill(*this, column({warning(), numbers, Piece(new Field(text(captionMembers), *lstMembers), 1),
                            row({lblDuplicated, stretch, cmdDuplicate, cmdClose})}));
        layout()->setSizeConstraint(QLayout::SetFixedSize);
        txtNewReleaseNumber->setFocus();
    }

private:
    bool opening() override {
        rules.open();
        return true;
    }

    void display() override {
        txtProjectNumber->display(rules.source().ProjectNumber);
        // The list comes from rules.deliveries(), which the box's listener also indexes, so a
        // place in the box stands for the same delivery there.
        displayTexts(*cboReleaseNumbers, rules.deliveries(), rules.source().ReleaseNumber);
        txtNewReleaseNumber->display(rules.newNumber());
        lstMembers->display(rules.members());
        lblDuplicated->clear();
    }

    void duplicate() {
        // Each mark is put in the label before the host gets its turn, so the progress can change
        // while the copy is still running. The errors wait until the whole call has returned.
        const std::vector<std::string> errors = rules.duplicate([this](const std::string& mark) {
            setText(*lblDuplicated, "Duplicated: " + mark);
            services.host.yield();
        });
        if (!errors.empty()) frmDuplicateErrors(services, errors, this).showModal();
    }

    QLabel* warning() {
        QLabel* made = yellowLabel(text(textWarning), "lblWarning");
        tip(*made, tipWarning);
        return made;
    }

    Field* field(QWidget& control, TextId caption, TextId toolTip) {
        tip(control, toolTip);
        return new Field(text(caption), control, boxWidth);
    }

    Duplication rules;

    EditBox* const txtProjectNumber = new EditBox("txtProjectNumber");
    InputCombo* const cboReleaseNumbers =
        choice("cboReleaseNumbers", [this](int place) { rules.chooseSource(rules.deliveries().at(place)); });
    EditBox* const txtNewReleaseNumber = textBox(
        "txtNewReleaseNumber",
        [this](Text typed) {
            rules.enterNewNumber(typed);
            return true;
        },
        [this](char key, Text, bool) { return NumericKeyFilter(services, key, "", ".\""); });
    LineList* const lstMembers = new LineList("lstMembers");
    QLabel* const lblDuplicated = label("", "lblDuplicated");
};

}  // namespace

// The dialog is a temporary that lives until showModal() returns, so nothing of it is kept between
// two calls.
void showDuplicateWindow(Engine& engine, QWidget* parent) {
    frmDuplicate(engine, parent).showModal();
}

}  // namespace trelvapi
