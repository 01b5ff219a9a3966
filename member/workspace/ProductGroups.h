// The product list as users switch it on and off: its rows in groups, which they expand and condense.
#pragma once
#include <string>
#include <vector>

namespace selvara {

class clsSystem;

// The filters are those of clsSystem::CustomTable. An empty one, or a limit of 0, lets all pass.
struct ProductFilters {
    std::string CategoryFilter{}, ItemFilter{}, DepthLimit{}, WidthLimit{};
};

// What users call a type is the table's series, and what they call a series is its product.
struct ProductRow {
    std::string type, series;
    bool inactive = false;
    bool shown = false;
};

enum class ProductColumn { type, series, inactive };

// Rows count from 0, the hidden ones too.
struct ProductSelection {
    int row = 0, otherEnd = 0;
    ProductColumn column = ProductColumn::type;
};

class ProductGroups {
public:
    ProductGroups(clsSystem& system, const ProductFilters& filters);  // all types are condensed

    const std::vector<ProductRow>& rows() const { return all; }
    // Where a click leaves the current cell: on the series, or on the type of a row without one.
    ProductColumn columnAfterClick(int row, ProductColumn clicked) const;

    void ToggleGroup(ProductSelection selection);
    // Switches the selected types or series off or on, and stores that at once.
    void SetInactive(ProductSelection selection, bool inactive);

private:
    void readFlags();

    clsSystem& system;
    ProductFilters filters;
    std::vector<ProductRow> all;
};

}  // namespace selvara
