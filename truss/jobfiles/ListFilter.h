// The entries of a list table that a window is to offer.
#pragma once
#include <vector>

#include "platform/Database.h"

namespace trelvapi {

// Selects the entries whose field holds one of the values. A value below 0 is left out; without the first
// one, every entry is offered.
platform::Sql BuildListFilterSql(platform::Text table, platform::Text field, const std::vector<int>& values);

}  // namespace trelvapi
