// The rows of one of the three grids of loads.
#pragma once
#include "CellsModel.h"
#include "member/editing/LoadRowEdits.h"

namespace selvara {

class LoadsModel : public CellsModel {
public:
    LoadsModel(Workspace& workspace, LoadGrid grid) : CellsModel(workspace, loadColumns(grid)), grid(grid) {}

    void add(Editing member) const override { addLoad(member, grid); }
    void remove(Editing member, int row) const override { deleteLoad(member, grid, row); }
    Change copy(Editing member, int row) const override {
        // The load is taken by value now, so a paste does not depend on its row still being there.
        // The row counts within this grid's loads, not within all the loads of the record.
        return [load = loadsIn(member.record(), grid).at(row)](Editing into) { pasteLoad(into, load); };
    }

private:
    CellRows cellsOf(Editing member) const override { return loadCells(member, grid); }
    void enter(Editing member, int row, int column, platform::Text typed) const override {
        enterLoadCell(member, grid, row, column, typed);
    }

    // Goes along with each row number, since the same number means another load in another grid.
    const LoadGrid grid;
};

}  // namespace selvara
