// What all typed entries have in common: how they are read, and how one is refused.
#pragma once
#include <string>

#include "Editing.h"

namespace selvara {

// Throws the error that the user sees as "Selvara Error".
[[noreturn]] void refuseEntry(const std::string& reason);
[[noreturn]] void beepAndRefuse(Editing member, const std::string& reason);

// Refuses a text that is a number above 32000.
void checkNotTooLarge(platform::Text typed);

// An empty text is 0; any other one that is no number is refused.
float typedNumber(platform::Text typed);
// What is typed into a box for inches, as typedNumber() reads it: 4.5 for 4 1/2".
std::string inchesIn(platform::Text typed);
// A length in feet, under the same rules. More than six digits for the feet are refused too.
float typedLength(platform::Text typed);

}  // namespace selvara
