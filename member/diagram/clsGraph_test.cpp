/*
 * Tests how clsGraph sums its loads, walks through them and draws them. The drawing tests fill a
 * graph through its Append calls, let ShowGraphs work on a RecordingCanvas, and read back the
 * recorded steps. Some compare places and sizes; others compare words(), which holds the texts in
 * the order they were drawn, one to a line. Two helpers judge a whole picture instead: one finds
 * lines that run through texts, the other finds texts that overlap and steps that leave the
 * canvas.
 */
#include "clsGraph.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>

#include "platform/testing/ErrorOf.h"
#include "platform/testing/RecordingCanvas.h"

namespace selvara {
namespace {

using platform::Point;
using platform::RecordingCanvas;
using platform::Surface;
using Step = RecordingCanvas::Step;

// Fills StartLL and EndLL only. A test that needs another part of the load, such as StartDL, sets
// it afterwards.
DiagramLoad distributed(float start, float end, float from, float to) {
    DiagramLoad load;
    load.StartLL = start;
    load.EndLL = end;
    load.StartLocation = from;
    load.EndLocation = to;
    return load;
}

// The whole force stands in StartLL, and both locations are the same. The flag is still needed,
// because a distributed load may be without length too.
DiagramLoad point(float force, float location) {
    DiagramLoad load = distributed(force, 0, location, location);
    load.PointLoad = true;
    return load;
}

// GoogleTest makes a new fixture for each test, so the graph starts empty and its walk stands at
// position 0.
class Graph : public testing::Test {
protected:
    clsGraph graph;

    // An overhang and two spans. The forces are those of a beam with 250 lb at its tip, 600 lb at 10 ft and
    // three distributed loads.
    void fillBusyMember() {
        // The members end at 3, 17 and 27 ft. Three of the stations below lie at these places, and
        // 27 is also the length given to OverallVMLength, so members and forces share one scale.
        graph.AppendMember(3, leftOverhang);
        graph.AppendMember(14, spanMember);
        graph.AppendMember(10, spanMember);
        graph.AppendHole(4, 4, 4, 6);
        graph.AppendHole(0, 4, 8, 20);
        for (const DiagramLoad& load :
             {distributed(73.3f, 73.3f, 0, 27), distributed(100, 100, 5, 9), distributed(0, 120, 17, 27),
              distributed(3, 3, 0, 27), distributed(-160, -160, 11, 15), point(250, 0), point(600, 10),
              point(-300, 13)})
            graph.AppendLoad(load);
        // Has to follow the last AppendLoad, since the walk ends at the loads that are there by
        // then. It leaves the position behind the last load, so a test that reads the current load
        // afterwards needs MoveFirst.
        for (; !graph.IndexEOF(); graph.MoveNext())
            if (!graph.PointLoad()) graph.AppendLabels();
        graph.OverallVMLength(27);
        // The columns are the shear just right of the place, the shear just left of it, the moment
        // and the place in feet. At 10 ft the shear falls from 67 to -533, which is the point load
        // of 600 lb.
        const VMStation stations[] = {
            // clang-format off
            {-250, 0,     0,     0   },
            {980,  -470,  -1080, 3   },
            {833,  833,   733,   5   },
            {140,  140,   2680,  9   },
            {-533, 67,    2784,  10  },
            {841,  -1046, -2744, 17  },
            {0,    0,     666,   24.2},
            {0,    -492,  0,     27  },
            // clang-format on
        };
        for (const VMStation& at : stations)
            graph.AppendVM(at.ShearRight, at.ShearLeft, at.Moment, at.Location);
    }
};

// A new piece begins wherever a load begins or ends, and within a piece the loads are added at
// both of its ends.
TEST_F(Graph, SumsDistributedLoadsPieceByPiece) {
    const auto load = [](float start, float end, float from, float to, bool application = false) {
        GraphLoad made;
        made.StartLoad = start;
        made.EndLoad = end;
        made.StartLocation = from;
        made.EndLocation = to;
        made.ApplicationLoad = application;
        return made;
    };
    GraphLoad replacing = load(100, 100, 5, 10), concentrated = load(500, 0, 3, 3);
    replacing.Replace = true;
    concentrated.PointLoad = true;
    using Piece = std::array<float, 4>;  // from, to, load at both ends
    struct Case {
        const char* name;
        std::vector<GraphLoad> loads;
        std::vector<Piece> pieces;
    };
    // In the first case 100 takes the place of the 55 from 5 to 10 ft, and the 30 is added to
    // whichever of them counts: 100 + 30 = 130 up to 10 ft, then 55 + 30 = 85. In the second the
    // taper gains 5 per foot, so it has reached 20 at 4 ft. The next piece starts there with 20 +
    // 10 = 30 and ends with 60 + 10 = 70. Neither load of the third case makes a piece.
    const Case cases[] = {
        {"a load that replaces the application load",
         {load(55, 55, 0, 20, true), replacing, load(30, 30, 8, 20)},
         {{0, 5, 55, 55}, {5, 8, 100, 100}, {8, 10, 130, 130}, {10, 20, 85, 85}}},
        {"a tapered load", {load(0, 60, 0, 12), load(10, 10, 4, 12)}, {{0, 4, 0, 20}, {4, 12, 30, 70}}},
        {"a load without length", {load(10, 10, 4, 4), concentrated}, {}},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        std::vector<Piece> pieces;
        for (const GraphLoad& made : LoadSegments(c.loads))
            pieces.push_back({made.StartLocation, made.EndLocation, made.StartLoad, made.EndLoad});
        EXPECT_EQ(pieces, c.pieces);
    }
}

TEST_F(Graph, WalksThroughItsLoads) {
    // The starting load is the sum of both parts, 40.04 + 10.06 = 50.1, and 12.34567 ft comes back
    // rounded to four decimals.
    DiagramLoad first = distributed(40.04f, 40.04f, 0, 12.34567f);
    first.Index = 7;
    first.StartDL = 10.06f;
    graph.AppendLoad(first);
    graph.AppendLoad(point(500, 3));
    EXPECT_EQ(graph.Label(), "W1");
    EXPECT_EQ(graph.LoadID(), 7);
    EXPECT_FLOAT_EQ(graph.StartingLoad(), 50.1f);
    EXPECT_FLOAT_EQ(graph.EndLocation(), 12.3457f);
    graph.MoveNext();
    // The number counts loads of both kinds together, so the first point load is P2 here and not
    // P1.
    EXPECT_EQ(graph.Label(), "P2");
    graph.MoveNext();
    EXPECT_TRUE(graph.IndexEOF());
    EXPECT_EQ(platform::errorOf([&] { graph.LoadID(); }), platform::errIndex);
}

TEST_F(Graph, DrawsToScale) {
    graph.AppendMember(24, spanMember);
    graph.AppendLoad(distributed(100, 100, 0, 24));
    RecordingCanvas canvas({10000, 6000});
    // A margin of 10 leaves 10000 / 10 = 1000 free on each side, so the 24 ft fill the 8000
    // between x = 1000 and x = 9000.
    graph.ShowGraphs(canvas, {0, 1, loadPictureMargin});
    const auto bar = std::ranges::find(canvas.steps, Step::box, &Step::kind);
    // The bar is 1200 high, a fifth of the 6000 of the surface.
    EXPECT_EQ(bar->from, (Point{1000, 4000}));
    EXPECT_EQ(bar->to, (Point{9000, 5200}));
    // The load covers the whole span, so its upper edge is a level line from margin to margin. The
    // first such line that was drawn is taken for it.
    const auto outline = std::ranges::find_if(canvas.steps, [](const Step& step) {
        return step.kind == Step::line && step.from.x == 1000 && step.to == Point{9000, step.from.y};
    });
    // ASSERT ends the test here when there is no such line, since the next check reads through the
    // iterator.
    ASSERT_NE(outline, canvas.steps.end());
    EXPECT_LT(outline->from.y, 300);  // only the room for its value is above it
}

TEST_F(Graph, ThePictureOfTheLoadsTellsTheirSums) {
    graph.AppendMember(20, spanMember);
    for (const DiagramLoad& load : {distributed(55, 55, 0, 20), distributed(150, 150, 3, 9),
                                    distributed(0, 100, 12, 20), distributed(-80, -80, 0, 3), point(750, 8)})
        graph.AppendLoad(load);
    RecordingCanvas canvas({16000, 4000});
    graph.ShowGraphs(canvas, {0, 1, loadPictureMargin});
    // The distributed loads are told as sums, from left to right: 55 - 80 = -25 up to 3 ft, 55 +
    // 150 = 205 up to 9 ft, 55 alone up to 12 ft, then from 55 to 55 + 100 = 155. The point load
    // is not added to them.
    EXPECT_EQ(canvas.words(), "20'- 0.0\"\n750 lb\n-25 plf\n205 plf\n55 plf\n55 to 155 plf\n");
}

// No line runs through a text.
void expectClearTexts(const RecordingCanvas& canvas) {
    // Looks at 257 points of the line. 1 / 256 is exact in binary, so "part" reaches 1 and the far
    // end is tested too. A line along the border of a text, or within one unit of its top or
    // bottom, does not count.
    const auto crosses = [](const Step& line, const Step& text) {
        for (double part = 0; part <= 1; part += 1 / 256.0) {
            const double x = std::lerp(line.from.x, line.to.x, part);
            const double y = std::lerp(line.from.y, line.to.y, part);
            if (x > text.from.x && x < text.to.x && y > text.from.y + 1 && y < text.to.y - 1) return true;
        }
        return false;
    };
    for (const Step& text : canvas.steps)
        for (const Step& line : canvas.steps)
            EXPECT_FALSE(text.kind == Step::text && line.kind == Step::line && crosses(line, text))
                << text.words;
}

TEST_F(Graph, WritesTheValueOfAPostBesideAHigherLoad) {
    graph.AppendMember(20, spanMember);
    // The post at 8 ft stands just before the sum jumps from 100 to 300 at 8.2 ft. The one at 12.2
    // ft stands in a gap of 0.4 ft between sums of 400 on both sides. At 12800 / 20 = 640 units
    // per foot, the gap is only 256 wide.
    for (const DiagramLoad& load : {distributed(100, 100, 0, 20), distributed(200, 300, 8.2f, 12),
                                    point(750, 8), distributed(300, 300, 12.4f, 14), point(800, 12.2f)})
        graph.AppendLoad(load);
    RecordingCanvas canvas({16000, 4000});
    graph.ShowGraphs(canvas, {0, 1, loadPictureMargin});
    expectClearTexts(canvas);
}

TEST_F(Graph, TellsTheLengthsBetweenItsSupports) {
    graph.AppendMember(2, leftOverhang);
    graph.AppendMember(10, spanMember);
    graph.AppendMember(12.5f, spanMember);
    graph.AppendMember(3.25f, rightOverhang);
    RecordingCanvas canvas;
    graph.ShowGraphs(canvas, {0, 1, loadPictureMargin});
    // Overhangs are told like spans, each with its own length, and parts of a foot become inches:
    // 12.5 ft is 12'- 6.0".
    EXPECT_EQ(canvas.words(), "2'- 0.0\"\n10'- 0.0\"\n12'- 6.0\"\n3'- 3.0\"\n");
}

TEST_F(Graph, TellsEighthsOfAnInchAsTheyWereTyped) {
    // 9 ft 11.125 in is 119.125 / 12 = 9.92708... ft, which no float holds exactly. The inches in
    // the text have to be rounded back to 11.125, while even inches keep a single decimal.
    const auto feet = [](int feet, float inches) { return (feet * 12 + inches) / 12; };
    graph.AppendMember(feet(14, 0.375f), spanMember);
    graph.AppendMember(feet(9, 11.125f), spanMember);
    graph.AppendMember(feet(13, 7.625f), spanMember);
    RecordingCanvas canvas;
    graph.ShowGraphs(canvas, {0, 1, loadPictureMargin});
    EXPECT_EQ(canvas.words(), "14'- 0.375\"\n9'- 11.125\"\n13'- 7.625\"\n");
}

TEST_F(Graph, TellsTheForcesWhereTheyTurn) {
    fillBusyMember();
    RecordingCanvas canvas;
    graph.ShowGraphs(canvas, {0, 0.3f, graphViewMargin});
    // Only the end of the list is compared, as the texts of the loads come before it. The largest
    // and the smallest value are drawn first, then the others from left to right. The shears of
    // 833 and 140 and the moments of 733 and 2680 are left out, because the curve only passes
    // through them.
    EXPECT_TRUE(
        canvas.words().ends_with("980#\n-1046#\n-250#\n-470#\n67#\n-533#\n841#\n-492#\n"
                                 "2784'#\n-2744'#\n-1080'#\n666'#\n"))
        << canvas.words();
}

TEST_F(Graph, WritesForcesBesideTheLines) {
    // Two posts on a beam: between them the shear passes through zero.
    graph.AppendMember(14, spanMember);
    graph.OverallVMLength(14);
    // The posts show as drops of 1805 - 455 = 1350 and 2145 - 1245 = 900. In between the shear
    // loses 340 per foot, so it is zero 455 / 340 = 1.34 ft behind the first post. That is the
    // station at 6.337 ft with the largest moment, the only one that is written.
    for (const VMStation& at :
         {VMStation{3506, 0, 0, 0}, VMStation{455, 1805, 13278, 5}, VMStation{0, 0, 13582, 6.337},
          VMStation{-2145, -1245, 11303, 10}, VMStation{0, -3506, 0, 14}})
        graph.AppendVM(at.ShearRight, at.ShearLeft, at.Moment, at.Location);
    RecordingCanvas canvas({11520, 15120}, Surface::printer);
    graph.ShowGraphs(canvas, {0, 1 / 15.0f, 5});
    EXPECT_TRUE(canvas.words().ends_with("3506#\n-3506#\n1805#\n455#\n-1245#\n-2145#\nMOMENT\n13582'#\n"))
        << canvas.words();
    expectClearTexts(canvas);
}

// A post lifts a beam near one support. The widths of supports make the beam longer than its clear spans, so
// that the end of a load seems to be nearer to the other support than the support itself.
TEST_F(Graph, TellsTheLargestMomentBesideASupportAndNoneOfAPlaceNearIt) {
    // The spans add up to 20 ft and the stations to 20.6, so the inner supports seem to lie at 8 *
    // 1.03 = 8.24 and 14 * 1.03 = 14.42 ft. The stations at 8.25 and 14.4 are nearer to these
    // places than the true supports at 8.5 and 14.7, yet -4301 and -1200 must not be written.
    for (const float span : {8, 6, 6}) graph.AppendMember(span, spanMember);
    graph.OverallVMLength(20.6);
    for (const VMStation& at :
         {VMStation{400, 0, 0, 0}, VMStation{-380, -2076, -4301, 8.25}, VMStation{910, -402, -4408, 8.5},
          VMStation{0, 0, 900, 11}, VMStation{-900, -900, -1200, 14.4}, VMStation{800, -1000, -1500, 14.7},
          VMStation{0, -300, 0, 20.6}})
        graph.AppendVM(at.ShearRight, at.ShearLeft, at.Moment, at.Location);
    RecordingCanvas canvas({11520, 15120}, Surface::printer);
    graph.ShowGraphs(canvas, {0, 1 / 20.0f, 5});
    EXPECT_TRUE(canvas.words().ends_with("MOMENT\n-4408'#\n900'#\n-1500'#\n")) << canvas.words();
}

// The moment at the last support is hardly larger than the one that turns in the short span before it.
TEST_F(Graph, TellsTheMomentOfASupportBesideThatOfAShortSpan) {
    // The members add up to 23.3 ft against 25.5 of the stations. The moments of -2575 and -2830
    // lie 1.3 ft apart and differ by 255, little beside the largest of 6331, and still both have
    // to be written.
    for (const float span : {14.4f, 5.25f}) graph.AppendMember(span, spanMember);
    graph.AppendMember(3.65f, rightOverhang);
    graph.OverallVMLength(25.5f);
    for (const VMStation& at :
         {VMStation{2038, 0, 0, 0}, VMStation{0, 0, 6331, 6.2}, VMStation{1642, -2922, -4500, 15.1},
          VMStation{0, 0, -2575, 20.1}, VMStation{1362, -409, -2830, 21.4}, VMStation{0, 0, 0, 25.5}})
        graph.AppendVM(at.ShearRight, at.ShearLeft, at.Moment, at.Location);
    RecordingCanvas canvas({11520, 15120}, Surface::printer);
    graph.ShowGraphs(canvas, {0, 1 / 15.0f, 5});
    EXPECT_TRUE(canvas.words().ends_with("MOMENT\n6331'#\n-4500'#\n-2575'#\n-2830'#\n")) << canvas.words();
    expectClearTexts(canvas);
}

// All that was drawn lies on the canvas below its top, and no text covers another.
void expectOrder(const RecordingCanvas& canvas, double top) {
    const std::vector<Step>& steps = canvas.steps;
    for (std::size_t i = 0; i < steps.size(); ++i) {
        const Step& a = steps[i];
        // canvas.at is where ShowGraphs has left the current point, below all that it drew. It
        // must not be moved between the drawing and this check.
        for (const Point p : {a.from, a.to})
            EXPECT_TRUE(p.x >= 0 && p.x <= canvas.area().x && p.y >= top && p.y <= canvas.at.y)
                << i << a.words;
        for (std::size_t j = 0; j < i; ++j) {
            const Step& b = steps[j];
            if (a.kind != Step::text || b.kind != Step::text) continue;
            // The comparisons are strict, so texts may touch at their borders.
            EXPECT_FALSE(a.from.x < b.to.x && b.from.x < a.to.x && a.from.y < b.to.y && b.from.y < a.to.y)
                << a.words << " covers " << b.words;
        }
    }
    EXPECT_LE(canvas.at.y, canvas.area().y);
}

TEST_F(Graph, KeepsItsTextsApartAndOnTheSurface) {
    fillBusyMember();
    graph.caption("A line below all of it.");
    struct Case {
        const char* name;
        Surface surface;
        Point size;
        double top;  // below what is there already
        GraphPortion portion;
    };
    const Case cases[] = {
        // clang-format off
        {"a sheet on paper",         Surface::printer, {11520, 15120}, 3000, {0, 1 / 15.0f, 5}            },
        {"the preview of a sheet",   Surface::picture, {28500, 14250}, 4000, {0.4f, 0.1f, 5}              },
        {"a report page",            Surface::preview, {11520, 15120}, 3000, {0, 1 / 15.0f, 5}            },
        {"the graph view",           Surface::picture, {11000, 8000},  0,    {0.1f, 0.3f, graphViewMargin}},
        {"the picture of the loads", Surface::picture, {10000, 4000},  0,    {0, 1, loadPictureMargin}    },
        {"a trace window",           Surface::picture, {14400, 11000}, 0,    {0.5f, 1 / 6.0f, 8, true}    },
        // clang-format on
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        // The graph is shared by all cases, as ShowGraphs is const, but each has its own canvas.
        // The drawing starts at c.top, and a step above it would run into what stands there
        // already.
        RecordingCanvas canvas(c.size, c.surface);
        canvas.at = {0, c.top};
        graph.ShowGraphs(canvas, c.portion);
        expectOrder(canvas, c.top);
    }
}

TEST_F(Graph, FindsRoomForTheNamesOfManyLoads) {
    graph.AppendMember(20, spanMember);
    // All sixteen loads end at 20 ft and each begins a foot behind the one before, so many labels
    // compete for the same part of the drawing.
    for (int i = 0; i < 16; ++i) graph.AppendLoad(distributed(50, 50, i, 20));
    graph.AppendLoad(point(300, 18));
    for (; !graph.IndexEOF(); graph.MoveNext())
        if (!graph.PointLoad()) graph.AppendLabels();
    RecordingCanvas canvas({11520, 15120}, Surface::printer);
    canvas.at = {0, 3000};
    graph.ShowGraphs(canvas, {0, 1 / 15.0f, 5});
    for (int i = 1; i <= 16; ++i)
        EXPECT_NE(canvas.words().find("W" + std::to_string(i) + "("), std::string::npos) << i;
    expectOrder(canvas, 3000);
}

TEST_F(Graph, LeavesOutWhatCannotBeDrawn) {
    graph.AppendMember(12, spanMember);
    graph.AppendHole(0, 0, 4, 6);
    RecordingCanvas canvas({10000, 6000});
    graph.ShowGraphs(canvas, {0, 0.3f, graphViewMargin});  // nothing was analysed, and the hole has no height
    // The one box is the bar of the member, so none was drawn for the hole.
    EXPECT_EQ(std::ranges::count(canvas.steps, Step::box, &Step::kind), 1);
    EXPECT_EQ(canvas.words(), "12'- 0.0\"\n");
}

TEST_F(Graph, HasTitlesOnPaperAndInAGraphWindow) {
    fillBusyMember();
    struct Case {
        Surface surface;
        GraphPortion portion;
        double size;  // 0 without a title
        double width = 11520;
    };
    // The margin sets the size of a title: 23040 / 8 = 2880 has room for 18, while 11520 / 8 =
    // 1440 takes 12. A picture outside a graph window has no title, and neither has paper with the
    // margin of the graph view.
    const Case cases[] = {
        {Surface::printer, {0, 0.1f, 5}, 12},       {Surface::picture, {0, 0.1f, 8, true}, 18, 23040},
        {Surface::picture, {0, 0.1f, 8, true}, 12},  // "MOMENT" fits two thirds of the margin
        {Surface::picture, {0, 0.1f, 5}, 0},        {Surface::printer, {0, 0.1f, graphViewMargin}, 0},
    };
    for (const Case& c : cases) {
        RecordingCanvas canvas({c.width, 15120}, c.surface);
        graph.ShowGraphs(canvas, c.portion);
        const auto title = std::ranges::find(canvas.steps, "SHEAR", &Step::words);
        // A missing title counts as size 0, and a missing note below as ending at 0, which lies
        // within any margin.
        EXPECT_EQ(title == canvas.steps.end() ? 0 : title->font.size, c.size);
        const auto note = std::ranges::find(canvas.steps, "bar = member", &Step::words);
        EXPECT_LE(note == canvas.steps.end() ? 0 : note->to.x, c.width / c.portion.Margin);  // in the margin
    }
}

TEST_F(Graph, KeepsToItsPlaceWithMoreShearsThanThereIsRoomFor) {
    constexpr int loads = 200;
    graph.AppendMember(20, spanMember);
    graph.OverallVMLength(20);
    // The shear drops by 10 every 0.1 ft, from 1000 to -1000, and the moment is the sum of shear
    // times distance. At i = 3 that is (1000 + 990 + 980) * 0.1 = 297, as is 3 * 198 / 2.
    for (int i = 0; i <= loads; ++i)
        graph.AppendVM(1000 - 10 * i, i == 0 ? 0 : 1010 - 10 * i, i * (201 - i) / 2.0, i / 10.0);
    RecordingCanvas canvas({11520, 15120}, Surface::printer);
    graph.ShowGraphs(canvas, {0, 1 / 15.0f, 5});
    // The line break in front keeps "1000#" from being found within "-1000#".
    for (const char* largest : {"\n1000#", "\n-1000#"})
        EXPECT_NE(canvas.words().find(largest), std::string::npos);
    expectOrder(canvas, 0);

    // Every value stands to the right or to the left of its point, and no more than a line away.
    const double blank = 12 * 8, line = 24 * 8;
    for (const Step& text : canvas.steps) {
        // Picks out the shears: all of them are multiples of ten, and the moments end with '#
        // instead.
        if (text.kind != Step::text || !text.words.ends_with("0#")) continue;
        EXPECT_TRUE(std::ranges::any_of(canvas.steps, [&](const Step& curve) {
            const bool isBeside = std::abs(curve.to.x - (text.from.x - blank)) < 1 ||
                                  std::abs(curve.to.x - (text.to.x + blank)) < 1;
            return curve.kind == Step::line && isBeside && curve.to.y > text.from.y - line - 1 &&
                   curve.to.y < text.to.y + line + 1;
        })) << text.words;
    }
}

}  // namespace
}  // namespace selvara
