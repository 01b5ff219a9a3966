// frmArdeno: what its toolbar and its menus do.
#include <QShortcut>
#include <QToolBar>

#include "HelpWindow.h"
#include "frmArdeno.h"
#include "frmCustom.h"
#include "frmProductGuide.h"
#include "member/editing/MemberKind.h"
#include "member/pages/DesignPage.h"
#include "member/pages/PrintPage.h"
#include "member/workspace/DesignCommand.h"
#include "member/workspace/Options.h"
#include "member/workspace/Reports.h"
#include "platform/qt/Layout.h"
#include "platform/qt/Pictures.h"
#include "platform/qt/Printer.h"
#include "platform/qt/QtHost.h"

namespace selvara {
namespace {

enum SetupText : std::int32_t { textRestartForChanges = 4092, textCustomize = 4095 };

}  // namespace

QWidget* frmArdeno::makeToolbar() {
    auto* bar = new QToolBar;
    bar->setObjectName("tbrInput");
    bar->setIconSize(QSize(1, 1) * (fontMetrics().height() * 3 / 2));
    const auto tool = [&](const QString& key, const QString& tip, std::function<void()> clicked) {
        QAction* action = bar->addAction(platform::picture("Tool" + key), tip);
        action->setObjectName("tbrInput(" + key + ")");
        connect(action, &QAction::triggered, this, std::move(clicked));
        return action;
    };
    // These bring the load diagram back first.
    const auto ofMember = [this](void (*steps)(Workspace&) = nullptr) {
        // The returned function runs long after makeToolbar() has ended, so it holds a copy of the
        // steps pointer. It passes on the result of run(), by which the callers decide whether to
        // go on; without steps it just brings the load diagram back.
        return [=, this] {
            return run([&] {
                workspace.showGraphs(false);
                if (steps) steps(workspace);
            });
        };
    };
    const auto pageTool = [&](const QString& key, const QString& tip, Tab tab,
                              void (*steps)(Workspace&) = nullptr) {
        // The action is kept under its tab for displayTabs() to enable or grey. With one action to
        // a tab in this map, a second button for the same tab would displace the first there.
        pageTools[tab] = tool(key, tip, [=, this, take = ofMember(steps)] {
            if (take()) open(tab);
        });
    };
    const auto like = [this](const char* entry) { return [=, this] { menus[entry].trigger(); }; };

    tool("Design", "Design", [this] { designPage->design(); });
    pageTool("Hanger", "Hanger", Tab::hangers);
    pageTool("Hole", "Holes", Tab::holes);
    QAction* graph =
        tool("Graph", "Show load, shear, and moment diagrams", [this, draw = ofMember(showTotalLoadGraphs)] {
            // Success of the run is not enough: without results there are no graphs to look at,
            // and the page stays.
            if (draw() && workspace.results()) open(Tab::loads);
        });
    pageTool("Result", "Detailed Results", Tab::results, showDetailedResults);
    pageTool("Vib", "Vibration", Tab::serviceability, checkVibration);
    bar->addSeparator();
    // Copied once. connectFileMenu() has already set the menu entry in the constructor, before
    // DataSource() gets to build this toolbar.
    tool("Print", "Print", like("mnuFilePrint"))->setEnabled(menus["mnuFilePrint"].isEnabled());
    tool("Help", "Help", [this, prepare = ofMember()] {
        // The outcome is ignored, so help opens even when the diagram could not be brought back.
        prepare();
        showHelp(helpTopic());
    });
    bar->addSeparator();
    tool("New", "New", like("mnuFileNew"));
    tool("Open", "Open", like("mnuFileOpen"));
    tool("Save", "Save", like("mnuFileSave"));

    // Must follow the last tool, since findChildren() sees just the buttons that exist by now.
    for (QToolButton* button : bar->findChildren<QToolButton*>()) platform::takeDoubleClickAsOne(*button);
    menus.on("mnuOptionTLGraphs", [graph] { graph->trigger(); });
    return bar;
}

// Runs the steps of a menu entry through run(). A checkable QAction flips its mark before it
// reports the click, so when run() returns false displayMenus() sets the marks back to the stored
// options.
void frmArdeno::command(const QString& entry, std::function<void()> steps) {
    menus.on(entry, [this, steps = std::move(steps)] {
        if (!run(steps)) displayMenus();  // an entry has moved its own check mark
    });
}

void frmArdeno::connectFileMenu() {
    command("mnuFileSave", [this] { workspace.SaveProjectFile(); });
    command("mnuFileSaveAs", [this] {
        // An empty path saves nothing and leaves the project under its present name.
        if (const platform::Path file = dialogs.SaveAs(workspace.DataSource()); !file.empty())
            workspace.SaveAs(file);
    });
    command("mnuFilePageSetup", [this] { printer.setUp(); });
    command("mnuFilePrintPreview", [this] { printPreview(workspace, previews); });
    command("mnuFilePrint", [this] { printPage->print(); });
    command("mnuFilePrintCoverSheet", [this] {
        platform::PageDocument sheet(platform::Surface::printer);
        printCoverSheet(workspace, sheet);
        // A cover sheet without pages starts no print job.
        if (sheet.pageCount() > 0) printer.print(sheet);
    });

    // Asked once, in the constructor: a printer that comes or goes later shows when the project is
    // opened again.
    const bool canPrint = printer.isInstalled();
    for (const char* entry : {"mnuFilePageSetup", "mnuFilePrint"}) menus[entry].setEnabled(canPrint);
}

void frmArdeno::connectOptions() {
    platform::Host& host = workspace.services().host;
    // Entries whose designMethod is 0 choose no code and are passed over. The handlers keep a
    // reference to their entry, so the table behind projectMenus() must outlive the window.
    for (const MenuEntry& entry : projectMenus())
        if (entry.designMethod)
            command(entry.name,
                    [this, &entry] { chooseDefaultCode(workspace.member(), entry.designMethod); });
    command("mnuOptionsInteractiveGraphs", [this] { workspace.showGraphs(false); });
    command("mnuOptionsShowGraphs",
            [this] { workspace.displayLoadCases = workspace.displayLoadCases ? nullptr : &previews; });
    command("mnuOptionsSaveToPDF", [&host] { autoSavesPdf(host, !autoSavesPdf(host)); });

    command("mnuSetupEditProductList", [this] { editProductList(); });
    command("mnuSetupRebuildProductList", [this] {
        if (restoreDefaultProducts(workspace.member())) quit();
    });
}

void frmArdeno::connectHelp() {
    // Connected with menus.on() and not command(), because help must not go through run().
    menus.on("mnuHelpContents", [this] { showHelp(HelpWindow::contents); });
    connect(new QShortcut(Qt::Key_F1, this), &QShortcut::activated, this, [this] { showHelp(helpTopic()); });
}

// An entry that is open stays so: the help may be wanted for it.
void frmArdeno::showHelp(int topic) {
    if (!help) help = new HelpWindow(workspace.services(), *this);
    succeeds(workspace.services(), [&] { help->showTopic(topic); });
}

void frmArdeno::showProductGuide() {
    if (!productGuide) productGuide = new frmProductGuide(workspace.services().host, *this);
    productGuide->showGuide(kindOf(workspace.member()));
}

// Cancel at the first question opens no dialog. The second question follows however the dialog was
// closed, and agreeing to it leaves the program through the Exit entry.
void frmArdeno::editProductList() {
    Services& services = workspace.services();
    const auto agrees = [&](SetupText question, platform::Text title) {
        return services.host.ask(services.texts[question], platform::boxOKCancel | platform::boxInformation,
                                 title) == platform::answerOK;
    };
    if (!agrees(textCustomize, "Edit Products")) return;
    frmCustom dialog(services, workspace.document().Properties(), this);
    platform::showDialog(dialog);
    if (agrees(textRestartForChanges, {})) quit();
}

// Sets the marks from the stored options and not from the entries' own state, so it can be called
// at any time to correct them.
void frmArdeno::displayMenus() {
    const std::int32_t defaultCode = workspace.document().Properties().DefaultDesignsMethod();
    for (const MenuEntry& entry : projectMenus())
        if (entry.designMethod) menus[entry.name].setChecked(entry.designMethod == defaultCode);
    menus["mnuOptionsSaveToPDF"].setChecked(autoSavesPdf(workspace.services().host));

    const KindInputs inputs = inputsOf(workspace.member());
    // Must precede the check mark below. The option is dropped for good, so going back to a kind
    // with load cases leaves it off.
    if (!inputs.LoadCases) workspace.displayLoadCases = nullptr;
    menus["mnuOptionsShowGraphs"].setEnabled(inputs.LoadCases);
    menus["mnuOptionsShowGraphs"].setChecked(workspace.displayLoadCases != nullptr);
}

}  // namespace selvara
