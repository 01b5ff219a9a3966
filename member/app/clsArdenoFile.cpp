// clsArdeno: opening a project file, and going on in a copy of it.
#include <fstream>

#include "clsArdeno.h"
#include "member/jobdb/ProjectFile.h"
#include "member/services/modTools.h"
#include "platform/Error.h"
#include "platform/Texts.h"

namespace selvara {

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

}  // namespace

Path clsArdeno::DataSource() const {
    const platform::Database& database = file.dbConnection();
    return database.isOpen() ? database.path() : Path();
}

void clsArdeno::DataSource(const Path& path) {
    file.dbDisconnect();
    startAnew();
    if (path.empty() || !isUsable(path, services, properties)) return;
    try {
        file.dbConnect(path);
        unopened = memberFingerprints(file.dbConnection());
        noProject.cursor.takeDesignMethod();
        noProject.header->BuildingCode = properties.DesignsMethod();
        select(noProject, noMember);
        tellOfStrayRows();
    } catch (const platform::Error&) {
        file.dbDisconnect();
        throw;
    }
}

void clsArdeno::tellOfStrayRows() const {
    const std::vector<std::string> stray = strayRows(file.dbConnection());
    if (stray.empty()) return;
    services.host.ask("The file \"" + DataSource().string() +
                          "\" is damaged. It holds entries that are not shown and that no design takes into "
                          "account. Check that your folders and types are complete.\n\n" +
                          platform::join(stray, "\n"),
                      platform::boxExclamation);
}

bool isUsable(const Path& path, Services& services, const clsProperties& properties) {
    ProjectFileState state = UpgradeProjectDatabase(path, properties);
    if (state == ProjectFileState::needsRepair && mendDatabase(path))
        state = UpgradeProjectDatabase(path, properties);
    const char* refusal = nullptr;
    switch (state) {
        case ProjectFileState::current:
        case ProjectFileState::upgraded:
            return true;
        case ProjectFileState::needsRepair:
            refusal = refusalOf(path);
            break;
        case ProjectFileState::oldFormat:
        case ProjectFileState::newerVersion:
            refusal = otherVersion;
    }
    services.host.ask(platform::replaceAll(refusal, "?", path.string()), platform::boxCritical);
    return false;
}

void clsArdeno::SaveAs(const Path& newFile) {
    const Path oldFile = DataSource();
    std::error_code ignored;
    if (std::filesystem::equivalent(oldFile, newFile, ignored)) return;
    file.dbConnection().compactTo(newFile);
    try {
        connect(newFile);
    } catch (const platform::Error&) {
        connect(oldFile);
        throw;
    }
}

// Everything that is held goes on in this file.
void clsArdeno::connect(const Path& path) {
    for (HeldProject& held : projects) held.cursor.CloseProject();
    for (HeldMember& held : members) held.cursor.CloseMember();
    file.dbConnect(path);
    for (HeldProject& held : projects) held.cursor.OpenProject();
    for (HeldMember& held : members) held.cursor.OpenMember();
}

}  // namespace selvara
