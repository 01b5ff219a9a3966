/*
 * Runs the commands on a workspace with one folder and one type, and compares the tree as text.
 * There P and M stand before the ids of folders and types, a star marks the shown type, and a
 * negative id belongs to a node that isn't saved yet. What the user would type or answer is queued
 * in the host beforehand, and told() gives the messages. Cases that concern the file save and
 * reopen it, and those on new types compare the record with that of the type it came from.
 */
#include "WorkspaceTest.h"
#include "member/editing/KindEdits.h"
#include "member/editing/LoadEdits.h"

namespace selvara {
namespace {

using platform::answerNo;
using platform::answerYes;
using TreeCommands = WorkspaceTest;

TEST_F(TreeCommands, NamesAreCleanedCutAndStored) {
    rename(rootKey, "J/7");
    rename(folderKey(1), "A/B:C");
    // The "<" goes first and the cut to 50 comes after it, so 50 of the 60 letters remain and not
    // 49.
    rename(typeKey(1), ("<" + std::string(60, 'x')).c_str());
    // Held by value, to compare it with the outline that is read from the file again.
    const Outline renamed = workspace.outline();
    EXPECT_EQ(renamed.jobNumber, "J7");
    EXPECT_EQ(tree(), "P1 ABC (M1 " + std::string(50, 'x') + "*) ");
    saveAndReopen();
    EXPECT_EQ(workspace.outline(), renamed);
}

TEST_F(TreeCommands, ANewFolderGetsItsKeysWithTheSaveAndStaysShown) {
    copyOf(typeKey(1), "Second");
    saveAndReopen();
    newFolder("Roof");
    // Both ids are -3 because the highest one in the outline is that of type 2, although there is
    // only one folder.
    EXPECT_EQ(tree(), "P1 New Folder (M1 New Type, M2 Second) P-3 Roof (M-3 Type*) ");
    renameSelected(workspace, "R1");
    EXPECT_TRUE(workspace.SaveProjectFile());
    // With the save each kind goes on from its own last key: the folder becomes 2 and the type 3.
    // The selection has to follow from -3 to 3.
    EXPECT_EQ(tree(), "P1 New Folder (M1 New Type, M2 Second) P2 Roof (M3 R1*) ");
    EXPECT_EQ(workspace.selected(), typeKey(3));
    EXPECT_FALSE(workspace.document().HasChanged());
    EXPECT_EQ(told(), "");
}

TEST_F(TreeCommands, NothingIsAddedWithoutANameOrOnTheWrongNode) {
    // No text stands for a cancelled box. The root is selected here, which is also why the next
    // two commands refuse.
    host.texts = {std::nullopt};
    EXPECT_FALSE(addFolder(workspace));
    EXPECT_FALSE(addType(workspace));
    EXPECT_FALSE(copyType(workspace));
    // The question mark is lost in cleaning, so it leaves as little of a name as a blank does.
    for (const char* nothing : {"", " ", "?"}) newFolder(nothing);
    workspace.openNode(folderKey(1));
    // A good name is ready, so that only the selected folder can be the reason for the refusal.
    host.texts = {"Roof"};
    EXPECT_FALSE(addFolder(workspace));
    EXPECT_EQ(told(), "");
    rename(folderKey(1), " ");
    rename(typeKey(1), "?");
    EXPECT_EQ(told(), "A folder needs a name.|A type needs a name.");
    EXPECT_EQ(tree(), "P1 New Folder (M1 New Type*) ");
    // A refused name must not leave the document marked as changed.
    EXPECT_FALSE(workspace.document().HasChanged());
}

// A roof joist with nothing at its default.
void makeUnusual(Editing member) {
    chooseRoof(member);
    enterSlope(member, "3.5");
    enterOverhang(member, rightEnd, "2");
    clsInput& record = member.record();
    record.UnBracedTop = 48;
    record.LLDefl = 420;
    record.Multiple = 2;
    record.Tributary = 1.6f;
    record.SType[1] = supportOnBeam;
    record.AppLiveLoad = 33;
    // The type is 20 ft long, so both holes lie in its span. In a new span of 15 ft only the one
    // at 8 is left.
    for (const float place : {8, 18})
        member.input().AppendHole({.Shape = roundHole, .Height = 3, .Location = place});
}

TEST_F(TreeCommands, ANewFolderKeepsTheChoicesOfTheShownTypeAndNotItsLengths) {
    ASSERT_TRUE(workspace.edit(makeUnusual));
    newFolder("Roof");
    saveAndReopen();
    workspace.openNode(folderKey(2));
    const clsInput& added = record();
    // These are choices that startLike lists. The values differ from the defaults, so that a field
    // missing from that list would show.
    EXPECT_EQ(std::tuple(added.AppMemUse, added.Product, added.Depth, added.Multiple, added.Slope,
                         added.UnBracedTop, added.LLDefl),
              std::tuple("Roof Joist", "210", 14, 2, 3.5f, 48, 420));
    // The overhang and the holes stay behind, and the spacing is 16 / 12 ft again instead of the
    // 1.6 that was entered. The roof class remains.
    EXPECT_EQ(
        std::tuple(added.Span[1], added.OHRight, added.Tributary, added.Holes.Count(), added.AppClassID),
        std::tuple(15, 0, 16 / 12.0f, 0, 22));
    EXPECT_EQ(told(), "");
}

TEST_F(TreeCommands, TheTrussOfANewFolderSpansClearLikeTheShownOne) {
    ASSERT_TRUE(workspace.edit([](Editing member) {
        chooseKind(member, Kind::parallelTruss);
        enterAppLoad(member, AppLoad::roaming, "200");
    }));
    newFolder("Trusses");
    // The new folder's type starts from a fresh record, so this can only have come from the shown
    // truss.
    EXPECT_TRUE(record().ClearSpan);
    EXPECT_EQ(record().AppRoamingLoad, 200);
}

TEST_F(TreeCommands, ANewTypeIsTheShownOneWithAFirstSpan) {
    ASSERT_TRUE(workspace.edit(makeUnusual));
    workspace.openNode(folderKey(1));
    ASSERT_TRUE(addType(workspace));
    EXPECT_EQ(tree(), "P1 New Folder (M1 New Type, M-2 New Type*) ");
    const clsInput& added = record();
    // One of the two holes is left, as the other lay at 18 ft. Unlike in a new folder, the spacing
    // of 1.6 comes along, because the type starts as a copy.
    EXPECT_EQ(std::tuple(added.OHRight, added.SType[1], added.Holes.Count(), added.Tributary, added.Slope,
                         added.UnBracedTop, added.LLDefl),
              std::tuple(0, supportOnBeam, 1, 1.6f, 3.5f, 48, 420));
    // The two plies become one, the performance check is switched on, and a roof isn't glued.
    EXPECT_EQ(std::tuple(added.Span[1], added.Multiple, added.CheckPerformance, added.Glued),
              std::tuple(15, 1, true, false));
    EXPECT_EQ(told(), "");
    // Changing the copy must not reach back into its origin, which keeps its 20 ft.
    workspace.openNode(typeKey(1));
    EXPECT_EQ(record().Span[1], 20);
}

// 100 plf in place of the floor load, an upward dead load and a post: the new type has its own floor load.
TEST_F(TreeCommands, NothingThatRelievesTheShownTypeComesAlongToANewOne) {
    // Of these four rows only the last, a post that presses down, adds to what the type carries.
    // The first takes the place of the floor load and the next two pull upwards.
    workspace.edit([](Editing member) {
        clsLoading& loads = member.record().Loading;
        loads.Append({.StartingLL = 100, .EndingLL = 100, .EndLocation = 20, .AddOrReplace = 1});
        loads.Append({.TypeCode = "T", .EndingDL = -50, .EndLocation = 10});
        loads.Append({.TypeCode = "P", .StartingDL = -300, .StartLocation = 5});
        loads.Append({.TypeCode = "P", .StartingLL = 800, .StartingDL = 200, .StartLocation = 5});
    });
    for (const bool isNew : {false, true}) {
        // Type 1 is shown again each time, or the second round would start from the copy made in
        // the first.
        workspace.openNode(typeKey(1));
        if (isNew) workspace.openNode(folderKey(1));
        ASSERT_TRUE(isNew ? addType(workspace) : copyType(workspace));
        const std::vector<LoadRow>& loads = record().Loading.rows();
        // The copy is the counter-check: it keeps all four rows, so it is the new type alone that
        // drops three.
        EXPECT_EQ(loads.size(), isNew ? 1 : 4);
        EXPECT_EQ(loads.back().StartingLL, 800);
    }
}

// An overhang of 2 ft, spans of 12 and 10, and another overhang. Rows go with what they stand on, but a post
// over the inner support comes along, and what reached that support reaches the end of the new span.
TEST_F(TreeCommands, ANewTypeHasOneSpanAndWhatStandsOnIt) {
    workspace.openNode(typeKey(1));
    workspace.edit([](Editing member) {
        enterSpan(member, 1, "12");
        enterSpan(member, 2, "10");
        chooseSupport(member, 3, 1);
        enterOverhang(member, leftEnd, "2");
        enterOverhang(member, rightEnd, "2");
        clsLoading& loads = member.record().Loading;
        // Places count from the left tip: the supports stand at 2, 14 and 24 ft and the right tip
        // is at 26. So these posts stand on the tip, in the first span, over the inner support, in
        // the second span and on the other tip.
        for (const float place : {0, 7, 14, 20, 26})
            loads.Append({.TypeCode = "P", .StartingLL = 100 + place, .StartLocation = place});
        // It ends just at the inner support, while the next one lies wholly beyond it.
        loads.Append({.StartingLL = 50, .EndingLL = 50, .EndLocation = 14});
        loads.Append({.StartingLL = 60, .EndingLL = 60, .StartLocation = 16, .EndLocation = 26});
        for (const float place : {8, 20})
            member.input().AppendHole({.Shape = roundHole, .Height = 3, .Location = place});
    });
    // A copy, because record() gives the new type once that is shown.
    const clsInput shown = record();
    ASSERT_TRUE(addType(workspace));
    const clsInput& added = record();
    EXPECT_EQ(std::tuple(added.Span[1], added.Span[2], added.OHLeft, added.OHRight, added.SType[3]),
              std::tuple(15, 0, 0, 0, 0));
    std::string rows;
    // The row of the application load is left out, since it isn't one of those entered above.
    for (const LoadRow& load : added.Loading.rows())
        if (!load.ApplicationLoad)
            rows += platform::plain(load.StartingLL) + " at " + platform::plain(load.StartLocation) + " to " +
                    platform::plain(load.EndLocation) + ", ";
    for (const HoleRow& hole : added.Holes.rows()) rows += "hole at " + platform::plain(hole.Location);
    // With the left overhang of 2 ft gone each place is 2 less: the posts move from 7 to 5 and
    // from 14 to 12, the hole from 8 to 6. The line load that reached the support is drawn out to
    // the new end at 15. A post has no end, hence the 0.
    EXPECT_EQ(rows, "107 at 5 to 0, 114 at 12 to 0, 50 at 0 to 15, hole at 6");
    EXPECT_EQ(told(), "");
    workspace.openNode(typeKey(1));
    // The values and the rows are compared apart, as the cast leaves only the part of the record
    // that MemberValues holds.
    EXPECT_EQ(static_cast<const MemberValues&>(record()), static_cast<const MemberValues&>(shown));
    EXPECT_EQ(record().Loading.rows(), shown.Loading.rows());
}

TEST_F(TreeCommands, WhatReachesTheInnerSupportReachesTheEndOfANewType) {
    workspace.openNode(typeKey(1));
    workspace.edit([](Editing member) {
        enterSpan(member, 1, "12");
        enterSpan(member, 2, "10");
        // The row ends at the inner support, 12 ft from the start. There is no overhang here, so
        // nothing is shifted and only the stretching to 15 ft is tested.
        member.record().Loading.Append({.StartingLL = 50, .EndingLL = 50, .EndLocation = 12});
    });
    ASSERT_TRUE(addType(workspace));
    EXPECT_EQ(record().Loading.row(1).EndLocation, 15);
}

// What a beam carries was chosen for it alone, but the snow is that of the site.
TEST_F(TreeCommands, ANewBeamHasNoWidthYetAndTheSnowOfTheShownOne) {
    workspace.edit([](Editing member) {
        chooseKind(member, Kind::beam);
        chooseRoof(member);
        chooseOccupancy(member, 32);  // 60 psf
        // Differs from the 60 of the class, so a new type that took its load from the class alone
        // would be noticed.
        enterAppLoad(member, AppLoad::live, "65");
        member.record().Tributary = 2;
    });
    for (const bool inNewFolder : {false, true}) {
        workspace.openNode(folderKey(1));
        // Both ways of adding must give the same beam. The cast is there because both branches of
        // the conditional have to be void.
        inNewFolder ? newFolder("Roof") : static_cast<void>(addType(workspace));
        EXPECT_EQ(std::tuple(record().Tributary, record().AppClassID, record().AppLiveLoad),
                  std::tuple(0, 32, 65));
    }
}

// The beam below the joists carries what they do. A porch roof beside them doesn't.
TEST_F(TreeCommands, ANewTypeHasTheHeavierOfTheUsualLoadsAndThoseOfTheShownOne) {
    constexpr std::int32_t livingAreas = 19, attic = 21, roof = 22, snow25 = 27, school = 35, wind = 40;
    using Loads = std::array<float, 4>;  // live, dead, partition and concentrated
    // Each case enters a dead load of 15 psf and then one more load; kept is the class the new
    // type should have. The attic falls back to living areas with their 40 psf, but brings its
    // partitions and its 200 lb. The 12 psf of the school gives way to the usual 15. Little snow
    // stays at 15, and under wind the roof returns to its usual 20.
    const struct {
        const char* name;
        std::int32_t occupancy;
        AppLoad load;
        const char* typed;
        std::int32_t kept;
        Loads loads;
    } cases[] = {
        {"a deck", livingAreas, AppLoad::live, "60", livingAreas, {60, 15, 0, 0}},
        {"under tiles", livingAreas, AppLoad::dead, "25", livingAreas, {40, 25, 0, 0}},
        {"with partitions", school, AppLoad::dead, "12", school, {40, 15, 15, 1000}},
        {"lighter than usual", attic, AppLoad::partition, "20", livingAreas, {40, 15, 20, 200}},
        {"a roof", roof, AppLoad::live, "33", roof, {33, 15, 0, 300}},
        {"little snow", snow25, AppLoad::live, "15", snow25, {15, 15, 0, 0}},
        {"wind alone", wind, AppLoad::live, "60", roof, {20, 15, 0, 300}},
    };
    for (const auto& c : cases)
        for (const bool inNewFolder : {false, true}) {
            SCOPED_TRACE(c.name);
            // The use follows from the class that is kept. The attic thus counts as a floor, since
            // living areas take its place.
            const bool isFloor = c.kept == livingAreas || c.kept == school;
            workspace.openNode(typeKey(1));
            workspace.edit([&](Editing member) {
                enterSpan(member, 1, "15");  // so nothing but its loads may differ
                changeUse(member, isFloor);
                chooseOccupancy(member, c.occupancy);
                // All cases share type 1, so the dead load that an earlier one typed, such as the
                // 25, has to be set back.
                enterAppLoad(member, AppLoad::dead, "15");
                enterAppLoad(member, c.load, c.typed);
            });
            inNewFolder ? newFolder("Porch") : static_cast<void>(addType(workspace));
            const clsInput& added = record();
            EXPECT_EQ(added.AppClassID, c.kept);
            EXPECT_EQ((Loads{added.AppLiveLoad, added.AppDeadLoad, added.AppPartitionLoad,
                             1.0f * added.AppSafeLoad}),
                      c.loads);
            // The design has to hold the same loads as the record, or the type would be designed
            // for others than it shows.
            const IDesign& design = workspace.member().design();
            EXPECT_EQ(
                (Loads{design.AppLiveLoad, design.AppDeadLoad, design.AppPartitionLoad, design.AppSafeLoad}),
                c.loads);
            if (!isFloor) continue;
            // A floor's heavier loads belong to that use only. Turned into a roof, the new type
            // has the usual 20 and 15 psf, even after a deck of 60.
            workspace.edit(chooseRoof);
            EXPECT_EQ(std::tuple(added.AppClassID, added.AppLiveLoad, added.AppDeadLoad),
                      std::tuple(roof, 20, 15));
        }
}

TEST_F(TreeCommands, ACopyStillKnowsWhatItsTypeWasAsABeamAndAsARoofAndANewTypeDoesNot) {
    // Leaves two things behind that the type no longer shows: a lateral support from its time as a
    // beam and a live load of 60 psf from its time as a roof.
    workspace.edit([](Editing member) {
        chooseKind(member, Kind::beam);
        enterLateralSupport(member, bottomEdge, "48");
        chooseKind(member, Kind::joist);
        chooseRoof(member);
        enterAppLoad(member, AppLoad::live, "60");
        chooseFloor(member);
    });
    for (const bool isNew : {false, true}) {
        workspace.openNode(typeKey(1));
        if (isNew) workspace.openNode(folderKey(1));
        ASSERT_TRUE(isNew ? addType(workspace) : copyType(workspace));
        workspace.edit([](Editing member) { chooseKind(member, Kind::beam); });
        // Going back brings up the 48 for the copy. A new type has forgotten it, because
        // startWithLoads clears what was left by another use.
        EXPECT_EQ(record().UnBracedBottom, isNew ? 0 : 48);
        workspace.edit(chooseRoof);
        EXPECT_EQ(record().AppLiveLoad, isNew ? 20 : 60);
    }
}

TEST_F(TreeCommands, ACopyIsNamedAfterItsType) {
    // The second name loses its blanks before the ending is added. The third already has the
    // ending, in other letters, and stays as it is down to its last blank.
    for (const auto& [name, copy] :
         {std::pair{"Beam", "Beam copy"}, {"Beam  ", "Beam copy"}, {"Beam Copy ", "Beam Copy "}}) {
        rename(typeKey(1), name);
        ASSERT_TRUE(copyType(workspace));
        EXPECT_EQ(record().Mark, copy);
        // The outline has to show the same name as the record, and the copy has to stand last in
        // its folder.
        EXPECT_EQ(workspace.outline().folders[0].types.back().name, copy);
        EXPECT_EQ(workspace.outline().folders[0].types.back().image, "TypeJoist");
    }
}

TEST_F(TreeCommands, DeletingAsksAndShowsANeighbour) {
    copyOf(typeKey(1), "Second");
    copyOf(typeKey(1), "Third");
    // Saved in stages, so that the steps meet types and folders with final keys and one pair, -5,
    // that has none yet.
    workspace.SaveProjectFile();
    newFolder("Roof");
    workspace.SaveProjectFile();
    newFolder("Unsaved");
    // The steps build on each other: each starts from the tree the one before left. Type 2 gives
    // way to the one below it, and a no to the folder selects its first type. The only type of the
    // unsaved folder takes two answers, one for itself and one for the folder. At the last folder
    // there is just a notice to close.
    const struct {
        void (*command)(Workspace&);
        NodeKey node;
        std::deque<int> answers;
        const char* tree;
    } steps[] = {
        {deleteType,
         typeKey(2),
         {answerNo},
         "P1 New Folder (M1 New Type, M2 Second*, M3 Third) P2 Roof (M4 Type) P-5 Unsaved (M-5 Type) "},
        {deleteType,
         typeKey(2),
         {answerYes},
         "P1 New Folder (M1 New Type, M3 Third*) P2 Roof (M4 Type) P-5 Unsaved (M-5 Type) "},
        {deleteFolder,
         folderKey(1),
         {answerNo},
         "P1 New Folder (M1 New Type*, M3 Third) P2 Roof (M4 Type) P-5 Unsaved (M-5 Type) "},
        {deleteType,
         typeKey(-5),
         {answerYes, answerYes},
         "P1 New Folder (M1 New Type, M3 Third) P2 Roof (M4 Type*) "},
        {deleteFolder, folderKey(1), {answerYes}, "P2 Roof (M4 Type*) "},
        {deleteType, typeKey(4), {platform::answerOK}, "P2 Roof (M4 Type*) "},
        {deleteFolder, folderKey(2), {platform::answerOK}, "P2 Roof (M4 Type*) "},
    };
    for (const auto& step : steps) {
        SCOPED_TRACE(step.tree);
        workspace.openNode(step.node);
        host.answers = step.answers;
        host.asked.clear();
        step.command(workspace);
        // As many boxes as answers: a question too many or one left out would show here, even if
        // the tree came out right.
        EXPECT_EQ(host.asked.size(), step.answers.size());
        for (const auto& box : host.asked)  // a stray Enter deletes nothing
            EXPECT_EQ((box.style & platform::boxYesNo) != 0, (box.style & platform::boxSecondIsDefault) != 0);
        EXPECT_EQ(tree(), step.tree);
    }
    EXPECT_EQ(told(), "This is the last folder in the current project. It cannot be deleted.");
    EXPECT_TRUE(workspace.SaveProjectFile());
    EXPECT_EQ(tree(), "P2 Roof (M4 Type*) ");
    // Opened anew from the file, since what was deleted could otherwise be missing from the
    // outline alone.
    workspace.open(path);
    EXPECT_EQ(tree(), "P2 Roof (M4 Type*) ");
}

TEST_F(TreeCommands, ATickGoesDownAndNeverUp) {
    copyOf(typeKey(1), "Second");
    newFolder("Roof");
    Outline& outline = workspace.outline();
    outline.tick(folderKey(1), true);
    EXPECT_EQ(outline.CountCheckedTypes(), 2);
    // Takes one type out of the count, 2 to 1, but leaves the tick of its folder. The root wasn't
    // ticked by its folder either.
    outline.tick(typeKey(1), false);
    EXPECT_EQ(std::tuple(outline.CountCheckedTypes(), outline.folders[0].ticked, outline.ticked),
              std::tuple(1, true, false));
    outline.tick(rootKey, true);
    EXPECT_EQ(outline.CountCheckedTypes(), 3);
    // Under a ticked root the type of a new folder counts at once: 3 and 1 make 4.
    newFolder("Porch");
    EXPECT_EQ(outline.CountCheckedTypes(), 4);
}

TEST_F(TreeCommands, TheJobNumberIsSavedWhicheverFolderHasOtherChanges) {
    newFolder("Roof");
    EXPECT_TRUE(workspace.SaveProjectFile());
    // Gives folder 1 a change of its own, while the job number is entered after a type of folder 2
    // was opened. The save has to store both.
    rename(folderKey(1), "Floor");
    workspace.openNode(typeKey(2));
    rename(rootKey, "J7");
    saveAndReopen();
    EXPECT_EQ(workspace.outline().jobNumber, "J7");
}

TEST_F(TreeCommands, WhatIsSavedKeepsItsPlaceAndItsTick) {
    copyOf(typeKey(1), "A");
    newFolder("B");
    // The names are out of alphabetical order and A occurs twice, as a type and as a folder, so
    // sorting or matching by name would upset the tree.
    newFolder("A");
    workspace.outline().tick(rootKey, true);
    EXPECT_TRUE(workspace.SaveProjectFile());
    EXPECT_EQ(tree(), "P1 New Folder (M1 New Type, M2 A) P2 B (M3 Type) P3 A (M4 Type*) ");
    // The new nodes get other ids with the save, and their ticks have to move along: two types in
    // the first folder and one in each of the others.
    EXPECT_EQ(workspace.outline().CountCheckedTypes(), 4);
    for (const FolderNode& folder : workspace.outline().folders) EXPECT_TRUE(folder.ticked);
}

}  // namespace
}  // namespace selvara
