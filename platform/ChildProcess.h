// Another program that works for this one, and does not outlive its owner.
#pragma once
#include "Channel.h"
#include "Files.h"

namespace platform {

class ChildProcess {
public:
    // The program finds its end of the line with Channel::toParent(). Error 53 when it cannot be started.
    explicit ChildProcess(const Path& program) : ChildProcess(program, Channel::bothEnds()) {}

    // Hangs up, and kills a child that does not end by itself soon after.
    ~ChildProcess();

    Channel& channel() { return line; }
    const Channel& channel() const { return line; }

    void kill();  // and waits until it is gone

private:
    ChildProcess(const Path& program, std::pair<Channel, Channel> ends);
    bool isGone(int waitOptions);

    Channel line;
    int id = 0;  // 0 once it is gone
};

}  // namespace platform
