/*
 * Checks the text outputs on a designed truss with real files: what the results report holds, when
 * the units of a device apply, and what the user is told when a file cannot be written. The
 * fixture's output refers to the identity in the records, so a test that changes the identity
 * there changes the file as well.
 */
#include "TextOutputs.h"

#include <gtest/gtest.h>

#include "platform/testing/ErrorOf.h"
#include "truss/jobfiles/Titles.h"
#include "truss/jobfiles/UserInformation.h"
#include "truss/testing/DesignedTruss.h"

namespace trelvapi {
namespace {

using namespace platform;

struct TextOutput : testing::Test, DesignedTruss {
    JobOutputs outputs{services, job, records.identity};
    OutputFile file{outputs, units};
};

TEST_F(TextOutput, TheResultsReportNamesTheDesignerAndTheControllingCheck) {
    design();
    records.identity.LastDesigned_DateTime = host.clock;
    SaveMemberUserInformation(job, records.identity.MemberTypeIDIndex, {"Ann Lee", "", "555 0100"});

    ASSERT_TRUE(WriteResultsReport(context(), units));

    const Path path = outputPath(outputs, OutputType::loadGroups);
    EXPECT_EQ(path.filename(), "A_R1_Load Groups.txt");
    const std::vector<std::string> lines = readLines(path);
    // The header, two user lines, a blank, the controlling check and a blank. The empty second
    // entry of the user information leaves no line.
    ASSERT_EQ(lines.size(), 6u);
    EXPECT_TRUE(lines[0].starts_with("Truss design " + VersionText()));
    EXPECT_TRUE(lines[0].substr(61).starts_with("Designed: 1/15/2025")) << lines[0];
    EXPECT_EQ(std::vector(lines.begin() + 1, lines.begin() + 4),
              (std::vector<std::string>{" Ann Lee", " 555 0100", ""}));
    EXPECT_TRUE(lines[4].starts_with("Controlling: 90.6")) << lines[4];
    EXPECT_EQ(lines[5], "");
}

TEST_F(TextOutput, TheScreensUnitsComeBackAlsoWhenTheFileIsNeverClosed) {
    UOMSettings device = units.ScreenUOM;
    device.Force.Units = "KN";
    const std::string onScreen = units.ForceUnits();

    ASSERT_TRUE(file.OpenOutputFile("Notes", device, "txt"));
    EXPECT_EQ(units.ForceUnits(), "KN");
    EXPECT_TRUE(file.CloseOutputFile());
    EXPECT_EQ(units.ForceUnits(), onScreen);

    // The temporary is gone at the end of this statement without having been closed, so only its
    // destruction can bring the units back.
    EXPECT_TRUE(OutputFile(outputs, units).OpenOutputFile("Notes", device, "txt"));
    EXPECT_EQ(units.ForceUnits(), onScreen);
}

TEST_F(TextOutput, AFileThatCannotBeWrittenIsReported) {
    const std::pair<std::string, bool> cases[] = {
        {"Notes", true},
        {"All LOAD GROUPS", false},
    };
    for (const auto& [name, reassures] : cases) {
        // A folder that already has the name of the file makes the write fail.
        std::filesystem::create_directory(OutputFileName(outputs, name, currentMember, "txt"));
        EXPECT_FALSE(file.OpenOutputFile(name, units.EngrOutputUOM, "txt"));
        const std::string message = takeMessages();
        EXPECT_TRUE(message.starts_with("Cannot write the output file " + name)) << message;
        // The second name contains that of the load groups in other letter case, which must still
        // keep the reassurance out.
        EXPECT_EQ(message.find("not affected") != Text::npos, reassures);
    }

    records.identity.MemberTypeID = "../A";
    EXPECT_FALSE(WriteResultsReport(context(), units));
    // With ProductionMode off the same failure leaves the function as an error instead of the
    // answer False.
    services.flags.ProductionMode = false;
    EXPECT_NE(errorOf([&] { WriteResultsReport(context(), units); }), 0);
}

}  // namespace
}  // namespace trelvapi
