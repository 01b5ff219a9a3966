// The holes through the web of an I-joist, as a grid. Rows and columns count from 0.
#pragma once
#include "Cells.h"
#include "Editing.h"

namespace selvara {

std::vector<GridColumn> holeColumns();
CellRows holeCells(Editing member);
// A hole is checked from the time it has a location. The design checks them all again.
void enterHoleCell(Editing member, int row, int column, platform::Text typed);

bool canAddHole(Editing member);
void addHole(Editing member);  // a round one without size or location
// Adds a hole like this one. It has yet to be placed, as two holes cannot be at one location.
void pasteHole(Editing member, const HoleRow& hole);
void deleteHole(Editing member, int row);

}  // namespace selvara
