/*
 * Plays a user at the project window, then checks the answer of showProjectSelect and the state
 * left in the job, records and flags. The steps are handed to inDialog before the window exists,
 * because the call that shows it waits until it closes. One test follows the ways that end with a
 * project, the other those that end without.
 */
#include "frmProjectSelect.h"

#include "truss/testing/window/WindowTest.h"

namespace trelvapi {
namespace {

using namespace platform;

using ProjectWindow = WindowTest;

TEST_F(ProjectWindow, AProjectIsMadeByKeysAndOpenedAgain) {
    const Path folder = host.folder(Folder::documents) / "Schools";
    std::filesystem::create_directory(folder);
    inDialog("frmProjectSelect", [&] {
        EXPECT_FALSE(isShown("chkRepair"));
        click("opt0");
        EXPECT_TRUE(isShown("chkRepair"));
        picture("frmProjectSelect_open");
        pick("Dir1", "Schools");
        press(Qt::Key_Return);
        click("opt1");
        pick("cboBuildingCode", "NBCC");
        enter("txtProjectName", "The \"Mill\"");
        enter("txtProjectLocation", "Boise");
        type("txtProjectNumber", "12-34_/5");
        picture("frmProjectSelect_new");
        press(Qt::Key_Return);
    });
    EXPECT_EQ(showProjectSelect(engine, DisplayOption::quit), ProjectOutcome::created);
    // The punctuation of 12-34_/5 is dropped, so the file takes its name from 12345; the project's
    // name loses its quotation marks.
    EXPECT_EQ(job.JobDB.file().path(), folder / "12345_PN.JOB");
    EXPECT_EQ(records.identity.ProjectName, "The Mill");

    inDialog("frmProjectSelect", [&] {
        enter("drv1", "..");
        pick("File1", "00000_PN.JOB");
        click("cmdContinue");
    });
    EXPECT_EQ(showProjectSelect(engine, DisplayOption::cancel), ProjectOutcome::opened);
    EXPECT_EQ(records.identity.ProjectNumber, "00000");
    EXPECT_EQ(said(), "");
}

TEST_F(ProjectWindow, ClosingItIsQuittingAlsoAfterARefusal) {
    writeFile(host.folder(Folder::documents) / "letter.job", "Dear Sirs");
    inDialog("frmProjectSelect", [&] {
        pick("File1", "letter.job");
        click("cmdContinue");
        EXPECT_TRUE(said().ends_with(wording(27039)));
        EXPECT_EQ(text("cmdQuit"), "Cancel");
        click("cmdQuit");
    });
    EXPECT_EQ(showProjectSelect(engine, DisplayOption::cancel), ProjectOutcome::none);
    EXPECT_FALSE(services.flags.ShuttingDown);

    inDialog("frmProjectSelect", [&] { press(Qt::Key_Escape); });
    EXPECT_EQ(showProjectSelect(engine, DisplayOption::quit), ProjectOutcome::none);
    // Both ways out answer none; the option decides whether the program shuts down as well. The
    // job stays open even then.
    EXPECT_TRUE(services.flags.ShuttingDown);
    EXPECT_TRUE(job.JobDB.isOpen());
}

}  // namespace
}  // namespace trelvapi
