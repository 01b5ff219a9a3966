/*
 * Fills a dialog with the program's title, its notices and a link to the license agreement. The
 * constructor does the whole job: it builds the widgets, lays them out and leaves OK as the way to
 * accept the box. The link goes through the host, which opens the document or tells the user that
 * it could not.
 */
#include "frmAboutQwix.h"

#include "frmLogo.h"
#include "member/pages/PageLayout.h"
#include "platform/Files.h"

namespace selvara {
namespace {

constexpr std::int32_t textTrademarks = 201;

QLabel* licenceLink(platform::Host& host) {
    auto* link = new QLabel("<a href=\"licence\">View the End-User License Agreement</a>");
    link->setObjectName("lblEULA");
    link->setTextInteractionFlags(Qt::LinksAccessibleByMouse | Qt::LinksAccessibleByKeyboard);
    // Qt emits linkActivated because the label does not open links by itself; the href's text is
    // ignored. The handler holds host by reference, so host must outlive the label.
    QObject::connect(link, &QLabel::linkActivated, [&host] {
        const platform::Path file = host.folder(platform::Folder::program) / "Selvara EULA.pdf";
        if (!host.openDocument(file)) host.ask(file.string() + " could not be opened.");
    });
    return link;
}

}  // namespace

frmAboutQwix::frmAboutQwix(Services& services, QWidget* parent) : QDialog(parent) {
    setObjectName("frmAboutQwix");
    setWindowTitle(QString(Application::ProductName) + " by Vostrel LLC");
    QPushButton* ok = button("OK", "cmdOK", [this] { accept(); });
    ok->setDefault(true);
    const std::string notice = services.texts[textTrademarks] + " " + services.application.ProductNotice();
    fill(*this,
         column({programTitle(services.user.Extension()),
                 label("Copyright © Vostrel LLC. All rights reserved.", "lblTitle(2)"),
                 note(notice, "lblNotice"),
                 note("This program is protected by copyright law. Unauthorized reproduction or distribution "
                      "of it, or of any part of it, may result in civil and criminal penalties."),
                 row({licenceLink(services.host), stretch, ok})}));
    layout()->setSizeConstraint(QLayout::SetFixedSize);
    // The link can take the keyboard focus too and stands before OK in the row, so the focus is
    // set by hand.
    ok->setFocus();
}

}  // namespace selvara
