/*
 * Starts a program with one end of a socket pair as its descriptor 3 and makes sure that it is
 * gone when the owner is. Ending goes in steps: hang up, so that the child can notice and finish,
 * wait a while, then kill. Every wait runs through isGone(), which collects the child and sets the
 * id to 0, and after that no signal is sent.
 */
#include "ChildProcess.h"

#include <signal.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cstring>
#include <thread>

#include "Error.h"

namespace platform {
namespace {

using namespace std::chrono_literals;

constexpr auto timeToEnd = 3s;

// The copy at descriptor 3 stays open in the new program, while the closing of all from 4 up keeps
// the parent's other files out of it. posix_spawn returns its error number and does not report it
// in errno.
pid_t spawn(std::string program, const Channel& childsEnd) {
    posix_spawn_file_actions_t descriptors;
    ::posix_spawn_file_actions_init(&descriptors);
    ::posix_spawn_file_actions_adddup2(&descriptors, childsEnd.descriptor(), Channel::childsDescriptor);
    ::posix_spawn_file_actions_addclosefrom_np(&descriptors, Channel::childsDescriptor + 1);

    // In a group of its own the child is spared the Ctrl+C that ends its parent, and can tidy up.
    posix_spawnattr_t attributes;
    ::posix_spawnattr_init(&attributes);
    ::posix_spawnattr_setflags(&attributes, POSIX_SPAWN_SETPGROUP);

    pid_t id = 0;
    char* const arguments[] = {program.data(), nullptr};
    const int problem = ::posix_spawn(&id, program.c_str(), &descriptors, &attributes, arguments, environ);
    ::posix_spawnattr_destroy(&attributes);
    ::posix_spawn_file_actions_destroy(&descriptors);
    if (problem != 0) throw Error(errFileNotFound, program + ": " + std::strerror(problem), "ChildProcess");
    return id;
}

}  // namespace

// The child's end closes here once the constructor is done. If the parent kept it, the line would
// not end when the child dies.
ChildProcess::ChildProcess(const Path& program, std::pair<Channel, Channel> ends)
    : line(std::move(ends.first)), id(spawn(program, ends.second)) {}

ChildProcess::~ChildProcess() {
    line.hangUp();
    const auto limit = std::chrono::steady_clock::now() + timeToEnd;
    while (!isGone(WNOHANG) && std::chrono::steady_clock::now() < limit) std::this_thread::sleep_for(200us);
    kill();
}

void ChildProcess::kill() {
    line.hangUp();
    // An id of 0 would send the signal to this process's own group.
    if (id != 0) ::kill(id, SIGKILL);
    while (!isGone(0)) continue;
}

bool ChildProcess::isGone(int waitOptions) {
    if (id == 0) return true;
    const pid_t ended = ::waitpid(id, nullptr, waitOptions);
    // Once collected, the number may go to a new process, so it is forgotten at once. Still
    // running gives 0 with WNOHANG and changes nothing; an error other than an interruption means
    // there is no child left to wait for.
    if (ended == id || (ended < 0 && errno != EINTR)) id = 0;
    return id == 0;
}

}  // namespace platform
