/*
 * Shows product choices as rows drawn by a delegate, and keeps their marks in step with an edit
 * box for unlisted values. The last choices handed in are kept, so the marks can be taken away
 * while a length is being typed and put back afterwards. Rows and marks are set with the list's
 * signals blocked, so the listener hears of the user's picks but not of these changes.
 */
#include "cListBoxExt.h"

#include <QPainter>
#include <QStyledItemDelegate>
#include <algorithm>

#include "member/services/modArdeno.h"
#include "platform/qt/Pictures.h"
#include "platform/qt/QtText.h"

namespace selvara {
namespace {

// Roomy rows. A pick stays as plain to see when the focus is elsewhere.
class EntryDelegate : public QStyledItemDelegate {
public:
    using QStyledItemDelegate::QStyledItemDelegate;

    QSize sizeHint(const QStyleOptionViewItem& option, const QModelIndex&) const override {
        return {0, option.fontMetrics.height() * 2};
    }

    void paint(QPainter* painter, const QStyleOptionViewItem& option, const QModelIndex& row) const override {
        const bool isPicked = option.state.testFlag(QStyle::State_Selected);
        const bool isAimedAt = option.state.testAnyFlags(QStyle::State_HasFocus | QStyle::State_MouseOver);
        // With a font height of 15 the row is 30 high, the text is indented by 10 and the corners
        // have a radius of 3, by integer division.
        const int indent = option.fontMetrics.height() * 2 / 3;
        QColor ground = platform::accentColour(option.palette);
        ground.setAlphaF(isPicked ? 1 : 0.06f);

        painter->save();
        painter->setRenderHint(QPainter::Antialiasing);
        painter->setBrush(ground);
        painter->setPen(!isAimedAt ? QPen(Qt::NoPen) : QPen(option.palette.color(QPalette::Text)));
        // The half pixels put the thin outline on pixel centers, where it stays sharp, and the
        // larger inset above and below leaves a gap between rows.
        painter->drawRoundedRect(QRectF(option.rect).adjusted(0.5, 1.5, -0.5, -1.5), indent / 3, indent / 3);
        painter->setPen(option.palette.color(isPicked ? QPalette::Base : QPalette::Text));
        painter->drawText(option.rect.adjusted(indent, 0, 0, 0), Qt::AlignVCenter, row.data().toString());
        painter->restore();
    }
};

}  // namespace

cListBoxExt::cListBoxExt(const QString& name) {
    setObjectName(name);
    setFrameShape(NoFrame);
    setItemDelegate(new EntryDelegate(this));
    // Without hover events the outline would not follow the mouse from row to row.
    viewport()->setAttribute(Qt::WA_Hover);
    setUniformItemSizes(true);
    setHorizontalScrollBarPolicy(Qt::ScrollBarAlwaysOff);
    connect(this, &QListWidget::itemSelectionChanged, this, [this] { reportPicks(); });
}

void cListBoxExt::MyPartner(platform::EditBox& box) {
    partner = &box;
    connect(partner, &QLineEdit::textChanged, this, [this](const QString& text) {
        // The text also changes when the program fills the box, so an open entry is required too.
        // Text that reads as 0 leaves the marks as they were.
        const bool isTyped = partner->isEntryOpen() && ParseLength(text.toStdString()) != 0;
        showPicks(isTyped ? std::vector<int>{} : shown.Picked);
    });
}

// An unchanged list keeps its scroll position.
void cListBoxExt::SetupListBox(ProductChoices choices) {
    // Has to be compared before the move, which overwrites the old entries.
    const bool hasOtherEntries = choices.Entries != shown.Entries;
    shown = std::move(choices);
    if (hasOtherEntries) showEntries();
    showPicks(shown.Picked);
    if (partner) partner->display(shown.Custom);
}

void cListBoxExt::showEntries() {
    // Clearing a list with a selection would otherwise report an empty pick.
    const QSignalBlocker quiet(this);
    clear();
    for (const cItem& entry : shown.Entries) addItem(platform::qtText(entry.Value));
}

void cListBoxExt::showPicks(const std::vector<int>& rows) {
    const QSignalBlocker quiet(this);
    const auto isPicked = [&](int row) { return std::ranges::count(rows, row) > 0; };
    // Moves the keyboard's row to the first pick unless it is on one already. NoUpdate keeps this
    // from changing the selection.
    if (!rows.empty() && !isPicked(currentRow())) setCurrentRow(rows.front(), QItemSelectionModel::NoUpdate);
    for (int row = 0; row < count(); ++row)
        if (item(row)->isSelected() != isPicked(row)) item(row)->setSelected(isPicked(row));
}

void cListBoxExt::reportPicks() {
    std::vector<int> rows;
    for (const QListWidgetItem* line : selectedItems()) rows.push_back(row(line));
    // A single-selection list can't be left without a pick, so the last marks return and nothing
    // is reported. With several allowed, an empty list of rows is reported.
    if (rows.empty() && selectionMode() == SingleSelection) return showPicks(shown.Picked);  // a Ctrl+click
    if (picked) picked(std::move(rows));
}

}  // namespace selvara
