/*
 * Holds a copy of the product rows, decides which of them are shown, and passes switching on to
 * the system. A group is a run of neighbouring rows with the same type, or the same type and
 * series, so the order of the table matters. Expanding changes flags in the copy alone. Switching
 * writes to the system first, then reads the rows back and carries the shown flags over.
 */
#include "ProductGroups.h"

#include <algorithm>
#include <span>

#include "member/products/clsSystem.h"
#include "platform/Numbers.h"
#include "platform/Texts.h"

namespace selvara {
namespace {

// A limit of "0" is passed on as an empty text, which sets no limit. Other numbers go on as they
// were typed.
std::string limitOf(const std::string& typed) {
    return platform::leadingNumber(typed) == 0 ? "" : typed;
}

std::vector<ProductRow> storedRows(const clsSystem& system, const ProductFilters& filters) {
    std::vector<ProductRow> rows;
    for (platform::Rows stored = system.CustomTable(platform::trimmed(filters.CategoryFilter),
                                                    platform::trimmed(filters.ItemFilter),
                                                    limitOf(filters.DepthLimit), limitOf(filters.WidthLimit));
         !stored.eof(); stored.next())
        rows.push_back({platform::textOf(stored["Type:"]), platform::textOf(stored["Series:"]),
                        platform::as<std::int32_t>(stored["Inactive"]) != 0});
    return rows;
}

// The inactive column groups by type, just as the type column does. Equal series in different
// types are different groups.
bool sameGroup(const ProductRow& a, const ProductRow& b, ProductColumn column) {
    return a.type == b.type && (column != ProductColumn::series || a.series == b.series);
}

// The selected rows, with the rest of the groups that they begin and end in.
std::span<ProductRow> wholeGroups(std::vector<ProductRow>& rows, ProductSelection selection) {
    // A selection can be drawn upwards: row 5 with other end 3 covers rows 3 to 5.
    int top = std::min(selection.row, selection.otherEnd),
        bottom = std::max(selection.row, selection.otherEnd);
    // An end outside the list gives an empty span, on which the callers change nothing. An empty
    // list ends here too, since bottom 0 is not below its size 0.
    if (top < 0 || bottom >= std::ssize(rows)) return {};
    while (top > 0 && sameGroup(rows[top - 1], rows[top], selection.column)) --top;
    while (bottom + 1 < std::ssize(rows) && sameGroup(rows[bottom + 1], rows[bottom], selection.column))
        ++bottom;
    return std::span(rows).subspan(top, bottom - top + 1);
}

// Shows the first row of each type, or of each series.
void showFirstOfEach(std::span<ProductRow> rows, ProductColumn column) {
    // The first row of the span is shown without a look at the row before it, so a span must begin
    // where a group begins.
    for (std::size_t i = 0; i < rows.size(); ++i)
        rows[i].shown = i == 0 || !sameGroup(rows[i - 1], rows[i], column);
}

}  // namespace

// The system is kept by reference and must outlive this object.
ProductGroups::ProductGroups(clsSystem& system, const ProductFilters& filters)
    : system(system), filters(filters), all(storedRows(system, filters)) {
    showFirstOfEach(all, ProductColumn::type);
}

ProductColumn ProductGroups::columnAfterClick(int row, ProductColumn clicked) const {
    const bool hasSeries = row >= 0 && row < std::ssize(all) && !all[row].series.empty();
    return clicked != ProductColumn::type && hasSeries ? ProductColumn::series : ProductColumn::type;
}

// A series has nothing to expand: its further rows are sizes, which stay hidden.
void ProductGroups::ToggleGroup(ProductSelection selection) {
    if (selection.column != ProductColumn::type) return;
    const std::span<ProductRow> groups = wholeGroups(all, selection);
    // The first selected type decides for all: if more than one of its rows is shown, all
    // condense, otherwise all expand. For an empty span the lambda does not run, so front() is not
    // reached.
    const bool isExpanded = std::ranges::count_if(groups, [&](const ProductRow& row) {
                                return row.shown && row.type == groups.front().type;
                            }) > 1;
    showFirstOfEach(groups, isExpanded ? ProductColumn::type : ProductColumn::series);
}

void ProductGroups::SetInactive(ProductSelection selection, bool inactive) {
    const std::span<ProductRow> groups = wholeGroups(all, selection);
    system.together([&] {
        for (std::size_t i = 0; i < groups.size(); ++i) {
            // One update per group is enough, so the further rows of a group are skipped.
            if (i > 0 && sameGroup(groups[i - 1], groups[i], selection.column)) continue;
            const bool bySeries = selection.column == ProductColumn::series;
            // Without a series the update is meant for the type as a whole.
            system.Update(inactive, bySeries ? groups[i].series : "", groups[i].type, 0);
        }
    });
    readFlags();
}

// A series is switched in every type that has it, so only the table knows which rows have changed.
void ProductGroups::readFlags() {
    std::vector<ProductRow> stored = storedRows(system, filters);
    showFirstOfEach(stored, ProductColumn::type);
    // Flags are carried over by position, which makes sense only while the number of rows is the
    // same. Otherwise the list starts condensed.
    if (stored.size() == all.size())
        for (std::size_t i = 0; i < all.size(); ++i) stored[i].shown = all[i].shown;
    all = std::move(stored);
}

}  // namespace selvara
