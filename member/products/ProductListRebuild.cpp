// The list of products that designers pick from: a row for every size that the product data knows.
#include <algorithm>
#include <cmath>

#include "PropertyLists.h"
#include "clsProperties.h"
#include "clsSystem.h"
#include "platform/Numbers.h"
#include "platform/Texts.h"

namespace selvara {
namespace {

using platform::Text;
using platform::Value;
using platform::widened;

constexpr double woodDensity = 35;  // lb/ft3

// Names that a list lacks come after all others.
std::int32_t placeIn(Text list, Text name) {
    // A missing name gets the number of names as its place, so missing names share one place. In
    // "SS..|ZQ..|Vek-I", ZQ.. is at 1 and an unknown name at 3.
    const std::vector<std::string> names = platform::split(list, "|");
    return static_cast<std::int32_t>(std::ranges::find(names, name) - names.begin());
}

// The sizes from the first one on, by steps up to the last one. Without a step there is one.
std::vector<float> sizes(float first, float last, float step) {
    // From 1.75 to 5.25 by 1.75 this gives 1.75, 3.5 and 5.25. The first size is taken even if
    // last is 0, as in a record without a largest size. A first size of 0 gives an empty list, and
    // so no rows.
    std::vector<float> all;
    for (float size = first; size > 0 && (size == first || size <= last); size += step) {
        all.push_back(size);
        // Without this, a step of 0 would repeat the first size forever.
        if (step <= 0) break;
    }
    return all;
}

// Refers to the records in the property tables instead of copying them, so the tables must stay
// unchanged while the sizes are in use.
struct ListedSize {
    const PhysicalProductRecord& physical;
    const ProductNames& names;
    const ProductRecord& product;
    bool isBeam;
    std::int32_t seriesOrder, productOrder;
    float width, depth, depthStep;
};

std::vector<ListedSize> listedSizes(const PropertyTables& data, const TranslationTables& lists) {
    const std::string series = ExpandCodeList(lists.SeriesCodeTable, lists.SeriesLine);
    std::vector<ListedSize> all;
    // Records are counted from 1, so physicalCount() is itself the last index.
    for (std::int32_t index = 1; index <= data.physicalCount(); ++index) {
        const PhysicalProductRecord& physical = data.Physical[index];
        const ProductNames& names = data.Names[index];
        const std::string& category = names[nameCategory];
        const bool beam = isBeam(lists, category);
        const std::int32_t seriesOrder = placeIn(series, category),
                           productOrder = placeIn(productList(lists, category), names[nameItem]);
        // The products of one physical record lie next to each other. The loop ends at the first
        // product of another record, so a product out of its place would be passed over.
        for (std::int32_t i = physical.FirstProductIndex;
             i <= data.productCount() && data.Products[i].PhysicalIndex == index; ++i) {
            const ProductRecord& product = data.Products[i];
            // A record without a width of its own is listed by its flange width, and one without a
            // depth step by its flange thickness. Such a step adds no depths while MaxDepth is 0,
            // but a beam's cost uses it.
            const float firstWidth = product.Width > 0 ? product.Width : physical.FlangeWidth;
            const float depthStep = product.DepthStep > 0 ? product.DepthStep : physical.FlangeThickness;
            for (const float width : sizes(firstWidth, product.MaxWidth, product.WidthStep))
                for (const float depth : sizes(product.Depth, product.MaxDepth, depthStep))
                    all.push_back(
                        {physical, names, product, beam, seriesOrder, productOrder, width, depth, depthStep});
        }
    }
    return all;
}

void addRow(platform::Rows& list, const ListedSize& size, float baseUnit) {
    // The names are bound by position. Width, depth and depthStep are all floats, so a new order
    // in ListedSize would swap them here without an error.
    const auto& [physical, names, product, isBeam, seriesOrder, productOrder, width, depth, depthStep] = size;
    const float area = width * depth;
    // For a beam the value grows with depth and step: 7 at a depth of 9.25 and a step of 1 gives
    // 64.75. The division is possible because sizes() gives no width of 0.
    const float cost = isBeam ? product.CostValue / width * depth * width * depthStep : product.CostValue;
    // Dividing by the square of the base unit turns the area into square feet when there are 12
    // units to a foot: 35 * 1.75 * 9.25 / 144 is about 3.93 lb for each foot of length.
    const double weight = woodDensity * area / (baseUnit * baseUnit);
    const std::pair<Text, Value> values[] = {
        {"BuildingCode", physical.CodeFamily},
        {"Series", names[nameCategory]},
        {"Product", names[nameItem]},
        {"Profile", physical.Tapered != 0 ? "Tapered" : "Parallel"},
        {"Width", widened(width)},
        {"FW", widened(width)},
        {"Depth", widened(depth)},
        {"Grade", names[nameGrade]},
        {"NetArea", widened(area)},
        {"MOE", widened(physical.MOE)},
        {"EI", widened(product.EI[0])},
        {"EIg", widened(product.EI[4])},
        {"K", widened(product.K)},
        {"VR", product.Shear},
        {"Fb", widened(physical.Fb)},
        {"Fc", widened(physical.Fc)},
        {"Ft", widened(physical.Ft)},
        {"Fcp", widened(physical.Fcp)},
        {"Fv", widened(physical.Fv)},
        {"Rext", product.ExtReaction[3]},
        {"Rint", product.IntReaction[3]},
        {"Shear", product.Shear},
        {"Moment", product.Moment},
        {"MemType", isBeam ? "Beam" : "Joist"},
        {"PickOrderA", seriesOrder},
        {"PickOrderB", productOrder},
        {"Weight", weight},
        {"WtFactor", widened(cost)},
    };
    list.add();
    for (const auto& [column, value] : values) list.set(column, value);
    list.update();
}

// Carries the user's refusal out of system.together(). It is no platform::Error, so a handler for
// those does not take it.
struct Cancelled {};

}  // namespace

// Gives false when the user stops at a row that failed; the list and its status are then as they
// were before. A row that the user agrees to leave out does not change the result.
bool clsProperties::UpdateProductTable() {
    const auto addOrAsk = [&](platform::Rows& list, const ListedSize& size) {
        try {
            addRow(list, size, User().BaseUnit());
        } catch (const platform::Error& error) {
            constexpr int style = platform::boxOKCancel | platform::boxCritical;
            if (services.host.ask(error.what(), style) != platform::answerOK) throw Cancelled();
            // Drops the row that failed, so that the next add() starts afresh. After a refusal
            // this is not reached, since the whole change is given up.
            list.cancel();
        }
    };
    bool isDone = true;
    try {
        // The new rows and the status belong to one change. The status comes last and holds the
        // version date as a whole number of days, by which IsValidProductList() knows the list.
        system.together([&] {
            platform::Rows list = system.RegenerateProductList();
            for (const ListedSize& size : listedSizes(data, lists)) addOrAsk(list, size);
            system.SaveStatus(1, {"", std::to_string(platform::toInt32(VersionDate().days))});
        });
    } catch (const Cancelled&) {
        isDone = false;
    }
    services.host.busy(false);
    return isDone;
}

}  // namespace selvara
