// Between the grade of each chord node and what is kept of it: an end grade, a main grade, and two pins.
#pragma once
#include <optional>

#include "truss/checks/MemberDesignTables.h"
#include "truss/records/MaterialSelection.h"
#include "truss/records/TrussInput.h"
#include "truss/records/TrussModel.h"
#include "truss/services/Services.h"

namespace trelvapi {

// What is kept of the grades of all nodes. There is no answer for a layout without webs, and for a chord
// whose end grade lies at one end only, which is reported.
std::optional<MaterialSelection> SetupChordMaterials(Services& services, const TrussModel& model,
                                                     const TrussInput& input,
                                                     const MemberDesignTables& tables,
                                                     bool UserFixedMaterials);

// Goes the way back, for the nodes of one chord.
void SetChordNodeGrades(const TrussModel& model, const TrussInput& input, Chord chord,
                        const ChordGradeRecord& grades, Table<int>& NodeChordRow);

// The panel point that is offered for the change of grade: two from the support, where the span has room.
std::optional<int> DefaultGradeTransitionPin(const TrussModel& model, const TrussInput& input, Chord chord,
                                             End side);

}  // namespace trelvapi
