// The start-up window of the truss program.
#pragma once
#include "truss/mainwindow/StartWindow.h"
#include "truss/workspace/window/Dialog.h"

namespace trelvapi {

// What the installed program does in place of opening the main window: it closes the engine's files, and
// ends.
[[noreturn]] void stopAtMainWindow(Engine& engine);

class frmSplash : public Dialog {
public:
    explicit frmSplash(Engine& engine, std::function<void(Engine&)> openMainWindow = stopAtMainWindow);

    // Shows the window, and after Continue and a project opens the main window. Answers False when the user
    // has quit.
    bool start();

    void display() override;
    void reject() override;  // ends the program's run, as Exit does

private:
    bool opening() override { return rules.open(); }
    QLayout* titles();
    void proceed();

    Engine& engine;
    StartWindow rules{engine};
    const std::function<void(Engine&)> openMainWindow;
    QLabel* units;
};

}  // namespace trelvapi
