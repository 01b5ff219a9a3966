// Opening job files, their queries and their list of trusses.
#include <set>

#include "JobQueries.h"
#include "LoadGroupRows.h"
#include "MemberReader.h"
#include "MemberSave.h"
#include "platform/testing/ErrorOf.h"
#include "truss/testing/JobFileTest.h"
#include "truss/testing/StoredTruss.h"

namespace trelvapi {
namespace {

using namespace platform;

using JobFiles = JobFileTest;

// Runs each stored query on the template with 1 for every parameter, so that a table or column the
// template lacks shows as an error.
TEST_F(JobFiles, EveryQueryFitsTheTemplateAndHasANameOfItsOwn) {
    std::set<std::string> names;
    for (const StoredQuery& query : jobQueries()) {
        const std::vector<std::string> asked = split(query.Parameters, "|");
        QueryParameters parameters;
        for (const std::string& name : asked) parameters.push_back({name, 1});
        EXPECT_EQ(errorTextOf([&] { job.JobDB.run(query.Name, parameters); }), "") << query.Name;
        // insert answers false for a name already there. The names are lowered first, so two that
        // differ only in case count as one.
        EXPECT_TRUE(names.insert(lower(query.Name)).second) << query.Name;
    }
}

TEST_F(JobFiles, ADamagedFileIsRefused) {
    // A delivery's number changes in its table but not in the index, so that a search by it finds wrong rows.
    run("INSERT INTO ReleaseInfo VALUES ('00000', 'xyz', 'Last')");
    // The path is asked for while the database is open, and the bytes are read after it is closed.
    const Path path = job.JobDB.file().path();
    CloseJobDatabase(job);
    const std::string sound = readFile(path);

    // A row stores its texts one behind the other, here as "00000xyzLast". Putting the equally
    // long "abcLast" for "xyzLast" therefore changes the row and moves nothing else in the file.
    const std::pair<const char*, std::string> cases[] = {
        {"empty", ""},
        {"another kind of file", "Dear Sirs, please find enclosed"},
        {"cut short", sound.substr(0, sound.size() / 2)},
        {"index and table disagree", replaceAll(sound, "xyzLast", "abcLast")},
        {"another database", readFile(host.installedFile("PATTERNS.MDB"))},
    };
    for (const auto& [name, bytes] : cases) {
        writeFile(path, bytes);
        EXPECT_EQ(errorOf([&] { openJobFile(path); }), errNotADatabase) << name;
    }
    writeFile(path, sound);
    // The untouched bytes open again under the same path, so it was their content that was refused
    // above.
    EXPECT_EQ(openJobFile(path).JobFileName, "00000_PN.JOB");
}

TEST_F(JobFiles, NoStatementOfTheFileRuns) {
    // Plants a trigger that sets the live load to 0 when a truss is updated, a table with a
    // statement under the name of one of the program's own queries, and, in place of the table
    // ShopNotes, a view that yields rows without end.
    run(R"(CREATE TRIGGER Weaken AFTER UPDATE ON TrussIDInfo
               BEGIN UPDATE DesignParameterInfo SET BaseLoads_TCLiveLoad = 0; END;
           CREATE TABLE StoredQuery (Name, Parameters, Sql);
           INSERT INTO StoredQuery VALUES ('qryUserSelFor_TrussIDInfo', '', 'DELETE FROM MasterIndex');
           DROP TABLE ShopNotes;
           CREATE VIEW ShopNotes AS WITH RECURSIVE n(i) AS (SELECT 2 UNION ALL SELECT i FROM n)
               SELECT i AS MemberTypeIDIndex, '' AS AllShopNotes FROM n;)");
    const Path path = job.JobDB.file().path();
    CloseJobDatabase(job);
    job = openJobFile(path);

    EXPECT_TRUE(SaveMember(services, job, records));
    // Had the trigger run during the save, this would be 0.
    EXPECT_EQ(select("round(144 * BaseLoads_TCLiveLoad) FROM DesignParameterInfo"), "40");
    // The truss still has its status, so the planted DELETE did not empty the list of trusses.
    EXPECT_EQ(statuses(), "1");
    // Reading the truss must end in an error rather than go on forever in the view.
    EXPECT_EQ(errorOf([&] { ReadTrussInput(services, job, PropertyDB, keys, Copy::input, records); }),
              errSql);
}

TEST_F(JobFiles, TrussesAreFoundByTheirKeys) {
    // The quote and the question mark would break a statement if the name were put into its text
    // instead of being given as a value.
    const MemberKeys odd{"00000", "1", unusedAreaName, "B'?"}, absent{"00000", "2", unusedAreaName, "A"};
    addMember(odd.MemberTypeID, 5);
    // Status 5 picks the truss just added, so the fixture's own truss keeps an empty version.
    run("UPDATE MasterIndex SET LastDesigned_VersionNumber = '7.0.3' WHERE MemberStatus = 5");

    EXPECT_EQ(MemberTypeIDIndex(job, odd), 2);
    EXPECT_EQ(MemberStatus(job, odd), DesignStatus::clean);
    EXPECT_EQ(LastDesignedVersion(job, odd), "7.0.3");
    EXPECT_EQ(LastDesignedVersion(job, keys), "");

    // For a truss that is not there, the index is 0 and the version empty, but asking for the
    // status is an error.
    EXPECT_EQ(MemberTypeIDIndex(job, absent), 0);
    EXPECT_EQ(errorOf([&] { MemberStatus(job, absent); }), errNoCurrentRow);
    EXPECT_EQ(LastDesignedVersion(job, absent), "");
}

TEST_F(JobFiles, EachLevelCountsItsOwnItems) {
    addMember("B");
    // Delivery 1 now holds A and B, and delivery 2 another truss that is also called A.
    run(R"(INSERT INTO ReleaseInfo VALUES ('00000', '2', '');
           INSERT INTO MasterIndex (ProjectNumber, ReleaseNumber, AreaName, MemberTypeID)
           VALUES ('00000', '2', '** UNUSED **', 'A'))");
    // The count is of trusses, but atMostOne is about items of the level itself. The single
    // project holds three trusses and gives true; its two deliveries give false. The single area
    // of delivery 1 gives true, and the two trusses in it give false.
    const struct {
        JobLevel level;
        int trusses;
        bool atMostOne;
    } cases[] = {
        {JobLevel::project, 3, true},
        {JobLevel::release, 2, false},
        {JobLevel::area, 2, true},
        {JobLevel::member, 1, false},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(numberOf(c.level));
        EXPECT_EQ(GetMemberTypeIDIndexList(job, keys, c.level).count(), c.trusses);
        EXPECT_EQ(bAtMostOneJobItem(job, keys, c.level), c.atMostOne);
    }
}

TEST(JobFile, WhatWouldLightenATrussIsRefusedByName) {
    const std::pair<const char*, const char*> cases[] = {
        {"UPDATE LoadGroupDetail SET LoadTypeID = 11", "LoadTypeID"},
        {"UPDATE LoadGroupSummary SET LoadGroupOCSpacing = -24", "LoadGroupOCSpacing"},
        {"DELETE FROM LoadGroupSummary", "without their group"},
        {"UPDATE DesignParameterInfo SET WoodReductionFactor = -5", "WoodReductionFactor"},
        {"UPDATE ProjectInfo SET ASD_LoadDurations_LiveLoad = 100", "ASD_LoadDurations_LiveLoad"},
    };
    StoredTruss truss(Fixture::trussA);
    platform::Database& file = truss.job.JobDB.file();
    for (const auto& [damage, name] : cases) {
        // Each damage is rolled back at the end of its turn, so the cases do not add up.
        file.begin();
        file.run({damage});
        const std::string error = platform::errorTextOf([&] {
            readFixtureTruss(truss.services, truss.job, truss.PropertyDB, truss.records);
            ReadLoadGroupRows(truss.job, truss.records.identity.MemberTypeIDIndex);
        });
        // The name may come in the error or in a reported message, so both texts are searched
        // together.
        EXPECT_NE((error + truss.takeMessages()).find(name), std::string::npos) << damage;
        file.rollBack();
    }
}

}  // namespace
}  // namespace trelvapi
