// Why a finished design may not be built.
#pragma once
#include "truss/layout/LayoutContext.h"

namespace trelvapi {

// What the run knows of the design beyond its layout.
struct RunVerdict {
    double controllingPercent = 0;
    bool Quillory = false;  // the box of the design window is ticked
    bool OutputIncomplete = false;
};

struct FailureReasons {
    bool isValid = true;  // outputs that were not written are a reason, but leave the design valid
    std::string text;     // numbered lines, each after a line break
};

FailureReasons DesignFailureReasons(const LayoutContext& context, const RunVerdict& verdict);

// Tells the user when a layout of theirs misses the span by no more than its supports allow, which is no
// reason to fail.
void reportSpanError(const LayoutContext& context);

}  // namespace trelvapi
