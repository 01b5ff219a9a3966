/*
 * Runs the file functions against the real file system, with a TemporaryFolder in each test so
 * that no test sees another's files. Results are judged by reading back or by asking the file
 * system, and refusals by the error number that errorOf() returns. After a refusal, some tests
 * also check that the old content is still there.
 */
#include "Files.h"

#include <gtest/gtest.h>

#include "TemporaryFolder.h"
#include "UnfinishedFiles.h"
#include "platform/testing/ErrorOf.h"

namespace platform {
namespace {

namespace fs = std::filesystem;

TEST(Files, ContentComesBackAsItWasWritten) {
    const TemporaryFolder folder;
    // The length is given because the text holds a zero byte; without it the string would end
    // after three bytes.
    const std::string content("a\r\n\0\xFF", 5);
    // The longer text comes first, so that bytes left behind by the second write would show.
    writeFile(folder / "a.txt", "longer than what follows");
    writeFile(folder / "a.txt", content);
    EXPECT_EQ(readFile(folder / "a.txt"), content);
    EXPECT_EQ(std::distance(fs::directory_iterator(folder.path()), {}), 1);  // nothing else is left
}

TEST(Files, ALinkStaysAndItsTargetIsWritten) {
    const TemporaryFolder folder;
    fs::create_directory(folder / "jobs");
    // The target is relative to the folder of the link. In the first round it does not exist yet,
    // in the second it is replaced.
    fs::create_symlink("jobs/a.txt", folder / "link");
    for (const char* content : {"new", "replaced"}) {
        writeFile(folder / "link", content);
        EXPECT_TRUE(fs::is_symlink(folder / "link"));
        EXPECT_EQ(readFile(folder / "jobs/a.txt"), content);
    }
}

TEST(Files, FailuresHaveTheirNumbersAndLeaveTheOldFile) {
    const TemporaryFolder folder;
    writeFile(folder / "kept.txt", "old");
    // The folder itself stays writable, so putting a new file in this one's place would succeed;
    // the refusal has to come from the file's own permissions.
    fs::permissions(folder / "kept.txt", fs::perms::owner_read);
    EXPECT_EQ(errorOf([&] { writeFile(folder / "kept.txt", "new"); }), errPermissionDenied);
    EXPECT_EQ(readFile(folder / "kept.txt"), "old");
    EXPECT_EQ(errorOf([&] { readFile(folder / "missing.txt"); }), errFileNotFound);
    EXPECT_EQ(errorOf([&] { readFile(folder.path()); }), errPermissionDenied);
    // A missing folder is an error and is not created on the way.
    EXPECT_EQ(errorOf([&] { writeFile(folder / "missing/a.txt", ""); }), errFileNotFound);
    EXPECT_EQ(errorOf([&] { copyFile(folder / "missing.txt", folder / "b.txt"); }), errFileNotFound);
}

TEST(Files, ACopyKeepsItsTime) {
    const TemporaryFolder folder;
    writeFile(folder / "from.txt", "new");
    writeFile(folder / "to.txt", "old and longer");
    // Thirty hours back, so that a copy stamped with the present time cannot pass.
    fs::last_write_time(folder / "from.txt",
                        fs::last_write_time(folder / "from.txt") - std::chrono::hours(30));
    copyFile(folder / "from.txt", folder / "to.txt");
    EXPECT_EQ(readFile(folder / "to.txt"), "new");
    EXPECT_EQ(fs::last_write_time(folder / "to.txt"), fs::last_write_time(folder / "from.txt"));
}

TEST(Files, NamesAreCutToWhatADiskTakes) {
    const TemporaryFolder folder;
    std::string stones;
    for (int i = 0; i < 100; ++i) stones += "石";  // three bytes each
    // One name that fits and two of 300 bytes, more than the 255 that common file systems take.
    for (const std::string& name : {std::string("J1"), std::string(300, 'x'), stones}) {
        const std::string fitting = fittingName(name, " (2).pdf");
        // The ending has 8 bytes; what stands before it must be an unchanged beginning of the
        // name.
        EXPECT_TRUE(name.starts_with(fitting.substr(0, fitting.size() - 8)));
        writeFile(folder / fitting, "");
        EXPECT_TRUE(fs::exists(folder / fitting));
    }
    EXPECT_EQ(fittingName("J1", ".pdf"), "J1.pdf");
    // Whole characters give 3n + 4 bytes, which leaves 1. A name filled up to 255 bytes would
    // leave 0 and have a character cut in two.
    EXPECT_EQ(fittingName(stones, ".pdf").size() % 3, 4u % 3);  // whole characters
}

TEST(Files, NamesAreFoundInAnyLetterCase) {
    const TemporaryFolder folder;
    fs::create_directories(folder / "Vostrel/Selvara");
    writeFile(folder / "Vostrel/Selvara/Codes.dat", "");
    const Path found = folder / "Vostrel/Selvara/Codes.dat";
    EXPECT_EQ(findFile(folder / "Vostrel/Selvara/Codes.dat"), found);
    EXPECT_EQ(findFile(folder / "vostrel/SELVARA/codes.DAT"), found);
    EXPECT_EQ(findFile(folder.path().string() + "\\Vostrel\\selvara\\codes.dat"), found);
    // Names that exist get their true letters; the last one, which does not exist, stays as it was
    // given.
    EXPECT_EQ(findFile(folder / "vostrel/New.dat"), folder / "Vostrel/New.dat");
}

TEST(Files, RenamingNeverReplaces) {
    const TemporaryFolder folder;
    writeFile(folder / "a", "first");
    writeFile(folder / "b", "second");
    EXPECT_EQ(errorOf([&] { renameFile(folder / "a", folder / "b"); }), errFileExists);
    EXPECT_EQ(readFile(folder / "b"), "second");
    renameFile(folder / "a", folder / "c");
    EXPECT_EQ(readFile(folder / "c"), "first");
    EXPECT_EQ(errorOf([&] { renameFile(folder / "a", folder / "d"); }), errFileNotFound);
}

TEST(Files, APathLiesInAFolderByWholeNames) {
    const TemporaryFolder folder;
    std::filesystem::create_directory(folder / "jobs");
    // This link leads back out of "jobs", so "jobs/link/a" lies outside although its text begins
    // with the folder.
    std::filesystem::create_directory_symlink(folder.path(), folder / "jobs/link");
    for (const char* inside : {"jobs", "jobs/", "jobs/new/a", "other/../jobs/a"})
        EXPECT_TRUE(liesIn(folder / inside, folder / "jobs/")) << inside;
    // "jobs2" shares letters with the folder but is another name.
    for (const char* outside : {"", "jobs2", "jobs/..", "jobs/../other", "jobs/link/a"})
        EXPECT_FALSE(liesIn(folder / outside, folder / "jobs")) << outside;
    EXPECT_FALSE(liesIn("a", ""));
}

}  // namespace
}  // namespace platform
