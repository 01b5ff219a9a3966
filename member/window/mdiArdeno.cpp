#include "mdiArdeno.h"

#include <QApplication>
#include <QCloseEvent>
#include <QMenuBar>
#include <QScreen>
#include <QStackedWidget>

#include "frmAboutQwix.h"
#include "frmArdeno.h"
#include "member/app/StartUp.h"
#include "member/pages/PageLayout.h"
#include "platform/Host.h"
#include "platform/qt/Pictures.h"
#include "platform/qt/QtHost.h"
#include "platform/qt/SessionApplication.h"
#include "platform/qt/StrayKeys.h"

namespace selvara {
namespace {

constexpr QSize leastSize(875, 600), firstSize(1366, 768);
constexpr QSize aroundIt(80, 80);  // for the title bar and the desktop's panels, which Wayland does not tell

QWidget* emptyFrame() {
    auto* frame = new QWidget;
    QLabel* hint = note("Use the File menu to open a file or create a new one.");
    hint->setAlignment(Qt::AlignCenter);
    fill(*frame, column({stretch, new platform::PictureLabel("Splash"), hint, stretch}));
    return frame;
}

}  // namespace

mdiArdeno::mdiArdeno(Services& services, clsProperties& properties, platform::Printer& printer)
    : services(services),
      properties(properties),
      printer(printer),
      dialogs(services, properties),
      empty(emptyFrame()),
      menus(*empty, frameMenus()) {
    setObjectName("mdiArdeno");
    const QSize room = screen()->availableSize() - aroundIt;
    setMinimumSize(leastSize.boundedTo(room));
    resize(firstSize.boundedTo(room));
    if (size() != firstSize) setWindowState(Qt::WindowMaximized);
    setCentralWidget(new QStackedWidget);
    centralWidget()->layout()->addWidget(empty);

    new platform::StrayKeys(*this);
    connectShared(menus);
    menus.later("mnuToolsCompact", *this, [this] { openChosen([this] { return dialogs.CompactFile(); }); });
    display();
}

mdiArdeno::~mdiArdeno() = default;

void mdiArdeno::connectShared(const Menus& to) {
    to.later("mnuFileNew", *this, [this] {
        openChosen([this] {
            const platform::Path file = dialogs.OpenDatabase(true);
            if (!file.empty()) makeProjectFile(file, services, properties);
            return file;
        });
    });
    to.later("mnuFileOpen", *this, [this] { openChosen([this] { return dialogs.OpenDatabase(false); }); });
    to.later("mnuFileExit", *this, [this] { close(); });
    to.on("mnuHelpAbout", [this] {
        frmAboutQwix about(services, this);
        platform::showDialog(about);
    });
}

// From here on there is something to keep, and a loop that ends with the session.
void mdiArdeno::openStartFile() {
    platform::joinSession(
        *this, [this] { return maySessionEnd(); },
        [this] {
            if (project) project->sessionEnds();
        });
    tellOfKeptWork(services.host);
    openProject([this](frmArdeno& window) {
        const platform::Path file = startFile(services, properties);
        return !file.empty() && openAtStart(file, services.host, [&] { return window.DataSource(file); });
    });
}

// The open project, with what the user chose not to save, goes only when another file takes its place.
void mdiArdeno::openChosen(const std::function<platform::Path()>& choose) {
    if (project && !project->mayClose()) return;
    platform::Path file;
    succeeds(services, [&] { file = choose(); });
    if (file.empty()) return;

    const platform::Path former = project ? project->workspace.DataSource() : platform::Path();
    dropProject();
    openProject([&](frmArdeno& window) { return window.DataSource(file); });
    if (!project && !former.empty())
        openProject([&](frmArdeno& window) { return window.DataSource(former); });
}

void mdiArdeno::openProject(const std::function<bool(frmArdeno&)>& open) {
    succeeds(services, [&] {
        const platform::Hourglass busy(services.host);
        auto window = std::make_unique<frmArdeno>(services, properties, printer);
        if (open(*window)) project = std::move(window);
        if (project) forgetKeptWork(project->workspace.DataSource(), services.host);
    });
    if (!project) return;

    connectShared(project->menus);
    project->menus.later("mnuFileClose", *this, [this] { closeProject(); });
    connect(project.get(), &QWidget::windowTitleChanged, this, [this] { display(); });
    display();
    auto* stack = static_cast<QStackedWidget*>(centralWidget());
    stack->setCurrentIndex(stack->addWidget(project.get()));
    project->activate();
}

// A command that works is not ended in the middle. One that waits for an answer gets none, unless something
// is not saved: that cannot be asked about behind an open dialog.
bool mdiArdeno::maySessionEnd() {
    if (platform::isIdle()) return !project || project->mayClose();
    const bool isAtWork = QApplication::overrideCursor();
    const auto isSaved = [this] {
        return platform::finishEntries(*project) && !project->workspace.hasUnsavedWork();
    };
    if (!isAtWork && (!project || isSaved())) return true;
    services.host.ask(
        "You are still logged in, as Selvara is at work or waits for an answer. Let it finish or close its "
        "dialog, and then log out again.",
        platform::boxExclamation);
    return false;
}

bool mdiArdeno::closeProject() {
    if (project && !project->mayClose()) return false;
    dropProject();
    return true;
}

void mdiArdeno::dropProject() {
    project.reset();
    display();
}

void mdiArdeno::closeEvent(QCloseEvent* event) {
    event->setAccepted(closeProject());
}

void mdiArdeno::display() {
    setWindowTitle(project ? project->windowTitle() : Application::ProductName);
    menuBar()->clear();
    menuBar()->addActions((project ? project->menus : menus).bar());
}

}  // namespace selvara
