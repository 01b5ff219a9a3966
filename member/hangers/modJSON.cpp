/*
 * Parses JSON by recursive descent in one pass over the text. JsonParse makes a Reader for a
 * single use: read takes the first sign with next, value chooses by it, and array and object call
 * value again for their items. The shared state is taken, the count of bytes consumed; the sign
 * just read is at taken - 1, where literal and number start again and where error positions point.
 * A failure writes its message into result and throws, and read catches it, so bad JSON is
 * reported in the result.
 */
#include "modJSON.h"

#include <algorithm>
#include <charconv>
#include <optional>
#include <unordered_set>

#include "platform/Error.h"
#include "platform/Numbers.h"
#include "platform/Texts.h"

namespace selvara {
namespace {

using platform::Text;

// Bounds the recursion of value, array and object. The outermost list opens at level 0, so the
// 65th nested bracket is refused.
constexpr int deepestLevel = 64;
constexpr std::size_t longestNumber = 1002;
constexpr char textEnd = '\0';
constexpr char32_t firstHalves = 0xD800, secondHalves = 0xDC00, halvesEach = 0x400, replacementSign = 0xFFFD;

bool continuesCharacter(char byte) {
    return (byte & 0xC0) == 0x80;
}

// The whole text must be digits: an empty one, a sign, a stray character or a number beyond 64
// bits gives nothing.
std::optional<std::uint64_t> hexadecimal(Text digits) {
    std::uint64_t number = 0;
    const auto [end, failure] = std::from_chars(digits.data(), digits.data() + digits.size(), number, 16);
    if (failure != std::errc() || end != digits.data() + digits.size()) return {};
    return number;
}

double numberOf(Text digits) {
    if (!digits.starts_with("0x") && !digits.starts_with("0X")) return platform::leadingNumber(digits);
    if (const auto number = hexadecimal(digits.substr(2))) return static_cast<double>(*number);
    throw platform::Error(platform::errTypeMismatch, "Invalid hexadecimal number");
}

class Reader {
public:
    Reader(Text json, JsonMode mode)
        : text(json.substr(0, json.find(textEnd))), lenient(mode == JsonMode::lenient) {}

    JsonResult read();

private:
    struct Failure {};

    JsonValue value(char first, int level);
    JsonList array(int level);
    JsonList object(int level);
    bool endsList(char closing);
    JsonValue literal(Text word, JsonValue meaning);
    double number();
    std::string string(int level);
    char32_t escape();
    char32_t codeOf(std::size_t digits);
    char32_t wideCharacter();

    char next();
    bool skipsComment();
    // At the end it still counts one further, so a failure there is placed behind the last
    // character.
    char take() { return ++taken <= text.size() ? text[taken - 1] : textEnd; }
    Text rest() const { return text.substr(std::min(taken, text.size())); }
    std::string lastCharacter() const;
    std::size_t position() const;
    [[noreturn]] void fail(const std::string& what);

    const Text text;
    const bool lenient;
    std::size_t taken = 0;  // bytes; one more than there are once the end was met
    JsonResult result;
};

JsonResult Reader::read() {
    try {
        JsonValue whole = value(next(), 0);
        // Noted before the search for more, which moves the position: "[1]  " gives 3.
        result.lastPosition = position();
        if (next() != textEnd)
            result.message =
                "Extra '" + lastCharacter() + "' found at position " + std::to_string(position());
        result.value = std::move(whole);
    } catch (const Failure&) {
        result.lastPosition = position();
    }
    return std::move(result);
}

JsonValue Reader::value(char first, int level) {
    switch (first) {
        case textEnd:
            // No failure here: an empty text is a valid result without a value, and inside a list
            // endsList meets the end again and reports it.
            return {};
        case '"':
            return string(level);
        case '[':
        case '{':
            result.tooDeep = level == deepestLevel;
            if (result.tooDeep) fail("Too many levels");
            return first == '[' ? array(level + 1) : object(level + 1);
        case 't':
        case 'T':
            return literal("true", true);
        case 'f':
        case 'F':
            return literal("false", false);
        case 'n':
        case 'N':
            return literal("null", platform::Null{});
        default:
            if (platform::isDigit(first) || first == '+' || first == '-' || first == '.') return number();
            fail("Unexpected '" + lastCharacter() + "'");
    }
}

JsonList Reader::array(int level) {
    JsonList items;
    do {
        const char first = next();
        if (first == ']' && (lenient || items.empty())) break;
        items.push_back(value(first, level));
    } while (!endsList(']'));
    return items;
}

JsonList Reader::object(int level) {
    JsonList items;
    std::unordered_set<std::string> keys;
    for (bool ended = false; !ended;) {
        const char first = next();
        if (first == '}' && (lenient || items.empty())) break;
        if (first != '"') fail("Missing key");
        const std::string key = string(level);
        if (next() != ':') fail("Expected ':'");
        items.push_back(value(next(), level));
        ended = endsList('}');
        // Keys serve only this check and are then dropped, so the caller must tell the values by
        // their order. Letter case is ignored: "a" and "A" clash.
        if (!keys.insert(platform::lower(key)).second) fail("Duplicate key '" + key + "' found");
    }
    return items;
}

bool Reader::endsList(char closing) {
    const char sign = next();
    if (sign != ',' && sign != closing) fail(std::string("Expected ',' or '") + closing + "'");
    return sign == closing;
}

JsonValue Reader::literal(Text word, JsonValue meaning) {
    if (!platform::sameText(text.substr(taken - 1, word.size()), word))
        fail("Unexpected '" + lastCharacter() + "'");
    taken += word.size() - 1;
    return meaning;
}

double Reader::number() {
    Text digits = text.substr(taken - 1, longestNumber);
    digits = digits.substr(0, digits.find_first_not_of("0123456789+-.xXabcdefABCDEF"));
    try {
        const double read = numberOf(digits);
        // Moves on only after success, so "[1e999]" fails at position 2, where the number starts.
        // The whole run is consumed even when its front alone counts: "12abc" gives 12.
        taken += digits.size() - 1;
        return read;
    } catch (const platform::Error& error) {
        fail(error.what());
    }
}

std::string Reader::string(int level) {
    std::string words;
    for (;;) {
        const Text run = rest().substr(0, rest().find_first_of("\"\\"));
        words += run;
        taken += run.size();
        const char stop = take();
        if (stop == '"') return words;
        // Only a string outside all lists is kept without its end, and it must be stored before
        // fail throws.
        if (stop == textEnd && level == 0) result.value = words;
        if (stop == textEnd) fail("Missing end of string");
        words += platform::utf8Of(escape());
    }
}

char32_t Reader::escape() {
    constexpr Text signs = "\"\\/bfnrt", meanings = "\"\\/\b\f\n\r\t";
    const char sign = take();
    if (sign == 'u') return wideCharacter();
    if (sign == 'x') return codeOf(2);
    // Both texts run in step: 'n' is at index 5 of signs, and index 5 of meanings is the line
    // feed.
    const std::size_t known = signs.find(sign);
    if (known == Text::npos) fail("Invalid escape");
    return meanings[known];
}

char32_t Reader::codeOf(std::size_t digits) {
    const auto code = hexadecimal(rest().substr(0, digits));
    // The length is checked too, since fewer digits at the end of the text would still read as a
    // number.
    if (!code || rest().size() < digits) fail("Invalid escape");
    taken += digits;
    return static_cast<char32_t>(*code);
}

// A character beyond 16 bits is written as two halves; one half alone is no character.
char32_t Reader::wideCharacter() {
    // For a code below halves the unsigned difference wraps round to a huge number, so one
    // comparison checks both ends.
    const auto isAmong = [](char32_t halves, std::uint64_t code) { return code - halves < halvesEach; };
    const char32_t first = codeOf(4);
    if (isAmong(secondHalves, first)) return replacementSign;
    if (!isAmong(firstHalves, first)) return first;
    // Looks ahead without taking anything: what follows a lone first half is then read in its own
    // right.
    if (!rest().starts_with("\\u") || !isAmong(secondHalves, hexadecimal(rest().substr(2, 4)).value_or(0)))
        return replacementSign;
    taken += 2;
    // For D83D and DE00 this is 0x10000 + 0x3D * 0x400 + 0x200 = 0x1F600.
    return 0x10000 + (first - firstHalves) * halvesEach + (codeOf(4) - secondHalves);
}

// The next character that is neither white space nor part of a comment.
char Reader::next() {
    for (;;) {
        // Undoes the extra count at the end, so that next may be called there again.
        taken = std::min(taken, text.size());
        const char sign = take();
        const bool isSpace = sign == ' ' || sign == '\t' || sign == '\n' || sign == '\r';
        if (!isSpace && !(sign == '/' && lenient && skipsComment())) return sign;
    }
}

bool Reader::skipsComment() {
    if (rest().starts_with('/')) {
        taken = std::min(text.find_first_of("\r\n", taken), text.size());
        return true;
    }
    if (!rest().starts_with('*')) return false;
    const std::size_t end = text.find("*/", taken + 1);
    if (end == Text::npos) fail("Unterminated comment");
    taken = end + 2;
    return true;
}

std::string Reader::lastCharacter() const {
    return platform::cut(text.substr(taken - 1), 1);
}

std::size_t Reader::position() const {
    const Text before = text.substr(0, taken - 1);
    const auto isBeyond16Bits = [](char byte) { return (byte & 0xF8) == 0xF0; };
    // Continuation bytes do not count, and a character of four bytes counts twice. Behind 11 bytes
    // that include one character of two bytes and one of four, the next is at 12 - 4 + 1 = 9.
    return taken - std::ranges::count_if(before, continuesCharacter) +
           std::ranges::count_if(before, isBeyond16Bits);
}

void Reader::fail(const std::string& what) {
    result.message = what + " at position " + std::to_string(position());
    throw Failure();
}

}  // namespace

JsonResult JsonParse(Text text, JsonMode mode) {
    return Reader(text, mode).read();
}

}  // namespace selvara
