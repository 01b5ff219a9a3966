/*
 * Sorts findings into the warnings, the cautions or the overload list on the design form, after
 * trimming and, for huge texts, wrapping them. Warnings and cautions keep the kind of their
 * message on each line; the overload list takes bare words. A list number that fits none of these
 * is reported as a message.
 */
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

void addLines(std::vector<MessageText>& list, const MessageText& text) {
    for (const std::string& line : WrapText(text.words, messageWidth, wrapIndent))
        list.emplace_back(line, text.kind);
}

}  // namespace

std::vector<std::string> wordsOf(const std::vector<MessageText>& lines) {
    std::vector<std::string> words;
    for (const MessageText& line : lines) words.push_back(line.words);
    return words;
}

void AddToMessageList(Services& services, const MessageLists& lists, MessageList kind,
                      const MessageText& text) {
    MessageText message = text;
    message.words = trimmed(text.words);
    // The comma can be seen only after trimming, as in "beam, ". Just one is taken off, so a text
    // of a single comma ends up empty and is dropped.
    if (message.words.ends_with(',')) message.words.pop_back();
    if (message.empty()) return;

    if (kind == MessageList::warnings) return addLines(lists.found.warnings, message);
    if (kind == MessageList::cautions) return addLines(lists.found.cautions, message);
    if (kind == MessageList::overloaded) {
        for (const std::string& line : WrapText(message.words, overloadWidth, wrapIndent))
            lists.lstOverLoaded.AddItem(line);
        return;
    }

    services.messages.ReportMessage(services.texts.sGetmessage(textNoSuchList));
    // For none the report is enough; any other unknown number also ends the routine with the
    // engine's error.
    if (kind != MessageList::none) throw engineError(services);
}

std::vector<std::string> WrapText(Text text, std::size_t width, std::size_t indent) {
    const std::string whole = trimmed(text);
    std::vector<std::string> lines;
    // The rest is a view into whole, which must therefore live and stay unchanged through the
    // loop.
    for (Text rest = whole; !rest.empty();) {
        const std::size_t margin = lines.empty() ? 0 : indent;
        const bool breaks = whole.size() > longestUnbrokenText && margin + rest.size() > width;
        // With a width of 120 and a margin of 5, the last blank at index 114 or before is taken,
        // so the line has at most 120 characters, that blank included. The indent must be smaller
        // than the width, or the subtraction wraps around.
        const std::size_t blank = breaks ? rest.rfind(' ', width - margin - 1) : Text::npos;
        // Without such a blank the whole rest becomes one line, however long.
        const std::size_t length = blank == Text::npos ? rest.size() : blank + 1;
        lines.push_back(std::string(margin, ' ').append(rest.substr(0, length)));
        rest.remove_prefix(length);
    }
    return lines;
}

}  // namespace trelvapi
