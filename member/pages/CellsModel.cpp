/*
 * Presents a member's entry rows as a table and passes typed text back as an edit of the member.
 * The first column shows the row number, so table column n belongs to cell n - 1. display fetches
 * the cells and keeps them; flags, holdsEntries and the lists of choices read that copy, so they
 * depend on the latest display.
 */
#include "CellsModel.h"

#include <utility>

#include "Page.h"
#include "PageLayout.h"
#include "member/editing/KeyFilters.h"

namespace selvara {
namespace {

using platform::Text;

constexpr int numberCharacters = 3, choiceCharacters = 12, longestComment = 255;

platform::KeyFilter keysOf(CellKind kind, platform::Host& host) {
    return beeping(host, [kind](char key, Text text, bool allSelected) {
        // Lengths accept feet and inches. Of the other kinds, loads alone may be negative, as
        // uplift or relief would be.
        if (kind == CellKind::length) return GridFeetInchKeyFilter(key, text, allSelected);
        return NumericOnly(key, kind == CellKind::load ? Sign::any : Sign::positive, text, allSelected);
    });
}

}  // namespace

// The base is built before cells exists, so layoutOf may store its address but not read it yet.
CellsModel::CellsModel(Workspace& workspace, const std::vector<GridColumn>& columns)
    : RowsModel(layoutOf(columns, workspace.services().host, &cells)), workspace(workspace), kinds(columns) {
    onEntered([this](int row, int column, Text typed) {
        return this->workspace.edit([&](Editing member) { enter(member, row, column - 1, typed); });
    });
}

std::vector<CellsModel::Column> CellsModel::layoutOf(const std::vector<GridColumn>& columns,
                                                     platform::Host& host, const CellRows* cells) {
    std::vector<Column> layout = {{"#", numberCharacters, Qt::AlignHCenter}};
    for (std::size_t i = 0; i < columns.size(); ++i) {
        const auto [heading, kind] = columns[i];
        // Runs when a list is needed, not now, and by then there must be at least one row.
        const auto choices = [cells, i] { return cells->front()[i].Choices; };  // the same in all rows
        if (kind == CellKind::choice)
            layout.push_back({heading, choiceCharacters, Qt::AlignHCenter, {}, choices});
        else if (kind == CellKind::text)
            layout.push_back({.heading = heading,
                              .characters = 0,
                              .alignment = Qt::AlignLeft,
                              .limit = longestComment,
                              .selectsOnClick = false});
        else
            layout.push_back({heading, kind == CellKind::length ? lengthCharacters : loadCharacters,
                              Qt::AlignRight, keysOf(kind, host)});
    }
    return layout;
}

void CellsModel::display() {
    // Stored before the base shows the texts, so that flags asked for during the update match the
    // new rows.
    cells = cellsOf(workspace.member());
    std::vector<Row> rows;
    for (const std::vector<Cell>& ofRow : cells) {
        Row texts = {std::to_string(rows.size() + 1)};
        for (const Cell& cell : ofRow) texts.push_back(cell.Text);
        rows.push_back(std::move(texts));
    }
    RowsModel::display(rows);
}

Qt::ItemFlags CellsModel::flags(const QModelIndex& cell) const {
    // Keeps the number column and rows beyond the cells from being looked up; cmp_less compares
    // the signed row with the unsigned size correctly.
    const bool isEntered = cell.column() > 0 && std::cmp_less(cell.row(), cells.size());
    return RowsModel::flags(cell).setFlag(Qt::ItemIsEditable,
                                          isEntered && cells[cell.row()][cell.column() - 1].Editable);
}

bool CellsModel::holdsEntries(int row) const {
    for (std::size_t i = 0; i < kinds.size(); ++i) {
        const std::string& text = cells.at(row)[i].Text;
        // Choices and lengths don't make a row count as filled: a length of 12 beside a load of
        // "0" answers False, a comment True.
        const bool isTyped = kinds[i].Kind != CellKind::choice && kinds[i].Kind != CellKind::length;
        if (isTyped && !text.empty() && text != "0") return true;
    }
    return false;
}

}  // namespace selvara
