// The user may have chosen other units since the engine started.
#pragma once
#include "truss/units/Units.h"

namespace trelvapi {

// Reads them anew. A failure is reported and shuts the engine down.
bool readUnitSettings(Units& units);

// Lists of lengths keep the entries that go with the screen's units from now on.
void chooseListUnits(Units& units);

}  // namespace trelvapi
