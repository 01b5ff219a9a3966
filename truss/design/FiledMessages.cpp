/*
 * Looks through the messages that an output holds, files a constraint once and removes late ones;
 * indices count from 1.
 */
#include "FiledMessages.h"

#include "platform/Texts.h"

namespace trelvapi {
namespace {

// A constraint marked Ignore does not count as shown, so its text can be filed again.
bool isShownConstraint(const mirevo::Message& message) {
    return message.ErrorType == mirevo::errtype_Constraint && !message.Ignore;
}

}  // namespace

bool showsConstraint(const mirevo::Output& output) {
    return hasMessage(output, isShownConstraint);
}

void fileConstraint(Services& services, const mirevo::Output& output, const std::string& text) {
    const auto saysIt = [&](const mirevo::Message& filed) {
        return isShownConstraint(filed) && filed.MessageString == text;
    };
    if (platform::trimmed(text).empty() || hasMessage(output, saysIt)) return;
    services.messages.ReportMessage(text, platform::boxCritical);
}

// Removes from the last message backwards, so the earlier ones keep their indices: with 5 held and
// 3 to keep, 5 goes first, then 4.
void takeBack(mirevo::Output& output, std::int32_t earlier) {
    while (output.Messages_Count() > earlier) output.RemoveMessageByIndex(output.Messages_Count());
}

}  // namespace trelvapi
