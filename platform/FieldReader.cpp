/*
 * Cuts a text into fields with one position that only moves forward. field() takes a value and
 * steps over the separator behind it; afterComma remembers whether that was a comma, which means
 * that one more field is due, even an empty one at the end of the text.
 */
#include "FieldReader.h"

#include <algorithm>

#include "Error.h"
#include "Texts.h"

namespace platform {

std::string FieldReader::peekLine() {
    while (position < text.size()) {
        const std::size_t end = std::min(text.find_first_of("\r\n", position), text.size());
        std::string line = trimmed(Text(text).substr(position, end - position));
        if (!line.empty()) return line;
        skipLine();
    }
    return {};
}

void FieldReader::skipLine() {
    position = std::min(text.find_first_of("\r\n", position), text.size());
    // "\r\n" is one line end: this steps over the "\r", the next line over the "\n".
    if (text.compare(position, 2, "\r\n") == 0) ++position;
    if (position < text.size()) ++position;
    afterComma = false;
}

std::string FieldReader::field() {
    skipBlanks();
    // A file may end with an empty last field.
    if (position == text.size() && !afterComma) throw Error(errReadPastEnd, "Input past end of file");

    std::string value;
    if (position < text.size() && text[position] == '"') {
        const std::size_t quote = std::min(text.find('"', position + 1), text.size());
        value = text.substr(position + 1, quote - position - 1);
        // What stands between the closing quote and the separator is dropped. Without a closing
        // quote the value is the whole rest of the text.
        position = std::min(text.find_first_of(",\r\n", quote), text.size());
    } else {
        const std::size_t end = std::min(text.find_first_of(",\r\n", position), text.size());
        value = trimmed(Text(text).substr(position, end - position));
        position = end;
    }

    if (position < text.size() && text[position] == ',') {
        ++position;
        afterComma = true;
    } else {
        // Also clears afterComma, which ends the loop in lineFields().
        skipLine();
    }
    return value;
}

std::vector<std::string> FieldReader::fields(int count) {
    std::vector<std::string> values;
    while (count-- > 0) values.push_back(field());
    return values;
}

std::vector<std::string> FieldReader::lineFields() {
    std::vector<std::string> values;
    do values.push_back(field());
    while (afterComma);
    return values;
}

void FieldReader::skipBlanks() {
    // Stops at line ends, since they close an empty field.
    position = std::min(text.find_first_not_of(" \t", position), text.size());
}

}  // namespace platform
