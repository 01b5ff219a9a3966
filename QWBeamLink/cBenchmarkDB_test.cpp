/*
 * Runs saving and reading against a real store file in the documents folder of a scripted host.
 * The fixture only works out the paths; a test calls install to put an empty store there, so the
 * case without a file can be tested too. Most tests go through Member's SaveBenchmark and
 * ReadBenchmark, while the conversions by type code are checked on CFmt directly.
 */
#include "cBenchmarkDB.h"

#include <gtest/gtest.h>

#include <limits>

#include "platform/testing/ErrorOf.h"
#include "platform/testing/ScriptedHost.h"

namespace mirevo {
namespace {

using platform::errorOf;
using platform::Null;
using platform::Value;

class Benchmark : public testing::Test {
protected:
    // Must stay ahead of folder, and folder ahead of file, since each is initialised from the one
    // before.
    platform::ScriptedHost host;
    const platform::Path folder = host.folder(platform::Folder::documents) / "Vostrel" / "Selvara";
    const platform::Path file = folder / "Benchmark.mdb";

    void install() {
        std::filesystem::create_directories(folder);
        platform::copyFile(platform::installedData() / "Vostrel" / "Selvara" / "Benchmark.mdb", file);
    }
    // Opens the file anew, so it counts what has really reached the store.
    int rowsIn(const std::string& table) {
        return platform::Database::open(file).read({"SELECT * FROM " + table}).count();
    }
};

TEST_F(Benchmark, GivesBackWhatWasSaved) {
    install();
    Member member;
    member.SaveBenchmark(host);  // so that the next one isn't the first
    // The quote and the question mark would upset a statement that had the text pasted into it.
    member.MemberTypeID = "O'Brien?";
    member.MainSpanLength = 192.1;
    member.RightOverhangLength = 24;
    member.SupportWidth[QW_Right] = 5.6f;
    member.BearingLocation[QW_Left] = QW_Bottom;
    Settings& settings = *member.Settings();
    settings.User = InternalSales;
    settings.UserName = "a?b";
    settings.ProjectNumber = "007.50";
    settings.LoadDurationFactorSnow = 1.15f;
    settings.SheathingPanelID = 8213;
    settings.WetUse = true;
    settings.Profile = Tapered;
    // The wind load is put in first but belongs to a later group, so reading has to move it behind
    // the other two.
    struct {
        std::int32_t group;
        const char* comments;
    } const loads[] = {{LT_Wind, "wind"}, {LT_Primary, "base"}, {LT_Primary, "partition"}};
    for (const auto& [group, comments] : loads) {
        const auto load = member.AddLoad();
        load->LoadGroupID = group;
        load->Comments = comments;
        load->IsApplicationLoad = group == LT_Primary;
        load->OffsetDistanceLeft = 3.5;
        load->EndLocation(100);
    }
    for (double depth : {12.0, 14.0, 16.0}) member.AddProduct()->LeftEndDepth = depth;
    member.SaveBenchmark(host);
    // 100 plus the offset of 3.5. It would be 107 if saving had written the locations back into
    // the member's own load.
    EXPECT_EQ(member.Loads(1)->EndLocation(), 103.5);

    Member read;
    read.ReadBenchmark(host, 2);
    EXPECT_EQ(read.MemberTypeID, "O'Brien?");
    EXPECT_EQ(read.MainSpanLength, 192.1);
    EXPECT_EQ(read.RightOverhangLength, 24);
    EXPECT_EQ(read.SupportWidth[QW_Right], 5.6f);
    EXPECT_EQ(read.BearingLocation[QW_Left], QW_Bottom);
    // Compares the settings that have no column as well; they match because both sides still have
    // the defaults.
    EXPECT_EQ(*read.Settings(), settings);
    ASSERT_EQ(read.Loads_Count(), 3);
    EXPECT_EQ(read.BaseLoad(), read.Loads(1));
    EXPECT_EQ(read.Loads(1)->Comments, "base");
    EXPECT_EQ(read.BaseAdditionalLoad(), read.Loads(2));
    EXPECT_EQ(read.Loads(2)->Comments, "partition");
    // The stored location already contains the offset, which has no column of its own, so it is
    // not added again.
    EXPECT_EQ(read.Loads(3)->EndLocation(), 103.5);
    ASSERT_EQ(read.Products_Count(), 3);
    EXPECT_EQ(read.Products(3)->LeftEndDepth, 16);
}

TEST_F(Benchmark, KeepsAllOfAMemberOrNothing) {
    install();
    Member member;
    member.AddLoad();
    member.AddProduct();
    // The bad depth sits in the last product, so the save fails when rows for the member,
    // settings, load and first product have already been added. The empty tables below show that
    // these were taken back.
    member.AddProduct()->LeftEndDepth = std::numeric_limits<double>::quiet_NaN();
    EXPECT_NE(errorOf([&] { member.SaveBenchmark(host); }), 0);
    for (const char* table : {"Members", "Settings", "Loads", "Products"})
        EXPECT_EQ(rowsIn(table), 0) << table;
}

TEST_F(Benchmark, IsSilentOnlyWhereItIsNotInstalled) {
    Member member;
    member.SaveBenchmark(host);
    member.ReadBenchmark(host, 1);
    // Saving must not create the store by itself.
    EXPECT_FALSE(std::filesystem::exists(file));

    install();
    member.MainSpanLength = 192;
    member.ReadBenchmark(host);  // no such member
    EXPECT_EQ(member.MainSpanLength, 192);

    // The file exists now, so the silent way out no longer applies and the error has to reach the
    // caller.
    platform::writeFile(file, "no database");
    EXPECT_EQ(errorOf([&] { member.SaveBenchmark(host); }), platform::errNotADatabase);
    EXPECT_EQ(errorOf([&] { member.ReadBenchmark(host, 1); }), platform::errNotADatabase);
}

TEST_F(Benchmark, ConvertsValuesByTypeCode) {
    struct Case {
        Value value;
        std::int16_t type;
        Value result;
    };
    // Empty text, expected from Null under code 8 and turned into Null under code 1.
    const std::string text;
    const Case cases[] = {
        {Null{}, 8, text},
        {std::string("07.50"), 8, std::string("07.50")},
        {std::string("12.5"), 3, 12},
        {std::string("abc"), 5, 0.0},
        {text, 1, Null{}},
        {7, 99, Null{}},
        {0.123456, 6, 0.1235},
        {std::string("abc"), 7, platform::Date{0}},
        {-2, 11, true},
        {254.5, 17, 254},
    };
    for (const Case& c : cases) EXPECT_EQ(cBenchmarkDB::CFmt(c.value, c.type), c.result) << c.type;
    // One step past each range matters here: 16 bits end at 32767 and a byte at 255.
    EXPECT_EQ(errorOf([] { cBenchmarkDB::CFmt(40000, 2); }), platform::errOverflow);
    EXPECT_EQ(errorOf([] { cBenchmarkDB::CFmt(256, 17); }), platform::errOverflow);
}

}  // namespace
}  // namespace mirevo
