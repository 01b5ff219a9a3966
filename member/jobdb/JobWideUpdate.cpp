// What the projects of a file share, and the change to another building code.
#include <cstdlib>

#include "MemberColumns.h"
#include "ProjectRows.h"
#include "clsProject.h"
#include "member/model/ClassLoads.h"

namespace selvara {
namespace {

using platform::Database;
using platform::Rows;

constexpr std::int32_t canada = 0x20000;

// Writes only the rows that hold another text.
void setInAllProjects(Database& database, const std::string& column, const std::string& text) {
    // IS NOT also finds the rows that hold null, which <> would pass over, and BINARY lets a mere
    // change of case count. The column name becomes part of the statement, so it must be a fixed
    // name and not typed text.
    database.run(
        {"UPDATE OR ABORT Project SET " + column + " = ?1 WHERE " + column + " IS NOT ?1 COLLATE BINARY",
         {text}});
}

}  // namespace

void clsProject::UpdateProjectJobNo(const ProjectHeader& header) {
    Database& db = database();
    db.together([&] {
        // An empty job number leaves the old ones, while an empty location or designer is written
        // and clears them.
        if (!header.JobNo.empty())
            setInAllProjects(db, "JobNo", fitting(db, "Project", "JobNo", header.JobNo));
        setInAllProjects(db, "Location", header.Location);
        setInAllProjects(db, "Designer", header.Designer);

        // The sign of a stored code only marks Canada, so codes are compared without it. When none
        // differs, the return below leaves just the lambda, and the texts above stay written.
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
        // This column is read-only in applicationColumns, so storedValues leaves it out and the
        // old total must be put to 0 here.
        row.set("TotalLoad", 0);
        row.update();
    }
}

}  // namespace selvara
