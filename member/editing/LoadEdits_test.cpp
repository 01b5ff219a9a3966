/*
 * Checks the application loads, occupancies and load durations of a member, and the notes about
 * them. Each test runs an edit through edit(), which gives back what the user was told, and then
 * compares that text and the values left in the record. The fixture starts each test with a member
 * of its own, but within a test the steps share it and mostly build on one another, so their order
 * matters.
 */
#include "LoadEdits.h"

#include "EditingTest.h"
#include "LoadDurations.h"
#include "LoadNotes.h"
#include "MemberKind.h"

namespace selvara {
namespace {

// Class numbers as the tests pass them to UseAppClass() and chooseOccupancy(). The Canadian
// counterpart of a class stands 100 higher: livingAreas is 19 there and 119 under a code of
// Canada.
constexpr std::int32_t livingAreas = 19, sleepingAreas = 20, roof = 22, office = 23, snow30 = 28, wind = 40;

class AppLoads : public EditingTest {
protected:
    // Sets the use alone and leaves the occupancy as it was, unlike changeUse(). A test can thus
    // have a roof that still holds the class of a floor.
    void becomeRoof() { member.input().TypeUse(roofJoist); }
    // Changes the design method only. Tests whose messages also depend on the building code set
    // document.BuildingCode() themselves.
    void useCode(std::int32_t code) {
        document.DesignMethod(code);
        member.input().applyInput();
    }
};

// The cases run in order on one member: \"50.5.5\" is refused, so the 52.5 of the case before it
// must still be stored. An empty entry counts as 0, which raises the dead load to 12 with a
// message but is a valid partition load and passes in silence.
TEST_F(AppLoads, ALoadOutsideItsLimitsBecomesTheNearestOne) {
    struct Case {
        AppLoad load;
        const char* typed;
        float stored;
        const char* told;
    };
    const Case cases[] = {
        {AppLoad::live, "52.5", 52.5f, ""},
        {AppLoad::live, "50.5.5", 52.5f, "\"50.5.5\" is not a number."},
        {AppLoad::live, "5", 10,
         "Application live load cannot be less than 10 psf.\nAdjusting application live load to minimum "
         "psf."},
        {AppLoad::live, "40000", 9999,
         "Application live load cannot exceed 9999 psf.\nAdjusting application live load to maximum psf."},
        {AppLoad::dead, "", 12,
         "Application dead load cannot be less than 12 psf.\nAdjusting application dead load to minimum "
         "psf."},
        {AppLoad::partition, "", 0, ""},
        {AppLoad::partition, "-5", 0,
         "Partition load cannot be less than 0 psf.\nAdjusting partition load to minimum psf."},
        {AppLoad::roaming, "1500", 1000,
         "Roaming load cannot exceed 1000 lb.\nAdjusting roaming load to maximum."},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.typed);
        EXPECT_EQ(edit(enterAppLoad, c.load, c.typed), c.told);
        EXPECT_EQ(appLoadOf(record(), c.load), c.stored);
    }
}

// The uplift to add is what the correction put on top of the typed load: 12 - 5 = 7 psf, and 12 -
// 11.9 = 0.1. A floor gets no such advice, nor does a roof whose entry is 0 or whose live load is
// corrected.
TEST_F(AppLoads, WhoeverEntersALightRoofIsToldWhatWindNeedsMore) {
    const std::string raised =
        "Application dead load cannot be less than 12 psf.\nAdjusting application dead load to minimum psf.";
    const auto advice = [](const std::string& psf) {
        return "\nIf wind lifts this roof, enter " + psf + " psf more uplift.";
    };
    EXPECT_EQ(edit(enterAppLoad, AppLoad::dead, "5"), raised);
    becomeRoof();
    EXPECT_EQ(edit(enterAppLoad, AppLoad::dead, "5"), raised + advice("7"));
    EXPECT_EQ(edit(enterAppLoad, AppLoad::dead, "11.9"), raised + advice("0.1"));
    EXPECT_EQ(edit(enterAppLoad, AppLoad::dead, "0"), raised);
    record().Slope = 6;  // a foot on the horizontal is 1.118 ft along the slope
    // The 7 psf that are missing act along the slope, so they grow with it: 7 x 1.118 = 7.83, told
    // as 7.8, and at 12:12 it is 7 x 1.414 = 9.9.
    EXPECT_EQ(edit(enterAppLoad, AppLoad::dead, "5"), raised + advice("7.8"));
    record().Slope = 12;  // 1.414 ft
    EXPECT_EQ(edit(enterAppLoad, AppLoad::dead, "5"), raised + advice("9.9"));
    EXPECT_EQ(edit(enterAppLoad, AppLoad::live, "5"),
              "Application live load cannot be less than 10 psf.\nAdjusting application live load to minimum "
              "psf.");
}

// The truss's own minimum wins over a class with a lower load: the 30 psf of sleeping areas become
// 40. On a roof the least load depends on the occupancy, too, 12 psf for roof loads and 20 for
// snow.
TEST_F(AppLoads, ATrussHasALeastLiveLoadForEachUse) {
    record().Series = openWebSeries;
    edit(UseAppClass, sleepingAreas);  // of 30 psf
    EXPECT_EQ(record().AppLiveLoad, 40);

    becomeRoof();
    for (const auto& [occupancy, least] : {std::pair{roof, 12}, {snow30, 20}}) {
        edit(UseAppClass, occupancy);
        // Starting from 0 makes the stored value the minimum itself. With the load that the class
        // brought, nothing would have to be raised and the minimum would stay unseen.
        record().AppLiveLoad = record().AppDeadLoad = 0;
        EXPECT_EQ(edit(raiseAppLoads), "");
        EXPECT_EQ(record().AppLiveLoad, least);
        EXPECT_EQ(record().AppDeadLoad, 12);
    }
}

// Changing from an office to a snow roof must also clear what the new class lacks, here the
// partition load of 15 psf. The duration follows the class as well, with its factor of 1.15 for
// snow.
TEST_F(AppLoads, AnOccupancyBringsItsLoadsAndTheirDuration) {
    edit(UseAppClass, office);
    EXPECT_EQ(record().AppMemUse, "Glued Floor Joist");
    EXPECT_EQ(record().AppLiveLoad, 50);
    EXPECT_EQ(record().AppPartitionLoad, 15);
    EXPECT_EQ(concentratedLoadChoices(member).Text, "2000");
    EXPECT_EQ(occupancyChoices(member).Text, "Office, upper floors");

    becomeRoof();
    edit(UseAppClass, snow30);
    EXPECT_EQ(record().AppMemUse, "Snow Roof Joist");
    EXPECT_EQ(record().AppLiveLoad, 30);
    EXPECT_EQ(record().AppPartitionLoad, 0);
    EXPECT_EQ(record().AppLoadDurIndex, Snow);
    EXPECT_FLOAT_EQ(design().AppLoadDuration(), 1.15f);

    // No class has the number 0, so the member must keep the one it has.
    edit(UseAppClass, 0);
    EXPECT_EQ(record().AppClassID, snow30);
}

TEST_F(AppLoads, AnotherOccupancyReplacesWhatWasTypedOnlyByLoadsOfItsOwn) {
    using Loads = std::vector<float>;  // live, dead, partition, concentrated and roaming
    // With typed loads, sleeping areas replace only the live load, 60 by 40. An office then brings
    // a partition load of 15 and a concentrated one of 2000 in place of the typed 20 and 500.
    // Living areas have neither, and both drop to 0, because by then they are the office's and no
    // longer typed. The dead load of 30 and the roaming one of 900 last throughout. Another order
    // of the cases would need other numbers.
    const struct {
        std::int32_t occupancy;
        Loads brought, withTyped;
    } cases[] = {
        {sleepingAreas, {40, 15, 0, 0, 0}, {40, 30, 20, 500, 900}},
        {office, {50, 15, 15, 2000, 0}, {50, 30, 15, 2000, 900}},
        {livingAreas, {40, 15, 0, 0, 0}, {40, 30, 0, 0, 900}},
    };
    record().Series = openWebSeries;  // with at least 40 psf
    for (const bool typed : {false, true}) {
        if (typed) {
            // Typed after the first round, so that the same three classes now meet loads of the
            // designer's own.
            for (const auto& [load, entry] : {std::pair{AppLoad::live, "60"},
                                              {AppLoad::dead, "30"},
                                              {AppLoad::partition, "20"},
                                              {AppLoad::roaming, "900"}})
                edit(enterAppLoad, load, entry);
            edit(enterConcentratedLoad, "500");
        }
        for (const auto& c : cases) {
            edit(chooseOccupancy, c.occupancy);
            const MemberValues& r = record();
            // The order is that of Loads, with AppSafeLoad as the concentrated load. The factor
            // 1.0f makes it a float, as a braced list of floats takes no narrowing from an
            // integer.
            EXPECT_EQ((Loads{r.AppLiveLoad, r.AppDeadLoad, r.AppPartitionLoad, 1.0f * r.AppSafeLoad,
                             r.AppRoamingLoad}),
                      typed ? c.withTyped : c.brought)
                << c.occupancy;
        }
    }
}

// The duration factor of snow is 1.15 and that of roof loads 1.25, and under the code of 2024 only 0.7 of the
// snow count.
TEST_F(AppLoads, TheUserIsToldWhenSnowAndRoofLoadsBecomeEachOther) {
    const std::string check =
        " Under building codes of the United States these have another duration, and may be entered at "
        "another level. Check their values.";
    const std::string snowNow = "The roof loads of this type are snow loads now." + check,
                      roofNow = "The snow loads of this type are roof loads now." + check;
    // Each code starts again from a roof with roof loads and adds one more point load. The change
    // to snow is reported under all three, and the way back under the two codes of the United
    // States only.
    for (const std::int32_t code : {IBC2021, IBC2024, NBC2015}) {
        useCode(code);
        document.BuildingCode(code);
        becomeRoof();
        edit(chooseOccupancy, roof);
        record().Loading.Append(
            {.TypeCode = "P", .StartingLL = 8000, .StartLocation = 7, .LoadDurationIndex = Roof});
        EXPECT_EQ(edit(chooseOccupancy, snow30), snowNow) << code;
        // Choosing the same class again finds no roof loads left to turn into snow, so nothing is
        // told.
        EXPECT_EQ(edit(chooseOccupancy, snow30), "");
        EXPECT_EQ(edit(chooseOccupancy, roof), code == NBC2015 ? "" : roofNow) << code;
    }
}

// On a floor any load may be one of snow, and then those of a roof are, too.
TEST_F(AppLoads, SoHeIsOfThoseThatFollowAnotherLoad) {
    for (const float place : {5.0f, 10.0f})
        record().Loading.Append(
            {.TypeCode = "P", .StartingLL = 500, .StartLocation = place, .LoadDurationIndex = Roof});
    // Changes one of the two loads; the message is about the other, which becomes snow with it.
    // The second call has nothing left to change and is silent.
    EXPECT_TRUE(edit(chooseDuration, Snow).starts_with("The roof loads of this type are snow loads now."));
    EXPECT_EQ(edit(chooseDuration, Snow), "");
}

// A floor may carry a roof.
TEST_F(AppLoads, TheUserIsToldOfLoadsThatStayOfTheFormerType) {
    const auto stay = [](const std::string& type) {
        return "The " + type + " loads of this type stay " + type +
               " loads: choose another duration for those that are something else now.";
    };
    const auto toFloor = [](Editing m) { changeUse(m, true); };
    const auto toRoof = [](Editing m) { changeUse(m, false); };
    // Each step starts from the use and occupancy that the step before it left, and sets the code
    // and the one tapered load anew. A load without live load is not worth a message. Going back
    // to the wind roof is silent as well, since the former occupancy returns and the wind load
    // fits it again.
    const struct {
        const char* name;
        std::int32_t code;
        std::int16_t type;  // of a load that rises from 0 to this live load
        float live;
        std::function<void(Editing)> change;
        std::string told;
    } steps[] = {
        {"another floor", IBC2021, Floor, 50, [](Editing m) { chooseOccupancy(m, office); }, ""},
        {"a roof", IBC2021, Floor, 50, toRoof, stay("floor")},
        {"wind on it", IBC2021, Roof, 50, [](Editing m) { chooseOccupancy(m, wind); }, stay("roof")},
        {"dead load alone", IBC2021, Wind, 0, toFloor, ""},
        {"back to the wind", IBC2021, Wind, 50, toRoof, ""},
        {"a floor again", IBC2021, Wind, 50, toFloor, stay("wind")},
        {"a Canadian roof", NBC2015, Wind, 50, toRoof, ""},
        {"of snow", NBC2015, Wind, 50, [](Editing m) { chooseOccupancy(m, snow30 + 100); }, stay("wind")},
        {"and a floor", NBC2015, Roof, 50, toFloor, stay("snow")},
    };
    record().Loading.Append({.TypeCode = "T", .StartingDL = 10, .EndingDL = 10, .EndLocation = 20});
    for (const auto& step : steps) {
        SCOPED_TRACE(step.name);
        useCode(step.code);
        document.BuildingCode(step.code);
        document.design();  // leaves rows of the application's loads
        // The design has added rows of its own, so the tapered load, which was appended first, has
        // to be made the current one before the next two lines write to it.
        record().Loading.MoveFirst();
        record().Loading.LoadDurationIndex(step.type);
        record().Loading.EndingLL(step.live);
        EXPECT_EQ(edit(step.change), step.told);
    }
}

// The use changes here without its occupancy: an office is not on offer for a roof, so nothing is
// chosen in the list and the default falls back to the class that roofs start with. Under the
// Canadian code the class is found by its counterpart, and a floor starts with 119.
TEST_F(AppLoads, TheDefaultClassIsTheMembersOwnWhereItIsOnOffer) {
    edit(UseAppClass, office);
    EXPECT_EQ(DefaultAppClass(member), office);
    becomeRoof();
    EXPECT_EQ(occupancyChoices(member).Chosen, -1);
    EXPECT_EQ(DefaultAppClass(member), roof);

    edit(UseAppClass, roof);
    useCode(NBC2015);
    EXPECT_EQ(occupancyChoices(member).Text, "Roof");
    member.input().TypeUse(floorJoist);
    EXPECT_EQ(DefaultAppClass(member), livingAreas + 100);
}

// Unlike the application loads, a concentrated load that is refused is not moved to the nearest
// limit. The 750 from the first line must outlast the four bad entries.
TEST_F(AppLoads, TheConcentratedLoadStaysWithinItsList) {
    EXPECT_EQ(edit(enterConcentratedLoad, "750"), "");
    EXPECT_EQ(edit(enterConcentratedLoad, "3001"), "Invalid concentrated load.");
    EXPECT_EQ(edit(enterConcentratedLoad, "-1"), "Invalid concentrated load.");
    EXPECT_EQ(edit(enterConcentratedLoad, "1.5"), "Invalid concentrated load.");
    EXPECT_EQ(edit(enterConcentratedLoad, "40000"), "Input number is too large.");
    EXPECT_EQ(concentratedLoadChoices(member).Text, "750");
}

// The live load's help gets a sentence on the level only where the load is snow or wind and the
// code is not Canadian. Otherwise it ends with its fixed text, which is what \"for spacing
// input.\" stands for.
TEST_F(AppLoads, NotesTellAtWhichLevelTheCodeTakesLoads) {
    useCode(IBC2024);
    EXPECT_TRUE(loadHelp(member, AppLoad::live).ends_with("for spacing input."));
    becomeRoof();
    edit(UseAppClass, snow30);
    EXPECT_TRUE(loadHelp(member, AppLoad::live)
                    .ends_with("input.\n\n2024 IBC ASD load input assumption: Snow load is STRENGTH level."));

    edit(UseAppClass, wind);
    EXPECT_TRUE(loadHelp(member, AppLoad::live).ends_with("Wind load is STRENGTH level."));

    useCode(NBC2015);
    EXPECT_TRUE(loadHelp(member, AppLoad::live).ends_with("for spacing input."));

    // Snow appears for 2024 alone, where it is at strength level. At service level it is left out,
    // while wind is named at either level.
    const std::pair<std::int32_t, const char*> assumptions[] = {
        {IBC2009, "2009 IBC ASD (US) Load Input Assumptions\nWind: Service Level. Quake: Strength Level."},
        {IBC2021, "2021 IBC ASD (US) Load Input Assumptions\nWind: Strength Level. Quake: Strength Level."},
        {IBC2024,
         "2024 IBC ASD (US) Load Input Assumptions\n"
         "Snow: Strength Level. Wind: Strength Level. Quake: Strength Level."},
        {NBC2015, ""},
    };
    for (const auto& [code, told] : assumptions) {
        useCode(code);
        EXPECT_EQ(loadAssumptions(member), told);
    }
}

// The joist's text speaks of spacing and the beam's of tributary width. A spacing of 0 means that
// none is chosen.
TEST_F(AppLoads, TheDiagramSaysForWhichSpacingItIsDrawn) {
    EXPECT_EQ(loadDiagramNote(record(), 1.5),
              "Live plus dead load, for a spacing of 1'- 6.0\". The solid bar is the member.");
    record().Series = "2.0E Kestrum";
    EXPECT_EQ(loadDiagramNote(record(), 0),
              "Live plus dead load, for each foot of tributary width, as none is chosen. The solid bar is "
              "the member.");
}

// The pitched truss has a top chord slope among its inputs, so its caption drops the words about
// the slope that is not shown but keeps the hint on how to enter loads.
TEST_F(AppLoads, TheCaptionOfTheDiagramNamesASlopeThatIsNotDrawn) {
    EXPECT_EQ(SlopeNote(member, LoadPicture::loads), "Load Diagram");
    becomeRoof();
    record().Slope = 4;
    EXPECT_EQ(SlopeNote(member, LoadPicture::loads),
              "Load Diagram: Member slope of 4:12 not shown. Input vertical loads and horizontal locations.");
    EXPECT_EQ(SlopeNote(member, LoadPicture::graphs), "Total Load Graphs: Member slope of 4:12 not shown.");
    record().Series = openWebSeries;
    record().Profile = "Pitched";
    EXPECT_EQ(SlopeNote(member, LoadPicture::loads),
              "Load Diagram Input vertical loads and horizontal locations.");
}

}  // namespace
}  // namespace selvara
