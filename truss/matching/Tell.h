// How the steps of this folder speak to the user.
#pragma once
#include "truss/services/Services.h"

namespace trelvapi {

// Reports the text as information, with `details` after it, and answers its words.
inline std::string tell(Services& services, TextId text, const std::string& details = {}) {
    const MessageText message = services.texts.sGetmessage(text) + details;
    services.messages.ReportMessage(message, platform::boxInformation);
    return message.words;
}

// Asks with OK and Cancel, and answers whether it was Cancel.
inline bool cancels(Services& services, TextId question) {
    return services.messages.ReportMessage(services.texts.sGetmessage(question), platform::boxOKCancel) ==
           platform::answerCancel;
}

}  // namespace trelvapi
