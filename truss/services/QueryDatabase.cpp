/*
 * Turns the name of a query and its named parameters into a bound statement, and runs that on a
 * file which copies of the object share. For an installed file, reading first goes through
 * current(), which reads the file anew if its version has changed, and then looks for rows kept
 * under the same statement and bound values. Edits, runs and the reading that hands over columns
 * go past the kept rows.
 */
#include "QueryDatabase.h"

#include <algorithm>

#include "platform/Error.h"
#include "platform/Files.h"
#include "platform/Texts.h"

namespace trelvapi {

using namespace platform;

namespace {

std::vector<StoredQuery> readQueries(const Database& file) {
    std::vector<StoredQuery> stored;
    // A file without the table has no queries of its own, which is no error: its tables can still
    // be read.
    if (!file.read({"SELECT 1 FROM sqlite_schema WHERE name = 'StoredQuery'"}).any()) return stored;
    for (Rows rows = file.read({"SELECT * FROM StoredQuery"}); rows.any(); rows.next())
        stored.push_back({textOf(rows["Name"]), textOf(rows["Parameters"]), textOf(rows["Sql"])});
    return stored;
}

Sql allOf(Text table) {
    return {"SELECT * FROM " + sqlName(table) + " ORDER BY rowid"};
}

}  // namespace

// Of two queries whose names differ only in letter case, the later one replaces the earlier.
std::map<std::string, QueryDatabase::NamedQuery> QueryDatabase::byName(
    const std::vector<StoredQuery>& stored) {
    std::map<std::string, NamedQuery> queries;
    for (const auto& [name, parameters, sql] : stored) {
        queries[lower(name)] = {name, sql,
                                parameters.empty() ? std::vector<std::string>() : split(parameters, "|")};
    }
    return queries;
}

QueryDatabase::QueryDatabase(Database file, const std::vector<StoredQuery>& stored) {
    contents->database = std::move(file);
    contents->queries = byName(stored);
}

QueryDatabase QueryDatabase::open(const Path& path, Use use) {
    const Database file = Database::open(findFile(path), use);
    return {file, readQueries(file)};
}

QueryDatabase QueryDatabase::openInstalled(const Path& path) {
    QueryDatabase database;
    *database.contents = readInstalled(findFile(path));
    return database;
}

// The version comes first: what is written while we read then makes it an old one.
QueryDatabase::Contents QueryDatabase::readInstalled(const Path& path) {
    Contents read{.database = Database::open(path, {.readOnly = true}), .isInstalled = true};
    read.version = read.database.version();
    read.queries = byName(readQueries(read.database));
    return read;
}

// A new reading is assigned over the shared contents, so every copy of this object sees it, and a
// pointer to kept rows must not outlive the next call. No OneLook lives at that point, so its
// count is not lost.
QueryDatabase::Contents& QueryDatabase::current() const {
    if (!contents->isInstalled || contents->oneLooks > 0) return *contents;
    const std::optional<FileVersion> version = contents->database.version();
    // A missing version counts as a change. If opening the path throws, the assignment is not
    // reached, and the old contents stay for the next attempt.
    if (!version || version != contents->version) *contents = readInstalled(contents->database.path());
    return *contents;
}

Rows QueryDatabase::read(Text query, const QueryParameters& parameters) const {
    // This comes before statement(), as it may replace the queries among which the name is sought.
    Contents& now = current();
    const Sql sql = statement(query, parameters);
    if (const Rows* kept = now.keptRows(sql)) return kept->again();
    return now.keep(sql);
}

Rows QueryDatabase::edit(Text query, const QueryParameters& parameters) {
    return contents->database.edit(statement(query, parameters));
}

int QueryDatabase::run(Text query, const QueryParameters& parameters) {
    return contents->database.run(statement(query, parameters));
}

Rows QueryDatabase::readTable(Text table) const {
    Contents& now = current();
    const Sql sql = allOf(table);
    if (const Rows* kept = now.keptRows(sql)) return kept->again();
    try {
        return now.keep(sql);
    } catch (const Error&) {
        // The table is looked for only after a failure, to name it in the error if it is missing;
        // otherwise the first error goes on.
        requireTable(table);
        throw;
    }
}

void QueryDatabase::readTable(Text table, const std::vector<Text>& columns,
                              const std::function<void(const Values&)>& take) const {
    const Database& file = current().database;
    requireTable(table);
    file.read(allOf(table), columns, take);
}

void QueryDatabase::requireTable(Text table) const {
    if (!contents->database.hasTable(table)) refuse("table '" + std::string(table) + "'");
}

std::any& OneLook::workedOut() const {
    // Without a version no change could be noticed, so nothing worked out earlier may be used
    // again.
    if (!contents->version) contents->workedOut.reset();
    return contents->workedOut;
}

const Rows* QueryDatabase::Contents::keptRows(const Sql& sql) const {
    const auto results = rows.find(sql.text);
    if (results == rows.end()) return nullptr;
    // One statement may have several results: those for ?1 = 5 and ?1 = 9 are kept side by side.
    const auto found = std::ranges::find(results->second, sql.bound, &KeptResult::bound);
    return found == results->second.end() ? nullptr : &found->rows;
}

Rows QueryDatabase::Contents::keep(const Sql& sql) {
    const Rows read = database.read(sql);
    if (version) rows[sql.text].push_back({sql.bound, read});
    return read.again();
}

Sql QueryDatabase::statement(Text query, const QueryParameters& parameters) const {
    const auto found = contents->queries.find(lower(query));
    if (found == contents->queries.end()) refuse("query '" + std::string(query) + "'");
    const NamedQuery& named = found->second;

    Sql sql{named.sql};
    sql.bound.reserve(named.parameters.size());
    // The query's own list sets the order of binding, whatever order the caller used. If a name is
    // given twice, the first value counts.
    for (const std::string& name : named.parameters) {
        const auto given =
            std::ranges::find_if(parameters, [&](const auto& pair) { return sameText(pair.first, name); });
        if (given == parameters.end()) {
            throw Error(errSql, "The query '" + named.name + "' needs the parameter '" + name + "'.");
        }
        sql.bound.push_back(given->second);
    }
    return sql;
}

void QueryDatabase::refuse(const std::string& missing) const {
    throw Error(errSql, contents->database.path().filename().string() + " has no " + missing + ".");
}

}  // namespace trelvapi
