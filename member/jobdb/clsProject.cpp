/*
 * Reads and changes one row of Project and answers lists and counts for the whole file. Selecting
 * a project keeps its row open in the cursor; the simple getters read from it, while header and
 * SaveProject first go through own(), which reads it anew and fails when it is gone. Changes run
 * in a transaction of the database, and NewProjectID also works on a copy of the cursor, so a
 * failure leaves both as they were. A data source must be set before the file is used, and columns
 * of other records are passed on to the controller's current member.
 */
#include "clsProject.h"

#include <cstdlib>

#include "ProjectRows.h"
#include "clsMember.h"

namespace selvara {
namespace {

// EXISTS gives a project one row however many members it has, and leaves out projects without
// members.
constexpr const char* projectsWithMembers = R"(
    SELECT ProjID, JobNo, Project FROM Project AS p
    WHERE EXISTS (SELECT 1 FROM Spans AS s WHERE s.ProjID = p.ProjID)
    ORDER BY JobNo, Project, ProjID)";

// The LEFT JOIN keeps members that have no product yet; their series is Null.
constexpr const char* membersOfProject = R"(
    SELECT s.SpanID, s.Mark, s."Desc", s.AppID, p.Series FROM Spans AS s LEFT JOIN Product AS p USING (SpanID)
    WHERE s.ProjID = ?
    ORDER BY s.Mark, s.SpanID)";

// A file holds one job, whose fields a new project takes over.
constexpr const char* addProject = R"(
    INSERT OR ABORT INTO Project (ProjID, JobNo, Location, Designer, BuildingCode)
    SELECT ?, JobNo, Location, Designer, ifnull(BuildingCode, ?)
    FROM (SELECT 1) LEFT JOIN (SELECT * FROM Project ORDER BY ProjID LIMIT 1))";

// The code of a Canadian building code is stored below zero. The least number, which has no counterpart,
// stays as it is: an unknown one.
std::int32_t buildingCodeIn(const platform::Value& stored) {
    const auto code = as<std::int32_t>(stored);
    return code == INT32_MIN ? code : std::abs(code);
}

}  // namespace

using platform::as;
using platform::Database;
using platform::Error;
using platform::Rows;
using platform::Text;
using platform::Value;

// Access to the file comes through here, so a cursor without a data source fails with Error 91
// instead of following a null pointer.
cJetODBC& clsProject::connection() const {
    if (file) return *file;
    throw Error(platform::errObjectNotSet, "The project belongs to no project file.", "clsProject");
}

Database& clsProject::database() const {
    return connection().dbConnection();
}

// The id stays selected: OpenProject then looks for the same id in the new file.
void clsProject::DataSource(cJetODBC* source) {
    CloseProject();  // the row of another file is not this project's
    file = source;
}

// The projects share the code, so the one with the lowest id answers for the job, as it does in
// addProject.
std::int32_t clsProject::storedBuildingCode() const {
    const Rows job = database().read({"SELECT BuildingCode FROM Project ORDER BY ProjID LIMIT 1"});
    return job.any() ? buildingCodeIn(job[0]) : 0;
}

void clsProject::takeDesignMethod() const {
    properties->DesignsMethod(storedBuildingCode());
}

void clsProject::ProjectID(const DocumentController& caller, std::int32_t id) {
    moveTo(id);
    controller = &caller;
}

void clsProject::moveTo(std::int32_t id) {
    // The first id is kept from the second move on: after moves to -2, 5 and 6 it is still -2. The
    // members change only after the query has succeeded, so a failed one leaves the old project
    // selected.
    const std::int32_t left = projectID;
    row = database().edit({"SELECT * FROM Project WHERE ProjID = ?", {id}});
    projectID = id;
    if (lastProjectID == 0) lastProjectID = left;
}

void clsProject::OpenProject() {
    row = database().edit({"SELECT * FROM Project WHERE ProjID = ?", {projectID}});
}

void clsProject::together(const std::function<void(clsProject&)>& steps) {
    clsProject copy = *this;
    database().together([&] {
        // A closed cursor has no columns and stays closed in the copy.
        if (!row.columns().empty()) copy.OpenProject();  // the copy has a row of its own
        steps(copy);
    });
    *this = copy;
}

Rows clsProject::own() const {
    Rows current = row;
    // Going to the position it already has makes the cursor fetch the row again, which shows a
    // deletion by another user. A closed cursor has no row and ends in the same error.
    current.go(current.position());  // reads it anew
    if (current.any() && !isNull(current["ProjID"])) return current;
    throw Error(platform::errNoCurrentRow,
                "The project file has no row for this project: it may have been deleted elsewhere.",
                "clsProject");
}

ProjectHeader clsProject::header() const {
    const Rows stored = own();
    ProjectHeader header;
    header.ProjID = projectID;
    header.JobNo = textOf(stored["JobNo"]);
    header.Project = textOf(stored["Project"]);
    header.Location = textOf(stored["Location"]);
    header.Designer = textOf(stored["Designer"]);
    header.ProjectDesc = textOf(stored["Desc"]);
    header.BuildingCode = buildingCodeIn(stored["BuildingCode"]);
    return header;
}

// This getter and the next three do without own(): with no row they answer an empty text and not
// Error 3021.
std::string clsProject::ProjectName() const {
    return textOf(valueOrNull(row, "Project"));
}

std::string clsProject::Location() const {
    return textOf(valueOrNull(row, "Location"));
}

std::string clsProject::Designer() const {
    return textOf(valueOrNull(row, "Designer"));
}

std::string clsProject::JobNo() const {
    return textOf(valueOrNull(row, "JobNo"));
}

Value clsProject::Columns(Text column, MemberRecordKind kind) const {
    if (kind == projectRecord) return valueOrNull(row, column);
    // There is no controller before ProjectID was called, and it may have no current member; both
    // cases answer Null.
    const clsMember* member = controller ? controller->currentMember() : nullptr;
    return member ? member->Columns(column, kind) : platform::Null{};
}

int clsProject::ColumnSize(Text column, MemberRecordKind kind) const {
    if (kind == projectRecord) return columnSize(row.columns(), column);
    const clsMember* member = controller ? controller->currentMember() : nullptr;
    return member ? member->ColumnSize(column, kind) : 0;
}

int clsProject::MarkCount() const {
    // A count always gives one row, so its value can be read without asking any().
    return as<int>(database().read({"SELECT count(*) FROM Spans WHERE ProjID = ?", {projectID}})[0]);
}

int clsProject::ProjectCount() const {
    return as<int>(database().read({"SELECT count(*) FROM Project"})[0]);
}

platform::Grid clsProject::PickList(MemberRecordKind kind, std::int32_t id) const {
    if (kind == projectRecord) return connection().dbListSQL({projectsWithMembers});
    if (kind == spansRecord) return connection().dbListSQL({membersOfProject, {id == 0 ? projectID : id}});
    return {};
}

bool clsProject::isStored() const {
    return database().read({"SELECT 1 FROM Project WHERE ProjID = ?", {projectID}}).any();
}

std::int32_t clsProject::NewProjectID() {
    together([&](clsProject& added) {
        // The cursor outside still has its old id here. A project 3 that was deleted elsewhere
        // comes back as 3; with -2, or an id whose row exists, the key is Null and the file gives
        // out a number.
        const bool wasDeleted = projectID > 0 && !isStored();
        const Value id = wasDeleted ? Value(projectID) : platform::Null{};
        // The design method counts only when the job has no building code. The SELECT 1 in the
        // statement makes sure that an empty file gets its first project too, with empty job
        // fields.
        added.database().run({addProject, {id, properties->DesignsMethod()}});
        added.moveTo(added.database().lastKey());
    });
    return projectID;
}

void clsProject::SaveProject(const ProjectHeader& header, bool allFields) {
    Database& db = database();
    // One transaction for the row and for what the job shares: if UpdateProjectJobNo fails, the
    // new header is taken back as well.
    db.together([&] {
        Rows stored = own();
        stored.edit();
        stored.set("JobNo", fitting(db, "Project", "JobNo", header.JobNo));
        stored.set("Project", fitting(db, "Project", "Project", header.Project));
        if (allFields) {
            stored.set("Designer", header.Designer);
            stored.set("Location", header.Location);
            stored.set("Desc", header.ProjectDesc);
        }
        stored.update();
        // Has no WHERE, because the job number belongs to all projects of the file.
        if (header.JobNo.empty())
            db.run({"UPDATE OR ABORT Project SET JobNo = ''"});  // which the next step passes over
        UpdateProjectJobNo(header);
    });
}

void clsProject::DeleteMark(std::int32_t project, bool deleteJob) {
    // Without the flag nothing is asked of the file, so not even a data source is needed.
    if (deleteJob) deleteEmptyProject(database(), project);
}

bool clsProject::EditItem() {
    // A lock of 0 means that none is held. False therefore also comes back when dbLockItem answers
    // 0, and CancelEdit then has nothing to release.
    if (lock != 0) return false;
    const clsMember* member = controller ? controller->currentMember() : nullptr;
    lock = connection().dbLockItem(
        {{projectID, "Project|Span"},
         {member ? member->SpanID() : 0, "UniformLoad|PointLoad|TaperedLoad|HoleInfo|Product"}});
    return lock != 0;
}

void clsProject::CancelEdit() {
    // The lock is released through the current connection, so this has to happen before DataSource
    // selects another file.
    if (lock != 0) connection().dbUnlockItem(lock);
    lock = 0;
}

}  // namespace selvara
