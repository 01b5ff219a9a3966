// The folder that is proposed for job files.
#pragma once
#include <optional>

#include "truss/services/Services.h"

namespace trelvapi {

std::optional<platform::Path> ReadDefaultPath(const Services& services);  // nothing while none is stored
bool StoreDefaultPath(const Services& services, const platform::Path& folder);  // False when that fails

}  // namespace trelvapi
