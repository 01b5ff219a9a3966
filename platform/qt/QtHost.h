// The host of the real programs: settings of the user, standard folders, the clock.
#pragma once
#include <functional>
#include <memory>

#include "platform/Host.h"

class QDialog;

namespace platform {

// Starts Qt for a program without windows, also where there is no display, and answers its questions on the
// terminal: the text is printed, and the default button is taken; Cancel in place of Retry.
std::unique_ptr<Host> terminalHost(int argc, char** argv);

// Starts Qt for a program with windows.
std::unique_ptr<Host> windowHost(int argc, char** argv);

// Waits for a dialog's answer; the hourglass gives way meanwhile. When the user's session has ended, nobody
// can answer any more: then it is rejected at once.
int showDialog(QDialog& dialog);

// Whether no dialog is open and no command works under the hourglass.
bool isIdle();

// Runs steps that Qt may have called in the middle of its own work, which a failure would leave half done. It
// is told once, with the advice to save, as is one that leaves the handler of an event. Only a program with
// windows does so; a test gets the failure.
void guarded(const std::function<void()>& steps);

}  // namespace platform
