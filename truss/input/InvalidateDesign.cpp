/*
 * Makes a changed input control forget the design: the pass flag falls first, then the output
 * files go, then the form is emptied of results.
 */
#include "InvalidateDesign.h"

namespace trelvapi {

void InvalidateByControl(const JobOutputs& outputs, TrussModel& model, quenmar::cfrmDesign& form,
                         bool controlVisible) {
    if (!outputs.services.flags.ControlEventsOn || !controlVisible) return;
    model.DesignPasses = false;
    DeleteOutputFiles(outputs);
    ClearDesignResults(form);
}

bool DeleteOutputFiles(const JobOutputs& outputs) {
    bool failed = false;
    // Counts through the numbers of OutputType, so the types from supplement to profile must keep
    // consecutive values.
    for (int number = numberOf(OutputType::supplement); number <= numberOf(OutputType::profile); ++number) {
        const auto type = static_cast<OutputType>(number);
        const platform::Path file = OutputFileName(outputs, type, currentMember, OutputFileExtension(type));
        // An empty name ends the loop at once and counts as a failure; the later types are not
        // tried.
        if (file.empty()) return true;
        outputs.job.NetDrive.Delete(file);
        failed |= FileExists(file);
    }
    return failed;
}

void ClearDesignResults(quenmar::cfrmDesign& form) {
    for (auto* box : {&form.txtPreviousLayoutNbr, &form.txtPreviousNbrTopPanels, &form.txtComment,
                      &form.rtbDesignResults}) {
        box->Text("");
    }
    form.lstOverLoaded.Clear();
    form.lstPanels.Clear();
    form.cboOutputType.Visible = form.cmdPrint.Visible = form.cmdCosts.Visible = false;
}

}  // namespace trelvapi
