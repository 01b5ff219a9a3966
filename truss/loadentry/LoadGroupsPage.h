// The Loads page: the load groups of the truss, one at a time, with a line for each of its loads.
#pragma once
#include <functional>
#include <string>
#include <vector>

#include "LoadEditor.h"
#include "truss/workspace/TrussWorkspace.h"

namespace trelvapi {

constexpr TextId textDeleteGroup{3043};

class LoadGroupsPage : public PageRules {
public:
    static constexpr int longestComment = 50, longestSpacing = 10, longestQuantity = 7;

    enum Column { numberColumn, typeColumn, summaryColumn, commentColumn };
    using Line = std::vector<std::string>;

    explicit LoadGroupsPage(TrussWorkspace& workspace) : PageRules(workspace, PageButton::loads) {}

    bool mayOpen() override;  // offers a first group to a truss that has none
    void activate() override;
    void trussRead() override;
    bool draw(platform::Canvas& canvas) override;

    // ---- What is shown

    bool isReadOnly() const { return services.flags.ZipvaneMode; }
    int count() const { return static_cast<int>(groups.size()); }
    int position() const { return current; }  // from 0
    std::string positionText() const;
    const LoadGroupSummary* group() const;  // null when the truss has none
    std::string spacingText() const;
    std::vector<std::string> spacings() const;
    std::vector<TableEntry> laminations() const;
    const std::vector<Line>& lines() const { return grid; }
    std::string LoadDescription(int group, int loadNumber) const;  // empty without such a load
    std::string LoadUnitsText(int kind) const;

    // ---- Edits of the group. A changed value takes the design away.

    // False for what is no length. One beyond the limits is told, and becomes the largest.
    bool enterSpacing(platform::Text typed);
    void enterComment(platform::Text typed);  // an empty one becomes the position text
    void chooseLamination(int code);
    void enterQuantity(platform::Text typed);

    // ---- Commands

    void go(int position);  // stops at the first and the last
    void clickLine(int line, Column column);

    // Each of these three commands takes the design away first, also when it then does nothing.
    void add();
    void copy();
    void remove();

    // Opens the load editor, and asks before that takes a design away. `show` returns when the user has done
    // with the editor.
    void editLoads(const std::function<void(LoadEditor&)>& show);

private:
    LoadTables tables() const { return {engine.units, engine.job, records.identity.MemberTypeIDIndex}; }
    bool EnsureLoadGroups();
    std::optional<int> addGroup();
    void showGroup(std::optional<int> number, TextId failure);
    void change(const std::function<void(LoadGroupSummary&)>& edit);
    void resetDesign();
    bool confirmDeletion();
    void FillLoadGrid();

    std::vector<LoadGroupSummary> groups;  // these three as last read from the file
    std::vector<LoadGroupDetail> loads;
    std::vector<Line> grid;
    int current = 0;
    std::vector<int> clickedLines;  // each once, the last one last
};

}  // namespace trelvapi
