// The design method, and the lists of the current user.
#include "PropertyLists.h"

#include <algorithm>

#include "CodeLists.h"
#include "ProductKinds.h"
#include "clsProperties.h"
#include "member/services/BuildingCodes.h"
#include "platform/Error.h"
#include "platform/Numbers.h"
#include "platform/Texts.h"

namespace selvara {
namespace {

// A key without a row is an error here, not an empty list. The result refers into the table and
// lasts as long as its row.
const std::string& referencedList(const KeyTable& table, platform::Text key) {
    const int row = GetListIndex(table, key);
    if (row < 0) throw platform::Error(platform::errIndex, "There is no list \"" + std::string(key) + "\".");
    return table[row].Value;
}

// The row of the category, and of the item when one is given; without one the first row of all.
const TranslationTables::ItemRow* findItem(const TranslationTables& lists, platform::Text category,
                                           platform::Text item) {
    const auto& rows = lists.WidthTable;
    // An item that its category lacks falls back just as an unknown category does: to the first
    // row of the table, whatever its category. Null comes back for an empty table alone.
    const auto found = std::ranges::find_if(rows, [&](const TranslationTables::ItemRow& row) {
        return row.Category == category && (item.empty() || row.Item == item);
    });
    if (found != rows.end()) return &*found;
    return rows.empty() ? nullptr : &rows.front();
}

}  // namespace

std::string seriesList(const TranslationTables& lists) {
    return referencedList(lists.SeriesCodeTable, lists.SeriesLine);
}

std::string productList(const TranslationTables& lists, platform::Text category) {
    const auto& rows = lists.ProductTable;
    auto row = std::ranges::find(rows, category, &TranslationTables::CategoryRow::Category);
    // An unknown category takes the first row. In an empty table begin() equals end(), which the
    // next line catches before the row is used.
    if (row == rows.end()) row = rows.begin();
    if (row == rows.end() || row->ProductCode.empty()) return {};
    return referencedList(lists.ProductCodeTable, row->ProductCode);
}

std::string widthList(const TranslationTables& lists, platform::Text category, platform::Text item) {
    const auto* row = findItem(lists, category, item);
    return row ? ExpandCodeList(lists.WidthCodeTable, row->WidthCode) : std::string();
}

// An I-joist or open-web series lists the depths of all its items, unless one is named.
std::string depthList(const TranslationTables& lists, platform::Text category, platform::Text item) {
    // Other categories take one row, with the fallback of findItem; these two have no fallback and
    // give an empty list when no row matches.
    if (category != openWebSeries && category != joistSeries) {
        const auto* row = findItem(lists, category, item);
        return row ? ExpandCodeList(lists.DepthCodeTable, row->DepthCode) : std::string();
    }
    std::vector<std::string> depths;
    for (const auto& row : lists.WidthTable) {
        if (row.Category != category || (!item.empty() && row.Item != item)) continue;
        std::string ofItem = ExpandCodeList(lists.DepthCodeTable, row.DepthCode);
        // Items without depths are left out, so that they add no empty entry to the joined list. A
        // depth shared by two items is not dropped here.
        if (!ofItem.empty()) depths.push_back(std::move(ofItem));
        if (!item.empty()) break;
    }
    return platform::join(depths, "|");
}

// Bars on both sides make it match whole entries: "Kes" is not found in "|Kestrum|".
bool isBeam(const TranslationTables& lists, platform::Text category) {
    return platform::contains(lists.BeamList, "|" + std::string(category) + "|");
}

std::string clsProperties::QueryList(int option, platform::Text category, platform::Text item) const {
    switch (option) {
        case userSeries:
            return QuoteList(seriesList(lists), true);
        case categoryProducts: {
            const std::string products = productList(lists, category);
            return products.empty() ? products : QuoteList(products, true);
        }
        case itemWidths:
            return QuoteList(widthList(lists, category, item), false);
        case itemDepths:
            return QuoteList(depthList(lists, category, item), false);
        case largestDepth:
            return platform::plain(lists.MaxListDepth);
        case largestWidth:
            return platform::plain(lists.MaxListWidth);
        default:
            return {};
    }
}

// Gives the plies of the first matching row, where residentialSeries also matches a row of
// joistSeries. Without a match the result is the largest number of all rows, at least 1: with rows
// of 2 and 4, an unknown category gets 4. An empty field counts as 1.
std::int16_t clsProperties::MaximumMultiple(platform::Text category) const {
    std::int16_t most = 1;
    for (const auto& row : lists.ProductTable) {
        const std::int16_t plies =
            row.MaximumMultiple.empty() ? 1 : platform::toInt16(platform::strictNumber(row.MaximumMultiple));
        if (row.Category == category || (category == residentialSeries && row.Category == joistSeries))
            return plies;
        most = std::max(most, plies);
    }
    return most;
}

// The duration names follow limitStates, so they change with the method set by DesignsMethod.
std::string clsProperties::PickList(int option) const {
    if (option == deflectionLimits) return lists.DeflectionList;
    if (option == durationNames) return limitStates ? lists.LimitStatesList : lists.AllowableStressList;
    return {};
}

// A method whose products cannot be loaded is not taken, or the next design would use those of the other one.
void clsProperties::DesignsMethod(std::int32_t code) {
    // Code 0 stands for the default method, but 0 itself is what designsMethod keeps.
    const bool byLimitStates =
        isLimitStates(buildingCode(code == 0 ? defaultDesignsMethod : code).DesignMethod);
    // If this throws, both members below keep their values and still agree with each other.
    PropFileOpen(byLimitStates ? 1 : 0);
    designsMethod = code;
    limitStates = byLimitStates;
}

// Reads the table that belongs to the method last taken by DesignsMethod.
float clsProperties::LoadDurationDL() const {
    return (limitStates ? limitStatesDurations : allowableStressDurations)[Dead];
}

}  // namespace selvara
