// One end of the line between a process and its child, on which whole frames travel.
#pragma once
#include <chrono>
#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <utility>

namespace platform {

constexpr std::int32_t errChannel = 57;  // the other end is gone, or has sent what is no frame

struct Frame {
    std::uint32_t kind = 0;
    std::string bytes = {};
};

class Channel {
public:
    static constexpr std::size_t largestFrame = 16 << 20;
    static constexpr int childsDescriptor = 3;

    // This is called about 20 times a second while a frame is on its way. It ends the wait by throwing.
    using Meanwhile = std::function<void()>;

    static std::pair<Channel, Channel> bothEnds();
    static std::optional<Channel> toParent();  // nothing in a process that no ChildProcess has started

    Channel(Channel&& other) : socket(std::exchange(other.socket, -1)) {}
    ~Channel();

    void send(const Frame& frame, const Meanwhile& meanwhile = {});
    std::optional<Frame> receive(
        const Meanwhile& meanwhile = {});  // nothing when the line ends between frames

    // Another thread may call these three.
    void hangUp() const;
    bool hasEnded() const;  // either end has hung up, or is gone
    void awaitEnd() const;

    int descriptor() const { return socket; }

private:
    explicit Channel(int socket) : socket(socket) {}

    void await(short event, const Meanwhile& meanwhile);
    bool fill(char* bytes, std::size_t size, const Meanwhile& meanwhile);

    int socket;
    std::chrono::steady_clock::time_point nextMeanwhile;
};

}  // namespace platform
