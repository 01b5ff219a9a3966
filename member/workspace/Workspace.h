// One open project file: its document, its outline, the type that is shown and the results of its design.
#pragma once
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "Outline.h"
#include "member/editing/Editing.h"
#include "platform/Error.h"

namespace selvara {

// One product that a design found, as the results grid shows it.
struct ResultRow {
    std::string rank, spacing, product;
    int position = 0;  // in the design's own list, which also holds products that are not shown
    bool passes = false;
    // The truss engine ranks by strength and cost. Until a row is chosen, this goes by the trial of its
    // truss.
    enum Deflection { withinLimits, beyondLimits, notKnown } deflection = withinLimits;
    bool operator==(const ResultRow&) const = default;
};

// The hangers for one end of the designed member.
struct EndHangers {
    HangerOffer offer{};
    bool needed = false;
    int chosen = -1;  // its place in the list
};

// The design of the shown type, for as long as its input stays the same.
struct Results {
    std::vector<ResultRow> rows;
    std::string listNote{};  // what there is to say of the list as a whole
    int chosen = 0;          // the row on whose product the design stands
    bool openWeb = false;
    SheetResults sheet = SheetResults::governing;  // what the results picture shows
    bool graphs = false;                   // shears and moments stand in the place of the load diagram
    Numbered<EndHangers, 1, 2> hangers{};  // left and right
};

// Answers whether the steps ran to their end; else the user was told.
bool succeeds(Services& services, const std::function<void()>& steps);

// No message halts a batch: it tells all problems at its end.
struct BatchProgress {
    int reached = 0, ticked = 0;  // types
    std::string problem{};        // why the one that was reached last has no design
};

class Workspace {
public:
    Workspace(Services& services, clsProperties& properties);

    // The listener is told after each edit.
    void onChanged(std::function<void()> listener) { changed = std::move(listener); }

    // ---- The file

    // Opens it with the root selected and its first type shown. False when the user was told that it cannot
    // be used.
    bool open(const platform::Path& file);
    platform::Path DataSource() const { return file.DataSource(); }
    bool SaveProjectFile();  // false when the user was told what is not saved
    bool SaveAs(const platform::Path& newFile);
    // Asks about unsaved work, and remembers the file for the next start. False when it must stay open.
    bool mayClose();
    bool hasUnsavedWork() const { return isEditing || file.HasChanged(); }
    // For when nobody can be asked: what is not saved goes into a new file of the user's or, where there is
    // no room for it, beside this project. The next start opens that or, without one, this project.
    void keepUnsaved();

    // ---- The tree

    Outline& outline() { return nodes; }
    NodeKey selected() const { return selection; }
    NodeKey shownType() const { return {NodeKind::type, file.MarkID()}; }
    // Selects the node. A type is shown without results; a folder that does not hold the shown type passes
    // the selection on to its first one. When a type cannot be read this throws, and all stays as it was.
    void openNode(NodeKey node);
    void showTree();  // as the document has it now

    // ---- Other programs. Each command looks at the file first, and one box tells what is new.

    // Shows what others have saved, but for what was entered here. The results go when the shown type is
    // another one. False when it was deleted: its neighbour is shown, the user is told, and the command ends.
    // A batch goes on.
    bool refresh();
    // The same before the first entry for a type. False also when the user has not seen it as it is now.
    bool mayEnter();
    // With what the command itself has to say; after the first entry also that this file can't be saved. A
    // batch tells all at its end.
    void tellNews(platform::Text text = {}, int icon = platform::boxExclamation);
    platform::Error withNews(const platform::Error& error);

    // ---- The shown type

    // This is for reading: what changes the member goes through edit().
    Editing member() { return {file, program}; }
    clsArdeno& document() { return file; }
    Services& services() { return program; }
    bool designTakesRecord() const { return inputProblem.empty(); }  // else the user was told why not

    // Runs one change of the member or the project header. A refusal is shown and undone, and the answer is
    // false. The results go when the member is no longer the one that was designed.
    bool edit(const std::function<void(Editing)>& change);

    const std::optional<Results>& results() const { return designed; }
    void results(std::optional<Results> next);
    int recordNumber() const { return records; }  // grows when others have put another record in its place
    // Grows whenever sheet and report are to be drawn anew: for other results, or another row, form or
    // hanger.
    int sheetNumber() const { return sheets; }
    // These choices belong to the results, and go with them.
    void showGraphs(bool shown);
    void hangers(int end, EndHangers next);

    // Where each design shows the diagrams of all its load cases; null for nowhere. A batch shows none.
    PreviewWindows* displayLoadCases = nullptr;
    std::optional<BatchProgress> batch;  // while one is running

private:
    void openAtNextStart();
    bool keepIn(const platform::Path& folder, const std::string& name, int number);
    void showType(std::int32_t id);
    bool follow(const std::function<bool()>& look);
    void takeRecord();
    void applyInput();

    Services& program;
    clsArdeno file;
    Outline nodes;
    NodeKey selection;
    std::optional<Results> designed;
    int sheets = 0, records = 0;
    bool isEditing = false;    // an entry may wait for an answer
    bool hasEntered = false;   // something that is to be saved, since the file was opened
    std::string inputProblem;  // what the user was told of a record that the design does not take
    std::function<void()> changed;
};

}  // namespace selvara
