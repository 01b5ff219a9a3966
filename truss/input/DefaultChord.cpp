/*
 * Picks a chord by falling through a fixed order: an only entry wins whatever its kind, then the
 * usual double chord, then the smallest id of the preferred kind, then the smallest multi-grade
 * id.
 */
#include "DefaultChord.h"

#include <algorithm>

#include "truss/records/SeriesRules.h"

namespace trelvapi {
namespace {

constexpr SeriesChord usualDoubleChord{.ChordID = 30, .Multigrade = false};

// The smallest id is the strongest grade.
std::optional<SeriesChord> strongest(const Table<SeriesChord>& offered, bool multigrade) {
    std::optional<SeriesChord> found;
    for (const SeriesChord& entry : offered) {
        if (entry.Multigrade == multigrade && (!found || entry.ChordID < found->ChordID)) found = entry;
    }
    return found;
}

}  // namespace

std::optional<SeriesChord> SelectDefaultChordMaterial(const Table<SeriesChord>& offered, int series) {
    if (offered.size() == 1) return offered[1];
    if (isDoubleChordSeries(series) && std::ranges::count(offered, usualDoubleChord) > 0)
        return usualDoubleChord;
    const bool prefersMultigrade = isRoutedSeries(series) && seriesRules(series).lumber == Lumber::msr;
    const std::optional<SeriesChord> preferred = strongest(offered, prefersMultigrade);
    // Where multi-grade was preferred already, this search finds nothing either, and the chord
    // stays without a default.
    return preferred ? preferred : strongest(offered, true);
}

}  // namespace trelvapi
