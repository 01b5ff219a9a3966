/*
 * Judges single key strokes and whole texts for entry boxes, without keeping any state between
 * calls.
 */
#include "KeyFilters.h"

#include <algorithm>

#include "platform/Texts.h"

namespace trelvapi {

using namespace platform;

bool NumericKeyFilter(const Services& services, char key, Text extra, Text refused) {
    const auto isIn = [&](Text keys) { return findText(keys, {&key, 1}) != Text::npos; };
    // A refused character loses even when it is a digit or among the extra ones.
    if ((isIn("1234567890.\"\b") || isIn(extra)) && !isIn(refused)) return true;
    BeepUser(services);
    return false;
}

bool SignKeyFilter(const Services& services, char key, Text text, bool allSelected) {
    // A comma is compared with the end of the text only: "1,2" takes another comma, "1," does not.
    const bool repeats =
        key == ',' ? text.ends_with(key) : (key == '.' || key == '-') && text.find(key) != Text::npos;
    if (allSelected || !repeats) return true;
    BeepUser(services);
    return false;
}

bool KeyLengthLimit(const Services& services, char key, Text text, int maximum) {
    // With a maximum of 5, a text of 4 characters takes one more key and a text of 5 takes none.
    if (key == '\b' || cut(text, maximum - 1) == text) return false;
    services.host.beep();
    return true;
}

std::string LimitTextLength(Text text, int maximum) {
    const Text filled = text.substr(std::min(text.find_first_not_of(' '), text.size()));
    const std::string kept = cut(filled, maximum);
    // A text that fits without its leading blanks keeps them: at a maximum of 3, "  abc" stays as
    // it is, while "  abcd" becomes "abc".
    return kept == filled ? std::string(text) : kept;
}

}  // namespace trelvapi
