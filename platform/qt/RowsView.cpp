/*
 * Shows rows of texts in a grid and passes on what the user enters. An entry goes from the
 * delegate's editor through RowsView::commitData and the delegate's setModelData to
 * RowsModel::setData, where the entered callback accepts or refuses it. The view keeps a refusal
 * in refused until closeEditor uses it up to decide whether to go on to the next cell, so a commit
 * has to come before its close. While committing is set, further commits are ignored, since the
 * callback may open a message that takes the focus. The model does not store an entry itself; new
 * texts arrive through display.
 */
#include "RowsView.h"

#include <QAbstractItemView>
#include <QApplication>
#include <QComboBox>
#include <QHeaderView>
#include <QKeyEvent>
#include <QProxyStyle>
#include <QScopedValueRollback>
#include <QStyledItemDelegate>
#include <algorithm>
#include <limits>
#include <utility>

#include "InputCombo.h"
#include "QtText.h"

namespace platform {

// Announces only the difference in length, at the end, and then reports all cells as changed. From
// 3 rows to 5 it inserts rows 3 and 4; back to 3 it removes them. A model reset would be shorter,
// but it would lose the current cell and any open editor. Qt requires the begin call before the
// rows change and the end call after.
void RowsModel::display(const std::vector<Row>& rows) {
    if (rows == shown) return;
    const int before = rowCount(), after = static_cast<int>(rows.size());
    if (after > before) beginInsertRows({}, before, after - 1);
    if (after < before) beginRemoveRows({}, after, before - 1);
    shown = rows;
    if (after > before) endInsertRows();
    if (after < before) endRemoveRows();
    if (after > 0) emit dataChanged(index(0, 0), index(after - 1, columnCount() - 1));
}

void RowsModel::heading(int column, Text text) {
    // The checked access here covers the unchecked one in the next line.
    if (layout.at(column).heading == text) return;
    layout[column].heading = text;
    emit headerDataChanged(Qt::Horizontal, column, column);
}

// A table has no rows below a cell, so a valid parent gets 0. The same holds for the columns.
int RowsModel::rowCount(const QModelIndex& parent) const {
    return parent.isValid() ? 0 : static_cast<int>(shown.size());
}

int RowsModel::columnCount(const QModelIndex& parent) const {
    return parent.isValid() ? 0 : static_cast<int>(layout.size());
}

// A copy asks for the current cell, also where there is none.
QVariant RowsModel::data(const QModelIndex& cell, int role) const {
    if (!cell.isValid()) return {};
    if (role == Qt::DisplayRole || role == Qt::EditRole)
        return qtText(shown.at(cell.row()).at(cell.column()));
    if (role == Qt::TextAlignmentRole) return (layout.at(cell.column()).alignment | Qt::AlignVCenter).toInt();
    return {};
}

QVariant RowsModel::headerData(int section, Qt::Orientation orientation, int role) const {
    if (orientation == Qt::Vertical) return QAbstractTableModel::headerData(section, orientation, role);
    if (role == Qt::DisplayRole) return qtText(layout.at(section).heading);
    if (role == Qt::TextAlignmentRole) return (layout.at(section).alignment | Qt::AlignVCenter).toInt();
    return {};
}

// Without an entered callback no cell is editable, so the grid opens no editor and setData has
// nothing to call.
Qt::ItemFlags RowsModel::flags(const QModelIndex& cell) const {
    return QAbstractTableModel::flags(cell).setFlag(Qt::ItemIsEditable, entered != nullptr);
}

// An unchanged value counts as accepted and does not reach the callback. Otherwise its answer is
// the result, and false means refused.
bool RowsModel::setData(const QModelIndex& cell, const QVariant& value, int) {
    return value == data(cell, Qt::EditRole) ||
           entered(cell.row(), cell.column(), value.toString().toStdString());
}

namespace {

// Keeps a right-aligned cell apart from a left-aligned neighbour.
class CellMargins : public QProxyStyle {
public:
    // QWidget::setStyle does not take ownership, so the style becomes a child of the view and goes
    // with it.
    explicit CellMargins(QWidget& view) { setParent(&view); }

    int pixelMetric(PixelMetric metric, const QStyleOption* option, const QWidget* widget) const override {
        const bool isMargin = metric == PM_FocusFrameHMargin || metric == PM_HeaderMargin;
        // Two thirds of the width of a digit: 9 pixels give 6. Without a widget there is no font
        // to measure, and the base style answers.
        return isMargin && widget ? widget->fontMetrics().horizontalAdvance('0') * 2 / 3
                                  : QProxyStyle::pixelMetric(metric, option, widget);
    }
};

// The editor for a column without choices. It lets through only the keys that the column's filter
// passes, and its length is limited once the value is in it.
class CellBox : public QLineEdit {
public:
    CellBox(const RowsModel::Column& column, QWidget* parent)
        : QLineEdit(parent), keys(column.keys), limit(column.limit) {
        setFrame(false);
        setAlignment(column.alignment | Qt::AlignVCenter);
        if (column.selectsOnClick) (new FirstClick(*this))->expect();
    }

    // Once the value is shown, which may be longer. When a key comes it is too late: this takes the selection
    // away, and the key would be added to the value.
    void limitTyping() {
        // With a limit of 10 a value of 14 characters stays whole and can only get shorter, while
        // one of 6 can grow to 10. A limit of 0 means none.
        if (limit > 0) setMaxLength(std::max<int>(limit, text().size()));
    }

protected:
    void keyPressEvent(QKeyEvent* event) override {
        if (passes(keys, *event, *this)) QLineEdit::keyPressEvent(event);
    }

private:
    KeyFilter keys;
    int limit;
};

}  // namespace

// Makes the editors and carries texts between them and the model. What has to outlast a single
// call, such as a refusal, is kept in the view.
class RowsView::Delegate : public QStyledItemDelegate {
public:
    Delegate(RowsView& view, const RowsModel& model) : QStyledItemDelegate(&view), view(view), rows(model) {}

    QWidget* createEditor(QWidget* parent, const QStyleOptionViewItem&,
                          const QModelIndex& cell) const override {
        const RowsModel::Column& column = rows.columns().at(cell.column());
        // The list of this editor has not been open yet; until it is, the arrow keys belong to the
        // editor.
        view.wasListOpen = false;
        if (!column.choices) return new CellBox(column, parent);

        auto* combo = new InputCombo({});
        combo->setParent(parent);
        std::vector<InputCombo::Item> items;
        for (const std::string& choice : column.choices())
            items.push_back({static_cast<std::int32_t>(items.size()), choice});
        combo->SetupCombo(items);  // a value that is not offered stays until another is picked
        combo->onListOpened([this] { view.wasListOpen = true; });
        combo->onPicked([this, combo](const InputCombo::Item& item) {
            // Has to come before the commit, because setModelData reads the text from the combo
            // box.
            combo->display(item.data);
            view.commitData(combo);
        });
        return combo;
    }

    void setEditorData(QWidget* editor, const QModelIndex& cell) const override {
        auto* box = dynamic_cast<CellBox*>(editor);
        // Lifts the limit left from the previous value, which would cut off a longer new one.
        if (box) box->setMaxLength(std::numeric_limits<int>::max());
        QStyledItemDelegate::setEditorData(editor, cell);
        if (box) box->limitTyping();
    }

    void setModelData(QWidget* editor, QAbstractItemModel* model, const QModelIndex& cell) const override {
        const auto* combo = qobject_cast<QComboBox*>(editor);
        // The cell holds a value that is not offered and nothing was picked, so there is nothing
        // to write and the value stays.
        if (combo && combo->currentIndex() < 0) return;
        const QString text = combo ? combo->currentText() : static_cast<QLineEdit*>(editor)->text();
        // The callback may add or remove rows, after which a plain index could point to the wrong
        // cell or to none. The persistent one follows its cell or becomes invalid.
        const QPersistentModelIndex place(cell);
        view.refused = !model->setData(cell, text);
        if (place.isValid()) setEditorData(editor, place);  // so it is not reported once more
    }

protected:
    // Treats three cases differently from Qt: a click outside the editor, moving keys after a list
    // was open, and Enter. The rest goes to the base class.
    bool eventFilter(QObject* editor, QEvent* event) override {
        if (event->type() == QEvent::FocusOut) {
            // When the view is destroyed its RowsView part goes first, and the delegate, a child,
            // later. The cast then fails, and the members of view must not be touched any more.
            if (!dynamic_cast<RowsView*>(parent())) return false;  // it is being destroyed
            if (view.committing) return false;                     // to a message
            if (static_cast<QFocusEvent*>(event)->reason() == Qt::MouseFocusReason) {
                // When the entry may not be left, the grid takes the focus back. The base class is
                // passed over, as it would commit and close the editor on its own.
                if (!finishOnLeaving(view, view, Qt::MouseFocusReason)) view.setFocus();
                return false;
            }
        }
        if (event->type() != QEvent::KeyPress) return QStyledItemDelegate::eventFilter(editor, event);
        auto& key = static_cast<QKeyEvent&>(*event);
        // Once the list has been opened, the arrows move through the grid again instead of
        // changing the value of the closed combo box.
        if (view.wasListOpen && goesToCells(key)) {
            key.ignore();  // which hands it to the grid
            return true;
        }
        if (!isEnter(key)) return QStyledItemDelegate::eventFilter(editor, event);
        // The commit sets refused, which closeEditor reads, so this order matters. The hint asks
        // for a step to the next cell.
        emit commitData(static_cast<QWidget*>(editor));
        emit closeEditor(static_cast<QWidget*>(editor), EditNextItem);
        return true;
    }

private:
    // Keys with Alt stay with the list.
    static bool goesToCells(const QKeyEvent& key) {
        const bool moves = key.key() >= Qt::Key_Home && key.key() <= Qt::Key_PageDown;  // and the arrows
        return moves && !key.modifiers().testFlag(Qt::AltModifier);
    }

    RowsView& view;
    const RowsModel& rows;
};

RowsView::RowsView(const QString& name, RowsModel& model) {
    setObjectName(name);
    setStyle(new CellMargins(*this));
    // A style set on a widget is not handed down to its children, so the header needs it too.
    horizontalHeader()->setStyle(style());
    setModel(&model);
    setItemDelegate(new Delegate(*this, model));
    setSelectionMode(SingleSelection);
    setEditTriggers(DoubleClicked | SelectedClicked | EditKeyPressed | AnyKeyPressed);
    setTabKeyNavigation(false);  // which would go on to the next row
    setAlternatingRowColors(true);
    setWordWrap(false);
    verticalHeader()->hide();
    // Leaves some air around the text: a font 15 pixels high gives rows of 24.
    verticalHeader()->setDefaultSectionSize(fontMetrics().height() * 8 / 5);
    horizontalHeader()->setHighlightSections(false);
    horizontalHeader()->setSectionsClickable(false);
    fitColumns(model);
}

// Two characters are added as a margin: 10 characters at 8 pixels a digit give 96, or more if the
// heading needs it. A column with 0 characters takes the width that is left. The model must be set
// before, since the header has no sections without it.
void RowsView::fitColumns(const RowsModel& model) {
    for (int column = 0; column < model.columnCount(); ++column) {
        const int characters = model.columns()[column].characters;
        const int content = fontMetrics().horizontalAdvance('0') * (characters + 2);
        setColumnWidth(column, std::max(content, horizontalHeader()->sectionSizeHint(column)));
        if (characters == 0) horizontalHeader()->setSectionResizeMode(column, QHeaderView::Stretch);
    }
}

// A negative column keeps the current one, or takes the first if there is none. A cell that is
// current but not selected is set again, so that it gets selected.
void RowsView::choose(int row, int column) {
    const QModelIndex cell = model()->index(row, column < 0 ? std::max(currentIndex().column(), 0) : column);
    if (cell != currentIndex() || !selectionModel()->isSelected(cell)) setCurrentIndex(cell);
}

// With a heading of 25 pixels, rows of 24 and a frame of 1, four rows need 25 + 96 + 2 = 123.
int RowsView::heightFor(int rows) const {
    return horizontalHeader()->sizeHint().height() + rows * verticalHeader()->defaultSectionSize() +
           2 * frameWidth();
}

// Tells whether the caller may go on: true when nothing is being edited or the entry was accepted.
// During a commit it also returns true and leaves the editor alone.
bool RowsView::finishEntry() {
    // Not by state(): Qt forgets that it is editing when the click that has opened the cell is over.
    QWidget* editor = committing ? nullptr : indexWidget(currentIndex());
    if (!editor) return true;
    commitData(editor);
    // Has to be read before closeEditor, which resets refused.
    const bool accepted = !refused;
    closeEditor(editor, QAbstractItemDelegate::NoHint);
    return accepted;
}

// After a click Qt would wait for a second one, and lose the keys that are typed meanwhile. So would a list
// that stays closed.
bool RowsView::edit(const QModelIndex& cell, EditTrigger trigger, QEvent* event) {
    if (trigger != SelectedClicked && trigger != AnyKeyPressed) return QTableView::edit(cell, trigger, event);
    const bool isClick = trigger == SelectedClicked;
    // With AllEditTriggers Qt opens the editor at once instead of starting its timer for a double
    // click. The click itself is not passed on to the editor, but a typed key is.
    if (!QTableView::edit(cell, isClick ? AllEditTriggers : trigger, isClick ? nullptr : event)) return false;
    auto* combo = qobject_cast<QComboBox*>(indexWidget(cell));
    if (!combo) return true;
    combo->showPopup();
    // The key that has opened the cell goes to the list, where it can already choose an entry.
    if (!isClick) QApplication::sendEvent(combo->view(), event);
    return true;
}

// A message opened by the callback takes the focus from the editor, which could commit the same
// entry a second time. The rollback clears the mark even if the callback throws.
void RowsView::commitData(QWidget* editor) {
    if (committing) return;
    const QScopedValueRollback once(committing, true);
    refused = false;
    QTableView::commitData(editor);
}

// Qt's own step would visit cells without regard to which are editable, so the hint is withheld
// from it and the step is made here. After a refusal the current cell stays.
void RowsView::closeEditor(QWidget* editor, QAbstractItemDelegate::EndEditHint hint) {
    const bool stays = std::exchange(refused, false);
    const bool isStep =
        hint == QAbstractItemDelegate::EditNextItem || hint == QAbstractItemDelegate::EditPreviousItem;
    // Has to be asked before the editor closes. The window's focus widget is known even while the
    // window is inactive, when hasFocus would say no.
    const bool wasTypedInto = window()->focusWidget() == editor;
    QTableView::closeEditor(editor, stays || isStep ? QAbstractItemDelegate::NoHint : hint);
    if (wasTypedInto) setFocus();  // Qt does not while the window is still inactive after a message
    if (isStep && !stays) focusNextPrevChild(hint == QAbstractItemDelegate::EditNextItem);
}

// Goes from the given column in the direction of step to the first editable cell of the current
// row. In a row of 4 columns, column 4 or -1 gives an invalid index, which ends the search with
// false; so does a missing current cell. The step must not be 0.
bool RowsView::enterNext(int column, int step) {
    for (QModelIndex cell = currentIndex().siblingAtColumn(column); cell.isValid();
         cell = cell.siblingAtColumn(cell.column() + step)) {
        if (!cell.flags().testFlag(Qt::ItemIsEditable)) continue;
        setCurrentIndex(cell);
        return true;
    }
    return false;
}

// Tab goes through the editable cells of the current row and from its end to the next control, not
// to the next row.
bool RowsView::focusNextPrevChild(bool next) {
    const int step = next ? 1 : -1;
    return enterNext(currentIndex().column() + step, step) || QTableView::focusNextPrevChild(next);
}

// Tab enters the row at its first editable cell, Shift+Tab at its last. A click keeps the cell it
// has hit.
void RowsView::focusInEvent(QFocusEvent* event) {
    QTableView::focusInEvent(event);
    if (event->reason() == Qt::TabFocusReason) enterNext(0, 1);
    if (event->reason() == Qt::BacktabFocusReason) enterNext(model()->columnCount() - 1, -1);
}

// Enter works like Tab in an editable cell. In a table for reading it is left to Qt.
void RowsView::keyPressEvent(QKeyEvent* event) {
    if (isEnter(*event) && currentIndex().flags().testFlag(Qt::ItemIsEditable)) {
        focusNextPrevChild(true);
    } else {
        QTableView::keyPressEvent(event);
    }
}

// Compares the current row before and after an event of the user and reports a change through
// rowChosen, once the event is fully handled. Changes made by the program outside such an event
// are not reported, so a callback may not count on hearing of them. Losing the current row is not
// reported either.
template <class Handle>
bool RowsView::watchRow(const QEvent& event, Handle handle) {
    const bool isUsers = event.type() == QEvent::KeyPress || event.type() == QEvent::MouseButtonPress ||
                         event.type() == QEvent::MouseMove;
    if (!isUsers) return handle();
    const int before = currentRow();
    const bool handled = handle();
    if (currentRow() != before && currentRow() >= 0 && rowChosen) rowChosen(currentRow());
    return handled;
}

// Keys arrive at the view itself but mouse events at its viewport, so both ways are watched.
bool RowsView::event(QEvent* event) {
    return watchRow(*event, [&] { return QTableView::event(event); });
}

bool RowsView::viewportEvent(QEvent* event) {
    return watchRow(*event, [&] { return QTableView::viewportEvent(event); });
}

}  // namespace platform
