// The lumber that a chord gets until somebody chooses another.
#pragma once
#include <optional>

#include "truss/properties/SeriesLists.h"

namespace trelvapi {

// Chooses among the entries that the series offers for a chord; nothing when none of them is of a kind that
// it prefers.
std::optional<SeriesChord> SelectDefaultChordMaterial(const Table<SeriesChord>& offered, int series);

}  // namespace trelvapi
