#include "Helpers.h"

#include "platform/Error.h"
#include "truss/services/InstalledFiles.h"

namespace trelvapi {

using namespace platform;
namespace fs = std::filesystem;

namespace {

constexpr double timeToStart = 0.06;                   // seconds that an engine takes
constexpr std::chrono::milliseconds lookInterval{10};  // at the clock

// The client's host as a helper's engine sees it: nobody answers there, and the installed data are its own.
class HelperHost : public Host {
public:
    HelperHost(const Host& host, Path data)
        : host(host), data(std::move(data)), user(host.userName()), arguments(host.commandLine()) {}

    int ask(Text, int, Text) override { return 0; }
    std::string setting(Text) const override { return {}; }
    void setSetting(Text, Text) override { throw Error(errPermissionDenied, "A helper keeps no settings."); }
    Path folder(Folder which) const override {
        return which == Folder::commonData ? data : host.folder(which);
    }
    Date now() const override { return host.now(); }
    std::string userName() const override { return user; }
    std::string commandLine() const override { return arguments; }

private:
    const Host& host;
    const Path data;
    const std::string user, arguments;
};

void copyInstalledData(const Services& from, const Path& to) {
    fs::create_directories(to / "Vostrel");
    fs::copy(from.DataFolder(), to / "Vostrel" / from.DataFolder().filename(), fs::copy_options::recursive);
    const Path costs = from.CommonDataFolder() / costsFile;
    if (fs::exists(costs)) fs::copy_file(costs, to / "Vostrel" / costsFile);
}

}  // namespace

void Helpers::begin(Work next) {
    InstalledState now = installedState(server.host);
    if (now != installed) close();
    installed = std::move(now);

    const Lock lock(mutex);
    work = std::move(next);
    ++workNumber;
    start = server.host.steadyTime();
    if (threads.empty()) startThreads();
    changed.notify_all();
}

// Where the system has no room for so many threads, there are fewer helpers.
void Helpers::startThreads() {
    const int cores = static_cast<int>(std::thread::hardware_concurrency());
    try {
        for (int number = 1; number < cores; ++number) threads.emplace_back([this, number] { stay(number); });
    } catch (const std::system_error&) {
    }
}

void Helpers::end() {
    Lock lock(mutex);
    work = nullptr;
    changed.wait(lock, [this] { return atWork == 0; });
}

void Helpers::close() {
    {
        const Lock lock(mutex);
        isClosing = true;
        changed.notify_all();
    }
    threads.clear();
    isClosing = false;
}

// A helper starts when all who started before it have worked as long as that takes.
bool Helpers::isWanted(int number) {
    double share = 0;
    for (int working = 1; working <= number; ++working) share += timeToStart / working;
    Lock lock(mutex);
    while (!isClosing && !(work && server.host.steadyTime() - start >= share)) {
        if (work) {
            changed.wait_for(lock, lookInterval);
        } else {
            changed.wait(lock);
        }
    }
    return !isClosing;
}

// A helper that cannot start leaves the work to the others.
void Helpers::stay(int number) {
    const Path own = folder / ("helper" + std::to_string(number));
    for (bool starts = true; starts && isWanted(number);) {
        try {
            copyInstalledData(server, own);
            HelperHost host(server.host, own);
            Engine engine(host);
            starts = engine.start();
            if (starts) workOn(engine, own);
        } catch (const std::exception&) {
            starts = false;
        }
        std::error_code goesWithTheFolder;
        fs::remove_all(own, goesWithTheFolder);
    }
}

// Returns early when somebody has cleared the temporary folders, and the engine's data with them.
void Helpers::workOn(Engine& engine, const Path& own) {
    const InstalledState copied = installedState(engine.services.host);
    Lock lock(mutex);
    for (int done = 0;; done = workNumber) {
        changed.wait(lock, [&] { return isClosing || (work && workNumber != done); });
        if (isClosing || installedState(engine.services.host) != copied) return;
        const Work inHand = work;
        ++atWork;
        lock.unlock();
        try {
            inHand(engine, own);
        } catch (const std::exception&) {
            // It has taken no task yet, and leaves them all to the others.
        }
        lock.lock();
        --atWork;
        changed.notify_all();
    }
}

}  // namespace trelvapi
