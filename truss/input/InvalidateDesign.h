// A design holds only for the input that it was made from: a change of the input forgets it.
#pragma once
#include "QWVirtualForms/Forms.h"
#include "truss/jobfiles/DirectorySystems.h"
#include "truss/records/TrussModel.h"

namespace trelvapi {

// Forgets the design for the change of a control, unless controls are being filled or the control is hidden.
void InvalidateByControl(const JobOutputs& outputs, TrussModel& model, quenmar::cfrmDesign& form,
                         bool controlVisible = true);

// Deletes the files that a design of the current truss has written. The answer True means that this has
// failed.
bool DeleteOutputFiles(const JobOutputs& outputs);

// Empties the form of all results but the shop notes.
void ClearDesignResults(quenmar::cfrmDesign& form);

}  // namespace trelvapi
