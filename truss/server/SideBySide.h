// Designs on all processor cores for one request of the client.
#pragma once
#include <atomic>
#include <condition_variable>
#include <deque>
#include <exception>
#include <functional>
#include <mutex>
#include <vector>

#include "DesignPass.h"
#include "Helpers.h"
#include "platform/Channel.h"

namespace trelvapi {

// The client's thread works at the tasks itself, and is the only one that talks to the client. The helpers
// join it, each with a copy of the client's member, which stays as it is.
class SideBySide {
public:
    // A task works with the request that it is given. What comes of it must not hang on whose that is.
    using Task = std::function<void(const Request&)>;
    // Answers tasks that may be done at once, and is asked again when they are done. No task is the end.
    using Plan = std::function<std::vector<Task>()>;

    SideBySide(const Request& client, Helpers& helpers, double deadline);
    ~SideBySide();
    SideBySide(const SideBySide&) = delete;

    // Carries out all plans, one beside the other. False when the time ran out before, or the view wanted to
    // stop; the first task of all is done in any case.
    bool carryOut(const std::vector<Plan>& plans);

private:
    using Lock = std::unique_lock<std::mutex>;
    struct Row {
        const Plan& plan;
        int unfinished = 0;
    };
    struct Waiting {
        Task task;
        Row* row;
    };

    void goOn(Row& row);
    void doNext(const Request& request, Lock& lock);
    void withoutLock(Lock& lock, const std::function<void()>& steps);
    void stop();
    bool isOver() const;
    void help(Engine& engine, const platform::Path& folder);

    const Request& client;
    const platform::Frame member;  // the client's, for all to copy
    const double deadline;
    Helpers& helpers;

    std::mutex mutex;  // of all that follows
    std::condition_variable changed;
    std::deque<Waiting> waiting;
    int unfinished = 0;
    bool hasBegun = false, isCutShort = false, isClosing = false;
    std::exception_ptr failure;

    std::atomic<bool> stopped = false;  // the helpers' designs end with what they have found
};

}  // namespace trelvapi
