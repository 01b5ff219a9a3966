/*
 * Drives the Project page through its named controls and checks the project header, the texts
 * shown and the questions asked. One test follows entries into the header, the other declines a
 * building code and expects nothing to change.
 */
#include "ProjectPage.h"

#include "PageTest.h"

namespace selvara {
namespace {

using ProjectPageTest = PageTest<ProjectPage>;

TEST_F(ProjectPageTest, EntriesReachTheHeader) {
    enter("txtInput(3)", "Mill Street");
    enter("txtInput(1)", "A. Mason");
    pick("cboInput(6)", "2024 IBC ASD (US)");
    const ProjectHeader& header = *workspace.member().input().InputProject();
    EXPECT_EQ(header.Location + "|" + header.Designer, "Mill Street|A. Mason");
    EXPECT_EQ(header.BuildingCode, IBC2024);
    EXPECT_TRUE(text("txtInput(16)").starts_with("Selvara™ assumptions:\n\nDesign assumes"));
}

TEST_F(ProjectPageTest, CodeThatIsDeclinedIsNotShown) {
    const std::string before = text("cboInput(6)");
    // With no product left for this code, choosing it raises a question, which the next line
    // answers with No.
    platform::Database::open(services.application.Path(platform::Folder::commonData) / "Selvara.sys")
        .run({"DELETE FROM ProductList WHERE BuildingCode = 'NBC'"});
    host.answers = {platform::answerNo};
    pick("cboInput(6)", "2015 NBC LSD (Canada)");
    EXPECT_EQ(host.asked.size(), 1u);
    EXPECT_EQ(text("cboInput(6)"), before);
    // A declined choice must not leave the document marked as changed either.
    EXPECT_FALSE(workspace.document().HasChanged());
}

}  // namespace
}  // namespace selvara
