// Whole designs, with forces by statics and deflections by closed formulas.
#include <cmath>
#include <functional>

#include "DesignTest.h"
#include "member/analysis/clsAnalysis.h"
#include "platform/testing/ErrorOf.h"

namespace selvara {
namespace {

class DesignDriver : public DesignTest {
protected:
    void addLineLoad(float live, float dead) {
        loading.Append({.StartingLL = live,
                        .EndingLL = live,
                        .StartingDL = dead,
                        .EndingDL = dead,
                        .EndLocation = geometry.OverallLength(),
                        .LoadDurationIndex = Floor});
    }
};

TEST_F(DesignDriver, ChecksASimpleSpan) {
    geometry.Span(1, 16);
    design.DeflectionCriteriaLL(700);
    design.DeflectionCriteriaTL(600);
    run();
    EXPECT_NEAR(design.ControlMoment(1), 2133.3, 2);
    EXPECT_EQ(design.DesignMoment(1).Value, 4000);
    EXPECT_NEAR(design.ControlShear(), 533.3, 0.5);
    EXPECT_EQ(design.DesignShear().Value, 1500);
    EXPECT_NEAR(design.ControlReaction(1), 533.3, 0.5);
    EXPECT_NEAR(design.MaximumDeflectionLL().Value, 0.2545, 0.0002);  // 5wL^4/384EI + wL^2/K
    EXPECT_EQ(design.MaximumDeflectionLL().Ratio, 754);
    EXPECT_NEAR(design.MaximumDeflectionTL().Value, 0.3181, 0.0002);
    EXPECT_EQ(design.MaximumDeflectionTL().Ratio, 604);
    EXPECT_TRUE(design.OK());
}

// The joist carries 2000 lb, 4000 ft-lb and 1500 lb, the more the shorter the load lasts.
TEST_F(DesignDriver, CarriesMoreForAShorterTime) {
    geometry.Span(1, 16);
    for (const auto& [live, duration] : {std::pair{0.0f, 0.9f}, {40.0f, 1.15f}}) {
        design.AppLiveLoad = live;
        design.AppLoadDurationIndex = Snow;
        design.AppLoadDuration(1.15f);
        run();
        EXPECT_FLOAT_EQ(design.DesignReaction(1).Value, 2000 * duration);
        EXPECT_FLOAT_EQ(design.DesignMoment(1).Value, 4000 * duration);
        EXPECT_FLOAT_EQ(design.DesignShear().Value, 1500 * duration);
    }
}

TEST_F(DesignDriver, ChecksTwoSpansWithLoadsInPatterns) {
    geometry.Span(1, 16);
    geometry.Span(2, 16);
    run();
    EXPECT_NEAR(design.ControlReaction(1), 453.3, 0.5);
    EXPECT_NEAR(design.ControlReaction(2), 1333.3, 1.3);
    EXPECT_NEAR(design.ControlMoment(1), 1541.3, 1.5);
    EXPECT_NEAR(design.ControlMoment(2), -2133.3, 2);
    EXPECT_NEAR(std::abs(design.ControlShear()), 600.7, 0.6);  // one depth away from the support
    EXPECT_EQ(design.MaximumDeflectionLL().Ratio, 1026);
    EXPECT_EQ(design.MaximumDeflectionTL().Ratio, 885);
}

TEST_F(DesignDriver, ABeamCarriesItsOwnWeight) {
    useBeam();
    geometry.Span(1, 12);
    addLineLoad(350, 150);
    run();
    EXPECT_NEAR(design.ControlMoment(1), 9182, 9);
    EXPECT_NEAR(design.ControlReaction(1), 3060.6, 3);
    EXPECT_NEAR(design.ControlShear(), 2555.8, 2.5);  // reduced near end supports too
    EXPECT_NEAR(design.DesignShear().Value, 7897, 8);

    // 520 plf bend a span of 16 ft by 0.82 in of 0.8 that are allowed, and by 93 % of its strength.
    loading = clsLoading();
    addLineLoad(0, 1);
    beamWeight = 520 * 144 / (3.5f * 11.875f);
    useProducts();
    for (const auto& [span, passes] : {std::pair{15.5f, true}, {16.0f, false}}) {
        geometry = clsGeometry(services.texts);
        geometry.Span(1, span);
        run();
        EXPECT_EQ(design.OK(), passes) << span;
        EXPECT_LT(design.ControlMoment(1), design.DesignMoment(1).Value);
    }
}

// 1.25 x 250 lb/ft, of which 100 are its own, and 1.5 x 350 make 837.5 lb/ft. Those within 11.875 in of a
// support reach it without shear.
TEST_F(DesignDriver, ABeamCarriesFactoredLoadsInCanada) {
    properties.DesignsMethod(NBC2015);
    beamWeight = 100 * 144 / (3.5f * 11.875f);
    useProducts();
    useBeam();
    geometry.Span(1, 12);
    addLineLoad(350, 150);
    run();
    EXPECT_NEAR(design.ControlMoment(1), 837.5 * 12 * 12 / 8, 15);
    EXPECT_NEAR(std::abs(design.ControlShear()), 837.5 * (6 - 11.875 / 12), 4);

    // 15000 lb near a support crush the beam there on half of its bearing stress of 0.8 x 750 psi.
    loading = clsLoading();
    for (const float at : {0.5f, 11.5f}) addPointLoad(10000, at);
    run();
    EXPECT_EQ(design.AllBearingControls(1), "|14.29|14.29");
}

// From 6 in on an overhang takes the load beside its support out of the shear, and the support counts as an
// inner one: 533 and 350 lb, less 66 lb within 11.875 in.
TEST_F(DesignDriver, AnOverhangCountsFromSixInchesOn) {
    for (const bool left : {false, true}) {
        for (const auto& [feet, shear] : {std::pair{0.49f, 883.8}, {0.5f, 817.9}}) {
            SCOPED_TRACE(testing::Message() << left << " " << feet);
            geometry = clsGeometry(services.texts);
            geometry.Span(1, 16);
            left ? geometry.OHLeft(feet) : geometry.OHRight(feet);
            loading = clsLoading();
            addPointLoad(400, left ? feet + 2 : 14);
            run();
            EXPECT_NEAR(std::abs(design.ControlShear()), shear, 1);
            EXPECT_EQ(design.ControlReaction(2) > 0, feet == 0.5f);
        }
    }
}

TEST_F(DesignDriver, WalksOpenSpacingsAndPlies) {
    struct Case {
        int mostPlies;
        std::vector<std::pair<float, int>> found;  // spacings and plies
        bool lastPasses;
    };
    const Case cases[] = {
        {3, {{12, 1}, {16, 1}, {19.2f, 1}, {24, 1}, {32, 2}, {48, 2}}, true},
        {1, {{12, 1}, {16, 1}, {19.2f, 1}, {24, 1}, {48, 1}}, false},
    };
    geometry.Span(1, 16);
    design.Tributary(0);
    design.Multiple(0);
    for (const Case& c : cases) {
        SCOPED_TRACE(c.mostPlies);
        mostPlies = c.mostPlies;
        useProducts();
        run();
        std::vector<std::pair<float, int>> found;
        for (int i = 0; i < design.ProductCount(); ++i) {
            design.MoveAbsolute(i);
            found.emplace_back(platform::roundEven(design.Tributary() * 12, 1), design.Multiple());
            EXPECT_EQ(design.OK(), c.lastPasses || i + 1 < design.ProductCount());
        }
        EXPECT_EQ(found, c.found);
    }
}

// The beam comes in 150 depths, an eighth of an inch apart. The moment that a beam needs is w L^2 / 8, and
// one size less would be too small.
TEST_F(DesignDriver, FindsTheSmallestOfManySizes) {
    useBeam();
    beamDepths.clear();
    for (int i = 0; i < 150; ++i) beamDepths.push_back(5 + i / 8.0f);
    beamWeight = 900;  // so that the size that is found carries much more than the first one
    useProducts();
    design.EndDepth(1, 0);
    geometry.Span(1, 16);
    addLineLoad(1200, 400);
    run();
    ASSERT_TRUE(design.OK());
    const float found = design.ShearDepth();
    EXPECT_GT(found, 5 + 100 / 8.0f);
    design.EndDepth(1, found);
    run();
    EXPECT_TRUE(design.OK());
    design.EndDepth(1, found - 1 / 8.0f);
    run();
    EXPECT_GT(design.ControlMoment(1), design.DesignMoment(1).Value);
}

// Each end has to carry 2006 lb, and every size carries 2000. That is near enough to pass.
TEST_F(DesignDriver, TakesAProductAtItsLimitWhereNoneIsStronger) {
    joists = {joist(11.875f, 4000, 3000), joist(14, 4000, 3000)};
    useProducts();
    geometry.Span(1, 4);
    addLineLoad(1003 - 50 * 16 / 12.0f, 0);
    for (const float depth : {14, 0}) {
        design.EndDepth(1, depth);
        run();
        EXPECT_NEAR(design.ControlReaction(1), 2006, 1);
        EXPECT_TRUE(design.OK()) << depth;
    }
}

// None of the sizes carries the load. The last one fails by its shear alone, which is found last.
TEST_F(DesignDriver, TellsAllThatIsWrongWithTheLastProduct) {
    joists = {joist(9.5f, 1000, 1500), joist(11.875f, 4000, 500)};
    useProducts();
    design.EndDepth(1, 0);
    geometry.Span(1, 16);
    geometry.Span(2, 16);
    run();
    EXPECT_FALSE(design.OK());
    EXPECT_EQ(design.ShearDepth(), 11.875f);
    EXPECT_NEAR(design.ControlMoment(2), -2133.3, 2);
    EXPECT_NEAR(std::abs(design.ControlShear()), 600.7, 0.6);
    EXPECT_NEAR(design.ControlReaction(2), 1333.3, 1.3);
}

// The first joist fails by one check, the next one by another. Whatever moved the search on, each is checked
// whole, and none is passed over.
TEST_F(DesignDriver, FindsTheFirstProductThatPassesEveryCheck) {
    const std::pair<const char*, std::function<void(ProductRecord&)>> faults[] = {
        {"none", [](ProductRecord&) {}},
        {"end reaction", [](ProductRecord& joist) { joist.ExtReaction.fill(400); }},
        {"inner reaction", [](ProductRecord& joist) { joist.IntReaction.fill(1200); }},
        {"moment", [](ProductRecord& joist) { joist.Moment = 2000; }},
        {"shear", [](ProductRecord& joist) { joist.Shear = 550; }},
        {"deflection", [](ProductRecord& joist) { joist.EI = {100}; }},
    };
    design.EndDepth(1, 0);
    design.DeflectionCriteriaLL(1000);  // of span / 1026
    design.DeflectionCriteriaTL(850);   // of span / 885
    geometry.Span(1, 16);
    geometry.Span(2, 16);
    for (const auto& first : faults) {
        for (const auto& second : faults) {
            joists = {joist(9.5f, 4000, 1500), joist(11.875f, 4000, 1500), joist(14, 4000, 1500)};
            first.second(joists[0]);
            second.second(joists[1]);
            useProducts();
            run();
            EXPECT_TRUE(design.OK());
            const float sound = &first == faults ? 9.5f : &second == faults ? 11.875f : 14;
            EXPECT_EQ(design.ShearDepth(), sound) << first.first << ", then " << second.first;
        }
    }
}

TEST_F(DesignDriver, JudgesAProductByItsOwnHoleShear) {
    joists = {joist(9.5f, 3000, 600), joist(11.875f, 4000, 1500)};
    useProducts();
    design.EndDepth(1, 0);
    geometry.Span(1, 16);
    holes.Append({.Shape = roundHole, .Height = 2, .Width = 2, .Location = 7});
    holes.Append({.Shape = roundHole, .Height = 6, .Width = 6, .Location = 4});
    run();
    EXPECT_TRUE(design.OK());
    EXPECT_EQ(design.ShearDepth(), 11.875f);
    EXPECT_NEAR(std::abs(design.ControlHoleShear()), 293.3, 0.3);  // live load right of the hole alone
    EXPECT_NEAR(design.DesignHoleShear().Value, 1500 * (11.875 - 6) / 11.875, 0.7);
    EXPECT_EQ(design.ControlHoleShearHoleNumber(), 2);

    holes.Append(
        {.Shape = roundHole, .Height = 9, .Width = 9, .Location = 8});  // no shear, but no web either
    run();
    EXPECT_FALSE(design.OK());
}

// Shear is largest at the edge that is closer to a support. The design measures a clear span from bearing to
// bearing, so its places are not those that were entered.
TEST_F(DesignDriver, TellsTheEdgeOfARectangularHole) {
    geometry.ClearSpan(true);
    geometry.Span(1, 16);
    for (const float location : {4.0f, 12.0f}) {
        holes.DeleteAllHoles();
        holes.Append({.Shape = rectangularHole, .Height = 5, .Width = 8, .Location = location});
        run();
        EXPECT_EQ((design.ControlHoleShearLoadMask() & loadMask::rightOfHole) != 0, location > 8) << location;
    }
}

// 2 ft of overhang could be reinforced, yet the concentrated load is too much in the middle of the span.
// Joists share it up to a spacing of 2 ft: 1500 lb x 16 ft / 4, and the dead load.
TEST_F(DesignDriver, NothingPassesThatFailsUnderTheConcentratedLoad) {
    geometry.OHLeft(2);
    geometry.Span(1, 16);
    run();
    design.DoDesign(300);
    EXPECT_TRUE(design.OK());
    EXPECT_NE(design.BasicLoadNote(), "");
    for (const auto& [feet, load] : {std::pair{2.0f, 3000.0f}, {2.1f, 1500.0f}}) {
        design.Tributary(feet);
        run();
        design.DoDesign(load);
        EXPECT_FALSE(design.OK());
        EXPECT_NEAR(design.ControlMoment(1), 1500 * 4 + 10 * feet * (16 * 16 / 8 - 1), 8) << feet;
        EXPECT_EQ(design.BasicLoadNote().ends_with(" One joist carries half of it."), feet == 2);
    }
}

// 1000 lb stand 15 in from the end of 6 ft, which carries 792 lb of them.
TEST_F(DesignDriver, ChecksBearingAndShearUnderTheConcentratedLoad) {
    geometry.Span(1, 6);
    for (const auto weaken : {
             +[](ProductRecord& joist) { joist.ExtReaction.fill(700); },
             +[](ProductRecord& joist) { joist.Shear = 700; },
         }) {
        joists = {joist(11.875f, 4000, 1500)};
        weaken(joists[0]);
        useProducts();
        run();
        EXPECT_TRUE(design.OK());
        design.DoDesign(2000);
        EXPECT_FALSE(design.OK());
    }
}

TEST_F(DesignDriver, WithoutACombinationForItTheConcentratedLoadIsNotChecked) {
    geometry.Span(1, 16);
    run();
    clsAnalysis other(services.texts);
    design.Analysis(&other);
    design.DoBasicLoadCheck(3000);
    EXPECT_TRUE(design.OK());
    EXPECT_EQ(design.BasicLoadNote(), "");
}

TEST_F(DesignDriver, NothingPassesThatWasNotCheckedToItsEnd) {
    struct Failing : clsAnalysisEngine {
        using clsAnalysisEngine::clsAnalysisEngine;
        StationForce Shear(int, float, bool) const override { throw platform::Error(1, "no shear"); }
    };
    geometry.Span(1, 16);
    run();
    Failing failing(system, services.texts);
    analyse(failing);
    EXPECT_EQ(platform::errorOf([&] { design.DoDesign(); }), 1);
    EXPECT_FALSE(design.OK());
}

}  // namespace
}  // namespace selvara
