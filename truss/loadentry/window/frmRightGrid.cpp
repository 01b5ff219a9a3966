/*
 * Binds a small form to a RightGridReference, which holds the distances and does the arithmetic.
 * The controls pass what the user enters to the reference, and display() reads the results back
 * into the labels, the box and the button states. The dialog keeps no result of its own, so after
 * it is accepted the location is to be read from the reference, which must outlive the dialog.
 */
#include "frmRightGrid.h"

#include <QFormLayout>

namespace trelvapi {

using namespace platform;

namespace {

constexpr TextId textPastGrid{11001}, tipPastGrid{11251};
constexpr TextId textCalculate{11002}, tipCalculate{11252};
constexpr TextId textCancel{11003}, tipCancel{11253};
constexpr TextId textTransfer{11004}, tipTransfer{11254};
constexpr TextId textTitle{11005};
constexpr TextId tipFromLeft{11255}, tipMinimum{11256}, tipMaximum{11257};

}  // namespace

frmRightGrid::frmRightGrid(Services& services, RightGridReference& reference, QWidget* parent)
    : Dialog(services, "frmRightGrid", services.texts.caption(textTitle), parent), reference(reference) {
    // Without the title bar's close button, cmdTransfer and cmdCancel are the visible ways out.
    setWindowFlag(Qt::WindowCloseButtonHint, false);
    lblMinimum = result("lblMinimum", tipMinimum);
    lblMaximum = result("lblMaximum", tipMaximum);
    lblFromLeft = result("lblFromLeft", tipFromLeft);

    const auto entered = [&reference](Text typed) { return reference.enterDistance(typed); };
    txtRightGridLocation = textBox("txtRightGridLocation", entered);
    fitWidth(*txtRightGridLocation, longestLocation);
    // Qt emits textEdited for the user's typing but not for setText. The reference hears of the
    // edit first, so that display() shows the state that follows from it.
    connect(txtRightGridLocation, &QLineEdit::textEdited, this, [this] {
        // Here the plain name would mean the constructor's parameter, which this lambda does not
        // capture.
        this->reference.typing();
        display();
    });
    chkLoadToRightOfGrid = checkBox("chkLoadToRightOfGrid", text(textPastGrid),
                                    [&reference](bool on) { reference.setPastGrid(on); });

    QPushButton* cmdCalculate =
        command("cmdCalculate", textCalculate, tipCalculate, [&reference] { reference.calculate(); });
    QPushButton* cmdCancel = cancelButton("cmdCancel", text(textCancel));
    // Accepting calculates nothing; display() enables the button only while the reference can
    // transfer.
    cmdTransfer = command("cmdTransfer", textTransfer, tipTransfer, [this] { accept(); });
    tip(*chkLoadToRightOfGrid, tipPastGrid);
    tip(*cmdCancel, tipCancel);

    auto* lengths = new QFormLayout;
    lengths->addRow("Minimum Dimension From Left Grid", lblMinimum);
    lengths->addRow("Maximum Dimension From Left Grid", lblMaximum);
    lengths->addRow("Location From Right Grid", txtRightGridLocation);
    lengths->addRow(chkLoadToRightOfGrid);
    lengths->addRow("Location From Left Grid", lblFromLeft);
    fill(*this, column({new Section("", lengths), row({cmdCalculate, stretch, cmdTransfer, cmdCancel})}));
    // Keeps the dialog at its layout's preferred size, so it follows when display() shows or hides
    // the check box, and the user cannot resize it.
    layout()->setSizeConstraint(QLayout::SetFixedSize);
}

// Makes a label that looks like a box for results. The text colour is set along with the pale
// background, since a light text colour from a dark theme would be hard to read on it.
QLabel* frmRightGrid::result(const QString& name, TextId tipText) const {
    QLabel* made = label("", name);
    made->setStyleSheet(
        "QLabel { background: #ffffe0; color: black; border: 1px solid silver; padding: 2px }");
    fitWidth(*made, longestLocation);
    tip(*made, tipText);
    return made;
}

void frmRightGrid::showEvent(QShowEvent* event) {
    Dialog::showEvent(event);
    // With the whole text selected, the first key typed replaces the old distance.
    txtRightGridLocation->selectAll();
}

void frmRightGrid::display() {
    setText(*lblMinimum, reference.minimumText());
    setText(*lblMaximum, reference.maximumText());
    setText(*lblFromLeft, reference.locationText());
    txtRightGridLocation->display(reference.distanceText());
    chkLoadToRightOfGrid->setVisible(reference.reachesPastGrid());
    chkLoadToRightOfGrid->setChecked(reference.isPastGrid());
    cmdTransfer->setEnabled(reference.canTransfer());
}

}  // namespace trelvapi
