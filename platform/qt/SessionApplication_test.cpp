/*
 * Ends programs by signals, by the exit functions and as the session does, and checks that unsaved
 * work is kept once and that no question waits for an answer. Where the process itself must end,
 * EXPECT_EXIT runs the case in a child and judges its exit status and error output. The order is
 * the same throughout: start() makes the host, joinSession() sets up signals and the watching
 * thread, and only then comes the ending. The sleep() at the bottom replaces the system's, so the
 * watching thread loses patience after one second.
 */
#include <dlfcn.h>
#include <gtest/gtest.h>
#include <sys/prctl.h>
#include <sys/wait.h>
#include <unistd.h>

#include <QApplication>
#include <QSessionManager>
#include <QSettings>
#include <QTimer>
#include <QWidget>
#include <csignal>
#include <cstdlib>
#include <iostream>
#include <thread>

#include "QtHost.h"
#include "SessionApplication.h"
#include "platform/TemporaryFolder.h"

namespace platform {
namespace {

std::unique_ptr<Host> start() {
    setenv("QT_QPA_PLATFORM", "offscreen", 1);
    // Qt refers to the arguments for as long as the application lives, so they must outlast this
    // call.
    static char program[] = "test", *arguments[] = {program};
    return windowHost(1, arguments);
}

class SessionApplicationTest : public testing::Test {
protected:
    SessionApplicationTest() {
        // The child starts the test binary anew instead of being a bare fork, which would copy
        // neither the watching thread of an earlier test nor a usable state of Qt.
        GTEST_FLAG_SET(death_test_style, "threadsafe");
        QSettings::setPath(QSettings::NativeFormat, QSettings::UserScope,
                           QString::fromStdString(folder.path()));
    }

    TemporaryFolder folder;
};

// quit() sends the spontaneous Quit event that SessionApplication::event() waits for. endSession()
// then runs the callback, whose question has to return Cancel by itself, and leaves exec().
TEST_F(SessionApplicationTest, TheEndOfTheSessionAsksNothingThatNobodyCouldAnswer) {
    struct Asking : QWidget {
        void closeEvent(QCloseEvent*) override { asked = true; }
        bool asked = false;
    };
    const std::unique_ptr<Host> host = start();
    Asking window;
    window.show();
    int answer = 0;
    // An assignment: it notes the question in the same flag as the window's close event, and
    // answers yes.
    const auto mayEnd = [&] { return window.asked = true; };
    joinSession(window, mayEnd, [&] { answer = host->ask("Save?", boxYesNoCancel); });

    auto& session = *qApp->findChild<QSessionManager*>();  // one that allows no question
    // As allowsInteraction() is false here, the handler must stop before it calls mayEnd.
    emit qApp->commitDataRequest(session);
    emit qApp->saveStateRequest(session);
    EXPECT_EQ(session.restartCommand(), QStringList(QCoreApplication::applicationFilePath()));

    QTimer::singleShot(0, [&] {
        host->busy(true);
        QCoreApplication::quit();  // as the session does
    });
    QApplication::exec();
    EXPECT_EQ(answer, answerCancel);
    EXPECT_FALSE(window.asked);
}

// From here on this thread, and each that it starts, leaves the signal alone.
sigset_t block(int signal) {
    sigset_t blocked;
    ::sigemptyset(&blocked);
    ::sigaddset(&blocked, signal);
    ::pthread_sigmask(SIG_BLOCK, &blocked, nullptr);
    // The last test passes this set to sigwaitinfo(), which needs the signal blocked.
    return blocked;
}

// Looks the name up as the linker does for a library, and so finds the replacements in
// SessionApplication.cpp before those of the C library.
void callFromLibrary(const char* end) {
    reinterpret_cast<void (*)(int)>(::dlsym(RTLD_DEFAULT, end))(1);
}

// Also while a question is open, and when signals come on top.
TEST_F(SessionApplicationTest, WhateverEndsTheProgramKeepsWhatIsNotSavedOnce) {
    std::thread ofLibrary;
    const struct {
        const char* name;
        std::function<void()> ending;
    } cases[] = {
        {"logged out by force", [] { std::raise(SIGTERM); }},
        {"terminal closed", [] { std::raise(SIGHUP); }},
        {"X server gone", [] { callFromLibrary("exit"); }},
        {"compositor gone", [] { callFromLibrary("_exit"); }},
        {"compositor gone, as another thread finds",
         [&] { ofLibrary = std::thread(callFromLibrary, "_exit"); }},
    };
    const auto run = [&](const std::function<void()>& ending) {
        for (const int signal : {SIGHUP, SIGTERM}) std::signal(signal, SIG_DFL);  // "nohup" ignores one
        {
            // The block destroys the host before the join below, which a thread waiting in
            // endSession() depends on.
            const std::unique_ptr<Host> host = start();
            QWidget window;
            const auto keep = [&] {
                // sessionEnds is already set, so when yield() lets the notifier read this note, it
                // must not end the process.
                std::raise(SIGTERM);
                host->yield(0.01);
                // raise() reaches this thread alone. With the signal blocked here, kill() has to
                // give it to another thread or leave it pending.
                block(SIGHUP);
                ::kill(::getpid(), SIGHUP);  // another thread may take it
                host->yield(0.01);
                std::cerr << "kept, " << host->ask("Save?", boxYesNoCancel);
            };
            joinSession(
                window, [] { return true; }, keep);
            // The inner timer is set before the question opens, so it fires in the question's own
            // event loop.
            QTimer::singleShot(0, [&] {
                QTimer::singleShot(0, ending);
                host->ask("Delete?");
            });
            QApplication::exec();
        }
        // That thread waits until the application is destroyed, and then ends the process from its
        // own _exit().
        if (ofLibrary.joinable()) ofLibrary.join();
        std::exit(0);
    };
    // Set before the child starts, as the sanitizer reads it then. A report of leaks would also
    // follow the text that the pattern wants last.
    setenv("ASAN_OPTIONS", "detect_leaks=0", 1);  // nothing is cleared away in the middle of everything
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        // A signal ends with status 0 and a library's call with 1, so any regular exit will do,
        // but no death by the signal. "[^k]*" and "$" let "kept, 2" appear only once.
        EXPECT_EXIT(
            run(c.ending), [](int status) { return WIFEXITED(status); }, "^[^k]*kept, 2$");
    }
}

TEST_F(SessionApplicationTest, ACopyOfTheProcessThatFindsNoProgramToStartEndsOnlyItself) {
    const std::unique_ptr<Host> host = start();
    QWidget window;
    joinSession(
        window, [] { return true; }, [] { std::abort(); });
    // The process number differs from the one the application has noted, so the child skips
    // endSession() and its abort().
    if (::fork() == 0) callFromLibrary("_exit");
    int status = 0;
    ::wait(&status);
    EXPECT_TRUE(WIFEXITED(status));
    // The child shares the eventfd. Had it written a note there, the notifier would end this
    // process now.
    host->yield(0.01);
}

// Holds the thread as a drive does that doesn't answer: no signal is handled there. This one comes meanwhile.
void askSilentDrive(int signal = 0) {
    // vfork() holds the calling thread until the child ends or starts a program, and this child
    // only pauses. It is killed along with its parent, and signal 0 sends nothing.
    if (::vfork() != 0) return;
    ::prctl(PR_SET_PDEATHSIG, SIGKILL);
    std::cerr << "asked";
    ::kill(::getppid(), signal);
    ::pause();
}

TEST_F(SessionApplicationTest, ASilentDriveHoldsNoEndedProcess) {
    const struct {
        const char* name;
        void (*ending)();
        void (*keep)();
    } cases[] = {
        {"logged out while the drive is asked", [] { askSilentDrive(SIGTERM); }, [] {}},
        {"logged out before", [] { std::raise(SIGTERM), askSilentDrive(); }, [] {}},
        {"X server gone", [] { callFromLibrary("exit"); }, [] { askSilentDrive(); }},
    };
    const auto run = [](const auto& c) {
        std::signal(SIGTERM, SIG_DFL);
        const std::unique_ptr<Host> host = start();
        QWidget window;
        joinSession(
            window, [] { return true; }, c.keep);
        QTimer::singleShot(0, c.ending);
        QApplication::exec();
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        // With its main thread held, the process can only be ended by the watching thread, whose
        // status is 1.
        EXPECT_EXIT(run(c), testing::ExitedWithCode(1), "asked$");
    }
}

TEST_F(SessionApplicationTest, AProgramThatIsToOutliveItsTerminalDoes) {
    const auto closeTerminal = [] {
        const std::unique_ptr<Host> host = start();
        QWidget window;
        std::signal(SIGHUP, SIG_IGN);  // as "nohup" starts it
        joinSession(
            window, [] { return true; }, [] {});
        std::raise(SIGHUP);
        host->yield(0.01);
        // Goes past the replaced functions. Status 2 differs from the 0 of the notifier and the 1
        // of the watching thread.
        std::_Exit(2);
    };
    EXPECT_EXIT(closeTerminal(), testing::ExitedWithCode(2), "");
}

TEST_F(SessionApplicationTest, ASignalThatADebuggerTakesForItselfEndsNothing) {
    const auto interrupt = [] {
        // Must come before start(), so that the threads begun later inherit the block and the
        // signal stays pending.
        const sigset_t taken = block(SIGINT);
        const std::unique_ptr<Host> host = start();
        QWidget window;
        joinSession(
            window, [] { return true; }, [] {});
        ::kill(::getpid(), SIGINT);
        // Time for the watching thread to see the pending signal and begin its sleep of one
        // second.
        host->yield(0.1);
        ::sigwaitinfo(&taken, nullptr);
        // Outlasts that sleep: the signal is taken after 0.1 seconds, the thread looks again after
        // about 1, finds nothing and goes back to waiting.
        host->yield(1.5);
        std::_Exit(2);
    };
    EXPECT_EXIT(interrupt(), testing::ExitedWithCode(2), "");
}

}  // namespace
}  // namespace platform

// Takes the place of the system's own, so that half a minute lasts a second here.
unsigned sleep(unsigned seconds) {
    // 30 seconds become 30 * 1,000,000 / 30 = 1,000,000 microseconds.
    return ::usleep(seconds * 1'000'000 / 30);  // which a signal ends, too
}
