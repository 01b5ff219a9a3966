/*
 * Gives work to helper threads and checks what they leave behind, while the test itself moves the
 * host's stopwatch. A test calls begin, waits in comes until the work has left a trace, and calls
 * end before it relies on the final counts. The counters are atomic because the helpers raise them
 * from threads of their own.
 */
#include "Helpers.h"

#include <gtest/gtest.h>

#include <atomic>
#include <chrono>
#include <cstdlib>

#include "platform/TemporaryFolder.h"
#include "truss/services/Defaults.h"
#include "truss/testing/TrussHost.h"

namespace trelvapi {
namespace {

namespace fs = std::filesystem;

class HelpersAtWork : public testing::Test {
protected:
    void SetUp() override {
        if (std::thread::hardware_concurrency() < 2) GTEST_SKIP() << "One core has no helpers.";
    }

    // Whether the helpers come that far while time goes on.
    bool comes(const std::function<bool()>& awaited) {
        // Ten thousand looks move the stopwatch on by 10 and sleep for ten seconds or more, so a
        // helper that stays away fails the test instead of hanging it.
        for (int look = 0; look < 10000 && !awaited(); ++look) {
            host.stopwatch += 0.001;
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        return awaited();
    }

    TrussHost host;
    Services services{host};
    platform::TemporaryFolder folder;
    // Declared last, so destroyed first: the helpers hold a reference to services and work below
    // the folder, and must close before either goes.
    Helpers helpers{services, folder.path()};
};

// Where the installed files cannot be written, the user has a copy of the defaults.
TEST_F(HelpersAtWork, HaveFilesOfTheirOwnThatSayWhatTheServerReads) {
    setenv("XDG_DATA_HOME", (folder / "user").c_str(), 1);
    for (const auto& file : fs::directory_iterator(services.DataFolder()))
        fs::permissions(file.path(), fs::perms::owner_read);
    // The 9 marks the user's copy: a helper that took the unchanged defaults would have other
    // bytes.
    platform::Database::open(DefaultsPath(services)).run({"UPDATE BridgingRowCount SET [Row Count] = 9"});
    const std::string defaults = platform::readFile(DefaultsPath(services));

    std::atomic<int> all = 0, asServer = 0;
    helpers.begin([&](Engine& engine, const platform::Path& own) {
        const platform::Path file = DefaultsPath(engine.services);
        asServer += platform::readFile(file) == defaults && file.string().starts_with(own.string());
        ++all;
    });
    EXPECT_TRUE(comes([&] { return all > 0; }));
    // One count is enough to end the wait above; the two counts can be compared only when no
    // helper is still between them.
    helpers.end();
    EXPECT_EQ(asServer, all);
    unsetenv("XDG_DATA_HOME");
}

TEST_F(HelpersAtWork, MakeRoomWhenTheyFailAndComeBackForTheNextWork) {
    std::atomic<int> failed = 0, worked = 0;
    helpers.begin([&](Engine&, const platform::Path&) {
        ++failed;
        throw platform::Error(platform::errDisk, "The disk is full.");
    });
    EXPECT_TRUE(comes([&] { return failed > 0 && !fs::exists(folder / "helper1"); }));
    helpers.end();
    helpers.begin([&](Engine&, const platform::Path&) { ++worked; });
    EXPECT_TRUE(comes([&] { return worked > 0; }));
    helpers.end();
}

}  // namespace
}  // namespace trelvapi
