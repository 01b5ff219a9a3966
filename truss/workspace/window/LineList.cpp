/*
 * Shows lines of text and reports which one is chosen. Nothing can be selected until onChosen()
 * has set a listener. While display() fills the list or moves the selection, a flag holds the
 * listener back, so it does not hear of changes made by the program there.
 */
#include "LineList.h"

#include <QScopedValueRollback>

#include "platform/qt/Pictures.h"
#include "platform/qt/QtText.h"

namespace trelvapi {

LineList::LineList(const QString& name) {
    setObjectName(name);
    setSelectionMode(NoSelection);
    setWordWrap(true);
    setResizeMode(Adjust);
    setVerticalScrollMode(ScrollPerPixel);
}

void LineList::showInRed() {
    QPalette colours = palette();
    // A lighter red on a dark ground and a darker one on a light ground, so that the text stands
    // out on both.
    colours.setColor(QPalette::Text, platform::isDark(colours) ? QColor(0xff8a80) : QColor(0xb71c1c));
    setPalette(colours);
}

// Reports a choice by the selection, as the focus alone makes a line current.
void LineList::onChosen(std::function<void(int)> listener) {
    setSelectionMode(SingleSelection);
    connect(this, &QListWidget::itemSelectionChanged, this, [this, listener = std::move(listener)] {
        if (!isDisplaying) listener(selectedItems().isEmpty() ? -1 : row(selectedItems().first()));
    });
}

void LineList::display(const std::vector<std::string>& lines, int chosen) {
    const QScopedValueRollback quiet(isDisplaying, true);
    // Equal lines leave the items alone, so a repeated display does not rebuild the list.
    if (lines != shown) {
        shown = lines;
        clear();
        for (const std::string& line : lines) addItem(platform::qtText(line));
    }
    chosen < 0 ? clearSelection() : setCurrentRow(chosen, QItemSelectionModel::ClearAndSelect);
}

void LineList::display(const quenmar::cListBox& twin) {
    std::vector<std::string> lines;
    for (int place = 0; place < twin.ListCount(); ++place) lines.push_back(twin.List(place));
    display(lines);
}

}  // namespace trelvapi
