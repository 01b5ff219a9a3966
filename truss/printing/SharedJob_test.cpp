// A job on a network drive, from its design to what the next user finds there.
#include "OutputSources.h"
#include "PrintRun.h"
#include "platform/TemporaryFolder.h"
#include "platform/testing/ScriptedPrinters.h"
#include "truss/reports/TextOutputs.h"
#include "truss/testing/WorkspaceTest.h"

namespace trelvapi {
namespace {

using namespace platform;

struct SharedJob : WorkspaceTest {
    SharedJob() {
        // The job of the base fixture is closed before its file is copied, so that the copy on the
        // server is a complete one.
        const Path original = job.JobDB.file().path();
        CloseJobDatabase(job);
        copyFile(original, file);
        host.drives[server.path()] = {Drive::network};
    }

    void checkOut() {
        cNetDrive drive;
        drive.OpenFile(services, file);
        job = openJobFile(drive.OpenName(), {.exclusive = true});
        // The job takes over the drive, which has to last until CloseJobDatabase() brings the
        // files back to the server.
        job.NetDrive = std::move(drive);
        workspace.readTruss();
    }

    // Must stay before the two paths, which are built from it.
    TemporaryFolder server;
    const Path file = server / "12345_PN.JOB", report = server / "12345/R1/A_R1_Load Groups.txt";
};

TEST_F(SharedJob, ItsReportReachesTheServerAndGoesWithItsDesign) {
    checkOut();
    designAndSave();
    DesignView nobody;
    ASSERT_TRUE(WriteResultsReport(workspace.context(nobody), engine.units));

    ScriptedPrinters printers;
    PrintRun printing(engine, workspace.run, printers);
    ASSERT_TRUE(printing.load());
    printing.check(Report::loadGroups, true);
    printing.print();
    EXPECT_NE(printers.jobs.at(0).pages.words().find("Controlling: 90.6"), Text::npos);
    // Writing and printing the report leave the server as it was; closing the job is what carries
    // the report there.
    EXPECT_FALSE(FileExists(report));
    CloseJobDatabase(job);

    checkOut();
    EXPECT_TRUE(FileExists(report));
    EXPECT_NE(status(), DesignStatus::notDesigned);
    // The changed input makes the design void, and the next close removes its report from the
    // server too.
    workspace.inputChanged();
    CloseJobDatabase(job);
    EXPECT_FALSE(FileExists(report));
    EXPECT_EQ(said(), "");
}

}  // namespace
}  // namespace trelvapi
