// All that a design needs of the property data, for one truss under one method and code. It is read once in
// a run (PropertyReader.h); nothing here asks the database.
#pragma once
#include <optional>
#include <string>

#include "ChordProperties.h"
#include "ClipProperties.h"
#include "PanelTable.h"
#include "SeriesProperties.h"
#include "SupportProperties.h"
#include "WebProperties.h"

namespace trelvapi {

struct Properties {
    ByLumber<WetUseFactor> WetUseFactors;
    MiscellaneousProperties Miscellaneous;
    FloorMaterialProperties FloorMaterials;
    DesignMethodologyProperties DesignMethodology;
    double ExtendCenterGrade = 0;  // inches that the centre grade of a chord runs past its last pin

    SeriesProperties Series;
    PanelSizeLimits PanelSizes;
    RoutRange Routs;
    SeriesWebAngles WebAngles;
    TensionConnectorAllowables TensionConnector;
    ByEnd<SupportProperties> Supports;

    ByPinAndRout<ChordSection> ChordSectionTable;
    Table<ChordMaterialRow> ChordMaterialTable;    // the strongest grade first
    Table<TarrowConstantRow> TarrowConstantTable;  // empty for a series without a panel table
    std::optional<PanelTable> TarrowPanelTable;
    ByEnd<ChordReinforcementRow> ChordReinforcementTable;  // zero at an end without wood added
    ByEnd<ChordReinforcementSection> ChordReinforcementSections;

    Table<WebMaterialRow> WebMaterialTable;  // the lightest tube first
    Table<std::string> WebLabelList;         // its labels, each once
    Table<Table<RoutEntry>> RoutTable;       // [label][label beside it, or 0 for a web alone], by that list
    ExtraRoutWidths ExtraRouts;
    Table<WebToWebAngle> WebToWebAngles;
    Table<StarterAngleRow> StarterAngles;

    ByEnd<ClipReactions> ClipReactionTable;

    const ChordSection& wholeChordSection() const { return ChordSectionTable[noPin][0]; }

    // The place of a tube in WebLabelList, by its label or by the id of a row of WebMaterialTable.
    std::optional<int> WebLabelIndex(const std::string& label) const;
    std::optional<int> WebLabelIndex(int webMaterialID) const;

    // The least angle of the first web from the vertical, in degrees, at a clip with its pin over the
    // support.
    double StarterWebAngle(double depth, double maximumReaction, bool minimumPinBearing) const;

    bool operator==(const Properties&) const = default;
};

}  // namespace trelvapi
