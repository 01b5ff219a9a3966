// What the geometry needs of the layout that was designed last. All is empty before the first.
#pragma once
#include "truss/properties/Properties.h"
#include "truss/records/WebDesign.h"

namespace trelvapi {

struct DesignedLayout {
    Table<Table<double>> VerticalReactions;  // lb, [design case][bearing pin, counted from the left]
    Table<WebDesign> Webs;
    int ScissorsPanelCode = 0;  // 1: the apex bends the angle of its right web, 2: of its left one

    bool operator==(const DesignedLayout&) const = default;
};

// The tube of a web; null when it has none yet.
inline const WebMaterialRow* tubeOf(const Table<WebDesign>& webs, int web, const Properties& properties) {
    return webs.has(web) && webs[web].MaterialRow > 0 ? &properties.WebMaterialTable[webs[web].MaterialRow]
                                                      : nullptr;
}

}  // namespace trelvapi
