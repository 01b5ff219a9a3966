// A database of the engine, whose statements are called by name and take their parameters by name.
#pragma once
#include <map>
#include <string>
#include <utility>
#include <vector>

#include "Database.h"

namespace trelvapi {

struct StoredQuery {
    std::string Name;
    std::string Parameters;  // their names with "|" between them, in the order of ?1, ?2, ...
    std::string Sql;
};

// {{"Enter Series ID", 1}, ...}, in any order. Those that a query does not ask for are passed over.
using QueryParameters = std::vector<std::pair<platform::Text, platform::Value>>;

// A value; the last copy closes the file, on every way out. Names count without regard to letter case, and
// every error names the file, query, table or parameter that is missing.
class QueryDatabase {
public:
    QueryDatabase() = default;  // not open

    // For a file that comes from outside: the statements are the program's.
    QueryDatabase(platform::Database file, const std::vector<StoredQuery>& queries);

    // For an installed file, with the statements of its own table StoredQuery.
    static QueryDatabase openInstalled(const platform::Path& path, platform::Use use = {.readOnly = true});

    bool isOpen() const { return database.isOpen(); }
    void close() { database.close(); }
    platform::Database& file() { return database; }
    const platform::Database& file() const { return database; }

    platform::Rows read(platform::Text query, const QueryParameters& parameters = {}) const;
    platform::Rows edit(platform::Text query, const QueryParameters& parameters = {});
    int run(platform::Text query, const QueryParameters& parameters = {});  // the number of changed rows

    // All rows, in the order they were stored.
    platform::Rows readTable(platform::Text table) const;

private:
    platform::Sql statement(platform::Text query, const QueryParameters& parameters) const;
    [[noreturn]] void refuse(const std::string& missing) const;

    platform::Database database;
    std::map<std::string, StoredQuery> queries;  // by name in lower case
};

}  // namespace trelvapi
