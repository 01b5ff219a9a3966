#include "QueryDatabase.h"

#include <algorithm>

#include "Error.h"
#include "Texts.h"

namespace trelvapi {

using namespace platform;

QueryDatabase::QueryDatabase(Database file, const std::vector<StoredQuery>& stored)
    : database(std::move(file)) {
    for (const StoredQuery& query : stored) queries[lower(query.Name)] = query;
}

QueryDatabase QueryDatabase::openInstalled(const Path& path, Use use) {
    Database file = Database::open(findFile(path), use);
    std::vector<StoredQuery> stored;
    if (file.hasTable("StoredQuery")) {
        for (Rows rows = file.read({"SELECT * FROM StoredQuery"}); rows.any(); rows.next()) {
            stored.push_back({textOf(rows["Name"]), textOf(rows["Parameters"]), textOf(rows["Sql"])});
        }
    }
    return {std::move(file), stored};
}

Rows QueryDatabase::read(Text query, const QueryParameters& parameters) const {
    return database.read(statement(query, parameters));
}

Rows QueryDatabase::edit(Text query, const QueryParameters& parameters) {
    return database.edit(statement(query, parameters));
}

int QueryDatabase::run(Text query, const QueryParameters& parameters) {
    return database.run(statement(query, parameters));
}

Rows QueryDatabase::readTable(Text table) const {
    if (!database.hasTable(table)) refuse("table '" + std::string(table) + "'");
    return database.read({"SELECT * FROM " + sqlName(table) + " ORDER BY rowid"});
}

Sql QueryDatabase::statement(Text query, const QueryParameters& parameters) const {
    const auto found = queries.find(lower(query));
    if (found == queries.end()) refuse("query '" + std::string(query) + "'");
    const StoredQuery& stored = found->second;

    Sql sql{stored.Sql};
    if (stored.Parameters.empty()) return sql;
    for (const std::string& name : split(stored.Parameters, "|")) {
        const auto given =
            std::ranges::find_if(parameters, [&](const auto& pair) { return sameText(pair.first, name); });
        if (given == parameters.end()) {
            throw Error(errSql, "The query '" + stored.Name + "' needs the parameter '" + name + "'.");
        }
        sql.bound.push_back(given->second);
    }
    return sql;
}

void QueryDatabase::refuse(const std::string& missing) const {
    throw Error(errSql, database.path().filename().string() + " has no " + missing + ".");
}

}  // namespace trelvapi
