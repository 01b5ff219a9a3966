#include "ProjectEdits.h"

#include <algorithm>

#include "Entries.h"
#include "KindEdits.h"
#include "LoadDurations.h"
#include "LoadEdits.h"
#include "ProductChoices.h"
#include "ProductEdits.h"
#include "member/products/clsSystem.h"
#include "member/services/BuildingCodes.h"
#include "platform/Texts.h"

namespace selvara {
namespace {

constexpr std::int32_t textProductNotAvailable = 2096;

// A member without a product, or with one that is not on offer even now, has nothing to lose.
bool keepsProduct(Editing member, std::int32_t code) {
    const ProductChoices series = seriesChoices(member);
    if (series.Picked.empty() || member.record().Product.empty()) return true;
    const std::vector<cItem> offered = productsOnOffer(member, kindOf(member.record(), code), code);
    return std::ranges::count(offered, series.Entries[series.Picked.front()]) > 0;
}

bool mayReplaceProduct(Services& services) {
    return services.host.ask(services.texts[textProductNotAvailable],
                             platform::boxYesNo | platform::boxCritical) == platform::answerYes;
}

// The code comes with a new design. That is told what its lists depend on; applyInput() tells it the rest.
void useBuildingCode(Editing member, std::int32_t code) {
    member.document.BuildingCode(code);
    member.document.DesignMethod(code);
    IDesign& design = member.design();
    design.TypeUse(MemberUse(member));
    design.Category(member.record().Series);
}

// Only the loads that were 0 become those of the new class.
void moveOccupancy(Editing member, std::int32_t formerClass) {
    const MemberValues before = member.record();
    const Choices classes = chosenByCode(occupancyChoices(member).Entries,
                                         member.document.System().AppClassTranslate(formerClass));
    if (classes.Entries.empty()) return;
    UseAppClass(member, classes.Entries[std::max(classes.Chosen, 0)].ItemData);

    MemberValues& record = member.record();
    for (const auto load : {&MemberValues::AppLiveLoad, &MemberValues::AppDeadLoad,
                            &MemberValues::AppPartitionLoad, &MemberValues::AppRoamingLoad})
        if (before.*load != 0) record.*load = before.*load;
    if (before.AppSafeLoad != 0) record.AppSafeLoad = before.AppSafeLoad;
}

// The entered values stay what they are, and mean more or less from now on.
void tellLevelOfSnow(Editing member, const BuildingCode& former, const BuildingCode& chosen) {
    if (former.ServiceSnow == chosen.ServiceSnow || !member.document.carriesSnow()) return;
    const auto levelOf = [](const BuildingCode& code) {
        return std::string(code.Name) + (code.ServiceSnow == 1 ? " at service level" : " at strength level");
    };
    member.services.host.ask("Snow loads are entered under " + levelOf(chosen) + ", and under " +
                                 levelOf(former) + ". Enter those of this project anew.",
                             platform::boxExclamation);
}

std::string checked(platform::Text typed, int longest) {
    checkNotTooLarge(typed);
    return platform::cut(typed, longest);
}

}  // namespace

Choices buildingCodeChoices(Editing member) {
    return chosenByCode(entriesOf(member.design().PickList(buildingCodeList)), CurrentDesignMethod(member));
}

void chooseBuildingCode(Editing member, std::int32_t code) {
    const std::int32_t formerCode = CurrentDesignMethod(member);
    if (code == formerCode) return;
    const bool productStays = keepsProduct(member, code);
    if (!productStays && !mayReplaceProduct(member.services)) return;

    const clsSystem& system = member.document.System();
    const bool otherCountry = system.BuildingCodeRegion(code) != system.BuildingCodeRegion(formerCode);
    const Choices occupancy = occupancyChoices(member);
    const Kind formerKind = kindOf(member);
    useBuildingCode(member, code);

    if (otherCountry && occupancy.Chosen >= 0)
        moveOccupancy(member, occupancy.Entries[occupancy.Chosen].ItemData);
    keepDurationsOnOffer(member);
    if (formerKind == Kind::residentialJoist && isLimitStates(code))
        chooseKind(member, Kind::joist);
    else if (!productStays)
        pickSeries(member, {0});
    tellLevelOfSnow(member, buildingCode(formerCode), buildingCode(code));
}

// ---- Texts

void enterDesigner(Editing member, platform::Text typed) {
    member.input().ProjectDesigner(checked(typed, longestDesigner));
}

void enterLocation(Editing member, platform::Text typed) {
    member.input().ProjectLocation(checked(typed, longestLocation));
}

void enterComments(Editing member, platform::Text typed) {
    member.input().AppDesc(checked(typed, longestComments));
}

}  // namespace selvara
