/*
 * Decides key by key what a field lets in, from the text it holds and whether all of that is
 * selected. Each filter settles its own marks first and leaves other keys to shared rules. A
 * change to joinsDigits therefore reaches all four.
 */
#include "KeyFilters.h"

#include <algorithm>

#include "platform/Texts.h"

namespace selvara {
namespace {

using platform::Text;

bool isOfNumber(char key) {
    return platform::isDigit(key) || key == '.';
}

bool holds(Text text, char key) {
    return text.find(key) != Text::npos;
}

// A key that is dropped beside digits makes another value of them: 15 of "1,5", and 6 feet of "6in".
bool joinsDigits(Text text, bool allSelected) {
    return !allSelected && std::ranges::any_of(text, platform::isDigit);
}

}  // namespace

bool NumericOnly(char key, Sign sign, Text text, bool allSelected) {
    // A second minus is dropped even beside digits: "-1" stays as it is.
    if (key == '-' && sign == Sign::any) return allSelected || !holds(text, key);
    return isOfNumber(key) || joinsDigits(text, allSelected);
}

bool decimalOnly(char key, Sign sign, Text text, bool allSelected) {
    if (key == '.') return allSelected || !holds(text, key);
    return NumericOnly(key, sign, text, allSelected);
}

bool FeetInchKeyFilter(char key, Text text, bool allSelected) {
    // A second foot mark is dropped after a lone "'", but passes after "6'".
    if (key == '\'' || key == '"') return !holds(text, key) || joinsDigits(text, allSelected);
    return key == '-' || key == '/' || isOfNumber(key) || joinsDigits(text, allSelected);
}

bool GridFeetInchKeyFilter(char key, Text text, bool allSelected) {
    return (key == ' ' && !holds(text, key)) || FeetInchKeyFilter(key, text, allSelected);
}

}  // namespace selvara
