// What a reader or a check has found wrong, as one text of numbered lines.
#pragma once
#include <string>

#include "MessageRoutine.h"

namespace trelvapi {

struct ErrorLines {
    MessageText text;
    int count = 0;

    bool any() const { return count > 0; }

    // Adds the line under the next number, as "3. The line", with a line break behind it.
    void add(const MessageText& line) { addBehindNumber(". " + line + lineBreak); }

    // These two are for wordings that bring their own separator; the second puts a line break before the
    // number.
    void addBehindNumber(const MessageText& wording) { text += std::to_string(++count) + wording; }
    void addOnNewLine(const MessageText& wording) {
        text += lineBreak;
        addBehindNumber(wording);
    }

    bool operator==(const ErrorLines&) const = default;
};

}  // namespace trelvapi
