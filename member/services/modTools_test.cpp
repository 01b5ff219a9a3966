/*
 * Checks the shared helpers against real files in temporary folders. The data file test follows a
 * file from scrambling through its private copy to wiping, and the compaction test takes one
 * database through packing and then through damage. Both depend on their order, since later steps
 * use the files that earlier ones leave.
 */
#include "modTools.h"

#include <gtest/gtest.h>

#include "platform/Database.h"
#include "platform/testing/ScriptedHost.h"

namespace selvara {
namespace {

namespace fs = std::filesystem;

TEST(Notes, EndWithAFullStopBeforeTheNext) {
    EXPECT_EQ(AppendNote("Deflection ok", "Check bearing", "  "), "Deflection ok.  Check bearing");
    // A full stop that is there isn't doubled, and the addition keeps its own leading blank.
    EXPECT_EQ(AppendNote("a. ", " b", "|"), "a.| b");
    EXPECT_EQ(AppendNote("", "x", "  "), "x");
    EXPECT_EQ(AppendNote("a  ", " ", "  "), "a");
}

TEST(Lists, AnswerTheirSmallestAndLargestNumber) {
    struct Case {
        std::vector<std::string> entries;
        const char *smallest, *largest;
    };
    const Case cases[] = {
        {{"Select one", "12", "9.5"}, "9.5", "12"},
        {{"", "12"}, "12", "12"},
        {{"-4", "-2 in"}, "-4", "-2"},
        {{"SELECT", "-4"}, "-4", "0"},
        {{"SELECT"}, "0", "0"},
        {{}, "0", "0"},
    };
    for (const Case& c : cases) {
        EXPECT_EQ(ListMinValue(c.entries), c.smallest);
        EXPECT_EQ(ListMaxValue(c.entries), c.largest);
    }
}

TEST(LargerAndSmaller, PassOverMissingValues) {
    EXPECT_EQ(MaxLong(-1, 5, true), 5);
    EXPECT_EQ(MaxLong(5, -1, true), 5);
    // The first value is missing, so the second is the answer, although it is negative and
    // smaller.
    EXPECT_EQ(MaxLong(-3, -7, true), -7);
    EXPECT_EQ(MinLong(-1, 5, true), 5);
    EXPECT_EQ(MinLong(5, -1, true), 5);
    EXPECT_EQ(MinLong(5, -1), -1);
}

TEST(DataFile, IsReadFromAPrivatePlainCopy) {
    const platform::ScriptedHost host;
    std::string plain;
    // Covers all 256 byte values, so zeros and line ends must survive too, and runs far past the
    // length of the key.
    for (int i = 0; i < 40000; ++i) plain += static_cast<char>(i);
    std::string content = plain;
    ScrambleBuffer(content);
    EXPECT_NE(content, plain);
    const platform::Path file = host.folders / "Selvara.bin";
    platform::writeFile(file, content);

    const platform::Path first = DescrambleToTemp(host, file), second = DescrambleToTemp(host, file);
    EXPECT_NE(first, second);
    EXPECT_EQ(platform::readFile(first), plain);
    EXPECT_EQ(fs::status(first).permissions(), fs::perms::owner_read | fs::perms::owner_write);

    // A second name for the same file keeps its bytes within reach after the removal, so the test
    // can see that they were overwritten and not just unlinked.
    fs::create_hard_link(first, host.folders / "seen");
    WipeFile(first);
    WipeFile(first);  // no longer there
    EXPECT_FALSE(fs::exists(first));
    EXPECT_EQ(platform::readFile(host.folders / "seen"), std::string(40000, ' '));
}

TEST(TemporaryName, IsClaimedByAMarkerFile) {
    const platform::TemporaryFolder folder;
    const std::string name = UniqueTempName("tmp", folder.path());
    EXPECT_EQ(name[0], 't');
    EXPECT_EQ(platform::readFile(folder / (name + ".tmp")), "tmp\n");
    EXPECT_NE(UniqueTempName("tmp", folder.path()), name);
    // No marker can be created in a missing folder, so every attempt fails.
    EXPECT_THROW(UniqueTempName("tmp", folder / "missing"), platform::Error);
}

TEST(Compaction, PacksTheFileOrLeavesItAsItWas) {
    const platform::TemporaryFolder folder;
    const platform::Path file = folder / "a.qzd";
    {
        platform::Database database = platform::Database::create(file);
        // The long third row is deleted again, which leaves free pages for the packing to give
        // back. AUTOINCREMENT remembers key 3, so the next row must get 4.
        database.runScript(
            "CREATE TABLE Spans (SpanID INTEGER PRIMARY KEY AUTOINCREMENT, Mark TEXT(50));"
            "INSERT INTO Spans (Mark) VALUES ('A'), ('B'), (printf('%.100000c', 'x'));"
            "DELETE FROM Spans WHERE SpanID = 3");
    }
    // Compaction has to add the write permission by itself.
    fs::permissions(file, fs::perms::owner_read);
    const auto size = fs::file_size(file);
    EXPECT_EQ(CompactRepairDatabase(file), 0);
    EXPECT_LT(fs::file_size(file), size / 2);
    platform::Database database = platform::Database::open(file);
    database.run({"INSERT INTO Spans (Mark) VALUES ('C')"});
    EXPECT_EQ(database.lastKey(), 4);  // no id is used twice
    EXPECT_EQ(database.table("Spans").count(), 3);
    database.close();

    // The bytes from 4096 on lie behind the file header, so this still looks like a database but
    // is damaged; the other content is none at all. Both must give the same error and stay
    // untouched.
    const std::string damaged = platform::readFile(file).replace(4096, 200, 200, 'x');
    for (const std::string& content : {damaged, std::string("no database")}) {
        platform::writeFile(file, content);
        EXPECT_EQ(CompactRepairDatabase(file), platform::errNotADatabase);
        EXPECT_EQ(platform::readFile(file), content);
    }
    EXPECT_EQ(CompactRepairDatabase(folder / "missing"), platform::errFileNotFound);
    // The database is the one entry left, so no side files remain.
    EXPECT_EQ(std::distance(fs::directory_iterator(folder.path()), {}), 1);
}

}  // namespace
}  // namespace selvara
