// The sets of design parameters in the Defaults window: the engine's record holds the one that is shown. A
// command that leaves it saves what was edited.
#pragma once
#include <optional>
#include <vector>

#include "truss/jobfiles/ProjectRows.h"
#include "truss/startup/Engine.h"

namespace trelvapi {

enum class SetNameMode { rename = 1, add = 2, copy = 3 };

class DesignParameterSets {
public:
    static constexpr int shortestName = 4, longestName = 25;

    explicit DesignParameterSets(Engine& engine) : engine(engine) {}

    // Lists the project's sets, and reads the one of that name, else the first. Edits are lost.
    void show(const std::string& name);
    const std::vector<std::string>& names() const { return sets; }
    const std::string& shown() const { return current.DesignParameterID; }

    bool isEdited() const { return engine.records.parameters != stored; }
    void save();  // writes nothing unless it is

    void choose(const std::string& name);
    void deleteShown();

    // ---- A new name for the shown set, or for a copy of it

    void BeginSetNameEntry(SetNameMode purpose);
    bool isNaming() const { return mode.has_value(); }
    const std::string& newName() const { return typedName; }
    void newName(platform::Text typed);
    void acceptName();  // a name that is refused leaves the entry open
    void EndSetNameEntry();

private:
    std::string about(TextId text, const std::string& set) const;
    void rename(const ParameterSetKeys& renamed);
    void removeShown();

    Engine& engine;
    std::vector<std::string> sets;
    ParameterSetKeys current;
    DesignParameterInput stored;  // as the job file has it
    std::optional<SetNameMode> mode;
    std::string typedName;
};

}  // namespace trelvapi
