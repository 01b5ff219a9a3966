/*
 * Runs clsProject against a small job database whose fixture starts with one project and one
 * member. Each test arranges rows through add() or plain SQL, acts through a cursor from
 * project(), and compares grids, error numbers or stored columns flattened to text by rows(). A
 * negative number opens a cursor on a project that is not stored yet. The building code in
 * properties and the pointer in selected are shared with the fixture, so what a test puts there
 * changes later answers.
 */
#include "clsProject.h"

#include "ProjectFileTest.h"
#include "platform/testing/ErrorOf.h"

namespace selvara {
namespace {

using platform::errorOf;
using platform::Grid;
using platform::Null;
using platform::Value;

class Project : public ProjectFileTest {
protected:
    // The header of project 1 serves as the template, so a new project starts with the fields of
    // the job. NewProjectID() comes first because it turns -2 into a stored number, which both the
    // save and the member's owner then use.
    std::int32_t add(const char* name, const char* firstMember = nullptr) {
        clsProject added = project(-2);
        ProjectHeader header = project(1).header();
        header.Project = name;
        added.NewProjectID();
        added.SaveProject(header, true);
        if (firstMember) member(-3, added.ProjectID()).AddMark(firstMember);
        return added.ProjectID();
    }
};

TEST_F(Project, ListsProjectsWithTheirMembers) {
    add("Attic", "b");
    add("Empty");
    member(-3, 2).AddMark("A2");
    // Takes the product away from member 3, which is A2. It must still be listed, so the listing
    // cannot depend on a product record.
    db().run({"DELETE FROM Product WHERE SpanID = 3"});
    db().run({"UPDATE Project SET JobNo = 'x' WHERE ProjID = 1"});
    clsProject attic = project(2);
    // Grids are compared column by column: the numbers, then the job numbers, then the names.
    // Project 3 has no members and is absent here, although ProjectCount() below still counts it.
    EXPECT_EQ(attic.PickList(projectRecord), (Grid{{2, 1}, {"", "x"}, {"Attic", "New Folder"}}));
    EXPECT_EQ(attic.PickList(spansRecord),
              (Grid{{3, 2}, {"A2", "b"}, {Null{}, Null{}}, {3, 2}, {Null{}, Null{}}}));
    // The second argument lists the members of another project than the cursor's own, here project
    // 1. Index 1 is the column of marks.
    EXPECT_EQ(attic.PickList(spansRecord, 1)[1], (platform::Values{"New Type"}));
    EXPECT_TRUE(attic.PickList(spansRecord, 3).empty());
    EXPECT_EQ(attic.MarkCount(), 2);
    EXPECT_EQ(project(-9).MarkCount(), 0);
    EXPECT_EQ(attic.ProjectCount(), 3);
}

TEST_F(Project, SharesTheFieldsOfTheJob) {
    add("Second");
    add("Third");
    clsProject second = project(2);
    ProjectHeader header = second.header();
    // These are 53 characters for a column of 50, so 47 of the x's remain after the three digits.
    header.JobNo = "007" + std::string(50, 'x');
    header.Project = "Second floor";
    header.Designer = "smith";
    header.ProjectDesc = "For the second only";
    second.SaveProject(header, true);
    header.Designer = "Smith";
    header.Location = "Duluth";
    // An empty job number must not erase the stored one: the rows below still hold the long
    // number, while the designer and the location reach all three projects. Name and description
    // stay with their own project.
    header.JobNo = "";
    second.UpdateProjectJobNo(header);
    const std::string job = "007" + std::string(47, 'x') + ",";
    EXPECT_EQ(rows("SELECT JobNo, Project, Designer, Location, \"Desc\" FROM Project"),
              job + "New Folder,Smith,Duluth, " + job + "Second floor,Smith,Duluth,For the second only " +
                  job + "Third,Smith,Duluth, ");

    // Once the marks of project 2 are deleted, the cursor has no record to save to, and the save
    // must fail instead of adding one.
    clsMember::DeleteAllMarks(file, 2);
    EXPECT_EQ(errorOf([&] { second.SaveProject(header, true); }), platform::errNoCurrentRow);
}

// Class 23 is an office floor in the United States, 123 its Canadian counterpart with a heavier partition
// load.
TEST_F(Project, AnotherBuildingCodeMovesTheMembersToItsClasses) {
    add("Second", "Moved before");
    add("Third", "Without a counterpart");
    // All three members get class 23 first. The next two updates leave member 1 alone in the
    // region to be left: member 2 is already in 123, and 999 has no counterpart.
    db().run({"UPDATE Application SET AppClassID = 23, LiveLoad = 60, PartitionLoad = 15, TotalLoad = 75"});
    db().run({"UPDATE Application SET AppClassID = 123 WHERE AppID = 2"});
    db().run({"UPDATE Application SET AppClassID = 999 WHERE AppID = 3"});
    db().run({"UPDATE Product SET ImpDesignOK = -1"});

    clsProject third = project(3);
    ProjectHeader header = third.header();
    // A save under the same building code must leave the design results valid.
    third.SaveProject(header, true);
    EXPECT_EQ(rows("SELECT DISTINCT ImpDesignOK FROM Product"), "True ");

    header.BuildingCode = NBC2015;
    header.BuildingCodeEdition = "Canadian Limit States Design 2015";
    third.SaveProject(header, true);
    // Member 1 moves: its partition load of 15 gives way to 21 and its total of 75 is reset to 0.
    // The other two keep 15 and 75. The save through project 3 reaches the members of all
    // projects.
    EXPECT_EQ(rows("SELECT AppClassID, LiveLoad, DeadLoad, PartitionLoad, TotalLoad FROM Application"),
              "123,60,15,21,0 123,60,0,15,75 999,60,0,15,75 ");
    EXPECT_EQ(rows("SELECT BuildingCode FROM Project"), "-131075 -131075 -131075 ");
    EXPECT_EQ(rows("SELECT DISTINCT ImpDesignOK FROM Product"), "False ");
}

TEST_F(Project, ReadsACanadianCodeWithoutItsSign) {
    db().run({"UPDATE Project SET BuildingCode = -131075"});
    db().run({"UPDATE Product SET ImpDesignOK = -1"});
    clsProject first = project(1);
    // Brings the code of the project into properties, which the assertions on the design method
    // read.
    first.takeDesignMethod();
    EXPECT_TRUE(properties.LimitStatesMethod());
    EXPECT_EQ(first.header().BuildingCode, NBC2015);

    properties.DesignsMethod(IBC2021);  // chosen and not saved
    add("Second");
    EXPECT_EQ(properties.DesignsMethod(), IBC2021);
    // The new project takes its code from the header of project 1, not from the unsaved choice in
    // properties. Adding it must neither overwrite that choice nor invalidate existing designs.
    EXPECT_EQ(rows("SELECT BuildingCode FROM Project"), "-131075 -131075 ");
    EXPECT_EQ(rows("SELECT ImpDesignOK FROM Product"), "True ");
}

TEST_F(Project, GetsItsNumberWhenItIsStored) {
    clsProject added = project(-2);
    EXPECT_EQ(added.NewProjectID(), 2);
    EXPECT_EQ(added.LastProjectID(), -2);

    clsProject failed = project(-3);
    // Fails after the number was given, so together() has to take back both the stored record and
    // the number in the cursor.
    const auto addAndFail = [](clsProject& cursor) {
        cursor.NewProjectID();
        throw platform::Error(platform::errDisk, "The disk is full.");
    };
    EXPECT_EQ(errorOf([&] { failed.together(addAndFail); }), platform::errDisk);
    EXPECT_EQ(failed.ProjectID(), -3);
    EXPECT_EQ(added.ProjectCount(), 2);
}

TEST_F(Project, AnswersForTheCurrentMember) {
    clsProject first = project(1);
    EXPECT_EQ(first.ColumnSize("jobno", projectRecord), 50);
    EXPECT_EQ(first.ColumnSize("Desc", uniformLoads), 0);
    const clsMember current = member(1);
    // The member's own tables are answered through this pointer: the size of Desc is 0 before it
    // is set and 255 after. The member must outlive its use here.
    selected = &current;
    EXPECT_EQ(first.ColumnSize("DESC", uniformLoads), 255);
    EXPECT_EQ(first.Columns("Mark", spansRecord), Value("New Type"));
    EXPECT_EQ(project(-2).Columns("JobNo", projectRecord), Value());

    EXPECT_TRUE(first.EditItem());
    // A second edit is refused while the first holds its locks on Project and Product.
    // CancelEdit() releases them, so the next attempt succeeds.
    EXPECT_FALSE(first.EditItem());
    EXPECT_EQ(
        rows("SELECT TABLE_NAME, TABLE_ID FROM SYSTEM_LOCKS WHERE TABLE_NAME IN ('Project', 'Product')"),
        "Project,1 Product,1 ");
    first.CancelEdit();
    EXPECT_TRUE(first.EditItem());
    first.CancelEdit();
}

}  // namespace
}  // namespace selvara
