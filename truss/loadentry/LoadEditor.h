// The loads of one group, edited one at a time. From its making to close() the magnitudes in the job file are
// in display units, inside one transaction: whatever ends the editor otherwise leaves the file as it was.
#pragma once
#include <functional>
#include <string>
#include <vector>

#include "LoadFields.h"
#include "RightGridReference.h"
#include "platform/Canvas.h"
#include "truss/projects/LoadTables.h"
#include "truss/workspace/LoadLayouts.h"

namespace trelvapi {

class Engine;

constexpr TextId textNoneDefined{3016};
constexpr TextId textLoadNotStored{3507};

class LoadEditor {
public:
    static constexpr char caption[] = " Additional Loads";
    static constexpr int longestComment = 25, longestScreenComment = 35;

    LoadEditor(Engine& engine, int group);
    ~LoadEditor();
    LoadEditor(const LoadEditor&) = delete;

    // Ends the editing: keeps what was changed, and answers whether anything was. No edit may follow.
    bool close();

    // ---- What is shown: the load as it is stored, whatever an edit would make of it

    int group() const { return groupNumber; }
    std::vector<LoadGroupSummary> groups() const { return tables.groups(); }
    int count() const { return static_cast<int>(loads.size()); }
    int position() const { return current; }  // from 0
    std::string ShowLoadPosition() const;

    const LoadGroupDetail& load() const;  // a blank one when there is no such group
    const LoadLayout& layout() const;
    std::string text(const LoadField& field) const;
    std::string unitsText(const LoadField& field) const;  // of a screen's value; a length needs none
    std::vector<TableEntry> entries(const LoadList& list) const;

    // The numbers of the two small pictures: 1 to 8 from the side, 9 to 14 from the end, 15 for none.
    int sidePicture() const;
    int endPicture() const;
    void AdditionalLoadsPictureDraw(platform::Canvas& canvas) const;

    // ---- Edits. Each is stored at once, and brings all of the load within what its type allows. An entry is
    // corrected or told off, but never holds the user.

    void enter(const LoadField& field, platform::Text typed);
    void choose(const LoadList& list, int code);
    void enterComment(platform::Text typed);
    void setFlag(bool LoadGroupDetail::*flag, bool on);

    RightGridReference rightGrid() const;
    void place(const LoadField& location, double position);  // from the left grid line

    // ---- Commands

    void chooseGroup(int group);  // one without loads gets a default load
    void go(int position);        // stops at the first and the last
    void add();
    void copy();
    void remove();

private:
    void FillLoadLists();
    std::optional<Codes> allowed(const LoadList& list) const;
    Quantity quantity() const;

    void change(const std::function<void(LoadGroupDetail&)>& edit);
    void enterStart(platform::Text typed);
    void enterEnd(platform::Text typed);
    void enterAngle(platform::Text typed);
    void enterScreenValue(const LoadField& field, platform::Text typed);
    double typedPosition(platform::Text typed) const;

    bool hasRoom(platform::Text title) const;
    void append(LoadGroupDetail load, int style, platform::Text title);

    Engine& engine;
    LoadTables tables;
    std::vector<TableEntry> unitEntries;

    int groupNumber = 0;
    std::vector<LoadGroupDetail> loads;  // as last read from the file
    int current = 0;
    int lastLoadNumber = 0;
    bool changed = false;
};

// The entries of a list: the default first, then the others by their codes.
std::vector<TableEntry> offeredEntries(const TextDatabase& texts, platform::Text table);

}  // namespace trelvapi
