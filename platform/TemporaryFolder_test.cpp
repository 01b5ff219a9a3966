/*
 * Tests which folders a process may share as temporary ones and which leftovers it may delete.
 * Each test works inside a parent folder of its own, so that sharing and removing touch nothing
 * else on the disk.
 */
#include "TemporaryFolder.h"

#include <gtest/gtest.h>

#include "platform/testing/ErrorOf.h"

namespace platform {
namespace {

namespace fs = std::filesystem;

TEST(TemporaryFolder, NoOtherFolderIsSharedAndRemoved) {
    const TemporaryFolder parent;
    const TemporaryFolder real(parent.path()), open(parent.path());
    fs::permissions(open.path(), fs::perms::others_exec, fs::perm_options::add);
    fs::create_directory(parent / "projects");
    // With the owner's rights alone, so that its rights are not the reason for which it is
    // refused.
    fs::permissions(parent / "projects", fs::perms::owner_all);
    fs::create_directory_symlink(real.path(), parent / "selvara-linked");

    for (const Path& folder : {parent / "projects", parent / "selvara-linked", open.path(), real / ".."}) {
        SCOPED_TRACE(folder);
        EXPECT_EQ(errorOf([&] { TemporaryFolder::share(folder); }), errPermissionDenied);
        EXPECT_TRUE(fs::exists(folder));
    }
    // The result is dropped at once, and the end of that sharer removes the folder.
    TemporaryFolder::share(real.path());
    EXPECT_FALSE(fs::exists(real.path()));
}

TEST(TemporaryFolder, OnlyWhatNobodyHoldsIsAbandoned) {
    const TemporaryFolder parent;
    const TemporaryFolder made(parent.path());
    // Without its last six signs, the name is the beginning that "killed" and "shared" complete to
    // the same length.
    const std::string name = made.path(), ours = name.substr(0, name.size() - 6);
    const Path left = ours + "killed", inUse = ours + "shared", own = parent / "selvara-backup";
    for (const Path& folder : {left, inUse, own}) {
        fs::create_directory(folder);
        fs::permissions(folder, fs::perms::owner_all);
        writeFile(folder / "A_PN.JOB", "work");
    }
    // Held until the test ends, so that the folder counts as in use during the removal.
    const TemporaryFolder sharer = TemporaryFolder::share(inUse);  // its maker is dead

    TemporaryFolder::removeAbandoned(parent.path());
    EXPECT_FALSE(fs::exists(left));
    for (const Path& folder : {made.path(), inUse, own}) EXPECT_TRUE(fs::exists(folder)) << folder;
}

}  // namespace
}  // namespace platform
