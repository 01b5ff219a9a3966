/*
 * Keeps an open project, its tree, the shown type and its results in step with the user's entries
 * and with what other programs save. Looks at the file and saves run through follow(), which
 * rebuilds the tree and moves to a neighbour when the shown type is gone. edit() first asks
 * mayEnter(), bookmarks the state, runs the change and then drops the results if the member
 * differs. News gathers in the document until tellNews() or withNews() empties it, and a batch
 * leaves it there. The counters records and sheets tell others that a record was replaced or a
 * sheet is out of date.
 */
#include "Workspace.h"

#include <regex>

#include "member/app/StartUp.h"
#include "member/editing/LoadEdits.h"
#include "member/editing/MemberKind.h"
#include "member/products/clsSystem.h"
#include "platform/Database.h"
#include "platform/Texts.h"

namespace selvara {
namespace {

using platform::Error;
using platform::Path;

// What an edit may change, besides the record, which has its own bookmark.
class EditBookmark {
public:
    // Must be made before the change runs, since HasChanged(true) and restore() both go by the
    // bookmark set here.
    explicit EditBookmark(clsArdeno& document)
        : header(*document.InputData().InputProject()),
          document(document),
          picks(picksOf(document.OutputData())),
          wasAnalysed(document.OutputData().Complete()),
          loadCount(document.InputData().LoadCount()) {
        document.InputData().LoadDBInputBookmark();
    }

    // Of the project header the building code alone counts, so a new job number leaves the results
    // standing. A lost analysis counts if there was one before, and the number of loads is
    // compared because a copy of the record would not show it.
    bool memberChanged() const {
        clsInputData& input = document.InputData();
        return input.HasChanged(true) || input.InputProject()->BuildingCode != header.BuildingCode ||
               picksOf(input.OutputData()) != picks || (wasAnalysed && !input.OutputData().Complete()) ||
               input.LoadCount() != loadCount;
    }

    void restore() const {
        ProjectHeader& shown = *document.InputData().InputProject();
        // The present code is kept through the copy of the header, so that the change back is made
        // by the document's own BuildingCode() and not by a plain assignment.
        const std::int32_t code = shown.BuildingCode;
        shown = header;
        shown.BuildingCode = code;  // the other types go back with it
        document.BuildingCode(header.BuildingCode);
        clsInputData& input = document.InputData();
        if (input.HasChanged(true)) input.InputDetail() = input.InputDetail(bookmarkCopy).Clone(workingCopy);
        clsOutputData& output = input.OutputData();
        std::tie(output.ProductList, output.DepthList, output.TributaryList) = picks;
    }

    const ProjectHeader header;

private:
    using Picks = std::tuple<std::string, std::string, std::string>;
    static Picks picksOf(const RunChoices& lists) {
        return {lists.ProductList, lists.DepthList, lists.TributaryList};
    }

    clsArdeno& document;
    Picks picks;
    bool wasAnalysed;
    int loadCount;  // with the rows of the application loads, which no copy of the record has
};

// False when there is such a file. Two windows on two displays may want the same name at once.
bool makeNew(const Path& file) {
    // Creating the file is itself the test for the name, which leaves no gap between asking and
    // making. Other errors, such as a folder that cannot be written, go on to the caller.
    try {
        platform::Database::create(file);
        return true;
    } catch (const Error& error) {
        if (error.number != platform::errDatabaseExists) throw;
        return false;
    }
}

std::string deletionOf(const std::string& type) {
    return "Another program has deleted the type \"" + type + "\".";
}

}  // namespace

bool succeeds(Services& services, const std::function<void()>& steps) {
    try {
        steps();
        return true;
    } catch (const Error& error) {
        services.errors.EvaluateError(error);
    } catch (const std::exception& error) {
        services.errors.logError(Error(0, error.what()), false);
    }
    return false;
}

Workspace::Workspace(Services& services, clsProperties& properties)
    : program(services), file(services, properties) {}

// ---- The file

bool Workspace::open(const Path& path) {
    // All that belongs to the former file goes first, so that none of it remains if the new one
    // cannot be opened.
    results({});
    nodes = {};
    selection = {};
    hasEntered = false;
    file.DataSource(path);
    if (DataSource().empty()) return false;

    showTree();
    // A type that cannot be read is told, and the next one is tried. The box below appears when
    // none could be shown, which includes a project without types.
    for (const FolderNode& folder : nodes.folders)
        for (const TypeNode& type : folder.types)
            if (succeeds(program, [&] { showType(type.id); })) return true;
    program.host.ask(
        "Selvara tried to load " + path.string() +
            ". An error was encountered. Please use the File menu to open a file or create a new "
            "one.",
        platform::boxCritical, "Selvara");
    return false;
}

bool Workspace::SaveProjectFile() {
    std::optional<Error> failure;
    // The error is set aside and true returned, so that follow() brings the tree and the shown
    // type up to date even after a save that failed. It is then told in one box with the news.
    const auto save = [&] {
        try {
            file.save();
        } catch (const Error& error) {
            failure = error;
        }
        return true;
    };
    succeeds(program, [&] { follow(save); });
    if (failure) program.errors.EvaluateError(withNews(*failure));
    tellNews();
    return !failure;
}

bool Workspace::SaveAs(const Path& newFile) {
    return succeeds(program, [&] { file.SaveAs(newFile); }) && SaveProjectFile();
}

bool Workspace::mayClose() {
    if (DataSource().empty()) return true;
    if (file.HasChanged()) {
        const int answer = program.host.ask(
            "Do you want to save changes you made to '" + DataSource().filename().string() + "'?",
            platform::boxYesNoCancel | platform::boxExclamation);
        // After Yes the file closes if the save succeeds, after No without one; any other answer
        // keeps it open.
        if (answer == platform::answerYes ? !SaveProjectFile() : answer != platform::answerNo) return false;
    }
    openAtNextStart();
    return true;
}

void Workspace::openAtNextStart() {
    succeeds(program, [this] {
        program.host.setSetting("LASTDATABASEV4", DataSource().string());
        program.host.setSetting("LASTPROJIDV4", std::to_string(file.ProjectID()));
    });
}

void Workspace::keepUnsaved() {
    // Set beforehand for the case that no copy can be made. Once there is one, DataSource() names
    // the copy, and the second call below points the next start to it.
    openAtNextStart();
    if (!file.HasChanged()) return;
    // Taken before the loop, because SaveAs in keepIn() changes DataSource() even when that
    // attempt fails later.
    const Path project = DataSource();
    std::string name = project.stem().string();
    int number = 1;
    // The copy of "House (not saved 2)" is "House (not saved 3)".
    if (std::smatch kept; std::regex_match(name, kept, std::regex(R"((.*) \(not saved( \d{1,6})?\))"))) {
        // "House (not saved)" has no number and gives 2; " 2" is read as 2 and gives 3. Six digits
        // at most keep stoi from overflowing. The matches point into name, so the number is read
        // before name is replaced.
        number = kept[2].matched ? std::stoi(kept[2]) + 1 : 2;
        name = kept.str(1);
    }
    for (const Path& folder : {ownFolder(program.host), Path(project.parent_path())}) {
        if (!keepIn(folder, name, number)) continue;
        openAtNextStart();
        return rememberKeptWork(DataSource(), program.host);
    }
}

// Also a copy in which one type could not be saved is kept: the others are there alone.
bool Workspace::keepIn(const Path& folder, const std::string& name, int number) {
    Path copy;  // once it is made: what has its name before that is work of an earlier session
    bool isKept = false;
    succeeds(program, [&] {
        std::filesystem::create_directories(folder);
        Path free;
        // Number 1 gives "House (not saved).qzd", number 2 "House (not saved 2).qzd", and so on
        // until a name is free.
        do {
            const std::string count = number > 1 ? " " + std::to_string(number) : "";
            free = folder / (name + " (not saved" + count + ").qzd");
            ++number;
        } while (!makeNew(free));
        copy = free;
        file.SaveAs(copy);
        try {
            file.save();
            isKept = true;
        } catch (const Error& error) {
            // An error of the file as a whole means that nothing usable was kept, and the copy is
            // removed below. The error is thrown on in either case, so that succeeds() tells it.
            isKept = !clsArdeno::isOfFile(error);
            throw;
        }
    });
    std::error_code ignored;
    if (!isKept) std::filesystem::remove(copy, ignored);
    return isKept;
}

// ---- The tree

void Workspace::openNode(NodeKey node) {
    if (!nodes.FirstTypeNode(node)) return;
    // The name is copied now, because follow() may rebuild the tree and the type may be gone from
    // it when its deletion is told.
    const std::string name = nodes.FirstTypeNode(node)->name;
    try {
        follow([this] { return file.look(); });
    } catch (const Error& error) {
        file.tell(error.what());  // the type that is left now may be one that cannot be read
    }
    if (const TypeNode* first = nodes.FirstTypeNode(node)) {
        const bool holdsShownType =
            node.kind == NodeKind::root ||
            (node.kind == NodeKind::folder && nodes.folderOf(node) == nodes.folderOf(shownType()));
        // showType() may throw, so it comes before the selection is changed. A node of a type gets
        // here even when that type is already shown, and so loses its results.
        if (!holdsShownType) showType(first->id);
        selection = holdsShownType ? node : shownType();
    } else {
        file.tell(deletionOf(name));
    }
    tellNews();
}

void Workspace::showTree() {
    nodes = SetupTreeView(file.Folders(), nodes);
    nodes.jobNumber = file.InputData().InputProject()->JobNo;
}

void Workspace::showType(std::int32_t id) {
    file.MarkID(id);
    takeRecord();
}

// Another record is shown, or the same one under another building code.
void Workspace::takeRecord() {
    // With the old problem forgotten, applyInput() tells the same problem again when the new
    // record has it too.
    inputProblem.clear();
    raiseAppLoads(member());
    results({});
    applyInput();
}

// ---- Other programs

// Answers whether the shown type is still there. Its neighbour takes its place.
bool Workspace::follow(const std::function<bool()>& look) {
    // Address, building code and type are noted before the look, which may replace the record. Any
    // difference afterwards means that the user sees another member than before.
    const clsInputData* const record = &file.InputData();
    const std::int32_t code = CurrentDesignMethod(member());
    const NodeKey shown = shownType();
    if (!look()) return true;
    // The former outline is still needed after showTree(): it has the name of a deleted type and
    // its place among its neighbours.
    Outline former = nodes;
    showTree();
    const bool isGone = file.MarkID() == 0;
    if (const TypeNode* left = former.FirstTypeNode(shown); isGone && left) file.tell(deletionOf(left->name));
    file.MarkID(isGone ? nodes.neighbourOf(shown, former).id : file.MarkID());
    // The neighbour's record may have been read to the very place that the deleted one has left.
    if (isGone || &file.InputData() != record || CurrentDesignMethod(member()) != code) {
        // mayEnter() compares this count to learn whether the record was replaced while it looked.
        ++records;
        takeRecord();
    }
    // A selected type gives way to the one now shown, and a selected folder to the folder that
    // holds it. The root stays selected.
    if (selection.kind == NodeKind::type) selection = shownType();
    if (selection.kind == NodeKind::folder) selection = nodes.folderOf(shownType())->key();
    return !isGone;
}

bool Workspace::refresh() {
    if (follow([this] { return file.look(); })) return true;
    tellNews();
    return false;
}

bool Workspace::mayEnter() {
    // Once the record has entries of its own, the file is not looked at again here, so nothing can
    // be put in place of what was begun.
    if (file.InputData().HasChanged()) return true;
    const int before = records;
    bool isThere = false;
    succeeds(program, [&] { isThere = refresh(); });
    // If the record was replaced, the entry was meant for values that are no longer there, and it
    // is refused although the type still exists.
    const bool isSeen = records == before;
    tellNews(isThere && !isSeen ? "What you have just entered was not taken. Enter it again if it still fits."
                                : "");
    return isThere && isSeen;
}

void Workspace::tellNews(platform::Text text, int icon) {
    if (batch) return;
    if (!hasEntered && file.HasChanged()) {
        hasEntered = true;
        if (!file.canBeSaved())
            file.tell(
                "\"" + DataSource().string() +
                "\" can only be read here, and nothing that you enter can be saved in it. \"Save As\" goes "
                "on in a copy on this computer.");
    }
    if (file.News.empty() && text.empty()) return;
    // The news is taken out before the listener and the box run, so that a call from within them
    // cannot tell it twice.
    std::vector<std::string> news = std::exchange(file.News, {});
    if (!news.empty()) {
        icon = platform::boxExclamation;
        if (changed) changed();  // the user reads it beside what he sees now
    }
    if (!text.empty()) news.emplace_back(text);
    program.host.ask(platform::join(news, "\n\n"), icon);
}

// Number and source of the error stay as they are; its text goes behind the news, which is emptied
// so that tellNews() does not repeat it.
Error Workspace::withNews(const Error& error) {
    if (batch || file.News.empty()) return error;
    file.News.emplace_back(error.what());
    return {error.number, platform::join(std::exchange(file.News, {}), "\n\n"), error.source};
}

// ---- The shown type

bool Workspace::edit(const std::function<void(Editing)>& change) {
    // The header as the user saw it, before mayEnter() may bring in another. The bookmark is made
    // after that, so a refusal goes back to the record as it is now in the file.
    const ProjectHeader seen = *file.InputData().InputProject();
    if (!mayEnter()) {
        if (changed) changed();
        return false;
    }
    const EditBookmark bookmark(file);
    std::exception_ptr refusal;
    try {
        isEditing = true;
        change(member());
    } catch (const std::exception&) {
        // The exception is held until the record is restored, so that its message appears over the
        // state that remains.
        refusal = std::current_exception();
    }
    isEditing = false;
    // Asked before restore(), which would wipe out the differences. A refused change that had
    // touched the member therefore still costs the results, and the restored record is applied
    // anew.
    const bool memberChanged = bookmark.memberChanged();
    if (refusal) bookmark.restore();
    if (memberChanged) {
        results({});
        applyInput();
    }
    if (refusal)
        succeeds(program, [&] { std::rethrow_exception(refusal); });
    else
        file.tellReplaced(seen, bookmark.header, *file.InputData().InputProject());
    if (changed) changed();
    tellNews();
    return !refusal;
}

// A record that the design does not take is shown all the same, so that it can be corrected.
void Workspace::applyInput() {
    clsInputData& input = file.InputData();
    // applyInput() may have altered some values before it throws, so the entries are copied first
    // and put back in the catch.
    const MemberValues entered = input.InputDetail();
    if (TypeNode* type = nodes.FirstTypeNode(shownType())) {
        type->name = entered.Mark;
        type->image = TreeImageForSeries(entered.Series);
    }
    try {
        input.applyInput();
        inputProblem.clear();
    } catch (const std::exception& error) {
        static_cast<MemberValues&>(input.InputDetail()) = entered;
        // The same problem after a further edit is not told again. The bare throw passes on the
        // exception in hand, which works because it runs inside this catch.
        const bool isNews = std::exchange(inputProblem, error.what()) != error.what();
        if (isNews && !batch) succeeds(program, [] { throw; });  // its design tells the batch
    }
}

void Workspace::results(std::optional<Results> next) {
    designed = std::move(next);
    // Counts also when the results are taken away, since a sheet drawn from them is out of date
    // then too.
    ++sheets;
}

void Workspace::showGraphs(bool shown) {
    // Without results the choice is dropped. The sheet number stays as it is, unlike in hangers().
    if (designed) designed->graphs = shown;
}

void Workspace::hangers(int end, EndHangers next) {
    if (designed) designed->hangers[end] = std::move(next);
    ++sheets;
}

}  // namespace selvara
