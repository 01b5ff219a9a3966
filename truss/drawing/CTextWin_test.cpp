/*
 * Checks the layout of CTextWin by the places at which its texts and rules reach a recording
 * canvas. The canvas has letters of a fixed size, chosen so that a line and a character each
 * measure one world unit and the margin is half a unit; expected places can then be worked out by
 * hand. Places come back in twips, and expectAt turns them into world units.
 */
#include "CTextWin.h"

#include <gtest/gtest.h>

#include "platform/testing/ErrorOf.h"
#include "platform/testing/RecordingCanvas.h"

namespace trelvapi {
namespace {

using platform::RecordingCanvas;
using Step = RecordingCanvas::Step;

// A world unit is 1095 twips: a line is 1 high, and a character 1 wide.
class UnitLetters : public RecordingCanvas {
public:
    // The text height of 1000 twips times the line spacing of 1.095 gives this unit.
    static constexpr double unit = 1095;
    UnitLetters() : RecordingCanvas({20 * unit, 20 * unit}) {}
    // Pixels of one twip keep the rounding of places below the tolerance of expectAt.
    platform::Point pixel() const override { return {1, 1}; }

protected:
    platform::Point lineExtent(platform::Text line) const override { return {line.size() * unit, 1000}; }
};

struct TextWindow : testing::Test {
    TextWindow() {
        // The 20 by 20 units match the canvas, so one unit is 1095 twips both ways. The negative
        // origin shows that places follow the window, and expectAt must use the same edges, -5 and
        // 15.
        graphic.ScaleUser(-5, -5, 15, 15);
        window.Border(false);
    }

    void expectAt(platform::Point twips, WorldPoint place) {
        EXPECT_NEAR(twips.x / canvas.unit - 5, place.x, 0.001);
        EXPECT_NEAR(15 - twips.y / canvas.unit, place.y, 0.001);
    }

    UnitLetters canvas;
    CGraphic graphic{canvas};
    CTextWin window{graphic};
};

TEST_F(TextWindow, PlacesTextsByTheirColumns) {
    struct Case {
        const char* name;
        std::vector<std::pair<std::string, std::vector<std::string>>> groups;
        WorldPoint size;
        std::vector<WorldPoint> places;
    };
    // clang-format off
    const Case cases[] = {
        {"left and right", {{" lr ", {"aa", "bbb", "cccc", "d"}}},
         {9, 2.5}, {{0.5, 2.2}, {5.5, 2.2}, {0.5, 1.2}, {7.5, 1.2}}},
        {"narrow groups go by their first letter", {{"L", {"aaaaaa"}}, {"C", {"bb", "cccc"}}, {"R", {"d"}}},
         {7, 4.5}, {{0.5, 4.2}, {2.5, 3.2}, {1.5, 2.2}, {5.5, 1.2}}},
        {"a line that is not full hangs out", {{"LLL", {"a", "b", "c", "d"}}},
         {6, 1.8333}, {{0.5, 1.5333}, {2.5, 1.5333}, {4.5, 1.5333}, {0.5, 0.5333}}},
        {"an unknown letter", {{"X", {"a"}}}, {2, 1.5}, {{0, 1.2}}},
    };
    // clang-format on
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        canvas.steps.clear();
        window.Reset();
        window.Border(false);
        for (const auto& [letters, texts] : c.groups) {
            window.Columns(letters);
            window.AddLine(texts);
        }
        window.DrawAt(0, 0);
        EXPECT_NEAR(window.X2(), c.size.x, 0.001);
        EXPECT_NEAR(window.Y2(), c.size.y, 0.001);
        ASSERT_EQ(canvas.steps.size(), c.places.size());
        for (std::size_t i = 0; i < c.places.size(); ++i) expectAt(canvas.steps[i].from, c.places[i]);
    }
}

TEST_F(TextWindow, BarsRunAcrossOrUnderEachColumn) {
    window.Columns("C");
    window.Bar();
    window.Columns("LL");
    window.AddLine({"a", "bb"});
    window.Bar();
    window.DrawAt(1, 2);
    // The bar alone takes 1, the two texts 1, the bar under the columns 0.5 and the margin 0.5.
    EXPECT_NEAR(window.Y2(), 3, 0.001);
    ASSERT_EQ(canvas.steps.size(), 2u + 3);
    // DrawAt draws texts before rules, so the rules start at index 2. This one lies at 2 + 3 -
    // 0.75.
    expectAt(canvas.steps[2].from, {1, 4.25});
    expectAt(canvas.steps[2].to, {6, 4.25});
    expectAt(canvas.steps[4].from, {3.5, 2.7});
    expectAt(canvas.steps[4].to, {5.5, 2.7});
}

TEST_F(TextWindow, FrameErasingAndHighlightFollowLaterTexts) {
    window.Border(true);
    window.Columns("L");
    window.DrawAt(0, 0);
    EXPECT_EQ(canvas.steps.size(), 4u);

    window.AddLine({"aa"});
    window.EraseAt(0, 0);
    // The text makes the window 2 + 1 wide and 1 + 0.5 high, which shows that EraseAt lays out
    // anew.
    expectAt(canvas.steps.back().to, {3, 1.5});
    EXPECT_EQ(canvas.steps.back().brush, (platform::Brush{0xFFFFFF, true}));
    window.BorderAt(0, 0);
    EXPECT_EQ(canvas.steps.back().pen, (platform::Pen{.colour = 0xFFFF00, .width = 3, .inverts = true}));
    EXPECT_EQ(canvas.pen, platform::Pen{});
}

TEST_F(TextWindow, RefusesATextWithoutColumn) {
    // No call of Columns came before, so the text goes to the first group, which has no letters.
    window.AddLine({"a"});
    EXPECT_EQ(platform::errorOf([&] { window.Refresh(); }), platform::errDivisionByZero);
}

}  // namespace
}  // namespace trelvapi
