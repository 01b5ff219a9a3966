// What the grids of loads and holes have in common.
#pragma once
#include <string>
#include <vector>

namespace selvara {

// What is entered into the cells of a column.
enum class CellKind { load, size, length, choice, text };  // a load may be negative, and a size not

struct GridColumn {
    const char* Heading;
    CellKind Kind;
};

struct Cell {
    std::string Text;
    std::vector<std::string> Choices = {};
    bool Editable = true;

    bool operator==(const Cell&) const = default;
};

// Rows and columns count from 0.
using CellRows = std::vector<std::vector<Cell>>;

}  // namespace selvara
