/*
 * Drives the project file dialogs with a scripted host. Each dialog takes the next path from
 * host.files and each message the next entry of host.answers, while the requests and questions are
 * recorded for the checks. When no file is queued, the dialog counts as cancelled.
 */
#include "clsfArdeno.h"

#include "DocumentTest.h"

namespace selvara {
namespace {

using namespace platform;

class FileDialogs : public DocumentTest {
protected:
    clsfArdeno dialogs{services, properties};
    // Only a name at first; a test that needs the file writes it.
    const Path other = host.folders / "Other.qzd";
};

TEST_F(FileDialogs, BeginWhereTheLastFileWasAndAreCancelledSilently) {
    EXPECT_EQ(dialogs.OpenDatabase(false), "");
    // Set between the first two dialogs, so request 0 shows the folder used without a last file
    // and request 1 the one beside it.
    host.settings["LASTDATABASEV4"] = path;
    EXPECT_EQ(dialogs.OpenDatabase(true), "");
    EXPECT_EQ(dialogs.CompactFile(), "");
    EXPECT_EQ(host.fileRequests[0].folder, host.folder(Folder::documents) / "Selvara");
    EXPECT_EQ(host.fileRequests[1].folder, path.parent_path());
    EXPECT_TRUE(host.asked.empty());
}

TEST_F(FileDialogs, ACopyIsSavedBesideTheOpenFile) {
    host.settings["LASTDATABASEV4"] = path;  // that of another customer
    dialogs.SaveAs("/jobs/Smith/House.qzd");
    EXPECT_EQ(host.fileRequests[0].folder, "/jobs/Smith");
}

TEST_F(FileDialogs, ANewFileMayReplaceAnotherOnlyAfterYes) {
    writeFile(other, "work");
    // The same file is chosen twice, first to be kept and then to be replaced.
    host.files = {other, other};
    host.answers = {answerNo, answerYes};
    EXPECT_EQ(dialogs.OpenDatabase(true), "");
    EXPECT_TRUE(host.asked.at(0).style & boxSecondIsDefault);  // a stray Enter keeps the project
    EXPECT_EQ(dialogs.OpenDatabase(true), other);
    EXPECT_EQ(readFile(other), "work");  // whose place the caller gives to the new one
}

TEST_F(FileDialogs, ANewFileIsProposedUnderAFreeName) {
    host.settings["LASTDATABASEV4"] = path;
    for (const char* name : {"Project1", "Project2", "Project3"}) {
        dialogs.OpenDatabase(true);
        EXPECT_EQ(host.fileRequests.back().name, name);
        // Each file takes the name just proposed, so the next round must move on by one number.
        // The dialogs themselves are cancelled.
        writeFile(host.folders / (std::string(name) + ".qzd"), "");
    }
}

TEST_F(FileDialogs, OnlyAProjectIsChosenToBeOpened) {
    writeFile(other, "Dear Sir");
    // The letter is turned down with a message, and the second dialog gets a real project.
    host.files = {other, path};
    EXPECT_EQ(dialogs.OpenDatabase(false), "");
    EXPECT_EQ(host.asked.at(0).text, "The \"" + other.string() + "\" file is not a Selvara™ file.");
    EXPECT_EQ(dialogs.OpenDatabase(false), path);
}

TEST_F(FileDialogs, ANameThatIsTooLongCanBeGivenAgain) {
    // 300 characters are over the limit of 240, so the first choice leads to the question and
    // Retry to the second choice.
    host.files = {host.folders / std::string(300, 'x'), other};
    host.answers = {answerRetry};
    EXPECT_EQ(dialogs.OpenDatabase(true), other);
    EXPECT_EQ(host.asked.at(0).text, "File name is too long.");
}

TEST_F(FileDialogs, CompactingSaysHowItWent) {
    const Path letter = host.folders / "letter.txt";
    writeFile(letter, "Dear Sir");
    // A copy of the template is a real database, which can be compacted; the letter cannot.
    copyFile(templateFile, other);
    host.files = {letter, other};
    // The message about the failure uses up the first answer, so the yes must come second.
    host.answers = {answerOK, answerYes};
    EXPECT_EQ(dialogs.CompactFile(), "");
    EXPECT_TRUE(host.asked.at(0).text.starts_with("Unable to compact"));
    EXPECT_EQ(dialogs.CompactFile(), other);
}

}  // namespace
}  // namespace selvara
