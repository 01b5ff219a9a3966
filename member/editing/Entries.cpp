#include "Entries.h"

#include <algorithm>
#include <cmath>
#include <regex>

#include "member/services/clsErrorHandle.h"
#include "member/services/modArdeno.h"
#include "platform/Numbers.h"
#include "platform/Texts.h"

namespace selvara {
namespace {

using platform::Text;

constexpr double largestEntry = 32000;
constexpr std::size_t mostDigitsForFeet = 6;
constexpr const char* tooLarge = "Input number is too large.";
constexpr Text ofNumber = "0123456789.";

std::vector<Text> numbersIn(Text text) {
    std::vector<Text> numbers;
    for (std::size_t from = 0; (from = text.find_first_of(ofNumber, from)) != Text::npos;) {
        numbers.push_back(text.substr(from, text.find_first_not_of(ofNumber, from) - from));
        from += numbers.back().size();
    }
    return numbers;
}

// A fraction of an inch rule is another way to write decimals of an inch. It is one of an inch before an inch
// mark, behind a foot mark, and behind feet and inches. Any other one stays as it is, to be refused. So does
// that of 8''-3/4'', which may stand behind either mark. Each part of the pattern has a largest length, as
// std::regex calls itself for each further digit, and a pasted text of 100,000 would end the program.
std::string withDecimals(const std::string& typed) {
    static const std::regex ways(
        R"re((\d{1,6}(?:'{1,2}[ -]{0,3}|[ -]{1,3}))??(?:(\d{1,4})(?: {1,2}| ?- ?))?)re"
        R"re((\d{1,2})/(2|4|8|16|32|64) ?("|''|))re");
    std::smatch parts;
    if (!std::regex_match(typed, parts, ways)) return typed;
    const std::string feet = parts.str(1), mark = parts.str(5);
    const bool isOfInch =
        feet.empty() ? !mark.empty() : parts[2].matched || std::ranges::count(feet, '\'') == 1;
    const auto number = [&](int part) { return platform::leadingNumber(parts.str(part)); };
    const double fraction = number(3) / number(4);
    if (!isOfInch || fraction <= 0 || fraction >= 1) return typed;
    return feet + platform::plain(number(2) + fraction) + mark;
}

// ParseLength makes something of any text: nothing of a word, 5 inches of "-5", 12 feet of "12.5.3" as of
// "12-6-3", 13 feet of "12.5 6.5", 7 feet 3 inches of "7 3 8", 12 inches of '12'- 6.0", and 7 feet of what
// typing behind the inch mark has made of 7'- 0.0".
bool isLength(Text text) {
    const std::vector<Text> numbers = numbersIn(text);
    const bool isZero = text.find_first_of("123456789") == Text::npos;
    return (numbers.size() == 1 || (numbers.size() == 2 && text.starts_with(numbers[0]))) &&
           std::ranges::count(numbers, ".") == 0 && std::ranges::count(text, '.') <= 1 &&
           text.find_first_not_of("0123456789.'\" -") == Text::npos && !text.starts_with('-') &&
           std::ranges::count(text, '-') <= 1 && text.find('-', text.find('.')) == Text::npos &&
           text.find_first_not_of("\" ", text.find('"')) == Text::npos && (isZero || ParseLength(text) != 0);
}

}  // namespace

void refuseEntry(const std::string& reason) {
    throw platform::Error(ownError, reason);
}

void beepAndRefuse(Editing member, const std::string& reason) {
    member.services.host.beep();
    refuseEntry(reason);
}

void checkNotTooLarge(Text typed) {
    if (platform::wholeNumber(typed).value_or(0) > largestEntry) refuseEntry(tooLarge);
}

float typedNumber(Text typed) {
    if (platform::trimmed(typed).empty()) return 0;
    const std::optional<double> number = platform::wholeNumber(typed);
    if (!number) refuseEntry('"' + std::string(typed) + "\" is not a number.");
    if (std::abs(*number) > std::numeric_limits<float>::max()) refuseEntry(tooLarge);
    return static_cast<float>(*number);
}

std::string inchesIn(Text typed) {
    std::string inches = platform::replaceAll(typed, "''", "\"");
    inches.resize(inches.find_last_not_of("\" ") + 1);
    inches = withDecimals(platform::trimmed(inches) + '"');
    inches.pop_back();
    return platform::isNumeric(inches) ? inches : std::string(typed);
}

float typedLength(Text typed) {
    const std::string entry = platform::trimmed(typed);
    // Two foot marks are an inch mark, but not in 11''- 0.0": there one was typed beside that of the text.
    const std::string text =
        platform::replaceAll(platform::replaceAll(withDecimals(entry), "''-", "'-"), "''", "\"");
    if (!text.empty() && !isLength(text))
        refuseEntry('"' + entry +
                    "\" is not a length. Write 12 6 1/2 for feet and inches, or 6 1/2\" for inches.");
    const std::size_t dash = text.find('-');  // behind the foot mark
    if (dash != Text::npos && dash > mostDigitsForFeet + 1) refuseEntry("Maximum of six digits for feet.");
    return ParseLength(text);
}

}  // namespace selvara
