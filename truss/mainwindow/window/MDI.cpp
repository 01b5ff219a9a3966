/*
 * Builds the main window and keeps it in step with the workspace. Commands change the workspace,
 * and display() then shows its state anew in the bars, the header, the current page and the
 * picture. A design run locks the menus and bars, and a wish to close during it is remembered
 * until the run has ended. The pages are owned by the stack, and the map only finds them by their
 * button.
 */
#include "MDI.h"

#include <QCloseEvent>
#include <QMenuBar>
#include <QStackedWidget>
#include <QToolBar>

#include "frmMessage.h"
#include "platform/Error.h"
#include "platform/qt/QtText.h"
#include "truss/designpage/window/frmDesign.h"
#include "truss/general/window/HeaderStrip.h"
#include "truss/general/window/frmGeneral.h"
#include "truss/loadentry/window/frmAddLoads.h"
#include "truss/materials/window/frmMaterials.h"
#include "truss/panels/window/frmBridging.h"
#include "truss/panels/window/frmPanels.h"
#include "truss/workspace/Prompts.h"
#include "truss/workspace/window/ControlLooks.h"
#include "truss/workspace/window/FittedPicture.h"

namespace trelvapi {

using namespace platform;

namespace {

constexpr double leastPictureHeight = 1.95;  // in: with less the texts at the supports overlap

}  // namespace

MDI::MDI(Engine& engine, PrinterList& printers) : PageFrame(engine, printers), View(engine.services, *this) {
    setObjectName("MDI");
    tbrMenu = makeCommandBar();
    picMain =
        new FittedPicture("picMain", services, [this](Canvas& canvas) { workspace.drawPicture(canvas); });
    // At 96 dots per inch this makes 187 pixels.
    picMain->setMinimumHeight(qRound(leastPictureHeight * logicalDpiY()));
    header = new HeaderStrip(*this);
    tbrDialog = makePageBar();
    stack = new QStackedWidget;
    makePages();

    QVBoxLayout* all = column({tbrMenu, {picMain, 2}, header, tbrDialog, {stack, 1}});
    all->setSpacing(0);
    all->setMenuBar(makeMenus());
    setLayout(all);

    quenmar::cfrmMessage& question = workspace.forms.gfrmMessage;
    // The function captures this window, so the destructor takes it back before the window is
    // gone.
    question.ParentForm = [this, &question] { frmMessage(services, question, this).showModal(); };
}

// The pages go before the workspace that they belong to.
MDI::~MDI() {
    workspace.forms.gfrmMessage.ParentForm = nullptr;
    // Left to Qt, the children would be deleted by ~QWidget(). That runs after ~PageFrame(),
    // because QWidget is the first base, and the workspace would be gone by then.
    delete picMain;
    delete stack;
    delete header;
}

void MDI::makePages() {
    pages = {
        // clang-format off
        {PageButton::general,   new frmGeneral(*this)  },
        {PageButton::loads,     new frmAddLoads(*this) },
        {PageButton::design,    new frmDesign(*this)   },
        {PageButton::bridging,  new frmBridging(*this) },
        {PageButton::panels,    new frmPanels(*this)   },
        {PageButton::materials, new frmMaterials(*this)},
        // clang-format on
    };
    for (const auto& [button, page] : pages) stack->addWidget(page);
}

void MDI::display() {
    if (services.flags.ShuttingDown) {
        if (isVisible()) close();
        return;
    }
    // While a design runs the flag is kept. Afterwards it is cleared before the attempt, so a
    // refused close is not tried again at each display, and the window is then shown as usual.
    if (!workspace.isDesigning() && std::exchange(closesAfterRun, false) && close()) return;

    layout()->menuBar()->setEnabled(!workspace.isDesigning());
    for (QToolBar* bar : {tbrMenu, tbrDialog})
        bar->setEnabled(!workspace.isDesigning() && !workspace.ShopNoteEditPending());
    setWindowTitle(qtText(workspace.forms.gMDI.Caption));
    displayCommandBar();
    header->display();
    header->setEnabled(workspace.page() == PageButton::general);
    // Takes back what keepLegible() set the last time, so that an enabled header has its normal
    // colours.
    for (QWidget* part : header->findChildren<QWidget*>()) part->setPalette({});
    if (!header->isEnabled()) keepLegible(*header);  // it tells whose results the page shows
    displayPageBar();
    displayPage();
    picMain->redraw();
}

void MDI::displayPage() {
    Page* const page = pages.at(workspace.page());
    page->display();
    stack->setCurrentWidget(page);
}

Canvas& MDI::picture() {
    return picMain->canvas();
}

// The steps may refuse or lead to another page than the one clicked, so the workspace is asked
// where it stands. A page is told that it was entered only if it has changed, and after it has
// been displayed.
void MDI::turnPage(const Steps& steps) {
    const PageButton before = workspace.page();
    steps();
    if (workspace.page() == before) return;
    display();
    pages.at(workspace.page())->entered();
}

void MDI::savePicture() {
    // The name is fixed, so each picture replaces the one before.
    const Path file = services.host.folder(Folder::documents) / "Picture.bmp";
    if (!picMain->viewport()->grab().save(qtText(file.string())))
        throw Error(errPermissionDenied, "The picture cannot be written to " + file.string() + ".");
}

void MDI::closeEvent(QCloseEvent* event) {
    if (workspace.isDesigning()) {
        // The run is only asked to stop here. display() closes the window once the workspace no
        // longer designs.
        workspace.stopDesign();
        closesAfterRun = true;
        return event->ignore();
    }
    // Stays false if an entry cannot be finished or the command fails, and the window then remains
    // open.
    bool mayClose = false;
    if (finishEntries(*this)) succeeds(services, [&] { mayClose = commands.mayClose(); });
    event->setAccepted(mayClose);
    if (mayClose) workspace.engine.CloseAll();
}

}  // namespace trelvapi
