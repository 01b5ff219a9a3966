// The save-only run through its real windows, by keys and clicks.
#include "SaveOnlyWindows.h"

#include "ClientMember.h"
#include "DesignedTruss.h"
#include "JobFileTest.h"
#include "MemberReader.h"
#include "ProjectRows.h"
#include "QW_Processor.h"
#include "QtText.h"
#include "WindowTest.h"

namespace trelvapi {
namespace {

using namespace platform;
using MemberPtr = std::shared_ptr<mirevo::Member>;

// The fixture is its own DesignView, so a test can play a client that has gone by setting
// clientIsGone. Each test first queues what the user does in the dialogs, in the order in which
// they will open, and then calls save(), which shows them.
class SaveOnlyWidgets : public testing::Test, protected WindowUser, public DesignView {
protected:
    SaveOnlyWidgets() {
        engine.start();
        std::filesystem::create_directory(folder);
    }

    bool stopWanted() override { return clientIsGone; }

    // Whatever the outcome, the run has to leave the job database closed; the tests open the file
    // themselves afterwards.
    std::int32_t save(const MemberPtr& member) {
        member->Settings()->Action = mirevo::apiSaveOnly;
        const std::int32_t status = server.RunDesign(*member);
        EXPECT_FALSE(engine.job.JobDB.isOpen());
        return status;
    }

    // Only queues the input. The file 12345_PN.JOB, which openProject() picks later, comes from
    // the run that follows.
    void makeProject() {
        inDialog("frmProjectSelect", [this] {
            enter("drv1", qtText(folder.native()));
            click("opt1");
            enter("txtProjectNumber", "12345");
            enter("txtProjectName", "Miller barn");
            enter("txtProjectLocation", "Boise, ID");
            click("cmdContinue");
        });
    }
    void openProject() {
        inDialog("frmProjectSelect", [this] {
            enter("drv1", qtText(folder.native()));
            pick("File1", qtText(file.filename().native()));
            click("cmdContinue");
        });
    }
    void confirmDefaults() {
        inDialog("frmDefaults", [this] { click("cmd(0)"); });
    }

    // The use of its capacity, when the saved truss is read and designed as the server would design it.
    double ratioFromFile(const std::string& delivery, const std::string& mark) const {
        // A second set of objects reads the file. Apart from the options nothing is taken from the
        // engine, so what it still holds in memory cannot hide something that was not saved.
        DesignedTruss truss(Fixture::installed);
        truss.job = openJobFile(file);
        // This refers to the truss's own records, so the readers below fill what design() works
        // on.
        JobRecords& read = truss.records = {};
        read.identity = {"12345", "", "", delivery, unusedAreaName, mark, 0, {}};
        // The index is looked up by the identity, so the other fields are set first, with 0 in its
        // place.
        read.identity.MemberTypeIDIndex = MemberTypeIDIndex(truss.job, keysOf(read.identity));
        EXPECT_TRUE(ReadProjectInfo(truss.services, truss.job, "12345", read));
        EXPECT_TRUE(ReadMember(truss.services, truss.job, truss.PropertyDB, keysOf(read.identity),
                               Copy::designed, read));
        ReadDesignParameters(truss.job, parameterSetOf(read), read.parameters);
        truss.options = engine.options;
        EXPECT_EQ(truss.design(), "");
        // CriticalComponentPercent in ratioAtOnce() is a fraction, so the percentage is divided to
        // match it.
        return truss.controlling().percent / 100;
    }

    double ratioAtOnce(const MemberPtr& member) {
        member->Settings()->Action = mirevo::apiDesignOnly;
        EXPECT_EQ(server.RunDesign(*member), trussDesigned);
        return member->Products(1)->Output()->CriticalComponentPercent;
    }

    std::string select(const std::string& rest) const { return selected(Database::open(file), rest); }

    // Declaration order matters: the engine needs the host, the windows need the engine, and the
    // server takes the address of the windows.
    TrussHost host;
    const Path folder = host.folder(Folder::documents) / "Jobs", file = folder / "12345_PN.JOB";
    Engine engine{host};
    bool clientIsGone = false;
    SaveOnlyWindows windows{engine, *this, [] { return true; }};
    TemporaryFolder scratch;
    QW_Processor server{engine, scratch.path(), *this, &windows};
};

TEST_F(SaveOnlyWidgets, ANewProjectTakesTwoTrussesWhichDesignAsTheyWouldHaveAtOnce) {
    const MemberPtr floor = clientMember({.span = 240, .clearSpan = true});
    addLoad(*floor, {.from = 60, .dead = 300});
    makeProject();
    confirmDefaults();
    inDialog("frmJobsDB", [&] { click("cmdClose"); });
    // This is an ASSERT because openProject() below needs the file that this run makes.
    ASSERT_EQ(save(floor), trussDesigned);

    const MemberPtr roof = clientMember({.span = 300,
                                         .leftOverhang = 30,
                                         .bearing = mirevo::QW_Bottom,
                                         .profile = mirevo::Pitched,
                                         .rise = 12,
                                         .application = mirevo::SysT_Roof,
                                         .live = 30});
    addLoad(*roof, {mirevo::LT_Distributed, 100, 200, 0, 3, mirevo::LC_Snow});
    openProject();
    confirmDefaults();
    inDialog("frmJobsDB", [&] {
        type("r1");
        click("cmdCreate");
        type("txtQuantity", "12");
        click("cmdClose");
    });
    ASSERT_EQ(save(roof), trussDesigned);

    EXPECT_EQ(roof->Settings()->ProjectName + " " + roof->MemberTypeID, "Miller barn R1");
    // The first truss uses the parameter set DEFAULTS, while the one created as r1 has a set of
    // its own, R1.
    EXPECT_EQ(select("Quantity, DesignParameterID FROM TrussIDInfo ORDER BY MemberTypeIDIndex"),
              "1 DEFAULTS, 12 R1");
    for (const MemberPtr& member : {floor, roof}) {
        const double expected = ratioAtOnce(member);
        EXPECT_NEAR(ratioFromFile("1", member->MemberTypeID), expected, 0.0001);  // one of the two is rounded
    }
}

TEST_F(SaveOnlyWidgets, TheFirstTrussOfADeliveryMadeOnTheWayIsNewAndGetsNoLoadsOfItsSource) {
    const MemberPtr loaded = clientMember();
    addLoad(*loaded, {.from = 60, .dead = 300});
    makeProject();
    confirmDefaults();
    inDialog("frmJobsDB", [&] { click("cmdClose"); });
    save(loaded);

    openProject();
    inDialog("frmDefaults", [&] {
        click("cmdBrowse(1)");
        click("cmd(0)");
    });
    // Two scripts follow for the same window: the first serves the one that cmdBrowse(1) opens out
    // of frmDefaults, the second the one that comes after the defaults.
    inDialog("frmJobsDB", [&] {
        type("2");
        click("cmdCreate");
        click("cmdClose");
    });
    inDialog("frmJobsDB", [&] { click("cmdClose"); });
    const MemberPtr plain = clientMember({.span = 200});
    EXPECT_EQ(save(plain), trussDesigned);
    EXPECT_EQ(plain->Settings()->ReleaseNumber, "2");
    EXPECT_EQ(select("ReferenceSpan FROM TrussIDInfo ORDER BY MemberTypeIDIndex"), "240, 200");
    // Only the truss with index 1 has loads, so those of the first delivery were not copied to the
    // new one.
    EXPECT_EQ(select("MemberTypeIDIndex FROM LoadGroupSummary"), "1");
}

TEST_F(SaveOnlyWidgets, QuittingAtAnyWindowSavesNothingAndLeavesNothingHalfMade) {
    const auto quits = [&] {
        const MemberPtr member = clientMember();
        EXPECT_EQ(save(member), trussNotDesigned);
        EXPECT_EQ(member->Settings()->ProjectNumber, "");
    };
    inDialog("frmProjectSelect", [&] { click("cmdQuit"); });
    quits();
    EXPECT_TRUE(std::filesystem::is_empty(folder));

    // From here on the project file exists, although its run is quit at the defaults;
    // openProject() relies on it.
    makeProject();
    inDialog("frmDefaults", [&] { press(Qt::Key_Escape); });
    quits();

    openProject();
    confirmDefaults();
    inDialog("frmJobsDB", [&] {
        enter("cboMemberID", "B");
        click("cmdClose");  // refused, as there is no such truss
        press(Qt::Key_Escape);
    });
    quits();

    openProject();
    confirmDefaults();
    // The flag makes the Watch close the window at one of its ticks, 100 ms apart, while settle()
    // lets events run. It stays set, so this case has to come last.
    inDialog("frmJobsDB", [&] {
        clientIsGone = true;
        while (find("cmdClose").isVisible()) settle();
    });
    quits();

    // The file holds just the truss A that came with the project, with span 0: none of the runs
    // that were quit has written its member.
    EXPECT_EQ(select("ProjectNumber, MemberTypeID, ReferenceSpan FROM MasterIndex JOIN TrussIDInfo USING "
                     "(MemberTypeIDIndex)"),
              "12345 A 0");
    EXPECT_EQ(std::distance(std::filesystem::directory_iterator(folder), {}), 1);
}

}  // namespace
}  // namespace trelvapi
