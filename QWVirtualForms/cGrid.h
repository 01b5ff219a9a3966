// A spreadsheet grid. A cell comes into being when it is first read or written.
#pragma once
#include <cstdint>
#include <map>
#include <string>
#include <string_view>
#include <utility>

namespace quenmar {

class cGrid {
public:
    struct Cell {
        std::string Text;
        std::int32_t Value = 0;  // apart from the text: writing one does not change the other
        std::int32_t Action = 0;
        std::string TypeComboBoxString;  // the choices, with tabs between them
        bool TypeComboBoxEditable = false;
    };

    std::int32_t Row = 0, Col = 0;  // the current cell
    bool Visible = false;

    // Kept, and not applied: whatever is set goes to the current cell alone.
    std::int32_t Row2 = 0, Col2 = 0, CellType = 0;
    bool BlockMode = false, RowHidden = false, ColHidden = false;

    std::int32_t MaxRows() const { return maxRows; }  // the highest row with a cell

    Cell& Item(std::int32_t col, std::int32_t row);
    std::string GetText(std::int32_t col, std::int32_t row) { return Item(col, row).Text; }
    void SetText(std::int32_t col, std::int32_t row, std::string_view text) { Item(col, row).Text = text; }

    // These read and change the current cell.
    std::string Text() { return current().Text; }
    void Text(std::string_view text) { current().Text = text; }
    std::int32_t Value() { return current().Value; }
    void Value(std::int32_t value) { current().Value = value; }
    std::int32_t Action() { return current().Action; }
    void Action(std::int32_t code) { current().Action = code; }  // noted, not performed
    void TypeComboBoxString(std::string_view choices) { current().TypeComboBoxString = choices; }
    void TypeComboBoxEditable(bool editable) { current().TypeComboBoxEditable = editable; }

    // The chosen entry of a combo box, kept as the cell's text.
    std::int32_t TypeComboBoxCurSel();
    void TypeComboBoxCurSel(std::int32_t index) { Text(std::to_string(index)); }

private:
    Cell& current() { return Item(Col, Row); }

    std::map<std::pair<std::int32_t, std::int32_t>, Cell> cells;
    std::int32_t maxRows = 0;
};

}  // namespace quenmar
