#include "SaveOnlyWindows.h"

#include <QApplication>
#include <QTimer>
#include <QWidget>

#include "DefaultsWindow.h"
#include "frmJobsDB.h"
#include "frmProjectSelect.h"

namespace trelvapi {
namespace {

// For as long as one window is open.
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

bool SaveOnlyWindows::chooseProject() {
    const Watch watch(view);
    return showProjectSelect(engine, DisplayOption::quit) != ProjectOutcome::none;
}

bool SaveOnlyWindows::confirmDefaults() {
    const Watch watch(view);
    return showDefaultsWindow(engine);
}

std::optional<ChosenTruss> SaveOnlyWindows::chooseTruss() {
    const Watch watch(view);
    const JobsOutcome outcome = showJobsWindow(engine, {.choosesTruss = true});
    if (!outcome.chosen) return std::nullopt;
    return ChosenTruss{*outcome.chosen, outcome.Quantity};
}

}  // namespace trelvapi
