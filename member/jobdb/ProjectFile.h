// A project file as a whole: its check and upgrade, and the conversion of files of the old format.
#pragma once
#include <string>
#include <unordered_map>
#include <vector>

#include "member/products/clsProperties.h"
#include "platform/Database.h"
#include "platform/Files.h"
#include "platform/Host.h"

namespace selvara {

enum class ProjectFileState {
    unknownCode = -4,  // a building code that only a newer program knows
    newerVersion = -3,
    needsRepair = -2,  // no database, a damaged one, or one that could not be upgraded or had no version
    current = -1,
    oldFormat = 0,  // or a database of another kind
    upgraded = 1,
};

// Brings an older file up to date, wholly or not at all. A new file, just copied from the template, takes the
// building code for new projects. An error means that the file could not be opened. Who goes on with it takes
// it opened: then nothing is read twice.
ProjectFileState UpgradeProjectDatabase(const platform::Path& file, const clsProperties& properties,
                                        bool isNew = false, platform::Database* opened = nullptr);

// The rows that belong to no member or project and that nobody would see, a line for each kind.
std::vector<std::string> strayRows(const platform::Database& file);

// Each member has a number under its SpanID that changes with any of its rows.
using MemberFingerprints = std::unordered_map<std::int32_t, std::size_t>;
MemberFingerprints memberFingerprints(const platform::Database& file);

// Makes a current file, "Job.qzd", from a file of the old format, "Job.mdb". Tells the user how it went, and
// answers the path of the new file, or an empty one.
platform::Path ConvertOldProject(platform::Host& host, const platform::Path& templateFile,
                                 const platform::Path& oldFile);

}  // namespace selvara
