#include "frmProductGuide.h"

#include "frmLogo.h"
#include "member/pages/PageLayout.h"
#include "member/services/Application.h"
#include "platform/qt/QtText.h"

namespace selvara {
namespace {

QString installedPicture(platform::Host& host, const char* name) {
    return platform::qtText((Application(host).Path(platform::Folder::commonData) / name).string());
}

}  // namespace

frmProductGuide::frmProductGuide(platform::Host& host, QWidget& owner)
    : QDialog(&owner),
      joists(installedPicture(host, "GuideJoists")),
      trusses(installedPicture(host, "GuideTrusses")) {
    setObjectName("frmProductGuide");
    setWindowTitle("Product Guide");
    guide.setObjectName("imgGuide");
    QPushButton* ok = button("OK", "cmdButton", [this] { accept(); });
    ok->setDefault(true);
    QLabel* notice = productNotice(host);
    notice->setAlignment(Qt::AlignHCenter);
    fill(*this, column({row({stretch, ok, stretch}), new Section({}, column({&guide, notice}))}));
    layout()->setSizeConstraint(QLayout::SetFixedSize);
}

void frmProductGuide::showGuide(Kind kind) {
    const bool hasGuide = isOpenWeb(kind) || kind == Kind::joist;
    if (hasGuide) guide.display(isOpenWeb(kind) ? trusses : joists);
    if (hasGuide || !isVisible()) guide.setVisible(hasGuide);
    guide.updateGeometry();
    show();
    raise();
    activateWindow();
}

}  // namespace selvara
