// The Defaults window as the server and the main window show it.
#pragma once

class QWidget;

namespace trelvapi {

class Engine;

// It reads trusses and saves none: whoever has edited one saves it before. After True the chosen truss is the
// one in work. False when the user quit; the caller then ends the run.
bool showDefaultsWindow(Engine& engine, QWidget* parent = nullptr, int startTab = 0);

}  // namespace trelvapi
