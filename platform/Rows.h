// What stands behind an open result.
#pragma once
#include <array>
#include <map>
#include <optional>

#include "DatabaseFile.h"

namespace platform {

// The columns of a statement's result, and where their values come from.
class ResultColumns {
public:
    // The last columns may be hidden from who reads the rows.
    struct Wish {
        bool editable = false;
        int hidden = 0;
        bool operator==(const Wish&) const = default;
    };
    // Once next() was called. They are worked out once for a statement, and again when a table has changed.
    static std::shared_ptr<const ResultColumns> of(DatabaseFile& file, Query& query, Wish wish);

    ResultColumns(DatabaseFile& file, const Query& query, Wish wish);

    // A table whose key is selected: its columns are read anew with each row, and may be changed.
    struct Source {
        std::string table;
        int key;                   // the column that holds it
        std::vector<int> columns;  // all that come from this table
        std::string select;        // reads them for one key
    };
    const Source* sourceOf(int column) const;
    int indexOf(Text name) const;
    Value typed(int column, Value value) const;

    Wish wish;
    std::vector<Column> shown;
    std::vector<Query::Origin> origins;
    std::vector<std::string> sqlNames;  // in their tables, of an editable result
    std::vector<Source> sources;
    std::vector<int> others;  // those that come from no source

private:
    void findSources(DatabaseFile& file);

    std::array<std::vector<int>, 64> likeNamed;  // the shown columns, by a number that is made of their names
    std::vector<std::optional<Column>> types;    // an expression has none; its values stay as they come
};

struct Rows::Data {
    enum class Change { none, edit, add };

    Data(const std::shared_ptr<DatabaseFile>& file, const Sql& sql, ResultColumns::Wish wish);
    Data(const Data& other);            // on the same rows
    static Data& of(const Rows& rows);  // Error 3021 when they are closed

    int count() const { return static_cast<int>(rows->size()); }
    void move(int to);
    const Values& row();       // the current one
    const Values* rowIfAny();  // null when it was deleted in between
    void requireRow();         // throws as row() does, and reads none of its columns

    void start(Change next);
    void set(int column, const Value& value);
    void store();
    void cancel();
    void remove();

    std::shared_ptr<const ResultColumns> columns;
    int position = 0;
    bool removed = false;  // the current row is deleted, and the position is that of the row behind it
    int added = -1;
    Change change = Change::none;
    std::vector<std::optional<Value>> changes;  // by column, while a row is edited or added

private:
    // What is kept of a row: its key in each source, and the columns that come from none.
    struct Kept {
        Values keys, others;
    };

    DatabaseFile& file() const;
    void update();
    void insert();

    std::weak_ptr<DatabaseFile> owner;
    std::shared_ptr<std::vector<Kept>> rows;  // shared by read-only results, which never change them
    std::optional<Values> current;            // the current row, once it was read; only of an editable result
};

}  // namespace platform
