// The deliveries of a project, and the trusses of each.
#pragma once
#include <vector>

#include "MemberIndex.h"
#include "truss/services/TextDatabase.h"

namespace trelvapi {

// The numbers of the project's deliveries, in their order.
std::vector<std::string> releaseNumbers(const JobFile& job, platform::Text project);

// The description of a delivery. A delivery without one, and one that is not there, have a text that says so.
std::string ReleaseDescription(const TextDatabase& texts, const JobFile& job, const MemberKeys& release);
// Stores the description. Answers False for a delivery that is not there.
bool SaveReleaseDescription(JobFile& job, const MemberKeys& release, const std::string& description);

// The marks of an area's trusses, the oldest first; and that first one, or nothing.
std::vector<std::string> memberTypeIDs(const JobFile& job, const MemberKeys& area);
std::string FirstMemberTypeID(const JobFile& job, const MemberKeys& area);

}  // namespace trelvapi
