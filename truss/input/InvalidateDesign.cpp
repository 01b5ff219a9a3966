#include "InvalidateDesign.h"

namespace trelvapi {

void InvalidateByControl(const RunFlags& flags, TrussModel& model, quenmar::cfrmDesign& form,
                         bool controlVisible) {
    if (!flags.ControlEventsOn || !controlVisible) return;
    model.DesignPasses = false;
    ClearDesignResults(form);
}

void ClearDesignResults(quenmar::cfrmDesign& form) {
    for (auto* box : {&form.txtPreviousLayoutNbr, &form.txtPreviousNbrTopPanels, &form.txtComment,
                      &form.rtbDesignResults}) {
        box->Text("");
    }
    for (auto* list : {&form.lstOverLoaded, &form.lstPanels, &form.lstWarnings, &form.lstCautions})
        list->Clear();
    form.cboOutputType.Visible = form.cmdPrint.Visible = form.cmdCosts.Visible = false;
}

}  // namespace trelvapi
