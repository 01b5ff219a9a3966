// Comparing, searching and cutting texts.
#include "Texts.h"

#include <algorithm>
#include <array>
#include <bit>

namespace platform {
namespace {

// Bytes of 0x80 and above pass unchanged, so going through UTF-8 byte by byte breaks no character.
char upperSign(char c) {
    return c >= 'a' && c <= 'z' ? static_cast<char>(c - 'a' + 'A') : c;
}
char lowerSign(char c) {
    return c >= 'A' && c <= 'Z' ? static_cast<char>(c - 'A' + 'a') : c;
}
bool sameSign(char a, char b) {
    return lowerSign(a) == lowerSign(b);
}

// Takes one character off the front of UTF-8 text. A byte that opens none counts as a character itself.
char32_t takeCharacter(Text& text) {
    // Unsigned, because countl_one takes no signed type and the shifts below need the plain byte
    // value.
    const auto first = static_cast<unsigned char>(text[0]);
    // The leading one bits give the length: 0xC2 is 11000010, so two bytes. The mask then keeps
    // its low five bits, 2, and the further byte 0xB0 adds six: 2 << 6 | 0x30 is 0xB0, the degree
    // sign.
    const std::size_t bytes = std::countl_one(first);  // 0 for an ASCII character
    char32_t character = first & (0x7F >> bytes);
    std::size_t taken = 1;
    while (taken < bytes && taken < text.size() && (text[taken] & 0xC0) == 0x80)
        character = character << 6 | (text[taken++] & 0x3F);
    // One leading one bit marks a further byte that has lost its beginning; too few taken means
    // that the character breaks off. Either way only one byte goes, so the caller's loop still
    // advances and reads on right behind it.
    const bool broken = bytes == 1 || taken < bytes;
    text.remove_prefix(broken ? 1 : taken);
    return broken ? first : character;
}

// One element for each character, so that patterns and column widths count characters and not
// bytes.
std::u32string charactersOf(Text text) {
    std::u32string characters;
    while (!text.empty()) characters += takeCharacter(text);
    return characters;
}

// One place of a pattern fits one character. Moves `place` behind itself in the pattern.
bool fits(char32_t character, const std::u32string& pattern, std::size_t& place) {
    // The caller makes sure that `place` is inside the pattern. It moves on a misfit too, which
    // does no harm: matches() then sets it anew or gives up.
    const char32_t sign = pattern[place++];
    if (sign == U'?') return true;
    if (sign == U'#') return character >= U'0' && character <= U'9';
    // A "[" that is never closed has no end and is compared as a plain sign, like those that are
    // not special.
    const std::size_t end = sign == U'[' ? pattern.find(U']', place) : pattern.npos;
    if (end == pattern.npos) return character == sign;

    const bool excludes = pattern[place] == U'!';
    bool listed = false;
    for (std::size_t i = place + excludes; i < end; ++i) {
        // A hyphen makes a range only with a sign behind it in the list: in "[x-]" it stands for
        // itself.
        const bool range = i + 2 < end && pattern[i + 1] == U'-';
        listed |= character >= pattern[i] && character <= pattern[range ? i + 2 : i];
        if (range) i += 2;
    }
    place = end + 1;
    // Both flags together turn the result round: "[!A-C]" fits "D", which is not listed, and
    // refuses "B", which is.
    return listed != excludes;
}

// The characters 0x80 to 0x9F of code page 1252; 0 where it has none. All others have their Unicode number.
constexpr std::array<char32_t, 32> page1252 = {
    0x20AC, 0,      0x201A, 0x0192, 0x201E, 0x2026, 0x2020, 0x2021, 0x02C6, 0x2030, 0x0160,
    0x2039, 0x0152, 0,      0x017D, 0,      0,      0x2018, 0x2019, 0x201C, 0x201D, 0x2022,
    0x2013, 0x2014, 0x02DC, 0x2122, 0x0161, 0x203A, 0x0153, 0,      0x017E, 0x0178};

}  // namespace

std::string upper(Text text) {
    std::string result(text);
    std::transform(result.begin(), result.end(), result.begin(), upperSign);
    return result;
}

std::string lower(Text text) {
    std::string result(text);
    std::transform(result.begin(), result.end(), result.begin(), lowerSign);
    return result;
}

std::string trimmed(Text text) {
    // For blanks only, `first` is the size and the length is 0 - first, which wraps to a huge
    // number. substr() shortens that to what is left, nothing.
    const std::size_t first = std::min(text.find_first_not_of(' '), text.size());
    return std::string(text.substr(first, text.find_last_not_of(' ') + 1 - first));
}

// Counts characters but cuts bytes: two characters of "5°C" are the three bytes of "5°". Zero or a
// negative count gives an empty text.
std::string cut(Text text, int characters) {
    Text rest = text;
    while (!rest.empty() && characters-- > 0) takeCharacter(rest);
    return std::string(text.substr(0, text.size() - rest.size()));
}

bool sameText(Text a, Text b) {
    // With both ends given, equal() also compares the lengths, so a mere beginning is not the same
    // text.
    return a == b || std::equal(a.begin(), a.end(), b.begin(), b.end(), sameSign);
}

std::size_t findText(Text text, Text part, std::size_t from) {
    // Without this the search would begin behind the end of the text. The end itself is allowed.
    if (from > text.size()) return Text::npos;
    const auto found = std::search(text.begin() + from, text.end(), part.begin(), part.end(), sameSign);
    // An empty part is found at `from` even when that is the end, where search() returns the same
    // iterator as for a failure. The result counts from the beginning of the text, not from
    // `from`.
    return found == text.end() && !part.empty() ? Text::npos : found - text.begin();
}

std::string replaceAll(Text text, Text part, Text by) {
    // The text is taken apart before `by` comes in, so inserted text is not searched again: "X"
    // can become "X-" without end trouble.
    return part.empty() || !contains(text, part) ? std::string(text) : join(split(text, part), by);
}

std::vector<std::string> split(Text text, Text separator) {
    std::vector<std::string> fields;
    for (;;) {
        // An empty separator would be found at 0 for ever and remove nothing; so the text stays
        // one field.
        const std::size_t end = separator.empty() ? Text::npos : text.find(separator);
        fields.emplace_back(text.substr(0, end));
        if (end == Text::npos) return fields;
        text.remove_prefix(end + separator.size());
    }
}

std::string join(const std::vector<std::string>& fields, Text separator) {
    std::string text;
    for (std::size_t i = 0; i < fields.size(); ++i) {
        if (i > 0) text += separator;
        text += fields[i];
    }
    return text;
}

std::string format(Text text, Text mask) {
    const bool left = mask.substr(0, 1) == "!";
    if (left) mask.remove_prefix(1);
    // The places reach from the first "@" to the last, whatever stands between them. Without any,
    // `begin` is the mask's size and `end` wraps from npos to 0, so the text follows the whole
    // mask.
    const std::size_t begin = std::min(mask.find('@'), mask.size()), end = mask.find_last_of('@') + 1;
    // For "7" by "@@@=", three places less one character used leave two blanks. A longer text gets
    // none and pushes the rest of the mask to the right.
    const std::size_t places = end > begin ? end - begin : 0, used = charactersOf(text).size();
    const std::string blanks(places > used ? places - used : 0, ' ');

    std::string result(mask.substr(0, begin));
    result.append(left ? "" : blanks).append(text).append(left ? blanks : "");
    return result.append(mask.substr(begin + places));
}

bool matches(Text text, Text pattern) {
    const std::u32string characters = charactersOf(text), places = charactersOf(pattern);
    std::size_t at = 0, place = 0;
    // Only the latest star needs to grow: an earlier one could gain nothing that the latest cannot
    // take over. For "aXbXc" by "a*X?" the star first takes nothing, "X?" fits "Xb", and "c" is
    // left over. It then grows to "b" by way of "Xb", and "X?" fits "Xc" at the end.
    std::size_t afterStar = places.npos, starAt = 0;  // where the last run began, to let it grow
    while (at < characters.size()) {
        if (place < places.size() && places[place] == U'*') {
            afterStar = ++place;
            starAt = at;
        } else if (place < places.size() && fits(characters[at], places, place)) {
            ++at;
        } else if (afterStar != places.npos) {
            place = afterStar;
            at = ++starAt;
        } else {
            return false;
        }
    }
    // The text is used up; what remains of the pattern may only be stars, which fit nothing as
    // well.
    return places.find_first_not_of(U'*', place) == places.npos;
}

std::string fromCodePage1252(Text bytes) {
    std::string text;
    for (const char c : bytes) {
        const auto byte = static_cast<unsigned char>(c);
        // A byte without an entry keeps its own number, 0x81 becoming U+0081, so that
        // toCodePage1252() can bring it back.
        const char32_t special = byte >= 0x80 && byte < 0xA0 ? page1252[byte - 0x80] : 0;
        text += utf8Of(special ? special : byte);
    }
    return text;
}

std::string toCodePage1252(Text text) {
    std::string bytes;
    while (!text.empty()) {
        const char32_t character = takeCharacter(text);
        const auto special = std::find(page1252.begin(), page1252.end(), character);
        // The zeros in the table mark gaps. Without the first condition a zero character would be
        // found there and come out as 0x81.
        if (character != 0 && special != page1252.end()) {
            bytes += static_cast<char>(0x80 + (special - page1252.begin()));
        } else {
            bytes += character < 0x100 ? static_cast<char>(character) : '?';
        }
    }
    return bytes;
}

// The first byte carries the length mark and the highest bits, each later one six bits more:
// U+00B0 gives 0xC0 | 2 and 0x80 | 0x30, so 0xC2 0xB0. The number must be a Unicode one, as
// nothing here checks it.
std::string utf8Of(char32_t character) {
    const auto first = [&](int mark, int shift) { return static_cast<char>(mark | character >> shift); };
    const auto later = [&](int shift) { return static_cast<char>(0x80 | (character >> shift & 0x3F)); };
    if (character < 0x80) return {first(0, 0)};
    if (character < 0x800) return {first(0xC0, 6), later(0)};
    if (character < 0x10000) return {first(0xE0, 12), later(6), later(0)};
    return {first(0xF0, 18), later(12), later(6), later(0)};
}

}  // namespace platform
