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

enum class SpanMessage {
    quiet,
    shown
};  // for a user's layout that misses the span by what the supports allow

FailureReasons DesignFailureReasons(const LayoutContext& context, const RunVerdict& verdict,
                                    SpanMessage spanMessage = SpanMessage::quiet);

}  // namespace trelvapi
