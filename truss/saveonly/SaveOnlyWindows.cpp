#include "SaveOnlyWindows.h"

#include <QApplication>
#include <QTimer>
#include <QWidget>

#include "platform/qt/QtText.h"
#include "truss/defaults/window/DefaultsWindow.h"
#include "truss/jobs/window/frmJobsDB.h"
#include "truss/jobs/window/frmProjectSelect.h"

namespace trelvapi {
namespace {

constexpr TextId textSaving{30073};

// Watches the client for as long as one window is open.
class Watch {
public:
    explicit Watch(DesignView& view) {
        constexpr std::chrono::milliseconds interval{100};
        timer.callOnTimeout([&view] {
            QWidget* front = QApplication::activeModalWidget();
            if (view.stopWanted() && front) front->close();
        });
        timer.start(interval);
    }

    // No event is handled between two requests, so a window that has closed must leave the screen now.
    ~Watch() { QApplication::processEvents(); }

private:
    QTimer timer;
};

}  // namespace

// The first is a surprise to whoever works in the client, so each says in its title what it is for.
bool SaveOnlyWindows::chooseProject() {
    QApplication::setApplicationDisplayName(platform::qtText(engine.services.texts.caption(textSaving)));
    const Watch watch(view);
    return showProjectSelect(engine, DisplayOption::quit) != ProjectOutcome::none;
}

bool SaveOnlyWindows::confirmDefaults() {
    const Watch watch(view);
    return showDefaultsWindow(engine);
}

std::optional<ChosenTruss> SaveOnlyWindows::chooseTruss(const TrussToSave& truss) {
    const Watch watch(view);
    return showJobsWindow(engine, {.saves = truss}).chosen;
}

}  // namespace trelvapi
