/*
 * Lists the products that a design found and draws the calculation sheet of the chosen one below
 * them. display() takes the rows, the choice and the batch progress from the workspace, and a row
 * that the user picks goes back to it through chooseResult(). Both display() and the event filter
 * ask for the sheet, and drawSheet() skips the work when neither sheet number nor size has
 * changed. A running batch hides the grid and its notes and shows a progress bar instead.
 */
#include "ResultsPage.h"

#include <QApplication>
#include <QProgressBar>
#include <algorithm>

#include "PageLayout.h"
#include "member/editing/MemberKind.h"
#include "member/workspace/DesignCommand.h"
#include "platform/qt/Pictures.h"

namespace selvara {
namespace {

// These count the columns in the order of the headings and cells below, so a column put in between
// must move them too.
constexpr int spacingColumn = 1, verdictColumn = 3;

// It has no alpha part; QColor ignores that of a QRgb and makes the colour opaque.
constexpr QRgb warningRed = 0xc62828;
constexpr int visibleRows = 6;  // a joist's search finds no more
constexpr const char* fails = "✗ Fails";

// The order matters: failing comes before any word on deflection, and an unknown deflection must
// not be taken for one beyond the limits.
const char* verdictOf(const ResultRow& row) {
    if (!row.passes) return fails;
    if (row.deflection == ResultRow::notKnown) return "Strong enough";
    return row.deflection == ResultRow::withinLimits ? "✓ Passes" : "⚠ Deflects too far";
}

}  // namespace

ResultsModel::ResultsModel()
    : RowsModel({{"Rank", 9, Qt::AlignHCenter},
                 {"Spacing", 14, Qt::AlignHCenter},
                 {"Product", 0, Qt::AlignLeft},
                 {"Result", 18, Qt::AlignLeft}}) {}

void ResultsModel::display(const std::vector<ResultRow>& products) {
    std::vector<Row> cells;
    for (const ResultRow& each : products)
        cells.push_back({each.rank, each.spacing, each.product, verdictOf(each)});
    RowsModel::display(cells);
}

QVariant ResultsModel::data(const QModelIndex& cell, int role) const {
    // The column of the cell is not asked for, so a failing product is coloured across its whole
    // row.
    if (role != Qt::ForegroundRole || !cell.isValid() || rows().at(cell.row())[verdictColumn] != fails)
        return RowsModel::data(cell, role);
    return QColor(platform::isDark(QApplication::palette()) ? 0xff8a80 : warningRed);
}

ResultsPage::ResultsPage(PageWindow& owner)
    : Page(owner),
      choiceNote(note(
          "The row that you choose counts until the next design, and the batch designs anew. To keep it, "
          "choose its product, depth and spacing on the Design page.",
          "lblChoice")),
      listNote(note({}, "lblListNote")),
      progress(new QProgressBar) {
    grid.setSelectionBehavior(QAbstractItemView::SelectRows);
    grid.setFixedHeight(grid.heightFor(visibleRows));
    grid.onRowChosen([this](int row) { this->owner.run([&] { chooseResult(workspace, row); }); });

    progress->setObjectName("lblBatchProgressBar");
    progress->setFormat("%v of %m");
    batchNote = new Section(
        {}, column({stretch, heading("Please wait. Batch PDF saving in progress...", "lblBatchProgressNote"),
                    progress, stretch}));
    // As high as the grid whose place it takes.
    batchNote->setFixedHeight(grid.heightFor(visibleRows));

    sheet.setObjectName("picDesignResults");
    sheet.setFrameShape(QFrame::StyledPanel);
    sheet.installEventFilter(this);
    fill(*this, column({&grid, listNote, choiceNote, batchNote, {&sheet, 1}}));
    setFocusProxy(&grid);
}

void ResultsPage::display() {
    const std::optional<Results>& results = workspace.results();
    products.heading(spacingColumn, IsBeamSelected(record()) ? "Tributary" : "Spacing");
    products.display(results ? results->rows : std::vector<ResultRow>());
    // Without results, -1 stands for no chosen row.
    grid.choose(results ? results->chosen : -1);
    // The selection's colours would cover the red of a failing row, so the highlight itself turns
    // red. An untouched palette gives the grid its inherited colours back when another row is
    // chosen.
    QPalette colours;
    if (results && !results->rows[results->chosen].passes) {
        colours.setColor(QPalette::Highlight, warningRed);
        colours.setColor(QPalette::HighlightedText, Qt::white);
    }
    grid.setPalette(colours);
    grid.setToolTip(results && results->openWeb ? "Rank: 0 = most economical, 1000 = least economical."
                                                : "Rank: the lower it is, the more economical.");

    grid.setHidden(workspace.batch.has_value());
    setText(*listNote, results ? results->listNote : "");
    listNote->setHidden(workspace.batch || listNote->text().isEmpty());
    choiceNote->setVisible(!workspace.batch && results && results->rows.size() > 1);
    batchNote->setHidden(!workspace.batch);
    if (workspace.batch) {
        // The maximum goes first, because QProgressBar ignores a value outside its range: 120 of
        // 150 would be lost while the maximum is still 100.
        progress->setMaximum(workspace.batch->ticked);
        progress->setValue(workspace.batch->reached);
    }
    drawSheet();
}

bool ResultsPage::eventFilter(QObject*, QEvent* event) {
    // A page may be displayed while it is hidden, so the sheet is drawn when it appears or changes
    // size. Returning false lets the sheet handle the event as well.
    if (event->type() == QEvent::Resize || event->type() == QEvent::Show) drawSheet();
    return false;
}

// Only a picture that can be seen has its size.
void ResultsPage::drawSheet() {
    const std::pair wanted{workspace.sheetNumber(), sheet.size()};
    // Visibility is tested first, so a hidden sheet is not noted as drawn and is still due when it
    // shows.
    if (!sheet.isVisible() || std::exchange(drawn, wanted) == wanted) return;
    const QSizeF usual(680,
                       IsLatticaSelected(record()) ? 330 : 250);  // dots that a sheet takes at its own size
    // The tighter direction decides: a box of 1020 by 500 allows 1.5 across and 2.0 down at the
    // usual 680 by 250, so 1.5 is used. A box of 340 across would give 0.5 and is held at 1.0.
    sheet.magnify(
        std::clamp(std::min(sheet.width() / usual.width(), sheet.height() / usual.height()), 1.0, 2.2));
    sheet.canvas().abort();
    drawResults(workspace, sheet.canvas());
}

}  // namespace selvara
