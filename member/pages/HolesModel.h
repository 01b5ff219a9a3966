// The rows of the grid of holes.
#pragma once
#include "CellsModel.h"
#include "member/editing/HoleEdits.h"

namespace selvara {

class HolesModel : public CellsModel {
public:
    explicit HolesModel(Workspace& workspace) : CellsModel(workspace, holeColumns()) {}

    bool canAdd(Editing member) const override { return canAddHole(member); }
    void add(Editing member) const override { addHole(member); }
    void remove(Editing member, int row) const override { deleteHole(member, row); }
    Change copy(Editing member, int row) const override {
        // The hole is read into the closure at once, so a later paste does not depend on its row
        // still being there. Grid rows count from 0 but Holes.row() from 1: the first row of the
        // grid is Holes.row(1).
        return [hole = member.record().Holes.row(row + 1)](Editing into) { pasteHole(into, hole); };
    }

private:
    CellRows cellsOf(Editing member) const override { return holeCells(member); }
    void enter(Editing member, int row, int column, platform::Text typed) const override {
        enterHoleCell(member, row, column, typed);
    }
};

}  // namespace selvara
