// Every profile and bearing under every kind of load, held against statics and against another solver.
#include <gtest/gtest.h>

#include <utility>

#include "DenseFrameTest.h"
#include "FrameAnalysis.h"
#include "platform/Error.h"
#include "truss/loads/LoadsTest.h"
#include "truss/loads/MemberLoads.h"

namespace trelvapi {
namespace {

// These are pounds and inch-pounds. The apex member of a scissors truss costs that many digits.
constexpr double forceTolerance = 0.001, momentTolerance = 0.05;

// One parameter of the test. Set `meshMirrors` to false for a shape whose mirror image gets a
// different mesh, as the comparison pairs nodes and webs by number.
struct NamedShape {
    const char* name;
    TrussShape shape;
    bool meshMirrors = true;  // some rules of the mesh favour one end
};

// GoogleTest finds this by its name and uses it for the suffix of the test name, so each shape
// needs a unique name of letters, digits and underscores.
void PrintTo(const NamedShape& shape, std::ostream* out) {
    *out << shape.name;
}

constexpr EndShape onTop{}, onBottom{.bearing = Chord::bottom};
constexpr EndShape posted{.bearing = Chord::bottom, .verticalWeb = true};
constexpr EndShape flush{.clip = 113};
constexpr EndShape topCantilever{.cantilever = 48};
constexpr EndShape bottomCantilever{.bearing = Chord::bottom, .cantilever = 48};
constexpr EndShape doublePins{.bearing = Chord::bottom, .cantilever = 48, .doublePins = true};

using enum TrussProfile;
// clang-format off
const NamedShape shapes[] = {
    {"OnTheTopChord",         {}},
    {"OnTheBottomChord",      {parallel, onBottom, posted}},
    {"OnBothChords",          {parallel, onTop, onBottom}},
    {"InFlushClips",          {parallel, flush, onTop}, false},
    {"Sloped",                {.left = onBottom, .slope = 2}},
    {"DoubleChords",          {.right = onBottom, .series = 2}},
    {"TopCantilevers",        {parallel, topCantilever, topCantilever}},
    {"BottomCantilevers",     {parallel, bottomCantilever, doublePins}, false},
    {"Tapered",               {tapered, onTop, {.depth = 24}}},
    {"TaperedOnBothChords",   {tapered, onBottom, {.depth = 24, .cantilever = 48}}, false},
    {"Pitched",               {.profile = pitched, .ridgeDepth = 28, .ridgeShift = -24}, false},
    {"PitchedOnBottomChord",  {pitched, bottomCantilever, onBottom, 0, 28}},
    {"RadiusPitched",         {.profile = radiusPitched, .ridgeDepth = 17}},
    {"Scissors",              {.profile = scissors, .slope = 2, .ridgeDepth = 24}},
    {"ScissorsOnBottomChord", {scissors, onBottom, onBottom, 2, 24}, false},
};
// clang-format on

// A load in lb or lb/in, at inches from the left grid line.
struct GivenLoad {
    LoadType type;
    LoadedChord chord;
    // A point load has its whole force in `atStart`, and `from` equals `to`. The distributed ones
    // run in a straight line from `atStart` to `atEnd`.
    double from, to, atStart, atEnd;
    int appliedTo = appliedAtPosition;
};
using GivenLoads = std::vector<GivenLoad>;

// These are purely vertical, so their resultant can be worked out by hand from the vertical force
// and the moment. Positive values act downward, and the last load changes its direction on the
// way.
const GivenLoads downwardLoads{
    {LoadType::point, LoadedChord::top, 100, 100, 500, 0},
    {LoadType::point, LoadedChord::bottom, 190, 190, 300, 0, appliedAtPanelPoints},
    {LoadType::uniform, LoadedChord::top, 60, 170, 4, 4},
    {LoadType::tapered, LoadedChord::top, 130, 250, 1, 6},
    {LoadType::tapered, LoadedChord::bottom, 110, 200, 3, -2},
};
// These take part in the checks of each case, but not in the resultant of the given loads nor in
// the mirrored comparison.
const GivenLoads otherLoads{
    {LoadType::point, LoadedChord::top, 75, 75, 250, 0, appliedOnHeader},
    {LoadType::angled, LoadedChord::bottom, 210, 210, 200, 0, appliedUpLeft},
    {LoadType::axial, LoadedChord::top, 0, 0, 400, 0},
};

// The live part of each load is twice the dead one.
TrussLoadGroup groupOf(int number, const GivenLoads& loads) {
    // A load of 300 is entered as 100 dead and 200 live, so the two parts together restore the
    // given value.
    std::vector<EnteredLoad> entered;
    for (const GivenLoad& given : loads) {
        entered.push_back({.type = given.type,
                           .from = given.from,
                           .to = given.to,
                           .dead = given.atStart / 3,
                           .live = given.atStart * 2 / 3,
                           .deadAtEnd = given.atEnd / 3,
                           .liveAtEnd = given.atEnd * 2 / 3,
                           .chord = given.chord,
                           .appliedTo = given.appliedTo,
                           .angle = 0.5});
    }
    return enteredGroup(number, entered);
}

// A force with its moment about the origin, counterclockwise.
struct Resultant {
    // Sums forces in the axes of the model. A downward force of 100 at x = 50 adds -100 to y and
    // -5000 to the moment.
    double x = 0, y = 0, moment = 0;

    void add(double forceX, double forceY, double atX, double atY) {
        x += forceX;
        y += forceY;
        moment += atX * forceY - atY * forceX;
    }
    // The moment has its own, wider tolerance, since small errors of force grow with their
    // distance from the origin.
    void expectNone() const {
        EXPECT_NEAR(x, 0, forceTolerance);
        EXPECT_NEAR(y, 0, forceTolerance);
        EXPECT_NEAR(moment, 0, momentTolerance);
    }
};

// A truss with its member loads built and ready to analyse. The two stored groups have the numbers
// 1 and 2, and the base loads follow as group 3, so `baseGroup` must change if another group is
// stored.
struct ShapedTruss : LoadedTruss {
    static constexpr int downwardGroup = 1, baseGroup = 3;

    ShapedTruss(const TrussShape& shape, const GivenLoads& downward) : LoadedTruss(shape) {
        // The groups must be stored before the load list is built from them, and the list before
        // the member loads.
        store({groupOf(1, downward), groupOf(2, otherLoads)});
        TrussLoadList list = BuildTrussLoadList(loadContext(), storedGroups());
        loads = BuildMemberLoads(loadContext(), list);
    }

    AnalysisResults analysed() const { return RunAnalysis(model, records.input, properties, {}, loads); }

    // The apex nodes of a scissors truss stay where the equations put them.
    AnalysisResults solved() const {
        // The profile is changed in a copy of the input. The model keeps its own geometry, so a
        // scissors truss is still solved in its true shape.
        TrussInput input = records.input;
        input.Profile = parallel;
        return RunAnalysis(model, input, properties, {}, loads);
    }

    // What the downward loads add to the base loads, of a value over the analysis cases.
    template <class Value>
    double byDownwardLoads(Value valueIn) const {
        // Cases of group 1 count once, those of group 3 count negatively and the rest drop out.
        // Adding up results like this is valid because the analysis is linear.
        double sum = 0;
        for (int loadCase = 1; loadCase <= loads.AnalysisCaseCount(); ++loadCase) {
            const int group = loads.AnalysisCases[loadCase].CaseGroup;
            sum += ((group == downwardGroup) - (group == baseGroup)) * valueIn(loadCase);
        }
        return sum;
    }

    // The reactions are stored by support and not by node, so the counter advances at each bearing
    // pin, in the order of the nodes.
    Resultant ofReactions(const SupportForces& reactions) const {
        Resultant sum;
        int support = 0;
        for (int node = 1; node <= model.NodeCount; ++node) {
            if (!model.isBearingPin(node)) continue;
            const auto [horizontal, vertical] = reactions[++support];
            // A pin that is free to move in x has no support against it, so a horizontal value
            // there is left out of the sum.
            const bool slides = model.NodeDofTable[node][Freedom::x] != restrainedFreedom;
            sum.add(slides ? 0 : horizontal, vertical, model.NodeX[node], model.NodeY[node]);
        }
        return sum;
    }

    // Turns each force from the axes of the member to those of the model and places it at its
    // distance along the member. With a cosine of 0.6 and a sine of 0.8, a transverse force of
    // -100 becomes 80 in x and -60 in y.
    void addMemberLoad(Resultant& sum, const MemberLoad& load) const {
        const int start = model.MemberNodes[load.LoadMember].start;
        const double c = model.MemberCos[load.LoadMember], s = model.MemberSin[load.LoadMember];
        for (const auto& [at, axial, transverse] : asPointForces(load)) {
            sum.add(c * axial - s * transverse, s * axial + c * transverse, model.NodeX[start] + c * at,
                    model.NodeY[start] + s * at);
        }
    }

    MemberLoadTables loads;
};

// Checks the truss as a whole: the loads of one case and the reactions to them must cancel in both
// directions and in moment.
void expectReactionsToCarryTheMemberLoads(const ShapedTruss& truss, const AnalysisResults& results,
                                          int loadCase) {
    Resultant sum = truss.ofReactions(results.Reaction[loadCase]);
    for (const MemberLoad& load : truss.loads.loadsOf(loadCase)) truss.addMemberLoad(sum, load);
    sum.expectNone();
}

// Checks each joint by itself. The end forces already contain the member loads, so nothing else
// acts on a node but the reaction of a support.
void expectNodesInEquilibrium(const TrussModel& model, CaseRows<const EndForces> forces) {
    auto sums = Table<Resultant>::withRows(model.NodeCount);
    for (int member = 1; member <= model.MemberCount; ++member) {
        const auto& [start, end] = forces[member];
        Resultant &atStart = sums[model.MemberNodes[member].start],
                  &atEnd = sums[model.MemberNodes[member].end];
        // The forces pass through the node and have no lever arm about it, so they are added at
        // the origin.
        atStart.add(start.x, start.y, 0, 0);
        atEnd.add(end.x, end.y, 0, 0);
        // Moments are stored as bending moments, whose sense of rotation differs between the two
        // ends of a member. One of them has to be negated for the sum at a node.
        atStart.moment -= start.moment;
        atEnd.moment += end.moment;
    }
    for (int node = 1; node <= model.NodeCount; ++node) {
        // The reaction takes up the forces at a bearing pin, but it gives no moment, so the
        // moments must still cancel there.
        if (model.isBearingPin(node)) sums[node].x = sums[node].y = 0;
        sums[node].expectNone();
    }
}

// Starts from the loads as entered and so also covers their conversion to member loads, which the
// check of each case takes for granted.
void expectReactionsToCarryTheGivenLoads(const ShapedTruss& truss, const AnalysisResults& results) {
    const TrussEndInput& left = truss.records.input.LeftEnd;
    // Loads are entered from the grid line, while nodes have the x of the model. If node 1 is at 0
    // and the chord end measures 1.5, the grid line is at -1.5 and a load entered at 100 acts at
    // 98.5.
    const double gridLine =
        truss.model.NodeX[1] - (left.IsTopChordBearing ? left.TopChordEnd : left.BottomChordEnd);
    Resultant sum;
    sum.y = truss.byDownwardLoads([&](int k) { return truss.ofReactions(results.Reaction[k]).y; });
    sum.moment = truss.byDownwardLoads([&](int k) { return truss.ofReactions(results.Reaction[k]).moment; });
    for (const GivenLoad& load : downwardLoads) {
        const double extent = load.to - load.from;
        if (load.type == LoadType::point) sum.add(0, -load.atStart, gridLine + load.from, 0);
        // A distributed load is split into two triangles, each acting at a third of the length
        // from its higher end. The one from 1 to 6 between 130 and 250 gives 60 at 170 and 360 at
        // 210. For a point load the length is 0 and both lines add nothing.
        sum.add(0, -load.atStart * extent / 2, gridLine + load.from + extent / 3, 0);
        sum.add(0, -load.atEnd * extent / 2, gridLine + load.to - extent / 3, 0);
    }
    sum.expectNone();
}

void expectAsTheDenseSolver(const TrussModel& model, const AnalysisResults& results, int loadCase,
                            const DenseFrame::Solution& dense) {
    for (int node = 1; node <= model.NodeCount; ++node) {
        // The dense solver keeps three values for each node, with x first and y second, and those
        // of node 1 begin at index 3.
        EXPECT_NEAR(results.displacementOf(model, loadCase, node, Freedom::x), dense.moves[3 * node], 1e-6);
        EXPECT_NEAR(results.displacementOf(model, loadCase, node, Freedom::y), dense.moves[3 * node + 1],
                    1e-6);
    }
    for (int member = 1; member <= model.MemberCount; ++member) {
        const auto [start, end] = results.EndForce[loadCase][member];
        const DenseFrame::Six& forces = dense.memberForces[member];
        // The two solvers differ in sign: tension is positive here, while the dense one gives the
        // force that acts on the member's start along its axis. The same holds for the start
        // moment below, but not for the end moment.
        EXPECT_NEAR(results.AxialForce[loadCase][member], -forces[0], 10 * forceTolerance);
        // The end force is stored in the axes of the model, so its part across the member is
        // worked out before the comparison.
        EXPECT_NEAR(model.MemberCos[member] * end.y - model.MemberSin[member] * end.x, forces[4],
                    forceTolerance);
        EXPECT_NEAR(start.moment, -forces[2], momentTolerance);
        EXPECT_NEAR(end.moment, forces[5], momentTolerance);
    }
}

void expectStaticsInEveryCase(const ShapedTruss& truss) {
    // Equilibrium is checked on the plain solution and the dense comparison on the final one. For
    // a scissors truss the two can differ at the apex.
    const AnalysisResults solved = truss.solved(), analysed = truss.analysed();
    // The dense solver gets the spring factor for series 1 alone and 0 for the others.
    const DenseFrame dense(truss.model,
                           truss.records.input.Series == 1 ? truss.properties.Series.SpringFactor : 0);
    expectReactionsToCarryTheGivenLoads(truss, solved);
    // Stops at the first failing case, since one error tends to spoil the rest too. The trace adds
    // the number of the case to the message.
    for (int loadCase = 1; loadCase <= solved.LoadCaseCount() && !testing::Test::HasFailure(); ++loadCase) {
        SCOPED_TRACE(loadCase);
        expectReactionsToCarryTheMemberLoads(truss, solved, loadCase);
        expectNodesInEquilibrium(truss.model, solved.EndForce[loadCase]);
        expectAsTheDenseSolver(truss.model, analysed, loadCase, dense.solve(truss.loads.loadsOf(loadCase)));
    }
}

// Builds the mirror image of the truss and its loads, and expects equal results at the mirrored
// places. This finds errors that depend on direction, which checks of equilibrium can miss.
void expectMirroredResults(const ShapedTruss& truss, const TrussShape& shape) {
    TrussShape mirroredShape = shape;
    std::swap(mirroredShape.left, mirroredShape.right);
    mirroredShape.ridgeShift = -shape.ridgeShift;
    // The slope changes sign with the direction, except for a scissors truss, which keeps its
    // value when mirrored.
    if (shape.profile != scissors) mirroredShape.slope = -shape.slope;
    GivenLoads mirroredLoads = downwardLoads;
    for (GivenLoad& load : mirroredLoads) {
        // The exchange gives the old `to` for the new `from` and stores the mirrored `from` in
        // `to`. On a span of 300, a load from 130 to 250 becomes one from 50 to 170.
        load.from = shape.span - std::exchange(load.to, shape.span - load.from);
        // The values of a tapered load have to change ends along with it. A point load must keep
        // them, as its force would otherwise move to `atEnd` and be lost.
        if (load.type == LoadType::tapered) std::swap(load.atStart, load.atEnd);
    }

    const ShapedTruss mirror(mirroredShape, mirroredLoads);
    const AnalysisResults results = truss.analysed(), mirrored = mirror.analysed();
    const TrussModel& model = truss.model;
    // The twins below are found by counting from the other end, which needs equal meshes. A
    // difference ends this function at once, before wrong pairs are compared.
    ASSERT_EQ(mirror.model.NodeCount, model.NodeCount);
    for (int node = 1; node <= model.NodeCount && !testing::Test::HasFailure(); ++node) {
        // Among 11 nodes, node 3 is the twin of node 9.
        const int twin = model.NodeCount + 1 - node;
        EXPECT_NEAR(
            truss.byDownwardLoads([&](int k) { return results.displacementOf(model, k, node, Freedom::y); }),
            mirror.byDownwardLoads(
                [&](int k) { return mirrored.displacementOf(mirror.model, k, twin, Freedom::y); }),
            1e-6)
            << "node " << node;
    }
    // Webs have the first member numbers, from 1 to `WebMemberCount`, and are paired in the same
    // way as the nodes. An axial force keeps its sign in a mirror, so the values compare directly.
    for (int web = 1; web <= model.WebMemberCount && !testing::Test::HasFailure(); ++web) {
        const int twin = model.WebMemberCount + 1 - web;
        EXPECT_NEAR(truss.byDownwardLoads([&](int k) { return results.AxialForce[k][web]; }),
                    mirror.byDownwardLoads([&](int k) { return mirrored.AxialForce[k][twin]; }),
                    forceTolerance)
            << "web " << web;
    }
}

// Expects a truss on its one fixed pin to turn. Rounding leaves that a little stiffness, and most in a
// scissors truss.
void expectToFallWithoutItsOtherSupports(ShapedTruss& truss) {
    // Springs could hold the truss up, so they are removed first. This and the new numbering below
    // change the truss for good.
    truss.properties.Series.SpringFactor = 0;
    TrussModel& model = truss.model;
    model.DofCount = 0;
    for (NodeFreedoms& freedoms : model.NodeDofTable) {
        // A node that can move in x also gets its y freed, which removes the supports that slide.
        // The 1 just marks the freedom as free, and the next line gives it its real number. The
        // fixed pin is restrained in x and so stays as it is.
        if (freedoms[Freedom::x] > 0) freedoms[Freedom::y] = 1;
        // Numbers must run without gaps or repeats, as each is a row of the stiffness matrix.
        // After 3 freedoms, a node with two free ones and a newly released y gets 4, 5 and 6.
        // Restrained ones keep their mark.
        for (int& freedom : freedoms) freedom = freedom > 0 ? ++model.DofCount : freedom;
    }
    // The matrix throws when a pivot vanishes or a displacement passes its bound, and either will
    // do here.
    EXPECT_THROW(truss.analysed(), platform::Error);
}

using Statics = testing::TestWithParam<NamedShape>;

// The last check alters the truss and leaves it unable to stand, so it has to stay behind the
// others.
TEST_P(Statics, Hold) {
    ShapedTruss truss(GetParam().shape, downwardLoads);
    expectStaticsInEveryCase(truss);
    if (GetParam().meshMirrors) expectMirroredResults(truss, GetParam().shape);
    expectToFallWithoutItsOtherSupports(truss);
}

INSTANTIATE_TEST_SUITE_P(Shapes, Statics, testing::ValuesIn(shapes), testing::PrintToStringParamName());

}  // namespace
}  // namespace trelvapi
