/*
 * Checks what the importer builds from text files of members. Each test hands its text to run,
 * which writes it to a file, queues that file as the user's choice and starts the import; the
 * fields of the member built last are then compared with the columns of the text. Members that are
 * passed over, a design that fails and imports that build nothing are covered too.
 */
#include "clsExternal.h"

#include "DocumentTest.h"
#include "platform/testing/ErrorOf.h"

namespace selvara {
namespace {

class Import : public testing::Test, protected Program {
protected:
    void run(const std::string& content) {
        const platform::Path file = host.folders / "JOB.D01";
        platform::writeFile(file, content);
        // The first choice does not exist, so a test that finds a member also shows that the
        // import got past it.
        host.files = {host.folders / "missing.D01", file};
        importer.TestImport();
    }
    // Needs a member that was built, as lastMember is null when the import made none.
    clsInputData& member() { return importer.lastMember()->InputData(); }

    clsExternal importer{services, properties};
};

// The first line of a member holds its label, kind, length and slope, the numbers of supports, point loads,
// partial loads and other records, and its loads.
const std::string joist = "        J1  0      25.5        0   3   1   1   1      30      12     100\r\n";
// The lines follow the counts 3 1 1 1 in joist: three support positions, a point load, a partial
// load and the record to skip.
const std::string rest =
    "     2    14    24\r\n"
    "        8         100          50      115\r\n"
    "        3        6          20           5      100\r\n"
    "a record to skip\r\n";

TEST_F(Import, BuildsAndDesignsAMember) {
    run("Project name: Mill\r\n" + joist + rest + "\r\nPROJECT NAME: at the end");
    const clsInput& record = member().InputDetail();
    // Supports at 2, 14 and 24 on a length of 25.5 leave 2 before the first, spans of 12 and 10,
    // and 1.5 beyond the last.
    EXPECT_EQ(std::tuple(record.OHLeft, record.Span[1], record.Span[2], record.Span[3], record.OHRight),
              std::tuple(2, 12, 10, 0, 1.5));
    const auto load = [&](int number) {
        const LoadRow& row = record.Loading.row(number);
        return std::tuple(row.StartingLL, row.StartingDL, row.StartLocation, row.EndLocation,
                          row.LoadDurationIndex, row.UseOC);
    };
    ASSERT_EQ(record.Loading.Count(), 3);
    // The loads in the first line cover the whole length. The last column gives the duration: 100
    // becomes Floor and 115 becomes Snow.
    EXPECT_EQ(load(1), std::tuple(30, 12, 0, 25.5, Floor, true));
    EXPECT_EQ(load(2), std::tuple(100, 50, 8, 0, Snow, true));
    EXPECT_EQ(load(3), std::tuple(20, 5, 3, 6, Floor, true));
    EXPECT_TRUE(member().OutputData().Complete());
}

TEST_F(Import, PassesOverAMemberOfSevenSupports) {
    run("        J0  0        70        0   7   1   0   0\n"
        "     0    10    20    30    40    50\n"
        "        8         100          50      100\n"
        "        B1  1        10       -3   2   0   0   0\n"
        "     0    10\n"
        "~Round            4                 5\n");
    const clsInput& beam = member().InputDetail();
    EXPECT_EQ(std::tuple(beam.AppMemUse, beam.Span[1], beam.Slope), std::tuple("Roof Beam", 10, 3));
    // The text gives this beam no loads, so the 40 and 10 do not come from it.
    const LoadRow& load = beam.Loading.row(1);
    EXPECT_EQ(std::tuple(load.StartingLL, load.StartingDL, load.UseOC), std::tuple(40, 10, false));
    EXPECT_EQ(beam.Holes.Count(), 0);
    EXPECT_TRUE(member().OutputData().Complete());
}

// The file names no product, and none is searched for a joist with holes.
TEST_F(Import, ReadsHolesAndEndsWithWhatTheDesignRefuses) {
    const std::string holes =
        "~Round            4                 5\n~Rect             4      6          9\n";
    // The error leaves the import, yet the member stays and keeps its holes.
    EXPECT_NE(platform::errorOf([&] { run(joist + rest + holes); }), 0);
    const auto& rows = member().Holes().rows();
    ASSERT_EQ(rows.size(), 2u);
    EXPECT_EQ(std::tuple(rows[0].Diameter(), rows[0].Location), std::tuple(4, 5));
    EXPECT_EQ(std::tuple(rows[1].Height, rows[1].Width, rows[1].Location), std::tuple(4, 6, 9));
}

TEST_F(Import, BuildsNothingAfterCancelOrFromBlankLines) {
    // No file is queued here, which acts as a cancelled dialog.
    importer.TestImport();
    run("\n   \n");
    EXPECT_EQ(importer.lastMember(), nullptr);
    EXPECT_TRUE(host.asked.empty());
}

}  // namespace
}  // namespace selvara
