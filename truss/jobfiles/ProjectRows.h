// What the trusses of a job file share: the project's row, and its sets of design parameters.
// A failure throws, and leaves the file and the records as they were.
#pragma once
#include <string>

#include "MemberIndex.h"
#include "truss/records/JobRecords.h"
#include "truss/services/Services.h"

namespace trelvapi {

// From the records `identity`, `project` and `durations`.
void SaveProjectInfo(JobFile& job, const JobRecords& records, Copy copy);

// Into the same three, from the input copy. False without a row, and when it has no name or no location.
bool ReadProjectInfo(Services& services, const JobFile& job, const std::string& projectNumber,
                     JobRecords& records);

std::string durationColumn(DesignMethod method, LoadClass load);  // of that row

inline constexpr char defaultParameterSet[] = "DEFAULTS";  // every project has it

struct ParameterSetKeys {
    std::string ProjectNumber;
    std::string DesignParameterID;
};

// The set of the truss in work.
ParameterSetKeys parameterSetOf(const JobRecords& records);

// Saving the input copy runs CheckParameterChange.
void SaveDesignParameters(Services& services, JobFile& job, const ParameterSetKeys& set,
                          const DesignParameterInput& parameters, Copy copy);

// From the input copy. False, and nothing is changed, when there is no such set.
bool ReadDesignParameters(const JobFile& job, const ParameterSetKeys& set, DesignParameterInput& parameters);

// An input row with the file's default values, in place of both copies of a set of that name. No name means
// the default set.
void NewDesignParameterSet(JobFile& job, ParameterSetKeys set);
void DeleteDesignParameterSet(JobFile& job, const ParameterSetKeys& set, Copy copy);

// In the truss's input copy alone.
void SetMemberDesignParameter(JobFile& job, const MemberKeys& member, const std::string& setName);

// When the set now differs from what was designed, its trusses count as not designed. False, and reported,
// when it has a designed copy alone.
bool CheckParameterChange(Services& services, JobFile& job, const ParameterSetKeys& set);

enum class Members { ofSet, ofProject };

// Takes back the status of those that are designed and not yet submitted. In quick design it does nothing,
// and answers False.
bool ResetStatusForParameterChange(const Services& services, JobFile& job, const ParameterSetKeys& set,
                                   Members members);

}  // namespace trelvapi
