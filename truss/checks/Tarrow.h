// The checks of a compressed chord that go by the panel table and its constants. Inches and pounds.
#pragma once
#include <optional>

#include "Ratios.h"
#include "truss/properties/ChordProperties.h"
#include "truss/properties/PanelTable.h"

namespace trelvapi {

// A panel in one design case.
struct TarrowPanel {
    double force = 0;
    double uniformLoad = 0;  // across it, lb/in
    double depth = 0;
    double horizontalLength = 0;

    double camber = 0;  // these two of the truss
    double designSpan = 0;

    float duration = 1;
    float deadLoadFraction = 0;
    double strengthFactor = 1;  // for repetitive members, and the design method
};

// The ratio of a panel. A panel that the table does not cover has none.
std::optional<double> CheckPanelTarrowTable(const PanelGrids& grids, const TarrowConstantRow& grade,
                                            const TarrowPanel& panel);

// The ratio of a chord at a pin. The moment already holds the method's increase, and that of the camber.
double CheckPinTarrowTable(const TarrowConstantRow& grade, const ChordSection& net, ForceAndMoment load,
                           const StrengthFactors& factors);

}  // namespace trelvapi
