// What the projects of a file share, and the change to another building code.
#include "JobWideUpdate.h"

#include <cstdlib>

#include "MemberColumns.h"
#include "ProjectRows.h"
#include "clsProject.h"
#include "platform/Numbers.h"

namespace selvara {
namespace {

using platform::Database;
using platform::Rows;

constexpr std::int32_t canada = 0x20000;

// Writes only the rows that hold another text.
void setInAllProjects(Database& database, const std::string& column, const std::string& text) {
    database.run(
        {"UPDATE OR ABORT Project SET " + column + " = ?1 WHERE " + column + " IS NOT ?1 COLLATE BINARY",
         {text}});
}

}  // namespace

bool moveClass(MemberValues& member, const clsSystem& system, std::int32_t buildingCode,
               const MemberValues* before) {
    const std::int32_t own = system.AppClassBuildingCode(member.AppClassID);
    if (system.BuildingCodeRegion(own) == system.BuildingCodeRegion(buildingCode)) return false;
    const std::int32_t newID = system.AppClassTranslate(member.AppClassID);
    const auto from = system.AppClassInfo(member.AppClassID), to = system.AppClassInfo(newID);
    if (!from || !to) return false;

    const bool returns = before && before->AppClassID == newID;
    const auto follow = [&]<class Load>(Load MemberValues::*load, float ApplicationClass::*own) {
        const bool stays = returns && member.*load == before->*load;
        if (!stays && member.*load == (*from).*own) member.*load = static_cast<Load>((*to).*own);
    };
    follow(&MemberValues::AppLiveLoad, &ApplicationClass::LiveLoad);
    follow(&MemberValues::AppDeadLoad, &ApplicationClass::DeadLoad);
    follow(&MemberValues::AppPartitionLoad, &ApplicationClass::PartitionLoad);
    follow(&MemberValues::AppSafeLoad, &ApplicationClass::SafeLoad);
    follow(&MemberValues::AppRoamingLoad, &ApplicationClass::RoamingLoad);
    member.AppLoadDur = platform::toInt16(to->LoadDuration);
    member.AppTotalLoad = 0;
    member.AppClassID = newID;
    return true;
}

bool moveClass(clsInput& member, const clsSystem& system, std::int32_t buildingCode) {
    const auto before = std::make_shared<const MemberValues>(member);
    if (!moveClass(member, system, buildingCode, member.otherCountry.get())) return false;
    member.otherCountry = before;
    return true;
}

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
        db.run({"UPDATE OR ABORT Product SET ImpDesignOK = 0 WHERE ImpDesignOK"});
        const std::string& edition = header.BuildingCodeEdition;  // the window sets the code alone
        const bool isCanadian =
            properties->System().BuildingCodeRegion(edition.empty() ? code : 0, edition) == canada;
        db.run({"UPDATE OR ABORT Project SET BuildingCode = ?", {isCanadian ? -code : code}});
    });
}

void clsProject::moveClasses(std::int32_t buildingCode) {
    for (Rows row = database().table("Application"); !row.eof(); row.next()) {
        MemberValues member;
        for (const MemberColumn& column : applicationColumns) column.set(member, row[column.Name]);
        if (!moveClass(member, properties->System(), buildingCode)) continue;
        row.edit();
        for (const auto& [column, value] : storedValues(applicationColumns, member))
            if (!isNull(row[column])) row.set(column, value);  // a load that is missing must stay so
        row.set("TotalLoad", 0);
        row.update();
    }
}

}  // namespace selvara
