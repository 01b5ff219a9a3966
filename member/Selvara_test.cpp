// The program itself, as a desktop starts it.
#include <fcntl.h>
#include <gtest/gtest.h>
#include <signal.h>
#include <sys/file.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cstdlib>
#include <thread>

#include "platform/ProcessHost.h"
#include "platform/TemporaryFolder.h"

namespace selvara {
namespace {

// Over a message, the program would wait until somebody closes that.
TEST(Program, NoFileOfOthersInTheFolderForTemporaryOnesLooksLikeASession) {
    const platform::TemporaryFolder shared, own;  // a session of the tester's keeps its lock in another one
    char name[] = "Selvara", *arguments[] = {name};
    const std::string user = platform::ProcessHost(1, arguments).userName();
    platform::writeFile(shared / ("Selvara-" + user + ".lock"), "");
    ::setenv("XDG_RUNTIME_DIR", own.path().c_str(), true);
    ::setenv("QT_QPA_PLATFORM", "offscreen", true);
    const std::string start = "TMPDIR='" + shared.path().string() + "' timeout 60 '" SELVARA "' /t";
    EXPECT_EQ(std::system(start.c_str()), 0);
}

TEST(Program, HasASessionOnEachDisplay) {
    const platform::TemporaryFolder own, home;
    ::setenv("XDG_RUNTIME_DIR", own.path().c_str(), true);
    ::setenv("HOME", home.path().c_str(), true);
    ::setenv("QT_QPA_PLATFORM", "offscreen", true);
    ::setenv("DISPLAY", ":1", true);
    const pid_t session = ::fork();
    if (session == 0) std::_Exit(::execl(SELVARA, "Selvara", nullptr));
    while (std::filesystem::is_empty(own.path()) && ::waitpid(session, nullptr, WNOHANG) == 0)
        std::this_thread::yield();

    // The message waits until it is closed.
    EXPECT_NE(std::system("timeout 3 '" SELVARA "' /t"), 0);
    EXPECT_EQ(std::system("DISPLAY=:2 timeout 60 '" SELVARA "' /t"), 0);

    // It has ended, but is still there and has its lock, as when a drive holds it.
    ::kill(session, SIGKILL);
    siginfo_t end;
    ::waitid(P_PID, session, &end, WEXITED | WNOWAIT);
    const int lock = ::open((own / "Selvara:1.lock").c_str(), O_RDWR | O_CLOEXEC);
    EXPECT_EQ(::flock(lock, LOCK_EX), 0);
    EXPECT_EQ(std::system("timeout 60 '" SELVARA "' /t"), 0);
    ::close(lock);
    ::waitpid(session, nullptr, 0);
}

}  // namespace
}  // namespace selvara
