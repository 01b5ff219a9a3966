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
    expectReactions(cases.ServiceReactions[withLoad], 1493.1, 1493.1);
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

// The real frame, with the load on one pin after the other, gives no chord or web much more than the statics
// do. A panel of the loaded chord has the load on itself, so it does not feel one out on a cantilever.
TEST(RoamingLoad, CoversAPointLoadOnAnyPin) {
    const TrussShape shapes[] = {
        {.left = {.bearing = Chord::bottom, .verticalWeb = true},
         .right = {.bearing = Chord::bottom, .verticalWeb = true}},
        {.profile = TrussProfile::tapered, .right = {.depth = 24}},
        {.profile = TrussProfile::pitched, .ridgeDepth = 28},
        {.profile = TrussProfile::scissors, .slope = 2, .ridgeDepth = 24},
        {.left = overhang, .right = {.cantilever = 48}},
    };
    for (const TrussShape& shape : shapes) {
        SCOPED_TRACE(&shape - shapes);
        LoadedTruss truss(shape);
        truss.records.parameters.BaseLoads = {};
        const TrussInput& input = truss.records.input;
        const auto forcesUnder = [&](const EnteredLoad& load) {
            truss.carry({load});
            return analysed(truss).cases.MemberCaseResults[1];
        };
        const double from = input.LeftEnd.TopChordEnd, to = input.RightEnd.TopChordEnd;
        const auto roaming = forcesUnder({.type = LoadType::roaming, .from = from, .to = to, .dead = 1000});
        for (double x = from + 15; x < to; x += 20) {
            const auto fixed = forcesUnder({.from = x, .dead = 1000, .appliedTo = appliedOnHeader});
            for (int member = 1; member <= truss.model.MemberCount; ++member) {
                const bool onTop = member >= truss.model.firstMember(Chord::top) &&
                                   member <= truss.model.lastMember(Chord::top);
                if (onTop && input.LeftEnd.EndIsCantilevered()) continue;
                EXPECT_LT(std::abs(fixed[member].AxialForce),
                          1.05 * std::abs(roaming[member].AxialForce) + 100)
                    << "member " << member << ", load at " << x;
            }
        }
    }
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
    EXPECT_DOUBLE_EQ(layout.cases.ServiceReactions[1][1].vertical, 100);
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
