// What the trusses of a job file share: the project's row, and its sets of design parameters.
// A failure throws, and leaves the file and the records as they were.
#pragma once
#include <string>

#include "MemberIndex.h"
#include "truss/records/JobRecords.h"
#include "truss/services/Services.h"

namespace trelvapi {

// Stores the project from the records `identity`, `project` and `durations`.
void SaveProjectInfo(JobFile& job, const JobRecords& records, Copy copy);

// Reads the project's input copy into the same three records. Answers False without a row, and when the
// project has no name or no location.
bool ReadProjectInfo(Services& services, const JobFile& job, const std::string& projectNumber,
                     JobRecords& records);

std::string durationColumn(DesignMethod method, LoadClass load);  // of that row

inline constexpr char defaultParameterSet[] = "DEFAULTS";  // every project has it

struct ParameterSetKeys {
    std::string ProjectNumber;
    std::string DesignParameterID;
};

// The keys of the parameter set that the truss in work has.
ParameterSetKeys parameterSetOf(const JobRecords& records);

// Stores the set. Saving the input copy runs CheckParameterChange.
void SaveDesignParameters(Services& services, JobFile& job, const ParameterSetKeys& set,
                          const DesignParameterInput& parameters, Copy copy);

// Reads the input copy of a set. Answers False, and changes nothing, when there is no such set.
bool ReadDesignParameters(const JobFile& job, const ParameterSetKeys& set, DesignParameterInput& parameters);

// Adds an input row with the file's default values, in place of both copies of a set of that name. No name
// means the default set.
void NewDesignParameterSet(JobFile& job, ParameterSetKeys set);
void DeleteDesignParameterSet(JobFile& job, const ParameterSetKeys& set, Copy copy);

// Names the truss's set in its input copy alone.
void SetMemberDesignParameter(JobFile& job, const MemberKeys& member, const std::string& setName);

// Compares the set with what was designed: when they differ, its trusses count as not designed. Answers
// False, and reports it, when the set has a designed copy alone.
bool CheckParameterChange(Services& services, JobFile& job, const ParameterSetKeys& set);

enum class Members { ofSet, ofProject };

// Takes back the status of the set's trusses that are designed and not yet submitted. In quick design it does
// nothing, and answers False.
bool ResetStatusForParameterChange(const Services& services, JobFile& job, const ParameterSetKeys& set,
                                   Members members);

}  // namespace trelvapi
