/*
 * Runs the clicks of KindEdits on a test member and compares the record, the questions and the
 * entries that return. Apart from the first test, which uses plain records, the tests share the
 * fixture EditingTest: edit performs a click and returns its message, such as a refusal or a
 * cancelled question, and host.answers supplies the reply. Several tests go through tables of
 * expected numbers, and one walks at random through kinds, uses and entries. The steps of a test
 * start from the member that earlier steps left, so their order matters.
 */
#include "KindEdits.h"

#include <random>

#include "EditingTest.h"
#include "FloorEdits.h"
#include "LoadEdits.h"
#include "Notes.h"
#include "SpanEdits.h"

namespace selvara {
namespace {

using KindEdits = EditingTest;
using enum Kind;

// The building code decides too: Vek-IR with a parallel profile is a residential joist under
// IBC2021 but a plain joist under NBC2015.
TEST(MemberKind, FollowsSeriesProfileAndCode) {
    const struct {
        const char *series, *profile;
        std::int32_t code;
        Kind kind;
    } cases[] = {
        // clang-format off
        {"Vek-I",  "",         IBC2021, joist           },
        {"Vek-IR", "Parallel", IBC2021, residentialJoist},
        {"Vek-IR", "Parallel", NBC2015, joist           },
        {"Vek-IR", "Pitched",  IBC2021, taperedJoist    },
        {"Vek-QW", "",         IBC2021, parallelTruss   },
        {"Vek-QW", "Tapered",  IBC2021, taperedTruss    },
        {"Vek-QW", "Pitched",  NBC2015, pitchedTruss    },
        {"GLB..",  "Tapered",  IBC2021, beam            },
        // clang-format on
    };
    for (const auto& c : cases) {
        MemberValues record;
        record.Series = c.series;
        record.Profile = c.profile;
        EXPECT_EQ(kindOf(record, c.code), c.kind) << c.series << " " << c.profile;
    }
}

// Six kinds are each reached from all six, themselves included, which gives 36 pairs. The member
// is saved and reopened once for each target kind, after its last pair.
TEST_F(KindEdits, EachKindIsReachedFromEachOtherOneAndSurvivesASave) {
    const struct {
        Kind kind;
        const char *product, *use;
    } cases[] = {
        // clang-format off
        {joist,            "Vek-I|",       "Snow Roof Joist"},
        {residentialJoist, "Vek-IR|",      "Snow Roof Joist"},
        {beam,             "ZQ..|Kestrum", "Snow Roof Beam" },
        {parallelTruss,    "Vek-QW|",      "Snow Roof Joist"},
        {taperedTruss,     "Vek-QW|",      "Snow Roof Joist"},
        {pitchedTruss,     "Vek-QW|",      "Snow Roof Joist"},
        // clang-format on
    };
    edit(chooseRoof);
    // This class brings 30 psf of live load. That lies above the 20 psf that a truss under snow
    // needs, so no kind in the table raises it.
    edit(UseAppClass, 28);
    for (const auto& c : cases) {
        for (const auto& before : cases) {
            edit(chooseKind, before.kind);
            EXPECT_EQ(edit(chooseKind, c.kind), "");
            EXPECT_EQ(record().Series + "|" + record().Product, c.product);
            EXPECT_EQ(record().Width, c.kind == beam ? 1.75f : 0);
        }
        saveAndReopen();
        EXPECT_EQ(kindOf(member), c.kind);
        EXPECT_EQ(record().AppMemUse, c.use);
        EXPECT_EQ(record().Tributary, 0);
        EXPECT_EQ(record().Depth, 0);
        EXPECT_EQ(record().ClearSpan, isOpenWeb(c.kind));
        EXPECT_EQ(record().AppLiveLoad, 30);
        EXPECT_NE(kindNote(services.texts, c.kind).find(services.texts[20029]), std::string::npos);
    }
}

// The typed 420 must outlast the change of kind, because proposeMissingRatios fills in zeros
// alone. The click on the use then puts the listed ratio in its place. In the last row the member
// returns to a floor that it left with 420, which is less strict than the listed 480, so 480
// stands.
TEST_F(KindEdits, UseProposesRatiosAndAKindKeepsThem) {
    const struct {
        Kind kind;
        bool floor;
        int live, total;
        bool rated;
    } cases[] = {
        {joist, true, 480, 240, true},         {beam, true, 360, 240, false},
        {joist, false, 240, 180, false},       {parallelTruss, false, 300, 180, false},
        {parallelTruss, true, 480, 240, true},
    };
    for (const auto& c : cases) {
        edit(enterRatio, RatioLoad::live, "420", 0);
        edit(chooseKind, c.kind);
        EXPECT_EQ(record().LLDefl, 420);
        EXPECT_EQ(edit(c.floor ? chooseFloor : chooseRoof), "");
        EXPECT_EQ(record().LLDefl, c.live);
        EXPECT_EQ(record().TLDefl, c.total);
        EXPECT_EQ(record().AppClassID, c.floor ? 19 : 22);
        EXPECT_EQ(record().Glued, c.floor && c.kind != beam);
        EXPECT_EQ(record().CheckPerformance, c.rated);
    }
}

// A truss has a single span here, so the second and third spans go. The 30 psf typed for the joist
// is below the 40 psf that a floor truss needs and is raised to it.
TEST_F(KindEdits, LengthsAndLoadsComeInsideTheLimitsOfTheKind) {
    edit(enterSpan, 1, "2");
    edit(enterSpan, 2, "10");
    edit(enterSpan, 3, "8");
    edit(enterOverhang, leftEnd, "6\"");
    edit(enterAppLoad, AppLoad::live, "30");
    edit(chooseKind, parallelTruss);
    saveAndReopen();
    EXPECT_EQ(overallLength(record()), 3 + 1);
    EXPECT_EQ(record().AppLiveLoad, 40);

    edit(enterSpan, 1, "65");
    edit(enterAppLoad, AppLoad::roaming, "200");
    // Cancel must leave the span at 65 feet. The second click has no such answer queued, goes
    // through and cuts the span to the joist's 60.
    host.answers = {platform::answerCancel};
    EXPECT_EQ(edit(chooseKind, joist),
              "If you select 'OK' you will lose:\r\n"
              "Span-1 of 65'- 0.0\", which becomes 60'- 0.0\"\r\n"
              "If you choose to 'Cancel' your old settings will be restored.");
    EXPECT_EQ(record().Span[1], 65);
    edit(chooseKind, joist);
    EXPECT_EQ(record().Span[1], 60);
    // The 200 lb was entered on the truss. A joist has no input for a roaming load, so
    // fitInputsToKind sets it to 0.
    EXPECT_EQ(record().AppRoamingLoad, 0);
}

TEST_F(KindEdits, AChangeOfUseAndBackLowersNoLoad) {
    constexpr std::int32_t livingAreas = 19, office = 23, snow30 = 28;
    const auto loads = [this] {
        const MemberValues& member = record();
        return std::vector<float>{member.AppLiveLoad, member.AppDeadLoad, member.AppPartitionLoad,
                                  static_cast<float>(member.AppSafeLoad)};
    };
    using Loads = std::vector<float>;
    // In the first row 40 psf is what the class itself brings, so it does not count as typed and
    // the roof starts at its own 20. In the second row 100 and 25 are typed and larger than the
    // roof's 20 and 15, so they go along. Partition and concentrated loads stay behind, yet are
    // found again on the way back.
    const struct {
        std::int32_t occupancy;
        Loads typed, other, back;  // live, dead, partition and concentrated
    } floors[] = {
        {livingAreas, {40, 15, 0, 0}, {20, 15, 0, 300}, {40, 15, 0, 0}},
        {livingAreas, {100, 25, 15, 500}, {100, 25, 0, 300}, {100, 25, 15, 500}},
        {office, {50, 15, 15, 2000}, {20, 15, 0, 300}, {50, 15, 15, 2000}},
    };
    for (const auto& c : floors) {
        edit(chooseFloor);
        edit(UseAppClass, c.occupancy);
        record().AppLiveLoad = c.typed[0];
        record().AppDeadLoad = c.typed[1];
        record().AppPartitionLoad = c.typed[2];
        record().AppSafeLoad = static_cast<std::int16_t>(c.typed[3]);
        edit(chooseRoof);
        EXPECT_EQ(loads(), c.other);
        edit(chooseFloor);
        EXPECT_EQ(loads(), c.back);
        EXPECT_EQ(record().AppClassID, c.occupancy);
        // Without this, the next row would return to the roof of this one. After the second row
        // the office would find 100 psf there in place of 20.
        record().leftOtherUse = nullptr;
    }

    edit(chooseRoof);
    edit(UseAppClass, snow30);
    // The class brings 30 psf, so 35 is a typed value. It must be found again after the visit to
    // the floor.
    edit(enterAppLoad, AppLoad::live, "35");
    edit(chooseFloor);
    edit(chooseRoof);
    EXPECT_EQ(record().AppLiveLoad, 35);
    EXPECT_EQ(record().AppMemUse, "Snow Roof Joist");
}

// The 60 psf typed on the floor goes along to the roof and stays in the values left there. The
// office later brings the floor its own 50, which is smaller and must not lower the roof's 60 on
// the return.
TEST_F(KindEdits, ARoofKeepsItsLoadWhateverTheFloorBecomes) {
    constexpr std::int32_t office = 23;
    edit(enterAppLoad, AppLoad::live, "60");
    edit(chooseRoof);
    edit(chooseFloor);
    edit(chooseOccupancy, office);
    EXPECT_EQ(record().AppLiveLoad, 50);
    edit(chooseRoof);
    EXPECT_EQ(record().AppLiveLoad, 60);
}

// A slope of 4 suits a parallel truss but lies outside the range of a tapered one, so it falls to
// 0. In the same way -0.25 is accepted on the tapered truss and dropped by the pitched one. The
// snapshot cannot bring it back there, as bringBackSlope checks the same range.
TEST_F(KindEdits, SlopeStaysWhereTheKindCanHaveIt) {
    edit(chooseRoof);
    edit(enterSlope, "4");
    edit(chooseKind, parallelTruss);
    EXPECT_EQ(record().Slope, 4);
    edit(chooseKind, taperedTruss);
    EXPECT_EQ(record().Slope, 0);
    edit(enterSlope, "-0.25");
    edit(chooseKind, pitchedTruss);
    EXPECT_EQ(record().Slope, 0);

    edit(enterSlope, "0.25");
    EXPECT_EQ(edit(chooseFloor), "");
    EXPECT_EQ(record().Slope, 0);
    EXPECT_EQ(kindOf(member), parallelTruss);
}

// A sheathing of 0 stands for none. The two halves reach proposeMissingMaterials by different
// ways, first through chooseUse and then through becomeKind.
TEST_F(KindEdits, MemberThatBecomesAFloorJoistGetsSheathing) {
    edit(chooseRoof);
    record().Sheathing = 0;
    edit(chooseFloor);
    EXPECT_EQ(materialChoices(member, FloorPart::sheathing).Chosen, 0);

    edit(chooseKind, beam);
    record().Sheathing = 0;
    edit(chooseKind, joist);
    EXPECT_EQ(materialChoices(member, FloorPart::sheathing).Chosen, 0);
}

TEST_F(KindEdits, HolesGoOnlyWithConsent) {
    // The holes suit a residential joist and a roof as well, so the next two clicks ask nothing.
    // The beam is the first kind here that takes no holes.
    for (const float feet : {5.0f, 9.0f})
        member.input().AppendHole({.Height = 4, .Location = feet, .Notes = {}});
    EXPECT_EQ(edit(chooseKind, residentialJoist), "");
    EXPECT_EQ(edit(chooseRoof), "");

    host.answers = {platform::answerCancel};
    EXPECT_EQ(edit(chooseKind, beam),
              "You have selected a member that does not allow holes\r\n"
              "If you select 'OK' all holes will be erased.\r\n"
              "If you choose to 'Cancel' your old settings will be restored.");
    EXPECT_TRUE(host.asked.back().style & platform::boxSecondIsDefault) << "a stray Enter keeps them";
    // Cancel has to leave no trace, not even a mark that the member was changed.
    EXPECT_FALSE(member.input().HasChanged(true));
    EXPECT_EQ(member.input().HoleCount(), 2);

    edit(chooseKind, beam);
    EXPECT_EQ(member.input().HoleCount(), 0);
    EXPECT_FALSE(inputsOf(member).Holes);
}

// With spans of 12 and 10 feet, the load at 20 feet lies in the second span and so beyond the end
// of a truss that keeps the first 12. Both rounds are cancelled, so the second one starts with the
// same spans and load, plus a hole.
TEST_F(KindEdits, LoadsOfTheSpansThatATrussLacksGoOnlyWithConsent) {
    edit(enterSpan, 1, "12");
    edit(enterSpan, 2, "10");
    member.input().AppendLoad({.TypeCode = "P", .StartingLL = 900, .StartLocation = 20}, 1);
    for (const bool withHole : {false, true}) {
        if (withHole) member.input().AppendHole({.Height = 4, .Location = 5});
        host.answers = {platform::answerCancel};
        EXPECT_EQ(edit(chooseKind, parallelTruss),
                  std::string("If you select 'OK' you will lose:\r\n"
                              "Span-2 of 10'- 0.0\"\r\n"
                              "1 load beyond the new end\r\n") +
                      (withHole ? "1 hole\r\n" : "") +
                      "If you choose to 'Cancel' your old settings will be restored.");
        EXPECT_FALSE(member.input().HasChanged(true));
    }
    edit(chooseKind, parallelTruss);
    // Counts cannot be negative, so a sum of 0 proves that both are 0.
    EXPECT_EQ(member.input().HoleCount() + member.input().LoadCount(), 0);
}

// The floor lists 480 and 240, and the typed 600 and 300 are stricter, so they return with the
// floor. The slope of 6 returns with the roof by another way, through the snapshots of
// keepEntries.
TEST_F(KindEdits, AClickOnTheOtherUseAndBackLosesNoSlopeAndNoStricterRatio) {
    edit(enterRatio, RatioLoad::live, "600", 0);
    edit(enterRatio, RatioLoad::total, "300", 0);
    edit(chooseRoof);
    EXPECT_LT(record().LLDefl, 600);
    edit(enterSlope, "6");
    edit(chooseFloor);
    EXPECT_EQ(record().LLDefl, 600);
    EXPECT_EQ(record().TLDefl, 300);
    EXPECT_EQ(record().Slope, 0);
    edit(chooseRoof);
    EXPECT_EQ(record().Slope, 6);
}

// At random, as each way from one kind or use to another one is a rule of its own.
TEST_F(KindEdits, WhatWasTypedIsThereWheneverItsInputIs) {
    using Record = const MemberValues&;
    // One input with a way to type one of two values and a way to read the result. typed stays
    // empty until the walk first uses the input, and until then the entry is not checked.
    struct Entry {
        bool KindInputs::*input;
        std::function<void(Editing, bool)> type;  // one of two values
        std::function<float(Record)> shown;
        std::optional<float> typed{};
    };
    const auto brace = [](MemberEdge edge) {
        return [edge](Editing m, bool on) { enterLateralSupport(m, edge, on ? "48" : "At Supports"); };
    };
    const auto slope = [](const char* one, const char* other) {
        return [=](Editing m, bool on) { enterSlope(m, on ? one : other); };
    };
    const auto shownSlope = [](Record r) { return r.Slope; };
    using I = KindInputs;
    // Both slopes are read from the same field, but each has its own input and remembers its own
    // typed value.
    Entry entries[] = {
        {&I::TopLateralSupport, brace(topEdge), [](Record r) { return r.UnBracedTop; }},
        {&I::BottomLateralSupport, brace(bottomEdge), [](Record r) { return r.UnBracedBottom; }},
        {&I::RoamingLoad, [](Editing m, bool on) { enterAppLoad(m, AppLoad::roaming, on ? "900" : "200"); },
         [](Record r) { return r.AppRoamingLoad; }},
        {&I::FloorRating, checkFloorRating, [](Record r) { return r.CheckPerformance ? 1.0f : 0; }},
        {&I::FloorMaterials, [](Editing m, bool on) { chooseAttachment(m, on); },
         [](Record r) { return r.Glued ? 1.0f : 0; }},
        {&I::MemberSlope, slope("4", "0.25"), shownSlope},
        {&I::TopChordSlope, slope("0.5", "0.25"), shownSlope},
    };
    constexpr Kind kinds[] = {joist, residentialJoist, beam, parallelTruss, taperedTruss, pitchedTruss};
    // The fixed seed repeats the same walk in each run with the same library, so a failure can be
    // reproduced.
    std::mt19937 random(1);
    const auto below = [&](int count) { return std::uniform_int_distribution(0, count - 1)(random); };
    std::string path;
    // The walk stops at the first failure, so the printed path ends with the step that caused it.
    for (int step = 0; step < 400 && !HasFailure(); ++step) {
        const KindInputs inputs = inputsOf(member);
        Entry& entry = entries[below(std::size(entries))];
        // Of the twelve numbers, 0 to 5 choose a kind, 6 and 7 the roof, 8 the floor, and 9 to 11
        // type a value. A value whose input is absent is skipped and leaves no mark in the path.
        if (const int click = below(12); click >= 9) {
            if (!(inputs.*entry.input)) continue;
            edit(entry.type, below(2) == 1);
            // Read back from the record, since the typed text, such as "At Supports", is not the
            // stored number.
            entry.typed = entry.shown(record());
        } else if (click < 6) {
            // The tapered and pitched trusses stand last in kinds, so drawing from the first four
            // leaves them out where sloped kinds are not on offer.
            edit(chooseKind, kinds[below(inputs.SlopedKinds ? 6 : 4)]);
        } else {
            edit(click < 8 ? chooseRoof : chooseFloor);
        }
        path += std::to_string(static_cast<int>(kindOf(member))) + (IsFloorUse(record()) ? "F " : "R ");
        // All entries are checked after each step, not just the one that was typed, as a click on
        // a kind may disturb any of them.
        for (const Entry& each : entries)
            if (each.typed && inputsOf(member).*each.input) {
                EXPECT_EQ(each.shown(record()), *each.typed) << &each - entries << " after " << path;
            }
    }
}

// chooseFloor sets the tapered profile once more after the change of use, and that is what gets
// refused. The member must then be back on the roof with its profile.
TEST_F(KindEdits, TaperedJoistStaysOnTheRoof) {
    edit(chooseRoof);
    member.input().Profile(taperedProfile);
    EXPECT_EQ(edit(chooseFloor), "Tapered profile is not allowed.");
    EXPECT_EQ(selectedMemberCaption(member), "Vek-I™ Commercial Joist (Tapered)");
    EXPECT_FALSE(IsFloorUse(record()));
}

}  // namespace
}  // namespace selvara
