// Which sizes and items the product list offers, how a wanted size fits a record, and the next size.
#include <algorithm>

#include "clsProperties.h"
#include "clsSystem.h"
#include "member/services/DesignMethod.h"
#include "platform/Numbers.h"

namespace selvara {
namespace {

// The widths or depths of a record: one, or by steps up to a last one.
struct SizeRange {
    // first is 0 when the record has no such size of its own; a last of 0 or less means one fixed
    // size.
    float first, last, step;

    bool isSingle() const { return last <= 0; }

    // The nearest size that the range allows. With "raisedBy" it is a multiple of the step, and the size is
    // raised by so much of a step before it is rounded.
    float fit(float size, float raisedBy) const {
        if (isSingle() || size < first) return first;
        // With a step of 0.5 and 0.49 added, 14.2 inches are 28.4 steps, 28.89 raised and 29
        // rounded: 14.5 inches. The steps count from 0, not from first, so the line below must
        // still hold the result at last.
        if (raisedBy > 0 && step > 0) size = platform::roundEven(size / step + raisedBy) * step;
        return std::min(size, last);
    }

    // Moves on to the next size, 0 being before the first one. False when there is none.
    bool advance(float& size) const {
        // From 14 to 16 by 1, the calls give 14, 15 and 16 and then false. A single size is given
        // once, as its next one equals size. max() is there for such a size, whose last is not
        // above 0.
        const float next = size == 0 || isSingle() ? first : size + step;
        if (next == size || next > std::max(first, last)) return false;
        size = next;
        return true;
    }
};

SizeRange widthsOf(const ProductRecord& product) {
    return {product.Width, product.MaxWidth, product.WidthStep};
}

SizeRange depthsOf(const ProductRecord& product, const PropertyTables& data) {
    const float flange = data.Physical[product.PhysicalIndex].FlangeThickness;
    return {product.Depth, product.MaxDepth, product.DepthStep == 0 ? flange : product.DepthStep};
}

// Goes through a range, or from record to record, to the next size that is offered; 0 when there is none.
template <class RangeAt, class Belongs, class IsOffered>
std::int32_t nextOffered(std::int32_t at, float& size, bool itemIsOffered, RangeAt rangeAt, Belongs belongs,
                         IsOffered isOffered) {
    // From a record of one size the search moves to the next record that belongs; in a range it
    // adds the step. With 1.75, 3.5 and 5.25 in three records and 3.5 not offered, 1.75 leads to
    // 5.25, two records on. belongs() must check the end of the products itself, since rangeAt()
    // is called for the index it accepts.
    do {
        const SizeRange range = rangeAt(at);
        if (range.isSingle()) {
            if (!belongs(at + 1)) return 0;
            size = rangeAt(++at).first;
        } else {
            // Without the test for a step of 0, a size that is not offered would be tried again
            // without end.
            if (!itemIsOffered || range.step <= 0 || size + range.step > range.last) return 0;
            size += range.step;
        }
    } while (!isOffered(size));
    return at;
}

template <class Entry>
std::vector<Entry> firstColumn(const platform::Grid& rows, Entry (*convert)(const platform::Value&)) {
    std::vector<Entry> entries;
    if (!rows.empty()) std::ranges::transform(rows[0], std::back_inserter(entries), convert);
    return entries;
}

template <class Entry, class Sought>
bool contains(const std::vector<Entry>& entries, const Sought& sought) {
    return std::ranges::find(entries, sought) != entries.end();
}

}  // namespace

clsProperties::Offers& clsProperties::offersOf(std::int32_t productIndex) {
    // The answers are kept per physical product, so its sizes share them. They are dropped when
    // the system's list gets a new version or the tables have another length; setTables clears
    // them too, as new tables can have the same length.
    if (offers.size() != data.Physical.size() || offersVersion != system.productListVersion()) {
        offers.assign(data.Physical.size(), {});
        offersVersion = system.productListVersion();
    }
    return offers[record(productIndex).PhysicalIndex];
}

bool clsProperties::IsItemAvailable(std::int32_t productIndex, platform::Text item) {
    if (item.empty()) return true;
    auto& items = offersOf(productIndex).items;
    // An unset list has not been asked for yet. An empty one is an answer and is kept, so the
    // system is not asked again.
    if (!items) {
        ListFilter filter;
        filter.BuildingCode = codeFamily == 1 ? NBC2010 : IBC2009;
        filter.Category = Category(productIndex);
        filter.Item = QueryList(categoryProducts, filter.Category);
        items = firstColumn(system.PickList(SystemList::products, filter), platform::textOf);
    }
    return contains(*items, item);
}

bool clsProperties::IsWidthAvailable(std::int32_t productIndex, float width) {
    auto& widths = offersOf(productIndex).widths;
    if (!widths) {
        ListFilter filter;
        filter.Category = Category(productIndex);
        filter.Item = Item(productIndex);
        filter.Widths = QueryList(itemWidths, filter.Category, filter.Item);
        widths = firstColumn(system.PickList(SystemList::widths, filter), platform::as<float>);
    }
    return widths->empty() ? width == 0 : contains(*widths, width);
}

bool clsProperties::IsDepthAvailable(std::int32_t productIndex, float width, float depth) {
    return contains(offeredDepths(productIndex, width), depth);
}

// Lists are kept by width. Use the reference before the next call, which may add a list or drop
// those that are kept.
const std::vector<float>& clsProperties::offeredDepths(std::int32_t productIndex, float width) {
    auto& lists = offersOf(productIndex).depths;
    auto list = std::ranges::find(lists, width, &DepthsOfWidth::width);
    if (list == lists.end()) {
        ListFilter filter;
        filter.Category = Category(productIndex);
        filter.Item = Item(productIndex);
        filter.Width = width;
        filter.Depths = QueryList(itemDepths, filter.Category, filter.Item);
        filter.ScaledID = false;
        lists.push_back(
            {width, firstColumn(system.PickList(SystemList::depths, filter), platform::as<float>)});
        list = lists.end() - 1;
    }
    return list->depths;
}

float clsProperties::FitWidth(std::int32_t productIndex, float width, bool toStep) {
    const SizeRange range = widthsOf(record(productIndex));
    if (range.first == 0) return width;
    if (!range.isSingle()) return range.fit(width, toStep ? 0.5f : 0);
    // Takes the first record from this one on that is wide enough and offered, so the records of
    // an item need rising widths. For a wanted 3 inches, records of 1.75, 3.5 and 5.25 give 3.5,
    // or 5.25 when 3.5 is not offered; 6 inches give 0.
    for (std::int32_t i = productIndex; i <= data.productCount(); ++i) {
        const SizeRange next = widthsOf(data.Products[i]);
        if (next.isSingle() && next.first >= width && sameItem(i, productIndex) &&
            IsWidthAvailable(productIndex, next.first))
            return next.first;
    }
    return 0;
}

float clsProperties::FitDepth(std::int32_t productIndex, float depth, bool toStep) const {
    const SizeRange range = depthsOf(record(productIndex), data);
    // 0.49 rather than 0.5 lets a depth that is a multiple of the step stay: 14 inches by 0.5 are
    // 28 steps, 28.49 raised, and 28 again.
    return range.first == 0 ? depth : range.fit(depth, toStep ? 0.49f : 0);
}

bool clsProperties::sameItem(std::int32_t productIndex, std::int32_t other) const {
    return Category(productIndex) == Category(other) && Item(productIndex) == Item(other);
}

std::int32_t clsProperties::NextWidth(std::int32_t productIndex, float& width) {
    const std::int32_t next = nextOffered(
        productIndex, width, IsItemAvailable(productIndex, Item(productIndex)),
        [&](std::int32_t at) { return widthsOf(record(at)); },
        [&](std::int32_t at) { return at <= data.productCount() && sameItem(at, productIndex); },
        [&](float size) { return IsWidthAvailable(productIndex, size); });
    return next == 0 ? productIndex : next;
}

std::int32_t clsProperties::NextAvailableDepth(std::int32_t productIndex, float width, float& depth) {
    // The search works on a copy, so depth keeps its value when there is no next one.
    float size = depth;
    const std::int32_t next = nextOffered(
        productIndex, size, IsItemAvailable(productIndex, Item(productIndex)),
        [&](std::int32_t at) { return depthsOf(record(at), data); },
        [&](std::int32_t at) {
            return at <= data.productCount() && sameItem(at, productIndex) &&
                   data.Products[at].Width == width;
        },
        [&](float size) { return IsDepthAvailable(productIndex, width, size); });
    if (next == 0) return productIndex;
    depth = size;
    return next;
}

bool clsProperties::GetNextWidth(std::int32_t productIndex, float fixedWidth, float& width) {
    const SizeRange range = widthsOf(record(productIndex));
    if (fixedWidth != 0 && fixedWidth != range.first) return false;
    if (range.first <= 0) return true;
    // Stays within one record. The search goes on past sizes that are not offered and ends when a
    // fixed width is passed; width changes on success alone.
    for (float next = width; range.advance(next) && (fixedWidth == 0 || next == fixedWidth);) {
        if (!IsWidthAvailable(productIndex, next)) continue;
        width = next;
        return true;
    }
    return false;
}

bool clsProperties::offersItem(const ProductPlace& place) {
    const std::int32_t product = place.ProductIndex;
    return IsItemAvailable(product, Item(product)) &&
           (Width(product) == 0 || IsWidthAvailable(product, place.Width));
}

bool clsProperties::offersDepth(const ProductPlace& place) {
    const std::vector<float>& listed = offeredDepths(place.ProductIndex, place.Width);
    // A depth between two listed ones will do: with 9.5 and 14 listed, 11.875 passes and 16 does
    // not. IsOffered wants the depth itself in the list.
    return std::ranges::any_of(listed, [&](float depth) { return depth > 0 && depth <= place.Depth; }) &&
           std::ranges::any_of(listed, [&](float depth) { return depth >= place.Depth; });
}

bool clsProperties::IsOffered(const ProductPlace& place) {
    return offersItem(place) && IsDepthAvailable(place.ProductIndex, place.Width, place.Depth);
}

// Goes back to the first neighbour of the same item and width, then on while a record cannot reach
// the depth. With 9.5, 11.875 and 14, a depth of 12 ends at 14; 16 does too, as the last record is
// kept.
std::int32_t clsProperties::recordOfDepth(std::int32_t productIndex, float depth) const {
    std::int32_t at = productIndex;
    const auto isAlike = [&](std::int32_t other) {
        return hasProduct(other) && sameItem(other, at) && Width(other) == Width(at);
    };
    while (isAlike(at - 1)) --at;
    while (depth > FitDepth(at, depth) && isAlike(at + 1)) ++at;
    return at;
}

// The next size is the next depth, then the next width, then that of the next record. A joist has no width of
// its own.
bool clsProperties::toNextSize(ProductPlace& place) const {
    const ProductRecord* product = &record(place.ProductIndex);
    if (depthsOf(*product, data).advance(place.Depth)) return true;
    if (product->Width == 0 || !widthsOf(*product).advance(place.Width)) {
        // When this returns false, the index has already moved past the last product, so place no
        // longer names a record.
        if (!hasProduct(++place.ProductIndex)) return false;
        ++product;
        if (product->Width > 0) place.Width = product->Width;
    }
    place.Depth = product->Depth;
    return true;
}

}  // namespace selvara
