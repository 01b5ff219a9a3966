/*
 * Shows one output either as a page preview or as plain text in a chosen font size. On opening,
 * the OutputView loads the output, drawing into the page document if it is a report; display()
 * then shows the widgets that suit it and hides the others. The document is emptied again when the
 * window closes.
 */
#include "frmOutputViewer.h"

#include <QEvent>

#include "platform/qt/QtText.h"
#include "truss/startup/Engine.h"
#include "truss/workspace/window/TextPane.h"

namespace trelvapi {

using namespace platform;

// The preview refers to the member document, which is declared before it and so exists by then.
frmOutputViewer::frmOutputViewer(Engine& engine, const DesignRun& run, QWidget* parent)
    : Dialog(engine.services, "frmOutputViewer", "", parent),
      view(engine, run),
      vpOutput(new PagePreview("vpOutput", report)),
      rtfTextBox(new TextPane("rtfTextBox")),
      lblFontSize(label("Font Size:", "lblFontSize")),
      cboFontSize(choice("cboFontSize", [this](int place) { view.chosenFontSize = place; })) {
    std::vector<InputCombo::Item> sizes;
    for (const int size : OutputView::fontSizes) sizes.push_back({size, std::to_string(size)});
    cboFontSize->SetupCombo(sizes);
    cboFontSize->setToolTip("Select a font size for the output viewer");
    fitWidth(*cboFontSize, 3);
    rtfTextBox->setLineWrapMode(QPlainTextEdit::NoWrap);

    QPushButton* cmdClose = command("cmdClose", "&Close", [this] { accept(); });
    cmdClose->setDefault(true);
    fill(*this, column({Piece(vpOutput, 1), Piece(rtfTextBox, 1),
                        row({stretch, lblFontSize, cboFontSize, cmdClose})}));
}

bool frmOutputViewer::opening() {
    constexpr QSize frameAround(66, 46), alone(900, 600);  // dots
    // A main window of 1000 by 700 gives a viewer of 934 by 654; without a parent the fixed size
    // is used.
    resize(parentWidget() ? parentWidget()->window()->size() - frameAround : alone);
    return view.FormLoad(report);
}

void frmOutputViewer::display() {
    const bool showsReport = view.showsReport();
    setWindowTitle(qtText(view.caption()));
    vpOutput->setVisible(showsReport);
    vpOutput->display();
    for (QWidget* part : std::initializer_list<QWidget*>{rtfTextBox, lblFontSize, cboFontSize})
        part->setVisible(!showsReport);
    // The view keeps a place in the list of sizes, not the size itself.
    rtfTextBox->display(view.text(), OutputView::fontSizes[view.chosenFontSize]);
    cboFontSize->display(view.chosenFontSize);
}

// Accepting and rejecting both end here, so the document is emptied on either way out.
void frmOutputViewer::done(int result) {
    Dialog::done(result);
    report.clearDocument();
}

// Out of sight it would still keep the main window from being used.
void frmOutputViewer::changeEvent(QEvent* event) {
    Dialog::changeEvent(event);
    // Setting the state back causes another such event, but the window is no longer minimized
    // then, so it ends there.
    if (event->type() == QEvent::WindowStateChange && isMinimized()) setWindowState(Qt::WindowNoState);
}

}  // namespace trelvapi
