/*
 * Holds a text of several lines to its limits, either as a whole or one key at a time. Both paths
 * split at the same breaks. A whole text is cut or padded to the wanted number of lines, while a
 * key is passed or refused against the text as it stood before the key, which is not changed here.
 */
#include "CtrlText.h"

#include <algorithm>

#include "platform/Numbers.h"
#include "platform/Texts.h"
#include "truss/jobfiles/StoredField.h"

namespace trelvapi {

using namespace platform;

namespace {

// After a last break comes an empty line.
std::vector<std::string> SplitLines(Text text) {
    return split(replaceAll(text, lineBreak, "\n"), "\n");
}

void inform(Services& services, Text text, const char* title = productName) {
    services.messages.ReportMessage(std::string(text), boxInformation, {.title = title});
}

std::string tooManyLines(int maxLines) {
    return plain(maxLines) + " lines maximum";
}

// Answers False whichever way it tells the user, so that a check can end in "|| refuseKey(...)".
bool refuseKey(Services& services, const LineLimits& limits, Text why) {
    if (limits.showMessage)
        inform(services, why);
    else
        services.host.beep();
    return false;
}

bool CheckLineCount(Services& services, const std::vector<std::string>& lines, const LineLimits& limits) {
    return std::ssize(lines) < limits.maxLines || refuseKey(services, limits, tooManyLines(limits.maxLines));
}

// The last line is still being written.
bool checkBlankLines(Services& services, const std::vector<std::string>& lines) {
    // Needs at least one line in the list. "a\n \n" splits into "a", " " and "", and the second
    // counts as blank.
    const auto blanks = std::count_if(lines.begin(), lines.end() - 1,
                                      [](const std::string& line) { return trimmed(line).empty(); });
    for (int blank = 0; blank < blanks; ++blank)
        inform(services, "Blank lines are not allowed", "User Information");
    return blanks == 0;
}

// The line of a position, counted from 0.
std::size_t LineOfPosition(const TextInBox& box) {
    return std::ranges::count(cut(box.text, box.selStart), '\n');
}

// The line must have room for one more character, so with a maximum of 50 it may hold 49 before
// the key.
bool CheckLineLength(Services& services, Text line, const LineLimits& limits) {
    return cut(line, limits.maxChars - 1) == line ||
           refuseKey(services, limits, plain(limits.maxChars) + " maximum characters per line");
}

}  // namespace

std::vector<std::string> SplitTextLines(Services& services, Text text, int maxLines) {
    std::vector<std::string> lines = SplitLines(replaceAll(text, fieldSeparator, ""));
    // A break at the very end starts no further line: seven lines that end in a break stay seven
    // and bring no message.
    if (lines.back().empty()) lines.pop_back();
    if (std::ssize(lines) > maxLines) inform(services, tooManyLines(maxLines));
    // Drops the lines beyond the maximum, or adds empty ones up to it.
    lines.resize(maxLines);
    return lines;
}

UserInformationLines TextBoxToLines(Services& services, Text text) {
    UserInformationLines lines;
    std::ranges::copy(SplitTextLines(services, text, static_cast<int>(lines.entries.size())), lines.begin());
    return lines;
}

bool CheckTextKey(Services& services, const TextInBox& box, char key, const LineLimits& limits) {
    if (key == *fieldSeparator) {
        services.host.beep();
        return false;
    }
    // Comes after the test for the separator, which is refused even over a selection, and before
    // the limits, so that a full line can still be edited.
    if (box.selLength > 0 || key == '\b') return true;

    const std::vector<std::string> lines = SplitLines(box.text);
    if (key != '\r') return CheckLineLength(services, lines[LineOfPosition(box)], limits);
    // Kept in a variable so that the blank lines are reported even when there is no room for
    // another line.
    const bool hasRoom = CheckLineCount(services, lines, limits);
    return checkBlankLines(services, lines) && hasRoom;
}

}  // namespace trelvapi
