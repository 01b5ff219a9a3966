/*
 * Runs the engine on small beams whose reactions, shears, deflections and duration factors can be
 * worked out by hand, and compares them with its answers. A test describes a beam, may append
 * further members, loads or holes, and then calls DoAnalysis; only after that are there
 * combinations to walk through. Results are read either from the engine as a whole or at the place
 * where its walks stand, so a test that wants one combination moves there first. Expected values
 * are mostly written as the sum they come from, with the load factors in sight.
 */
#include "clsAnalysisEngine.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>
#include <functional>
#include <span>

#include "LoadMask.h"
#include "TestLoads.h"
#include "clsAnalysis.h"
#include "member/services/Services.h"
#include "platform/testing/ErrorOf.h"
#include "platform/testing/ScriptedHost.h"

namespace selvara {
namespace {

class Combinations : public testing::Test {
protected:
    // The joists stand 16 in apart. Dividing lb/ft² by feet gives a load in lb/in for each foot of
    // spacing, which the spacing then multiplies.
    static constexpr float feet = 12, joists = 1.3333f;  // inches; feet of spacing

    platform::ScriptedHost host;
    Services services{host};
    clsSystem system{services};
    // Declared last and so destroyed first: the engine keeps a reference to system.
    std::unique_ptr<IAnalysis> analysis;

    // Starts from a new engine, so no load of an earlier case stays behind. It does not run the
    // analysis, which leaves the test free to append more. The factor for dead load alone is 0.65
    // under limit states and 0.9 otherwise.
    void describe(std::int32_t designMethod, float length, const std::vector<AnalysisLoad>& loads,
                  MemberKind kind = spanMember) {
        analysis = std::make_unique<clsAnalysisEngine>(system, services.texts);
        analysis->DesignMethod(designMethod);
        analysis->LoadDurationDL(isLimitStates(designMethod) ? 0.65f : 0.9f);
        analysis->AppendMember(length, kind);
        for (const AnalysisLoad& load : loads) analysis->AppendLoad(load);
    }
    static AnalysisLoad load(LoadDurationIndex type, float live, float dead, float length,
                             float duration = 1) {
        AnalysisLoad load = uniformLoad(live, dead, 0, length);
        load.LoadDurationIndex = type;
        load.LoadDuration = duration;
        // The load grows with the spacing. Loads taken directly from uniformLoad lack this
        // setting, and some tests rely on the difference.
        load.UseOC = true;
        return load;
    }
    // The ID of 0 asks for the combination where the walk stands. Afterwards the walk is past its
    // end, so a test must move again before it reads a single combination.
    std::string names(AnalysisIndexKind combinations = strengthCombinations) {
        std::string all;
        for (analysis->MoveFirst(combinations); !analysis->IndexEOF(combinations);
             analysis->MoveNext(combinations))
            all += (all.empty() ? "" : "; ") + analysis->LoadCombinationElementsName(0, combinations);
        return all;
    }
    // Goes through the first of these walks, and at each of its places through the next one.
    void everywhere(std::span<const AnalysisIndexKind> walks, const std::function<void()>& look) {
        // With no walk left, the place is fully determined and can be looked at. An inner walk
        // starts anew at each place of the outer one.
        if (walks.empty()) return look();
        for (analysis->MoveFirst(walks[0]); !analysis->IndexEOF(walks[0]); analysis->MoveNext(walks[0]))
            everywhere(walks.subspan(1), look);
    }
    // Looks for the bare letters, such as "D+L", not the name with factors, and stops at the first
    // match. The element must be among the strength combinations, as nothing else ends the loop.
    void moveTo(const std::string& element) {
        analysis->MoveFirst(strengthCombinations);
        while (analysis->LoadCombinationElement() != element) analysis->MoveNext(strengthCombinations);
    }
};

// On 15 ft at this spacing 1 psf gives a reaction of 10 lb. With 15, 40 and 20 psf, D+L has 550 lb
// and D+0.75L+0.75S has 150 + 300 + 150 = 600 lb. Divided by 1.15 the latter is only 522, so D+L
// is critical; with 30 psf of snow 675 / 1.15 = 587 is more than 550.
TEST_F(Combinations, AreThoseThatTheLoadsCallFor) {
    struct Case {
        float dead, floor, snow;
        const char* names;
        GoverningReaction largest, critical;
    };
    const Case cases[] = {
        {15,
         40,
         20,
         "1.0D; 1.0D+1.0L; 1.0D+1.0S; 1.0D+0.75L+0.75S; Concentrated Load",
         {600, 1.15f},
         {550, 1}},
        {15,
         40,
         30,
         "1.0D; 1.0D+1.0L; 1.0D+1.0S; 1.0D+0.75L+0.75S; Concentrated Load",
         {675, 1.15f},
         {675, 1.15f}},
        {15, 40, 0, "1.0D; 1.0D+1.0L; Concentrated Load", {550, 1}, {550, 1}},
        {0, 40, 0, "1.0D; 1.0D+1.0L; Concentrated Load", {400, 1}, {400, 1}},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(testing::Message() << c.dead << " " << c.floor << " " << c.snow);
        // A load of 0 psf is still appended here, yet it must not call for a combination: the
        // third case expects none with snow. Dead load is the exception, and 1.0D appears even at
        // 0 psf.
        describe(IBC2018, 180,
                 {load(Floor, c.floor / feet, c.dead / feet, 180), load(Snow, c.snow / feet, 0, 180, 1.15f)});
        analysis->DoAnalysis({.OC = joists, .BasicLoad = 300});
        EXPECT_EQ(names(), c.names);
        for (const bool critical : {false, true}) {
            const GoverningReaction found = analysis->MaxVerticalReaction(1, totalLoad, joists, 0, critical);
            const GoverningReaction& expected = critical ? c.critical : c.largest;
            EXPECT_NEAR(found.Value, expected.Value, 0.02);
            EXPECT_FLOAT_EQ(found.LoadDuration, expected.LoadDuration);
        }
        EXPECT_NEAR(analysis->MaxVerticalReaction(1, deadLoad, joists).Value, 10 * c.dead, 0.01);
    }
}

// Under limit states dead load that is twice the live load shortens what the member bears; not so with four
// times the spacing.
TEST_F(Combinations, FollowTheRatioOfDeadToLiveLoad) {
    // The dead load does not depend on the spacing while the live load does, so a wider spacing
    // changes their ratio.
    AnalysisLoad dead = uniformLoad(0, 20, 0, 120);
    describe(NBC2015, 120, {dead, load(Floor, 10, 0, 120)});
    analysis->DoAnalysis({.OC = 1});
    // The ratio is 20 / 10 at a spacing of 1 and 20 / 40 at 4. Going back to 1 shows that nothing
    // of the wider spacing remains in the factors.
    for (const auto& [spacing, duration] :
         {std::pair(1.0f, 0.8495f), std::pair(4.0f, 1.0f), std::pair(1.0f, 0.8495f)}) {
        analysis->CalculateShearsMoments(spacing);
        moveTo("D+L");
        EXPECT_NEAR(analysis->LoadCombinationDurationID().Factor, duration, 0.0001);
        const GoverningReaction found = analysis->MaxVerticalReaction(1, totalLoad, spacing);
        // Half of the span is 60 in: 1.25 x 20 x 60 = 1500 for dead load and 1.5 x 10 x 60 = 900
        // for live load at a spacing of 1.
        EXPECT_NEAR(found.Value, 1500 + spacing * 900, 0.01);
        EXPECT_NEAR(found.LoadDuration, duration, 0.0001);
    }
}

// Two spans of 12 ft under 100 plf of floor load, and 10,000 lb of wind that lifts the middle of the second:
// at the first support these are 7/16 wL of the loaded span, and 3/32 P.
TEST_F(Combinations, LiftOneSpanWhileTheNextIsLoaded) {
    // The turned beam is the mirror image: the wind lifts the first span and the answer moves to
    // support 3.
    for (const bool turned : {false, true}) {
        describe(IBC2018, 144, {});
        analysis->AppendMember(144, spanMember);
        analysis->AppendLoad(uniformLoad(100 / feet, 0, 0, 288));
        AnalysisLoad wind = pointLoad(-10000, turned ? 72 : 216);
        wind.LoadDurationIndex = Wind;
        analysis->AppendLoad(wind);
        analysis->DoAnalysis({.OC = 1});
        // The sum is 393.75 + 421.9 lb. It needs the floor load on the one span only while the
        // wind still acts on the other; with floor load on both spans its part would be 0.75 x 3/8
        // x 1200 = 337.5.
        EXPECT_NEAR(analysis->MaxVerticalReaction(turned ? 3 : 1, liveLoad, 1).Value,
                    0.75 * 1200 * 7 / 16 + 0.45 * 10000 * 3 / 32, 0.1);
    }
}

// On a span of 120 in presses a floor load of 10 lb/in, and others lift it. At a place x of the hole the
// shear is largest with what presses on one side of it and what lifts on the other: 10 (120 - x)^2 / 240 and
// the share x / 120 of what lifts left of it, or the other way round.
TEST_F(Combinations, LiftOneSideOfAHoleWhileTheOtherIsLoaded) {
    // At the middle of the hole, x = 48, the floor load gives 10 x 72² / 240 = 216 and, from the
    // other side, -10 x 48² / 240 = -96. A lifting load P at a adds P a / 120 when it is left of
    // x, and takes off P (120 - a) / 120 when it is right of it.
    struct Case {
        const char* name;
        float diameter, width;
        AnalysisLoad lifting;
        double largest, smallest;
        float livePost = 0, deadPost = 0, liftingPost = 0;  // on the middle of the hole
    };
    const Case cases[] = {
        {"all of the span", 6, 0, uniformLoad(-5, 0, 0, 120), 216 + 48, -96 - 108},
        {"the part behind a round hole", 6, 0, uniformLoad(-5, 0, 48, 120), 216, -96 - 108},
        {"a place beside it", 6, 0, pointLoad(-300, 84), 216, -96 - 90},
        {"a wide hole", 0, 12, pointLoad(-300, 48), 216 + 120, -96 - 180},
        {"a wall over a round one", 6, 0, uniformLoad(-100, 0, 45, 51), 198.375 + 240, -84.375 - 360},
        {"and a post in its middle", 6, 0, uniformLoad(-100, 0, 45, 51), 632.25, -472.25, 500},
        {"or one of dead load", 6, 0, uniformLoad(-100, 0, 45, 51), 632.25, -472.25, 0, 500},
        {"posts of both directions at one place", 6, 0, pointLoad(-300, 84), 516, -386, 500, 0, -300},
        {"and one that lifts more", 6, 0, pointLoad(-300, 84), 516, -426, 500, 0, -400},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        describe(IBC2018, 120, {uniformLoad(10, 0, 0, 120), c.lifting});
        AnalysisLoad post = pointLoad(c.livePost, 48);
        post.StartDL = c.deadPost;
        if (c.livePost + c.deadPost != 0) analysis->AppendLoad(post);
        // Must still count as the same place as 48, or a section between the two posts would add
        // their shears.
        const float nearby = 48.0001F;  // as a sum of lengths may have it
        if (c.liftingPost != 0) analysis->AppendLoad(pointLoad(c.liftingPost, nearby));
        analysis->AppendHole(c.diameter, 6, c.width, 48, 1);
        analysis->DoAnalysis({.OC = 1});
        std::vector<double> shears;
        everywhere(std::array{strengthCombinations, walkConditions, walkShears}, [&] {
            if (analysis->HoleNumber(analysis->Location(walkShears)) == 0) return;
            // Under a post the shear jumps, so the values on both sides of the place are needed.
            for (const int side : {1, 2}) shears.push_back(analysis->Shear(side, 1, true).Value);
        });
        EXPECT_NEAR(std::ranges::max(shears), c.largest, 0.01);
        EXPECT_NEAR(std::ranges::min(shears), c.smallest, 0.01);
    }
}

// A load of 100 psf tells a storage area. Beside a principal load of another type the factor of its floor
// load is larger by a half; a deflection takes all loads as they are.
TEST_F(Combinations, TakeMoreOfTheFloorLoadOfStorageAreas) {
    // The limit lies just below 100 psf, so 99 misses it and 100 reaches it. A companion factor of
    // 0.5 becomes 1.0, and one of 1.0 becomes 1.5. The last case is not under limit states and
    // keeps its 0.75.
    struct Case {
        std::int32_t code;
        LoadDurationIndex type;
        float psf;
        const char* names;
        bool asRow = false;  // that replaces the application's load on a part of the span
    };
    const Case cases[] = {
        // clang-format off
        {NBC2010, Snow,  99,  "1.25D+0.5L+1.5S" },
        {NBC2010, Snow,  100, "1.25D+1.0L+1.5S" },
        {NBC2015, Snow,  99,  "1.25D+1.0L+1.5S" },
        {NBC2015, Snow,  100, "1.25D+1.5L+1.5S" },
        {NBC2015, Snow,  99,  "1.25D+1.0L+1.5S", true},
        {NBC2015, Snow,  100, "1.25D+1.5L+1.5S", true},
        {NBC2015, Wind,  99,  "1.25D+0.5L+1.4W" },
        {NBC2015, Wind,  100, "1.25D+1.0L+1.4W" },
        {NBC2015, Quake, 100, "1.0D+1.0L+1.0E"  },
        {IBC2021, Wind,  100, "1.0D+0.75L+0.45W"},
        // clang-format on
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.names);
        AnalysisLoad floor = load(Floor, c.psf / feet, 0, 120), other = load(c.type, 200 / feet, 0, 120);
        // Any value but 0 marks a load of the application, which is one of the two ways to be
        // recognised as a storage area.
        floor.ApplicationLoad = other.ApplicationLoad = -1;
        if (c.asRow) {
            // The other way: a row that replaces and depends on the spacing. It rises from 0 to
            // the full load, so the case passes only if the heavier end is the one that counts.
            floor = taperedLoad(0, c.psf / feet, 60, 120);
            floor.Replace = floor.UseOC = true;
        }
        describe(c.code, 120, {floor, other});
        analysis->DoAnalysis({.OC = 1});
        // The separators around both texts make a name match as a whole and not as a part of a
        // longer one.
        EXPECT_NE(("; " + names() + ";").find(std::string("; ") + c.names + ";"), std::string::npos)
            << names();
        EXPECT_EQ(names(serviceCombinations).find("1.5L"), std::string::npos);
    }
}

// Dead load of 20 and self-weight of 1 make 21 lb/in. The factored total takes snow as the
// companion with a factor of 1.0, so it is 26.25 + 15 + 5 = 46.25 lb/in on 60 in; unfactored, each
// load counts in full.
TEST_F(Combinations, GiveUnfactoredReactionsUnderLimitStates) {
    describe(NBC2015, 120, {load(Floor, 10, 20, 120), load(Snow, 5, 0, 120)});
    analysis->DoAnalysis({.OC = 1, .MemberWeight = 1});
    const auto reaction = [&](AnalysisLoadType type, bool unfactored) {
        return analysis->MaxVerticalReaction(1, type, 1, 1, false, unfactored).Value;
    };
    EXPECT_NEAR(reaction(deadLoad, true), 21 * 60, 0.01) << "with the self-weight";
    EXPECT_NEAR(reaction(liveLoad, true), 15 * 60, 0.01);
    EXPECT_NEAR(reaction(totalLoad, true), 36 * 60, 0.01);
    EXPECT_NEAR(reaction(totalLoad, false), (1.25 * 21 + 1.5 * 10 + 5) * 60, 0.01);

    moveTo("D+L");
    analysis->MoveFirst(walkConditions);
    // The first condition has dead load only, the self-weight is not part of the sum, and a load
    // that presses down is negative.
    EXPECT_NEAR(analysis->AccumulateLoad(analysis->LoadConditionIndex(), 1, 0, 12, true), -20 * 12, 0.01);
    EXPECT_NEAR(analysis->AccumulateLoad(analysis->LoadConditionIndex(), 1, 0, 12, false), -25 * 12, 0.01);
}

// A design copies the combination of the concentrated load to check another load.
TEST_F(Combinations, HaveOneForAConcentratedLoad) {
    // The row replaces the application's load, so neither its live load nor its 10 lb/in of dead
    // load may show up in the reaction.
    AnalysisLoad application = load(Floor, 10, 10, 120), replacing = load(Floor, 0, 30, 120);
    application.ApplicationLoad = -1;
    replacing.Replace = true;
    describe(NBC2015, 120, {application, replacing});
    EXPECT_EQ(analysis->BasicLoadAnalysis(), nullptr);
    analysis->DoAnalysis({.OC = 1, .BasicLoad = 300});

    clsAnalysis copy(services.texts);
    ASSERT_NE(analysis->BasicLoadAnalysis(), nullptr);
    analysis->BasicLoadAnalysis()->Clone(copy, -1);
    // Has to follow Clone, because it takes the load factors from the combination that was copied.
    copy.DesignMethod(NBC2015);
    copy.DoAnalysis({.OC = 1, .BasicLoad = 300});
    // Half of the 300 lb falls on one joist, and 105 / 120 of that on the support: 2250 + 196.9
    // lb. The copy must give the same as the original.
    for (IAnalysis* each : {analysis->BasicLoadAnalysis(), static_cast<IAnalysis*>(&copy)})
        EXPECT_NEAR(each->MaxVerticalReaction(1, totalLoad, 1).Value, 1.25 * 30 * 60 + 1.5 * 150 * 105 / 120,
                    0.01);
}

TEST_F(Combinations, FindTheLargestDeflectionAtServiceLevel) {
    describe(IBC2018, 180, {load(Floor, 40 / feet, 15 / feet, 180), load(Snow, 20 / feet, 0, 180, 1.15f)});
    analysis->DoAnalysis({.OC = joists});
    // The huge K makes the part of the deflection that comes from shear vanish, so the formula for
    // bending alone can be compared.
    const DeflectionCase asked{1, totalLoad, 3e8f, 1e30f, joists};
    const Deflection largest = analysis->MaximumDeflections(asked),
                     smallest = analysis->MinimumDeflections(asked);
    const double unit = 5 * std::pow(180, 4) / (384 * 3e8) * joists / feet;  // of 1 psf
    // 15 + 0.75 x 40 + 0.75 x 20 = 60 psf, more than the 55 psf of D+L.
    EXPECT_NEAR(largest.Value, 60 * unit, 1e-5);
    EXPECT_EQ(largest.LoadCondition, loadMask::allSpans);
    EXPECT_EQ(analysis->LoadCombinationElementsName(largest.LoadCombination, serviceCombinations),
              "1.0D+0.75L+0.75S");
    EXPECT_EQ(analysis->LoadCombinationElementsName(smallest.LoadCombination, serviceCombinations), "1.0D");

    // All loads as they were entered are no combination of the code: wind and earthquake never come together.
    describe(NBC2015, 180, {load(Wind, 4, 0, 180), load(Quake, 3, 0, 180)});
    analysis->DoAnalysis({.OC = 1});
    // Only the larger of the two counts, 4 lb/in and not 7. Dividing by joists / feet turns the
    // deflection of 1 psf into that of 1 lb/in.
    EXPECT_NEAR(analysis->MaximumDeflections({1, totalLoad, 3e8f, 1e30f, 1}).Value, 4 * unit * feet / joists,
                1e-5);
    describe(IBC2018, 180, {load(Floor, 40 / feet, 15 / feet, 180), load(Snow, 20 / feet, 0, 180, 1.15f)});
    analysis->DoAnalysis({.OC = joists});

    // The service combination that goes with a strength combination.
    moveTo("D+L");
    // The two lists are tied together by the element ID, not by their position.
    analysis->MoveAbsolute(serviceCombinations, analysis->LoadCombinationElementID(), serviceCombinations);
    analysis->MoveFirst(walkMembers, serviceCombinations);
    EXPECT_EQ(analysis->Index(walkMembers, serviceCombinations), 1);
    EXPECT_NEAR(analysis->MaximumDeflectionRatio(totalLoad, 3e8f, 1e30f, joists).MaximumDeflection, 55 * unit,
                1e-5);
    // An ID that is not in the list puts the walk past its end instead of leaving it where it was.
    analysis->MoveAbsolute(serviceCombinations, 999, serviceCombinations);
    EXPECT_TRUE(analysis->IndexEOF(serviceCombinations));
}

// Snow may act longer on this roof than the code's combinations say; wind does not care.
TEST_F(Combinations, TakeTheDurationOfTheRoofsOwnSnow) {
    // The 1.25 goes before the code's factor only while snow is the load with the highest duration
    // index. Once wind joins in, the row's own 1.6 holds.
    AnalysisLoad snow = load(Snow, 3, 1, 120, 1.25f);
    snow.ApplicationLoad = -1;
    describe(IBC2018, 120, {snow, load(Wind, 1, 0, 120, 1.6f)});
    analysis->DoAnalysis({.OC = 1});
    moveTo("D+S");
    EXPECT_FLOAT_EQ(analysis->LoadCombinationDurationID().Factor, 1.25f);
    moveTo("D+S+W");
    EXPECT_FLOAT_EQ(analysis->LoadCombinationDurationID().Factor, 1.6f);
}

// The span of 120 in carries 20 lb/in of dead load, of which the member itself weighs 5. The factor is 1 -
// 0.5 log10(D / Q), and never above 1.
TEST_F(Combinations, WeighDeadLoadAgainstLoadsOfStandardTermInCanada) {
    const auto post = [](float live, float dead, float at) {
        AnalysisLoad load = pointLoad(live, at);
        load.StartDL = dead;
        load.LoadDuration = 1;
        return load;
    };
    struct Case {
        const char* name;
        std::vector<AnalysisLoad> loads;
        const char* element;
        double duration;
    };
    const Case cases[] = {
        // clang-format off
        {"live load",                   {load(Floor, 10, 0, 120)},                              "D+L",   0.8495},
        {"more over a support",         {load(Floor, 10, 0, 120), post(1500, 0, 0)},            "D+L",   0.8495},
        {"more within its bearing",     {load(Floor, 10, 0, 120), post(1500, 0, 118)},          "D+L",   0.8495},
        {"a wall over an end",          {load(Floor, 10, 0, 120), uniformLoad(300, 0, 0, 8)},   "D+L",   0.8495},
        {"a wall that reaches farther", {load(Floor, 10, 0, 120), uniformLoad(50, 0, 0, 16)},   "D+L",   0.9435},
        {"more on the span",            {load(Floor, 10, 0, 120), post(1500, 0, 60)},           "D+L",   1     },
        {"all but as much there",       {post(2375, 0, 60), post(1500, 0, 0)},                  "D+L",   0.9977},
        {"a heavy post over a support", {load(Floor, 30, 0, 120), post(0, 4800, 120)},          "D+L",   0.8495},
        {"the live load of a roof",     {load(Roof, 10, 0, 120)},                               "D+R",   0.8495},
        {"and of a floor",              {load(Roof, 4, 0, 120), load(Floor, 6, 0, 120)},        "D+L+R", 0.8495},
        {"half of the snow",            {load(Floor, 6, 0, 120), load(Snow, 8, 0, 120)},        "D+L+S", 0.8495},
        {"wind is short",               {load(Floor, 2, 0, 120), load(Wind, 9, 0, 120, 1.15f)}, "D+L+W", 1.15  },
        // clang-format on
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        std::vector<AnalysisLoad> loads = c.loads;
        loads.push_back(uniformLoad(0, 15, 0, 120));
        describe(NBC2015, 120, loads);
        analysis->DoAnalysis({.OC = 1, .MemberWeight = 5});
        moveTo(c.element);
        EXPECT_NEAR(analysis->LoadCombinationDurationID().Factor, c.duration, 0.0001);
    }
}

// 300 lb at the tip of 40 in lift the far end of a span of 120 in by a third.
TEST_F(Combinations, TellHowLongAnUpliftLasts) {
    // In the last case the ratio 300 / 36 would give 1 - 0.5 log10(8.33) = 0.54, but the factor
    // stays at the 0.65 of dead load alone. Without live load 1.4 x 100 = 140 governs there.
    struct Case {
        std::int32_t code;
        float live;
        GoverningReaction largest, critical;
        double asEntered;
    };
    const Case cases[] = {
        {IBC2021, 0, {-100, 0.9f}, {-100, 0.9f}, -100},
        {IBC2021, 30, {-110, 1}, {-100, 0.9f}, -110},  // less for its duration: 110 to 111
        {NBC2015, 0, {-140, 0.65f}, {-140, 0.65f}, -100},
        {NBC2015, 36, {-143, 0.65f}, {-143, 0.65f}, -112},  // 1.25 x 100 + 1.5 x 12
    };
    for (const Case& c : cases) {
        AnalysisLoad tip = pointLoad(c.live, 0);
        tip.StartDL = 300;
        tip.LoadDuration = 1;
        // The overhang has a support only at its inner end, so support 2 is the far end of the
        // span that is appended next.
        describe(c.code, 40, {tip}, leftOverhang);
        analysis->AppendMember(120, spanMember);
        analysis->DoAnalysis({.OC = 1});
        for (const bool critical : {false, true}) {
            const GoverningReaction uplift = analysis->NetUplift(2, totalLoad, 1, 0, false, critical);
            EXPECT_NEAR(uplift.Value, (critical ? c.critical : c.largest).Value, 0.01);
            EXPECT_FLOAT_EQ(uplift.LoadDuration, (critical ? c.critical : c.largest).LoadDuration);
        }
        EXPECT_NEAR(analysis->NetUplift(2, totalLoad, 1, 0, true).Value, c.asEntered, 0.01);
    }
}

// Two different errors: a reaction over the combinations checks for the run first, while a moment
// is read where the walk stands, and there is no analysis there yet.
TEST_F(Combinations, AnswerNothingBeforeTheRun) {
    describe(IBC2018, 30, {});
    EXPECT_FALSE(analysis->Complete());
    EXPECT_EQ(platform::errorOf([&] { analysis->MaxVerticalReaction(1, totalLoad, 1); }),
              platform::errObjectNotSet);
    EXPECT_EQ(platform::errorOf([&] { analysis->Moment(1); }), platform::errIndex);
}

// A member of 30 in is checked in its middle but not at its end, one of 30.5 in also at its end.
// The answer depends on the members alone, so no run is needed.
TEST_F(Combinations, CheckTheEndsOfLongMembersOnly) {
    describe(IBC2018, 30, {});
    analysis->AppendMember(30.5f, spanMember);
    EXPECT_FALSE(analysis->LoadMaskExists(loadMask::checkLeftEnd | loadMask::member(1)));
    EXPECT_TRUE(analysis->LoadMaskExists(loadMask::checkMiddle | loadMask::member(1)));
    EXPECT_TRUE(analysis->LoadMaskExists(loadMask::checkRightEnd | loadMask::member(2)));
}

}  // namespace
}  // namespace selvara
