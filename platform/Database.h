// A database file: row sets, statements, transactions and table definitions, on SQLite.
#pragma once
#include <functional>
#include <initializer_list>
#include <memory>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "Value.h"

namespace platform {

// Column types, under the names that a table definition gives them.
enum class ColumnType {
    yesNo,    // BIT: stored as -1 and 0
    int16,    // SHORT
    int32,    // LONG
    counter,  // INTEGER PRIMARY KEY AUTOINCREMENT: never used twice
    single,   // SINGLE
    real,     // DOUBLE
    date,     // DATETIME: stored as "YYYY-MM-DD HH:MM:SS"
    text,     // TEXT(n): n characters, reported and not enforced
    memo,     // TEXT
};

struct Column {
    std::string name;
    ColumnType type = ColumnType::text;
    int size = 0;  // characters of a text column
    bool operator==(const Column&) const = default;
};

// One statement in SQLite's own dialect, with "?" for each bound value. An empty text is not run.
struct Sql {
    std::string text;
    Values bound = {};
};

struct Use {
    bool readOnly = false;
    bool exclusive = false;
};

// Two that are equal, of one open file, mean the same rows.
struct FileVersion {
    std::int64_t changedAt = 0;  // nanoseconds, but the clock of files goes on in steps
    std::uint32_t changes = 0;   // SQLite's own mark, another one after each change
    bool operator==(const FileVersion&) const = default;
};

// A table's or column's name as a statement writes it.
std::string sqlName(Text name);

// An open result, standing on its first row. A read-only one is a copy of all its rows. An editable one
// keeps the rows' keys and reads each row when it is moved to, so it shows what was changed in between, and
// ends with its database. A row that was deleted in between is error 3021; find() and rest() leave it out.
class Rows {
public:
    Rows() = default;  // closed: no rows

    bool bof() const;  // before the first row, or no rows
    bool eof() const;  // past the last row, or no rows
    bool any() const { return !bof() && !eof(); }
    int count() const;
    int position() const;  // from 0
    const std::vector<Column>& columns() const;

    void first();
    void last();
    void next();  // past the last row it sets eof()
    void previous();
    void go(int position);
    // Moves to the first row that holds all these values; without one, eof() is true and the answer False.
    bool find(std::initializer_list<std::pair<Text, Value>> equal);

    // The current row's value, converted by the column's type. Names count without regard to letter case.
    // Error 3021 without a current row, 3265 without such a column.
    Value operator[](Text column) const;
    Value operator[](int column) const;

    // A row is written by update() only; a move drops what was set. Columns that were not set take the
    // table's defaults. After adding a row the set stands where it stood before (an empty one on the new
    // row), and added() tells the place of the new one.
    void edit();
    void add();
    void set(Text column, const Value& value);  // converts to the column's type
    void update();
    void cancel();
    void remove();  // the next move leads on from its place
    int added() const;

    Grid rest();  // the current row and all behind it; the set then stands past the end

    // Another set on the same rows, which stands on the first one. For a read-only set that costs next to
    // nothing.
    Rows again() const;

private:
    friend class Database;
    struct Data;
    std::shared_ptr<Data> data;
};

// A value; the last copy closes the file. What another program puts in its place, or does to its name, is
// error errDatabaseReplaced at the next write. All openings that one process has of a file share one
// connection, so each sees at once what the others saved. Don't copy or read an open file by other means:
// when they close it, a write that is under way loses its protection from other programs.
class Database {
public:
    Database() = default;  // not open

    // The file must exist. Triggers that it holds do not run, and its views cannot be read. Errors 3024,
    // 3045, 3343, 3356.
    static Database open(const Path& path, Use use = {});
    // Makes an empty database file; a file that exists is an error.
    static Database create(const Path& path);

    // A file that is open, here or in another program, is not replaced: Error 3045 or 3356.
    static void refuseIfOpen(const Path& file);
    // Replaces the second file with a copy of the first. Refuses as above, and the file is then as it was.
    static void copy(const Path& from, const Path& to);

    bool isOpen() const { return connection != nullptr; }
    void close() { connection.reset(); }
    const Path& path() const;
    // Some servers' folders can only be read, and so can files and folders of others.
    bool canBeWritten() const;
    // Reads the whole file. A damaged index hides rows without any error; only this finds it.
    bool isSound() const;

    // None when another file has taken its place, or while a transaction is open, as that may be undone.
    // errDisk when its drive doesn't answer.
    std::optional<FileVersion> version() const;

    Rows read(const Sql& sql) const;
    // Hands over these columns of each row, and keeps none: for thousands of rows that are read once.
    void read(const Sql& sql, const std::vector<Text>& columns,
              const std::function<void(const Values&)>& take) const;
    // The statement selects the key of each table whose columns are to be changed, and joins no table with
    // itself. The other columns of a join stay as they were at opening.
    Rows edit(const Sql& sql);
    Rows table(Text name);         // all rows in the order they were stored, editable
    int run(const Sql& sql);       // one statement; the number of rows it changed
    void runScript(Text sql);      // several statements of our own sources, all or none
    std::int32_t lastKey() const;  // the counter of the row inserted last

    // Each row is told by the number in its first column and a hash, which shows later whether it has
    // changed. The values are not converted, so this is quick and takes damaged ones too.
    std::vector<std::pair<std::int32_t, std::size_t>> fingerprints(const Sql& sql) const;

    std::vector<Column> columns(Text table) const;  // empty when there is no such table
    bool hasTable(Text table) const { return !columns(table).empty(); }
    bool hasColumn(Text table, Text column) const;
    // Adds the column, with the preset in every row that doesn't set it; or changes its type and size. Then
    // it keeps the values, or changes nothing when one doesn't fit the new type (Errors 6 and 13).
    void setColumn(Text table, const Column& column, const Value& preset = Null{});

    // All steps or none: rolled back when they throw. Inside another call it is a part of that one.
    void together(const std::function<void()>& steps);
    // These steps only read, and see the file as it is at one moment. It is locked once, not for each
    // statement, which is slow on a network drive.
    void readTogether(const std::function<void()>& steps) const;

    // One transaction that stays open, for as long as a user edits. begin() commits the one before; without
    // one the other two do nothing.
    void begin();
    void commit();
    void rollBack();

    // Replaces the file with a packed copy of this database, even when its own file is no longer in its
    // place. Refuses one that is open, and Error 3343 when the database is damaged; the file is then as it
    // was.
    void compactTo(const Path& file) const;

private:
    struct Connection;
    std::shared_ptr<Connection> connection;
};

}  // namespace platform
