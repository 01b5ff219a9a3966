#include "Workspace.h"

#include "member/app/StartUp.h"
#include "member/editing/LoadEdits.h"
#include "member/editing/MemberKind.h"
#include "member/model/ClassLoads.h"
#include "member/products/clsSystem.h"

namespace selvara {
namespace {

using platform::Error;
using platform::Path;

// What an edit may change, besides the record, which has its own bookmark.
class EditBookmark {
public:
    explicit EditBookmark(clsArdeno& document)
        : document(document),
          header(*document.InputData().InputProject()),
          picks(picksOf(document.OutputData())),
          wasAnalysed(document.OutputData().Complete()),
          loadCount(document.InputData().LoadCount()) {
        document.InputData().LoadDBInputBookmark();
    }

    bool memberChanged() const {
        clsInputData& input = document.InputData();
        return input.HasChanged(true) || input.InputProject()->BuildingCode != header.BuildingCode ||
               picksOf(input.OutputData()) != picks || (wasAnalysed && !input.OutputData().Complete()) ||
               input.LoadCount() != loadCount;
    }

    void restore() const {
        ProjectHeader& shown = *document.InputData().InputProject();
        const std::int32_t code = shown.BuildingCode;
        shown = header;
        shown.BuildingCode = code;  // the other types go back with it
        document.BuildingCode(header.BuildingCode);
        clsInputData& input = document.InputData();
        if (input.HasChanged(true)) input.InputDetail() = input.InputDetail(3).Clone(1);
        clsOutputData& output = input.OutputData();
        std::tie(output.ProductList, output.DepthList, output.TributaryList) = picks;
    }

private:
    using Picks = std::tuple<std::string, std::string, std::string>;
    static Picks picksOf(const RunChoices& lists) {
        return {lists.ProductList, lists.DepthList, lists.TributaryList};
    }

    clsArdeno& document;
    ProjectHeader header;
    Picks picks;
    bool wasAnalysed;
    int loadCount;  // with the rows of the application loads, which no copy of the record has
};

// All that opening a type writes. After a change of the building code that is not saved yet, its occupancy
// moves as the save would move it, and no application load stays below its minimum.
void bringUpToDate(Editing member) {
    ProjectHeader& saved = *member.input().InputProject()->InputProject(2);
    const std::int32_t code = member.input().InputProject()->BuildingCode;
    if (code != saved.BuildingCode) moveClass(member.record(), member.document.System(), code);
    raiseAppLoads(member);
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
    results({});
    nodes = {};
    selection = {};
    file.DataSource(path);
    if (DataSource().empty()) return false;

    nodes = SetupTreeView(file.Project());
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
    const std::int32_t code = CurrentDesignMethod(member());
    const bool savedAll = succeeds(program, [this] { file.save(); });
    takeStoredIDs();
    if (CurrentDesignMethod(member()) != code) {  // now it is the one that another program has chosen
        results({});
        applyInput();
    }
    if (savedAll) return succeeds(program, [this] { refresh(); });
    try {
        showWhatWasNotDeleted();
    } catch (const Error& error) {
        program.errors.logError(error, true);  // of a file that cannot be read, the user was told just now
    }
    return false;
}

void Workspace::takeStoredIDs() {
    const auto take = [this](auto& node, std::int32_t id) {
        if (selection == node.key()) selection.id = id;
        node.id = id;
    };
    for (FolderNode& folder : nodes.folders) {
        if (const clsProject* stored = folder.id < 0 ? file.FindProject(folder.id) : nullptr)
            take(folder, stored->ProjectID());
        for (TypeNode& type : folder.types)
            if (const clsMember* stored = type.id < 0 ? file.FindMember(type.id) : nullptr)
                take(type, stored->SpanID());
    }
}

// A save deletes nothing that another program has changed meanwhile.
void Workspace::showWhatWasNotDeleted() {
    Outline inFile = SetupTreeView(file.Project());
    for (FolderNode& stored : inFile.folders) {
        if (file.projectAwaitsDeletion(stored.id)) continue;
        std::erase_if(stored.types, [this](const TypeNode& type) {
            return file.memberAwaitsDeletion(type.id) || nodes.folderOf(type.key());
        });
        if (FolderNode* shown = nodes.folderOf(stored.key()))
            shown->types.insert(shown->types.end(), stored.types.begin(), stored.types.end());
        else if (!stored.types.empty())
            nodes.folders.push_back(stored);
    }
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
    if (!file.HasChanged()) return openAtNextStart();
    const Path folder = ownFolder(program.host);
    const std::string name = DataSource().stem().string() + " (not saved";
    Path copy = folder / (name + ").qzd");
    for (int number = 2; std::filesystem::exists(copy); ++number)
        copy = folder / (name + " " + std::to_string(number) + ").qzd");
    std::filesystem::create_directories(folder);
    SaveAs(copy);
    // Also a copy in which one type could not be saved: the others are there alone.
    openAtNextStart();
    rememberKeptWork(copy, program.host);
}

// ---- The tree

void Workspace::openNode(NodeKey node) {
    const TypeNode* first = nodes.FirstTypeNode(node);
    if (!first) return;
    const bool holdsShownType =
        node.kind == NodeKind::root ||
        (node.kind == NodeKind::folder && nodes.folderOf(node) == nodes.folderOf(shownType()));
    holdsShownType ? refresh() : showType(first->id);
    selection = holdsShownType ? node : shownType();
}

void Workspace::showType(std::int32_t id) {
    takeType(id);
    results({});
    applyInput();
}

void Workspace::refresh() {
    if (!takeType(file.MarkID())) return;
    results({});
    applyInput();
}

// Answers whether the shown type has another record now.
bool Workspace::takeType(std::int32_t id) {
    const clsInputData* former = &file.InputData();
    file.MarkID(id);
    if (&file.InputData() == former) return false;
    inputProblem.clear();
    bringUpToDate(member());
    return true;
}

// ---- The shown type

bool Workspace::edit(const std::function<void(Editing)>& change) {
    const EditBookmark bookmark(file);
    std::exception_ptr refusal;
    try {
        isEditing = true;
        change(member());
    } catch (const std::exception&) {
        refusal = std::current_exception();
    }
    isEditing = false;
    const bool memberChanged = bookmark.memberChanged();
    if (refusal) bookmark.restore();
    if (memberChanged) {
        results({});
        applyInput();
    }
    if (refusal) succeeds(program, [&] { std::rethrow_exception(refusal); });
    if (changed) changed();
    return !refusal;
}

// A record that the design does not take is shown all the same, so that it can be corrected.
void Workspace::applyInput() {
    clsInputData& input = file.InputData();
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
        const bool isNews = std::exchange(inputProblem, error.what()) != error.what();
        if (isNews && !batch) succeeds(program, [] { throw; });  // its design tells the batch
    }
}

void Workspace::results(std::optional<Results> next) {
    designed = std::move(next);
    ++sheets;
}

void Workspace::showGraphs(bool shown) {
    if (designed) designed->graphs = shown;
}

void Workspace::hangers(int end, EndHangers next) {
    if (designed) designed->hangers[end] = std::move(next);
    ++sheets;
}

}  // namespace selvara
