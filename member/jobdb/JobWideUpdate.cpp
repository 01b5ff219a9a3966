// What the projects of a file share, and the change to another building code.
#include <cstdlib>

#include "Numbers.h"
#include "ProjectRows.h"
#include "clsProject.h"
#include "clsSystem.h"

namespace selvara {
namespace {

using platform::as;
using platform::Database;
using platform::Rows;

constexpr std::int32_t canada = 0x20000;

struct ClassLoad {
    const char* Column;
    float ApplicationClass::*Load;
};
constexpr ClassLoad classLoads[] = {
    {"LiveLoad",      &ApplicationClass::LiveLoad     },
    {"DeadLoad",      &ApplicationClass::DeadLoad     },
    {"PartitionLoad", &ApplicationClass::PartitionLoad},
    {"SafeLoad",      &ApplicationClass::SafeLoad     },
    {"RoamingLoad",   &ApplicationClass::RoamingLoad  },
};

// Writes only the rows that hold another text.
void setInAllProjects(Database& database, const std::string& column, const std::string& text) {
    database.run(
        {"UPDATE Project SET " + column + " = ?1 WHERE " + column + " IS NOT ?1 COLLATE BINARY", {text}});
}

// A load that still is the old class's own becomes that of the new one; the designer's stays.
void moveClass(Rows& row, std::int32_t newID, const ApplicationClass& from, const ApplicationClass& to) {
    row.edit();
    row.set("AppClassID", newID);
    for (const ClassLoad& load : classLoads) {
        if (as<float>(row[load.Column]) == from.*load.Load)
            row.set(load.Column, platform::widened(to.*load.Load));
    }
    row.set("TotalLoad", 0);
    row.update();
}

}  // namespace

void clsProject::UpdateProjectJobNo(const ProjectHeader& header) {
    Database& db = database();
    db.together([&] {
        if (!header.JobNo.empty())
            setInAllProjects(db, "JobNo", fitting(db, "Project", "JobNo", header.JobNo));
        setInAllProjects(db, "Location", header.Location);
        setInAllProjects(db, "Designer", header.Designer);

        const std::int32_t code = std::abs(header.BuildingCode);
        if (!db.read({"SELECT 1 FROM Project WHERE abs(BuildingCode) <> ?", {code}}).any()) return;
        moveClasses(code);
        db.run({"UPDATE Product SET ImpDesignOK = 0 WHERE ImpDesignOK"});
        const bool isCanadian =
            properties->System().BuildingCodeRegion(0, header.BuildingCodeEdition) == canada;
        db.run({"UPDATE Project SET BuildingCode = ?", {isCanadian ? -code : code}});
    });
}

void clsProject::moveClasses(std::int32_t buildingCode) {
    const clsSystem& system = properties->System();
    const std::int32_t region = system.BuildingCodeRegion(buildingCode);
    for (Rows row = database().table("Application"); !row.eof(); row.next()) {
        const auto id = as<std::int32_t>(row["AppClassID"]);
        if (system.BuildingCodeRegion(system.AppClassBuildingCode(id)) == region) continue;
        const std::int32_t newID = system.AppClassTranslate(id);
        const auto from = system.AppClassInfo(id), to = system.AppClassInfo(newID);
        if (from && to) moveClass(row, newID, *from, *to);
    }
}

}  // namespace selvara
