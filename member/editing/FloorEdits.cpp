/*
 * Offers and stores the deflection ratios of a member and what its floor is made of. A ratio goes
 * to the design first, and what the design then answers goes to the input, so both hold the same
 * number. Materials go by a table with one row for each FloorPart, which gives the list, the code
 * in the record and the setter. Choices are built anew on each call, so an entry number counts
 * only for the list as it stands at that moment.
 */
#include "FloorEdits.h"

#include <algorithm>

#include "Entries.h"
#include "MemberKind.h"
#include "member/input/FloorMaterials.h"
#include "platform/Numbers.h"
#include "platform/Texts.h"

namespace selvara {
namespace {

constexpr int gluedEntry = 0, nailedEntry = 1;

std::vector<cItem> ratiosOnOffer(Editing member, RatioLoad load) {
    IDesign& design = member.design();
    return entriesOf(design.PickList(load == RatioLoad::live ? liveLoadRatioList : totalLoadRatioList));
}

// The record takes what the design makes of the ratio.
void useRatio(Editing member, RatioLoad load, float ratio) {
    clsInputData& input = member.input();
    IDesign& design = member.design();
    if (load == RatioLoad::live) {
        // For a floor, 240 comes back from the design as 360, and the input gets the 360.
        design.DeflectionCriteriaLL(ratio);
        input.DeflectionCriteriaLL(design.DeflectionCriteriaLL());
    } else {
        design.DeflectionCriteriaTL(ratio);
        input.DeflectionCriteriaTL(design.DeflectionCriteriaTL());
    }
}

const FloorMaterial& materialOf(FloorPart part) {
    return floorMaterials[static_cast<int>(part)];
}

}  // namespace

std::int16_t ratioOf(const MemberValues& record, RatioLoad load) {
    return load == RatioLoad::live ? record.LLDefl : record.TLDefl;
}

Choices ratioChoices(Editing member, RatioLoad load) {
    return chosenByText(ratiosOnOffer(member, load), std::to_string(ratioOf(member.record(), load)));
}

void enterRatio(Editing member, RatioLoad load, platform::Text typed, int least) {
    // Both checks run before anything is stored, so a refused text leaves the old ratio in place.
    checkNotTooLarge(typed);
    if (platform::trimmed(typed).empty()) beepAndRefuse(member, "Mandatory entry.");
    // 400 with a least of 480 gives 480. -1e9 with a least of 0 gives 0, which the design then
    // raises.
    useRatio(member, load, std::max(typedNumber(typed), static_cast<float>(least)));
}

void useListedRatio(Editing member, RatioLoad load, int entry) {
    const std::vector<cItem> ratios = ratiosOnOffer(member, load);
    if (ratios.empty()) return;
    // Entry 5 of a list of three takes the third ratio. The entry has to be 0 or more.
    const cItem& listed = entry < std::ssize(ratios) ? ratios[entry] : ratios.back();
    useRatio(member, load, static_cast<float>(listed.ItemData));
}

Choices materialChoices(Editing member, FloorPart part) {
    const FloorMaterial& material = materialOf(part);
    return chosenByCode(entriesOf(member.input().Vibration().PickList(material.Choices)),
                        member.record().*material.Code);
}

void chooseMaterial(Editing member, FloorPart part, int entry) {
    const cItem chosen = materialChoices(member, part).Entries.at(entry);
    (member.input().*materialOf(part).Choose)(static_cast<std::int16_t>(chosen.ItemData), chosen.Value);
}

void proposeMissingMaterials(Editing member) {
    if (!inputsOf(member).FloorMaterials) return;
    using enum FloorPart;
    for (const FloorPart part : {topping, sheathing, ceiling, blocking})
        if (materialChoices(member, part).Chosen < 0) chooseMaterial(member, part, 0);
}

Choices attachmentChoices(const MemberValues& record) {
    const std::vector<cItem> entries = {{"Glued and Nailed", -1}, {"Nailed", 0}};
    // The choice goes by place, so the order of the entries and the two constants have to change
    // together.
    return chosenAt(entries, record.Glued ? gluedEntry : nailedEntry);
}

void chooseAttachment(Editing member, int entry) {
    // Glue is one fact of the use type, so the others are read first and go back with it
    // unchanged.
    UseFacts use = useOf(member);
    use.Glued = entry == gluedEntry;
    member.input().TypeUse(typeUseOf(use));
}

void checkFloorRating(Editing member, bool checked) {
    member.input().CheckPerformance(checked);
}

}  // namespace selvara
