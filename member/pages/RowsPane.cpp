/*
 * Runs a grid of rows whose content and edits come from a CellsModel. Buttons and popup entries
 * lead to the same few commands, each run through the owner, and those that change the member do
 * so by the workspace's edit(). add(), paste() and duplicate() differ just in the change that they
 * pass to append(), which then moves to the last row. display() enables each command by whether
 * there are rows, whether one more may be added and whether something was copied.
 */
#include "RowsPane.h"

namespace selvara {
namespace {

constexpr int firstEnteredColumn = 1, leastRows = 3;

}  // namespace

// popupEntry() adds to the view and rowButton() to the button row, so both of these must stay
// declared before the actions and buttons in the class.
RowsPane::RowsPane(PageWindow& owner, std::unique_ptr<CellsModel> rows, const RowsPaneNumbers& numbers)
    : owner(owner),
      model(std::move(rows)),
      view(QString("grdInput(%1)").arg(numbers.Grid), *model),
      addEntry(popupEntry("Add", numbers.Grid, &RowsPane::add)),
      copyEntry(popupEntry("Copy", numbers.Grid, &RowsPane::copy)),
      pasteEntry(popupEntry("Paste", numbers.Grid, &RowsPane::paste)),
      deleteEntry(popupEntry("Delete", numbers.Grid, &RowsPane::remove)),
      addButton(rowButton("&Add", numbers.AddButton, &RowsPane::add)),
      deleteButton(rowButton("&Delete", numbers.DeleteButton, &RowsPane::remove)) {
    if (numbers.CopyButton) copyButton = rowButton("&Copy", *numbers.CopyButton, &RowsPane::duplicate);
    buttons->addStretch();
    view.setContextMenuPolicy(Qt::ActionsContextMenu);
    view.setMinimumHeight(view.heightFor(leastRows));
    // The height hint is ignored, so the minimum of three rows set above is what the layout must
    // respect.
    view.setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Ignored);
    setLayout(column({{&view, 1}, buttons}));
}

QAction* RowsPane::popupEntry(const QString& caption, int grid, Command command) {
    auto* entry = new QAction(caption, this);
    entry->setObjectName(QString("mnuEdit%1(%2)").arg(caption).arg(grid));
    connect(entry, &QAction::triggered, this, [this, command] { owner.run([&] { (this->*command)(); }); });
    view.addAction(entry);
    return entry;
}

QPushButton* RowsPane::rowButton(const QString& caption, int number, Command command) {
    QPushButton* made = button(caption, QString("cmdGridRowAddOrDelete(%1)").arg(number),
                               [this, command] { owner.run([&] { (this->*command)(); }); });
    buttons->addWidget(made);
    return made;
}

void RowsPane::display() {
    model->display();
    const bool hasRows = model->rowCount() > 0, canAdd = model->canAdd(owner.workspace.member());
    // Copy and Delete work on the current row, so one is chosen as soon as there are rows.
    if (hasRows && view.currentRow() < 0) view.choose(0, firstEnteredColumn);

    addEntry->setEnabled(canAdd);
    copyEntry->setEnabled(hasRows);
    pasteEntry->setEnabled(canAdd && copied);
    deleteEntry->setEnabled(hasRows);
    addButton->setEnabled(canAdd);
    deleteButton->setEnabled(hasRows);
    if (copyButton) copyButton->setEnabled(hasRows);
}

void RowsPane::hideEvent(QHideEvent*) {
    copied = {};
    // Set here at once, since it would otherwise stay enabled until the next display().
    pasteEntry->setEnabled(false);
}

void RowsPane::add() {
    append([this](Editing member) { model->add(member); });
}

void RowsPane::copy() {
    copied = model->copy(owner.workspace.member(), view.currentRow());
}

void RowsPane::paste() {
    // A copy is run, so that the change outlives the edit even if hiding the grid clears the
    // copied one meanwhile.
    append(CellsModel::Change(copied));
}

void RowsPane::duplicate() {
    // What was copied for pasting is left alone.
    append(model->copy(owner.workspace.member(), view.currentRow()));
}

// A stray key must not delete a load: No is the default button.
bool RowsPane::agreesToLose(int row) {
    return owner.workspace.services().host.ask(
               "Are you sure you want to delete row " + std::to_string(row + 1) + "?",
               platform::boxYesNo | platform::boxExclamation | platform::boxSecondIsDefault) ==
           platform::answerYes;
}

void RowsPane::remove() {
    const int row = view.currentRow();
    // A row without entries goes without a question.
    if (model->holdsEntries(row) && !agreesToLose(row)) return;
    owner.workspace.edit([&](Editing member) { model->remove(member, row); });
    // The row that moved up is chosen, or the new last one: after deleting index 2 of three rows,
    // index 1. When no row is left this gives -1.
    view.choose(std::min(row, model->rowCount() - 1));
}

// The new row is ready to be typed into.
void RowsPane::append(const CellsModel::Change& change) {
    // A refused change adds no row, so the selection and the focus stay where they are.
    if (!owner.workspace.edit(change)) return;
    view.choose(model->rowCount() - 1, firstEnteredColumn);
    view.setFocus();
}

}  // namespace selvara
