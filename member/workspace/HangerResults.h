// The hangers that are offered for the designed member. They are part of its results, and asking for others
// or choosing one leaves the design as it is.
#pragma once
#include "Workspace.h"
#include "member/editing/HangerEdits.h"

namespace selvara {

// Asks for both ends, and looks for the stored hanger of each.
void ShowHangerResults(Workspace& workspace);

// Runs one edit of the request of this end, and asks anew for that end alone.
void changeHangerRequest(Workspace& workspace, MemberEnd end, const std::function<void(Editing)>& change);

// The hanger is told by its place in the list; -1 is none.
void pickHanger(Workspace& workspace, MemberEnd end, int place);

}  // namespace selvara
