// The program itself, as a desktop starts it.
#include <gtest/gtest.h>

#include <cstdlib>

#include "platform/ProcessHost.h"
#include "platform/TemporaryFolder.h"

namespace selvara {
namespace {

// Over a message, the program would wait until somebody closes that.
TEST(Program, NoFileOfOthersInTheFolderForTemporaryOnesLooksLikeASession) {
    const platform::TemporaryFolder shared, own;  // a session of the tester's keeps its lock in another one
    char name[] = "Selvara", *arguments[] = {name};
    const std::string user = platform::ProcessHost(1, arguments).userName();
    platform::writeFile(shared / ("Selvara-" + user + ".lock"), "");
    ::setenv("TMPDIR", shared.path().c_str(), true);
    ::setenv("XDG_RUNTIME_DIR", own.path().c_str(), true);
    ::setenv("QT_QPA_PLATFORM", "offscreen", true);
    EXPECT_EQ(std::system("timeout 60 '" SELVARA "' /t"), 0);
}

}  // namespace
}  // namespace selvara
