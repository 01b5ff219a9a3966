/*
 * Runs a Workspace on a project file in the folders of a scripted host and checks what ends up in
 * the file, the tree, the settings and the boxes. The work goes through workspace.edit and the
 * tree commands, while changeFile alters the same file behind the workspace, as another program or
 * a damage would. Questions take their answers from host.answers, which has to be filled before
 * the command that asks. told() hands out the boxes and empties the list, so a bare call of it
 * drops those that the next check must not see.
 */
#include "DesignCommand.h"
#include "Options.h"
#include "WorkspaceTest.h"
#include "member/app/StartUp.h"
#include "member/editing/KindEdits.h"
#include "member/editing/LoadEdits.h"
#include "member/editing/LoadRowEdits.h"
#include "member/editing/ProductEdits.h"
#include "member/editing/ProjectEdits.h"
#include "member/products/PropertyFile.h"
#include "member/services/modTools.h"
#include "member/trussbridge/BuiltEngine.h"
#include "platform/testing/ErrorOf.h"
#include "platform/testing/PulledDrive.h"
#include "platform/testing/ReadOnlyDrive.h"
#include "platform/testing/SmallDisk.h"

namespace selvara {
namespace {

using platform::answerCancel;
using platform::answerNo;
using platform::answerYes;

// Names the fixture's file, so it fits only while that file is the open one.
const std::string saveQuestion = "Do you want to save changes you made to 'Mill Street.qzd'?";

TEST_F(WorkspaceTest, LookingAtEveryTypeAndDesigningItChangesNothing) {
    useBuiltTrussEngine(services);
    platform::copyFile(installed("Sample.qzd"), host.folders / "Sample.qzd");
    ASSERT_TRUE(workspace.open(host.folders / "Sample.qzd"));
    // The bytes are compared besides the outline, so that a write shows even where the tree looks
    // the same after it.
    const std::string before = platform::readFile(workspace.DataSource());
    // A copy, so that the loop walks a list that openNode and designMember cannot alter under it,
    // and so that there is something to compare with at the end.
    const Outline outline = workspace.outline();
    for (const FolderNode& folder : outline.folders)
        for (const TypeNode& type : folder.types) {
            workspace.openNode(type.key());
            EXPECT_TRUE(designMember(workspace)) << type.name << ": " << told();
        }
    // The told() streamed above runs only when a design fails. Boxes of designs that succeeded are
    // still waiting here and would be counted against mayClose below.
    told();

    EXPECT_EQ(workspace.outline(), outline);
    EXPECT_TRUE(workspace.mayClose());
    EXPECT_EQ(told(), "");
    EXPECT_EQ(platform::readFile(workspace.DataSource()), before);
    EXPECT_EQ(host.setting("LASTDATABASEV4"), workspace.DataSource().string());
}

TEST_F(WorkspaceTest, LookingAtUnusualMembersOfEveryKindChangesNothing) {
    // Each copy starts from type 1 and is the shown type when the edits come, so type 1 stays as
    // it was. Six kinds make seven types with it.
    for (const Kind kind : {Kind::joist, Kind::residentialJoist, Kind::beam, Kind::parallelTruss,
                            Kind::taperedTruss, Kind::pitchedTruss}) {
        copyOf(typeKey(1), "Other");
        workspace.edit(chooseRoof);
        workspace.edit([kind](Editing member) {
            chooseKind(member, kind);
            clsInput& record = member.record();
            // These go in after chooseKind, so that nothing it sets can replace them.
            record.LLDefl = 420;
            record.UnBracedTop = 96;
            record.Slope = 3.5f;
            record.HangerName[0] = record.HangerName[1] = "H1";
        });
    }
    system.Update(true, "210", "", 0);
    // The edits have to be in the file before its bytes are taken, or the unsaved work itself
    // would count as a change.
    saveAndReopen();
    const std::string before = platform::readFile(path);

    std::string images;
    for (std::int32_t id = 1; id <= 7; ++id) {
        workspace.openNode(typeKey(id));
        designMember(workspace);
        images += workspace.outline().FirstTypeNode(typeKey(id))->image + " ";
    }
    // The first image is that of the untouched type 1; the other six follow the order of the kinds
    // above, so joist and residential joist make it three times TypeJoist.
    EXPECT_EQ(images, "TypeJoist TypeJoist TypeJoist TypeBeam TypeLattica TypeLattica TypeLattica ");
    EXPECT_FALSE(workspace.document().HasChanged());
    EXPECT_TRUE(workspace.mayClose());
    // Compared inside EXPECT_TRUE, since EXPECT_EQ would print the whole database when it fails.
    EXPECT_TRUE(platform::readFile(path) == before);
}

TEST_F(WorkspaceTest, UnsavedWorkIsNeverGivenUpWithoutAQuestion) {
    // The order matters: the cases share one file, and only the last one stores the 9. After it no
    // case could expect 20 any more.
    const struct {
        int answer;
        bool closes;
        float storedSpan;
    } cases[] = {{answerCancel, false, 20}, {answerNo, true, 20}, {answerYes, true, 9}};
    for (const auto& c : cases) {
        SCOPED_TRACE(c.answer);
        span("9");
        workspace.openNode(rootKey);
        host.answers = {c.answer};
        EXPECT_EQ(workspace.mayClose(), c.closes);
        EXPECT_EQ(told(), saveQuestion);
        // The setting is empty in the first case because no closing has written it yet, so the
        // cancelled one must come before the others. With the root selected it still gets 1, the
        // folder of the shown type.
        EXPECT_EQ(host.setting("LASTPROJIDV4"), c.closes ? "1" : "");
        // Reads the file again without saving, which drops the 9 that a cancelled or refused save
        // has left in memory.
        workspace.open(path);
        EXPECT_EQ(record().Span[1], c.storedSpan);
    }
}

TEST_F(WorkspaceTest, ASaveThatFailsKeepsTheFileOpenAndWhatWasStoredGetsItsKey) {
    copyOf(typeKey(1), "B2");
    workspace.openNode(typeKey(1));
    span("9");
    // SQLite keeps a temporary trigger in the connection that made it, so the save meets this one
    // only because it shares that connection. It stops the update of type 1 alone; the new row of
    // B2 goes in.
    changeFile(
        "CREATE TEMP TRIGGER Full BEFORE UPDATE ON Spans WHEN OLD.SpanID = 1 BEGIN "
        "SELECT RAISE(ABORT, 'no room'); END");

    host.answers = {answerYes};
    EXPECT_FALSE(workspace.mayClose());
    EXPECT_NE(told().find("Not everything could be saved."), std::string::npos);
    // B2 was stored although the save as a whole failed, so it must carry its number from the file
    // now. Otherwise the next save could store it a second time.
    EXPECT_EQ(tree(), "P1 New Folder (M1 New Type*, M2 B2) ");
}

TEST_F(WorkspaceTest, WhatASaveRefusesToDeleteIsBackInTheTree) {
    copyOf(typeKey(1), "Changed");
    copyOf(typeKey(1), "Unchanged");
    newFolder("Roof");
    saveAndReopen();
    // One answer for each deletion: two types and a folder.
    host.answers = {answerYes, answerYes, answerYes};
    for (const std::int32_t id : {2, 3}) {
        workspace.openNode(typeKey(id));
        deleteType(workspace);
    }
    workspace.openNode(typeKey(4));
    deleteFolder(workspace);

    // Without this table the deletions fail altogether. The tree still leaves the types out,
    // because they are still to be deleted.
    changeFile("ALTER TABLE HoleInfo RENAME TO Lost");
    EXPECT_FALSE(workspace.SaveProjectFile());
    EXPECT_EQ(tree(), "P1 New Folder (M1 New Type*) ");  // the next save tries again

    changeFile("ALTER TABLE Lost RENAME TO HoleInfo");
    // Types 2 and 4 now differ from what was read before they were deleted, so the save refuses to
    // delete them. Type 3 is unchanged and goes. Folder 2 has to come back too, since type 4 lies
    // in it.
    changeFile("UPDATE Spans SET Span1 = 11 WHERE SpanID IN (2, 4)");
    EXPECT_FALSE(workspace.SaveProjectFile());
    EXPECT_EQ(tree(), "P1 New Folder (M1 New Type*, M2 Changed) P2 Roof (M4 Type) ");
    workspace.openNode(typeKey(4));
    // What comes back is the row as the file has it now, with the 11, and not the state in which
    // it was deleted.
    EXPECT_EQ(record().Span[1], 11);
}

TEST_F(WorkspaceTest, SaveAsGoesOnInTheCopyOrSaysWhyNot) {
    span("9");
    // The folder does not exist, so no copy can be made. The workspace must stay on the old file
    // with the 9 still unsaved.
    EXPECT_FALSE(workspace.SaveAs(host.folders / "Missing" / "Copy.qzd"));
    EXPECT_NE(told(), "");
    EXPECT_EQ(workspace.DataSource(), path);

    EXPECT_TRUE(workspace.SaveAs(host.folders / "Copy.qzd"));
    // Opened again so that the 9 is read from the copy and not from memory. The 20 below shows
    // that the first file was not written.
    workspace.open(host.folders / "Copy.qzd");
    EXPECT_EQ(record().Span[1], 9);
    workspace.open(path);
    EXPECT_EQ(record().Span[1], 20);
}

TEST_F(WorkspaceTest, ADeadDriveIsToldOnceForEachSave) {
    const platform::Path away = host.folders / "Away.qzd";
    span("9");
    platform::pullDriveOf(path);
    std::filesystem::rename(path, away);
    EXPECT_FALSE(workspace.SaveProjectFile());
    // One box for the whole save, however many of its steps miss the file.
    EXPECT_EQ(host.asked.size(), 1u) << told();
    // Under its old name the file can take the 9, which the failed save must have left in memory
    // as unsaved.
    std::filesystem::rename(away, path);
    EXPECT_TRUE(workspace.SaveProjectFile()) << told();
    EXPECT_TRUE(workspace.open(path));
    EXPECT_EQ(record().Span[1], 9);
}

TEST_F(WorkspaceTest, WorkGoesOnBesideADriveThatDoesNotAnswer) {
    {
        // The drive is silent until the end of this block. Editing and designing work from memory
        // and must not wait for it or tell of it; only the save does.
        const platform::SilentDrive drive(path);
        span("9");
        EXPECT_TRUE(designMember(workspace));
        EXPECT_EQ(told(), "");
        EXPECT_FALSE(workspace.SaveProjectFile());
        EXPECT_NE(told().find("does not answer. Nothing was saved in it."), std::string::npos);
    }
    EXPECT_TRUE(workspace.SaveProjectFile());
    EXPECT_TRUE(workspace.open(path));
    EXPECT_EQ(record().Span[1], 9);
}

TEST_F(WorkspaceTest, WhoCannotSaveHearsOfItAtHisFirstEntry) {
    // The fixture opened the file while it could still be written. It is let go and opened anew,
    // so that the workspace meets it on a drive that is read-only from the start.
    workspace.open({});
    const platform::ReadOnlyDrive drive;
    EXPECT_TRUE(workspace.open(path));
    EXPECT_TRUE(designMember(workspace));
    EXPECT_EQ(told(), "");
    span("9");
    EXPECT_TRUE(told().ends_with("\"Save As\" goes on in a copy on this computer."));
    // The notice belongs to the first entry after opening; a second one must not bring it again.
    span("10");
    EXPECT_EQ(told(), "");
}

TEST_F(WorkspaceTest, AFileThatCannotBeShownGetsOneMessage) {
    platform::writeFile(host.folders / "Letter.qzd", "Dear all");
    EXPECT_FALSE(workspace.open(host.folders / "Letter.qzd"));
    EXPECT_EQ(std::exchange(host.asked, {}).size(), 1u);

    // Still a database, unlike the letter, but with no type left to show.
    for (const std::string table : {"Product", "Spans", "Application"}) changeFile("DELETE FROM " + table);
    EXPECT_FALSE(workspace.open(path));
    EXPECT_TRUE(told().starts_with("Selvara tried to load " + path.string() + ". An error"));
}

TEST_F(WorkspaceTest, ANodeShowsTheTypeThatBelongsToIt) {
    // The folder brings a type of its own and is made before the copy, so that type becomes M2 and
    // the copy M3, though M3 stands first in the tree.
    newFolder("Roof");
    copyOf(typeKey(1), "Second");
    saveAndReopen();
    ASSERT_EQ(tree(), "P1 New Folder (M1 New Type*, M3 Second) P2 Roof (M2 Type) ");
    // A folder keeps the shown type if that lies in it: folder 1 and the root leave M3 and its
    // results. Folder 2 does not hold M3, so it goes on to its own type M2 and selects that.
    // Opening a type reads it anew, so results go even where M3 was shown already.
    const struct {
        NodeKey opened, selected, shown;
        bool keepsResults;
    } steps[] = {
        {typeKey(3), typeKey(3), typeKey(3), false},   {folderKey(1), folderKey(1), typeKey(3), true},
        {rootKey, rootKey, typeKey(3), true},          {typeKey(3), typeKey(3), typeKey(3), false},
        {folderKey(2), typeKey(2), typeKey(2), false},
    };
    for (const auto& step : steps) {
        SCOPED_TRACE(step.opened.text());
        // Each step needs fresh results, since the one before may have dropped them and there
        // would be nothing to keep.
        ASSERT_TRUE(designMember(workspace));
        workspace.openNode(step.opened);
        EXPECT_EQ(workspace.selected(), step.selected);
        EXPECT_EQ(workspace.shownType(), step.shown);
        EXPECT_EQ(workspace.results().has_value(), step.keepsResults);
    }
}

TEST_F(WorkspaceTest, ATypeThatCannotBeReadLeavesTheFormerOneShown) {
    copyOf(typeKey(1), "Second");
    saveAndReopen();
    // A type without a depth cannot be read. The failure has to come before anything of type 1 is
    // given up: the selection, the shown type and its results.
    changeFile("UPDATE Product SET Depth = NULL WHERE SpanID = 2");
    workspace.openNode(typeKey(1));
    designMember(workspace);

    EXPECT_THROW(workspace.openNode(typeKey(2)), platform::Error);
    EXPECT_EQ(workspace.selected(), typeKey(1));
    EXPECT_EQ(workspace.shownType(), typeKey(1));
    EXPECT_TRUE(workspace.results());
}

TEST_F(WorkspaceTest, ARecordThatTheDesignRefusesIsToldOnceAndCanBeCorrected) {
    changeFile("UPDATE Spans SET Span1 = 80");
    ASSERT_TRUE(workspace.open(path));
    EXPECT_EQ(std::exchange(host.asked, {}).size(), 1u);
    EXPECT_EQ(record().Span[1], 80);
    EXPECT_FALSE(workspace.document().HasChanged());

    // An edit that leaves the span alone must pass without another box, although the design still
    // refuses the 80 ft. If every edit had to leave an acceptable record, the user could correct
    // such a type only by beginning with the span.
    EXPECT_TRUE(workspace.edit([](Editing member) { member.input().AppDesc("Hall"); }));
    EXPECT_TRUE(span("16"));
    EXPECT_EQ(told(), "");
    EXPECT_EQ(record().AppDesc, "Hall");
    EXPECT_TRUE(designMember(workspace));
}

TEST_F(WorkspaceTest, WhatIsWrongInAFileReachesTheUser) {
    // The damages add up in one file. The third therefore first sets Span2 back to 0, or the text
    // left by the second would be reported instead of the profile.
    const char* cases[][2] = {
        {"UPDATE Spans SET Span2 = NULL", "The type \"New Type\" cannot be opened. It has no Span2."},
        {"UPDATE Spans SET Span2 = '30 ft'", "The type \"New Type\" cannot be opened. "},
        {"UPDATE Spans SET Span2 = 0; UPDATE Product SET Profile = 'Arched'", "\"Arched\" is no profile."},
    };
    for (const auto& [damage, reason] : cases) {
        platform::Database::open(path).runScript(damage);
        succeeds(services, [this] { workspace.open(path); });
        const std::string all = told();
        EXPECT_TRUE(all.starts_with(reason)) << all;
    }
}

TEST_F(WorkspaceTest, WhatIsKeptOpensAtTheNextStartThoughOneTypeCouldNotBeSaved) {
    copyOf(typeKey(1), "Second");
    EXPECT_TRUE(workspace.SaveProjectFile());
    host.answers = {answerYes};
    deleteType(workspace);
    span("17");
    changeFile("UPDATE Spans SET Span1 = 12 WHERE SpanID = 2");  // by a colleague: so it is not deleted
    // Drops the question of the deletion, so that the check below begins with the box of
    // keepUnsaved.
    told();
    workspace.keepUnsaved();
    EXPECT_TRUE(told().starts_with("Not everything could be saved."));

    // The deletion fails because of the 12, but the 17 of type 1 must be kept all the same, in a
    // copy that the next start finds by this setting.
    const platform::Path kept = host.setting("LASTDATABASEV4");
    EXPECT_EQ(kept.parent_path(), ownFolder(host));
    ASSERT_TRUE(workspace.open(kept));
    workspace.openNode(typeKey(1));
    EXPECT_EQ(record().Span[1], 17);
}

// Who never saves goes on in such a copy after each session.
TEST_F(WorkspaceTest, TheCopyOfACopyHasTheNextNumber) {
    // A copy without a number counts as the first, so the next one gets 2. The step from 10 to 11
    // shows that the whole number is read and not just its last digit.
    const std::string cases[][2] = {
        {"House", "House (not saved)"},
        {"House (not saved)", "House (not saved 2)"},
        {"House (not saved 10)", "House (not saved 11)"},
    };
    for (const auto& [project, kept] : cases) {
        SCOPED_TRACE(project);
        platform::copyFile(path, host.folders / (project + ".qzd"));
        ASSERT_TRUE(workspace.open(host.folders / (project + ".qzd")));
        span("17");
        workspace.keepUnsaved();
        EXPECT_EQ(host.setting("LASTDATABASEV4"), ownFolder(host) / (kept + ".qzd"));
    }
}

TEST_F(WorkspaceTest, WhatIsKeptGoesBesideTheProjectWhereTheHomeTakesNothing) {
    // The other disk has room: this one is full until the user is told of it.
    struct FullHome : platform::ScriptedHost {
        int ask(platform::Text, int, platform::Text) override {
            // Being asked ends the shortage. An empty full after keepUnsaved therefore proves that
            // the user was told.
            full.reset();
            return platform::answerOK;
        }
        std::optional<platform::SmallDisk> full;
    } home;
    host.dialogs = &home;
    const platform::Path own = ownFolder(host), kept = host.folders / "Mill Street (not saved).qzd";
    // Made only to learn how large a copy of the stored file is; the loop removes it before each
    // case.
    platform::Database::open(path).compactTo(kept);
    const std::size_t copy = std::filesystem::file_size(kept);
    // With 0 a plain file stands where the folder should be, so nothing can be made in it. With
    // half the size the copy does not fit. With the full size the copy fits, but not the 9000
    // characters that are added to it.
    for (const std::size_t room : {std::size_t{0}, copy / 2, copy}) {
        SCOPED_TRACE(room);
        std::filesystem::remove(kept);
        std::filesystem::remove_all(own);
        if (room == 0) platform::writeFile(own, "no folder");
        ASSERT_TRUE(workspace.open(path));
        span("17");
        workspace.edit([](Editing member) { member.record().SpanDesc = std::string(9000, '-'); });
        // The disk gets small only after opening and typing, so that keepUnsaved is the first to
        // run into it.
        if (room != 0) home.full.emplace(room);
        workspace.keepUnsaved();

        EXPECT_FALSE(home.full);
        // A copy that was begun and did not fit must not stay behind in the home folder.
        EXPECT_TRUE(room == 0 || std::filesystem::is_empty(own));
        EXPECT_EQ(host.setting("LASTDATABASEV4"), kept);
        tellOfKeptWork(host);
        EXPECT_TRUE(platform::contains(host.asked.back().text, kept.string())) << host.asked.back().text;
        ASSERT_TRUE(workspace.open(kept));
        EXPECT_EQ(record().Span[1], 17);
    }

    ASSERT_TRUE(workspace.open(path));
    span("17");
    const platform::SmallDisk full(0);  // neither place has room
    workspace.keepUnsaved();
    // There is no copy to go on in, so the next start gets the project itself.
    EXPECT_EQ(host.setting("LASTDATABASEV4"), path);
}

// Wind is entered at the level of service under the code of 2009, and at that of strength under later ones.
TEST_F(WorkspaceTest, WindCountsTheSameBeforeAndAfterReopeningWhenAnotherProgramHasChangedTheCode) {
    // Designs anew at each call, so it also brings back results that were dropped before.
    const auto passes = [this] { return designMember(workspace) && workspace.results()->rows.at(0).passes; };
    workspace.edit([](Editing member) {
        pasteLoad(member, {.StartingLL = 60, .EndingLL = 60, .EndLocation = 20, .LoadDurationIndex = Wind});
    });
    // Under 2009 the 60 psf are taken at the level of service, and the first row fails. Under 2018
    // the same 60 are at that of strength, count for less in the design, and the row passes.
    EXPECT_FALSE(passes());
    changeFile("UPDATE Project SET BuildingCode = " + std::to_string(IBC2018));
    told();
    EXPECT_TRUE(workspace.SaveProjectFile());
    EXPECT_EQ(
        told(),
        "Another program has changed the building code to 2018 IBC ASD (US). Your types are designed by "
        "it, too, from now on: check their loads.");
    // Must stand before passes(), which designs again. The old results were those of the 2009 code
    // and may not outlive the message.
    EXPECT_FALSE(workspace.results());
    EXPECT_TRUE(passes());
    EXPECT_TRUE(workspace.open(path));
    EXPECT_TRUE(passes());
}

TEST_F(WorkspaceTest, ASaveTellsOfAnotherCodeInTheFileAlsoWhenNothingWasEntered) {
    changeFile("UPDATE Project SET BuildingCode = " + std::to_string(IBC2018));
    EXPECT_TRUE(workspace.SaveProjectFile());
    EXPECT_TRUE(told().starts_with("Another program has changed the building code to 2018 IBC ASD (US)."));
    // The member takes the code of the file over, instead of writing its own back, and that leaves
    // nothing to save.
    EXPECT_EQ(CurrentDesignMethod(workspace.member()), IBC2018);
    EXPECT_FALSE(workspace.document().HasChanged());
}

TEST_F(WorkspaceTest, ARefusedChangeOfCodeTakesAllTypesBack) {
    copyOf(typeKey(1), "Other");
    // The key is asked for, since the copy has not been saved and may not have its number from the
    // file yet.
    const NodeKey other = workspace.shownType();
    workspace.openNode(typeKey(1));
    EXPECT_FALSE(workspace.edit([](Editing member) {
        // The new code has already reached the document when the error comes. Taking back the
        // shown type alone would leave the other one with the class of the other country.
        chooseBuildingCode(member, NBC2015);
        throw platform::Error(ownError, "The drive is gone.");
    }));
    for (const NodeKey type : {typeKey(1), other}) {
        workspace.openNode(type);
        EXPECT_EQ(record().AppClassID, 19);
    }
}

TEST_F(WorkspaceTest, ACodeWithoutProductsIsRefusedAndNothingElseStops) {
    const platform::Path file = installed("Selvara.bin");
    // Keeps one family of products, which has none for Canada, and scrambles the file again, as
    // the reader expects it.
    std::string products = writePropertyFile(productsOfFamily(readPropertyFile(readScrambled(file)), "ICBO"));
    ScrambleBuffer(products);
    platform::writeFile(file, products);

    span("17");
    workspace.edit([](Editing member) { chooseBuildingCode(member, NBC2015); });
    EXPECT_EQ(told(), "No products are installed for Canada.");
    // The default is refused as well and must not be stored, or each new start would begin with a
    // code that has no products.
    EXPECT_NE(platform::errorOf([&] { chooseDefaultCode(workspace.member(), NBC2015); }), 0);
    EXPECT_EQ(host.setting("BUILDINGCODE"), "");
    saveAndReopen();
    EXPECT_EQ(record().Span[1], 17);

    host.setSetting("BUILDINGCODE", "Canadian Limit States Design 2015");  // chosen before the update
    // A second set of properties stands for the next start of the program. It meets the stored
    // Canadian default without products for it and falls back to IBC2009.
    clsProperties nextStart(services, system);
    Workspace window(services, nextStart);
    EXPECT_TRUE(window.open(path));
    activate(window.member());
    EXPECT_EQ(nextStart.DefaultDesignsMethod(), IBC2009);
}

TEST_F(WorkspaceTest, OpeningATypeRaisesItsLoadsAndFollowsAnUnsavedChangeOfCode) {
    copyOf(typeKey(1), "Second");
    saveAndReopen();
    changeFile("UPDATE Application SET DeadLoad = 5");
    workspace.refresh();
    // Only the code of the document changes here and it is not saved. Type 2 is still in the file
    // with class 19 and a dead load of 5; opening it gives 119 and 12.
    workspace.edit([](Editing member) { member.document.BuildingCode(NBC2015); });

    workspace.openNode(typeKey(2));
    EXPECT_EQ(record().AppClassID, 119);
    EXPECT_EQ(record().AppDeadLoad, 12);

    workspace.openNode(typeKey(1));
    workspace.edit([](Editing member) { chooseBuildingCode(member, IBC2009); });
    saveAndReopen();
    workspace.openNode(typeKey(2));
    EXPECT_EQ(record().AppClassID, 19);
}

// Sleeping areas have 30 psf in the United States, and 40 in Canada. Of a saved load nobody knows whether it
// was typed.
TEST_F(WorkspaceTest, ASavedLookAtTheOtherCountryLeavesEqualTypesEqual) {
    workspace.edit([](Editing member) { chooseOccupancy(member, 20); });
    copyOf(typeKey(1), "Second");
    saveAndReopen();
    // Canada lifts the 30 psf of both types to 40. On the way back the saved 40 stays, as it may
    // have been typed. Both types have to go this way, or two equal ones would end with different
    // loads.
    for (const std::int32_t code : {NBC2015, IBC2009}) {
        workspace.edit([code](Editing member) { chooseBuildingCode(member, code); });
        EXPECT_TRUE(workspace.SaveProjectFile());
    }
    for (const std::int32_t type : {1, 2}) {
        workspace.openNode(typeKey(type));
        EXPECT_EQ(record().AppLiveLoad, 40) << type;
    }
}

TEST_F(WorkspaceTest, WhatNobodyHasChangedHereIsShownAndDesignedAsOthersHaveSavedIt) {
    copyOf(typeKey(1), "Second");
    saveAndReopen();
    workspace.openNode(typeKey(1));
    // The ways in which a user comes to look at a type again. Each must take up what the file has
    // meanwhile.
    const std::function<void()> looks[] = {
        [&] { workspace.refresh(); },
        [&] { EXPECT_TRUE(designMember(workspace)); },
        [&] { EXPECT_TRUE(workspace.SaveProjectFile()); },
        [&] { workspace.openNode(rootKey); },
        [&] {
            workspace.openNode(typeKey(2));
            workspace.openNode(typeKey(1));
        },
    };
    float feet = 10;
    for (const auto& look : looks) {
        // The trace also counts: the looks get 11, 12, 13, 14 and 15 feet, so each finds a span
        // that the one before cannot have left.
        SCOPED_TRACE(++feet);
        ASSERT_TRUE(designMember(workspace)) << told();
        changeFile("UPDATE Spans SET Mark = 'B1', Span1 = " + platform::plain(feet) + " WHERE SpanID = 1");
        look();
        EXPECT_EQ(record().Span[1], feet);
        workspace.refresh();  // there is nothing new any more
        EXPECT_EQ(record().Span[1], feet);
        // Only the second look designs by itself, with the new span. After the others the old
        // results must be gone.
        EXPECT_EQ(workspace.results().has_value(), &look == &looks[1]);
        EXPECT_EQ(workspace.outline().folders[0].types[0].name, "B1");
    }

    span("9");
    changeFile("UPDATE Spans SET Span1 = 12 WHERE SpanID = 1");
    // With the 9 unsaved, the own entry wins over the 12 in the file. The save, looks[2], is left
    // out because it settles the conflict, which is checked below.
    for (const auto& look : {looks[0], looks[1], looks[3], looks[4]}) {
        look();
        EXPECT_EQ(record().Span[1], 9);
    }
    told();
    EXPECT_TRUE(workspace.SaveProjectFile());
    EXPECT_TRUE(told().ends_with("What you have entered is a second type now, below it."));
    // M1 keeps what the colleague has saved, and the own entry becomes M3, directly below it and
    // shown. Neither span is lost.
    EXPECT_EQ(tree(), "P1 New Folder (M1 B1, M3 B1*, M2 Second) ");
    EXPECT_EQ(record().Span[1], 9);
    workspace.openNode(typeKey(1));
    EXPECT_EQ(record().Span[1], 12);
}

// As a roof load the snow would count less.
TEST_F(WorkspaceTest, OpeningATypeLeavesItsLoadsAsTheyAreAndRefusesAMixture) {
    workspace.edit(chooseRoof);
    record().Loading.Append({.StartingLL = 60, .EndingLL = 60, .EndLocation = 20, .LoadDurationIndex = Snow});
    saveAndReopen();
    // Opening must not turn the snow into a roof load to suit the occupancy. The design refuses
    // the mixture instead, and the user decides.
    EXPECT_EQ(record().Loading.row(1).LoadDurationIndex, Snow);
    EXPECT_FALSE(designMember(workspace));
    EXPECT_EQ(told(), "Cannot mix snow and roof load durations. Choose a snow roof as the occupancy.");
    EXPECT_FALSE(workspace.document().HasChanged());
}

TEST_F(WorkspaceTest, ARefusedEditIsToldAndUndone) {
    int edits = 0;
    workspace.onChanged([&] { ++edits; });
    // Changes the type, the project and the code before it fails, so that undoing has to reach all
    // three.
    EXPECT_FALSE(workspace.edit([](Editing member) {
        member.input().AppLiveLoad(100);
        member.input().ProjectDesigner("Ann");
        member.document.BuildingCode(NBC2015);
        throw platform::Error(0x4000, "No.");
    }));
    EXPECT_EQ(told(), "No.");
    // Listeners hear of a refused edit too, and once, so that a window can show the former values
    // again.
    EXPECT_EQ(edits, 1);
    EXPECT_FALSE(workspace.document().HasChanged());
    EXPECT_EQ(properties.DesignsMethod(), IBC2009);
    EXPECT_EQ(workspace.document().OutputData().Design().AppLiveLoad, 40);
}

TEST_F(WorkspaceTest, ResultsLastAsLongAsTheMemberIsTheSame) {
    // Results stay where the record ends up the same or where the design does not use what has
    // changed. Each case designs first, because the one before may have dropped the results.
    const struct {
        const char* name;
        std::function<void(Editing)> change;
        bool stay;
    } cases[] = {
        {"the same span", [](Editing m) { enterSpan(m, 1, "20"); }, true},
        {"a refused span", [](Editing m) { enterSpan(m, 1, "0"); }, true},
        {"the designer", [](Editing m) { m.input().ProjectDesigner("Ann"); }, true},
        {"another span", [](Editing m) { enterSpan(m, 1, "16"); }, false},
        {"a load", [](Editing m) { m.input().AppLiveLoad(50); }, false},
        {"the building code", [](Editing m) { m.document.BuildingCode(IBC2021); }, false},
        {"a new analysis", [](Editing m) { m.document.OutputData().ResetAnalysis(false); }, false},
        {"several picks", [](Editing m) { m.document.OutputData().DepthList = "12|14"; }, false},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        ASSERT_TRUE(designMember(workspace)) << told();
        workspace.edit(c.change);
        EXPECT_EQ(workspace.results().has_value(), c.stay);
    }
}

// Both edits take the rows of the application loads away, which the sheet lists, and leave the record as it
// was.
TEST_F(WorkspaceTest, ResultsGoWithTheLoadsOfTheSheet) {
    // One load per spacing and one that is not, together in the first case, make pickSpacings
    // refuse.
    const auto addLoad = [](Editing member, bool perSpacing) {
        member.record().Loading.Append({.StartingDL = 10, .EndLocation = 8, .UseOC = perSpacing});
    };
    const struct {
        const char* name;
        std::function<void(Editing)> prepare, edit;
    } cases[] = {
        {"a refused search", [&](Editing m) { addLoad(m, true), addLoad(m, false); },
         [](Editing m) { pickSpacings(m, {0}); }},
        {"a length that an older file has rounded", [](Editing m) { m.record().Span[1] = 15.3333f; },
         [](Editing m) { enterSpan(m, 1, "15 4"); }},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        // Drops the loads and the span of the case before.
        workspace.open(path);
        workspace.edit(c.prepare);
        ASSERT_TRUE(designMember(workspace)) << told();
        workspace.edit(c.edit);
        EXPECT_FALSE(workspace.results());
    }
}

TEST_F(WorkspaceTest, CommentsOfAFolderOutliveEveryCommand) {
    changeFile("UPDATE Project SET \"Desc\" = 'East wing'");
    // The workspace had read the folder before it had this text. Opened again it knows the text,
    // and saving the new name must not lose it.
    workspace.open(path);
    rename(folderKey(1), "Level 2");
    designMember(workspace);
    saveAndReopen();
    EXPECT_EQ(workspace.document().InputData().InputProject()->ProjectDesc, "East wing");
}

}  // namespace
}  // namespace selvara
