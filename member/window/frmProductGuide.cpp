#include "frmProductGuide.h"

#include "PageLayout.h"

namespace selvara {

frmProductGuide::frmProductGuide(QWidget& owner) : QDialog(&owner) {
    setObjectName("frmProductGuide");
    setWindowTitle("Product Guide");
    guide.setObjectName("imgGuide");
    QPushButton* okay = button("Okay", "cmdButton", [this] { accept(); });
    okay->setDefault(true);
    fill(*this, column({row({stretch, okay, stretch}), new Section({}, column({&guide}))}));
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
