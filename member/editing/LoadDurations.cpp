#include "LoadDurations.h"

#include "Choices.h"
#include "member/services/modArdeno.h"
#include "platform/Texts.h"

namespace selvara {

std::int16_t DurationIndex(platform::Text name) {
    for (const std::int16_t loadType : {Floor, Snow, Roof, Wind, Quake})
        if (platform::sameText(name, LoadTypeName(loadType))) return loadType;
    return Dead;
}

std::vector<std::string> DurationPickList(Editing member) {
    std::vector<std::string> names = textsOf(entriesOf(member.design().PickList(loadDurationList)));
    std::erase_if(names, [&](const std::string& name) {
        return member.record().durationOnOffer(DurationIndex(name)) != DurationIndex(name);
    });
    return names;
}

void chooseDuration(Editing member, std::int16_t wanted) {
    clsInput& record = member.record();
    const std::int16_t duration = record.durationOnOffer(wanted);
    record.Loading.LoadDurationIndex(duration);
    if (isSnowOrRoof(duration)) record.Loading.makeSnowOrRoof(duration);
}

void followOccupancy(clsInput& record) {
    const std::int16_t snow = record.durationOnOffer(Snow), roof = record.durationOnOffer(Roof);
    if (snow == roof) record.Loading.makeSnowOrRoof(snow);
}

void keepDurationsOnOffer(Editing member) {
    if (member.record().Loading.LimitStatesDesign()) followOccupancy(member.record());
}

}  // namespace selvara
