/*
 * Builds the window for the place of a fixed pin around a FixedPinChoice of its own: typing and
 * Clear change only that choice, and the OK button alone calls pin.store() before it closes the
 * window.
 */
#include "frmFixedPin.h"

#include "truss/workspace/window/ControlLooks.h"

namespace trelvapi {

using namespace platform;

namespace {

constexpr TextId textFixedPinTitle{23701}, textLocation{23702}, tipLocation{23801};
constexpr TextId textClear{23703}, textOK{23704}, textCancel{23705};
constexpr TextId textEndIsCantilevered{23707}, textPlaceBetweenSupports{23708};

constexpr int locationCharacters = 13;

}  // namespace

frmFixedPin::frmFixedPin(TrussWorkspace& workspace, QWidget* parent)
    : Dialog(workspace.services, "frmFixedPin", workspace.services.texts.caption(textFixedPinTitle), parent),
      pin(workspace) {
    location = textBox("txt(0)", [this](Text typed) { return pin.enter(typed); });
    tip(*location, tipLocation);

    auto* field = new Field(text(textLocation), *location, 2 * locationCharacters);
    const Piece clear(command("cmd(0)", text(textClear), [this] { pin.clear(); }), 0, Qt::AlignBottom);
    QPushButton* ok = command("cmd(1)", text(textOK), [this] {
        pin.store();
        accept();
    });
    QLayout* buttons = row({stretch, ok, cancelButton("cmd(2)", text(textCancel))});
    QLabel* warning = cantileverNote();
    fill(*this, column({row({field, clear, stretch}), warning, buttons}));
    // Whether an end is cantilevered is asked once, as the window is made. This follows fill(),
    // when the label already lies in the window's layout; a label without a parent would open as a
    // window of its own.
    warning->setVisible(pin.hasCantilever());
    // The window takes the size that its layout asks for, with or without the warning, and cannot
    // be resized.
    layout()->setSizeConstraint(QLayout::SetFixedSize);
}

QLabel* frmFixedPin::cantileverNote() {
    QLabel* made = label(text(textEndIsCantilevered) + "\n" + text(textPlaceBetweenSupports), "lbl(1)");
    made->setMargin(fontMetrics().height() / 2);
    made->setAutoFillBackground(true);
    tint(*made, attentionColour);
    return made;
}

}  // namespace trelvapi
