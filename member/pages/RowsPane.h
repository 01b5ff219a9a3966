// A grid of loads or holes, with its buttons and its Edit popup.
#pragma once
#include <QAction>
#include <memory>
#include <optional>

#include "CellsModel.h"
#include "Page.h"
#include "PageLayout.h"

namespace selvara {

// The numbers in the names of the controls.
struct RowsPaneNumbers {
    int Grid, AddButton, DeleteButton;
    std::optional<int> CopyButton;
};

class RowsPane : public QWidget {
public:
    RowsPane(PageWindow& owner, std::unique_ptr<CellsModel> rows, const RowsPaneNumbers& numbers);

    void display();
    void placeBesideButtons(QWidget& note) { buttons->addWidget(&note); }

protected:
    void hideEvent(QHideEvent*) override;

private:
    using Command = void (RowsPane::*)();
    QAction* popupEntry(const QString& caption, int grid, Command command);
    QPushButton* rowButton(const QString& caption, int number, Command command);

    void add();
    void copy();
    void paste();
    void duplicate();
    void remove();
    bool agreesToLose(int row);
    void append(const CellsModel::Change& change);

    PageWindow& owner;
    std::unique_ptr<CellsModel> model;
    platform::RowsView view;
    QHBoxLayout* buttons = row({});
    QAction *addEntry, *copyEntry, *pasteEntry, *deleteEntry;
    QPushButton *addButton, *deleteButton, *copyButton = nullptr;
    CellsModel::Change copied;  // until the grid is left
};

}  // namespace selvara
