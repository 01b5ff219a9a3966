// What each analysis case puts on each chord panel. Inches and pounds.
#pragma once
#include <optional>

#include "truss/loads/MemberLoadTables.h"

namespace trelvapi {

struct PanelVectorTables {
    // By analysis case and by the member's own number; the webs have no rows. The transverse load of a panel
    // that, like its neighbours, carries nothing but a uniform load over its whole length. None for any other
    // panel, and in the cases of end pieces and unit loads.
    ByCase<std::optional<double>> LoadVectorValue;

    bool operator==(const PanelVectorTables&) const = default;
};

}  // namespace trelvapi
