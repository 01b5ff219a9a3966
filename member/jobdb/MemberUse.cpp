/*
 * Finds a member's use from its words: the series decides whether the product is a beam, or
 * MemType while no series is set, and this is joined with the short word in AppMemUse.
 */
#include "MemberUse.h"

#include "member/products/ProductKinds.h"
#include "platform/Texts.h"

namespace selvara {

bool isBeamProduct(const MemberValues& member) {
    if (member.Series.empty()) return platform::hasText(member.MemType, "Beam");
    return familyOf(member.Series) == ProductFamily::beam;
}

std::optional<TypeUseIndex> useOfShortWord(const MemberValues& member) {
    const auto says = [&](const char* word) { return platform::sameText(member.AppMemUse, word); };
    // Any other word, an empty one included, gives no answer.
    if (!says("Floor") && !says("Roof") && !says("Snow")) return {};
    return typeUseOf({.Floor = says("Floor"),
                      .Beam = isBeamProduct(member),
                      .Glued = member.Glued,
                      .Snow = says("Snow") || platform::hasText(member.MemType, "Snow")});
}

}  // namespace selvara
