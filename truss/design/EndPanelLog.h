// How long the first three panels at each end may still be, after what the search has seen overloaded. They
// count from the support, on the two chords in turn. Inches, horizontal.
#pragma once
#include "DesignContext.h"

namespace trelvapi {

class EndPanelLog {
public:
    explicit EndPanelLog(ByEnd<double> longest);

    // These two functions are for the valid mesh in hand, and do nothing with their accelerator off.
    bool forbids(const DesignContext& context) const;
    // Notes the overloaded end panels of a layout that has been set up. It may also lower the run's
    // EndPanelLengthLimit.
    void LogOverloadedEndPanels(const DesignContext& context);

    double shortest(End end) const;

    // Whether so many templates have failed at an end that those with a single top panel there are given up.
    bool TemplateLoopLimit(const LayoutTemplate& layout) const;

private:
    using ByPosition = FixedTable<double, 1, 3>;

    static ByPosition endPanels(const DesignContext& context, End end);
    void logEnd(const DesignContext& context, End end);

    ByEnd<ByPosition> longest;
    ByEnd<int> EndPanelFailures;
};

}  // namespace trelvapi
