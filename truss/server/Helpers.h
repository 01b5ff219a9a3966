// Further engines of one server, which work beside its own.
#pragma once
#include <condition_variable>
#include <functional>
#include <mutex>
#include <thread>
#include <vector>

#include "truss/link/InstalledState.h"
#include "truss/startup/Engine.h"

namespace trelvapi {

// Each helper has a thread, an engine and a copy of the installed data: no two threads share a file. They
// start one by one while work lasts longer than that takes, and stay for the next work; but not with old
// data.
class Helpers {
public:
    // What a helper does with its engine and its folder. It comes to its end by itself.
    using Work = std::function<void(Engine&, const platform::Path&)>;

    // The folder is the server's own. A helper keeps its files in a folder below.
    Helpers(const Services& server, platform::Path folder) : server(server), folder(std::move(folder)) {}
    ~Helpers() { close(); }
    Helpers(const Helpers&) = delete;

    // Every helper does the work once, unless it ends before the helper has started.
    void begin(Work work);
    void end();  // returns when no helper is at work any more

private:
    using Lock = std::unique_lock<std::mutex>;

    void close();
    void startThreads();
    void stay(int number);
    bool isWanted(int number);
    bool workOn(Engine& engine, const platform::Path& own);
    void awaitNextWork();

    const Services& server;
    const platform::Path folder;
    InstalledState installed;  // when the helpers have begun to start
    std::vector<std::jthread> threads;

    std::mutex mutex;  // of all that follows
    std::condition_variable changed;
    Work work;  // in hand
    int workNumber = 0, atWork = 0;
    double start = 0;
    bool isClosing = false;
};

}  // namespace trelvapi
