// What kind of product a member is made of, as its record and the product lists name it.
#pragma once
#include <cstdint>
#include <optional>

#include "platform/Texts.h"

namespace selvara {

inline constexpr char joistSeries[] = "Vek-I", residentialSeries[] = "Vek-IR", openWebSeries[] = "Vek-QW";

enum class ProductFamily { iJoist, openWebTruss, beam };

// A beam may have any other series, or none.
inline ProductFamily familyOf(platform::Text series) {
    const auto names = [&](platform::Text part) { return platform::hasText(series, part); };
    if (names("QW")) return ProductFamily::openWebTruss;
    return names(joistSeries) ? ProductFamily::iJoist : ProductFamily::beam;
}

enum MemberProfile : std::int16_t { parallelProfile, taperedProfile, pitchedProfile };
inline constexpr const char* profileNames[] = {"Parallel", "Tapered", "Pitched"};

// In any letter case; nothing for another word.
inline std::optional<MemberProfile> profileNamed(platform::Text name) {
    for (const MemberProfile profile : {parallelProfile, taperedProfile, pitchedProfile})
        if (platform::sameText(name, profileNames[profile])) return profile;
    return {};
}

}  // namespace selvara
