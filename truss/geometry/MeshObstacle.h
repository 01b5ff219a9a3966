// What a layout can come to grief on, in the order in which it meets them.
#pragma once

namespace trelvapi {

enum class MeshObstacle {
    calculation,  // it cannot be worked out. Users are not told of this one
    bearingClips,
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

}  // namespace trelvapi
