/*
 * Checks the index tables, the depths and lengths of a mesh, the panel count and the end geometry
 * against known numbers. The fixture supplies a meshed truss; a test that needs another shape
 * begins a new run and, where it reads the model, meshes again before it measures. The panel count
 * needs only the input, so its cases are never meshed.
 */
#include "ChordIndexTables.h"
#include "MeshTest.h"
#include "truss/testing/HandModel.h"

namespace trelvapi {
namespace {

using Questions = MeshTest;
using enum TrussProfile;

TEST_F(Questions, IndexTablesOfAPlainTruss) {
    const ChordIndexTables tables = SetEndConditions(modelOfTrussR(), input, chords);
    using Ranges = ByChord<ByEnd<int>>;
    // Members are numbered on from one chord to the next: 15 top nodes, 1 to 29 by twos, give the
    // 14 members 25 to 38, and 14 bottom nodes give the 13 members 39 to 51. The inner ranges drop
    // one member at each end.
    EXPECT_EQ(tables.ChordMembers, (Ranges{{{{25, 38}, {39, 51}}}}));
    EXPECT_EQ(tables.InnerChordMembers, (Ranges{{{{26, 37}, {40, 50}}}}));
    EXPECT_EQ(tables.ChordEndNodes, (Ranges{{{{1, 29}, {2, 28}}}}));
    EXPECT_EQ(tables.BearingMember, (ByEnd<int>{26, 37}));
    EXPECT_EQ(tables.SupportMembers, (ByEnd<MembersAtSupport>{{{{26, {}}, {37, {}}}}}));
}

TEST_F(Questions, IndexTablesFindTheSupportsOfCantilevers) {
    for (const EndShape& shape : {topCantilever, bottomCantilever, onTwoPins}) {
        beginRun({.left = shape, .right = shape});
        ASSERT_TRUE(meshFewestPanels());
        const ChordIndexTables tables = SetEndConditions(model, input, chords);
        for (End end : bothEnds) {
            const int inner =
                FindMemberAtSupport(model, input, MemberGroup::chord, shape.bearing, end).value();
            EXPECT_EQ(tables.SupportMembers[end].inner, inner);
            // With double pins the outer support is two members further out: inner - 2 at the left
            // and inner + 2 at the right.
            EXPECT_EQ(tables.SupportMembers[end].outer,
                      input[end].DoublePinFlag ? std::optional(inner - 2 * inward(end)) : std::nullopt);

            // Over a bottom chord bearing it is the member that spans the support.
            const int firstInSpan =
                FindMemberAtSupport(model, input, MemberGroup::chord, Chord::top, end).value();
            EXPECT_EQ(tables.BearingMember[end],
                      firstInSpan - (shape.bearing == Chord::top ? 0 : inward(end)));
        }
    }

    // Once every node has a numbered vertical freedom, none counts as a support. The search then
    // runs through the whole bottom chord and ends at its far member, which is the last one for
    // the left end and the first one for the right.
    for (NodeFreedoms& freedoms : model.NodeDofTable) freedoms[Freedom::y] = 1;
    const ChordIndexTables lost = SetEndConditions(model, input, chords);
    EXPECT_EQ(lost.SupportMembers[End::left].inner, model.lastMember(Chord::bottom));
    EXPECT_EQ(lost.SupportMembers[End::right].inner, model.firstMember(Chord::bottom));
}

TEST_F(Questions, EffectiveDepthOfEachProfile) {
    // clang-format off
    const std::pair<TrussShape, double> cases[] = {
        {{}, 14.5},
        {{.profile = tapered, .left = onBottomChord, .right = {.bearing = Chord::bottom, .depth = 24}}, 18.5},
        {{.profile = pitched, .left = onBottomChord, .right = onBottomChord, .ridgeDepth = 20}, 16.675},
    };
    // clang-format on
    for (const auto& [shape, depth] : cases) {
        beginRun(shape);
        // A refused layout has no nodes to measure, so the test stops here instead of reading
        // depths from it.
        ASSERT_TRUE(meshFewestPanels());
        EXPECT_NEAR(EffectiveDepth(model, input, properties.Series), depth, 0.05);
    }
}

TEST_F(Questions, EndPieceAndWebOfTheLeftEnd) {
    // This is measured on the fixture's own truss, before the next line gives it another shape.
    EXPECT_NEAR(LeftBearingSpan(input, chords, mesh.bearings), 4.5, thousandth);
    ASSERT_TRUE(meshes({.left = {.clip = 113}}));
    EXPECT_NEAR(WebClearLength(model, input, properties.Series, 1), model.MemberLength[1] - 3.75,
                thousandth);  // 3 by 2.25
    EXPECT_EQ(WebClearLength(model, input, properties.Series, 20), model.MemberLength[20]);
}

// At 24 inches a panel, 300 is 12.5 panels, which like ends round up to 13. Unlike ends first drop
// half a panel, so 300 gives 12, while 302.4 gives 12.6 - 0.5 = 12.1 and so 13. A bottom bearing
// with a vertical web counts as like a plain end, and a span of 20 still gets two panels.
TEST_F(Questions, PanelCountSparesHalfAPanelBetweenUnlikeEnds) {
    struct Case {
        TrussShape shape;
        double span;
        int panels;
    };
    // clang-format off
    const Case cases[] = {
        {{}, 300, 13},
        {{}, 288, 12},
        {{}, 20, 2},
        {{.right = onBottomChord}, 300, 12},
        {{.right = onBottomChord}, 302.4, 13},
        {{.right = withVerticalWeb}, 300, 13},
        {{.left = onBottomChord, .right = withVerticalWeb}, 300, 12},
    };
    // clang-format on
    for (const Case& c : cases) {
        giveShape(c.shape, input);
        EXPECT_EQ(MainPanelCount(input, c.span, 24), c.panels) << &c - cases;
    }
}

TEST_F(Questions, EndGeometryOfAPitchedTruss) {
    EXPECT_FALSE(mesh.ends.SymmetricalLayouts);
    // The geometry passes as symmetrical although the flag above is false, so the flag is more
    // than the answer of this check.
    EXPECT_TRUE(CheckSymmetry(input, chords, Cutoffs::compared));

    beginRun({.profile = pitched, .left = {.depth = 12}, .right = {.depth = 12}, .ridgeDepth = 28});
    EXPECT_NEAR(mesh.ends.EndPanelLengthLimit[End::left], 23.323, thousandth);  // 2 x 10.5 x tan 48
    EXPECT_TRUE(mesh.ends.SymmetricalLayouts);
    EXPECT_TRUE(mesh.ends.PitchedEvenPanelFlag);

    beginRun({.profile = pitched,
              .left = {.depth = 19},
              .right = {.depth = 19},
              .ridgeDepth = 28,
              .ridgeShift = 0.02});
    // The ends are still equally deep, but with the ridge shifted by 0.02 neither flag holds.
    EXPECT_FALSE(mesh.ends.SymmetricalLayouts);
    EXPECT_FALSE(mesh.ends.PitchedEvenPanelFlag);
}

}  // namespace
}  // namespace trelvapi
