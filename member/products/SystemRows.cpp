// Application classes, header sizes, hole factors and status rows of the system database.
#include <algorithm>

#include "clsSystem.h"

namespace selvara {
namespace {

using platform::as;
using platform::Rows;
using platform::Sql;
using platform::Value;

// The first row with the number wins. The pointer leads into the vector, so it holds only until
// DataSource() fills that vector again.
template <class Row>
const Row* find(const std::vector<Row>& rows, std::int32_t id) {
    const auto found = std::find_if(rows.begin(), rows.end(), [&](const Row& row) { return row.ID == id; });
    return found == rows.end() ? nullptr : &*found;
}

// Status rows are keyed by text in the database; 1 is the one number with a name of its own.
const char* statusCode(std::int32_t code) {
    return code == 1 ? "SYS" : "";
}

}  // namespace

// Takes over a database and reads its classes and header sizes into memory. The lookups by number
// below answer from these copies, so they find nothing before the first call and do not see later
// changes to the two tables.
void clsSystem::DataSource(platform::Database source) {
    database = std::move(source);
    codeInMemory.reset();
    ++listVersion;
    // Both lists are emptied before they are filled, or rows of the former database would remain
    // and be found first.
    classes.clear();
    // Inactive classes are not loaded, so every lookup treats their numbers as unknown.
    for (Rows row = database.read({"SELECT * FROM AppClasslist WHERE NOT Inactive ORDER BY rowid"});
         row.any(); row.next())
        classes.push_back({.ID = as<std::int32_t>(row["AppClassID"]),
                           .Counterpart = as<std::int32_t>(row["AltClassID"]),
                           .Description = textOf(row["Description"]),
                           .BuildingCode = textOf(row["BuildingCode"]),
                           .Loads = {.LiveLoad = as<float>(row["LiveLoad"]),
                                     .PartitionLoad = as<float>(row["PartitionLoad"]),
                                     .SafeLoad = as<float>(row["SafeLoad"]),
                                     .LoadDuration = as<float>(row["LoadDuration"]),
                                     .LoadDurationIndex = as<std::int16_t>(row["LoadDurationIndex"]),
                                     .Residential = as<int>(row["UseType"]) == 1}});
    // Header sizes are loaded without a filter, also those marked as not used, so such a number
    // can still be described although the pick list no longer offers it.
    headers.clear();
    for (Rows row = database.read({"SELECT * FROM HeaderSizes"}); row.any(); row.next())
        headers.push_back({.ID = as<std::int32_t>(row["HeaderSizeID"]),
                           .Size = {.Description = textOf(row["HeaderSizeDesc"]),
                                    .Width = as<float>(row["Width"]),
                                    .Height = as<float>(row["Height"]),
                                    .Plies = as<std::int16_t>(row["Plies"])}});
}

// Hole factors are not kept in memory: each call reads the table anew.
Rows clsSystem::HoleChart() const {
    return database.read({"SELECT * FROM HoleFactors"});
}

std::string clsSystem::AppClassDesc(std::int32_t id) const {
    const ClassRow* found = find(classes, id);
    return found ? found->Description : std::string();
}

// Answers one code to stand for each family: NBC2010 for limit states and IBC2009 for any other
// text. Zero means that the class is unknown.
std::int32_t clsSystem::AppClassBuildingCode(std::int32_t id) const {
    const ClassRow* found = find(classes, id);
    if (!found) return 0;
    return found->BuildingCode == "NBC LSD" ? NBC2010 : IBC2009;
}

// The counterpart is the matching class of the other family, as the table names it; 0 for an
// unknown class.
std::int32_t clsSystem::AppClassTranslate(std::int32_t id) const {
    const ClassRow* found = find(classes, id);
    return found ? found->Counterpart : 0;
}

// A class of the wrong family is exchanged for its counterpart before the lookup. With NBC2015 and
// a class marked IBC ASD, the loads come from the class in its AltClassID. A design method of 0
// takes the number as it stands. The result is empty when the class, or its counterpart, is not
// loaded.
std::optional<ApplicationClass> clsSystem::AppClassInfo(std::int32_t id, std::int32_t designMethod) const {
    if (designMethod != 0 && isLimitStates(designMethod) != isLimitStates(AppClassBuildingCode(id)))
        id = AppClassTranslate(id);
    const ClassRow* found = find(classes, id);
    return found ? std::optional(found->Loads) : std::nullopt;
}

std::string clsSystem::HangerHeaderDesc(std::int32_t id) const {
    const HeaderRow* found = find(headers, id);
    return found ? found->Size.Description : std::string();
}

// The size is copied, so it stays valid when the data source changes.
std::optional<HeaderSize> clsSystem::HangerHeaderSize(std::int32_t id) const {
    const HeaderRow* found = find(headers, id);
    return found ? std::optional(found->Size) : std::nullopt;
}

// Inserts the status row or, when its code exists, updates it. The conflict clause needs
// SystemCode to be unique. A NULL among the new values keeps the stored one.
void clsSystem::SaveStatus(std::int32_t code, const StatusValues& values) {
    Sql sql{
        "INSERT INTO System VALUES (?, ?, ?, ?, ?, ?) ON CONFLICT (SystemCode) DO UPDATE SET"
        " SystemValue1 = ifnull(excluded.SystemValue1, SystemValue1),"
        " SystemValue2 = ifnull(excluded.SystemValue2, SystemValue2),"
        " SystemValue3 = ifnull(excluded.SystemValue3, SystemValue3),"
        " SystemValue4 = ifnull(excluded.SystemValue4, SystemValue4),"
        " SystemValue5 = ifnull(excluded.SystemValue5, SystemValue5)",
        {statusCode(code)}};
    // The values follow the code in the order of the columns. An empty text is bound as NULL and
    // so leaves the stored value alone: saving only the second value changes SystemValue2 and no
    // other. For the same reason a stored value cannot be cleared this way.
    for (const std::string& value : values)
        sql.bound.push_back(value.empty() ? Value(platform::Null{}) : value);
    database.run(sql);
}

StatusValues clsSystem::GetStatus(std::int32_t code) const {
    StatusValues values;
    const Rows row = database.read({"SELECT * FROM System WHERE SystemCode = ?", {statusCode(code)}});
    // Index 0 holds SystemValue1, so index 1 is SystemValue2. Without a row all five texts stay
    // empty.
    for (int i = 0; row.any() && i < 5; ++i) values[i] = textOf(row["SystemValue" + std::to_string(i + 1)]);
    return values;
}

}  // namespace selvara
