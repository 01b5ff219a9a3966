#include "cListBoxExt.h"

#include <algorithm>

#include "QtText.h"
#include "modArdeno.h"

namespace selvara {

cListBoxExt::cListBoxExt(const QString& name) {
    setObjectName(name);
    setUniformItemSizes(true);
    setHorizontalScrollBarPolicy(Qt::ScrollBarAlwaysOff);
    connect(this, &QListWidget::itemSelectionChanged, this, [this] { reportPicks(); });
}

void cListBoxExt::MyPartner(platform::EditBox& box) {
    partner = &box;
    connect(partner, &QLineEdit::textChanged, this, [this](const QString& text) {
        const bool isTyped = partner->isEntryOpen() && ParseLength(text.toStdString()) != 0;
        showPicks(isTyped ? std::vector<int>{} : shown.Picked);
    });
}

// An unchanged list keeps its scroll position.
void cListBoxExt::SetupListBox(ProductChoices choices) {
    const bool hasOtherEntries = choices.Entries != shown.Entries;
    shown = std::move(choices);
    if (hasOtherEntries) showEntries();
    showPicks(shown.Picked);
    if (partner) partner->display(shown.Custom);
}

void cListBoxExt::showEntries() {
    const QSignalBlocker quiet(this);
    clear();
    for (const cItem& entry : shown.Entries) {
        auto* line = new QListWidgetItem(platform::qtText(entry.Value), this);
        line->setSizeHint({0, fontMetrics().height() * 7 / 4});
    }
}

void cListBoxExt::showPicks(const std::vector<int>& rows) {
    const QSignalBlocker quiet(this);
    const auto isPicked = [&](int row) { return std::ranges::count(rows, row) > 0; };
    if (!rows.empty() && !isPicked(currentRow())) setCurrentRow(rows.front(), QItemSelectionModel::NoUpdate);
    for (int row = 0; row < count(); ++row)
        if (item(row)->isSelected() != isPicked(row)) item(row)->setSelected(isPicked(row));
}

void cListBoxExt::reportPicks() {
    std::vector<int> rows;
    for (const QListWidgetItem* line : selectedItems()) rows.push_back(row(line));
    if (rows.empty() && selectionMode() == SingleSelection) return showPicks(shown.Picked);  // a Ctrl+click
    if (picked) picked(std::move(rows));
}

}  // namespace selvara
