// What is checked before a job file that a user has chosen is opened: its generation and its units. An
// accepted file gets the columns and tables that later versions have brought.
#pragma once
#include "truss/services/Services.h"
#include "truss/units/UOMSettings.h"

namespace trelvapi {

// What a job file's column UnitsOfMeasure holds for these units.
inline std::int32_t unitSystemOf(const UOMSettings& units) {
    return units.isMetric() ? 1 : 0;
}

enum class VersionCheck { accepted, refused, unitsRefused };

// Tells the user why a file is refused, and asks him when it is in other units. Only an accepted file is
// changed, in one transaction.
VersionCheck bUpRevCheckConversionSpecs(Services& services, const platform::Path& file,
                                        const UOMSettings& screenUnits);

}  // namespace trelvapi
