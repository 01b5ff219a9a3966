/*
 * Checks typed names character by character and edits texts for clients. The two checks answer
 * with a bool alone, while the two editing functions may also send a message when an empty
 * argument leaves them nothing to work on. They keep no state between calls.
 */
#include "TextChecks.h"

#include <algorithm>

#include "TextNumbers.h"
#include "platform/Texts.h"
#include "truss/services/KeyFilters.h"

namespace trelvapi {

using namespace platform;

bool bValidProjectNumberText(const Services& services, Text text) {
    const std::string number = upper(trimmed(text));
    return !number.empty() && std::ranges::all_of(number, [&](char c) {
        return (c >= 'A' && c <= 'Z') || NumericKeyFilter(services, c, "-_", ".\"\b");
    });
}

bool bValidFileNameText(Text text, bool emptyAllowed) {
    if (text.empty()) return emptyAllowed;
    // The two dot names are refused only as a whole, since they mean folders; a dot inside a name,
    // as in JOB 1.2, is accepted.
    return text.find_first_of("\\/:*?<>|\"") == Text::npos && text != "." && text != "..";
}

std::string RemoveCharacters(Services& services, Text text, Text characters) {
    std::string kept = trimmed(text);
    const std::string unwanted = trimmed(characters);
    if (kept.empty() || unwanted.empty()) {
        services.messages.ReportMessage(services.texts.sGetmessage(textNothingToRemove), boxInformation);
        return {};
    }
    std::erase_if(kept, [&](char c) { return findText(unwanted, {&c, 1}) != Text::npos; });
    return kept;
}

std::string ReplaceText(Services& services, Text text, Text find, Text replacement) {
    if (!find.empty()) return replaceAll(text, find, replacement);
    // With both texts empty there is no message either.
    if (!replacement.empty()) {
        services.messages.ReportMessage(
            services.texts.sGetmessage(textNothingToReplace) + std::string(replacement) + "<<=====", boxOK);
    }
    return std::string(text);
}

}  // namespace trelvapi
