// The window in which a job file is chosen, or that of a new project is made.
#pragma once
#include "truss/jobs/ProjectChoice.h"

class QWidget;

namespace trelvapi {

// Shows the window, and waits. Without a project the engine's job is as it was; closing the window is like
// its button, which the option makes "Quit" or "Cancel".
ProjectOutcome showProjectSelect(Engine& engine, DisplayOption option, QWidget* parent = nullptr);

}  // namespace trelvapi
