// The two toolbars of the main window. A button is named after its bar and its index, and is pressed only
// because display() finds it so.
#include <QMenu>
#include <QToolBar>
#include <QToolButton>

#include "MDI.h"
#include "platform/qt/Pictures.h"
#include "platform/qt/QtText.h"
#include "truss/general/HeaderEdits.h"
#include "truss/input/HeaderLists.h"

namespace trelvapi {

using namespace platform;

namespace {

// The tip follows the button's state in displayCommandBar(): 298 while it is pressed, 299 while it
// is not.
constexpr TextId tipWithCeiling{298}, tipWithoutCeiling{299};

// The index ends the object name of the action, so 9 on the bar "tbrMenu" becomes "tbrMenu9". It
// must be unique within its bar, or buttonOf() would reach just one of the two.
struct Button {
    int index;
    const char* caption;
    const char* picture;
};

// What they once switched belongs to the design parameters now.
constexpr Button unusedButtons[] = {
    {symmetryButton, "Symmetry", "symmetry"},
    {9, "Glue", "glue"},
    {10, "Rept Mbrs", "repetitive"},
    {11, "Wet Use", "wet-use"},
    {12, "Balance", "balance"},
};

// The index is also the number of the page: makePageBar() turns it back into a PageButton, and
// displayPageBar() compares it with the current page.
constexpr Button pageButtons[] = {
    {numberOf(PageButton::general), "General", "general"},
    {numberOf(PageButton::loads), "Loads", "loads"},
    {numberOf(PageButton::design), "Design", "design"},
    {numberOf(PageButton::bridging), "Bridging", "bridging"},
    {numberOf(PageButton::panels), "Panels", "panels"},
    {numberOf(PageButton::materials), "Materials", "materials"},
};

// The number of the lock is the button's index on the page bar, so it must differ from the page
// numbers and from autoButton.
struct LockButton {
    Lock lock;
    const char* caption;
    TextId tipReleased, tipLocked;
};
constexpr LockButton lockButtons[] = {
    {Lock::panels, "Panels", TextId{292}, TextId{293}},
    {Lock::bridging, "Bridging", TextId{290}, TextId{291}},
    {Lock::materials, "Materials", TextId{294}, TextId{295}},
};

// The order matters: entry 1 of the menu chooses the first measure here, and takes its text and
// visibility from ButtonMenus(1) of the twin.
constexpr SlopeMeasure slopeMenuEntries[] = {SlopeMeasure::slopes, SlopeMeasure::endHeights,
                                             SlopeMeasure::rise};

// The name must be set before buttons are added, since toolButton() builds their names from it.
// The bar has no parent yet; whoever receives it has to give it one.
QToolBar* newBar(const QString& name, Qt::ToolButtonStyle style) {
    auto* bar = new QToolBar;
    bar->setObjectName(name);
    bar->setToolButtonStyle(style);
    return bar;
}

// Qt ignores setChecked() on an action that is not checkable, hence the order. Once checkable, an
// action also flips by itself when clicked, until the next display puts the stored state back.
void press(QAction& button, bool pressed) {
    button.setCheckable(true);
    button.setChecked(pressed);
}

}  // namespace

// Joins the bar's name and the index, as in "tbrMenu" and 6 to "tbrMenu6", the name by which
// buttonOf() finds the action again. The action is returned so that a caller can add a tip or a
// menu.
QAction* MDI::toolButton(QToolBar& bar, int index, const QString& caption, const QString& picture,
                         Steps steps) {
    QAction* made = action(bar, bar.objectName() + QString::number(index), caption, std::move(steps));
    made->setIcon(platform::picture(picture));
    return made;
}

// The index must be one that toolButton() was given for this bar, because the result of the search
// is dereferenced at once.
QAction& MDI::buttonOf(const QToolBar& bar, int index) const {
    return *bar.findChild<QAction*>(bar.objectName() + QString::number(index));
}

// The numbers step from 2 to 4 and from 4 to 6 across a separator, so an index cannot be counted
// off from the buttons.
QToolBar* MDI::makeCommandBar() {
    QToolBar& bar = *newBar("tbrMenu", Qt::ToolButtonTextUnderIcon);
    toolButton(bar, 1, "New", "new-truss", [this] { editJob(JobLevel::member, JobsMode::create); });
    toolButton(bar, 2, "Delete", "delete-truss", [this] { editJob(JobLevel::member, JobsMode::remove); });
    bar.addSeparator();
    toolButton(bar, 4, "Print", "print", [] {});
    bar.addSeparator();
    toolButton(bar, 6, "Defaults", "defaults", [this] { editDefaults(1); });
    bar.addSeparator();
    for (const Button& button : unusedButtons)
        toolButton(bar, button.index, button.caption, button.picture,
                   [this] { commands.clickUnusedButton(); });
    toolButton(bar, ceilingButton, "Ceiling", "no-ceiling",
               [this] { HeaderEdits(workspace).switchCeiling(); });
    addSlopeButton(bar);
    toolButton(bar, 15, "Picture", "picture", [this] { savePicture(); });
    // Flips the lowest bit of the twin's value, 0 to 1 and 1 to 0, and touches no widget.
    // displayCommandBar() then shows the button pressed for anything but 0.
    toolButton(bar, whatIfButton, "What-If", "what-if", [this] {
        workspace.forms.gMDI.tbrMenu.Buttons[whatIfButton].Value ^= 1;
    })->setToolTip("Select to ignore one or more load groups");
    // The file is asked for at the click, not when the bar is made, so the job database open at
    // that moment counts.
    toolButton(bar, 17, "Save", "save-outputs",
               [&job = workspace.engine.job] { job.NetDrive.ForceOutputCopy(job.JobDB.file()); });
    return &bar;
}

// The entries are made without captions; displayCommandBar() fills them in. Each step holds its
// measure by value, as the loop variable is gone by the time of a click.
void MDI::addSlopeButton(QToolBar& bar) {
    slopeMenu = new QMenu(this);
    for (int entry = 1; const SlopeMeasure measure : slopeMenuEntries) {
        action(*slopeMenu, "mnuSlope" + QString::number(entry++), {},
               [this, measure] { HeaderEdits(workspace).chooseSlopeMeasure(measure); });
    }
    // The step is empty because InstantPopup makes a click open the menu. The bar makes the tool
    // button when the action is added, so widgetForAction() can be asked only after that.
    QAction* slope = toolButton(bar, slopeButton, "Slope", "slope", [] {});
    auto* button = static_cast<QToolButton*>(bar.widgetForAction(slope));
    button->setMenu(slopeMenu);
    button->setPopupMode(QToolButton::InstantPopup);
}

void MDI::displayCommandBar() {
    auto& twins = workspace.forms.gMDI.tbrMenu.Buttons;
    for (const int index : {symmetryButton, ceilingButton, whatIfButton})
        press(buttonOf(*tbrMenu, index), twins[index].Value != 0);

    // The loop above has already put the twin's value into isChecked(). Picture and tip go by it,
    // and would show the former state if they were set earlier.
    QAction& ceiling = buttonOf(*tbrMenu, ceilingButton);
    ceiling.setEnabled(twins[ceilingButton].Enabled);
    ceiling.setIcon(platform::picture(ceiling.isChecked() ? "ceiling" : "no-ceiling"));
    ceiling.setToolTip(neverMarkup(text(ceiling.isChecked() ? tipWithCeiling : tipWithoutCeiling)));

    buttonOf(*tbrMenu, slopeButton).setText(qtText(twins[slopeButton].Caption));
    // actions() keeps the order in which the entries were added, while the twin's menus count from
    // 1.
    for (int entry = 1; QAction * shown : slopeMenu->actions()) {
        const quenmar::cListBox& twin = twins[slopeButton].ButtonMenus(entry++);
        shown->setText(qtText(twin.Text()));
        shown->setVisible(twin.Visible);
    }
}

QToolBar* MDI::makePageBar() {
    QToolBar& bar = *newBar("tbrDialog", Qt::ToolButtonTextBesideIcon);
    for (const Button& button : pageButtons) {
        toolButton(bar, button.index, button.caption, button.picture,
                   [this, page = PageButton{button.index}] { turnPage([&] { commands.openPage(page); }); });
    }
    bar.addSeparator();
    // An empty widget that expands takes the spare width, and so pushes Auto and the locks to the
    // far end of the bar.
    auto* room = new QWidget;
    room->setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Preferred);
    bar.addWidget(room);
    toolButton(bar, autoButton, "Auto", "auto", [this] { turnPage([this] { commands.StartAutoDesign(); }); });
    for (const LockButton& button : lockButtons) {
        toolButton(bar, numberOf(button.lock), button.caption, "unlocked",
                   [this, lock = button.lock] { commands.clickLock(lock); });
    }
    return &bar;
}

void MDI::displayPageBar() {
    // While the page lists errors, the whole bar is disabled, the locks and Auto included.
    for (QAction* button : tbrDialog->actions()) button->setEnabled(!workspace.pageListsErrors());
    for (const Button& button : pageButtons)
        press(buttonOf(*tbrDialog, button.index), button.index == numberOf(workspace.page()));
    press(buttonOf(*tbrDialog, autoButton), workspace.forms.gMDI.tbrDialog.Buttons[autoButton].Value != 0);
    for (const LockButton& button : lockButtons) {
        QAction& shown = buttonOf(*tbrDialog, numberOf(button.lock));
        const bool locked = workspace.isLocked(button.lock);
        press(shown, locked);
        shown.setIcon(platform::picture(locked ? "locked" : "unlocked"));
        shown.setToolTip(neverMarkup(text(locked ? button.tipLocked : button.tipReleased)));
        // The panels' lock is always visible, the others only while the panels are locked. With
        // the panels released, a locked bridging button is hidden too.
        shown.setVisible(button.lock == Lock::panels || workspace.isLocked(Lock::panels));
    }
}

}  // namespace trelvapi
