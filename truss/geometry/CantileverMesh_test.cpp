// Cantilevers in whole meshes.
#include "Cantilevers.h"
#include "MeshTest.h"
#include "StarterWebLimits.h"
#include "WebAngles.h"

namespace trelvapi {
namespace {

using CantileverMesh = MeshTest;

TEST_F(CantileverMesh, ClosesAtEveryLength) {
    const EndShape bearings[] = {{}, onBottomChord, {.bearing = Chord::bottom, .doublePins = true}};
    for (EndShape left : bearings) {
        for (double length : {22, 45, 70, 110}) {
            SCOPED_TRACE(testing::Message() << length << " on chord " << numberOf(left.bearing));
            left.cantilever = length;
            // The copy is made after the length is set, so both ends get the same cantilever and
            // bearing and differ only in depth.
            EndShape right = left;
            right.depth = 20;
            beginRun({.profile = TrussProfile::tapered, .left = left, .right = right});
            ASSERT_TRUE(meshFewestPanels());
            expectClosed();
        }
    }
}

TEST_F(CantileverMesh, RepeatsANearPanelOfTheSpan) {
    struct Case {
        const char* name;
        double panel, matched;
    };
    const Case cases[] = {
        {"its own chord's, though the other has a nearer one", 26.95, 27.85},
        {"the nearer of the two, up to 1.26", 26.8, 26},
        {"neither", 24.7, 24.7},
    };
    // 26.95 is 0.9 from 27.85, within the inch allowed for the chord's own lengths. 26.8 is 1.05
    // from it but 0.8 from 26. 24.7 is 1.3 from 26, just out of reach, and stays.
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        ASSERT_TRUE(meshes({.left = {.cantilever = 48}}));  // top pins at 4, 18.9, 46.75 and 52.75
        model.MemberLength[model.lastMember(Chord::bottom) - 1] = 26;
        // Only the stored length changes here, not the pins: the matching reads MemberLength and
        // then moves the pins itself. Each case meshes anew, so no change is carried into the next
        // one.
        model.MemberLength[*model.NodeChordMembers[5].starting] = c.panel;
        MatchCantileverChordPanels(context());

        // The run is laid outward from the pin at 46.75, which stays, and the panel of 14.9 keeps
        // its length. With 26 the pins come to 20.75 and 5.85, and the end piece grows from 4 to
        // 5.85.
        const double firstPin = 46.75 - c.matched - 14.9;
        expectNodes({{1, 0, 0}, {3, firstPin, 0}, {5, 46.75 - c.matched, 0}, {7, 46.75, 0}});
        EXPECT_NEAR(model.MemberLength[model.firstMember(Chord::top)], firstPin, thousandth);
    }
}

TEST_F(CantileverMesh, RepeatsNoPanelThatTakesTooMuchOfTheEndPiece) {
    ASSERT_TRUE(meshes({.left = {.cantilever = 48}}));  // the end piece has its least length, 4
    const Table<double> before = model.NodeX;
    // The panel of 27.85 is 0.65 from 28.5 and would be matched, but that would cut the end piece
    // to 3.35. The run must then return to its own lengths.
    for (int member = *model.NodeChordMembers[7].starting; member < model.lastMember(Chord::top); ++member)
        model.MemberLength[member] = 28.5;
    MatchCantileverChordPanels(context());
    EXPECT_EQ(model.NodeX, before);
}

TEST_F(CantileverMesh, HasAWebAtEachOfItsTwoPins) {
    ASSERT_TRUE(meshes({.left = {.cantilever = 48}, .right = {.cantilever = 48}}));
    EXPECT_EQ(FindSupportWebs(model, End::left), (SupportWebs{4, 5}));
    EXPECT_EQ(FindSupportWebs(model, End::right), (SupportWebs{std::nullopt, std::nullopt, 24, 25}));

    // The outer webs run 7.925 in 14.5: 28.66 degrees.
    for (WebSlot slot : {WebSlot::leftOuter, WebSlot::rightOuter}) {
        for (double limit : {28.7, 28.8}) {
            // The other slots are cleared, so that the flag depends on this one alone. The webs
            // miss the limits by 0.04 and 0.14 degrees, and only the second may raise it.
            mesh.bearings.StarterWebAngleLimit = {};
            mesh.bearings.StarterWebAngleLimit[slot] = limit;
            CheckWebAngles(context(), {}, WebChecks::firstFailure);
            EXPECT_EQ(mesh.webAngles.EndWebAngleFlag, limit == 28.8);
        }
    }
}

TEST_F(CantileverMesh, ComparesTheWebsOfBothEndsAlike) {
    ASSERT_TRUE(meshes({.left = {.cantilever = 48}, .right = {.cantilever = 48}}));
    properties.WebAngles.SeriesWebAngle = 180;  // which no pair of webs has
    CheckWebAngles(context(), {}, WebChecks::all);
    const auto fails = [&](int node) {
        return mesh.webAngles.WebAngleTable[node][AnglePosition::betweenWebs].Required > 0;
    };
    EXPECT_TRUE(fails(4));  // the first pin beyond the bearing
    // Node n has its mirror image at NodeCount + 1 - n, so a pair of webs compared at one end must
    // be compared at the other too.
    for (int node = 3; node <= model.NodeCount / 2; ++node)
        EXPECT_EQ(fails(node), fails(model.NodeCount + 1 - node)) << node;
}

TEST_F(CantileverMesh, KeepsEachPairOfTubesAtItsOwnPin) {
    ASSERT_TRUE(meshes({.left = {.cantilever = 48}}));
    designed.Webs = Table<WebDesign>::withRows(model.WebMemberCount);
    // All webs share one material, so the single row of the table names them all, and only the
    // side flag of web 7 sets a pin apart. The failure belongs to the pin at its right end, not to
    // node 11.
    for (WebDesign& web : designed.Webs) web.MaterialRow = 1;
    designed.Webs[7].SideFlag[End::right] = 1;
    const double id = properties.WebMaterialTable[1].WebMaterialID;
    properties.WebToWebAngles = {{id, id, 1, 100}};
    CheckWebAngles(context(), {}, WebChecks::all);
    EXPECT_EQ(mesh.webAngles.WebPairFailureNode, 12);  // web 7 runs from node 11
}

}  // namespace
}  // namespace trelvapi
