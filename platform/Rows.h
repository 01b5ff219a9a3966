// What stands behind an open result.
#pragma once
#include <map>
#include <optional>

#include "DatabaseFile.h"

namespace platform {

struct Rows::Data {
    enum class Change { none, edit, add };

    Data(const std::shared_ptr<DatabaseFile>& file, const Sql& sql, bool editable, int hiddenColumns = 0);
    static Data& of(const Rows& rows);  // Error 3021 when they are closed

    int count() const { return static_cast<int>(rows.size()); }
    void move(int to);
    const Values& row();       // the current one
    const Values* rowIfAny();  // null when it was deleted in between
    int indexOf(Text column) const;
    Value typed(int column, const Value& value) const;

    void start(Change next);
    void set(int column, const Value& value);
    void store();
    void cancel();
    void remove();

    std::vector<Column> columns;
    int position = 0;
    bool removed = false;  // the current row is deleted, and the position is that of the row behind it
    int added = -1;
    Change change = Change::none;
    std::map<int, Value> changes;  // by column

private:
    // A table whose key is selected: its columns are read anew with each row, and may be changed.
    struct Source {
        std::string table;
        int key;                   // the column that holds it
        std::vector<int> columns;  // all that come from this table
        std::string select;        // reads them for one key
    };
    // What is kept of a row: its key in each source, and the columns that come from none.
    struct Kept {
        Values keys, others;
    };

    void describe(const Query& query);
    void findSources();
    const Source* sourceOf(int column) const;
    DatabaseFile& file() const;
    void update();
    void insert();

    std::weak_ptr<DatabaseFile> owner;
    std::vector<Query::Origin> origins;
    std::vector<bool> isTyped;  // an expression isn't; its values stay as they come
    std::vector<Source> sources;
    std::vector<int> others;
    std::vector<Kept> rows;
    std::optional<Values> current;  // the current row, once it was read
};

}  // namespace platform
