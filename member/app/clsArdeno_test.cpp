/*
 * Drives one document object through the steps of a user: select a folder with ProjectID or a
 * member with MarkID, edit what input() returns, save, then compare the file's rows with what was
 * entered. change() alters the file behind the document's back and a second Program does so
 * through a document of its own, so many tests depend on whether that happens before or after a
 * selection, a look() or a save. Members and folders that are not saved yet have negative ids, and
 * the file gives them positive ones. In the expected texts of rows(), a comma parts the columns
 * and each row ends with a blank.
 */
#include "DocumentTest.h"
#include "platform/Texts.h"
#include "platform/testing/ErrorOf.h"

namespace selvara {
namespace {

using platform::errorOf;
using platform::errorTextOf;

// TEST_F derives a class from this fixture for each test and makes a new object of it, so no
// document or edit passes from one test to the next.
class Document : public DocumentTest {
protected:
    // Opens the file as a window does that is opened later.
    void reopen() { document.DataSource(path); }

    // Another program saves the file under this building code; 0 leaves the code as it is.
    void saveElsewhere(std::int32_t buildingCode) const {
        // This program lives only until the end of the call. Its document shares nothing with the
        // one under test except the file.
        Program other;
        other.document.DataSource(path);
        other.document.ProjectID(1);
        if (buildingCode != 0) other.document.BuildingCode(buildingCode);
        other.document.save();
    }
};

TEST_F(Document, KeepsANewMemberAsItWasEntered) {
    document.ProjectID(document.AddProject("Upper floor"));
    const std::int32_t newID = addMember("J1");
    MemberValues geometry;
    geometry.Span[1] = 12.5;
    geometry.Span[2] = 10;
    geometry.SType[3] = 4;
    document.UpdateGeometry(geometry);
    document.UpdateLoads({{1, 40, 10, 0, 12.5, "psf", Floor, 0, 0, newID, "Floor"}}, "U");
    document.UpdateLoads({{1, 500, 100, 6.25, "lb", Snow, 0, 0, newID, "Post"}}, "P");
    document.UpdateHoles({{1, "Round", 4, 0, 3, 0, newID, "Drain"}});
    EXPECT_TRUE(document.HasChanged());
    document.save();
    EXPECT_FALSE(document.HasChanged());
    // The id that addMember() returned goes on finding the member after the save, although the
    // file knows it as 2 now.
    EXPECT_EQ(document.FindMember(newID)->MarkID(), document.MarkID());
    EXPECT_EQ(rows("SELECT TypeCode, Units, StLiveLoad, SpanID FROM Loads"), "U,psf,40,2 P,lb,500,2 ");
    // The hole was entered with height 4 and width 0. A round one is stored with its height as its
    // width, hence 4,4.
    EXPECT_EQ(rows("SELECT Shape, Height, Width, SpanID FROM HoleInfo"), "Round,4,4,2 ");

    // The copy has to be taken before the file is reopened, since it is what the newly read member
    // is compared with.
    const clsInput saved = input().Clone(savedCopy);
    reopen();
    document.MarkID(2);
    EXPECT_EQ(document.Project().ProjectName(), "Upper floor");
    EXPECT_FALSE(input().HasChanged(saved));
    EXPECT_FALSE(document.HasChanged());
}

TEST_F(Document, DerivesWhatFollowsFromUseAndProduct) {
    struct Case {
        const char* columns;  // of Application
        std::string derived;  // load type, duration, partition load, glued
    };
    // PartitionLoad is set to 15 for each case, so a 0 in the third place shows that it was
    // dropped, as for 'floor joist' but not for 'Glued Floor Joist'. The last case keeps the
    // duration of 125 that the file gives. It has to stay last, because its LoadDurIndex and
    // LoadDur remain in the file for whatever would follow.
    const Case cases[] = {
        {"AppClassID = 27, MemUse = 'Snow Roof Joist'", "2 115 0 0"},
        {"AppClassID = 19, MemUse = 'Glued Floor Joist'", "1 100 15 1"},
        {"AppClassID = 19, MemUse = 'floor joist'", "1 100 0 0"},
        {"AppClassID = 999, MemUse = 'Roof', LoadDurIndex = 3, LoadDur = 125", "3 125 15 0"},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.columns);
        change("UPDATE Application SET PartitionLoad = 15, " + std::string(c.columns));
        reopen();
        document.MarkID(1);
        // The cast makes the text "15", where std::to_string of a floating-point number would give
        // "15.000000".
        EXPECT_EQ(std::to_string(input().AppLoadDurIndex) + " " + std::to_string(input().AppLoadDur) + " " +
                      std::to_string(static_cast<int>(input().AppPartitionLoad)) + " " +
                      std::to_string(input().Glued),
                  c.derived);
        EXPECT_EQ(input().UnBracedBottom, 0);  // of an I-joist, though the file says -1
        // Values that are derived on reading differ from the file, but they don't count as an edit
        // of the user.
        EXPECT_FALSE(document.HasChanged());
    }
}

TEST_F(Document, KeepsEditsOfEverySelection) {
    document.ProjectID(1);
    const std::int32_t second = addMember("Second");
    input().Span[1] = 11;
    // The address is kept to show that returning to a member gives the same object, with its
    // unsaved span of 11, and not one that was read again.
    clsInputData* const edited = &document.InputData();
    document.MarkID(1);
    input().Span[1] = 12;
    document.MarkID(second);
    EXPECT_EQ(&document.InputData(), edited);
    EXPECT_EQ(input().Span[1], 11);
    // With folder 0 nothing is selected, and the save still has to write the edits of both
    // members.
    document.ProjectID(0);
    EXPECT_EQ(document.MarkID(), 0);
    document.save();
    EXPECT_EQ(rows("SELECT Span1 FROM Spans"), "12 11 ");
}

TEST_F(Document, OneJobHasOneNumber) {
    // This folder is never saved, so reopening the file drops it. That is why the rows below hold
    // "Other" just once, from the second call.
    const std::int32_t other = document.AddProject("Other");
    change("UPDATE Project SET JobNo = '100', Designer = 'Ann'");
    reopen();
    document.ProjectID(document.AddProject("Other"));
    // A new folder starts with the designer that the file has for its job.
    EXPECT_EQ(document.InputData().InputProject()->Designer, "Ann");
    addMember("Type");
    document.ProjectID(1);
    // The number is entered in folder 1 and read from the other one below: folders of a file share
    // it before anything is saved.
    document.InputData().InputProject()->JobNo = "007";
    document.ProjectID(other);
    EXPECT_EQ(document.InputData().InputProject()->JobNo, "007");
    document.save();
    EXPECT_EQ(rows("SELECT JobNo, Project, Designer FROM Project"), "007,New Folder,Ann 007,Other,Ann ");
    reopen();
    document.ProjectID(1);
    EXPECT_EQ(document.InputData().InputProject()->JobNo, "007");
    document.InputData().InputProject()->JobNo = "";
    document.save();
    // Two rows with an empty number leave nothing but the blank that ends each row.
    EXPECT_EQ(rows("SELECT JobNo FROM Project"), "  ");
}

TEST_F(Document, DeletesAFolderAndNothingElse) {
    document.ProjectID(document.AddProject("B"));
    const std::int32_t inB = addMember("In B");
    document.save();

    // Folder C is not saved when folder 1 is deleted, so the one save below has to delete one
    // folder, add another and write the edit in B.
    document.ProjectID(document.AddProject("C"));
    addMember("In C");
    document.ProjectID(1);
    document.ProjectDelete();
    // inB is still the negative id from before the first save, and it selects the member all the
    // same.
    document.MarkID(inB);
    input().Span[1] = 14;
    // The deleted folder is no longer counted, though the file has it until the save.
    EXPECT_EQ(document.ProjectCount(), 2);
    document.save();
    // The selection survives the save and now shows the number from the file.
    EXPECT_EQ(document.MarkID(), 2);
    EXPECT_EQ(rows("SELECT Project, Mark, Span1 FROM Project JOIN Spans USING (ProjID)"),
              "B,In B,14 C,In C,0 ");

    input().Span[1] = 15;  // what is selected goes on being saved
    document.save();
    EXPECT_EQ(rows("SELECT Span1 FROM Spans WHERE Mark = 'In B'"), "15 ");
}

TEST_F(Document, SelectsAnotherMemberWhenTheSelectedOneIsDeleted) {
    document.MarkID(1);
    addMember("Second");
    document.save();
    // Member() is "Second" here, as addMember() selects what it adds.
    document.Member().Deleted(true);
    EXPECT_EQ(document.MarkCount(), 1);
    EXPECT_TRUE(document.HasChanged());
    document.save();
    // The selected member went with the save, so the selection moves to the one that is left. The
    // edit that follows must reach that member and not the deleted one.
    EXPECT_EQ(document.MarkID(), 1);
    input().Span[1] = 9;
    document.save();
    EXPECT_EQ(rows("SELECT Mark, Span1 FROM Spans"), "New Type,9 ");

    document.Member().Deleted(true);
    document.save();
    EXPECT_EQ(rows("SELECT Mark FROM Spans"), "New Type ") << "a file without types cannot be opened";
    EXPECT_EQ(document.MarkID(), 1);
    EXPECT_FALSE(document.HasChanged());
}

TEST_F(Document, AFolderGoesWithTheLastOfItsTypes) {
    document.ProjectID(document.AddProject("Other"));
    for (const char* name : {"Second", "Third"}) addMember(name);
    document.save();
    document.Member().Deleted(true);
    // "Third" is deleted in the document and "Second" straight in the file. Neither side alone
    // empties the folder, so whether it goes can only be settled against the file during the save.
    change("DELETE FROM Spans WHERE Mark = 'Second'");
    document.save();
    EXPECT_EQ(rows("SELECT Project FROM Project"), "New Folder ");
}

TEST_F(Document, ARenamedFolderStaysForItsNewTypeWhenTheOldOneGoes) {
    document.MarkID(1);
    document.InputData().InputProject()->Project = "Roof";
    // Deleting the only type would take the folder along, as in the test above. The type added
    // next keeps it, and the new name "Roof" has to be saved although the type under which it was
    // entered is gone.
    document.Member().Deleted(true);
    document.AddMark("New");
    document.save();
    EXPECT_EQ(rows("SELECT Project, Mark FROM Project JOIN Spans USING (ProjID)"), "Roof,New ");
}

TEST_F(Document, AMemberThatCannotBeReadStaysAsItIs) {
    document.ProjectID(1);
    addMember("Second");
    document.save();
    document.MarkID(1);
    document.UpdateHoles({{1, "Round", 4, 0, 3, 0, 1, ""}});
    document.save();
    // Only member 1 has a hole, so the join yields its row alone, and the edit of member 2 further
    // down cannot alter the result.
    const std::string all = "SELECT * FROM Spans JOIN HoleInfo USING (SpanID)", before = rows(all);
    change("UPDATE Product SET Depth = NULL WHERE SpanID = 1");

    reopen();
    document.MarkID(2);
    // A failed selection reports its error and leaves the former member selected, so the next edit
    // goes to member 2.
    EXPECT_EQ(errorOf([&] { document.MarkID(1); }), platform::errObjectBase);
    EXPECT_EQ(document.MarkID(), 2);
    input().Span[1] = 8;
    document.save();
    EXPECT_EQ(rows(all), before);

    // The depth is given back so that the second refusal can come from the loads alone. The real
    // LoadID column is renamed to make room for one that holds 7 in both rows.
    change("UPDATE Product SET Depth = 10");
    change("INSERT INTO Loads (SpanID, TypeCode, Units) VALUES (1, 'U', 'plf'), (1, 'U', 'plf')");
    change("ALTER TABLE Loads RENAME COLUMN LoadID TO Number");
    change("ALTER TABLE Loads ADD COLUMN LoadID LONG DEFAULT 7");  // only one load can have it
    EXPECT_EQ(errorOf([&] { document.MarkID(1); }), platform::errObjectBase);
    EXPECT_EQ(document.MarkID(), 2);
}

TEST_F(Document, FindsColumnsInAnyLetterCase) {
    change("INSERT INTO Loads (SpanID, TypeCode, StLiveLoad, Units) VALUES (1, 'P', 500, 'lb')");
    change("ALTER TABLE Loads RENAME COLUMN StLiveLoad TO STLIVELOAD");
    document.MarkID(1);
    // The edit makes the save write the member. A load that was not read because of the capitals
    // in its column name would lose its 500 here.
    input().Span[1] = 8;
    document.save();
    EXPECT_EQ(rows("SELECT StLiveLoad FROM Loads"), "500 ");
}

TEST_F(Document, NewIDsAreBeyondAllThatWereSeen) {
    change("UPDATE Spans SET SpanID = 57");
    change("UPDATE Product SET SpanID = 57");
    document.MarkID(57);
    EXPECT_EQ(document.AddMark("A"), -58);
    // 12 is below the 58 just given out, so the new id is -59. The 10 for the folder is above
    // folder 1, so that one gets -11: new numbers go beyond both the argument and those in use.
    const std::int32_t newest = document.AddMark("B", 12);
    EXPECT_EQ(newest, -59);
    EXPECT_EQ(document.AddProject("C", 10), -11);
    document.save();
    // When it is saved, the member takes the number of its provisional id without the sign, -59
    // becoming 59.
    EXPECT_EQ(document.FindMember(newest)->MarkID(), 59);
    change("UPDATE Spans SET Span1 = 12 WHERE SpanID = 59");
    // look() takes notice of the changed span in the file, so the selection that follows has 12.
    document.look();
    document.MarkID(newest);  // a tree may still know it by this id
    EXPECT_EQ(document.MarkID(), 59);
    EXPECT_EQ(input().Span[1], 12);
    EXPECT_EQ(document.AddProject("D"), -12);  // not -3: that would be found as well
}

TEST_F(Document, ACopyIsAMemberOfItsOwn) {
    document.MarkID(1);
    document.UpdateLoads({{1, 400, 0, 2, "lb", Floor, 0, 0, 1, ""}}, "P");
    // CopyMark() returns the id of the copy, which is then selected. The copy brings the load of
    // 400 along.
    document.MarkID(document.CopyMark("New Type"));
    EXPECT_TRUE(document.HasChanged());
    // The load is replaced under the id it has in the copy. If both members shared their loads,
    // the original would show 300 as well.
    document.UpdateLoads({{1, 300, 0, 2, "lb", Floor, 0, input().Loading.LoadID(), document.MarkID(), ""}},
                         "P");
    document.save();
    EXPECT_EQ(rows("SELECT SpanID, StLiveLoad FROM Loads"), "1,400 2,300 ");
}

TEST_F(Document, WhatCannotBeSavedIsNamedAndStaysChanged) {
    // SQLite limits a temporary trigger to the connection that creates it, so the save has to use
    // the same one as change(). ABORT undoes just the failing insert. What else the member has
    // written is for the save to take back.
    change("CREATE TEMP TRIGGER Full BEFORE INSERT ON HoleInfo BEGIN SELECT RAISE(ABORT, 'no room'); END");
    document.MarkID(1);
    input().Span[1] = 13;
    document.UpdateHoles({{1, "Round", 4, 0, 3, 0, 1, ""}});
    const std::int32_t other = addMember("Other");
    const std::string error = errorTextOf([&] { document.save(); });
    EXPECT_NE(error.find("\"New Type\": "), std::string::npos) << error;
    EXPECT_NE(error.find("no room"), std::string::npos) << error;
    EXPECT_EQ(error.find("Other"), std::string::npos) << error;
    EXPECT_EQ(document.FindMember(other)->MarkID(), 2);
    // The span of 13 is missing although only the hole was refused: a member is saved as a whole
    // or not at all. "Other" is written nevertheless, because one failure does not stop the
    // remaining members.
    EXPECT_EQ(rows("SELECT Mark, Span1 FROM Spans"), "New Type,20 Other,0 ");
    EXPECT_TRUE(document.HasChanged());

    change("DROP TRIGGER Full");
    // Nothing is entered again. The edits were kept after the failure, so a second save is enough.
    document.save();
    EXPECT_EQ(rows("SELECT Mark, Span1 FROM Spans"), "New Type,13 Other,0 ");
    EXPECT_FALSE(document.HasChanged());
}

TEST_F(Document, ATypeThatWasShownUnderAnotherBuildingCodeReturnsWithIt) {
    document.MarkID(1);
    const std::int32_t second = document.CopyMark("Second");
    document.BuildingCode(NBC2015);
    EXPECT_EQ(input().AppClassID, 119);
    // Member 1 is left while it has the Canadian class 119, and the code changes back while
    // another member is selected. Selecting it again must bring class 19.
    document.MarkID(second);
    document.BuildingCode(IBC2021);
    document.MarkID(1);
    EXPECT_EQ(input().AppClassID, 19);
}

TEST_F(Document, KnowsWhatTypesCarryThatNobodyHasOpened) {
    // No member is selected in this test, so the answer has to come from the file. A load counts
    // when either of its ends is not 0, and a negative value will do.
    for (const char* row : {"INSERT INTO Loads (LoadDurIndex, StLiveLoad, EndLiveLoad) VALUES (4, -35, 0)",
                            "INSERT INTO Loads (LoadDurIndex, StLiveLoad, EndLiveLoad) VALUES (4, 0, -35)",
                            "UPDATE Application SET LoadDurIndex = 4"}) {
        EXPECT_FALSE(document.carries(Wind));
        change(row);
        EXPECT_TRUE(document.carries(Wind)) << row;
        // This takes back the inserted loads but not the update of Application, which therefore
        // has to be the last case.
        change("DELETE FROM Loads");
    }
}

// A classroom carries 40 psf and partitions of 15 psf in the United States, and 50 and 21 psf in Canada.
TEST_F(Document, AnotherBuildingCodeMovesWhatIsHeldLikeTheFile) {
    change("UPDATE Application SET AppClassID = 35, LiveLoad = 40, PartitionLoad = 15");
    document.MarkID(1);
    const std::int32_t second = document.CopyMark("Second");
    document.DesignMethod(NBC2015);
    document.BuildingCode(NBC2015);
    document.ProjectID(document.AddProject("Other"));
    document.MarkID(second);
    EXPECT_EQ(properties.DesignsMethod(), NBC2015);  // though it is not saved yet
    // The value is entered after the change of code, so it stays 30, while member 1 gets the 21 of
    // the new class.
    input().AppPartitionLoad = 30;
    document.save();
    EXPECT_EQ(rows("SELECT AppClassID, LiveLoad, PartitionLoad FROM Application"), "135,50,21 135,50,30 ");
    // The file holds the code with a negative sign here. DISTINCT leaves a single row because no
    // folder has another code.
    EXPECT_EQ(rows("SELECT DISTINCT -BuildingCode FROM Project"), std::to_string(NBC2015) + " ");
    document.MarkID(1);
    EXPECT_EQ(input().AppLiveLoad, 50);
    EXPECT_FALSE(document.HasChanged());
    input().Span[1] = 12;
    document.save();
    // A member that already moved to class 135 and 50 psf is not converted again by a later save.
    EXPECT_EQ(rows("SELECT AppClassID, LiveLoad FROM Application LIMIT 1"), "135,50 ");
}

TEST_F(Document, AMemberSavedUnderTheFormerBuildingCodeGetsTheLoadsOfTheNewOne) {
    change("UPDATE Application SET AppClassID = 35, LiveLoad = 40");
    Program other;
    other.document.DataSource(path);
    // Both documents must have read the member before the code changes, so that the other one
    // makes its copy under the former code.
    for (clsArdeno* each : {&document, &other.document}) each->MarkID(1);
    other.document.CopyMark("Late");
    document.BuildingCode(NBC2015);
    document.save();
    other.document.save();

    document.MarkID(2);
    EXPECT_EQ(input().AppClassID, 135);
    EXPECT_EQ(input().AppLiveLoad, 50);
}

TEST_F(Document, LeavesWhatOthersSavedMeanwhile) {
    document.ProjectID(document.AddProject("Other"));
    addMember("Other");
    document.save();
    Program other;
    other.document.DataSource(path);
    for (clsArdeno* each : {&document, &other.document}) each->MarkID(1);
    other.document.InputData().InputDetail().Span[1] = 17;
    other.document.InputData().InputProject()->JobNo = "300";
    other.document.InputData().InputProject()->Location = "Duluth";
    other.document.save();

    // The other program has saved 17 for this span, so the entry collides with it. So does the
    // location below, while the description touches nothing of the other's.
    input().Span[1] = 12;
    document.CopyMark("Equal");  // which is no reason to drop the entry
    document.InputData().InputProject()->Location = "Tampa";
    document.InputData().InputProject()->ProjectDesc = "Two storeys";
    document.AddProject("New");
    document.save();
    // An assertion that ends the test, since the next lines index into News.
    ASSERT_EQ(document.News.size(), 2);
    EXPECT_TRUE(
        document.News[0].ends_with(": Project location \"Duluth\". What you have entered takes its place."));
    EXPECT_TRUE(document.News[1].ends_with("What you have entered is a second type now, below it."));
    // JobNo was changed only by the other program, so its 300 is taken over without a message. The
    // location is shared by the folders like the number, whereas the description stays with the
    // one folder where it was entered.
    EXPECT_EQ(rows("SELECT JobNo, Location, \"Desc\" FROM Project"),
              "300,Tampa,Two storeys 300,Tampa, 300,Tampa, ");
    // A collision in a member loses neither side: the type in the file keeps 17, and the user's
    // entry becomes a second type of the same name. The selection follows the entry, hence the 12
    // below.
    EXPECT_EQ(rows("SELECT Mark, Span1 FROM Spans WHERE ProjID = 1"), "New Type,17 New Type,12 Equal,12 ");
    EXPECT_EQ(input().Span[1], 12);
    EXPECT_FALSE(document.HasChanged());

    ProjectHeader shown = *document.InputData().InputProject();
    shown.Designer = "Ann";
    // Only the designer differs from what the document holds. Writing the other values back
    // unchanged must not turn them into entries of the user.
    document.SaveProject(shown, true);  // a window writes back all that it shows
    document.save();
    EXPECT_EQ(rows("SELECT DISTINCT JobNo, Designer FROM Project"), "300,Ann ");
    document.MarkID(1);
    EXPECT_EQ(input().Span[1], 17);
}

// The class of a dwelling has the number 19 in the United States, and 119 in Canada.
TEST_F(Document, FollowsTheBuildingCodeOfOthersUnlessItsUserHasChosenOne) {
    // In the fourth case the other program saves NBC2015 while the user chooses IBC2018: the
    // user's choice wins, the class is 19 again and a message tells of it. In the third case both
    // chose the same code, so nothing is told.
    const struct {
        std::int32_t theirs, own, code;  // 0 changes nothing
        const char *appClass, *told;
    } cases[] = {
        {IBC2018, 0, IBC2018, "19 ", "designed by it"},
        {NBC2015, 0, NBC2015, "119 ", "changed the building code to 2015 NBC LSD (Canada)"},
        {NBC2015, NBC2015, NBC2015, "119 ", ""},
        {NBC2015, IBC2018, IBC2018, "19 ",
         ": Building code \"2015 NBC LSD (Canada)\". What you have entered takes its place."},
        {0, NBC2015, NBC2015, "119 ", ""},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.told);
        // The document lets go of the file before the template is copied over it, so that each
        // case starts from the same state.
        document.DataSource({});
        platform::copyFile(templateFile, path);
        document.DataSource(path);
        document.MarkID(1);
        saveElsewhere(c.theirs);

        if (c.own) document.BuildingCode(c.own);
        input().Span[1] = 12;
        document.save();
        // The exchange empties News, so that the check at the end of the loop sees only what the
        // second save adds.
        const std::string told = platform::join(std::exchange(document.News, {}), " ");
        EXPECT_NE(told.find(c.told), std::string::npos) << told;
        // An empty text is found in any string, so the check above proves nothing for the cases
        // without a message. This one does.
        EXPECT_EQ(told.empty(), !*c.told);
        EXPECT_FALSE(document.HasChanged());
        EXPECT_EQ(rows("SELECT AppClassID FROM Application"), c.appClass);
        // The join has no condition and gives one row, as there is one member and one folder.
        // abs() drops the sign with which the code may be stored.
        EXPECT_EQ(rows("SELECT Span1, abs(BuildingCode) FROM Spans, Project"),
                  "12," + std::to_string(c.code) + " ");
        EXPECT_EQ(document.InputData().DesignMethod(), c.code);
        EXPECT_EQ(std::to_string(input().AppClassID) + " ", c.appClass);
        input().Span[1] = 13;
        document.save();
        EXPECT_TRUE(document.News.empty());
    }
}

// Snow lasts for 100 % in Canada and 115 % in the United States, and the file keeps what it had.
TEST_F(Document, ASnowRoofStaysOneTypeWhenAnotherProgramTakesItOutOfCanada) {
    change("UPDATE Project SET BuildingCode = -" + std::to_string(NBC2015));
    change("UPDATE Application SET MemUse = 'Snow Roof Joist', AppClassID = 128, LoadDurIndex = 2");
    reopen();
    document.MarkID(1);
    saveElsewhere(IBC2021);
    input().Span[1] = 12;
    document.save();
    // If the other duration counted as a change by the other program, the user's entry would
    // become a second type and there would be two rows.
    EXPECT_EQ(rows("SELECT Span1 FROM Spans"), "12 ");
}

// Sleeping areas have 30 psf in the United States, and 40 in Canada, where another program has been with the
// file.
TEST_F(Document, AfterASaveTheWindowHasTheLoadsOfTheFile) {
    // The template has a span of 20, so the first round enters no new value and the second one
    // does. The loads must agree with the file in both.
    for (const float span : {20, 12}) {
        document.DataSource({});
        platform::copyFile(templateFile, path);
        change("UPDATE Application SET AppClassID = 20, LiveLoad = 30");
        document.DataSource(path);
        document.MarkID(1);
        saveElsewhere(NBC2015);

        document.BuildingCode(IBC2018);
        input().Span[1] = span;
        document.save();
        EXPECT_EQ(rows("SELECT Span1, AppClassID, LiveLoad FROM Spans, Application"),
                  platform::plain(span) + ",20,40 ");
        EXPECT_EQ(input().AppLiveLoad, 40);
        EXPECT_FALSE(document.HasChanged());
    }
}

TEST_F(Document, SavesWhatOthersDeletedMeanwhile) {
    // The second folder keeps a type in the file when folder 1 is deleted.
    document.ProjectID(document.AddProject("Other"));
    addMember("Other");
    document.save();
    document.MarkID(1);
    input().Span[1] = 12;
    Program other;
    other.document.DataSource(path);
    other.document.ProjectID(1);
    other.document.ProjectDelete();
    other.document.save();
    EXPECT_EQ(rows("SELECT Mark FROM Spans"), "Other ");

    // The new member is added to a folder that the file no longer has. The save has to restore
    // that folder once, for this member and for the edited one.
    addMember("New");
    document.save();
    EXPECT_EQ(rows("SELECT Project, Mark, Span1 FROM Project JOIN Spans USING (ProjID) ORDER BY SpanID"),
              "New Folder,New Type,12 Other,Other,0 New Folder,New,0 ");
}

TEST_F(Document, DeletesOnlyWhatItsUserHasSeen) {
    document.ProjectID(document.AddProject("Other"));
    for (const char* name : {"Seen", "Changed", "Last"}) addMember(name);
    document.save();
    document.MarkID(3);
    document.Member().Deleted(true);
    // The span changes after the deletion, so the user never saw the 17. The save refuses and
    // names the member.
    change("UPDATE Spans SET Span1 = 17 WHERE SpanID = 3");
    EXPECT_NE(errorTextOf([&] { document.save(); }).find("\"Changed\": "), std::string::npos);

    // Opening the file again drops the refused deletion, so that the next part starts from the
    // file.
    document.DataSource(path);
    document.MarkID(3);
    document.Member().Deleted(true);
    change("UPDATE Spans SET Span1 = 18 WHERE SpanID = 3");
    // look() comes after the member was deleted. Seeing the new span then does not renew a
    // deletion that was based on the old one, and the folder is refused with it.
    document.look();
    document.ProjectDelete();
    EXPECT_NE(errorTextOf([&] { document.save(); }).find("\"Other\": "), std::string::npos);

    document.DataSource(path);
    document.MarkID(3);
    // This time the member has an unsaved edit that collides with the file. Outside a deleted
    // folder that would make a second type and a message.
    input().Span[1] = 12;
    change("UPDATE Spans SET Span1 = 19 WHERE SpanID = 3");
    document.look();
    document.ProjectDelete();
    EXPECT_NE(errorTextOf([&] { document.save(); }).find("\"Other\": "), std::string::npos);
    EXPECT_TRUE(document.News.empty()) << "there is no copy in a folder that was deleted";

    const char* const changes[] = {
        "UPDATE Product SET Depth = 16 WHERE SpanID = 2",  // nobody has opened it here
        "INSERT INTO Loads (SpanID, TypeCode, Units) VALUES (4, 'P', 'lb')",
    };
    document.DataSource(path);
    for (const char* sql : changes) {
        SCOPED_TRACE(sql);
        document.ProjectID(2);
        document.ProjectDelete();
        document.look();
        change(sql);
        // What counts is the state of the file when the folder was deleted. A look() after the
        // change does not make the deletion valid.
        document.look();
        EXPECT_NE(errorTextOf([&] { document.save(); }).find("\"Other\": "), std::string::npos);
        // A refused deletion is given up and does not wait for the next save. The folder is there
        // again, so the second round can delete it without opening the file anew.
        EXPECT_FALSE(document.HasChanged());
        EXPECT_EQ(rows("SELECT count(*) FROM Spans"), "4 ");
    }
    document.ProjectID(2);
    // The change of code alters the members of the folder too, but it is the user's own and no
    // reason to refuse the deletion.
    document.BuildingCode(NBC2015);  // changes all of them, but here
    document.ProjectDelete();
    document.save();
    EXPECT_EQ(rows("SELECT Mark FROM Spans"), "New Type ");
}

}  // namespace
}  // namespace selvara
