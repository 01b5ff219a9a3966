// The defaults database: what the engine starts from, and a user may change. Whoever needs it opens it, and
// lets it go again.
#pragma once
#include <optional>

#include "QueryDatabase.h"
#include "Services.h"

namespace trelvapi {

enum class DefaultsUse { read, store };  // storing keeps other programs out

// The user's own file, or the installed one. A user who can have no file has stored nothing, and reads the
// installed one.
platform::Path DefaultsPath(const Services& services, DefaultsUse use = DefaultsUse::read);

// Throws an error whose description is the message for the user.
QueryDatabase OpenDefaultsDB(const Services& services, DefaultsUse use = DefaultsUse::read);

// Reads these fields of the query's first row; nothing when it has none.
std::optional<platform::Values> ReadQueryFields(const Services& services, platform::Text query,
                                                const std::vector<platform::Text>& fields);

}  // namespace trelvapi
