/*
 * Carries the loads of a member between its class and the counterpart in the other country. A pair
 * of MemberValues, one for each country, is kept in inCountries: rememberLoads() brings it up to
 * date, and recallLoads() copies one side back. moveClass() changes the class between these two
 * calls, and that order decides which side is read. An empty cameToUse makes the next
 * rememberLoads() start again from the loads of the class.
 */
#include "ClassLoads.h"

#include <algorithm>

#include "platform/Numbers.h"

namespace selvara {
namespace {

// Calls it with the field of each load in the record and in its class.
void forEachLoad(auto call) {
    call(&MemberValues::AppLiveLoad, &ApplicationClass::LiveLoad);
    call(&MemberValues::AppDeadLoad, &ApplicationClass::DeadLoad);
    call(&MemberValues::AppPartitionLoad, &ApplicationClass::PartitionLoad);
    call(&MemberValues::AppRoamingLoad, &ApplicationClass::RoamingLoad);
    call(&MemberValues::AppSafeLoad, &ApplicationClass::SafeLoad);
}

// The answer is also the index into InBothCountries: 0 for a class without limit states, 1 for one
// with them.
bool isInCanada(const MemberValues& member, const clsSystem& system) {
    return isLimitStates(system.AppClassBuildingCode(member.AppClassID));
}

}  // namespace

void rememberLoads(clsInput& member, const clsSystem& system) {
    const std::int32_t counterpart = system.AppClassTranslate(member.AppClassID);
    const ApplicationClass own = system.AppClassInfo(member.AppClassID).value_or(ApplicationClass{}),
                           other = system.AppClassInfo(counterpart).value_or(ApplicationClass{});
    const bool here = isInCanada(member, system);
    InBothCountries both = {member, member};
    both[!here].AppClassID = counterpart;
    // Enters a load on both sides. With 15 as the class's own partition load and 21 in the
    // counterpart, a value of 15 becomes 21 there, but a typed 18 stays 18.
    const auto enter = [&](auto load, auto ofClass, float value) {
        both[here].*load = value;
        both[!here].*load = value == own.*ofClass ? std::max(value, other.*ofClass) : value;
    };

    // Without a history, the loads of the class count as the last known ones, so that a load
    // differing from them is recognised as typed.
    if (!member.cameToUse) {
        forEachLoad([&](auto load, auto ofClass) { enter(load, ofClass, own.*ofClass); });
        member.inCountries = member.cameToUse = std::make_shared<const InBothCountries>(both);
    }
    const InBothCountries& known = *member.inCountries;
    forEachLoad([&](auto load, auto ofClass) {
        enter(load, ofClass, member.*load);
        // An unchanged load gets back what was known on the other side. After a move from 15 to
        // 21, the way back finds 15; without this line the larger 21 would win again.
        if (member.*load == known[here].*load) both[!here].*load = known[!here].*load;
    });
    // The new pair replaces the old one only now, because known still refers to the old one during
    // the loop.
    member.inCountries = std::make_shared<const InBothCountries>(both);
}

void recallLoads(clsInput& member, const clsSystem& system) {
    const MemberValues& known = (*member.inCountries)[isInCanada(member, system)];
    forEachLoad([&](auto load, auto) { member.*load = known.*load; });
}

void forgetFormerLoads(clsInput& member) {
    member.cameToUse = nullptr;
}

bool moveClass(clsInput& member, const clsSystem& system, std::int32_t buildingCode) {
    const std::int32_t own = system.AppClassBuildingCode(member.AppClassID);
    if (system.BuildingCodeRegion(own) == system.BuildingCodeRegion(buildingCode)) return false;
    const std::int32_t counterpart = system.AppClassTranslate(member.AppClassID);
    const auto next = system.AppClassInfo(counterpart);
    // Without a counterpart the member stays as it is, its class and total included.
    if (!next) return false;

    // The loads must be remembered under the old class and recalled under the new one, since both
    // functions find their side through AppClassID.
    rememberLoads(member, system);
    member.AppClassID = counterpart;
    recallLoads(member, system);
    member.AppLoadDur = platform::toInt16(next->LoadDuration);
    member.AppTotalLoad = 0;
    return true;
}

bool moveClass(MemberValues& member, const clsSystem& system, std::int32_t buildingCode) {
    // A fresh input has no history, so the loads are compared with those of the class. Only the
    // MemberValues part is copied in and out, and a refused move leaves the caller's values
    // untouched.
    clsInput fresh;
    static_cast<MemberValues&>(fresh) = member;
    if (!moveClass(fresh, system, buildingCode)) return false;
    member = fresh;
    return true;
}

}  // namespace selvara
