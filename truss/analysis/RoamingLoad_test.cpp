/*
 * The tests put roaming loads on whole trusses, run the full analysis and compare its result
 * tables with statics worked by hand, with fixed loads in the same range, or with the mirrored
 * half of the truss. Most of them follow one path: a LoadedTruss is given its loads through
 * `carry`, `analysed` turns it into a layout, and the expectations read the design cases of that
 * layout. Envelope boils those cases down to one highest value per quantity and row, so that two
 * analyses can be compared place by place. Where the roaming load may rightly bring more than a
 * single fixed position, the check has a lower limit only. Positions are entered in inches along
 * the truss, while node positions need the entered left chord end added to them first.
 */
#include <cmath>
#include <map>

#include "AnalysisTest.h"
#include "SpanStatics.h"
#include "SupportReactions.h"
#include "truss/records/ModelQuestions.h"

namespace trelvapi {
namespace {

constexpr int withLoad = 2, without = 4;  // dead and live load, of the group and of the base group

TEST(RoamingLoad, AddsItsWorstToEveryResult) {
    LoadedTruss truss;
    truss.carry({{.type = LoadType::roaming, .from = -2.5, .to = 291.5, .live = 300}});
    const AnalysedLayout layout = analysed(truss);
    const LoadCaseTables& cases = layout.cases;
    // Each support has its own worst position of the load. The one above it brings the whole 300
    // lb, so both go from 1343.1 to 1643.1 although the load cannot stand over both at once.
    expectReactions(cases.DesignReactions[withLoad], 1643.1, 1643.1);
    expectReactions(cases.ServiceReactions[withLoad], 1643.1, 1643.1);
    EXPECT_EQ(layout.results.Reaction[7], SupportForces{});

    // Both cases hold the base loads, so the subtraction leaves what the 300 lb adds.
    const auto member = [&](int number, double MemberCaseResult::*value) {
        return cases.MemberCaseResults[withLoad][number].*value -
               cases.MemberCaseResults[without][number].*value;
    };
    const auto pin = [&](int node, double PanelPointResult::*value) {
        return cases.PanelPointResults[withLoad][node].*value - cases.PanelPointResults[without][node].*value;
    };
    // Deflection is negative downward, so the sign is turned to get a positive sag.
    const double webLength = std::hypot(12, 14.5), sag = -pin(15, &PanelPointResult::Deflection);
    // A parabola with this sag over 288 in has the curvature 8 * sag / 288^2. Times the stiffness
    // of the chord, that is the moment it takes on by following the truss as a whole, on top of
    // the local bending in its panel.
    const double curvature = 8 * 2e6 * 0.984375 * sag / (288 * 288);
    // The chord forces are moments over the height of 14.5 in: 300 * 288 / 4 / 14.5 = 1489.7 at
    // midspan, and 300 * 132 * 156 / 288 / 14.5 = 1479.3 at the bottom pin 132 in from a support.
    // The end webs are worst with the load on the pin 24 in from the support, which sends 300 *
    // 264 / 288 = 275 lb through them; webLength / 14.5 turns that into force along the slope.
    const std::tuple<const char*, double, double> added[] = {
        {"PL/4h", member(45, &MemberCaseResult::AxialForce), 1489.7},
        {"Pab/Lh", member(31, &MemberCaseResult::AxialForce), -1479.3},
        {"first web", member(1, &MemberCaseResult::AxialForce), 275 * webLength / 14.5},
        {"last but one", member(23, &MemberCaseResult::AxialForce), -275 * webLength / 14.5},
        {"0.17 PL", member(31, &MemberCaseResult::PanelMoment), 0.17 * 300 * 24 + 0.98 * curvature},
        {"no more uniform load alone", member(31, &MemberCaseResult::PanelUniformLoad), -50 * 24 / 144.0},
        {"-0.08 PL", pin(15, &PanelPointResult::ChordMoment), -0.08 * 300 * 24 + curvature},
        {"shear", pin(15, &PanelPointResult::ShearSum), 300},
        {"between two in tension", pin(14, &PanelPointResult::ChordForce), 1489.7},
        {"first bottom pin", pin(4, &PanelPointResult::ForceDifference), 275 * 24 / 14.5},
        {"last bottom pin", pin(26, &PanelPointResult::ForceDifference), 275 * 24 / 14.5},
    };
    // As the chord runs through over its pins, one takes a little more while the load stands beside it.
    for (const auto& [name, value, expected] : added) {
        // The quotient is positive when both have the same sign, so these limits also catch a
        // force or moment that pulls the wrong way.
        EXPECT_GE(value / expected, 0.999) << name;
        EXPECT_LE(value / expected, 1.06) << name;
    }
    // On the pin itself the frame tells: both panels beside it have 150 lb at 132 in.
    const auto compression = [&](int designCase) {
        return cases.forceAtPin(designCase, 15, Sense::compression);
    };
    // With the load on the pin at midspan each support takes 150 lb, and the bottom pins on both
    // sides lie 132 in from their support. That gives 150 * 132 / 14.5 = 1365.5 lb, less than the
    // 1479.3 lb of a panel whose load stands over one of those bottom pins.
    EXPECT_NEAR(compression(withLoad) - compression(without), 150 * 132 / 14.5, 10) << "on both sides";
}

TEST(RoamingLoad, StaysInItsRangeAndOnItsChord) {
    LoadedTruss truss;
    truss.carry(
        {{.type = LoadType::roaming, .from = 72.5, .to = 96.5, .dead = 288, .chord = LoadedChord::bottom}});
    const AnalysedLayout layout = analysed(truss);
    // The supports take their shares from opposite ends of the range. At 72.5 the load is 72 in
    // from the left support, which gets 288 * 216 / 288 = 216 lb; at 96.5 it is 96 in away and the
    // right one gets 96 lb.
    expectReactions(layout.cases.DesignReactions[withLoad], 1343.1 + 216, 1343.1 + 96);
    EXPECT_NEAR(reactionInCase(layout, End::left, withLoad, true).Remainder, 980, 0.1) << "it is dead load";

    const auto members = layout.cases.MemberCaseResults[withLoad];
    // The force in this panel depends on the moment at midspan, which the range does not reach. So
    // the load stands at its nearest end, and the right support brings 96 lb * 144 in / 14.5 in =
    // 953.4 lb.
    EXPECT_NEAR(members[45].AxialForce, 6559 + 96 * 144 / 14.5, 0.6);
    // The loop checks both ways: the flag must be off in panels 41 to 44 and still on in 40 and
    // 45.
    for (int member = 40; member <= 45; ++member)
        EXPECT_EQ(members[member].CeilingFlag, member == 40 || member == 45);
}

// The most that any design case brings, for each entry of the tables that the checks read.
struct Envelope {
    // Goes through the tables of all design cases. The two senses of bending are merged into the
    // larger one, while axial forces keep compression and tension apart, since a gain in one must
    // not hide a loss in the other.
    explicit Envelope(const AnalysedLayout& layout) {
        const LoadCaseTables& cases = layout.cases;
        take("web", cases.WebAxialTable);
        take("panel", cases.ChordAxialTable);
        forEachRow(cases.ChordBendingTable, [&](int member, const BySense<double>& bending) {
            raise("bending", member, std::ranges::max(bending));
        });
        take("chord at pin", cases.PanelPointForceTable);
        forEachRow(cases.PanelPointBendingTable, [&](int node, const BySense<double>& bending) {
            raise("bending at pin", node, std::ranges::max(bending));
        });
        take("pin along", cases.PinForceTable);
        take("pin across", cases.PinShearTable);
        takeFurther(cases);
        // Sag counts downward. A pin that only rises keeps the value 0.
        forEachRow(cases.PanelPointResults,
                   [&](int node, const PanelPointResult& result) { raise("sag", node, -result.Deflection); });
        // As no entry falls below 0, a reaction needs two of them. One of -80 lb leaves "reaction"
        // as it is and raises "uplift" to 80.
        for (const SupportForces& reactions : cases.DesignReactions) {
            for (int support = 1; support <= mostSupports; ++support) {
                raise("reaction", support, reactions[support].vertical);
                raise("uplift", support, -reactions[support].vertical);
            }
        }
    }

    // Cases and rows are both counted from 1, and `last()` is itself a valid number, so both loops
    // include it.
    static void forEachRow(const auto& table, const auto& visit) {
        for (int designCase = 1; designCase <= table.last(); ++designCase) {
            const auto& rows = table[designCase];
            for (int row = 1; row <= rows.last(); ++row) visit(row, rows[row]);
        }
    }

    // The further actions hold forces that act together with a bending or with another force.
    // Their parts go under names that the plain tables use too, so that a value counts no matter
    // which of the two places holds it.
    void takeFurther(const LoadCaseTables& cases) {
        const auto takeActions = [&](const std::string& force, const std::string& bending,
                                     const FurtherActions<ChordActions>& table) {
            // The sign of the force picks the name: -500 raises "panel in compression" to at least
            // 500 and leaves the tension alone. A force of 0 falls under tension, where it changes
            // nothing.
            forEachRow(table, [&](int row, const std::vector<ChordActions>& all) {
                for (const ChordActions& actions : all) {
                    const char* sense = actions.force < 0 ? " in compression" : " in tension";
                    raise(force + sense, row, std::abs(actions.force));
                    raise(bending, row, actions.bending);
                }
            });
        };
        takeActions("panel", "bending", cases.FurtherPanelActions);
        takeActions("chord at pin", "bending at pin", cases.FurtherChordActions);
        forEachRow(cases.FurtherPinActions, [&](int node, const std::vector<PinActions>& all) {
            for (const PinActions& actions : all) {
                raise("pin along", node, std::abs(actions.alongGrain));
                raise("pin across", node, std::abs(actions.acrossGrain));
            }
        });
    }

    void take(const std::string& name, const ByCase<double>& table) {
        forEachRow(table, [&](int row, double value) { raise(name, row, value); });
    }
    // A table with two senses gives two entries per row, under the name with the sense added to
    // it.
    void take(const std::string& name, const ByCase<BySense<double>>& table) {
        forEachRow(table, [&](int row, const BySense<double>& forces) {
            raise(name + " in compression", row, forces[Sense::compression]);
            raise(name + " in tension", row, forces[Sense::tension]);
        });
    }
    // A new entry starts at 0 and can only grow. It is made even for a value of 0 or less, so a
    // place that was visited can be looked up later.
    void raise(const std::string& name, int row, double value) {
        double& highest = values[{name, row}];
        highest = std::max(highest, value);
    }

    // The key is the quantity and its row, which is a member, a node or a support, depending on
    // the quantity.
    std::map<std::pair<std::string, int>, double> values;
};

// The loads stand on a pin, in a panel or at a tip, where the frame itself tells what they do.
TEST(RoamingLoad, StrainsNothingLessThanAFixedLoadInItsRange) {
    // The ranges from -60 to 350 reach past the tips of cantilevers of 48 in, so they also test
    // how a range is cut off at the truss. Those that end at -8 or begin at 296 keep the load
    // beside one support.
    struct Case {
        TrussShape shape;
        double from, to;
        LoadedChord chord = LoadedChord::top;
    };
    constexpr EndShape posted{.bearing = Chord::bottom, .verticalWeb = true};
    constexpr EndShape doublePins{.bearing = Chord::bottom, .cantilever = 48, .doublePins = true};
    constexpr TrussShape cantilevers{.left = overhang, .right = {.cantilever = 48}};
    // clang-format off
    const Case cases[] = {
        {{.left = {.bearing = Chord::bottom}, .right = posted},           -50, 350},
        {{.profile = TrussProfile::tapered, .right = {.depth = 24}},       15, 275},
        {{.profile = TrussProfile::pitched, .ridgeDepth = 28},             15, 275},
        {{.profile = TrussProfile::scissors, .slope = 2, .ridgeDepth = 24}, 15, 275},
        {cantilevers,                                                     -60, 350},
        {cantilevers,                                                     -60,  -8},
        {cantilevers,                                                     296, 350, LoadedChord::bottom},
        {{.left = {.cantilever = 48}, .right = overhang},                 -60, 350, LoadedChord::both},
        {{.left = doublePins, .right = doublePins},                       -60, 350},
    };
    // clang-format on
    constexpr double shares[] = {0, 0.42, 5.0 / 6};  // of the panel after a pin, in turn
    for (const auto& [shape, from, to, loaded] : cases) {
        LoadedTruss truss(shape);
        const TrussModel& model = truss.model;
        // Node positions have another origin than entered loads. Adding the end of the bearing
        // chord makes them comparable with `from` and `to`.
        const double origin = truss.records.input.LeftEnd.IsTopChordBearing
                                  ? truss.records.input.LeftEnd.TopChordEnd
                                  : truss.records.input.LeftEnd.BottomChordEnd;
        // Two loads may stand at the same place.
        const auto under = [&](LoadType type, double start, double end, LoadedChord chord) {
            truss.carry({{.type = type, .from = start, .to = end, .dead = 200, .live = 300, .chord = chord},
                         {.type = type, .from = start, .to = end, .dead = 100, .live = 400, .chord = chord}});
            return Envelope(analysed(truss));
        };
        // The roaming envelope is worked out once per shape and then has to cover each fixed
        // position in turn.
        const Envelope roaming = under(LoadType::roaming, from, to, loaded);
        for (int node = 1; node <= model.NodeCount; ++node) {
            const LoadedChord chord =
                isTopChord(truss.records.input, node) ? LoadedChord::top : LoadedChord::bottom;
            const std::optional<int> panel = model.NodeChordMembers[node].starting;
            // The load moves into the panel only where one starts at this node and EndMemberNode
            // finds no node for it. Otherwise it stays at the node itself.
            const bool isPinned = panel && !EndMemberNode(model, *panel);
            // Nodes of one chord are two numbers apart, so node / 2 goes up by one from pin to pin
            // and each chord runs through all three shares: node 6 gets 0, node 8 gets 0.42 and
            // node 10 gets 5/6.
            const double share = isPinned ? shares[node / 2 % 3] : 0;
            // The extra 1e-4 in puts the load just to the right of the node, on the side of the
            // panel that starts there.
            const double x =
                origin + model.NodeX[node] + 1e-4 + share * (isPinned ? horizontalLength(model, *panel) : 0);
            // A roaming load says nothing about places outside its range, so a fixed load there
            // would be no fair comparison.
            if (x < from || x > to || model.isVirtualNode(node)) continue;
            // If the range is on one chord only, nodes of the other chord are left out. With both
            // chords loaded, the fixed load goes on the chord of its node.
            if (loaded != LoadedChord::both && loaded != chord) continue;
            const Envelope fixed = under(LoadType::point, x, x, chord);
            for (const auto& [place, value] : fixed.values) {
                // Where one panel beside a pin is pulled, the push in the other counts all at once.
                const double tolerance = place.first == "chord at pin in compression" ? 1.03 : 1.01;
                // `at` throws if the roaming envelope lacks the place, so a missing result cannot
                // pass as 0. The 0.2 carries values close to 0, where one percent is next to
                // nothing: a roaming 4 lets a fixed 4.24 pass.
                EXPECT_LE(value, roaming.values.at(place) * tolerance + 0.2)
                    << numberOf(shape.profile) << ", " << from << " to " << to << ", load from node " << node
                    << " at " << x << ": " << place.first << " " << place.second;
            }
        }
    }
}

// What stands nearer to a pin than the chord is deep goes there without so much shear.
TEST(RoamingLoad, ShearsAPanelMostAtTheDepthOfTheChordFromItsPin) {
    LoadedTruss truss({.series = 2});
    const TrussModel& model = truss.model;
    const int panel = model.firstMember(Chord::top) + 4;
    const double pin = truss.records.input.LeftEnd.TopChordEnd + model.NodeX[model.MemberNodes[panel].start];
    const auto shearUnder = [&](const EnteredLoad& load) {
        truss.carry({load});
        return analysed(truss).cases.MemberCaseResults[1][panel].PanelShear;
    };
    const double fixed = shearUnder({.from = pin + truss.properties.Series.ChordDepth, .dead = 1000});
    // There is a lower limit only, since the roaming load is free to find a place with still more
    // shear.
    EXPECT_GE(shearUnder({.type = LoadType::roaming, .from = 15, .to = 275, .dead = 1000}) / fixed, 0.999);
}

TEST(RoamingLoad, JoinsALoadThatWasEntered) {
    LoadedTruss truss({.left = {.cantilever = 48}});
    const TrussModel& model = truss.model;
    const int panel = model.firstMember(Chord::top) + 5;
    const double start =
        truss.records.input.LeftEnd.TopChordEnd + model.NodeX[model.MemberNodes[panel].start];
    // Both places lie 3 percent of the panel length from its middle, one on each side. A roaming
    // load that was tried in the middle only would miss the spot where the two loads bend the
    // panel most together.
    for (const double share : {0.47, 0.53}) {
        const double x = start + share * model.MemberLength[panel];
        // The first load stays where it is and only the second one changes, so both calls differ
        // just in how that one is entered.
        const auto bendingUnder = [&](const EnteredLoad& another) {
            truss.carry({{.from = x, .dead = 400}, another});
            return bendingInPanel(analysed(truss).cases, 1, panel);
        };
        const double together = bendingUnder({.from = x, .dead = 400});
        EXPECT_GE(bendingUnder({.type = LoadType::roaming, .from = 15, .to = 275, .dead = 400}) / together,
                  0.999)
            << share;
    }
}

// The chord of a long, shallow truss bends as the whole truss does, but for its hinge at the ridge. So a
// panel beside the ridge bends most near its other pin, whose moment falls from there to 0 at the hinge.
// Under a load P at a quarter of its length L, it has 3/4 of that moment, 3/16 PL and 3/32 wL^2.
TEST(RoamingLoad, BendsAPanelBesideTheRidgeMostNearItsOtherPin) {
    constexpr double pounds = 200, perInch = 5;
    constexpr EndShape shallow{.depth = 10};
    for (const End side : bothEnds) {
        LoadedTruss truss({.profile = TrussProfile::pitched,
                           .left = shallow,
                           .right = shallow,
                           .ridgeDepth = 10.5,
                           .span = 600});
        // The trusses stand 24 in apart, so 5 / 24 lb per square inch comes to 5 lb per inch of
        // chord.
        truss.records.parameters.BaseLoads = {.TCDeadLoad = perInch / 24};
        const TrussModel& model = truss.model;
        // The neighbouring pin of the same chord is two numbers away from the ridge, toward the
        // side under test: ridge - 2 on the left and ridge + 2 on the right.
        const int ridge = model.RidgeHinge.value(), pin = ridge - 2 * inward(side);
        // A panel is found through the node where it starts, which is the lower number of the two:
        // the pin on the left side, the ridge on the right.
        const int panel = model.NodeChordMembers[std::min(ridge, pin)].starting.value();
        const double length = horizontalLength(model, panel);
        // A quarter of the panel from its outer pin toward the ridge, so the length is added on
        // the left side and taken off on the right.
        const double quarter =
            truss.records.input.LeftEnd.TopChordEnd + model.NodeX[pin] + inward(side) * length / 4;
        const auto under = [&](LoadType type, double to) {
            truss.carry({{.type = type, .from = quarter, .to = to, .dead = pounds}});
            return analysed(truss).cases;
        };
        const double atPin = under(LoadType::point, quarter).PanelPointResults[1][pin].ChordMoment;
        // The last two parts are those of a simple beam at L/4: P * (1/4 * 3/4) * L for the load,
        // and w / 2 * (1/4 * 3/4) * L^2 for the uniform one. The pin moment comes with its own
        // sign.
        const double expected = atPin * 3 / 4 + pounds * length * 3 / 16 + perInch * length * length * 3 / 32;
        // A range without length would count as a load that stands still. The 0.01 in keeps it
        // roaming while it practically stays at the quarter point.
        const LoadCaseTables roaming = under(LoadType::roaming, quarter + 0.01);
        EXPECT_NEAR(bendingInPanel(roaming, 1, panel) / expected, 1, 0.001) << numberOf(side);
    }
}

TEST(RoamingLoad, StrainsBothHalvesOfASteepTrussAlike) {
    LoadedTruss truss({.profile = TrussProfile::pitched, .ridgeDepth = 36, .span = 240});
    truss.carry({{.type = LoadType::roaming, .from = 0, .to = 240, .dead = 1000}});
    const LoadCaseTables cases = analysed(truss).cases;
    const int first = truss.model.firstMember(Chord::top), last = truss.model.lastMember(Chord::top);
    for (int member = first; member <= last; ++member) {
        // Counts from the other end of the chord, so the first panel is paired with the last.
        // Truss and range are both symmetric, which leaves no reason for the halves to differ.
        const int mirrored = first + last - member;
        for (const Sense sense : bothSenses) {
            EXPECT_NEAR(cases.forceInPanel(1, member, sense), cases.forceInPanel(1, mirrored, sense), 0.5)
                << member;
        }
        EXPECT_NEAR(bendingInPanel(cases, 1, member), bendingInPanel(cases, 1, mirrored), 0.5) << member;
    }
}

TEST(RoamingLoad, AtTheTipOfACantileverWorksAsAPointLoad) {
    LoadedTruss truss({.left = {.cantilever = 48}});
    truss.records.parameters.BaseLoads = {};
    truss.carry({{.type = LoadType::roaming, .from = -48, .to = -46, .dead = 1000}});
    const LoadCaseTables roaming = analysed(truss).cases;
    truss.carry({{.from = -48, .dead = 1000}});
    const LoadCaseTables fixed = analysed(truss).cases;

    const int atTip = 2;
    // The number of the tip case is also the number of cases. The test stops here if that case is
    // missing, before the lines below read it.
    ASSERT_EQ(roaming.DesignCaseCount(), atTip);
    // The comparison is exact, without a tolerance: at the tip the roaming load has to give the
    // very numbers of a fixed load at -48.
    EXPECT_TRUE(std::ranges::equal(roaming.MemberCaseResults[atTip], fixed.MemberCaseResults[1]));
    EXPECT_TRUE(std::ranges::equal(roaming.PanelPointResults[atTip], fixed.PanelPointResults[1]));
    EXPECT_EQ(roaming.DesignReactions[atTip], fixed.DesignReactions[1]);
}

TEST(RoamingLoad, AtATipLiftsTheOtherSupportByItsLever) {
    const struct {
        DesignMethod method;
        double dead, live;
        double factor;
    } cases[] = {
        {DesignMethod::allowableStress, 1000, 0, 1},
        {DesignMethod::allowableStress, 0, 1000, 1},
        {DesignMethod::limitStates, 1000, 0, 1.4},
        {DesignMethod::limitStates, 0, 1000, 1.5},
    };
    for (const End loaded : bothEnds) {
        LoadedTruss truss(loaded == End::left ? TrussShape{.left = overhang} : TrussShape{.right = overhang});
        // The weight of the truss would hold the far support down and hide part of the uplift.
        truss.records.parameters.BaseLoads = {};
        const TrussModel& model = truss.model;
        const double tip = model.NodeX[truss.loadContext().index.ChordEndNodes[Chord::top][loaded]];
        const ByEnd<double> pins{model.NodeX[model.SupportNodes[End::left].pin],
                                 model.NodeX[model.SupportNodes[End::right].pin]};
        // Moments about the support beside the tip: the overhang divided by the distance between
        // the supports. A tip 48 in out with 240 in between them would lift the other support by
        // 200 lb per 1000 lb.
        const double lever = std::abs(tip - pins[loaded]) / (pins[End::right] - pins[End::left]);
        for (const auto& c : cases) {
            truss.records.project.DesignMethodologyID = c.method;
            // The range covers the whole top chord, so the analysis has to find the tip by itself.
            // Just one of the dead and live parts differs from 0, so a single factor applies to
            // the 1000 lb.
            truss.carry({{.type = LoadType::roaming,
                          .from = truss.records.input.LeftEnd.TopChordEnd,
                          .to = truss.records.input.RightEnd.TopChordEnd,
                          .dead = c.dead,
                          .live = c.live}});
            EXPECT_NEAR(netUplift(analysed(truss), other(loaded)).Value, -c.factor * 1000 * lever, 0.5)
                << numberOf(loaded) << " " << &c - cases;
        }
    }
}

TEST(RoamingLoad, WithoutARangeStandsStill) {
    LoadedTruss truss;
    truss.records.parameters.BaseLoads = {};
    truss.carry({{.type = LoadType::roaming, .from = 72.5, .to = 72.5, .dead = 1000}});
    const LoadCaseTables cases = analysed(truss).cases;
    // The load is 72 in from the left support of a 288 in span, so it splits into 3/4 and 1/4.
    expectReactions(cases.DesignReactions[1], 750, 250);
    // The first web takes the whole left reaction as its vertical part, and its slope raises the
    // 750 lb to 973.5 lb.
    EXPECT_NEAR(cases.MemberCaseResults[1][1].AxialForce, 750 * std::hypot(12, 14.5) / 14.5, 0.1);
}

TEST(RoamingLoad, DoublePinsShareItByTheirSides) {
    LoadedTruss truss({.left = {.bearing = Chord::bottom, .cantilever = 48, .doublePins = true}});
    truss.records.parameters.BaseLoads = {};
    truss.carry({{.type = LoadType::roaming, .from = 100, .to = 200, .dead = 300}});
    const AnalysedLayout layout = analysed(truss);
    const SupportForces &design = layout.cases.DesignReactions[1],
                        &service = layout.cases.ServiceReactions[1];
    // Supports 1 and 2 are on the left side, 3 and 4 on the right. The range crosses the middle of
    // the span, so each side gets more than half of the 300 lb from the end of the range nearer to
    // it, and one support per side takes all of that.
    EXPECT_EQ(design[1].vertical, 0);
    EXPECT_GT(design[2].vertical, 150);
    EXPECT_GT(design[3].vertical, 150);
    EXPECT_EQ(design[4].vertical, 0);
    const double left = largestReaction(layout, End::left, true).Value;
    const double right = largestReaction(layout, End::right, true).Value;
    EXPECT_DOUBLE_EQ(right, design[3].vertical);
    EXPECT_DOUBLE_EQ(right, service[3].vertical + service[4].vertical);
    EXPECT_DOUBLE_EQ(left, service[1].vertical + service[2].vertical);
}

TEST(SpanStatics, ASectionThroughAVerticalWebKeepsItsSigns) {
    LoadedTruss truss;
    // Both rows of pins have one at 24 in, which makes the web between them vertical.
    truss.model = levelModel({-3, 0, 24, 48, 72, 96, 99}, {6, 12, 24, 60, 84, 90});
    const LoadContext context = truss.loadContext();
    const SpanStatics statics(context, 2e6);
    // A unit load at 48 in, halfway between supports at 0 and 96, gives each of them 0.5. The web
    // has no slope and carries just that. The moment at 24 in is 0.5 * 24 = 12, and 12 / 14.5 =
    // 0.828 acts in both chords with opposite signs.
    const SectionForces forces = statics.sectionThrough(3, 48);
    EXPECT_NEAR(forces.fromStart, -0.828, 0.0005);
    EXPECT_NEAR(forces.toEnd, 0.828, 0.0005);
    EXPECT_NEAR(forces.web, 0.5, 1e-9);
    // No web at all is a valid question too, and its answer is no force.
    EXPECT_EQ(statics.sectionThrough(std::nullopt, 48).web, 0);
}

}  // namespace
}  // namespace trelvapi
