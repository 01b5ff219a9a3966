/*
 * Builds a yes-or-no dialog from the twin's texts, with a check box that the twin can hide.
 */
#include "frmMessage.h"

namespace trelvapi {

using namespace platform;

namespace {

constexpr TextId tipCheckBox{7262}, textYes{7509}, textNo{7510};

constexpr int promptWidth = 56;  // characters

}  // namespace

frmMessage::frmMessage(Services& services, quenmar::cfrmMessage& twin, QWidget* parent)
    : Dialog(services, "frmMessage", twin.sFormCaption, parent), twin(twin) {
    setWindowFlag(Qt::WindowCloseButtonHint, false);
    QLabel* lbl = label(twin.sPrompt(), "lbl");
    lbl->setWordWrap(true);
    fitWidth(*lbl, promptWidth);
    // A tick goes to the twin at once, so it stays there whichever button follows.
    chk = checkBox("chk", twin.sCheckBoxCaption, [&twin](bool ticked) { twin.nCheckBoxValue = ticked; });
    tip(*chk, tipCheckBox);

    QPushButton* yes = command("cmd(0)", text(textYes), [this] { accept(); });
    fill(*this, column({lbl, chk, row({stretch, yes, cancelButton("cmd(1)", text(textNo))})}));
    layout()->setSizeConstraint(QLayout::SetFixedSize);
}

void frmMessage::display() {
    chk->setVisible(twin.nCheckBoxVisible);
    chk->setChecked(twin.nCheckBoxValue != 0);
}

// In Qt, accept() and reject() both end in done(), so Escape writes an answer as well. It is
// written before the base class ends the showing, and is there when the caller goes on.
void frmMessage::done(int result) {
    twin.nButtonPushed = result == Accepted ? answerYes : answerNo;
    Dialog::done(result);
}

}  // namespace trelvapi
