#include "LoadDurations.h"

#include <optional>

#include "Choices.h"
#include "LoadEdits.h"
#include "MemberKind.h"
#include "member/services/modArdeno.h"
#include "platform/Texts.h"

namespace selvara {
namespace {

bool isSnowOrRoof(std::int16_t duration) {
    return duration == Snow || duration == Roof;
}

// The duration, snow or roof, that the member must keep to when it has no choice.
std::optional<std::int16_t> prescribedDuration(Editing member) {
    if (isCanadian(CurrentDesignMethod(member))) return Snow;
    const std::int16_t ofApplication = member.record().AppLoadDurIndex;
    return isSnowOrRoof(ofApplication) ? std::optional(ofApplication) : std::nullopt;
}

std::int16_t durationOnOffer(Editing member, std::int16_t wanted) {
    return isSnowOrRoof(wanted) ? prescribedDuration(member).value_or(wanted) : wanted;
}

// Gives all snow and roof loads this one of the two durations.
void SetGridDurations(Editing member, std::int16_t duration) {
    clsInputData& input = member.input();
    for (const LoadRow& load : std::vector(member.record().Loading.rows())) {
        if (load.ApplicationLoad || !isSnowOrRoof(load.LoadDurationIndex) ||
            load.LoadDurationIndex == duration)
            continue;
        dropApplicationRows(member);  // they would impose their duration
        input.MoveAbsolute(loadRows, 0, load.LoadID);
        input.LoadDurationIndex(duration);
    }
}

}  // namespace

std::int16_t DurationIndex(platform::Text name) {
    for (const std::int16_t loadType : {Floor, Snow, Roof, Wind, Quake})
        if (platform::sameText(name, LoadTypeName(loadType))) return loadType;
    return Dead;
}

std::vector<std::string> DurationPickList(Editing member) {
    std::vector<std::string> names = textsOf(entriesOf(member.design().PickList(loadDurationList)));
    std::erase_if(names, [&](const std::string& name) {
        return durationOnOffer(member, DurationIndex(name)) != DurationIndex(name);
    });
    return names;
}

void keepDurationsOnOffer(Editing member) {
    if (const std::optional<std::int16_t> prescribed = prescribedDuration(member))
        SetGridDurations(member, *prescribed);
}

void setDuration(Editing member, std::int16_t wanted) {
    const std::int16_t duration = durationOnOffer(member, wanted);
    member.input().LoadDurationIndex(duration);
    if (isSnowOrRoof(duration)) SetGridDurations(member, duration);
}

}  // namespace selvara
