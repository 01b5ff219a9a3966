/*
 * Runs clsAnalysis through the IAnalysis interface on small beams and compares reactions, uplifts,
 * moments, shears, deflections and condition names with values worked out independently. The
 * fixture's describe builds a fresh analysis from members, loads and a combination; solve also
 * runs it, and the queries follow. Results are read through cursors kept inside the analysis: a
 * load condition is chosen first, then the moments or shears under it are walked, so a helper that
 * moves a cursor changes what the next query answers. Places are in inches from the left end of
 * the first member, and downward loads and deflections are positive.
 */
#include "clsAnalysis.h"

#include <gtest/gtest.h>

#include "LoadMask.h"
#include "TestLoads.h"
#include "platform/Files.h"
#include "platform/testing/ErrorOf.h"

namespace selvara {
namespace {

// The kind defaults to a span, so the tables can write {120} and name the kind for overhangs
// alone.
struct TestMember {
    float length;
    MemberKind kind = spanMember;
};
using Members = std::vector<TestMember>;
using Loads = std::vector<AnalysisLoad>;

// The mask defaults to allSpans, so an expected value written without one still demands that
// condition. The same default marks the starting value in extremeMoment.
struct Extreme {
    double value, location;
    std::int32_t mask = loadMask::allSpans;
};

class Analysis : public testing::Test {
protected:
    // Deflection from shear is w L^2 / K. With K this large it vanishes, which leaves the bending
    // part that the usual formulas give.
    static constexpr float EI = 3e8f, rigidInShear = 1e30f;

    // Declared before analysis and therefore destroyed after it, so the texts outlast the object
    // that was built with them.
    StringTable texts{platform::installedData() / "Vostrel/Selvara/texts.txt"};
    std::unique_ptr<IAnalysis> analysis;

    // Each call replaces the analysis, so a test can describe several beams in a row without
    // members or loads left over from the last one. Nothing is calculated yet, which leaves room
    // to append holes or change the combination before DoAnalysis.
    void describe(const Members& members, const Loads& loads,
                  CombinationKind kind = CombinationKind::ofCode) {
        analysis = std::make_unique<clsAnalysis>(texts);
        for (const TestMember& member : members) analysis->AppendMember(member.length, member.kind);
        for (const AnalysisLoad& load : loads) analysis->AppendLoad(load);
        // With both factors at 1 the loads act as entered, so the expected values can be worked
        // out straight from the numbers in the tests.
        analysis->LoadCombination({.Use = "Strength",
                                   .LoadDurationID = Floor,
                                   .LoadDurationDL = 0.9f,
                                   .Kind = kind,
                                   .ElementName = "D+L",
                                   .Factors = {1, 1},
                                   .ElementID = 2});
        analysis->DesignMethod(IBC2009);
    }
    void solve(const Members& members, const Loads& loads, float memberWeight = 0) {
        describe(members, loads);
        analysis->DoAnalysis({.OC = 1, .MemberWeight = memberWeight});
    }

    // Supports count from 1. The spacing is 1, as in solve, and the member weight has to be given
    // again because the query takes its own.
    double reaction(int support, float memberWeight = 0) {
        return analysis->MaxVerticalReaction(support, totalLoad, 1, memberWeight).Value;
    }
    double deflection(int member, AnalysisLoadType type = totalLoad, float K = rigidInShear) {
        return analysis->MaximumDeflection({member, type, EI, K, 1}).Value;
    }
    // The loop has no end test, so the mask must be one of the conditions that the analysis made
    // for these members. On return the condition cursor stands there, ready for a walk over
    // moments or shears.
    void moveTo(std::int32_t mask) {
        analysis->MoveFirst(walkConditions);
        while (analysis->LoadConditionMask() != mask) analysis->MoveNext(walkConditions);
    }
    // Walks the moments of the condition that the cursor stands on: first those at the stations,
    // then those at the places of zero shear. The condition cursor stays where it is, which lets
    // extremeMoment call this inside its own walk.
    std::vector<Extreme> moments() {
        std::vector<Extreme> found;
        for (analysis->MoveFirst(walkMoments); !analysis->IndexEOF(walkMoments);
             analysis->MoveNext(walkMoments)) {
            const StationForce moment = analysis->Moment(1);
            found.push_back({moment.Value, moment.Location, analysis->LoadConditionMask(0, walkMoments)});
        }
        return found;
    }
    // The extreme is the first moment that no other condition exceeds by more than rounding.
    Extreme extremeMoment(int sign) {
        // Multiplying by the sign lets one comparison find both the largest and the least moment.
        // As the search starts from zero, a beam without any moment of that sign yields 0 at 0
        // under allSpans, which is what {0, 0} in the tables means.
        Extreme kept{0, 0};
        for (analysis->MoveFirst(walkConditions); !analysis->IndexEOF(walkConditions);
             analysis->MoveNext(walkConditions))
            for (const Extreme& moment : moments())
                if (sign * moment.value > sign * kept.value + 1e-6) kept = moment;
        return kept;
    }
};

// The expected values come from beam formulas, and from a calculation with finite elements for each load
// pattern.
TEST_F(Analysis, FindsTheWorstOfAllPatterns) {
    constexpr MemberKind L = leftOverhang, R = rightOverhang;
    // For two spans with live load 40 and dead load 5, the end reaction is 7/16 x 40 x 120 + 3/8 x
    // 5 x 120 = 2325, from live load on that span alone. Live load on the other span gives 225 -
    // 300 = -75, the uplift. The shear is zero at 2325 / 45 = 51.667, where the moment is 2325^2 /
    // 90 = 60062.5.
    struct Case {
        const char* name;
        Members members;
        Loads loads;
        std::vector<double> reactions, uplifts;
        Extreme leastMoment, largestMoment;
        std::vector<double> deflections;
    };
    AnalysisLoad application = uniformLoad(0, 10, 0, 240), replacing = uniformLoad(0, 30, 48, 96),
                 within = uniformLoad(0, 10, 60, 72);
    // The application load gives way from 48 to 96 once, although two replacing loads overlap from
    // 60 to 72, and both of these count in full: 10 x 192 + 30 x 48 + 10 x 12 = 3480, the sum of
    // the two reactions.
    application.ApplicationLoad = -1;
    replacing.Replace = within.Replace = true;
    // clang-format off
    const Case cases[] = {
        {"two spans", {{120}, {120}}, {uniformLoad(40, 5, 0, 240)},
         {2325, 6750, 2325}, {-75, 0, -75},
         {-81000, 120}, {60062.5, 51.667, loadMask::oddMembers}, {0.27, 0.27}},
        {"three spans", {{120}, {120}, {120}}, {uniformLoad(10, 0, 0, 360)},
         {540, 1440, 1440, 540}, {-60, -120, -120, -60},
         {-16800, 120, loadMask::adjacentFirst}, {14580, 54, loadMask::oddMembers}, {0.0684, 0.0468, 0.0684}},
        {"an overhang", {{48, L}, {120}}, {uniformLoad(40, 5, 0, 168)},
         {5292, 2652}, {0, -132},
         {-51840, 48}, {78145.6, 109.07, loadMask::evenMembers}, {0.37371, 0.38772}},
        {"a point load", {{120}, {120}}, {pointLoad(1000, 60)},
         {406.25, 687.5, 0}, {0, 0, -93.75},
         {-11250, 120}, {24375, 60}, {0.08625, -0.03456}},
        {"a point load 1 in beside a support", {{120}}, {pointLoad(1000, 1)},
         {991.667, 8.333}, {0, 0},
         {0, 0}, {991.667, 1}, {0.00308}},
        {"a load on part of the span", {{120}}, {uniformLoad(10, 0, 24, 72)},
         {288, 192}, {0, 0},
         {0, 0}, {11059.2, 52.8}, {0.05072}},
        {"a load that rises along the span", {{120}, {120}}, {taperedLoad(0, 20, 0, 120)},
         {320, 960, 0}, {0, 0, -80},
         {-9600, 120}, {13219.8, 61.968}, {0.0612, -0.02949}},
        {"a load that rises from a point load on", {{120}}, {taperedLoad(0, 10, 60, 120), pointLoad(98, 60)},
         {99, 299}, {0, 0},
         {0, 0}, {5942.3, 63.464}, {0.02796}},
        {"loads in place of the application load", {{240}}, {application, replacing, within},
         {1959, 1521}, {0, 0},
         {0, 0}, {115453.35, 93.3}, {2.24423}},
        {"a load that rises towards the tip", {{120}, {48, R}}, {taperedLoad(0, 20, 120, 168)},
         {0, 608}, {-128, 0},
         {-15360, 120}, {0, 0}, {-0.04719, 0.13074}},
        {"five spans and two overhangs", {{36, L}, {144}, {180}, {120}, {168}, {156}, {48, R}},
         {uniformLoad(20, 5, 0, 852), taperedLoad(0, 30, 200, 300), pointLoad(600, 804)},
         {2594.19, 5668.94, 5403.39, 4214.26, 4843.52, 3711.31}, {0, 0, 0, -436.69, 0, 0},
         {-94677.3, 180, loadMask::adjacentSecond}, {87736.2, 270.90, loadMask::oddMembers},
         {0.22704, 0.30313, 0.79524, -0.24499, 0.46171, 0.40627, 0.32769}},
    };
    // clang-format on
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        solve(c.members, c.loads);
        for (int i = 0; i < analysis->supportCount(); ++i) {
            EXPECT_NEAR(reaction(i + 1), c.reactions[i], 0.01) << "support " << i + 1;
            EXPECT_NEAR(analysis->NetUplift(i + 1, totalLoad, 1).Value, c.uplifts[i], 0.01)
                << "support " << i + 1;
        }
        for (const auto& [sign, expected] : {std::pair(-1, c.leastMoment), std::pair(1, c.largestMoment)}) {
            const Extreme found = extremeMoment(sign);
            EXPECT_NEAR(found.value, expected.value, 0.1);
            EXPECT_NEAR(found.location, expected.location, 0.01);
            // Several conditions can give the same moment. A point load on the first span acts
            // alike under allSpans and oddMembers, and the table expects allSpans, so the order in
            // which conditions are walked matters here.
            EXPECT_EQ(found.mask, expected.mask);
        }
        // Overhangs are members too, so the list of deflections has an entry for them. A negative
        // one means that the member bends upward.
        for (int i = 0; i < analysis->memberCount(); ++i)
            EXPECT_NEAR(deflection(i + 1), c.deflections[i], 0.00002) << "member " << i + 1;
    }
}

// With an upward load the largest moment stands inside a stretch whose end turns the shear once more.
TEST_F(Analysis, FindsEveryPlaceOfZeroShear) {
    // The left reaction is 600 - 700 x 50 / 120 = 308.33, so the shear first reaches zero at
    // 30.83. It falls to -391.67 at 70, jumps back to 308.33 and reaches zero again at 100.83.
    solve({{120}}, {uniformLoad(10, 0, 0, 120), pointLoad(-700, 70)});
    // The place at 70 appears twice because it is a station and the shear also jumps through zero
    // there.
    const Extreme expected[] = {{0, 0},                                           // stations
                                {-2916.7, 70}, {0, 120},        {4753.5, 30.83},  // places of zero shear
                                {-2916.7, 70}, {1836.8, 100.83}};
    moveTo(loadMask::allSpans);
    const std::vector<Extreme> found = moments();
    // This must stop the test when the counts differ, since the loop below indexes the expected
    // values by the size of what was found.
    ASSERT_EQ(found.size(), std::size(expected));
    for (std::size_t i = 0; i < found.size(); ++i) {
        EXPECT_NEAR(found[i].value, expected[i].value, 0.1);
        EXPECT_NEAR(found[i].location, expected[i].location, 0.01);
    }
}

// The long span alone lifts the first support, by w L^3 / 8 (90 + 192) / 90. No pattern loads it without
// another member, and of what stands on the support only the earthquake's 300 lb upward must be there.
TEST_F(Analysis, FindsTheMembersThatLiftASupport) {
    const Members members = {{36, leftOverhang}, {90}, {192}};
    AnalysisLoad quake = pointLoad(-300, 36);
    quake.LoadDurationIndex = Quake;
    solve(members, {uniformLoad(50, 5, 0, 318), pointLoad(2000, 36), quake});
    // Dead load presses on the support with 254.49. The 2000 lb stand right on it and must be left
    // out: with them the sum would be +211.51 and the uplift would go unseen.
    EXPECT_NEAR(analysis->NetUplift(1, totalLoad, 1).Value, 254.49 - 1742.98 - 300, 0.02);
    EXPECT_NEAR(analysis->NetUplift(1, liveLoad, 1).Value, -1742.98 - 300, 0.02);

    // The load on the first span lifts the far end by wL / 16, and 600 in the middle of the second by 13 P
    // / 32.
    solve({{120}, {120}}, {uniformLoad(10, 0, 0, 240), pointLoad(-600, 180)});
    // Loads on the same span are judged one by one. The uniform load on the second span would hold
    // the far end down by 7/16 x 1200 = 525 and is left out, while the upward 600 beside it
    // counts.
    EXPECT_NEAR(analysis->NetUplift(3, totalLoad, 1).Value, -75 - 243.75, 0.01);
}

// One span of 120: wL/2 and wL^2/8 of dead load 10, of live load 2 per foot of spacing, and of the
// self-weight.
TEST_F(Analysis, TakesAnotherSpacingAndWeightWithoutANewRun) {
    // UseOC makes the load grow with the spacing. At spacing 3 and weight 2.4 the total is 10 + 6
    // + 2.4 = 18.4, which gives a moment of 33120 and a reaction of 1104.
    AnalysisLoad perSpacing = uniformLoad(2, 0, 0, 120);
    perSpacing.UseOC = true;
    // The weight used in the run must leave no trace in later answers. After a run with 1.2, the
    // pair with weight 0 shows that the weight is taken out again as well as added.
    for (float runWeight : {0.0f, 1.2f}) {
        solve({{120}}, {uniformLoad(0, 10, 0, 120), perSpacing}, runWeight);
        for (const auto& [spacing, weight] :
             {std::pair(1.0f, 1.2f), std::pair(3.0f, 2.4f), std::pair(2.0f, 0.0f)}) {
            SCOPED_TRACE(testing::Message() << "spacing " << spacing << ", weight " << weight);
            const double load = 10 + 2 * spacing + weight;
            // Needed before moments and shears are walked, because this call sets their spacing
            // and weight. The reaction below takes both as arguments instead.
            analysis->CalculateShearsMoments(spacing, weight);
            EXPECT_NEAR(extremeMoment(1).value, load * 1800, 0.01);
            EXPECT_NEAR(analysis->MaxVerticalReaction(1, totalLoad, spacing, weight).Value, load * 60, 0.001);

            moveTo(loadMask::allSpans);
            analysis->MoveFirst(walkShears);
            // The shear jumps at a support, and the first argument picks the side: 1 is just
            // behind the place and 2 just before it. Behind the last support nothing is left to
            // carry, hence the zero below.
            EXPECT_NEAR(analysis->Shear(1, spacing, false).Value, load * 60, 0.001);
            while (!analysis->IndexLast(walkShears)) analysis->MoveNext(walkShears);
            EXPECT_NEAR(analysis->Shear(2, spacing, false).Value, -load * 60, 0.001);
            EXPECT_EQ(analysis->Shear(1, spacing, false).Value, 0) << "behind the last support";
        }
    }
}

TEST_F(Analysis, MeasuresDeflections) {
    solve({{120}, {120}}, {uniformLoad(40, 5, 0, 240)});
    EXPECT_NEAR(deflection(1, liveLoad), 0.2520, 0.0001);         // 7 wL^4 / 768 EI
    EXPECT_NEAR(deflection(1, totalLoad, 5e6f), 0.3996, 0.0001);  // and wL^2 / K
    // A stiffness of zero yields a deflection of 0 instead of a division by zero.
    EXPECT_EQ(analysis->MaximumDeflection({1, totalLoad, 0, 1}).Value, 0);

    solve({{48, leftOverhang}, {120}}, {uniformLoad(40, 5, 0, 168)});
    EXPECT_NEAR(deflection(1, liveLoad), 0.3834, 0.0001);
    // Load on the span lifts the tip of the overhang: 40 x 120^3 x 48 / 24 EI = 0.4608 from live
    // load, and 0.0097 more from the dead load on both members.
    EXPECT_NEAR(analysis->MinimumDeflection({1, totalLoad, EI, rigidInShear, 1}).Value, -0.4705, 0.0001);
    // The ratio is asked for the member on which this cursor stands, here the overhang.
    analysis->MoveFirst(walkMembers);
    const DeflectionRatio ratio = analysis->MaximumDeflectionRatio(totalLoad, EI, rigidInShear, 1);
    EXPECT_NEAR(ratio.Ratio, 204.05, 0.02) << "twice the overhang";
    EXPECT_NEAR(ratio.MaximumDeflection, -0.4705, 0.0001);

    // The long span lifts the short one by more than its own load bends it down.
    solve({{60}, {180}}, {uniformLoad(40, 10, 0, 240)});
    analysis->MoveFirst(walkMembers);
    // The moment over the middle support is 153000 and lifts the short span by 0.1178. Its own
    // dead load takes back 0.0056, and 60 / 0.1122 is about 535.
    EXPECT_NEAR(analysis->MaximumDeflectionRatio(totalLoad, EI, rigidInShear, 1).Ratio, 535, 0.5);
}

TEST_F(Analysis, LoadsEachSideOfAHole) {
    struct Case {
        const char* name;
        float diameter, width;
        Members members;
        // A round hole is checked at its centre and a rectangular one at its edges. A post over a
        // round hole moves the check on its side to the post at 62, and a wall moves both checks
        // to the hole's edges at 57 and 63.
        float left, right;               // where the web is checked
        double leftOfHole, rightOfHole;  // shear there, for the side with more load
        // Cases without a post or wall still append these loads, with a value of zero that adds
        // nothing to the shear.
        float post = 0;                  // lb, 2 in beside the hole's centre
        float wall = 0;                  // lb per inch
        float halfWall = 4;              // inches on each side of it
    };
    // Of two spans the other one counts where it adds: M / L is 9 / 256 wL beside load on the inner half, and
    // (7 + 16) / 256 wL beside that on the outer half and the other span. Of the walls 700 and 1680 lb stand
    // on one side.
    const Case cases[] = {
        {"rectangular", 0, 10, {{120}}, 55, 65, 176.04, -176.04},
        {"round", 6, 0, {{120}}, 60, 60, 150, -150},
        {"two spans", 6, 0, {{120}, {120}}, 60, 60, 150 - 42.19, -150 - 107.81},
        {"under a post", 6, 0, {{120}}, 60, 62, 150 + 800 * 58 / 120.0, -160.17 - 800 * 62 / 120.0, 800},
        {"under a wall", 6, 0, {{120}}, 57, 63, 512.46, -512.46, 0, 100},
        {"under a thick one on a slope", 6, 0, {{120}}, 57, 63, 929.78, -929.78, 0, 100, 13.8f},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        describe(c.members,
                 {uniformLoad(10, 0, 0, 120.0f * static_cast<float>(c.members.size())), pointLoad(c.post, 62),
                  uniformLoad(c.wall, 0, 60 - c.halfWall, 60 + c.halfWall)});
        analysis->AppendHole(c.diameter, 6, c.width, 60, 7);
        analysis->DoAnalysis({.OC = 1});
        // The analysis numbers its holes from 1 and finds them by place. HoleIndex leads back to
        // the 7 that the caller gave in AppendHole.
        ASSERT_EQ(analysis->HoleNumber(c.left), 1);
        ASSERT_EQ(analysis->HoleNumber(c.right), 1);
        EXPECT_EQ(analysis->HoleNumber(c.right + 1), 0);
        EXPECT_EQ(analysis->HoleIndex(1), 7);

        // Places are compared exactly and the walk has no end test, so the place must be a station
        // of this condition, given as the same float.
        const auto shear = [&](std::int32_t mask, float at, bool includeHoles) {
            moveTo(mask);
            analysis->MoveFirst(walkShears);
            while (analysis->Location(walkShears) != at) analysis->MoveNext(walkShears);
            return analysis->Shear(1, 1, includeHoles).Value;
        };
        // Each side needs its own condition, as load on one part of the span gives the most shear.
        // At the middle of the span that is 10 x 60^2 / 240 = 150, where load on the whole span
        // would give 0.
        EXPECT_NEAR(shear(0x1014001, c.left, true), c.leftOfHole, 0.01);
        EXPECT_NEAR(shear(0x14001, c.right, true), c.rightOfHole, 0.01);
        // Without holes included, a condition that was made for a hole adds no shear to the
        // ordinary check.
        EXPECT_EQ(shear(0x14001, c.right, false), 0);
    }
}

// A concentrated load of 300, half of it because the joists stand close, in turn at each place.
TEST_F(Analysis, ChecksAConcentratedLoad) {
    AnalysisLoad dead = uniformLoad(0, 20 / 12.0f, 0, 120);
    // The dead load doesn't follow the spacing, so the reactions below may be asked at spacing 1
    // although the run used 1.333.
    dead.UseOC = false;
    describe({{120}}, {dead}, CombinationKind::concentratedLoad);
    analysis->DoAnalysis({.OC = 1.333f, .BasicLoad = 300});
    EXPECT_EQ(analysis->LoadCombinationElementName(), "Concentrated Load");
    for (const int support : {1, 2}) EXPECT_NEAR(reaction(support), 231.25, 0.01) << "100 + 150 x 105 / 120";
    const Extreme largest = extremeMoment(1);
    // With the load in the middle of the span this is 150 x 120 / 4 = 4500, plus 3000 from the
    // dead load.
    EXPECT_NEAR(largest.value, 7500, 0.1);
    EXPECT_EQ(analysis->LoadMaskName(largest.mask), "Middle Span 1");

    // It stands no farther out than 15 in from the tip.
    describe({{120}, {40, rightOverhang}}, {}, CombinationKind::concentratedLoad);
    analysis->DoAnalysis({.OC = 1.333f, .BasicLoad = 300});
    EXPECT_NEAR(analysis->NetUplift(1, totalLoad, 1.333f).Value, -150 * 25 / 120.0, 0.01);
}

TEST_F(Analysis, NamesLoadConditions) {
    struct Case {
        Members members;
        std::int32_t mask;
        const char* name;
    };
    // A left overhang shifts the numbers in the names. The first two members meet at the second
    // support when both are spans, but at the first support when one is an overhang.
    const Members spans = {{120}, {120}, {48, rightOverhang}}, overhang = {{48, leftOverhang}, {120}, {120}};
    const Case cases[] = {
        {spans, loadMask::deadLoad, "Dead Load"},
        {spans, loadMask::adjacentFirst, "Adjacent Second Support"},
        {overhang, loadMask::adjacentFirst, "Adjacent First Support"},
        {spans, loadMask::adjacentSixth, "Adjacent Sixth Support"},
        {spans, 0x6004002, "Left End Span 2"},
        {overhang, 0x6004002, "Left End Span 1"},
        {overhang, 0xA004001, "Middle Left Overhang"},
        {spans, 0xE004004, "Right End Right Overhang"},
        {spans, 0x1024004, "Right End Span #4"},
        {spans, -1, ""},
    };
    for (const Case& c : cases) {
        // Names depend on the members alone, so no run is needed.
        describe(c.members, {});
        EXPECT_EQ(analysis->LoadMaskName(c.mask), c.name);
    }
    analysis->AppendHole(4, 4, 4, 60, 1);
    analysis->AppendHole(0, 4, 6, 80, 2);
    EXPECT_EQ(analysis->LoadMaskName(0x14001, 1), "Center hole H1");
    EXPECT_EQ(analysis->LoadMaskName(0x1024001, 2), "Right side hole H2");
}

TEST_F(Analysis, SumsTheLoadsNearAPlace) {
    AnalysisLoad perSpacing = pointLoad(100, 200);
    perSpacing.UseOC = true;
    solve({{240}}, {uniformLoad(0, 0.01f, 0, 240), pointLoad(500, 100), pointLoad(700, 105),
                    pointLoad(300, 112), perSpacing});
    // Downward load comes back negative: 60 in of 0.01 make -0.6.
    EXPECT_NEAR(analysis->AccumulateLoad(2, 1, 20, 80), -0.6, 1e-6);
    moveTo(loadMask::allSpans);
    // The range leaves out its own start. The 700 at 105 and 0.1 of uniform load count, but not
    // the 500 at 100.
    EXPECT_NEAR(analysis->AccumulateLoad(analysis->LoadConditionIndex(), 1, 100, 110), -700.1, 1e-3)
        << "not the load at 100";
    // Loads add up while they fit on six inches: 100 and 105 do, 105 and 112 don't. At spacing 16
    // the single load of 100 per spacing becomes 1600 and exceeds that pair.
    EXPECT_EQ(analysis->MaximumConcentratedLoad(1), 1200) << "112 is too far from 100";
    EXPECT_EQ(analysis->MaximumConcentratedLoad(1, 95), 500);
    EXPECT_EQ(analysis->MaximumConcentratedLoad(16), 1600);
}

TEST_F(Analysis, TakesAWallForAConcentratedLoad) {
    struct Case {
        const char* name;
        Loads loads;
        float onSixInches;
    };
    // Short loads count with what stands on the worst six inches. For the one that grows, these
    // are the last six, with 130 per inch on average: 780. The length of the whole load decides,
    // so one cut by a support still counts in full, and one that covers a short overhang but runs
    // on over the span doesn't count.
    const Case cases[] = {
        {"a post of 3.5 in", {uniformLoad(400, 100, 60, 63.5f)}, 1750},
        {"across a support", {uniformLoad(500, 0, 118, 121.5f)}, 1750},
        {"a wall of 16 in", {uniformLoad(200, 0, 60, 76)}, 1200},
        {"one that grows", {taperedLoad(0, 160, 60, 76)}, 780},
        {"beside a post", {uniformLoad(200, 0, 60, 64), pointLoad(500, 67)}, 500 + 3 * 200},
        {"and behind it", {pointLoad(500, 60), uniformLoad(200, 0, 63, 67)}, 500 + 3 * 200},
        {"a longer load", {uniformLoad(200, 0, 60, 90)}, 0},
        {"one on all of a member with a short overhang", {uniformLoad(500, 0, 0, 144)}, 0},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        // The member weight of 5 must not show up in any of the expected values.
        solve({{120}, {24, rightOverhang}}, c.loads, 5);
        EXPECT_NEAR(analysis->MaximumConcentratedLoad(1), c.onSixInches, 0.01);
    }
    solve({{120}}, {uniformLoad(100, 0, 60, 76)});
    EXPECT_NEAR(analysis->MaximumConcentratedLoad(1, 56), 200, 0.01)
        << "as far as it stands within 6 in of it";
}

TEST_F(Analysis, CopiesItsMemberAndLoads) {
    struct Case {
        int option;
        double reaction;
    };
    // The combination has factors of 1.25 and 1.5, so the entered 12.5 and 60 go back to 10 and
    // 40. Option 2 keeps the dead load alone, option 3 no load, and -1 the dead load with its
    // factor still in it.
    const Case cases[] = {
        {0, (10 + 40) * 60},  // loads as they were before the combination's factors
        {2, 10 * 60},
        {3, 0},
        {-1, 12.5 * 60},  // for another run under the same combination
    };
    describe({{120}}, {uniformLoad(60, 12.5f, 0, 120)});
    // This takes the place of the combination from describe, while the loads appended there stay.
    analysis->LoadCombination({.LoadDurationID = Floor, .ElementName = "1.25D+1.5L", .Factors = {1.25, 1.5}});
    analysis->DesignMethod(NBC2015);
    for (const Case& c : cases) {
        clsAnalysis copy(texts);
        analysis->Clone(copy, c.option);
        copy.DoAnalysis({.OC = 1});
        EXPECT_NEAR(copy.MaxVerticalReaction(1, totalLoad, 1, 0, false, false).Value, c.reaction, 0.001)
            << c.option;
    }
}

TEST_F(Analysis, RefusesWhatItCannotSolve) {
    const auto error = [&](const Members& members, const Loads& loads) {
        return platform::errorOf([&] { solve(members, loads); });
    };
    EXPECT_EQ(error({{48, leftOverhang}}, {}), platform::errIndex) << "no span";
    EXPECT_EQ(error({{120}, {0}}, {}), platform::errDivisionByZero);
    EXPECT_EQ(error({{120}}, {taperedLoad(10, -30, 0, 120)}), 34050) << "half of the load pulls upward";
    EXPECT_EQ(error(Members(13, TestMember{120}), {}), 34050) << "more members than patterns know";
    // The last attempt had replaced the analysis before it failed, so this asks the one that was
    // refused.
    EXPECT_FALSE(analysis->Complete());

    // What a point load holds for an end doesn't count.
    AnalysisLoad post = pointLoad(500, 60);
    // Read as a load that varies from 500 to -500, this would be refused for changing its sign.
    post.EndLL = -500;
    solve({{120}}, {post});
    EXPECT_NEAR(reaction(1), 250, 0.01);

    // Two loads may well pull against each other.
    solve({{120}}, {uniformLoad(10, 0, 0, 120), taperedLoad(0, -15, 0, 120)});
    EXPECT_NEAR(reaction(1), 300, 0.001) << "600 - 300";
}

}  // namespace
}  // namespace selvara
