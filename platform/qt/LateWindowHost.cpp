/*
 * Serves requests through a Qt host once startWindows() has made one, and until then falls back to
 * the plain process host, an empty answer or nothing at all. Before Qt starts in this process, a
 * forked child tries to build a QGuiApplication and reports by its exit status whether it found a
 * usable screen. The pointer to the Qt host is the only state: the other methods merely test it.
 */
#include "LateWindowHost.h"

#include <sys/wait.h>
#include <unistd.h>

#include <QGuiApplication>
#include <cerrno>
#include <cstdlib>

#include "QtHost.h"
#include "platform/Files.h"

namespace platform {
namespace {

[[noreturn]] void endWithWhetherQtHasAScreen(char* program) {
    constexpr unsigned secondsToConnect = 10;
    ::alarm(secondsToConnect);
    // A fatal Qt message ends the child quietly here, where Qt would otherwise abort it; other
    // messages are dropped.
    qInstallMessageHandler([](QtMsgType type, const QMessageLogContext&, const QString&) {
        if (type == QtFatalMsg) std::_Exit(EXIT_FAILURE);
    });
    int count = 1;
    char* arguments[] = {program, nullptr};
    const QGuiApplication application(count, arguments);
    const bool unseen = application.platformName() == "offscreen" || application.platformName() == "minimal";
    // _Exit skips the exit handlers and static destructors that the child has inherited and that
    // are the parent's to run.
    std::_Exit(unseen || application.screens().empty() ? EXIT_FAILURE : EXIT_SUCCESS);
}

// A display that is named need not be there, nor let us in; and Qt ends a process that cannot reach it. So a
// copy of the process tries first.
bool hasDisplay(char* program) {
    if (qEnvironmentVariableIsEmpty("DISPLAY") && qEnvironmentVariableIsEmpty("WAYLAND_DISPLAY"))
        return false;
    const pid_t copy = ::fork();
    if (copy == 0) endWithWhetherQtHasAScreen(program);
    if (copy < 0) return false;
    int status = 0;
    // A signal can interrupt the wait while the child still runs, so EINTR only repeats it.
    while (::waitpid(copy, &status, 0) < 0) {
        if (errno != EINTR) return false;
    }
    // A child that the alarm has killed did not exit normally, so a display that hangs counts as
    // none.
    return WIFEXITED(status) && WEXITSTATUS(status) == EXIT_SUCCESS;
}

}  // namespace

bool LateWindowHost::startWindows() {
    if (!windows && hasDisplay(argv[0])) windows = windowHost(argc, argv);
    return windows != nullptr;
}

int LateWindowHost::ask(Text text, int style, Text title) {
    return windows ? windows->ask(text, style, title) : ProcessHost::ask(text, style, title);
}

Path LateWindowHost::chooseFile(const FileRequest& request) {
    return windows ? windows->chooseFile(request) : Path();
}

std::optional<std::string> LateWindowHost::askText(Text prompt, Text title, Text proposed) {
    return windows ? windows->askText(prompt, title, proposed) : std::nullopt;
}

void LateWindowHost::busy(bool begins) {
    if (windows) windows->busy(begins);
}

void LateWindowHost::beep() {
    if (windows) windows->beep();
}

void LateWindowHost::yield(double seconds) {
    if (windows) windows->yield(seconds);
}

Path LateWindowHost::folder(Folder which) const {
    return windows ? windows->folder(which) : ProcessHost::folder(which);
}

}  // namespace platform
