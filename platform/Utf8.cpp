/*
 * Turns a character's number into UTF-8, six bits to each byte after the first: U+20AC becomes
 * 0xE2 0x82 0xAC. The number must be a Unicode one.
 */
#include "Utf8.h"

namespace platform {

std::string utf8Of(char32_t character) {
    const auto first = [&](int mark, int shift) { return static_cast<char>(mark | character >> shift); };
    const auto later = [&](int shift) { return static_cast<char>(0x80 | (character >> shift & 0x3F)); };
    if (character < 0x80) return {first(0, 0)};
    if (character < 0x800) return {first(0xC0, 6), later(0)};
    if (character < 0x10000) return {first(0xE0, 12), later(6), later(0)};
    return {first(0xF0, 18), later(12), later(6), later(0)};
}

}  // namespace platform
