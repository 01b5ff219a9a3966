/*
 * Shows messages through the host and turns refusals and errors into a False that callers can
 * return at once. The forms that take a text ID look up its caption and pass it on to those that
 * take a text, so every box ends in the first prompt.
 */
#include "Prompts.h"

#include "truss/services/ErrorTraps.h"

namespace trelvapi {

using namespace platform;

namespace {

constexpr TextId textNoLength{653};
constexpr TextId textStepFailed{21518}, textStoredIsKept{21519}, textChooseAgain{21520};

}  // namespace

int prompt(Services& services, Text text, int style, Text title) {
    return services.host.ask(text, style, title);
}

int prompt(Services& services, TextId text, int style) {
    return prompt(services, services.texts.caption(text), style);
}

bool refuse(Services& services, Text why, int style) {
    prompt(services, why, style);
    return false;
}

bool refuse(Services& services, TextId why, int style) {
    return refuse(services, services.texts.caption(why), style);
}

bool refuseLength(Services& services, Text typed) {
    return refuseTyped(services, typed, textNoLength);
}

bool refuseTyped(Services& services, Text typed, TextId isNoSuchValue) {
    return refuse(services, "'" + std::string(typed) + "'" + services.texts.caption(isNoSuchValue));
}

bool succeeds(Services& services, const std::function<void()>& steps) {
    try {
        steps();
        return true;
    } catch (const std::exception& failure) {
        // An errEngine error has been told where it arose, so it gives False without a second
        // message. Other exceptions are shown as three lines of explanation, a blank line and
        // their own text.
        const auto* error = dynamic_cast<const Error*>(&failure);
        if (error && error->number == errEngine) return false;
        std::string text;
        for (const TextId line : {textStepFailed, textStoredIsKept, textChooseAgain})
            text += services.texts.caption(line) + lineBreak;
        return refuse(services, text + lineBreak + failure.what());
    }
}

}  // namespace trelvapi
