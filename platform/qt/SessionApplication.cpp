#include "SessionApplication.h"

#include <dlfcn.h>
#include <poll.h>
#include <sys/eventfd.h>
#include <sys/signalfd.h>
#include <xcb/xcb.h>

#include <QEvent>
#include <QPointer>
#include <QSessionManager>
#include <QSocketNotifier>
#include <QThread>
#include <array>
#include <csignal>
#include <cstdlib>
#include <thread>
#include <utility>

#include "QtHost.h"

namespace platform {
namespace {

SessionApplication* sessionApplication() {
    return dynamic_cast<SessionApplication*>(QCoreApplication::instance());
}

const int noteOfEnd = ::eventfd(0, EFD_CLOEXEC);  // can be read when the process is to end
constexpr unsigned secondsToEnd = 30;

// Not in the copy of the process that starts another program.
void endSessionWithProcess() {
    SessionApplication* application = sessionApplication();
    if (!application || application->process != ::getpid()) return;
    ::eventfd_write(noteOfEnd, 1);
    application->endSession();
}

// A drive that doesn't answer can hold the thread of the windows, and neither a signal nor the loss of the
// display gets through to it then. Another thread looks out for both, and ends the process when that one has
// not in time: the program cannot be started anew before it is gone.
void endInTime(const QGuiApplication& application, const sigset_t& endings) {
    const auto* const x11 = application.nativeInterface<QNativeInterface::QX11Application>();
    xcb_connection_t* const display = x11 ? x11->connection() : nullptr;
    std::array signs{pollfd{noteOfEnd, POLLIN, 0}, pollfd{::signalfd(-1, &endings, SFD_CLOEXEC), POLLIN, 0},
                     pollfd{display ? ::xcb_get_file_descriptor(display) : -1, POLLRDHUP, 0}};
    std::thread([signs, endings]() mutable {
        ::pthread_sigmask(SIG_BLOCK, &endings, nullptr);  // a second signal would cut the half minute short
        const auto seen = [&](int timeout) { return ::poll(signs.data(), signs.size(), timeout) > 0; };
        do {
            while (!seen(-1)) continue;
            ::sleep(secondsToEnd);
        } while (!seen(0));  // a debugger has taken the signal for itself
        std::_Exit(EXIT_FAILURE);
    }).detach();
}

// A signal comes in the middle of anything. So it is only noted, and the event loop ends the process when it
// reads the note: also behind a dialog of the desktop, or in the middle of a batch.
void endProcessBySignals(SessionApplication& application) {
    auto* reader = new QSocketNotifier(noteOfEnd, QSocketNotifier::Read, &application);
    QObject::connect(reader, &QSocketNotifier::activated, &application, [&application] {
        if (!application.sessionEnds) ::_exit(EXIT_SUCCESS);  // else what is not saved is just being kept
    });
    sigset_t endings;
    ::sigemptyset(&endings);
    for (const int signal : {SIGHUP, SIGINT, SIGTERM}) {
        ::sigaddset(&endings, signal);
        const auto former = std::signal(signal, [](int) { ::eventfd_write(noteOfEnd, 1); });
        if (former == SIG_IGN) std::signal(signal, SIG_IGN);  // as "nohup" wants it
    }
    endInTime(application, endings);
}

}  // namespace

// From outside, this event comes only when the session ends.
bool SessionApplication::event(QEvent* event) {
    if (event->type() != QEvent::Quit || !event->spontaneous()) return QApplication::event(event);
    endSession();
    return true;
}

void SessionApplication::endSession() {
    if (QThread::currentThread() != thread()) {
        const std::shared_future<void> mayGoOn = over;
        QMetaObject::invokeMethod(this, &SessionApplication::endSession, Qt::QueuedConnection);
        return mayGoOn.wait();
    }
    if (std::exchange(sessionEnds, true)) return;
    guarded(whenSessionEnds);
    exit();
}

void joinSession(QObject& program, const std::function<bool()>& mayEnd, const std::function<void()>& ends) {
    // Some desktops want to know twice, or end the session whatever the answer is: then nobody may be asked.
    const auto answer = [mayEnd](QSessionManager& session) {
        if (session.allowsInteraction() && !mayEnd()) session.cancel();
    };
    // Qt adds an option of its own, which would be taken for the name of a file.
    const auto tellHowToStart = [](QSessionManager& session) {
        session.setRestartCommand({QCoreApplication::applicationFilePath()});
    };
    QObject::connect(qApp, &QGuiApplication::commitDataRequest, &program, answer, Qt::DirectConnection);
    QObject::connect(qApp, &QGuiApplication::saveStateRequest, &program, tellHowToStart,
                     Qt::DirectConnection);
    SessionApplication* application = sessionApplication();
    if (!application) return;
    application->whenSessionEnds = [ends, alive = QPointer(&program)] {
        if (alive) ends();
    };
    endProcessBySignals(*application);
}

}  // namespace platform

// Qt and GTK end the process as soon as they lose the display, in whichever thread finds out, and tell the
// program nothing. They call these two for it, which take the place of those in the C library.
void exit(int status) noexcept {
    platform::endSessionWithProcess();
    reinterpret_cast<decltype(&exit)>(::dlsym(RTLD_NEXT, "exit"))(status);
    std::abort();
}

void _exit(int status) {
    platform::endSessionWithProcess();
    std::_Exit(status);
}
