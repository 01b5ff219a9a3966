/*
 * Sets the type of live load that the rows of a member carry, and tells the designer which other
 * rows change or stay behind. The record's durationOnOffer decides which type a wanted one becomes
 * for this member. chooseDuration and followOccupancy turn snow rows into roof rows or back
 * through makeSnowOrRoof, whereas tellFormerType reports and changes no row.
 */
#include "LoadDurations.h"

#include <algorithm>

#include "Choices.h"
#include "MemberKind.h"
#include "member/services/modArdeno.h"
#include "platform/Texts.h"

namespace selvara {
namespace {

// Snow and roof loads become each other with the values that were entered. Limit states take both alike, but
// the type may return from them.
void makeSnowOrRoof(Editing member, std::int16_t loadType) {
    clsLoading& loads = member.record().Loading;
    // Asked before the rows change, since afterwards none would differ from loadType. Rows of the
    // application load or without live load do not cause a message.
    const bool anyChanges = std::ranges::any_of(loads.rows(), [&](const LoadRow& load) {
        return !load.ApplicationLoad && load.hasLiveLoad() && isSnowOrRoof(load.LoadDurationIndex) &&
               load.LoadDurationIndex != loadType;
    });
    loads.makeSnowOrRoof(loadType);
    if (!anyChanges) return;
    member.services.host.ask(
        std::string(loadType == Snow ? "The roof loads of this type are snow loads now."
                                     : "The snow loads of this type are roof loads now.") +
            " Under building codes of the United States these have another duration, and "
            "may be entered at another level. Check their values.",
        platform::boxExclamation);
}

}  // namespace

std::int16_t DurationIndex(platform::Text name) {
    for (const std::int16_t loadType : {Floor, Snow, Roof, Wind, Quake})
        if (platform::sameText(name, LoadTypeName(loadType))) return loadType;
    // Dead is not in the list above, so its own name ends here together with unknown ones.
    return Dead;
}

std::vector<std::string> DurationPickList(Editing member) {
    std::vector<std::string> names = textsOf(entriesOf(member.design().PickList(loadDurationList)));
    std::erase_if(names, [&](const std::string& name) {
        const std::int16_t duration = DurationIndex(name);
        // A type that the member would turn into another one is left out of the list.
        return member.record().durationOnOffer(duration) != duration;
    });
    return names;
}

void chooseDuration(Editing member, std::int16_t wanted) {
    // The wanted type may come back as another one, so the lines below go by the result.
    const std::int16_t duration = member.record().durationOnOffer(wanted);
    if (isSnowOrRoof(duration)) makeSnowOrRoof(member, duration);
    member.record().Loading.LoadDurationIndex(duration);
}

// Under limit states a roof load leaves snow what it is.
void followOccupancy(Editing member) {
    const std::int16_t duration = member.record().AppLoadDurIndex;
    if (isSnowOrRoof(duration) && member.record().durationOnOffer(duration) == duration)
        makeSnowOrRoof(member, duration);
}

void tellFormerType(Editing member, std::int16_t former) {
    const clsInput& record = member.record();
    // A change between snow and roof needs no notice here, as followOccupancy handles those rows.
    if (record.AppLoadDurIndex == former || (isSnowOrRoof(record.AppLoadDurIndex) && isSnowOrRoof(former)))
        return;
    // Both sides are compared by the type that the building code gives them, so rows stored under
    // different indexes can still match.
    const std::int16_t type = record.Loading.nameUnderCode(former);
    const bool anyHasIt = std::ranges::any_of(record.Loading.rows(), [&](const LoadRow& load) {
        return !load.ApplicationLoad && load.hasLiveLoad() &&
               record.Loading.nameUnderCode(load.LoadDurationIndex) == type;
    });
    if (!anyHasIt) return;
    const std::string name = platform::lower(LoadTypeName(type));
    member.services.host.ask("The " + name + " loads of this type stay " + name +
                                 " loads: choose another duration for those that are something else now.",
                             platform::boxExclamation);
}

}  // namespace selvara
