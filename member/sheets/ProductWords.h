// How a designed product is named on the sheets and in the report.
#pragma once
#include <string>

#include "member/design/IDesign.h"
#include "member/services/StringTable.h"

namespace selvara {

std::string MultipleWord(const StringTable& texts, int plies);  // "DOUBLE" for 2; empty for 1

// The product name with the trademark sign behind the brand of laminated beams.
std::string BrandedProductName(const IDesign& design);

// Names a product with its plies and inch marks: "DOUBLE 1.75"x11.875" Kestrum".
std::string productWords(const StringTable& texts, const IDesign& design, std::string name);
inline std::string ProductDescription(const StringTable& texts, const IDesign& design) {
    return productWords(texts, design, BrandedProductName(design));
}

// What stands in the way of an open-web truss, by the status bits of its analysis. Empty when nothing does.
enum StatusText { statusHeading, statusExplanation, openWebNotice };
std::string DesignNotesStatusText(const StringTable& texts, std::int32_t status, StatusText which);

}  // namespace selvara
