// The rows of a grid of loads or holes. Column 0 is the number of the row.
#pragma once
#include <functional>

#include "member/editing/Cells.h"
#include "member/workspace/Workspace.h"
#include "platform/qt/RowsView.h"

namespace selvara {

// Keeps no id of a row: an entry goes to the row that the record has at that place.
class CellsModel : public platform::RowsModel {
public:
    using Change = std::function<void(Editing)>;

    void display();
    Qt::ItemFlags flags(const QModelIndex& cell) const override;
    bool holdsEntries(int row) const;  // a load, a size or a comment

    virtual bool canAdd(Editing) const { return true; }
    virtual void add(Editing member) const = 0;
    virtual void remove(Editing member, int row) const = 0;
    virtual Change copy(Editing member, int row) const = 0;  // what adds a row like this one

protected:
    CellsModel(Workspace& workspace, const std::vector<GridColumn>& columns);

    virtual CellRows cellsOf(Editing member) const = 0;
    virtual void enter(Editing member, int row, int column, platform::Text typed) const = 0;

private:
    static std::vector<Column> layoutOf(const std::vector<GridColumn>& columns, platform::Host& host,
                                        const CellRows* cells);

    Workspace& workspace;
    const std::vector<GridColumn> kinds;
    CellRows cells;
};

}  // namespace selvara
