// The client as the server's process sees it: the other end of childServer().
#pragma once
#include <future>
#include <thread>

#include "DesignServer.h"
#include "platform/Channel.h"
#include "platform/TemporaryFolder.h"

namespace trelvapi {

// A process that is still busy some seconds after its client has gone is ended from here.
class Client {
public:
    // Waits for the greeting, and throws for one that does not fit.
    Client(const platform::Host& host, platform::Channel line);
    ~Client();

    const platform::Path& scratchFolder() const { return scratch.path(); }  // removed at the end

    // Passes the client's calls on until it lets go or dies. Throws for a frame that is damaged.
    void serve(DesignServer& server);

    // Tells the client that the work goes on: call this often during a long call, or the client gives up.
    // Answers False when nobody waits any more.
    bool keepWaiting();

private:
    void tell(const platform::Frame& frame);
    void endStuckProcess(std::future<void> finished) const;

    const platform::Host& host;
    platform::Channel channel;
    platform::TemporaryFolder scratch;
    double lastFrame = 0, lastLook = 0;  // by the steady clock
    bool isGone = false;                 // as the last look has shown
    std::promise<void> finishing;
    std::jthread watchdog;
};

}  // namespace trelvapi
