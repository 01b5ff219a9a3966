// The load groups of a truss: read from the job file once for a run, and laid on each layout.
#pragma once
#include <optional>
#include <vector>

#include "LoadContext.h"
#include "truss/records/StoredLoadGroups.h"

namespace trelvapi {

struct JobFile;

struct GroupReading {
    std::optional<std::vector<int>> chosen{};  // the numbers of the groups that the user wants; else all
    bool unscaled = false;                     // loads that were given per area or length stay so
};

// Reads the groups. The engine's error names one that is empty, too large, or has a load that could not be
// placed.
StoredLoadGroups ReadLoadGroups(Services& services, const JobFile& file, const JobRecords& job,
                                const GroupReading& reading = {});

// The stored groups with their loads measured along the chords of this layout, then the extra load checks.
TrussLoadList BuildTrussLoadList(const LoadContext& context, const StoredLoadGroups& stored);

// Appends the group that the check for a concentrated load anywhere counts under, and answers its position.
int AddSafeLoadGroup(const LoadContext& context, TrussLoadList& list);

bool holdsClass(const TrussLoadGroup& group, LoadClass loadClass);

}  // namespace trelvapi
