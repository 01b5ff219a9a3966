// A database of the engine, whose statements are called by name and take their parameters by name.
#pragma once
#include <any>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "platform/Database.h"

namespace trelvapi {

struct StoredQuery {
    std::string Name;
    std::string Parameters;  // their names with "|" between them, in the order of ?1, ?2, ...
    std::string Sql;
};

// The parameters of a query by name: {{"Enter Series ID", 1}, ...}, in any order. Those that a query does not
// ask for are passed over.
using QueryParameters = std::vector<std::pair<platform::Text, platform::Value>>;

// A copy of this object is the same open file, and the last one closes it, on every way out. Names count
// without regard to letter case, and every error names the file, query, table or parameter that is missing.
class QueryDatabase {
public:
    // A database that is not open, as is one that was moved away.
    QueryDatabase() = default;
    QueryDatabase(const QueryDatabase&) = default;
    QueryDatabase(QueryDatabase&& other) : QueryDatabase() { contents.swap(other.contents); }
    QueryDatabase& operator=(QueryDatabase other) {
        contents.swap(other.contents);
        return *this;
    }

    // Opens a file that comes from outside: its statements are the program's.
    QueryDatabase(platform::Database file, const std::vector<StoredQuery>& queries);

    // Opens a file with the statements of its own table StoredQuery.
    static QueryDatabase open(const platform::Path& path, platform::Use use);

    // Opens an installed file for reading, which may stay open for long: its rows stay in memory. When
    // anybody has written to it or put another file in its place, the next reading finds that.
    static QueryDatabase openInstalled(const platform::Path& path);

    bool isOpen() const { return contents->database.isOpen(); }
    void close() { contents = std::make_shared<Contents>(); }
    platform::Database& file() { return contents->database; }
    const platform::Database& file() const { return contents->database; }

    platform::Rows read(platform::Text query, const QueryParameters& parameters = {}) const;
    platform::Rows edit(platform::Text query, const QueryParameters& parameters = {});
    int run(platform::Text query, const QueryParameters& parameters = {});  // the number of changed rows

    // All rows of the table, in the order in which they were stored.
    platform::Rows readTable(platform::Text table) const;
    // Hands over these columns of each row, and keeps none in memory: for a large table that is read once.
    void readTable(platform::Text table, const std::vector<platform::Text>& columns,
                   const std::function<void(const platform::Values&)>& take) const;

private:
    friend class OneLook;
    struct NamedQuery {
        std::string name, sql;
        std::vector<std::string> parameters;
    };
    static std::map<std::string, NamedQuery> byName(const std::vector<StoredQuery>& stored);

    struct Contents {
        platform::Database database;
        std::map<std::string, NamedQuery> queries = {};  // by name in lower case

        // What was read of this version of an installed file. Without a version nothing can be kept.
        bool isInstalled = false;
        int oneLooks = 0;  // that live now
        std::optional<platform::FileVersion> version = {};
        struct KeptResult {
            platform::Values bound;
            platform::Rows rows;
        };
        std::map<std::string, std::vector<KeptResult>> rows = {};  // by statement
        std::any workedOut = {};

        const platform::Rows* keptRows(const platform::Sql& sql) const;
        platform::Rows keep(const platform::Sql& sql);
    };
    static Contents readInstalled(const platform::Path& path);

    Contents& current() const;
    platform::Sql statement(platform::Text query, const QueryParameters& parameters) const;
    void requireTable(platform::Text table) const;
    [[noreturn]] void refuse(const std::string& missing) const;

    std::shared_ptr<Contents> contents = std::make_shared<Contents>();
};

// Looks for changes of an installed file now, and no more for as long as this lives. It is for one truss,
// which reads the file a hundred times: the rows that it has read stay, and the next truss finds the change.
class OneLook {
public:
    explicit OneLook(const QueryDatabase& database) : contents(database.contents) {
        database.current();
        ++contents->oneLooks;
    }
    ~OneLook() { --contents->oneLooks; }
    OneLook(const OneLook&) = delete;

    // The place where the file's reader keeps what it has worked out of the rows, for the next truss. It is
    // empty again once the file has changed.
    std::any& workedOut() const;

private:
    std::shared_ptr<QueryDatabase::Contents> contents;
};

}  // namespace trelvapi
