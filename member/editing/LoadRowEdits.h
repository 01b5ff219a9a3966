// The uniform, point and tapered loads of a member, as three grids. Rows and columns count from 0.
#pragma once
#include "Cells.h"
#include "Editing.h"

namespace selvara {

enum class LoadGrid { uniform, point, tapered };

// The rows that a design makes of the application loads are left out.
std::vector<LoadRow> loadsIn(const clsInput& record, LoadGrid grid);

std::vector<GridColumn> loadColumns(LoadGrid grid);
CellRows loadCells(Editing member, LoadGrid grid);
void enterLoadCell(Editing member, LoadGrid grid, int row, int column, platform::Text typed);

// An empty load over the whole member, which acts as long as its application load.
void addLoad(Editing member, LoadGrid grid);
// Adds a load like this one, which may be of another member. It is checked as if it were typed.
void pasteLoad(Editing member, const LoadRow& load);
void deleteLoad(Editing member, LoadGrid grid, int row);

}  // namespace selvara
