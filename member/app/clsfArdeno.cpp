/*
 * Asks for project files through the host's dialogs and turns the choice into a path that the
 * caller can act on. Every dialog goes through choose, which fills in the folder and the file
 * types and repeats the question when a name is too long. A file to open is then upgraded,
 * converted or tested, while for a new file only the name is settled and nothing is written. An
 * empty path tells the caller to do nothing more.
 */
#include "clsfArdeno.h"

#include "StartUp.h"
#include "member/jobdb/ProjectFile.h"
#include "member/services/modTools.h"
#include "platform/Database.h"
#include "platform/FileRequest.h"

namespace selvara {
namespace {

using platform::FileRequest;
using platform::Path;

constexpr std::size_t longestName = 240;  // bytes; leaves room for the names of the files that a save needs

// "Project1", or the next number that no project in the folder has.
std::string freeName(const Path& folder) {
    // With an error code a folder that cannot be read counts as one without the file, so the loop
    // ends instead of throwing.
    std::error_code unknown;
    for (int number = 1;; ++number) {
        const std::string name = "Project" + std::to_string(number);
        if (!std::filesystem::exists(folder / (name + ".qzd"), unknown)) return name;
    }
}

}  // namespace

Path clsfArdeno::InitialFolder() const {
    const Path last = Path(services.host.setting("LASTDATABASEV4")).parent_path();
    std::error_code gone;
    // An empty setting, or a folder that is gone, fails this test without a throw and leads to the
    // program's own folder.
    return std::filesystem::is_directory(last, gone) ? last : ownFolder(services.host);
}

Path clsfArdeno::choose(FileRequest request) {
    // A caller that names a folder keeps it, as SaveAs does with that of the open file.
    if (request.folder.empty()) request.folder = InitialFolder();
    request.filter = "Project Files (*.QZD)|*.qzd|All Files (*.*)|*.*";
    request.extension = "qzd";
    for (;;) {
        const Path file = services.host.chooseFile(request);
        // Only the last part of the path is measured. A cancelled dialog gives an empty name of
        // size 0, so it also leaves here, as an empty path.
        if (file.filename().native().size() <= longestName) return file;
        if (services.host.ask("File name is too long.", platform::boxRetryCancel | platform::boxCritical) !=
            platform::answerRetry)
            return {};
    }
}

Path clsfArdeno::OpenDatabase(bool isNew) {
    return isNew ? newFile() : existingFile();
}

Path clsfArdeno::newFile() {
    const Path file = choose({.purpose = FileRequest::create,
                              .title = "New Selvara Project File",
                              .name = freeName(InitialFolder())});
    // An empty path does not exist either, so a cancelled dialog returns here and no question
    // follows.
    if (!std::filesystem::exists(file)) return file;
    // Comes before the question, so if this throws the user is not asked.
    platform::Database::refuseIfOpen(file);
    const int answer = services.host.ask(
        file.filename().string() + " already exists. Do you want to replace it with a new database file?",
        platform::boxYesNo | platform::boxInformation | platform::boxSecondIsDefault);
    return answer == platform::answerYes ? file : Path();
}

Path clsfArdeno::existingFile() {
    const Path chosen = choose({.title = "Open Selvara Project File"});
    if (chosen.empty()) return {};
    // From here on file counts and not chosen, because the path may have changed.
    const Path file = inPlaceOfSample(chosen, services);
    switch (UpgradeProjectDatabase(file, properties)) {
        case ProjectFileState::current:
        case ProjectFileState::upgraded:
            return file;
        case ProjectFileState::oldFormat:
            // The conversion has run, but the empty path makes the caller stop as after a cancel.
            ConvertOldProject(services.host, templateFile(services), file);
            return {};
        default:
            // Any other state is left to isUsable, and a file that it turns down is not opened.
            return isUsable(file, services, properties) ? file : Path();
    }
}

Path clsfArdeno::SaveAs(const Path& openFile) {
    return choose({.purpose = FileRequest::overwrite,
                   .title = "Save Selvara Project File As",
                   .folder = openFile.parent_path()});
}

Path clsfArdeno::CompactFile() {
    const Path file = choose({.title = "Select File to Compact"});
    if (file.empty()) return {};
    // Zero means success; any other result ends in the message and an empty path.
    if (CompactRepairDatabase(file) != 0) {
        services.host.ask(
            "Unable to compact the file you selected.  Please contact your Vostrel technical representative "
            "for assistance");
        return {};
    }
    const int answer = services.host.ask(
        "The file you selected has been compacted successfully.  Would you like to open this file?",
        platform::boxYesNo);
    // The file is already compacted, so any answer but yes merely leaves it unopened.
    return answer == platform::answerYes ? file : Path();
}

}  // namespace selvara
