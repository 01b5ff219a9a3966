#include <cmath>

#include "AnalysisTest.h"
#include "SpanStatics.h"
#include "SupportReactions.h"

namespace trelvapi {
namespace {

constexpr int withLoad = 2, without = 4;  // dead and live load, of the group and of the base group

TEST(RoamingLoad, AddsItsWorstToEveryResult) {
    LoadedTruss truss;
    truss.carry({{.type = LoadType::roaming, .from = -2.5, .to = 291.5, .live = 300}});
    const AnalysedLayout layout = analysed(truss);
    const LoadCaseTables& cases = layout.cases;
    expectReactions(cases.DesignReactions[withLoad], 1643.1, 1643.1);
    expectReactions(cases.ServiceReactions[withLoad], 1643.1, 1643.1);
    EXPECT_EQ(layout.results.Reaction[7], SupportForces{});

    const auto member = [&](int number, double MemberCaseResult::*value) {
        return cases.MemberCaseResults[withLoad][number].*value -
               cases.MemberCaseResults[without][number].*value;
    };
    const auto pin = [&](int node, double PanelPointResult::*value) {
        return cases.PanelPointResults[withLoad][node].*value - cases.PanelPointResults[without][node].*value;
    };
    const double webLength = std::hypot(12, 14.5), sag = -pin(15, &PanelPointResult::Deflection);
    const double curvature = 8 * 2e6 * 0.984375 * sag / (288 * 288);
    const std::tuple<const char*, double, double> added[] = {
        {"PL/4h", member(45, &MemberCaseResult::AxialForce), 1489.7},
        {"Pab/Lh", member(31, &MemberCaseResult::AxialForce), -1479.3},
        {"first web", member(1, &MemberCaseResult::AxialForce), 275 * webLength / 14.5},
        {"last but one", member(23, &MemberCaseResult::AxialForce), -275 * webLength / 14.5},
        {"0.17 PL", member(31, &MemberCaseResult::PanelMoment), 0.17 * 300 * 24 + 0.98 * curvature},
        {"the other chord", member(45, &MemberCaseResult::PanelMoment), 0},
        {"-0.08 PL", pin(15, &PanelPointResult::ChordMoment), -0.08 * 300 * 24 + curvature},
        {"shear", pin(15, &PanelPointResult::ShearSum), 300},
        {"between two in compression", pin(15, &PanelPointResult::ChordForce), -137.5 * 132 / 14.5},
        {"between two in tension", pin(14, &PanelPointResult::ChordForce), 1489.7},
        {"first bottom pin", pin(4, &PanelPointResult::ForceDifference), 275 * 24 / 14.5},
        {"last bottom pin", pin(26, &PanelPointResult::ForceDifference), 275 * 24 / 14.5},
    };
    for (const auto& [name, value, expected] : added) EXPECT_NEAR(value, expected, 0.2) << name;
}

TEST(RoamingLoad, StaysInItsRangeAndOnItsChord) {
    LoadedTruss truss;
    truss.carry(
        {{.type = LoadType::roaming, .from = 72.5, .to = 96.5, .dead = 288, .chord = LoadedChord::bottom}});
    const AnalysedLayout layout = analysed(truss);
    expectReactions(layout.cases.DesignReactions[withLoad], 1343.1 + 216, 1343.1 + 96);
    EXPECT_NEAR(reactionInCase(layout, End::left, withLoad, true).Remainder, 980, 0.1) << "it is dead load";

    const Table<MemberCaseResult>& members = layout.cases.MemberCaseResults[withLoad];
    EXPECT_NEAR(members[45].AxialForce, 6559 + 96 * 144 / 14.5, 0.6);
    for (int member = 41; member <= 44; ++member)
        EXPECT_EQ(members[member].CeilingFlag, member == 41 || member == 44);
}

// The real frame, with the load at one place after the other, strains nothing much more than the statics do.
TEST(RoamingLoad, CoversAPointLoadInItsRange) {
    struct Case {
        TrussShape shape;
        double from, to;
        LoadedChord chord = LoadedChord::top;
    };
    constexpr EndShape posted{.bearing = Chord::bottom, .verticalWeb = true};
    constexpr TrussShape cantilevers{.left = overhang, .right = {.cantilever = 48}};
    // clang-format off
    const Case cases[] = {
        {{.left = posted, .right = posted},                                15, 275},
        {{.profile = TrussProfile::tapered, .right = {.depth = 24}},       15, 275},
        {{.profile = TrussProfile::pitched, .ridgeDepth = 28},             15, 275},
        {{.profile = TrussProfile::scissors, .slope = 2, .ridgeDepth = 24}, 15, 275},
        {cantilevers,                                                     -48, 336},
        {cantilevers,                                                     -48,  -8},
        {cantilevers,                                                     296, 336, LoadedChord::bottom},
        {{.left = {.cantilever = 48}, .right = overhang},                 296, 336, LoadedChord::bottom},  // the last web leans back
        {{},                                                              109, 129, LoadedChord::bottom},
    };
    // clang-format on
    for (const auto& [shape, from, to, chord] : cases) {
        SCOPED_TRACE(testing::Message() << numberOf(shape.profile) << ", " << from << " to " << to);
        LoadedTruss truss(shape);
        truss.records.parameters.BaseLoads = {};
        const auto under = [&](LoadType type, double start, double end) {
            truss.carry({{.type = type, .from = start, .to = end, .dead = 1000, .chord = chord}});
            return analysed(truss).cases;
        };
        const LoadCaseTables roaming = under(LoadType::roaming, from, to);
        const int steps = static_cast<int>(to - from) / 20;
        for (int step = 0; step <= steps; ++step) {
            const double x = std::lerp(from, to, 1.0 * step / steps);
            const LoadCaseTables fixed = under(LoadType::point, x, x);
            for (int member = 1; member <= truss.model.MemberCount; ++member) {
                EXPECT_LT(std::abs(fixed.MemberCaseResults[1][member].AxialForce),
                          1.05 * std::abs(roaming.MemberCaseResults[1][member].AxialForce) + 150)
                    << "member " << member << ", load at " << x;
            }
            for (int node = 1; node <= truss.model.NodeCount; ++node) {
                EXPECT_LT(fixed.PinForceTable[1][node], 1.1 * roaming.PinForceTable[1][node] + 250)
                    << "pin " << node << ", load at " << x;
            }
        }
    }
}

TEST(RoamingLoad, OnACantileverPullsAndPushesAsAPointLoadDoes) {
    LoadedTruss truss({.left = {.cantilever = 48}});
    truss.records.parameters.BaseLoads = {};
    truss.carry({{.type = LoadType::roaming, .from = -48, .to = -46, .dead = 1000}});
    const LoadCaseTables roaming = analysed(truss).cases;
    truss.carry({{.from = -48, .dead = 1000}});
    const LoadCaseTables fixed = analysed(truss).cases;

    // The chords of the frame also bend, which eases the pins beside the support.
    const auto expectAlike = [](double found, double ofFrame) {
        EXPECT_NEAR(found, ofFrame, std::max(std::abs(found), std::abs(ofFrame)) / 2 + 100);
    };
    for (int member = 1; member <= truss.model.MemberCount; ++member)
        expectAlike(roaming.MemberCaseResults[1][member].AxialForce,
                    fixed.MemberCaseResults[1][member].AxialForce);
    for (int node = 1; node <= truss.model.NodeCount; ++node)
        expectAlike(roaming.PanelPointResults[1][node].ForceDifference,
                    fixed.PanelPointResults[1][node].ForceDifference);
}

TEST(RoamingLoad, WithoutARangeStandsStill) {
    LoadedTruss truss;
    truss.records.parameters.BaseLoads = {};
    truss.carry({{.type = LoadType::roaming, .from = 72.5, .to = 72.5, .dead = 1000}});
    const LoadCaseTables cases = analysed(truss).cases;
    expectReactions(cases.DesignReactions[1], 750, 250);
    EXPECT_NEAR(cases.MemberCaseResults[1][1].AxialForce, 750 * std::hypot(12, 14.5) / 14.5, 0.1);
}

TEST(RoamingLoad, DoublePinsShareItByTheirSides) {
    LoadedTruss truss({.left = {.bearing = Chord::bottom, .cantilever = 48, .doublePins = true}});
    truss.records.parameters.BaseLoads = {};
    truss.carry({{.type = LoadType::roaming, .from = 100, .to = 200, .dead = 300}});
    const AnalysedLayout layout = analysed(truss);
    EXPECT_EQ(layout.cases.DesignReactions[1][1].vertical, 0);
    EXPECT_GT(layout.cases.DesignReactions[1][2].vertical, 150);
    EXPECT_GT(layout.cases.DesignReactions[1][3].vertical, 150);
    EXPECT_EQ(layout.cases.DesignReactions[1][4].vertical, 0);
    EXPECT_DOUBLE_EQ(CollectSupportReactions(layout, true)[End::right].Maximum.Value,
                     layout.cases.DesignReactions[1][3].vertical);
    EXPECT_EQ(layout.cases.ServiceReactions[1], layout.cases.DesignReactions[1]);
}

TEST(SpanStatics, ASectionThroughAVerticalWebKeepsItsSigns) {
    LoadedTruss truss;
    truss.model = levelModel({-3, 0, 24, 48, 72, 96, 99}, {6, 12, 24, 60, 84, 90});
    const LoadContext context = truss.loadContext();
    const SpanStatics statics(context, 2e6);
    const SectionForces forces = statics.sectionThrough(3, 48);
    EXPECT_NEAR(forces.fromStart, -0.828, 0.0005);
    EXPECT_NEAR(forces.toEnd, 0.828, 0.0005);
    EXPECT_NEAR(forces.web, 0.5, 1e-9);
    EXPECT_EQ(statics.sectionThrough(std::nullopt, 48).web, 0);
}

}  // namespace
}  // namespace trelvapi
