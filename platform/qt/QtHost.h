// The host of the real programs: settings of the user, standard folders, the clock.
#pragma once
#include <memory>

#include "platform/Host.h"

class QDialog;

namespace platform {

// Starts Qt for a program without windows, also where there is no display, and answers its questions on the
// terminal: the text is printed, and the default button is taken; Cancel in place of Retry.
std::unique_ptr<Host> terminalHost(int argc, char** argv);

// Starts Qt for a program with windows.
std::unique_ptr<Host> windowHost(int argc, char** argv);

// Waits for a dialog's answer; the hourglass gives way meanwhile.
int showDialog(QDialog& dialog);

}  // namespace platform
