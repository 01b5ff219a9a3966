/*
 * Shows a text in a read-only box above one button, which accepts the dialog. The text is passed
 * in once, at construction.
 */
#include "frmDescriptionDisplay.h"

#include <QPlainTextEdit>

#include "platform/qt/QtText.h"

namespace trelvapi {

using namespace platform;

namespace {

constexpr TextId textOK{3245}, tipOK{3286}, tipDescription{3292};

}  // namespace

frmDescriptionDisplay::frmDescriptionDisplay(Services& services, Text description, QWidget* parent)
    : Dialog(services, "frmDescriptionDisplay", " ", parent) {
    auto* txtDescriptionDisplay = new QPlainTextEdit(qtText(description));
    txtDescriptionDisplay->setObjectName("txtDescriptionDisplay");
    txtDescriptionDisplay->setReadOnly(true);
    tip(*txtDescriptionDisplay, tipDescription);

    QPushButton* cmdOK = command("cmdOK", textOK, tipOK, [this] { accept(); });
    cmdOK->setDefault(true);

    fill(*this, column({txtDescriptionDisplay, row({stretch, cmdOK})}));
    // Measured in font heights rather than pixels, so the box holds about as much text at a larger
    // font.
    resize(40 * fontMetrics().height(), 14 * fontMetrics().height());
}

}  // namespace trelvapi
