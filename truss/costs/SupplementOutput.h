// The supplement of a design.
#pragma once
#include <string>

#include "JobIdentity.h"
#include "TextDatabase.h"

namespace trelvapi {

// Empty on purpose: no supplement is written, and the flag stays false. So a design's output counts as
// incomplete, and the job file keeps it with status 3 and without prices.
inline void WriteSupplementOutput(bool& /*success*/) {}

// The head of a report: the title with the version, and from column 62 the date of the design.
std::string SupplementHeaderLine(const TextDatabase& texts, const JobIdentity& identity,
                                 bool withoutTitle = false);

}  // namespace trelvapi
