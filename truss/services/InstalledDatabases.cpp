#include "InstalledDatabases.h"

#include "platform/Files.h"

namespace trelvapi {

InstalledDatabases::InstalledDatabases(const platform::Path& folder) : folder(folder) {}

const QueryDatabase& InstalledDatabases::operator[](platform::Text name) const {
    const auto known = files.find(name);
    if (known != files.end()) return known->second;
    return files.emplace(name, QueryDatabase::openInstalled(platform::Path(folder) / name)).first->second;
}

std::list<OneLook> InstalledDatabases::oneLook() const {
    std::list<OneLook> looks;
    for (const auto& [name, file] : files) looks.emplace_back(file);
    return looks;
}

}  // namespace trelvapi
