/*
 * Checks where centred and rotated clips put their pins and when they report a fault. Two tables
 * take a centred clip, with one pin and then with two, from the place tried first to the bearings
 * it falls back on; the last test turns a rotated clip on a sloping chord. The tests share one
 * clip record, so a changed limit there can shift expected values in each of them.
 */
#include "ClipPins.h"

#include <gtest/gtest.h>

#include "Angles.h"

namespace trelvapi {
namespace {

// No rotation is set, and the expected offsets count on it adding nothing to the bearings.
constexpr BearingClipRecord plainClip{
    .PTEFIX = 2, .PreferredPinBearing = 1.75, .MinimumPinBearing = 1, .MinDistanceBetweenDblPins = 3};

TEST(ClipPins, ACentredPinGivesWayTowardTheInsideFace) {
    using enum FirstPlace;
    struct Case {
        const char* name;
        FirstPlace first;
        double width, chordLength, skewDegrees, offset;
    };
    const Case cases[] = {
        // clang-format off
        {"over the middle",                                skewedCentre,     5.5, 5.25, 0,  -2.75  },
        {"the middle leaves less than a quarter to spare", skewedCentre,     5.5, 4.9,  0,  -1.75  },
        {"the middle of the skewed width",                 skewedCentre,     5.5, 8,    30, -3.1754},
        {"a short skewed end: of the square width",        skewedCentre,     5.5, 5.7,  30, -2.75  },
        {"the preferred bearing",                          preferredBearing, 5.5, 5.25, 0,  -1.75  },
        {"that leaves 1.5: the least",                     preferredBearing, 3.5, 3.25, 0,  -1     },
        {"0.01 short there",                               preferredBearing, 3.5, 2.99, 0,  -1     },
        // clang-format on
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        const ClipSeat seat{.width = c.width,
                            .skew = radiansOf(c.skewDegrees),
                            .halfChordWidth = 1.75,
                            .chordLength = c.chordLength};
        const ClipPins pins = PlaceCentredClip(plainClip, seat, c.first);
        EXPECT_FALSE(pins.fault);
        EXPECT_DOUBLE_EQ(pins.offset, c.offset);
        EXPECT_EQ(pins.spacing, 0);
    }
    // A chord length of 2.97 leaves 1.97 beyond a pin at 1, just under the 1.98 that PTEFIX less
    // its allowance demands. The 2.99 in the table leaves 1.99 and passes.
    EXPECT_EQ(PlaceCentredClip(plainClip, {.width = 3.5, .chordLength = 2.97}, preferredBearing).fault,
              ClipFault::tooNearChordEnd);
}

TEST(ClipPins, TwoCentredPinsShareTheSupport) {
    using enum FirstPlace;
    struct Case {
        const char* name;
        FirstPlace first;
        double width, offset, spacing;
    };
    // With the inner pin at 1.75, a width of 5.5 leaves the outer one 0.75, its least bearing less
    // the quarter allowed. A width of 5 leaves only 0.25, so the inner pin moves to 1.
    const Case cases[] = {
        {"about the middle, spread by a sixteenth", centre, 7.25, -2.0625, 3.125},
        {"no room to spread", centre, 5, -1, 3},
        {"both at the preferred bearing", preferredBearing, 7.25, -1.75, 3.75},
        {"only the inner one", preferredBearing, 5.5, -1.75, 3},
        {"the inner one gives way", preferredBearing, 5, -1, 3},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        // The long chord keeps its end from deciding any case, so that only the support's width
        // counts.
        const ClipPins pins =
            PlaceCentredClip(plainClip, {.width = c.width, .chordLength = 40, .doublePin = true}, c.first);
        EXPECT_FALSE(pins.fault);
        EXPECT_DOUBLE_EQ(pins.offset, c.offset);
        EXPECT_DOUBLE_EQ(pins.spacing, c.spacing);
    }
    // Even with the inner pin at 1 the outer one has 0.5 left, short of the 0.73 that the
    // allowances still demand.
    EXPECT_EQ(
        PlaceCentredClip(plainClip, {.width = 4.5, .chordLength = 40, .doublePin = true}, preferredBearing)
            .fault,
        ClipFault::supportTooNarrow);
}

TEST(ClipPins, ARotatedClipTurnsWithTheChord) {
    BearingClipRecord clip = plainClip;
    clip.RotationDistance = 1.25;
    clip.RotationAngle = 30;

    // The inner pin 1.25 cos(30 degrees + 0.1) inside, the outer one 1.25 cos(30 degrees - 0.1) outside.
    const ClipPins pins = PlaceRotatedClip(clip, {.width = 3.5, .slope = 0.1, .doublePin = true});
    EXPECT_DOUBLE_EQ(pins.offset, 1.0147);
    EXPECT_NEAR(pins.spacing, (3.5 + 1.0147 + 1.1395) / 0.995004, 0.0001);
    EXPECT_FALSE(pins.fault);
    // On a level chord each pin stands 1.0825 clear of its face, so the spacing comes to 2.965,
    // under the least of 3.
    EXPECT_EQ(PlaceRotatedClip(clip, {.width = 0.8, .doublePin = true}).fault, ClipFault::pinsTooClose);
}

}  // namespace
}  // namespace trelvapi
