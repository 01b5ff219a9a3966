// Statements that a database file keeps under a name, and the builders that fill them with column values.
#include <algorithm>

#include "cJetODBC.h"
#include "platform/Error.h"
#include "platform/Texts.h"

namespace selvara {

using platform::Sql;
using platform::Text;
using platform::Value;
using platform::Values;

std::string cJetODBC::dbSQL(Text query) {
    if (database.hasTable("StoredQuery")) {
        const platform::Rows rows =
            database.read({"SELECT Sql FROM StoredQuery WHERE Name = ?", {std::string(query)}});
        if (rows.any()) return platform::textOf(rows[0]);
    }
    // A file without the table and a table without the name end in the same error.
    throw platform::Error(platform::errNoSuchColumn,
                          "There is no stored query \"" + std::string(query) + "\".", "cJetODBC.dbSQL");
}

void cJetODBC::dbSQL(Text query, Text sql) {
    // Called only for its error: an UPDATE that matches no row would otherwise pass without a
    // word.
    dbSQL(query);
    database.run(
        {"UPDATE OR ABORT StoredQuery SET Sql = ? WHERE Name = ?", {std::string(sql), std::string(query)}});
}

int cJetODBC::dbQueryCount() {
    return database.hasTable("StoredQuery") ? database.table("StoredQuery").count() : 0;
}

void cJetODBC::dbCreateQuery(Text query, Text sql) {
    database.together([&] {
        database.run(
            {"CREATE TABLE IF NOT EXISTS StoredQuery "
             "(Name TEXT(64) COLLATE NOCASE PRIMARY KEY, Sql TEXT)"});
        // Names compare without regard to case, so adding "loads" after "Loads" breaks the primary
        // key and raises an error instead of replacing the statement.
        database.run({"INSERT OR ABORT INTO StoredQuery (Name, Sql) VALUES (?, ?)",
                      {std::string(query), std::string(sql)}});
    });
}

void cJetODBC::dbDeleteQuery(Text query) {
    // A file in which no query was ever created lacks the table, and then there is nothing to
    // delete.
    if (database.hasTable("StoredQuery"))
        database.run({"DELETE FROM StoredQuery WHERE Name = ?", {std::string(query)}});
}

int cJetODBC::dbParameterCount(Text query) {
    const std::string sql = dbSQL(query);
    // Placeholders are numbered from 0, so the first number that is not found equals the count.
    // For "A = ? AND B = '?'" number 0 is found and number 1 is not, as quoted marks do not count:
    // the result is 1.
    int count = 0;
    while (placeholder(sql, count) != Text::npos) ++count;
    return count;
}

void cJetODBC::dbQueryParameters(Text query, int parameter, const Value& value) {
    if (parameter < 0 || parameter >= dbParameterCount(query))
        throw platform::Error(platform::errIndex, "The stored query has no such parameter.",
                              "cJetODBC.dbQueryParameters");
    // The key is in lower case because the table finds names in either case; storedQuery must
    // build it the same way.
    parameters[platform::lower(query)][parameter] = value;
}

Sql cJetODBC::storedQuery(Text query) {
    Sql sql{dbSQL(query)};
    // Only the values are handed on, not their numbers. They also stay set after a run, so a later
    // run of the same query uses them again unless they are replaced.
    for (const auto& [number, value] : parameters[platform::lower(query)]) sql.bound.push_back(value);
    return sql;  // running it is an error when one was not set
}

platform::Rows cJetODBC::dbQuery(Text query) {
    // Opened for editing, since dbInsertItem adds its row through this result; dbList only reads.
    return database.edit(storedQuery(query));
}

platform::Grid cJetODBC::dbList(Text query) {
    return dbListSQL(storedQuery(query));
}

int cJetODBC::dbExecute(Text query) {
    return database.run(storedQuery(query));
}

// Brings each value to the type of its column, in place, so that the list can be written
// afterwards. At an unknown name it throws, and the values before that one are already converted.
void cJetODBC::dbCheckQuery(const platform::Rows& rows, ColumnValues& columns, bool addColumn) {
    for (auto& [name, value] : columns) {
        const auto column = std::ranges::find_if(
            rows.columns(), [&](const platform::Column& one) { return platform::sameText(one.name, name); });
        if (column == rows.columns().end())
            throw platform::Error(platform::errNoSuchColumn, "There is no column \"" + name + "\".",
                                  "cJetODBC.dbCheckQuery");
        value = dbCNull(value, column->type);
    }
    // Appended after the loop, because an entry that has no name yet would fail the check.
    if (addColumn) columns.emplace_back();
}

// The first "?" of a stored statement stands for the whole column list, not for a value. With the
// entries "A = ?" and "B = ?", "UPDATE T SET ? WHERE ID = ?" becomes "UPDATE T SET A = ?, B = ?
// WHERE ID = ?". This must happen before other marks are filled, as it looks for mark 0.
void cJetODBC::writeColumns(Sql& sql, const std::vector<std::string>& columns) {
    const std::size_t place = placeholder(sql.text, 0);
    if (place == Text::npos)
        throw platform::Error(platform::errSql, "The stored query has no \"?\" for its columns.", "cJetODBC");
    sql.text.replace(place, 1, platform::join(columns, ", "));
}

int cJetODBC::dbUpdateItem(std::int32_t lock, bool lastTransaction, Text query, const ColumnValues& columns,
                           const std::optional<Value>& tableID, const std::optional<Value>& rowID) {
    std::vector<std::string> assignments;
    Sql sql{dbSQL(query)};
    for (const auto& [name, value] : columns) {
        assignments.push_back(platform::sqlName(name) + " = ?");
        sql.bound.push_back(value);
    }
    writeColumns(sql, assignments);
    // Values bind by position: columns first, then the table's ID, the row's ID and the lock. The
    // stored statement needs its marks in this order, with none for an ID that is left out and a
    // last one for the lock.
    if (tableID) sql.bound.push_back(*tableID);
    if (rowID) sql.bound.push_back(*rowID);
    sql.bound.push_back(lock);
    const int changed = database.run(sql);
    // Ends the transaction that dbLockItem began and makes all changes since then permanent
    // together. Changes that are not committed are lost when dbUnlockItem rolls back.
    if (lastTransaction) database.commit();
    return changed;
}

Value cJetODBC::dbInsertItem(std::int32_t lock, bool lastTransaction, Text query, const ColumnValues& columns,
                             Text primaryKey, const std::optional<Value>& tableID,
                             const std::optional<Value>& rowID) {
    Value key;
    // Without a primary key the stored query is an INSERT that is completed here, and no key is
    // returned. With one it is a query whose result can be edited; the row is added there, and the
    // two IDs are not used.
    if (primaryKey.empty()) {
        std::vector<std::string> names;
        Values values;
        for (const auto& [name, value] : columns) {
            names.push_back(platform::sqlName(name));
            values.push_back(value);
        }
        Sql sql{dbSQL(query)};
        writeColumns(sql, names);
        // The mark for the names is gone and nothing is bound yet, so the next mark is the one for
        // the values: "(?) VALUES (?)" with two columns ends as "(A, B) VALUES (?, ?)".
        sql = QueryParm(sql, values);
        if (tableID) sql.bound.push_back(*tableID);
        if (rowID) sql.bound.push_back(*rowID);
        database.run(sql);
    } else if (database.read({"SELECT KEY_ID FROM SYSTEM_LOCK_KEYS WHERE KEY_ID = ?", {lock}}).any()) {
        // Reached only while the lock's key row exists. Another program's dbLockItem may have
        // deleted it as expired; then nothing is added and the key keeps its initial value.
        platform::Rows rows = dbQuery(query);
        rows.add();
        for (const auto& [name, value] : columns) rows.set(name, value);
        rows.update();
        // The key is read back from the stored row, so the position has to move there after the
        // update.
        rows.go(rows.added());
        key = rows[primaryKey];
    }
    if (lastTransaction) database.commit();
    return key;
}

}  // namespace selvara
