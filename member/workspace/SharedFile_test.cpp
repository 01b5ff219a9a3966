// Two designers have one project file open: what it holds counts, but for what somebody has entered and not
// saved.
#include "BatchRun.h"
#include "DesignCommand.h"
#include "HangerResults.h"
#include "WordsDocument.h"
#include "WorkspaceTest.h"
#include "member/editing/KindEdits.h"
#include "member/editing/LoadEdits.h"
#include "member/editing/ProjectEdits.h"

namespace selvara {
namespace {

// Plays one designer's unsaved entries against another one's saved changes, and checks what the
// first is told, shown and left with. A table of cases runs through one lambda: the first enters
// something, the second changes the file, then a single command makes the first meet that change.
// Each table case is played twice, on one common file and on a copy that replaces it. Separate
// tests cover a batch, a restored backup and a save that lands while a question is open. For that
// last one the host below runs a hook before it answers, and empties it first so that it runs
// once.
struct SlowAnswer : platform::ScriptedHost {
    int ask(platform::Text text, int style, platform::Text title) override {
        if (meanwhile) std::exchange(meanwhile, {})();
        return ScriptedHost::ask(text, style, title);
    }
    std::function<void()> meanwhile;
};

// A complete program of its own on one file. Each designer has a separate host, so the boxes shown
// to one are never counted for the other. The members are built from top to bottom, each from
// those above it, and taken down the other way round: their order must stay.
struct Designer {
    explicit Designer(const platform::Path& file) { workspace.open(file); }

    // Types into span 1 of the shown type, the same one that the table compares at the end. The
    // result matters: false means that the entry was refused, as the cases expect when a
    // colleague's change to that type has not been seen yet.
    bool span(const char* typed) {
        return workspace.edit([typed](Editing member) { enterSpan(member, 1, typed); });
    }
    // The answer has to be in place before the deletion asks for it. The boxes are cleared
    // afterwards, so a deletion made as preparation adds nothing to the count of a case. Nothing
    // is saved here: the file keeps the node until a save follows.
    void remove(NodeKey node) {
        workspace.openNode(node);
        host.answers = {platform::answerYes};
        node.kind == NodeKind::type ? deleteType(workspace) : deleteFolder(workspace);
        host.asked.clear();
    }
    void rename(NodeKey node, const char* name) {
        workspace.openNode(node);
        renameSelected(workspace, name);
    }
    // Leaves the copy shown, not the type it was made from: what is typed next goes into the copy.
    void copy(NodeKey type) {
        workspace.openNode(type);
        copyType(workspace);
    }

    SlowAnswer host;
    Services services{host};
    clsSystem system{services};
    clsProperties properties{services, system};
    Workspace workspace{services, properties};
};

using Steps = void (*)(Designer&);

void save(Designer& by) {
    EXPECT_TRUE(by.workspace.SaveProjectFile());
}
// Changes the file behind the back of the designer's workspace. Its document has no change of its
// own then, so no save follows that would write the rows again. A condition in rows starts with a
// blank, since it is joined directly to the table name; without one the table is emptied.
void damage(Designer& by, const char* table, const char* rows = "") {
    platform::Database::open(by.workspace.DataSource()).run({"DELETE FROM " + std::string(table) + rows});
}
// Drops the boxes that the choice itself brings up, so that a command can choose a code and still
// be judged by what comes after it.
void choose(Designer& by, std::int32_t buildingCode) {
    by.workspace.edit([=](Editing member) { chooseBuildingCode(member, buildingCode); });
    by.host.asked.clear();
}
// Opens the node that is selected already. This gives the workspace an occasion to look at the
// file without any change of place or content by the user.
void click(Designer& by) {
    by.workspace.openNode(by.workspace.selected());
}
void design(Designer& by) {
    designMember(by.workspace);
}

// "Floor (J1*, J2) ", with a star on the shown type.
std::string treeOf(Workspace& workspace) {
    // A comma is left out directly after the bracket, so two types give "Floor (J1*, J2) " and a
    // folder without types would give "Floor () ". The blank behind each folder belongs to the
    // result, which is why the expected trees end with one.
    std::string all;
    for (const FolderNode& folder : workspace.outline().folders) {
        all += folder.name + " (";
        for (const TypeNode& type : folder.types)
            all += (all.ends_with('(') ? "" : ", ") + type.name +
                   (type.key() == workspace.shownType() ? "*" : "");
        all += ") ";
    }
    return all;
}

// The folder Floor holds J1, which both show, and J2; the folder Roof holds R1. A joist is 20 ft long.
TEST_F(WorkspaceTest, ShowsWhatAColleagueHasSavedAndKeepsWhatWasEntered) {
    // The order of these steps fixes the keys used in all the cases: J1, J2 and R1 become types 1,
    // 2 and 3, Floor and Roof folders 1 and 2. The save at the end matters as well, because each
    // case starts from a copy of the file and not from this workspace.
    rename(folderKey(1), "Floor");
    rename(typeKey(1), "J1");
    copyOf(typeKey(1), "J2");
    newFolder("Roof");
    rename(workspace.shownType(), "R1");
    EXPECT_TRUE(workspace.SaveProjectFile());

    constexpr const char* same = "Floor (J1*, J2) Roof (R1) ";
    const struct {
        const char* what;
        // Entered may be left empty, which makes it a null pointer that is tested before the call.
        // The other two are called without a test, so a case with nothing to do there still needs
        // an empty lambda.
        Steps entered, theirs, command;
        // The text is compared with the end of the message, so that a case can leave out how it
        // begins. An empty one demands that no box at all appears.
        const char *told, *tree;
        // The span of the type that is shown at the end, which need not be J1: cases that end on
        // R1 expect 15.
        float span = 20;
    } cases[] = {
        {"nothing is new", [](Designer& me) { me.span("17"); }, [](Designer&) {}, click, "", same, 17},
        {"the shown type was changed",
         {},
         [](Designer& they) { they.span("13"); },
         design,
         "Another program has changed the type \"J1\".",
         same,
         13},
        {"one that was seen before", [](Designer& me) { me.workspace.openNode(typeKey(2)); },
         [](Designer& they) { they.span("13"); }, [](Designer& me) { me.workspace.openNode(typeKey(1)); },
         "Another program has changed the type \"J1\".", same, 13},
        {"nobody types over what he has not seen",
         {},
         [](Designer& they) { they.span("13"); },
         [](Designer& me) { EXPECT_FALSE(me.span("17")); },
         "Another program has changed the type \"J1\".\n\n"
         "What you have just entered was not taken. Enter it again if it still fits.",
         same,
         13},
        {"an entry waits", [](Designer& me) { me.span("17"); }, [](Designer& they) { they.span("13"); },
         click, "", same, 17},
        {"until a save makes it a second type",
         [](Designer& me) {
             // The tick is set while there is still one J1. After the save both the colleague's J1
             // and the second one must carry it, hence the count of 2 below.
             me.span("17");
             me.workspace.outline().tick(typeKey(1), true);
         },
         [](Designer& they) { they.span("13"); },
         [](Designer& me) {
             // The design comes before the save, so the check for results shows that they outlive
             // the split: the type that stays shown is the one with span 17, for which they were
             // worked out.
             design(me);
             save(me);
             EXPECT_TRUE(me.workspace.results());
             EXPECT_EQ(me.workspace.outline().CountCheckedTypes(), 2);
         },
         "Another program has changed the type \"J1\", too. What you have entered is a second type now, "
         "below "
         "it.",
         "Floor (J1, J1*, J2) Roof (R1) ", 17},
        {"which stands below the first, whatever they are called", [](Designer& me) { me.span("17"); },
         [](Designer& they) { they.rename(typeKey(1), "K1"); }, save,
         "What you have entered is a second type now, below it.", "Floor (K1, J1*, J2) Roof (R1) ", 17},
        {"new and renamed ones",
         {},
         [](Designer& they) {
             // Three changes at once, none of them to the contents of J1, which is shown. They
             // appear in the tree without a message; the copy stands behind A2 although it was
             // made from J1.
             they.copy(typeKey(1));
             they.rename(typeKey(2), "A2");
             they.rename(folderKey(1), "Ground");
         },
         click,
         "",
         "Ground (J1*, A2, J1 copy) Roof (R1) "},
        {"what is new is ticked as its folder or the job is, whoever has added it",
         [](Designer& me) {
             // Three different ticks to inherit: the job is ticked, Floor with it, Roof is not.
             // The copy of J2 is not saved yet when the colleague adds types to the file.
             me.workspace.outline().tick(rootKey, true);
             me.workspace.outline().tick(folderKey(2), false);
             me.copy(typeKey(2));
             me.workspace.openNode(typeKey(1));
         },
         [](Designer& they) {
             // One new type for each rule: the copy of J1 goes into the ticked Floor, the copy of
             // R1 into the unticked Roof, and Porch is a new folder that has just the job to go
             // by.
             they.copy(typeKey(1));
             they.copy(typeKey(3));
             they.workspace.openNode(rootKey);
             they.host.texts = {"Porch"};
             addFolder(they.workspace);
         },
         [](Designer& me) {
             // The save brings both sides together. R1 and R1 copy must be absent from the list,
             // while the type in Porch is in it because the job was ticked.
             save(me);
             std::string ticked;
             for (const FolderNode& folder : me.workspace.outline().folders)
                 for (const TypeNode& type : folder.types) ticked += type.ticked ? type.name + ", " : "";
             EXPECT_EQ(ticked, "J1, J2, J2 copy, J1 copy, Type, ");
         },
         "", "Floor (J1*, J2, J2 copy, J1 copy) Roof (R1, R1 copy) Porch (Type) "},
        {"the shown type was deleted",
         {},
         [](Designer& they) { they.remove(typeKey(1)); },
         design,
         "Another program has deleted the type \"J1\".",
         "Floor (J2*) Roof (R1) "},
        {"nothing that is typed for it reaches another one",
         {},
         [](Designer& they) { they.remove(typeKey(1)); },
         [](Designer& me) { EXPECT_FALSE(me.span("17")); },
         "Another program has deleted the type \"J1\".",
         "Floor (J2*) Roof (R1) "},
        {"the clicked one was deleted",
         {},
         [](Designer& they) { they.remove(typeKey(2)); },
         [](Designer& me) { me.workspace.openNode(typeKey(2)); },
         "Another program has deleted the type \"J2\".",
         "Floor (J1*) Roof (R1) "},
        {"a deleted one comes back with its entry", [](Designer& me) { me.span("17"); },
         [](Designer& they) { they.remove(folderKey(1)); }, save,
         "Another program had deleted the type \"J1\". With what you have entered it is in the file again.",
         "Floor (J1*) Roof (R1) ", 17},
        {"until the entry is taken back", [](Designer& me) { me.rename(typeKey(1), "J9"); },
         [](Designer& they) { they.remove(typeKey(1)); },
         [](Designer& me) {
             // The first click comes while the name J9 is still an entry, so J1 is kept although
             // the file has lost it. With the old name back nothing is left to protect, and the
             // deletion takes effect: J2 is shown.
             click(me);
             renameSelected(me.workspace, "J1");
             design(me);
         },
         "Another program has deleted the type \"J1\".", "Floor (J2*) Roof (R1) "},
        {"an entry that is taken back waits no more", [](Designer& me) { me.span("17"); },
         [](Designer& they) { they.span("13"); },
         [](Designer& me) {
             // The file held 20 when this designer opened it. Typing 20 again leaves no difference
             // to that, so the colleague's 13 may come in; a mere flag for "something was typed"
             // would hold it back and make a second type.
             click(me);
             me.span("20");
             design(me);
         },
         "Another program has changed the type \"J1\".", same, 13},
        {"a folder that was missing is there again", [](Designer& me) { me.span("17"); },
         [](Designer& they) { they.remove(folderKey(1)); },
         [](Designer& me) {
             // The first design meets a file without the folder, and only then does the complete
             // file return. The save has to find J1 in its old place: no message about a type put
             // back, and no second J1.
             design(me);
             const platform::Path house = me.workspace.DataSource();
             std::filesystem::copy_file(house.parent_path() / "Mill Street.qzd", house,
                                        std::filesystem::copy_options::overwrite_existing);
             design(me);
             save(me);
         },
         "", same, 17},
        {"nothing is left but an entry", [](Designer& me) { me.span("17"); },
         [](Designer& they) {
             // With all rows gone, the entry for J1 is what brings something back: J1 and its
             // folder Floor are in the copy, while J2 and R1, which had no entry, stay away.
             for (const char* table : {"Spans", "Product", "Application", "Project"}) damage(they, table);
         },
         [](Designer& me) { EXPECT_TRUE(me.workspace.SaveAs(me.host.folders / "Copy.qzd")); },
         "Another program had deleted the type \"J1\". With what you have entered it is in the file again.",
         "Floor (J1*) ", 17},
        {"nobody designs by what can no longer be read",
         {},
         [](Designer& they) { damage(they, "Product", " WHERE SpanID = 1"); },
         [](Designer& me) {
             // The first attempt reports the missing row and its box is dropped. The second must
             // fail and report again, since a single warning would otherwise be followed by a
             // design of something unreadable.
             design(me);
             me.host.asked.clear();
             EXPECT_FALSE(designMember(me.workspace));
         },
         "its row of the table Product is missing.",
         same},
        {"the next one cannot be read",
         {},
         [](Designer& they) {
             // The save must come before the damage. It writes the deletion of J1 and leaves the
             // document without changes, so that no later save touches the row which is taken out
             // of the file next.
             they.remove(typeKey(1));
             save(they);
             damage(they, "Product", " WHERE SpanID = 2");
         },
         [](Designer& me) {
             // With J1 deleted, J2 would be next, but its row is missing. The boxes of that step
             // are dropped; going on to R1 must work and still name the trouble with J2, which
             // stays in the tree.
             design(me);
             me.host.asked.clear();
             me.workspace.openNode(typeKey(3));
         },
         "its row of the table Product is missing.",
         "Floor (J2) Roof (R1*) ",
         15},
        {"nothing at all is left",
         {},
         [](Designer& they) { damage(they, "Spans"); },
         design,
         "holds no types any more. \"Save As\" goes on in a copy, with all that you have entered.",
         same},
        {"all types have gone to another folder",
         [](Designer& me) {
             // The entry is for J1 while J2 is shown. Both move, so the case covers a waiting
             // entry and the shown type; neither may be taken for deleted when folder 1
             // disappears.
             me.span("17");
             me.workspace.openNode(typeKey(2));
         },
         [](Designer& they) {
             platform::Database::open(they.workspace.DataSource()).run({"UPDATE Spans SET ProjID = 2"});
             damage(they, "Project", " WHERE ProjID = 1");
         },
         design, "", "Roof (J1, J2*, R1) "},
        {"one with an entry has gone to another folder",
         [](Designer& me) {
             me.span("17");
             me.workspace.openNode(typeKey(2));
         },
         [](Designer& they) {
             // Here Floor stays and just J1 moves, the one with the entry. It must follow the file
             // into Roof instead of being held in its old folder by what was typed.
             platform::Database::open(they.workspace.DataSource())
                 .run({"UPDATE Spans SET ProjID = 2 WHERE SpanID = 1"});
         },
         design, "", "Floor (J2*) Roof (J1, R1) "},
        {"nobody deletes what he has not seen",
         [](Designer& me) {
             // The deletion waits in memory, and the colleague still finds J1 in the file. The
             // save then returns false and J1 is back, now behind J2, with J2 still shown.
             me.span("17");
             me.remove(typeKey(1));
         },
         [](Designer& they) { they.span("13"); },
         [](Designer& me) { EXPECT_FALSE(me.workspace.SaveProjectFile()); },
         "The type \"J1\": it was changed in the file meanwhile, and is still there.",
         "Floor (J2*, J1) Roof (R1) "},
        {"nor with its folder", [](Designer& me) { me.remove(typeKey(1)); },
         [](Designer& they) { they.span("13"); },
         [](Designer& me) {
             // J1 is gone from this designer's Floor but lives on in the file with a new span.
             // Deleting the folder would take it along unseen, so the command is refused and J1
             // reappears.
             me.workspace.openNode(folderKey(1));
             deleteFolder(me.workspace);
         },
         "Another program has saved the type \"J1\" meanwhile.\n\n"
         "Nothing was deleted: look first at what others have saved.",
         "Floor (J2*, J1) Roof (R1) "},
        {"nor what he has not heard of", [](Designer& me) { me.workspace.openNode(folderKey(2)); },
         [](Designer& they) { they.copy(typeKey(3)); }, [](Designer& me) { deleteFolder(me.workspace); },
         "Another program has saved the type \"R1 copy\" meanwhile.\n\n"
         "Nothing was deleted: look first at what others have saved.",
         "Floor (J1, J2) Roof (R1*, R1 copy) ", 15},
        {"nor a neighbour", [](Designer& me) { me.workspace.openNode(typeKey(1)); },
         [](Designer& they) { they.remove(typeKey(1)); }, [](Designer& me) { deleteType(me.workspace); },
         "Another program has deleted the type \"J1\".", "Floor (J2*) Roof (R1) "},
        {"the last one of a folder was deleted", [](Designer& me) { me.workspace.openNode(typeKey(2)); },
         [](Designer& they) {
             // The copy is made while J2 exists and so stands behind it. When J2 goes, the star
             // moves to this copy, which the first designer has never seen, and not back to J1.
             they.copy(typeKey(1));
             they.remove(typeKey(2));
         },
         design, "Another program has deleted the type \"J2\".", "Floor (J1, J1 copy*) Roof (R1) "},
        {"no command works on the neighbour", [](Designer& me) { me.workspace.openNode(folderKey(1)); },
         [](Designer& they) { they.remove(folderKey(1)); }, [](Designer& me) { deleteFolder(me.workspace); },
         "Another program has deleted the type \"J1\".", "Roof (R1*) ", 15},
        {"a copy is one of the type as it is now", [](Designer& me) { me.workspace.openNode(typeKey(1)); },
         [](Designer& they) { they.span("13"); }, [](Designer& me) { copyType(me.workspace); },
         "Another program has changed the type \"J1\".", "Floor (J1, J2, J1 copy*) Roof (R1) ", 13},
        {"another product is one for the type as it is now", design, [](Designer& they) { they.span("13"); },
         [](Designer& me) {
             // The news is asked for explicitly here, so that it has been told before the boxes
             // are counted. Both calls together may bring up one box.
             chooseResult(me.workspace, 1);
             me.workspace.tellNews();
         },
         "Another program has changed the type \"J1\".", same, 13},
        {"and so is a hanger", design, [](Designer& they) { they.span("13"); },
         [](Designer& me) { changeHangerRequest(me.workspace, leftEnd, [](Editing) { ADD_FAILURE(); }); },
         "What you have just entered was not taken. Enter it again if it still fits.", same, 13},
        {"whichever way it is chosen", design, [](Designer& they) { they.span("13"); },
         [](Designer& me) { pickHanger(me.workspace, leftEnd, -1); },
         "What you have just entered was not taken. Enter it again if it still fits.", same, 13},
        {"both rename the job", [](Designer& me) { me.workspace.openNode(rootKey); },
         [](Designer& they) { they.rename(rootKey, "J8"); },
         [](Designer& me) { renameSelected(me.workspace, "J7"); },
         "Another program has entered this meanwhile: Job number \"J8\". What you have entered takes its "
         "place.",
         same},
        {"a second one goes on under the building code of the file", [](Designer& me) { me.span("17"); },
         [](Designer& they) {
             // Two changes in one save: the span clashes with the entry and makes a second type,
             // the building code does not. The second type must take over the new code, and one
             // message covers it all.
             they.span("13");
             choose(they, IBC2021);
         },
         [](Designer& me) {
             save(me);
             EXPECT_EQ(me.workspace.member().input().InputProject()->BuildingCode, IBC2021);
         },
         "What you have entered is a second type now, below it.", "Floor (J1, J1*, J2) Roof (R1) ", 17},
        {"both choose a building code", [](Designer& me) { choose(me, IBC2021); },
         [](Designer& they) { choose(they, NBC2015); },
         [](Designer& me) {
             design(me);
             EXPECT_EQ(me.workspace.member().record().AppClassID, 19) << "as in the United States";
         },
         "Building code \"2015 NBC LSD (Canada)\". What you have entered takes its place.", same},
        {"who works alone hears of nobody",
         [](Designer& me) {
             // The choices belong to J1, yet the building code is changed later while J2 is shown.
             // J1 has to follow those changes unseen, and opening it again must not blame another
             // program for them.
             me.workspace.edit([](Editing member) {
                 chooseRoof(member);
                 chooseOccupancy(member, 32);
             });
             save(me);
             me.workspace.openNode(typeKey(2));
         },
         [](Designer&) {},
         [](Designer& me) {
             // Goes to the code of another country and back again, with a save after each step, so
             // the file is rewritten twice by this designer alone.
             for (const std::int32_t code : {NBC2015, IBC2021}) {
                 choose(me, code);
                 save(me);
             }
             me.workspace.openNode(typeKey(1));
         },
         "", same},
        {"each deletes what the other one has kept", [](Designer& me) { me.remove(folderKey(2)); },
         [](Designer& they) { they.remove(folderKey(1)); }, click,
         "The folder \"Roof\" is still there: nothing else is left in the file.\n\n"
         "Another program has deleted the type \"J1\".",
         "Roof (R1*) ", 15},
        {"what was entered for the job outlasts the folder",
         [](Designer& me) {
             // Both entries are for the job, but they are made while J1 is shown, and its folder
             // is then deleted. They must reach the folder that remains.
             me.workspace.edit([](Editing member) { enterLocation(member, "Duluth"); });
             choose(me, IBC2021);
         },
         [](Designer& they) { they.remove(folderKey(1)); },
         [](Designer& me) {
             // The first checks look at the workspace after the save. Opening the file again and
             // fetching the project anew shows that the location was written as well.
             save(me);
             const ProjectHeader& job = *me.workspace.member().input().InputProject();
             EXPECT_EQ(job.Location, "Duluth");
             EXPECT_EQ(job.BuildingCode, IBC2021);
             EXPECT_TRUE(me.workspace.open(me.workspace.DataSource()));
             EXPECT_EQ(me.workspace.member().input().InputProject()->Location, "Duluth");
         },
         "Another program has deleted the type \"J1\".", "Roof (R1*) ", 15},
        {"to open a type is no entry for it",
         [](Designer& me) {
             // Set directly in the file, so that opening the type has something to correct: 10
             // becomes 12 in memory. If that counted as an entry, the colleague's 13 would lead to
             // a second type instead of being taken over.
             platform::Database::open(me.workspace.DataSource())
                 .run({"UPDATE Application SET DeadLoad = 10"});
             click(me);
             EXPECT_EQ(me.workspace.member().record().AppDeadLoad, 12) << "the least that is designed";
         },
         [](Designer& they) { they.span("13"); }, design, "Another program has changed the type \"J1\".",
         same, 13},
        {"nor is the building code of another country",
         [](Designer& me) {
             // Going to J2 and back opens J1 under the newly chosen code. Whatever that adapts in
             // J1 must not count as typed for it, so its span still follows the file to 13.
             choose(me, NBC2015);
             me.workspace.openNode(typeKey(2));
             me.workspace.openNode(typeKey(1));
         },
         [](Designer& they) { they.span("13"); }, design, "Another program has changed the type \"J1\".",
         same, 13},
        {"the building code",
         {},
         [](Designer& they) { choose(they, IBC2021); },
         design,
         "Another program has changed the building code to 2021 IBC ASD (US). Your types are designed by it, "
         "too, "
         "from now on: check their loads.",
         same},
        {"who deletes a type loses no entry for it",
         [](Designer& me) {
             me.workspace.openNode(typeKey(1));
             me.span("17");
         },
         [](Designer& they) { they.span("13"); }, [](Designer& me) { deleteType(me.workspace); },
         "Another program has saved the type \"J1\" meanwhile. Save the project: then what you have entered "
         "for it is a second type.\n\nNothing was deleted: look first at what others have saved.",
         same, 17},
        {"a new folder name that goes with its folder",
         [](Designer& me) { me.rename(folderKey(1), "Ground"); },
         [](Designer& they) { they.remove(folderKey(1)); }, click,
         "Another program has deleted the folder \"Ground\".\n\n"
         "Another program has deleted the type \"J1\".",
         "Roof (R1*) ", 15},
        {"what others enter for the job is no entry here",
         [](Designer& me) {
             // Both types are opened beforehand, so each has been seen with the old location.
             // Meeting the new one later must leave the document unchanged, or a save would
             // present it as this designer's own entry.
             me.workspace.openNode(typeKey(3));
             me.workspace.openNode(typeKey(1));
         },
         [](Designer& they) { they.workspace.edit([](Editing member) { enterLocation(member, "Duluth"); }); },
         [](Designer& me) {
             click(me);
             me.workspace.openNode(typeKey(3));
             EXPECT_FALSE(me.workspace.document().HasChanged());
         },
         "", "Floor (J1, J2) Roof (R1*) ", 15},
        {"a code that is unknown here",
         {},
         [](Designer& they) {
             platform::Database::open(they.workspace.DataSource())
                 .run({"UPDATE Project SET BuildingCode = 131071"});
         },
         design,
         "\"Save As\" goes on in a copy, with all that you have entered.",
         same},
    };
    // Plays one case on a fresh copy of the project, so no case sees what another one did. Entries
    // that are not saved live just in the first designer's memory; the second one opens the file
    // after them and finds what was saved. The command is then the first action after the
    // colleague's change, and the boxes are cleared right before it.
    const auto play = [&](const auto& c, bool isSynchronised) {
        SCOPED_TRACE(c.what);
        const platform::Path house = host.folders / "House.qzd",
                             theirs = isSynchronised ? host.folders / "Theirs.qzd" : house;
        platform::copyFile(path, house);
        Designer me(house);
        if (c.entered) c.entered(me);
        // Taken after the entries, so the copy includes whatever the first designer has saved or
        // written to the file by then.
        if (isSynchronised) platform::copyFile(house, theirs);
        Designer they(theirs);
        c.theirs(they);
        // Cases that write to the database directly leave the document unchanged and are not
        // saved: a save could undo the damage they need.
        if (they.workspace.document().HasChanged()) save(they);
        // This designer lives until the end of the run, so its document is given an empty path
        // before the file it had open is moved away.
        if (isSynchronised) they.workspace.document().DataSource({});
        // Puts the copy in the place of the file that the first designer has open. Without
        // synchronising, both paths are the same and the call does nothing.
        std::filesystem::rename(theirs, house);
        me.host.asked.clear();

        c.command(me);
        // A failure here leaves this one run; the remaining cases still go on.
        ASSERT_EQ(me.host.asked.size(), *c.told ? 1u : 0u);
        for (const auto& box : me.host.asked) EXPECT_TRUE(box.text.ends_with(c.told)) << box.text;
        EXPECT_EQ(me.workspace.member().record().Span[1], c.span);
        EXPECT_EQ(treeOf(me.workspace), c.tree);
        // After deletions the selection must not be left on a node that is gone: it is the job, or
        // something that a folder of the outline still holds.
        EXPECT_TRUE(me.workspace.selected() == rootKey ||
                    me.workspace.outline().folderOf(me.workspace.selected()));
    };
    // A colleague works in the same file, or in one that a sync program then puts in its place.
    for (const bool isSynchronised : {false, true}) {
        SCOPED_TRACE(isSynchronised);
        for (const auto& c : cases) play(c, isSynchronised);
    }
}

TEST_F(WorkspaceTest, ABatchOfEverythingHoldsWhatAColleagueHasAdded) {
    Designer they(path);
    WordsDocument document;
    // The tick on the job is set before the colleague adds a type. The batch must pick up the new
    // type from the file, and ticked, without this workspace having shown it.
    workspace.outline().tick(rootKey, true);
    they.copy(typeKey(1));
    // Goes into the copy, which is shown after copying. With 30 its sheet carries the warning, and
    // the message names it alone: this is how the test sees that the batch included it.
    they.span("30");
    save(they);
    runBatch(workspace, document, [] {});
    EXPECT_EQ(told(), "The sheets of these types say \"DO NOT USE\":\n\nNew Folder / New Type copy");
}

TEST_F(WorkspaceTest, AfterABackupWasRestoredNoEntryTakesThePlaceOfAnother) {
    // The backup knows type 1 and folder 1. Roof and R1 are saved afterwards under number 2, Porch
    // and P1 are added under 3 and not saved, and R1 gets an entry. When the backup returns,
    // number 2 looks free in the file, but R1 still needs it.
    const platform::Path backup = host.folders / "Backup.qzd";
    platform::copyFile(path, backup);
    newFolder("Roof");
    rename(workspace.shownType(), "R1");
    saveAndReopen();
    newFolder("Porch");
    rename(workspace.shownType(), "P1");
    workspace.openNode(typeKey(2));
    EXPECT_TRUE(span("17"));
    std::filesystem::rename(backup, path);

    // The expected tree has the numbers 1, 3 and 2: Porch and R1 each kept their own, and neither
    // was written over the other.
    saveAndReopen();
    EXPECT_EQ(tree(), "P1 New Folder (M1 New Type*) P3 Porch (M3 P1) P2 Roof (M2 R1) ");
}

TEST_F(WorkspaceTest, NothingIsDeletedThatAColleagueHasSavedWhileTheQuestionWasOpen) {
    newFolder("Roof");
    copyOf(workspace.shownType(), "R2");
    EXPECT_TRUE(workspace.SaveProjectFile());
    // The same check for a folder and for a type in it. The deletion is never saved, so the second
    // round still finds both in the file.
    for (const NodeKey node : {folderKey(2), typeKey(2)}) {
        Designer me(path), they(path);
        // Type 2 is opened first so that its present state has been seen. What stops the deletion
        // is then the save during the question and nothing older.
        me.workspace.openNode(typeKey(2));
        me.workspace.openNode(node);
        me.host.meanwhile = [&they] {
            they.workspace.openNode(typeKey(2));
            // Switches between two values, because the first round leaves 13 in the file: typing
            // 13 once more would change nothing and there would be nothing to notice.
            they.span(they.workspace.member().record().Span[1] == 13 ? "12" : "13");
            save(they);
        };
        me.remove(node);
        EXPECT_FALSE(me.workspace.document().HasChanged());
        EXPECT_EQ(me.workspace.selected(), node) << "it goes the second time";
        // The hook was used up by the first question, so nothing new arrives this time and the
        // same command goes through.
        me.remove(node);
        EXPECT_TRUE(me.workspace.document().HasChanged());
    }
}

}  // namespace
}  // namespace selvara
