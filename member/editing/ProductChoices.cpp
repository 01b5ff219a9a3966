/*
 * Builds the lists of products and sizes for a member and finds in them what its record holds.
 * Each list comes fresh from the design's pick lists, gets "(Select All)" in front where the
 * choice may be left open, and is then matched by product key, by code or by text. A record has
 * room for one value, so the several picks of a truss are kept as joined texts in the output data.
 * SelectedList() writes those texts, rowsIn() reads them back, and both must cut the entries at
 * the same mark.
 */
#include "ProductChoices.h"

#include <algorithm>
#include <cmath>

#include "SpanEdits.h"
#include "member/design/ProfileRise.h"
#include "member/services/modArdeno.h"
#include "platform/Numbers.h"
#include "platform/Texts.h"

namespace selvara {
namespace {

using platform::plain;
using platform::Text;

constexpr const char* selectAll = "(Select All)";
// Sizes are compared as whole thousandths: 11.875 in has the code 11875.
constexpr float codesPerInch = 1000;

constexpr std::pair<Text, Text> beamNames[] = {
    {"GLB..", "GluLam"},
    {"SS..", "Sawn Lumber"},
    {"ZQ..", "2.0E"},
};

bool removeFirst(std::string& text, Text part) {
    const std::size_t at = text.find(part);
    if (at != Text::npos) text.erase(at, part.size());
    return at != Text::npos;
}

// "12 - 22" cut at "-" gives "12". A text without the mark stays whole, apart from the spaces
// around it.
std::string cutAt(const std::string& text, Text mark) {
    return mark.empty() ? text : platform::trimmed(text.substr(0, text.find(mark)));
}

std::vector<cItem> withSelectAll(std::vector<cItem> entries) {
    entries.insert(entries.begin(), {selectAll});
    return entries;
}

// The entries that a text of SelectedList names.
std::vector<int> rowsIn(const ProductChoices& list, const std::string& selected, Text mark = {}) {
    const std::vector<std::string> texts = platform::split(selected, "|");
    std::vector<int> rows;
    // HasSelectAll counts as 0 or 1 here, which steps over "(Select All)". Names that are no
    // longer on offer drop out silently.
    for (int row = list.HasSelectAll; row < std::ssize(list.Entries); ++row)
        if (std::ranges::count(texts, cutAt(list.Entries[row].Value, mark)) > 0) rows.push_back(row);
    return rows;
}

// A record holds one of the sizes that are picked. The others count for as long as it does.
void pickSize(ProductChoices& list, float inches, const std::string& selected, Text mark = {}) {
    // Rounded, because a spacing converted from feet may fall a hair short of its whole code.
    const auto code = static_cast<std::int32_t>(std::lround(inches * codesPerInch));
    const int row = chosenByCode(list.Entries, code).Chosen;
    // Picked stays empty, which tells the caller that the size is not listed.
    if (row < 0) return;
    list.Picked = rowsIn(list, selected, mark);
    // Picks that do not include the record's size are out of date. With "12|14" noted and a depth
    // of 16 in the record, 16 alone is picked.
    if (std::ranges::count(list.Picked, row) == 0) list.Picked = {row};
}

}  // namespace

// ---- Entries

cItem productEntry(Text itemString) {
    std::string shown = platform::replaceAll(itemString, "|", " ");
    if (!removeFirst(shown, residentialSeries)) removeFirst(shown, joistSeries);
    removeFirst(shown, openWebSeries);
    for (const auto& [series, name] : beamNames) shown = platform::replaceAll(shown, series, name);
    // ItemString keeps the raw text, from which productOf() gets the three fields back. The shown
    // text has lost the series.
    return {.Value = platform::trimmed(shown), .ItemString = std::string(itemString)};
}

ProductKey productOf(const cItem& entry) {
    std::vector<std::string> fields = platform::split(entry.ItemString, "|");
    // Fields that are missing become empty, so an entry without an ItemString, such as "(Select
    // All)", gives an empty key.
    fields.resize(3);
    return {platform::trimmed(fields[0]), platform::trimmed(fields[1]), platform::trimmed(fields[2])};
}

float inchesOf(const cItem& entry) {
    return static_cast<float>(entry.ItemData) / codesPerInch;
}

std::vector<cItem> BuildProfileDepthList(const std::vector<cItem>& depths, MemberProfile profile,
                                         float inchesPerFoot, float overallLength) {
    // Without a slope the depth is the same all along. An empty list must leave here too, before
    // front() and back() are read.
    if (profile == parallelProfile || inchesPerFoot == 0 || depths.empty()) return depths;
    const float rise = profileRise(profile, inchesPerFoot, overallLength);
    std::vector<cItem> possible;
    for (const cItem& entry : depths) {
        const float atEnd = inchesOf(entry), atPeak = atEnd + rise;
        // The first and last entries serve as limits, so the depths must come in rising order.
        // With a deepest entry of 30 and a rise of 10, 12 becomes "12 - 22", while 24 would reach
        // 34 and is left out.
        if (!staysInRange(atPeak, inchesOf(depths.front()), inchesOf(depths.back()))) continue;
        std::string text = plain(atEnd) + " - " + plain(atPeak);
        if (profile == pitchedProfile) text += " - " + plain(atEnd);
        // The code remains that of the end depth, which is what the record stores and pickSize()
        // looks for.
        possible.push_back({text, entry.ItemData});
    }
    return possible;
}

// ---- The lists

std::vector<cItem> productsOnOffer(Editing member, Kind kind, std::int32_t designMethod) {
    IDesign& design = member.design();
    // Must be set before PickList() is called, and it stays set on the design afterwards.
    design.ResidentialI = kind == Kind::residentialJoist;
    std::vector<cItem> products;
    for (const cItem& key : entriesOf(design.PickList(
             seriesProductGradeList, {.OpenWeb = isOpenWeb(kind), .BuildingCode = designMethod})))
        products.push_back(productEntry(key.Value));
    return products;
}

ProductChoices seriesChoices(Editing member) {
    const MemberValues& record = member.record();
    const Kind kind = kindOf(member);
    ProductChoices list{productsOnOffer(member, kind, CurrentDesignMethod(member)), kind != Kind::beam};
    if (list.HasSelectAll) list.Entries = withSelectAll(std::move(list.Entries));
    // Only a beam can get here, since the other lists have at least "(Select All)".
    if (list.Entries.empty()) return list;

    if (record.Product.empty()) {
        // Its series left the list with the building code, and "(Select All)" would stand for another one.
        if (kind == Kind::joist && record.Series == residentialSeries) return list;
        if (isOpenWeb(kind)) list.Picked = rowsIn(list, member.output().ProductList);
        // Fewer than two names are no selection of several, and all of them amount to "(Select
        // All)": 4 picks in a list of 5 entries. For a beam, entry 0 is its first product.
        if (list.Picked.size() < 2 || list.Picked.size() + 1 == list.Entries.size()) list.Picked = {0};
        return list;
    }
    const ProductKey stored{record.Series, record.Product, record.Grade};
    // Series, product and grade must all agree. Otherwise nothing is picked and the stored product
    // shows as not on offer.
    const auto found = std::ranges::find(list.Entries, stored, productOf);
    if (found != list.Entries.end()) list.Picked = {static_cast<int>(found - list.Entries.begin())};
    return list;
}

ProductChoices depthChoices(Editing member) {
    const MemberValues& record = member.record();
    const bool truss = IsLatticaSelected(record);
    std::vector<cItem> depths = entriesOf(member.design().PickList(depthList));
    if (truss)
        depths = BuildProfileDepthList(depths, ProfileCode(record), record.Slope, overallLength(record));

    ProductChoices list{withSelectAll(std::move(depths)), true};
    // The noted texts hold the depth at the end alone, so "12" still finds its entry after a new
    // slope has turned "12 - 22" into another text.
    pickSize(list, record.Depth, truss ? member.output().DepthList : "", depthMark);
    if (list.Picked.empty() || record.Depth == 0) list.Custom = plain(record.Depth);
    return list;
}

ProductChoices spacingChoices(Editing member) {
    const MemberValues& record = member.record();
    ProductChoices list{entriesOf(member.design().PickList(spacingList)), !member.design().IsBeam()};
    pickSize(list, record.Tributary * member.services.user.BaseUnit(),
             IsLatticaSelected(record) ? member.output().TributaryList : "");
    // The test for an empty list has to come first, because front() needs an element.
    if (list.Picked.empty() || list.Picked.front() == 0) list.Custom = lengthOrNothing(record.Tributary);
    return list;
}

Choices widthChoices(Editing member) {
    const std::vector<cItem> widths = entriesOf(member.design().PickList(widthList));
    const float width = member.record().Width;
    // A width of zero stands for no choice yet and shows the first entry.
    return width == 0 ? chosenAt(widths, 0) : chosenByText(widths, plain(width));
}

bool hasWidthChoice(const Choices& widths) {
    // When the record's width is not listed, a single entry is already something to change to.
    // Otherwise it takes two.
    return std::ssize(widths.Entries) > (widths.Chosen < 0 ? 0 : 1);
}

Choices plyChoices(Editing member) {
    const std::int32_t plies = member.record().Multiple;
    return chosenByText(entriesOf(member.design().PickList(plyList)), plies == 0 ? "" : plain(plies));
}

bool hasPlyChoice(Editing member) {
    // Only the first width of a beam leaves the plies open. useWidth() sets them to 1 for the
    // others.
    return !IsBeamSelected(member.record()) || widthChoices(member).Chosen == 0;
}

// ---- Several picks

std::string SelectedList(const ProductChoices& list, Text mark) {
    const auto isPicked = [&](int row) { return std::ranges::count(list.Picked, row) > 0; };
    // Without "(Select All)", entry 0 is an ordinary one and must not stand for the whole list.
    const bool all = list.HasSelectAll && isPicked(0);
    if (!all && list.Picked.size() < 2) return {};
    std::vector<std::string> texts;
    for (int row = list.HasSelectAll; row < std::ssize(list.Entries); ++row)
        if (all || isPicked(row)) texts.push_back(cutAt(list.Entries[row].Value, mark));
    return platform::join(texts, "|");
}

void listPicks(Editing member) {
    const bool truss = IsLatticaSelected(member.record());
    RunChoices& run = member.output();
    // Building the list from the old text and writing it back drops what is no longer offered:
    // "A|B|C" becomes "A|B" once C has left. For other members the texts are emptied, so that a
    // former truss leaves no picks behind.
    run.ProductList = truss ? SelectedList(seriesChoices(member)) : "";
    run.DepthList = truss ? SelectedList(depthChoices(member), depthMark) : "";
    run.TributaryList = truss ? SelectedList(spacingChoices(member)) : "";
}

}  // namespace selvara
