/*
 * Checks the answers drawn from truss input against worked numbers, mostly with tables of cases.
 * Each test builds its own records and sets just the fields that its question reads, so the rest
 * keep their defaults. Where one record serves several checks in a row, values left from an
 * earlier step are part of the later check.
 */
#include "InputQuestions.h"

#include <gtest/gtest.h>

#include <cmath>

namespace trelvapi {
namespace {

// Both ends get the same support, so the clear span changes by twice the way from grid line to
// inside face, and the ridge distance by that way once.
TEST(InputQuestions, MeasureSpanAndRidgeFromTheInsideFaces) {
    struct Case {
        SupportFace face;
        double offset, skewDegrees, clearSpan, ridgeDistance;
    };
    // A width of 3.5 measured from the outside face takes 7 off 288 and leaves 281. In the last
    // row (2 - 3.5) / cos 30 = -1.732 at each end gives 284.536.
    const Case cases[] = {
        {SupportFace::outside, 0, 0, 281, 96.5},
        {SupportFace::centreLine, 0, 0, 284.5, 98.25},
        {SupportFace::inside, -1, 0, 286, 99},
        {SupportFace::outside, 2, 30, 284.5359, 98.2679},
    };
    TrussInput input;
    input.ReferenceSpan = 288;
    input.RidgeLocation = 100;
    // The ridge location is already set here, but counts only once the profile has a ridge.
    EXPECT_EQ(RidgeDistance(input), 0);

    input.Profile = TrussProfile::pitched;
    for (const Case& c : cases) {
        for (End end : bothEnds) {
            input[end].SupportWidth = 3.5;
            input[end].OffsetLocationIndex = c.face;
            input[end].OffsetDistance = c.offset;
            input[end].SkewAngle = c.skewDegrees * radiansPerDegree;
        }
        EXPECT_NEAR(ClearSpan(input), c.clearSpan, 0.0001);
        EXPECT_NEAR(RidgeDistance(input), c.ridgeDistance, 0.0001);
    }
}

TEST(InputQuestions, ASkewLengthensACantilever) {
    TrussInput input;
    // The negative angle shows that the direction of the skew does not matter.
    input.RightEnd.SkewAngle = -30 * radiansPerDegree;
    EXPECT_NEAR(BearingEndDistance(input, End::right, 51.5, 2), 60.457, 0.0005);
    // This series has the wide chord: the cut grows from 1.75 * tan 30 = 1.010 to 2.375 * tan 30 =
    // 1.371, and the distance shrinks by the difference.
    input.Series = 7;
    EXPECT_NEAR(BearingEndDistance(input, End::right, 51.5, 2), 60.096, 0.0005);
}

TEST(InputQuestions, PutThePinOfAFlushClipWhereTheSeriesHasIt) {
    const BearingClipRecord rotated{.ClipID = 101, .Style = ClipStyle::rotated};
    const BearingClipRecord flush{.ClipID = 113, .Style = ClipStyle::flush};
    // The style alone does not make a flush clip; without an ID the series 2 case below falls back
    // to 0.
    const BearingClipRecord toBeChosenAnew{.ClipID = 0, .Style = ClipStyle::flush};
    struct Case {
        int series;
        BearingClipRecord clip;
        double pinOffset;
    };
    const Case cases[] = {
        // clang-format off
        {1, rotated,        0.25},
        {1, flush,          0.25},
        {2, rotated,        0   },
        {2, flush,          0.5 },
        {2, toBeChosenAnew, 0   },
        {6, rotated,        0.5 },
        {5, flush,          0   },
        // clang-format on
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(&c - cases);
        TrussInput input;
        input.Series = c.series;
        // The clip stands at the right end only, which must be enough to change the offset.
        input.BearingClipRecords[End::right] = c.clip;
        EXPECT_EQ(PinOffsetBySeries(input), c.pinOffset);
    }
}

TEST(InputQuestions, FollowTheChordsToADepth) {
    TrussInput input;
    input.LeftEnd.TrussDepth = 16;
    input.RightEnd.TrussDepth = 20;
    ChordGeometry chords;
    // In the order of the segments: top left, bottom left, top right, bottom right.
    chords.TrussChordSlope = {std::atan(0.25), std::atan(0.05), std::atan(-0.1), 0};
    EXPECT_NEAR(DepthAtDistanceFromEnd(input, chords, End::left, 49, 1), 16 + 50 * 0.2, 1e-9);
    // The way from the right end is -50 and the top slope there -0.1, so the depth grows by 5 to
    // 25.
    EXPECT_NEAR(DepthAtDistanceFromEnd(input, chords, End::right, -49, 1), 20 + 50 * 0.1, 1e-9);
}

TEST(InputQuestions, TreatFloorsAndRoofsApart) {
    TrussInput input;
    // Stays true through the floor cases, where codes 0 and 3 must still give false.
    input.DirectCeiling = true;
    DesignParameterInput parameters;
    for (const auto& [ceiling, direct] : {std::pair{0, false}, {1, true}, {2, true}, {3, false}}) {
        parameters.CeilingMaterialIndex = ceiling;
        EXPECT_EQ(IsDirectCeiling(input, parameters), direct);
    }
    for (const auto& [psf, applies] : {std::pair{125.0, true}, {124.9, false}}) {
        parameters.BaseLoads.TCLiveLoad = psf / 144;
        EXPECT_EQ(bExtraLoadCheckApplies(parameters), applies);
    }

    // The ceiling code is still 3 and the load still 124.9 psf, so both answers can come only from
    // the roof.
    parameters.MemberApplication = Application::snowRoof;
    EXPECT_TRUE(IsDirectCeiling(input, parameters));
    EXPECT_TRUE(bExtraLoadCheckApplies(parameters));
}

TEST(InputQuestions, MatchACamberByItsRadius) {
    EXPECT_NEAR(MatchedCamber(288, 240, 0.5).value(), 0.72, 1e-12);
    // A negative camber to match gives a camber of zero, not a missing one.
    EXPECT_EQ(MatchedCamber(288, 240, -0.5), 0);
    EXPECT_EQ(MatchedCamber(1, 240, 0.5), std::nullopt);
    EXPECT_EQ(MatchedCamber(288, 0, 0.5), std::nullopt);
}

TEST(InputQuestions, PutBridgingWhereTheSeriesTakesIt) {
    struct Case {
        int series;
        bool storedOnPins;
        int storedOption;
        bool onPins;
        int option;
    };
    // A pin option stored for double chords turns into 2, while a chord option such as 4 is kept.
    // Series 6 needs both stored values to point to the chord.
    const Case cases[] = {
        // clang-format off
        {1, false, 3, true,  1},
        {2, true,  1, false, 2},
        {3, true,  4, false, 4},
        {6, true,  3, true,  1},
        {6, false, 3, false, 3},
        {6, false, 0, true,  1},
        // clang-format on
    };
    for (const Case& c : cases) {
        // Names the row of the table when a check fails.
        SCOPED_TRACE(&c - cases);
        BridgingState bridging;
        SetBridgingOption(bridging, c.series, c.storedOnPins, c.storedOption);
        EXPECT_EQ(bridging.PinBearing, c.onPins);
        EXPECT_EQ(bridging.BridgingOptions, c.option);
    }
}

}  // namespace
}  // namespace trelvapi
