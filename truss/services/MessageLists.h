// The lists in which a design leaves its findings, one line for each.
#pragma once
#include <string>
#include <vector>

#include "QWVirtualForms/Forms.h"
#include "Services.h"

namespace trelvapi {

enum class MessageList : std::int32_t { warnings = 1, cautions = 2, none = 3, overloaded = 4 };

// The part of the design form that messages need.
struct MessageLists {
    explicit MessageLists(quenmar::cfrmDesign& form)
        : lstWarnings(form.lstWarnings),
          lstCautions(form.lstCautions),
          lstOverLoaded(form.lstOverLoaded),
          lstShopNotes(form.lstShopNotes) {}

    quenmar::cListBox &lstWarnings, &lstCautions, &lstOverLoaded, &lstShopNotes;
};

// The entry keeps the text's kind.
void addLine(quenmar::cListBox& list, const MessageText& line);

// Adds the text without the blanks at its ends and without a last comma; an empty one adds nothing.
void AddToMessageList(Services& services, const MessageLists& lists, MessageList kind,
                      const MessageText& text);

// Clears all lists but that of the overloaded members.
void ClearMessageLists(const MessageLists& lists);

// The text without the blanks at its ends, as one line: the client breaks lines for its own sheets. Only a
// text of more than a million characters is broken here, at blanks, with the later lines indented.
std::vector<std::string> WrapText(platform::Text text, std::size_t width, std::size_t indent);

}  // namespace trelvapi
