// An open-web member to be designed.
#include "Member.h"

#include "cBenchmarkDB.h"

namespace mirevo {
namespace {

// Only 0 stands for the first position. A negative index passes through unchanged, so that the
// list refuses it with Error 9.
std::int32_t orFirst(std::int32_t index) {
    return index == 0 ? 1 : index;
}

// A straight line from one depth to another over a length.
double depthBetween(double from, double to, double distance, double length) {
    // Dividing doubles by zero would give infinity or NaN instead of an error.
    if (length == 0)
        throw platform::Error(platform::errDivisionByZero, "The member has no length.", "Member");
    // From 14 to 26 over 240, a distance of 24 gives 14 + 12 * 24 / 240 = 15.2. The distance is
    // not clamped to the length.
    return from + (to - from) * distance / length;
}

}  // namespace

std::shared_ptr<Product> Member::AddProduct() {
    const std::shared_ptr<Product> product = products.add();
    product->Profile = settings->Profile;
    currentProduct = products.count();
    return product;
}

std::shared_ptr<Product> Member::CloneProduct(std::int32_t index) {
    // Tested before the empty list is: there an index of 1 gives null, while 0 adds a blank
    // product.
    if (index > products.count()) return nullptr;
    if (products.count() == 0) return AddProduct();
    const std::shared_ptr<Product> copy = products.add(products[orFirst(index)]->clone());
    currentProduct = products.count();
    return copy;
}

void Member::InsertProduct(std::shared_ptr<Product> product, std::int32_t before) {
    products.insert(before, std::move(product));
}

void Member::RemoveProduct(std::int32_t index) {
    if (products.count() > 0) products.remove(orFirst(index));
}

std::shared_ptr<Product> Member::Products(std::int32_t index) {
    // Fetched before the position is stored, so that an index that fails leaves the current
    // product as it was.
    const std::shared_ptr<Product> product = products[index];
    currentProduct = index;
    return product;
}

double Member::DepthAtLocation(double location) const {
    const std::shared_ptr<Product> product = products[currentProduct];
    const double length = LeftOverhangLength + MainSpanLength + RightOverhangLength;
    const double half = length * 0.5;
    switch (product->Profile) {
        case Parallel:
            return product->LeftEndDepth;
        case Tapered:
            return depthBetween(product->LeftEndDepth, product->RightEndDepth, location, length);
        case Pitched:  // the right half mirrors the left one
            // With depths 16 and 40 and a length of 240, location 200 counts as 40: 16 + 24 * 40 /
            // 120 = 24.
            return depthBetween(product->LeftEndDepth, product->RidgeDepth,
                                location <= half ? location : length - location, half);
        default:
            return 0;
    }
}

void Member::AddDepths(const DepthSet& depths) {
    depthSets.push_back(depths);
    // The minimum starts at 99999999, so that the first real depth takes its place.
    minimumEndDepth = std::min(minimumEndDepth, depths.LeftEndDepth);
    MaximumEndDepth = std::max(MaximumEndDepth, depths.LeftEndDepth);
}

void Member::SaveBenchmark(const platform::Host& host) {
    cBenchmarkDB(host, *this).Save();
}

void Member::ReadBenchmark(const platform::Host& host, std::int32_t memberID) {
    cBenchmarkDB(host, *this).Read(memberID);
}

}  // namespace mirevo
