// Opening databases and running statements on them.
#include "Database.h"

#include <algorithm>

#include "DatabaseFile.h"
#include "Error.h"
#include "FileLock.h"
#include "Rows.h"

namespace platform {
namespace {

// Multiplying between columns makes their order count, so two values that change places give
// another hash. As the factor is odd, the multiplication itself maps no two hashes to the same
// one.
constexpr std::size_t hashMultiplier = 0x100000001B3;

// Whole numbers take the overload for double, so 5 and 5.0 hash alike.
struct ToHash {
    std::size_t operator()(Null) const { return hashMultiplier; }
    std::size_t operator()(Date date) const { return (*this)(date.days); }
    std::size_t operator()(double number) const { return std::hash<double>()(number); }
    std::size_t operator()(const std::string& text) const { return std::hash<std::string>()(text); }
};

}  // namespace

// One opening of a file, shared by the copies of its Database.
struct Database::Connection {
    Connection(const Path& path, Use use) : path(path), use(use), file(DatabaseFile::open(path, use)) {}
    // Exclusive use is given up here and not left to the file, which other openings in this
    // process may keep open. Nothing may leave a destructor, hence the catch.
    ~Connection() {
        try {
            if (use.exclusive) file->endExclusiveUse();
        } catch (const Error&) {
            // Its drive fails. The lock ends when the file is closed, at the latest.
        }
    }
    // A copy would end the exclusive use a second time, while the other one still counts on it.
    Connection(const Connection&) = delete;
    Connection& operator=(const Connection&) = delete;

    // Turns the use of a database that isn't open into an Error instead of a null access.
    static Connection& of(const Database& database) {
        if (database.connection) return *database.connection;
        throw Error(errObjectNotSet, "No database is open.", "Database");
    }
    // Looks only at how this opening was asked for. Whether the file itself can be written is what
    // canBeWritten() adds.
    static DatabaseFile& writable(const Database& database) {
        const Connection& connection = of(database);
        if (!connection.use.readOnly) return *connection.file;
        const std::string file = "\"" + connection.path.string() + "\"";
        throw Error(errPermissionDenied, "The file " + file + " was opened for reading only.", "Database");
    }

    Path path;
    Use use;
    std::shared_ptr<DatabaseFile> file;
};

Database Database::open(const Path& path, Use use) {
    Database database;
    // Each call makes a Connection of its own, so two openings of one path can differ in their
    // Use.
    database.connection = std::make_shared<Connection>(path, use);
    return database;
}

Database Database::create(const Path& path) {
    DatabaseFile::create(path);
    return open(path);
}

const Path& Database::path() const {
    return Connection::of(*this).path;
}

bool Database::canBeWritten() const {
    const Connection& open = Connection::of(*this);
    return !open.use.readOnly && open.file->canBeWritten();
}

bool Database::isSound() const {
    try {
        // The 1 stops the check at the first problem; a sound file answers with the single row
        // "ok". A file that is no database counts as unsound, while other errors say nothing about
        // its state and are passed on.
        return textOf(read({"PRAGMA integrity_check(1)"})[0]) == "ok";
    } catch (const Error& error) {
        if (error.number != errNotADatabase) throw;
        return false;
    }
}

std::optional<FileVersion> Database::version() const {
    const Connection& open = Connection::of(*this);
    // The path goes along so that another file in its place can be noticed.
    return open.file->version(open.path);
}

Rows Database::read(const Sql& sql) const {
    Rows rows;
    // An empty text gives a closed set without asking for the connection, so that works even when
    // no database is open.
    if (!sql.text.empty())
        rows.data = std::make_shared<Rows::Data>(Connection::of(*this).file, sql, ResultColumns::Wish{});
    return rows;
}

void Database::read(const Sql& sql, const std::vector<Text>& columns,
                    const std::function<void(const Values&)>& take) const {
    DatabaseFile& file = *Connection::of(*this).file;
    Query query(file, sql);
    // Without rows it ends before the names are looked up, so an unknown column goes unnoticed in
    // an empty result.
    if (!query.next()) return;
    const auto result = ResultColumns::of(file, query, {});
    std::vector<int> places;
    for (const Text column : columns) places.push_back(result->indexOf(column));
    // One vector serves all rows and is overwritten by the next, so the receiver must copy what it
    // wants to keep.
    Values values(places.size());
    do {
        for (std::size_t i = 0; i < places.size(); ++i)
            values[i] = result->typed(places[i], query[places[i]]);
        take(values);
    } while (query.next());
}

Rows Database::edit(const Sql& sql) {
    Rows rows;
    const Connection& open = Connection::of(*this);
    // An opening for reading only still gets its rows, but as a set that is not editable.
    const ResultColumns::Wish wish{.editable = !open.use.readOnly};
    if (!sql.text.empty()) rows.data = std::make_shared<Rows::Data>(open.file, sql, wish);
    return rows;
}

Rows Database::table(Text name) {
    Rows rows;
    const Connection& open = Connection::of(*this);
    // The key comes last and stays hidden, because not every table has a column of its own for it.
    const Sql sql{"SELECT *, rowid FROM " + sqlName(name) + " ORDER BY rowid", {}};
    // Hides the last column of the result: a table with two columns yields three, of which the
    // caller sees two.
    const ResultColumns::Wish wish{.editable = !open.use.readOnly, .hidden = 1};
    rows.data = std::make_shared<Rows::Data>(open.file, sql, wish);
    return rows;
}

std::vector<std::pair<std::int32_t, std::size_t>> Database::fingerprints(const Sql& sql) const {
    std::vector<std::pair<std::int32_t, std::size_t>> all;
    for (Query query(*Connection::of(*this).file, sql); query.next();) {
        // A row of 7 and Null gives hash(7) * hashMultiplier + hashMultiplier. Since the order of
        // the columns counts, only compare fingerprints of the same statement.
        std::size_t hash = 0;
        for (int column = 0; column < query.columns(); ++column)
            hash = hash * hashMultiplier + std::visit(ToHash(), query[column]);
        all.emplace_back(as<std::int32_t>(query[0]), hash);
    }
    return all;
}

int Database::run(const Sql& sql) {
    // An empty text is 0 changed rows, before any check of the database.
    return sql.text.empty() ? 0 : Connection::writable(*this).run(sql);
}

// Each Query takes one statement off the front of the rest, until nothing is left. All run inside
// one together(), so a failure undoes those before it.
void Database::runScript(Text sql) {
    DatabaseFile& file = Connection::writable(*this);
    Text rest = sql;
    std::size_t begin = 0;  // of the statement that is run
    try {
        file.together([&] {
            while (!rest.empty()) {
                begin = sql.find_first_not_of(" \t\r\n", sql.size() - rest.size());
                Query(file, rest).finish();
            }
        });
    } catch (const Error& error) {
        // With only blanks left the search finds nothing and gives the largest number, which is
        // cut to the text's length here.
        const auto line = 1 + std::count(sql.begin(), sql.begin() + std::min(begin, sql.size()), '\n');
        throw Error(error.number, error.what() + (" Statement in line " + std::to_string(line) + "."),
                    error.source);
    }
}

std::int32_t Database::lastKey() const {
    // All openings of the file in this process share one counter, so read it right after the
    // insert.
    return Connection::of(*this).file->lastKey();
}

void Database::together(const std::function<void()>& steps) {
    // Called for its errors alone, before any step runs.
    Connection::writable(*this);
    const std::shared_ptr<DatabaseFile> file = connection->file;  // open to the end, whatever the steps do
    file->together(steps);
}

void Database::readTogether(const std::function<void()>& steps) const {
    const std::shared_ptr<DatabaseFile> file = Connection::of(*this).file;
    // Does not ask for write access, so it also works on an opening for reading only.
    file->together(steps, false);
}

void Database::begin() {
    // Like commit() and rollBack(), this needs an opening that may write, even when there is
    // nothing to end.
    Connection::writable(*this).begin();
}

void Database::commit() {
    Connection::writable(*this).commit();
}

void Database::rollBack() {
    Connection::writable(*this).rollBack();
}

void Database::compactTo(const Path& file) const {
    DatabaseFile& source = *Connection::of(*this).file;
    // Comes before the packing, which can take long, so an open target is refused without that
    // work.
    refuseIfOpen(file);
    const std::string name = "The file \"" + file.string() + "\" ";
    try {
        // SQLite writes the packed copy under the fresh name, and the target is replaced only when
        // that has succeeded.
        replaceFile(file, [&](const Path& fresh) {
            Query(source, {"VACUUM INTO ?", {fresh.string()}}).finish();
        });
    } catch (const Error& error) {  // it names the source, which is only read
        if (error.number == errDisk)
            throw Error(errDisk, name + "could not be written: the disk is full or fails.", error.source);
        // A missing file here concerns the target, for example its folder, as the source is
        // already open. It is therefore reported as a place that may not be written.
        if (error.number == errPermissionDenied || error.number == errFileNotFound)
            throw Error(errPermissionDenied, name + "may not be written.", error.source);
        throw;
    }
}

void Database::refuseIfOpen(const Path& file) {
    // A name without a file has nobody to disturb. Otherwise this process's own openings are
    // looked up first, then the lock shows whether another program has it.
    if (!std::filesystem::exists(file)) return;
    // After its drive was gone, the name may lead to another file than the one that this program has locked.
    if (DatabaseFile::isOpenAt(file))
        throw Error(errDatabaseInUse, "The file \"" + file.string() + "\" is open and cannot be replaced.",
                    "Database");
    // The lock is given up at once: a Windows server replaces no file that anybody has open.
    FileLock(file).take(true);
}

void Database::copy(const Path& from, const Path& to) {
    // Only the target is checked. The refusal must come first, while the old file is still
    // untouched.
    refuseIfOpen(to);
    copyFile(from, to);
}

}  // namespace platform
