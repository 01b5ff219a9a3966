// The rules of a box with a few short lines, none of them blank. A line ends with a line feed, with or
// without a carriage return before it.
#pragma once
#include <vector>

#include "truss/jobfiles/UserInformation.h"

namespace trelvapi {

struct LineLimits {
    int maxChars = 50, maxLines = 7;  // those of the user information
    bool showMessage = false;         // in place of the beep
};

// A box with its text, in which a key is pressed.
struct TextInBox {
    platform::Text text;
    int selStart = 0, selLength = 0;  // in characters, from 0
};

// Splits the text into exactly maxLines lines, without their breaks and without "|". Further lines are
// dropped, with a message.
std::vector<std::string> SplitTextLines(Services& services, platform::Text text, int maxLines);
UserInformationLines TextBoxToLines(Services& services, platform::Text text);

// Whether the key passes; Enter is '\r'. A refusal beeps or says why.
bool CheckTextKey(Services& services, const TextInBox& box, char key, const LineLimits& limits = {});

}  // namespace trelvapi
