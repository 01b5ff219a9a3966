// The installed databases that the engine reads again and again.
#pragma once
#include <list>
#include <map>

#include "QueryDatabase.h"

namespace trelvapi {

// Each database is opened when it is first asked for, and stays open.
class InstalledDatabases {
public:
    explicit InstalledDatabases(const platform::Path& folder);

    const QueryDatabase& operator[](platform::Text name) const;
    std::list<OneLook> oneLook() const;  // at each that is open
    void close() { files.clear(); }

private:
    std::string folder;
    mutable std::map<std::string, QueryDatabase, std::less<>> files;
};

}  // namespace trelvapi
