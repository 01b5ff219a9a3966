// The check and the upgrade of a project file.
#include "ProjectFile.h"

#include <algorithm>
#include <optional>
#include <vector>

#include "OldProject.h"
#include "member/products/clsSystem.h"
#include "member/services/BuildingCodes.h"
#include "member/services/cJetODBC.h"
#include "platform/Database.h"
#include "platform/Error.h"
#include "platform/Numbers.h"
#include "platform/Texts.h"

namespace selvara {
namespace {

using platform::as;
using platform::Column;
using platform::ColumnType;
using platform::Database;
using platform::Error;
using platform::Text;
using enum ColumnType;

constexpr const char* currentVersion = "7.0.4";

// What the per cent of older rows mean as LoadDurationIndex. 100 on a roof stands for snow, and the shortest
// ones for wind, of which more counts than of an earthquake.
constexpr const char* indexOfLoad =
    "CASE LoadDur WHEN 90 THEN 0 WHEN 100 THEN 1 WHEN 115 THEN 2 WHEN 125 THEN 3 WHEN 133 THEN 4 "
    "WHEN 160 THEN 4 END";
constexpr const char* indexOfApplication =
    "CASE LoadDur WHEN 90 THEN 0 WHEN 100 THEN 2 - (MemUse LIKE '%Floor%') WHEN 115 THEN 2 "
    "WHEN 125 THEN 3 WHEN 133 THEN 4 WHEN 160 THEN 4 END";
// The code of 2021; or that of 2009, the last to take wind at the level at which older files have it.
constexpr const char* oldBuildingCode =
    "iif(4 IN (SELECT LoadDurIndex FROM Loads UNION ALL SELECT LoadDurIndex FROM Application), 65537, 65568)";

// A column that older files lack, or hold as a text or in fewer characters, and what rows from before its
// time get.
struct NewColumn {
    const char *Table, *Name;
    ColumnType Type;
    int Size;
    const char* OldRows;
};
constexpr NewColumn newColumns[] = {
    // clang-format off
    {"Loads",       "AddOrReplace",     int16,  0,  nullptr           },
    {"Project",     "Designer",         text,   64, nullptr           },
    {"Spans",       "CheckPerformance", yesNo,  0,  "-1"              },
    {"Spans",       "SType1",           int32,  0,  nullptr           },
    {"Spans",       "SType2",           int32,  0,  nullptr           },
    {"Spans",       "SType3",           int32,  0,  nullptr           },
    {"Spans",       "SType4",           int32,  0,  nullptr           },
    {"Spans",       "SType5",           int32,  0,  nullptr           },
    {"Spans",       "SType6",           int32,  0,  nullptr           },
    {"Product",     "Sheathing",        int32,  0,  "4"               },
    {"Product",     "Topping",          int32,  0,  nullptr           },
    {"Product",     "Bridging",         int32,  0,  nullptr           },
    {"Product",     "Ceiling",          int32,  0,  nullptr           },
    {"Loads",       "LoadDurIndex",     int16,  0,  indexOfLoad       },
    {"Application", "LoadDurIndex",     int16,  0,  indexOfApplication},
    {"Application", "RoamingLoad",      single, 0,  nullptr           },
    {"Project",     "BuildingCode",     int32,  0,  oldBuildingCode   },
    // clang-format on
};

// These indexes find the rows of one member without reading those of all others.
constexpr const char* indexes[] = {
    "SpansOfProject ON Spans (ProjID)",  "SpansOfApplication ON Spans (AppID)",
    "ProductOfSpan ON Product (SpanID)", "LoadsOfSpan ON Loads (SpanID)",
    "HolesOfSpan ON HoleInfo (SpanID)",
};

struct OldSheathing {
    const char *Code, *Name;
};
constexpr OldSheathing oldSheathings[] = {
    {"3", "20 oc (19/32\", 5/8\")"},
    {"4", "24 oc (23/32\", 3/4\")"},
    {"6", "32 oc (7/8\", 1\")"},
    {"7", "48 oc (1 1/8\")"},
};

bool isOutdated(const Database& file, const NewColumn& column) {
    for (const Column& old : file.columns(column.Table)) {
        if (!platform::sameText(old.name, column.Name)) continue;
        if (column.Type == text) return old.type == text && old.size < column.Size;
        return old.type == text || old.type == memo;
    }
    return true;
}

void fillOldRows(Database& file, const NewColumn& column) {
    if (column.OldRows)
        file.run({"UPDATE OR ABORT " + std::string(column.Table) + " SET " + column.Name + " = " +
                  column.OldRows});
}

// The choices of a floor were texts once. One without a code is left open.
void writeCodes(Database& file, const NewColumn& column) {
    const std::string table = column.Table, name = column.Name;
    for (const OldSheathing& old : oldSheathings)
        file.run({"UPDATE OR ABORT " + table + " SET " + name + " = ? WHERE " + name + " = ?",
                  {old.Code, old.Name}});
    file.run({"UPDATE OR ABORT " + table + " SET " + name + " = NULL WHERE " + name + " GLOB '*[^0-9]*'"});
}

void bringUpToDate(Database& file, const NewColumn& column) {
    const bool isMissing = !file.hasColumn(column.Table, column.Name);
    if (!isMissing && column.Type != text) writeCodes(file, column);
    file.setColumn(column.Table, {column.Name, column.Type, column.Size});
    if (isMissing) fillOldRows(file, column);
}

// A number of a version, of which "7.0.4" has three; 0 when it is missing.
double VersionField(Text version, std::size_t place) {
    const std::vector<std::string> fields = platform::split(version, ".");
    return place < fields.size() ? platform::leadingNumber(fields[place]) : 0;
}

// The answer is below 0 for an older version, and above 0 for a newer one, which this program doesn't know.
int compareToCurrent(Text version) {
    const auto difference = [&](std::size_t place) {
        return VersionField(version, place) - VersionField(currentVersion, place);
    };
    if (difference(0) != 0 || difference(1) > 0) return 1;
    return difference(1) < 0 || difference(2) < 0 ? -1 : 0;
}

std::string versionOf(const Database& file) {
    const platform::Rows row = file.read({"SELECT Version FROM SystemVersion"});
    return row.any() ? textOf(row[0]) : std::string();
}

// A file may also have no code, or the name of one in place of its number.
bool hasUnknownCode(const Database& file) {
    platform::Values known{0};
    for (const BuildingCode& code : buildingCodes) known.push_back(code.DesignMethod);
    return file.hasColumn("Project", "BuildingCode") &&
           file
               .read(cJetODBC::QueryParm(
                   {"SELECT 1 FROM Project WHERE abs(CAST(BuildingCode AS INTEGER)) NOT IN (?)"}, known))
               .any();
}

void ApplyBuildingCode(Database& file, const clsProperties& properties) {
    const std::int32_t code = properties.DefaultDesignsMethod();
    file.run({"UPDATE OR ABORT Project SET BuildingCode = ?", {code}});

    const clsSystem& system = properties.System();
    const platform::Rows first = file.read({"SELECT AppClassID FROM Application ORDER BY AppID LIMIT 1"});
    const std::int32_t id = first.any() ? as<std::int32_t>(first[0]) : 0;
    if (system.BuildingCodeRegion(system.AppClassBuildingCode(id)) == system.BuildingCodeRegion(code)) return;
    const std::int32_t counterpart = system.AppClassTranslate(id);
    if (const auto loads = system.AppClassInfo(counterpart))
        file.run(
            {"UPDATE OR ABORT Application SET AppClassID = ?, LiveLoad = ?, PartitionLoad = ?, SafeLoad = ?",
             {counterpart, platform::widened(loads->LiveLoad), platform::widened(loads->PartitionLoad),
              platform::widened(loads->SafeLoad)}});
}

void addColumnsAndIndexes(Database& file) {
    const bool hasOldGrades = !file.hasColumn("Product", "Ceiling");
    for (const NewColumn& column : newColumns) {
        if (isOutdated(file, column)) bringUpToDate(file, column);
    }
    // Grades were renamed. Without one, any grade of the product will do.
    if (hasOldGrades) file.run({"UPDATE OR ABORT Product SET Grade = NULL WHERE Product IS NOT NULL"});
    for (const std::string index : indexes) file.run({"CREATE INDEX IF NOT EXISTS " + index});
}

bool isComplete(const Database& file) {
    return std::ranges::none_of(newColumns, [&](const auto& column) { return isOutdated(file, column); }) &&
           file.read({"SELECT 1 FROM sqlite_schema WHERE name = 'HolesOfSpan'"}).any();
}

void stampVersion(Database& file, bool hasVersion) {
    if (!hasVersion) {
        file.run(
            {"CREATE TABLE SystemVersion (CreatedDate DATETIME, ModifiedDate DATETIME, Version TEXT(20))"});
        file.run(
            {"INSERT OR ABORT INTO SystemVersion (CreatedDate, ModifiedDate) "
             "VALUES (datetime('now', 'localtime'), datetime('now', 'localtime'))"});
    }
    file.run({"UPDATE OR ABORT SystemVersion SET Version = ?", {currentVersion}});
}

// Some errors pass, such as a full disk: the file itself may be sound.
bool isPassing(const Error& error) {
    switch (error.number) {
        case platform::errPermissionDenied:
        case platform::errDatabaseNotFound:
        case platform::errDatabaseInUse:
        case platform::errOpenedExclusively:
        case platform::errDisk:
            return true;
        default:
            return false;
    }
}

ProjectFileState upgrade(Database file, const clsProperties& properties, bool isNew) {
    using enum ProjectFileState;
    std::optional<ProjectFileState> refusal;
    bool hasVersion = false, hasAll = false;
    int age = -1;
    file.readTogether([&] {
        if (!file.isSound()) return void(refusal = needsRepair);
        if (hasUnknownCode(file)) return void(refusal = unknownCode);
        if (!file.hasTable("Loads")) return void(refusal = oldFormat);
        hasVersion = file.hasTable("SystemVersion");
        if (hasVersion) age = compareToCurrent(versionOf(file));
        if (age > 0) return void(refusal = newerVersion);
        hasAll = isComplete(file);
    });
    if (refusal) return *refusal;
    if (age == 0 && hasAll && !isNew) return current;  // without waiting for others that write
    file.together([&] {
        if (!hasAll) addColumnsAndIndexes(file);
        if (isNew) ApplyBuildingCode(file, properties);
        stampVersion(file, hasVersion);
    });
    if (!hasVersion) return needsRepair;
    return age == 0 || hasAll ? current : upgraded;
}

}  // namespace

void fillNewColumns(Database& file, const Database& older) {
    for (const NewColumn& column : newColumns) {
        if (!older.hasColumn(column.Table, column.Name)) fillOldRows(file, column);
    }
}

ProjectFileState UpgradeProjectDatabase(const platform::Path& path, const clsProperties& properties,
                                        bool isNew, Database* opened) {
    std::error_code ignored;  // a file that stays read-only cannot be upgraded, which then says so
    std::filesystem::permissions(path, std::filesystem::perms::owner_write,
                                 std::filesystem::perm_options::add, ignored);
    try {
        const Database file = Database::open(path);
        if (opened) *opened = file;
        return upgrade(file, properties, isNew);
    } catch (const Error& error) {
        if (isPassing(error)) throw;
        return ProjectFileState::needsRepair;
    }
}

}  // namespace selvara
