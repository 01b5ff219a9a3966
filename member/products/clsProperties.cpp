// Widths, weights and materials of products.
#include "clsProperties.h"

namespace selvara {

float clsProperties::Width(std::int32_t productIndex) const {
    return record(productIndex).Width;
}

float clsProperties::Weight(std::int32_t productIndex) const {
    const float weight = record(productIndex).Weight;
    // An I-joist's weight is used as recorded. Any other is recorded for a section of one square
    // foot, and with 12 inches to the unit 36 becomes 36 / 144 = 0.25 for each square inch.
    return ICrossSection(productIndex) ? weight : weight / (User().BaseUnit() * User().BaseUnit());
}

bool clsProperties::IsMaterialLVL(std::int32_t productIndex) const {
    return WebMaterial(productIndex) == "LVL";
}

bool clsProperties::IsMaterialSP(std::int32_t productIndex) const {
    return WebMaterial(productIndex) == "SP";
}

bool clsProperties::IsMaterialDF(std::int32_t productIndex) const {
    return WebMaterial(productIndex) == "DF";
}

bool clsProperties::IsMaterialHF(std::int32_t productIndex) const {
    return WebMaterial(productIndex) == "HF";
}

// The whole text has to match, so "SPF" does not also count as "SP".
bool clsProperties::IsMaterialSPF(std::int32_t productIndex) const {
    return WebMaterial(productIndex) == "SPF";
}

bool clsProperties::IsGluLam(std::int32_t productIndex) const {
    // Decides by exclusion, without looking at the web material. An index without a record raises
    // Error 9 in physical(), before Series is asked.
    return physical(productIndex).SectionCode != solidLVL && Series(productIndex) != "SS";
}

}  // namespace selvara
