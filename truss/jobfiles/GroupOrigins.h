// Who made the load groups of a truss. Those that a client has saved are replaced by its next save; all that
// are not listed here are the user's.
#pragma once
#include <vector>

#include "JobFile.h"

namespace trelvapi {

enum class GroupOrigin { client = 1, unknown = 2 };

// The numbers of the truss's groups that have this origin.
std::vector<int> groupsOfOrigin(const JobFile& job, int member, GroupOrigin origin);

void markClientGroup(JobFile& job, int member, int group);
void makeGroupTheUsers(JobFile& job, int member, int group);  // from now on

// Lists the groups of an older file as of unknown origin: any of them may have come from a client.
void addGroupOrigins(platform::Database& file);

}  // namespace trelvapi
