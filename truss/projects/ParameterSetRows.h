// A project's sets of design parameters as a list, and the trusses that depend on them.
#pragma once
#include <vector>

#include "truss/jobfiles/ProjectRows.h"

namespace trelvapi {

// The names of the project's sets, the oldest first.
std::vector<std::string> parameterSetNames(const JobFile& job, const std::string& project);

// Whether a truss uses the set, besides the truss of that index.
bool bDesignParameterAssigned(const JobFile& job, const ParameterSetKeys& set, int besides = 0);

// Stores the set in place of any other of that name, whose trusses then count as not designed.
void replaceParameterSet(Services& services, JobFile& job, const ParameterSetKeys& set,
                         const DesignParameterInput& parameters);

// Gives both copies of the set's trusses the other name, and answers how many use the set.
int RenameDesignParameter(JobFile& job, const ParameterSetKeys& set, const std::string& newName);

// Marks the trusses whose last design was made with the set as not designed.
void ResetMembersDesignedWithSet(JobFile& job, const std::string& setName);

// Deletes the input copies of the project's sets.
void DeleteDesignParameterSets(JobFile& job, const std::string& project);

// Whether the records differ from the project as it was last designed, or that cannot be read. An empty
// column counts as unchanged, and the factors of limit states design are not looked at.
bool bProjectDesignInfoChanged(const JobFile& job, const JobRecords& records);

}  // namespace trelvapi
