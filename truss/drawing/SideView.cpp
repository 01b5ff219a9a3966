/*
 * Draws a truss from the side with its supports, base loads and reference marks, and on top of it
 * the symbol of one load. The constructor fixes the scale, the depth and the heights of the base
 * load blocks, then fits the view, and the later drawings rely on these. The load functions work
 * out place and size first and hand the symbol to showLoad, which clears the picture, draws the
 * truss, adds the symbol and finishes the device. Lengths run along x, and y is 0 at mid-depth.
 */
#include "SideView.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "Marks.h"
#include "platform/Numbers.h"
#include "truss/units/Units.h"

namespace trelvapi {
namespace {

constexpr double upright = std::numbers::pi / 2;

// Inches. A truss shorter than the full size has its heights reduced.
constexpr double fullSizeLength = 360, mostReduction = 6;
constexpr double chordThickness = 2.5;
constexpr double loadHeight = 14;
constexpr double heightPerAreaLoad = 0.1;  // for each of the user's units
constexpr double angledBarLength = 12, angledBarWidth = 4;
constexpr double bracketLength = 18, bracketHeight = 3, bracketOverhang = 5, bracketGap = 0.5;

// Parts of the truss's length.
constexpr double supportShare = 1.0 / 150, stemGapShare = 1.0 / 100, stemShare = 1.0 / 60,
                 ringShare = 1.0 / 80;

// The divisor for heights: a top chord of 120 inches gives 360 / 120 = 3, one of 600 gives 1, and
// one of 30 is held at 6. Ends that are not yet in order, with no length between them, give 6 too.
double pictureScaleOf(const TrussInput& input) {
    const double length = input.RightEnd.TopChordEnd - input.LeftEnd.TopChordEnd;
    return length > 0 ? std::clamp(fullSizeLength / length, 1.0, mostReduction) : mostReduction;
}

Colour LoadColour(double value) {
    return value < 0 ? red : black;
}

// A load on both chords counts as one on the top chord; DrawPartialLoad adds the bottom one
// itself.
Chord carrying(LoadedChord chord) {
    return chord == LoadedChord::bottom ? Chord::bottom : Chord::top;
}

}  // namespace

// SideViewDepth is computed from PictureScale, so the class must declare PictureScale first:
// members are initialised in the order of their declaration.
SideView::SideView(platform::Canvas& picture, const TrussInput& input, const AreaLoads& baseLoads,
                   const Units& units, const LoadPictureFrame& frame)
    : graphic(picture),
      input(input),
      PictureScale(pictureScaleOf(input)),
      SideViewDepth((input.LeftEnd.TrussDepth + input.RightEnd.TrussDepth) / 2 / PictureScale) {
    // The height follows the number that the user reads, in the user's units. A load shown as 40
    // is 4 inches high at a scale of 1, and 2 inches at a scale of 2.
    const auto height = [&](double psi) {
        return platform::strictNumber(units.loadText(Quantity::areaLoad, psi)) * heightPerAreaLoad /
               PictureScale;
    };
    loadBlockHeight = {
        height(baseLoads.TCLiveLoad) + height(baseLoads.TCDeadLoad) + height(baseLoads.TCPartLoad),
        height(baseLoads.BCLiveLoad) + height(baseLoads.BCDeadLoad)};
    SetupLoadPicture(frame);
}

void SideView::SetupLoadPicture(const LoadPictureFrame& frame) {
    // The margins are parts of the chord length: 0.1 on each side makes the view 1.2 lengths wide.
    // A given width replaces all of this.
    graphic.ScaleToFit(
        frame.width.value_or(OverallChordLength() * (frame.leftMargin + 1 + frame.rightMargin)), 0);
    const double middle = (outermost(End::left) + outermost(End::right)) / 2;
    // Puts the middle of the truss in the middle of the view, and y = 0 halfway up.
    graphic.ScaleOffset(middle - graphic.X2() / 2, -graphic.Y2() / 2);
    graphic.Cls();
}

double SideView::chordEnd(Chord chord, End end) const {
    return chord == Chord::top ? input[end].TopChordEnd : input[end].BottomChordEnd;
}

// The chords may end at different places, so the left end takes the smaller x and the right end
// the greater.
double SideView::outermost(End end) const {
    const auto [left, right] = std::minmax(input[end].TopChordEnd, input[end].BottomChordEnd);
    return end == End::left ? left : right;
}

double SideView::topOf(Chord chord) const {
    return chord == Chord::top ? SideViewDepth / 2 : chordThickness - SideViewDepth / 2;
}

// The factor that makes a load 14 inches high, less the picture's reduction. At a scale of 1, -200
// gives 0.07 and thus a height of -14: the sign survives and turns the symbol downward. For 0 it
// avoids a division by zero.
double SideView::LoadScale(double value) const {
    return value == 0 ? 1 : loadHeight / std::abs(value) / PictureScale;
}

// A positive height goes up from y, a negative one down. The chords use the latter, as topOf gives
// their upper edge.
void SideView::drawAlong(Chord chord, double y, double height, Colour colour) {
    const double left = chordEnd(chord, End::left);
    DrawRectangle(graphic, chordEnd(chord, End::right) - left, height, {.x = left, .y = y, .colour = colour});
}

void SideView::drawTruss() {
    graphic.Cls();
    for (const Chord chord : bothChords)
        drawAlong(chord, topOf(chord), -chordThickness / PictureScale, black);
    DrawSupportTriangles();
    DrawBaseLoadBlocks();
    DrawReferenceMarks();
}

void SideView::DrawSupportTriangles() {
    for (const End end : bothEnds) {
        const double gridLine = end == End::left ? 0 : input.ReferenceSpan;
        // The distance is measured square to the support, so a skew lengthens it along the truss:
        // 10 inches at 60 degrees become 20. It counts from 0 at the left end and back from the
        // reference span at the right end.
        const double toCentre = input[end].OffsetDistance + input[end].distanceTo(SupportFace::centreLine);
        const double x = gridLine - inward(end) * toCentre / std::cos(input[end].SkewAngle);
        const double y =
            (input[end].IsTopChordBearing ? 1 : -1) * SideViewDepth / 2 - chordThickness / PictureScale;
        DrawTriangleMark(graphic, x, y, OverallChordLength() * supportShare, MarkFill::filled, blue);
    }
}

void SideView::DrawBaseLoadBlocks() {
    for (const Chord chord : bothChords) {
        // A bottom chord without base load gets no block, while the top chord's is drawn even with
        // no height.
        if (chord == Chord::top || loadBlockHeight[chord] > 0)
            drawAlong(chord, topOf(chord), loadBlockHeight[chord], blue);
    }
}

void SideView::DrawReferenceMarks() {
    const KeptStyle kept(graphic);
    graphic.ForeColor(red);
    graphic.FillStyle(Filling::transparent);
    // For a length of 240 the stem starts 2.4 above the top chord's block and is 4 long. The ring
    // has a radius of 3 and its centre 3 above the stem, so the two just touch.
    const double length = OverallChordLength(), foot = topOfBaseLoad(Chord::top) + length * stemGapShare;
    for (const double x : {0.0, input.ReferenceSpan}) {
        DrawLineAtAngle(graphic, length * stemShare, {x, foot, upright, red});
        graphic.MoveTo(x, foot + length * (stemShare + ringShare));
        graphic.CircleTo(length * ringShare);
    }
}

// Starts each picture anew, so a load replaces the one shown before. A load function that returns
// early never gets here and leaves the former picture standing.
template <class Symbol>
void SideView::showLoad(Symbol drawSymbol) {
    drawTruss();
    drawSymbol();
    graphic.Device().finish();
}

void SideView::DrawTrussSideView() {
    showLoad([] {});
}

void SideView::DrawPointLoad(double location, double value, LoadedChord chord, const LoadPlacement& given) {
    if (value == 0) return;
    const double y = given.y.value_or(topOfBaseLoad(carrying(chord)));
    // The size carries the value's sign. With 12, the head is 4 high with its tip at y, and the
    // shaft above it is 1 wide and 10 high. With -12 the whole arrow is mirrored below y.
    const double size = given.scale.value_or(LoadScale(value)) * value;
    showLoad([&] {
        DrawTriangleMark(graphic, location, y, -size / 6, MarkFill::hollow, LoadColour(value));
        DrawRectangle(graphic, size / 12, 5 * size / 6,
                      {.x = location - size / 24, .y = y + size / 3, .colour = LoadColour(value)});
    });
}

void SideView::DrawLinearLoad(double start, double end, double value, LoadedChord chord, bool addsToBaseLoad,
                              const LoadPlacement& given) {
    DrawDistributedLoad(start, end, value, value, chord, addsToBaseLoad, given);
}

void SideView::DrawDistributedLoad(double start, double end, double startValue, double endValue,
                                   LoadedChord chord, bool addsToBaseLoad, const LoadPlacement& given) {
    if (startValue == 0 && endValue == 0) return;
    const double y =
        given.y.value_or(addsToBaseLoad ? topOfBaseLoad(carrying(chord)) : topOf(carrying(chord)));
    // Both ends share the scale of the larger value, which keeps their proportion: 50 and 100
    // become 7 and 14 inches high at a picture scale of 1.
    const double scale = given.scale.value_or(LoadScale(std::max(std::abs(startValue), std::abs(endValue))));
    showLoad([&] {
        DrawTrapezoid(graphic, end - start, scale * startValue, scale * endValue,
                      {.x = start, .y = y, .colour = LoadColour(startValue + endValue)});
    });
}

void SideView::DrawPartialLoad(double start, double end, double value, LoadedChord chord,
                               const LoadPlacement& given) {
    if (value == 0) return;
    const auto drawAt = [&](double y) {
        DrawRectangle(graphic, end - start, given.scale.value_or(LoadScale(value)) * value,
                      {.x = start, .y = y, .colour = LoadColour(value)});
    };
    showLoad([&] {
        drawAt(given.y.value_or(topOfBaseLoad(carrying(chord))));
        // A given y is a single place, so the load is then drawn once even if it acts on both
        // chords.
        if (chord == LoadedChord::both && !given.y) drawAt(topOfBaseLoad(Chord::bottom));
    });
}

// The bar has a fixed size and shows the value by its colour alone, so a value of 0 is drawn too.
// Half a turn is added to the angle, which makes the bar run from the location against that
// direction: to the left for an angle of 0.
void SideView::DrawConcentratedLoad(double location, double value, LoadedChord chord, double angle,
                                    const LoadPlacement& given) {
    showLoad([&] {
        DrawRectangle(graphic, angledBarLength, angledBarWidth,
                      {location, given.y.value_or(topOf(carrying(chord))), angle + std::numbers::pi,
                       LoadColour(value)});
    });
}

void SideView::DrawHeaderLoad(End end, double value, LoadedChord chord) {
    const bool left = end == End::left;
    if (value == 0 || (!left && end != End::right)) return;
    if (chord != LoadedChord::top && chord != LoadedChord::bottom) return;
    // The bracket starts 5 inches outside the chord's end and, being 18 long, reaches 13 inches
    // over the truss.
    const double outside = chordEnd(carrying(chord), end) - inward(end) * bracketOverhang;
    showLoad([&] {
        // The base and the side toward the truss stay open, so only the top and the outer side are
        // drawn.
        DrawRectangle(graphic, bracketLength, bracketHeight,
                      {.x = left ? outside : outside - bracketLength,
                       .y = topOf(carrying(chord)) + bracketGap,
                       .colour = LoadColour(value),
                       .penWidth = 2},
                      {.start = !left, .end = left, .base = true});
    });
}

void SideView::DrawWindScreenLoad(double location, bool bottomPin, double screenHeight,
                                  double centreLineHeight) {
    const double toTop = screenHeight / 2 + centreLineHeight;
    const double scale = LoadScale(toTop), height = toTop * scale;
    const double pin = topOf(bottomPin ? Chord::bottom : Chord::top) - chordThickness / 2;
    showLoad([&] {
        DrawLineAtAngle(graphic, SideViewDepth + height, {location, -SideViewDepth / 2, upright});
        // Hangs from the top of the post, to its left. With a screen of 8 and a centre line at 10
        // the post rises 14 above the truss at a picture scale of 1, and the screen reaches from
        // 14 down to 6.
        DrawRectangle(graphic, -height / 16, -screenHeight * scale, {location, SideViewDepth / 2 + height});
        DrawPinMark(graphic, MarkFill::hollow, location, pin, black);
    });
}

}  // namespace trelvapi
