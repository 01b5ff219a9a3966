// Tells whether installed files have changed since the engine read them.
#pragma once
#include <filesystem>
#include <map>

#include "platform/Files.h"
#include "platform/Host.h"

namespace trelvapi {

// When the files were written, and their sizes.
using InstalledState = std::map<platform::Path, std::pair<std::filesystem::file_time_type, std::uintmax_t>>;

// Of the engine's data, the unit costs and, where it is given, the program.
InstalledState installedState(const platform::Host& host, const platform::Path& program = {});

}  // namespace trelvapi
