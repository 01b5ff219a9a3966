// The design method, and the lists of the current user.
#include <algorithm>

#include "CodeLists.h"
#include "ProductKinds.h"
#include "clsProperties.h"
#include "member/services/DesignMethod.h"
#include "platform/Error.h"
#include "platform/Numbers.h"
#include "platform/Texts.h"

namespace selvara {
namespace {

// A reference such as P3 names row 3 of its table.
const std::string& referencedList(const KeyTable& table, platform::Text reference) {
    const std::int32_t row = platform::toInt32(
        platform::strictNumber(reference.substr(std::min<std::size_t>(1, reference.size()))));
    if (row < 0 || row >= static_cast<std::int32_t>(table.size()))
        throw platform::Error(platform::errIndex,
                              "The product lists have no entry " + std::string(reference) + ".");
    return table[row].Value;
}

// The row of the category, and of the item when one is given; without one the first row of all.
const TranslationTables::ItemRow* findItem(const TranslationTables& lists, platform::Text category,
                                           platform::Text item) {
    const auto& rows = lists.WidthTable;
    const auto found = std::ranges::find_if(rows, [&](const TranslationTables::ItemRow& row) {
        return row.Category == category && (item.empty() || row.Item == item);
    });
    if (found != rows.end()) return &*found;
    return rows.empty() ? nullptr : &rows.front();
}

std::string productList(const TranslationTables& lists, platform::Text category) {
    const auto& rows = lists.ProductTable;
    auto row = std::ranges::find(rows, category, &TranslationTables::CategoryRow::Category);
    if (row == rows.end()) row = rows.begin();
    if (row == rows.end() || row->ProductCode.empty()) return {};
    return QuoteList(referencedList(lists.ProductCodeTable, row->ProductCode), true);
}

std::string widthList(const TranslationTables& lists, platform::Text category, platform::Text item) {
    const auto* row = findItem(lists, category, item);
    return row ? QuoteList(ExpandCodeList(lists.WidthCodeTable, row->WidthCode), false) : std::string();
}

// An I-joist or open-web series lists the depths of all its items, unless one is named.
std::string depthList(const TranslationTables& lists, platform::Text category, platform::Text item) {
    if (category != openWebSeries && category != joistSeries) {
        const auto* row = findItem(lists, category, item);
        return row ? QuoteList(ExpandCodeList(lists.DepthCodeTable, row->DepthCode), false) : std::string();
    }
    std::vector<std::string> depths;
    for (const auto& row : lists.WidthTable) {
        if (row.Category != category || (!item.empty() && row.Item != item)) continue;
        std::string ofItem = ExpandCodeList(lists.DepthCodeTable, row.DepthCode);
        if (!ofItem.empty()) depths.push_back(std::move(ofItem));
        if (!item.empty()) break;
    }
    return QuoteList(platform::join(depths, "|"), false);
}

}  // namespace

std::string clsProperties::QueryList(int option, platform::Text category, platform::Text item) const {
    switch (option) {
        case userSeries:
            return QuoteList(referencedList(lists.SeriesCodeTable, lists.SeriesLine), true);
        case categoryProducts:
            return productList(lists, category);
        case itemWidths:
            return widthList(lists, category, item);
        case itemDepths:
            return depthList(lists, category, item);
        case largestDepth:
            return platform::plain(lists.MaxListDepth);
        case largestWidth:
            return platform::plain(lists.MaxListWidth);
        default:
            return {};
    }
}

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

std::string clsProperties::PickList(int option) const {
    if (option == deflectionLimits) return lists.DeflectionList;
    if (option == durationNames) return limitStates ? lists.LimitStatesList : lists.AllowableStressList;
    return {};
}

// A method whose products cannot be loaded is not taken, or the next design would use those of the other one.
void clsProperties::DesignsMethod(std::int32_t code) {
    const bool byLimitStates = isLimitStates(code == 0 ? defaultDesignsMethod : code);
    PropFileOpen(byLimitStates ? 1 : 0);
    designsMethod = code;
    limitStates = byLimitStates;
}

float clsProperties::LoadDurationDL() const {
    return (limitStates ? limitStatesDurations : allowableStressDurations)[Dead];
}

}  // namespace selvara
