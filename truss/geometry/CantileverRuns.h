// The panels of the chords beyond a cantilevered end's bearing. Inches along the chord.
#pragma once
#include "truss/records/Enums.h"

namespace trelvapi {

// The panels from the chord's end inward: its end piece, the panels of a length of their own, the main
// panels, and then the two bearing pins or, on the chord that does not bear, the inner panel. All is 0
// without a cantilever.
struct CantileverRun {
    int CantileverMainPanels = 0;
    int CantileverPanelCount = 0;
    double CantileverPanelLength = 0;
    double CantileverInnerPanelLength = 0;  // reaches over the bearing, to the chord's first pin in the span
    bool CantileverOwnLength = false;       // CantileverPanelLength was cut to the room that there is
    bool CantileverLayoutFailed = false;
    bool CantileverLacksRoom = false;  // for the panel beyond two bearing pins, in any layout

    // The search sets this flag, and a layout keeps it: a bearing chord must not have main panels only.
    bool CantileverSkipMainLayout = false;

    int panels() const { return CantileverMainPanels + CantileverPanelCount; }
    bool hasMainPanelsOnly() const { return CantileverMainPanels > 0 && CantileverPanelCount == 0; }

    bool operator==(const CantileverRun&) const = default;
};

using CantileverRuns = BySegment<CantileverRun>;

}  // namespace trelvapi
