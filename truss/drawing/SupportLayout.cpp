/*
 * Turns the settings of one truss end into the coordinates of its support detail. layOutSupport
 * fixes the scale first, then places the support, the grid line and the chord ends along x, then
 * sets the slopes, and last finds the corners of the chord ends. Each step reads what earlier ones
 * wrote into the shared SupportLayout, so their order has to stay. Runs count outward from the
 * support's outer face in inches of the truss, until drawn() divides them by the scale.
 */
#include "SupportLayout.h"

#include <algorithm>
#include <cmath>

#include "truss/units/UOMSettings.h"

namespace trelvapi {
namespace {

// Inches of the drawing
constexpr float widestView = 4.25f;
constexpr float aboveTopChord = 0.75f;  // room for the grid line and the dimensions

// Inches of the truss
constexpr float longestCantileverRun = 22;
constexpr float shortestTopRun = -12, shortestBottomRun = -20;
constexpr float shortestBrokenRun = 5;
constexpr double steepestSlope = 1.5;  // in 12

// A limit belongs to its own row: a shorter side of 2.5 gives 32, while 2.6 gives 28. The result
// is never 0, so drawn() can divide by it.
float scaleFor(float shorterSide) {
    constexpr struct { float upTo, scale; } scales[] = {{2, 40}, {2.5f, 32}, {2.75f, 28}, {3.5f, 24}};
    for (const auto [upTo, scale] : scales)
        if (shorterSide <= upTo) return scale;
    return 16;
}

// A wide picture gets a view no wider than it is high: 8.25 by 2.25 gives 2.25, and 12 by 6 gives
// 4.25.
float viewWidth(const SupportSettings& settings) {
    return settings.DrawingWidth > widestView ? std::min(settings.DrawingHeight, widestView)
                                              : settings.DrawingWidth;
}

// How far a chord is shown outward of the support's outer face.
struct ShownRun {
    float length;
    bool broken;
};

// Beside a broken chord the other one keeps its true distance, if there is room for that.
void follow(ShownRun& shorter, const ShownRun& longer, float distance) {
    if (shorter.length <= shortestBrokenRun) return;
    constexpr float longestTrueDistance = longestRun - shortestBrokenRun;
    // With the longer chord cut to 15, one that is 5 shorter is shown at 10. One that is 48
    // shorter would land far inside the face, so it stops at 5. Either way it is marked as broken,
    // even if it was within the limit itself.
    shorter = {distance <= longestTrueDistance ? longer.length - distance : shortestBrokenRun, true};
}

void SetEndLocationsAtSupport(SupportLayout& layout) {
    const SupportSettings& settings = layout.settings;
    const float limit = settings.Cantilevered ? longestCantileverRun : longestRun;
    const float topRun = settings.TopChordAdjustments;
    // Converts the bottom run of a hanging truss from the inner face to the outer one: -0.75 on a
    // support 3.5 wide becomes -4.25.
    const float bottomRun = settings.BottomChordAdjustments - (settings.hangs() ? settings.SupportWidth : 0);

    ShownRun top{std::clamp(topRun, shortestTopRun, limit), topRun > limit};
    ShownRun bottom{std::clamp(bottomRun, shortestBottomRun, limit), bottomRun > limit};
    if (top.broken && topRun > bottomRun) follow(bottom, top, topRun - bottomRun);
    if (bottom.broken && bottomRun > topRun) follow(top, bottom, bottomRun - topRun);

    const float ReferenceOffset =
        settings.SupportWidth * static_cast<float>(1 - shareInward(settings.SupportReferenceLocation));
    const float gridLine = std::clamp(settings.GridOffset, -limit, limit) + ReferenceOffset;

    // Whatever lies outermost stands at the margin.
    const float face = viewMargin + layout.drawn(std::max({0.0f, top.length, bottom.length, -gridLine}));
    layout.SupportFaceX = face;
    layout.SupportInnerX = face + layout.drawn(settings.SupportWidth);
    layout.referenceX = face + layout.drawn(ReferenceOffset);
    layout.GridLineX = face + layout.drawn(gridLine);
    // These two assignments also reset the slope fields to level, so setSlope has to run
    // afterwards.
    layout.top = {.endX = face - layout.drawn(top.length), .broken = top.broken};
    layout.bottom = {.endX = face - layout.drawn(bottom.length), .broken = bottom.broken};
}

void setSlope(DrawnChord& chord, double slope, End end) {
    chord.tan = inward(end) * std::clamp(slope, -steepestSlope, steepestSlope) / inchesPerFoot;
    chord.cos = std::cos(std::atan(chord.tan));
    chord.sin = chord.tan * chord.cos;
}

// The end is cut square to the chord and endX lies at half the depth, so on a chord that rises
// inward the upper corner lies farther outward than endX.
float upperCornerX(const DrawnChord& chord, float depth) {
    return chord.endX - depth / 2 * chord.sin;
}

void cutEnd(DrawnChord& chord, float depth, float upperY) {
    chord.upper = {upperCornerX(chord, depth), upperY};
    chord.lower = {chord.upper.x + depth * chord.sin, upperY - depth * chord.cos};
}

void setChordPoints(SupportLayout& layout) {
    DrawnChord &top = layout.top, &bottom = layout.bottom;
    const float depth = layout.drawn(layout.series.chordDepth);
    // A chord that rises inward is lowered by its rise up to the inner face, to keep the room
    // above it. One that falls inward is highest at its end and is not lowered.
    const float riseOverSupport = (layout.SupportInnerX - top.endX) * top.tan;
    cutEnd(top, depth, layout.settings.DrawingHeight - aboveTopChord - std::max(riseOverSupport, 0.0f));

    // The truss depth includes both chords, so one chord depth comes off to get from upper edge to
    // upper edge. Dividing by the cosine turns a distance square to the chord into a vertical one.
    const float drop = (layout.drawn(layout.series.TrussDrawDepth) - depth) / bottom.cos;
    const float stagger = upperCornerX(bottom, depth) - top.upper.x;
    cutEnd(bottom, depth, top.upper.y - drop + stagger * (bottom.tan + top.tan));
}

}  // namespace

SupportLayout layOutSupport(const SupportSettings& settings, const DrawnSeries& series,
                            const DrawnReinforcement& reinforcement, bool onPaper) {
    SupportLayout layout{.settings = settings, .series = series, .reinforcement = reinforcement};
    // Only the layout's copy changes, and SetEndLocationsAtSupport reads that copy.
    if (settings.isFlush()) layout.settings.TopChordAdjustments = -settings.SupportWidth;

    layout.OnPaper = onPaper;
    layout.DrawScale = scaleFor(std::min(settings.DrawingWidth, settings.DrawingHeight));
    layout.TextSizeBase = layout.DrawScale > 24 ? 6 : 7.5f;
    layout.innerEdge = viewWidth(settings) - (onPaper ? 0 : viewMargin);

    SetEndLocationsAtSupport(layout);
    setSlope(layout.top, settings.TopChordSlope, settings.SupportEnd);
    setSlope(layout.bottom, settings.BtmChordSlope, settings.SupportEnd);
    setChordPoints(layout);
    return layout;
}

}  // namespace trelvapi
