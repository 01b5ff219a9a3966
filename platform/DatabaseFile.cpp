#include "DatabaseFile.h"

#include <fcntl.h>
#include <sqlite3.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <cmath>
#include <cstring>
#include <mutex>

#include "Dates.h"
#include "Error.h"
#include "Numbers.h"
#include "SQLiteOnServers.h"
#include "Texts.h"

namespace platform {
namespace {

constexpr int secondsToWait = 5;  // while another process writes
constexpr std::size_t statementsToKeep = 100;
constexpr std::int64_t nanosecondsPerSecond = 1'000'000'000;
constexpr int headerSize = 100;
constexpr std::size_t changeCount = 24;   // its place in the file's header
constexpr std::size_t writeVersion = 18;  // and that of how its changes are written
constexpr char withJournal = 1;

using FileKey = DatabaseFile::FileKey;

struct OpenFiles {
    std::mutex mutex;
    std::map<FileKey, std::weak_ptr<DatabaseFile>> files;
};

OpenFiles& openFiles() {
    static OpenFiles all;
    return all;
}

std::string named(const Path& path) {
    return "The file \"" + path.string() + "\"";
}

Error notADatabase(const Path& path) {
    return Error(errNotADatabase, named(path) + " is not a database, or is damaged.", "Database");
}

Error replaced(const Path& path) {
    return Error(errDatabaseReplaced,
                 named(path) + " was replaced, moved or deleted by another program since it was opened.",
                 "Database");
}

FileKey keyOf(const struct stat& status) {
    return {status.st_dev, status.st_ino};
}

std::int64_t timeOf(const struct stat& status) {
    return status.st_ctim.tv_sec * nanosecondsPerSecond + status.st_ctim.tv_nsec;
}

int openConnection(const Path& path, sqlite3*& connection) {
    static std::once_flag isSetUp;
    std::call_once(isSetUp, setUpSQLite);
    // A connection is of one thread, and so needs no lock.
    return sqlite3_open_v2(path.c_str(), &connection, SQLITE_OPEN_READWRITE | SQLITE_OPEN_NOMUTEX, nullptr);
}

}  // namespace

void DatabaseFile::create(const Path& path) {
    const int descriptor = ::open(path.c_str(), O_CREAT | O_EXCL | O_WRONLY | O_CLOEXEC, 0666);
    if (descriptor < 0 && errno == EEXIST)
        throw Error(errDatabaseExists, named(path) + " exists already.", "Database");
    if (descriptor < 0) throw Error(errPermissionDenied, named(path) + " could not be created.", "Database");
    ::close(descriptor);

    sqlite3* connection = nullptr;
    openConnection(path, connection);
    const int result = sqlite3_exec(connection, "VACUUM", nullptr, nullptr, nullptr);  // writes the header
    sqlite3_close(connection);
    if (result == SQLITE_OK) return;
    std::filesystem::remove(path);
    throw Error(errDisk, named(path) + " could not be written.", "Database");
}

std::shared_ptr<DatabaseFile> DatabaseFile::open(const Path& path, Use use) {
    struct stat status {};
    if (::stat(path.c_str(), &status) != 0)
        throw Error(errDatabaseNotFound, named(path) + " was not found.", "Database");
    if (!S_ISREG(status.st_mode)) throw notADatabase(path);
    const FileKey key = keyOf(status);
    const std::lock_guard guard(openFiles().mutex);
    std::weak_ptr<DatabaseFile>& known = openFiles().files[key];
    std::shared_ptr<DatabaseFile> file = known.lock();
    if (file && file->user != std::this_thread::get_id())
        throw Error(errDatabaseInUse, named(path) + " is in use by another thread.", "Database");
    if (file && file->shows(path)) {
        if (use.exclusive) file->lock.take(true);
    } else {
        file = std::make_shared<DatabaseFile>(path, key);
        file->lock.take(use.exclusive);
        file->connect();
        known = file;
    }
    file->exclusiveUses += use.exclusive;
    return file;
}

void DatabaseFile::endExclusiveUse() {
    if (--exclusiveUses == 0) lock.take(false);
}

bool DatabaseFile::isOpenAt(const Path& path) {
    const std::lock_guard guard(openFiles().mutex);
    return std::ranges::any_of(openFiles().files, [&](const auto& known) {
        const std::shared_ptr<DatabaseFile> file = known.second.lock();
        std::error_code gone;
        return file && std::filesystem::equivalent(file->path, path, gone);
    });
}

void DatabaseFile::connect() {
    // SQLite itself takes an empty file for a new database.
    const std::string header = lock.firstBytes(writeVersion + 1);
    if (!header.starts_with(Text("SQLite format 3\0", 16))) throw notADatabase(path);
    if (openConnection(path, connection) != SQLITE_OK) fail();
    sqlite3_busy_timeout(connection, secondsToWait * 1000);
    // A name in double quotes that doesn't exist is an error, not a text.
    sqlite3_db_config(connection, SQLITE_DBCONFIG_DQS_DML, 0, nullptr);
    sqlite3_db_config(connection, SQLITE_DBCONFIG_DQS_DDL, 0, nullptr);
    // Files travel between users, and their own statements would run as part of ours. TEMP ones still do.
    sqlite3_db_config(connection, SQLITE_DBCONFIG_ENABLE_TRIGGER, 0, nullptr);
    sqlite3_db_config(connection, SQLITE_DBCONFIG_ENABLE_VIEW, 0, nullptr);
    // A table may take the place of another that views name.
    sqlite3_db_config(connection, SQLITE_DBCONFIG_LEGACY_ALTER_TABLE, 1, nullptr);
    // A server may take a save, and refuse it only when the journal is to last. Then that is empty, and
    // SQLite undoes nothing of what it has changed in its pages. So it forgets them.
    sqlite3_rollback_hook(
        connection, [](void* undone) { sqlite3_db_release_memory(static_cast<sqlite3*>(undone)); },
        connection);
    // The data stay in this one file.
    if (header.back() != withJournal) Query(*this, {"PRAGMA journal_mode = delete"}).finish();
    // Nor does work on them fail because the folder for temporary files is full.
    Query(*this, {"PRAGMA temp_store = memory"}).finish();
    // What was saved outlasts a power cut. "Full" may bring the deleted journal back, and so undo the last
    // save. This also reads the definitions of all tables, and so fails on a damaged file.
    Query(*this, {"PRAGMA synchronous = extra"}).finish();
}

DatabaseFile::PreparedStatement::~PreparedStatement() {
    sqlite3_finalize(handle);
}

DatabaseFile::~DatabaseFile() {
    statements.clear();
    sqlite3_close(connection);
}

bool DatabaseFile::shows(const Path& file) const {
    if (inTransaction()) return true;
    const std::string now = FileLock(file).firstBytes(headerSize);
    // Opened anew once more: else this would read what the computer has kept of the other.
    const FileLock again(file);
    return lock.firstBytes(headerSize) == now;
}

bool DatabaseFile::canBeWritten() const {
    // SQLite opens a file for reading when it gets it no other way. To write, it needs a journal beside it.
    const Path folder = Path(sqlite3_db_filename(connection, "main")).parent_path();
    return sqlite3_db_readonly(connection, "main") == 0 && ::access(folder.c_str(), W_OK) == 0;
}

bool DatabaseFile::standsAt(const Path& name, struct stat& status) {
    const FileLock::Found found = FileLock::openAnew(name, status);
    if (found == FileLock::Found::driveIsSilent)
        throw Error(errDisk, named(name) + " cannot be reached: its drive does not answer.", "Database");
    if (found == FileLock::Found::no || keyOf(status) != key) return false;
    // Another program may have written a backup into this file. SQLite takes the pages that it keeps for
    // those of the backup when both have seen as many changes, and a save would mix the two.
    if (std::exchange(changedAt, timeOf(status)) != changedAt) sqlite3_db_release_memory(connection);
    return true;
}

std::optional<FileVersion> DatabaseFile::version(const Path& openedPath) {
    struct stat status {};
    if (inTransaction() || !standsAt(openedPath, status)) return {};

    const std::string header = lock.firstBytes(changeCount + sizeof FileVersion::changes);
    if (header.size() < changeCount + sizeof FileVersion::changes) return {};
    FileVersion version{timeOf(status)};
    std::memcpy(&version.changes, &header[changeCount], sizeof version.changes);
    return version;
}

void DatabaseFile::fail() const {
    const std::string file = named(path);
    const int result = sqlite3_errcode(connection);
    // SQLite takes what a drive that is gone cannot read for damage.
    const bool isGone = result == SQLITE_CORRUPT && lock.firstBytes(1).empty();
    switch (isGone ? SQLITE_IOERR : result) {
        case SQLITE_BUSY:
        case SQLITE_LOCKED:
            throw Error(errDatabaseInUse, file + " is in use by another program.", "Database");
        case SQLITE_NOTADB:
        case SQLITE_CORRUPT:
            throw notADatabase(path);
        case SQLITE_READONLY:
            if (sqlite3_extended_errcode(connection) == SQLITE_READONLY_DBMOVED) throw replaced(path);
            [[fallthrough]];
        case SQLITE_PERM:
        case SQLITE_CANTOPEN:
            throw Error(errPermissionDenied, file + " may not be written.", "Database");
        case SQLITE_FULL:
        case SQLITE_IOERR:
            throw Error(errDisk, file + " could not be read or written: the disk is full or fails.",
                        "Database");
        default:
            throw Error(errSql, file + " refused a statement: " + sqlite3_errmsg(connection) + ".",
                        "Database");
    }
}

// SQLite compares the numbers of the files alone. On a drive that was mounted anew, another one may have the
// same, and what is written into the old one is lost.
void DatabaseFile::requireItsPlace() {
    struct stat status {};
    const bool isThere = inTransaction() || standsAt(path, status);
    if (!isThere && status.st_ino != 0) throw replaced(path);
}

int DatabaseFile::run(const Sql& sql) {
    requireItsPlace();
    const int before = sqlite3_total_changes(connection);
    Query(*this, sql).finish();
    // The count stays as it was when a statement changes no rows at all, such as one that creates a table.
    return sqlite3_total_changes(connection) == before ? 0 : sqlite3_changes(connection);
}

std::int32_t DatabaseFile::lastKey() const {
    return toInt32(static_cast<double>(sqlite3_last_insert_rowid(connection)));
}

void DatabaseFile::together(const std::function<void()>& steps, bool writes) {
    requireItsPlace();
    const bool isPart = inTransaction();
    Query(*this, {isPart ? "SAVEPOINT part" : writes ? "BEGIN IMMEDIATE" : "BEGIN"}).finish();
    ++depth;
    try {
        steps();
        Query(*this, {isPart ? "RELEASE part" : "COMMIT"}).finish();
    } catch (...) {
        const char* undo = isPart ? "ROLLBACK TO part; RELEASE part" : "ROLLBACK";
        sqlite3_exec(connection, undo, nullptr, nullptr, nullptr);  // fails when SQLite has done so already
        --depth;
        throw;
    }
    --depth;
    if (!writes || isPart) return;
    // What was written is lost when another program has replaced or deleted the file meanwhile, but not when
    // its drive has gone since.
    struct stat status {};
    const FileLock::Found found = FileLock::openAnew(path, status);
    if (found == FileLock::Found::yes && keyOf(status) != key) throw replaced(path);
    if (found == FileLock::Found::no && !lock.firstBytes(1).empty()) throw replaced(path);
}

bool DatabaseFile::inTransaction() const {
    return !sqlite3_get_autocommit(connection);
}

void DatabaseFile::begin() {
    commit();
    requireItsPlace();
    Query(*this, {"BEGIN"}).finish();
    hasBegun = true;
}

void DatabaseFile::commit() {
    if (hasBegun) Query(*this, {"COMMIT"}).finish();
    hasBegun = false;
}

void DatabaseFile::rollBack() {
    if (hasBegun && inTransaction()) Query(*this, {"ROLLBACK"}).finish();
    hasBegun = false;
}

DatabaseFile::Statement DatabaseFile::prepare(Text text, Text& rest) const {
    sqlite3_stmt* statement = nullptr;
    const char* tail = nullptr;
    const int size = static_cast<int>(text.size());
    if (sqlite3_prepare_v3(connection, text.data(), size, 0, &statement, &tail) != SQLITE_OK) fail();
    rest = text.substr(tail - text.data());
    return statement ? std::make_shared<PreparedStatement>(statement) : nullptr;
}

DatabaseFile::Statement DatabaseFile::prepared(const std::string& text) {
    const auto known = statements.find(text);
    if (known != statements.end() && known->second.use_count() == 1) return known->second;

    Text rest;
    Statement statement = prepare(text, rest);
    while (!rest.empty()) {
        if (prepare(rest, rest)) throw Error(errSql, "One statement at a time: " + text, "Database");
    }
    if (!statement) throw Error(errSql, "No statement: " + text, "Database");
    if (statements.size() >= statementsToKeep) statements.clear();
    return statements[text] = statement;
}

Query::Query(DatabaseFile& file, const Sql& sql) : file(file), statement(file.prepared(sql.text)) {
    // After some errors SQLite ends a transaction by itself; what follows must not be written alone.
    if ((file.depth > 0 || file.hasBegun) && !file.inTransaction())
        throw Error(errSql, "The transaction was rolled back after an error.", "Database");
    if (sqlite3_bind_parameter_count(handle()) != static_cast<int>(sql.bound.size()))
        throw Error(errSql, "Wrong number of values for: " + sql.text, "Database");
    int place = 0;
    for (const Value& value : sql.bound) bind(++place, value);
}

Query::Query(DatabaseFile& file, Text& script) : file(file), statement(file.prepare(script, script)) {}

Query::~Query() {
    sqlite3_reset(handle());
    if (statement) sqlite3_clear_bindings(handle());
}

void Query::bind(int place, const Value& value) {
    sqlite3_stmt* const to = handle();
    const auto bindText = [&](const std::string& text) {
        return sqlite3_bind_text(to, place, text.data(), static_cast<int>(text.size()), SQLITE_TRANSIENT);
    };
    int result = SQLITE_OK;
    if (isNull(value)) {
        result = sqlite3_bind_null(to, place);
    } else if (const auto* flag = std::get_if<bool>(&value)) {
        result = sqlite3_bind_int(to, place, *flag ? -1 : 0);
    } else if (const auto* whole = std::get_if<std::int32_t>(&value)) {
        result = sqlite3_bind_int(to, place, *whole);
    } else if (const auto* number = std::get_if<double>(&value)) {
        if (std::isnan(*number)) throw Error(errOverflow, "Not a number.", "Database");  // would become Null
        result = sqlite3_bind_double(to, place, *number);
    } else if (const auto* date = std::get_if<Date>(&value)) {
        result = bindText(format(*date, "yyyy-mm-dd hh:nn:ss"));
    } else {
        result = bindText(std::get<std::string>(value));
    }
    if (result != SQLITE_OK) file.fail();
}

bool Query::next() {
    if (!statement) return false;
    const int result = sqlite3_step(handle());
    if (result == SQLITE_ROW) return true;
    if (result != SQLITE_DONE) file.fail();
    return false;
}

int Query::columns() const {
    return sqlite3_column_count(handle());
}

std::string Query::name(int column) const {
    return sqlite3_column_name(handle(), column);
}

Query::Origin Query::origin(int column) const {
    const char* table = sqlite3_column_table_name(handle(), column);
    if (!table) return {};
    const char* declared = sqlite3_column_decltype(handle(), column);
    Origin origin{table, sqlite3_column_origin_name(handle(), column), declared ? declared : ""};
    if (!sameText(origin.declaration, "INTEGER")) return origin;  // it is no counter, which takes long to ask
    int counts = 0;
    sqlite3_table_column_metadata(file.connection, nullptr, table, origin.column.c_str(), nullptr, nullptr,
                                  nullptr, nullptr, &counts);
    origin.isCounter = counts != 0;
    return origin;
}

Value Query::operator[](int column) const {
    switch (sqlite3_column_type(handle(), column)) {
        case SQLITE_NULL:
            return Null{};
        case SQLITE_INTEGER: {
            const sqlite3_int64 number = sqlite3_column_int64(handle(), column);
            const auto small = static_cast<std::int32_t>(number);
            return small == number ? Value(small) : Value(static_cast<double>(number));
        }
        case SQLITE_FLOAT:
            return sqlite3_column_double(handle(), column);
        default: {
            const auto* bytes = static_cast<const char*>(sqlite3_column_blob(handle(), column));
            return bytes ? std::string(bytes, sqlite3_column_bytes(handle(), column)) : std::string();
        }
    }
}

std::vector<std::shared_ptr<const ResultColumns>>& Query::keptColumns() {
    // SQLite does so by itself, with the first next() after a change of any table's definition.
    const int timesPreparedAnew = sqlite3_stmt_status(handle(), SQLITE_STMTSTATUS_REPREPARE, 0);
    if (statement->timesPreparedAnew != timesPreparedAnew) statement->columns.clear();
    statement->timesPreparedAnew = timesPreparedAnew;
    return statement->columns;
}

std::string sqlName(Text name) {
    return "\"" + replaceAll(name, "\"", "\"\"") + "\"";
}

}  // namespace platform
