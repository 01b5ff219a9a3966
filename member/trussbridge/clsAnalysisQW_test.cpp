/*
 * Runs clsAnalysisQW against a made-up server whose answer the test supplies, and checks the
 * reactions, deflections, status bits and errors that come back. The fixture appends the members
 * and loads the truss once; run then swaps the answer and starts DoAnalysis on that same object,
 * so a second run in a test also shows whether old results linger. Members count from 1 in the
 * order they were appended: 1 is the overhang, 2 the span. Supports count from 1 at the left.
 */
#include "clsAnalysisQW.h"

#include <gtest/gtest.h>

#include <cmath>

#include "MadeUpServer.h"
#include "platform/testing/ErrorOf.h"

namespace selvara {
namespace {

using namespace mirevo;
using platform::errorOf;

// A span of 20 ft with an overhang of 2 ft on its left.
class TrussAnalyses : public testing::Test {
protected:
    TrussAnalyses() {
        analysis.AppendMember(24, leftOverhang);
        analysis.AppendMember(240, spanMember);
        analysis.LoadObjectQW({.Series = "T", .Depth = 16});
    }
    // The slope is the rise in 12, so 9 gives a cosine of 12 / 15 = 0.8.
    void run(MadeUpServer::Answer next, float slope = 0) {
        answer = std::move(next);
        analysis.DoAnalysis({.OC = 2, .RoofSlope = slope});
    }

    // Must stand before analysis. The source is made from it while it is still empty and reads
    // what run assigns later, so it has to be built first and destroyed last.
    MadeUpServer::Answer answer;
    clsAnalysisQW analysis{MadeUpServer::source(answer)};
};

// Live load by duration is 400 / 1 = 400 for the floor case against 480 / 1.25 = 384 for the roof
// case, so the two ways of choosing disagree, and the test can tell which one was used.
TEST_F(TrussAnalyses, ReactionsGovernByTheirDuration) {
    const auto roof = [](Member& member) {
        addCase(member, LC_Dead, 0, 300);
        addCase(member, LC_Floor, 400, 700);
        addCase(member, LC_Roof, 480, 780);  // 384 for its duration
        addCase(member, LC_Wind, -500, -320);
        outputOf(member).NetUplift[1] = {-250, LC_Snow};
        return trelvapi::trussDesigned;
    };
    for (const auto& [slope, cosine] : {std::pair{0.0f, 1.0}, {9.0f, 0.8}}) {
        run(roof, slope);
        // The expected values are those of a level truss. On a slope they shrink by the cosine,
        // while the duration stays as it is.
        const auto expect = [&](const GoverningReaction& found, double value, float duration) {
            EXPECT_NEAR(found.Value, value * cosine, 1e-3);
            EXPECT_EQ(found.LoadDuration, duration);
        };
        // Without the last argument the plain value decides, so 480 from the roof case wins over
        // 400.
        expect(analysis.MaxVerticalReaction(1, liveLoad, 2, 9), 480, 1.25f);
        // With the last argument the value over its duration decides, so the floor case wins. The
        // second support carries half of what addCase was given, hence 200.
        expect(analysis.MaxVerticalReaction(2, liveLoad, 2, 9, true), 200, 1);
        expect(analysis.MaxVerticalReaction(1, deadLoad), 300, 0.9f);
        expect(analysis.MaxVerticalReaction(1, totalLoad), 780, 1.25f);
        // A support that does not exist answers 0 with a duration of 1, as one without uplift does
        // below.
        expect(analysis.MaxVerticalReaction(3, totalLoad), 0, 1);
        expect(analysis.NetUplift(1), -250, 1.15f);
        expect(analysis.NetUplift(2), 0, 1);
    }
    // The fixture's analysis still held an uplift of -250 from the loop; a new run has to replace
    // it.
    run(workingTruss);
    EXPECT_EQ(analysis.NetUplift(1).Value, 0);
}

// An overhang may lift the far support by its dead load alone. Other cases may count a part of it.
TEST_F(TrussAnalyses, TheDeadLoadKeepsItsOwnReaction) {
    // Total less live load leaves -60 in the floor case but -36 in the wind case, which counts 0.6
    // of the dead load. The largest over all cases would be -36, so the answer has to come from
    // the dead case itself.
    run([](Member& member) {
        addCase(member, LC_Dead, 0, -60);
        addCase(member, LC_Floor, 400, 340);
        addCase(member, LC_Wind, -100, -136);
        return trelvapi::trussDesigned;
    });
    EXPECT_EQ(analysis.MaxVerticalReaction(1, deadLoad).Value, -60);
    EXPECT_EQ(analysis.MaxVerticalReaction(2, deadLoad).Value, -30);
}

// Over the right support the chord runs on for 1.5 in. The loads of that piece and of the overhang lift the
// far support a little, which no one has to carry on.
TEST_F(TrussAnalyses, TheNextMemberGetsEachLoadAsItWasEntered) {
    // At 2 ft on centre 40 becomes 80 per foot. The left support gets 80 x 20 / 2 = 800 from the
    // span and 80 x 2 x 21 / 20 = 168 from the overhang, 968 in all. The right one gets 800 and
    // 10.03 from the last 1.5 in.
    const ApplicationLoadValues floor{.LiveLoad = 40, .LoadDurationIndex = Floor},
        roof{.LiveLoad = 40, .LoadDurationIndex = Snow};
    // Takes the floor load off the first 10 ft of the span, which leaves 168 + 200 = 368 at the
    // left and 610.03 at the right. Its own triangle is not multiplied by the spacing: 60 x 10 / 2
    // = 300, two thirds of it to the left.
    const AnalysisLoad taperedInPlace{.EndLL = 60,
                                      .StartDL = 10,
                                      .EndDL = 10,
                                      .StartLocation = 24,
                                      .EndLocation = 144,
                                      .LoadDurationIndex = Floor,
                                      .Replace = true};
    // -35 x 2 = -70 per foot up to the right support: -700 at each end of the span, and -70 x 2 x
    // 21 / 20 = -147 more at the left.
    const AnalysisLoad wind{
        .StartLL = -35, .EndLL = -35, .EndLocation = 264, .LoadDurationIndex = Wind, .UseOC = true};
    // 300 x 2 = 600 at 5 ft into the span, so three quarters, 450, go to the left and 150 to the
    // right.
    const AnalysisLoad post{
        .StartLL = 300, .StartLocation = 84, .LoadDurationIndex = Roof, .PointLoad = true, .UseOC = true};
    // Where partitions are live load they raise 40 to 60, a factor of 1.5. Under NBC2015 they are
    // dead load and the floor reaction stays at 968.
    ApplicationLoadValues partitions = floor;
    partitions.PartitionLoad = 20;
    const struct {
        const char* name;
        std::int32_t code;
        float slope;
        ApplicationLoadValues application;
        std::vector<AnalysisLoad> loads;
        LoadDurationIndex asked;
        double left, right;
    } cases[] = {
        // clang-format off
        {"eaves",             IBC2024, 0, roof,       {},               Snow,  968,        810.03    },
        {"along a slope",     IBC2024, 9, roof,       {},               Snow,  968 * 0.8,  810.03 * 0.8},
        {"partitions",        IBC2021, 0, partitions, {},               Floor, 968 * 1.5,  810.03 * 1.5},
        {"are dead",          NBC2015, 0, partitions, {},               Floor, 968,        810.03    },
        {"in place of floor", IBC2021, 0, floor,      {taperedInPlace}, Floor, 368 + 200,  610.03 + 100},
        {"uplift",            IBC2018, 0, floor,      {wind},           Wind,  -700 - 147, -700      },
        {"another load",      IBC2018, 0, floor,      {wind, post},     Roof,  450,        150       },
        // clang-format on
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        // A new object for each case, because members and loads are appended and would pile up in
        // the fixture's one.
        clsAnalysisQW truss(MadeUpServer::source(answer));
        answer = workingTruss;
        truss.DesignMethod(c.code);
        truss.AppendMember(24, leftOverhang);
        truss.AppendMember(240, spanMember);
        truss.LoadObjectQW({.Series = "T", .Depth = 16});
        truss.ApplicationLoads(c.application);
        for (const AnalysisLoad& load : c.loads) truss.AppendLoad(load);
        truss.DoAnalysis({.OC = 2, .RoofSlope = c.slope});
        // The sign of the expected value says which direction to ask for. The opposite direction
        // has to answer 0 instead of the same load with its sign.
        const bool upward = c.left < 0;
        EXPECT_NEAR(truss.EnteredReaction(1, c.asked, upward), c.left, 0.01);
        EXPECT_NEAR(truss.EnteredReaction(2, c.asked, upward), c.right, 0.01);
        EXPECT_EQ(truss.EnteredReaction(1, c.asked, !upward), 0);
    }
}

TEST_F(TrussAnalyses, DeflectionsAreTheExtremesOfAllCases) {
    run([](Member& member) {
        PatternDesignValue &full = addCase(member, LC_Floor, 0, 0),
                           &tipAlone = addCase(member, LC_Floor, 0, 0);
        full.LiveLoadDeflectionPos[Loc_MainSpan] = 0.5;
        full.TotalLoadDeflectionPos[Loc_MainSpan] = 0.8;
        full.LiveLoadDeflectionNeg[Loc_LeftCant] = -0.2;
        tipAlone.LiveLoadDeflectionPos[Loc_LeftCant] = 0.1;
        return trelvapi::trussDesigned;
    });
    // The extremes of the overhang come from different cases: 0.1 down from tipAlone, 0.2 up from
    // full. Reading a single case would miss one of them.
    EXPECT_EQ(analysis.MaximumDeflections({.MemberIndex = 1, .LoadType = liveLoad}).Value, 0.1);
    EXPECT_EQ(analysis.MinimumDeflections({.MemberIndex = 1, .LoadType = liveLoad}).Value, -0.2);
    EXPECT_EQ(analysis.MinimumDeflections({.MemberIndex = 2, .LoadType = liveLoad}).Value, 0);
    // The span of 240 in gives 240 / 0.5 = 480 under live load and 240 / 0.8 = 300 under total
    // load.
    EXPECT_EQ(analysis.MaximumDeflectionRatio(liveLoad).Ratio, 480);
    EXPECT_EQ(analysis.MaximumDeflectionRatio(totalLoad).Ratio, 300);
}

TEST_F(TrussAnalyses, MessagesAndStatusGiveTheBits) {
    // Warnings and ignored constraints set no bit, nor does a clip at 1.004, while 1.005 counts as
    // too much. The messages numbered from 99001 to 99003 have bits of their own in place of the
    // usual one for a constraint. A status other than 0 adds 0x100.
    const struct {
        std::int32_t status, id, type;
        bool ignored;
        double clip;
        std::int32_t bits;
    } cases[] = {
        // clang-format off
        {0,  0,     errtype_Warning,    false, 1.004, 0          },
        {0,  0,     errtype_Constraint, true,  0,     0          },
        {0,  0,     errtype_Constraint, false, 1.005, 0x4 | 0x8  },
        {0,  99003, errtype_Constraint, false, 0,     0x80       },
        {-1, 99002, errtype_Constraint, false, 0,     0x100 | 0x8},
        {-1, 99001, errtype_None,       false, 0,     0x100 | 0x4},
        // clang-format on
    };
    for (const auto& c : cases) {
        run([&](Member& member) {
            workingTruss(member);
            addMessage(member,
                       {.MessageID = c.id, .MessageString = "", .ErrorType = c.type, .Ignore = c.ignored});
            outputOf(member).BearingClipCapacity(c.clip);
            return c.status;
        });
        EXPECT_EQ(analysis.DesignNotesStatus(), c.bits);
        // Completeness follows the status alone: a truss with constraints still counts as
        // analysed.
        EXPECT_EQ(analysis.Complete(), c.status == 0);
    }
}

TEST_F(TrussAnalyses, AnAnswerThatMakesNoSenseLeavesNoResults) {
    // Each of these breaks one thing in an answer that is otherwise good and still reports a
    // designed truss, so the values themselves have to give it away.
    const std::function<void(Member&)> spoilers[] = {
        [](Member& member) { member.RemoveProduct(); },
        [](Member& member) { outputOf(member).ClearLoadCombinationDesignValues(); },
        [](Member& member) { outputOf(member).CriticalComponentPercent = NAN; },
        [](Member& member) { outputOf(member).BottomChordBraceSpacing = INFINITY; },
        [](Member& member) { outputOf(member).NetUplift[2].Value = NAN; },
        [](Member& member) { addCase(member, LC_Floor, 0, INFINITY); },
        [](Member& member) { addCase(member, LC_Floor, 0, 0).TotalLoadDeflectionPos[3] = NAN; },
        [](Member& member) { member.Output()->Optimized_AddItem({.Spacing = NAN}); },
    };
    for (const auto& spoil : spoilers) {
        // A good run comes first, so that there are results which the failing run has to drop.
        run(workingTruss);
        const auto spoilt = [&](Member& member) {
            workingTruss(member);
            spoil(member);
            return trelvapi::trussDesigned;
        };
        EXPECT_EQ(errorOf([&] { run(spoilt); }), 34313);
        EXPECT_FALSE(analysis.Complete());
        EXPECT_FALSE(analysis.QW());
    }
}

TEST_F(TrussAnalyses, ASecondSpanIsNeverLeftOut) {
    // Appending is still accepted. The error has to come from the run, which is why only that
    // stands inside errorOf.
    analysis.AppendMember(120, spanMember);
    EXPECT_EQ(errorOf([&] { run(workingTruss); }), platform::errInvalidArgument);
}

}  // namespace
}  // namespace selvara
