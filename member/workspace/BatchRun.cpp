/*
 * Designs the ticked types one after another, saves their reports as PDF files and gathers what
 * went wrong for one closing message. runBatch checks what must hold beforehand, then a BatchRun
 * object lives as long as the run: its constructor raises the batch flags, run fills the lists,
 * tellOutcome turns them into text and the destructor takes the flags down. A refused design
 * leaves its reason in workspace.batch, from where it reaches the list of types without a file.
 */
#include "BatchRun.h"

#include "DesignCommand.h"
#include "PdfFiles.h"
#include "platform/Texts.h"

namespace selvara {
namespace {

using platform::Error;
using platform::Path;

constexpr const char* title = "Selvara";
constexpr std::size_t mostNamed = 20;  // in one message, which must fit the screen

// Blank parts are dropped, so "a\r\n\r\nb", which splits into a, three empty parts and b, gives "a
// b".
std::string inOneLine(platform::Text text) {
    std::string line;
    for (const std::string& part : platform::split(platform::replaceAll(std::string(text), "\r", "\n"), "\n"))
        if (!platform::trimmed(part).empty()) line += (line.empty() ? "" : " ") + platform::trimmed(part);
    return line;
}

// With 8 names and a most of 6, the answer is six names and "and 2 more.", thus one line above the
// limit.
std::string linesOf(std::vector<std::string> names, std::size_t most) {
    if (const std::size_t count = names.size(); count > most) {
        names.resize(most);
        names.push_back("and " + std::to_string(count - most) + " more.");
    }
    return platform::join(names, "\n");
}

// The type itself is among those counted, so it takes a count of two to mean a namesake.
bool sharesName(const FolderNode& folder, const TypeNode& type) {
    const auto hasName = [&](const TypeNode& each) { return platform::sameText(each.name, type.name); };
    return std::ranges::count_if(folder.types, hasName) > 1;
}

// A name is listed once, however many types have it. That check compares exactly, so spellings
// that differ but pass sameText are both listed.
std::vector<std::string> sharedNames(const Outline& outline) {
    std::vector<std::string> names;
    for (const FolderNode& folder : outline.folders)
        for (const TypeNode& type : folder.types)
            if (const std::string name = folder.name + " / " + type.name;
                sharesName(folder, type) && std::ranges::count(names, name) == 0)
                names.push_back(name);
    return names;
}

class BatchRun {
public:
    BatchRun(Workspace& workspace, ReportDocument& document, Path batchFolder)
        : workspace(workspace), document(document), batchFolder(std::move(batchFolder)) {
        workspace.services().application.BatchPrintingInProgress = true;
        // The member chosen is copied before this body runs, so the count is of the same outline
        // that run walks through.
        workspace.batch = {.ticked = chosen.CountCheckedTypes()};
    }
    // Being in the destructor, this also happens when an exception leaves the run.
    ~BatchRun() {
        workspace.services().application.BatchPrintingInProgress = false;
        workspace.services().application.batchWithoutHangerService = false;
        workspace.batch.reset();
    }

    void run(const std::function<void()>& showProgress);
    void tellOutcome();

private:
    std::string nameOf(const FolderNode& folder, const TypeNode& type, bool hasSheet) const;
    // These answer why there is no new file.
    std::string saveType(NodeKey type);
    // Does the work for saveType, which takes an empty answer to mean that the file was saved.
    std::string BatchSaveType(NodeKey type);
    Path fileOf(NodeKey type) const { return reportFile(batchFolder, workspace.outline(), type); }

    Workspace& workspace;
    ReportDocument& document;
    const Path batchFolder;
    const Outline chosen = workspace.outline();  // with what others delete meanwhile
    std::vector<std::string> withoutFile, notForUse;
    bool cannotWrite = false;  // which ends the run
};

void BatchRun::run(const std::function<void()>& showProgress) {
    for (const FolderNode& folder : chosen.folders)
        for (const TypeNode& type : folder.types) {
            if (!type.ticked) continue;
            // Once no file can be written, the loop still goes through the remaining ticked types,
            // so that they are listed as not reached, but it counts and shows no further progress.
            if (!cannotWrite) {
                ++workspace.batch->reached;
                showProgress();
            }
            // The problem must come first: saving may refresh the outline, and nameOf looks up the
            // name that the type has after that.
            const std::string problem = saveType(type.key()), name = nameOf(folder, type, problem.empty());
            if (!problem.empty())
                withoutFile.push_back(name + ": " + problem);
            else if (!workspace.document().OutputData().sheetIsForUse())
                notForUse.push_back(name);
        }
}

// As it is called now. Types that share a name are told apart by their sheets.
std::string BatchRun::nameOf(const FolderNode& folder, const TypeNode& type, bool hasSheet) const {
    Outline& outline = workspace.outline();
    const FolderNode* present = outline.folderOf(type.key());
    // For a type deleted during the run, the name from its start has to do, and the lookup below
    // would find no node to dereference.
    if (!present) return folder.name + " / " + type.name;
    const TypeNode& now = *outline.FirstTypeNode(type.key());
    const bool needsSheet = hasSheet && sharesName(*present, now);
    return present->name + " / " + now.name +
           (needsSheet ? " (" + fileOf(type.key()).filename().string() + ")" : "");
}

std::string BatchRun::saveType(NodeKey type) {
    try {
        const std::string problem = cannotWrite ? "It was not reached." : BatchSaveType(type);
        // fileOf works from the present outline, so an older sheet is looked for only while the
        // type is still in it.
        const bool hasOlderSheet = !problem.empty() && workspace.outline().folderOf(type);
        return hasOlderSheet ? problem + setAside(fileOf(type)) : problem;
    } catch (const Error& error) {
        return error.what();
    }
}

std::string BatchRun::BatchSaveType(NodeKey type) {
    try {
        document.clear();
        workspace.openNode(type);
        const bool isDesigned = designMember(workspace);
        // Asked before isDesigned, because designMember also answers false when the type is gone,
        // and then leaves no problem text for it.
        if (workspace.shownType() != type) return "Another program has deleted it.";
        if (!isDesigned) return inOneLine(workspace.batch->problem);
        if (!ShowReport(workspace, document, ReportForm::brief)) return "Its report could not be written.";
        const Path file = fileOf(type);  // another program may have renamed the type
        makeFolder(file.parent_path());
        document.savePdf(file);
        return {};
    } catch (const Error& error) {
        // An output file that cannot be opened ends the run; another error costs just this type
        // its file. Nothing resets the flag later, as saveType no longer calls this function once
        // it is true.
        cannotWrite = error.number == platform::errOutputNotOpened;
        return error.what();
    }
}

void BatchRun::tellOutcome() {
    platform::Host& host = workspace.services().host;
    try {
        workspace.refresh();  // a sheet may be of a type that was saved just now
    } catch (const Error&) {
        // The last design has told why the file cannot be followed.
    }
    if (cannotWrite)
        host.ask(
            "Can't open output file. Make sure it is not in use by another application. Make sure the batch "
            "folder is not read-only.",
            platform::boxCritical, title);
    std::vector<std::pair<std::string, std::vector<std::string>>> lists = {
        {"No PDF file was saved for these types:", withoutFile},
        {"The sheets of these types say \"DO NOT USE\":", notForUse},
        {"These types share a name. Rename or delete one of them, and print the others again:",
         sharedNames(workspace.outline())},
        {"No type of this project has the name of these sheets in the batch folder. Delete those that are "
         "out of date, before somebody builds by them:",
         sheetsOfNoType(batchFolder, workspace.outline())}};
    // Empty lists go before the names are shared out: three remaining lists get 20 / 3 = 6 names
    // each, a single one gets 20.
    std::erase_if(lists, [](const auto& list) { return list.second.empty(); });
    // Taking the news out of the document keeps it from being told a second time. It gets up to 10
    // lines of its own.
    std::vector<std::string> parts, news = std::exchange(workspace.document().News, {});
    if (!news.empty()) parts.push_back(linesOf(std::move(news), mostNamed / 2));
    for (const auto& [heading, names] : lists)
        parts.push_back(heading + "\n\n" + linesOf(names, mostNamed / lists.size()));
    if (!parts.empty()) host.ask(platform::join(parts, "\n\n"), platform::boxExclamation, title);
}

bool agreesToSave(Workspace& workspace) {
    return workspace.services().host.ask("The batch prints what is saved. Save your changes to '" +
                                             workspace.DataSource().filename().string() + "' first?",
                                         platform::boxOKCancel | platform::boxQuestion,
                                         title) == platform::answerOK;
}

}  // namespace

void runBatch(Workspace& workspace, ReportDocument& document, const std::function<void()>& showProgress) {
    workspace.refresh();
    platform::Host& host = workspace.services().host;
    if (workspace.outline().CountCheckedTypes() == 0) return workspace.tellNews("No types are checked.");
    if (!succeeds(workspace.services(), [&] { requireLatestProgram(host); })) return;
    if (workspace.document().HasChanged() && agreesToSave(workspace)) workspace.SaveProjectFile();
    // Still changed means that the user declined or that the save did not come about. Either way
    // the batch would print something other than the saved state.
    if (workspace.document().HasChanged()) return;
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
