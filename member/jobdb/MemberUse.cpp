#include "MemberUse.h"

#include "platform/Texts.h"

namespace selvara {
namespace {

bool contains(platform::Text text, platform::Text part) {
    return platform::findText(text, part) != platform::Text::npos;
}

}  // namespace

bool isBeamProduct(const MemberValues& member) {
    if (member.Series.empty()) return contains(member.MemType, "Beam");
    return !contains(member.Series, "Vek-I") && !contains(member.Series, "QW");
}

std::optional<TypeUseIndex> useOfShortWord(const MemberValues& member) {
    const auto says = [&](const char* word) { return platform::sameText(member.AppMemUse, word); };
    const bool isBeam = isBeamProduct(member);
    if (says("Floor")) return isBeam ? floorBeam : member.Glued ? gluedFloorJoist : floorJoist;
    if (says("Snow") || (says("Roof") && contains(member.MemType, "Snow")))
        return isBeam ? snowRoofBeam : snowRoofJoist;
    if (says("Roof")) return isBeam ? roofBeam : roofJoist;
    return {};
}

}  // namespace selvara
