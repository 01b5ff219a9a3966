// The load groups of a truss as a design run has read them from the job file.
#pragma once
#include "TrussLoadList.h"

namespace trelvapi {

struct StoredLoadGroups {
    bool LoadGroupsChosen = false;  // the user was asked which groups to design: a what-if design
    Table<TrussLoadGroup> Groups;   // the job file's, then the base group

    bool operator==(const StoredLoadGroups&) const = default;
};

}  // namespace trelvapi
