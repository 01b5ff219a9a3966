/*
 * Enters, limits and carries over the loads that an occupancy brings to a member. The table
 * appLoadRules ties each AppLoad to its field, setter, class value and limits, and the functions
 * reach those loads through it. UseAppClass writes a class with its loads, and chooseOccupancy
 * then puts back typed values on which the new class is silent. changeUse exchanges the loads of
 * floor and roof through three sets in the record: inCountries for the present values, cameToUse
 * for those that the use began with, and leftOtherUse for those of the use that was left.
 */
#include "LoadEdits.h"

#include <algorithm>
#include <cmath>

#include "Entries.h"
#include "LoadDurations.h"
#include "MemberKind.h"
#include "member/model/ClassLoads.h"
#include "member/services/modTools.h"
#include "platform/Numbers.h"
#include "platform/Texts.h"

namespace selvara {
namespace {

using platform::plain;
using platform::Text;

// DefaultAppClass falls back on these when the member's present class is not on offer.
constexpr std::int32_t floorClass = 19, roofClass = 22, snowRoofClass = 27;

// Unit follows the limit in the message, and AdjustedUnit ends its second line. They differ for
// the roaming load, which reads "cannot exceed 1000 lb." and then "to maximum." Least is not the
// last word for live load: MinimumAppLoad asks more of a truss.
struct AppLoadRule {
    float MemberValues::*Stored;
    void (clsInputData::*Set)(float);
    float ApplicationClass::*OfClass;
    float Least, Most;
    const char *Name, *Unit, *AdjustedUnit;
};
// The rules stand in the order of AppLoad.
// clang-format off
constexpr AppLoadRule appLoadRules[] = {
    {&MemberValues::AppLiveLoad, &clsInputData::AppLiveLoad, &ApplicationClass::LiveLoad,
     10, 9999, "Application live load", " psf.", " psf."},
    {&MemberValues::AppDeadLoad, &clsInputData::AppDeadLoad, &ApplicationClass::DeadLoad,
     12, 9999, "Application dead load", " psf.", " psf."},
    {&MemberValues::AppPartitionLoad, &clsInputData::AppPartitionLoad, &ApplicationClass::PartitionLoad,
     0, 9999, "Partition load", " psf.", " psf."},
    {&MemberValues::AppRoamingLoad, &clsInputData::AppRoamingLoad, &ApplicationClass::RoamingLoad,
     0, 1000, "Roaming load", " lb.", "."},
};
// clang-format on
constexpr AppLoad appLoads[] = {AppLoad::live, AppLoad::dead, AppLoad::partition, AppLoad::roaming};

const AppLoadRule& ruleOf(AppLoad load) {
    return appLoadRules[static_cast<int>(load)];
}

void setAtLeastMinimum(Editing member, AppLoad load, float value) {
    (member.input().*ruleOf(load).Set)(std::max(value, MinimumAppLoad(member, load)));
}

float loadOf(const ApplicationClass& occupancy, AppLoad load) {
    return platform::roundEven(occupancy.*ruleOf(load).OfClass, 1);
}

// The least dead load holds down a lighter roof. Dead load lies along the slope, uplift on the horizontal.
std::string upliftAdvice(Editing member, AppLoad load, float typed, float allowed) {
    const bool isRoof = load == AppLoad::dead && !IsFloorUse(member.record());
    // There is nothing to advise for a floor, for another load than dead load, for an entry of 0
    // or less, or where the value was lowered to the maximum.
    if (!isRoof || typed <= 0 || typed > allowed) return "";
    // The factor turns load along the slope into load on the horizontal. At a slope of 12 it is
    // about 1.414, so 8 psf raised to 12 leaves 4 psf missing and the advice is 5.7 psf.
    const double missing = (allowed - typed) * std::hypot(1, member.record().Slope / platform::inchesPerFoot);
    return "\nIf wind lifts this roof, enter " + plain(platform::roundEven(missing, 1)) + " psf more uplift.";
}

void tellAdjustment(Editing member, AppLoad load, float typed, float allowed) {
    const AppLoadRule& rule = ruleOf(load);
    const bool raised = allowed > typed;
    member.services.host.ask(std::string(rule.Name) + (raised ? " cannot be less than " : " cannot exceed ") +
                                 plain(allowed) + rule.Unit + "\nAdjusting " + platform::lower(rule.Name) +
                                 (raised ? " to minimum" : " to maximum") + rule.AdjustedUnit +
                                 upliftAdvice(member, load, typed, allowed),
                             platform::boxExclamation);
}

std::vector<cItem> classesOnOffer(Editing member) {
    return entriesOf(
        member.design().PickList(applicationClassList, {.BuildingCode = CurrentDesignMethod(member)}));
}

// The class or its counterpart in the other country; 0 when neither is among these.
std::int32_t offeredClass(Editing member, const std::vector<cItem>& classes, std::int32_t classID) {
    // The class itself is tried first, so its counterpart is used only where the list lacks the
    // class.
    for (const std::int32_t id : {classID, member.document.System().AppClassTranslate(classID)})
        if (std::ranges::find(classes, id, &cItem::ItemData) != classes.end()) return id;
    return 0;
}

// A load that was typed since the member came to its use, else 0. The least one of a truss nobody has typed.
float typedInUse(Editing member, AppLoad load) {
    const clsInput& record = member.record();
    float MemberValues::*const stored = ruleOf(load).Stored;
    // Both sets are lifted to the present minimum before they are compared. A floor truss whose 30
    // psf was raised to 40 thus counts as it came, and the result is 0.
    const float least = MinimumAppLoad(member, load);
    const bool isAsItCame =
        std::ranges::equal(*record.inCountries, *record.cameToUse, {}, stored,
                           [=](const MemberValues& each) { return std::max(each.*stored, least); });
    return isAsItCame ? 0 : record.*stored;
}

std::vector<cItem> concentratedLoads(Editing member) {
    return entriesOf(member.design().PickList(concentratedLoadList));
}

}  // namespace

Choices occupancyChoices(Editing member) {
    const std::vector<cItem> classes = classesOnOffer(member);
    return chosenByCode(classes, offeredClass(member, classes, member.record().AppClassID));
}

std::int32_t DefaultAppClass(Editing member) {
    const std::vector<cItem> classes = classesOnOffer(member);
    const UseFacts use = useOf(member);
    const std::int32_t usual = use.Floor ? floorClass : use.Snow ? snowRoofClass : roofClass;
    // The present class goes first, which lets changeUse steer the result by setting AppClassID
    // beforehand. An offered class of 0 means none, and the last resort is the first entry of the
    // list, or 0 for an empty list.
    for (const std::int32_t wanted : {member.record().AppClassID, usual})
        if (const std::int32_t offered = offeredClass(member, classes, wanted)) return offered;
    return classes.empty() ? 0 : classes.front().ItemData;
}

void UseAppClass(Editing member, std::int32_t classID) {
    const clsSystem& system = member.document.System();
    const std::optional<ApplicationClass> chosen = system.AppClassInfo(classID, CurrentDesignMethod(member));
    // A class that is unknown under the present design method leaves the member as it is.
    if (!chosen) return;

    clsInputData& input = member.input();
    input.AppClassID(classID);
    input.TypeUse(MemberUse(member));
    input.AppClass(system.AppClassDesc(classID));
    input.Residential(chosen->Residential);
    forgetFormerLoads(member.record());

    // The class value is a proposal and is lifted to the minimum: a class with 10 psf of dead load
    // gives 12.
    for (const AppLoad load : appLoads) setAtLeastMinimum(member, load, loadOf(*chosen, load));
    input.AppSafeLoad(platform::toInt16(chosen->SafeLoad));
    input.AppLoadDurationIndex(chosen->LoadDurationIndex);
    input.AppLoadDuration(chosen->LoadDuration);
}

void chooseOccupancy(Editing member, std::int32_t classID) {
    const auto loadsOf = [&](std::int32_t id) {
        return member.document.System()
            .AppClassInfo(id, CurrentDesignMethod(member))
            .value_or(ApplicationClass{});
    };
    // A copy, because UseAppClass overwrites the loads that are compared below.
    const MemberValues before = member.record();
    // silent is a class with default values, the measure for whether a class says anything about a
    // load.
    const ApplicationClass former = loadsOf(before.AppClassID), chosen = loadsOf(classID), silent;
    UseAppClass(member, classID);

    const auto keepTyped = [&](auto MemberValues::*load, float ApplicationClass::*own) {
        // A load counts as typed where it differs from the former class. A partition load of 20
        // typed over the former 15 stays if the chosen class has none of its own, and gives way if
        // it has one.
        const bool wasTyped = before.*load != former.*own, hasItsOwn = chosen.*own != silent.*own;
        if (wasTyped && !hasItsOwn) member.record().*load = before.*load;
    };
    for (const AppLoadRule& rule : appLoadRules) keepTyped(rule.Stored, rule.OfClass);
    keepTyped(&MemberValues::AppSafeLoad, &ApplicationClass::SafeLoad);
    // The snow and roof rows follow first, as tellFormerType passes over them.
    followOccupancy(member);
    tellFormerType(member, before.AppLoadDurIndex);
}

// Who returns to a use finds what he left there. A live or dead load that he has typed meanwhile goes along
// where it is larger.
void changeUse(Editing member, bool floor) {
    clsInput& record = member.record();
    // With the same use there are no loads to exchange, so the remembered sets stay untouched.
    if (IsFloorUse(record) == floor) return useFor(member, floor);
    const clsSystem& system = member.document.System();
    // Brings inCountries up to date. typedInUse compares that set, and it becomes leftOtherUse
    // below.
    rememberLoads(record, system);
    // Read before useFor and UseAppClass replace the loads. Each is 0 if nothing was typed, so it
    // cannot win in the maximum below.
    const float typedLive = typedInUse(member, AppLoad::live), typedDead = typedInUse(member, AppLoad::dead);
    const std::int16_t formerType = record.AppLoadDurIndex;
    const auto left = record.inCountries, returning = record.leftOtherUse;

    // DefaultAppClass tries the record's class first, so this brings back the occupancy that the
    // use was left with.
    if (returning) record.AppClassID = returning->front().AppClassID;
    useFor(member, floor);
    UseAppClass(member, DefaultAppClass(member));
    rememberLoads(record, system);
    // On a first visit there is nothing to return to, so the loads just set by UseAppClass are the
    // start.
    InBothCountries next = returning ? *returning : *record.inCountries;
    for (MemberValues& each : next) {
        // The largest wins: what was left here, what was typed in the other use, and the minimum.
        // A floor with 100 psf typed gives the roof 100 in place of its 20, while a floor at its
        // usual 40 counts as 0 and the roof stays at 20.
        each.AppLiveLoad = std::max({each.AppLiveLoad, typedLive, MinimumAppLoad(member, AppLoad::live)});
        each.AppDeadLoad = std::max(each.AppDeadLoad, typedDead);
    }
    // Loads carried along become part of cameToUse as well. They do not count as typed on the way
    // back, unless they are changed here.
    record.inCountries = record.cameToUse = std::make_shared<const InBothCountries>(next);
    record.leftOtherUse = left;
    recallLoads(record, system);
    tellFormerType(member, formerType);
}

float appLoadOf(const MemberValues& record, AppLoad load) {
    return record.*ruleOf(load).Stored;
}

float MinimumAppLoad(Editing member, AppLoad load) {
    // Any load but the live load of a truss takes its minimum from the table. For that one it
    // depends on the use, so it must be asked again after a change of kind or use.
    if (load != AppLoad::live || !IsLatticaSelected(member.record())) return ruleOf(load).Least;
    constexpr float onFloorTruss = 40, onSnowRoofTruss = 20, onRoofTruss = 12;
    const UseFacts use = useOf(member);
    return use.Floor ? onFloorTruss : use.Snow ? onSnowRoofTruss : onRoofTruss;
}

void enterAppLoad(Editing member, AppLoad load, Text typed) {
    const AppLoadRule& rule = ruleOf(load);
    const float value = typedNumber(typed);
    // A value on a limit passes without a message. A live load of 10000 becomes 9999, and the
    // designer is told.
    const float allowed = std::clamp(value, MinimumAppLoad(member, load), rule.Most);
    if (allowed != value) tellAdjustment(member, load, value, allowed);
    (member.input().*rule.Set)(allowed);
}

void raiseAppLoads(Editing member) {
    // Read before the loads are set, so that it tells whether something was entered earlier and
    // not what this function does.
    const bool wasEntered = member.input().HasChanged();
    for (const AppLoad load : appLoads) setAtLeastMinimum(member, load, appLoadOf(member.record(), load));
    if (!wasEntered) member.input().LoadDBInputSaveChanges();
}

void dropApplicationRows(Editing member) {
    member.input().AppendAppLoads(0, 0, 0, 0, 0, Dead);
}

Choices concentratedLoadChoices(Editing member) {
    return chosenByText(concentratedLoads(member), plain(member.record().AppSafeLoad));
}

void enterConcentratedLoad(Editing member, Text typed) {
    // Comes before the text is read as a number, so an entry that is too large is dealt with
    // first.
    checkNotTooLarge(typed);
    const float pounds = typedNumber(typed);
    const bool isWhole = std::trunc(pounds) == pounds;
    // The list gives just the upper limit. A whole number between its entries is accepted, whereas
    // 300.5 and -1 are refused.
    if (!isWhole || pounds < 0 ||
        pounds > platform::leadingNumber(ListMaxValue(textsOf(concentratedLoads(member)))))
        beepAndRefuse(member, "Invalid concentrated load.");
    // No further check follows, so the conversion to 16 bits relies on the limit above.
    member.input().AppSafeLoad(platform::toInt16(pounds));
}

}  // namespace selvara
