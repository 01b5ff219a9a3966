/*
 * Turns the pick lists of a design, or a list that a caller wrote as text, into names and sizes to
 * choose from. A value that the design already has gives an empty result before its pick list is
 * read. Nothing is kept here, so each answer follows the state of the design at the call.
 */
#include "OpenChoices.h"

#include "member/design/ProfileRise.h"
#include "member/model/clsGeometry.h"
#include "platform/Numbers.h"
#include "platform/Texts.h"

namespace selvara {
namespace {

// The texts of a list stand in its last column.
std::vector<std::string> onOffer(IDesign& design, DesignListCode list) {
    const platform::Grid grid = design.PickList(list);
    std::vector<std::string> texts;
    // Taking the last column of an empty grid would be undefined.
    if (!grid.empty())
        for (const platform::Value& text : grid.back()) texts.push_back(platform::textOf(text));
    return texts;
}

std::vector<double> sizesOf(const std::vector<std::string>& texts) {
    std::vector<double> sizes;
    // Entries without a positive number drop out: "19.2" gives 19.2, "(Select All)" gives nothing.
    for (const std::string& text : texts)
        if (const double size = platform::leadingNumber(text); size > 0) sizes.push_back(size);
    return sizes;
}

}  // namespace

std::vector<std::string> openSeries(IDesign& design) {
    return design.ProductType().empty() ? onOffer(design, productList) : std::vector<std::string>{};
}

std::vector<double> openDepths(IDesign& design, const clsGeometry& geometry) {
    if (design.EndDepth(1) != 0) return {};
    const float rise = profileRise(design.Profile(), geometry.Slope(), geometry.OverallLength());
    std::vector<double> depths = sizesOf(onOffer(design, depthList));
    std::erase_if(depths, [&](double depth) {
        // The depth is judged with the rise added: 16 with a rise of 4 must fit the range as 20.
        return !staysInRange(static_cast<float>(depth) + rise, design.MinimumDepthAllowed(),
                             design.MaximumDepthAllowed());
    });
    return depths;
}

std::vector<double> openSpacings(IDesign& design) {
    return design.Tributary() == 0 ? sizesOf(onOffer(design, spacingList)) : std::vector<double>{};
}

std::vector<double> sizesIn(const std::string& list) {
    return sizesOf(platform::split(list, "|"));
}

}  // namespace selvara
