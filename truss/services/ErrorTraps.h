// How the engine's routines end when something fails that they did not expect.
#pragma once
#include "Services.h"
#include "platform/Error.h"

namespace trelvapi {

// The engine's own error: its cause has been reported. Being negative tells it from all others.
constexpr std::int32_t errEngine = platform::errObjectBase + 70000;
platform::Error engineError(const Services& services);
platform::Error engineError(const Services& services, TextId description);

// Files the error as a message that fails the design. This is for the routine at which a run began.
void reportUnexpectedError(Services& services, const platform::Error& error);

// Files the error in the same way, and throws the engine's error.
[[noreturn]] void UnexpectedErrorExit(Services& services, const platform::Error& error);

// Runs the steps, and answers what they answer, or what the handler makes of their error. Without
// ProductionMode the error goes on to the caller.
template <class Steps, class Handler>
auto trapped(const Services& services, Steps steps, Handler handler) -> decltype(steps()) {
    try {
        return steps();
    } catch (const platform::Error& error) {
        if (!services.flags.ProductionMode) throw;
        return handler(error);
    }
}

// Runs the steps with UnexpectedErrorExit as the handler. The engine's own error passes, as it has been
// reported.
template <class Steps>
auto trapped(Services& services, Steps steps) -> decltype(steps()) {
    return trapped(services, steps, [&](const platform::Error& error) -> decltype(steps()) {
        if (error.number == errEngine) throw error;
        UnexpectedErrorExit(services, error);
    });
}

}  // namespace trelvapi
