/*
 * Checks the results of layOutSupport: one plain end in detail, then scale, text size and view
 * width for several picture sizes, then how the outermost part decides where the others stand. Two
 * helpers supply the common settings and the call, and the last test alters those settings case by
 * case.
 */
#include "SupportLayout.h"

#include <gtest/gtest.h>

namespace trelvapi {
namespace {

// The height of 2.25 leads to scale 32. As a power of two it keeps whole inches exact in float,
// which the exact comparisons below rely on.
SupportSettings plainEnd() {
    return {.DrawingWidth = 8.25f,
            .DrawingHeight = 2.25f,
            .TopChordAdjustments = -0.25f,
            .BottomChordAdjustments = -0.75f,
            .SupportWidth = 3.5f};
}

SupportLayout onPaper(const SupportSettings& settings) {
    return layOutSupport(settings, *drawnSeries(1), {}, true);
}

TEST(SupportLayout, OfAPlainEndOnThePreview) {
    const SupportLayout layout = onPaper(plainEnd());
    EXPECT_EQ(layout.DrawScale, 32);
    EXPECT_EQ(layout.SupportFaceX, 0.25);
    EXPECT_EQ(layout.GridLineX, 0.25);
    EXPECT_EQ(layout.innerEdge, 2.25);
    EXPECT_NEAR(layout.top.endX, 0.2578, 0.00005);
    // The truss hangs by its top chord, so the bottom one ends 0.75 + 3.5 = 4.25 inside the outer
    // face: 0.25 + 4.25 / 32 = 0.3828.
    EXPECT_NEAR(layout.bottom.endX, 0.3828, 0.00005);
    EXPECT_EQ(layout.top.upper.y, 1.5);
    EXPECT_NEAR(layout.top.lower.y, 1.4531, 0.00005);
    // A depth of 18 less the chord's 1.5 leaves 16.5, or 0.5156 at scale 32, and 1.5 - 0.5156 =
    // 0.9844.
    EXPECT_NEAR(layout.bottom.upper.y, 0.9844, 0.00005);
    EXPECT_EQ(layout.bottom.lower.y, 0.9375);
}

TEST(SupportLayout, ThePictureSizeGivesScaleAndView) {
    struct Case {
        float height, width, scale, textSize, innerEdge;
    };
    // The first four heights lie exactly on the limits of the scale table. The last two cases
    // share one view, as its width stops at 4.25. A margin comes off each inner edge because the
    // layout is not on paper: 2.75 - 0.25 = 2.5.
    const Case cases[] = {
        // clang-format off
        {2,    2,    40, 6,   1.75},
        {2.5,  3,    32, 6,   2.75},
        {2.75, 5,    28, 6,   2.5 },
        {3.5,  8,    24, 7.5, 3.25},
        {4.25, 8.25, 16, 7.5, 4   },
        {6,    12,   16, 7.5, 4   },
        // clang-format on
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.height);
        const SupportLayout layout =
            layOutSupport({.DrawingWidth = c.width, .DrawingHeight = c.height}, {}, {}, false);
        EXPECT_EQ(layout.DrawScale, c.scale);
        EXPECT_EQ(layout.TextSizeBase, c.textSize);
        EXPECT_EQ(layout.innerEdge, c.innerEdge);
    }
}

TEST(SupportLayout, TheOutermostPartStandsAtTheMargin) {
    struct Case {
        const char* name;
        float topCutoff, bottomCutoff, gridOffset;
        bool cantilevered;
        std::array<float, 4> places;  // face, top chord, bottom chord, grid line: inches from the margin
        bool topBroken, bottomBroken;
    };
    // With the far grid line, -40 is held at -15, so the face stands 15 from the margin, and the
    // chords that reach 2 and 4 past it stand at 13 and 11.
    const Case cases[] = {
        // clang-format off
        {"all at the face",                     0,   0,   0,   false, {0, 0, 0, 0},    false, false},
        {"far short of it",                     -20, -30, 40,  false, {0, 12, 20, 15}, false, false},
        {"a far grid line",                     2,   4,   -40, false, {15, 13, 11, 0}, false, false},
        {"a long top chord",                    30,  0,   0,   false, {15, 0, 15, 15}, true,  false},
        {"two long chords keep their distance", 30,  25,  0,   false, {15, 0, 5, 15},  true,  true },
        {"unless it is too large",              12,  60,  0,   false, {15, 10, 0, 15}, true,  true },
        {"a cantilever shows more",             20,  18,  0,   true,  {20, 0, 2, 20},  false, false},
        // clang-format on
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        SupportSettings settings = plainEnd();
        // With the truss bearing on its bottom chord, that cutoff counts from the outer face too,
        // so the support width does not enter the expected places.
        settings.SupportChord = Chord::bottom;
        settings.TopChordAdjustments = c.topCutoff;
        settings.BottomChordAdjustments = c.bottomCutoff;
        settings.GridOffset = c.gridOffset;
        settings.Cantilevered = c.cantilevered;
        const SupportLayout layout = onPaper(settings);
        std::array places{layout.SupportFaceX, layout.top.endX, layout.bottom.endX, layout.GridLineX};
        // Takes off the margin and undoes the scale of 32.
        for (float& x : places) x = (x - 0.25f) * 32;
        EXPECT_EQ(places, c.places);
        EXPECT_EQ(layout.top.broken, c.topBroken);
        EXPECT_EQ(layout.bottom.broken, c.bottomBroken);
    }
}

}  // namespace
}  // namespace trelvapi
