#include "BuildingCodes.h"

namespace selvara {
namespace {

std::string storedName(const StringTable& texts, const BuildingCode& code) {
    return code.StoredText == 0 ? "" : texts[code.StoredText] + code.StoredYear;
}

}  // namespace

std::string designMethodName(const StringTable& texts, std::int32_t designMethod) {
    return storedName(texts, buildingCode(designMethod));
}

std::int32_t designMethodNamed(const StringTable& texts, platform::Text name) {
    for (const BuildingCode& code : buildingCodes)
        if (!name.empty() && name == storedName(texts, code)) return code.DesignMethod;
    return 0;
}

}  // namespace selvara
