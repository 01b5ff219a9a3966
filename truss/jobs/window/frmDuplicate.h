// The window that copies a delivery.
#pragma once

class QWidget;

namespace trelvapi {

class Engine;

// Shows the window until it is closed. It copies what the job file holds: save the current truss before.
void showDuplicateWindow(Engine& engine, QWidget* parent = nullptr);

}  // namespace trelvapi
