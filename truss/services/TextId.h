// The number of a text in the text database.
#pragma once
#include <cstdint>

namespace trelvapi {

// Each folder names those that it uses in its TextNumbers.h, the number in braces behind the name. A test
// looks for all that are written so in the installed texts.
struct TextId {
    constexpr explicit TextId(std::int32_t number) : number(number) {}
    bool operator==(const TextId&) const = default;

    std::int32_t number;
};

}  // namespace trelvapi
