// Adding, copying, renaming and deleting the items of a job file.
#include "JobItemRecords.h"

#include "DeliveryCopy.h"
#include "ProjectInformation.h"
#include "truss/testing/JobFileTest.h"

namespace trelvapi {
namespace {

using namespace platform;

// The tables whose rows belong to a truss by MemberTypeIDIndex. The fixture fills them and rowsOf
// compares them, so a table missing here goes untested in the copies and deletions.
constexpr const char* memberTables[] = {"TrussIDInfo",       "TrussIDInfo_Designed", "MemberMemos",
                                        "BridgingDesigns",   "ChordDesigns",         "PanelDesigns",
                                        "PanelDesigns_Misc", "WebDesigns",           "LoadGroupSummary",
                                        "LoadGroupDetail",   "ClientLoadGroups",     "ShopNotes",
                                        "UserInformation"};

// Truss "A" of the sample has a row in every table.
class JobItemRecords : public JobFileTest {
protected:
    JobItemRecords() {
        // OR IGNORE keeps the rows that the sample truss already has and adds one where there is
        // none.
        for (const std::string table : memberTables)
            run("INSERT OR IGNORE INTO " + table + " (MemberTypeIDIndex) VALUES (1)");
        // Status 5 and the lock differ from what a new truss gets, so a value wrongly carried over
        // shows up.
        run("UPDATE MasterIndex SET MemberStatus = 5; UPDATE TrussIDInfo SET BridgingLocationsLocked = -1");
    }

    // Sets the level, names and description itself, so a test passes in `item` only what the new
    // truss takes from its source.
    int add(JobLevel level, const std::string& delivery, const std::string& mark, NewJobItem item = {}) {
        item.level = level;
        item.keys = {"00000", delivery, unusedAreaName, mark};
        item.ReleaseDescription = "Roof";
        return AddJobRecords(services, job, item, {"Ann"});
    }

    std::string trusses() const {
        return select(
            "ReleaseNumber, MemberTypeID, MemberTypeIDIndex, MemberStatus FROM MasterIndex ORDER BY rowid");
    }

    // All that the truss has, without its index.
    std::string rowsOf(int index) const {
        std::string rows;
        for (const std::string table : memberTables) {
            // The table's name goes into each row, so equal values in different tables cannot be
            // confused. Leaving out the index lets a truss and its copy compare equal, and an
            // index without rows gives an empty text.
            std::string columns = "'" + table + "' AS Name";
            for (const Column& column : job.JobDB.file().columns(table))
                if (column.name != "MemberTypeIDIndex") columns += ", " + sqlName(column.name);
            rows +=
                select(columns + " FROM " + table + " WHERE MemberTypeIDIndex = " + std::to_string(index));
        }
        return rows;
    }
};

TEST_F(JobItemRecords, ADeliveryIsMadeWithItsFirstTruss) {
    // Day 45358 is 7 March 2024, and the fraction is 50709 of the day's 86400 seconds, which is
    // 14:05:09.
    host.clock = {45358 + (14 * 3600 + 5 * 60 + 9) / 86400.0};
    EXPECT_EQ(add(JobLevel::member, "1", "B"), 2);
    EXPECT_EQ(add(JobLevel::release, "2", "A"), 3);

    // Each entry reads delivery, mark, index, status. The new trusses follow on from index 1 and
    // have status 1, not designed.
    EXPECT_EQ(trusses(), "1 A 1 5, 1 B 2 1, 2 A 3 1");
    // Truss "B" joined delivery 1 and added no row here; only the item at delivery level did.
    EXPECT_EQ(select("ReleaseNumber, ReleaseDescription FROM ReleaseInfo"), "1 Delivery 1, 2 Roof");
    EXPECT_EQ(select("MemberTypeIDIndex, ReferenceSpan FROM TrussIDInfo ORDER BY 1"), "1 288, 2 0, 3 0");
    EXPECT_EQ(select("Created_DateTime FROM MasterIndex WHERE MemberTypeIDIndex = 3"),
              "03/07/2024, 2:05:09 PM");
    EXPECT_EQ(SplitUserInformation(ReadUserInformation(job, 3))[1], "Ann");
}

TEST_F(JobItemRecords, ANewTrussTakesOfItsSourceWhatIsAskedForAndNoDesign) {
    // "B" becomes index 2, with its own quantity and the loads; "C" becomes index 3, with the
    // source's quantity of 1000 and the shop notes. The owners expected below follow from that.
    add(JobLevel::member, "1", "B", {.Quantity = 3, .source = 1, .withLoads = true});
    add(JobLevel::member, "1", "C", {.source = 1, .withShopNotes = true});

    EXPECT_EQ(select("ReferenceSpan, Quantity, BridgingLocationsLocked + 0 FROM TrussIDInfo ORDER BY "
                     "MemberTypeIDIndex"),
              "288 1000 -1, 288 3 0, 288 1000 0");
    for (const auto& [table, owners] : {std::pair<std::string, Text>{"LoadGroupSummary", "1, 2"},
                                        {"LoadGroupDetail", "1, 2"},
                                        {"ClientLoadGroups", "1, 2"},
                                        {"ShopNotes", "1, 3"},
                                        {"TrussIDInfo_Designed", "1"},
                                        {"PanelDesigns", "1"}})
        EXPECT_EQ(select("DISTINCT MemberTypeIDIndex FROM " + table + " ORDER BY 1"), owners) << table;
}

TEST_F(JobItemRecords, AFailureLeavesNoRowOfTheNewItem) {
    // The tables stand against the order in which AddJobRecords writes them, so each round fails
    // at an earlier step even while the former refusals are still in force.
    for (const std::string table : {"ShopNotes", "TrussIDInfo", "ReleaseInfo"}) {
        SCOPED_TRACE(table);
        refuseRows(table);
        EXPECT_THROW(
            add(JobLevel::release, "2", "B", {.source = 1, .withLoads = true, .withShopNotes = true}), Error);
        // What remains is the sample truss, its one delivery, and no row under index 2, which the
        // failed truss would have had.
        EXPECT_EQ(trusses() + "; " + select("ReleaseNumber FROM ReleaseInfo") + "; " + rowsOf(2),
                  "1 A 1 5; 1; ");
    }
}

TEST_F(JobItemRecords, ACopiedDeliveryHasEveryRowOfItsTrussesAndNoStatus) {
    addMember("#1", 3);
    addMember("11", 3);
    std::string heard;
    EXPECT_EQ(
        duplicateDelivery(services, job, keys, "7", [&](const std::string& mark) { heard += mark + " "; }),
        3);

    // The marks are heard in the order of the file's list, not sorted.
    EXPECT_EQ(heard, "A #1 11 ");
    // The copies get indexes 4 to 6 and status 1, although their sources have 5 and 3.
    EXPECT_EQ(trusses(), "1 A 1 5, 1 #1 2 3, 1 11 3 3, 7 A 4 1, 7 #1 5 1, 7 11 6 1");
    EXPECT_EQ(select("ReleaseNumber, ReleaseDescription FROM ReleaseInfo"), "1 Delivery 1, 7 Delivery 1");
    // Design results are compared too: a copied delivery keeps them, unlike a new truss that
    // starts from a source.
    EXPECT_EQ(rowsOf(4), rowsOf(1));
    EXPECT_EQ(rowsOf(5), rowsOf(2));
}

TEST_F(JobItemRecords, OnlyAnEqualMarkCountsAsCopiedAlready) {
    addMember("#1");
    addMember("11");
    add(JobLevel::member, "7", "#1");
    add(JobLevel::member, "7", "a");
    // "A" is passed over because "a" equals it without regard to case, and "#1" because it is
    // there. "11" is still copied, as "#" does not stand for any digit, so the answer is 1.
    EXPECT_EQ(duplicateDelivery(services, job, keys, "7"), 1);
    EXPECT_EQ(GetTrussMemberIDs(job, {"00000", "7"}), (std::vector<std::string>{"#1", "11", "a"}));
}

TEST_F(JobItemRecords, ADeliveryIsCopiedWholeOrNotAtAll) {
    addMember("B");
    // Truss "A" is copied before "B" is refused, so the empty rows of index 3 below show that a
    // finished copy is undone as well.
    refuseRows("MasterIndex", "NEW.MemberTypeID = 'B'");
    EXPECT_THROW(duplicateDelivery(services, job, keys, "2"), Error);
    EXPECT_EQ(trusses() + "; " + select("ReleaseNumber FROM ReleaseInfo") + "; " + rowsOf(3),
              "1 A 1 5, 1 B 2 1; 1; ");
}

TEST_F(JobItemRecords, DeletingTakesEveryRowOfTheItemAndNoOther) {
    // After these three steps delivery 2 holds "A" and "B" as indexes 2 and 3, and delivery 3
    // holds their copies as 4 and 5.
    duplicateDelivery(services, job, keys, "2");
    add(JobLevel::member, "2", "B");
    duplicateDelivery(services, job, {"00000", "2"}, "3");
    const std::string whole = rowsOf(1);

    deleteJobItem(job, {"00000", "2"}, JobLevel::release);
    EXPECT_EQ(trusses(), "1 A 1 5, 3 A 4 1, 3 B 5 1");
    EXPECT_EQ(select("ReleaseNumber FROM ReleaseInfo"), "1, 3");
    EXPECT_EQ(rowsOf(2) + rowsOf(3), "");
    EXPECT_EQ(rowsOf(1), whole);
    EXPECT_EQ(rowsOf(4), whole);

    // The lower-case mark deletes truss "A", index 4, and leaves "B" in the same delivery.
    deleteJobItem(job, {"00000", "3", unusedAreaName, "a"}, JobLevel::member);
    EXPECT_EQ(trusses() + rowsOf(4), "1 A 1 5, 3 B 5 1");

    // Takes the remaining deliveries with the project, along with its own rows and its design
    // parameters.
    deleteJobItem(job, keys, JobLevel::project);
    for (const std::string table :
         {"MasterIndex", "ReleaseInfo", "ProjectInfo", "DesignParameterInfo", "TrussIDInfo"})
        EXPECT_EQ(select("* FROM " + table), "") << table;
}

TEST_F(JobItemRecords, ADeletionThatFailsKeepsEveryRow) {
    const std::string whole = rowsOf(1);
    // Deleting the ReleaseInfo row comes after the member rows and the list, so the refusal
    // strikes when nearly all is gone and everything must come back. A TEMP trigger belongs to the
    // connection and is not stored in the job file.
    run("CREATE TEMP TRIGGER Keep BEFORE DELETE ON ReleaseInfo BEGIN SELECT RAISE(ABORT, 'refused'); END");
    EXPECT_THROW(deleteJobItem(job, keys, JobLevel::release), Error);
    EXPECT_EQ(trusses() + rowsOf(1), "1 A 1 5" + whole);
}

TEST_F(JobItemRecords, ANewTrussGetsNothingThatADesignOfItsSourceWorkedOut) {
    run("UPDATE TrussIDInfo SET CamberComputed = 0.5, CamberUnit = 1, PriceLoad = 9, PricingLength = 288, "
        "BridgingLocationsLocked = -1");
    MemberKeys other = keys;
    other.MemberTypeID = "NEW";
    const int added = AddJobRecords(services, job, {.keys = other, .source = member}, {});
    // -999 is what a column without a value holds, so none of the four results set above has been
    // carried over.
    EXPECT_EQ(select("CamberComputed, CamberUnit, PriceLoad, PricingLength, BridgingLocationsLocked + 0 FROM "
                     "TrussIDInfo WHERE MemberTypeIDIndex = " +
                     std::to_string(added)),
              "-999 -999 -999 -999 0");
}

TEST_F(JobItemRecords, NewNamesReachEveryTableAndMakeDesignsCopiedOnes) {
    // Gives the "_Designed" twins rows, so that the renaming has something to reach there.
    run("INSERT INTO ProjectInfo_Designed SELECT * FROM ProjectInfo;"
        "INSERT INTO DesignParameterInfo_Designed SELECT * FROM DesignParameterInfo");
    // Together with the sample truss's 5, this puts nine different statuses into the list.
    for (const int status : {-999, 0, 1, 2, 3, 4, 6, 7}) addMember("T" + std::to_string(status), status);

    changeProjectNames(job, "00000", {"AB-123", "Barn", "Boise, ID"});
    // In the order of the list: 5 becomes 4, -999 stays, 0 becomes 1, 1 and 2 stay, 3 becomes 2, 4
    // stays, 6 becomes 4 and 7 becomes 1.
    EXPECT_EQ(statuses(), "4, -999, 1, 1, 2, 2, 4, 4, 1");
    for (const std::string table : {"ProjectInfo", "ProjectInfo_Designed"})
        EXPECT_EQ(select("ProjectNumber, ProjectName, CityState FROM " + table), "AB-123 Barn Boise, ID");
    for (const std::string table :
         {"DesignParameterInfo", "DesignParameterInfo_Designed", "ReleaseInfo", "MasterIndex"})
        EXPECT_EQ(select("DISTINCT ProjectNumber FROM " + table), "AB-123") << table;
}

TEST_F(JobItemRecords, NewNamesThatFailChangeNothing) {
    run("CREATE TEMP TRIGGER Keep BEFORE UPDATE ON ReleaseInfo BEGIN SELECT RAISE(ABORT, 'refused'); END");
    // Only the update of ReleaseInfo is refused, yet the project's names and the status of the
    // truss must be the old ones too.
    EXPECT_THROW(changeProjectNames(job, "00000", {"AB-123", "Barn", "Boise"}), Error);
    EXPECT_EQ(select("ProjectNumber, ProjectName FROM ProjectInfo") + " " + statuses(), "00000 00000 5");
}

TEST_F(JobItemRecords, ADescriptionConcernsTheTrussesOfItsDeliveryAlone) {
    add(JobLevel::release, "2", "A");
    // Both trusses start from status 3, so a change in the wrong delivery would show.
    run("UPDATE MasterIndex SET MemberStatus = 3");
    EXPECT_FALSE(changeReleaseDescription(job, {"00000", "9"}, "Porch"));
    EXPECT_TRUE(changeReleaseDescription(job, {"00000", "2"}, "Porch"));
    // Delivery 9 does not exist and changed nothing. In delivery 2 the truss went from 3 to 2,
    // while the one in delivery 1 kept its 3.
    EXPECT_EQ(select("ReleaseDescription FROM ReleaseInfo") + "; " + statuses(), "Delivery 1, Porch; 3, 2");
}

}  // namespace
}  // namespace trelvapi
