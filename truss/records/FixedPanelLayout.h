// A panel layout as the job file keeps it and the user may fix it. Inches.
#pragma once
#include "Enums.h"

namespace trelvapi {

// A group of equal panels in a row.
struct PanelGroup {
    int Quantity = 0;
    double Length = 0;
    bool Main = false;

    bool operator==(const PanelGroup&) const = default;
};

struct FixedPanelLayout {
    ByChord<Table<PanelGroup>> Groups;  // from the left, without the pieces beyond the first and the last pin
    double EndToLeftFirstPin = 0;       // of the top chord
    double FirstWeb = 0;                // its horizontal run
    int NumberWebs = 0;                 // 1 or 2 meet at the first top pin
    FixedTable<int, 1, 4> BearingPins;  // panel points as entered: two at the left, two at the right; 0 none
    bool PanelsLocked = false;          // the lock as it stood when the layout was taken

    bool operator==(const FixedPanelLayout&) const = default;
};

}  // namespace trelvapi
