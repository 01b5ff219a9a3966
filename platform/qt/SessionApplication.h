// How a program with windows ends with the user's session, with the display or by a signal.
#pragma once
#include <sys/types.h>
#include <unistd.h>

#include <QApplication>
#include <functional>
#include <future>

namespace platform {

class SessionApplication : public QApplication {
public:
    using QApplication::QApplication;

    std::function<void()> whenSessionEnds = [] {};
    bool sessionEnds = false;
    const pid_t process = ::getpid();

    bool event(QEvent* event) override;

    // The desktop is gone by then, so that nobody would see what a window asks before it closes. The process
    // is ended soon, too: what is to be kept cannot wait until the running commands have returned. Another
    // thread, which would end the process next, waits until the one with the windows and their data is done.
    void endSession();

private:
    std::promise<void> life;  // is never fulfilled, and so ends the waiting when it is dropped
    const std::shared_future<void> over{life.get_future()};
};

// Takes part in the user's session for as long as the program lives. When the user logs out, `mayEnd` can ask
// about unsaved work, and False keeps the session, too. `ends` runs once, when the session ends at last, the
// display breaks or a signal ends the program: what still asks then gets no answer. After a signal or the
// loss of an X display the process ends within half a minute, whatever holds it. The next session starts the
// program without a file.
void joinSession(QObject& program, const std::function<bool()>& mayEnd, const std::function<void()>& ends);

}  // namespace platform
