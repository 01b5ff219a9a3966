// The head of the reports on a design.
#pragma once
#include <string>

#include "truss/records/JobIdentity.h"
#include "truss/services/TextDatabase.h"

namespace trelvapi {

// The title with the version, and from column 62 the date of the design.
std::string SupplementHeaderLine(const TextDatabase& texts, const JobIdentity& identity,
                                 bool withoutTitle = false);

}  // namespace trelvapi
