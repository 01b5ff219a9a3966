// The check, the upgrade and the repair of a job file that a user has chosen.
#include <gtest/gtest.h>

#include "JobFileRepair.h"
#include "JobFileUpgrade.h"
#include "platform/Texts.h"
#include "truss/testing/StoredTruss.h"

namespace trelvapi {
namespace {

using namespace platform;
namespace fs = std::filesystem;

// Works on a stored truss whose database is closed again, so that the check and the repair can
// open the file themselves.
struct JobFileCare : testing::Test, StoredTruss {
    JobFileCare() { CloseJobDatabase(job); }

    // Goes through a connection made for this one call, as the fixture keeps none open.
    void change(Text script) const { Database::open(file).runScript(script); }
    std::string select(const std::string& rest) const {
        return textOf(Database::open(file).read({"SELECT " + rest})[0]);
    }
    VersionCheck check() { return bUpRevCheckConversionSpecs(services, file, imperial); }
    std::string wording(int number) const { return services.texts.caption(TextId(number)); }

    // Expects of each message box since the last call that it holds the text.
    void expectBoxes(const std::vector<int>& texts) {
        // The exchange empties the list, so the next call sees only newer boxes. A wrong count
        // ends this helper at the assertion, before the loop could index past the shorter list.
        const auto boxes = std::exchange(host.asked, {});
        ASSERT_EQ(boxes.size(), texts.size());
        for (std::size_t i = 0; i < texts.size(); ++i)
            EXPECT_NE(boxes[i].text.find(wording(texts[i])), std::string::npos) << boxes[i].text;
    }

    // Takes away what the upgrade must bring back. The rows are put in first, so that the new
    // columns have existing rows to fill in the twin tables too, and ClientLoadGroups has a load
    // group to be derived from.
    void makeOlder() const {
        change(
            "INSERT INTO TrussIDInfo_Designed (MemberTypeIDIndex) VALUES (9); "
            "INSERT INTO ProjectInfo_Designed (ProjectNumber) VALUES ('9'); "
            "INSERT INTO LoadGroupSummary (MemberTypeIDIndex, LoadGroup) VALUES (9, 3); "
            "DROP TABLE ClientLoadGroups");
        for (const std::string twin : {"", "_Designed"}) {
            change("ALTER TABLE TrussIDInfo" + twin +
                   " DROP COLUMN RidgeConnectorID; ALTER TABLE TrussIDInfo" + twin +
                   " DROP COLUMN RidgeConnectorName; ALTER TABLE ProjectInfo" + twin +
                   " DROP COLUMN MFRCapacityLimit");
        }
    }

    // Members are initialised before the constructor's body runs, so the path is read while the
    // job database is still open.
    const Path file = job.JobDB.file().path();
    const UOMSettings imperial = {};
};

TEST_F(JobFileCare, AnOlderFileGetsTheLaterColumnsAndTablesOnce) {
    makeOlder();
    EXPECT_EQ(check(), VersionCheck::accepted);
    for (const std::string twin : {"", "_Designed"}) {
        // DISTINCT leaves one value only if all rows got the same presets: "NA" joined to -1 gives
        // "NA-1".
        EXPECT_EQ(
            select("group_concat(DISTINCT RidgeConnectorName || RidgeConnectorID) FROM TrussIDInfo" + twin),
            "NA-1");
        // A row without the preset would count as 0 and pull the minimum below 102.
        EXPECT_EQ(select("min(ifnull(MFRCapacityLimit, 0)) FROM ProjectInfo" + twin), "102");
    }
    // Reads as truss 9, load group 3, origin 2.
    EXPECT_EQ(select("MemberTypeIDIndex || LoadGroup || Origin FROM ClientLoadGroups"), "932");
    const std::string upgraded = readFile(file);
    // A second check must write nothing at all, which the comparison of the file's bytes shows.
    EXPECT_EQ(check(), VersionCheck::accepted);
    EXPECT_TRUE(readFile(file) == upgraded);
    expectBoxes({});

    // The upgraded file must also serve the ordinary opening and reading of a truss.
    job = openJobFile(file);
    readFixtureTruss(services, job, PropertyDB, records);
}

TEST_F(JobFileCare, ARefusedFileStaysAsItIs) {
    makeOlder();
    const std::string older = readFile(file);
    // The accepted generation is 2, so 3 is newer, -1 invalid, and 1 or an empty value older. The
    // missing table in the last case is met only after the upgrade's transaction has begun, so
    // that case also covers undoing it.
    const std::pair<const char*, int> cases[] = {
        {"UPDATE Conversion SET UpRevVersion = 3", 26011},
        {"UPDATE Conversion SET UpRevVersion = -1", 26012},
        {"UPDATE Conversion SET UpRevVersion = 1", 26013},
        {"UPDATE Conversion SET UpRevVersion = NULL", 26013},
        {"DELETE FROM Conversion", 26015},
        {"UPDATE Conversion SET UnitsOfMeasure = NULL", 26017},
        {"DROP TABLE TrussIDInfo_Designed", 26017},
    };
    for (const auto& [damage, text] : cases) {
        SCOPED_TRACE(damage);
        // Starts every case from the same older file, free of the damage done before.
        writeFile(file, older);
        change(damage);
        const std::string before = readFile(file);
        EXPECT_EQ(check(), VersionCheck::refused);
        expectBoxes({text});
        EXPECT_TRUE(readFile(file) == before);
    }
}

TEST_F(JobFileCare, OtherUnitsAreTakenOnlyWithTheUsersConsent) {
    // The program's units are imperial, stored as 0; 1 is metric and -1 means not set. Unset units
    // are replaced silently when Converted is 0, and after one question when it is -1. Metric
    // units take two questions: the first decides whether to go on at all, the second whether the
    // file's units are replaced.
    const struct {
        const char* record;
        std::deque<int> answers;
        std::vector<int> texts;
        const char* units;
        VersionCheck result = VersionCheck::accepted;
    } cases[] = {
        // clang-format off
        {"Converted = 0, UnitsOfMeasure = -1",  {},                     {},                     "0"                    },
        {"Converted = -1, UnitsOfMeasure = -1", {answerYes},            {26526},                "0"                    },
        {"UnitsOfMeasure = 1",                  {answerYes, answerYes}, {26515, 26518},         "0"                    },
        {"UnitsOfMeasure = 1",                  {answerYes, answerNo},  {26515, 26518},         "1"                    },
        {"UnitsOfMeasure = 1",                  {answerNo},             {26515},                "1",                     VersionCheck::unitsRefused},
        {"UnitsOfMeasure = 0, VersionCreated = NULL",                                     {},                 {26014}, "0"},
        // clang-format on
    };
    // The cases run on one file without a reset. The one that empties VersionCreated has to stay
    // last, or its 26014 message would turn up in the cases after it.
    for (const auto& c : cases) {
        SCOPED_TRACE(c.record);
        change(std::string("UPDATE Conversion SET ") + c.record);
        host.answers = c.answers;
        EXPECT_EQ(check(), c.result);
        expectBoxes(c.texts);
        EXPECT_EQ(select("UnitsOfMeasure FROM Conversion"), c.units);
    }
}

TEST_F(JobFileCare, ARepairPacksTheFileAndMendsItsIndexes) {
    // The dropped table leaves about 300000 bytes of free pages in the file, which packing has to
    // give back.
    change(
        "CREATE TABLE Ballast AS SELECT zeroblob(300000) b; DROP TABLE Ballast; "
        "INSERT INTO ReleaseInfo VALUES ('00000', 'xyz', 'Last')");
    const Path folder = host.folders / "old.JOB files", copy = folder / "Small_pn.JOB";
    fs::create_directory(folder);
    // The number and the description stand back to back only in the table's row, so this changes
    // the row to "abc" while the index still holds "xyz". Both texts have the same length, which
    // keeps the file's layout intact.
    writeFile(copy, replaceAll(readFile(file), "xyzLast", "abcLast"));
    // The owner may not write, so the repair has to add that right. The group's right is there to
    // show that the new file takes over the old one's permissions.
    fs::permissions(copy, fs::perms::owner_read | fs::perms::group_write);

    // The name comes with a blank at its end and without ".JOB"; the repair must put both right.
    EXPECT_TRUE(RepairJobDatabase(services, folder / "Small_pn ")) << takeMessages();
    EXPECT_LT(fs::file_size(copy) + 250000, fs::file_size(file));
    EXPECT_EQ(bReadJobProjectNumber(openJobFile(copy).JobDB.file()), "00000");
    EXPECT_NE(fs::status(copy).permissions() & fs::perms::group_write, fs::perms::none);
    // One entry in the folder means that no unfinished copy was left beside the file.
    EXPECT_EQ(std::distance(fs::directory_iterator(folder), {}), 1);
}

TEST_F(JobFileCare, AFileThatCannotBeRepairedStaysAsItIs) {
    const std::string sound = readFile(file);
    // The first two cases fail before packing, as no project number can be read. The third passes
    // that test, because its MasterIndex is sound, and is turned down only as a packed copy.
    const std::pair<std::function<void()>, int> cases[] = {
        {[&] { fs::resize_file(file, sound.size() / 2); }, 34581},
        {[&] { change("DELETE FROM MasterIndex"); }, 34581},
        {[&] {  // two deliveries of one number, which no index can hold
             change("INSERT INTO ReleaseInfo VALUES ('00000', 'x', 'Last')");
             writeFile(file, replaceAll(readFile(file), "xLast", "1Last"));
         },
         34582},
    };
    for (const auto& [damage, text] : cases) {
        writeFile(file, sound);
        damage();
        const std::string before = readFile(file);
        EXPECT_FALSE(RepairJobDatabase(services, file));
        EXPECT_EQ(takeMessages(), wording(text) + "\n");
        EXPECT_TRUE(readFile(file) == before);
        // The rejected copy must be gone as well, not just kept from replacing the file.
        EXPECT_EQ(std::distance(fs::directory_iterator(file.parent_path()), {}), 1);
    }
}

}  // namespace
}  // namespace trelvapi
