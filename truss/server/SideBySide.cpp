#include "SideBySide.h"

#include "platform/Error.h"
#include "truss/link/Frames.h"
#include "truss/services/InstalledFiles.h"

namespace trelvapi {

using namespace platform;
namespace fs = std::filesystem;

namespace {

constexpr double timeToStart = 0.06;                   // seconds that an engine takes
constexpr std::chrono::milliseconds signInterval{20};  // at which the client is told that the work goes on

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

class HelperView : public DesignView {
public:
    explicit HelperView(const std::atomic<bool>& stopped) : stopped(stopped) {}
    bool stopWanted() override { return stopped; }

private:
    const std::atomic<bool>& stopped;
};

void copyInstalledData(const Services& services, const Path& to) {
    const Services& from = services;
    fs::create_directories(to / "Vostrel");
    fs::copy(from.DataFolder(), to / "Vostrel" / from.DataFolder().filename(), fs::copy_options::recursive);
    const Path costs = from.CommonDataFolder() / costsFile;
    if (fs::exists(costs)) fs::copy_file(costs, to / "Vostrel" / costsFile);
}

}  // namespace

SideBySide::SideBySide(const Request& client, double deadline)
    : client(client),
      member(memberFrame(0, client.member)),
      deadline(deadline),
      start(client.engine.services.host.steadyTime()) {}

SideBySide::~SideBySide() {
    const Lock lock(mutex);
    stopped = isClosing = true;
    changed.notify_all();
}

bool SideBySide::carryOut(const std::vector<Plan>& plans) {
    mirevo::Member own;
    readMember(member, 0, own);
    const Request request{client.engine, own, client.job, client.view, client.searchAllLayouts};

    Lock lock(mutex);
    std::deque<Row> rows;
    for (const Plan& plan : plans) goOn(rows.emplace_back(plan));
    startHelpers();
    while (unfinished > 0) {
        if (waiting.empty()) {
            changed.wait_for(lock, signInterval);
        } else {
            doNext(request, lock);
        }
        bool stopWanted = false;
        withoutLock(lock, [&] { stopWanted = client.view.stopWanted(); });
        if (stopWanted) stop();
    }
    if (failure) std::rethrow_exception(failure);
    return !isCutShort;
}

void SideBySide::goOn(Row& row) {
    for (Task& task : row.plan()) {
        waiting.push_back({std::move(task), &row});
        ++row.unfinished;
        ++unfinished;
    }
    changed.notify_all();
}

void SideBySide::doNext(const Request& request, Lock& lock) {
    if (hasBegun && isOver()) return stop();
    hasBegun = true;
    const Waiting next = std::move(waiting.front());
    waiting.pop_front();
    withoutLock(lock, [&] { next.task(request); });
    if (--next.row->unfinished == 0 && !isCutShort) goOn(*next.row);
    --unfinished;
    changed.notify_all();
}

// A failure ends the work, but only when nobody works at it any more: then carryOut throws it.
void SideBySide::withoutLock(Lock& lock, const std::function<void()>& steps) {
    std::exception_ptr problem;
    lock.unlock();
    try {
        steps();
    } catch (...) {
        problem = std::current_exception();
    }
    lock.lock();
    if (!problem) return;
    failure = problem;
    stop();
}

// What has begun comes to its end by itself.
void SideBySide::stop() {
    stopped = isCutShort = true;
    unfinished -= static_cast<int>(waiting.size());
    waiting.clear();
}

bool SideBySide::isOver() const {
    return stopped || client.engine.services.host.steadyTime() > deadline;
}

void SideBySide::startHelpers() {
    if (!helpers.empty()) return;
    const int cores = static_cast<int>(std::thread::hardware_concurrency());
    for (int number = 1; number < cores; ++number) helpers.emplace_back([this, number] { help(number); });
}

// A helper's engine starts when all who work before it have worked as long as that takes, and some is left.
bool SideBySide::isWanted(int number) {
    double share = 0;
    for (int working = 1; working <= number; ++working) share += timeToStart / working;
    const Host& host = client.engine.services.host;
    Lock lock(mutex);
    while (!isClosing && (waiting.empty() || host.steadyTime() - start < share))
        changed.wait_for(lock, signInterval);
    return !isClosing;
}

// A helper that cannot start leaves the work to the others.
void SideBySide::help(int number) {
    if (!isWanted(number)) return;
    const Path folder = client.job.folder() / ("helper" + std::to_string(number));
    try {
        const Services& services = client.engine.services;
        copyInstalledData(services, folder);
        HelperHost host(services.host, folder);
        Engine engine(host);
        if (!engine.start()) return;
        mirevo::Member own;
        readMember(member, 0, own);
        ScratchJob job(engine, folder);
        HelperView view(stopped);
        const Request request{engine, own, job, view, client.searchAllLayouts};

        Lock lock(mutex);
        while (!isClosing) {
            if (waiting.empty()) {
                changed.wait(lock);
            } else {
                doNext(request, lock);
            }
        }
    } catch (const std::exception&) {
    }
    std::error_code goesWithTheScratchFolder;
    fs::remove_all(folder, goesWithTheScratchFolder);
}

}  // namespace trelvapi
