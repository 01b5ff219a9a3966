/*
 * Checks where texts and graphics land by drawing on a recording canvas and reading back its
 * steps, with their positions, colours and words. Most expectations are worked out from fixed
 * letter widths, so they depend on the font size that is set before the call. The tests go through
 * a table of cases, with a fresh canvas for each where the current point matters. Besides the
 * columns and ratios they cover wrapped text, the rating bar, the performance scale and the
 * cutting of long texts.
 */
#include "SheetText.h"

#include <gtest/gtest.h>

#include <algorithm>

#include "platform/testing/RecordingCanvas.h"

namespace selvara {
namespace {

using platform::Point;
using platform::RecordingCanvas;
using platform::Surface;
using Step = RecordingCanvas::Step;

// A column of this canvas is 120 twips wide, a bold letter 132.
RecordingCanvas tenPointCanvas() {
    RecordingCanvas canvas({11520, 15120}, Surface::printer);
    canvas.font.size = 10;
    return canvas;
}

TEST(SheetText, StandsInColumns) {
    struct Case {
        const char* name;
        bool bold;
        void (*print)(RecordingCanvas&);
        double x;  // of the first text
    };
    // The expected places follow from the letter widths. With " " as the mark, the four digits of
    // "1234 (115)" end at column 31, so the text starts at 31 * 120 - 4 * 120 = 3240. "EI = "
    // loses its last blank and is four bold letters long, which leaves 67 - 4 = 63 columns.
    const Case cases[] = {
        {"a bold label in plain columns", true, [](auto& c) { PrintRJustNew(c, "Span", 22); },
         2640 - 4 * 132},
        // clang-format off
        {"a number with its duration",    false, [](auto& c) { PrintRJustNew(c, "1234 (115)", 31, " "); }, 3240          },
        {"too wide for its column",       false, [](auto& c) { PrintRJustNew(c, "1234567", 3); },          0             },
        {"centred",                       false, [](auto& c) { PrintCJustNew(c, "Down", 27); },            27 * 120 - 240},
        {"to the right of a place",       true,  [](auto& c) { PrintLJustNew(c, " Ratio", 31); },          31 * 120      },
        {"bold columns",                  true,  [](auto& c) { PrintRJust(c, "EI = ", 67); },              63 * 132      },
        {"to the right in bold columns",  true,  [](auto& c) { PrintLJust(c, " K", 80); },                 80 * 132      },
        {"the ratio of a span",           false, [](auto& c) { PrintRatio(c, 480, 31, spanMark); },        3600          },
        {"the ratio of an overhang",      false, [](auto& c) { PrintRatio(c, 480, 31, overhangMark); },    3480          },
        // clang-format on
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        RecordingCanvas canvas = tenPointCanvas();
        canvas.font.bold = c.bold;
        c.print(canvas);
        ASSERT_FALSE(canvas.steps.empty());
        EXPECT_DOUBLE_EQ(canvas.steps.front().from.x, c.x);
        // Measuring in the plain font changes the font of the canvas for a moment, so the weight
        // must be the caller's again afterwards.
        EXPECT_EQ(canvas.font.bold, c.bold);
    }

    RecordingCanvas canvas = tenPointCanvas();
    canvas.at = {500, 0};
    PrintRJustNew(canvas, "  ", 10);
    // A text of blanks is empty once trimmed, and the function returns before it moves to the
    // column.
    EXPECT_EQ(canvas.at, (Point{500, 0})) << "nothing to print";
}

TEST(SheetText, WritesRatiosUpToTheLargest) {
    RecordingCanvas canvas = tenPointCanvas();
    // Both the 0 and the ratio above the limit come out as 99999. The mark and the number are
    // separate texts, which words() lists on lines of their own.
    for (const int ratio : {360, 0, 123456}) PrintRatio(canvas, ratio, 31, spanMark);
    EXPECT_EQ(canvas.words(), "L\n / 360\nL\n / 99999\nL\n / 99999\n");
}

TEST(SheetText, BreaksLinesBetweenWords) {
    struct Case {
        const char* text;
        double start, left, rightGap;
        const char* lines;
    };
    // Letters are 100 twips wide here, so a line of 2000 holds 20 of them. "the quick brown fox "
    // with its blank fills that exactly; a gap of 100 on the right leaves 19, and "fox" moves
    // down. The long word that starts at 1800 goes whole to the next line at 300, while the
    // alphabet, too long for a line of its own, is split after 20 letters. The trademark signs
    // show that letters are counted and not their bytes.
    const Case cases[] = {
        // clang-format off
        {"the quick brown fox jumps over",                                        0,    0,   0,   "the quick brown fox \njumps over\n"                                       },
        {"the quick brown fox jumps over",                                        0,    0,   100, "the quick brown \nfox jumps over\n"                                       },
        {"international rules",                                                   1800, 300, 0,   "international \nrules\n"                                                  },
        {"abcdefghijklmnopqrstuvwxyz",                                            0,    0,   0,   "abcdefghijklmnopqrst\nuvwxyz\n"                                           },
        {"• one\r\n• two and a half thing",                                   0,    0,   0,   "• one\n• two and a half \nthing\n"                                    },
        {"™™™™™™™™™™™™™™™™™™™™™™™", 0,    0,   0,   "™™™™™™™™™™™™™™™™™™™™\n™™™\n"},
        {"",                                                                      0,    0,   0,   ""                                                                         },
        // clang-format on
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.text);
        RecordingCanvas canvas({2000, 15120});
        canvas.font.size = 100 / 12.0;
        canvas.at.x = c.start;
        PrintWrapped(canvas, c.text, c.left, c.rightGap);
        EXPECT_EQ(canvas.words(), c.lines);
        // Also holds for the text that was begun at 1800: nothing may be left standing at the
        // start position.
        for (const Step& step : canvas.steps) EXPECT_EQ(step.from.x, c.left);
    }
}

TEST(SheetText, DrawsShareOfWhatIsCarried) {
    struct Case {
        const char* name;
        float share;
        std::int32_t colour;
        double end;
    };
    // The ends grow by about 667 twips for a whole share, counted from 3165: 587 / 1420 is 0.413,
    // which gives 276 and the end 3441. The colour changes between 1.004 and 1.005, so a share
    // slightly above 1 is still green. A share of 12 stops at 1000 twips instead of running across
    // the sheet. Colours have red in the lowest byte.
    const Case cases[] = {
        {"587 of 1420 lb", 587 / 1420.0f, 0x00FF00, 3441},
        {"just passes", 1.004f, 0x00FF00, 3165 + 669},
        {"fails", 1.005f, 0x0000FF, 3165 + 670},
        {"fails by far", 12, 0x0000FF, 3165 + 1000},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        RecordingCanvas canvas;
        canvas.at = {3000, 1000};
        DrawRatingBar(canvas, c.share, canvas.at.x);
        const Step& bar = canvas.steps.front();
        EXPECT_EQ(bar.from, (Point{3180, 1030}));
        EXPECT_EQ(bar.to, (Point{c.end, 1150}));
        EXPECT_EQ(bar.brush.colour, c.colour);
        EXPECT_EQ(canvas.at, (Point{3833, 1000})) << "the line goes on behind the frame";
    }
}

// A tall picture places it further down than a 16-bit position reaches.
TEST(SheetText, MarksPerformanceRatingOnItsScale) {
    // The scale runs from 250 to 2750, 250 twips for each point: 7.3 gives 250 + 1825 = 2075. For
    // 8.25 the place would be 2312.5, and 2312 is expected.
    for (const auto& [rating, x] : {std::pair{7.3f, 2075}, {8.25f, 2312}, {0.0f, 250}, {10.0f, 2750}}) {
        RecordingCanvas canvas;
        canvas.at.y = 40000;
        PrintPerformanceRating(canvas, rating);
        const auto outline = std::ranges::find(canvas.steps, Step::line, &Step::kind);
        ASSERT_NE(outline, canvas.steps.end());
        // The mark is found as the step right after the first line drawn, so a change in the order
        // of drawing breaks this test even when the picture looks the same.
        EXPECT_EQ((outline + 1)->from.x, x) << rating;
    }
}

TEST(SheetText, ThatIsTooLongIsCutBetweenLettersAndAtOnce) {
    const RecordingCanvas canvas = tenPointCanvas();
    // A text exactly as wide as the space stays whole. "Müller" in three letters keeps two and the
    // ellipsis, with both bytes of the "ü". In half a letter not even the ellipsis fits, and
    // nothing is left.
    const struct {
        std::string text;
        double letters;
        std::string cut;
    } cases[] = {
        {"Hall", 4, "Hall"},
        {"Müller", 3, "Mü…"},
        {"Hall", 1, "…"},
        {"Hall", 0.5, ""},
        // When each letter less was measured anew, this took minutes.
        {std::string(400'000, 'x'), 12, std::string(11, 'x') + "…"},
    };
    for (const auto& c : cases) EXPECT_EQ(cutToFit(canvas, c.text, c.letters * 120), c.cut);
}

}  // namespace
}  // namespace selvara
