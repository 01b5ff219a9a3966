// What the Defaults window, the jobs window and the main window share: the lists of the open job, the truss
// in work, and the button that follows its set.
#pragma once
#include "truss/jobfiles/MemberIndex.h"
#include "truss/startup/Engine.h"

namespace trelvapi {

// The names of the project's parameter sets. A project that has none is given the set "DEFAULTS", for a
// commercial floor.
std::vector<std::string> listedParameterSets(Engine& engine);
// Lists the sets, and answers the name of the selected one. A set that is gone stays listed by its name, so
// that no truss gets the loads of another; no name selects the first.
std::string FillDesignParameterList(Engine& engine, const std::string& selected, quenmar::cListBox& list);
// Answers False, and tells the user its name, when the project does not have that set.
bool requireParameterSet(Engine& engine, const std::string& name);

// Lists the trusses of the current delivery, and selects the one of that mark, else the first. The selected
// one becomes the truss in work, but is not read.
void FillCurrentMemberList(Engine& engine, const std::string& mark, quenmar::cListBox& list);

// Makes it the truss in work, and reads it with its parameter set as it was entered last. When it is not
// there, or cannot be read, the records keep nothing of the truss before.
void makeCurrent(Engine& engine, const MemberKeys& truss);

// A roof's ceiling is the user's choice, a floor's that of its set.
void UpdateCeilingButton(const TrussInput& input, const DesignParameterInput& parameters,
                         quenmar::cMDI& gMDI);

}  // namespace trelvapi
