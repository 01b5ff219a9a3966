/*
 * Fills a member record with distinct values and sends it through the ways it can travel: a clone,
 * the row arrays of its loads and holes, and a file whose columns stand in another order. Whatever
 * gets lost or swapped shows as a difference from the record that was sent. Further tests pin down
 * which edits count as changes, how snow and roof loads exclude each other, and the index limits
 * of the numbered values.
 */
#include "clsInput.h"

#include <gtest/gtest.h>

#include <functional>

#include "platform/testing/ErrorOf.h"

namespace selvara {
namespace {

// A project file that holds one member, with columns in an order of its own.
struct MemberFile : MemberRecords {
    // Both are [column][row], with the name of each column in its last cell.
    platform::Grid loads, holes;

    const platform::Grid& of(MemberRecordKind kind) const { return kind == holeRecords ? holes : loads; }
    // The same id that fullRecord gives its member, so the rows that come back can equal the ones
    // sent.
    std::int32_t SpanID() const override { return 17; }
    int ColumnCount(MemberRecordKind kind) const override { return static_cast<int>(of(kind).size()); }
    std::string ColumnName(MemberRecordKind kind, int column) const override {
        return platform::textOf(of(kind)[column].back());
    }
    platform::Grid GetRows(MemberRecordKind kind) const override { return of(kind); }
};

// Fractions such as 40.1 are not exact as floats, and the comment "007" would lose its zeros if it
// were read as a number, so a careless exchange shows. Type "U" ends with the values it starts
// with; the others get end values of their own.
LoadRow fullLoad(platform::Text type, std::int32_t id) {
    LoadRow load;
    load.TypeCode = type;
    load.StartingLL = 40.1f;
    load.StartingDL = -10.2f;
    load.EndingLL = type == "U" ? load.StartingLL : 50.3f;
    load.EndingDL = type == "U" ? load.StartingDL : -12.4f;
    load.StartLocation = 1.5f;
    load.EndLocation = 9.6f;
    load.LoadDurationIndex = Snow;
    load.UseOC = true;
    load.AddOrReplace = 1;
    load.LoadID = id;
    load.Notes = "007";
    return load;
}

// Every value differs from its default.
clsInput fullRecord() {
    clsInput input(1);
    input.SpanID(17);
    input.AppID = 1;
    input.AppClassID = 2;
    input.AppLiveLoad = 40.5f;
    input.AppDeadLoad = 15.5f;
    input.AppPartitionLoad = 20.5f;
    input.AppTotalLoad = 76.5f;
    input.AppSafeLoad = 2000;
    input.AppRoamingLoad = 300.5f;
    input.AppLoadDur = 115;
    input.AppLoadDurIndex = Snow;
    input.AppMemUse = "Floor";
    input.AppDesc = "Kitchen";
    input.InputComplete = true;
    input.ProductID = 3;
    input.Series = "Vek-I";
    input.Product = "40";
    input.Profile = "Parallel";
    input.Depth = 11.875f;
    input.MDepth = 12.1f;
    input.DepthDesc = "11 7/8";
    input.OC = 19.2f;
    input.Multiple = 2;
    input.Width = 2.5f;
    input.Grade = "A";
    input.LLDeflection = 0.1f;
    input.TLDeflection = 0.2f;
    input.SectionType = "I";
    input.MemType = "Joist";
    input.Glued = input.Repetitive = input.ImpDesignOK = input.Vented = true;
    input.LLDefl = 480;
    input.TLDefl = 240;
    input.ProductDesc = "Joist";
    for (const int end : {0, 1}) {
        input.HangerName[end] = "H" + std::to_string(end);
        // The eight codes run from 1 to 8 at the left end and from 11 to 18 at the right one, so
        // that neither two fields nor the two ends can be mixed up unnoticed.
        std::int32_t code = 10 * end;
        for (auto* codes : {&input.HangerStyle, &input.HangerSkew, &input.HangerSlope, &input.HeaderType,
                            &input.HeaderSize, &input.FlangeOpen, &input.FlangeSloped, &input.FlangeOffset})
            (*codes)[end] = ++code;
        input.FlangeLength[end] = 1.5f + end;
    }
    input.Bridging = 1;
    input.Ceiling = 2;
    input.Sheathing = 3;
    input.Topping = 4;
    input.Mark = "J1";
    for (int span = 1; span <= 5; ++span) input.Span[span] = 10.1f + span;
    for (int support = 1; support <= 6; ++support) input.SType[support] = support;
    input.OHLeft = 1.1f;
    input.OHRight = 1.2f;
    input.Slope = 4;
    input.ClearSpan = input.CheckPerformance = true;
    input.Tributary = 1.6f;
    input.Qty = 12;
    input.UnBracedTop = -1;
    input.UnBracedBottom = 96;
    input.SpanDesc = "North wing";
    input.BearingLocation = 3;

    input.Loading.Append(fullLoad("U", 21));
    input.Loading.Append(fullLoad("T", -22));
    input.Loading.Append(fullLoad("P", 23));
    // Append fills in the width of the round hole from its height. The comment "1.50" would come
    // back shorter if it were treated as a number.
    input.Holes.Append({.Shape = roundHole, .Height = 4.1f, .Location = 3.3f, .HoleID = 31, .Notes = "1.50"});
    input.Holes.Append(
        {.Shape = rectangularHole, .Height = 4, .Width = 6.2f, .Location = 7.7f, .HoleID = -32});
    // These go through the setters of the current hole. Values with this many digits, like 142 /
    // 12 = 11.8333..., would show any rounding on the way.
    input.Holes.Height(5.123456f);
    input.Holes.Location(142 / 12.0f);
    return input;
}

TEST(MemberRecord, KeepsEveryValueInItsCopies) {
    clsInput input = fullRecord();
    input.Loading.AppLiveLoad(115, Snow, 12, 40);
    input.Locked = true;
    input.CurrentHoleRow = 1;
    const clsInput copy = input.Clone(savedCopy);
    EXPECT_EQ(static_cast<const MemberValues&>(copy), input);
    EXPECT_EQ(copy.SpanID(), 17);
    // The application load was set on the input after it was filled, so a fresh record gives the
    // rows that the copy should have.
    EXPECT_EQ(copy.Loading.rows(), fullRecord().Loading.rows());  // without the application load
    EXPECT_EQ(copy.Holes.rows(), input.Holes.rows());
    // The saved copy is number 2, and the record, its loads and its holes must all carry it: 2 + 2
    // + 2.
    EXPECT_EQ(copy.CopyID() + copy.Loading.CopyID() + copy.Holes.CopyID(), 6);
    EXPECT_FALSE(copy.Locked || copy.CurrentHoleRow);
    EXPECT_FALSE(input.HasChanged(copy));
}

TEST(MemberRecord, ComesBackFromTheRowExchange) {
    const clsInput input = fullRecord();
    clsInput back(1), fromFile(1);
    back.Loading.SetRows(input.Loading.GetRows(allLoads));
    back.Holes.SetRows(input.Holes.GetRows());
    EXPECT_EQ(back.Loading.rows(), input.Loading.rows());
    EXPECT_EQ(back.Holes.rows(), input.Holes.rows());

    MemberFile file;
    file.loads = input.Loading.GetRows(allLoads);
    file.holes = input.Holes.GetRows();
    // This reverses the columns, not the rows, so reading by a fixed place would put values into
    // the wrong fields.
    std::ranges::reverse(file.loads);
    std::ranges::reverse(file.holes);
    // The inner call comes first and makes the table adopt the column order of the file; SetRows
    // then reads the grid in that order.
    fromFile.Loading.SetRows(fromFile.Loading.GetRows(allLoads, file));
    fromFile.Holes.SetRows(fromFile.Holes.GetRows(file));
    EXPECT_EQ(fromFile.Loading.rows(), input.Loading.rows());
    EXPECT_EQ(fromFile.Holes.rows(), input.Holes.rows());
    EXPECT_EQ(fromFile.Loading.GetRows(allLoads), file.loads);  // the columns of the file
}

// The project file keeps no end values of a point load.
TEST(MemberRecord, ReadsWhatTheProjectFileLeavesEmpty) {
    clsLoading source;
    // "P" has to come first, because cell 0 of each column, which is emptied below, belongs to the
    // first load.
    for (const char* type : {"P", "U", "T"}) source.Append(fullLoad(type, 0));
    platform::Grid rows = source.GetRows(allLoads);
    for (platform::Values& column : rows) {
        const std::string name = platform::textOf(column.back());
        if (name == "EndLiveLoad" || name == "EndDeadLoad" || name == "EndLoc") column[0] = platform::Null{};
    }
    clsLoading loading;
    loading.SetRows(rows);
    ASSERT_EQ(loading.Count(), 3);
    // An empty cell is read as 0 and raises no error, and the loads after it are read as usual.
    EXPECT_EQ(loading.row(1).EndingLL, 0);
    EXPECT_EQ(loading.row(2).Notes, "007");
}

void clearHoleComment(clsInput& input) {
    HoleRow hole = input.Holes.row(1);
    hole.Notes.clear();
    // The id is found, so EditHole answers True and Append stores the row in its old place. With
    // False it would add a second hole.
    input.Holes.Append(hole, input.Holes.EditHole(hole.HoleID, 1));
}

TEST(MemberRecord, KnowsWhatAnEditIs) {
    struct Case {
        const char* name;
        std::function<void(clsInput&)> edit;
        bool changed;
    };
    // Spans may differ by up to 0.0001 ft: 0.00005 passes and 0.001 does not. Overhangs have no
    // such tolerance, so even 0.00001 counts. Going from a named hanger to "None Selected" is a
    // change, since only two names without a hanger are taken as equal.
    const Case cases[] = {
        {"a comment of a load", [](auto& input) { input.Loading.Notes("7"); }, true},
        {"a cleared comment", clearHoleComment, true},
        {"an application load", [](auto& input) { input.Loading.AppLiveLoad(1, Floor, 12, 40); }, false},
        {"one load less", [](auto& input) { input.Loading.Remove(23); }, true},
        {"a span by a hair", [](auto& input) { input.Span[2] += 0.00005f; }, false},
        {"a span", [](auto& input) { input.Span[5] += 0.001f; }, true},
        {"an overhang by a hair", [](auto& input) { input.OHLeft += 0.00001f; }, true},
        {"the stored duration", [](auto& input) { input.AppLoadDur = 125; }, false},
        {"another hanger", [](auto& input) { input.HangerName[1] = "None Selected"; }, true},
        {"the member's id", [](auto& input) { input.SpanID(18); }, true},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        clsInput input = fullRecord();
        const clsInput saved = input.Clone(savedCopy);
        c.edit(input);
        EXPECT_EQ(input.HasChanged(saved), c.changed);
    }
    // The declarators are initialised from left to right, so the input is complete when it is
    // cloned.
    clsInput input = fullRecord(), saved = input.Clone(savedCopy);
    saved.HangerName[0] = "None Found";
    EXPECT_TRUE(input.HasChanged(saved));  // its first hanger
    // Now neither side names a hanger, and the different wording no longer matters.
    input.HangerName[0] = "None Selected";
    EXPECT_FALSE(input.HasChanged(saved));
}

TEST(MemberRecord, HasSnowOrRoofLoads) {
    // An application load of snow or roof decides what is offered for both: with snow there, a
    // wanted roof load becomes snow. Beside a floor load both stay. A roof load next to an
    // application load of snow is mixed, even as the only other load. Under limit states both are
    // offered as snow and nothing is mixed.
    const struct {
        bool limitStates;
        std::int16_t application;
        std::vector<std::int16_t> loads, offered;  // in the place of snow and roof
        bool mixed;
    } cases[] = {
        {false, Floor, {Snow, Wind}, {Snow, Roof}, false}, {false, Floor, {Snow, Roof}, {Snow, Roof}, true},
        {false, Snow, {Snow}, {Snow, Snow}, false},        {false, Snow, {Roof}, {Snow, Snow}, true},
        {false, Roof, {Floor, Snow}, {Roof, Roof}, true},  {true, Roof, {Snow, Roof}, {Snow, Snow}, false},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(testing::Message() << c.application << " " << c.loads[0]);
        clsInput input(1, c.limitStates);
        input.AppLoadDurIndex = c.application;
        // With 0 here the application load would not count as carried, and the case of snow with a
        // single roof load would no longer be mixed.
        input.AppLiveLoad = 40;
        // Append takes the durations as the case gives them, without asking durationOnOffer, which
        // is how a mixed member can come about.
        for (const std::int16_t type : c.loads)
            input.Loading.Append({.StartingLL = 10, .LoadDurationIndex = type});
        EXPECT_EQ(input.MixedLoadDurations(), c.mixed);
        EXPECT_EQ((std::vector{input.durationOnOffer(Snow), input.durationOnOffer(Roof)}), c.offered);
        EXPECT_EQ(input.durationOnOffer(Wind), Wind);
    }
}

// Each index lies just outside its range: spans go from 1 to 5, supports from 1 to 6 and ends from
// 0 to 1. The error comes from the index itself, before anything is assigned.
TEST(MemberRecord, HasFixedNumbersOfSpansSupportsAndEnds) {
    clsInput input;
    EXPECT_EQ(platform::errorOf([&] { input.Span[6] = 1; }), platform::errIndex);
    EXPECT_EQ(platform::errorOf([&] { input.SType[0] = 1; }), platform::errIndex);
    EXPECT_EQ(platform::errorOf([&] { input.HangerName[2] = "H"; }), platform::errIndex);
}

}  // namespace
}  // namespace selvara
