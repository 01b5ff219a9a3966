/*
 * Reloads the unit settings, turning a platform error into a shutdown with a message and a false
 * result, and matches the length lists to the screen's units.
 */
#include "UnitSettings.h"

#include "TextNumbers.h"
#include "platform/Error.h"

namespace trelvapi {

bool readUnitSettings(Units& units) {
    try {
        units.LoadUnitSettings();
        return true;
    } catch (const platform::Error&) {
        ShutDown(units.services, units.services.texts.lines(textsOfNoUnits));
        return false;
    }
}

void chooseListUnits(Units& units) {
    units.ListUnitSystem = units.ScreenUOM.isMetric() ? metricLists : imperialLists;
}

}  // namespace trelvapi
