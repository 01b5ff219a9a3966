// The Defaults window as the server and the main window show it.
#pragma once

class QWidget;

namespace trelvapi {

class Engine;

// Shows the window, which reads trusses and saves none: whoever has edited one saves it before. After True
// the chosen truss is the one in work. False means that the user quit; the caller then ends the run.
bool showDefaultsWindow(Engine& engine, QWidget* parent = nullptr, int startTab = 0);

}  // namespace trelvapi
