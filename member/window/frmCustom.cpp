#include "frmCustom.h"

#include <QAction>

#include "member/pages/PageLayout.h"
#include "member/workspace/Workspace.h"

namespace selvara {
namespace {

enum CustomText : std::int32_t { textExpanding = 4093, textSwitching = 4096 };

constexpr int visibleRows = 12, dialogCharacters = 66;

ProductFilters filtersOf(const clsProperties& properties) {
    return {properties.QueryList(userSeries), properties.QueryList(categoryProducts),
            properties.QueryList(largestDepth), properties.QueryList(largestWidth)};
}

std::vector<platform::RowsModel::Column> productColumns() {
    using Column = platform::RowsModel::Column;
    return {Column{"Type:", 0, Qt::AlignLeft}, Column{"Series:", 0, Qt::AlignLeft},
            Column{"Inactive", 10, Qt::AlignHCenter}};
}

}  // namespace

frmCustom::frmCustom(Services& services, clsProperties& properties, QWidget* parent)
    : QDialog(parent),
      services(services),
      groups(properties.System(), filtersOf(properties)),
      rows(productColumns()) {
    setObjectName("frmCustom");
    setWindowTitle("Customize Product List");
    grid.setSelectionMode(QAbstractItemView::ContiguousSelection);
    grid.setMinimumSize(dialogCharacters * fontMetrics().averageCharWidth(), grid.heightFor(visibleRows));
    connect(&grid, &QTableView::clicked, this, [this](const QModelIndex& cell) {
        const int column =
            static_cast<int>(groups.columnAfterClick(cell.row(), static_cast<ProductColumn>(cell.column())));
        if (column != cell.column()) grid.choose(cell.row(), column);
    });
    connect(&grid, &QTableView::doubleClicked, this,
            [this] { change([this](ProductSelection selection) { groups.ToggleGroup(selection); }); });
    makeEditMenu();

    QPushButton* ok = button("OK", "Command1", [this] { accept(); });
    QLabel* instruction =
        note(services.texts[textExpanding] + "\n\n" + services.texts[textSwitching], "Label1");
    fill(*this, column({instruction, Piece(&grid, 1), row({stretch, ok})}));
    display();
}

void frmCustom::makeEditMenu() {
    const auto entry = [this](const QString& name, const QString& caption, bool inactive) {
        grid.addAction(
                caption, this,
                [=, this] {
                    change([&](ProductSelection selection) { groups.SetInactive(selection, inactive); });
                })
            ->setObjectName(name);
    };
    entry("mnuEditExclude", "Exclude From Product List", true);
    entry("mnuEditUse", "Include in Product List", false);
    grid.setContextMenuPolicy(Qt::ActionsContextMenu);
}

void frmCustom::change(const std::function<void(ProductSelection)>& steps) {
    const QModelIndex cell = grid.currentIndex();
    if (!cell.isValid()) return;
    int top = cell.row(), bottom = top;
    for (const QItemSelectionRange& range : grid.selectionModel()->selection()) {
        top = std::min(top, range.top());
        bottom = std::max(bottom, range.bottom());
    }
    succeeds(services, [&] { steps({top, bottom, static_cast<ProductColumn>(cell.column())}); });
    display();
}

void frmCustom::display() {
    std::vector<platform::RowsModel::Row> cells;
    for (const ProductRow& product : groups.rows())
        cells.push_back({product.type, product.series, product.inactive ? "✓" : ""});
    rows.display(cells);
    for (int place = 0; place < rows.rowCount(); ++place)
        grid.setRowHidden(place, !groups.rows()[place].shown);
}

}  // namespace selvara
