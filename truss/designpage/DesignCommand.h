// The Design button: one or two passes of a design, their verdict, and what is stored of them.
#pragma once
#include <optional>

#include "truss/design/Verdict.h"
#include "truss/workspace/TrussWorkspace.h"

namespace trelvapi {

class LoadGroupChoice;

// What the user has set on the Design page, beyond the input of the truss.
struct DesignWishes {
    std::optional<int> templateCount = {};  // else as many as suit the profile
    bool relaxDrill = false;
    std::function<void(LoadGroupChoice&)> chooseGroups = {};  // asked once, while What-If is pressed
};

class DesignCommand {
public:
    explicit DesignCommand(TrussWorkspace& workspace) : workspace(workspace) {}

    // Designs the truss. Afterwards the workspace isDesigned() only with a truss that passes and has been
    // stored. The locks are as before, except after an automatic redesign. In ProductionMode it throws
    // nothing.
    void design(DesignView& view, const DesignWishes& wishes = {});

    // The verdict on the layout that the last command has finished, passing or not.
    const std::optional<Verdict>& verdict() const { return judged; }

private:
    class Passes;

    bool prepare(const DesignWishes& wishes);
    std::optional<std::vector<int>> chooseGroups(const DesignWishes& wishes);
    void fail(const platform::Error& error);

    TrussWorkspace& workspace;
    Engine& engine = workspace.engine;
    Services& services = engine.services;
    JobRecords& records = engine.records;

    bool slopeQuestionOff = false;
    std::optional<Verdict> judged;
};

// Works out the lists of the design form anew, and with them the program's shop notes.
void RefreshDesignLists(TrussWorkspace& workspace);

}  // namespace trelvapi
