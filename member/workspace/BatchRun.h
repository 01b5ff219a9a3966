// Designs every ticked type and saves its report as a PDF file.
#pragma once
#include <functional>

#include "Reports.h"

namespace selvara {

// Told before each design, with the types reached so far, this one included.
using BatchProgress = std::function<void(int reached, int ticked)>;

// The last type that was reached stays shown, with its results. One message at the end names the types that
// got no file.
void runBatch(Workspace& workspace, ReportDocument& document, const BatchProgress& progress);

}  // namespace selvara
