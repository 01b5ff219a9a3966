/*
 * Puts the tabs together over one set of rules and decides how the window opens and ends. The tabs
 * get references to the engine, the rules and this window, and a function that opens the browse
 * windows. When a tab reports a change, display() redraws all tabs, so that they agree. A
 * restriction to deliveries and the start tab are set before the window is shown, since opening()
 * uses them.
 */
#include "frmDefaults.h"

#include <QTabBar>

#include "DefaultsTabs.h"
#include "platform/qt/PageTabs.h"
#include "platform/qt/QtText.h"
#include "truss/jobs/window/frmJobsDB.h"
#include "truss/jobs/window/frmProjectSelect.h"
#include "truss/workspace/Prompts.h"
#include "truss/workspace/window/ControlLooks.h"

namespace trelvapi {

using namespace platform;

namespace {

constexpr TextId textTitle{20249}, textOK{20240};
constexpr TextId textProjectTab{20001}, textParametersTab{21001}, textSystemTab{22001};

}  // namespace

frmDefaults::frmDefaults(Engine& engine, Printer& printer, QWidget* parent)
    : Dialog(engine.services, "frmDefaults", engine.services.texts.caption(textTitle), parent),
      engine(engine),
      rules(engine),
      tabDefaults(new PageTabs("tabDefaults")) {
    const DefaultsContext context{engine, rules, *this, [this](JobLevel level) { browse(level); }};
    addTab(text(textProjectTab), makeProjectTab(context, printer));
    addTab(text(textParametersTab), makeParametersTab(context));
    addTab(text(textSystemTab), makeSystemTab(context));
    // Has to be the last one added, because the next line hides whichever tab is last.
    addTab("Deflection", makeDeflectionTab(context));
    tabDefaults->bar().setTabVisible(tabDefaults->bar().count() - 1, false);

    cmdOK = command("cmd(0)", text(textOK), [this] {
        if (rules.ok()) accept();
    });
    cmdOK->setDefault(true);
    fill(*this, column({Piece(tabDefaults, 1), row({stretch, cmdOK})}));
}

// Adds to both lists at once, so that a number means the same tab in each.
void frmDefaults::addTab(Text caption, DefaultsTab* tab) {
    tabDefaults->addPage(qtText(caption), tab);
    tabs.push_back(tab);
}

// Leaves tab 0 as the only one. A start tab of 1 then has no effect, as that tab is disabled.
void frmDefaults::restrictToDeliveries() {
    rules.onlyDeliveries = true;
    for (int tab = 1; tab < std::ssize(tabs); ++tab) {
        tabDefaults->enable(tab, false);
        tabDefaults->bar().setTabVisible(tab, false);
    }
    tabDefaults->bar().hide();

    // Both lookups rely on the object names given in the project tab.
    QWidget& project = *findChild<QWidget*>("fraProjectInformation");
    project.findChild<QWidget*>(QString("cmdBrowse(%1)").arg(numberOf(JobLevel::project)))->hide();
    keepLegible(project);
    showListsAsLabels(project);
    // Reaches the controls inside the frame too. The list of releases is in the other frame and
    // stays usable.
    project.setEnabled(false);
}

// The rules are opened first, so that there is something to show. The focus goes to the releases,
// where the user's choice begins.
bool frmDefaults::opening() {
    rules.open();
    tabDefaults->open(DefaultsStartTab);
    findChild<QWidget*>("cboReleaseNumber")->setFocus();
    return true;
}

void frmDefaults::display() {
    for (DefaultsTab* tab : tabs) tab->display();
    // While a new set is being named, OK is off until the naming is ended.
    cmdOK->setEnabled(!rules.sets.isNaming());
}

// The rules get the opening of the window as a callback, so they can act before and after it.
void frmDefaults::browse(JobLevel level) {
    rules.browse(level, [&] {
        if (level == JobLevel::project)
            showProjectSelect(engine, DisplayOption::cancel, this);
        else
            showJobsWindow(engine, {level, JobsMode::create}, this);
    });
    // Calls the base class on purpose: the reject() of this window would also run rules.quit().
    if (services.flags.ShuttingDown) Dialog::reject();
}

// Closes the window first, so that it is gone whatever comes of quit().
void frmDefaults::reject() {
    Dialog::reject();
    succeeds(services, [this] { rules.quit(); });
}

}  // namespace trelvapi
