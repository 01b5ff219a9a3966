// clsArdeno: opening a project file, and going on in a copy of it.
#include <fstream>

#include "clsArdeno.h"
#include "member/jobdb/ProjectFile.h"
#include "member/services/BuildingCodes.h"
#include "member/services/modTools.h"
#include "platform/Error.h"
#include "platform/Texts.h"

namespace selvara {

using platform::Error;
using platform::Path;

namespace {

constexpr const char* otherVersion =
    "The \"?\" file version is not compatible with this version of Selvara™.";

// What a file that is no sound database says at its beginning: a damaged project still does, and one of an
// earlier version is a database of another kind.
const char* refusalOf(const Path& path) {
    std::string beginning(32, ' ');
    std::ifstream(path, std::ios::binary)
        .read(beginning.data(), static_cast<std::streamsize>(beginning.size()));
    if (beginning.starts_with("SQLite format 3")) return "The \"?\" file is damaged and cannot be repaired.";
    if (beginning.find("Standard Jet DB") == 4) return otherVersion;
    return "The \"?\" file is not a Selvara™ file.";
}

// Empty when the file can be opened.
std::string whyUnusable(const Path& path, ProjectFileState state) {
    const char* refusal = "";
    switch (state) {
        case ProjectFileState::current:
        case ProjectFileState::upgraded:
            break;
        case ProjectFileState::needsRepair:
            refusal = refusalOf(path);
            break;
        case ProjectFileState::unknownCode:
            refusal = "The \"?\" file has a building code that this version of Selvara™ does not know.";
            break;
        case ProjectFileState::oldFormat:
        case ProjectFileState::newerVersion:
            refusal = otherVersion;
    }
    return platform::replaceAll(refusal, "?", path.string());
}

}  // namespace

Path clsArdeno::DataSource() const {
    const platform::Database& database = file.dbConnection();
    return database.isOpen() ? database.path() : Path();
}

void clsArdeno::DataSource(const Path& path) {
    file.dbDisconnect();
    startAnew();
    platform::Database opened;
    if (path.empty() || !isUsable(path, services, properties, &opened)) return;
    try {
        file.dbConnect(path);
        version = file.dbConnection().version();
        std::vector<std::string> stray;
        file.dbConnection().readTogether([&] {
            noProject.cursor.takeDesignMethod();
            *noProject.header = NewProjectCopies(properties.DesignsMethod());
            follow();
            stray = strayRows(file.dbConnection());
        });
        unseen.clear();
        select(noProject, noMember);
        if (!stray.empty()) tellOfStrayRows(stray);
    } catch (const Error&) {
        file.dbDisconnect();
        throw;
    }
}

void clsArdeno::tellOfStrayRows(const std::vector<std::string>& stray) const {
    services.host.ask("The file \"" + DataSource().string() +
                          "\" is damaged. It holds entries that are not shown and that no design takes into "
                          "account. Check that your folders and types are complete.\n\n" +
                          platform::join(stray, "\n"),
                      platform::boxExclamation);
}

bool isUsable(const Path& path, Services& services, const clsProperties& properties,
              platform::Database* opened) {
    ProjectFileState state = UpgradeProjectDatabase(path, properties, false, opened);
    if (state == ProjectFileState::needsRepair && mendDatabase(path))
        state = UpgradeProjectDatabase(path, properties);
    const std::string refusal = whyUnusable(path, state);
    if (!refusal.empty()) services.host.ask(refusal, platform::boxCritical);
    return refusal.empty();
}

// A sync program or a backup has put it there, or a drive has come back with it. One that is damaged is not
// mended here: it may still be arriving.
void clsArdeno::openAnotherInItsPlace() {
    const Path path = DataSource();
    std::error_code gone;
    if (file.dbConnection().version() || !std::filesystem::exists(path, gone)) return;
    std::string refusal;
    try {
        platform::Database opened;
        refusal = whyUnusable(path, UpgradeProjectDatabase(path, properties, false, &opened));
        if (refusal.empty()) connect(path);
    } catch (const Error& error) {
        refusal = error.what();
    }
    if (!refusal.empty()) throw Error(platform::errObjectBase, refusal, "clsArdeno");
}

void clsArdeno::SaveAs(const Path& newFile) {
    const Path former = DataSource();
    try {
        openAnotherInItsPlace();
    } catch (const Error&) {
        // The copy is one of the file that was open.
    }
    std::error_code ignored;
    if (std::filesystem::equivalent(former, newFile, ignored)) return;
    requireItsDrive();
    file.dbConnection().compactTo(newFile);
    connect(newFile);
    replaceUnknownCode(former);
}

// Another program may have given the former file a building code that is unknown here, or without products.
// The copy gets the code that its user has.
void clsArdeno::replaceUnknownCode(const Path& former) {
    listed = storedFolders();
    if (listed.empty() || properties.canDesignBy(noProject.cursor.storedBuildingCode())) return;
    const std::int32_t code = project->header->BuildingCode;
    ProjectHeader job = newProject(listed.front().id).cursor.header();
    job.BuildingCode = code;
    noProject.cursor.UpdateProjectJobNo(job);
    moveHeld(code, true);
    for (HeldProject& held : projects) held.header->InputProject(savedCopy)->BuildingCode = code;
    services.host.ask("Another program has changed the building code of \"" + former.string() +
                          "\" to one that cannot be used here. \"" + DataSource().string() +
                          "\" stays with " + buildingCode(project->header->BuildingCode).Name +
                          ": check the loads that others have entered meanwhile.",
                      platform::boxExclamation);
}

void clsArdeno::requireItsDrive() const {
    try {
        file.dbConnection().isSound();
    } catch (const Error& error) {
        throw Error(error.number,
                    error.what() + std::string(" Everything that you have entered is still here. Connect the "
                                               "drive of the file again, and then save under another name."),
                    error.source);
    }
}

// Everything that is held goes on in this file, or stays in the former one.
void clsArdeno::connect(const Path& path) {
    const platform::Database former = file.dbConnection();
    std::vector<std::function<void()>> moves;
    try {
        file.dbConnect(path);
        file.dbConnection().readTogether([&] {
            for (HeldProject& held : projects) {
                clsProject cursor = held.cursor;
                cursor.OpenProject();
                moves.push_back([&held, cursor] { held.cursor = cursor; });
            }
            for (HeldMember& held : members) {
                clsMember cursor = held.cursor;
                cursor.CloseMember();
                cursor.OpenMember();
                moves.push_back([&held, cursor] { held.cursor = cursor; });
            }
        });
    } catch (...) {
        file.dbConnection() = former;
        throw;
    }
    for (const auto& move : moves) move();
}

}  // namespace selvara
