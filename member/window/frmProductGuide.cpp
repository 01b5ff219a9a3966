#include "frmProductGuide.h"

#include "member/pages/PageLayout.h"

namespace selvara {

frmProductGuide::frmProductGuide(QWidget& owner) : QDialog(&owner) {
    setObjectName("frmProductGuide");
    setWindowTitle("Product Guide");
    guide.setObjectName("imgGuide");
    QPushButton* ok = button("OK", "cmdButton", [this] { accept(); });
    ok->setDefault(true);
    fill(*this, column({row({stretch, ok, stretch}), new Section({}, column({&guide}))}));
    layout()->setSizeConstraint(QLayout::SetFixedSize);
}

void frmProductGuide::showGuide(Kind kind) {
    const bool hasGuide = isOpenWeb(kind) || kind == Kind::joist;
    if (hasGuide) guide.display(isOpenWeb(kind) ? "GuideTrusses" : "GuideJoists");
    if (hasGuide || !isVisible()) guide.setVisible(hasGuide);
    guide.updateGeometry();
    show();
    raise();
    activateWindow();
}

}  // namespace selvara
