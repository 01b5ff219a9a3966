// The clip block, the support and the webs of a support detail.
#include <algorithm>

#include "Marks.h"
#include "SupportSteps.h"

namespace trelvapi {
namespace {

constexpr Colour clipBlockGrey = 0xCBCBCB;
constexpr float wallAboveChord = 0.375f, wallBelowSupport = 0.75f;  // inches of the drawing

// Inches of the truss
constexpr float clipBlockLength = 2.5f;
constexpr float plateDepth = 1.5f, beamDepth = 9, steelDepth = 1;
// With chords 1.5 deep, for example, a web runs 16 - 3 = 13 inches along the truss.
constexpr float webReach = 16;  // less both chords, the run of a web
constexpr float pinFromChordEnd = 2, cantileverPinFromChordEnd = 6;
constexpr float rotatedPinPastSupport = 0.75f, leastPinOnSupport = 1.5f;
constexpr float shortestWebbedCantilever = 10;

// Answers the height at the outer face. A bottom bearing takes the underside of the bottom chord
// and ignores the clip block. A top bearing starts from the underside of the top chord and goes
// down by the reinforcement and the clip block. A flush support that hangs is first raised by the
// height of the chord's end.
float supportTop(const SupportLayout& layout, float ClipBlockHeight) {
    const SupportSettings& settings = layout.settings;
    if (!settings.bearsOnTop()) return layout.bottom.lowerAt(layout.SupportFaceX).y;
    const float flush = settings.isFlush() && settings.hangs() ? layout.top.upper.y - layout.top.lower.y : 0;
    return layout.top.lowerAt(layout.SupportFaceX).y + flush - layout.drawn(layout.reinforcement.height) -
           ClipBlockHeight;
}

void DrawSupportBlock(DetailPen& pen, const SupportLayout& layout, const DrawnSupport& block) {
    const SupportSettings& settings = layout.settings;
    const float outer = layout.SupportFaceX, inner = layout.SupportInnerX;
    // Under a level clip block the support is level too; otherwise its top follows the chord that
    // it carries.
    const bool level = layout.ClipBlockShown() && layout.series.levelBlock;
    const float slope = level ? 0 : (settings.bearsOnTop() ? layout.top : layout.bottom).tan;
    const float innerTop = block.top + (inner - outer) * slope;
    // Measured from the lower end of the top, so the block is nowhere thinner than its height.
    // With ends at 2 and 1.9 and a height of 0.5, the bottom is at 1.4.
    const float bottom = std::max(block.top, innerTop) - block.height;

    // In integer division the styles 10 to 19 all give 1. Masonry then shows as two wall lines
    // without a block, while a ledger gets the outer wall line and its block.
    const bool inMasonry = settings.SupportType == plateOnMasonry && settings.ReinforcementStyle / 10 == 1;
    if (inMasonry || settings.SupportType == ledger)
        pen.upright(outer, layout.top.upper.y + wallAboveChord, bottom - wallBelowSupport);
    if (inMasonry) return pen.upright(inner, block.top, bottom - wallBelowSupport);

    const WorldPoint a{outer, block.top}, b{outer, bottom}, c{inner, bottom}, d{inner, innerTop};
    // The four sides and one diagonal go in one stroke. The other diagonal needs a second, since
    // three lines meet at each corner.
    pen.line({a, b, c, d, a, c});
    pen.line({b, d});
}

// The plate stays level even where the chord slopes.
void DrawBearingPlate(DetailPen& pen, const SupportLayout& layout, float top) {
    const float outer = layout.SupportFaceX, inner = layout.SupportInnerX,
                bottom = top - layout.drawn(steelDepth);
    pen.fill({{outer, top}, {outer, bottom}, {inner, bottom}, {inner, top}}, black);
}

// A web is given by the x of its top and of its foot.
class Webs {
public:
    Webs(DetailPen& pen, const SupportLayout& layout) : pen(pen), layout(layout) {}

    // Draws the webs, and answers the top of the last one.
    float draw() {
        // The webs at the bearing decide where the regular ones begin. Each pair goes down and up
        // again and moves on by two steps, so with a step of 13 the last top is 78 past the first.
        // It may lie outside the view, which DrawWebs checks.
        float top = settings.bearsOnTop() ? drawAtTopBearing() : drawAtBottomBearing();
        for (int pair = 1; pair <= 3; ++pair) {
            const float foot = top + step;
            web(top, foot);
            top = foot + step;
            web(top, foot);
        }
        return top;
    }

private:
    // The smaller cutoff decides, so both chords must run more than 10 inches past the support.
    bool hasCantileverWebs() const {
        return settings.Cantilevered && std::min(settings.TopChordAdjustments,
                                                 settings.BottomChordAdjustments) > shortestWebbedCantilever;
    }

    // These two answer the top at which the regular webs begin.
    float drawAtTopBearing() {
        // Two webs, from the support's outer face and from near the top chord's end, meet at one
        // foot on the bottom chord. For a vertical end web that foot is 2 inches from the chord's
        // end instead of 6.
        if (hasCantileverWebs()) {
            const float pin = settings.VerticalWebAtCantilever ? pinFromChordEnd : cantileverPinFromChordEnd;
            const float foot = layout.bottom.upper.x + layout.drawn(pin);
            web(layout.SupportFaceX, foot);
            web(layout.top.upper.x + layout.drawn(pinFromChordEnd), foot);
        }
        return layout.SupportInnerX;
    }

    float drawAtBottomBearing() {
        // A negative distance lies outward of the inner face. A support 5.5 wide has its pin at
        // 2.75, the middle; one 2 wide has it at 1.5, the least. A rotated clip puts the pin 0.75
        // past the face.
        const float pin = layout.SupportInnerX + layout.drawn(bearingPinPastSupport());
        if (hasCantileverWebs()) {
            const float top = onTopChord(pin - step),
                        last = layout.bottom.upper.x + layout.drawn(pinFromChordEnd);
            // With double pins the cantilever web stands on the outer face and the first regular
            // web on the inner one. Otherwise both share a pin.
            web(top, settings.DoublePinBearing ? layout.SupportFaceX : pin);
            web(top, last);
            if (settings.VerticalWebAtCantilever) web(last, last);
        }
        const float foot = settings.DoublePinBearing ? layout.SupportInnerX : pin;
        // The cantilever webs take precedence over a vertical web at the support.
        const bool vertical = settings.VerticalWebAtBottomSupport && !hasCantileverWebs();
        const float top = onTopChord(vertical ? foot : foot + step);
        web(top, foot);
        return top;
    }

    float bearingPinPastSupport() const {
        return settings.ClipStyle == ClipStyle::rotated
                   ? rotatedPinPastSupport
                   : -std::max(settings.SupportWidth / 2, leastPinOnSupport);
    }

    // Keeps a top pin at least 2 inches in from the chord's lower corner, where a step outward
    // could pass the end.
    float onTopChord(float x) const {
        return std::max(x, layout.top.lower.x + layout.drawn(pinFromChordEnd));
    }

    // Draws only what lies in the view: the other end may be drawn beside it.
    void web(float top, float foot) {
        WorldPoint near = layout.top.lowerAt(top), far = layout.bottom.upperAt(foot);
        // The cut below takes the near point as the outer one, while webs lean both ways.
        if (near.x > far.x) std::swap(near, far);
        const float edge = layout.innerEdge;
        if (near.x >= edge) return;
        // Shortens the web along its own line: from (1, 3) to (3, 1) with the edge at 2, it ends
        // at (2, 2). The divisor can't be 0, as the edge lies between the two points here.
        if (far.x > edge) far = {edge, near.y + (far.y - near.y) * (edge - near.x) / (far.x - near.x)};
        pen.line({near, far}, platform::PenStyle::dotted);
    }

    DetailPen& pen;
    const SupportLayout& layout;
    // This and the step read the layout when they are initialised, so they must stay declared
    // after it.
    const SupportSettings& settings = layout.settings;
    const float step = layout.drawn(webReach - 2 * layout.series.chordDepth);
};

}  // namespace

float DrawClipBlock(DetailPen& pen, const SupportLayout& layout) {
    if (!layout.ClipBlockShown()) return 0;
    const DrawnChord& chord = layout.top;
    const float length =
        layout.drawn(layout.settings.Cantilevered ? layout.settings.SupportWidth : clipBlockLength);
    // The depth is square to the chord, the height vertical: 1.5 at a cosine of 0.8 gives 1.875.
    // This is the value answered, since supportTop subtracts it vertically.
    const float height = layout.drawn(layout.series.blockDepth) / chord.cos;
    const auto outward = [&](WorldPoint from) {
        return WorldPoint{from.x - length * chord.cos, from.y - length * chord.sin};
    };

    // Shifted outward on a rising chord, so that the block's inner end stands about square to the
    // slope.
    const WorldPoint innerTop = chord.lowerAt(layout.SupportInnerX - chord.tan * height);
    WorldPoint innerFoot{layout.SupportInnerX, chord.lowerAt(layout.SupportInnerX).y - height};
    WorldPoint outerFoot = outward(innerFoot);
    // Both feet go down to the lower one, while the top edge keeps to the chord.
    if (layout.series.levelBlock) innerFoot.y = outerFoot.y = std::min(innerFoot.y, outerFoot.y);
    pen.fill({innerFoot, outerFoot, outward(innerTop), innerTop}, clipBlockGrey);
    return height;
}

DrawnSupport DrawSupport(DetailPen& pen, const SupportLayout& layout, float ClipBlockHeight) {
    DrawnSupport support{.top = supportTop(layout, ClipBlockHeight)};
    const int type = layout.settings.SupportType;
    if (type == steelPlate) {
        DrawBearingPlate(pen, layout, support.top);
    } else if (isSupportKind(type)) {
        // The height must be set before the block is drawn, which reads it for its bottom. For a
        // steel plate or an unknown type it keeps its default.
        support.height = layout.drawn(type == ledger || type == woodBeam ? beamDepth : plateDepth);
        DrawSupportBlock(pen, layout, support);
    }
    return support;
}

// Answers where the drawing ends: at the last web, or at the view's edge if the webs fill it. In
// the first case everything drawn so far beyond that web is wiped over the full height, so
// whatever should remain there has to be drawn afterwards.
float DrawWebs(DetailPen& pen, const SupportLayout& layout) {
    const float lastTop = Webs(pen, layout).draw();
    if (lastTop >= layout.innerEdge) return layout.innerEdge;
    // This covers a little more, for a reinforcement's square end.
    pen.WhiteOutBox(lastTop, layout.innerEdge + layout.drawn(1), 0, layout.settings.DrawingHeight);
    return lastTop;
}

}  // namespace trelvapi
