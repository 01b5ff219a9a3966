// What a project file costs: opening it and reading one member doesn't grow with the number of members, and
// many rows are stored in one transaction.
#include "platform/Database.h"

#include <benchmark/benchmark.h>

#include "platform/TemporaryFolder.h"

namespace platform {
namespace {

// A copy of the installed default file, filled up with members that have one product, three loads
// and one hole each.
class ProjectFile {
public:
    explicit ProjectFile(int members) {
        copyFile(installedData() / "Vostrel/Selvara/Default.sys", path);
        Database file = Database::open(path);
        file.together([&] {
            // Counting starts at 2, so a project of 1 member is the copied file with nothing
            // added. For 5000 members it adds 4999 times 6 rows, grouped to keep the setup short.
            for (int id = 2; id <= members; ++id) {
                file.run({"INSERT INTO Spans (SpanID, ProjID, AppID, Mark) VALUES (?, 1, 1, 'J')", {id}});
                file.run({"INSERT INTO Product (SpanID, Series) VALUES (?, 'Vek-I')", {id}});
                for (int load = 0; load < 3; ++load)
                    file.run({"INSERT INTO Loads (SpanID, TypeCode) VALUES (?, 'U')", {id}});
                file.run({"INSERT INTO HoleInfo (SpanID, Shape) VALUES (?, 'Round')", {id}});
            }
        });
    }

private:
    // Must stay above path, which is built from it; members are initialized in the order of
    // declaration.
    TemporaryFolder folder;

public:
    const Path path = folder / "members.qzd";
};

void OpenAndReadOneMember(benchmark::State& state) {
    const int members = static_cast<int>(state.range(0));
    const ProjectFile project(members);
    for (auto _ : state) {
        // Opening is inside the loop because it is part of the cost being measured; building the
        // project is not.
        Database file = Database::open(project.path, {.exclusive = true});
        for (const char* table : {"Spans", "Product", "Loads", "HoleInfo"}) {
            // A table name cannot be a bound parameter, so it is joined into the text, while the
            // member number is bound.
            const std::string sql =
                "SELECT * FROM " + std::string(table) + " WHERE SpanID = ? ORDER BY rowid";
            // Takes a member from the middle, such as 25 of 50 or 2500 of 5000, which the
            // constructor has inserted.
            benchmark::DoNotOptimize(file.edit({sql, {members / 2}}).rest());
        }
    }
}
// Sizes ten times apart show whether the time depends on the number of members.
BENCHMARK(OpenAndReadOneMember)->Arg(50)->Arg(500)->Arg(5000)->Unit(benchmark::kMicrosecond);

void StoreTenThousandRows(benchmark::State& state) {
    const ProjectFile project(1);
    Database file = Database::open(project.path);
    // All passes write to the same file, so it gains 10,000 loads each time.
    for (auto _ : state) {
        file.together([&] {
            Rows loads = file.edit({"SELECT * FROM Loads WHERE LoadID = 0"});
            for (int i = 0; i < 10'000; ++i) {
                loads.add();
                loads.set("SpanID", 1);
                loads.set("TypeCode", "P");
                loads.set("StLiveLoad", 500.0);
                // Spreads the loads from 0 to 9.999 so that the rows differ.
                loads.set("StartLoc", i / 1000.0);
                loads.update();
            }
        });
    }
}
BENCHMARK(StoreTenThousandRows)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace platform
