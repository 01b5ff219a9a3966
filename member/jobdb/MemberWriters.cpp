// What changes the rows of a member.
#include <algorithm>
#include <span>

#include "MemberColumns.h"
#include "MemberUse.h"
#include "ProjectRows.h"
#include "clsMember.h"
#include "platform/Numbers.h"
#include "platform/Texts.h"

namespace selvara {
namespace {

using platform::Error;
using platform::Grid;
using platform::Rows;
using platform::Text;
using platform::Value;
using ColumnValues = cJetODBC::ColumnValues;

// A letter in EmptyFor is a type code, and a load of that type is stored without the column. "UP"
// thus leaves the column out for U and P and keeps it for T.
struct LoadColumn {
    const char* Name;
    const char* EmptyFor;  // these types of loads
};
constexpr LoadColumn loadColumns[] = {
    // clang-format off
    {"TypeCode",     ""  },
    {"StLiveLoad",   ""  },
    {"StDeadLoad",   ""  },
    {"EndLiveLoad",  "UP"},
    {"EndDeadLoad",  "UP"},
    {"StartLoc",     ""  },
    {"EndLoc",       "P" },
    {"Units",        ""  },
    {"LoadDurIndex", ""  },
    {"AddOrReplace", "P" },
    {"Desc",         ""  },
    // clang-format on
};

// A grid is a list of columns, and the last entry of a column is its name, so a column may not be
// without entries. The answer refers into the grid, which must outlive it.
const platform::Values& columnNamed(const Grid& rows, Text name) {
    for (const platform::Values& column : rows) {
        if (platform::sameText(textOf(column.back()), name)) return column;
    }
    throw Error(platform::errNoSuchColumn, "The rows have no column \"" + std::string(name) + "\".",
                "clsMember");
}

ColumnValues loadValues(const Grid& rows, std::size_t row) {
    const std::string type = textOf(columnNamed(rows, "TypeCode")[row]);
    ColumnValues values;
    for (const LoadColumn& column : loadColumns) {
        // An empty type has to be ruled out first, because find answers 0 for an empty text and
        // would then drop all the columns. For P the end loads, EndLoc and AddOrReplace fall out,
        // so 7 of the 11 columns remain.
        const bool isEmpty = !type.empty() && Text(column.EmptyFor).find(type) != Text::npos;
        if (!isEmpty) values.emplace_back(column.Name, columnNamed(rows, column.Name)[row]);
    }
    return values;
}

ColumnValues holeValues(const Grid& rows, std::size_t row) {
    ColumnValues values;
    for (const char* column : {"Shape", "Height", "Width", "Location", "Desc"})
        values.emplace_back(column, columnNamed(rows, column)[row]);
    return values;
}

std::vector<ColumnValues> storedRows(const Grid& rows, ColumnValues (*valuesOf)(const Grid&, std::size_t)) {
    std::vector<ColumnValues> stored;
    const std::size_t count = rows.empty() ? 0 : rows[0].size() - 1;  // the last one holds the names
    for (std::size_t row = 0; row < count; ++row) stored.push_back(valuesOf(rows, row));
    return stored;
}

// The row must already be in add or edit. Values are set in their order, so when a column occurs
// twice the later value counts, which some callers rely on.
void store(Rows& row, const ColumnValues& values) {
    for (const auto& [column, value] : values) row.set(column, value);
    row.update();
}

void addTo(Rows& rows, const ColumnValues& values) {
    rows.add();
    store(rows, values);
}

}  // namespace

void clsMember::change(Table table, const ColumnValues& values) {
    Rows row = own(table);
    row.edit();
    store(row, values);
}

void clsMember::change(Table table, const char* column, const Value& value) {
    ColumnValues values;
    values.emplace_back(column, value);
    change(table, values);
}

void clsMember::EditMarkName(Text name) {
    change(spans, "Mark", fitting(database(), "Spans", "Mark", platform::trimmed(name)));
}

void clsMember::UpdateGeometry(const MemberValues& member) {
    ColumnValues values = storedValues(spansColumns, member);
    // storedValues has already given a Qty; this second one is set after it and wins, so a
    // quantity of 0 is stored as 1.
    values.emplace_back("Qty", std::max<int>(member.Qty, 1));
    change(spans, values);
}

void clsMember::SaveTributary(float feet) {
    // The stored number is narrowed to float before the comparison, since a double such as 0.1
    // would never equal 0.1f and the row would be written again without need.
    if (platform::as<float>(own(spans)["Tributary"]) != feet)
        change(spans, "Tributary", platform::widened(feet));
}

void clsMember::SaveAppClass(const MemberValues& member) {
    change(application, storedValues(applicationColumns, member));
}

void clsMember::SaveMemberUse(int typeUse) {
    // An index outside the table is ignored without an error and changes nothing.
    if (typeUse < 0 || typeUse >= static_cast<int>(std::size(memberUses))) return;
    const MemberUse& use = memberUses[typeUse];
    database().together([&] {
        // A member may have no product row yet. Then only the application's word is stored, and
        // TypeUse answers floorBeam whatever that word is.
        if (records[product].any()) {
            change(product, "MemType", use.MemType);
            if (use.Glued) change(product, "Glued", *use.Glued);
        }
        change(application, "MemUse", use.MemUse);
    });
}

// Reads back what SaveMemberUse stores, from the rows that are held now. Two cases come before the
// words: product rows without any columns count as a glued floor joist, and a product table
// without a row for this member as a floor beam.
int clsMember::TypeUse() const {
    if (records[product].columns().empty()) return gluedFloorJoist;
    if (!records[product].any()) return floorBeam;
    const auto contains = [&](MemberRecordKind kind, const char* column, const char* word) {
        return platform::hasText(textOf(Columns(column, kind)), word);
    };
    const bool isFloor = contains(applicationRecord, "MemUse", "Floor");
    const bool isBeam = contains(productRecord, "MemType", "Beam");
    // Snow stands in another column for each kind, as in memberUses: a beam has it in MemUse, a
    // joist in MemType beside the use "Roof". Glued counts only for a floor joist, so the flag of
    // another product has no effect.
    return typeUseOf({.Floor = isFloor,
                      .Beam = isBeam,
                      .Glued = isFloor && !isBeam && platform::as<bool>(Columns("Glued", productRecord)),
                      .Snow = isBeam ? contains(applicationRecord, "MemUse", "Snow")
                                     : contains(productRecord, "MemType", "Snow")});
}

void clsMember::updateProduct(const MemberValues& member) {
    ColumnValues values = storedValues(productColumns, member);
    std::ranges::move(storedValues(hangerColumns, member), std::back_inserter(values));
    change(product, values);
}

void clsMember::UpdateDesignColumn(Text column, const Value& value) {
    const Rows row = own(product);
    for (const platform::Column& each : row.columns()) {
        // The name is matched without regard to case, but the row's own spelling and column type
        // are what the change is made with.
        if (platform::sameText(each.name, column))
            return change(product, each.name.c_str(), cJetODBC::dbCNull(value, each.type));
    }
    throw Error(platform::errNoSuchColumn, "A product has no \"" + std::string(column) + "\".", "clsMember");
}

// Removes the member's stored rows and adds the given ones, so an empty list clears the table. The
// callers build the values first, and a grid that lacks a column throws before a row is removed.
// The held cursor is exchanged only after the whole change, so an error leaves the old one in
// place.
void clsMember::replace(Table table, std::vector<ColumnValues> rows) {
    Rows stored;
    database().together([&] {
        own(spans);
        stored = openTable(table, spanID);
        for (; !stored.eof(); stored.next()) stored.remove();
        for (ColumnValues& values : rows) {
            values.emplace_back("SpanID", spanID);
            addTo(stored, values);
        }
    });
    records[table] = stored;
}

void clsMember::UpdateLoads(const Grid& rows) {
    replace(loads, storedRows(rows, loadValues));
}

void clsMember::UpdateHoles(const Grid& rows) {
    replace(holes, storedRows(rows, holeValues));
}

void clsMember::AppendLoad(LoadRow load, float duration) {
    if (!load.PointLoad()) {
        // The type of a load that isn't a point load is decided anew, whatever it came with. Live
        // loads of 40 and 40 with dead loads of 10 and 15 make it "T", because both pairs must be
        // level for "U".
        const bool isLevel = load.StartingLL == load.EndingLL && load.StartingDL == load.EndingDL;
        load.TypeCode = isLevel ? "U" : "T";
    }
    clsLoading one;
    one.Append(load);
    // The single load passes through a grid, so it leaves out the same columns as in UpdateLoads.
    ColumnValues values = loadValues(one.GetRows(allLoads), 0);
    values.emplace_back("SpanID", own(spans)["SpanID"]);
    // A duration below 10 is taken as a factor and stored in per cent: 1.15 becomes 115, while 115
    // stays.
    values.emplace_back("LoadDur", platform::widened(duration < 10 ? duration * 100 : duration));
    addTo(records[loads], values);
}

void clsMember::SaveGeometry(const MemberValues& member) {
    const ColumnValues defaults = {{"Qty", 1}, {"BearingLocation", 0}, {"CheckPerformance", true}};
    Clone().together([&](clsMember& other) {
        other.addRows("");
        other.EditMarkName(other.CurMarkID());
        other.UpdateGeometry(member);
        // This must follow UpdateGeometry, which has just written the member's own values: a
        // quantity of 3 goes back to 1 in the new rows.
        other.change(spans, defaults);
    });
}

// Adds a product row, where updateProduct changes the one that exists. Without saveHangers the
// hanger columns are not set at all.
void clsMember::SaveProduct(const MemberValues& member, bool saveHangers) {
    ColumnValues values = storedValues(productColumns, member);
    if (saveHangers) std::ranges::move(storedValues(hangerColumns, member), std::back_inserter(values));
    values.emplace_back("SpanID", own(spans)["SpanID"]);
    addTo(records[product], values);
}

}  // namespace selvara
