/*
 * Checks the cursor on a member against a project file on disk: what its methods store, which rows
 * they leave alone and what a failure leaves behind. The fixture supplies the open file, whose
 * member 1 is already stored, and cursors on it; an id below 0 gives a member that has no rows
 * yet. Expected contents are written as the text of a query, with commas between the columns and a
 * space after each row. The helper save runs a full save in one transaction, so that a test can
 * let a late step fail and look for traces of the earlier ones.
 */
#include "clsMember.h"

#include "MemberUse.h"
#include "ProjectFileTest.h"
#include "platform/testing/ErrorOf.h"

namespace selvara {
namespace {

using platform::errorOf;
using platform::Value;

class Member : public ProjectFileTest {
protected:
    // Dumps the six tables as one text, so that comparing two dumps shows a change in any of their
    // rows. The order by rowid keeps equal contents equal as text.
    std::string everything() {
        std::string all;
        for (const char* table : {"Project", "Application", "Spans", "Product", "Loads", "HoleInfo"})
            all += std::string(table) + ": " +
                   rows("SELECT * FROM " + std::string(table) + " ORDER BY rowid") + "\n";
        return all;
    }
};

// UpdateLoads takes the grid that clsLoading::GetRows makes and not single rows, so the test data
// goes through a clsLoading first.
platform::Grid loadsOf(const std::vector<LoadRow>& rows) {
    clsLoading loads;
    for (const LoadRow& row : rows) loads.Append(row);
    return loads.GetRows(allLoads);
}

platform::Grid holesOf(const std::vector<HoleRow>& rows) {
    clsHoles holes;
    for (const HoleRow& row : rows) holes.Append(row);
    return holes.GetRows();
}

// What a controller does when it saves a member.
void save(clsMember& cursor, const MemberValues& values, const platform::Grid& loads,
          const platform::Grid& holes) {
    cursor.together([&](clsMember& member) {
        // Comes first, because the steps below change rows that a new member lacks and would fail
        // with Error 3021. They work on the copy that together hands in, so the id from AddMark
        // reaches the caller's cursor only when all steps have succeeded.
        if (member.MarkID() < 1) member.AddMark(values.Mark);
        member.SaveAppClass(values);
        member.updateProduct(values);
        member.EditMarkName(values.Mark);
        member.UpdateGeometry(values);
        member.UpdateLoads(loads);
        // The last step: the test of failed saves blocks this one, when everything else has
        // already been written.
        member.UpdateHoles(holes);
    });
}

TEST_F(Member, EveryColumnIsReadAndWrittenBack) {
    // Keys differ between two members by nature and are neither overwritten nor compared.
    // AppClassID ends like a key but is a value of the member, so it takes part.
    const auto isKey = [](const std::string& column) {
        return column.ends_with("ID") && column != "AppClassID";
    };
    db().together([&] {
        // Gives each column a number of its own, from 11 on, so that a value read from or written
        // to the wrong column shows up. Flags can only alternate: an even number gives True, an
        // odd one False.
        int number = 10;
        for (const char* table : {"Spans", "Application", "Product"}) {
            for (const platform::Column& column : db().columns(table)) {
                const bool isFlag = column.type == platform::ColumnType::yesNo;
                if (isKey(column.name)) continue;
                ++number;
                db().run({"UPDATE " + std::string(table) + " SET " + platform::sqlName(column.name) + " = ?",
                          {isFlag ? Value(number % 2 == 0) : Value(number)}});
            }
        }
    });
    db().run({"UPDATE Product SET HangerNameRight = 'right', LLDefl = 360, LLDeflection = 0.25"});
    // The mark must stay a text on its way: as a number, 007 would come back as 7.
    db().run({"UPDATE Spans SET Mark = '007', SType6 = 6, UnbracedTop = 24"});
    const MemberValues values = member(1).values();
    EXPECT_EQ(values.Mark, "007");
    EXPECT_EQ(values.SType[6], 6);
    EXPECT_EQ(values.UnBracedTop, 24);
    EXPECT_EQ(values.HangerName[1], "right");
    EXPECT_EQ(values.LLDefl, 360);
    EXPECT_EQ(values.LLDeflection, 0.25f);

    // The new member has no values but those read from member 1, so a column that values() or one
    // of the writers forgets will differ between the two rows.
    clsMember copy = member(-2);
    save(copy, values, {}, {});
    EXPECT_EQ(copy.MarkID(), 2);
    db().run({"UPDATE Application SET TotalLoad = 0, LoadDur = 100"});  // older files only
    for (const char* table : {"Spans", "Application", "Product"}) {
        SCOPED_TRACE(table);
        platform::Grid stored = db().table(table).rest();
        const std::vector<platform::Column> columns = db().columns(table);
        for (std::size_t i = 0; i < columns.size(); ++i) {
            if (isKey(columns[i].name)) continue;
            // A grid is indexed by column and then by row: 0 is member 1, and 1 is the copy.
            EXPECT_EQ(stored[i][0], stored[i][1]) << columns[i].name;
        }
    }
}

TEST_F(Member, IsStoredWithItsLoadsAndHoles) {
    clsMember cursor = member(-3);
    MemberValues values = member(1).values();
    // The blanks around the mark are cut off when it is stored, and the quantity of 0 set below is
    // stored as 1.
    values.Mark = "  J1 Floor ";
    values.Span[1] = 12.5f;
    values.Qty = 0;
    save(cursor, values,
         loadsOf({
             {.TypeCode = "U",
              .StartingLL = 40,
              .EndingLL = 40,
              .StartingDL = 10,
              .EndingDL = 10,
              .EndLocation = 12.5,
              .LoadDurationIndex = Floor,
              .UseOC = true,
              .AddOrReplace = 1},
             {.TypeCode = "P",
              .StartingLL = 500,
              .EndingLL = 500,
              .StartingDL = 100,
              .EndingDL = 100,
              .StartLocation = 6.25,
              .EndLocation = 6.25,
              .LoadDurationIndex = Snow,
              .AddOrReplace = 1,
              .Notes = "Post"},
             {.TypeCode = "T",
              .StartingLL = 40,
              .EndingLL = 60,
              .EndingDL = 5,
              .StartLocation = 1,
              .EndLocation = 2},
         }),
         holesOf({{.Height = 4, .Width = 4, .Location = 3}}));
    EXPECT_EQ(cursor.MarkID(), 2);
    EXPECT_EQ(cursor.LastSpanID(), -3);
    EXPECT_EQ(rows("SELECT Mark, Span1, Qty, ProjID FROM Spans WHERE SpanID = 2"), "J1 Floor,12.5,1,1 ");
    const std::string loads =
        "SELECT SpanID, TypeCode, StLiveLoad, EndLiveLoad, StDeadLoad, EndDeadLoad, StartLoc, EndLoc, Units, "
        "LoadDurIndex, AddOrReplace, \"Desc\" FROM Loads";
    // Only the tapered load keeps the values of both ends. The uniform load stores 40 and 10 at
    // its start and 0 at its end, though both ends were given, and the point load also drops its
    // end location and its AddOrReplace. The units follow from the load: psf with UseOC, lb for a
    // point load, plf for the tapered one.
    EXPECT_EQ(rows(loads),
              "2,U,40,0,10,0,0,12.5,psf,1,1, 2,P,500,0,100,0,6.25,0,lb,2,0,Post 2,T,40,60,0,5,1,2,plf,0,0, ");
    EXPECT_EQ(rows("SELECT SpanID, Shape, Height, Width, Location, InputSeq FROM HoleInfo"),
              "2,Round,4,4,3, ");

    // Three loads and the row of column names make 4; the single point load and the names make 2.
    // A member without loads answers an empty grid, without even the names.
    EXPECT_EQ(cursor.GetRows(allLoads)[0].size(), 4u);  // with the names
    EXPECT_EQ(cursor.GetRows(pointLoads)[0].size(), 2u);
    EXPECT_TRUE(member(1).GetRows(allLoads).empty());

    member(1).UpdateLoads(loadsOf({{.TypeCode = "U", .StartingLL = 1, .EndingLL = 1}}));
    // An empty grid is a valid list and removes the member's rows. The load just given to member 1
    // has to survive this.
    cursor.UpdateLoads({});
    cursor.UpdateHoles({});
    EXPECT_EQ(rows("SELECT SpanID FROM Loads"), "1 ");
    EXPECT_EQ(rows("SELECT SpanID FROM HoleInfo"), "");
}

TEST_F(Member, WritesNothingWithoutRowsOfItsOwn) {
    clsMember second = member(-2);
    second.AddMark("Deleted elsewhere");
    clsMember closed = second;
    const MemberValues values = second.values();
    // A second connection deletes the rows behind the back of the cursors, as another user would.
    // The values were read before, since values() itself fails from here on.
    cJetODBC other(host);
    other.dbConnect(path);
    other.dbExecuteSQL({"DELETE FROM Spans WHERE SpanID = 2"});
    other.dbExecuteSQL({"DELETE FROM Application WHERE AppID = 2"});
    other.dbExecuteSQL({"DELETE FROM Product WHERE SpanID = 2"});
    closed.CloseMember();
    // Together with the two cursors above, these cover the ways to be without rows: deleted while
    // open, closed after the deletion, never stored, and selected after the deletion.
    clsMember fresh = member(-5), gone = member(2);

    // Taken after the deletion, so the comparison below shows only what the writers did.
    const std::string before = everything();
    const std::function<void(clsMember&)> writers[] = {
        [&](clsMember& cursor) { cursor.UpdateGeometry(values); },
        [&](clsMember& cursor) { cursor.EditMarkName("X"); },
        [&](clsMember& cursor) { cursor.SaveTributary(5); },
        [&](clsMember& cursor) { cursor.SaveAppClass(values); },
        [&](clsMember& cursor) { cursor.SaveMemberUse(roofBeam); },
        [&](clsMember& cursor) { cursor.updateProduct(values); },
        [&](clsMember& cursor) { cursor.UpdateDesignColumn("Depth", 9.5); },
        [&](clsMember& cursor) { cursor.UpdateLoads({}); },
        [&](clsMember& cursor) { cursor.UpdateHoles({}); },
        [&](clsMember& cursor) { cursor.AppendLoad({}, 1); },
        [&](clsMember& cursor) { cursor.values(); },
    };
    for (const auto& write : writers) {
        // An empty list of loads or holes must fail as well, although it has nothing to insert.
        for (clsMember* cursor : {&second, &closed, &fresh, &gone})
            EXPECT_EQ(errorOf([&] { write(*cursor); }), platform::errNoCurrentRow);
    }
    EXPECT_EQ(everything(), before);
    EXPECT_EQ(fresh.ColumnCount(holeRecords), 8);  // the grids ask for the columns of a new member
    EXPECT_EQ(fresh.ColumnName(taperedLoads, 2), "TypeCode");
    EXPECT_TRUE(fresh.GetRows(allLoads).empty());
}

TEST_F(Member, FailedSavesLeaveTheFileAndTheCursorAsTheyWere) {
    clsMember added = member(-7), stored = member(1);
    const std::string before = everything();
    const MemberValues values = stored.values();
    // Lets the insertion of holes fail. ABORT takes back only the statement that failed, so the
    // rows written before it disappear only if the transaction is rolled back. A temporary trigger
    // belongs to the connection and does not become part of the file.
    db().run({"CREATE TEMP TRIGGER Full BEFORE INSERT ON HoleInfo BEGIN SELECT RAISE(ABORT, 'full'); END"});
    for (clsMember* cursor : {&added, &stored}) {
        const std::int32_t id = cursor->MarkID();
        EXPECT_EQ(errorOf([&] { save(*cursor, values, loadsOf({LoadRow()}), holesOf({HoleRow()})); }),
                  platform::errSql);
        EXPECT_EQ(everything(), before);
        // For the new member AddMark had already given out an id within the save; the cursor must
        // still have -7.
        EXPECT_EQ(cursor->MarkID(), id);
    }
    db().run({"DROP TRIGGER Full"});
    // The same cursor can be saved again after the failure, and it still knows its first id.
    save(added, values, loadsOf({LoadRow()}), holesOf({HoleRow()}));
    EXPECT_EQ(added.LastSpanID(), -7);
    EXPECT_EQ(rows("SELECT SpanID FROM HoleInfo"), "2 ");

    clsMember orphan = member(-8, -4);  // its project is not stored yet
    EXPECT_EQ(errorOf([&] { orphan.AddMark("Orphan"); }), platform::errNoCurrentRow);
    // The rows of members 1 and 2: the failed AddMark left no row of Application behind.
    EXPECT_EQ(rows("SELECT count(*) FROM Application"), "2 ");
}

TEST_F(Member, MissingSizesAreAnError) {
    db().run({"UPDATE Product SET Depth = NULL"});
    EXPECT_EQ(errorOf([&] { member(1).values(); }), platform::errInvalidNull);
    db().run({"UPDATE Product SET Depth = 14"});
    // A missing depth is an error, but a missing mark reads as an empty text and a missing Span3
    // does no harm.
    db().run({"UPDATE Spans SET Mark = NULL, Span3 = NULL"});
    EXPECT_EQ(member(1).values().Mark, "");
}

TEST_F(Member, DeletingTakesItsOwnRowsOnly) {
    clsMember second = member(-2), third = member(-3);
    second.AddMark("Second");
    third.AddMark("Third");
    for (clsMember* cursor : {&second, &third}) {
        cursor->UpdateLoads(loadsOf({LoadRow()}));
        cursor->UpdateHoles(holesOf({HoleRow()}));
    }
    project(-2).NewProjectID();  // a folder whose members are not stored yet
    second.DeleteMark();
    const std::string left =
        "SELECT (SELECT group_concat(SpanID) FROM Spans), (SELECT group_concat(AppID) FROM Application), "
        "(SELECT group_concat(SpanID) FROM Product), (SELECT group_concat(SpanID) FROM Loads), (SELECT "
        "group_concat(SpanID) FROM HoleInfo), (SELECT group_concat(ProjID) FROM Project)";
    // Read in pairs of table and ids: members 1 and 3 in Spans, Application and Product, 3 alone
    // in Loads and HoleInfo, and projects 1 and 2.
    EXPECT_EQ(rows(left), "1,3,1,3,1,3,3,3,1,2 ");

    clsMember::DeleteAllMarks(file, 1);
    // group_concat over no rows is Null, which prints as nothing: five empty tables, and project
    // 2, which had no members to lose.
    EXPECT_EQ(rows(left), ",,,,,2 ");
    clsMember next = member(-4, 2);
    // Spans is empty by now, so a number derived from the rows that are left would start again at
    // 1.
    EXPECT_EQ(next.AddMark("Next"), 4);  // no number is given out twice
}

TEST_F(Member, ReturnsToItsRowsInACopyOfTheFile) {
    clsMember cursor = member(1);
    cursor.UpdateLoads(loadsOf({{.StartingLL = 1}, {.StartingLL = 2}, {.StartingLL = 3}}));
    // One step from the first load leads to the second, the one with the value 2. The cursor has
    // to remember this place while it is closed.
    cursor.MoveNext(uniformLoads);
    cursor.CloseMember();
    EXPECT_EQ(cursor.Columns("StLiveLoad", uniformLoads), Value());
    file.dbDisconnect();
    platform::copyFile(path, host.folders / "Copy.qzd");
    cJetODBC copy(host);
    copy.dbConnect(host.folders / "Copy.qzd");
    // The rows are found again by the member's id and their place in the list, so the file may be
    // another one by then, as long as it has the same contents.
    cursor.DataSource(&copy);
    cursor.OpenMember();
    EXPECT_EQ(cursor.Columns("StLiveLoad", uniformLoads), Value(2.0));
}

TEST_F(Member, KeepsItsUse) {
    clsMember cursor = member(1);
    for (int use = gluedFloorJoist; use <= snowRoofBeam; ++use) {
        cursor.SaveMemberUse(use);
        // A new cursor reads the use from the file, not from what the first one may remember.
        EXPECT_EQ(member(1).TypeUse(), use);
    }
    const std::string before = everything();
    // Numbers like 7 and -1 are passed over without an error, and the last use of the loop stays.
    cursor.SaveMemberUse(7);
    cursor.SaveMemberUse(-1);
    EXPECT_EQ(everything(), before);
}

TEST_F(Member, AppendsLoadsOfTheTypeThatTheirValuesMake) {
    struct Case {
        LoadRow load;
        float duration;
        const char* stored;
    };
    // Equal ends stay uniform, while 4 and 5 make a tapered load; a point load keeps its type
    // whatever its ends are. Durations below 10 are factors, so 1.15 becomes 115 and 9.5 becomes
    // 950, but 115 is stored as it is. AddOrReplace is kept for the tapered load and cleared for
    // the point load.
    const Case cases[] = {
        {{.StartingLL = 4, .EndingLL = 4}, 1.15f, "U,115,0 "},
        {{.StartingLL = 4, .EndingLL = 5, .AddOrReplace = 1}, 115, "T,115,1 "},
        {{.TypeCode = "P", .StartingLL = 4, .EndingLL = 5, .AddOrReplace = 1}, 9.5f, "P,950,0 "},
    };
    clsMember cursor = member(1);
    for (const Case& c : cases) {
        cursor.UpdateLoads({});
        cursor.AppendLoad(c.load, c.duration);
        EXPECT_EQ(rows("SELECT TypeCode, LoadDur, AddOrReplace FROM Loads"), c.stored);
    }
}

}  // namespace
}  // namespace selvara
