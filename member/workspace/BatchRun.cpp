#include "BatchRun.h"

#include <set>

#include "DesignCommand.h"
#include "PdfFiles.h"
#include "platform/Texts.h"

namespace selvara {
namespace {

using platform::Error;
using platform::Path;

constexpr const char* title = "Selvara";
constexpr std::size_t mostNamed = 20;  // in one message, which must fit the screen

class BatchRun {
public:
    BatchRun(Workspace& workspace, ReportDocument& document, Path batchFolder)
        : workspace(workspace), document(document), batchFolder(std::move(batchFolder)) {
        workspace.services().application.BatchPrintingInProgress = true;
        workspace.batch = {.ticked = workspace.outline().CountCheckedTypes()};
    }
    ~BatchRun() {
        workspace.services().application.BatchPrintingInProgress = false;
        workspace.services().application.batchWithoutHangerService = false;
        workspace.batch.reset();
    }

    void run(const std::function<void()>& showProgress);
    void tellOutcome() const;

private:
    std::string BatchSaveType(const FolderNode& folder, const TypeNode& type);  // why there is no file
    Path unusedFile(const FolderNode& folder, const TypeNode& type);

    Workspace& workspace;
    ReportDocument& document;
    const Path batchFolder;
    std::set<std::string> usedFiles;
    std::vector<std::string> withoutFile;
    bool cannotWrite = false;  // which ends the run
};

void BatchRun::run(const std::function<void()>& showProgress) {
    const Outline outline = workspace.outline();
    for (const FolderNode& folder : outline.folders)
        for (const TypeNode& type : folder.types) {
            if (!type.ticked) continue;
            if (!cannotWrite) {
                ++workspace.batch->reached;
                showProgress();
            }
            const std::string problem = cannotWrite ? "It was not reached." : BatchSaveType(folder, type);
            if (!problem.empty()) withoutFile.push_back(folder.name + " / " + type.name + ": " + problem);
        }
}

std::string BatchRun::BatchSaveType(const FolderNode& folder, const TypeNode& type) {
    try {
        document.clear();
        workspace.openNode(type.key());
        if (!designMember(workspace)) return "It could not be designed.";
        if (!ShowReport(workspace, document, ReportForm::brief)) return "Its report could not be written.";
        const Path file = unusedFile(folder, type);
        makeFolder(file.parent_path());
        document.savePdf(file);
        return {};
    } catch (const Error& error) {
        cannotWrite = error.number == platform::errOutputNotOpened;
        return error.what();
    }
}

// Some file systems take names that differ in letter case alone for the same one.
Path BatchRun::unusedFile(const FolderNode& folder, const TypeNode& type) {
    for (int copy = 1;; ++copy) {
        Path file = reportFile(batchFolder, workspace.outline().jobNumber, folder.name, type.name, copy);
        if (usedFiles.insert(platform::lower(file.string())).second) return file;
    }
}

void BatchRun::tellOutcome() const {
    platform::Host& host = workspace.services().host;
    if (cannotWrite)
        host.ask(
            "Can't open output file. Make sure it is not in use by another application. Make sure the batch "
            "folder is not read-only.",
            platform::boxCritical, title);
    if (withoutFile.empty()) return;
    std::vector<std::string> lines = withoutFile;
    if (lines.size() > mostNamed) {
        lines.resize(mostNamed);
        lines.push_back("and " + std::to_string(withoutFile.size() - mostNamed) + " more.");
    }
    host.ask("No PDF file was saved for these types:\n\n" + platform::join(lines, "\n"),
             platform::boxExclamation, title);
}

}  // namespace

void runBatch(Workspace& workspace, ReportDocument& document, const std::function<void()>& showProgress) {
    platform::Host& host = workspace.services().host;
    if (workspace.outline().CountCheckedTypes() == 0) {
        host.ask("No types are checked.", platform::boxExclamation, title);
        return;
    }
    const Path folder = BatchFolder(workspace.DataSource());
    try {
        makeFolder(folder);
    } catch (const Error&) {
        host.ask("Unable to create batch folder.", platform::boxCritical, title);
        return;
    }
    BatchRun batch(workspace, document, folder);
    batch.run(showProgress);
    batch.tellOutcome();
}

}  // namespace selvara
