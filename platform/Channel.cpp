/*
 * Carries frames over a Unix stream socket. A stream has no borders of its own, so each frame goes
 * out as a fixed head with kind and length, followed by its bytes, and receive() reads the two
 * parts in that order. send() and fill() alternate between await(), which waits for the socket and
 * calls the caller's function meanwhile, and a transfer that never blocks and may move only a
 * part. Hanging up wakes whoever waits at either end.
 */
#include "Channel.h"

#include <fcntl.h>
#include <poll.h>
#include <sys/socket.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cstring>

#include "Error.h"

namespace platform {
namespace {

constexpr std::chrono::milliseconds meanwhileInterval{50};
constexpr int forEver = -1;

// Travels as it lies in memory, 8 bytes in the machine's own byte order, which suits two processes
// on one machine.
struct Head {
    std::uint32_t kind, length;
};

[[noreturn]] void fail(const char* cause) {
    throw Error(errChannel, cause, "Channel");
}

// Must directly follow the failed call, before anything else sets errno. After an interruption or
// a socket that was not ready after all, it returns and the caller's loop tries again.
void failUnlessPassing() {
    if (errno != EINTR && errno != EAGAIN) fail(std::strerror(errno));
}

// The end of the line counts as every event.
bool happens(int socket, short event, int withinMilliseconds) {
    // An interrupted poll gives -1 and so counts as "not yet"; callers ask again in a loop.
    pollfd watched{socket, event, 0};
    return ::poll(&watched, 1, withinMilliseconds) > 0;
}

}  // namespace

std::pair<Channel, Channel> Channel::bothEnds() {
    int ends[2];
    if (::socketpair(AF_UNIX, SOCK_STREAM | SOCK_CLOEXEC, 0, ends) != 0) fail(std::strerror(errno));
    return {Channel(ends[0]), Channel(ends[1])};
}

std::optional<Channel> Channel::toParent() {
    // Descriptor 3 may be closed or be some other open file, so only a socket is taken for the
    // line.
    struct stat status;
    if (::fstat(childsDescriptor, &status) != 0 || !S_ISSOCK(status.st_mode)) return {};
    ::fcntl(childsDescriptor, F_SETFD, FD_CLOEXEC);
    return Channel(childsDescriptor);
}

Channel::~Channel() {
    if (socket >= 0) ::close(socket);
}

void Channel::send(const Frame& frame, const Meanwhile& meanwhile) {
    if (frame.bytes.size() > largestFrame) fail("The frame is too long.");
    const Head head{frame.kind, static_cast<std::uint32_t>(frame.bytes.size())};
    const std::string whole = std::string(reinterpret_cast<const char*>(&head), sizeof head) + frame.bytes;
    // The socket may take less than is offered: of a 108 byte frame it may take 60, and the loop
    // comes back for the other 48. MSG_NOSIGNAL turns a vanished reader into an error instead of a
    // signal that ends the process.
    for (std::string_view rest = whole; !rest.empty();) {
        await(POLLOUT, meanwhile);
        const ssize_t sent = ::send(socket, rest.data(), rest.size(), MSG_NOSIGNAL | MSG_DONTWAIT);
        if (sent < 0) failUnlessPassing();
        if (sent > 0) rest.remove_prefix(sent);
    }
}

std::optional<Frame> Channel::receive(const Meanwhile& meanwhile) {
    Head head;
    if (!fill(reinterpret_cast<char*>(&head), sizeof head, meanwhile)) return {};
    // Checked before the string is made, so that a wrong length cannot ask for up to 4 GB.
    if (head.length > largestFrame) fail("The frame is too long.");
    Frame frame{head.kind, std::string(head.length, '\0')};
    if (!fill(frame.bytes.data(), head.length, meanwhile)) fail("The frame is cut short.");
    return frame;
}

// False when the line ends before the first byte.
bool Channel::fill(char* bytes, std::size_t size, const Meanwhile& meanwhile) {
    for (std::size_t filled = 0; filled < size;) {
        await(POLLIN, meanwhile);
        const ssize_t got = ::recv(socket, bytes + filled, size - filled, MSG_DONTWAIT);
        const bool ended = got == 0 || (got < 0 && errno == ECONNRESET);  // with bytes of ours unread
        if (ended && filled == 0) return false;
        if (ended) fail("The frame is cut short.");
        if (got < 0) failUnlessPassing();
        if (got > 0) filled += got;
    }
    return true;
}

// It goes by the clock, so that bytes which keep coming do not hold the caller's work up.
void Channel::await(short event, const Meanwhile& meanwhile) {
    // The due time outlasts the call, so many short frames in a row share one rhythm. It is set
    // before the call, so the time that the caller's work takes counts towards the 50 ms.
    do {
        const auto now = std::chrono::steady_clock::now();
        if (meanwhile && now >= nextMeanwhile) {
            nextMeanwhile = now + meanwhileInterval;
            meanwhile();
        }
    } while (!happens(socket, event, meanwhile ? meanwhileInterval.count() : forEver));
}

// The descriptor stays open until the destructor, so its number cannot pass to another file while
// a thread still waits on it.
void Channel::hangUp() const {
    ::shutdown(socket, SHUT_RDWR);
}

bool Channel::hasEnded() const {
    return happens(socket, POLLRDHUP, 0);
}

void Channel::awaitEnd() const {
    while (!happens(socket, POLLRDHUP, forEver)) continue;
}

}  // namespace platform
