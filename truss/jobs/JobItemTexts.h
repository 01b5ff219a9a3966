// The titles and messages of the jobs window, which depend on its level.
#pragma once
#include <optional>
#include <string>

#include "JobsRequest.h"
#include "truss/services/TextDatabase.h"

namespace trelvapi {

bool isKnown(JobLevel level);

TextId jobsTitle(const JobsRequest& request);

// Why the window cannot work at that level from this truss, if it cannot.
std::optional<TextId> missingForLevel(JobLevel level, const JobIdentity& current);

std::string alreadyExistsText(const TextDatabase& texts, const MemberKeys& item, JobLevel level);
std::string lastItemText(const TextDatabase& texts, const MemberKeys& item, JobLevel level);
std::string notCreatedText(const TextDatabase& texts, const MemberKeys& item, JobLevel level);
std::string notDeletedText(const TextDatabase& texts, const MemberKeys& item, JobLevel level);

}  // namespace trelvapi
