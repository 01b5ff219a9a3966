// A design holds only for the input that it was made from: a change of the input forgets it.
#pragma once
#include "QWVirtualForms/Forms.h"
#include "truss/jobfiles/DirectorySystems.h"
#include "truss/records/TrussModel.h"

namespace trelvapi {

// Does nothing while controls are being filled, nor for the change of a control that is hidden.
void InvalidateByControl(const JobOutputs& outputs, TrussModel& model, quenmar::cfrmDesign& form,
                         bool controlVisible = true);

// The files that a design of the current truss has written. True when that has failed.
bool DeleteOutputFiles(const JobOutputs& outputs);

// Empties the form of all results but the shop notes.
void ClearDesignResults(quenmar::cfrmDesign& form);

}  // namespace trelvapi
