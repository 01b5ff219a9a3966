// Selecting, reading, adding and deleting members.
#include "clsMember.h"

#include <algorithm>

#include "MemberColumns.h"
#include "ProjectRows.h"
#include "platform/Texts.h"

namespace selvara {
namespace {

using platform::as;
using platform::Database;
using platform::Error;
using platform::Rows;
using platform::Text;
using platform::Value;

struct TableKeys {
    const char *Name, *Key;
    const char* Link;  // holds the member's id, or the one that its row of Spans names
};
// Indexed by Table, so the entries must stand in the order of that enum.
constexpr TableKeys tables[] = {
    {"Spans", "SpanID", "SpanID"},    {"Application", "AppID", "AppID"}, {"Product", "ProductID", "SpanID"},
    {"HoleInfo", "HoleID", "SpanID"}, {"Loads", "LoadID", "SpanID"},
};

// The letter that marks the loads of one kind; empty for all other rows.
const char* typeCodeOf(MemberRecordKind kind) {
    switch (kind) {
        case uniformLoads:
            return "U";
        case pointLoads:
            return "P";
        case taperedLoads:
            return "T";
        default:
            return "";
    }
}

// Looks at the whole file, not at one project. It finds nothing to delete until the rows of Spans
// that named the application are gone.
constexpr const char* deleteUnusedApplications =
    "DELETE FROM Application WHERE NOT EXISTS (SELECT 1 FROM Spans WHERE Spans.AppID = Application.AppID)";

}  // namespace

// The clone has the file and project but no open rows. This member's id goes along as lastSpanID,
// which a later move leaves alone unless it is 0.
clsMember clsMember::Clone() const {
    clsMember clone;
    clone.file = file;
    clone.projectID = projectID;
    clone.lastSpanID = spanID;
    return clone;
}

Database& clsMember::database() const {
    if (file) return file->dbConnection();
    throw Error(platform::errObjectNotSet, "The member belongs to no project file.", "clsMember");
}

void clsMember::DataSource(cJetODBC* source) {
    CloseMember();  // the rows of another file are not this member's
    file = source;
}

void clsMember::MarkID(const DocumentController&, std::int32_t id) {
    moveTo(id);
}

// Keeps the first member that was left, not the latest: with lastSpanID at 0, moving from 5 to 7
// and on to 9 leaves it at 5. If opening fails, it does not change.
void clsMember::moveTo(std::int32_t id) {
    const std::int32_t left = spanID;
    open(id);
    if (lastSpanID == 0) lastSpanID = left;
}

// The fixed order lets a position that was noted at closing be found again. A null link equals
// nothing and gives no rows.
Rows clsMember::openTable(Table table, const Value& link) const {
    const std::string name = tables[table].Name, column = tables[table].Link;
    return database().edit({"SELECT * FROM " + name + " WHERE " + column + " = ? ORDER BY rowid", {link}});
}

// Fills a local set first and takes it over at the end, so an error leaves the former rows and id
// in place. Spans comes first because its row names the application. An id without a row is taken
// all the same, with empty rows and the former project; addRows relies on that.
void clsMember::open(std::int32_t id) {
    std::array<Rows, tableCount> opened;
    opened[spans] = openTable(spans, id);
    opened[application] = openTable(application, valueOrNull(opened[spans], "AppID"));
    for (const Table table : lists) opened[table] = openTable(table, id);
    if (opened[spans].any()) projectID = as<std::int32_t>(opened[spans]["ProjID"]);
    records = std::move(opened);
    spanID = id;
}

// Answers the current row of a table that must have one. An empty key means that the row is gone,
// and this is reported here rather than read as empty columns.
Rows clsMember::own(Table table) const {
    const TableKeys& keys = tables[table];
    Rows row = records[table];
    row.go(row.position());  // reads it anew
    if (!isNull(valueOrNull(row, keys.Key))) return row;
    throw Error(platform::errNoCurrentRow,
                "The project file does not hold this member, or no longer: its row of the table " +
                    std::string(keys.Name) + " is missing.",
                "clsMember");
}

// Counts only while no row of Spans is open; an open member belongs to the project that its row
// names.
void clsMember::ProjectID(std::int32_t id) {
    if (!records[spans].any()) projectID = id;
}

// Runs the steps on a copy and takes it over after the last one. If a step throws, this object
// still has its former rows, id and project.
void clsMember::together(const std::function<void(clsMember&)>& steps) {
    clsMember copy = *this;
    database().together([&] {
        // Asks for columns, not rows: an open member whose rows were deleted still has columns,
        // while a closed one has none and stays closed.
        const bool isOpen = !records[spans].columns().empty();
        if (isOpen) copy.open(spanID);  // the copy moves through rows of its own
        steps(copy);
    });
    *this = copy;
}

// It reads nothing: the file may be on a drive that is gone.
void clsMember::CloseMember() {
    for (const Table table : lists)
        if (records[table].any()) placesAtClosing[table] = records[table].position();
    // The id stays, so that OpenMember can find the member again.
    records = {};
}

void clsMember::OpenMember() {
    open(spanID);
    // Rows may have been deleted meanwhile: place 5 in a list that now has 3 rows becomes 3.
    for (const Table table : lists)
        records[table].go(std::min(placesAtClosing[table], records[table].count()));
}

MemberValues clsMember::values() const {
    const std::pair<Rows, std::span<const MemberColumn>> sources[] = {
        {own(spans), spansColumns},
        {own(application), applicationColumns},
        {own(product), productColumns},
        {records[product], hangerColumns},
    };
    MemberValues member;
    for (const auto& [row, columns] : sources)
        for (const MemberColumn& column : columns) column.set(member, row[column.Name]);
    // A second pass, because whether a column is needed depends on the values of the whole member,
    // which are complete only now.
    for (const auto& [row, columns] : sources)
        for (const MemberColumn& column : columns)
            if (isNeeded(column, member) && textOf(row[column.Name]).empty())
                throw Error(platform::errInvalidNull, "It has no " + std::string(column.Name) + ".",
                            "clsMember");
    return member;
}

std::string clsMember::Mark() const {
    return textOf(records[spans]["Mark"]);
}

// Asks the file and needs no open member.
std::string clsMember::storedMark(cJetODBC& file, std::int32_t id) {
    return textOf(file.dbQueryItem({"SELECT Mark FROM Spans WHERE SpanID = ?", {id}}));
}

std::string clsMember::CurAppID() const {
    return textOf(records[spans]["AppID"]);
}

std::int32_t clsMember::AppClassID() const {
    return as<std::int32_t>(Columns("AppClassID", applicationRecord));
}

clsMember::Table clsMember::tableOf(MemberRecordKind kind) {
    switch (kind) {
        case spansRecord:
            return spans;
        case applicationRecord:
            return application;
        case productRecord:
            return product;
        case holeRecords:
            return holes;
        case uniformLoads:
        case pointLoads:
        case taperedLoads:
            return loads;
        // Also reached by allLoads, which GetRows therefore handles on its own. tableCount stands
        // for no table and must not be used as an index.
        default:
            return tableCount;
    }
}

bool clsMember::isList(MemberRecordKind kind) {
    return std::ranges::count(lists, tableOf(kind)) > 0;
}

// Without a row in Spans its columns are withheld too, whereas the other tables answer their
// columns even when empty.
const Rows& clsMember::rowsOf(MemberRecordKind kind) const {
    static const Rows none;
    const Table table = tableOf(kind);
    const bool answers = table != tableCount && (table != spans || records[spans].any());
    return answers ? records[table] : none;
}

Value clsMember::Columns(Text column, MemberRecordKind kind) const {
    // A member that is not there answers false here, not Null as for a missing column.
    if (kind == spansRecord && !records[spans].any()) return false;
    return valueOrNull(rowsOf(kind), column);
}

int clsMember::ColumnCount(MemberRecordKind kind) const {
    return static_cast<int>(rowsOf(kind).columns().size());
}

std::string clsMember::ColumnName(MemberRecordKind kind, int column) const {
    return column >= 0 && column < ColumnCount(kind) ? rowsOf(kind).columns()[column].name : std::string();
}

int clsMember::ColumnSize(Text column, MemberRecordKind kind) const {
    return columnSize(rowsOf(kind).columns(), column);
}

platform::Grid clsMember::GetRows(MemberRecordKind kind) const {
    if (kind != allLoads && !isList(kind)) return {};
    Rows rows = records[kind == allLoads ? loads : tableOf(kind)];
    return rows.eof() ? platform::Grid() : file->dbGetRows(rows, typeCodeOf(kind));
}

// For kinds that are no list both ends answer false, so a loop that waits for IsEOF would not stop
// on them.
bool clsMember::IsBOF(MemberRecordKind kind) const {
    return isList(kind) && rowsOf(kind).bof();
}

bool clsMember::IsEOF(MemberRecordKind kind) const {
    return isList(kind) && rowsOf(kind).eof();
}

// The three kinds of loads share one cursor: moving among the point loads moves the uniform and
// tapered ones as well.
void clsMember::MoveFirst(MemberRecordKind kind) {
    if (isList(kind)) records[tableOf(kind)].first();
}

void clsMember::MoveLast(MemberRecordKind kind) {
    if (isList(kind)) records[tableOf(kind)].last();
}

void clsMember::MoveNext(MemberRecordKind kind) {
    if (isList(kind)) records[tableOf(kind)].next();
}

void clsMember::MovePrevious(MemberRecordKind kind) {
    if (isList(kind)) records[tableOf(kind)].previous();
}

// Asks the file anew, since the open rows may be older than a deletion.
bool clsMember::isStored() const {
    return database().read({"SELECT 1 FROM Spans WHERE SpanID = ?", {spanID}}).any();
}

// Adds the rows of a member in the order of their links: Spans needs the key of the application,
// and Product that of Spans. Callers wrap it in together, so that a failure does not leave half a
// member selected.
void clsMember::addRows(const char* memberUse) {
    Database& db = database();
    if (!db.read({"SELECT 1 FROM Project WHERE ProjID = ?", {projectID}}).any())
        throw Error(platform::errNoCurrentRow,
                    "The project file does not hold the project of the new member.", "clsMember");
    const ColumnValues use = {{"ProjID", projectID}, {"MemUse", memberUse}};
    const std::int32_t appID = addRow(db, "Application", use);
    // A member that was deleted comes back under its old id. If 12 is selected but no longer
    // stored, the new row is 12 again; if it is still stored, Null lets the file choose the key.
    const bool wasDeleted = spanID > 0 && !isStored();
    const ColumnValues links = {
        {"ProjID", projectID}, {"AppID", appID}, {"SpanID", wasDeleted ? Value(spanID) : platform::Null{}}};
    const std::int32_t id = addRow(db, "Spans", links);
    const ColumnValues link = {{"SpanID", id}};
    addRow(db, "Product", link);
    moveTo(id);
}

// The rows must exist and be selected before the span and name can be changed, so addRows goes
// first. The id answered is that of the copy, taken over by then.
std::int32_t clsMember::AddMark(Text name) {
    together([&](clsMember& added) {
        added.addRows("Floor Joist");
        added.change(spans, "Span1", 20);
        added.EditMarkName(name);
    });
    return spanID;
}

void clsMember::AddFirstProject() {
    const ColumnValues geometry = {{"Mark", "New Type"}, {"Span1", 20}, {"UnbracedBottom", -1}};
    const ColumnValues joist = {
        {"Profile", "Parallel"}, {"SectionType", "Joist"}, {"MemType", "Joist"}, {"Glued", true}};
    together([&](clsMember& added) {
        // Fixed at 1, whatever project was set before; addRows throws if the file has no such
        // project.
        added.projectID = 1;
        added.addRows("Glued Floor Joist");
        added.change(spans, geometry);
        added.change(product, joist);
    });
}

void clsMember::AddNewApplication() {
    records[application].add();
}

void clsMember::DeleteMark() {
    Database& db = database();
    db.together([&] {
        // Spans goes before the unused applications are looked for, or this member's own would
        // still count as used.
        for (const char* table : {"Loads", "HoleInfo", "Product", "Spans"})
            db.run({"DELETE FROM " + std::string(table) + " WHERE SpanID = ?", {spanID}});
        db.run({deleteUnusedApplications});
    });
    // Only the rows are dropped. The id stays, which lets AddMark restore the member under it.
    records = {};
}

void clsMember::DeleteAllMarks(cJetODBC& file, std::int32_t projectID) {
    Database& db = file.dbConnection();
    db.together([&] {
        // Spans must be last: the other deletions find the project's members through it and would
        // match nothing once it is empty.
        for (const char* table : {"Loads", "HoleInfo", "Product", "Spans"})
            db.run({"DELETE FROM " + std::string(table) +
                        " WHERE SpanID IN (SELECT SpanID FROM Spans WHERE ProjID = ?)",
                    {projectID}});
        db.run({deleteUnusedApplications});
        // Comes after the members are gone, since a project that still has some is kept.
        deleteEmptyProject(db, projectID);
    });
}

}  // namespace selvara
