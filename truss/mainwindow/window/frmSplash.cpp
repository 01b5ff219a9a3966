/*
 * Shows the start-up window and leads from it to a project and on to the main window. start() runs
 * it modally; Continue calls proceed(), where the StartWindow rules decide and open the project
 * window through a callback. Acceptance lets start() open the main window, while quitting passes
 * through reject(), which shuts the program's services down first.
 */
#include "frmSplash.h"

#include <cstdlib>

#include "platform/qt/Pictures.h"
#include "truss/jobfiles/Titles.h"
#include "truss/jobs/window/frmProjectSelect.h"

namespace trelvapi {

using namespace platform;

namespace {

constexpr TextId textContinue{26511}, textExit{26512}, textUnits{26513}, textMoreInformation{26514};
constexpr TextId tipContinue{26531}, tipExit{26532}, tipUnits{26533}, tipMoreInformation{26534};
constexpr TextId textCopyright{26521}, textTerms{26522}, textFirstThanks{26523}, textSecondThanks{26524};
constexpr TextId textProgramName{26525};

}  // namespace

// std::exit() does not destroy local objects, so the files are closed explicitly before it.
void stopAtMainWindow(Engine& engine) {
    engine.CloseAll();
    std::exit(EXIT_SUCCESS);
}

frmSplash::frmSplash(Engine& engine, std::function<void(Engine&)> openMainWindow)
    : Dialog(engine.services, "frmSplash", productName),
      engine(engine),
      openMainWindow(std::move(openMainWindow)) {
    QPushButton* go = command("cmdContinue", textContinue, tipContinue, [this] { proceed(); });
    go->setDefault(true);
    QPushButton* exit = command("cmdExit", textExit, tipExit, [this] { reject(); });
    QPushButton* more = command("cmdMoreInfo", textMoreInformation, tipMoreInformation,
                                [this] { rules.showMoreInformation(); });
    QPushButton* measure = command("cmdUnitsOfMeasure", textUnits, tipUnits, [this] { rules.chooseUnits(); });
    units = label("", "lblUnits");

    auto* top =
        new Section("", column({row({new PictureLabel("logo"), {titles(), 1}}), new PictureLabel("start")}));
    QLayout* thanks = column(
        {note(text(textFirstThanks), "lblAcknowledge1"), note(text(textSecondThanks), "lblAcknowledge2")});
    thanks->setSpacing(0);
    fill(*this, column({top, row({{thanks, 1}, more}), row({measure, units, stretch, go, exit})}));

    // In this mode no button can be used: the controls for the units are hidden and the other
    // three buttons disabled.
    if (!services.flags.ZipvaneMode) return;
    // The casts give the list one element type, which a button and a label do not share by
    // themselves.
    for (QWidget* control : {static_cast<QWidget*>(measure), static_cast<QWidget*>(units)}) control->hide();
    for (QWidget* control : {go, exit, more}) control->setEnabled(false);
}

QLayout* frmSplash::titles() {
    QLabel* name = heading(text(textProgramName), "lblProgramName");
    QFont large = name->font();
    large.setPointSizeF(2.4 * large.pointSizeF());
    name->setFont(large);
    // The first character of the version text is left out. The text must not be empty, as
    // substr(1) would then throw.
    QVBoxLayout* lines = column({stretch, name, label("Version: " + VersionText().substr(1), "lblVersion"),
                                 note(text(textCopyright), "lblCopyright"),
                                 note(text(textTerms), "lblInternationalCopyright"), stretch});
    lines->setSpacing(lines->spacing() / 4);
    return lines;
}

void frmSplash::display() {
    setText(*units, rules.unitsText());
}

// There are three ends: a chosen project accepts the window, a shutdown during the choice rejects
// it, and otherwise the window stays open for another try.
void frmSplash::proceed() {
    const bool chosen = rules.proceed(
        [this] { return showProjectSelect(engine, DisplayOption::quit, this) != ProjectOutcome::none; });
    if (chosen) return accept();
    if (services.flags.ShuttingDown) reject();
}

// Shows the window, and then opens the main one. That outlives this one's showing, and so must not begin
// within it.
bool frmSplash::start() {
    if (!showModal()) return false;
    openMainWindow(engine);
    return true;
}

// Exit and Escape both arrive here, so ShutDown() runs for either. When proceed() calls it,
// ShuttingDown is already set.
void frmSplash::reject() {
    ShutDown(services);
    Dialog::reject();
}

}  // namespace trelvapi
