// The grid line and the dimensions of a support detail. The numbers here are inches of the drawing.
#include <algorithm>
#include <cmath>

#include "Marks.h"
#include "SupportSteps.h"
#include "platform/Texts.h"
#include "truss/units/Units.h"

namespace trelvapi {
namespace {

constexpr TextId textMinimumCutoff{1128};

constexpr float smallText = 6;  // points
constexpr float dotRadius = 1.0f / 48;

// Below the top of the drawing
constexpr float leaderLevel = 0.125f, gridDimensionLevel = 0.325f, topDimensionLevel = 0.475f;

// Of the grid line's label
constexpr int longestInCircle = 3;  // characters
constexpr float bubbleRadius = 0.11f, halfBox = 0.17f, boxHeight = 0.2f;

// The letter C beside a line through the centre of the support, so many of its heights above a place.
void drawCentreMark(DetailPen& pen, const SupportLayout& layout, WorldPoint place, float heights) {
    if (!layout.settings.centreMark) return;
    CTextWin letter = pen.text("C", smallText);
    letter.DrawAt(pen.worldX(place.x) - 1.3f * pen.graphic.TextWidth(),
                  place.y + heights * pen.graphic.TextHeight());
}

// Draws the label of the grid line, and answers half the width of its bubble.
float drawGridLabel(DetailPen& pen, const std::string& label, WorldPoint foot) {
    if (label.empty()) return 0;
    const bool inCircle = platform::cut(label, longestInCircle) == label;
    if (inCircle) {
        DrawCircleMark(pen.graphic, pen.worldX(foot.x), foot.y + 0.09f, bubbleRadius, MarkFill::hollow,
                       black);
    } else {
        const float left = foot.x - halfBox, right = foot.x + halfBox, top = foot.y + boxHeight;
        pen.fill({{left, foot.y}, {left, top}, {right, top}, {right, foot.y}}, platform::paperWhite);
    }
    CTextWin text = pen.text(label, smallText);
    text.DrawAt(pen.worldX(foot.x) - text.X2() / 2, foot.y);
    return inCircle ? bubbleRadius : halfBox;
}

void drawLeader(DetailPen& pen, WorldPoint tip, float farEnd) {
    constexpr float headLength = 0.2f, halfHead = 0.03f;
    pen.line({tip, {farEnd, tip.y}});
    pen.fill({tip, {tip.x + headLength, tip.y + halfHead}, {tip.x + headLength, tip.y - halfHead}}, black);
}

// Draws the line with a dot at each end.
void DrawDimensionLine(DetailPen& pen, float from, float to, float y, bool broken = false) {
    const auto [outer, inner] = std::minmax(from, to);
    if (broken) {
        const float middle = (outer + inner) / 2;
        // clang-format off
        pen.line({{outer, y}, {middle - 0.05f, y}, {middle, y + 0.03f}, {middle, y - 0.03f}, {middle + 0.05f, y},
                  {inner, y}});
        // clang-format on
    } else {
        pen.line({{outer, y}, {inner, y}});
    }
    for (const float x : {outer, inner})
        DrawCircleMark(pen.graphic, pen.worldX(x), y, dotRadius, MarkFill::filled, black);
}

// Writes a dimension inward of a place, and centred on its height.
void DrawDimensionText(DetailPen& pen, const std::string& value, WorldPoint place) {
    CTextWin text = pen.text(value);
    text.DrawAt(pen.isLeft() ? place.x + 0.05f : pen.worldX(place.x) - text.X2(), place.y - text.Y2() / 2);
}

struct Box {
    float outer, inner, bottom, top;
};

// The box of the text that was made last, when the middle of its window's lower edge is at that place.
Box boxOfLetters(const DetailPen& pen, const CTextWin& text, WorldPoint foot) {
    const float halfWidth = pen.graphic.TextWidth() / 2, middle = foot.y + text.Y2() / 2;
    const float halfHeight = pen.graphic.TextHeight() / 2;
    return {foot.x - halfWidth, foot.x + halfWidth, middle - halfHeight, middle + halfHeight};
}

bool touches(const DrawnChord& chord, const Box& box) {
    return box.inner > chord.upper.x && box.bottom < chord.upperAt(box.inner).y &&
           box.top > chord.lowerAt(box.inner).y;
}

// Writes over the drawing: walls and webs give way to the text.
void writeOver(DetailPen& pen, CTextWin& text, WorldPoint foot) {
    const Box box = boxOfLetters(pen, text, foot);
    pen.WhiteOutBox(box.outer, box.inner, box.bottom, box.top);
    text.DrawAt(pen.worldX(foot.x) - text.X2() / 2, foot.y);
}

std::string lengthText(const Units& units, float inches) {
    return units.FormatLength(inches, false, 2);
}

void DrawGridDimension(DetailPen& pen, const SupportLayout& layout, const Units& units) {
    const float offset = std::abs(layout.settings.GridOffset);
    if (offset == 0) return;
    const float y = layout.settings.DrawingHeight - gridDimensionLevel;
    const WorldPoint foot{layout.referenceX, layout.top.upper.y + 0.35f};
    pen.upright(foot.x, foot.y, y + 0.06f);
    drawCentreMark(pen, layout, foot, 0.75f);
    DrawDimensionLine(pen, layout.GridLineX, foot.x, y, offset > longestRun);
    DrawDimensionText(pen, lengthText(units, offset), {std::max(layout.GridLineX, foot.x), y});
}

void DrawTopChordDimension(DetailPen& pen, const SupportLayout& layout, const Units& units) {
    const float cutoff = std::abs(layout.settings.TopChordAdjustments);
    if (cutoff == 0 || layout.settings.isFlush()) return;
    const float y = layout.settings.DrawingHeight - topDimensionLevel, foot = y - 0.175f;
    const float end = layout.top.upper.x, face = layout.SupportFaceX;
    pen.upright(end, foot, y + 0.01f);
    pen.upright(face, foot, y + 0.07f);
    DrawDimensionLine(pen, end, face, y, layout.top.broken);
    const float gridLine =
        layout.settings.GridOffset == 0 ? layout.GridLineX : 0;  // then it comes down this far
    DrawDimensionText(pen, lengthText(units, cutoff), {std::max({end, face, gridLine}), y});
}

// The lowest level lies ten inches of the truss below the bottom chord, which clears the deepest support.
float bottomLevel(const SupportLayout& layout) {
    return layout.bottom.lower.y - layout.drawn(10) + (layout.SupportFaceX - viewMargin) * layout.bottom.tan;
}

void drawBottomDimensionLines(DetailPen& pen, float from, float to, float y, bool broken = false) {
    for (const float x : {from, to}) pen.upright(x, y - 0.05f, y + 0.175f);
    DrawDimensionLine(pen, from, to, y, broken);
}

void DrawBottomChordDimension(DetailPen& pen, const SupportLayout& layout, const Units& units) {
    const SupportSettings& settings = layout.settings;
    const float cutoff = settings.BottomChordAdjustments;
    if (cutoff == 0 || (cutoff < 0 && !settings.bearsOnTop())) return;
    const float y = bottomLevel(layout);
    const float end = layout.bottom.upper.x,
                face = settings.hangs() ? layout.SupportInnerX : layout.SupportFaceX;
    drawBottomDimensionLines(pen, end, face, y, layout.bottom.broken);

    std::string value = lengthText(units, std::abs(cutoff));
    if (layout.OnPaper && settings.MinimumChordCutoff)
        value += " " + units.services.texts.caption(textMinimumCutoff);
    if (settings.bearsOnTop()) return DrawDimensionText(pen, value, {std::max(end, face), y});
    DrawDimensionText(pen, value, {pen.isLeft() ? 0.1f : 0.15f, y - 0.125f});
}

}  // namespace

void DrawGridLine(DetailPen& pen, const SupportLayout& layout) {
    const SupportSettings& settings = layout.settings;
    const float height = settings.DrawingHeight;
    const WorldPoint top{layout.GridLineX, height - (settings.GridLabel.empty() ? 0.075f : 0.225f)};
    pen.upright(top.x, height - (settings.GridOffset == 0 ? 0.625f : 0.4f), top.y);
    if (settings.GridOffset == 0) drawCentreMark(pen, layout, top, -2);
    const float halfBubble = drawGridLabel(pen, settings.GridLabel, top);
    drawLeader(pen, {top.x + halfBubble, height - leaderLevel}, layout.innerEdge);
}

void DrawDimensions(DetailPen& pen, const SupportLayout& layout, const Units& units) {
    DrawGridDimension(pen, layout, units);
    DrawTopChordDimension(pen, layout, units);
    DrawBottomChordDimension(pen, layout, units);
}

void DrawSupportWidthDimension(DetailPen& pen, const SupportLayout& layout, const Units& units,
                               const DrawnSupport& support) {
    const float outer = layout.SupportFaceX, inner = layout.SupportInnerX;
    CTextWin text = pen.text(lengthText(units, layout.settings.SupportWidth));

    if (!layout.settings.bearsOnTop()) {
        const float y = bottomLevel(layout);
        const float pastSupport = std::max((inner - outer) / 2 + 0.15f, text.X2() / 2);
        writeOver(pen, text, {inner + pastSupport, y - 0.1f});
        return drawBottomDimensionLines(pen, outer, inner, y);
    }
    const bool insideBeam = support.height >= layout.drawn(8);
    const float underside = support.top - support.height, y = underside + (insideBeam ? 0.07f : -0.125f);
    WorldPoint foot{(outer + inner) / 2, y - text.Y2() - (insideBeam ? 0.055f : 0.015f)};
    if (const Box box = boxOfLetters(pen, text, foot); touches(layout.bottom, box)) {
        // The text moves outward past the end of the chord where that is near, else beside the line.
        const float shift = box.inner - layout.bottom.upper.x + dotRadius;
        foot = shift < text.X2() / 2 ? WorldPoint{foot.x - shift, foot.y}
                                     : WorldPoint{inner + text.X2() / 2, y - text.Y2() / 2};
    }
    writeOver(pen, text, foot);

    if (!insideBeam)
        for (const float x : {outer, inner}) pen.upright(x, underside - 0.01f, underside - 0.18f);
    DrawDimensionLine(pen, outer, inner, y);
}

}  // namespace trelvapi
