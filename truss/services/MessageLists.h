// The lists in which a design leaves its findings, one line for each.
#pragma once
#include <string>
#include <vector>

#include "QWVirtualForms/Forms.h"
#include "Services.h"

namespace trelvapi {

enum class MessageList : std::int32_t { warnings = 1, cautions = 2, none = 3, overloaded = 4 };

// What a design has found. A line that fails the truss does so as long as it stands here.
struct Findings {
    std::vector<MessageText> warnings, cautions;
};

struct MessageLists {
    Findings& found;
    quenmar::cListBox& lstOverLoaded;  // of the design form, which shows how a run goes
};

std::vector<std::string> wordsOf(const std::vector<MessageText>& lines);

// Adds the text without the blanks at its ends and without a last comma; an empty one adds nothing.
void AddToMessageList(Services& services, const MessageLists& lists, MessageList kind,
                      const MessageText& text);

// The text without the blanks at its ends, as one line: the client breaks lines for its own sheets. Only a
// text of more than a million characters is broken here, at blanks, with the later lines indented.
std::vector<std::string> WrapText(platform::Text text, std::size_t width, std::size_t indent);

}  // namespace trelvapi
