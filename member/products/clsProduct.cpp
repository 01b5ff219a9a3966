// Where a candidate stands: its selection, the first product that fits, and the next larger one.
#include "clsProduct.h"

#include <algorithm>

#include "EntryByNumber.h"
#include "member/hangers/CHangerVAZ.h"
#include "platform/Numbers.h"

namespace selvara {

// The properties are kept by address and must outlive the candidate. Each end starts with a hanger
// request of its own, so filling one never touches the other.
clsProduct::clsProduct(clsProperties& properties)
    : properties(&properties), hangers{std::make_shared<CHangerVAZ>(), std::make_shared<CHangerVAZ>()} {}

clsProduct::~clsProduct() = default;
// A move hands over the hanger requests, so the source is left with null ones and should only be
// assigned to or destroyed.
clsProduct::clsProduct(clsProduct&&) noexcept = default;
clsProduct& clsProduct::operator=(clsProduct&&) noexcept = default;

// Each setter searches again with all three texts as they stand, so the candidate may pass through
// other products until the last one is set. The result is not reported here; offer() tells whether
// it fits.
void clsProduct::Series(platform::Text value) {
    if (readOnly) return;
    series = value;
    TryFirstSeries();
}

void clsProduct::Product(platform::Text value) {
    if (readOnly) return;
    product = value;
    TryFirstSeries();
}

void clsProduct::Grade(platform::Text value) {
    if (readOnly) return;
    grade = value;
    TryFirstSeries();
}

// The search uses the new category with the item already set. The selection by series is then
// cleared and filled again only as far as the product found agrees: the series when the category
// fits, product and grade when the item fits too.
void clsProduct::Category(platform::Text value) {
    if (readOnly) return;
    category = value;
    TryFirstCategory();
    series = product = grade = "";
    if (Category() != category) return;
    series = Series();
    if (Item() == item) takeItem();
}

void clsProduct::Item(platform::Text value) {
    if (readOnly) return;
    item = value;
    TryFirstCategory();
    product = grade = "";
    // When the item is not found, product and grade stay empty but the series keeps its former
    // text.
    if (Item() != item) return;
    series = Series();
    takeItem();
}

// The selection by series follows the item that was found.
void clsProduct::takeItem() {
    // Reads from the product the candidate now stands on, so a search must come first. The hangers
    // are filled from that same product.
    product = Product();
    grade = Grade();
    AssignProductToHanger(1);
    AssignProductToHanger(2);
}

// A parallel member has one depth. That of a pitched one's right end follows the left end.
void clsProduct::Depth(int end, float value) {
    // The checked access comes first, so that a wrong end number is refused before it is used as
    // an index below. The profile has to be set before the depths, since it decides which of them
    // are tied together.
    entryOf(depths, end) = value;
    fixedDepths[end - 1] = value;
    if (profile == parallelProfile) fixedDepths[end == 1 ? 1 : 0] = value;
    if (profile == pitchedProfile) fixedDepths[1] = fixedDepths[0];
}

float clsProduct::Depth(int end) const {
    return entryOf(depths, end);
}

// Looks at the two ends only; a ridge is left out.
float clsProduct::DepthAtX() const {
    return hasVaryingDepth() ? std::min(depths[0], depths[1]) : depths[0];
}

// A tapered member of a single span has its largest moment near the middle, others may have it at the shallow
// end.
float clsProduct::MomentDepth() const {
    // For the other profiles both ends are equally deep once placed, so either would do. A taper
    // from 10 to 14 gives 12 over a single span and 10 when continuous.
    if (profile != taperedProfile || IsLattica()) return depths[1];
    return continuous ? DepthAtX() : (depths[0] + depths[1]) / 2;
}

float clsProduct::DepthWithRatio() const {
    // A depth of 14 and two plies of 1.75 give 14 / 1.75 / 2 = 4. A width of 0 is answered before
    // the division, and fixed plies go before those being tried.
    if (ICrossSection() || width == 0) return 0;
    return depths[0] / width / std::max(fixedPlies != 0 ? fixedPlies : plies, 1);
}

// Without a spacing the cost is reckoned for one foot; an IsLattica() product passes its 0 on.
float clsProduct::Tributary() const {
    return tributary > 0 || IsLattica() ? tributary : 1;
}

// Compares what was asked with where the candidate stands. An empty text asks for nothing and
// fits. The product is judged before the depth, so otherDepth means that the category and item are
// right but one end's depth is not on offer.
clsProduct::Offer clsProduct::offer() const {
    const auto fits = [](const std::string& asked, const std::string& found) {
        return asked.empty() || asked == found;
    };
    if (!hasProduct() || !fits(category, Category()) || !fits(item, Item()) ||
        !properties->offersItem({index[0], width, depths[0]}))
        return Offer::otherProduct;
    const auto hasDepth = [&](float depth) { return properties->offersDepth({index[0], width, depth}); };
    return hasDepth(depths[0]) && hasDepth(depths[1]) ? Offer::asAsked : Offer::otherDepth;
}

bool clsProduct::place(const ProductPlace& found) {
    // Every placing starts again from the fixed plies, or from one, so plies tried on a former
    // size are not carried over.
    plies = std::max(fixedPlies, 1);
    index[0] = found.ProductIndex;
    width = found.Width;
    depths[0] = found.Depth;
    index[1] = index[2] = index[0];
    depths[1] = depths[0];
    if (hasVaryingDepth()) {  // the right end is of the same product
        // When the left depth is open, the other two are rises: a product of 10 with a rise of 4
        // ends at 14. When it is fixed they are depths in themselves.
        const float base = hasOpenDepth() ? depths[0] : 0;
        depths[1] = profile == pitchedProfile ? depths[0] : base + fixedDepths[1];
        depths[2] = base + fixedDepths[2];
        // These two lookups read the depths through MomentDepth() and DepthAtX(), so the depths
        // must be set first.
        index[1] = properties->recordOfDepth(index[0], MomentDepth());
        index[2] = properties->recordOfDepth(index[0], DepthAtX());
    }
    // A cost factor of 2 with one ply rates 200. Record 0 means that nothing was found, and the
    // caller learns it from the result.
    rating = 100.0 * plies * properties->CostFactor(index[0], Tributary());
    return index[0] != 0;
}

bool clsProduct::TryFirstSeries() {
    return place(properties->FindFirstSeries(series, product, grade, fixedWidth, fixedDepths[0]));
}

bool clsProduct::TryFirstCategory() {
    return place(properties->FindFirstCategory(category, item, fixedWidth, fixedDepths[0]));
}

bool clsProduct::TryNextCategory() {
    // The search moves a copy, so that a failure leaves the candidate in its place with only the
    // pass mark cleared.
    ProductPlace next{index[0], width, depths[0]};
    if (!properties->FindNextCategory(next, category, item, fixedWidth, fixedDepths[0]))
        return passed = false;
    // The saved cases belong to the former size and would otherwise govern the new one.
    ResetControls();
    return place(next);
}

// Of varying depths all are named, from the left end to the right one.
std::string clsProduct::ProductName() const {
    // Depths are compared as they will be printed, so a difference that does not show gives the
    // plain name. A taper reads 10-14; a pitched member names the ridge in the middle, as
    // 10-16-10, and passes its depth as the size.
    const std::string left = platform::plain(depths[0]), right = platform::plain(depths[1]);
    if (profile == taperedProfile && left != right)
        return properties->ProductName(index[0], width, depths[0], left + "-" + right);
    if (const std::string ridge = platform::plain(depths[2]); profile == pitchedProfile && left != ridge)
        return properties->ProductName(index[0], width, depths[2], left + "-" + ridge + "-" + right);
    return properties->ProductName(index[0], width, depths[0], {});
}

}  // namespace selvara
