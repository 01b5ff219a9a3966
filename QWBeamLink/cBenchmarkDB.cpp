// Members as rows of the benchmark store.
#include "cBenchmarkDB.h"

#include "platform/Dates.h"
#include "platform/Numbers.h"

namespace mirevo {
namespace {

using platform::as;
using platform::Database;
using platform::Rows;
using platform::Text;
using platform::Value;

// Type codes of CFmt.
enum TypeCode : std::int16_t {
    // The numbers have gaps: 9, 10 and 13 to 16 stand for no type here, and CFmt answers them with
    // Null.
    emptyCode = 0,
    nullCode = 1,
    int16Code = 2,
    int32Code = 3,
    singleCode = 4,
    doubleCode = 5,
    currencyCode = 6,
    dateCode = 7,
    textCode = 8,
    booleanCode = 11,
    anyCode = 12,
    byteCode = 17,
};

// The columns of each table with the fields that they hold, for writing and for reading.

template <class Column>
void eachColumn(Member& member, Column column) {
    // The fields are passed by reference, so one list serves both ways: addRow hands in a callback
    // that copies each field into a row, readRow one that overwrites it. A line added here takes
    // effect in both, and the table must have the column.
    column("LeftOverhangLength", member.LeftOverhangLength);
    column("MainSpanLength", member.MainSpanLength);
    column("RightOverhangLength", member.RightOverhangLength);
    column("MemberTypeID", member.MemberTypeID);
    column("SupportWidth_Left", member.SupportWidth[QW_Left]);
    column("SupportWidth_Right", member.SupportWidth[QW_Right]);
    column("SupportMaterial_Left", member.SupportMaterial[QW_Left]);
    column("SupportMaterial_Right", member.SupportMaterial[QW_Right]);
    column("BearingLocation_Left", member.BearingLocation[QW_Left]);
    column("BearingLocation_Right", member.BearingLocation[QW_Right]);
}

template <class Column>
void eachColumn(Settings& settings, Column column) {
    // Action, CodeEdition and UOMLength have no column, so reading leaves them as they are in the
    // member.
    column("BuildCode", settings.BuildCode);
    column("DesignMeth", settings.DesignMeth);
    column("User", settings.User);
    column("MembType", settings.MembType);
    column("CeilingType", settings.CeilingType);
    column("AllowUnbalancedSnowLoading", settings.AllowUnbalancedSnowLoading);
    column("UseGlueNailedDecking", settings.UseGlueNailedDecking);
    column("LoadDurationFactorFloor", settings.LoadDurationFactorFloor);
    column("LoadDurationFactorSnow", settings.LoadDurationFactorSnow);
    column("LoadDurationFactorRoof", settings.LoadDurationFactorRoof);
    column("LoadDurationFactorWind", settings.LoadDurationFactorWind);
    column("LoadDurationFactorSeismic", settings.LoadDurationFactorSeismic);
    column("LoadDurationFactorDead", settings.LoadDurationFactorDead);
    column("RoofSlope", settings.RoofSlope);
    column("MemberSlope", settings.MemberSlope);
    column("DoAlternateDeflectionCheck", settings.DoAlternateDeflectionCheck);
    column("SheatingPanelID", settings.SheathingPanelID);  // the column is spelled so
    column("AllowMemberIncrease", settings.AllowMemberIncrease);
    column("UserName", settings.UserName);
    column("UserPhone", settings.UserPhone);
    column("ProjectName", settings.ProjectName);
    column("ProjectLocation", settings.ProjectLocation);
    column("ProjectNumber", settings.ProjectNumber);
    column("ReleaseNumber", settings.ReleaseNumber);
    column("ApplicationType", settings.ApplicationType);
    column("StructuralClass", settings.StructuralClass);
    column("ConcentratedLoadRequirement", settings.ConcentratedLoadRequirement);
    column("WetUse", settings.WetUse);
    column("WoodReductions", settings.WoodReductions);
    column("Profile", settings.Profile);
}

// The locations are stored with the load's offset in them, and leave them so in the load: save a copy.
template <class Column>
void eachColumn(Load& load, Column column) {
    // Locals stand between the columns and the load, because the locations are reached through
    // methods and not as fields. When reading, the callback overwrites these two.
    double start = load.StartLocation(), end = load.EndLocation();
    column("IsApplicationLoad", load.IsApplicationLoad);
    column("TypeOfLoad", load.TypeOfLoad);
    column("LoadGroupID", load.LoadGroupID);
    column("StartMagnitudeDead", load.StartMagnitudeDead);
    column("EndMagnitudeDead", load.EndMagnitudeDead);
    column("StartMagnitudeLive", load.StartMagnitudeLive);
    column("EndMagnitudeLive", load.EndMagnitudeLive);
    column("StartLocation", start);
    column("EndLocation", end);
    column("LiveLoadClassification", load.LiveLoadClassification);
    column("ReplacesApplicationLoad", load.ReplacesApplicationLoad);
    column("Comments", load.Comments);
    // Needed for reading. When saving, they put the offset in a second time: an end of 100 with an
    // offset of 3.5 is read as 103.5, set as 103.5 and would then be read as 107.
    load.StartLocation(start);
    load.EndLocation(end);
}

template <class Column>
void eachColumn(Product& product, Column column) {
    // Quantity, the support widths and the bearing clips are not stored, so a product that is read
    // back has their defaults.
    column("Series", product.Series);
    column("LeftEndDepth", product.LeftEndDepth);
    column("RightEndDepth", product.RightEndDepth);
    column("TributaryWidth", product.TributaryWidth);
    column("Treatment", product.Treatment);
    column("Plies", product.Plies);
    column("Profile", product.Profile);
    column("RidgeDepth", product.RidgeDepth);
}

// Empty text is stored as Null; take turns it into empty text again, so the two are not told apart
// in the store. Strings choose this overload over the template below.
Value stored(const std::string& text) {
    return text.empty() ? Value() : Value(text);
}
template <class Number>
Value stored(Number number) {
    return number;
}

// With textCode CFmt answers with a string for whatever the column holds, Null included, so the
// get can't fail.
void take(std::string& field, const Value& value) {
    field = std::get<std::string>(cBenchmarkDB::CFmt(value, textCode));
}
template <class Number>
void take(Number& field, const Value& value) {
    field = as<Number>(value);
}

template <class Record>
void addRow(Database& store, const std::string& table, Record& record, Value memberID = {}) {
    // The condition picks no row: the query only supplies the table's columns for the row that is
    // added.
    Rows row = store.edit({"SELECT rowid, * FROM " + table + " WHERE 0"});
    row.add();
    // A row of Members comes without a memberID, as it is the one that the others refer to.
    if (!isNull(memberID)) row.set("MemberID", memberID);
    eachColumn(record, [&](Text column, const auto& field) { row.set(column, stored(field)); });
    row.update();
}

template <class Record>
void readRow(const Rows& row, Record& record) {
    eachColumn(record, [&](Text column, auto& field) { take(field, row[column]); });
}

// Asks whether the number is inside rather than outside, so that NaN, which fails every
// comparison, raises the overflow as well.
double within(double number, double least, double most) {
    if (number >= least && number <= most) return number;
    throw platform::Error(platform::errOverflow, "Overflow", "cBenchmarkDB.CFmt");
}

}  // namespace

// Only builds the path; whether the file exists is asked anew by each Save and Read. The member is
// held by reference and must outlive this object.
cBenchmarkDB::cBenchmarkDB(const platform::Host& host, Member& member)
    : file(host.folder(platform::Folder::documents) / "Vostrel" / "Selvara" / "Benchmark.mdb"),
      member(member) {}

void cBenchmarkDB::Save() {
    if (!std::filesystem::exists(file)) return;
    Database store = Database::open(file);
    // The rows of all four tables are written as one unit, so a failure at a late product also
    // takes back the member, its settings and its loads.
    store.together([&] {
        addRow(store, "Members", member);
        // Fetched before any other row is added, while the last key is still that of the member.
        // The rows below carry it as their MemberID.
        const std::int32_t id = store.lastKey();
        addRow(store, "Settings", *member.Settings(), id);
        for (std::int32_t i = 1; i <= member.Loads_Count(); ++i) {
            // A copy, since eachColumn changes the locations of the load that it is given.
            Load load = *member.Loads(i);
            addRow(store, "Loads", load, id);
        }
        for (std::int32_t i = 1; i <= member.Products_Count(); ++i)
            addRow(store, "Products", *member.Products(i), id);
    });
}

void cBenchmarkDB::Read(std::int32_t memberID) {
    if (!std::filesystem::exists(file)) return;
    const Database store = Database::open(file, {.readOnly = true});
    const auto select = [&](const char* rows) {
        return store.read({std::string("SELECT * FROM ") + rows, {memberID}});
    };

    // Looked up before anything is changed, so an unknown ID leaves the member untouched.
    const Rows members = select("Members WHERE ID = ?");
    if (!members.any()) return;
    readRow(members, member);
    readRow(select("Settings WHERE MemberID = ?"), *member.Settings());

    // Loads of one group keep their order: the first application load is the base load.
    for (Rows row = select("Loads WHERE MemberID = ? ORDER BY LoadGroupID, rowid"); row.any(); row.next()) {
        // The new load is the last one, so Loads_Count is its index. The first application load
        // becomes the base load, unless the member already has one; later ones are set as the
        // additional load. Saved as wind, base, partition, the loads come back as base, partition,
        // wind, with base at 1 and partition at 2.
        const std::shared_ptr<Load> load = member.AddLoad();
        readRow(row, *load);
        if (!load->IsApplicationLoad) continue;
        if (member.BaseLoad())
            member.BaseAdditionalLoadIndex(member.Loads_Count());
        else
            member.BaseLoadIndex(member.Loads_Count());
    }
    // In the order of their keys, which is the order in which Save added them.
    for (Rows row = select("Products WHERE MemberID = ? ORDER BY ID"); row.any(); row.next())
        readRow(row, *member.AddProduct());
}

Value cBenchmarkDB::CFmt(const Value& value, std::int16_t type) {
    const std::string text = platform::textOf(value);
    switch (type) {
        // Both codes only turn empty text into Null and pass other values on unconverted.
        case emptyCode:
        case nullCode:
            return text.empty() ? Value() : value;
        // Narrowed to 16 bits first, so that 40000 raises an overflow, then widened for the Value.
        case int16Code:
            return std::int32_t{as<std::int16_t>(value)};
        case int32Code:
            return as<std::int32_t>(value);
        case singleCode:
            return platform::widened(as<float>(value));
        case doubleCode:
            return as<double>(value);
        // The range is checked before rounding to four decimals, ties to even: 0.123456 becomes
        // 0.1235.
        case currencyCode:
            return platform::roundEven(within(as<double>(value), -922337203685477.5, 922337203685477.5), 4);
        // A date passes unchanged. Anything else is parsed from its text, and text that is no
        // date, such as "abc", gives the zero date instead of an error.
        case dateCode:
            if (std::holds_alternative<platform::Date>(value)) return value;
            return platform::parseDate(text).value_or(platform::Date{});
        case textCode:
            return text;
        case booleanCode:
            return as<bool>(value);
        // Null becomes empty text here, the reverse of what emptyCode and nullCode do.
        case anyCode:
            return isNull(value) ? Value(text) : value;
        // Rounded before the check, ties to even: 254.5 gives 254 and 255.4 still fits as 255,
        // while 255.5 becomes 256 and overflows.
        case byteCode:
            return platform::toInt32(within(platform::roundEven(as<double>(value)), 0, 255));
        default:
            return {};
    }
}

}  // namespace mirevo
