/*
 * Runs real child processes of a server program whose behaviour is chosen by the mark in the
 * member's MemberTypeID, such as "crash" or "hang". The client's clock is the host's stopwatch,
 * which tests move forward by hand while the client waits, so that long silences take little real
 * time. Servers come from a ServerSource through CConnector, as for a real client. Many tests end
 * by checking that no process and no scratch folder is left.
 */
#include "ChildServer.h"

#include <gtest/gtest.h>
#include <signal.h>
#include <sys/prctl.h>
#include <sys/wait.h>

#include <thread>

#include "CConnector.h"
#include "Frames.h"
#include "platform/testing/ErrorOf.h"
#include "platform/testing/ScriptedHost.h"

namespace trelvapi {
namespace {

using namespace platform;
using namespace std::chrono_literals;
namespace fs = std::filesystem;

// The client yields again and again while it waits for a frame, so meanwhile is where a test moves
// the clock, kills a server or breaks off the wait by throwing.
struct WaitingHost : ScriptedHost {
    void yield(double) override { meanwhile(); }
    std::function<void()> meanwhile = [] {};
};

std::shared_ptr<mirevo::Member> memberMarked(std::string mark) {
    auto member = std::make_shared<mirevo::Member>();
    member->MemberTypeID = std::move(mark);
    member->AddProduct();
    return member;
}

// Builds a raw frame: two 32-bit numbers for kind and length, then the bytes. The length is passed
// separately so that a frame can promise more than it carries.
std::string onTheLine(std::uint32_t kind, Text bytes, std::size_t statedLength) {
    const std::uint32_t head[] = {kind, static_cast<std::uint32_t>(statedLength)};
    return std::string(reinterpret_cast<const char*>(head), sizeof head).append(bytes);
}

// Signal 0 is not delivered; it merely asks whether the process exists. One that has ended but was
// not waited for still counts, so false means that it was reaped as well.
bool isRunning(pid_t process) {
    return ::kill(process, 0) == 0;
}

class ChildServerTest : public testing::Test {
protected:
    // What the server tells of itself through the design's output.
    struct Server {
        pid_t id;
        Path scratch;
    };

    static Server designWith(CConnector& connector) {
        const auto member = memberMarked("A");
        // Fetched before the run and read after it, so the answer has to arrive in the objects
        // that the client already holds.
        const auto output = member->Products(1)->Output();
        connector.CombinedEngineObject(member);
        EXPECT_EQ(connector.RunDesign(), trussNotDesigned);
        return {output->PricingIndex, output->GetMessageByIndex(1)->MessageString};
    }

    // The server that has begun a design; 0 while there is none.
    pid_t busyServer() const {
        for (const auto& scratch : fs::directory_iterator(temporary)) {
            if (fs::exists(scratch.path() / "id")) return std::stoi(readFile(scratch.path() / "id"));
        }
        return 0;
    }

    // With WNOHANG, waitpid gives 0 while a child runs and a process number for one just ended. A
    // negative result means that there is no child at all, not even an unreaped one.
    bool nothingIsLeft() const { return fs::is_empty(temporary) && ::waitpid(-1, nullptr, WNOHANG) < 0; }

    WaitingHost host;
    // Initialised from host, which therefore has to be declared above it.
    const Path temporary = host.folder(Folder::temporary);
    const ServerSource source{[this] { return childServer(host, MISBEHAVING_SERVER); }};
};

TEST_F(ChildServerTest, ConnectorsShareOneServerWhichEndsWithTheLast) {
    std::optional<CConnector> first(source), second(source);
    const Server server = designWith(*first);
    EXPECT_EQ(fs::status(server.scratch).permissions(), fs::perms::owner_all);
    first.reset();

    const auto member = memberMarked("B");
    member->MainSpanLength = 240;
    second->CombinedEngineObject(member);
    second->PreInitialize();
    // The span is worked out in the other process, so this shows that PreInitialize brings the
    // changed member back.
    EXPECT_EQ(member->MainDesignSpan, 240);
    EXPECT_EQ(designWith(*second).id, server.id);

    second.reset();
    EXPECT_FALSE(isRunning(server.id));
    EXPECT_TRUE(nothingIsLeft());
}

TEST_F(ChildServerTest, TwoClientsDoNotMeet) {
    std::optional<CConnector> one(source);
    // The source is a temporary. The connector holds the server itself and can outlive it.
    CConnector other(ServerSource([this] { return childServer(host, MISBEHAVING_SERVER); }));
    const Server ones = designWith(*one), others = designWith(other);
    EXPECT_NE(ones.id, others.id);
    one.reset();
    EXPECT_FALSE(fs::exists(ones.scratch));
    EXPECT_TRUE(fs::exists(others.scratch));
    EXPECT_EQ(designWith(other).id, others.id);
}

TEST_F(ChildServerTest, ASaveOnlyRunMayTakeAsLongAsItsUserLikes) {
    CConnector connector(source);
    const auto member = memberMarked("hang");
    member->Settings()->Action = mirevo::apiSaveOnly + 16;
    connector.CombinedEngineObject(member);
    int hours = 0;
    host.meanwhile = [&] {
        // An hour for each yield. Were the limit of 30 seconds in force, the wait would end after
        // the first; the error at the fifth is what ends it here.
        host.stopwatch += 3600;
        if (++hours == 5) throw Error(0, "Enough.");
    };
    errorOf([&] { connector.RunDesign(); });
    EXPECT_EQ(hours, 5);
}

TEST_F(ChildServerTest, AProgramThatIsMissingOrNoServerIsNotAvailable) {
    // A path that does not exist, a file that is no program, and a program that ends without a
    // greeting.
    for (const char* program : {"/nowhere/Trelvapi", "/etc/passwd", "/bin/true"}) {
        SCOPED_TRACE(program);
        EXPECT_EQ(errorOf([&] { childServer(host, program); }), errServerNotAvailable);
        EXPECT_TRUE(nothingIsLeft());
    }
    host.updated = true;
    EXPECT_NE(errorTextOf([&] { childServer(host, "/bin/true"); }).find("Start Selvara anew"), Text::npos);
}

TEST_F(ChildServerTest, AServerThatFailsLeavesTheMemberAndTheNextDesignWorks) {
    // A valid answer with another mark. If any part of it were taken over from a broken frame, the
    // member's mark would no longer be the one that was sent.
    const std::string answer = memberFrame(runDesignFrame, *memberMarked("changed")).bytes;
    const std::string half = answer.substr(0, answer.size() / 2);
    const std::pair<const char*, std::string> cases[] = {
        {"killed in mid-run", "crash"},
        {"hanging", "hang"},
        {"words", "say Segmentation fault\n"},
        {"half a head", "say \3"},
        {"a frame that is cut short", "say " + onTheLine(runDesignFrame, half, answer.size())},
        {"a frame with half a member", "say " + onTheLine(runDesignFrame, half, half.size())},
        {"the answer to another call", "say " + onTheLine(preInitializeFrame, answer, answer.size())},
    };
    for (const auto& [name, mark] : cases) {
        SCOPED_TRACE(name);
        CConnector connector(source);
        const auto member = memberMarked(mark);
        connector.CombinedEngineObject(member);
        // The clock passes the limit at the third step: 11, 22, 33.
        if (mark == "hang") host.meanwhile = [&] { host.stopwatch += 11; };
        const std::string error = errorTextOf([&] { connector.RunDesign(); });
        host.meanwhile = [] {};

        EXPECT_EQ(error, "34313: The truss design server is not available.");
        EXPECT_EQ(member->MemberTypeID, mark);
        EXPECT_TRUE(nothingIsLeft());
        // The connector keeps its broken server, so a second call fails too. A new connector from
        // the same source gets a new server, even while this one still lives.
        EXPECT_EQ(errorOf([&] { connector.RunDesign(); }), 34313);
        CConnector next(source);
        designWith(next);
    }
}

TEST_F(ChildServerTest, AServerThatDiedWhileIdleIsReplacedWithoutAnError) {
    CConnector idle(source);
    const pid_t killed = designWith(idle).id;
    ::kill(killed, SIGKILL);
    // WNOWAIT waits for the end but leaves the process unreaped, so that the client's own code
    // still finds its child to wait for.
    siginfo_t ended;
    ::waitid(P_PID, killed, &ended, WEXITED | WNOWAIT);

    CConnector next(source);
    EXPECT_NE(designWith(next).id, killed);
}

// As Selvara has it, so that no design waits for the engine's start.
TEST_F(ChildServerTest, AServerMayStayWithItsSource) {
    const Path data = host.folder(Folder::commonData) / "Vostrel/Trelvapi";
    fs::create_directories(data);
    writeFile(data / "prices", "1");
    std::optional<ServerSource> staying(
        std::in_place, [&] { return childServer(host, MISBEHAVING_SERVER); },
        ServerSource::Lifetime::ofSource);
    // The connector ends with each design, so between two designs nothing but the source holds the
    // server.
    const auto design = [&] {
        CConnector connector(*staying);
        return designWith(connector);
    };

    Server server = design();
    EXPECT_EQ(design().id, server.id);
    const std::pair<const char*, std::function<void()>> changes[] = {
        {"its data", [&] { writeFile(data / "prices", "22"); }},
        {"its scratch folder", [&] { fs::remove_all(server.scratch); }},
        {"the process",
         [&] {
             ::kill(server.id, SIGKILL);
             siginfo_t ended;
             ::waitid(P_PID, server.id, &ended, WEXITED | WNOWAIT);
         }},
    };
    for (const auto& [name, change] : changes) {
        SCOPED_TRACE(name);
        change();
        const Server next = design();
        EXPECT_NE(next.id, server.id);
        // The source has to let go of the old server when it takes the new one.
        EXPECT_FALSE(isRunning(server.id));
        server = next;
        EXPECT_EQ(design().id, server.id);
    }
    staying.reset();
    EXPECT_FALSE(isRunning(server.id));
    EXPECT_TRUE(nothingIsLeft());
}

TEST_F(ChildServerTest, SignsOfLifeKeepTheClientWaiting) {
    CConnector connector(source);
    connector.CombinedEngineObject(memberMarked("search"));
    host.meanwhile = [&] {
        // Time counts once the server is busy. Without signs of life the client would give up at
        // 31, before the kill that comes after 33.
        if (const pid_t server = busyServer(); server && (host.stopwatch += 1) > 33) ::kill(server, SIGKILL);
    };
    EXPECT_EQ(errorOf([&] { connector.RunDesign(); }), errServerNotAvailable);
    EXPECT_GT(host.stopwatch, 33);
}

TEST_F(ChildServerTest, AClientThatIsKilledLeavesNoProcessAndNoFolder) {
    ::prctl(PR_SET_CHILD_SUBREAPER, 1);  // the orphan becomes this process's child
    // The server is caught in three states: waiting for the next call, stuck in a run, and in a
    // run that gives signs of life.
    for (const std::string mark : {"idle", "hang", "search"}) {
        SCOPED_TRACE(mark);
        const pid_t client = ::fork();
        if (client == 0) {
            CConnector connector(source);
            connector.CombinedEngineObject(memberMarked(mark));
            connector.RunDesign();
            // Keeps the client alive with its server idle until it is killed; returning would run
            // the rest of the tests in the fork.
            for (;;) ::pause();
        }
        while (busyServer() == 0) std::this_thread::sleep_for(1ms);
        const pid_t server = busyServer();
        ::kill(client, SIGKILL);
        ::waitpid(client, nullptr, 0);

        // Waiting for the server by number works as it has become a child of this process. It
        // returns when the server has ended by itself, since nobody kills it here.
        EXPECT_EQ(::waitpid(server, nullptr, 0), server);
        EXPECT_TRUE(nothingIsLeft());
        EXPECT_EQ(fs::exists(host.folders / "stopped"), mark == "search");
    }
}

}  // namespace
}  // namespace trelvapi
