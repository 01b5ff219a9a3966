/*
 * Runs the design engine in a child process and turns each call into a frame sent to it and an
 * answer awaited from it. childServer builds the object and starts it: the program is launched,
 * gets a scratch folder and must return a greeting. Steps that talk to the child run inside
 * orBreakOff, which turns a failure into errServerNotAvailable and gives up child and folder. From
 * then on needsReplacing is true and further calls fail.
 */
#include "ChildServer.h"

#include "Frames.h"
#include "InstalledState.h"
#include "platform/ChildProcess.h"
#include "platform/TemporaryFolder.h"

namespace trelvapi {

using namespace platform;

namespace {

constexpr double longestSilence = 30;  // seconds

class ChildServer : public DesignServer {
public:
    ChildServer(Host& host, const Path& program)
        : host(host), program(program), installed(installedState(host, program)) {}

    void start() {
        orBreakOff([&] {
            child.emplace(program);
            TemporaryFolder::removeAbandoned(host.folder(Folder::temporary));
            scratch.emplace(host.folder(Folder::temporary));
            // The greeting goes out at once, as only a child that knows of the folder removes it after a
            // client that is killed.
            child->channel().send(greeting(scratch->path()));
            readGreeting(awaitAnswer());
        });
    }

    void PreInitialize(mirevo::Member& member) override { call(preInitializeFrame, member); }
    std::int32_t RunDesign(mirevo::Member& member) override { return call(runDesignFrame, member); }
    bool needsReplacing() const override {
        // The test for the child comes first: orBreakOff resets child and scratch together, so
        // neither may be used without it.
        return !child || child->channel().hasEnded() || !std::filesystem::exists(scratch->path()) ||
               installedState(host, program) != installed;
    }

private:
    std::int32_t call(FrameKind kind, mirevo::Member& member) {
        // Built before orBreakOff, so a member that cannot be put into a frame does not cost the
        // running server.
        const Frame request = memberFrame(kind, member);
        // Option bits are masked off first, so a save-only action with options added also waits
        // without limit.
        const bool waitsForPerson =
            kind == runDesignFrame && (member.Settings()->Action & ~actionOptionBits) == mirevo::apiSaveOnly;
        std::int32_t status = 0;
        orBreakOff([&] {
            if (!child) throw Error(errChannel, "The server has broken off before.");
            child->channel().send(request, patience());
            status = readMember(awaitAnswer(waitsForPerson), kind, member);
        });
        return status;
    }

    Frame awaitAnswer(bool withoutLimit = false) {
        for (;;) {
            // Each round takes a new patience, so a sign of life after 29 seconds allows another
            // 30.
            std::optional<Frame> frame = child->channel().receive(patience(withoutLimit));
            if (!frame) throw Error(errChannel, "The server has ended.");
            if (frame->kind != signOfLifeFrame) return std::move(*frame);
        }
    }

    // How long the client waits for one frame.
    Channel::Meanwhile patience(bool withoutLimit = false) const {
        // The start time is taken when the function is made, not when it is called. An error
        // thrown here leaves the wait and ends in orBreakOff.
        return [this, withoutLimit, since = host.steadyTime()] {
            if (!withoutLimit && host.steadyTime() - since > longestSilence)
                throw Error(errChannel, "The server is silent.");
            host.yield();
        };
    }

    void orBreakOff(const std::function<void()>& steps) {
        try {
            steps();
        } catch (const std::exception& error) {
            // Killed before its folder is removed, so that it cannot go on writing there.
            if (child) child->kill();
            child.reset();
            scratch.reset();
            if (host.wasUpdated())
                throw Error(errServerNotAvailable,
                            "Selvara was updated while it was open. Start Selvara anew to design trusses.",
                            error.what());
            throw serverNotAvailable(error.what());
        }
    }

    Host& host;
    const Path program;
    const InstalledState installed;          // when the engine was started
    std::optional<TemporaryFolder> scratch;  // goes after the child that works in it
    // Must stay below scratch: members are destroyed in reverse order.
    std::optional<ChildProcess> child;
};

}  // namespace

Error serverNotAvailable(std::string cause) {
    return {errServerNotAvailable, "The truss design server is not available.", std::move(cause)};
}

std::unique_ptr<DesignServer> childServer(Host& host, const Path& program) {
    auto server = std::make_unique<ChildServer>(host, program);
    server->start();
    return server;
}

std::unique_ptr<DesignServer> childServer(Host& host) {
    return childServer(host, host.folder(Folder::program) / "Trelvapi");
}

}  // namespace trelvapi
