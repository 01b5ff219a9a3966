/*
 * Opens and closes the database file, fills statements with values and reads their results. A
 * connection also sets the name and the time limit that dbLockItem uses for its locks, and
 * disconnecting gives up whatever a held lock has not committed. Statements are built step by
 * step: QueryParm fills the next free placeholder and returns an empty statement when the value
 * leaves nothing to run. The grids that come back are ordered by column.
 */
#include "cJetODBC.h"

#include "Application.h"
#include "modTools.h"
#include "platform/Dates.h"
#include "platform/Error.h"
#include "platform/Files.h"
#include "platform/Numbers.h"
#include "platform/Texts.h"

namespace selvara {
namespace {

using platform::Error;
using platform::Grid;
using platform::Sql;
using platform::Text;
using platform::Value;
using platform::Values;

Value converted(const Value& value, cJetODBC::ParmType type) {
    const auto* text = std::get_if<std::string>(&value);
    switch (type) {
        case cJetODBC::ownType:
            return value;
        case cJetODBC::textType:
            return platform::textOf(value);
        case cJetODBC::numberType:
            // Text has to be a number as a whole; a value of another type passes as it is.
            return text ? platform::strictNumber(*text) : value;
        case cJetODBC::dateType:
            break;
    }
    // Only dateType gets here.
    if (!text) return platform::as<platform::Date>(value);
    if (const std::optional<platform::Date> date = platform::parseDate(*text)) return *date;
    throw Error(platform::errTypeMismatch, "\"" + *text + "\" is no date.", "cJetODBC.QueryParm");
}

// Decides what QueryParm may replace by Null: zero for a number, "" or "~NULL" for a text. Dates
// and values of their own type never count as empty.
bool isEmpty(const Value& value, cJetODBC::ParmType type) {
    const auto* text = std::get_if<std::string>(&value);
    if (type == cJetODBC::numberType)
        return (text ? platform::leadingNumber(*text) : platform::as<double>(value)) == 0;
    return type == cJetODBC::textType && text && (text->empty() || *text == "~NULL");
}

}  // namespace

void cJetODBC::dbConnect() {
    dbConnect(platform::Path());
}

void cJetODBC::dbConnect(const platform::Path& file, platform::Use use, Text user) {
    // Must come first: it rolls back under the old connection and removes the old marker file
    // before both are replaced below.
    dbDisconnect();
    const Application application(host);
    database = platform::Database::open(
        file.empty() ? application.Path(platform::Folder::commonData) / "Default.mdb" : file, use);

    lockMinutes = platform::as<std::int16_t>(host.setting("MAXLOCKTIME"));
    // With a limit of 0 minutes, dbLockItem would take every earlier lock for expired and delete
    // it.
    if (lockMinutes == 0) lockMinutes = 30;

    std::string owner(user);
    // The name given by the caller wins, then the host's user name in capitals, then a fixed one,
    // so the lock name never starts from an empty owner.
    if (owner.empty()) owner = platform::upper(platform::trimmed(host.userName()));
    if (owner.empty()) owner = "noname";
    const platform::Path folder = host.folder(platform::Folder::temporary);
    lockName = UniqueTempName(owner, folder);
    markerFile = folder / (lockName + ".tmp");
}

void cJetODBC::dbDisconnect() {
    try {
        // A held lock means an open transaction, since dbLockItem begins one after it has stored
        // its rows.
        if (heldKey != 0) database.rollBack();  // the lock's rows stay until their time is up
    } catch (const Error&) {
        // The changes were given up; closing the file does the same.
    }
    heldKey = 0;
    std::error_code ignored;
    // The overload with an error code does not throw, so a marker that is already gone or in use
    // cannot stop the closing.
    if (!markerFile.empty()) std::filesystem::remove(markerFile, ignored);
    markerFile.clear();
    database.close();
}

// Finds the placeholder with this number, counted from 0, and skips those inside quotes. In "A =
// '?' AND B = ? AND C = ?" number 1 is the one after C. A doubled quote inside a text closes and
// reopens it at once, so the state stays right.
std::size_t cJetODBC::placeholder(Text sql, std::size_t number) {
    char quote = 0;
    for (std::size_t i = 0; i < sql.size(); ++i) {
        if (quote) {
            if (sql[i] == quote) quote = 0;
        } else if (sql[i] == '\'' || sql[i] == '"') {
            quote = sql[i];
        } else if (sql[i] == '?' && number-- == 0) {
            return i;
        }
    }
    return Text::npos;
}

Sql cJetODBC::QueryParm(Sql query, const Value& value, ParmType type, EmptyValue whenEmpty) {
    // Null is an error for numbers and dates, while for the other types it drops the whole
    // statement.
    if (platform::isNull(value)) {
        if (type == numberType || type == dateType)
            throw Error(platform::errInvalidNull, "Invalid use of Null", "cJetODBC.QueryParm");
        return {};
    }
    // Each bound value fills one mark, so the number of bound values is also the number of the
    // next free mark. Calls must therefore follow the order of the marks in the text.
    if (placeholder(query.text, query.bound.size()) == Text::npos) return {};
    if (whenEmpty != keepEmpty && isEmpty(value, type)) {
        if (whenEmpty == emptyDropsStatement) return {};
        query.bound.push_back(platform::Null{});
    } else {
        query.bound.push_back(converted(value, type));
    }
    return query;
}

Sql cJetODBC::QueryParm(Sql query, const Values& list) {
    const std::size_t place = placeholder(query.text, query.bound.size());
    if (place == Text::npos) return {};
    // One mark grows into one for each value: "IN (?)" with three values becomes "IN (?, ?, ?)".
    // Marks and bound values grow alike, so a later call still finds its place. An empty list
    // removes the mark.
    query.text.replace(place, 1, platform::join(std::vector<std::string>(list.size(), "?"), ", "));
    query.bound.insert(query.bound.end(), list.begin(), list.end());
    return query;
}

platform::Rows cJetODBC::dbQuerySQL(const Sql& sql, bool readOnly) {
    return readOnly ? database.read(sql) : database.edit(sql);
}

Grid cJetODBC::dbListSQL(const Sql& sql) {
    platform::Rows rows = database.read(sql);
    return rows.any() ? rows.rest() : Grid();
}

Value cJetODBC::dbQueryItem(const Sql& sql) {
    try {
        const platform::Rows rows = database.read(sql);
        if (rows.any()) return rows[0];
    } catch (const Error&) {
        // The callers take a missing value and a missing table alike.
    }
    return platform::Null{};
}

int cJetODBC::dbExecuteSQL(const Sql& sql) {
    return database.run(sql);
}

Grid cJetODBC::dbGetRows(platform::Rows& rows, Text loadType) {
    if (rows.eof()) return {};
    Grid grid;
    if (loadType.empty()) {
        // Reading everything moves the caller's position, so it is kept and restored.
        const int position = rows.position();
        rows.first();
        grid = rows.rest();
        rows.go(position);
    } else {
        grid = dbListSQL({"SELECT * FROM Loads WHERE SpanID = ? AND TypeCode = ? ORDER BY rowid",
                          {rows["SpanID"], std::string(loadType)}});
    }
    // The name goes behind the values of its column, so each column is one entry longer than the
    // number of rows. An empty grid gets no names.
    for (std::size_t i = 0; i < grid.size(); ++i) grid[i].push_back(rows.columns()[i].name);
    return grid;
}

// Gives a value the form that its column holds, which dbCheckQuery relies on before writing. Small
// integers are range-typed first and then carried as 32 bits, and texts lose their outer blanks.
Value cJetODBC::dbCNull(const Value& value, platform::ColumnType type) {
    using platform::ColumnType;
    switch (type) {
        case ColumnType::yesNo:
            return platform::as<bool>(value);
        case ColumnType::int16:
            return std::int32_t{platform::as<std::int16_t>(value)};
        case ColumnType::int32:
        case ColumnType::counter:
            return platform::as<std::int32_t>(value);
        case ColumnType::single:
            // Passing through float first leaves only the precision that the column can keep.
            return platform::widened(platform::as<float>(value));
        case ColumnType::real:
            return platform::as<double>(value);
        case ColumnType::text:
        case ColumnType::memo:
            return platform::trimmed(platform::textOf(value));
        case ColumnType::date:
            break;
    }
    const auto* text = std::get_if<std::string>(&value);
    const std::optional<platform::Date> date = text ? platform::parseDate(*text) : std::nullopt;
    // A text that is no date, like a value that is no text, goes back unchanged instead of raising
    // an error.
    return date ? Value(*date) : value;
}

}  // namespace selvara
