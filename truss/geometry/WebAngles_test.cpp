/*
 * Moves nodes or changes limits of a small truss and looks at which flags the checks raise. The
 * fixture's truss passes as it stands, so a letter in the answer of check comes from what the test
 * changed; the scissors test meshes a truss of its own. Calls within a test build on each other,
 * because the results and the starter limits stay in the same mesh from one check to the next.
 */
#include "WebAngles.h"

#include <gtest/gtest.h>

#include <cmath>

#include "Angles.h"
#include "truss/testing/HandModel.h"
#include "truss/testing/MeshedTruss.h"

namespace trelvapi {
namespace {

constexpr double tolerance = 0.01;
constexpr double depth = 14.5;

// Truss R, whose webs stand 39.61 degrees from the vertical, against the limits 22, 42 and 39.
struct WebAngles : testing::Test, MeshedTruss {
    WebAngles() : MeshedTruss(Fixture::trussA) {
        model = modelOfTrussR();
        mesh.bearings.BearingPinDepth = {depth, depth};
        // The two inner slots belong to the starter webs at the bearings, and 22 is the limit that
        // these are leaned against below.
        mesh.bearings.StarterWebAngleLimit = {0, 22, 22, 0};
    }

    static double runOf(double degrees) { return depth * std::tan(radiansOf(degrees)); }

    // Moves the node after `from` until the web between them has that angle from the vertical.
    void lean(int from, double degrees) { model.NodeX[from + 1] = model.NodeX[from] + runOf(degrees); }

    // Checks the webs, and answers a letter for each flag that is set: end, chord, pair, order.
    std::string check(WebChecks checks = WebChecks::firstFailure) {
        CheckWebAngles(context(), {}, checks);
        return std::string(results.EndWebAngleFlag ? "E" : "") + (results.WebChordAngleFlag ? "C" : "") +
               (results.WebPairAngleFlag ? "P" : "") + (results.WebOrderFlag ? "O" : "");
    }

    // Every web gets the first tube.
    WebMaterialRow& designWebs() {
        designed.Webs = Table<WebDesign>::withRows(model.WebMemberCount);
        for (WebDesign& web : designed.Webs) web.MaterialRow = 1;
        // The webs refer to this row, so a change to the returned tube reaches all of them.
        return properties.WebMaterialTable[1];
    }

    const CheckedAngle& at(int node, AnglePosition position) { return results.WebAngleTable[node][position]; }

    WebAngleResults& results = mesh.webAngles;
};

// A web at 48.05 degrees from the vertical makes 41.95 with a level chord, above 42 - 0.1 = 41.9;
// at 48.15 it makes 41.85 and fails. It runs from node 9 to node 10, so both nodes record the
// failure, while the other web at node 10 keeps a Required of 0.
TEST_F(WebAngles, AllowATenthOfADegree) {
    lean(9, 48.05);
    EXPECT_EQ(check(), "");
    lean(9, 48.15);
    EXPECT_EQ(check(), "C");
    EXPECT_EQ(results.WebChordFailureNode, 10);
    EXPECT_NEAR(results.WebChordFailureAngle, 41.85, tolerance);
    EXPECT_EQ(at(9, AnglePosition::rightWeb).Required, 42);
    EXPECT_EQ(at(10, AnglePosition::leftWeb).Required, 42);
    EXPECT_EQ(at(10, AnglePosition::rightWeb).Required, 0);
}

TEST_F(WebAngles, StopAtTheFirstFailureUnlessAllAreWanted) {
    lean(3, 15);  // and the next web lies at 35.8 degrees on the chords
    // A negative angle puts node 10 to the left of node 9, so this web leans backward. With the
    // next web at 30 degrees the pair at node 10 opens -1 + 30 = 29, short of 39.
    lean(9, -1);
    lean(10, 30);
    EXPECT_EQ(check(), "E");
    // The table was made anew and the chord check did not run, so this entry still holds its
    // default.
    EXPECT_EQ(at(4, AnglePosition::rightWeb).Measured, 0);

    EXPECT_EQ(check(WebChecks::all), "ECPO");
    EXPECT_EQ(results.WebPairFailureNode, 10);
    EXPECT_NEAR(results.WebPairFailureAngle, 29, tolerance);

    // CheckWebAngles returns before it clears the flags here, so C, P and O survive from the call
    // above. The E is gone because SetStarterWebs, which runs first in every mode, resets that
    // one.
    EXPECT_EQ(check(WebChecks::skip), "CPO");
    mesh.request.PinProbe = true;
    EXPECT_EQ(check(), "");
}

TEST_F(WebAngles, AreMeasuredAgainstEachSideOfARidge) {
    records.input.Profile = TrussProfile::pitched;
    records.chords.TrussChordSlope = {radiansOf(5.4), 0, radiansOf(-5.4), 0};
    model.RidgeNode = 15;
    model.RidgeHinge = 15;
    properties.WebAngles.RidgeWebAngleDefault = 44.9;
    EXPECT_EQ(check(), "");
    // A web at 39.61 makes 50.39 with a level chord. The slope of 5.4 adds to that at node 13,
    // 55.79, and takes from it at the ridge, 44.99, which clears the limit of 44.9.
    EXPECT_NEAR(at(13, AnglePosition::rightWeb).Measured, 55.79, tolerance);
    EXPECT_NEAR(at(15, AnglePosition::leftWeb).Measured, 44.99, tolerance);
    EXPECT_NEAR(at(15, AnglePosition::rightWeb).Measured, 44.99, tolerance);
    EXPECT_NEAR(at(16, AnglePosition::leftWeb).Measured, 50.39, tolerance);

    designWebs().Diameter = 1.125;  // it needs 45 at the ridge, without allowance
    EXPECT_EQ(check(), "");
    // 44.99 is within the usual tenth of 45 and fails all the same. The check of the bare mesh
    // above does not ask the tube.
    EXPECT_EQ(check(WebChecks::all), "C");
    EXPECT_EQ(at(15, AnglePosition::rightWeb).Required, 45);
}

TEST_F(WebAngles, TellTheTwoNodesOfAScissorsApexAsOnePin) {
    beginRun({.profile = TrussProfile::scissors, .slope = 1, .ridgeDepth = 30});
    ASSERT_TRUE(meshFewestPanels());
    const int apex = model.RidgeNode - 1;
    const double fromVertical = MemberAngle(model, apex - 1, apex), slope = degreesOf(std::atan(1 / 12.0));
    control.FixedLayoutDesigned = true;
    check(WebChecks::all);
    EXPECT_NEAR(at(apex, AnglePosition::betweenWebs).Measured, 2 * fromVertical, tolerance);
    EXPECT_NEAR(at(apex, AnglePosition::rightWeb).Measured, 90 - fromVertical + slope, tolerance);
    EXPECT_EQ(results.WebAngleTable[apex + 2], NodeAngles{});

    // The web is then measured against the chord of the other half.
    for (const auto& [code, side] : {std::pair{1, AnglePosition::rightWeb}, {2, AnglePosition::leftWeb}}) {
        // The slope now counts the other way: for the right web the angle drops from the value
        // above by twice atan(1/12), or 9.53 degrees.
        designed.ScissorsPanelCode = code;
        check(WebChecks::all);
        EXPECT_NEAR(at(apex, side).Measured, 90 - fromVertical - slope, tolerance);
    }
}

TEST_F(WebAngles, GoByTheTubesOnceTheyAreChosen) {
    WebMaterialRow& tube = designWebs();
    const double id = tube.WebMaterialID;
    // The third number tells the rows apart by the side flag, so the flagged web of the last pair
    // brings in the 80. Two webs at 39.61 open 79.22, enough for 41 but short of 80 - 0.1.
    properties.WebToWebAngles = {{id, id, 1, 80}, {id, id, 0, 41}};
    designed.Webs[24].SideFlag[End::left] = 1;
    EXPECT_EQ(check(), "");
    EXPECT_EQ(results.EndPairAngle, (ByEnd<double>{0, 0}));

    EXPECT_EQ(check(WebChecks::all), "P");
    EXPECT_EQ(results.WebPairFailureNode, 26);
    EXPECT_EQ(results.EndPairAngle, (ByEnd<double>{41, 80}));

    tube.Diameter = 1.25;
    check(WebChecks::all);
    // With WebChecks::all the check itself rewrites the starter limits, here from 22 to what the
    // changed tube needs.
    EXPECT_EQ(mesh.bearings.StarterWebAngleLimit, (ByWebSlot<double>{0, 25, 25, 0}));
}

TEST_F(WebAngles, AtTheBearingGoByTheClipOrTheUser) {
    struct Case {
        const char* name;
        double clipLimit, usersAngle, web;
        bool fails;
    };
    // With a limit of 22 the border is 21.9. The user's angle can raise the clip's limit, so that
    // 34.8 fails against 35, but a lower one does not reduce it. Naming exactly the clip's limit
    // lets even 15 pass.
    const Case cases[] = {
        // clang-format off
        {"the clip",                        22, 0,  21.95, false},
        {"the clip",                        22, 0,  21.85, true },
        {"at least 10",                     5,  0,  9.5,   true },
        {"the user asks for more",          22, 35, 34.8,  true },
        {"the user asks for less",          22, 15, 21,    true },
        {"the user names the clip's limit", 22, 22, 15,    false},
        {"leaning backward",                22, 0,  -30,   true },
        // clang-format on
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        mesh.bearings.StarterWebAngleLimit[WebSlot::rightInner] = c.clipLimit;
        records.chords.FirstWebOfEnd[End::right] = c.usersAngle;
        records.chords.FirstWebIsAngle[End::right] = c.usersAngle > 0;
        model.NodeX[26] = model.NodeX[27] - runOf(c.web);
        // Moving node 26 turns the neighbouring web too, so other letters may appear; the case is
        // about the E.
        EXPECT_EQ(check().starts_with("E"), c.fails);
    }
}

TEST_F(WebAngles, TellMatchingHowFarTheFreeEndMustGiveWay) {
    lean(3, 10);
    records.input.Matching = MatchingMode::leftEnd;
    EXPECT_FALSE(check().starts_with("E"));

    records.input.Matching = MatchingMode::rightEnd;
    EXPECT_EQ(check(), "E");
    // The adjustment takes two calls: the first failure leaves 0.1 as a mark, and the next works
    // out the distance, 5.86 - 2.56 + 1 = 4.30.
    EXPECT_EQ(results.MatchAdjustment[End::left], 0.1);
    check();
    EXPECT_NEAR(results.MatchAdjustment[End::left], runOf(22) - runOf(10) + 1, tolerance);
    lean(3, 21);
    check();
    // At 21 degrees the same sum is 5.86 - 5.57 + 1 = 1.29, and the answer does not go below 3.
    EXPECT_EQ(results.MatchAdjustment[End::left], 3);
}

TEST_F(WebAngles, AreFixedByAFlushClip) {
    const double slope = radiansOf(4);
    records.chords.TrussChordSlope = {slope, slope, slope, slope};
    for (int node = 1; node <= model.NodeCount; ++node)
        model.NodeY[node] += model.NodeX[node] * std::tan(slope);
    mesh.bearings.FixedStarterAngle = {40.0, 40.0};
    records.input.LeftEnd.IsBtmChordMinimum = false;
    records.input.RightEnd.IsBtmChordMinimum = true;
    control.FixedLayoutDesigned = true;

    EXPECT_EQ(SetStarterWebs(context()), std::nullopt);
    // The clip's 40 degrees count from a line square to the chord. The slope of 4 makes that 44
    // from the vertical at the left end and 36 at the right.
    EXPECT_NEAR(MemberAngle(model, 3, 4), 44, tolerance);
    EXPECT_NEAR(MemberAngle(model, 26, 27), 36, tolerance);
    EXPECT_NEAR(model.NodeY[26], model.NodeX[26] * std::tan(slope) - depth, 1e-9);
    EXPECT_EQ(model.NodeX[2], 6);
    EXPECT_NEAR(model.MemberLength[51], records.chords.ChordCutoff[Segment::bottomRight], 1e-9);
    // A chord member is measured along the slope, so its horizontal run is divided by the cosine.
    EXPECT_NEAR(model.MemberLength[40], (39 - model.NodeX[4]) / std::cos(slope), 1e-9);

    mesh.bearings.FixedStarterAngle[End::right] = 15;  // leaves a panel of 33
    EXPECT_EQ(SetStarterWebs(context()), MeshObstacle::bearingPanel);
}

TEST_F(WebAngles, FindAWebThatIsTooShort) {
    model.MemberLength[24] = properties.Series.MinimumWebLength - 0.01;
    EXPECT_TRUE(WebsTooShort(model, records.input, properties.Series));
    // The comparison is strict: a web of exactly the minimum length passes.
    model.MemberLength[24] = properties.Series.MinimumWebLength;
    EXPECT_FALSE(WebsTooShort(model, records.input, properties.Series));
}

}  // namespace
}  // namespace trelvapi
