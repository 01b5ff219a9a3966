// The products on offer, and the lists that a designer picks from.
#include "Error.h"
#include "Numbers.h"
#include "Texts.h"
#include "clsSystem.h"

namespace selvara {
namespace {

using platform::Grid;
using platform::Sql;
using platform::Text;
using platform::Value;
using platform::Values;

// The entries of a list: 'a','b''c' or a,b.
Values names(Text list) {
    std::vector<std::string> entries(1);
    char quote = 0;  // that the entry stands in
    for (std::size_t i = 0; i < list.size(); ++i) {
        const char sign = list[i];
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
    Values values;
    for (const std::string& entry : entries) values.push_back(platform::trimmed(entry));
    return values;
}

Values numbers(Text list) {
    Values values;
    for (const std::string& entry : platform::split(list, ","))
        values.push_back(platform::leadingNumber(entry));
    return values;
}

// Each "?" takes the next parameter. A list goes in as "?, ?" with all its values.
Sql filled(Text text, const std::vector<Values>& parameters) {
    Sql sql;
    auto parameter = parameters.begin();
    for (const char sign : text) {
        sql.text += sign;
        if (sign != '?') continue;
        for (std::size_t i = 1; i < parameter->size(); ++i) sql.text += ", ?";
        sql.bound.insert(sql.bound.end(), parameter->begin(), parameter->end());
        ++parameter;
    }
    return sql;
}

const char* familyOf(std::int32_t designMethod) {
    return isLimitStates(designMethod) ? "NBC" : "ICBO";
}

Sql seriesQuery(const ListFilter& filter, Text columns, Text groups) {
    return filled(
        "SELECT " + std::string(columns) +
            " FROM ProductList WHERE BuildingCode = ? AND NOT Inactive AND Series IN (?)"
            " AND Profile = 'Parallel' AND MemType = ? GROUP BY " +
            std::string(groups),
        {{familyOf(filter.BuildingCode)}, names(filter.Category), {filter.Beam ? "Beam" : "Joist"}});
}

Sql productQuery(const ListFilter& filter) {
    return filled(
        "SELECT Product FROM ProductList WHERE BuildingCode = ? AND NOT Inactive AND Product <> '' AND "
        "Series = ?"
        " AND Profile = 'Parallel' AND Product IN (?) GROUP BY Product, PickOrderB ORDER BY PickOrderB",
        {{familyOf(filter.BuildingCode)}, {filter.Category}, names(filter.Item)});
}

Sql gradeQuery(const ListFilter& filter) {
    return {
        "SELECT DISTINCT Grade FROM ProductList WHERE NOT Inactive AND Grade <> '' AND Series = ? AND "
        "Product = ?"
        " ORDER BY Grade",
        {filter.Category, filter.Item}
    };
}

Sql widthQuery(const ListFilter& filter) {
    return filled(
        "SELECT DISTINCT Width FROM ProductList WHERE NOT Inactive AND Series = ? AND Product = ? AND Width "
        "IN (?)"
        " ORDER BY Width",
        {{filter.Category}, {filter.Item}, numbers(filter.Widths)});
}

// Without an item, joists and trusses list the depths of the whole series.
Sql depthQuery(const ListFilter& filter) {
    const bool anyItem = filter.Item.empty() && (filter.Category == "Vek-QW" || filter.Category == "Vek-I" ||
                                                 filter.Category == "Vek-IR");
    return filled(
        "SELECT DISTINCT Depth * ?, Depth FROM ProductList WHERE NOT Inactive AND Series = ? AND (? OR "
        "Product = ?)"
        " AND (? OR Width = ?) AND Depth IN (?) ORDER BY Depth",
        {{filter.ScaledID ? 1000 : 1},
         {filter.Category},
         {anyItem},
         {filter.Item},
         {filter.Width == 0},
         {platform::widened(filter.Width)},
         numbers(filter.Depths)});
}

// A roof may also be designed for wind alone.
Sql classQuery(const ListFilter& filter) {
    const bool roof = filter.Use.find("Roof") != Text::npos || filter.Use.find("Snow") != Text::npos;
    return filled(
        "SELECT AppClassID, Description FROM AppClasslist WHERE NOT Inactive AND [Use] IN (?)"
        " AND BuildingCode = ? ORDER BY rowid",
        {
            roof ? Values{"Roof",     "Snow Roof", "Wind"}
              : Values{filter.Use   },
            {isLimitStates(filter.BuildingCode) ? "NBC LSD" : "IBC ASD"}
    });
}

// Plates and nailers lie flat.
Sql headerQuery(const ListFilter& filter) {
    return {
        "WITH Sizes AS (SELECT *, HeaderSizeDesc LIKE '%(Nailer)%' OR HeaderSizeDesc LIKE '%Plate%' AS Flat"
        " FROM HeaderSizes)"
        " SELECT HeaderSizeID, HeaderSizeDesc, iif(Flat, Height, Width) AS W, iif(Flat, Width, Height) AS H"
        " FROM Sizes JOIN HeaderSizeGroups ON SizeID = HeaderSizeID"
        " JOIN HeaderTypeSizeGroup ON SizeGroupID = SizeGroup"
        " WHERE NOT NotUsed AND HeaderTypeID = ? ORDER BY W, H, Plies, HeaderSizeDesc",
        {filter.HeaderType}};
}

Grid buildingCodes() {
    constexpr std::pair<std::int32_t, const char*> codes[] = {
        {IBC2024, "2024 IBC ASD (US)"    },
        {IBC2021, "2021 IBC ASD (US)"    },
        {IBC2018, "2018 IBC ASD (US)"    },
        {IBC2015, "2015 IBC ASD (US)"    },
        {IBC2012, "2012 IBC ASD (US)"    },
        {IBC2009, "2009 IBC ASD (US)"    },
        {NBC2015, "2015 NBC LSD (Canada)"},
        {NBC2010, "2010 NBC LSD (Canada)"},
    };
    Grid grid(2);
    for (const auto& [code, name] : codes) {
        grid[0].push_back(std::to_string(code));
        grid[1].push_back(name);
    }
    return grid;
}

Sql listQuery(SystemList list, const ListFilter& filter) {
    switch (list) {
        case SystemList::seriesProductGrade:
            return seriesQuery(
                filter, "Series || '|' || Product || '|' || ifnull(Grade, '')",
                "Series, Product, Grade, PickOrderA, PickOrderB ORDER BY PickOrderA, PickOrderB");
        case SystemList::series:
            return seriesQuery(filter, "Series", "Series, PickOrderA ORDER BY PickOrderA");
        case SystemList::products:
            return productQuery(filter);
        case SystemList::grades:
            return gradeQuery(filter);
        case SystemList::widths:
            return widthQuery(filter);
        case SystemList::depths:
            return depthQuery(filter);
        case SystemList::applicationClasses:
            return classQuery(filter);
        case SystemList::headerSizes:
            return headerQuery(filter);
        case SystemList::safeLoads:
            return {
                "SELECT DISTINCT SafeLoad FROM AppClasslist WHERE NOT Inactive AND SafeLoad <> 0 ORDER BY "
                "SafeLoad"};
        case SystemList::buildingCodes:
            break;
    }
    return {};
}

}  // namespace

Grid clsSystem::PickList(SystemList list, const ListFilter& filter) const {
    if (list == SystemList::buildingCodes) return buildingCodes();
    platform::Rows rows = database.read(listQuery(list, filter));
    return rows.any() ? rows.rest() : Grid{};
}

platform::Rows clsSystem::CustomTable(Text categories, Text items, Text depthLimit, Text widthLimit) const {
    std::string conditions;
    std::vector<Values> parameters;
    const auto add = [&](bool wanted, Text condition, const Values& values) {
        if (!wanted) return;
        conditions += conditions.empty() ? " WHERE " : " AND ";
        conditions += condition;
        parameters.push_back(values);
    };
    add(!depthLimit.empty(), "Depth <= ?", {platform::leadingNumber(depthLimit)});
    add(!widthLimit.empty(), "Width <= ?", {platform::leadingNumber(widthLimit)});
    add(!categories.empty(), "Series IN (?)", names(categories));
    add(!items.empty(), "Product IN ('', ?)", names(items));
    return database.read(
        filled("SELECT ProductID, FALSE AS CellChanged, Series AS [Type:], Product AS [Series:], Inactive"
               " FROM ProductList" +
                   conditions + " ORDER BY Series, Product, Width",
               parameters));
}

void clsSystem::ClearTable() {
    database.run({"UPDATE ProductList SET Inactive = 0"});
}

void clsSystem::Update(bool inactive, Text product, Text series, std::int32_t productID) {
    if (!product.empty())
        database.run({
            "UPDATE ProductList SET Inactive = ? WHERE Product = ?", {inactive, std::string(product)}
        });
    else if (!series.empty())
        database.run({
            "UPDATE ProductList SET Inactive = ? WHERE Series = ?", {inactive, std::string(series)}
        });
    else
        database.run({
            "UPDATE ProductList SET Inactive = ? WHERE ProductID = ?", {inactive, productID}
        });
}

platform::Rows clsSystem::RegenerateProductList() {
    database.run({"DELETE FROM ProductList"});
    return database.table("ProductList");
}

bool clsSystem::IsValidProductList(platform::Date propertyData) const {
    try {
        const std::int32_t madeFrom = platform::toInt32(platform::leadingNumber(GetStatus(1)[1]));
        return madeFrom != 0 && madeFrom == platform::toInt32(propertyData.days) &&
               database.read({"SELECT 1 FROM ProductList LIMIT 1"}).any();
    } catch (const platform::Error&) {
        return false;  // so that it is made anew
    }
}

}  // namespace selvara
