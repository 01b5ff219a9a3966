// What a designer waits for the list of trusses that a new truss gets, as its series and depth are open, and
// the processor time of that. The requests are ordinary ones, the same in every run; SELVARA_RANKINGS=<count>
// asks for more of them than 40.
#include <benchmark/benchmark.h>
#include <unistd.h>

#include <algorithm>
#include <chrono>
#include <filesystem>
#include <fstream>
#include <map>
#include <random>

#include "LargeProject.h"
#include "member/editing/KindEdits.h"
#include "member/editing/LoadEdits.h"
#include "member/editing/LoadRowEdits.h"
#include "member/editing/ProductEdits.h"
#include "member/editing/ProjectEdits.h"
#include "member/editing/SpanEdits.h"
#include "member/services/BuildingCodes.h"
#include "member/trussbridge/BuiltEngine.h"
#include "member/workspace/DesignCommand.h"

namespace selvara {
namespace {

// Seconds of this process and of all below it: the engine has one of its own, and may have helpers.
double processorTime() {
    struct Process {
        int parent = 0;
        double seconds = 0;  // with those of its children that have ended
    };
    std::map<int, Process> processes;
    for (const auto& folder : std::filesystem::directory_iterator("/proc")) {
        const int id = std::atoi(folder.path().filename().c_str());
        std::ifstream file(folder.path() / "stat");
        std::string skipped;
        if (id == 0 || !std::getline(file, skipped, ')')) continue;
        Process& process = processes[id];
        file >> skipped >> process.parent;
        for (int field = 5; field < 14; ++field) file >> skipped;
        for (int field = 14; field < 18; ++field) {
            double ticks = 0;
            file >> ticks;
            process.seconds += ticks / static_cast<double>(sysconf(_SC_CLK_TCK));
        }
    }
    double seconds = 0;
    for (const auto& [id, process] : processes) {
        int ancestor = id;
        while (ancestor != 0 && ancestor != getpid()) ancestor = processes[ancestor].parent;
        if (ancestor != 0) seconds += process.seconds;
    }
    return seconds;
}

// Selvara keeps its engine from one truss to the next.
class Session : LargeProject {
public:
    Session() : LargeProject(1) {
        useBuiltTrussEngine(services);
        connector.emplace(engine());
    }
    const trelvapi::ServerSource& engine() const { return *services.trussServer; }

private:
    std::optional<trelvapi::CConnector> connector;
};

// A new truss for which a designer has entered lengths and loads: a home, an office, a roof or a snow roof.
class NewTruss : LargeProject {
public:
    NewTruss(const Session& session, unsigned number) : LargeProject(2), random(number) {
        services.trussServer = std::make_shared<trelvapi::ServerSource>(session.engine());
        workspace.open(path);
        workspace.openNode({NodeKind::type, 1});
        // A load must lie on the member that the edits before have left.
        workspace.edit([this](Editing member) { enterLengths(member); });
        workspace.edit([this](Editing member) { enterLoads(member); });
    }

    bool design() { return designMember(workspace); }

private:
    template <class T>
    T any(std::initializer_list<T> choices) {
        return choices.begin()[random() % choices.size()];
    }
    bool oneIn(unsigned count) { return random() % count == 0; }
    std::int32_t anyCode() {
        const BuildingCode& code = buildingCodes[random() % std::size(buildingCodes)];
        return code.Year == 0 ? anyCode() : code.DesignMethod;
    }

    void enterLengths(Editing member) {
        constexpr std::int32_t home = 19, office = 23, roof = 22, snowRoof = 30;
        chooseBuildingCode(member, anyCode());
        chooseKind(member, Kind::parallelTruss);
        const std::int32_t occupancy = any({home, office, roof, snowRoof});
        if (occupancy == roof || occupancy == snowRoof) chooseRoof(member);
        UseAppClass(member, occupancy);

        enterSpan(member, 1, std::to_string(12 + random() % 39));
        if (random() % 10 < 3) {
            const MemberEnd end = any({leftEnd, rightEnd});
            enterOverhang(member, end, std::to_string(1 + random() % 4));
            if (oneIn(3)) enterOverhang(member, end == leftEnd ? rightEnd : leftEnd, "2");
        }
        if (oneIn(2)) pickSpacings(member, {any({1, 2, 3, 4})});
    }

    void enterLoads(Editing member) {
        for (int posts = any({0, 0, 1, 2}); posts > 0; --posts) addPost(member);
        if (oneIn(8)) enterAppLoad(member, AppLoad::roaming, "200");
    }

    void addPost(Editing member) {
        const auto live = static_cast<float>(100 + 50 * (random() % 11));
        pasteLoad(member, {.TypeCode = "P",
                           .StartingLL = live,
                           .StartingDL = live / 2,
                           .StartLocation = overallLength(member.record()) * (random() % 101) / 100,
                           .LoadDurationIndex = member.record().AppLoadDurIndex});
    }

    std::mt19937 random;
    Workspace workspace{services, properties};
};

void tell(benchmark::State& state, const std::string& name, std::vector<double> seconds) {
    std::ranges::sort(seconds);
    const auto share = [&](double part) {
        return seconds[static_cast<std::size_t>(part * (seconds.size() - 1))];
    };
    state.counters[name + " median"] = share(0.5);
    state.counters[name + " 90%"] = share(0.9);
    state.counters[name + " worst"] = share(1);
}

void OrdinaryRankings(benchmark::State& state) {
    const char* asked = std::getenv("SELVARA_RANKINGS");
    const int count = asked ? std::atoi(asked) : 40;
    std::vector<double> waited, worked;
    int listed = 0;
    const Session session;
    for (auto _ : state) {
        for (int number = 1; number <= count; ++number) {
            NewTruss truss(session, number);
            const double workedBefore = processorTime();
            const auto start = std::chrono::steady_clock::now();
            listed += truss.design();
            waited.push_back(std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count());
            worked.push_back(processorTime() - workedBefore);
        }
    }
    if (listed == 0) return state.SkipWithError("There is no design.");
    state.counters["with a list"] = listed;
    tell(state, "waited", waited);
    tell(state, "processor", worked);
}
BENCHMARK(OrdinaryRankings)->Iterations(1)->Unit(benchmark::kSecond)->UseRealTime();

}  // namespace
}  // namespace selvara
