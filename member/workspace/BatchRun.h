// Designs every ticked type and saves its report as a PDF file.
#pragma once
#include <functional>

#include "Reports.h"

namespace selvara {

// Prints what is saved: when something is not, it asks to save that first, and else prints nothing.
// Workspace::batch tells how far it is, and is shown before each design. The last type that was reached stays
// shown, with its results. One message at the end names the types that got no file, those whose sheet
// says "DO NOT USE", those that share a name, and the sheets in the folder that no type has by its present
// name.
void runBatch(Workspace& workspace, ReportDocument& document, const std::function<void()>& showProgress);

}  // namespace selvara
