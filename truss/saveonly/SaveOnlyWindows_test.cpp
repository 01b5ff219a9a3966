// The save-only run through its real windows, by keys and clicks.
#include "SaveOnlyWindows.h"

#include <cstdlib>
#include <map>
#include <random>

#include "platform/FileLock.h"
#include "platform/Numbers.h"
#include "platform/qt/QtText.h"
#include "truss/jobfiles/LoadGroupRows.h"
#include "truss/jobfiles/MemberReader.h"
#include "truss/jobfiles/ProjectRows.h"
#include "truss/projects/JobItemRecords.h"
#include "truss/server/QW_Processor.h"
#include "truss/testing/ClientMember.h"
#include "truss/testing/DesignedTruss.h"
#include "truss/testing/JobFileTest.h"
#include "truss/testing/window/WindowTest.h"

namespace trelvapi {
namespace {

using namespace platform;
using MemberPtr = std::shared_ptr<mirevo::Member>;

// Runs the server with real windows, and is itself the view that tells them whether the client has
// gone. The steps for each window are handed to inDialog before save is called, in the order in
// which the windows will come up, since save returns only after the last of them has closed.
class SaveOnlyWidgets : public testing::Test, protected WindowUser, public DesignView {
protected:
    SaveOnlyWidgets() {
        engine.start();
        std::filesystem::create_directory(folder);
    }

    bool stopWanted() override { return clientIsGone; }

    std::int32_t save(const MemberPtr& member) {
        member->Settings()->Action = mirevo::apiSaveOnly;
        const std::int32_t status = server.RunDesign(*member);
        // The job file must be closed after every run, saved or quit, because the tests open it
        // themselves next.
        EXPECT_FALSE(engine.job.JobDB.isOpen());
        return status;
    }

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

    // The use of the truss's capacity, when it is read and designed as the server would design it.
    double ratioFromFile(const std::string& delivery, const std::string& mark) const {
        DesignedTruss truss(Fixture::installed);
        truss.job = openJobFile(file);
        // The fixture's own truss is cleared away, so the ratio can come only from what the file
        // holds.
        JobRecords& read = truss.records = {};
        read.identity = {"12345", "", "", delivery, unusedAreaName, mark, 0, {}};
        // The index is unknown when the identity is filled in, so it is looked up by the other
        // keys; the reads of the input further on depend on it.
        read.identity.MemberTypeIDIndex = MemberTypeIDIndex(truss.job, keysOf(read.identity));
        EXPECT_TRUE(ReadProjectInfo(truss.services, truss.job, "12345", read));
        EXPECT_TRUE(ReadMember(truss.services, truss.job, truss.PropertyDB, keysOf(read.identity),
                               Copy::designed, read));
        ReadDesignParameters(truss.job, parameterSetOf(read), read.parameters);
        // The options are the engine's, as a difference there would change the ratio without any
        // fault in the file.
        truss.options = engine.options;
        EXPECT_EQ(truss.design(), std::nullopt);
        return truss.controlling().percent / 100;
    }

    // Designs the same member without saving. It leaves the member's Action changed, which does no
    // harm because save sets it again.
    double ratioAtOnce(const MemberPtr& member) {
        member->Settings()->Action = mirevo::apiDesignOnly;
        EXPECT_EQ(server.RunDesign(*member), trussDesigned);
        return member->Products(1)->Output()->CriticalComponentPercent;
    }

    // The file is opened anew for each query, so a test sees what has really been written and
    // keeps no hold on it during a run.
    std::string select(const std::string& rest) const { return selected(Database::open(file), rest); }

    // The order of these members matters: the folder and the engine need the host, the windows
    // need the engine, and the server needs all of them. They are destroyed in the opposite order.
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
    inDialog("frmJobsDB", [&] { click("cmdSave"); });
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
        // The window proposes 1000. The first truss was saved without touching it, hence the 1000
        // in its row below.
        EXPECT_EQ(text("txtQuantity"), "1000");
        type("r1");
        type("txtQuantity", "12");
        click("cmdSave");
    });
    ASSERT_EQ(save(roof), trussDesigned);

    EXPECT_EQ(roof->Settings()->ProjectName + " " + roof->MemberTypeID, "Miller barn R1");
    // The first truss uses the parameter set DEFAULTS, while the second, whose loads and spacing
    // differ, has got a set under its own ID. The typed "r1" is stored in capitals.
    EXPECT_EQ(select("Quantity, DesignParameterID FROM TrussIDInfo ORDER BY MemberTypeIDIndex"),
              "1000 DEFAULTS, 12 R1");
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
    inDialog("frmJobsDB", [&] { click("cmdSave"); });
    save(loaded);

    openProject();
    inDialog("frmDefaults", [&] {
        // This button leads to the jobs window, where the delivery is made. That is why the jobs
        // window is answered twice: once to create and close, once to save.
        click("cmdBrowse(1)");
        click("cmd(0)");
    });
    inDialog("frmJobsDB", [&] {
        type("2");
        click("cmdCreate");
        click("cmdClose");
    });
    inDialog("frmJobsDB", [&] { click("cmdSave"); });
    const MemberPtr plain = clientMember({.span = 200});
    EXPECT_EQ(save(plain), trussDesigned);
    EXPECT_EQ(plain->Settings()->ReleaseNumber, "2");
    EXPECT_EQ(select("ReferenceSpan FROM TrussIDInfo ORDER BY MemberTypeIDIndex"), "240, 200");
    // Truss 1 alone has a load group. A second index here would mean that the new truss had copied
    // the loads of the one it was made from.
    EXPECT_EQ(select("MemberTypeIDIndex FROM LoadGroupSummary"), "1");
}

TEST_F(SaveOnlyWidgets, QuittingAtAnyWindowSavesNothingAndLeavesNothingHalfMade) {
    const auto quits = [&] {
        const MemberPtr member = clientMember();
        EXPECT_EQ(save(member), trussNotDesigned);
        // The client learns of the project only through a saved truss, so after quitting its
        // project number must still be empty.
        EXPECT_EQ(member->Settings()->ProjectNumber, "");
    };
    inDialog("frmProjectSelect", [&] { click("cmdQuit"); });
    quits();
    // Quitting at the first window comes before any project is made, so there is no file yet.
    EXPECT_TRUE(std::filesystem::is_empty(folder));

    makeProject();
    // The project exists from here on although the truss was not saved; the next steps open it
    // instead of making it.
    inDialog("frmDefaults", [&] { press(Qt::Key_Escape); });
    quits();

    openProject();
    confirmDefaults();
    inDialog("frmJobsDB", [&] {
        enter("cboMemberID", "B");
        click("cmdCancel");
    });
    quits();

    openProject();
    confirmDefaults();
    inDialog("frmJobsDB", [&] {
        // Nobody clicks here. The timer that watches the view has to close the window, and the
        // loop lets events run until it has.
        clientIsGone = true;
        while (find("cmdSave").isVisible()) settle();
    });
    quits();

    // After four quits the project holds just the truss A with a span of 0, so neither the ID B
    // nor any input of the client has stayed.
    EXPECT_EQ(select("ProjectNumber, MemberTypeID, ReferenceSpan FROM MasterIndex JOIN TrussIDInfo USING "
                     "(MemberTypeIDIndex)"),
              "12345 A 0");
    // One entry means that the job file has no temporary or lock file left beside it.
    EXPECT_EQ(std::distance(std::filesystem::directory_iterator(folder), {}), 1);
}

TEST_F(SaveOnlyWidgets, AProjectThatCannotBeOpenedIsNamedAndLeftAsItIs) {
    makeProject();
    confirmDefaults();
    inDialog("frmJobsDB", [&] { click("cmdSave"); });
    ASSERT_EQ(save(clientMember()), trussDesigned);

    // Tries to open the project, expects the window to stay for another choice, and then quits.
    // Exactly one message may have been shown, and the file must be the same byte for byte.
    const auto isRefused = [&](Text why) {
        const std::string before = readFile(file);
        host.asked.clear();
        inDialog("frmProjectSelect", [&] {
            enter("drv1", qtText(folder.native()));
            click("cmdContinue");
            EXPECT_TRUE(find("cmdContinue").isVisible());
            click("cmdQuit");
        });
        EXPECT_EQ(save(clientMember()), trussNotDesigned);
        ASSERT_EQ(host.asked.size(), 1);
        EXPECT_NE(host.asked[0].text.find(why), Text::npos) << host.asked[0].text;
        EXPECT_TRUE(readFile(file) == before);
    };
    {
        // The lock lasts to the end of this block, so the file is free again before its content is
        // read for the next cases.
        FileLock other(file);
        other.take(true);
        isRefused("exclusively by another program");
    }
    std::string content = readFile(file);
    const std::size_t page = 4096;
    // The first round keeps the opening 8192 bytes, so the damage lies further inside; the second
    // overwrites everything. The file has to be at least that long.
    for (const std::size_t damagedFrom : {page * 2, std::size_t{0}}) {
        std::fill(content.begin() + damagedFrom, content.end(), 'x');
        writeFile(file, content);
        isRefused("is damaged");
    }
}

// Any truss of a client, and anything that a person may do with it at the windows.
class AnySave : public SaveOnlyWidgets {
protected:
    // anyVisit picks a way of quitting by number, 1 to 3, so `saved` must stay first and the three
    // others must follow it.
    enum class End { saved, quitAtProject, quitAtDefaults, quitAtTruss };

    struct Visit {
        End end = End::saved;
        bool makesDelivery = false;
        std::string delivery = {}, mark = {};
        int quantity = 1;
        // The key under which trusses() lists the truss, such as "2B". A visit that is quit has an
        // empty one, which matches no entry, so erasing it removes nothing.
        std::string truss() const { return end == End::saved ? delivery + mark : ""; }
    };

    // Gives 0 to count - 1, so count must be above 0.
    int any(int count) { return static_cast<int>(random() % count); }

    Visit anyVisit() {
        const int deliveries = as<int>(Value(select("count(*) FROM ReleaseInfo")));
        // One visit in eight makes a delivery and one in four is quit. Six marks are few enough
        // that later visits often meet a truss that is there already and replace it.
        Visit visit{.makesDelivery = any(8) == 0, .mark = {"ABCDEF"[any(6)]}, .quantity = 1 + any(99)};
        if (any(4) == 0) visit.end = static_cast<End>(1 + any(3));
        // Deliveries are numbered from 1 without gaps: with three of them a new one is "4", and an
        // existing one is drawn from 1 to 3.
        visit.delivery = plain(visit.makesDelivery ? deliveries + 1 : 1 + any(deliveries));
        return visit;
    }

    // A member whose load duration and live loads are beyond what the truss program lets a user enter.
    MemberPtr anyMember() {
        // Spans run from 120 to 319, depths from 12 to 20, spacings from 12 to 24 and live loads
        // from 40 to 339.
        const int span = 120 + any(200), depth = 12 + any(9), spacing = 12 + any(13), live = 40 + any(300);
        const MemberPtr member = clientMember(
            {.span = 1.0 * span, .depths = {1.0 * depth}, .spacings = {1.0 * spacing}, .live = 1.0 * live});
        member->Settings()->LoadDurationFactorSnow = 1.3f;
        // Whole numbers are drawn so that the text can be compared exactly. A member with two
        // loads reads "200 16 24 100; 60 300, 80 250,", which is the form that stored() builds
        // from the file.
        sent = join({plain(span), plain(depth), plain(spacing), plain(live)}, " ") + ";";
        for (int count = any(4); count > 0; --count) {
            // Places end at 109, which is within even the shortest span of 120.
            const int place = 10 + any(100), force = 100 + any(900);
            addLoad(*member, {.from = 1.0 * place, .dead = 1.0 * force});
            sent += " " + plain(place) + " " + plain(force) + ",";
        }
        return member;
    }

    void work(const Visit& visit) {
        host.answers = {answerYes};  // to the question whether a truss is replaced
        // Nothing may be queued for the later windows here, as they will not come up.
        if (visit.end == End::quitAtProject) return inDialog("frmProjectSelect", [&] { click("cmdQuit"); });
        openProject();
        inDialog("frmDefaults", [&] {
            if (visit.makesDelivery)
                click("cmdBrowse(1)");
            else
                pick("cboReleaseNumber", qtText(visit.delivery));
            visit.end == End::quitAtDefaults ? press(Qt::Key_Escape) : click("cmd(0)");
        });
        // The jobs window for the delivery appears even if the defaults are then quit, so its
        // steps are queued before that case returns.
        if (visit.makesDelivery) {
            inDialog("frmJobsDB", [&] {
                enter("cboReleaseNumber", qtText(visit.delivery));
                click("cmdCreate");
                click("cmdClose");
            });
        }
        if (visit.end == End::quitAtDefaults) return;
        inDialog("frmJobsDB", [&] {
            type("cboMemberID", qtText(visit.mark));
            type("txtQuantity", QString::number(visit.quantity));
            click(visit.end == End::quitAtTruss ? "cmdCancel" : "cmdSave");
        });
    }

    // Somebody gives a truss a load group by hand.
    void addGroupOfUser() {
        JobFile job = openJobFile(file);
        const std::vector<int> trusses = trussesWithInput(job);
        // At least one truss must have been saved before, or there would be nothing to draw from.
        const int member = trusses[any(static_cast<int>(trusses.size()))],
                  number = NextLoadGroupNumber(job, member);
        // Groups by hand are added only up to number 4; beyond that the truss is left as it is.
        if (number > 4) return;
        TrussGroupLoad load;
        load.LoadNumber = 1;
        load.LoadStartLocation = 50;
        addLoadGroup(job, member, {number, 24, 0, 1, "Mine", false, {load}});
    }

    // All rows of each truss and of its set, by its delivery and ID.
    std::map<std::string, std::string> trusses() const {
        const Database job = Database::open(file);
        std::map<std::string, std::string> all;
        for (Rows row = job.read({"SELECT * FROM MasterIndex"}); row.any(); row.next()) {
            const std::string own = " WHERE MemberTypeIDIndex = " + textOf(row["MemberTypeIDIndex"]);
            std::string& rows = all[textOf(row["ReleaseNumber"]) + textOf(row["MemberTypeID"])];
            for (const std::string table : {"MasterIndex", "TrussIDInfo", "LoadGroupSummary",
                                            "LoadGroupDetail", "ShopNotes", "UserInformation"})
                rows += selected(job, "* FROM " + table + own) + "\n";
            // Trusses may share a set. Its rows are listed under each truss that uses it, so a
            // save that altered a shared set would show up as a change to the others.
            rows += selected(
                job, "s.* FROM DesignParameterInfo s JOIN TrussIDInfo USING (DesignParameterID)" + own);
        }
        return all;
    }

    // What the file holds of a truss, in the words of `sent`.
    std::string stored(const std::string& truss) const {
        const std::string own =
            " JOIN MasterIndex USING (MemberTypeIDIndex) WHERE ReleaseNumber || MemberTypeID = '" + truss +
            "'";
        // The live load is stored as a 144th of the figure sent, so it is multiplied back and
        // rounded to the whole number it came from.
        std::string text = select(
                               "ReferenceSpan, Left_TrussDepth, ApplicationOCSpacing, "
                               "round(BaseLoads_TCLiveLoad * 144) FROM "
                               "TrussIDInfo JOIN DesignParameterInfo USING (DesignParameterID)" +
                               own) +
                           ";";
        // Only groups listed in ClientLoadGroups count, which keeps out those added by hand. The
        // order by load number is the order in which the client sent them.
        const std::string loads = select(
            "LoadStartLocation, StartDeadLoad FROM LoadGroupDetail JOIN ClientLoadGroups "
            "USING (MemberTypeIDIndex, LoadGroup)" +
            own + " ORDER BY LoadNumber");
        return loads.empty() ? text : text + " " + loads + ",";
    }
    // The saved truss is taken out of the comparison of rows, so this count is what shows that
    // replacing it has kept the groups added by hand.
    std::string groupsOfUser() const {
        return select("count(*) FROM LoadGroupSummary WHERE LoadGroupComment = 'Mine'");
    }

    // The fixed seed makes every run draw the same visits, so a failure can be repeated.
    std::mt19937 random{7};
    std::string sent;  // span, depth, spacing, live load; and the place and force of each load
};

// SELVARA_SAVES tells how many. The next few are enough to notice a slip.
TEST_F(AnySave, ChangesNoOtherTrussAndHoldsWhatTheClientSent) {
    makeProject();
    confirmDefaults();
    inDialog("frmJobsDB", [&] { click("cmdSave"); });
    // A first truss is needed before the loop, which may begin by adding a group to one.
    ASSERT_EQ(save(anyMember()), trussDesigned);

    const char* asked = std::getenv("SELVARA_SAVES");
    // Without the variable there are 12 rounds. The loop stops at the first failure, since later
    // rounds would build on a file that is already wrong.
    for (int left = asked ? std::atoi(asked) : 12; left > 0 && !HasFailure(); --left) {
        if (any(3) == 0) addGroupOfUser();
        const Visit visit = anyVisit();
        SCOPED_TRACE(plain(left) + " left: " + visit.delivery + visit.mark);
        // Taken after the group by hand has been added, so that only the save itself can make a
        // difference.
        std::map<std::string, std::string> before = trusses();
        const std::string groups = groupsOfUser();
        const MemberPtr member = anyMember();
        work(visit);
        EXPECT_EQ(save(member), visit.end == End::saved ? trussDesigned : trussNotDesigned);

        std::map<std::string, std::string> after = trusses();
        EXPECT_EQ(after.contains(visit.truss()), visit.end == End::saved);
        before.erase(visit.truss());
        after.erase(visit.truss());
        EXPECT_EQ(after, before);
        EXPECT_EQ(groupsOfUser(), groups);
        if (visit.end != End::saved) continue;
        EXPECT_EQ(stored(visit.truss()), sent);
        EXPECT_EQ(member->Products(1)->Quantity, visit.quantity);
    }
}

}  // namespace
}  // namespace trelvapi
