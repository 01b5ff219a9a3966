/*
 * Takes clsDesignQW from a made-up engine answer through the real analysis to names, notes,
 * verdicts and deflections. The fixture wires geometry, analysis and design together; run then
 * sets the answer, analyses and lists the candidates, in the order that DoDesign depends on. Tests
 * may call run again, which replaces the candidates of the run before.
 */
#include "clsDesignQW.h"

#include <gtest/gtest.h>

#include "MadeUpServer.h"
#include "clsAnalysisQW.h"
#include "member/model/clsGeometry.h"
#include "platform/testing/ScriptedHost.h"

namespace selvara {
namespace {

using namespace mirevo;

// A roof truss of 20 ft, with overhangs of 4 and 1 ft.
class TrussDesigns : public testing::Test {
protected:
    TrussDesigns() {
        properties.DesignsMethod(IBC2021);
        geometry.Span(1, 20);
        geometry.OHLeft(4);
        geometry.OHRight(1);
        // The geometry goes in before TypeUse, which changes it.
        design.Geometry(&geometry);
        design.Analysis(&analysis);
        design.DesignMethod(design, IBC2021);
        design.TypeUse(roofJoist);
        design.Category("Vek-QW");
        design.DeflectionCriteriaLL(240);
        // Gives the analysis its members from the geometry: an overhang of 48 in, a span of 240 in
        // and an overhang of 12 in, numbered 1 to 3.
        geometry.LoadObject(analysis);
        analysis.LoadObjectQW({.Series = "T", .Depth = 16});
    }
    // A truss that works, with this change.
    void run(const std::function<void(Member&)>& change) {
        // The answer refers to the change that was passed in, so it is good for the analysis
        // inside this call and not for a later one.
        answer = [&](Member& member) {
            workingTruss(member);
            change(member);
            return trelvapi::trussDesigned;
        };
        analysis.DoAnalysis({.OC = 2});
        design.DoDesign();
    }

    // The order matters: the objects further down are built from those above them.
    platform::ScriptedHost host;
    Services services{host};
    clsSystem system{services};
    clsProperties properties{services, system};
    clsGeometry geometry{services.texts};
    MadeUpServer::Answer answer;
    clsAnalysisQW analysis{MadeUpServer::source(answer)};
    clsDesignQW design{services, properties};
};

TEST_F(TrussDesigns, NotesListWhatIsForTheUser) {
    // The number repeats textConstraintExamples, which is local to clsDesignQW.cpp. The two have
    // to change together.
    const std::string examples = services.texts[20042];
    // The rows cover, in order: no message; an ignored one beside a brand name; the chord tag and
    // stray line ends; advice on a lighter truss; the same advice dropped since the control is
    // already 2; a constraint with the examples; and that constraint without them, again because
    // of the 2.
    const struct {
        std::vector<Message> messages;
        int control;
        std::string notes;
        bool works;
    } cases[] = {
        {{}, 0, "", true},
        {{{.MessageString = "Hidden", .ErrorType = errtype_Constraint, .Ignore = true},
          {.MessageString = "Use Zanth-Pro"}},
         0,
         "Use VekPro",
         true},
        {{{.MessageString = "@LoadTables:A, B"}, {.MessageString = "\r\nBrace\r\n"}},
         1,
         "Chords: A, B|Brace",
         true},
        {{{.MessageID = lightTrussMessage, .MessageString = "A lighter one may do"}},
         0,
         "A lighter one may do",
         true},
        {{{.MessageID = lightTrussMessage, .MessageString = "A lighter one may do"},
          {.MessageString = "Brace"}},
         2,
         "Brace",
         true},
        {{{.MessageString = "A web is too steep", .ErrorType = errtype_Constraint}},
         0,
         "A web is too steep|" + examples,
         false},
        {{{.MessageString = "A web is too steep", .ErrorType = errtype_Constraint}},
         2,
         "A web is too steep",
         false},
    };
    for (const auto& c : cases) {
        run([&](Member& member) {
            for (const Message& message : c.messages) addMessage(member, message);
        });
        // A copy, since Notes may write to it.
        int control = c.control;
        EXPECT_EQ(design.Notes(&control), c.notes);
        // Only a constraint changes the control. A 1 or 2 from the caller stays when the truss
        // works.
        EXPECT_EQ(control, c.works ? c.control : 2) << c.notes;
        EXPECT_EQ(design.OK(), c.works) << c.notes;
    }
}

// The trusses stand 24 in apart.
TEST_F(TrussDesigns, NameTheSheathingOfAFloorAndWhetherItSpans) {
    design.TypeUse(floorJoist);
    design.DeckMaterialName = "Panels";
    run([](Member&) {});
    // No new run is needed after this, because Notes puts the sheathing together when it is
    // called.
    design.DeckMaterial = 4;  // rated for 24 in
    EXPECT_EQ(design.Notes(), "Sheathing: Panels");
    design.DeckMaterial = 3;  // and for 20 in
    EXPECT_EQ(design.Notes(), "Sheathing: Panels does not span 24 in. Choose thicker panels");
}

TEST_F(TrussDesigns, WorksOnlyWithARatioBelowTheLimit) {
    // The limit itself no longer passes: 1.0049 works and 1.005 does not. A ratio of 0 stands for
    // a truss without a result.
    for (const auto& [ratio, works] : {std::pair{0.0, false}, {1.0049, true}, {1.005, false}}) {
        run([&](Member& member) { outputOf(member).CriticalComponentPercent = ratio; });
        EXPECT_EQ(design.OK(), works) << ratio;
    }
}

TEST_F(TrussDesigns, OfTwoOverhangsTheOneNearerToItsLimitCounts) {
    run([](Member& member) {
        PatternDesignValue& tips = addCase(member, LC_Roof, 0, 0);
        tips.LiveLoadDeflectionPos[Loc_LeftCant] = 0.3;   // 96 / 320
        tips.LiveLoadDeflectionPos[Loc_RighCant] = 0.12;  // 24 / 200
    });
    // Twice the length counts for an overhang, 96 in and 24 in. The left tip moves further, but
    // 1/200 is a larger share than 1/320, so the right one answers.
    const LargestDeflection tip = design.MaximumDeflectionLL({.MemberKind = overhangMembers});
    EXPECT_EQ(tip.Ratio, 200);
    // 24 / 240, the doubled length over the criterion set in the fixture.
    EXPECT_DOUBLE_EQ(tip.Allowable, 0.1);
    EXPECT_EQ(design.MaximumDeflectionLL({.MemberNumber = 1}).Ratio, 320);
    // No tip rises here, and upward that is a ratio of 0 instead of the large one used downward.
    EXPECT_EQ(
        design.MaximumDeflectionLL({.Direction = upwardDeflection, .MemberKind = overhangMembers}).Ratio, 0);
    // Without a kind the span is asked for: 960 on 240 in is a deflection of 0.25 in.
    EXPECT_EQ(design.MaximumDeflectionLL().Ratio, 960);
    // The total deflection of the span is 0, which still counts as known because this truss is the
    // analysed one.
    EXPECT_EQ(design.MaximumDeflectionTL().Ratio, 99999);
}

// Allowed are 96 / 240 and 24 / 240 in under live load, and 96 / 180 in with the dead load; in any case 1/2
// in, and 3/4 in with the dead load.
TEST_F(TrussDesigns, ATipMayRiseAsFarAsThatOfAJoist) {
    // The more generous of the two limits holds. At the left 0.49 in passes although 96 / 240 is
    // 0.4, and at the right although 24 / 240 is 0.1. Either load can fail a tip by itself: 0.76
    // in total in the third row, 0.51 in live in the fourth. The span is not a tip, so the last
    // row never fails.
    const struct {
        DeflectionLocation tip;
        double live, total;
        bool isTooFar;
    } cases[] = {
        // clang-format off
        {Loc_LeftCant, 0.39, 0.53, false},
        {Loc_LeftCant, 0.49, 0.74, false},
        {Loc_LeftCant, 0.49, 0.76, true },
        {Loc_LeftCant, 0.51, 0,    true },
        {Loc_RighCant, 0.51, 0,    true },
        {Loc_RighCant, 0.49, 0,    false},
        {Loc_MainSpan, 0.51, 0.76, false},
        // clang-format on
    };
    for (const auto& c : cases) {
        run([&](Member& member) {
            PatternDesignValue& tips = addCase(member, LC_Roof, 0, 0);
            // Upward movement is negative in the engine's results.
            tips.LiveLoadDeflectionNeg[c.tip] = -c.live;
            tips.TotalLoadDeflectionNeg[c.tip] = -c.total;
        });
        EXPECT_EQ(design.hasFailingTip(), c.isTooFar) << &c - cases;
    }
}

TEST_F(TrussDesigns, CandidatesNameTheRankedTrussesAndOnlyTheDesignedOneHasResults) {
    // Has to be set before the run, because each candidate takes the profile when it is listed.
    design.Profile(taperedProfile);
    run([](Member& member) {
        // The fields are rank, series, left, right and ridge depth, and spacing in inches. The
        // first item is the truss that the analysis holds, so it alone has results.
        member.Output()->Optimized_AddItem({0, QW_T, 16, 22.3, 0, 24});
        member.Output()->Optimized_AddItem({400, QW_N, 17.5, 23.8, 0, 19.2});
        member.Output()->Optimized_AddItem({1000, QW_T, 46, 52.3, 0, 24});
    });
    std::string listed;
    for (; !design.IndexEOF(); design.MoveNext())
        listed += design.ProductName() + (design.DesignOrAnalysisDidNotRun() ? "" : " has run") +
                  (design.OK() ? " and works\n" : "\n");
    // The last truss ends with the mark for a depth that is not on offer.
    EXPECT_EQ(listed,
              "16-22.3 INCH Vek-QW T has run and works\n17.5-23.8 INCH Vek-QW N\n46-52.3 INCH Vek-QW T%e\n");
    // MoveAbsolute counts from 0 and OptimizedGetItem from 1, so both mean the second truss here.
    design.MoveAbsolute(1);
    EXPECT_EQ(design.ProductDepths(), "17.5 - 23.8");
    // 19.2 in / 12.
    EXPECT_FLOAT_EQ(design.Tributary(), 1.6f);
    EXPECT_EQ(design.OtimizedRating(), 400);
    EXPECT_EQ(design.OptimizedGetItem(2).Series, "N");
}

}  // namespace
}  // namespace selvara
