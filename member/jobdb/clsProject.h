// The cursor on one project of a project file. A file holds one job, so its projects share the job number,
// the location, the designer and the building code.
#pragma once
#include <cstdint>
#include <functional>
#include <string>

#include "DocumentController.h"
#include "member/model/MemberRecords.h"
#include "member/model/clsInputProject.h"
#include "member/products/clsProperties.h"
#include "member/services/cJetODBC.h"

namespace selvara {

// A stored project has the id of its row, a new one an id below 0 until NewProjectID.
class clsProject {
public:
    explicit clsProject(clsProperties& properties) : properties(&properties) {}

    void DataSource(cJetODBC* source);        // null for none; it belongs to the controller
    std::int32_t storedBuildingCode() const;  // of the job, without the sign of Canadian ones; 0 for none
    // Makes the job's building code the design method. This is for a file that was just opened: later the
    // designer may have chosen another one and not saved it yet.
    void takeDesignMethod() const;

    // Selects a project. The caller also answers for the current member.
    void ProjectID(const DocumentController& caller, std::int32_t id);
    std::int32_t ProjectID() const { return projectID; }
    std::int32_t LastProjectID() const { return lastProjectID; }  // the first id: a new project's own

    // A note of the controller's, which deletes the project at the next save.
    bool Deleted() const { return deleted; }
    void Deleted(bool value) { deleted = value; }

    // Runs the steps in one transaction, with a copy of this cursor that takes its place at the end. When one
    // of them fails, the file and this cursor are as before.
    void together(const std::function<void(clsProject&)>& steps);

    // What the project's row holds, the building code without the sign of Canadian ones. Error 3021 without
    // one.
    ProjectHeader header() const;
    std::string ProjectName() const;
    std::string Location() const;
    std::string Designer() const;
    std::string JobNo() const;

    // The project's row, or for another kind the rows of the current member. What is not there is Null and 0.
    platform::Value Columns(platform::Text column, MemberRecordKind kind) const;
    int ColumnSize(platform::Text column, MemberRecordKind kind) const;  // characters of a text column

    int MarkCount() const;     // the stored members of this project
    int ProjectCount() const;  // all stored projects
    // The projects that have members (id, job number, name), or the members of one project (id, name,
    // comment, AppID, series); without an id, of this one.
    platform::Grid PickList(MemberRecordKind kind, std::int32_t projectID = 0) const;

    bool isStored() const;  // the file has its row
    // Gives the project its row and selects it. Answers its new id; one that was deleted elsewhere keeps its
    // own.
    std::int32_t NewProjectID();
    // Stores the header, without "allFields" only the job number and the name; then what the job shares.
    void SaveProject(const ProjectHeader& header, bool allFields = false);
    // Gives all projects what the job shares, where they differ. With another building code all members move
    // to the classes of its region and must be designed anew.
    void UpdateProjectJobNo(const ProjectHeader& header);

    void DeleteProject() { CloseProject(); }  // once clsMember::DeleteAllMarks has deleted the rows
    // Deletes a project when the flag is set, unless it has members left.
    void DeleteMark(std::int32_t project, bool deleteJob);
    void CopyMark() {}  // the controller copies members

    void CloseProject() { row = {}; }  // keeps nothing of the file open; OpenProject returns to the project
    void OpenProject();

    // For clients: locks the project and the current member for other users; False while the lock is held
    // already.
    bool EditItem();
    void CancelEdit();

private:
    cJetODBC& connection() const;  // Error 91 without one
    platform::Database& database() const;
    platform::Rows own() const;  // on the project's row, as it is now
    void moveTo(std::int32_t id);
    void moveClasses(std::int32_t buildingCode);

    clsProperties* properties;
    cJetODBC* file = nullptr;
    const DocumentController* controller = nullptr;
    platform::Rows row;
    std::int32_t projectID = 0, lastProjectID = 0, lock = 0;
    bool deleted = false;
};

}  // namespace selvara
