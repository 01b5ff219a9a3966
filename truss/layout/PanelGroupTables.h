// The chords of a layout as runs of equal panels. Inches.
#pragma once
#include <optional>

#include "truss/records/FixedPanelLayout.h"

namespace trelvapi {

// The groups of a chord from the left, with the pieces beyond the first and the last pin. At most one group
// is the main one.
using PanelGroups = Table<PanelGroup>;

struct PanelGroupTables {
    ByChord<PanelGroups> Plain;
    ByChord<PanelGroups> Cambered;
    ByChord<std::optional<int>> PresetMainGroup;  // marked by the user; counts in the user's own layout

    bool operator==(const PanelGroupTables&) const = default;
};

}  // namespace trelvapi
