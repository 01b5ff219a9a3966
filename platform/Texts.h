// Comparing, searching and cutting texts. Letter case counts for ASCII letters only.
#pragma once
#include <string>
#include <vector>

#include "Value.h"

namespace platform {

inline bool isDigit(char c) {
    return c >= '0' && c <= '9';
}

std::string upper(Text text);
std::string lower(Text text);
std::string trimmed(Text text);              // without the blanks at both ends
std::string cut(Text text, int characters);  // its first ones

bool sameText(Text a, Text b);                                     // without regard to letter case
std::size_t findText(Text text, Text part, std::size_t from = 0);  // the same; npos when absent
inline bool hasText(Text text, Text part) {                        // the same
    return findText(text, part) != Text::npos;
}

// Letter case counts.
inline bool contains(Text text, Text part) {
    return text.find(part) != Text::npos;
}
std::string replaceAll(Text text, Text part, Text by);

std::vector<std::string> split(Text text, Text separator);  // "a,,b" has three fields, "" one empty one
std::string join(const std::vector<std::string>& fields, Text separator);

// Puts a text in the place of the mask's "@" signs, at least as wide as they are: at the right end, or at the
// left one when the mask begins with "!". ("7" by "@@@=" gives "  7=".)
std::string format(Text text, Text mask);

// The whole text fits the pattern: "*" any run, "?" one character, "#" one digit, "[abc]", "[a-z]" and
// "[!a-z]" one character of a list, or none of it.
bool matches(Text text, Text pattern);

// Old text files hold code page 1252; inside, texts are UTF-8.
std::string fromCodePage1252(Text bytes);
std::string toCodePage1252(Text text);  // "?" for a character that the page lacks

std::string utf8Of(char32_t character);  // as the bytes that texts hold

}  // namespace platform
