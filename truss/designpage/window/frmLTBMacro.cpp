/*
 * Lets the user enter a quantity and an assembly type, from which a TransferBlocks object makes a
 * description and a shop note. The controls write into that object and display() reads everything
 * back from it. Build Description leaves the window open, while a successful Transfer Description
 * closes it. The note is then read from the object after the modal loop has ended.
 */
#include "frmLTBMacro.h"

#include "truss/designpage/TransferBlocks.h"
#include "truss/services/KeyFilters.h"
#include "truss/workspace/window/ControlLooks.h"
#include "truss/workspace/window/Dialog.h"

namespace trelvapi {

using namespace platform;

namespace {

constexpr TextId tipType{54001}, tipBuild{54002}, tipTransfer{54003}, tipClose{54004};

constexpr int noteWidth = 72, typeWidth = 22, lengthWidth = 24;  // characters

class frmLTBMacro : public Dialog {
public:
    frmLTBMacro(Engine& engine, const DesignRun& run, QWidget* parent)
        : Dialog(engine.services, "frmLTBMacro", "Load Transfer Block Macro", parent), rules(engine, run) {
        const int digit = fontMetrics().horizontalAdvance('0');
        txtLTBDescription->setReadOnly(true);
        txtLTBDescription->setMinimumWidth(noteWidth * digit);
        lblTLF->setMinimumWidth(lengthWidth * digit);
        tip(*cboLTBType, tipType);
        // Sets up the alignment, length limit, key filter and signal of the quantity box before it
        // is placed in the layout.
        followQuantity();
        fill(*this, column({txtLTBDescription,
                            row({new Field("Number of Assemblies:", *txtQuantity),
                                 new Field("Assembly Type:", *cboLTBType, typeWidth), stretch,
                                 Piece(lblTLF, 0, Qt::AlignBottom)}),
                            buttons()}));
        layout()->setSizeConstraint(QLayout::SetFixedSize);
        txtQuantity->setFocus(Qt::TabFocusReason);
    }

    // Public because showLTBMacro() reads the note from it after the window has closed.
    TransferBlocks rules;

private:
    bool opening() override {
        rules.open();
        return true;
    }

    void display() override {
        txtLTBDescription->display(rules.description());
        setText(*lblTLF, rules.topChordLength());
        txtQuantity->display(rules.quantity());
        displayList(*cboLTBType, rules.types());
    }

    // The note changes with each key.
    void followQuantity() {
        alignRight(*txtQuantity);
        // With the Ignored policy the box's own size hint does not widen the row; the box takes
        // the width that the layout gives it.
        txtQuantity->setSizePolicy(QSizePolicy::Ignored, QSizePolicy::Fixed);
        txtQuantity->setMaxLength(TransferBlocks::quantityCharacters);
        txtQuantity->filterKeys(
            [this](char key, Text, bool) { return NumericKeyFilter(services, key, "", "."); });
        // Qt sends textEdited for the user's changes but not for text set by the program, so a
        // refresh of the box from display() does not come back here as a new entry.
        connect(txtQuantity, &QLineEdit::textEdited, this, [this](const QString& typed) {
            edit([&] {
                rules.enterQuantity(typed.toStdString());
                // Typed text is passed on as it stands and the edit is reported as accepted, even
                // when the box is empty.
                return true;
            });
        });
    }

    QLayout* buttons() {
        QPushButton* cmdBuild =
            command("cmdBuildDescription", "Build Description", [this] { rules.buildDescription(); });
        QPushButton* cmdTransfer = command("cmdTransferDescription", "Transfer Description", [this] {
            // The window closes when the transfer succeeds; otherwise it stays open with its
            // entries.
            if (rules.transferDescription()) accept();
        });
        QPushButton* cmdClose = cancelButton("cmdClose", "Close");
        tip(*cmdBuild, tipBuild);
        tip(*cmdTransfer, tipTransfer);
        tip(*cmdClose, tipClose);
        return row({cmdBuild, stretch, cmdTransfer, cmdClose});
    }

    EditBox* const txtLTBDescription = new EditBox("txtLTBDescription");
    QLabel* const lblTLF = yellowLabel("", "lblTLF");
    EditBox* const txtQuantity = new EditBox("txtQuantity");
    InputCombo* const cboLTBType = choice("cboLTBType", [this](int place) { rules.chooseType(place); });
};

}  // namespace

std::string showLTBMacro(Engine& engine, const DesignRun& run, QWidget* parent) {
    // The window is a named object so that it outlives showModal(). The result of the modal loop
    // is not consulted: the answer is whatever note the rules hold at the end.
    frmLTBMacro window(engine, run, parent);
    window.showModal();
    return window.rules.sShopNote;
}

}  // namespace trelvapi
