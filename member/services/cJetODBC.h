// The access layer to one database file: statements filled value by value, record sets, stored queries, and
// record locks.
#pragma once
#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "platform/Database.h"
#include "platform/Host.h"

namespace selvara {

class cJetODBC {
public:
    explicit cJetODBC(platform::Host& host) : host(host) {}
    ~cJetODBC() { dbDisconnect(); }
    cJetODBC(const cJetODBC&) = delete;
    cJetODBC& operator=(const cJetODBC&) = delete;

    // Without a path this opens "Default.mdb" among the program's data files; without a user, the one who is
    // logged on takes the locks.
    void dbConnect();
    void dbConnect(const platform::Path& file, platform::Use use = {}, platform::Text user = {});
    void dbDisconnect();
    platform::Database& dbConnection() { return database; }
    const platform::Database& dbConnection() const { return database; }

    // Binds a value to the next "?" of the statement. The result is an empty statement, which is not run,
    // when the value is Null, when no "?" is left, and when an empty value drops it.
    enum ParmType { ownType, numberType, dateType, textType };
    enum EmptyValue { keepEmpty, emptyIsNull, emptyDropsStatement };  // "~NULL" is an empty text, 0 no number
    static platform::Sql QueryParm(platform::Sql query, const platform::Value& value, ParmType type = ownType,
                                   EmptyValue whenEmpty = keepEmpty);
    // Binds all values to the next "?", for "IN (?)".
    static platform::Sql QueryParm(platform::Sql query, const platform::Values& list);

    platform::Rows dbQuerySQL(const platform::Sql& sql, bool readOnly);  // for clients
    platform::Grid dbListSQL(const platform::Sql& sql);                  // all rows
    int dbExecuteSQL(const platform::Sql& sql);  // for clients: the number of rows affected
    // The first value of the first row; Null when there is none, and when the statement fails.
    platform::Value dbQueryItem(const platform::Sql& sql);

    // The answer has all rows, and the column names in one more row at the end; it is empty when the set
    // stands past its last row. With a type code it has the loads of that type on the span of the current
    // row.
    platform::Grid dbGetRows(platform::Rows& rows, platform::Text loadType = {});

    // The value as a column of that type stores it.
    static platform::Value dbCNull(const platform::Value& value, platform::ColumnType type);

    // Stored queries: statements that the file keeps under a name. Parameters count from 0.
    // Clients create, delete, count and run them; this program only fills in those that are there.
    std::string dbSQL(platform::Text query);  // Error 3265 when there is no such query
    void dbSQL(platform::Text query, platform::Text sql);
    int dbQueryCount();
    int dbParameterCount(platform::Text query);
    void dbQueryParameters(platform::Text query, int parameter, const platform::Value& value);
    void dbCreateQuery(platform::Text query, platform::Text sql);
    void dbDeleteQuery(platform::Text query);  // no error when there is none
    platform::Rows dbQuery(platform::Text query);
    platform::Grid dbList(platform::Text query);
    int dbExecute(platform::Text query);

    // Column names with their values, for the three functions below.
    using ColumnValues = std::vector<std::pair<std::string, platform::Value>>;
    // Converts the values to the types of the columns. With the flag an empty column is added.
    void dbCheckQuery(const platform::Rows& rows, ColumnValues& columns, bool addColumn = false);
    // Runs a stored "UPDATE ... SET ? WHERE ...", whose further "?" take the two ids, where given, and the
    // lock. The last transaction under a lock keeps all that was changed under it.
    int dbUpdateItem(std::int32_t lock, bool lastTransaction, platform::Text query,
                     const ColumnValues& columns, const std::optional<platform::Value>& tableID = {},
                     const std::optional<platform::Value>& rowID = {});
    // Runs a stored "INSERT INTO ... (?) VALUES (?)", whose further "?" take the two ids, where given. With
    // the name of an automatic key the stored query selects the table's rows instead: the row is added while
    // the lock exists, and the answer is its key, else Null.
    platform::Value dbInsertItem(std::int32_t lock, bool lastTransaction, platform::Text query,
                                 const ColumnValues& columns, platform::Text primaryKey = {},
                                 const std::optional<platform::Value>& tableID = {},
                                 const std::optional<platform::Value>& rowID = {});

    // Locks items until dbUnlockItem, which also undoes what was changed meanwhile, unless a builder's last
    // transaction kept it. Answers the lock's key, or 0 when this connection holds one already.
    struct LockedItem {
        platform::Value ID;
        std::string Tables;  // all that hold it: "Project|Span"
    };
    std::int32_t dbLockItem(const std::vector<LockedItem>& items);
    void dbUnlockItem(std::int32_t key);

private:
    // The place of a "?" that awaits a value, by its number; npos when there are fewer. One in quotes is
    // text.
    static std::size_t placeholder(platform::Text sql, std::size_t number);
    // Writes them in the place of the first "?".
    static void writeColumns(platform::Sql& sql, const std::vector<std::string>& columns);
    platform::Sql storedQuery(platform::Text query);

    platform::Host& host;
    platform::Database database;
    std::map<std::string, std::map<int, platform::Value>> parameters;  // of stored queries
    int lockMinutes = 0;
    std::string lockName;
    std::string markerFile;
    std::int32_t heldKey = 0, lockRequests = 0;
};

}  // namespace selvara
