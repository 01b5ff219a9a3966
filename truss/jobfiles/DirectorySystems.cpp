/*
 * Names the output files of a truss, makes the folders they go into and deletes old ones. A file
 * lies in a folder for its project and release, or in a pickup folder below that. MakeOutputFolder
 * must succeed before OutputFilePath() is used, because it sets that path; the functions here that
 * read the path call it first. An empty path or name stands for failure and is passed along until
 * one place reports it or answers False.
 */
#include "DirectorySystems.h"

#include <span>

#include "FileCopies.h"
#include "TextNumbers.h"
#include "platform/Texts.h"

namespace trelvapi {

using namespace platform;
namespace fs = std::filesystem;

namespace {

// Makes the folder. Its path is empty when it cannot be made, and below an empty path.
Path makeFolder(const Path& parent, Text name) {
    if (parent.empty() || !isSafeName(name)) return {};
    std::error_code ignored;
    fs::create_directory(parent / name, ignored);
    // The folder itself is tested instead of the error code, so one that existed before serves as
    // well as a new one.
    return isRealFolder(parent / name) ? parent / name : Path();
}

Text pickupFolder(OutputType type) {
    if (type == OutputType::manufacturingPickup) return "MfgPickup";
    // An empty name means that the file lies directly in the release folder.
    return type == OutputType::billOfMaterialsPickup ? "BOMPickup" : "";
}

std::string nameEnding(Text outputName, Text extension) {
    return std::string("_").append(outputName).append(".").append(extension);
}

// The name of the file without its folder. It is empty when a part of it is refused.
std::string fileName(const JobIdentity& identity, Text outputName, Text member, Text extension) {
    // With project P7, truss T1 and release 2, a bill of materials is called P7_T1_R2_BOM.csv.
    // Names with other extensions do without the project.
    const std::string mark(member == currentMember ? identity.MemberTypeID : member);
    const bool namesProject = extension == "csv";
    if (!isSafeName(mark) || !isSafeName(identity.ReleaseNumber)) return {};
    if (namesProject && !isSafeName(identity.ProjectNumber)) return {};
    const std::string name = (namesProject ? identity.ProjectNumber + "_" : "") + mark + "_R" +
                             identity.ReleaseNumber + nameEnding(outputName, extension);
    // The whole name is tested again because outputName and the extension have not been tested by
    // themselves.
    return isSafeName(name) ? name : "";
}

Path outputFile(const JobOutputs& outputs, Text subfolder, const std::string& name) {
    // An empty name makes no folder. Every failure, of the name or of either folder, leaves
    // `folder` empty and so ends in the one message below.
    Path folder = !name.empty() && MakeOutputFolder(outputs) ? outputs.job.NetDrive.OutputFilePath() : Path();
    if (!subfolder.empty()) folder = makeFolder(folder, subfolder);
    if (!folder.empty()) return folder / name;

    outputs.services.messages.ReportMessage(outputs.services.texts.lines(textsOfNoOutputFolder),
                                            boxExclamation);
    return {};
}

// Deletes the outputs of all these types, also when one of them has failed.
bool deleteTypes(const JobOutputs& outputs, std::span<const OutputType> types, Whose whose) {
    if (!MakeOutputFolder(outputs)) return false;
    const Path folder = outputs.job.NetDrive.OutputFilePath();
    bool allGone = true;
    // The call stands to the right of &=, which always evaluates it, so a failed type does not
    // keep the later ones from being deleted.
    for (const OutputType type : types) allGone &= DeleteOldOutputs(outputs, folder, type, whose);
    return allGone;
}

}  // namespace

std::string OutputTypeNames(const TextDatabase& texts, OutputType type) {
    // Relies on the order of OutputType: the types from billOfMaterials onward share one name.
    if (type >= OutputType::billOfMaterials) return "BOM";
    // A pickup file has the same name as the ordinary manufacturing output; only its folder
    // differs.
    if (type == OutputType::manufacturingPickup) type = OutputType::manufacturing;
    // The types count from 1 and the captions from 0, so type 1 takes the first caption.
    return texts.caption(textsOfOutputTypes[static_cast<int>(type) - 1]);
}

std::string OutputFileExtension(OutputType type) {
    if (type == OutputType::engineeringReport || type == OutputType::manufacturingReport) return "pdf";
    if (type == OutputType::profile) return "qwp";
    // This too depends on the bill of materials types standing last in the enum.
    return type >= OutputType::billOfMaterials ? "csv" : "txt";
}

bool MakeOutputFolder(const JobOutputs& outputs) {
    const std::string& release = outputs.identity.ReleaseNumber;
    if (!isSafeName(release)) return false;
    cNetDrive& NetDrive = outputs.job.NetDrive;
    const std::string project = outputFolderName(outputs.job.JobFileName);
    const Path folder = makeFolder(makeFolder(NetDrive.DefaultFilePath(), project), "R" + release);
    // On failure NetDrive keeps its former path, which may belong to another release, so the
    // result has to be checked before the path is used.
    if (!folder.empty()) NetDrive.OutputFilePath(folder);
    return !folder.empty();
}

Path OutputFileName(const JobOutputs& outputs, OutputType type, Text member, Text extension) {
    const std::string outputName = OutputTypeNames(outputs.services.texts, type);
    return outputFile(outputs, pickupFolder(type), fileName(outputs.identity, outputName, member, extension));
}

Path OutputFileName(const JobOutputs& outputs, Text outputName, Text member, Text extension) {
    // An output named by the caller goes directly into the release folder, never into a pickup
    // folder.
    return outputFile(outputs, "", fileName(outputs.identity, outputName, member, extension));
}

bool FileExists(const Path& path) {
    std::error_code ignored;
    // False for a folder, and also when the path cannot be examined.
    return fs::is_regular_file(path, ignored);
}

bool DeleteOldOutputs(const JobOutputs& outputs, const Path& folder, OutputType type, Whose whose) {
    const std::string outputName = OutputTypeNames(outputs.services.texts, type);
    const std::string extension = OutputFileExtension(type);
    const std::string ownName = fileName(outputs.identity, outputName, currentMember, extension);
    // Without a name of its own the current truss's file cannot be told from others, so nothing is
    // deleted.
    if (folder.empty() || (whose == Whose::current && ownName.empty())) return false;

    cNetDrive& NetDrive = outputs.job.NetDrive;
    const Path place = folder / pickupFolder(type);
    std::error_code problem;
    const bool isThere = fs::exists(place, problem);
    // A missing folder is no failure, but something else in its place is, and so is a place that
    // cannot be examined.
    if (problem || (isThere && !isRealFolder(place))) return false;

    const std::string ending = nameEnding(outputName, extension);
    if (whose == Whose::all) {
        // The server is dealt with before the local folder is looked at, as outputs may remain
        // there when the local folder is gone.
        NetDrive.deleteOnServer(place, ending);
    } else if (NetDrive.NetworkDrive()) {
        NetDrive.Delete(place / ownName);  // it may be on the server alone
    }
    if (!isThere) return true;

    bool allGone = true;
    for (fs::directory_iterator file(place, problem), end; file != end; file.increment(problem)) {
        const std::string name = file->path().filename();
        // For all trusses the ending decides: _BOM.csv matches the files of T1 and T2 alike. For
        // the current one the full name must be equal.
        if (whose == Whose::all ? !name.ends_with(ending) : name != ownName) continue;
        NetDrive.Delete(file->path());
        // Success is judged by whether the file is still there after the deletion.
        if (FileExists(file->path())) allGone = false;
    }
    // A folder that cannot be listed to its end stops the loop and leaves `problem` set, which
    // makes the answer False.
    return allGone && !problem;
}

bool DeleteManufacturingOutputs(const JobOutputs& outputs, Whose whose) {
    // Both types have the same file name, so the release folder and its pickup folder each need
    // their own pass.
    constexpr OutputType types[] = {OutputType::manufacturingPickup, OutputType::manufacturing};
    return deleteTypes(outputs, types, whose);
}

bool DeleteAllOutputs(const JobOutputs& outputs, Whose whose) {
    // The types are listed by hand, so a new OutputType is deleted here only once it has been
    // added.
    constexpr OutputType types[] = {OutputType::supplement,
                                    OutputType::loadGroups,
                                    OutputType::validation,
                                    OutputType::manufacturing,
                                    OutputType::bracing,
                                    OutputType::engineeringReport,
                                    OutputType::manufacturingReport,
                                    OutputType::profile,
                                    OutputType::manufacturingPickup,
                                    OutputType::billOfMaterials,
                                    OutputType::billOfMaterialsPickup};
    return deleteTypes(outputs, types, whose);
}

}  // namespace trelvapi
