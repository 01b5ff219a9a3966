/*
 * Makes a job file by copying the template into a temporary folder, filling it in there, and
 * renaming it to its final place as the last step. A failure on the way therefore leaves no
 * half-made file under the final name. Errors end in bCreateNewJobFile, which turns them into a
 * message and an empty path.
 */
#include "NewJobFile.h"

#include "JobFileUpgrade.h"
#include "platform/Error.h"
#include "platform/TemporaryFolder.h"
#include "truss/jobfiles/Columns.h"
#include "truss/jobfiles/FileCopies.h"
#include "truss/jobfiles/MemberIndex.h"
#include "truss/records/ProjectDesignInput.h"
#include "truss/services/InstalledFiles.h"

namespace trelvapi {

using namespace platform;

namespace {

constexpr TextId textReadOnly{26006}, textProjectExists{26009}, textNotPrepared{26010},
    textNoUserInformation{26024};

constexpr char projectQuery[] = "qryProjectNumbers";
constexpr const char* numberedQueries[] = {"qryDesignParameter_Update_ALL", "qryGetTrussIDIndexesByProject",
                                           projectQuery, "qryReleaseNumbers"};

// Answers an empty path, so that a caller can report a failure and return in one statement.
Path tell(Services& services, TextId text, const std::string& rest = {}) {
    services.host.ask(services.texts.caption(text) + rest, boxInformation, productName);
    return {};
}

// Moves the template's rows to the new project number. Only the rows of projectQuery also take the
// names, the building code and the design method that follows from it: limit states for the
// Canadian code, allowable stress for any other.
void RenumberTemplateRows(JobFile& job, Text query, const NewProject& project) {
    const bool limitStates = project.BuildingCode == canadianBuildingCode;
    const QueryParameters ofTemplate = MemberKeys{templateProjectNumber}.parameters();
    for (Rows rows = job.JobDB.edit(query, ofTemplate); rows.any(); rows.next()) {
        rows.edit();
        rows.set("ProjectNumber", project.ProjectNumber);
        if (query == projectQuery) {
            rows.set("ProjectName", project.ProjectName);
            rows.set("CityState", project.CityState);
            rows.set("BuildingCode", project.BuildingCode);
            rows.set("DesignMethodology",
                     numberOf(limitStates ? DesignMethod::limitStates : DesignMethod::allowableStress));
        }
        rows.update();
    }
}

// The information is stored for each truss, so every truss that the template brings along gets it.
void bSaveUserInformationForMembers(JobFile& job, const UserInformationLines& user) {
    for (Rows rows = job.JobDB.readTable("MasterIndex"); rows.any(); rows.next())
        SaveMemberUserInformation(job, as<std::int32_t>(rows["MemberTypeIDIndex"]), user);
}

void bWriteUnitsOfMeasure(JobFile& job, const UOMSettings& screenUnits) {
    if (Rows record = job.JobDB.edit("qryConversion"); record.any())
        change(record, "UnitsOfMeasure", unitSystemOf(screenUnits));
}

void prepare(Services& services, const Path& file, const NewProject& project,
             const UserInformationLines& user, const UOMSettings& screenUnits) {
    copyFile(findFile(services.DataFolder() / jobTemplateFile), file);
    // The job file is a local object and is gone when this function returns, before the caller
    // renames the file.
    JobFile job = openJobFile(file);
    job.JobDB.file().together([&] {
        for (const Text query : numberedQueries) RenumberTemplateRows(job, query, project);
        // A failure here is only reported; the project is still made, without this information.
        if (!attempt([&] { bSaveUserInformationForMembers(job, user); }))
            tell(services, textNoUserInformation);
        bWriteUnitsOfMeasure(job, screenUnits);
    });
}

}  // namespace

Path bCreateNewJobFile(Services& services, const Path& folder, const NewProject& project,
                       const UserInformationLines& user, const UOMSettings& screenUnits) {
    const std::string name = project.ProjectNumber + "_PN.JOB";
    // A project that is checked out has its file under the longer name, so both names must be
    // free.
    for (const std::string& taken : {name, name + checkedOutEnding}) {
        if (isRealFile(findFile(folder / taken))) return tell(services, textProjectExists);
    }
    try {
        // The workshop lies inside the target folder, so the renaming moves the file within that
        // folder's tree and has nothing to copy.
        const TemporaryFolder workshop(folder);
        prepare(services, workshop / name, project, user, screenUnits);
        renameFile(workshop / name, folder / name);
        return folder / name;
    } catch (const Error& error) {
        if (error.number == errPermissionDenied) return tell(services, textReadOnly, "   " + folder.string());
        // The name may have been taken since the check above; the user then reads the same message
        // as there.
        return tell(services, error.number == errFileExists ? textProjectExists : textNotPrepared);
    }
}

}  // namespace trelvapi
