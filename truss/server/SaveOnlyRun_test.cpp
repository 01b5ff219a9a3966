// The save-only run with made-up windows. truss/saveonly tests it with the real ones.
#include "ServerTest.h"
#include "platform/Texts.h"
#include "platform/testing/SmallDisk.h"
#include "truss/jobfiles/DirectorySystems.h"
#include "truss/projects/JobItemRecords.h"
#include "truss/projects/LoadTables.h"
#include "truss/testing/JobFileTest.h"

namespace trelvapi {
namespace {

using namespace platform;
using mirevo::Member;

// The project has the sample as its designed truss "A", on a commercial floor of the set "DEFAULTS".
class SaveOnly : public ServerTest, public JobWindows {
protected:
    // Truss 1 starts as designed and with a span of 288, where the client's default is 240, so a
    // replaced truss shows at once. Its load group has the number 2, which leaves 1 free, and a
    // screen height that has to outlive a save. The first shop note is the program's and goes when
    // the truss is replaced; the second is the user's.
    SaveOnly() {
        change(
            "UPDATE ProjectInfo SET ProjectName = 'Barn', CityState = 'Boise';"
            "UPDATE TrussIDInfo SET ReferenceSpan = 288;"
            "UPDATE DesignParameterInfo SET MemberApplication = 2;"
            "INSERT INTO TrussIDInfo_Designed SELECT * FROM TrussIDInfo;"
            "INSERT INTO DesignParameterInfo_Designed SELECT * FROM DesignParameterInfo;"
            "INSERT INTO PanelDesigns (MemberTypeIDIndex) VALUES (1);"
            "INSERT INTO LoadGroupSummary VALUES (1, 2, 24, 0, 1, 'Screen');"
            "INSERT INTO LoadGroupDetail (MemberTypeIDIndex, LoadGroup, LoadTypeID, LoadStartLocation, "
            "WsScreenHeight) VALUES (1, 2, 7, 220, 48);"
            "INSERT INTO ShopNotes VALUES (1, '1|Drill.|2|CUT THE LEFT END 6 IN SHORT|');"
            "UPDATE MasterIndex SET MemberStatus = 3");
    }

    // Runs one save through the whole processor. The job has to be closed afterwards, whether the
    // save succeeded or was refused. The letters in windows begin anew, so they tell of the last
    // call alone.
    std::int32_t save(const std::string& as, const ClientTruss& truss = {}, const Change& changed = {}) {
        mark = as;
        windows.clear();
        member = clientMember(truss);
        member->Settings()->Action = mirevo::apiSaveOnly;
        if (changed) changed(*member);
        const std::int32_t status = saver.RunDesign(*member);
        EXPECT_FALSE(engine.job.JobDB.isOpen());
        return status;
    }
    static void withLoad(Member& member) { addLoad(member, {.from = 60, .dead = 200}); }

    bool canBeShown() override { return true; }
    bool chooseProject() override {
        windows += 'P';
        cNetDrive drive;
        drive.OpenFile(engine.services, wrongFiles.empty() ? file : wrongFiles.back());
        engine.job = openJobFile(drive.OpenName());
        engine.job.NetDrive = std::move(drive);
        if (!wrongFiles.empty()) wrongFiles.pop_back();
        // The identity is that of truss A and not of the one to save: the run takes delivery, area
        // and ID from the answer of chooseTruss.
        engine.records.identity = {"00000", "Barn", "Boise", "1", unusedAreaName, "A", 1, {}};
        return true;
    }
    // A delivery is made with a copy of truss "A".
    bool confirmDefaults() override {
        windows += 'D';
        const MemberKeys first{"00000", delivery, unusedAreaName, "A"};
        if (!hasJobItem(engine.job, first, JobLevel::release))
            AddJobRecords(engine.services, engine.job, {JobLevel::release, first, "Roof", {}, 1, true, true},
                          engine.UserInformation);
        return true;
    }
    std::optional<ChosenTruss> chooseTruss(const TrussToSave& truss) override {
        windows += 'T';
        const MemberKeys keys{"00000", delivery, unusedAreaName, mark};
        // This is asked before meanwhile runs, so the answer knows nothing of what that adds, as
        // when another program writes while the window is open.
        const bool replaces = hasJobItem(engine.job, keys, JobLevel::member);
        if (meanwhile) meanwhile();
        if (quits) return std::nullopt;
        return ChosenTruss{keys, "Roof", truss.Quantity, replaces, dropsUnknownGroups};
    }

    void change(Text script) const { Database::open(file).runScript(script); }
    std::string select(const std::string& rest) const { return selected(Database::open(file), rest); }
    std::string trusses() const {
        return select(
            "MemberTypeID, MemberStatus, ReferenceSpan, DesignParameterID FROM MasterIndex "
            "JOIN TrussIDInfo USING (MemberTypeIDIndex) ORDER BY MemberTypeIDIndex");
    }
    std::string groups() const {
        return select(
            "MemberTypeIDIndex, LoadGroup, LoadGroupTrussQuantity, LoadGroupComment FROM LoadGroupSummary "
            "ORDER BY 1, 2");
    }

    // The results are compared as text, so whole rows are taken from the input tables but three
    // columns from the project, whose name and place may differ.
    static std::string inputsIn(const Database& job) {
        std::string rows;
        for (const char* table :
             {"TrussIDInfo", "DesignParameterInfo", "LoadGroupSummary", "LoadGroupDetail"})
            rows += selected(job, std::string("* FROM ") + table) + "\n";
        return rows +
               selected(job, "BuildingCode, DesignMethodology, LSD_LoadDurations_SnowLoad FROM ProjectInfo");
    }
    // Takes the inputs while a design has its job open, since they are compared after it has
    // closed.
    void clearPicture() override { designedFrom = inputsIn(engine.job.JobDB.file()); }

    std::string designedFrom;  // the inputs of the last design
    Path file = host.newJobFile();
    std::function<void()> meanwhile;  // while the last window is open
    std::vector<Path> wrongFiles;
    std::string delivery = "1", mark, windows;
    bool quits = false, dropsUnknownGroups = false;
    QW_Processor saver{engine, scratch.path(), *this, this};
};

// Two series are sent, and the first product alone is saved. B gets a set of its own because
// DEFAULTS differs from the client's values and belongs to A.
TEST_F(SaveOnly, ANewTrussGetsTheClientsLoadsAndChangesNoOtherTruss) {
    const std::string project = select("* FROM ProjectInfo"), set = select("* FROM DesignParameterInfo");
    const Change seven = [](Member& m) {
        withLoad(m);
        m.Products(1)->Quantity = 7;
    };
    ASSERT_EQ(save("B", {.series = {mirevo::QW_T, mirevo::QW_N}}, seven), trussDesigned) << shown();

    EXPECT_EQ(shown(), "");
    EXPECT_EQ(trusses(), "A 3 288 DEFAULTS, B 1 240 B");
    EXPECT_EQ(select("Quantity, Series, ClearSpan FROM TrussIDInfo WHERE MemberTypeIDIndex = 2"),
              "7 1 236.5");
    EXPECT_EQ(groups(), "1 2 1 Screen, 2 1 7 DEFAULT 1");
    EXPECT_EQ(select("* FROM ProjectInfo"), project);
    EXPECT_EQ(select("* FROM DesignParameterInfo WHERE DesignParameterID = 'DEFAULTS'"), set);
    EXPECT_EQ(select("MemberTypeIDIndex FROM ShopNotes"), "1");

    const mirevo::Settings& told = *member->Settings();
    EXPECT_EQ(join({told.ProjectNumber, told.ProjectName, told.ProjectLocation, told.ReleaseNumber,
                    member->MemberTypeID},
                   " "),
              "00000 Barn Boise 1 B");
    EXPECT_EQ(member->Products(1)->Quantity, 7);
    EXPECT_EQ(output().LoadCombinationDesignValues_Count(), 0);
    EXPECT_TRUE(std::filesystem::is_empty(scratch.path()));
}

TEST_F(SaveOnly, TheJobGetsWhatADesignAtOnceWouldRead) {
    // The design that is compared has no stored groups, so the Screen group would make the two
    // texts differ.
    change("DELETE FROM LoadGroupSummary; DELETE FROM LoadGroupDetail");
    const ClientTruss roof{.span = 200.3,
                           .leftOverhang = 30,
                           .bearing = mirevo::QW_Bottom,
                           .profile = mirevo::Pitched,
                           .rise = 8,
                           .application = mirevo::SysT_Roof,
                           .live = 25.4};
    const Change canadian = [](Member& m) {
        m.Settings()->BuildCode = mirevo::BuildCode_NBCC;
        m.Settings()->DesignMeth = 2;
        m.Settings()->UOMLength = 3;
        m.Settings()->LoadDurationFactorSnow = 1.05f;
        withLoad(m);
    };
    const ClientTruss withShortOverhang{.rightOverhang = 12, .depths = {20}};  // which has no room for webs
    for (const ClientTruss& truss : {roof, withShortOverhang}) {
        run(truss, canadian);
        EXPECT_TRUE(works()) << shown();
        const std::string read = designedFrom;
        // A is the job's only truss, so code, method and durations are taken over and its set is
        // overwritten in place.
        ASSERT_EQ(save("A", truss, canadian), trussDesigned) << shown();
        EXPECT_EQ(shown(), "");
        EXPECT_EQ(inputsIn(Database::open(file)), read);
    }
}

TEST_F(SaveOnly, ATrussThatWouldFailIsSavedWithoutAWord) {
    const ClientTruss tooWeak{.span = 360, .rightOverhang = 12, .depths = {12}, .live = 100};
    run(tooWeak);
    // Makes sure that the truss really fails a design; otherwise the silent save below would prove
    // nothing.
    ASSERT_NE(constraints(), "");
    EXPECT_EQ(save("B", tooWeak), trussDesigned);
    EXPECT_EQ(shown(), "");
    EXPECT_FALSE(engine.services.flags.ShuttingDown);
}

TEST_F(SaveOnly, ANewTrussIsNotSignedByTheUserOfTheDesignBefore) {
    // The design before must not leave its user for the next run, which reads the program's own
    // user again before it signs the new truss.
    run({}, [](Member& m) { m.Settings()->UserName = m.Settings()->UserPhone = "Somebody"; });
    save("B");
    EXPECT_EQ(select("* FROM UserInformation").find("Somebody"), Text::npos);
}

TEST_F(SaveOnly, ASetIsSharedWhileItsValuesAgreeAndNeverTakenFromAnother) {
    // Saving A first brings DEFAULTS to the client's values, as no other truss uses it. B then
    // finds equal values and shares it.
    save("A");
    save("B");
    EXPECT_EQ(trusses(), "A 1 240 DEFAULTS, B 1 240 DEFAULTS");

    // With 50, B may not touch the shared set and gets the set B. With 60 that set is its own and
    // is overwritten. The B of delivery 2 can take neither DEFAULTS nor its namesake's set, and so
    // goes on to B-2.
    save("B", {.live = 50});
    save("B", {.live = 60});
    delivery = "2";
    save("B", {.live = 70});
    EXPECT_EQ(trusses(), "A 1 240 DEFAULTS, B 1 240 B, B 1 240 B-2");
    EXPECT_EQ(
        select(
            "DesignParameterID, round(BaseLoads_TCLiveLoad * 144) FROM DesignParameterInfo ORDER BY rowid"),
        "DEFAULTS 40, B 60, B-2 70");
}

TEST_F(SaveOnly, ATrussThatIsReplacedKeepsWhatTheUserMadeAndLosesItsDesign) {
    engine.job = openJobFile(file);
    const JobIdentity ofA{"00000", "", "", "1", unusedAreaName, "A", 1, {}};
    const Path report =
        OutputFileName({engine.services, engine.job, ofA}, OutputType::engineeringReport, "A", "pdf");
    writeFile(report, "of the old truss");
    // With status 1, the rows in the Designed tables are what still shows that there was a design,
    // and they have to suffice for the report to be deleted.
    change("UPDATE MasterIndex SET MemberStatus = 1");  // as after a change of its set

    ASSERT_EQ(save("A", {}, withLoad), trussDesigned) << shown();
    EXPECT_EQ(trusses(), "A 1 240 DEFAULTS");
    EXPECT_EQ(select("* FROM ShopNotes"), "1 2|CUT THE LEFT END 6 IN SHORT|");
    // The client's load takes the free number 1. The user's group 2 keeps its height of 48, which
    // could be lost if stored groups were written again from what a design reads.
    EXPECT_EQ(select("LoadGroup, LoadTypeID, WsScreenHeight FROM LoadGroupDetail ORDER BY 1"),
              "1 1 0, 2 7 48");
    EXPECT_EQ(select("* FROM TrussIDInfo_Designed") + select("* FROM PanelDesigns"), "");
    EXPECT_FALSE(FileExists(report));
}

TEST_F(SaveOnly, ATrussThatMatchesAReplacedOneLosesItsDesignToo) {
    ASSERT_EQ(save("A"), trussDesigned);  // from here on its set stays as it is
    // B has a design that matches A's. As A's second save finds its set unchanged, B can lose that
    // design only through the step for matched trusses.
    change(
        "INSERT INTO MasterIndex (ProjectNumber, ReleaseNumber, AreaName, MemberTypeID, MemberStatus) "
        "SELECT ProjectNumber, ReleaseNumber, AreaName, 'B', 5 FROM MasterIndex;"
        "INSERT INTO TrussIDInfo_Designed (MemberTypeIDIndex, Matching, MatchToTypeID) "
        "SELECT MemberTypeIDIndex, 2, 'A' FROM MasterIndex WHERE MemberTypeID = 'B'");
    ASSERT_EQ(save("A"), trussDesigned) << shown();
    EXPECT_EQ(select("MemberTypeID, MemberStatus FROM MasterIndex"), "A 1, B 1");
}

TEST_F(SaveOnly, ATrussThatIsSavedAgainHasItsNewLoadsAlone) {
    const auto loads = [&] {
        return select(
            "LoadGroup, LoadStartLocation FROM LoadGroupDetail WHERE MemberTypeIDIndex = 2 ORDER BY 1");
    };
    const auto saveWithLoadAt = [&](double place, double span = 240) {
        return save("B", {.span = span}, [&](Member& m) { addLoad(m, {.from = place, .dead = 200}); });
    };
    // Eleven saves are more than the nine groups that a truss may hold, so leaving a group behind
    // each time would end in a refusal.
    for (int place = 20; place <= 220; place += 20)
        ASSERT_EQ(saveWithLoadAt(place), trussDesigned) << shown();
    EXPECT_EQ(loads(), "1 220");
    // The old load at 220 lies beyond the new span of 120, but it is the client's and goes before
    // the stored loads are checked.
    ASSERT_EQ(saveWithLoadAt(60, 120), trussDesigned) << shown();
    EXPECT_EQ(loads(), "1 60");

    // What somebody has made of it since is no longer the client's.
    engine.job = openJobFile(file);
    LoadTables tables(engine.units, engine.job, 2);
    LoadGroupDetail load = tables.loads(1).at(0);
    load.LoadStartLocation = 80;
    tables.storeLoad(0, load);
    // The second round replaces the group 2 that the first has added, while group 1 stays because
    // the stored change has made it the user's.
    for (int time = 0; time < 2; ++time) ASSERT_EQ(saveWithLoadAt(60, 120), trussDesigned) << shown();
    EXPECT_EQ(loads(), "1 80, 2 60");

    save("B");
    EXPECT_EQ(loads(), "1 80");
}

TEST_F(SaveOnly, LoadGroupsOfAnOlderFileGoOnlyWhenThePersonSaysSo) {
    // This row makes the origin of group 2 unknown. Kept or dropped, the group loses that mark in
    // a save, so both rounds have to start from the same bytes.
    change("INSERT INTO ClientLoadGroups VALUES (1, 2, 2)");
    const std::string older = readFile(file);
    for (const auto& [drops, left] :
         {std::pair{false, "1 2 1 Screen, 1 1 1000 DEFAULT 1"}, {true, "1 1 1000 DEFAULT 1"}}) {
        writeFile(file, older);
        dropsUnknownGroups = drops;
        save("A", {}, withLoad);
        EXPECT_EQ(select("MemberTypeIDIndex, LoadGroup, LoadGroupTrussQuantity, LoadGroupComment FROM "
                         "LoadGroupSummary ORDER BY rowid"),
                  left);
        EXPECT_EQ(select("* FROM ClientLoadGroups"), "1 1 1");
    }
}

TEST_F(SaveOnly, ALoadBesideItsChordIsRefusedByTheNameOfItsGroup) {
    const std::string before = readFile(file);
    // Screen has its load at 220, beyond the span of 200. This is found while the save is under
    // way, so the unchanged file shows that the deletions before the check were undone.
    EXPECT_EQ(save("A", {.span = 200}), trussNotDesigned);
    const std::string why =
        "This truss cannot be designed: a load of the group \"Screen\" does not lie on its chord.";
    EXPECT_EQ(constraints(), why + "\n");
    EXPECT_EQ(host.asked.at(0).text, why);
    EXPECT_TRUE(readFile(file) == before);

    // Here the client's own load at 300 is off a chord of 240. That is found before the windows
    // open, so no letter is recorded.
    EXPECT_EQ(save("B", {}, [](Member& m) { addLoad(m, {.from = 300, .dead = 200}); }), trussNotDesigned);
    EXPECT_NE(constraints().find("\"DEFAULT 1\""), Text::npos) << shown();
    EXPECT_EQ(windows, "");
}

TEST_F(SaveOnly, ADeliveryThatWasMadeOnTheWayHoldsTheClientsTrussOrIsTakenBack) {
    const auto deliveries = [&] {
        return select("ReleaseNumber, ReleaseDescription FROM ReleaseInfo") + "; " +
               select("ReleaseNumber, MemberTypeID FROM MasterIndex");
    };
    delivery = "2";
    quits = true;
    EXPECT_EQ(save("A"), trussNotDesigned);
    EXPECT_EQ(deliveries(), "1 Delivery 1; 1 A");

    quits = false;
    // The window sees the copy as truss A of delivery 2, but the copy is taken back before the
    // save, which then adds the truss as a new one. In the second round no copy of A may remain in
    // delivery 3 beside C.
    for (const char* as : {"A", "C"}) {
        ASSERT_EQ(save(as), trussDesigned) << shown();
        delivery = "3";
    }
    EXPECT_EQ(deliveries(), "1 Delivery 1, 2 Roof, 3 Roof; 1 A, 2 A, 3 C");
    EXPECT_EQ(select("MemberTypeIDIndex FROM LoadGroupSummary") + select("MemberTypeIDIndex FROM ShopNotes"),
              "11");
}

TEST_F(SaveOnly, WhatAnotherProgramSavesMeanwhileStays) {
    delivery = "2";  // made on the way
    // The name carries the count of trusses at that moment. A and its copy for the new delivery
    // make two, hence Other2; after the quit the copy is gone, and A, Other2 and a new copy give
    // Other3.
    meanwhile = [&] {
        change(
            "INSERT INTO MasterIndex (ProjectNumber, ReleaseNumber, AreaName, MemberTypeID, MemberStatus) "
            "SELECT ProjectNumber, '1', AreaName, 'Other' || count(*), 1 FROM MasterIndex;"
            "INSERT INTO TrussIDInfo (MemberTypeIDIndex, ReferenceSpan, DesignParameterID) "
            "SELECT max(MemberTypeIDIndex), 100, 'DEFAULTS' FROM MasterIndex");
    };
    quits = true;
    EXPECT_EQ(save("B"), trussNotDesigned);
    EXPECT_EQ(trusses(), "A 3 288 DEFAULTS, Other2 1 100 DEFAULTS");
    quits = false;
    EXPECT_EQ(save("B"), trussDesigned) << shown();
    EXPECT_EQ(trusses(), "A 3 288 DEFAULTS, Other2 1 100 DEFAULTS, Other3 1 100 DEFAULTS, B 1 240 B");
}

TEST_F(SaveOnly, ANewIDThatAnotherClientHasTakenMeanwhileIsRefused) {
    // The window has answered that B is new, and then B appears with a span. The save has to
    // notice this by itself, or it would overwrite the other client's truss.
    meanwhile = [&] {
        change(
            "INSERT INTO MasterIndex (ProjectNumber, ReleaseNumber, AreaName, MemberTypeID, MemberStatus) "
            "SELECT ProjectNumber, ReleaseNumber, AreaName, 'B', 1 FROM MasterIndex;"
            "INSERT INTO TrussIDInfo (MemberTypeIDIndex, ReferenceSpan, DesignParameterID) "
            "VALUES (2, 100, 'DEFAULTS')");
    };
    EXPECT_EQ(save("B"), trussNotDesigned);
    EXPECT_EQ(trusses(), "A 3 288 DEFAULTS, B 1 100 DEFAULTS");
    EXPECT_NE(constraints().find("another truss B."), Text::npos) << shown();
    EXPECT_EQ(host.asked.at(0).text + "\n", constraints());
}

// Both are told also where the truss that a delivery was made with cannot be taken back.
TEST_F(SaveOnly, AFullDiskIsToldToThePersonAndTheClient) {
    const std::string before = readFile(file);
    for (const char* to : {"1", "2"}) {
        delivery = to;
        // The disk has no room from the last window on. For delivery 2 the copy of A is in the job
        // by then and can no longer be removed, so the file may differ, but it still has no B.
        std::optional<SmallDisk> full;
        meanwhile = [&] { full.emplace(0); };
        host.asked.clear();
        const std::int32_t status = save("B", {}, withLoad);
        full.reset();
        EXPECT_EQ(status, errDisk);
        EXPECT_NE(constraints().find("the disk is full"), Text::npos) << shown();
        ASSERT_EQ(host.asked.size(), 1);
        EXPECT_NE(host.asked[0].text.find("the disk is full"), Text::npos);
        EXPECT_EQ(select("count(*) FROM MasterIndex WHERE MemberTypeID = 'B'"), "0");
        EXPECT_TRUE(delivery == "2" || readFile(file) == before);
    }
}

TEST_F(SaveOnly, NamesOfAnOlderFileAreFoundInAnyLetterCase) {
    // The stored names are small letters and the sent ones capitals. The set b counts as B and is
    // taken, so the new truss goes to B-2; A is found as the stored a, which keeps its spelling.
    change(
        "UPDATE MasterIndex SET MemberTypeID = 'a';"
        "INSERT INTO DesignParameterInfo (ProjectNumber, DesignParameterID) VALUES ('00000', 'b')");
    ASSERT_EQ(save("B", {.live = 50}), trussDesigned) << shown();
    ASSERT_EQ(save("A", {.live = 60}), trussDesigned) << shown();
    EXPECT_EQ(trusses(), "a 1 240 DEFAULTS, B 1 240 B-2");
}

TEST_F(SaveOnly, ATenthLoadGroupIsRefusedAndNothingIsWritten) {
    // Eight more groups and Screen as number 2 make nine, so the client's one would be the tenth.
    for (const char number : Text("13456789"))
        change(std::string("INSERT INTO LoadGroupSummary (MemberTypeIDIndex, LoadGroup) VALUES (1, ") +
               number + ")");
    const std::string before = readFile(file);
    EXPECT_EQ(save("A", {}, withLoad), trussNotDesigned);
    EXPECT_NE(constraints().find("10 load groups"), Text::npos) << shown();
    EXPECT_TRUE(readFile(file) == before);
}

TEST_F(SaveOnly, CodeAndMethodAreTheClientsOnlyInAProjectWithoutOtherTrusses) {
    const Change otherCode = [](Member& m) { m.Settings()->BuildCode = mirevo::BuildCode_DSA; };
    ASSERT_EQ(save("A", {}, otherCode), trussDesigned) << shown();
    EXPECT_EQ(select("BuildingCode FROM ProjectInfo"), "4");

    const Change otherMethod = [&](Member& m) {
        otherCode(m);
        m.Settings()->DesignMeth = 2;
    };
    const auto isRefused = [&](const Change& differing, Text afterWindows) {
        const std::string before = trusses();
        EXPECT_EQ(save("C", {.span = 200}, differing), trussNotDesigned);
        EXPECT_EQ(
            constraints(),
            "This truss cannot be designed: the project has another building code or design methodology.\n");
        EXPECT_EQ(host.asked.back().text + "\n", constraints());
        EXPECT_EQ(windows, afterWindows);
        EXPECT_EQ(trusses(), before);
    };
    // A single truss with input could still be the one that is replaced, so the code is checked
    // after the choice, when C turns out to be another. With A and B in the job, the refusal comes
    // before the truss window opens.
    isRefused({}, "PDT");
    ASSERT_EQ(save("B", {}, otherCode), trussDesigned) << shown();
    isRefused(otherMethod, "PD");
    EXPECT_EQ(select("BuildingCode, DesignMethodology FROM ProjectInfo"), "4 1");
}

TEST_F(SaveOnly, TheFirstTrussWithInputBringsItsLoadDurationsAndNothingElse) {
    // A span of 0 makes A a truss without input, which does not tie the project down. The limit of
    // 95 is not the client's to change and has to survive.
    change("UPDATE TrussIDInfo SET ReferenceSpan = 0; UPDATE ProjectInfo SET MFRCapacityLimit = 95");
    EXPECT_EQ(save("B", {}, [](Member& m) { m.Settings()->LoadDurationFactorSnow = 1.25; }), trussDesigned);
    EXPECT_EQ(shown(), "");
    EXPECT_EQ(select("ProjectName, ASD_LoadDurations_SnowLoad, LSD_LoadDurations_SnowLoad, MFRCapacityLimit "
                     "FROM ProjectInfo"),
              "Barn 1.25 1 95");
}

TEST_F(SaveOnly, TheClientHearsThatTheProjectKeepsItsLoadDurations) {
    // A has input, so the project's factor of 1 stays, and the sent 1.25 brings a message and no
    // refusal.
    EXPECT_EQ(save("B", {}, [](Member& m) { m.Settings()->LoadDurationFactorFloor = 1.25; }), trussDesigned);
    ASSERT_TRUE(messageWithID(99042));
    EXPECT_NE(messageWithID(99042)->MessageString.find("weaker"), Text::npos);
    EXPECT_EQ(select("ASD_LoadDurations_LiveLoad FROM ProjectInfo"), "1");
    EXPECT_EQ(select("DISTINCT ApplicationLoadFactor FROM DesignParameterInfo"), "1");
}

TEST_F(SaveOnly, ATrussInANetworkJobIsSavedOnlyWhenTheServerHasIt) {
    const Path server = host.folders / "server", unplugged = host.folders / "unplugged";
    std::filesystem::create_directory(server);
    host.drives[server] = {Drive::network};
    std::filesystem::rename(file, server / file.filename());
    file = server / file.filename();

    meanwhile = [&] { EXPECT_FALSE(FileExists(file)); };
    EXPECT_EQ(save("B"), trussDesigned) << shown();
    EXPECT_EQ(trusses(), "A 3 288 DEFAULTS, B 1 240 B");

    // Both mishaps keep the check-in from succeeding: the name on the server is taken again, or
    // its folder is gone. The server then lacks C, so the run has to report failure although the
    // save itself went through.
    const std::function<void()> mishaps[] = {
        [&] { std::filesystem::rename(file.string() + ".bak", file); },  // somebody has recovered it by hand
        [&] { std::filesystem::rename(server, unplugged); },
    };
    for (const auto& mishap : mishaps) {
        meanwhile = [&] {
            host.answers = {answerCancel};
            host.asked.clear();
            mishap();
        };
        EXPECT_EQ(save("C"), trussNotDesigned);
        EXPECT_NE(constraints().find(engine.services.texts.caption(TextId{99044})), Text::npos) << shown();
        EXPECT_EQ(host.asked.size(), 1);  // how to recover it
        EXPECT_EQ(member->Settings()->ProjectNumber, "");
    }
}

TEST_F(SaveOnly, ARefusedTrussOpensNoWindow) {
    // A span of 0 and a count of 21 loads are refused by the transfer, which comes before the
    // windows.
    const Change faults[] = {[](Member& m) { m.MainSpanLength = 0; },
                             [](Member& m) {
                                 for (int load = 1; load <= 21; ++load) withLoad(m);
                             }};
    for (const Change& fault : faults) {
        EXPECT_EQ(save("B", {}, fault), trussNotDesigned);
        EXPECT_TRUE(messageWithID(99001));
        EXPECT_EQ(windows, "");
    }
}

TEST_F(SaveOnly, AProjectInAFolderOfTheProgramIsAskedForAgain) {
    // With both folders in the list the project is asked for three times: two wrong answers, which
    // bring a message each, and then the right one.
    for (const Path& folder : {engine.services.ProgramFolder(), engine.services.DataFolder()}) {
        wrongFiles.push_back(folder / file.filename());
        std::filesystem::copy_file(file, wrongFiles.back());
    }
    EXPECT_EQ(save("B"), trussDesigned);
    EXPECT_EQ(windows, "PPPDT");
    ASSERT_EQ(host.asked.size(), 2);
    EXPECT_EQ(host.asked[0].text, engine.services.texts.caption(TextId{26005}));
}

}  // namespace
}  // namespace trelvapi
