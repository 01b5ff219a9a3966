/*
 * Routes each message to the output, to a person, or to both. Messages to be filed first join a
 * waiting list, which empties into the attached output as soon as there is one, so their order
 * survives a late attach. Held and Shown change the routing for their lifetime and then restore
 * what they found, so they must end in the reverse order of their beginning.
 */
#include "MessageRoutine.h"

namespace trelvapi {

using namespace platform;

// An output that is attached wants its messages, whoever else sees them.
int MessageRoutine::ReportMessage(const MessageText& prompt, int style, const MessageOptions& options) {
    // Holding comes before showing, so a held question is answered with 0 at once.
    if (held) {
        held->reported.push_back({prompt, style, options});
        return 0;
    }
    if (files || attached) file(prompt, style, options);
    return shownBy ? shownBy->ask(prompt.words, style, options.title) : 0;
}

void MessageRoutine::file(const MessageText& prompt, int style, const MessageOptions& options) {
    mirevo::Message& message = unfiled.emplace_back();
    message.MessageString = prompt.words;
    message.MessageLocationOnOutput = mirevo::MO_DesignControls;

    // The icons share bits, so they are compared for equality; a test for any set bit would take a
    // critical message for a warning.
    const int icon = style & boxExclamation;  // whose bits hold those of the critical icon
    if (prompt.kind) {
        message.ErrorType = prompt.kind->ErrorType;
        message.Ignore = options.ignore && prompt.kind->Ignore;
        message.MessageID = options.messageID;
        message.MessageSourceID = options.sourceID;
    } else if (icon == boxExclamation) {
        message.ErrorType = mirevo::errtype_Warning;
    } else if (icon == boxCritical) {
        message.ErrorType = mirevo::errtype_Constraint;
    } else {
        message.Ignore = options.ignore;
    }
    fileWaiting();
}

void MessageRoutine::attach(std::shared_ptr<mirevo::Output> output) {
    attached = std::move(output);
    fileWaiting();
}

void MessageRoutine::fileWaiting() {
    if (!attached) return;
    for (mirevo::Message& message : unfiled) *attached->AddMessage() = std::move(message);
    unfiled.clear();
}

MessageRoutine::Held::~Held() {
    // The outer state must return first, or the messages would be added to the very list being
    // walked. With nested holds they move on to the outer one.
    routine.held = heldBefore;
    for (const auto& [prompt, style, options] : reported) routine.ReportMessage(prompt, style, options);
}

MessageRoutine::Shown::Shown(MessageRoutine& routine, Host& host, Filing filing)
    : routine(routine), hostBefore(routine.shownBy), filedBefore(routine.files) {
    routine.shownBy = &host;
    // Filed leaves the flag alone, so it does not turn filing on again inside an outer notFiled.
    if (filing == notFiled) routine.files = false;
}

MessageRoutine::Shown::~Shown() {
    routine.shownBy = hostBefore;
    routine.files = filedBefore;
}

}  // namespace trelvapi
