// The defaults database: what the engine starts from, and a user may change. Whoever needs it opens it, and
// lets it go again.
#pragma once
#include <optional>

#include "QueryDatabase.h"
#include "Services.h"

namespace trelvapi {

enum class DefaultsUse { read, store };  // storing keeps other programs out

// Reports a failure, and throws it too.
QueryDatabase OpenDefaultsDB(Services& services, DefaultsUse use = DefaultsUse::read);

// These fields of the query's first row; nothing when it has none.
std::optional<platform::Values> ReadQueryFields(Services& services, platform::Text query,
                                                const std::vector<platform::Text>& fields);

}  // namespace trelvapi
