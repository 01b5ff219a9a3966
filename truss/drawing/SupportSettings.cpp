/*
 * Looks up the dimensions with which a truss series or a reinforcement style is drawn, and answers
 * nullopt for a number that has none.
 */
#include "SupportSettings.h"

#include <map>

#include "truss/records/SeriesRules.h"

namespace trelvapi {

std::optional<DrawnSeries> drawnSeries(int series) {
    if (isRoutedSeries(series)) return DrawnSeries{18, 1.5f};
    if (isDoubleChordSeries(series)) return DrawnSeries{22, 3.5f, ClipStyle::pedestal, 1.75f, true};
    if (hasLowTwinChords(series)) return DrawnSeries{20, 2.3f, ClipStyle::rotated, 1.2f};
    return std::nullopt;
}

// Style 0 has an entry of its own with height 0, so it counts as known, unlike an unlisted style,
// which gets nullopt.
std::optional<DrawnReinforcement> drawnReinforcement(int style) {
    // clang-format off
    static const std::map<int, DrawnReinforcement> styles{
        {0,  {}},
        {11, {1.5f}},          {12, {2, {0.5f}}},   {13, {4.5f, {1.5f, 3}}},
        {21, {1.5f}},          {22, {3, {1.5f}}},   {23, {4.5f, {1.5f, 3}}},
        {31, {3, {}, true}},   {32, {4, {}, true}}, {33, {5, {}, true}}, {34, {5, {}, true}}, {35, {5, {}, true}},
    };
    // clang-format on
    const auto found = styles.find(style);
    return found == styles.end() ? std::nullopt : std::optional(found->second);
}

}  // namespace trelvapi
