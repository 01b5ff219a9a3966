// From loads on members to loads on nodes.
#pragma once
#include <vector>

#include "MemberLoadTables.h"
#include "truss/records/TrussModel.h"

namespace trelvapi {

// What a fixed end exerts on a loaded member, in the member's axes.
struct EndAction {
    double Moment = 0;  // counter-clockwise
    double Axial = 0;
    double Transverse = 0;
};

struct LoadedMember {
    int member;
    ByEnd<EndAction> actions;  // End::left is the member's start
};

// The loaded members of a case, in their order. A member is hinged at the ridge.
std::vector<LoadedMember> fixedEndActions(const TrussModel& model, std::span<const MemberLoad> loads);

// What a freedom takes of the loads on a member, in the axes of the truss.
struct FreedomLoad {
    int freedom;
    double load;
};
std::array<FreedomLoad, 6> loadsOnNodes(const TrussModel& model, const LoadedMember& loaded);

}  // namespace trelvapi
