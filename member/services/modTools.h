// Shared routines: notes, lists, the error log, and data files.
#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "platform/Error.h"
#include "platform/Host.h"

namespace selvara {

constexpr int SignOf(double value) {
    return value < 0 ? -1 : 1;
}

// A negative value counts as missing when the flag is set, and the other one is the answer.
std::int32_t MaxLong(std::int32_t a, std::int32_t b, bool negativeIsMissing = false);
std::int32_t MinLong(std::int32_t a, std::int32_t b, bool negativeIsMissing = false);

// Joins a note to those before it, which it ends with a full stop: AppendNote("Too long", "Check", "  ")
// gives "Too long.  Check".
std::string AppendNote(platform::Text notes, platform::Text addition, platform::Text separator);

// The smallest (for clients) and the largest number of a pick list, given as the texts of its entries. The
// smallest passes over a prompt ("Select ...") in the first entry.
std::string ListMinValue(const std::vector<std::string>& entries);
std::string ListMaxValue(const std::vector<std::string>& entries);

// Whether one of the arguments is this option, in any letter case.
bool hasOption(platform::Text commandLine, platform::Text option);

// Adds a line to the error log in the user's documents; with the flag it is shown too.
void LogError(platform::Host& host, const platform::Error& error, platform::Text extraText = {},
              bool show = false);

// Scrambles a data file's content, and turns scrambled content back. It hides the content from a casual look
// and protects nothing.
void ScrambleBuffer(std::string& content);
std::string readScrambled(const platform::Path& file);  // its plain content

// Writes the plain content of a scrambled data file into a new temporary file that only this user may read.
// The caller removes it with WipeFile.
platform::Path DescrambleToTemp(const platform::Host& host, const platform::Path& file);

// Overwrites the file with blanks and removes it.
void WipeFile(const platform::Path& file);

// Packs a database file and mends its indexes. False when it stays damaged or is of another kind. It is then
// as it was, as after an error.
bool mendDatabase(const platform::Path& file);
int CompactRepairDatabase(const platform::Path& file);  // the same, and answers 0 or the error's number

// Claims a name that no other process holds in the folder: the first character of the tag and some digits.
// The claim is a marker file of that name with ".tmp", which the caller removes.
std::string UniqueTempName(platform::Text tag, const platform::Path& folder);

}  // namespace selvara
