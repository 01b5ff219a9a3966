// What each analysis case puts on each chord panel. Inches and pounds.
#pragma once
#include <optional>

#include "ByCase.h"

namespace trelvapi {

struct PanelVectorTables {
    // The transverse load of a panel that, like its neighbours, carries nothing but a uniform load over its
    // whole length. Any other panel has none, and so have the cases of end pieces and unit loads. The table
    // goes by analysis case and by member.
    ByCase<std::optional<double>> LoadVectorValue;

    bool operator==(const PanelVectorTables&) const = default;
};

}  // namespace trelvapi
