// Reading, rounding and writing numbers.
#include "Numbers.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <limits>

#include "Error.h"
#include "Texts.h"

namespace platform {
namespace {

[[noreturn]] void overflow() {
    throw Error(errOverflow, "Overflow");
}

// Passes a number through, so that it can wrap a result; infinity and NaN end in Error 6.
double finite(double number) {
    if (!std::isfinite(number)) overflow();
    return number;
}

// ---- Reading

struct Reading {
    double number = 0;       // infinite when it is too large
    std::size_t length = 0;  // of the text that was read; 0 when there is no number
};

Reading readNumber(Text text) {
    // The sign is taken off by hand because from_chars accepts no "+". The check of the next
    // character then keeps out "+-5" as well as "inf" and "nan", which from_chars would read.
    const bool sign = !text.empty() && (text[0] == '+' || text[0] == '-');
    const Text digits = text.substr(sign);
    if (digits.empty() || !(isDigit(digits[0]) || digits[0] == '.')) return {};

    double number = 0;
    const auto [end, problem] = std::from_chars(digits.data(), digits.data() + digits.size(), number);
    if (problem == std::errc::invalid_argument) return {};  // a point alone
    // Counted from the start of the text, so the sign is included and callers can compare it with
    // the size of the whole.
    const std::size_t length = end - text.data();
    if (problem == std::errc::result_out_of_range) {
        // from_chars reports too large and too small alike and leaves the number untouched, so the
        // sign of the exponent decides: "1E-999" becomes 0, "1E999" infinite.
        const bool tooSmall = lower(text.substr(0, length)).find("e-") != Text::npos;
        number = tooSmall ? 0 : std::numeric_limits<double>::infinity();
    }
    return {text[0] == '-' ? -number : number, length};
}

// Reads up to the first character that is no digit of the base. Without any digit the number stays
// 0; more than 64 bits are an overflow.
double readDigits(Text digits, int base) {
    std::uint64_t number = 0;
    const auto [end, problem] = std::from_chars(digits.data(), digits.data() + digits.size(), number, base);
    if (problem == std::errc::result_out_of_range) overflow();
    return static_cast<double>(number);
}

// "1,200" without its commas. A comma that groups no thousands stays, and spoils the number.
std::string withoutGrouping(Text text) {
    // Commas behind the point lie outside this part, so they group nothing and stay: "1.2,345" is
    // no number.
    const Text whole = text.substr(0, text.find('.'));
    const auto digitAt = [&](std::size_t place) { return place < whole.size() && isDigit(whole[place]); };
    std::string result;
    for (std::size_t i = 0; i < text.size(); ++i) {
        // A digit before and exactly three behind: the comma in "1,200" goes, the one in "12,5"
        // stays. In "1,234,567" the second comma ends the first group of three.
        const bool groups = text[i] == ',' && i > 0 && digitAt(i - 1) && digitAt(i + 1) && digitAt(i + 2) &&
                            digitAt(i + 3) && !digitAt(i + 4);
        if (!groups) result += text[i];
    }
    return result;
}

// ---- Writing

// The digits of a number, without the zeros at their end; none for 0.
struct Decimal {
    bool negative = false;
    // 1234.5 has the digits "12345" and point 4; 0.05 has "5" and point -1.
    std::string digits;
    int point = 0;  // digits before the decimal mark; below 0, zeros between the mark and the first digit

    // Puts back the zeros that the digits lack: 40 is held as "4" with point 2. Empty for a number
    // below 1.
    std::string whole() const {
        std::string text = digits.substr(0, std::max(point, 0));
        if (!text.empty()) text.resize(point, '0');
        return text;
    }
    std::string fraction() const {
        if (point < 0) return std::string(-point, '0') + digits;
        return digits.substr(std::min<std::size_t>(point, digits.size()));
    }
};

// With nothing but zeros the search gives npos, and npos + 1 is 0, so all digits go. The reset
// then clears the sign too, which is why no "-0" gets written.
void dropZeros(Decimal& number) {
    number.digits.erase(number.digits.find_last_not_of('0') + 1);
    if (number.digits.empty()) number = {};
}

// One digit before the mark and precision - 1 behind it make exactly the wanted number of digits,
// already rounded by to_chars.
Decimal decimalOf(double number, int precision) {
    finite(number);
    char text[32];  // "1.234567e-05"
    const char* end =
        std::to_chars(text, std::end(text), std::abs(number), std::chars_format::scientific, precision - 1)
            .ptr;
    const char* mark = std::find(text, text + precision + 2, 'e');
    int exponent = 0;
    // from_chars would stop at a "+", so it is stepped over; a "-" is read along.
    std::from_chars(mark + (mark[1] == '+' ? 2 : 1), end, exponent);

    // The exponent counts from behind the first digit, the point from before it: 1.234567e-05 has
    // point -4, four zeros and then the digits.
    Decimal result{number < 0, {text[0]}, exponent + 1};
    if (precision > 1) result.digits.append(text + 2, mark - text - 2);
    dropZeros(result);
    return result;
}

std::string plain(const Decimal& number, int precision) {
    if (number.digits.empty()) return "0";
    const std::string sign = number.negative ? "-" : "";
    std::string whole = number.whole(), fraction = number.fraction();

    // With 7 digits, 9999999 has point 7 and stays plain; 1E+07 has point 8.
    const bool veryLarge = number.point > precision;
    // With 7 digits, 0.00001 needs five decimals and stays plain, but 0.00001234 needs eight and
    // becomes 1.234E-05.
    const bool verySmall = number.point < -3 && static_cast<int>(fraction.size()) > precision;
    std::string exponent;
    if (veryLarge || verySmall) {
        const int power = number.point - 1;
        const std::string size = std::to_string(std::abs(power));
        // The power is written with at least two digits, as in "E-05".
        exponent = (power < 0 ? "E-" : "E+") + std::string(size.size() < 2, '0') + size;
        whole = number.digits.substr(0, 1);
        fraction = number.digits.substr(1);
    }
    return sign + (whole.empty() ? "0" : whole) + (fraction.empty() ? "" : "." + fraction) + exponent;
}

std::string withSignPlace(std::string text) {
    return text[0] == '-' ? text : " " + text;
}

// Works on the decimal digits, not on the binary value: 1.005 is "1005" here, so two decimals give
// 1.01, although the double lies slightly below 1.005.
void roundHalfUp(Decimal& number, int decimals) {
    // How many digits survive. 0 still allows a carry, as for 0.05 with one decimal, which becomes
    // 0.1; below 0 the number is too small and becomes 0.
    const int kept = number.point + decimals;
    if (kept >= static_cast<int>(number.digits.size())) return;
    const bool up = kept >= 0 && number.digits[kept] >= '5';
    number.digits.resize(std::max(kept, 0));
    if (up) {
        while (!number.digits.empty() && number.digits.back() == '9') number.digits.pop_back();
        // All kept digits were nines: 9.995 with two decimals leaves nothing, so a new first digit
        // starts one place higher and gives 10. The nines need no zeros in their place, since
        // whole() and the mask fill them in.
        if (number.digits.empty()) {
            number.digits = "0";
            ++number.point;
        }
        ++number.digits.back();
    }
    dropZeros(number);
}

// The digits before the point, by the mask's places before the point.
std::string wholeBy(Text mask, std::string digits) {
    const auto firstZero = std::find(mask.begin(), mask.end(), '0');
    // Places from the first "0" on, commas not counted: 1 for "#,##0", 2 for "00". Without a "0"
    // it is none, and 0.5 has no digit before its point.
    const std::size_t shown = (mask.end() - firstZero) - std::count(firstZero, mask.end(), ',');
    if (digits.size() < shown) digits.insert(0, shown - digits.size(), '0');
    if (mask.find(',') != Text::npos) {
        // Counts from the right and includes the commas already set, hence steps of 4: "1234567"
        // becomes "1234,567", then "1,234,567".
        for (std::size_t i = 3; i < digits.size(); i += 4) digits.insert(digits.size() - i, 1, ',');
    }
    return digits;
}

// The digits behind the point; they are no more than the mask's places.
std::string fractionBy(Text mask, std::string digits) {
    // Places up to the last "0" are filled; without one, npos + 1 makes it none.
    const std::size_t shown = mask.find_last_of('0') + 1;
    if (digits.size() < shown) digits.resize(shown, '0');
    return digits;
}

}  // namespace

double leadingNumber(Text text) {
    std::string dense;
    // Blanks go first, so that they may stand even within a prefix: "& O17" is 15.
    std::copy_if(text.begin(), text.end(), std::back_inserter(dense),
                 [](char c) { return c != ' ' && c != '\t' && c != '\n' && c != '\r'; });
    const std::string prefix = upper(Text(dense).substr(0, 2));
    if (prefix == "&H") return readDigits(Text(dense).substr(2), 16);
    if (prefix == "&O") return readDigits(Text(dense).substr(2), 8);
    return finite(readNumber(dense).number);
}

std::optional<double> wholeNumber(Text text) {
    const std::string number = withoutGrouping(trimmed(text));
    const Reading reading = readNumber(number);
    // Tested before finite(), so that "1E999 oak" counts as no number and not as an overflow.
    if (reading.length == 0 || reading.length < number.size()) return {};
    return finite(reading.number);
}

bool isNumeric(Text text) {
    try {
        return wholeNumber(text).has_value();
    } catch (const Error&) {  // too large to be one
        return false;
    }
}

double strictNumber(Text text) {
    const std::optional<double> number = wholeNumber(text);
    if (!number) throw Error(errTypeMismatch, "Type mismatch");
    return *number;
}

template <class Whole>
static Whole toWhole(double number) {
    const double nearest = std::nearbyint(number);  // halves to even
    constexpr double least = std::numeric_limits<Whole>::min(), most = std::numeric_limits<Whole>::max();
    // The range is tested after rounding: 32767.4 fits 16 bits, 32767.5 becomes 32768 and does
    // not. Written as a negation because NaN fails both comparisons.
    if (!(nearest >= least && nearest <= most)) overflow();
    return static_cast<Whole>(nearest);
}

std::int16_t toInt16(double number) {
    return toWhole<std::int16_t>(number);
}
std::int32_t toInt32(double number) {
    return toWhole<std::int32_t>(number);
}

double roundEven(double number, int decimals) {
    static constexpr double powers[] = {1,   1e1, 1e2,  1e3,  1e4,  1e5,  1e6,  1e7,
                                        1e8, 1e9, 1e10, 1e11, 1e12, 1e13, 1e14, 1e15};
    if (decimals < 0 || decimals >= static_cast<int>(std::size(powers)))
        throw Error(errInvalidArgument, "Invalid number of decimals");
    // The product is itself rounded: 2.675 gives 267.5 and ends as 2.68, while 1.005 gives
    // slightly less than 100.5 and ends as 1.
    const double scaled = number * powers[decimals];
    // From 2^52 on a double has no fraction. The negation also sends NaN back unchanged.
    if (!(std::abs(scaled) < 0x1p52)) return number;  // too large to have more decimals than these
    return std::nearbyint(scaled) / powers[decimals];
}

double widened(float number) {
    finite(number);
    char text[32];
    // Without a precision, to_chars writes the shortest text that reads back as the same single.
    const char* end = std::to_chars(text, std::end(text), number).ptr;
    double result = 0;
    std::from_chars(text, end, result);
    return result;
}

std::string plain(float number) {
    return plain(decimalOf(number, 7), 7);
}
std::string plain(double number) {
    return plain(decimalOf(number, 15), 15);
}

std::string signedText(float number) {
    return withSignPlace(plain(number));
}
std::string signedText(double number) {
    return withSignPlace(plain(number));
}

std::string format(double number, Text mask) {
    constexpr Text places = "0#.,";
    const std::size_t begin = std::min(mask.find_first_of(places), mask.size());
    // Without any place in the mask, both ends lie at its size: the body is empty and the whole
    // mask is copied as text.
    const std::size_t end = std::max(mask.find_last_of(places) + 1, begin);
    const Text body = mask.substr(begin, end - begin);
    const std::size_t point = std::min(body.find('.'), body.size());
    const bool hasPoint = point < body.size();
    const Text wholeMask = body.substr(0, point), fractionMask = body.substr(point + hasPoint);

    Decimal decimal = decimalOf(number, 15);
    // Moving the point keeps the decimal digits exact, where a multiplication could disturb them:
    // 0.285 becomes 28.5, and "0%" gives "29%".
    if (mask.find('%') != Text::npos) decimal.point += 2;
    // Before the parts are taken, because a carry can add a digit before the point and a result of
    // 0 loses its sign.
    roundHalfUp(decimal, static_cast<int>(fractionMask.size()));

    std::string text(mask.substr(0, begin));
    if (decimal.negative) text += '-';
    text += wholeBy(wholeMask, decimal.whole());
    if (hasPoint) text += '.' + fractionBy(fractionMask, decimal.fraction());
    return text.append(mask.substr(end));
}

}  // namespace platform
