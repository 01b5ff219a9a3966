/*
 * Words stored texts by filling their placeholders, then either files them or ends the pass with
 * them. The functions that throw call ShutDown first, because Refused carries nothing: the reason
 * must be recorded before the exception leaves.
 */
#include "Refusal.h"

#include "TextNumbers.h"
#include "platform/Texts.h"

namespace trelvapi {

namespace {

MessageText worded(const TextDatabase& texts, TextId id, const Wording& wording) {
    MessageText text = replaceAll(texts.sGetmessage(id), "<Value>", wording.Value);
    text = replaceAll(replaceAll(text, "<Limit>", wording.Limit), "<Series>", wording.Series);
    return wording.end ? replaceAll(text, "<End>", texts.caption(textNameOfEnd[*wording.end])) : text;
}

}  // namespace

void fileText(Services& services, TextId text, const Wording& wording) {
    services.messages.ReportMessage(worded(services.texts, text, wording), platform::boxCritical,
                                    {.messageID = text.number});
}

void refuse(Services& services, TextId reason, const Wording& wording) {
    const MessageText why = worded(services.texts, reason, wording);
    // The reason is worded first and then set into the frame text, whose number becomes the
    // message id in place of the reason's.
    ShutDown(services, replaceAll(services.texts.sGetmessage(textRefused), "<Reason>", why),
             textRefused.number);
    throw Refused{};
}

void stop(Services& services, const MessageText& message) {
    ShutDown(services, message);
    throw Refused{};
}

void stop(Services& services) {
    ShutDown(services);
    throw Refused{};
}

}  // namespace trelvapi
