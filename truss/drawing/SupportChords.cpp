// The chords of a support detail, and their breaks.
#include <algorithm>

#include "Marks.h"
#include "SupportSteps.h"

namespace trelvapi {
namespace {

// Inches of the drawing
constexpr float halfBreak = 0.05f, breakOvershoot = 0.05f, bandOvershoot = 0.08f;
constexpr float paintWidth = 0.02f;

constexpr float blockPastSupport = 24;  // inches of the truss

// The outline stays open at the edge, where the chord runs on.
void DrawChordOutline(DetailPen& pen, const DrawnChord& chord, float edge) {
    pen.line({chord.upperAt(edge), chord.upper, chord.lower, chord.lowerAt(edge)});
}

void DrawReinforcement(DetailPen& pen, const SupportLayout& layout) {
    const DrawnReinforcement& wood = layout.reinforcement;
    if (wood.height == 0) return;
    const DrawnChord& chord = layout.top;
    const float room = layout.innerEdge - chord.endX;
    // A longer cutoff counts only up to the longest run. A cutoff of 6 within that limit gives a
    // block of 6 + 24 = 30 inches.
    const float block = std::min(layout.settings.TopChordAdjustments, longestRun) + blockPastSupport;
    // A block stops at the edge of the view if it would reach past it. Wood that runs on takes the
    // whole room from the chord's lower corner, which on a slope can end slightly beyond the edge.
    const float farEnd = chord.lower.x + (wood.runsOn ? room : std::min(layout.drawn(block), room));

    // Goes down square to the chord, in line with its end cut. At a sine of 0.6 and a cosine of
    // 0.8, a depth of 2.5 moves 1.5 inward and 2 down. The far end measures its depth straight
    // down instead.
    const auto atEndCut = [&](float depth) {
        return WorldPoint{chord.lower.x + chord.sin * depth, chord.lower.y - chord.cos * depth};
    };
    const auto atFarEnd = [&](float depth) { return WorldPoint{farEnd, chord.lowerAt(farEnd).y - depth}; };

    const float height = layout.drawn(wood.height);
    pen.line({chord.lower, atEndCut(height), atFarEnd(height)});
    // Closes a block that ends within the chord; the shift by the sine leans the end to the slope.
    // Wood that runs on stays open.
    if (!wood.runsOn) pen.line({atFarEnd(height), chord.lowerAt(farEnd - height * chord.sin)});
    // A ply line of 0 means none.
    for (const float ply : wood.plyLines)
        if (ply != 0) pen.line({atEndCut(layout.drawn(ply)), atFarEnd(layout.drawn(ply))});
}

void DrawPaintedEndMark(DetailPen& pen, const DrawnChord& chord) {
    // The width is measured along the chord, so a cosine of 0.8 makes the run 0.016. Without a pen
    // line the band stays that narrow.
    const float run = paintWidth * chord.cos;
    pen.fill(
        {chord.upper, chord.upperAt(chord.upper.x + run), chord.lowerAt(chord.lower.x + run), chord.lower},
        red, platform::PenStyle::none);
}

// A line with a zigzag of this size in its middle.
void drawBreakLine(DetailPen& pen, float x, float top, float bottom, WorldPoint zigzag) {
    // At x = 2 between 3 and 1, with a zigzag of 0.01 by 0.04, the line leaves x at 2.04, crosses
    // from 1.99 to 2.01 at height 2, and is back on x at 1.96.
    const float middle = (top + bottom) / 2;
    // clang-format off
    pen.line({{x, top}, {x, middle + zigzag.y}, {x - zigzag.x, middle}, {x + zigzag.x, middle},
              {x, middle - zigzag.y}, {x, bottom}});
    // clang-format on
}

void DrawBreakLines(DetailPen& pen, float x, float top, float bottom) {
    // Clears a gap 0.1 wide before its two edges are drawn, as the box would otherwise cover half
    // of each zigzag.
    pen.WhiteOutBox(x - halfBreak, x + halfBreak, top, bottom);
    for (const float side : {x - halfBreak, x + halfBreak})
        drawBreakLine(pen, side, top, bottom, {0.01f, 0.04f});
}

void breakChord(DetailPen& pen, const SupportLayout& layout, const DrawnChord& chord) {
    // A cantilever gets its break from BreakCantilever, through both chords at once.
    if (!chord.broken || layout.settings.Cantilevered) return;
    // The corners give the heights at the chord's end, so the slope up to the break is added. The
    // lower end goes past the reinforcement too, which would otherwise show in the gap.
    const float x = layout.breakX(chord), rise = (x - chord.endX) * chord.tan;
    DrawBreakLines(pen, x, chord.upper.y + rise + breakOvershoot,
                   chord.lower.y + rise - breakOvershoot - layout.drawn(layout.reinforcement.height));
}

}  // namespace

// The order matters: a break wipes what lies under it, so it follows the outline and the
// reinforcement of its chord. The paint goes before the bottom outline, which then stays visible
// on top of it.
void DrawChords(DetailPen& pen, const SupportLayout& layout) {
    DrawChordOutline(pen, layout.top, layout.innerEdge);
    DrawReinforcement(pen, layout);
    breakChord(pen, layout, layout.top);

    if (layout.OnPaper && layout.settings.paintedEnd) DrawPaintedEndMark(pen, layout.bottom);
    DrawChordOutline(pen, layout.bottom, layout.innerEdge);
    breakChord(pen, layout, layout.bottom);
}

void DrawFarEndBreak(DetailPen& pen, const SupportLayout& layout, float x) {
    const float inch = layout.drawn(1);
    // The line reaches two inches of the truss past each chord, and its zigzag grows with the
    // scale, unlike that of the other breaks.
    drawBreakLine(pen, x, layout.top.upperAt(x).y + 2 * inch, layout.bottom.lowerAt(x).y - 2 * inch,
                  {inch, inch});
}

void BreakCantilever(DetailPen& pen, const SupportLayout& layout) {
    if (!layout.settings.Cantilevered || !layout.top.broken || !layout.bottom.broken) return;
    // Of the two places the one farther inward is used, so a single gap serves both chords. It
    // wipes everything between them, so webs must already be drawn if they are to be broken as
    // well.
    const float x = std::max(layout.breakX(layout.top), layout.breakX(layout.bottom));
    DrawBreakLines(pen, x, layout.top.upperAt(x + halfBreak).y + bandOvershoot,
                   layout.bottom.lowerAt(x + halfBreak).y - bandOvershoot);
}

}  // namespace trelvapi
