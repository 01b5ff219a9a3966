#include "KeyFilters.h"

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

}  // namespace

bool NumericOnly(char key, Sign sign, Text text, bool allSelected) {
    if (key == '-') return sign == Sign::any && (allSelected || !holds(text, key));
    return isOfNumber(key);
}

bool decimalOnly(char key, Sign sign, Text text, bool allSelected) {
    if (key == '.') return allSelected || !holds(text, key);
    return NumericOnly(key, sign, text, allSelected);
}

bool FeetInchKeyFilter(char key, Text text) {
    if (key == '-' || key == '/') return true;  // without it, "1-6" would be 16 feet
    return key == '\'' || key == '"' ? !holds(text, key) : isOfNumber(key);
}

bool GridFeetInchKeyFilter(char key, Text text) {
    return key == ' ' ? !holds(text, key) : FeetInchKeyFilter(key, text);
}

}  // namespace selvara
