/*
 * Names the successor that is written beside a file, recognises such names, and clears away those
 * left behind. The process number in the name keeps the successors of two running programs apart.
 */
#include "UnfinishedFiles.h"

#include <unistd.h>

#include <algorithm>
#include <string>

namespace platform {

namespace fs = std::filesystem;

std::string fittingName(Text name, Text ending) {
    constexpr std::size_t longest = 255, reserve = 15;  // bytes
    // With ".txt" as ending, 236 bytes remain for the name. The inner min() keeps the subtraction
    // from wrapping when the ending alone is longer than 240.
    std::size_t end = std::min(name.size(), longest - reserve - std::min(longest - reserve, ending.size()));
    const auto isInsideCharacter = [&] { return end < name.size() && (name[end] & 0xC0) == 0x80; };
    while (end > 0 && isInsideCharacter()) --end;
    return std::string(name.substr(0, end)).append(ending);
}

Path unfinishedName(const Path& file) {
    return file.string() + "." + std::to_string(::getpid()) + ".new";
}

bool isUnfinished(const Path& entry) {
    if (entry.extension() != ".new" && entry.extension() != ".new-journal") return false;
    // For "A.txt.4711.new" the stem is "A.txt.4711" and its extension ".4711"; behind the dot
    // there must be digits only.
    const std::string process = entry.stem().extension();
    return process.size() > 1 && process.find_first_not_of("0123456789", 1) == std::string::npos;
}

void removeUnfinished(const Path& file) {
    // The dot keeps "A.txt" from claiming "A.txt2.4711.new". A folder that cannot be read gives
    // the end iterator, and so no removal.
    const std::string beginning = file.filename().string() + ".";
    std::error_code problem, stays;
    for (fs::directory_iterator entry(file.parent_path(), problem), end; entry != end;
         entry.increment(problem)) {
        const Path& other = entry->path();
        if (other.filename().native().starts_with(beginning) && isUnfinished(other)) fs::remove(other, stays);
    }
}

}  // namespace platform
