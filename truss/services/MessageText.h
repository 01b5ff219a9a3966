// The text of a message or of a list line, which knows how grave it is.
#pragma once
#include <cstdint>
#include <optional>
#include <string>

#include "platform/Value.h"

namespace trelvapi {

// What the text database says of a text besides its words.
struct TextKind {
    std::int32_t MessageID = 0;  // the number of the text
    std::int32_t ErrorType = 0;  // enmErrorType
    bool Ignore = false;         // the user need not see it
    std::int32_t Location = 0;   // MessageOutputLocation

    bool operator==(const TextKind&) const = default;
};

// Plain words have no kind, and leave that of a text which they are joined to.
struct MessageText {
    MessageText() = default;
    MessageText(std::string words) : words(std::move(words)) {}
    MessageText(const char* words) : words(words) {}
    MessageText(std::string words, const std::optional<TextKind>& kind)
        : words(std::move(words)), kind(kind) {}

    bool empty() const { return words.empty(); }

    // A text that fails the truss outranks a warning, a warning a remark, and any of them a mere word; of two
    // alike the later one holds. It may be ignored only if both may.
    MessageText& operator+=(const MessageText& more);
    friend MessageText operator+(MessageText text, const MessageText& more) { return text += more; }

    // Replaces every occurrence of the part; letter case counts. What is put into the text counts for its
    // kind as if it had been added.
    friend MessageText replaceAll(const MessageText& text, platform::Text part, const MessageText& by);

    std::string words;
    std::optional<TextKind> kind;
};

}  // namespace trelvapi
