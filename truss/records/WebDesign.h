// The design of one web.
#pragma once
#include <optional>

#include "Enums.h"

namespace trelvapi {

// The design of a web. Its pairs of values count by the web's own ends: End::left is its start node.
struct WebDesign {
    double CompressionRatio = 0;  // force over capacity
    double TensionRatio = 0;
    ByEnd<std::optional<End>> EndSupport;  // the end of the truss at which that node bears
    int MaterialRow = 0;                   // of the web material table; 0 until one is chosen
    std::optional<int> PairPosition;       // 1 or 2 within its pair of webs
    ByEnd<int> SideFlag;                   // 1 or more: that end is split or forked
    int PinZones = 0;                      // 1 standard pins, 2 large ones, 3 one of each

    bool operator==(const WebDesign&) const = default;
};

}  // namespace trelvapi
