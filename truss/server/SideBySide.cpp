#include "SideBySide.h"

#include "truss/link/Frames.h"

namespace trelvapi {

using namespace platform;

namespace {

constexpr std::chrono::milliseconds signInterval{20};  // at which the client is told that the work goes on

class HelperView : public DesignView {
public:
    explicit HelperView(const std::atomic<bool>& stopped) : stopped(stopped) {}
    bool stopWanted() override { return stopped; }

private:
    const std::atomic<bool>& stopped;
};

}  // namespace

SideBySide::SideBySide(const Request& client, Helpers& helpers, double deadline)
    : client(client), member(memberFrame(0, client.member)), deadline(deadline), helpers(helpers) {
    client.job.open();  // its file comes first, as there may be little room
    helpers.begin([this](Engine& engine, const Path& folder) { help(engine, folder); });
}

SideBySide::~SideBySide() {
    {
        const Lock lock(mutex);
        stopped = isClosing = true;
        changed.notify_all();
    }
    helpers.end();
}

bool SideBySide::carryOut(const std::vector<Plan>& plans) {
    mirevo::Member own;
    readMember(member, 0, own);
    const Request request{client.engine, own, client.job, client.view, client.searchAllLayouts};

    Lock lock(mutex);
    std::deque<Row> rows;
    for (const Plan& plan : plans) goOn(rows.emplace_back(plan));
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

void SideBySide::help(Engine& engine, const Path& folder) {
    mirevo::Member own;
    readMember(member, 0, own);
    ScratchJob job(engine, folder);
    job.open();  // where there is no room for it, no task has been taken yet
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
}

}  // namespace trelvapi
