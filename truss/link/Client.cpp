/*
 * The server's end of the line: takes the greeting with the scratch folder, returns it, then
 * answers one call after another until the client is gone. During a run, keepWaiting sends signs
 * of life and tells whether to go on. A watchdog beside it ends the process if a run does not stop
 * after the client has gone.
 */
#include "Client.h"

#include <cstdlib>

#include "Frames.h"

namespace trelvapi {

using namespace platform;

namespace {

// Seconds. To ask the system whether the client still lives is dear beside the small steps of a search.
constexpr double signOfLifeInterval = 1, lookInterval = 0.02;
constexpr std::chrono::seconds timeToFinish{2};

}  // namespace

Client::Client(const Host& host, Channel line)
    : host(host),
      channel(std::move(line)),
      scratch(TemporaryFolder::share(readGreeting(channel.receive().value_or(Frame{})))),
      watchdog(&Client::endStuckProcess, this, finishing.get_future()) {}

Client::~Client() {
    // Comes before hanging up, so that the watchdog finds the future ready and does not end the
    // process.
    finishing.set_value();
    channel.hangUp();
}

void Client::serve(DesignServer& server) {
    tell(greeting(scratch.path()));
    while (!channel.hasEnded()) {
        const std::optional<Frame> call = channel.receive();
        if (!call) return;
        lastFrame = host.steadyTime();

        const FrameKind kind = call->kind == preInitializeFrame ? preInitializeFrame : runDesignFrame;
        mirevo::Member member;
        readMember(*call, kind, member);
        std::int32_t status = 0;
        if (kind == preInitializeFrame) {
            server.PreInitialize(member);
        } else {
            status = server.RunDesign(member);
        }
        tell(memberFrame(kind, member, status));
    }
}

bool Client::keepWaiting() {
    const double now = host.steadyTime();
    // tell sets lastFrame, so the interval counts from the last frame of any kind.
    if (now - lastFrame >= signOfLifeInterval) tell({signOfLifeFrame});
    if (now - lastLook >= lookInterval) {
        lastLook = now;
        isGone = channel.hasEnded();
    }
    return !isGone;
}

// A client that is gone is no failure of the server.
void Client::tell(const Frame& frame) {
    lastFrame = host.steadyTime();
    try {
        channel.send(frame);
    } catch (const Error&) {
        if (!channel.hasEnded()) throw;
    }
}

void Client::endStuckProcess(std::future<void> finished) const {
    channel.awaitEnd();
    if (finished.wait_for(timeToFinish) == std::future_status::ready) return;
    // _Exit runs no destructors, so the folder has to be removed by hand first.
    scratch.remove();
    std::_Exit(EXIT_FAILURE);
}

}  // namespace trelvapi
