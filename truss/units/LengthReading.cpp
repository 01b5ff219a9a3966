#include "LengthReading.h"

#include <algorithm>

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
constexpr Text foreignCharacters = "ABCDEGHJLOPQRSUVWXYZ`~!@#$%&_|\\{};:<>?";

// What stands before and behind a position, without the blanks around them.
std::pair<std::string, std::string> cutAt(Text text, std::size_t position) {
    if (position == npos) return {trimmed(text), ""};
    return {trimmed(text.substr(0, position)), trimmed(text.substr(position + 1))};
}

std::size_t endOfFeet(Text text) {
    return contains(text, feetMark) ? text.find(feetMark) : text.find(' ');
}

// Writes the words for units as marks, so that "6 IN", "6IN" and 6" are one text.
std::string withMarks(Text typed) {
    std::string text = replaceAll(replaceAll(upper(trimmed(typed)), "FT", feetMark), "IN", inchMark);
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

// The text with one feet mark at most, nothing behind the inch mark, and no blanks around the stroke of a
// fraction.
std::string tidied(std::string text) {
    if (!contains(text, feetMark) && contains(text, ".") && text.find(' ') < text.find('.'))
        text[text.find(' ')] = '\'';
    if (contains(text, feetMark)) {
        const auto [feet, inches] = cutAt(text, text.find(feetMark));
        text = feet + "'" + trimmed(replaceAll(inches, feetMark, ""));
    }
    if (const auto mark = text.find(inchMark); mark != npos && mark > 0) text.resize(mark + 1);
    if (text.ends_with(']')) text.pop_back();
    return replaceAll(replaceAll(text, " /", "/"), "/ ", "/");
}

// Whether all of the text is read. That is not so for the 900 of 24.000"900, the last point of 96.01.5, and
// the half inch of 3.5 3/8.
bool isReadToItsEnd(Text text) {
    constexpr Text digits = "0123456789";
    if (contains(text, inchMark) && text.find_first_of(digits, text.find(inchMark)) != npos) return false;
    const std::size_t point = text.find('.');
    if (point == npos) return true;
    const std::size_t end = text.find_first_not_of(digits, point + 1);
    return !contains(text, "/") && (end == npos || text[end] != '.');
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
        const std::string term = replaceAll(field, " ", "");
        if (inside) {
            result += "(" + plain(FeetInchSixteenthsToInches(field, inchesPerFoot)) + ")";
        } else {
            result += isNumeric(term) ? term + "*12" : term;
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
    std::string sum = hasBrackets ? withBracketsRead(expression) : std::string(expression);
    const std::optional<Text> unit = unitOfSum(hasBrackets ? sum + "\"" : sum);
    std::erase_if(sum, [](char c) { return contains("= MKINFT'\"", {&c, 1}); });
    const std::optional<double> value = evaluate(sum);
    if (!unit || !value) return {};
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
    const bool feetAlone =
        contains(text, feetMark) ? text.find(feetMark) > text.find('.') : !contains(text, inchMark);
    if (feetAlone) return leadingNumber(text) * inchesPerFoot;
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
    if (mayGroupThousands(typed)) return {};
    std::string text = withMarks(CommaToDot(typed));
    if (contains(text, "E") && isNumeric(text)) text = format(strictNumber(text), ".##############");
    if (text.find_first_of(foreignCharacters) != npos) return {};

    const bool negative = !contains(text, "=") && takeMinus(text);
    if (!contains(text, "[") && !contains(text, "=")) {
        if (contains(text, "-")) return {};  // "1-6" may be meant for feet and inches, or for a sum
        if (!isReadToItsEnd(text)) return {};
        return TypedLength{tidied(text), negative};
    }
    if (const auto value = workedOut(text)) return TypedLength{*value, negative};
    return {};
}

std::optional<double> inchesOf(Text text, int source) {
    if (contains(text, "KM")) return fromMillimetres(leadingNumber(text), millimetresPerKilometre);
    if (contains(text, "MM")) return fromMillimetres(leadingNumber(text));
    if (contains(text, "M")) return fromMillimetres(leadingNumber(text), millimetresPerMetre);
    if (contains(text, "/")) return readWithFraction(text);
    if (endOfFeet(text) != npos) {
        return contains(text, ".") ? readWithDecimals(text) : FeetInchSixteenthsToInches(text, 1);
    }
    const double number = leadingNumber(text);
    if (contains(text, inchMark)) return number;
    if (contains(text, "."))
        return contains(text, "F") ? numberIn(number, source) : readBareDecimal(number, source);
    return contains(text, "-") ? numberIn(number, source) : readBareWhole(number, source);
}

double FeetInchSixteenthsToInches(Text typed, double bareNumberInches) {
    std::string text = withMarks(replaceAll(replaceAll(typed, "[", ""), "]", ""));
    const double sign = takeMinus(text) ? -1 : 1;
    const auto single = [](Text number) -> double { return static_cast<float>(leadingNumber(number)); };
    if (endOfFeet(text) == npos)
        return sign * single(text) * (contains(text, inchMark) ? 1 : bareNumberInches);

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
