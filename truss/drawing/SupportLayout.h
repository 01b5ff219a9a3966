// Where the parts of a support detail lie, in inches of the drawing. Both ends are laid out alike: x counts
// from the outer edge of the view toward the middle of the truss, y from the bottom up.
#pragma once
#include "CGraphic.h"
#include "SupportSettings.h"

namespace trelvapi {

constexpr float viewMargin = 0.25f;  // on both sides of a view
constexpr float longestRun = 15;  // inches of the truss that are shown without a break, but for a cantilever

// A chord as it is drawn, from its square end cut inward.
struct DrawnChord {
    float endX = 0;                   // at half its depth
    bool broken = false;              // it runs on further than is shown
    float tan = 0, sin = 0, cos = 1;  // of its slope, rising inward
    WorldPoint upper{}, lower{};      // the corners of the end cut

    WorldPoint upperAt(float x) const { return {x, upper.y + (x - upper.x) * tan}; }
    WorldPoint lowerAt(float x) const { return {x, lower.y + (x - lower.x) * tan}; }
};

struct SupportLayout {
    SupportSettings settings;  // the top chord of a flush clip ends at the support's inner face
    DrawnSeries series;
    DrawnReinforcement reinforcement;

    bool OnPaper = false;
    float DrawScale = 0;     // inches of the truss in one of the drawing
    float TextSizeBase = 0;  // points
    float innerEdge = 0;     // where the chords are cut off

    float SupportFaceX = 0, SupportInnerX = 0;
    float referenceX = 0;  // the point of the support that the grid line is measured from
    float GridLineX = 0;
    DrawnChord top{}, bottom{};

    float drawn(float inches) const { return inches / DrawScale; }
    float breakX(const DrawnChord& chord) const { return (chord.endX + SupportFaceX) / 2; }
    bool ClipBlockShown() const {
        return settings.bearsOnTop() && series.clipWithBlock == settings.ClipStyle;
    }
};

SupportLayout layOutSupport(const SupportSettings& settings, const DrawnSeries& series,
                            const DrawnReinforcement& reinforcement, bool onPaper);

}  // namespace trelvapi
