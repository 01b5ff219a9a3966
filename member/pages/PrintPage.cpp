/*
 * Keeps a printable report in step with the member and sends it to the printer or to a PDF.
 * display() rewrites it when the page is visible and its edition differs from the one last
 * written. Entering, printing and saving refresh the workspace first and write the report whatever
 * its edition, and each goes on only when that succeeds.
 */
#include "PrintPage.h"

#include "PageLayout.h"
#include "member/editing/MemberKind.h"
#include "member/workspace/Options.h"
#include "platform/qt/Pictures.h"
#include "platform/qt/Printer.h"

namespace selvara {

PrintPage::PrintPage(PageWindow& owner) : Page(owner) {
    savePdf = button("Save as PDF...", "cmdPDF", [this] {
        this->owner.run([this] {
            if (writeAnew()) savePdfAs(workspace, report, lastPdfFolder);
        });
    });
    savePdf->setIcon(platform::picture("pdf"));
    savePdf->setToolTip("Save this printout in pdf format.");

    detail = button({}, "cmdDetail", [this] {
        this->owner.run(
            [this] { form = form == ReportForm::brief ? ReportForm::detailed : ReportForm::brief; });
    });
    detail->setToolTip("Show detailed output.");

    fill(*this, column({row({savePdf, detail, stretch}), {&preview, 1}}));
}

// The project header is held by value, so a later edit of the project makes the comparison with
// the written edition fail.
PrintPage::Edition PrintPage::currentEdition() const {
    return {workspace.sheetNumber(), *member().input().InputProject(), workspace.DataSource(), form};
}

bool PrintPage::write() {
    // Noted before the report is made and whatever ShowReport() returns, so display() does not try
    // the same edition again after a failure.
    written = currentEdition();
    return ShowReport(workspace, report, form);
}

bool PrintPage::writeAnew() {
    // A refresh that fails leaves the report and its noted edition as they were.
    return workspace.refresh() && write();
}

void PrintPage::display() {
    if (!workspace.results())
        report.clear();
    else if (isVisible() && written != currentEdition())
        write();
    detail->setText(form == ReportForm::detailed ? "Hide Detailed Report" : "Show Detailed Report");
    detail->setHidden(IsLatticaSelected(record()));
    preview.display();
}

void PrintPage::entered() {
    if (writeAnew() && autoSavesPdf(workspace.services().host)) saveAutomaticCopy(workspace, report);
}

void PrintPage::print() {
    if (writeAnew()) owner.printer.print(report.pages);
}

}  // namespace selvara
