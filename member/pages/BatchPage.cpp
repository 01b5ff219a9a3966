/*
 * Shows where the PDF files will go and how many types are ticked, and starts the batch run from a
 * button. The constructor lays out the labels, display fills in the folder and the count, and
 * saveAll passes the run a callback that keeps the window up to date.
 */
#include "BatchPage.h"

#include <QCoreApplication>

#include "PageLayout.h"
#include "ReportPages.h"
#include "member/workspace/BatchRun.h"
#include "platform/qt/Pictures.h"

namespace selvara {

BatchPage::BatchPage(PageWindow& owner)
    : Page(owner), folder(heading({}, "lblBatchFolder")), ticked(note({})) {
    QLabel* instruction = label(
        "Use checkboxes in the Project pane to choose which designs to print. "
        "Click the \"Batch Save to PDF\" button. PDF files are saved in this folder:",
        "lblBatch");
    instruction->setWordWrap(true);
    folder->setWordWrap(true);
    folder->setTextInteractionFlags(Qt::TextSelectableByMouse);
    folder->setSizePolicy(QSizePolicy::Ignored, QSizePolicy::Preferred);  // a long path widens no window

    // The lambda outlives the constructor, so it reaches the window through the member; the
    // parameter of the same name hides it and is not captured.
    QPushButton* start =
        button("Batch Save to PDF", "cmdBatch", [this] { this->owner.run([this] { saveAll(); }); });
    emphasize(*start);
    QLabel* choiceNote = note(
        "Each type is designed anew. Where its Design page leaves a list at \"(Select All)\", "
        "the result that the design proposes is printed, whichever row was chosen on Results: to keep a "
        "choice, "
        "make it on the Design page.");
    ticked->setAlignment(Qt::AlignRight | Qt::AlignVCenter);

    fill(
        *this,
        column({{new Section(
                     {}, column({instruction, folder, choiceNote, {new platform::PictureLabel("batch"), 1}})),
                 1},
                row({{ticked, 1}, start})}));
}

void BatchPage::display() {
    setText(*folder, BatchFolder(workspace.DataSource()).string());
    setText(*ticked, "Types checked: " + std::to_string(workspace.outline().CountCheckedTypes()));
}

void BatchPage::saveAll() {
    // Lives on the stack for as long as runBatch works with it.
    ReportPages report;
    runBatch(workspace, report, [this] {
        owner.display();
        owner.open(Tab::results);
        // The run occupies the event loop, so the window would not repaint without this. User
        // input is held back, so that no click can change the project halfway.
        QCoreApplication::processEvents(QEventLoop::ExcludeUserInputEvents);
    });
}

}  // namespace selvara
