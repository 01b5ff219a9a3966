// A grid of texts, whose cells report what is entered into them. Rows and columns count from 0; the heading
// is no row.
#pragma once
#include <QAbstractTableModel>
#include <QTableView>
#include <string>
#include <vector>

#include "Entry.h"

namespace platform {

// Holds only what it was last told to show.
class RowsModel : public QAbstractTableModel {
public:
    struct Column {
        std::string heading;
        int characters = 10;  // its least width; with 0 it takes the room that the others leave
        Qt::Alignment alignment = Qt::AlignRight;
        KeyFilter keys = {};
        std::function<std::vector<std::string>()> choices = {};  // then a cell is picked, not typed
        int limit = 0;                                           // of typed characters; 0 is none
        bool selectsOnClick = true;                              // the first one into the open cell
    };
    using Row = std::vector<std::string>;
    using CellListener = std::function<bool(int row, int column, Text entered)>;  // False refuses

    explicit RowsModel(std::vector<Column> columns) : layout(std::move(columns)) {}

    // Without a listener the cells cannot be changed. An unchanged cell reports nothing.
    void onEntered(CellListener listener) { entered = std::move(listener); }
    void display(const std::vector<Row>& rows);  // the current cell and an open editor stay
    void heading(int column, Text text);

    const std::vector<Column>& columns() const { return layout; }
    const std::vector<Row>& rows() const { return shown; }

    int rowCount(const QModelIndex& parent = {}) const override;
    int columnCount(const QModelIndex& parent = {}) const override;
    QVariant data(const QModelIndex& cell, int role) const override;
    QVariant headerData(int section, Qt::Orientation orientation, int role) const override;
    Qt::ItemFlags flags(const QModelIndex& cell) const override;
    bool setData(const QModelIndex& cell, const QVariant& value, int role) override;

private:
    std::vector<Column> layout;
    std::vector<Row> shown;
    CellListener entered;
};

// Typing or a click on the current cell begins an entry, and the list of a cell that is picked opens at what
// is typed. Enter and Tab finish it and go through the cells of the row that take one, Shift+Tab back, and
// from the last one on to the next control. Once the list of a cell has been open, arrow keys go to other
// cells. A refused cell keeps its value and stays current.
class RowsView : public QTableView, public Entry {
public:
    RowsView(const QString& name, RowsModel& model);  // its objectName

    // The user has moved to another row. Neither choose() nor a change of the rows counts.
    void onRowChosen(std::function<void(int row)> listener) { rowChosen = std::move(listener); }
    void choose(int row, int column = -1);  // in the present column; row -1 is none
    int currentRow() const { return currentIndex().row(); }
    int heightFor(int rows) const;  // with the heading

    bool finishEntry() override;
    void keyboardSearch(const QString&) override {}  // a stray letter must not choose another row
    using QTableView::edit;

protected:
    bool edit(const QModelIndex& cell, EditTrigger trigger, QEvent* event) override;
    bool event(QEvent* event) override;
    bool viewportEvent(QEvent* event) override;
    void keyPressEvent(QKeyEvent* event) override;
    void focusInEvent(QFocusEvent* event) override;
    bool focusNextPrevChild(bool next) override;
    void commitData(QWidget* editor) override;
    void closeEditor(QWidget* editor, QAbstractItemDelegate::EndEditHint hint) override;

private:
    class Delegate;
    template <class Handle>
    bool watchRow(const QEvent& event, Handle handle);
    void fitColumns(const RowsModel& model);
    bool enterNext(int column,
                   int step);  // the first cell of the row, from this column on, that takes an entry

    std::function<void(int)> rowChosen;
    bool refused = false, committing = false;
    bool wasListOpen = false;  // that of the cell in work
};

}  // namespace platform
