#include "frmLogo.h"

#include <QTimer>
#include <chrono>

#include "ProgramTitle.h"
#include "member/pages/PageLayout.h"
#include "member/services/Application.h"
#include "platform/qt/QtHost.h"

namespace selvara {

constexpr std::chrono::seconds longestWait{60};

frmLogo::frmLogo() : proceed(button("Continue", "cmdContinue", [this] { accept(); })) {
    setObjectName("frmLogo");
    setWindowTitle(QString(Application::ProductName) + " Starting...");
    setWindowFlags(Qt::Dialog | Qt::CustomizeWindowHint | Qt::WindowTitleHint);

    emphasize(*proceed);
    proceed->setDefault(true);
    keepRoomWhenHidden(*proceed);

    QLabel* samples = note("Product data: sample values, not for construction.");
    samples->setAlignment(Qt::AlignVCenter);
    fill(*this, column({programTitle({}), row({Piece(samples, 1), proceed})}));
    layout()->setSizeConstraint(QLayout::SetFixedSize);
    proceed->hide();
    QTimer::singleShot(longestWait, this, &QDialog::accept);
}

void frmLogo::waitForContinue() {
    if (!isVisible()) return;
    proceed->show();
    proceed->setFocus();
    platform::showDialog(*this);
}

}  // namespace selvara
