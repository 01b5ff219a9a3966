/*
 * Compares the lists that users are offered with the product data, and reports each mismatch as a
 * sentence. slipsIn reads the offered text once for each user that has a block in it, and follow()
 * checks the lists and collects the products they name. Those add up over all users, so a product
 * counts as offered as soon as one user can reach it. Only findings(), called last, compares the
 * two sets, in both directions.
 */
#include "OfferCheck.h"

#include <algorithm>
#include <ranges>
#include <set>

#include "CodeLists.h"
#include "ProductKinds.h"
#include "PropertyLists.h"
#include "TranslationFile.h"
#include "member/services/DesignMethod.h"
#include "member/services/modArdeno.h"
#include "platform/Dates.h"
#include "platform/Error.h"
#include "platform/Numbers.h"
#include "platform/Texts.h"

namespace selvara {
namespace {

using platform::Text;

// A category, an item of it, and a width or depth of that.
using Product = std::vector<std::string>;
using Products = std::set<Product>;

// Both sides pass through float before they become text. A size read from a list as a double and
// the same size in a record then give the same name.
std::string sizeName(const char* kind, double inches) {
    return std::string(kind) + " " + platform::plain(static_cast<float>(inches));
}

Products productsIn(const PropertyTables& data) {
    Products all;
    // Record 0 belongs to no product.
    for (const ProductRecord& size : data.Products | std::views::drop(1)) {
        const ProductNames& names = data.Names[size.PhysicalIndex];
        const std::string &category = names[nameCategory], &item = names[nameItem];
        // Each record enters its category and item as products too, so the sets hold all three
        // levels and can be compared level by level.
        all.insert({{category}, {category, item}, {category, item, sizeName("depth", size.Depth)}});
        if (size.Width > 0) all.insert({category, item, sizeName("width", size.Width)});
    }
    return all;
}

// Lists may end with a bar, which leaves an empty entry behind.
std::vector<std::string> entriesOf(Text list) {
    std::vector<std::string> entries = platform::split(list, "|");
    std::erase(entries, "");
    return entries;
}

// Digits only, and at least one that isn't 0: "360" passes, while "", "0" and "1.5" fail.
bool isCount(const std::string& text) {
    return text.find_first_not_of("0123456789") == Text::npos && text.find_first_not_of('0') != Text::npos;
}

bool isLoadType(const std::string& name) {
    // The plus turns the enumerator into an int, so that both bounds of the range have one type.
    // Quake itself is included.
    return std::ranges::any_of(std::views::iota(+Floor, Quake + 1),
                               [&](int type) { return platform::sameText(name, LoadTypeName(type)); });
}

class OfferCheck {
public:
    OfferCheck(const std::string& offered, const PropertyTables& products)
        : offered(offered), inData(productsIn(products)) {}

    void follow(const TranslationTables& lists) {
        checkOptions(lists);
        checkBeams(lists);
        followLists(lists);
    }

    // What follows from a slip in the lists themselves would only hide it.
    std::vector<std::string> findings() {
        if (!slips.empty()) return slips;
        addMissing(inLists, inData, " is offered, but the product data lacks it.");
        addMissing(inData, inLists, " is in the product data, but no list offers it.");
        return slips;
    }

    void add(const std::string& slip) {
        // The same lists are followed for several users, so the same slip can turn up repeatedly
        // and is kept once.
        if (std::ranges::count(slips, slip) == 0) slips.push_back(slip);
    }

private:
    void checkOptions(const TranslationTables& lists) {
        if (!platform::contains(offered, platform::format(lists.VersionDate, "yyyy-mm-dd")))
            add("The line that begins with 0 has no date such as 2026-12-31.");
        const std::vector<std::string> limits = entriesOf(lists.DeflectionList);
        if (limits.empty() || !std::ranges::all_of(limits, isCount))
            add("The line M,DEFL needs a list of numbers.");
        for (const std::string* durations : {&lists.AllowableStressList, &lists.LimitStatesList}) {
            const std::vector<std::string> names = entriesOf(*durations);
            // The first entry is a heading. If it is itself a load type, the heading was left out.
            if (names.size() < 2 || isLoadType(names[0]) ||
                !std::ranges::all_of(names | std::views::drop(1), isLoadType))
                add("The lines L,ASD and L,LSD need a heading, and then names of load types.");
        }
    }

    // Joists and trusses are known by their category.
    void checkBeams(const TranslationTables& lists) {
        for (const std::string& category : entriesOf(lists.BeamList)) inLists.insert({category});
        for (const Product& product : inData) {
            const std::string& category = product.front();
            const bool isOther = familyOf(category) != ProductFamily::beam;
            // The two flags are opposites when the line is right. For a beam isOther is false, so
            // an isBeam of false means that the line lacks it; a joist that isBeam accepts is one
            // too many.
            if (isBeam(lists, category) == isOther)
                add("The line M,BEAM " + std::string(isOther ? "has" : "lacks") + " \"" + category + "\".");
        }
    }

    // Asks for what a search asks for.
    void followLists(const TranslationTables& lists) {
        // Without its SERIES line a user has no categories to follow, so the search stops at this
        // one slip.
        if (!hasOne(lists.SeriesLine.empty() ? 0 : 1, "SERIES")) return;
        for (const std::string& category : entriesOf(seriesList(lists))) {
            inLists.insert({category});
            const auto ofCategory = [&](const auto& row) { return row.Category == category; };
            if (!hasOne(std::ranges::count_if(lists.ProductTable, ofCategory), "PRODUCT," + category))
                continue;
            // find_if can be dereferenced because hasOne has just confirmed exactly one such row.
            if (!isCount(std::ranges::find_if(lists.ProductTable, ofCategory)->MaximumMultiple))
                add("The line PRODUCT," + category + " needs a number of plies.");
            for (const std::string& item : entriesOf(productList(lists, category))) {
                inLists.insert({category, item});
                const auto ofItem = [&](const auto& row) { return ofCategory(row) && row.Item == item; };
                if (!hasOne(std::ranges::count_if(lists.WidthTable, ofItem), "WIDTH," + item)) continue;
                addSizes("width", widthList(lists, category, item), category, item);
                addSizes("depth", depthList(lists, category, item), category, item);
            }
        }
        // Goes over all rows, including those of items that no series leads to. ExpandCodeList
        // skips an unknown code silently, so here it is reported.
        for (const auto& row : lists.WidthTable) {
            expectLists(lists.WidthCodeTable, row.WidthCode);
            expectLists(lists.DepthCodeTable, row.DepthCode);
        }
    }

    void addSizes(const char* kind, Text list, const std::string& category, const std::string& item) {
        for (const std::string& size : entriesOf(list))
            inLists.insert({category, item, sizeName(kind, platform::strictNumber(size))});
    }

    bool hasOne(std::ptrdiff_t count, const std::string& line) {
        // Two lines are as much a slip as none, since a search needs exactly one.
        if (count != 1) add("A user needs one line " + line + ", and has " + std::to_string(count) + ".");
        return count == 1;
    }

    void expectLists(const KeyTable& table, Text keys) {
        for (const std::string& key : platform::split(keys, "+"))
            if (!key.empty() && GetListIndex(table, key) < 0) add("There is no list \"" + key + "\".");
    }

    // A category that is missing stands for its items, and an item for its sizes.
    void addMissing(const Products& from, const Products& in, const char* what) {
        for (const Product& product : from) {
            // The group is the product without its last part. If {A} is missing, {A, x} isn't
            // reported, because its group {A} is missing as well. A category has an empty group
            // and is always checked.
            const Product group(product.begin(), product.end() - 1);
            if (!in.contains(product) && (group.empty() || in.contains(group)))
                add(platform::join(product, " ") + what);
        }
    }

    // Only a reference, so the text must outlive this object.
    const std::string& offered;
    const Products inData;
    // Grows with each call of follow() and is never cleared between users.
    Products inLists;
    std::vector<std::string> slips;
};

}  // namespace

std::vector<std::string> slipsIn(const std::string& offered, const PropertyTables& products,
                                 const UserCodes& installedUser) {
    OfferCheck check(offered, products);
    try {
        const std::vector<UserCodes> blocks = readBlocks(offered), users = allUserCodes();
        // A block that matches no known user would never be read below, so it is reported here.
        for (const UserCodes& block : blocks)
            if (std::ranges::none_of(users, [&](const UserCodes& user) { return isFor(block, user); }))
                check.add("The line USER," + block.UserCode + "," + block.ProductCode + " is for no user.");
        for (const UserCodes& user : users)
            if (std::ranges::any_of(blocks, [&](const UserCodes& block) { return isFor(block, user); }))
                check.follow(readTranslationFile(offered, user));
            else if (user == installedUser)
                check.add("No line USER is for the installed user.");
    } catch (const platform::Error& error) {  // a line that cannot be read, or a list that is not there
        // The error ends the checks for the remaining users. As it is now a slip itself,
        // findings() returns the slips alone and doesn't compare the half-filled lists with the
        // data.
        check.add(error.what());
    }
    return check.findings();
}

}  // namespace selvara
