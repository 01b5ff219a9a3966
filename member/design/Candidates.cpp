// clsDesign: the list of candidates with its cursor, and how the product that was asked for reaches them.
#include "clsDesign.h"
#include "member/model/clsGeometry.h"

namespace selvara {

// Throws when the cursor is outside the list, so Item and ProductType look for an empty list
// before they call it.
const clsProduct& clsDesign::candidate() const {
    if (cursor < 0 || IndexEOF())
        throw platform::Error(platform::errInvalidArgument, "There is no such product.", "clsDesign");
    return candidates[static_cast<std::size_t>(cursor)];
}

void clsDesign::addCandidate() {
    candidates.emplace_back(properties);
    // The new candidate becomes the current one, and the setters that follow reach it.
    cursor = ProductCount() - 1;
}

// Candidates go from the end, so the one that may stay is the first. The cursor returns to it, and
// it can be changed again.
void clsDesign::ResetFind(bool preserveOne) {
    while (ProductCount() > (preserveOne ? 1 : 0)) candidates.pop_back();
    MoveFirst();
    if (!IndexEOF()) candidate().ReadOnly(false);
}

void clsDesign::forgetProduct() {
    // With these empty, the getters below answer what the candidate holds.
    series = category = productType = item = grade = lastItem = {};
    profile = parallelProfile;
    width = 0;
    depths = {};
    plies = reinforcedSides = 0;
    ResetFind();
    // Gives the cursor a fresh candidate that carries nothing of the earlier choice.
    addCandidate();
    DesignMethod(*this, designMethod);
}

void clsDesign::LookupProduct() {
    clsProduct& product = candidate();
    product.Profile(profile);
    product.Series(series);
    product.Product(productType);
    product.Grade(grade);
    // The size must be handed over before the search for a series starts.
    handOverSize(tributary, plies);
    product.TryFirstSeries();
}

// Searches by category and item instead of series and type. A spacing or multiple given here holds
// for this lookup alone: with a multiple of 2 the candidate gets 2, while plies stays as it was.
void clsDesign::LookupItem(std::optional<float> spacing, std::optional<int> multiple) {
    clsProduct& product = candidate();
    product.Profile(profile);
    product.Category(category);
    product.Item(item);
    handOverSize(spacing.value_or(tributary), multiple.value_or(plies));
    product.TryFirstCategory();
}

void clsDesign::handOverSize(float spacing, int multiple) {
    clsProduct& product = candidate();
    product.Width(width);
    product.Depth(1, depths[1]);
    product.Depth(2, depths[2]);
    if (profile == pitchedProfile) product.Depth(3, depths[3]);
    product.Tributary(spacing);
    // Overhangs count as members, so one span with one overhang is already continuous. Without a
    // geometry the answer is false.
    product.Continuous(geometry && geometry->Count(countMembers) > 1);
    product.Multiple(multiple);
    product.Repetitive(repetitive);
}

void clsDesign::Series(platform::Text value) {
    series = value;
    candidate().Series(value);
}

// A new category also becomes the series and drops the type and grade that were chosen under the
// old one. Set those afterwards, or they are lost.
void clsDesign::Category(platform::Text value) {
    category = series = value;
    candidate().Category(value);
    productType.clear();
    grade.clear();
}

void clsDesign::Item(platform::Text value) {
    item = lastItem = value;
    candidate().Item(value);
    // The grade belongs to the former item, so Grade must be called after Item and after
    // ProductType, which ends in Item.
    grade.clear();
}

void clsDesign::ProductType(platform::Text value) {
    productType = value;
    candidate().Product(value);
    Item(value);
}

void clsDesign::Grade(platform::Text value) {
    grade = value;
    candidate().Grade(value);
}

std::string clsDesign::Series() const {
    return series.empty() ? candidate().Series() : series;
}

std::string clsDesign::Category() const {
    return category.empty() ? candidate().Category() : category;
}

// The design's own choice goes before that of the candidate, and an empty list gives an empty text
// instead of an error.
std::string clsDesign::Item() const {
    return item.empty() && !candidates.empty() ? candidate().Item() : item;
}

std::string clsDesign::ProductType(ProductSource source) const {
    // Unless the candidate is asked for, this answers the last item and not productType: after
    // ProductType("A") and Item("B") it is B.
    return source == ofCandidate && !candidates.empty() ? candidate().Product() : lastItem;
}

std::string clsDesign::Grade() const {
    return grade.empty() ? candidate().Grade() : grade;
}

}  // namespace selvara
