// Moving through an open result, and changing its rows.
#include "Rows.h"

#include <algorithm>

#include "ColumnTypes.h"
#include "Error.h"
#include "Texts.h"

namespace platform {
namespace {

// The column that holds the table's key; "rowid" when none of its own does.
std::string keyOf(DatabaseFile& file, const std::string& table) {
    Query query(file, {"SELECT rowid FROM " + sqlName(table) + " LIMIT 0"});
    query.next();
    return query.origin(0).column;
}

// A number by which most names differ. Letter case doesn't count for it.
std::size_t numberOf(Text name) {
    const auto sign = [&](std::size_t place) { return static_cast<std::size_t>(name[place] | 0x20); };
    return name.empty() ? 0
                        : name.size() + 3 * sign(0) + 7 * sign(name.size() / 2) + 31 * sign(name.size() - 1);
}

constexpr char rowDeleted[] = "The current row was deleted.";

Error noCurrentRow(const char* why = "There is no current row.") {
    return Error(errNoCurrentRow, why, "Rows");
}

bool sameValue(const Value& a, const Value& b) {
    const auto *text = std::get_if<std::string>(&a), *other = std::get_if<std::string>(&b);
    return text && other ? sameText(*text, *other) : a == b;
}

}  // namespace

std::shared_ptr<const ResultColumns> ResultColumns::of(DatabaseFile& file, Query& query, Wish wish) {
    auto& kept = query.keptColumns();
    const auto known = std::ranges::find(kept, wish, [](const auto& columns) { return columns->wish; });
    if (known != kept.end()) return *known;
    return kept.emplace_back(std::make_shared<const ResultColumns>(file, query, wish));
}

ResultColumns::ResultColumns(DatabaseFile& file, const Query& query, Wish wish) : wish(wish) {
    for (int i = 0; i < query.columns(); ++i) {
        origins.push_back(query.origin(i));
        std::optional<Column> declared = declaredColumn(query.name(i), origins[i].declaration);
        shown.push_back(declared.value_or(Column{query.name(i), ColumnType::memo}));
        if (origins[i].isCounter) shown[i].type = ColumnType::counter;
        types.push_back(declared ? shown[i] : declared);
    }
    shown.resize(shown.size() - wish.hidden);
    for (std::size_t i = 0; i < shown.size(); ++i)
        likeNamed[numberOf(shown[i].name) % likeNamed.size()].push_back(static_cast<int>(i));
    if (wish.editable) findSources(file);
    for (int i = 0; i < query.columns(); ++i) {
        if (!sourceOf(i)) others.push_back(i);
    }
}

void ResultColumns::findSources(DatabaseFile& file) {
    std::map<std::string, std::string> keys;  // by table
    for (const Query::Origin& origin : origins) {
        sqlNames.push_back(sqlName(origin.column));
        if (!origin.table.empty() && !keys.contains(origin.table))
            keys[origin.table] = keyOf(file, origin.table);
    }
    for (int i = 0; i < static_cast<int>(origins.size()); ++i) {
        const std::string& table = origins[i].table;
        if (table.empty() || sourceOf(i) || origins[i].column != keys[table]) continue;
        Source source{table, i, {}, {}};
        std::vector<std::string> names;
        for (int j = 0; j < static_cast<int>(origins.size()); ++j) {
            if (origins[j].table != table) continue;
            source.columns.push_back(j);
            names.push_back(sqlNames[j]);
        }
        source.select = "SELECT " + join(names, ", ") + " FROM " + sqlName(table) + " WHERE rowid = ?";
        sources.push_back(std::move(source));
    }
    if (sources.empty()) throw Error(errSql, "Rows to edit must be selected with their key.", "Rows");
}

const ResultColumns::Source* ResultColumns::sourceOf(int column) const {
    for (const Source& source : sources) {
        if (source.table == origins[column].table) return &source;
    }
    return nullptr;
}

int ResultColumns::indexOf(Text name) const {
    for (const int column : likeNamed[numberOf(name) % likeNamed.size()]) {
        if (sameText(shown[column].name, name)) return column;
    }
    throw Error(errNoSuchColumn, "There is no column \"" + std::string(name) + "\".", "Rows");
}

Value ResultColumns::typed(int column, Value value) const {
    return types[column] ? converted(std::move(value), *types[column]) : value;
}

Rows::Data::Data(const std::shared_ptr<DatabaseFile>& file, const Sql& sql, ResultColumns::Wish wish)
    : owner(file), rows(std::make_shared<std::vector<Kept>>()) {
    Query query(*file, sql);
    bool more = query.next();
    columns = ResultColumns::of(*file, query, wish);
    for (; more; more = query.next()) {
        Kept& kept = rows->emplace_back();
        kept.others.reserve(columns->others.size());
        for (const auto& source : columns->sources) kept.keys.push_back(query[source.key]);
        for (int column : columns->others) kept.others.push_back(columns->typed(column, query[column]));
    }
}

Rows::Data::Data(const Data& other)
    : columns(other.columns),
      owner(other.owner),
      rows(columns->sources.empty() ? other.rows : std::make_shared<std::vector<Kept>>(*other.rows)) {}

Rows::Data& Rows::Data::of(const Rows& rows) {
    if (!rows.data) throw noCurrentRow();
    return *rows.data;
}

DatabaseFile& Rows::Data::file() const {
    if (const auto file = owner.lock()) return *file;  // an open database holds it too
    throw Error(errObjectNotSet, "The database of these rows was closed.", "Rows");
}

void Rows::Data::move(int to) {
    cancel();
    removed = false;
    current.reset();
    position = rows->empty() ? 0 : std::clamp(to, -1, count());
}

const Values* Rows::Data::rowIfAny() {
    if (removed || position < 0 || position >= count()) throw noCurrentRow();
    const Kept& kept = (*rows)[position];
    if (columns->sources.empty()) return &kept.others;
    if (current) return &*current;

    Values values(columns->origins.size());
    for (std::size_t i = 0; i < columns->others.size(); ++i) values[columns->others[i]] = kept.others[i];
    for (std::size_t i = 0; i < columns->sources.size(); ++i) {
        if (isNull(kept.keys[i])) continue;  // an outer join has no row of this table here
        Query query(file(), {columns->sources[i].select, {kept.keys[i]}});
        if (!query.next()) return nullptr;
        int place = 0;
        for (int column : columns->sources[i].columns)
            values[column] = columns->typed(column, query[place++]);
    }
    return &current.emplace(std::move(values));
}

const Values& Rows::Data::row() {
    if (const Values* values = rowIfAny()) return *values;
    throw noCurrentRow(rowDeleted);
}

void Rows::Data::requireRow() {
    if (current || removed || position < 0 || position >= count()) return static_cast<void>(row());
    const Values& keys = (*rows)[position].keys;
    for (std::size_t i = 0; i < keys.size(); ++i) {
        const Sql key{"SELECT 1 FROM " + sqlName(columns->sources[i].table) + " WHERE rowid = ?", {keys[i]}};
        if (!isNull(keys[i]) && !Query(file(), key).next()) throw noCurrentRow(rowDeleted);
    }
}

void Rows::Data::start(Change next) {
    if (columns->sources.empty()) throw Error(errPermissionDenied, "These rows may only be read.", "Rows");
    if (next == Change::edit) requireRow();
    cancel();
    change = next;
    changes.resize(columns->origins.size());
}

void Rows::Data::set(int column, const Value& value) {
    if (change == Change::none) throw Error(errNotEditing, "No row is being edited.", "Rows");
    if (!columns->sourceOf(column))
        throw Error(errPermissionDenied, "\"" + columns->shown[column].name + "\" may only be read.", "Rows");
    changes[column] = columns->typed(column, value);
}

void Rows::Data::store() {
    if (change == Change::none) throw Error(errNotEditing, "No row is being edited.", "Rows");
    file().together([this] { change == Change::edit ? update() : insert(); });
    cancel();
}

void Rows::Data::cancel() {
    change = Change::none;
    changes.clear();
}

void Rows::Data::update() {
    Values keys = (*rows)[position].keys;
    for (std::size_t i = 0; i < keys.size(); ++i) {
        const ResultColumns::Source& source = columns->sources[i];
        const Value key = keys[i];
        Sql sql;
        for (const int column : source.columns) {
            if (!changes[column]) continue;
            sql.text += (sql.text.empty() ? "" : ", ") + columns->sqlNames[column] + " = ?";
            sql.bound.push_back(*changes[column]);
            if (column == source.key) keys[i] = *changes[column];
        }
        if (sql.text.empty()) continue;
        sql.text = "UPDATE OR ABORT " + sqlName(source.table) + " SET " + sql.text + " WHERE rowid = ?";
        sql.bound.push_back(key);
        if (file().run(sql) == 0) throw noCurrentRow("The row to change was deleted.");
    }
    (*rows)[position].keys = keys;
    current.reset();
}

void Rows::Data::insert() {
    const std::vector<ResultColumns::Source>& sources = columns->sources;
    const ResultColumns::Source* target = nullptr;
    std::vector<std::string> names;
    Sql sql;
    for (std::size_t column = 0; column < changes.size(); ++column) {
        if (!changes[column]) continue;
        if (!target) target = columns->sourceOf(column);
        if (columns->sourceOf(column) != target)
            throw Error(errSql, "A new row belongs to one table.", "Rows");
        names.push_back(columns->sqlNames[column]);
        sql.bound.push_back(*changes[column]);
    }
    if (!target) target = &sources.front();
    const std::string places = join(std::vector<std::string>(names.size(), "?"), ", ");
    sql.text = "INSERT OR ABORT INTO " + sqlName(target->table) +
               (names.empty() ? " DEFAULT VALUES" : " (" + join(names, ", ") + ") VALUES (" + places + ")");
    file().run(sql);

    Kept kept{Values(sources.size()), Values(columns->others.size())};
    kept.keys[target - sources.data()] = file().lastKey();
    const bool isPastEnd = !rows->empty() && position == count() && !removed;
    rows->push_back(std::move(kept));
    added = count() - 1;
    if (isPastEnd) position = count();
}

void Rows::Data::remove() {
    start(Change::edit);
    cancel();
    if (columns->sources.size() > 1)
        throw Error(errSql, "A row of several tables cannot be deleted.", "Rows");
    file().run(
        {"DELETE FROM " + sqlName(columns->sources[0].table) + " WHERE rowid = ?", (*rows)[position].keys});
    rows->erase(rows->begin() + position);
    if (added > position) --added;
    removed = true;
}

bool Rows::bof() const {
    return count() == 0 || data->position < 0;
}

bool Rows::eof() const {
    return count() == 0 || (data->position == count() && !data->removed);
}

int Rows::count() const {
    return data ? data->count() : 0;
}

int Rows::position() const {
    return data ? data->position : 0;
}

const std::vector<Column>& Rows::columns() const {
    static const std::vector<Column> none;
    return data ? data->columns->shown : none;
}

void Rows::first() {
    if (data) data->move(0);
}

void Rows::last() {
    if (data) data->move(count() - 1);
}

void Rows::next() {
    if (data) data->move(data->removed ? data->position : data->position + 1);
}

void Rows::previous() {
    if (data) data->move(data->position - 1);
}

void Rows::go(int position) {
    if (position < -1 || position > count()) throw Error(errIndex, "There is no such row.", "Rows");
    if (data) data->move(position);
}

bool Rows::find(std::initializer_list<std::pair<Text, Value>> equal) {
    const ResultColumns& columns = *Data::of(*this).columns;
    std::map<int, Value> wanted;
    for (const auto& [name, value] : equal) {
        const int column = columns.indexOf(name);
        wanted[column] = columns.typed(column, value);
    }
    for (first(); !eof(); next()) {
        const Values* row = data->rowIfAny();
        const auto fits = [&](const auto& one) { return sameValue((*row)[one.first], one.second); };
        if (row && std::all_of(wanted.begin(), wanted.end(), fits)) return true;
    }
    return false;
}

Value Rows::operator[](Text column) const {
    return (*this)[Data::of(*this).columns->indexOf(column)];
}

Value Rows::operator[](int column) const {
    Data& rows = Data::of(*this);
    if (column < 0 || column >= static_cast<int>(rows.columns->shown.size()))
        throw Error(errNoSuchColumn, "There is no column " + std::to_string(column) + ".", "Rows");
    if (rows.change != Data::Change::none && rows.changes[column]) return *rows.changes[column];
    return rows.change == Data::Change::add ? Value(Null{}) : rows.row()[column];
}

void Rows::edit() {
    Data::of(*this).start(Data::Change::edit);
}

void Rows::add() {
    Data::of(*this).start(Data::Change::add);
}

void Rows::set(Text column, const Value& value) {
    Data& rows = Data::of(*this);
    rows.set(rows.columns->indexOf(column), value);
}

void Rows::update() {
    Data::of(*this).store();
}

void Rows::cancel() {
    if (data) data->cancel();
}

void Rows::remove() {
    Data::of(*this).remove();
}

int Rows::added() const {
    return data ? data->added : -1;
}

Rows Rows::again() const {
    Rows other;
    if (data) other.data = std::make_shared<Data>(*data);
    other.first();
    return other;
}

Grid Rows::rest() {
    Grid grid(columns().size());
    for (; !eof(); next()) {
        const Values* row = data->rowIfAny();
        for (std::size_t i = 0; row && i < grid.size(); ++i) grid[i].push_back((*row)[i]);
    }
    return grid;
}

}  // namespace platform
