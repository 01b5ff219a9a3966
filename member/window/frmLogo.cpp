#include "frmLogo.h"

#include <QTimer>
#include <chrono>

#include "member/pages/PageLayout.h"
#include "member/services/Application.h"
#include "platform/Texts.h"
#include "platform/qt/Pictures.h"
#include "platform/qt/QtHost.h"

namespace selvara {

constexpr std::chrono::seconds longestWait{60};

frmLogo::frmLogo(platform::Host& host) : proceed(button("Continue", "cmdContinue", [this] { accept(); })) {
    setObjectName("frmLogo");
    setWindowTitle(QString(Application::ProductName) + " Starting...");
    setWindowFlags(Qt::Dialog | Qt::CustomizeWindowHint | Qt::WindowTitleHint);

    emphasize(*proceed);
    proceed->setDefault(true);
    keepRoomWhenHidden(*proceed);

    QLabel* notice = productNotice(host);
    notice->setAlignment(Qt::AlignVCenter);
    keepRoomWhenHidden(*notice);
    fill(*this, column({programTitle({}), row({Piece(notice, 1), proceed})}));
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

QWidget* programTitle(platform::Text edition) {
    QLabel* name = heading(platform::trimmed(Application::ProductName + (" " + platform::trimmed(edition))),
                           "lblTitle(0)");
    QFont large = name->font();
    large.setPointSizeF(large.pointSizeF() * 2.6);
    name->setFont(large);
    QLabel* version = label(std::string("Version ") + Application::Version(), "lblTitle(1)");

    QVBoxLayout* words =
        column({name, label("Joists, beams and open-web trusses of engineered wood"), version});
    words->setSpacing(words->spacing() / 3);
    return new Section({}, column({new platform::PictureLabel("Splash"), words}));
}

QLabel* productNotice(platform::Host& host) {
    QLabel* made = note(Application(host).ProductNotice(), "lblProductNotice");
    made->setHidden(made->text().isEmpty());
    return made;
}

}  // namespace selvara
