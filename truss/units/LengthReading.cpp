#include "LengthReading.h"

#include <algorithm>
#include <regex>

#include "Arithmetic.h"
#include "Units.h"
#include "platform/Error.h"
#include "platform/Numbers.h"
#include "platform/Texts.h"

namespace trelvapi {

using namespace platform;

namespace {

constexpr auto npos = Text::npos;
constexpr Text feetMark = "'", inchMark = "\"";

// What stands before and behind a position, without the blanks around them.
std::pair<std::string, std::string> cutAt(Text text, std::size_t position) {
    if (position == npos) return {trimmed(text), ""};
    return {trimmed(text.substr(0, position)), trimmed(text.substr(position + 1))};
}

std::size_t endOfFeet(Text text) {
    return contains(text, feetMark) ? text.find(feetMark) : text.find(' ');
}

// Writes the words for units as marks, so that "6 IN", "6 inches" and 6'' are one text, and a fraction
// without blanks.
std::string withMarks(Text typed) {
    // clang-format off
    constexpr std::pair<Text, Text> words[] = {
        {"FEET", "'"}, {"FOOT", "'"}, {"FT.", "'"}, {"FT", "'"}, {"’", "'"}, {"′", "'"},
        {"INCHES", "\""}, {"INCH", "\""}, {"IN.", "\""}, {"IN", "\""}, {"”", "\""}, {"″", "\""},
        {"''\"", "\""}, {"M.", "M"}, {" /", "/"}, {"/ ", "/"},
    };
    // clang-format on
    std::string text = upper(trimmed(typed));
    for (const auto& [word, mark] : words) text = replaceAll(text, word, mark);
    // In 11'' 6.0" a foot mark was typed beside that of the text.
    text = replaceAll(text, "''", contains(text, inchMark) ? feetMark : inchMark);
    while (contains(text, " '") || contains(text, " \"")) {
        text = replaceAll(replaceAll(text, " '", feetMark), " \"", inchMark);
    }
    return text;
}

bool takeMinus(std::string& text) {
    if (!text.starts_with('-')) return false;
    text = trimmed(text.substr(1));
    return true;
}

// Whether each digit counts as it stands there. That is so in these ways to write a length alone: "1-6" may
// be meant for feet and inches, or for a sum. N is a number, and I what may stand for inches.
bool isReadToItsEnd(const std::string& text) {
    constexpr Text lengths = R"(\+?((\d{1,3}( \d{3})+(\.\d*)?|N) *[KM]?M|N'|\d*' *I'?|(\d+ +)?I)["]*)";
    constexpr Text inches = R"((\d+ +\d+|(\d+ +)?\d+/\d+|N))", number = R"((\d+\.?\d*|\.\d+))";
    static const std::regex ways(replaceAll(replaceAll(lengths, "I", inches), "N", number));
    return std::regex_match(text, ways);
}

// Whether it is digits with a point or none, and maybe an inch mark: there is nothing to normalise.
bool isPlainNumber(Text text) {
    if (text.ends_with(inchMark)) text.remove_suffix(1);
    const auto others = std::ranges::count_if(text, [](char c) { return !isDigit(c); });
    return !text.empty() && (others == 0 || (others == 1 && contains(text, ".")));
}

// Puts inches in the place of each "[feet inches sixteenths]", and of a number that is added to one as feet.
std::string withBracketsRead(Text text) {
    std::string result;
    bool inside = false;
    for (const std::string& field : split(replaceAll(text, "]", "["), "[")) {
        if (inside) {
            std::string length = trimmed(field);
            const std::string sign = takeMinus(length) ? "-" : "";
            if (!isReadToItsEnd(length)) return {};
            result += "(" + sign + plain(*inchesOf(length, lengthFraction)) + ")";
        } else {
            result += isNumeric(replaceAll(field, " ", "")) ? field + "*12" : field;
        }
        inside = !inside;
    }
    return result;
}

// The one unit that a sum names, or none. Nothing when it names two: its numbers are added as they stand.
std::optional<Text> unitOfSum(std::string text) {
    Text named;
    for (const Text unit : {Text("MM"), Text("KM"), Text("M"), feetMark, inchMark}) {
        if (!contains(text, unit)) continue;
        if (!named.empty()) return {};
        named = unit;
        text = replaceAll(text, unit, "");
    }
    return named;
}

std::optional<std::string> workedOut(Text expression) {
    const bool hasBrackets = contains(expression, "[");
    const std::string sum = hasBrackets ? withBracketsRead(expression) : std::string(expression);
    const std::optional<Text> unit = unitOfSum(hasBrackets ? sum + "\"" : sum);
    if (!unit) return {};
    const std::optional<double> value = evaluate(replaceAll(replaceAll(sum, "=", " "), *unit, " "));
    if (!value) return {};
    return plain(*value).append(*unit);
}

double fractionOf(Text text) {
    const auto [above, below] = cutAt(text, text.find('/'));
    const double denominator = toInt16(leadingNumber(below.substr(0, below.find(' '))));
    if (denominator == 0) throw Error(errDivisionByZero, "A fraction has the denominator 0.");
    return toInt16(leadingNumber(above)) / denominator;
}

// Reads texts like 1/2, 6 1/2, 10'1/2, 10'6 1/2 and 10 6 1/2.
double readWithFraction(Text text) {
    const std::size_t wholeLength = text.find_last_of(" '", text.find('/')) + 1;
    const std::string whole = trimmed(text.substr(0, wholeLength));
    auto [feet, inches] = cutAt(whole, endOfFeet(whole));
    if (endOfFeet(whole) == npos) std::swap(feet, inches);
    return inchesPerFoot * toInt32(leadingNumber(feet)) + toInt32(leadingNumber(inches)) +
           fractionOf(text.substr(wholeLength));
}

// Reads texts like 10.5' and 10'6.5".
double readWithDecimals(Text text) {
    if (text.find('.') < endOfFeet(text)) return leadingNumber(text) * inchesPerFoot;
    const auto [feet, inches] = cutAt(text, endOfFeet(text));
    return inchesPerFoot * toInt32(leadingNumber(feet)) + leadingNumber(inches);
}

double fromMillimetres(double number, double millimetresEach = 1) {
    return number * millimetresEach / millimetresPerInch;
}

double numberIn(double number, int unit) {
    if (unit == lengthMillimetres) return fromMillimetres(number);
    if (unit == lengthMetres) return fromMillimetres(number, millimetresPerMetre);
    return unit == lengthFeet ? number * inchesPerFoot : number;
}

std::optional<double> readBareDecimal(double number, int source) {
    switch (source) {
        case lengthFraction:
        case lengthFeetDecimalInches:
        case lengthAsTyped:
            return number * inchesPerFoot;
        case lengthKilometres:
            return fromMillimetres(number, millimetresPerKilometre);
        default:
            if (source != baseUnit && (source < lengthFraction || source > lengthAsTyped)) return {};
            return numberIn(number, source);
    }
}

double readBareWhole(double number, int source) {
    if (source == lengthMillimetres) return numberIn(number, source);
    if (source == lengthMetres || source == lengthKilometres) return numberIn(number, lengthMetres);
    const bool inInches = source == lengthInches || source == lengthInches2 || source == baseUnit;
    return inInches ? number : number * inchesPerFoot;
}

}  // namespace

std::optional<TypedLength> normalisedLength(Text typed) {
    if (isPlainNumber(typed)) return TypedLength{std::string(typed), false};
    constexpr std::size_t longest = 100;  // as the pattern takes some of the stack for each character
    if (typed.size() > longest || mayGroupThousands(typed)) return {};
    std::string text = withMarks(CommaToDot(typed));
    if (contains(text, "E") && isNumeric(text)) text = format(strictNumber(text), ".##############");

    if (contains(text, "[") || contains(text, "=")) {
        if (const auto value = workedOut(text)) return TypedLength{*value, false};
        return {};
    }
    const bool negative = takeMinus(text);
    if (!isPlainNumber(text) && !isReadToItsEnd(text)) return {};  // the former is quick
    return TypedLength{text, negative};
}

std::optional<double> inchesOf(Text text, int source) {
    if (contains(text, "KM")) return fromMillimetres(leadingNumber(text), millimetresPerKilometre);
    if (contains(text, "MM")) return fromMillimetres(leadingNumber(text));
    if (contains(text, "M")) return fromMillimetres(leadingNumber(text), millimetresPerMetre);
    if (contains(text, "/")) return readWithFraction(text);
    if (endOfFeet(text) != npos) {
        return contains(text, ".") ? readWithDecimals(text) : FeetInchSixteenthsToInches(text);
    }
    const double number = leadingNumber(text);
    if (contains(text, inchMark)) return number;
    if (contains(text, ".")) return readBareDecimal(number, source);
    return contains(text, "-") ? numberIn(number, source) : readBareWhole(number, source);
}

double FeetInchSixteenthsToInches(Text typed) {
    std::string text = withMarks(replaceAll(replaceAll(typed, "[", ""), "]", ""));
    const double sign = takeMinus(text) ? -1 : 1;
    const auto single = [](Text number) -> double { return static_cast<float>(leadingNumber(number)); };
    if (endOfFeet(text) == npos) return sign * single(text);

    const auto [feet, rest] = cutAt(text, endOfFeet(text));
    const auto [inches, last] = cutAt(rest, rest.find_first_of(" \""));
    const auto valueOf = [&](Text part, double partsPerInch) {
        return contains(part, "/") ? fractionOf(part) : single(part) / partsPerInch;
    };
    return sign * (inchesPerFoot * single(feet) + valueOf(inches, 1) + valueOf(last, sixteenthsPerInch));
}

double FeetInchesToInches(Text typed) {
    const std::string text = withMarks(typed);
    if (endOfFeet(text) == npos) return toInt32(leadingNumber(text));
    const auto [feet, rest] = cutAt(text, endOfFeet(text));
    return inchesPerFoot * toInt32(leadingNumber(feet)) +
           toInt32(leadingNumber(rest.substr(0, rest.find(' '))));
}

}  // namespace trelvapi
