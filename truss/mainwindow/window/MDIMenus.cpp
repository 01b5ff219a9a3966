// The menus of the main window, and the windows that its commands open.
#include <QMenuBar>

#include "MDI.h"
#include "truss/defaults/window/DefaultsWindow.h"
#include "truss/jobs/window/frmDuplicate.h"
#include "truss/jobs/window/frmJobsDB.h"
#include "truss/panels/window/frmFixedPin.h"

namespace trelvapi {

// The holder owns the entry, and the steps are moved into the connection, so they live as long as
// it does. They go through run() rather than being called directly.
QAction* MDI::action(QWidget& holder, const QString& name, const QString& caption, Steps steps) {
    auto* made = new QAction(caption, &holder);
    made->setObjectName(name);
    connect(made, &QAction::triggered, this, [this, steps = std::move(steps)] { run(steps); });
    holder.addAction(made);
    return made;
}

QMenuBar* MDI::makeMenus() {
    auto* bar = new QMenuBar(this);
    addFileMenu(*bar);
    addOptionsMenu(*bar);

    QMenu& help = *bar->addMenu("&Help");
    QAction* contents =
        action(help, "mnuHContents", "&Contents - VostrelNet", [this] { commands.openHelp(); });
    contents->setVisible(false);
    action(help, "mnuHContentsLocal", "Contents - Local Copy", [this] {
        commands.openLocalHelp();
    })->setVisible(false);
    return bar;
}

void MDI::addFileMenu(QMenuBar& bar) {
    QMenu& file = *bar.addMenu("&File");
    action(file, "mnuFNewRelease", "&New Project / Delivery", [this] { editDefaults(0); });
    file.addSeparator();
    action(file, "mnuFNewProject", "&Duplicate Delivery", [this] { duplicateDelivery(); });
    file.addSeparator();
    action(file, "mnuFModify", "&Modify Descriptions",
           [this] { editJob(JobLevel::project, JobsMode::modify); });
    file.addSeparator();

    QMenu& deletions = *file.addMenu("Delete");
    // The index becomes the JobLevel and part of the entry's name, so the captions must stand in
    // the order of that enumeration. Only deliveries and members can be deleted from here, and the
    // other two entries stay hidden.
    for (int index = 0;
         const char* caption : {"&Project", "&Delivery Number", "&Area Name", "&Truss Member ID"}) {
        const JobLevel level{index++};
        action(deletions, "mnuFDDeleteProjectItem" + QString::number(numberOf(level)), caption,
               [this, level] { editJob(level, JobsMode::remove); })
            ->setVisible(level == JobLevel::release || level == JobLevel::member);
    }
    file.addSeparator();
    // Hides what has been added so far in ZipvaneMode and shows it otherwise. It must come before
    // Save Member and Exit: Exit is needed in both modes, and Save Member would become visible.
    // The entries within Delete are not reached, only the submenu itself.
    for (QAction* entry : file.actions()) entry->setVisible(!services.flags.ZipvaneMode);

    action(file, "mnuFSaveMember", "&Save Member", [this] { commands.saveMember(); })->setVisible(false);
    action(file, "mnuFExit", "E&xit", [this] { close(); });
}

void MDI::addOptionsMenu(QMenuBar& bar) {
    QMenu& options = *bar.addMenu("Options");
    options.setObjectName("mnuOptions");
    options.menuAction()->setVisible(false);

    QAction* fixedPin = action(options, "mnuOFixedPin", "Fixed Pin ...",
                               [this] { frmFixedPin(workspace, this).showModal(); });
    fixedPin->setCheckable(true);
    // The record decides whether the entry is offered and ticked, not the last click.
    const auto displayEntry = [this, fixedPin] {
        fixedPin->setEnabled(offerFixedPin(workspace.records.input));
        fixedPin->setChecked(workspace.records.input.FixedPin);
    };
    connect(&options, &QMenu::aboutToShow, this, displayEntry);
    // Qt flips the tick of a checkable entry at each click, even if the dialog is then cancelled.
    // This connection was made after the one in action(), so it runs once the dialog has closed
    // and sets the tick by the record.
    connect(fixedPin, &QAction::triggered, this, displayEntry);
}

void MDI::editJob(JobLevel level, JobsMode mode) {
    // Capturing by reference is enough, as changeJob() calls the window before it returns.
    commands.changeJob([&] { showJobsWindow(workspace.engine, {level, mode}, this); });
}

void MDI::duplicateDelivery() {
    commands.changeJob([this] { showDuplicateWindow(workspace.engine, this); });
}

void MDI::editDefaults(int startTab) {
    commands.changeJob([&] { showDefaultsWindow(workspace.engine, this, startTab); });
}

bool MDI::open() {
    const bool ready = run([this] {
        commands.setUp([this] {
            // Leaving the defaults window without confirming sets the flag that setUp() checks
            // before it reads a truss, and that is checked again below.
            if (!showDefaultsWindow(workspace.engine)) ShutDown(services);
        });
    });
    if (!ready || services.flags.ShuttingDown) {
        // The main window is not shown in this case, so closeEvent() will not close the files.
        workspace.engine.CloseAll();
        return false;
    }
    show();
    // turnPage() tells a page that it was entered only after a change, so the first page is told
    // here.
    pages.at(workspace.page())->entered();
    return true;
}

}  // namespace trelvapi
