// What the input refuses. The last three hexadecimal digits of a number are that of its text.
#pragma once
#include <cstdint>

#include "member/services/StringTable.h"
#include "platform/Error.h"

namespace selvara {

enum Refusal : std::int32_t {
    noLoads = 17495,
    shortSpan = 33794,
    longSpan,
    shortOverhang = 33797,
    longOverhang,
    slopeOfFloor = 33800,
    steepSlope,
    locationBelowZero = 33874,
    locationPastEnd = 33876,
    loadBelowZero,
    largeLoad,
    loadsOfZero,
    gluedNotAllowed = 34305,
    taperedNotAllowed,
    noTributary = 34310,
};

inline std::string textOf(Refusal refusal, const StringTable& texts) {
    return texts[refusal & 0xFFF];
}

[[noreturn]] inline void refuse(Refusal refusal, const StringTable& texts) {
    throw platform::Error(refusal, textOf(refusal, texts));
}

}  // namespace selvara
