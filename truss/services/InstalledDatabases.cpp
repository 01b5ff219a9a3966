/*
 * Opens installed databases on demand and keeps them by name, so later requests share one
 * connection.
 */
#include "InstalledDatabases.h"

#include "platform/Error.h"
#include "platform/Files.h"

namespace trelvapi {

InstalledDatabases::InstalledDatabases(const platform::Path& folder) : folder(folder) {}

const QueryDatabase& InstalledDatabases::operator[](platform::Text name) const {
    const auto known = files.find(name);
    if (known != files.end()) return known->second;
    // A failed opening stores nothing, so the next request tries again. References into the map
    // stay valid as others are added, but not beyond close().
    return files.emplace(name, QueryDatabase::openInstalled(platform::Path(folder) / name)).first->second;
}

std::list<OneLook> InstalledDatabases::oneLook() const {
    std::list<OneLook> looks;
    for (const auto& [name, file] : files) {
        try {
            looks.emplace_back(file);
        } catch (const platform::Error&) {
            // Whoever reads this file meets the same fault, and says what it means.
        }
    }
    return looks;
}

}  // namespace trelvapi
