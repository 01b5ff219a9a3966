// The products on offer, and the lists that a designer picks from.
#include "ProductKinds.h"
#include "clsSystem.h"
#include "member/services/BuildingCodes.h"
#include "member/services/cJetODBC.h"
#include "platform/Error.h"
#include "platform/Numbers.h"
#include "platform/Texts.h"

namespace selvara {
namespace {

using platform::Grid;
using platform::Sql;
using platform::Text;
using platform::Value;
using platform::Values;

// The entries of a list: 'a','b''c' or a,b.
Values names(Text list) {
    // The list starts with one entry, so an empty text gives one empty value rather than none. The
    // scan over 'a','b''c' yields a and b'c.
    std::vector<std::string> entries(1);
    char quote = 0;  // that the entry stands in
    for (std::size_t i = 0; i < list.size(); ++i) {
        const char sign = list[i];
        // A doubled quote inside quotes stands for one quote sign. This must be tested before the
        // closing quote, or b''c would end at b. The increment steps over the second sign.
        if (sign == quote && list.substr(i + 1).starts_with(quote))
            entries.back() += list[++i];
        else if (sign == quote)
            quote = 0;
        else if (quote == 0 && (sign == '\'' || sign == '"'))
            quote = sign;
        else if (quote == 0 && sign == ',')
            entries.emplace_back();
        else
            entries.back() += sign;
    }
    // Spaces around an entry go, also those that stood inside its quotes.
    Values values;
    for (const std::string& entry : entries) values.push_back(platform::trimmed(entry));
    return values;
}

// Splits at each comma without regard to quotes, and keeps the number that each entry starts with.
Values numbers(Text list) {
    Values values;
    for (const std::string& entry : platform::split(list, ","))
        values.push_back(platform::leadingNumber(entry));
    return values;
}

// Each "?" takes the values of the next parameter.
Sql filled(std::string text, const std::vector<Values>& parameters) {
    // The values are bound from left to right, so the parameters must stand in the order of the
    // question marks in the text. One parameter may hold several values, which is how IN (?) gets
    // a whole list.
    Sql sql{std::move(text)};
    for (const Values& values : parameters) sql = cJetODBC::QueryParm(std::move(sql), values);
    return sql;
}

// The first column holds the number of the design method and the second its name. Both are filled
// in the same pass, so that a row index means the same code in each. Codes with a year of 0 are
// left out.
Grid codesOnOffer() {
    Grid grid(2);
    for (const BuildingCode& code : buildingCodes) {
        if (code.Year == 0) continue;
        grid[0].push_back(std::to_string(code.DesignMethod));
        grid[1].push_back(code.Name);
    }
    return grid;
}

// Without an item, joists and trusses list the depths of their whole series.
bool listsWholeSeries(const ListFilter& filter) {
    return filter.Item.empty() && (filter.Category == openWebSeries || filter.Category == joistSeries ||
                                   filter.Category == residentialSeries);
}

// A roof may also be designed for wind alone.
Values usesLike(const std::string& use) {
    // Snow Roof matches by either word and becomes all three uses, while Floor stays the only
    // value.
    const bool isRoof = use.find("Roof") != Text::npos || use.find("Snow") != Text::npos;
    return isRoof ? Values{"Roof", "Snow Roof", "Wind"} : Values{use};
}

// Builds the query of one list. Depending on the list, Category and Item are read either as a
// single name or as a list of names to be split, so a caller has to fill the filter to suit the
// list it asks for.
Sql listQuery(SystemList list, const ListFilter& filter) {
    // The product table and the class table name the same two families differently: NBC and ICBO
    // here, NBC LSD and IBC ASD for the application classes.
    const bool canadian = isLimitStates(filter.BuildingCode);
    const Values family{canadian ? "NBC" : "ICBO"}, memberType{filter.Beam ? "Beam" : "Joist"};
    const Values category{filter.Category}, item{filter.Item};
    switch (list) {
        case SystemList::seriesProductGrade:
            // A row reads Series|Product|Grade. A missing grade is turned into an empty text,
            // because joining NULL would make the whole row NULL. Grouping also by the pick orders
            // removes duplicates and still allows sorting by them.
            return filled(R"(
                SELECT Series || '|' || Product || '|' || ifnull(Grade, '') FROM ProductList
                WHERE BuildingCode = ? AND NOT Inactive AND Series IN (?) AND Profile = 'Parallel'
                    AND MemType = ?
                GROUP BY Series, Product, Grade, PickOrderA, PickOrderB ORDER BY PickOrderA, PickOrderB)",
                          {family, names(filter.Category), memberType});
        case SystemList::series:
            return filled(R"(
                SELECT Series FROM ProductList
                WHERE BuildingCode = ? AND NOT Inactive AND Series IN (?) AND Profile = 'Parallel'
                    AND MemType = ?
                GROUP BY Series, PickOrderA ORDER BY PickOrderA)",
                          {family, names(filter.Category), memberType});
        // Here the category is one series and the item a list of product names; the queries for
        // grades, widths and depths below take a single item.
        case SystemList::products:
            return filled(R"(
                SELECT Product FROM ProductList
                WHERE BuildingCode = ? AND NOT Inactive AND Product <> '' AND Series = ?
                    AND Profile = 'Parallel' AND Product IN (?)
                GROUP BY Product, PickOrderB ORDER BY PickOrderB)",
                          {family, category, names(filter.Item)});
        case SystemList::grades:
            return filled(R"(
                SELECT DISTINCT Grade FROM ProductList
                WHERE NOT Inactive AND Grade <> '' AND Series = ? AND Product = ? ORDER BY Grade)",
                          {category, item});
        case SystemList::widths:
            return filled(R"(
                SELECT DISTINCT Width FROM ProductList
                WHERE NOT Inactive AND Series = ? AND Product = ? AND Width IN (?) ORDER BY Width)",
                          {category, item, numbers(filter.Widths)});
        // The first column is the depth as an identifier, times 1000 when scaled: 11.875 becomes
        // 11875. A true second condition lets every product of the series through, and a width of
        // 0 matches any row, since 0 is itself in the list (0, Width). The six parameters follow
        // the question marks one by one.
        case SystemList::depths:
            return filled(R"(
                SELECT DISTINCT Depth * ?, Depth FROM ProductList
                WHERE NOT Inactive AND Series = ? AND (? OR Product = ?) AND ? IN (0, Width) AND Depth IN (?)
                ORDER BY Depth)",
                          {{filter.ScaledID ? 1000 : 1},
                           category,
                           {listsWholeSeries(filter)},
                           item,
                           {platform::widened(filter.Width)},
                           numbers(filter.Depths)});
        case SystemList::applicationClasses:
            return filled(R"(
                SELECT AppClassID, Description FROM AppClasslist
                WHERE NOT Inactive AND [Use] IN (?) AND BuildingCode = ? ORDER BY rowid)",
                          {usesLike(filter.Use), {canadian ? "NBC LSD" : "IBC ASD"}});
        // For a flat piece width and height change places: 1.5 wide and 5.5 high is listed as W
        // 5.5 and H 1.5. The sort uses the exchanged sizes, so flat pieces are ordered among the
        // others by what the user sees.
        case SystemList::headerSizes:  // plates and nailers lie flat
            return filled(R"(
                WITH Sizes AS (
                    SELECT *, HeaderSizeDesc LIKE '%(Nailer)%' OR HeaderSizeDesc LIKE '%Plate%' AS Flat
                    FROM HeaderSizes)
                SELECT HeaderSizeID, HeaderSizeDesc,
                    iif(Flat, Height, Width) AS W, iif(Flat, Width, Height) AS H
                FROM Sizes JOIN HeaderSizeGroups ON SizeID = HeaderSizeID
                    JOIN HeaderTypeSizeGroup ON SizeGroupID = SizeGroup
                WHERE NOT NotUsed AND HeaderTypeID = ? ORDER BY W, H, Plies, HeaderSizeDesc)",
                          {{filter.HeaderType}});
        // A load of 0 is not listed. Equal loads of several classes appear once, in rising order.
        case SystemList::safeLoads:
            return {
                "SELECT DISTINCT SafeLoad FROM AppClasslist WHERE NOT Inactive AND SafeLoad <> 0 ORDER BY 1"};
        // These come from a table in the program and not from the database; PickList() answers
        // them before it asks for a query.
        case SystemList::buildingCodes:
            break;
    }
    return {};
}

}  // namespace

Grid clsSystem::PickList(SystemList list, const ListFilter& filter) const {
    if (list == SystemList::buildingCodes) return codesOnOffer();
    platform::Rows rows = database.read(listQuery(list, filter));
    // A query without rows gives a grid without columns, so a caller must check for that before it
    // takes the first column.
    return rows.any() ? rows.rest() : Grid{};
}

platform::Rows clsSystem::CustomTable(Text categories, Text items, Text depthLimit, Text widthLimit) const {
    // WHERE TRUE lets each further condition start with AND, whether or not another precedes it.
    // Inactive rows are included, with their state as a column.
    std::string query = R"(
        SELECT ProductID, FALSE AS CellChanged, Series AS [Type:], Product AS [Series:], Inactive
        FROM ProductList WHERE TRUE)";
    std::vector<Values> parameters;
    // Adds a condition and its values together, which keeps the question marks and the parameters
    // in step. An empty filter adds neither and so restricts nothing. The last argument chooses
    // whether the text is read as names or as numbers.
    const auto require = [&](Text filter, Text condition, Values (*values)(Text)) {
        if (filter.empty()) return;
        query.append(" AND ").append(condition);
        parameters.push_back(values(filter));
    };
    require(depthLimit, "Depth <= ?", numbers);
    require(widthLimit, "Width <= ?", numbers);
    require(categories, "Series IN (?)", names);
    // Rows with an empty product name pass whatever items are asked for; the series filter still
    // applies to them.
    require(items, "Product IN ('', ?)", names);
    return database.read(filled(query + " ORDER BY Series, Product, Width", parameters));
}

void clsSystem::ClearTable() {
    // Everything here that changes the product list raises this count, as does a new data source.
    // It is raised before the statement runs, so it has moved on even if the statement fails.
    ++listVersion;
    database.run({"UPDATE ProductList SET Inactive = FALSE"});
}

// Only one criterion is used: the product if given, else the series, else the number. A product
// name therefore reaches its rows in every series, even when a series is passed along with it.
void clsSystem::Update(bool inactive, Text product, Text series, std::int32_t productID) {
    ++listVersion;
    // A column name cannot be bound as a parameter, so it is joined to the text. It is one of the
    // three literals below, while the values are bound.
    const auto update = [&](Text column, const Value& value) {
        database.run(filled("UPDATE ProductList SET Inactive = ? WHERE " + std::string(column) + " = ?",
                            {{inactive}, {value}}));
    };
    if (!product.empty()) return update("Product", std::string(product));
    if (!series.empty()) return update("Series", std::string(series));
    update("ProductID", productID);
}

// Empties the list and hands back the table for the caller to fill. Until at least one row is in
// it, IsValidProductList() answers false.
platform::Rows clsSystem::RegenerateProductList() {
    ++listVersion;
    database.run({"DELETE FROM ProductList"});
    return database.table("ProductList");
}

bool clsSystem::IsValidProductList(platform::Date propertyData) const {
    try {
        // The second status value holds the day count of the property data that the list was made
        // from, as text: day 45672 is compared as "45672". A matching day is not enough, since the
        // list may have been emptied, so one row must exist too.
        return GetStatus(1)[1] == std::to_string(platform::toInt32(propertyData.days)) &&
               database.read({"SELECT 1 FROM ProductList LIMIT 1"}).any();
    } catch (const platform::Error&) {
        return false;  // so that it is made anew
    }
}

}  // namespace selvara
