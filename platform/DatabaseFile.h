// An open SQLite file, shared by everything that one process has open on it, and the statements run on it.
#pragma once
#include <sys/types.h>

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <thread>

#include "Database.h"
#include "FileLock.h"

struct sqlite3;
struct sqlite3_stmt;

namespace platform {

class ResultColumns;

class DatabaseFile {
public:
    static void create(const Path& path);  // Error 3204 when the file exists
    // The process's one connection to the file, which belongs to the thread that opened it first. Errors
    // 3024, 3045, 3343, 3356.
    static std::shared_ptr<DatabaseFile> open(const Path& path, Use use);
    void endExclusiveUse();  // once for each exclusive opening
    // Whether this process has opened a file by a path that leads to the same one today.
    static bool isOpenAt(const Path& path);

    using FileKey = std::pair<dev_t, ino_t>;  // the same for every path that leads to the file
    DatabaseFile(const Path& path, FileKey key) : path(path), key(key), lock(path) {}
    ~DatabaseFile();
    DatabaseFile(const DatabaseFile&) = delete;
    DatabaseFile& operator=(const DatabaseFile&) = delete;

    int run(const Sql& sql);  // the number of rows it changed
    std::int32_t lastKey() const;
    void together(const std::function<void()>& steps, bool writes = true);
    void begin();
    void commit();
    void rollBack();

    bool canBeWritten() const;
    std::optional<FileVersion> version(const Path& openedPath);

    [[noreturn]] void fail() const;  // throws the connection's last error

private:
    friend class Query;
    struct PreparedStatement {
        explicit PreparedStatement(sqlite3_stmt* handle) : handle(handle) {}
        ~PreparedStatement();
        PreparedStatement(const PreparedStatement&) = delete;

        sqlite3_stmt* const handle;
        std::vector<std::shared_ptr<const ResultColumns>> columns;  // of its result, as they were asked for
        int timesPreparedAnew = 0;                                  // by then
    };
    using Statement = std::shared_ptr<PreparedStatement>;

    void connect();
    // False when its drive was gone: then it is dead, or stands on a former file of the same numbers.
    bool shows(const Path& file) const;
    bool standsAt(const Path& name, struct stat& status);  // of any file that is there
    void requireItsPlace();
    bool inTransaction() const;
    Statement prepare(Text text, Text& rest) const;  // empty when only blanks or comments are left
    Statement prepared(const std::string& text);

    const std::thread::id user = std::this_thread::get_id();
    Path path;
    FileKey key;
    FileLock lock;  // closed last: closing any descriptor of the file drops the locks that SQLite holds on it
    int exclusiveUses = 0;
    sqlite3* connection = nullptr;
    std::int64_t changedAt = 0;  // when SQLite began to keep pages of the file
    bool hasBegun = false;
    int depth = 0;                                // of calls of together()
    std::map<std::string, Statement> statements;  // kept for their next use
};

// One run of a statement.
class Query {
public:
    Query(DatabaseFile& file, const Sql& sql);
    // The first statement of a script; the rest of the text stays in `script`.
    Query(DatabaseFile& file, Text& script);
    ~Query();
    Query(const Query&) = delete;
    Query& operator=(const Query&) = delete;

    bool next();  // on to the next row; false when there is none
    void finish() {
        while (next()) {
        }
    }

    // Where a column of the result comes from; all empty for an expression.
    struct Origin {
        std::string table, column, declaration;
        bool isCounter = false;
    };
    // These hold from the first next() on: a table may have changed since the statement ran last.
    int columns() const;
    std::string name(int column) const;
    Origin origin(int column) const;
    Value operator[](int column) const;  // as it is stored

    // What is kept with the statement; empty when a table has changed since.
    std::vector<std::shared_ptr<const ResultColumns>>& keptColumns();

private:
    sqlite3_stmt* handle() const { return statement ? statement->handle : nullptr; }
    void bind(int place, const Value& value);

    DatabaseFile& file;
    DatabaseFile::Statement statement;
};

}  // namespace platform
