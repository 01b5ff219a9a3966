/*
 * Switches a member between the building codes of two countries and of several years, and checks
 * what follows the code and what survives it. Standard loads, occupancy and duration follow, while
 * typed loads, the product and the header texts stay. Tests often go there and back, because a
 * value that was overwritten on the way may show only after the return. Some add a member type
 * that is not shown, as a switch has to reach each type of the document.
 */
#include "ProjectEdits.h"

#include "EditingTest.h"
#include "KindEdits.h"
#include "LoadEdits.h"
#include "Notes.h"
#include "ProductChoices.h"
#include "ProductEdits.h"
#include "platform/testing/ErrorOf.h"

namespace selvara {
namespace {

// Each test starts under the 2021 IBC, whatever code the fixture's document has.
class CodeEdits : public EditingTest {
protected:
    CodeEdits() { edit(chooseBuildingCode, IBC2021); }
};

TEST_F(CodeEdits, OtherCountryMovesTheOccupancyAndKeepsTheLoads) {
    edit(enterAppLoad, AppLoad::live, "55");
    EXPECT_EQ(edit(chooseBuildingCode, NBC2015), "");
    saveAndReopen();
    EXPECT_EQ(buildingCodeChoices(member).Text, "2015 NBC LSD (Canada)");
    EXPECT_EQ(record().AppClassID, 119);
    EXPECT_EQ(record().AppLiveLoad, 55);
    EXPECT_EQ(record().Product, "210");
    EXPECT_FALSE(inputsOf(member).ResidentialKind);
    EXPECT_EQ(kindHeading(services.texts, Kind::beam, NBC2015), "Kestrum™ LVL Beam, Glulam Beam");
    EXPECT_EQ(vibrationNote(member), services.texts[2097]);
}

// A ward has partitions of 15 psf and a concentrated load of 1000 lb in the United States, of 21 psf and 2000
// lb in Canada.
TEST_F(CodeEdits, InTheOtherCountryTheShownTypeHasTheLoadsOfOneThatIsNotShown) {
    constexpr std::int32_t ward = 36;
    edit(chooseOccupancy, ward);
    edit(enterAppLoad, AppLoad::dead, "20");
    // Copied before the switch, so both types enter it with the values of the United States. The
    // dead load of 20 psf was typed and stays, while partitions and concentrated load follow the
    // country.
    const std::int32_t other = document.CopyMark("Not shown");
    edit(chooseBuildingCode, NBC2015);
    for (const std::int32_t type : {document.MarkID(), other}) {
        document.MarkID(type);
        EXPECT_EQ(std::tuple(record().AppClassID, record().AppLiveLoad, record().AppDeadLoad,
                             record().AppPartitionLoad, record().AppSafeLoad),
                  std::tuple(ward + 100, 40, 20, 21, 2000));
    }
}

// Sleeping areas have 30 psf in the United States, and 40 in Canada.
TEST_F(CodeEdits, ATypedLoadStaysThoughItIsThatOfTheOtherCountry) {
    constexpr std::int32_t sleepingAreas = 20;
    // 30 is the load of the class itself, so it counts as not typed and goes to 40 in Canada and
    // back to 30. A typed 40 must not become 30 on the way back, though it equals the Canadian
    // load. The second 30 follows a typed 45, which must be forgotten by then.
    for (const auto& [typed, inCanada, back] :
         {std::tuple{"40", 40, 40}, {"30", 40, 30}, {"45", 45, 45}, {"30", 40, 30}}) {
        edit(chooseOccupancy, sleepingAreas);
        edit(enterAppLoad, AppLoad::live, typed);
        edit(chooseBuildingCode, NBC2015);
        EXPECT_EQ(record().AppLiveLoad, inCanada);
        edit(chooseBuildingCode, IBC2021);
        EXPECT_EQ(record().AppLiveLoad, back) << typed;
    }
}

TEST_F(CodeEdits, NoWayBackOverUsesAndCodesChangesALoad) {
    constexpr std::int32_t sleepingAreas = 20;
    const auto roof = [](Editing member) { chooseRoof(member); };
    const auto floor = [](Editing member) { chooseFloor(member); };
    const auto canada = [](Editing member) { chooseBuildingCode(member, NBC2015); };
    const auto states = [](Editing member) { chooseBuildingCode(member, IBC2021); };
    // Goes on with the copy, so the steps after it show whether a copy knows, too, what was typed.
    const auto copy = [](Editing member) { member.document.MarkID(member.document.CopyMark("Copy")); };
    const std::vector<std::function<void(Editing)>> ways[] = {{canada, states},
                                                              {roof, canada, floor, states},
                                                              {canada, roof, states, floor},
                                                              {roof, canada, states, floor},
                                                              {canada, roof, floor, states},
                                                              {canada, copy, states},
                                                              {roof, copy, floor}};
    // 20 is the roof's load, 30 that of the sleeping areas and 40 theirs in Canada, so each could
    // be taken for a standard load on the way. The load is typed once for all ways, and an error
    // in one carries on into the next.
    for (const char* typed : {"20", "30", "40", "100"}) {
        edit(chooseOccupancy, sleepingAreas);
        edit(enterAppLoad, AppLoad::live, typed);
        for (const auto& way : ways) {
            for (const auto& step : way) edit(step);
            EXPECT_EQ(platform::plain(record().AppLiveLoad), typed) << &way - ways;
            EXPECT_EQ(record().AppClassID, sleepingAreas);
        }
    }

    edit(roof);
    edit(enterAppLoad, AppLoad::live, "25");
    edit(floor);
    edit(roof);
    EXPECT_EQ(record().AppLiveLoad, 25) << "though the floor has more";

    edit(floor);
    edit(chooseOccupancy, sleepingAreas);
    edit(enterAppLoad, AppLoad::live, "40");
    edit(canada);
    edit(roof);
    EXPECT_EQ(record().AppLiveLoad, 40) << "as it was typed, though floors have it in Canada";
}

// A roof has 20 psf in the United States, and 21 in Canada.
TEST_F(CodeEdits, ATypedLoadGoesAlongToTheOtherUseInBothCountries) {
    edit(chooseRoof);
    edit(chooseBuildingCode, NBC2015);
    edit(chooseFloor);
    // Typed on a floor, 21 only happens to be the load of a Canadian roof. Back in the United
    // States it has to stay 21 instead of becoming 20.
    edit(enterAppLoad, AppLoad::live, "21");
    edit(chooseRoof);
    edit(chooseBuildingCode, IBC2021);
    EXPECT_EQ(record().AppLiveLoad, 21);
}

// A floor truss carries 40 psf at least.
TEST_F(CodeEdits, NoTrussGetsLessThanItsLeastLoadFromTheOtherCountryOrUse) {
    edit(chooseBuildingCode, NBC2015);
    edit(chooseOccupancy, 120);
    edit(chooseKind, Kind::parallelTruss);
    edit(chooseBuildingCode, IBC2021);
    EXPECT_EQ(record().AppLiveLoad, 40);

    for (const auto& [code, onRoof] : {std::pair{IBC2021, 20}, {NBC2015, 21}}) {
        // The first four edits bring back a floor joist with the 30 psf of sleeping areas,
        // whatever the last pass has left. The truss then raises the floor load to 40, but that is
        // no typed value and must not go along to the roof, which keeps its own 20 or 21.
        edit(chooseKind, Kind::joist);
        edit(chooseFloor);
        edit(chooseBuildingCode, IBC2021);
        edit(chooseOccupancy, 20);
        edit(chooseBuildingCode, code);
        edit(chooseRoof);
        edit(chooseKind, Kind::parallelTruss);
        edit(chooseFloor);
        EXPECT_EQ(record().AppLiveLoad, 40);
        edit(chooseRoof);
        EXPECT_EQ(record().AppLiveLoad, onRoof) << "as nobody has typed 40";
    }
}

TEST_F(CodeEdits, TheDurationIsThatOfTheNewClass) {
    edit(chooseRoof);
    edit(chooseBuildingCode, NBC2010);
    EXPECT_EQ(record().AppMemUse, "Roof Joist");
    EXPECT_EQ(record().AppClassID, 122);
    EXPECT_EQ(record().AppLoadDur, 100);
    EXPECT_EQ(record().AppLiveLoad, 21);
}

// 30 psf stay 30 psf, which are 21 at the level of service.
TEST_F(CodeEdits, ACodeThatTakesSnowAtAnotherLevelAsksForItAnew) {
    EXPECT_EQ(edit(chooseBuildingCode, IBC2024), "") << "without snow";
    edit(chooseRoof);
    edit(chooseOccupancy, 28);
    document.save();
    // The copy that is shown becomes a floor, so only the type that is not shown has snow. The
    // message must come even so, as the code holds for both.
    document.MarkID(document.CopyMark("Without snow"));
    edit(chooseFloor);
    EXPECT_EQ(
        edit(chooseBuildingCode, IBC2021),
        "Snow loads are entered under 2021 IBC ASD (US) at service level, and under 2024 IBC ASD (US) at "
        "strength level. Enter those of this project anew.");
    EXPECT_EQ(edit(chooseBuildingCode, IBC2018), "");
}

// Since the code of 2012 wind is entered at strength level, of which 0.6 count.
TEST_F(CodeEdits, ACodeThatTakesWindAtAnotherLevelAsksForItAnew) {
    edit(chooseRoof);
    record().Loading.Append(
        {.StartingLL = -35, .EndingLL = -35, .EndLocation = 20, .LoadDurationIndex = Wind});
    // Each step is compared with the one before it, not with the code of the start. From 2009 to
    // the NBC wind stays at service level, so nothing is told there.
    const struct {
        std::int32_t code;
        std::string told;
    } steps[] = {
        {IBC2018, ""},
        {IBC2009,
         "Wind loads are entered under 2009 IBC ASD (US) at service level, and under 2018 IBC ASD (US) at "
         "strength level. Enter those of this project anew."},
        {NBC2015, ""},
        {IBC2012,
         "Wind loads are entered under 2012 IBC ASD (US) at strength level, and under 2015 NBC LSD (Canada) "
         "at "
         "service level. Enter those of this project anew."},
    };
    for (const auto& step : steps) EXPECT_EQ(edit(chooseBuildingCode, step.code), step.told);

    edit(chooseOccupancy, 28);  // snow
    // Under 2009 both loads are at service level and under 2024 both at strength level, so they
    // share one sentence.
    edit(chooseBuildingCode, IBC2009);
    EXPECT_EQ(
        edit(chooseBuildingCode, IBC2024),
        "Snow and wind loads are entered under 2024 IBC ASD (US) at strength level, and under 2009 IBC ASD "
        "(US) at service level. Enter those of this project anew.");
}

TEST_F(CodeEdits, AProductThatTheCodeLacksWaitsForTheFormerOne) {
    platform::Database::open(services.application.Path(platform::Folder::commonData) / "Selvara.sys")
        .run({"DELETE FROM ProductList WHERE BuildingCode = 'NBC' AND Product = '210'"});
    // Used in this order: the first switch is refused and must leave everything as it was, the
    // second is accepted and leaves the product in the record without a row that shows it.
    host.answers = {platform::answerNo, platform::answerYes};
    EXPECT_EQ(edit(chooseBuildingCode, NBC2015), services.texts[2096]);
    EXPECT_EQ(CurrentDesignMethod(member), IBC2021);
    EXPECT_FALSE(member.input().HasChanged(true));

    edit(chooseBuildingCode, NBC2015);
    EXPECT_EQ(CurrentDesignMethod(member), NBC2015);
    EXPECT_EQ(seriesChoices(member).Picked, std::vector<int>{});
    edit(chooseBuildingCode, IBC2021);
    EXPECT_EQ(record().Series + "|" + record().Product, "Vek-I|210");
    EXPECT_EQ(record().Depth, 14);
}

TEST_F(CodeEdits, AResidentialJoistStaysOneThroughALookAtCanada) {
    edit(chooseKind, Kind::residentialJoist);
    edit(pickSeries, std::vector{1});
    const std::int32_t shown = document.MarkID(), other = document.CopyMark("Not shown");
    const MemberValues before = record();
    // One answer for each of the two switches to Canada. The way back asks nothing, as a product
    // that is not on offer has nothing to lose.
    host.answers = {platform::answerYes, platform::answerYes};
    EXPECT_EQ(edit(chooseBuildingCode, NBC2015), services.texts[2096]);
    // The shown type comes last, so that it is the current one again for the rest of the test.
    for (const std::int32_t type : {other, shown}) {
        document.MarkID(type);
        EXPECT_EQ(seriesChoices(member).Picked, std::vector<int>{});
        EXPECT_NE(platform::errorTextOf([&] { document.design(); }).find("is not offered under 2015 NBC"),
                  std::string::npos);
    }
    edit(chooseBuildingCode, IBC2021);
    EXPECT_EQ(kindOf(member), Kind::residentialJoist);
    EXPECT_EQ(static_cast<const MemberValues&>(record()), before);

    edit(chooseBuildingCode, NBC2015);
    edit(pickSeries, std::vector{0});
    EXPECT_EQ(record().Series, "Vek-I");
    EXPECT_EQ(seriesChoices(member).Picked, std::vector{0});
}

TEST_F(CodeEdits, HeaderEditsLeaveTheStoredCommentsAlone) {
    // Set directly, since no edit here writes it, and expected to outlast the edits of its
    // neighbours.
    member.input().ProjectDesc("Second phase");
    edit(enterDesigner, "A. Mason");
    edit(enterLocation, "Mill Street");
    EXPECT_EQ(edit(enterLocation, "90210"), "Input number is too large.");
    edit(enterComments, "Over the garage");
    edit(chooseBuildingCode, IBC2024);
    saveAndReopen();
    const ProjectHeader& header = *member.input().InputProject();
    EXPECT_EQ(header.ProjectDesc + "|" + header.Designer + "|" + header.Location + "|" + record().AppDesc,
              "Second phase|A. Mason|Mill Street|Over the garage");
}

}  // namespace
}  // namespace selvara
