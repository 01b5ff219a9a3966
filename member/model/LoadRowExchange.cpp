// The loads as rows of a grid and as records of the project file.
#include "RowExchange.h"
#include "clsLoading.h"
#include "platform/Numbers.h"
#include "platform/Texts.h"

namespace selvara {
namespace {

// These are the columns that a project file stores. They serve when there is no file.
constexpr platform::Text fileColumns =
    "LoadID SpanID TypeCode StLiveLoad StDeadLoad EndLiveLoad EndDeadLoad StartLoc EndLoc Units LoadDur "
    "LoadDurIndex AddOrReplace Desc";

// What a grid shows of each kind of load, and of all.
constexpr platform::Text gridColumns[] = {
    "Index StLiveLoad StDeadLoad StartLoc ",
    "Index StLiveLoad StDeadLoad StartLoc EndLoc ",
    "Index StLiveLoad EndLiveLoad StDeadLoad EndDeadLoad StartLoc EndLoc ",
};
// These follow the columns of the kind directly, which is why each of those strings ends with a
// space.
constexpr platform::Text sharedColumns = "UseOC LoadDurIndex AddOrReplace LoadID SpanID Desc ApplicationLoad";

// The values index gridColumns, so both must keep the same order.
enum GridKind { pointGrid, uniformGrid, taperedGrid };

// The values decide here, not just the type code: a U row whose ends differ is shown as tapered,
// or its end values would be hidden. A row entered as T stays tapered even when it is level.
GridKind gridKindOf(const LoadRow& load) {
    if (load.PointLoad()) return pointGrid;
    const bool level = load.StartingLL == load.EndingLL && load.StartingDL == load.EndingDL;
    return level && load.TypeCode != "T" ? uniformGrid : taperedGrid;
}

// Records go by the type code alone, so a row can be uniform in the file and tapered in the grid.
MemberRecordKind recordKindOf(const LoadRow& load) {
    if (load.PointLoad()) return pointLoads;
    return load.TypeCode == "U" ? uniformLoads : taperedLoads;
}

// The unit tells whether a load is given for each unit of spacing.
const char* unitOf(bool pointLoad, bool useOC) {
    // The same text can mean two things: plf is per spacing for a point load but not for a
    // distributed one. isPerSpacing therefore needs the kind of load to read it back.
    if (pointLoad) return useOC ? "plf" : "lb";
    return useOC ? "psf" : "plf";
}

// GetRow looks up its cells by these names, so each name in gridColumns and sharedColumns needs an
// entry here.
RowValues valuesOf(const LoadRow& load, float duration) {
    using platform::widened;
    const std::string units = unitOf(load.PointLoad(), load.UseOC);
    return {
        {"Index", load.GridIndex},
        {"TypeCode", load.TypeCode},
        {"StLiveLoad", widened(load.StartingLL)},
        {"EndLiveLoad", widened(load.EndingLL)},
        {"StDeadLoad", widened(load.StartingDL)},
        {"EndDeadLoad", widened(load.EndingDL)},
        {"StartLoc", widened(load.StartLocation)},
        {"EndLoc", widened(load.EndLocation)},
        {"Units", units},
        {"UseOC", load.UseOC ? 1 : 0},
        {"LoadDurIndex", load.LoadDurationIndex},
        {"LoadDur", widened(duration)},
        {"AddOrReplace", load.AddOrReplace},
        {"ApplicationLoad", load.ApplicationLoad},
        {"LoadID", load.LoadID},
        {"SpanID", load.SpanID},
        {"Desc", load.Notes},
    };
}

// Small letters are accepted and stored as capitals, since the rest of the code compares with
// capitals.
std::string typeCodeIn(const RecordReader& record) {
    const std::string code = platform::upper(record.text("TypeCode"));
    if (code == "U" || code == "T" || code == "P") return code;
    throw platform::Error(platform::errTypeMismatch, "\"" + code + "\" is no type of load.");
}

// Older files hold -1 for a load that replaces.
std::int16_t replacesIn(const RecordReader& record) {
    const auto stored = record.number<std::int16_t>("AddOrReplace");
    // Both -1 and 1 become 1, the value that the checks and the hand-over compare with; 2, for
    // example, is refused.
    if (stored >= -1 && stored <= 1) return stored != 0;
    throw platform::Error(platform::errTypeMismatch, "It neither adds nor replaces.");
}

// The type is read first because it decides how the end values, the end place and the unit are
// read.
LoadRow loadIn(const RecordReader& record) {
    LoadRow load;
    load.TypeCode = typeCodeIn(record);
    load.StartingLL = record.number<float>("StLiveLoad", true);
    load.StartingDL = record.number<float>("StDeadLoad", true);
    const bool uniform = load.TypeCode == "U", tapered = load.TypeCode == "T";  // only it stores end values
    // A uniform load takes its start value for both ends, whatever the record holds for the end.
    load.EndingLL = uniform ? load.StartingLL : record.number<float>("EndLiveLoad", tapered);
    load.EndingDL = uniform ? load.StartingDL : record.number<float>("EndDeadLoad", tapered);
    load.StartLocation = record.number<float>("StartLoc", true);
    load.EndLocation = record.number<float>("EndLoc", !load.PointLoad());
    load.UseOC = isPerSpacing(record.text("Units"), load.PointLoad());
    // A live load at either end is enough, so a triangle that starts at 0 counts too.
    const bool hasLiveLoad = load.StartingLL != 0 || load.EndingLL != 0;
    load.LoadDurationIndex = record.number<std::int16_t>("LoadDurIndex", hasLiveLoad);
    load.AddOrReplace = replacesIn(record);
    load.LoadID = record.number<std::int32_t>("LoadID");
    load.SpanID = record.number<std::int32_t>("SpanID");
    load.Notes = record.text("Desc");
    // The stored columns do not include this one; a record without it is an entered load.
    load.ApplicationLoad = record.has("ApplicationLoad") && record.number<bool>("ApplicationLoad");
    return load;
}

}  // namespace

// Both units that fit the kind of load are tried. For a distributed load psf yields true and plf
// false; lb fits only a point load and is an error here.
bool isPerSpacing(platform::Text units, bool pointLoad) {
    for (const bool useOC : {false, true})
        if (platform::sameText(units, unitOf(pointLoad, useOC))) return useOC;
    throw platform::Error(platform::errTypeMismatch, "\"" + std::string(units) + "\" is no unit of a " +
                                                         (pointLoad ? "point load." : "distributed load."));
}

clsLoading::clsLoading() : RowTable(platform::split(fileColumns, " ")) {}

LoadCells clsLoading::GetRow(int number) const {
    const LoadRow& load = row(number);
    const RowValues values = valuesOf(load, UserLoadDuration(load.LoadDurationIndex));
    // The kind goes out with the cells because it determines which columns they are.
    LoadCells result{gridKindOf(load), {}};
    const std::string columns = std::string(gridColumns[result.Kind]).append(sharedColumns);
    for (const std::string& column : platform::split(columns, " ")) result.Cells.push_back(values.at(column));
    return result;
}

platform::Grid clsLoading::GetRows(MemberRecordKind kind) const {
    std::vector<RowValues> rows;
    for (const LoadRow& load : table) {
        // Application loads are left out even when all loads are asked for.
        const bool asked = kind == allLoads || kind == recordKindOf(load);
        if (asked && !load.ApplicationLoad)
            rows.push_back(valuesOf(load, UserLoadDuration(load.LoadDurationIndex)));
    }
    return rowArray(columns, rows);
}

platform::Grid clsLoading::GetRows(MemberRecordKind kind, const MemberRecords& file) {
    return recordsOf(file, kind);
}

void clsLoading::SetRows(const platform::Grid& rows) {
    // The rows are added to a copy of the table, which replaces this one only after the last
    // record. If a record is refused halfway, the table keeps its former rows. Rows already there
    // stay in front of the new ones.
    clsLoading filled = *this;
    RecordReader record(rows);
    record.each("Load", [&] { filled.Append(loadIn(record)); });
    *this = std::move(filled);
}

}  // namespace selvara
