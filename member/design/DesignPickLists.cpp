// clsDesign: the lists that a designer chooses from, as far as they depend on the member.
#include <algorithm>
#include <cmath>

#include "ProfileRise.h"
#include "clsDesign.h"
#include "member/model/clsGeometry.h"
#include "platform/Numbers.h"
#include "platform/Texts.h"

namespace selvara {
namespace {

using platform::Grid;
using platform::Value;

// A grid is stored by columns, and this makes a single one, which serves both as id and as text.
Grid texts(std::vector<std::string> entries) {
    return {{entries.begin(), entries.end()}};
}

// The first row creates the two columns, ids before texts; later calls leave their number as it
// is. A list to which no row was added has no columns at all, which is what callers test with
// empty().
void addRow(Grid& list, Value id, std::string text) {
    list.resize(2);
    list[0].push_back(std::move(id));
    list[1].push_back(std::move(text));
}

// The id is the spacing in inches times the multiplier, while the text stays in plain inches for
// joists and in feet and inches for beams. Joists alone get a first row for all spacings, with the
// id 0.
Grid spacings(bool beam, float multiplier) {
    Grid list;
    if (!beam) addRow(list, "0", "(Select All)");
    const auto add = [&](float inches, std::string text) {
        addRow(list, platform::plain(inches * multiplier), std::move(text));
    };
    if (!beam)
        for (const float inches : joistSpacings) add(inches, platform::plain(inches));
    else
        for (const float inches : beamSpacings) {
            // The cast drops the fraction: 16 in are 1 full foot with 4 in left, which reads
            // 1'-4".
            const int feet = static_cast<int>(inches / 12);
            add(inches, platform::plain(feet) + "'-" + platform::plain(inches - 12 * feet) + "\"");
        }
    return list;
}

// Rises come first, and then the same downward. A level member has none.
Grid slopes(const SlopeRange& range) {
    constexpr float inchesPerFoot[] = {0.125f, 0.25f, 0.5f, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12};
    std::vector<std::string> entries;
    // Level is offered as a blank text at the top, and is left out where the range excludes 0.
    if (range.holds(0)) entries.push_back("");
    for (const int sign : {1, -1})
        for (const float rise : inchesPerFoot)
            if (range.holds(sign * rise)) entries.push_back(platform::plain(sign * rise));
    return texts(entries);
}

// With a choice of plies, a blank row with a null id comes first, so 3 gives the blank, 1, 2 and
// 3. Below 2 there is nothing to choose, and the number itself is the single row, even when it is
// 0.
Grid pliesUpTo(int most) {
    Grid list;
    if (most < 2) {
        addRow(list, most, platform::plain(most));
        return list;
    }
    addRow(list, platform::Null{}, "");  // open
    for (int plies = 1; plies <= most; ++plies) addRow(list, plies, platform::plain(plies));
    return list;
}

}  // namespace

// Some lists come from the system's tables under a filter and others are worked out here from the
// member and the user. A code without a case gives a grid without columns. Asking for the depths
// also changes the design, because depthsOnOffer() stores the limits it finds, so this method
// cannot be const.
Grid clsDesign::PickList(DesignListCode list, const DesignListFilter& filter) {
    const clsSystem& system = properties.System();
    switch (list) {
        case seriesProductGradeList:
            return seriesOnOffer(SystemList::seriesProductGrade, filter);
        case seriesList:
            return seriesOnOffer(SystemList::series, filter);
        case productList:
            return productsOnOffer(filter);
        case widthList:
            return widthsOnOffer(filter);
        case depthList:
            return depthsOnOffer();
        case gradeList:
            return system.PickList(SystemList::grades, listFilter());
        case plyList:
            return pliesUpTo(properties.MaximumMultiple(category));
        case spacingList:
            return spacings(IsBeam(), filter.Multiplier);
        case profileList:
            return texts({std::begin(profileNames), std::end(profileNames)});
        case memberUseList: {
            Grid uses;
            // Counts through the enumeration, so the uses must stay consecutive there and
            // snowRoofBeam must stay last. The id is the number of the use.
            for (int use = firstUse(); use <= snowRoofBeam; ++use) addRow(uses, use, TypeUseName(use));
            return uses;
        }
        case slopeList:
            return slopes(slopeRange(filter.Profile));
        case lateralSupportList: {
            Grid choices;
            addRow(choices, static_cast<int>(unbracedContinuous), "Continuous");
            addRow(choices, static_cast<int>(unbracedAtSupports), "At Supports");
            return choices;
        }
        case liveLoadRatioList:
        case totalLoadRatioList:
            return deflectionRatios(list);
        case loadDurationList: {
            std::vector<std::string> names = platform::split(properties.PickList(durationNames), "|");
            // A text without any separator splits into one entry, which is kept, so that empty
            // names give one blank row and not an empty list.
            if (names.size() > 1) names.erase(names.begin());  // the heading
            return texts(names);
        }
        case applicationClassList: {
            ListFilter asked = listFilter(filter);
            // All floor uses share one name in this query, while the others are asked for by their
            // own.
            asked.Use = IsFloor() ? "Floor" : TypeUseName(typeUse);
            return system.PickList(SystemList::applicationClasses, asked);
        }
        case headerSizeList: {
            // Starts from an empty filter and not from listFilter(), so that the code, category
            // and item of the member do not narrow the header sizes.
            ListFilter asked;
            asked.HeaderType = filter.HeaderType;
            return system.PickList(SystemList::headerSizes, asked);
        }
        case concentratedLoadList:
            return texts({"", "200", "300", "1000", "2000", "3000"});
        case buildingCodeList:
            return system.PickList(SystemList::buildingCodes);
    }
    return {};
}

// Holds the conditions that the lists have in common. Callers then overwrite or add the fields in
// which their list differs. A building code of 0 in the request means the one that the member is
// designed by.
ListFilter clsDesign::listFilter(const DesignListFilter& filter) const {
    ListFilter asked;
    asked.BuildingCode = filter.BuildingCode != 0 ? filter.BuildingCode : designMethod;
    asked.Beam = IsBeam() || firstUse() == floorBeam;
    asked.Category = category;
    asked.Item = item;
    return asked;
}

// Residential I-joists and open-web trusses are offered by themselves.
Grid clsDesign::seriesOnOffer(SystemList list, const DesignListFilter& filter) const {
    // The names are compared and joined with their quotes, because the query returns them quoted
    // and separated by commas.
    constexpr const char *openWeb = "'Vek-QW'", *residentialJoists = "'Vek-IR'";
    std::vector<std::string> names = platform::split(properties.QueryList(userSeries), ",");
    std::erase_if(names,
                  [&](const std::string& name) { return name == openWeb || name == residentialJoists; });
    ListFilter asked = listFilter(filter);
    // The request for open webs goes before the member's own ResidentialI, and what is left are
    // the user's series without these two.
    asked.Category = filter.OpenWeb ? openWeb : ResidentialI ? residentialJoists : platform::join(names, ",");
    return properties.System().PickList(list, asked);
}

Grid clsDesign::productsOnOffer(const DesignListFilter& filter) const {
    ListFilter asked = listFilter(filter);
    // Replaces the item that listFilter() took from the member. With it, the list would offer
    // little more than what is already chosen.
    asked.Item = properties.QueryList(categoryProducts, category);
    return properties.System().PickList(SystemList::products, asked);
}

Grid clsDesign::widthsOnOffer(const DesignListFilter& filter) const {
    ListFilter asked = listFilter(filter);
    asked.Widths = properties.QueryList(itemWidths, category, item);
    return properties.System().PickList(SystemList::widths, asked);
}

// Lists the depths for the present item and width, and keeps the smallest and largest as limits of
// the design. The limits are therefore as recent as the last request for this list.
Grid clsDesign::depthsOnOffer() {
    ListFilter asked = listFilter();
    asked.Width = width;
    asked.Depths = properties.QueryList(itemDepths, category, item);
    Grid list = properties.System().PickList(SystemList::depths, asked);

    constexpr auto noLimit = static_cast<float>(unlimited);
    // Starting from the wrong ends lets the first depth replace both values. Depths of 9.5, 11.875
    // and 14 leave 9.5 and 14.
    smallestDepth = noLimit;
    largestDepth = -noLimit;
    for (const Value& value : list.empty() ? platform::Values{} : list[1]) {
        const auto depth = platform::as<float>(value);
        // A depth of 0 is no size, and would otherwise become the lower limit.
        if (depth == 0) continue;
        smallestDepth = std::min(smallestDepth, depth);
        largestDepth = std::max(largestDepth, depth);
    }
    if (smallestDepth > largestDepth)
        std::swap(smallestDepth, largestDepth);  // there is no depth, and no limit
    return list;
}

// Those of IBC table 1604.3, whatever was asked for.
float clsDesign::leastRatio(DesignListCode list) const {
    if (list == liveLoadRatioList) return IsFloor() ? 360 : 240;
    return IsFloor() ? 240 : 180;
}

// Only engineers have an upper bound.
Grid clsDesign::deflectionRatios(DesignListCode list) const {
    float most = unlimited;
    // Either of the two permissions is enough.
    const bool engineering = services.user.Permissions() & (engineer | otherEngineer);
    if (engineering && list == liveLoadRatioList) most = IsFloor() ? 600 : 480;
    if (engineering && list == totalLoadRatioList) most = IsFloor() ? 480 : 360;

    Grid ratios;
    for (const std::string& text : platform::split(properties.PickList(deflectionLimits), "|")) {
        const auto ratio = static_cast<float>(platform::leadingNumber(text));
        // Both bounds are included. For the live load on a floor, an engineer gets 360 to 600 and
        // loses 720, which other users keep.
        if (ratio < leastRatio(list) || ratio > most) continue;
        addRow(ratios, static_cast<std::int32_t>(ratio), platform::trimmed(text));
    }
    return ratios;
}

// Commercial sales recommend stiffer floors.
float clsDesign::recommendedRatio() const {
    const float recommended = services.user.Permissions() & commercialSales ? 600 : 480;
    // Taking the first row as the smallest relies on the table of limits being in rising order. If
    // it began at 720, a recommendation of 480 would rise to 720, so that it is never below what
    // can be chosen. Without any ratio on offer the recommendation stands as it is.
    const Grid offered = deflectionRatios(liveLoadRatioList);  // from the smallest on
    return offered.empty() ? recommended : std::max(recommended, platform::as<float>(offered[0].front()));
}

}  // namespace selvara
