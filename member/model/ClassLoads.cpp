#include "ClassLoads.h"

#include <algorithm>

#include "platform/Numbers.h"

namespace selvara {
namespace {

// Calls it with each load as it is, as the class has it, and as it was entered, and with whether floors and
// roofs have it in common.
void forEachLoad(clsInput& member, const clsSystem& system, auto call) {
    const ApplicationClass own = system.AppClassInfo(member.AppClassID).value_or(ApplicationClass{});
    auto& [live, dead, partition, roaming, concentrated] = member.enteredLoads;
    call(member.AppLiveLoad, own.LiveLoad, live, true);
    call(member.AppDeadLoad, own.DeadLoad, dead, true);
    call(member.AppPartitionLoad, own.PartitionLoad, partition, false);
    call(member.AppRoamingLoad, own.RoamingLoad, roaming, true);
    call(member.AppSafeLoad, own.SafeLoad, concentrated, false);
}

float recalled(const clsInput& member, float own, const std::vector<EnteredLoad>& entered, bool inBothUses) {
    float load = own;
    for (const EnteredLoad& each : entered) {
        if (each.OnFloor == IsFloorUse(member))
            load = each.Typed || each.AppClassID == member.AppClassID ? each.Load : std::max(each.Load, own);
        else if (each.Typed && inBothUses)
            load = std::max(load, each.Load);
    }
    return load;
}

}  // namespace

void recallLoads(clsInput& member, const clsSystem& system) {
    forEachLoad(member, system, [&]<class Load>(Load& load, float own, const auto& entered, bool inBothUses) {
        load = static_cast<Load>(recalled(member, own, entered, inBothUses));
    });
}

void noteLoads(clsInput& member, const clsSystem& system, bool all) {
    const bool onFloor = IsFloorUse(member);
    forEachLoad(member, system, [&](float load, float own, auto& entered, bool inBothUses) {
        if (!all && !entered.empty() && load == recalled(member, own, entered, inBothUses)) return;
        std::erase_if(entered, [=](const EnteredLoad& each) { return each.OnFloor == onFloor; });
        entered.push_back({onFloor, member.AppClassID, load, load != own});
    });
}

bool moveClass(clsInput& member, const clsSystem& system, std::int32_t buildingCode) {
    const std::int32_t own = system.AppClassBuildingCode(member.AppClassID);
    if (system.BuildingCodeRegion(own) == system.BuildingCodeRegion(buildingCode)) return false;
    const std::int32_t counterpart = system.AppClassTranslate(member.AppClassID);
    const auto next = system.AppClassInfo(counterpart);
    if (!next) return false;

    noteLoads(member, system);
    member.AppClassID = counterpart;
    recallLoads(member, system);
    member.AppLoadDur = platform::toInt16(next->LoadDuration);
    member.AppTotalLoad = 0;
    return true;
}

bool moveClass(MemberValues& member, const clsSystem& system, std::int32_t buildingCode) {
    clsInput fresh;
    static_cast<MemberValues&>(fresh) = member;
    if (!moveClass(fresh, system, buildingCode)) return false;
    member = fresh;
    return true;
}

}  // namespace selvara
