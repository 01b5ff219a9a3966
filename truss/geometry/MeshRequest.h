// Which layout the next mesh is to be. The layout search and matching set it.
#pragma once
#include <optional>

#include "truss/records/Enums.h"

namespace trelvapi {

// The end whose panels are those of another truss.
constexpr std::optional<End> matchedEnd(MatchingMode mode) {
    if (mode == MatchingMode::leftEnd) return End::left;
    if (mode == MatchingMode::rightEnd) return End::right;
    return std::nullopt;
}

constexpr int noTemplate = 999;  // the number of a layout that the user has fixed

// Whether the layout takes panels from another truss, and not only its camber.
constexpr bool matchesPanels(MatchingMode mode) {
    return matchedEnd(mode) || mode == MatchingMode::centrePanels;
}

struct MeshRequest {
    int CurrentTemplate = 0;     // 0: main panels only
    int BasePanelCount = 0;      // the fewest panels of the chord on which the layout starts
    int MainPanelIncrement = 0;  // so many panels more
    int TemplateReduction = 0;   // and so many fewer
    bool PinProbe = false;       // the search only wants to see where the pins go: no limits are tested

    // Inches, horizontal, that a design before has asked for
    ByEnd<double> CutoffIncrease;  // the bearing pin was moved, to have more chord beyond it
    ByEnd<double> CamberEndShift;  // the top pin of a vertical web stands inward by what camber adds

    ByEnd<bool> FixedEndPanelSet;  // the end pattern of a cantilever that is taken from another truss

    bool operator==(const MeshRequest&) const = default;
};

}  // namespace trelvapi
