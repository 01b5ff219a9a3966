#include "Helpers.h"

#include "platform/Error.h"
#include "truss/services/Defaults.h"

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

// The server's own thread and other programs need room, too: as much must stay free as a helper takes.
bool hasRoomFor(const InstalledState& files, const Path& folder) {
    std::uintmax_t size = 0;
    for (const auto& [file, state] : files) size += state.second;
    return fs::space(folder).available >= 2 * size;
}

// The helper reads what the server reads, also of what the user has changed, and may write to all of it.
void copyInstalledData(const Services& from, const InstalledState& files, const Path& to) {
    const auto copy = [&](const Path& file, const Path& name) {
        fs::create_directories((to / name).parent_path());
        fs::copy_file(file, to / name, fs::copy_options::overwrite_existing);
        fs::permissions(to / name, fs::perms::owner_write, fs::perm_options::add);
    };
    const Path installed = from.host.folder(Folder::commonData);
    for (const auto& [file, state] : files) copy(file, file.lexically_relative(installed));
    const Path defaults = DefaultsPath(from);
    copy(defaults, from.DataFolder().lexically_relative(installed) / defaults.filename());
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

// A helper that cannot start, or finds no room for its files, leaves the work in hand to the others.
void Helpers::stay(int number) {
    const Path own = folder / ("helper" + std::to_string(number));
    while (isWanted(number)) {
        bool helps = false;
        try {
            if (const InstalledState files = installedState(server.host); hasRoomFor(files, folder)) {
                copyInstalledData(server, files, own);
                HelperHost host(server.host, own);
                Engine engine(host);
                helps = engine.start() && workOn(engine, own);
            }
        } catch (const std::exception&) {
        }
        std::error_code goesWithTheFolder;
        fs::remove_all(own, goesWithTheFolder);
        if (!helps) awaitNextWork();
    }
}

void Helpers::awaitNextWork() {
    Lock lock(mutex);
    changed.wait(lock, [this, missed = workNumber] { return isClosing || workNumber != missed; });
}

// Returns early when somebody has cleared the temporary folders, and the engine's data with them; and with
// False when the work fails before it has taken a task.
bool Helpers::workOn(Engine& engine, const Path& own) {
    const InstalledState copied = installedState(engine.services.host);
    Lock lock(mutex);
    for (int done = 0;; done = workNumber) {
        changed.wait(lock, [&] { return isClosing || (work && workNumber != done); });
        if (isClosing || installedState(engine.services.host) != copied) return true;
        const Work inHand = work;
        ++atWork;
        lock.unlock();
        bool helps = true;
        try {
            inHand(engine, own);
        } catch (const std::exception&) {
            helps = false;
        }
        lock.lock();
        --atWork;
        changed.notify_all();
        if (!helps) return false;
    }
}

}  // namespace trelvapi
