/*
 * Checks the plane-frame solver by its reactions, forces, displacements, stiffness and errors, and
 * the factor by which a deck stiffens a floor. Small builders make a model, whose nodes and
 * members take their numbers in the order in which they are added. A test then loads some members,
 * changes the model or its materials, and asks for an analysis, which solves a single case. The
 * numbers written out in the expectations depend on that order: webs come first, then the top
 * chord, then the bottom chord.
 */
#include "FrameAnalysis.h"

#include <gtest/gtest.h>

#include <cmath>

#include "CompositeAction.h"
#include "platform/Error.h"
#include "truss/testing/HandModel.h"
#include "truss/testing/ReadyTruss.h"

namespace trelvapi {
namespace {

// A model with one case of loads, and no property data until a test gives some.
struct Frame {
    TrussModel model;
    TrussInput input{};
    Properties properties{};
    AnalysisMaterials materials{};
    MemberLoadTables loads{};

    // Loads a member downward, for each horizontal inch.
    void load(int member, double lineLoad) {
        // One cosine turns the load for each horizontal inch into one for each inch of the member,
        // and sine and cosine then split it. On a rafter from (0, 0) to (100, 50), 10 lb/in become
        // 8.94 along the slope, so -4 axially and -8 across. Over its 111.8 in that is 1000 lb
        // again.
        const double alongMember = -lineLoad * model.MemberCos[member];
        loads.MemberLoads.add({.EndPos = model.MemberLength[member],
                               .AxialLoad = alongMember * model.MemberSin[member],
                               .TransverseLoad = alongMember * model.MemberCos[member],
                               .LoadMember = member});
    }

    // The case is added to a copy, so a test may ask as often as it likes and still gets one case,
    // number 1, with the loads entered so far.
    AnalysisResults analysed() const {
        MemberLoadTables all = loads;
        all.AddLoadCase(LoadClass::dead, 1, AnalysisType::wholeTruss);
        return RunAnalysis(model, input, properties, materials, all);
    }

    // Displacements count upward, so the sign is turned. Each call runs an analysis of its own.
    double sag(int node) const { return -analysed().displacementOf(model, 1, node, Freedom::y); }
};

using Points = std::vector<std::pair<double, double>>;
using Members = std::vector<MemberEnds>;

// The order of the loops fixes the member numbers, and the three counts must come from the same
// lists, since the first and last member of a chord are looked up by them. Webs are bars without
// inertia; both chords share one modulus and an area of 5.
Frame frameOf(const ByEnd<SupportPins>& supports, const Points& nodes, const Members& webs, double webArea,
              const ByChord<Members>& chords, double inertia) {
    TrussModel model;
    model.SupportNodes = supports;
    for (const auto& [x, y] : nodes) addNode(model, x, y);
    for (const auto& [start, end] : webs) addMember(model, start, end, {MemberType::bar, 29e6, webArea, 0});
    for (const Members& chord : chords) {
        for (const auto& [start, end] : chord)
            addMember(model, start, end, {MemberType::beam, 1.5e6, 5, inertia});
    }
    model.WebMemberCount = static_cast<int>(webs.size());
    model.TopChordMemberCount = static_cast<int>(chords[Chord::top].size());
    model.BottomChordMemberCount = static_cast<int>(chords[Chord::bottom].size());
    return {model};
}

// The optional pin is a second one at the right support.
ByEnd<SupportPins> supportsAt(int left, int right, std::optional<int> third = {}) {
    return {SupportPins{left, {}}, SupportPins{right, third}};
}

// Member 1 is the tie, and the ridge keeps a rotation that nothing stiffens.
Frame tiedRafters(const Members& tie = {{1, 3}}) {
    const Points nodes{{0, 0}, {100, 50}, {200, 0}};
    const Members rafters{{1, 2}, {2, 3}};
    Frame frame = frameOf(supportsAt(1, 3), nodes, tie, 1, {rafters, {}}, 10);
    frame.model.RidgeHinge = frame.model.RidgeNode = 2;
    // The rafters are members 2 and 3 beside a tie but 1 and 2 without one, so their numbers are
    // asked of the model.
    frame.load(frame.model.firstMember(Chord::top), 10);
    frame.load(frame.model.lastMember(Chord::top), 10);
    return frame;
}

// Webs 1 to 4, top chord 5 to 8, bottom chord 9 to 11.
Frame twoPanels() {
    const Points nodes{{0, 0}, {4, -20}, {4, 0}, {24, -20}, {44, 0}, {64, -20}, {84, 0}, {84, -20}, {88, 0}};
    const Members webs{{3, 4}, {4, 5}, {5, 6}, {6, 7}};
    const Members top{{1, 3}, {3, 5}, {5, 7}, {7, 9}};
    const Members bottom{{2, 4}, {4, 6}, {6, 8}};
    return frameOf(supportsAt(3, 7), nodes, webs, 0.2, {top, bottom}, 1);
}

// Truss R under 50 psf on the top chord between the supports, and 5 psf of the clear span on the bottom
// chord.
Frame trussR() {
    Frame frame{modelOfTrussR()};
    // At a spacing of 24 in, 50 psf are 50 * 24 / 144 = 50 / 6 lb/in. On the bottom chord the
    // ratio 283.5 / 282 lets the members carry the load of the somewhat longer clear span: 0.838
    // instead of 0.833 lb/in.
    for (int member = 26; member <= 37; ++member) frame.load(member, 50.0 / 6);
    for (int member = 39; member <= 51; ++member) frame.load(member, 5.0 / 6 * 283.5 / 282);
    return frame;
}

ChordMaterialRow gradeOf(double modulus, double factor = 1) {
    ChordMaterialRow row;
    row.E = modulus;
    row.k_moe = factor;
    return row;
}

int errorOf(const Frame& frame) {
    try {
        frame.analysed();
    } catch (const platform::Error& error) {
        return error.number;
    }
    return 0;
}

TEST(FrameAnalysis, SolvesAChordOverTwoSpans) {
    const Points nodes{{0, 0}, {100, 0}, {200, 0}};
    const Members chord{{1, 2}, {2, 3}};
    Frame frame = frameOf(supportsAt(1, 2, 3), nodes, {}, 0, {chord, {}}, 10);
    frame.load(1, 10);
    frame.load(2, 10);
    const AnalysisResults results = frame.analysed();
    // Two equal spans of 100 in under 10 lb/in: the outer pins take 3/8 and the middle one 10/8 of
    // 1000 lb, and the moment over the middle is wL²/8 = 12500, hogging. The right support owns
    // the middle pin and, as its further pin, the last one, which is reaction 3.
    EXPECT_NEAR(results.Reaction[1][1].vertical, 375, 1e-6);
    EXPECT_NEAR(results.Reaction[1][2].vertical, 1250, 1e-6);
    EXPECT_NEAR(results.Reaction[1][3].vertical, 375, 1e-6);
    EXPECT_EQ(results.Reaction[1][4], SupportForce{});
    EXPECT_NEAR(results.EndForce[1][1].end.moment, -12500, 1e-6);
    EXPECT_NEAR(results.EndForce[1][2].start.moment, -12500, 1e-6);
}

TEST(FrameAnalysis, HingesTheChordAtTheRidge) {
    const Frame frame = tiedRafters();
    const AnalysisResults results = frame.analysed();
    for (int support : {1, 2}) EXPECT_NEAR(results.Reaction[1][support].vertical, 1000, 1e-6);
    // The load would bend a beam of 200 in by 10 * 200² / 8 = 50000, and the tie holds that with
    // the rise of 50 as its lever: 1000 lb.
    EXPECT_NEAR(results.AxialForce[1][1], 1000, 1e-6);
    // The solver gives the force at the start of a member. Member 2 starts at the support, with
    // 1000 * 0.894 + 1000 * 0.447 = 1341.64, and member 3 at the ridge, where only 1000 * 0.894 is
    // left.
    EXPECT_NEAR(results.AxialForce[1][2], -1341.64, 0.005);
    EXPECT_NEAR(results.AxialForce[1][3], -894.43, 0.005);
    for (const auto& [start, end] : results.EndForce[1]) {
        EXPECT_NEAR(start.moment, 0, 1e-6);
        EXPECT_NEAR(end.moment, 0, 1e-6);
    }
    EXPECT_NEAR(frame.sag(2), 0.044164, 5e-7);
    EXPECT_NEAR(results.displacementOf(frame.model, 1, 3, Freedom::x), 0.006897, 5e-7);
    EXPECT_EQ(results.displacementOf(frame.model, 1, 2, Freedom::rotation), 0);
    EXPECT_NEAR(strainEnergy(frame.model, results, 1, 1), 1000.0 * 1000 * 200 / (2 * 29e6), 1e-9);
}

TEST(FrameAnalysis, SolvesASmallTruss) {
    struct Case {
        const char* name;
        std::vector<int> loaded;
        int series;
        double left, right, web, bottomChord, sagAt5, sagAt4;
        std::optional<double> momentAt5;
    };
    // One loaded panel gives half the forces, sag and moment of two, as the truss is symmetric
    // about node 5. The moment follows from the others: the chord keeps 400 - 498.755 / 2 = 150.62
    // lb at the support, and 150.62 * 40 - 10 * 40² / 2 = -1975.1. The spring factor is set in
    // each case but softens only series 1, which sags more.
    const Case cases[] = {
        {"both panels", {6, 7}, 2, 400, 400, 352.673, 498.755, 0.008854, 0.005092, -1975.10},
        {"the left panel", {6}, 6, 300, 100, 176.337, 249.377, 0.004427, 0.002546, -987.55},
        {"a series whose pins give way", {6, 7}, 1, 400, 400, 352.639, 498.707, 0.009198, 0.005264, {}},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        Frame frame = twoPanels();
        frame.input.Series = c.series;
        frame.properties.Series.SpringFactor = 2;
        for (int member : c.loaded) frame.load(member, 10);

        const AnalysisResults results = frame.analysed();
        EXPECT_NEAR(results.Reaction[1][1].vertical, c.left, 1e-6);
        EXPECT_NEAR(results.Reaction[1][2].vertical, c.right, 1e-6);
        for (int web : {1, 4}) EXPECT_NEAR(results.AxialForce[1][web], c.web, 0.001);
        for (int web : {2, 3}) EXPECT_NEAR(results.AxialForce[1][web], -c.web, 0.001);
        for (int panel : {6, 7}) EXPECT_NEAR(results.AxialForce[1][panel], -c.bottomChord / 2, 0.001);
        EXPECT_NEAR(results.AxialForce[1][10], c.bottomChord, 0.001);
        EXPECT_NEAR(frame.sag(5), c.sagAt5, 5e-7);
        EXPECT_NEAR(frame.sag(4), c.sagAt4, 5e-7);
        if (c.momentAt5) {
            EXPECT_NEAR(results.EndForce[1][6].end.moment, *c.momentAt5, 0.005);
        }
    }
}

TEST(FrameAnalysis, DeflectsByTheGradesOfItsChords) {
    struct Case {
        const char* name;
        ByChord<int> mainGrades;
        int gradeOfAllNodes;
        double deflection, lowestModulus;
    };
    // A grade of 0 means none, which leaves the chord the 2.0e6 of the model. Row 4 counts as 2e6
    // * 0.75 = 1.5e6, so its factor must enter both the deflection and the lowest modulus.
    const Case cases[] = {
        {"none chosen yet", {0, 0}, 0, 0.797, 2.0e6},
        {"the stiffest", {1, 1}, 0, 0.701, 2.3e6},
        {"one for each chord", {3, 2}, 0, 0.838, 1.8e6},
        {"the nodes' grades come first", {1, 1}, 4, 1.043, 1.5e6},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        Frame frame = trussR();
        frame.properties.ChordMaterialTable = {gradeOf(2.3e6), gradeOf(2e6), gradeOf(1.8e6),
                                               gradeOf(2e6, 0.75)};
        frame.materials.MainGrades = c.mainGrades;
        frame.materials.NodeGrades.resize(frame.model.NodeCount, c.gradeOfAllNodes);
        EXPECT_NEAR(frame.sag(14), c.deflection, 0.0005);
        EXPECT_EQ(frame.analysed().LowestChordModulus, c.lowestModulus);
    }
}

TEST(FrameAnalysis, TakesTheSofterNodeOfAPanelAndTheTubeOfAWeb) {
    Frame frame = trussR();
    frame.properties.ChordMaterialTable = {gradeOf(2.4e6), gradeOf(1.2e6)};
    frame.materials.NodeGrades.resize(frame.model.NodeCount, 1);
    frame.materials.NodeGrades[14] = 2;
    frame.properties.WebMaterialTable.resize(1);
    frame.properties.WebMaterialTable[1].Area = 2 * 0.143;
    // Web 1 has a row in this table but no material chosen, and web 3 lies beyond its end. Both
    // keep the area of the model, half of the 0.286 that web 2 gets. Node 14 joins panels 44 and
    // 45, so its softer grade reaches just these two.
    frame.materials.Webs.resize(2);
    frame.materials.Webs[2].MaterialRow = 1;

    const Table<MemberStiffness> stiffness = frame.analysed().Stiffness;
    for (int panel : {44, 45}) EXPECT_DOUBLE_EQ(stiffness[panel].axial, 1.2e6 * 5.25 / 24);
    for (int panel : {43, 46}) EXPECT_DOUBLE_EQ(stiffness[panel].axial, 2.4e6 * 5.25 / 24);
    for (int web : {1, 3}) EXPECT_DOUBLE_EQ(2 * stiffness[web].axial, stiffness[2].axial);
}

TEST(FrameAnalysis, RefusesWhatCannotStand) {
    struct Case {
        const char* name;
        void (*change)(Frame&);
    };
    // Giving a held direction a number of its own in the table of freedoms sets it free. The last
    // rows show that a length of zero, a modulus that is no number and an infinite load end in
    // this error too, and not in error 6.
    const Case cases[] = {
        {"rafters without their tie", [](Frame& frame) { frame = tiedRafters({}); }},
        {"a support that holds nothing",
         [](Frame& frame) { frame.model.NodeDofTable[27][Freedom::y] = ++frame.model.DofCount; }},
        {"free to slide, though nothing pushes",
         [](Frame& frame) { frame.model.NodeDofTable[3][Freedom::x] = ++frame.model.DofCount; }},
        {"a loaded end that nothing stiffens", [](Frame& frame) { frame.model.MemberInertia[39] = 0; }},
        {"a web without length", [](Frame& frame) { frame.model.MemberLength[5] = 0; }},
        {"a modulus that is no number", [](Frame& frame) { frame.model.MemberModulus[30] = NAN; }},
        {"a load without bound", [](Frame& frame) { frame.load(30, INFINITY); }},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        Frame frame = trussR();
        c.change(frame);
        EXPECT_EQ(errorOf(frame), errCannotStand);
    }
}

TEST(CompositeAction, StiffensAFloorByItsDeck) {
    ReadyTruss truss(Fixture::sample);
    DesignParameterInput& parameters = truss.records.parameters;
    const auto factorAt = [&](double spacing) {
        return EffectiveStiffness(modelOfTrussR(), truss.records.input, parameters, truss.properties,
                                  spacing);
    };
    EXPECT_NEAR(factorAt(24), 1.0900, 0.00005);
    parameters.GluedFlooring = true;
    EXPECT_NEAR(factorAt(24), 1.1800, 0.00005);

    // Up to this width a wider spacing gives the chord more deck to work with; beyond it the
    // factor stays the same.
    const double widest = truss.properties.FloorMaterials.DeckMaximumEffectiveWidth;
    EXPECT_LT(factorAt(widest - 1), factorAt(widest));
    EXPECT_EQ(factorAt(widest + 1), factorAt(widest));

    // A floor needs this modulus and throws without it. The roof loads return 1 although it is
    // still zero, so they must be sorted out before it is used.
    truss.properties.Series.ChordDeflectionE = 0;
    EXPECT_THROW(factorAt(24), platform::Error);
    for (const LoadClass roofLoad : {LoadClass::snow, LoadClass::roof}) {
        parameters.ApplicationLoadTYPE = roofLoad;
        EXPECT_EQ(factorAt(24), 1);
    }
}

}  // namespace
}  // namespace trelvapi
