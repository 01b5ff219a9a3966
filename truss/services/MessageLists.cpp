#include "MessageLists.h"

#include "ErrorTraps.h"
#include "TextNumbers.h"
#include "platform/Texts.h"

namespace trelvapi {

using namespace platform;

namespace {

// Texts up to this many characters are not broken.
constexpr std::size_t longestUnbrokenText = 1'000'000;
constexpr std::size_t messageWidth = 120, overloadWidth = 95, wrapIndent = 5;

void addLines(quenmar::cListBox& list, const MessageText& text, std::size_t width) {
    for (const std::string& line : WrapText(text.words, width, wrapIndent)) addLine(list, {line, text.kind});
}

}  // namespace

void addLine(quenmar::cListBox& list, const MessageText& line) {
    const int index = list.ListCount();
    list.AddItem(line.words);
    if (!line.kind) return;
    list.ItemData(index, line.kind->MessageID);
    list.ItemID(index, line.kind->ErrorType);
    list.ItemAttribute(index, line.kind->Location);
    list.ItemStatus(index, line.kind->Ignore ? -1 : 0);
}

void AddToMessageList(Services& services, const MessageLists& lists, MessageList kind,
                      const MessageText& text) {
    MessageText message = text;
    message.words = trimmed(text.words);
    if (message.words.ends_with(',')) message.words.pop_back();
    if (message.empty()) return;

    if (kind == MessageList::warnings) return addLines(lists.lstWarnings, message, messageWidth);
    if (kind == MessageList::cautions) return addLines(lists.lstCautions, message, messageWidth);
    if (kind == MessageList::overloaded) return addLines(lists.lstOverLoaded, message, overloadWidth);

    services.messages.ReportMessage(services.texts.sGetmessage(textNoSuchList));
    if (kind != MessageList::none) throw engineError(services);
}

void ClearMessageLists(const MessageLists& lists) {
    lists.lstWarnings.Clear();
    lists.lstCautions.Clear();
    lists.lstShopNotes.Clear();
}

std::vector<std::string> WrapText(Text text, std::size_t width, std::size_t indent) {
    const std::string whole = trimmed(text);
    std::vector<std::string> lines;
    for (Text rest = whole; !rest.empty();) {
        const std::size_t margin = lines.empty() ? 0 : indent;
        const bool breaks = whole.size() > longestUnbrokenText && margin + rest.size() > width;
        const std::size_t blank = breaks ? rest.rfind(' ', width - margin - 1) : Text::npos;
        const std::size_t length = blank == Text::npos ? rest.size() : blank + 1;
        lines.push_back(std::string(margin, ' ').append(rest.substr(0, length)));
        rest.remove_prefix(length);
    }
    return lines;
}

}  // namespace trelvapi
