// What a layout can come to grief on, in the order in which it meets them.
#pragma once
#include <optional>

namespace trelvapi {

enum class MeshObstacle {
    calculation,  // it cannot be worked out. Users are not told of this one
    bearingClips,
    mainPanelCount,  // no length lets so many main panels fill the span
    mainPanelLength,
    endPanelLength,
    cantileverPanels,
    ridge,
    starterWeb,
    bearingPanel,
    panelCount,
    panelLength,
    span,
    verticalWeb,
    webAngles,
    webLength,
    ridgePanelLength,
    cantileverEndPiece,
    drill,
    pinAtRidge,
};

// The obstacle of a rule that a layout has come to grief on; none when it keeps the rule.
constexpr std::optional<MeshObstacle> unless(bool isKept, MeshObstacle obstacle) {
    return isKept ? std::nullopt : std::optional(obstacle);
}

}  // namespace trelvapi
