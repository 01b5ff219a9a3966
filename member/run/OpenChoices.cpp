#include "OpenChoices.h"

#include "member/design/ProfileRise.h"
#include "member/model/clsGeometry.h"
#include "platform/Texts.h"

namespace selvara {
namespace {

// The texts of a list stand in its last column.
std::vector<std::string> onOffer(IDesign& design, DesignListCode list) {
    const platform::Grid grid = design.PickList(list);
    std::vector<std::string> texts;
    if (!grid.empty())
        for (const platform::Value& text : grid.back()) texts.push_back(platform::textOf(text));
    return texts;
}

}  // namespace

std::string openSeries(IDesign& design) {
    return design.ProductType().empty() ? platform::join(onOffer(design, productList), "|") : "";
}

std::string openDepths(IDesign& design, const clsGeometry& geometry) {
    if (design.EndDepth(1) != 0) return {};
    const float rise = profileRise(design.Profile(), geometry.Slope(), geometry.OverallLength());
    std::vector<std::string> depths = onOffer(design, depthList);
    std::erase_if(depths, [&](const std::string& depth) {
        const float deepest = static_cast<float>(platform::leadingNumber(depth)) + rise;
        return !staysInRange(deepest, design.MinimumDepthAllowed(), design.MaximumDepthAllowed());
    });
    return platform::join(depths, "|");
}

std::string openSpacings(IDesign& design) {
    if (design.Tributary() != 0) return {};
    std::vector<std::string> spacings = onOffer(design, spacingList);
    std::erase_if(spacings, [](const std::string& spacing) { return platform::leadingNumber(spacing) == 0; });
    return platform::join(spacings, "|");
}

}  // namespace selvara
