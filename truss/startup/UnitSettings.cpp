#include "UnitSettings.h"

#include "Error.h"
#include "TextNumbers.h"

namespace trelvapi {

bool readUnitSettings(Units& units) {
    try {
        units.LoadUnitSettings();
        return true;
    } catch (const platform::Error&) {
        std::string message;
        for (const TextId line : textsOfNoUnits)
            message += (message.empty() ? "" : lineBreak) + units.services.texts.sGetmessage(line);
        ShutDown(units.services, message);
        return false;
    }
}

void chooseListUnits(Units& units) {
    units.ListUnitSystem = units.ScreenUOM.isMetric() ? metricLists : imperialLists;
}

}  // namespace trelvapi
