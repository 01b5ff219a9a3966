/*
 * Reads the installed text file once into a map and answers lookups from it. A malformed line or a
 * repeated number stops the loading with an error, so a table that was built from a file is
 * complete.
 */
#include "StringTable.h"

#include "platform/Error.h"
#include "platform/Files.h"
#include "platform/Numbers.h"
#include "platform/Texts.h"

namespace selvara {

using platform::Error;
using platform::Text;

// Each line is a number, a tab and the text in quotes; "#" opens a comment.
StringTable::StringTable(const platform::Path& file) {
    for (const std::string& line : platform::split(platform::readFile(file), "\n")) {
        if (line.empty() || line.front() == '#') continue;
        const std::size_t tab = line.find('\t');
        // The least that passes is a tab and two quotes, which is an empty text. The length test
        // keeps a single quote from serving as both the opening and the closing one.
        if (tab == std::string::npos || line.size() < tab + 3 || line[tab + 1] != '"' || line.back() != '"')
            throw Error(platform::errTypeMismatch,
                        file.string() + ": \"" + line + "\" is no text with its number");
        const std::int32_t number = platform::toInt32(platform::strictNumber(line.substr(0, tab)));
        // Cuts off both quotes: in 12, tab, "Roof" the tab is at 2 and the size is 9, which leaves
        // 4 characters from position 4.
        const Text quoted = Text(line).substr(tab + 2, line.size() - tab - 3);
        if (!texts.emplace(number, platform::replaceAll(quoted, "\"\"", "\"")).second)
            throw Error(platform::errKeyExists, file.string() + " has two texts " + std::to_string(number));
    }
}

const std::string& StringTable::operator[](std::int32_t number) const {
    const auto found = texts.find(number);
    if (found == texts.end()) throw Error(326, "There is no text " + std::to_string(number) + ".");
    return found->second;
}

}  // namespace selvara
