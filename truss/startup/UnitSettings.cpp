#include "UnitSettings.h"

#include "Error.h"
#include "TextNumbers.h"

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
