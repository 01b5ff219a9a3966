// The load groups of a truss as a design run has read them from the job file.
#pragma once
#include "TrussLoadList.h"

namespace trelvapi {

struct GroupLoadClass {
    LoadClass ClassNumber = LoadClass::none;
    double ClassFactor = 0;  // its duration factor
    int ClassPercent = 0;    // the same, rounded

    bool operator==(const GroupLoadClass&) const = default;
};

struct GroupDurationRecord {
    Table<GroupLoadClass> Classes;  // those that the group holds, in the order in which they were met
    double DeadLoadFraction = 0;    // of the top chord's base loads

    bool operator==(const GroupDurationRecord&) const = default;
};

struct StoredLoadGroups {
    bool LoadGroupsRead = false;
    bool LoadGroupsChosen = false;  // the user has left groups out: a what-if design
    Table<TrussLoadGroup> Groups;   // the job file's, then the base group

    // By position in the load list
    Table<GroupDurationRecord> GroupDurationRecords;
    Table<ByLoadClass<bool>> GroupUpliftFlags;  // a live load of that class pulls upward

    bool operator==(const StoredLoadGroups&) const = default;
};

}  // namespace trelvapi
