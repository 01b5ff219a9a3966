/*
 * Checks that questions are answered from the list and, once it is used up, by their buttons, and
 * that what a test writes to commonData stays in a copy that goes with the host.
 */
#include "ScriptedHost.h"

#include <gtest/gtest.h>
#include <stdlib.h>

namespace platform {
namespace {

TEST(ScriptedHost, AnswersFromTheListAndThenWithoutAgreeing) {
    ScriptedHost host;
    host.answers = {answerYes};
    EXPECT_EQ(host.ask("Delete it?", boxYesNo + boxQuestion, "Selvara"), answerYes);
    // The only scripted answer is used up, so from here the buttons decide.
    EXPECT_EQ(host.ask("Delete it?", boxYesNo), answerNo);
    EXPECT_EQ(host.ask("Locked.", boxRetryCancel), answerCancel);
    EXPECT_EQ(host.ask("Done."), answerOK);
    ASSERT_EQ(host.asked.size(), 4u);
    EXPECT_EQ(host.asked[0].title, "Selvara");
}

TEST(ScriptedHost, ChangesNoInstalledData) {
    const TemporaryFolder installed;
    writeFile(installed / "Codes.dat", "as installed");
    ::setenv("SELVARA_DATA", installed.path().c_str(), 1);
    Path data;
    {
        // Lives in a block of its own, as its destructor removes the folder that is looked for at
        // the end.
        const ScriptedHost host;
        data = host.folder(Folder::commonData);
        EXPECT_EQ(readFile(data / "Codes.dat"), "as installed");
        writeFile(data / "Codes.dat", "changed");
        // A second request must find the same copy, change included.
        EXPECT_EQ(readFile(host.folder(Folder::commonData) / "Codes.dat"), "changed");
    }
    EXPECT_EQ(readFile(installed / "Codes.dat"), "as installed");
    EXPECT_FALSE(std::filesystem::exists(data));
    ::unsetenv("SELVARA_DATA");
}

}  // namespace
}  // namespace platform
