/*
 * Shows the output chosen on the Design page: FormLoad() draws the engineering report into a
 * canvas, while any other output is read through text() from the results box.
 */
#include "OutputView.h"

#include "OutputSources.h"
#include "truss/services/Lists.h"

namespace trelvapi {

bool OutputView::FormLoad(platform::Canvas& document) {
    if (!engine.services.flags.MainWindowOpen) return false;
    chosenFontSize = firstFontSize;
    // Nothing is drawn for a text output, yet the answer is true because text() has something to
    // show.
    if (!showsReport()) return true;

    const ReportSubject subject = reportSubject(engine, run);
    if (subject.WhatIfDesign) {
        // The canvas counts in twips, 1440 to the inch, so the notice begins one inch from the
        // left and top edges.
        constexpr double inch = 1440;
        document.font = {.size = 12};
        document.at = {inch, inch};
        document.print("Engineering Report not available for \"What-If\" design.");
    } else {
        BuildReport(document, subject);
    }
    document.finish();
    return true;
}

std::string OutputView::caption() const {
    const quenmar::cListBox& types = engine.forms.gfrmDesign.cboOutputType;
    // A negative index means that nothing is chosen.
    return types.ListIndex() < 0 ? "" : types.Text();
}

bool OutputView::showsReport() const {
    return ListItemData(engine.forms.gfrmDesign.cboOutputType) == numberOf(OutputType::engineeringReport);
}

std::string OutputView::text() const {
    return engine.forms.gfrmDesign.rtbDesignResults.Text();
}

}  // namespace trelvapi
