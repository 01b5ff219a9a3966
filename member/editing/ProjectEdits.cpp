/*
 * Switches the building code of a document and stores the texts of its header. A switch first asks
 * whether the member's product may be lacking under the new code, then moves the document to it,
 * adapts the loads, and last tells the user which entered loads now count at another level. The
 * former code has to be read before all this, as the last step compares the two.
 */
#include "ProjectEdits.h"

#include <algorithm>

#include "Entries.h"
#include "LoadEdits.h"
#include "ProductChoices.h"
#include "member/products/clsSystem.h"
#include "member/services/BuildingCodes.h"
#include "platform/Texts.h"

namespace selvara {
namespace {

constexpr std::int32_t textProductNotAvailable = 2096;

// A member without a product, or with one that is not on offer even now, has nothing to lose.
bool offersProduct(Editing member, std::int32_t code) {
    const ProductChoices series = seriesChoices(member);
    if (series.Picked.empty() || member.record().Product.empty()) return true;
    // The kind is taken as the new code sees it, since the list depends on both.
    const std::vector<cItem> offered = productsOnOffer(member, kindOf(member.record(), code), code);
    return std::ranges::count(offered, series.Entries[series.Picked.front()]) > 0;
}

bool mayLackProduct(Services& services) {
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

// The entered values stay what they are, and mean more or less from now on.
void tellLevels(Editing member, const BuildingCode& former, const BuildingCode& chosen) {
    std::string told;
    // Loads that go to service level come first, then those that go to strength level, with one
    // sentence for each group. Snow and wind together give "Snow and wind loads", as only the
    // first name keeps its capital.
    for (const bool service : {true, false}) {
        std::vector<std::string> names;
        for (const LeveledLoad& load : leveledLoads)
            if (load.isService(chosen) == service && load.isService(former) != service &&
                member.document.carries(load.LoadType))
                names.push_back(names.empty() ? load.Name : platform::lower(load.Name));
        if (names.empty()) continue;
        told += platform::join(names, " and ") + " loads are entered under " + chosen.Name + " at " +
                (service ? "service" : "strength") + " level, and under " + former.Name + " at " +
                (service ? "strength" : "service") + " level. ";
    }
    if (!told.empty())
        member.services.host.ask(told + "Enter those of this project anew.", platform::boxExclamation);
}

std::string checked(platform::Text typed, int longest) {
    // Checked before the cut, so that a refusal depends on what was typed and not on what is left
    // of it.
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
    if (!offersProduct(member, code) && !mayLackProduct(member.services)) return;

    useBuildingCode(member, code);
    // After useBuildingCode(), so that the loads are held against the code that applies from now
    // on.
    raiseAppLoads(member);
    tellLevels(member, buildingCode(formerCode), buildingCode(code));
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
