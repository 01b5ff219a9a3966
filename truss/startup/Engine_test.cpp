/*
 * Starts a real engine on the installed files of a TrussHost, then moves or damages those files to
 * see how the start is refused. The refusal helper checks what each failed start must leave
 * behind: ShuttingDown set, no host file open and exactly one message for the client. Open files
 * are counted through /proc, which ties these tests to Linux.
 */
#include "Engine.h"

#include <gtest/gtest.h>

#include "truss/services/InstalledFiles.h"
#include "truss/testing/TrussHost.h"

namespace trelvapi {
namespace {

using namespace platform;
namespace fs = std::filesystem;

struct Start : testing::Test {
    // The files of the host that this process has open.
    int openFiles() const {
        int count = 0;
        // A descriptor can be gone before its link is read, such as one the listing itself uses.
        // The error code then yields an empty path, which does not match. The empty last part
        // gives the folder a closing slash, so that a sibling whose name merely starts the same is
        // not counted.
        for (const auto& descriptor : fs::directory_iterator("/proc/self/fd")) {
            std::error_code gone;
            count += fs::read_symlink(descriptor, gone).string().starts_with((host.folders / "").string());
        }
        return count;
    }

    // The one message of a start that fails, as a client gets it.
    std::string refusal(StartMode mode = StartMode::automation) {
        EXPECT_FALSE(engine.start(mode));
        EXPECT_TRUE(engine.services.flags.ShuttingDown);
        EXPECT_EQ(openFiles(), 0);
        const auto output = std::make_shared<mirevo::Output>();
        // Attaching an output brings it the message that has waited since the start, and the null
        // detaches it again.
        engine.services.messages.attach(output);
        engine.services.messages.attach(nullptr);
        EXPECT_EQ(output->Messages_Count(), 1);
        const auto message = output->GetMessageByIndex(1);
        EXPECT_EQ(message->ErrorType, mirevo::errtype_Constraint);
        EXPECT_FALSE(message->Ignore);
        // Only the beginning is compared, since more may follow the reason, as in the start by
        // hand below.
        EXPECT_TRUE(message->MessageString.starts_with(engine.startFailure().value_or("none")));
        return message->MessageString;
    }

    // Declared before the engine, which is built on it and so must be destroyed first.
    TrussHost host;
    Engine engine{host};
};

TEST_F(Start, ReadsTheInstalledDataAndCloseAllLetsGoOfEveryFile) {
    host.change(defaultsFile, "UPDATE UserInformation SET UserInformation = 'Ann Lee|555-0100'");
    ASSERT_TRUE(engine.start());
    EXPECT_FALSE(engine.startFailure());
    EXPECT_TRUE(engine.services.messages.waiting().empty());
    EXPECT_EQ(engine.units.AreaLoadUnits(), "PSF");
    // The part behind the bar is expected at index 2.
    EXPECT_EQ(engine.UserInformation[2], "555-0100");
    EXPECT_EQ((engine.unitCosts[{CostKind::pin, 2}]), 2.0);

    // With a job file open too, CloseAll has more to close than the start opened.
    engine.job = openJobFile(host.newJobFile());
    EXPECT_GT(openFiles(), 0);
    engine.CloseAll();
    EXPECT_EQ(openFiles(), 0);
    EXPECT_TRUE(engine.services.flags.ShuttingDown);
    EXPECT_TRUE(engine.startFailure());
}

TEST_F(Start, NamesAllMissingFilesAndSucceedsOnceTheyAreBack) {
    for (const char* name : {panelTableFile, textFile})
        fs::rename(host.installedFile(name), host.folders / name);
    // The text file comes first although it was moved last: the order is that of requiredFiles.
    EXPECT_EQ(refusal(),
              "The following files are missing for the Trelvapi\r\nTEXT_QW.MDB\r\nPROPFIL2.DTA\r\n"
              " - Sub ExecuteProgramStartup");

    for (const char* name : {panelTableFile, textFile})
        fs::rename(host.folders / name, host.installedFile(name));
    EXPECT_TRUE(engine.start());
    EXPECT_FALSE(engine.startFailure());
    EXPECT_FALSE(engine.services.flags.ShuttingDown);
}

TEST_F(Start, EndsAtAFileThatCannotBeReadAndNamesIt) {
    struct Case {
        const char *file, *first, *last;
    };
    // Each is opened before the one above it.
    const Case cases[] = {
        {defaultsFile, "Unable to open the Defaults database.", " - Sub ExecuteProgramStartup"},
        {unitsFile, "The units database cannot be opened.", " - Sub SetUnitsOfMeasureLabel"},
        {propertyFile, "The panel data could not be opened", " - Sub ExecuteProgramStartup"},
        {textFile, "Failure opening text database.", " - Sub ExecuteProgramStartup"},
    };
    for (const Case& c : cases) {
        // The damage adds up. In the second round the defaults file is still broken, but the start
        // stops at the units file before reaching it. The files still exist, so the check for
        // missing ones passes.
        writeFile(host.installedFile(c.file), "no database");
        const std::string message = refusal();
        SCOPED_TRACE(message);
        EXPECT_TRUE(message.starts_with(c.first));
        EXPECT_TRUE(message.ends_with(c.last));
        EXPECT_NE(message.find(c.file), Text::npos);
    }
}

TEST_F(Start, ByHandIsRefused) {
    // All files are in place here; the mode alone is refused, before any step runs.
    EXPECT_EQ(refusal(StartMode::standalone),
              "The Lattica API cannot be started in Standalone mode.\r\n\r\n"
              "The Trelvane program is shutting down.");
}

}  // namespace
}  // namespace trelvapi
