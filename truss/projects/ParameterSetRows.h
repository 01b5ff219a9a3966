// A project's sets of design parameters as a list, and the trusses that depend on them.
#pragma once
#include <vector>

#include "truss/jobfiles/ProjectRows.h"

namespace trelvapi {

// The oldest first.
std::vector<std::string> parameterSetNames(const JobFile& job, const std::string& project);

// A truss uses it, besides the one of that index.
bool bDesignParameterAssigned(const JobFile& job, const ParameterSetKeys& set, int besides = 0);

// In place of any set of that name, whose trusses then count as not designed.
void replaceParameterSet(Services& services, JobFile& job, const ParameterSetKeys& set,
                         const DesignParameterInput& parameters);

// Gives both copies of the set's trusses the other name, and answers how many use the set.
int RenameDesignParameter(JobFile& job, const ParameterSetKeys& set, const std::string& newName);

// Those whose last design was made with the set count as not designed.
void ResetMembersDesignedWithSet(JobFile& job, const std::string& setName);

// Their input copies.
void DeleteDesignParameterSets(JobFile& job, const std::string& project);

// The records differ from the project as it was last designed, or that cannot be read. An empty column counts
// as unchanged, and the factors of limit states design are not looked at.
bool bProjectDesignInfoChanged(const JobFile& job, const JobRecords& records);

}  // namespace trelvapi
