/*
 * Builds the card from nested layouts, with the picture over the name, a line on the products and
 * the version.
 */
#include "ProgramTitle.h"

#include "member/pages/PageLayout.h"
#include "member/services/Application.h"
#include "platform/Texts.h"
#include "platform/qt/Pictures.h"

namespace selvara {

QWidget* programTitle(platform::Text edition) {
    // With an empty edition, the outer trimming takes away the blank that would have separated it
    // from the name.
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

}  // namespace selvara
