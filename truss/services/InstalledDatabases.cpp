#include "InstalledDatabases.h"

namespace trelvapi {

const QueryDatabase& InstalledDatabases::operator[](platform::Text name) const {
    const auto known = files.find(name);
    if (known != files.end()) return known->second;
    return files.emplace(name, QueryDatabase::openInstalled(folder / name)).first->second;
}

}  // namespace trelvapi
