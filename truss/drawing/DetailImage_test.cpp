/*
 * Draws the detail of a truss end on a recording canvas and reads the words, lines and fills back
 * from its steps. The fixture gives both ends the same input, so a test sets just the stored
 * fields or given values that it is about. Places are turned from twips into inches of the truss
 * past the support's outer face, which lets the expected numbers follow from the input. Messages
 * are gathered from the test host, and reading them empties its list.
 */
#include "DetailImage.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>

#include "Marks.h"
#include "clsQWSupport.h"
#include "platform/testing/RecordingCanvas.h"
#include "truss/testing/EnteredTruss.h"

namespace trelvapi {
namespace {

using platform::Point;
using platform::RecordingCanvas;
using platform::Surface;
using Step = RecordingCanvas::Step;
using Steps = std::vector<Step>;

// Both ends hang on a 3.5 in plate, with cutoffs of -0.25 and -0.75.
struct SupportDetail : testing::Test {
    SupportDetail() {
        input.Series = 1;
        input.LeftEnd.IsTopChordBearing = true;
        input.LeftEnd.SupportMaterialIndex = 1;
        input.LeftEnd.SupportWidth = 3.5;
        input.LeftEnd.TopChordAdjustment = -0.25;
        input.LeftEnd.BtmChordAdjustment = -0.75;
        // A copy, made after the left end is complete. What a test changes at one end later does
        // not reach the other.
        input.RightEnd = input.LeftEnd;
    }

    // On a preview a drawing inch is 1440 twips, and an inch of the truss 45.
    RecordingCanvas drawn(const DetailValues& given = {}, End end = End::left,
                          Surface kind = Surface::preview, Point size = {12240, 15840}) {
        // The default size is 8.5 by 11 inches in twips, but a preview is drawn 8.25 inches wide
        // whatever its area.
        RecordingCanvas canvas(size, kind);
        DrawSupportDetailImage(canvas, truss.units, input, chords, end, given);
        return canvas;
    }

    static Steps stepsThat(const RecordingCanvas& canvas, bool (*fits)(const Step&)) {
        Steps steps;
        std::ranges::copy_if(canvas.steps, std::back_inserter(steps), fits);
        return steps;
    }
    // The webs are recognised by their dotted pen alone.
    static Steps websOf(const RecordingCanvas& canvas) {
        return stepsThat(canvas,
                         [](const Step& step) { return step.pen.style == platform::PenStyle::dotted; });
    }
    // The outer face stands 0.35 drawing inches, or 504 twips, from the left unless an adjustment
    // moves it. A point at 661.5 twips is thus (661.5 - 504) / 45 = 3.5 inches past it.
    static double pastFace(Point twips) { return (twips.x - 0.35 * 1440) / 45; }

    // Takes the messages out of the host, so a second call gives only what was said since the
    // first.
    std::string said() {
        std::string texts;
        for (const auto& box : std::exchange(truss.host.asked, {})) texts += box.text;
        return texts;
    }

    EnteredTruss truss;
    MessageRoutine::Shown shown{truss.services.messages, truss.host};
    TrussInput input;
    ChordGeometry chords;
};

// The texts are compared in the order in which they are drawn. Lengths are written without their
// sign: the stored -0.25 reads 0.25 and the given offset of -20 reads 20.00.
TEST_F(SupportDetail, WritesTheTrueLengths) {
    struct Case {
        const char* name;
        DetailValues given;
        const char* words;
    };
    // clang-format off
    const Case cases[] = {
        {"as stored", {}, "0.25\"\n0.75\"\n3.50\"\n"},
        {"broken lines", {.topChordAdjustment = "100", .gridOffset = "-20", .gridLabel = " A "},
         "A\n20.00\"\n100.00\"\n0.75\"\n3.50\"\n"},
        {"a flush clip has no top cutoff", {.clipStyle = "4"}, "0.75\"\n3.50\"\n"},
        {"a bearing chord that stops short has none", {.supportChord = "2"}, "0.25\"\n3.50\"\n"},
    };
    // clang-format on
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        EXPECT_EQ(drawn(c.given).words(), c.words + std::string("All dimensions are horizontal.\n"));
    }
    // The right end adds the mark of the centre line, and its closing note differs from that of
    // the left end.
    input.RightEnd.OffsetLocationIndex = SupportFace::centreLine;
    EXPECT_EQ(drawn({}, End::right).words(), "C\n0.25\"\n0.75\"\n3.50\"\nProduct diagram is conceptual.\n");

    // The same 0.25, 0.75 and 3.5 inches times 25.4, with one decimal.
    truss.units.ActiveUOM.Length.Index = 3;    // millimetres
    truss.units.ActiveUOM.AreaLoad.Index = 4;  // of a metric device
    EXPECT_TRUE(drawn().words().starts_with("6.4mm\n19.1mm\n88.9mm\n"));
}

// Without a cantilever the cutoff of -0.75 starts at the inner face and ends at 3.5 + 0.75 = 4.25.
// With one it counts back from the outer face, so 12 - 5 = 7.
TEST_F(SupportDetail, TheBottomCutoffIsMeasuredFromTheFaceThatItCountsFrom) {
    const auto expectLowestLine = [&](const DetailValues& given, double from, double to) {
        const Steps level = stepsThat(drawn(given), [](const Step& step) {
            return step.kind == Step::line && step.from.y == step.to.y;
        });
        // The device's y grows downward, so the lowest line has the greatest y.
        const Step lowest = std::ranges::max(level, {}, [](const Step& step) { return step.to.y; });
        EXPECT_NEAR(pastFace(lowest.from), from, 0.03);
        EXPECT_NEAR(pastFace(lowest.to), to, 0.03);
    };
    expectLowestLine({}, 3.5, 4.25);
    // The top chord's end now stands at the margin, and the outer face 12 in from it.
    expectLowestLine({.topChordAdjustment = "12", .bottomChordAdjustment = "5", .cantilevered = "1"}, 7, 12);
}

TEST_F(SupportDetail, EachChordHasItsOwnSlope) {
    chords.TrussChordSlope = {std::atan(0.1), std::atan(-0.05), 0, 0};
    const Steps lines = stepsThat(drawn(), [](const Step& step) { return step.kind == Step::line; });
    // The difference in y is turned round because y grows downward on the device. A chord that
    // climbs to the right gets a positive rise.
    const auto rise = [](const Step& edge) { return (edge.from.y - edge.to.y) / (edge.to.x - edge.from.x); };
    EXPECT_NEAR(rise(lines.at(0)), 0.1, 0.001);  // a chord is drawn as three lines
    EXPECT_NEAR(rise(lines.at(3)), -0.05, 0.001);
}

TEST_F(SupportDetail, OnlyPaperShowsThePaintAndTheMinimum) {
    input.PaintedTrussEnd = 1;
    input.LeftEnd.IsBtmChordMinimum = true;
    for (const Surface kind : {Surface::picture, Surface::printer, Surface::preview}) {
        const RecordingCanvas canvas = drawn({}, End::left, kind);
        const auto paint = stepsThat(canvas, [](const Step& step) { return step.brush.colour == red; });
        // The comparison counts as a number: one red fill on a printer or a preview, none on a
        // picture.
        EXPECT_EQ(paint.size(), kind != Surface::picture);
        EXPECT_EQ(canvas.words().find("0.75\" MIN.") != std::string::npos, kind != Surface::picture);
    }
}

TEST_F(SupportDetail, TheRightEndMirrorsTheLeftOne) {
    input.Series = 2;
    // The slopes of the right end have the opposite sign, since its chords must climb toward the
    // middle just as the left ones do.
    chords.TrussChordSlope = {0.1, 0.05, -0.1, -0.05};
    const DetailValues given{
        .topChordAdjustment = "30", .gridOffset = "4", .reinforcementStyle = "23", .clipStyle = "3"};
    const auto isLine = [](const Step& step) { return step.kind == Step::line; };
    const Steps left = stepsThat(drawn(given), isLine), right = stepsThat(drawn(given, End::right), isLine);
    ASSERT_EQ(left.size(), right.size());
    for (std::size_t i = 0; i < left.size(); ++i) {
        // A place and its mirror image add up to the same sum, here 8.45 inches or 12168 twips.
        // Pairing them by index also demands that both ends draw their lines in the same order.
        EXPECT_NEAR(left[i].to.x + right[i].to.x, (8.25 + 2 * 0.1) * 1440, 1.5);
        EXPECT_EQ(left[i].to.y, right[i].to.y);
    }
}

TEST_F(SupportDetail, TheFirstWebGoesByTheBearing) {
    struct Case {
        const char* name;
        DetailValues given;
        bool verticalWeb;
        double foot, top;  // inches past the outer face
    };
    // The foot on a support 5 wide is at 5 / 2 = 2.5, on one 2 wide at 2 - 1.5 = 0.5, and with the
    // rotated clip at 3.5 + 0.75 = 4.25. Foot and top of a slanting web are 13 inches apart in
    // each case.
    const Case cases[] = {
        {"hanging", {}, false, 16.5, 3.5},
        {"on the middle of a wide support", {.supportWidth = "5", .supportChord = "2"}, false, 2.5, 15.5},
        {"1.5 in on a narrow one", {.supportWidth = "2", .supportChord = "2"}, false, 0.5, 13.5},
        {"a rotated clip", {.supportChord = "2", .clipStyle = "1"}, false, 4.25, 17.25},
        {"vertical", {.supportWidth = "5", .supportChord = "2"}, true, 2.5, 2.5},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        input.LeftEnd.VerticalWeb = c.verticalWeb;
        const Step web = websOf(drawn(c.given)).at(0);
        // The smaller y is the upper point, whichever way the web was drawn.
        const auto [top, foot] = std::ranges::minmax({web.from, web.to}, {}, &Point::y);
        EXPECT_NEAR(pastFace(foot), c.foot, 0.03);
        EXPECT_NEAR(pastFace(top), c.top, 0.03);
    }
}

TEST_F(SupportDetail, AClipBlockNeedsItsSeriesAndStyle) {
    struct Case {
        int series;
        const char* style;
        double depth;
    };
    // A depth of 0 stands for no block. Style 3 gives one in series 3 but not in series 1, and
    // style 1 gives one in series 6 but not in series 2.
    for (const Case& c : {Case{3, "3", 1.75}, {6, "1", 1.2}, {2, "1", 0}, {1, "3", 0}}) {
        input.Series = c.series;
        const Steps grey = stepsThat(drawn({.clipStyle = c.style}),
                                     [](const Step& step) { return step.brush.colour == 0xCBCBCB; });
        ASSERT_EQ(grey.size(), c.depth > 0);
        if (grey.empty()) continue;
        EXPECT_NEAR(pastFace(grey[0].corners[0]), 3.5, 0.03);
        EXPECT_NEAR(pastFace(grey[0].corners[2]), 1, 0.03);
        EXPECT_NEAR((grey[0].corners[0].y - grey[0].corners[2].y) / 45, c.depth, 0.03);
    }
}

TEST_F(SupportDetail, TheWidthIsNotWrittenAcrossTheBottomChord) {
    const RecordingCanvas canvas = drawn({.supportType = "3", .reinforcementStyle = "22"});
    const Step width = *std::ranges::find(canvas.steps, "3.50\"", &Step::words);
    // The bottom chord begins at 3.5 + 0.75 = 4.25, so the text has to be placed before that.
    EXPECT_LT(pastFace(width.to), 4.25);
}

// There the other end stands right beside it.
TEST_F(SupportDetail, OnALargePictureAnEndKeepsToItsView) {
    // The picture is 8.5 inches wide, which leaves 4.25 for each end.
    const RecordingCanvas canvas = drawn({}, End::left, Surface::picture, {12240, 8640});
    // Makes sure that something was drawn, as the loop below would also pass on an empty canvas.
    ASSERT_EQ(websOf(canvas).size(), 5u);
    for (const Step& step : canvas.steps) {
        EXPECT_LE(step.to.x, 4.25 * 1440);
        for (const Point corner : step.corners) EXPECT_LE(corner.x, 4.25 * 1440);
    }
}

TEST_F(SupportDetail, WhatHasNoPictureIsNamedAndNothingIsDrawn) {
    const auto refusal = [&](int text, const std::string& value) {
        return truss.services.texts.caption(TextId(text)) + value + "\r\nThe support detail is not drawn.";
    };
    const std::pair<DetailValues, std::string> cases[] = {
        {{.referenceLocation = "4"}, refusal(29502, " 4")},
        {{.supportType = "6"}, refusal(29504, " 6")},
        {{.supportChord = "3", .clipStyle = "5"}, refusal(29505, " 3")},
        {{.reinforcementStyle = "14"}, refusal(29506, " 14")},
        {{.clipStyle = "5"}, refusal(29507, " 5")},
        {{.gridLabel = "ABCDEF"}, refusal(29508, "")},
        {{.supportType = "abc"}, ""},
    };
    for (const auto& [given, message] : cases) {
        EXPECT_TRUE(drawn(given).steps.empty());
        EXPECT_EQ(said(), message);
    }
    // An end can only be wrong through the argument, as the given values have no field for it.
    EXPECT_TRUE(drawn({}, End{3}).steps.empty());
    EXPECT_EQ(said(), refusal(29503, " 3"));

    input.Series = 8;
    // 2570 twips are about 1.78 inches, just under the least width of 1.8. The size is checked
    // before the series, so the unknown series 8 is not mentioned until the next drawing, which is
    // large enough.
    EXPECT_TRUE(drawn({}, End::left, Surface::picture, {2570, 8640}).steps.empty());
    EXPECT_EQ(said(), "");
    EXPECT_TRUE(drawn().steps.empty());
    EXPECT_EQ(said(), refusal(29504, " 8"));
}

// Calls Draw directly and so goes round the checks of DrawSupportDetailImage. The unknown
// reinforcement and the support type that was not set each give a message, and the webs are drawn
// all the same.
TEST_F(SupportDetail, DrawnUncheckedItLeavesOutWhatItDoesNotKnow) {
    RecordingCanvas canvas;
    CGraphic graphic(canvas);
    clsQWSupport detail(truss.units);
    detail.settings = {.DrawingWidth = 4, .DrawingHeight = 3, .SeriesNumber = 1, .ReinforcementStyle = 14};
    detail.Draw(graphic);
    EXPECT_EQ(said(), "Reinforcement type not foundNot able to identify support type.");
    EXPECT_FALSE(websOf(canvas).empty());
}

}  // namespace
}  // namespace trelvapi
