/*
 * Keeps cells in a map and creates them on demand, so reads can raise maxRows too.
 */
#include "cGrid.h"

#include <algorithm>

#include "platform/Value.h"

namespace quenmar {

cGrid::Cell& cGrid::Item(std::int32_t col, std::int32_t row) {
    maxRows = std::max(maxRows, row);
    return cells[{row, col}];
}

std::int32_t cGrid::TypeComboBoxCurSel() {
    return platform::as<std::int32_t>(Text());
}

}  // namespace quenmar
