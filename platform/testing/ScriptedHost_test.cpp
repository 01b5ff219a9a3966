#include "ScriptedHost.h"

#include <gtest/gtest.h>

namespace platform {
namespace {

TEST(ScriptedHost, AnswersFromTheListAndThenWithoutAgreeing) {
    ScriptedHost host;
    host.answers = {answerYes};
    EXPECT_EQ(host.ask("Delete it?", boxYesNo + boxQuestion, "Selvara"), answerYes);
    EXPECT_EQ(host.ask("Delete it?", boxYesNo), answerNo);
    EXPECT_EQ(host.ask("Locked.", boxRetryCancel), answerCancel);
    EXPECT_EQ(host.ask("Done."), answerOK);
    ASSERT_EQ(host.asked.size(), 4u);
    EXPECT_EQ(host.asked[0].title, "Selvara");
}

TEST(ScriptedHost, HasFoldersOfItsOwn) {
    Path folder;
    {
        const ScriptedHost host;
        folder = host.folder(Folder::documents);
        EXPECT_TRUE(std::filesystem::is_directory(folder));
        EXPECT_NE(folder, host.folder(Folder::commonData));
    }
    EXPECT_FALSE(std::filesystem::exists(folder));
}

}  // namespace
}  // namespace platform
