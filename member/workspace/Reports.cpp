/*
 * Gathers what a report needs from the shown member and lets its output data draw the pages into a
 * document. The functions that save take the pages as they stand and do nothing when there are
 * none, so ShowReport has to come first. Platform errors while saving end in one helper that tells
 * the user, and do not reach the caller. The cover sheet and the preview draw directly, after the
 * workspace has been refreshed.
 */
#include "Reports.h"

#include "PdfFiles.h"
#include "member/editing/HangerEdits.h"
#include "member/editing/SpanEdits.h"
#include "platform/FileRequest.h"
#include "platform/Texts.h"

namespace selvara {
namespace {

using platform::Error;
using platform::Path;

// One text for all supports, from left to right, with "|" between them.
std::string SupportTypeList(const MemberValues& record) {
    std::vector<std::string> types;
    for (const int support : supportsFromLeft(record)) types.push_back(supportChoices(record, support).Text);
    return platform::join(types, "|");
}

std::string bearingText(const MemberValues& record, MemberEnd end) {
    return hasBearingChoice(record, end) ? bearingChoices(record, end).Text : "";
}

SheetTexts sheetTexts(Editing member) {
    // The project is dereferenced without a check, so a member needs one before anything is
    // printed.
    const ProjectHeader& project = *member.input().InputProject();
    return {.Project = project.Project,
            .Location = project.Location,
            .Designer = project.Designer,
            .JobNo = project.JobNo,
            .Mark = member.record().Mark,
            .Desc = member.record().AppDesc,
            .LeftHanger = printedHanger(member.document.OutputData(), leftEnd),
            .RightHanger = printedHanger(member.document.OutputData(), rightEnd)};
}

void tellUnsaved(platform::Host& host, const Path& file, const Error& error) {
    const std::string name = "'" + file.filename().string() + "'";
    std::error_code unknown;
    // The text about another application needs a file that exists. If opening failed for a new
    // file, there is nothing to replace, and the general text is used. The file is also empty when
    // the error came before a path was chosen.
    if (error.number == platform::errOutputNotOpened && std::filesystem::exists(file, unknown))
        host.ask("Unable to replace " + name + " because it is currently open by another application.",
                 platform::boxInformation);
    else
        host.ask("The PDF file could not be saved. " + std::string(error.what()), platform::boxCritical);
}

}  // namespace

bool ShowReport(Workspace& workspace, ReportDocument& document, ReportForm form) {
    // Cleared before any check, so that a refusal leaves no former pages that a later save would
    // take for the current report.
    document.clear();
    if (!workspace.results()) {
        workspace.tellNews("The member must be designed prior to printing.", 0);
        return false;
    }
    const Editing member = workspace.member();
    const MemberValues& record = member.record();
    clsOutputData& output = member.document.OutputData();
    return output.VPrintCalc(document.canvas(), sheetTexts(member),
                             {.PathFileName = workspace.DataSource().string(),
                              .LeftBearing = bearingText(record, leftEnd),
                              .RightBearing = bearingText(record, rightEnd),
                              .SupportTypeList = SupportTypeList(record),
                              .LeftHangerPlace = printedHangerPlace(output, leftEnd),
                              .RightHangerPlace = printedHangerPlace(output, rightEnd),
                              .PrintSupplement = form == ReportForm::detailed});
}

void saveAutomaticCopy(Workspace& workspace, ReportDocument& document) {
    if (!document.hasPages()) return;
    platform::Host& host = workspace.services().host;
    const Path batchFolder = BatchFolder(workspace.DataSource());
    // Declared outside the try block because the handler needs it for its message.
    Path file;
    try {
        // Thrown, not asked directly, so that this refusal takes the same way to the user as a
        // failed save.
        if (!workspace.document().hasSeen(workspace.shownType().id))
            throw Error(platform::errPermissionDenied,
                        "Another program has changed this type, too. Save the project first.");
        // The path comes before the folders: a type that is refused here leaves no new folder
        // behind and no message about one.
        file = reportFile(batchFolder, workspace.outline(), workspace.shownType());
        if (makeFolder(batchFolder))
            host.ask("A folder has been created for holding autosave PDFs:\r\n\r\n" + batchFolder.string(),
                     platform::boxInformation, "Selvara");
        // The folder of the type lies below the batch folder, and makeFolder makes one level, so
        // this has to be the second call.
        makeFolder(file.parent_path());
        document.savePdf(file);
    } catch (const Error& error) {
        tellUnsaved(host, file, error);
    }
}

void savePdfAs(Workspace& workspace, ReportDocument& document, Path& lastFolder) {
    if (!document.hasPages()) return;
    platform::Host& host = workspace.services().host;
    const Path file = host.chooseFile({.purpose = platform::FileRequest::overwrite,
                                       .title = "Save As PDF",
                                       .folder = lastFolder,
                                       .name = cleanedName(workspace.member().record().Mark),
                                       .filter = "PDF Files (*.pdf)|*.pdf",
                                       .extension = "pdf"});
    // An empty path means that the user cancelled.
    if (file.empty()) return;
    try {
        document.savePdf(file);
        // Reached after a successful save alone, so a failed one does not change where the next
        // dialog begins.
        lastFolder = file.parent_path();
    } catch (const Error& error) {
        tellUnsaved(host, file, error);
    }
}

Path BatchFolder(const Path& projectFile) {
    // Without a project file the answer is empty, not a folder called " Batch".
    if (projectFile.empty()) return {};
    Path folder = projectFile;  // a file that is called "Smith rev. 2" has no ending
    // Only this ending is taken off, in any letter case: "Mill 2.1.qzd" becomes "Mill 2.1 Batch",
    // and "Mill rev. 2" keeps its last part.
    if (platform::sameText(folder.extension().string(), ".qzd")) folder.replace_extension();
    // For a path, += adds to the last name, where /= would begin a folder below it.
    return folder += " Batch";
}

void printCoverSheet(Workspace& workspace, platform::Canvas& printer) {
    if (!workspace.refresh()) return;
    workspace.document().OutputData().PrintCoverSheet(printer, sheetTexts(workspace.member()));
}

void printPreview(Workspace& workspace, PreviewWindows& windows) {
    if (!workspace.refresh()) return;
    // The refresh can succeed for a member without a design, so the results are asked for
    // separately.
    if (workspace.results())
        workspace.document().OutputData().Preview(windows, {0.4f, 0.1f, 5});
    else
        workspace.tellNews("The member must be designed prior to previewing.", 0);
}

}  // namespace selvara
