/*
 * Runs the editor on the job file of a fixture, and checks what it shows, what it tells the user
 * and what it leaves in the file. Columns are changed before an editor is made, because it reads
 * its loads at that moment and works on that list. stored() shows the outcome once the editor has
 * been closed or has gone. said() hands over the messages that have come since it was last asked,
 * so an empty answer means that nothing new was told.
 */
#include "LoadEditor.h"

#include <cmath>
#include <filesystem>
#include <numbers>

#include "LoadPicture.h"
#include "platform/testing/RecordingCanvas.h"
#include "truss/services/InstalledFiles.h"
#include "truss/testing/DialogTest.h"

namespace trelvapi {
namespace {

using namespace platform;
namespace field = LoadFields;

// Truss A: chords from 0.25 to 287.75 on top; 1000 lb at 72, and 5 lb/in from 96 to 192.
class LoadEditing : public DialogTest {
protected:
    LoadEditing() : DialogTest(Fixture::trussA) {
        // Locations are held within these chord ends, so they are worked out before any editor is
        // made. A test that needs another chord overwrites them.
        for (const End end : bothEnds) {
            records.input[end].TopChordEnd = EndChordPosition(records.input, end, Chord::top);
            records.input[end].BottomChordEnd = EndChordPosition(records.input, end, Chord::bottom);
        }
    }

    // Writes to the table directly, and so can set up combinations that an edit would repair.
    void changeFirstLoad(const std::string& columns) {
        job.JobDB.file().run({"UPDATE LoadGroupDetail SET " + columns + " WHERE LoadNumber = 1"});
    }
    // Reads through tables of its own, so that the answer comes from the file and not from an
    // editor's list.
    std::vector<LoadGroupDetail> stored() { return LoadTables(engine.units, job, 1).loads(1); }

    static void chooseType(LoadEditor& editor, LoadType type) { editor.choose(field::type, numberOf(type)); }
    static std::vector<int> codes(const LoadEditor& editor, const LoadList& list) {
        std::vector<int> offered;
        for (const TableEntry& entry : editor.entries(list)) offered.push_back(entry.DIndex);
        return offered;
    }
};

TEST_F(LoadEditing, MagnitudesAreShownInTheUsersUnitsAndStoredInPoundsAndInches) {
    LoadEditor editor(engine, 1);
    EXPECT_EQ(editor.text(field::startDead), "1000");
    editor.go(1);
    // 5 lb/in are 5 * 12 = 60 lb/ft. Below, 24.04 is taken as 24.0 and stored as 24 / 12 = 2, and
    // a blank entry is accepted without an error.
    EXPECT_EQ(editor.text(field::startLive), "60");
    editor.enter(field::startDead, "24.04");
    editor.enter(field::endDead, " ");
    EXPECT_TRUE(editor.close());

    EXPECT_DOUBLE_EQ(stored()[0].StartDeadLoad, 1000);
    EXPECT_DOUBLE_EQ(stored()[1].StartLiveLoad, 5);
    EXPECT_DOUBLE_EQ(stored()[1].StartDeadLoad, 2);
    EXPECT_EQ(stored()[1].ACM, MagnitudeUnits::internal);
}

TEST_F(LoadEditing, MetricEntriesAreConverted) {
    host.change(unitsFile,
                "UPDATE UserUnits SET Length_Index = 3, Force_Index = 2, Force_Units = 'KN', "
                "Force_Factor = 224.80894");
    // The units were read before the table was changed, so they are loaded again, and before the
    // editor converts the file with them.
    engine.units.LoadUnitSettings();
    LoadEditor editor(engine, 1);
    EXPECT_EQ(editor.entries(field::units).back().Text, "KN");
    // 1000 / 224.80894 is 4.448, shown as 4.45. The other way, 10 KN become 2248.09 pounds, and
    // 2540 millimetres become 2540 / 25.4 = 100 inches.
    EXPECT_EQ(editor.text(field::startDead), "4.45");
    editor.enter(field::startLive, "10");
    editor.enter(field::start, "2540");
    editor.close();

    EXPECT_NEAR(stored()[0].StartLiveLoad, 2248.09, 0.01);
    // The close tolerance shows that the full value was kept: the 4.45 on the screen would come
    // back as 1000.4.
    EXPECT_NEAR(stored()[0].StartDeadLoad, 1000, 1e-9);
    EXPECT_NEAR(stored()[0].LoadStartLocation, 100, 1e-4);
}

TEST_F(LoadEditing, AnEditorThatIsNotClosedLeavesTheFileAsItWas) {
    const std::vector<LoadGroupDetail> before = stored();
    {
        LoadEditor editor(engine, 1);
        editor.enter(field::startDead, "10");
        editor.add();

        // This copy is what a kill would leave behind.
        const Path file = job.JobDB.file().path(), left = host.folders.path() / "left";
        // The whole folder is copied, so that whatever the database keeps beside the job file goes
        // along. Opened from there, the loads must be the old ones, although edits were already
        // written.
        std::filesystem::copy(file.parent_path(), left);
        JobFile afterKill = openJobFile(left / file.filename());
        EXPECT_EQ(LoadTables(engine.units, afterKill, 1).loads(1), before);
    }
    EXPECT_EQ(stored(), before);
}

TEST_F(LoadEditing, ShowingChangesNothingButAnEditBringsTheLoadWithinItsLimits) {
    // Type 10 does not allow these values: its start magnitudes end at 1000, its side views are 1
    // to 4, and its reference goes back to 1. An editor that only shows the load has to leave them
    // alone.
    changeFirstLoad(
        "LoadTypeID = 10, StartDeadLoad = 1500.123456, LoadAppliedToID = 7, ReferenceLocationID = 2");
    const std::vector<LoadGroupDetail> before = stored();
    {
        LoadEditor editor(engine, 1);
        EXPECT_EQ(editor.text(field::startDead), "1500.1");
        EXPECT_EQ(codes(editor, field::sideView), (std::vector{1, 2, 3, 4, 7}));
        editor.go(1);
        // The value is the one already there, so this counts as no change, and close() rolls back.
        editor.enter(field::startLive, "60");
        EXPECT_FALSE(editor.close());
    }
    EXPECT_EQ(stored(), before);

    LoadEditor editor(engine, 1);
    // Only the comment is entered, yet the magnitude, the side view and the reference are repaired
    // with it. The leading blanks go before the 25 characters are counted.
    editor.enterComment("  A comment of more than 25 characters");
    EXPECT_EQ(editor.load().LoadComment, "A comment of more than 25");
    EXPECT_EQ(editor.load().StartDeadLoad, 1000);
    EXPECT_EQ(editor.load().LoadAppliedToID, 1);
    EXPECT_EQ(editor.load().ReferenceLocationID, 1);
}

TEST_F(LoadEditing, MagnitudesStopAtTheirLimitsWithoutAWord) {
    struct Case {
        LoadType type;
        Quantity units;
        LoadField box;
        const char *typed, *shown;
    };
    // The limit depends on the type and the box: 99999 upwards and -9999 downwards in the first
    // rows, but 1000 either way for the start of a roaming load. Its end dead load takes 1500 as
    // typed.
    const Case cases[] = {
        // clang-format off
        {LoadType::point,   Quantity::force,    field::startLive, "200000",  "99999"},
        {LoadType::uniform, Quantity::lineLoad, field::startDead, "200000",  "99999"},
        {LoadType::tapered, Quantity::areaLoad, field::endLive,   "200000",  "99999"},
        {LoadType::tapered, Quantity::areaLoad, field::endDead,   "-200000", "-9999"},
        {LoadType::roaming, Quantity::force,    field::startDead, "1500",    "1000" },
        {LoadType::roaming, Quantity::force,    field::startLive, "-1500",   "-1000"},
        {LoadType::roaming, Quantity::force,    field::endDead,   "1500",    "1500" },
        // clang-format on
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.box.name);
        // Goes without close() at the end of each round, so every case starts from the same stored
        // load.
        LoadEditor editor(engine, 1);
        // The type comes before the units, because it decides which units are allowed.
        chooseType(editor, c.type);
        editor.choose(field::units, numberOf(c.units));
        editor.enter(c.box, c.typed);
        EXPECT_EQ(editor.text(c.box), c.shown);
    }
    EXPECT_EQ(said(), "");
}

TEST_F(LoadEditing, WhatCannotBeReadIsToldAndChangesNoLoad) {
    LoadEditor editor(engine, 1);
    const LoadGroupDetail before = editor.load();
    editor.enter(field::startDead, "5 3/8");
    EXPECT_EQ(said(), "'5 3/8' is not a number.");
    editor.enter(field::start, "1-6");
    EXPECT_EQ(said(), "'1-6' is not a length.");
    EXPECT_EQ(editor.load(), before);
    EXPECT_FALSE(editor.close());
}

TEST_F(LoadEditing, LocationsArePutInOrderAndOnTheChord) {
    struct Case {
        LoadType type;
        const char *start, *end;
        double from, to;
    };
    // The chord runs from 0.25 to 287.75. Point and angled loads stop 0.125 inside it, at 0.375
    // and 287.625, and a uniform load 0.00001 inside. 30' are 360 inches, past the right end. A
    // start of 200 and an end of 100 change places, and types without an end keep 0 there.
    const Case cases[] = {
        {LoadType::point, "0", "100", 0.375, 0},
        {LoadType::angled, "30'", "", 287.625, 0},
        {LoadType::uniform, "200", "100", 100, 200},
        {LoadType::uniform, "0", "288", 0.25001, 287.74999},
        {LoadType::roaming, "0", "288", 0.375, 287.74999},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.from);
        LoadEditor editor(engine, 1);
        chooseType(editor, c.type);
        editor.enter(field::start, c.start);
        editor.enter(field::end, c.end);
        EXPECT_NEAR(editor.load().LoadStartLocation, c.from, 1e-9);
        EXPECT_NEAR(editor.load().LoadEndLocation, c.to, 1e-9);
    }
    EXPECT_EQ(said(), "");
}

TEST_F(LoadEditing, AChordWithoutRoomIsTold) {
    // Moves the right end of the top chord onto its left end, so that no place is left for a load.
    // Each entry is told off; the start of 10 is taken all the same, while the end stays at 192.
    records.input.RightEnd.TopChordEnd = 0.25;
    LoadEditor editor(engine, 1);
    editor.go(1);
    editor.enter(field::start, "10");
    editor.enter(field::end, "20");
    EXPECT_EQ(said(), wording(3503) + "\n" + wording(3503));
    EXPECT_EQ(editor.load().LoadStartLocation, 10);
    EXPECT_EQ(editor.load().LoadEndLocation, 192);
}

TEST_F(LoadEditing, AnotherReferenceMovesTheLoadToItsOrigin) {
    LoadEditor editor(engine, 1);
    // Distances now count from the chord's end at 0.25: the load moves there and shows 0, and 24
    // typed next is stored as 24.25.
    editor.choose(field::referencePoint, fromTopChordEnd);
    EXPECT_EQ(editor.load().LoadStartLocation, 0.25);
    EXPECT_EQ(editor.text(field::start), "0");
    editor.enter(field::start, "24");
    EXPECT_EQ(editor.load().LoadStartLocation, 24.25);
    EXPECT_EQ(editor.text(field::start), "24.000\"");

    // An axial load may refer to the right end. A point load may not, so the change of type sets
    // the reference back to 1.
    chooseType(editor, LoadType::axial);
    editor.choose(field::referenceEnd, numberOf(End::right));
    EXPECT_EQ(editor.load().ReferenceLocationID, 2);
    chooseType(editor, LoadType::point);
    EXPECT_EQ(editor.load().ReferenceLocationID, 1);
}

TEST_F(LoadEditing, EachTypeOffersItsOwnChoicesAndRepairsTheOthers) {
    using List = std::vector<int>;
    struct Case {
        int type;
        List units, chords, sideViews;
        int addReplace, sidePicture, endPicture;
    };
    const List two{1, 2}, three{1, 2, 3}, places{1, 2, 3, 4}, directions{5, 6, 7, 8}, one{1};
    const Case cases[] = {
        // clang-format off
        {1,  two,        two,   places,     1, 4,  9 },
        {4,  List{2, 3}, two,   one,        2, 15, 15},
        {5,  one,        two,   directions, 1, 5,  15},
        {6,  one,        two,   one,        1, 15, 15},
        {7,  three,      three, List{2},    1, 15, 15},
        {10, two,        three, places,     1, 4,  9 },
        // clang-format on
    };
    // The load starts with choices of type 3, and each case shows which of them the new type
    // keeps. Side view 4 stays for types 1 and 10 but becomes 5 for type 5, and only type 4 keeps
    // the 2 in AddReplaceID. Picture 15 stands for none.
    changeFirstLoad(
        "LoadTypeID = 3, LoadUnitsID = 2, LoadingChordID = 3, AddReplaceID = 2, LoadAppliedToID = 4");
    for (const Case& c : cases) {
        SCOPED_TRACE(c.type);
        LoadEditor editor(engine, 1);
        editor.choose(field::type, c.type);
        EXPECT_EQ(codes(editor, field::units), c.units);
        EXPECT_EQ(codes(editor, field::chord), c.chords);
        EXPECT_EQ(codes(editor, field::sideView), c.sideViews);
        EXPECT_EQ(editor.load().AddReplaceID, c.addReplace);
        EXPECT_EQ(editor.sidePicture(), c.sidePicture);
        EXPECT_EQ(editor.endPicture(), c.endPicture);
    }

    LoadEditor editor(engine, 1);
    EXPECT_EQ(codes(editor, field::loadClass), (List{2, 3, 4, 5, 6}));
    // The list is built anew for each question, so the same editor follows the building code at
    // once: code 4, the roof load, drops out.
    records.project.ProjectBuildingCode = canadianBuildingCode;
    EXPECT_EQ(codes(editor, field::loadClass), (List{2, 3, 5, 6}));
}

TEST_F(LoadEditing, AnAngleIsStoredInRadiansAndDrawnInItsDirection) {
    LoadEditor editor(engine, 1);
    chooseType(editor, LoadType::angled);
    editor.enter(field::slope, "30");
    EXPECT_NEAR(editor.load().AnglefromHorizontal, std::numbers::pi / 6, 1e-9);
    // Out of range, so the entry is told and the 30 degrees from before stay.
    editor.enter(field::slope, "91");
    EXPECT_TRUE(said().starts_with("Angle, "));
    EXPECT_EQ(editor.text(field::slope), "30.0°");

    // The stored angle remains 30 degrees, and the direction turns it: 180 + 30 = 210, 360 - 30 =
    // 330, 180 - 30 = 150, and 30 itself. drawingAngle() looks the opposite way, hence the half
    // turn that is added; fmod() takes off a full turn.
    for (const auto& [direction, degrees] : {std::pair{5, 210}, {6, 330}, {7, 150}, {8, 30}}) {
        editor.choose(field::sideView, direction);
        const double pointsTo = (drawingAngle(editor.load()) + std::numbers::pi) * 180 / std::numbers::pi;
        EXPECT_NEAR(std::fmod(pointsTo, 360), degrees, 1e-6);
    }
}

TEST_F(LoadEditing, OnlyATaperedLoadKeepsItsEndMagnitudes) {
    changeFirstLoad("LoadTypeID = 4, LoadUnitsID = 2, EndDeadLoad = -5");
    LoadEditor editor(engine, 1);
    // Any edit brings the load within its type's limits, but a tapered load may keep its end
    // magnitude: -5 * 12 = -60. Only the change to an axial load clears it.
    editor.choose(field::chord, numberOf(LoadedChord::bottom));
    EXPECT_EQ(editor.text(field::endDead), "-60");
    chooseType(editor, LoadType::axial);
    EXPECT_EQ(editor.load().EndDeadLoad, 0);
}

TEST_F(LoadEditing, AWindScreenTakesAPressureOnOneSide) {
    changeFirstLoad("LoadTypeID = 7");
    LoadEditor editor(engine, 1);
    editor.enter(field::screenHeight, "4'");
    editor.enter(field::screenWeight, "24");
    editor.enter(field::pressure, "18");
    EXPECT_EQ(said(), "");
    // The other side already has its pressure, so this entry is answered with a message, and the
    // first pressure remains.
    editor.enter(field::oppositePressure, "-15");
    EXPECT_EQ(said(), wording(3502));
    editor.enterComment(std::string(40, 'x'));
    editor.close();

    const LoadGroupDetail screen = stored()[0];
    // 4' are 48 inches, 24 per foot are 24 / 12 = 2 per inch, and 18 per square foot are 18 / 144
    // = 0.125 per square inch. The comment of a screen may have 35 characters instead of 25.
    EXPECT_EQ(screen.WsScreenHeight, 48);
    EXPECT_DOUBLE_EQ(screen.WsScreenWeight, 2);
    EXPECT_DOUBLE_EQ(screen.WsHorizontalWindPressure, 0.125);
    EXPECT_EQ(screen.LoadComment.size(), 35u);
}

TEST_F(LoadEditing, AGroupHasOneToTwentyLoads) {
    LoadEditor editor(engine, 1);
    editor.go(1);
    // Two loads, 17 copies of the second and one default load make 20. Both commands after that
    // are refused, each with its own message.
    for (int more = 0; more < 17; ++more) editor.copy();
    editor.add();
    EXPECT_EQ(editor.ShowLoadPosition(), "Load 20 of  20");
    editor.add();
    editor.copy();
    EXPECT_EQ(said(), "A load group can hold at most 20 loads.\nA load group can hold at most 20 loads.");

    editor.go(0);
    // Removing from the front 18 times leaves one copy, which shows 60, and the default load
    // behind it.
    for (int fewer = 0; fewer < 18; ++fewer) editor.remove();
    EXPECT_EQ(editor.text(field::startLive), "60");
    editor.go(1);
    editor.remove();
    EXPECT_EQ(editor.ShowLoadPosition(), "Load 1 of  1");
    EXPECT_EQ(said(), "");
    // Takes the only load left, which a default load replaces at once.
    editor.remove();
    EXPECT_EQ(said(), wording(3512));
    editor.close();
    // The new load had a number above 1000 and display units. Closing has numbered it 1 and
    // converted it back.
    EXPECT_EQ(
        stored(),
        std::vector{LoadTables(engine.units, job, 1).SetDefaultLoadRow(1, 1, MagnitudeUnits::internal)});
}

TEST_F(LoadEditing, NothingIsAddedWithoutAGroup) {
    // There is no group 4, so the message about the group already comes while the editor is made.
    // The entry that follows changes nothing, and remove() adds the second message.
    LoadEditor editor(engine, 4);
    editor.enter(field::startLive, "1");
    editor.remove();
    EXPECT_EQ(said(), wording(3505) + "\n" + wording(3504));
    EXPECT_EQ(editor.ShowLoadPosition(), wording(3016));
    EXPECT_FALSE(editor.close());
}

TEST_F(LoadEditing, EveryTypeButTwoHasItsSymbol) {
    const auto strokes = [&](int type) {
        changeFirstLoad("LoadEndLocation = 100, WsScreenHeight = 40, LoadTypeID = " + std::to_string(type));
        RecordingCanvas canvas;
        // The editor is a temporary that ends with this statement, so its transaction is over
        // before the next type is written.
        LoadEditor(engine, 1).AdditionalLoadsPictureDraw(canvas);
        return canvas.steps.size();
    };
    // Type 11 has no symbol, so its count of strokes is the measure: a type has a symbol when it
    // needs more.
    const std::size_t bareTruss = strokes(11);
    for (int type = 1; type <= 10; ++type)
        EXPECT_EQ(strokes(type) > bareTruss, type != 2 && type != 8) << type;
}

TEST_F(LoadEditing, TheRightGridHandsOverOnlyALocationOnTheChord) {
    RightGridReference within = LoadEditor(engine, 1).rightGrid();
    // The right grid line is at 288. A point load stops 0.125 before the chord's end at 287.75,
    // which is 0.375 from the grid.
    EXPECT_EQ(within.location(), 287.625);
    EXPECT_EQ(within.distanceText(), "0.375\"");
    EXPECT_FALSE(within.reachesPastGrid());
    // 0.25 from the grid is the very end of the chord at 287.75, too far out for a point load.
    within.enterDistance("0.25");
    within.calculate();
    EXPECT_FALSE(within.canTransfer());
    EXPECT_EQ(said(), wording(11501));

    // The bottom chord now ends 12 inches past the grid, so 1' beyond it is accepted and 1½' is
    // not.
    records.input.RightEnd.BottomChordEnd = 300;
    RightGridReference beyond(engine.units, records.input, LoadedChord::both, false);
    EXPECT_EQ(beyond.location(), 288);
    EXPECT_TRUE(beyond.reachesPastGrid() && beyond.canTransfer());
    beyond.enterDistance("1'");
    EXPECT_FALSE(beyond.enterDistance("1½'"));
    beyond.setPastGrid(true);
    // The side has changed since the last calculation, so nothing can be handed over until
    // calculate() has run again: 288 + 12 = 300.
    EXPECT_FALSE(beyond.canTransfer());
    beyond.calculate();
    EXPECT_EQ(beyond.location(), 300);
    EXPECT_TRUE(beyond.canTransfer());
}

}  // namespace
}  // namespace trelvapi
