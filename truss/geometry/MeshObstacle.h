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

// For a rule that a layout either keeps or comes to grief on.
constexpr std::optional<MeshObstacle> unless(bool isKept, MeshObstacle obstacle) {
    return isKept ? std::nullopt : std::optional(obstacle);
}

}  // namespace trelvapi
