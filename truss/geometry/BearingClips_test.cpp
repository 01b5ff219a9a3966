/*
 * Runs the placement on a sample truss and compares pins, spans, cutoffs, limits and capacities
 * with numbers worked out by hand. The fixture starts a run, a test changes the input, and place()
 * does one pass as the mesh would, resetting the cutoffs first. State in `bearings` carries over
 * between calls of place(), so the number and order of passes are part of what several tests
 * check; chooseClip starts a new run.
 */
#include "BearingClips.h"

#include <gtest/gtest.h>

#include <cmath>

#include "Angles.h"
#include "truss/services/ErrorTraps.h"
#include "truss/services/InstalledFiles.h"
#include "truss/testing/HandModel.h"
#include "truss/testing/MeshedTruss.h"

namespace trelvapi {
namespace {

constexpr double tolerance = 0.001;

// The sample has 288 between supports of 3.5, with the top chord 3.25 on each.
struct BearingClips : testing::Test, MeshedTruss {
    BearingClips() { beginRun(); }

    void chooseClip(int id) {
        // Both ends get the clip before the run begins, so the run starts with the new choice.
        for (End end : bothEnds) input[end].ClipIDIndex = id;
        beginRun();
    }

    // Does one pass, with the bearing chord so far past the left support's inside face.
    void place(double chordEnd = 3.25) {
        // Stands in for resetCutoffLengths without dividing by the cosine, which makes no
        // difference for level chords.
        chords.ChordCutoffLength = chords.ChordCutoff;
        chords.ChordCutoffLength[EndChordToCode(input.LeftEnd.bearingChord(), End::left)] = chordEnd;
        obstacle = PlaceBearingClips(context(), firstWebAngles);
    }

    void expectStopped(const std::string& line) {
        ASSERT_EQ(display.lstOverLoaded.ListCount(), 1);
        EXPECT_EQ(display.lstOverLoaded.List(0), line);
        EXPECT_EQ(bearings.clipFault, line);
        EXPECT_EQ(obstacle, MeshObstacle::bearingClips);
        EXPECT_TRUE(control.DesignStopFlag && bearings.BearingFailureFlag);
    }

    TrussInput& input = records.input;
    ChordGeometry& chords = records.chords;
    BearingState& bearings = mesh.bearings;
    ByEnd<double> firstWebAngles;
    std::optional<MeshObstacle> obstacle;
};

TEST_F(BearingClips, GiveTheSpanTheCutoffsAndTheDepth) {
    struct Case {
        int clip;
        double offset, designSpan;
    };
    // The flush clip also takes a quarter inch off the span.
    for (const Case c : {Case{101, 1, 286}, Case{102, -1, 290}, Case{113, -1, 289.75}}) {
        SCOPED_TRACE(c.clip);
        chooseClip(c.clip);
        place();
        EXPECT_EQ(bearings.BearingOffset, (ByEnd<double>{c.offset, c.offset}));
        // 288 - 2, 288 + 2, and 288 + 2 - 0.25 for the flush clip.
        EXPECT_EQ(chords.DesignSpan, c.designSpan);
        // A flush clip does not measure the cutoff from its pin, so 3.25 stays.
        EXPECT_EQ(chords.ChordCutoffLength[Segment::topLeft], c.clip == 113 ? 3.25 : 3.25 + c.offset);
        // With level chords the depth is the same wherever the pin lies.
        EXPECT_EQ(bearings.BearingPinDepth, (ByEnd<double>{14.25, 14.25}));
        EXPECT_EQ(bearings.FixedStarterAngle[End::right], c.clip == 113 ? std::optional(40.0) : std::nullopt);
    }
}

TEST_F(BearingClips, MeasureASkewedEndToItsNearCorner) {
    input.LeftEnd.SkewAngle = radiansOf(30);
    place();
    // 3.25 / cos 30 is 3.753; the offset less the skew cut takes off the other 0.011.
    EXPECT_NEAR(chords.ChordCutoffLength[Segment::topLeft], 3.742, tolerance);
}

TEST_F(BearingClips, StopTheRunWhenTheChordEndsTooSoon) {
    // The pin lies 1 inside the face, so this makes 1.99 against a required 2, which the allowance
    // lets pass.
    place(0.99);
    EXPECT_FALSE(control.DesignStopFlag);

    options.FixedLayoutRequested = true;  // the user's left end is not judged
    place(0.9);
    EXPECT_FALSE(control.DesignStopFlag);
    // Still 0.9 and not 1.9: a given length is not measured from the pin either.
    EXPECT_EQ(chords.ChordCutoffLength[Segment::topLeft], 0.9);

    options.FixedLayoutRequested = false;
    place(0.9);
    expectStopped("Left end: The left top chord cutoff is too short. Cutoff Length: " +
                  units.lengthText(1.9) + " -  Required Length: " + units.lengthText(2));
}

TEST_F(BearingClips, MeasureBothChordsFromAPinInTheBottomChord) {
    input.BearingLocation = BearingChords::bottomBottom;
    chooseClip(111);
    place();
    // Each pin lies 1.75 outside its support's face, which adds 3.5 to 288 and takes 1.75 off each
    // cutoff of 3.25.
    EXPECT_EQ(chords.DesignSpan, 291.5);
    EXPECT_EQ(chords.ChordCutoffLength[Segment::bottomLeft], 1.5);
    EXPECT_EQ(chords.ChordCutoffLength[Segment::topRight], 1.5);

    // Only the right end is changed, so the left one is placed before the fault is found.
    input.BearingClipRecords[End::right].Style = ClipStyle::pedestal;
    place();
    expectStopped("Right end: This kind of bearing clip is not possible here.");
}

TEST_F(BearingClips, DoNotLetACantileverCreepFromPassToPass) {
    chords.CantileverChordExtension = {51.5, 40, 0, 0};
    for (int pass = 1; pass <= 3; ++pass) place();
    // Each entry grows by the offset of 1 once, however many passes are run; the right end has no
    // cantilever and stays at 0.
    EXPECT_EQ(chords.CantileverChordExtension, (BySegment<double>{52.5, 41, 0, 0}));
    // The top chord runs past the left support, which calls for two pins there although
    // DoublePinFlag was not set.
    EXPECT_EQ(bearings.DoublePinSpacing, (ByEnd<double>{5.5, 0}));

    input.BearingClipRecords[End::left].Style = ClipStyle::pedestal;
    place();
    expectStopped("Left end: Threaded Pedestal Clip Supports are not allowed.");
}

TEST_F(BearingClips, TurnAPedestalWithItsFirstWeb) {
    for (BearingClipRecord& clip : input.BearingClipRecords) clip.Style = ClipStyle::pedestal;
    // The 0 asks for the first guess; the 30 degrees must be used as given.
    firstWebAngles = {0, radiansOf(30)};
    place();
    EXPECT_NEAR(degreesOf(firstWebAngles[End::left]), 45, tolerance);
    // The sines of 45 and 30 degrees, outward. The first equals -0.7071 exactly because offsets
    // are rounded.
    EXPECT_EQ(bearings.BearingOffset, (ByEnd<double>{-0.7071, -0.5}));
}

TEST_F(BearingClips, TellOfAFlushClipsRangeOfAnglesOnceInARun) {
    chooseClip(113);
    input.ClipDesignRecords[End::left].MaxStarterWebAngle = 45;
    place();
    // The first pass, without a model, raises the count to 1, which keeps this one silent.
    place();
    EXPECT_EQ(takeMessages(), "This clip allows a range of end web angles. The smallest is used.\n");
}

TEST_F(BearingClips, LayAPitchedChordOnTheLineOverItsPins) {
    input.Profile = TrussProfile::pitched;
    input.RightEnd.TrussDepth = 24;
    chords.TrussChordSlope = {std::atan(0.25), 0, std::atan(-0.1), 0};
    place();

    // The pins lie cos(slope) inside the faces: 0.9701 and 0.995.
    EXPECT_NEAR(bearings.BearingDepth[End::left], 16.2425, tolerance);
    // 24 + 0.995 x 0.1: the top chord falls to the right, so the depth grows from the right
    // support inward.
    EXPECT_NEAR(bearings.BearingDepth[End::right], 24.0995, tolerance);
    // The level bottom chord takes 0.875, the sloped top chord 0.875 / 0.9701.
    EXPECT_NEAR(bearings.BearingPinDepth[End::left], 16.2425 - 0.875 - 0.875 / 0.9701, tolerance);
    // The right half gets the line from pin to pin and not its own slope of -0.1: 24.0995 -
    // 16.2425 = 7.857, over 288 - 0.9701 - 0.995.
    EXPECT_NEAR(std::tan(chords.ChordSlopeAngle[Segment::topRight]), 7.857 / 286.0349, 1e-6);
}

TEST_F(BearingClips, CarryWhatTheTableOrTheEquationAllows) {
    struct Case {
        const char* name;
        int clip, buildingCode;
        double chordEnd, downward;
    };
    // The equation of clip 105 works with the cutoff beyond 2.25, and its pin adds 1.25 to
    // chordEnd. So 2.5 gives 3.75 and counts 1.5, while 12 is held to 4.5 and counts 2.25: 1500 +
    // 900 - 101.25 = 2298.75.
    const Case cases[] = {
        // clang-format off
        {"the table",                                           101, 1, 3.25, 3000   },
        {"a cutoff of 3.75: 1500 + 400 x 1.5 - 20 x 1.5 x 1.5", 105, 1, 2.5,  2055   },
        {"code 4 allows a rotated clip 80 %",                   105, 4, 2.5,  1644   },
        {"and a centred one all: 2400 + 300 x 0.375",           102, 4, 3.25, 2512.5 },
        {"only the 4.5 that lie on the support count",          105, 1, 12,   2298.75},
        {"2.24 counts as 2.25",                                 105, 1, 0.99, 1500   },
        // clang-format on
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        // Set before chooseClip, so that the new run starts with this code.
        records.project.ProjectBuildingCode = c.buildingCode;
        chooseClip(c.clip);
        place(c.chordEnd);
        const ClipCapacities& capacity = bearings.ClipCapacity[End::left];
        EXPECT_NEAR(capacity.Downward.AtFullDuration, c.downward, tolerance);
        EXPECT_NEAR(capacity.Downward.Maximum, 1.33 * c.downward, tolerance);
        // Uplift depends on the clip alone here, and not on the cutoff or the building code.
        EXPECT_EQ(capacity.Uplift,
                  c.clip == 105 ? (ReactionCapacity{400, 640}) : (ReactionCapacity{800, 1280}));
    }
}

TEST_F(BearingClips, CarryLessWhenWetAndOnTheInnerOfTwoClosePins) {
    properties.WetUseFactors[Lumber::msr].FcPerp = 0.5;
    input.LeftEnd.DoublePinFlag = true;
    chords.CantileverChordExtension = {51.5, 51.5, 0, 0};
    place();
    // Wet use halves what is carried at full duration, 3000 to 1500 and 800 to 400, but leaves the
    // maxima at 3990 and 1280.
    EXPECT_EQ(bearings.ClipCapacity[End::left], (ClipCapacities{{1500, 3990}, {400, 1280}}));
    EXPECT_EQ(bearings.InboardClipCapacity[End::left], 0.5 * 2250);  // 5.5 apart, not 6
}

TEST_F(BearingClips, RefuseAClipWhoseCapacityIsNotInTheData) {
    host.change(propertyFile, "DELETE FROM CutoffEquation; DELETE FROM AllowedReaction");
    // This clip needs its row in the table as soon as the run begins; clip 105 goes by the
    // equation, which is missed only when it is placed.
    EXPECT_THROW(chooseClip(101), platform::Error);
    chooseClip(105);
    try {
        place();
        // Without this the test would pass if nothing were thrown.
        ADD_FAILURE();
    } catch (const platform::Error& error) {
        EXPECT_EQ(error.number, errEngine);
        EXPECT_STREQ(error.what(), "This bearing clip has no reaction equation.");
    }
}

TEST_F(BearingClips, SetTheStarterLimitsInTheFirstPassesThatFindAModel) {
    place();
    EXPECT_EQ(bearings.StarterWebAngleLimit, (ByWebSlot<double>{22, 22, 22, 22}));  // of the series

    model = modelOfTrussR();
    // The pass above left the count at 1, so these run at 2 to 6. The last sets no limits, and 34
    // stays instead of 35.
    for (double angle : {31, 32, 33, 34, 35}) {
        input.BearingClipRecords[End::left].StarterWebAngle = angle;
        place();
    }
    EXPECT_EQ(bearings.StarterWebAngleLimit, (ByWebSlot<double>{0, 34, 22, 0}));
}

}  // namespace
}  // namespace trelvapi
