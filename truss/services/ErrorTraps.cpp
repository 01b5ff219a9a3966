/*
 * Turns an unexpected failure into one filed message and one engine error, which carries the
 * caller's way out after the cause has been told.
 */
#include "ErrorTraps.h"

#include "TextNumbers.h"

namespace trelvapi {

using namespace platform;

Error engineError(const Services& services) {
    return {errEngine, services.texts.caption(textEngineError), productName};
}

Error engineError(const Services& services, TextId description) {
    return {errEngine, services.texts.caption(description), productName};
}

void reportUnexpectedError(Services& services, const Error& error) {
    MessageText prompt = services.texts.sGetmessage(textUnexpectedError) + lineBreak + error.what();
    for (const TextId paragraph : textsAfterUnexpectedError) {
        prompt += "\r\n\r\n" + services.texts.sGetmessage(paragraph);
    }
    services.messages.ReportMessage(prompt);
}

void UnexpectedErrorExit(Services& services, const Error& error) {
    // Filing comes first: from here on only errEngine travels, and the trapped steps further out
    // pass it without filing anything.
    reportUnexpectedError(services, error);
    throw engineError(services);
}

}  // namespace trelvapi
