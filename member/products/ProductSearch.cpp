// The search for the first product of a selection, and for the next one that is larger.
#include "clsProperties.h"

namespace selvara {
namespace {

using Link = std::int32_t PhysicalProductRecord::*;

// Follows the links from a product to the first one whose names are wanted, else to the last one.
template <class Wanted>
std::int32_t firstLinked(const PropertyTables& data, const ProductRecord& from, Link next, Wanted wanted) {
    // Starts with the record of from itself, and a link of 0 ends the chain. The result is the
    // first product of the record reached, even if its names are not the wanted ones, so a caller
    // who needs a match has to compare them.
    std::int32_t at = from.PhysicalIndex;
    while (!wanted(data.Names[at]) && data.Physical[at].*next > 0) at = data.Physical[at].*next;
    return data.Physical[at].FirstProductIndex;
}

// A record can give a width that is not above its largest one.
bool canGiveWidth(const ProductRecord& product, float width) {
    // A record of a single width has no MaxWidth, and its Width is then the largest.
    return width <= (product.MaxWidth > 0 ? product.MaxWidth : product.Width);
}

}  // namespace

// Narrows the choice from series to product to grade, each walk starting where the one before
// ended. An unknown name leaves the place at the end of its chain.
ProductPlace clsProperties::FindFirstSeries(platform::Text series, platform::Text product,
                                            platform::Text grade, float width, float depth) {
    ProductPlace place{1, width, depth};
    if (series.empty()) return place;
    const auto goTo = [&](NameColumn column, platform::Text wanted, Link next) {
        place.ProductIndex = firstLinked(data, record(place.ProductIndex), next,
                                         [&](const ProductNames& names) { return names[column] == wanted; });
    };
    // While a product or grade is still to be chosen, the first one stands for all, whatever its size.
    const auto isOpen = [&](NameColumn column, platform::Text wanted) {
        // A record without a name in this column leaves nothing to choose, so the search goes on
        // to the size. Vek-I 240 without a grade therefore gets its depth of 9.5, while Vek-I
        // without a product keeps the sizes asked for.
        return wanted.empty() && !name(place.ProductIndex, column).empty();
    };

    goTo(nameSeries, series, &PhysicalProductRecord::NextSeries);
    if (isOpen(nameProduct, product)) return place;
    if (!product.empty()) goTo(nameProduct, product, &PhysicalProductRecord::NextProduct);
    if (isOpen(nameGrade, grade)) return place;
    if (!grade.empty()) goTo(nameGrade, grade, &PhysicalProductRecord::NextGrade);
    return fitSize(place, Run::series);
}

ProductPlace clsProperties::FindFirstCategory(platform::Text category, platform::Text item, float width,
                                              float depth) {
    ProductPlace place{1, width, depth};
    if (category.empty()) return place;
    place.ProductIndex =
        firstLinked(data, record(1), &PhysicalProductRecord::NextCategory,
                    [&](const ProductNames& names) { return names[nameCategory] == category; });
    if (!item.empty()) {
        // Asked once, before the walk. If the item is not available, no name matches and the walk
        // runs to the last linked item.
        const bool offered = IsItemAvailable(place.ProductIndex, item);
        place.ProductIndex =
            firstLinked(data, record(place.ProductIndex), &PhysicalProductRecord::NextItemLink,
                        [&](const ProductNames& names) { return offered && names[nameItem] == item; });
    }
    // Remembers where the width was first met. The search for a depth may run on into another item
    // or category, and this is the record to return to.
    const std::int32_t ofWidth = skipToWidth(place.ProductIndex, width, Run::category);
    place = fitSize(place, Run::category);
    const bool tooDeep = item.empty() ? Category(place.ProductIndex) != Category(ofWidth)
                                      : !sameItem(place.ProductIndex, ofWidth);
    if (tooDeep) place = {recordOfDepth(ofWidth, depth), width == 0 ? FitWidth(ofWidth, 0) : width, depth};
    // If nothing else fits, place stays as it is, so the size returned may be one that is not
    // offered.
    if (!IsOffered(place)) FindNextCategory(place, category, item, width, depth);
    return place;
}

// Tries a larger depth first, then a larger width at the same depth, and last the next record with
// the same names and sizes. If a place comes back equal to from, nothing follows.
ProductPlace clsProperties::FindNextSeries(ProductPlace from, platform::Text series, platform::Text product,
                                           platform::Text grade) {
    ProductPlace place = from;
    // The new depth is written to place.Depth, and the comparison with from.Depth tells whether
    // there was one.
    place.ProductIndex = NextAvailableDepth(from.ProductIndex, from.Width, place.Depth);
    if (place.Depth == from.Depth) place.Width = FitWidth(place.ProductIndex, from.Width, true);
    if (place.Depth != from.Depth || place.Width != from.Width || series.empty()) return place;

    const std::int32_t next = place.ProductIndex + 1;
    // The bound is tested first, since the names of a record past the end must not be read. An
    // empty product or grade, or a size of 0, sets no condition.
    const bool fits = next <= data.productCount() && Series(next) == series &&
                      (product.empty() || Product(next) == product) &&
                      (grade.empty() || Grade(next) == grade) &&
                      (from.Width == 0 || FitWidth(next, from.Width) == from.Width) &&
                      (from.Depth == 0 || FitDepth(next, from.Depth) == from.Depth);
    if (fits) place.ProductIndex = next;
    return place;
}

// Changes place only on success; on false it still holds the last size found. An empty category
// means the one that place is in.
bool clsProperties::FindNextCategory(ProductPlace& place, platform::Text category, platform::Text item,
                                     float fixedWidth, float fixedDepth) {
    const platform::Text wanted = category.empty() ? platform::Text(Category(place.ProductIndex)) : category;
    const auto fits = [](float size, float fixed) { return fixed == 0 || size == fixed; };
    // Steps through a copy and passes over sizes that do not fit. With a depth of 14 fixed, the
    // search goes from 210 14 past 210 16 and the smaller sizes of 240 to 240 14.
    for (ProductPlace next = place; toNextSize(next);) {
        if (Category(next.ProductIndex) != wanted || (!item.empty() && Item(next.ProductIndex) != item))
            break;
        if (fits(next.Width, fixedWidth) && fits(next.Depth, fixedDepth) && IsOffered(next)) {
            place = next;
            return true;
        }
    }
    return false;
}

// Product indexes start at 1, so 0 can say that no item is linked.
std::int32_t clsProperties::linkedProduct(std::int32_t productIndex) const {
    const std::int32_t linked = physical(productIndex).NextItemLink;
    return linked > 0 ? data.Physical[linked].FirstProductIndex : 0;
}

// With an empty item, takes the next available one of the same category and writes its name to
// item. The same index coming back means that there is none.
std::int32_t clsProperties::NextItem(std::int32_t productIndex, std::string& item) {
    for (std::int32_t at = linkedProduct(productIndex); at > 0; at = linkedProduct(at)) {
        if (Category(at) != Category(productIndex)) break;
        const std::string wanted = item.empty() || item == Item(at) ? Item(at) : "";
        if (IsItemAvailable(at, wanted)) {
            item = wanted;
            return at;
        }
    }
    return productIndex;
}

ProductPlace clsProperties::FindNextItem(ProductPlace from, float fixedDepth) {
    from.ProductIndex = linkedProduct(from.ProductIndex);
    // An index of 0 tells the caller that no item follows; the sizes are left as they were.
    if (from.ProductIndex == 0) return from;
    float depth = 0;
    // Only the record found is used. The depth written here is dropped, and fitSize() goes on with
    // the depth in from.
    if (fixedDepth == 0) from.ProductIndex = NextAvailableDepth(from.ProductIndex, from.Width, depth);
    return fitSize(from, Run::category);
}

// The next record; in a category the search goes on with the linked item when the next record is of another.
std::int32_t clsProperties::following(std::int32_t productIndex, Run run) const {
    // The caller has to keep productIndex below productCount(), as both skip loops do, because the
    // names of the next record are read here.
    const std::int32_t next = productIndex + 1;
    return run == Run::series || Category(next) == Category(productIndex) ? next
                                                                          : linkedProduct(productIndex);
}

// A run is left only when all of its names have changed. Another item of the same category still
// belongs to it, which is why FindFirstCategory() compares the items itself.
bool clsProperties::hasLeft(std::int32_t productIndex, std::int32_t start, Run run) const {
    const auto differs = [&](NameColumn column) { return name(productIndex, column) != name(start, column); };
    return run == Run::series ? differs(nameSeries) && differs(nameProduct) && differs(nameGrade)
                              : differs(nameCategory) && differs(nameItem);
}

std::int32_t clsProperties::skipToWidth(std::int32_t productIndex, float width, Run run) const {
    std::int32_t at = productIndex;
    // With no width asked for, or at a record without widths such as a joist's, there is nothing
    // to skip.
    if (width <= 0 || record(at).Width == 0) return at;
    while (at < data.productCount() && !canGiveWidth(data.Products[at], width)) {
        const std::int32_t next = following(at, run);
        // Stays at the last record of the run, or of the data, even if that cannot give the width.
        if (next == 0 || hasLeft(next, productIndex, run)) break;
        at = next;
    }
    return at;
}

std::int32_t clsProperties::skipToDepth(std::int32_t productIndex, float width, float depth, Run run) {
    std::int32_t at = productIndex;
    if (depth <= 0) return at;
    // The width fitted at the start is kept as the measure: the search may go beyond the run as
    // long as the next record gives this same width.
    const float fitted = FitWidth(at, width);
    while (at < data.productCount() && depth > FitDepth(at, depth)) {
        const std::int32_t next = following(at, run);
        if (next == 0 || (hasLeft(next, productIndex, run) && FitWidth(next, fitted) != fitted)) break;
        at = next;
    }
    return at;
}

ProductPlace clsProperties::fitSize(ProductPlace place, Run run) {
    // The names refer to the members of place, so what is assigned to them is returned.
    auto& [at, width, depth] = place;
    // The width comes first, because skipToDepth() takes its measure from the record it starts at.
    // From 240's first record, 5, a depth of 14 leads to record 7.
    at = skipToDepth(skipToWidth(at, width, run), width, depth, run);
    // A size of 0 is filled in from the record found. A size that was asked for is returned as
    // given, even if the record has no such size.
    if (width == 0) width = FitWidth(at, 0);
    if (depth == 0) depth = FitDepth(at, 0);
    return place;
}

}  // namespace selvara
