/*
 * Plays an installation and its update in a temporary folder, which also stands in for the user's
 * data folder.
 */
#include "UserCopy.h"

#include <gtest/gtest.h>

#include <cstdlib>

#include "TemporaryFolder.h"

namespace platform {
namespace {

namespace fs = std::filesystem;

TEST(UserCopy, KeepsTheUsersChangesUntilTheInstalledFileIsAnother) {
    const TemporaryFolder folder;
    setenv("XDG_DATA_HOME", (folder / "user").c_str(), 1);
    const Path installed = folder / "System.sys";
    const auto install = [&](const char* content) {
        // The file from the previous round is read-only and could not simply be overwritten.
        fs::remove(installed);
        writeFile(installed, content);
        // While it can still be written to, the installed file itself is the answer; only the next
        // line makes a copy necessary.
        EXPECT_EQ(writableVersion(installed), installed);
        fs::permissions(installed, fs::perms::owner_read);
    };

    install("first");
    writeFile(writableVersion(installed), "changed");
    EXPECT_EQ(readFile(writableVersion(installed)), "changed");
    EXPECT_EQ(readFile(installed), "first");

    install("second");
    EXPECT_EQ(readFile(writableVersion(installed)), "second");
    unsetenv("XDG_DATA_HOME");
}

}  // namespace
}  // namespace platform
