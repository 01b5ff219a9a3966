/*
 * Turns typed or stored text into what the program uses, and values into text for display: brand
 * names, lengths in feet, load types and numbered texts that refer to one another. Input that
 * cannot be used mostly gives a plain fallback, such as 0 or an empty text, instead of an error.
 */
#include "modArdeno.h"

#include <algorithm>
#include <cmath>

#include "DesignMethod.h"
#include "platform/Error.h"
#include "platform/Numbers.h"
#include "platform/Texts.h"

namespace selvara {
namespace {

using platform::Text;

constexpr Text digits = "0123456789.,";

struct BrandName {
    Text old, current;
};
// "Zanth-" must stand before "Zanth": "Zanth-10" becomes "Vek10", but in the other order it would
// become "Vek--10".
constexpr BrandName brandNames[] = {
    // clang-format off
    {"Zanth-",   "Vek"    },
    {"Zanth",    "Vek-"   },
    {"Plumara",  "Vostrel"},
    {"Ostrevik", "Vostrel"},
    {"Caldrin",  "Vostrel"},
    {"Vellumax", "Kestrum"},
    // clang-format on
};

std::string replaceInAnyCase(std::string text, Text word, Text by) {
    // The search goes on behind the inserted text, so a replacement that contained the word would
    // not be replaced again without end.
    for (std::size_t at = 0; (at = platform::findText(text, word, at)) != std::string::npos; at += by.size())
        text.replace(at, word.size(), by);
    return text;
}

// Takes the digits off the front of the text; 0 when it begins with none.
double takeNumber(Text& text) {
    const Text number = text.substr(0, text.find_first_not_of(digits));
    text.remove_prefix(number.size());
    // Commas are dropped as thousands separators, so "1,250" is 1250.
    return number.empty() ? 0 : platform::strictNumber(platform::replaceAll(number, ",", ""));
}

}  // namespace

std::string RewriteBrandNames(Text text) {
    std::string current(text);
    for (const BrandName& name : brandNames) current = platform::replaceAll(current, name.old, name.current);
    // Catches the spellings that the exact pass left, such as "ZANTH-"; the result has the table's
    // spelling.
    for (const BrandName& name : brandNames) current = replaceInAnyCase(current, name.old, name.current);
    return current;
}

// Reads 12' 6" as 12.5 feet. In "5.5-6" the text is cut at the dash after the decimals, which
// leaves 5.5 feet.
float ParseLength(Text typed) {
    std::string text = platform::trimmed(typed);
    // A single number with an inch mark alone is inches. Of two numbers the first is feet.
    const bool isSingle = text.find_first_of(digits, text.find_first_not_of(digits)) == Text::npos;
    // 6" becomes 0' 6" and gives 0.5, while a bare 6 stays 6 feet.
    if (isSingle && text.find('"') != Text::npos && text.find('\'') == Text::npos) text.insert(0, "0' ");
    // A number has one point, and what a dash parts from its decimals is no inches.
    if (const std::size_t point = text.find('.'); point != Text::npos)
        text.resize(std::min(text.find_first_of(".-", point + 1), text.size()));
    try {
        Text rest = text;
        const double feet = takeNumber(rest);
        // Without a second number the search gives npos; the limit then removes the whole rest,
        // and the inches are 0.
        rest.remove_prefix(std::min(rest.find_first_of(digits), rest.size()));
        const double inches = takeNumber(rest);
        return static_cast<float>(inches / platform::inchesPerFoot + feet);
    } catch (const platform::Error&) {
        return 0;
    }
}

std::string FormatLength(float feet) {
    constexpr int shownDecimals = 3;
    const float length = platform::roundEven(feet, 5);
    float wholeFeet = std::floor(length);
    float inches = (length - wholeFeet) * platform::inchesPerFoot;
    // Carries inches that would round up to 12. For 5.99999 feet they are 11.99988, and the text
    // would read 5'- 12.0" instead of 6'- 0.0".
    if (platform::roundEven(inches, shownDecimals) == platform::inchesPerFoot) {
        ++wholeFeet;
        inches = 0;
    }
    return platform::plain(wholeFeet) + "'- " + platform::format(inches, "##0.0##") + '"';
}

std::string lengthOrNothing(float feet) {
    return feet == 0 ? "" : FormatLength(feet);
}

std::string LoadTypeName(int loadType) {
    constexpr const char* names[] = {"Dead", "Floor", "Snow", "Roof", "Wind", "Quake"};
    // A number outside the range from Dead to Quake reads as "Dead". The type is the index, so the
    // names must keep the order of the type numbers.
    return names[loadType > Dead && loadType <= Quake ? loadType : Dead];
}

// Replaces references such as "</12>" by text 12, whose own references are resolved in later
// rounds. A missing text or a reference without ">" makes the whole answer empty.
std::string ExpandResourceText(const StringTable& texts, std::int32_t number) {
    if (number == 0) return {};
    try {
        std::string text = texts[number];
        // The limit ends texts that refer to each other in a circle; they too give an empty
        // answer.
        for (int references = 0; references < 100; ++references) {
            const std::size_t start = text.find("</");
            if (start == Text::npos) return text;
            const std::size_t end = text.find('>', start);
            if (end == Text::npos) return {};
            const std::string reference = text.substr(start, end + 1 - start);
            // Skips the "</", so that the number is read from "12>".
            const std::int32_t other = platform::toInt32(platform::leadingNumber(reference.substr(2)));
            text = platform::replaceAll(text, reference, texts[other]);
        }
    } catch (const platform::Error&) {
        // A text is missing.
    }
    return {};
}

double Log10(double value) {
    // Zero and negative values have no logarithm and give 0, which is also the answer for 1.
    return value > 0 ? std::log10(value) : 0;
}

}  // namespace selvara
