// The installed databases that the engine reads again and again.
#pragma once
#include <map>

#include "QueryDatabase.h"

namespace trelvapi {

// Each database is opened when it is first asked for, and stays open.
class InstalledDatabases {
public:
    explicit InstalledDatabases(const platform::Path& folder);

    const QueryDatabase& operator[](platform::Text name) const;
    void close() { files.clear(); }

private:
    std::string folder;
    mutable std::map<std::string, QueryDatabase, std::less<>> files;
};

}  // namespace trelvapi
