// A design holds only for the input that it was made from: a change of the input forgets it.
#pragma once
#include "Forms.h"
#include "Services.h"
#include "TrussModel.h"

namespace trelvapi {

// Does nothing while controls are being filled, nor for the change of a control that is hidden.
void InvalidateByControl(const RunFlags& flags, TrussModel& model, quenmar::cfrmDesign& form,
                         bool controlVisible = true);

// Empties the form of all results but the shop notes.
void ClearDesignResults(quenmar::cfrmDesign& form);

}  // namespace trelvapi
