// What a builder of messages answers, and the wordings that several of them share.
#pragma once
#include <algorithm>
#include <initializer_list>

#include "MessageContext.h"
#include "TextNumbers.h"
#include "platform/Numbers.h"
#include "platform/Texts.h"
#include "truss/services/MessageLists.h"

namespace trelvapi {

struct MessageLine {
    MessageLine(MessageText text, std::optional<MessageList> list = {}) : text(std::move(text)), list(list) {}

    MessageText text;
    std::optional<MessageList>
        list;  // where the finding decides that, and not the builder's place in the table
};

// What a builder answers; empty when there is nothing to say. The lines of one answer are filed with one
// kind.
using MessageLines = std::vector<MessageLine>;

MessageLines lineIf(const MessageContext& context, bool applies, TextId text);

// The heading, a blank, and the entries with commas between them; no line without entries.
MessageLines listLine(const MessageContext& context, TextId heading, const std::vector<std::string>& entries);

// "<ENDS>" in the text becomes "left end", "right end" or "both ends"; no line for neither.
MessageLines lineForEnds(const MessageContext& context, ByEnd<bool> applies, TextId text);

// The text, a blank, and inches in the designer's unit.
MessageText withLength(const MessageContext& context, TextId text, double inches, platform::Text mask = {});

// Words a force in the designer's unit, which a text names where it has "<UNIT>".
std::string forceText(const MessageContext& context, double pounds);
MessageText withForceUnit(const MessageContext& context, TextId text);

// Whether a client does not get to see the line: it may be ignored, and the engine works for a client.
bool isHiddenFromClient(const MessageContext& context, const MessageText& line);

// Whether the end has one of these clips.
bool hasClip(const TrussInput& input, End end, std::initializer_list<int> clipIDs);

template <class Question>
ByEnd<bool> askBothEnds(Question holdsAt) {
    return {holdsAt(End::left), holdsAt(End::right)};
}

template <class Question>
bool atEitherEnd(Question holdsAt) {
    return std::ranges::any_of(bothEnds, holdsAt);
}

}  // namespace trelvapi
