// The jobs window: the project, its deliveries and their trusses.
#pragma once
#include "truss/jobs/JobsRequest.h"

class QWidget;

namespace trelvapi {

class Engine;

// Shows the window until it is closed. It saves no truss: see JobItems for what becomes of the current one.
JobsOutcome showJobsWindow(Engine& engine, const JobsRequest& request, QWidget* parent = nullptr);

}  // namespace trelvapi
