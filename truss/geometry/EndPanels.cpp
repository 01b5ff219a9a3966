/*
 * Fits the second chord between the bearings once the main panels of the first are known, by
 * working out its end offsets and end panels. Offsets are horizontal runs, while panel lengths
 * count along a chord, so cosines of the slopes convert between them. layEndPanels picks the path:
 * BearingPinOffset for a bottom chord under a top chord laid first, TopChordEnds for the opposite
 * case. Results go into the mesh's model, and later steps read what earlier ones stored there, so
 * the order of calls matters.
 */
#include "EndPanels.h"

#include <cmath>

#include "MeshPass.h"

namespace trelvapi {

namespace {

constexpr double shortestEndPanel = 10;  // inches

double lengthOfPanels(const MeshContext& context, Chord chord, int mainPanels) {
    return context.mesh.currentTemplate().length(chord) + mainPanels * context.mesh.model.MainPanelLength;
}

void setEndPanel(const MeshContext& context, End end, double length) {
    // The upper limit applies only while CurrentTemplate is above 0; the lower one applies in any
    // case. The length is stored even when it is out of range.
    const bool isTooLong =
        context.mesh.request.CurrentTemplate > 0 && length > context.properties.PanelSizes.MaxTopPanelLength;
    context.mesh.model.EndPanelLength[end] = length;
    context.mesh.model.EndPanelOutOfRange[end] =
        hasEndPanel(context.input, end) && (length < shortestEndPanel || isTooLong);
}

// The chord runs on to the bearings in one more panel at each end.
void endPanelsFromOffsets(const MeshContext& context, Chord chord) {
    const ChordGeometry& chords = context.chords;
    double runPerLength = chords.ChordSlopeCos[EndChordToCode(chord, End::left)];
    if (chord != context.input.LeftEnd.bearingChord()) {
        const double between = chords.ChordSlopeDifferenceCos[End::left];
        // Lengths count along the chord that bears at the left, so the other chord needs the angle
        // between them. For a level bottom chord and a cosine between the chords of 0.96, an
        // offset of 24 becomes a panel of 24 / 0.96 = 25.
        runPerLength *= chord == Chord::bottom ? between : 1 / between;
    }
    for (End end : bothEnds) {
        setEndPanel(context, end,
                    context.mesh.model.ChordEndOffset[EndChordToCode(chord, end)] / runPerLength);
    }
}

// The ends of the top chord over a bottom chord that bears at the left end, along which its lengths count.
class TopChordEnds {
public:
    TopChordEnds(const MeshContext& context, int& mainPanels) : context(context), mainPanels(mainPanels) {}

    void TopChordOffsets() {
        offsets[Segment::topLeft] = (leadOverOtherChord(context, Chord::top) - lean()) * runPerLength();
        offsets[Segment::topRight] = runLeftOver();
    }

    // The first main panel reaches back to the vertical web.
    void TopChordOffsetsLeftVertical() {
        // The end panel swallows one main panel, whose length is added below. The count belongs to
        // the caller's pass, which sees the change.
        --mainPanels;
        offsets[Segment::topLeft] = shifts[End::left];
        // Must come before runLeftOver, which adds the left end panel to the length already used.
        setEndPanel(context, End::left,
                    leadOverOtherChord(context, Chord::top) + model.MainPanelLength -
                        shifts[End::left] / chords.ChordSlopeCos[Segment::topLeft] - lean());
        if (chords.CantileverChordExtension[Segment::bottomRight] > 0)
            offsets[Segment::topRight] = runLeftOver();
    }

    void TopChordOffsetsRightVertical() {
        --mainPanels;
        // With one main panel fewer, the run left over includes that panel. The left offset must
        // be set by then, so TopChordOffsets goes first.
        setEndPanel(context, End::right, runLeftOver() / runPerLength() - shifts[End::right]);
    }

private:
    double runPerLength() const {
        return chords.ChordSlopeCos[Segment::topLeft] / chords.ChordSlopeDifferenceCos[End::left];
    }
    // The pin sits off the chord's line, which moves it along a sloping chord; on a level one the
    // sine is 0 and nothing shifts.
    double lean() const {
        return context.mesh.bearings.BearingPinDepth[End::left] * chords.ChordSlopeSin[Segment::bottomLeft];
    }
    double runLeftOver() const {
        const double length =
            model.EndPanelLength[End::left] + lengthOfPanels(context, Chord::top, mainPanels);
        // A span of 300 with a left offset of 12 and 270 of length at a run of 1 leaves 18. Panels
        // that overrun the span give a negative result.
        return chords.DesignSpan - (offsets[Segment::topLeft] + runPerLength() * length);
    }

    const MeshContext& context;
    // These references are bound in the order of declaration: context has to stay first, and model
    // before offsets.
    const ChordGeometry& chords = context.chords;
    const ByEnd<double>& shifts = context.mesh.request.CamberEndShift;
    TrussModel& model = context.mesh.model;
    BySegment<double>& offsets = model.ChordEndOffset;
    int& mainPanels;
};

}  // namespace

double leadOverOtherChord(const MeshContext& context, Chord chord) {
    const LayoutTemplate& layout = context.mesh.currentTemplate();
    const Segment own = EndChordToCode(chord, End::left), across = EndChordToCode(other(chord), End::left);
    // Pins of equal number then lie half a main panel apart beyond the templates. With main panels
    // of 24, one own template panel of 20 and none across, the lead is 1.5 * 24 - 20 = 16; the
    // next pin is at 36, which is 24 + 12.
    const double panels = layout.TemplatePanelCounts(own) + 0.5 - layout.TemplatePanelCounts(across);
    return panels * context.mesh.model.MainPanelLength + layout.length(across) - layout.length(own);
}

void BearingPinOffset(const MeshContext& context, int bottomMainPanels, PanelMeasure measure) {
    const ChordGeometry& chords = context.chords;
    const double cosine = chords.ChordSlopeCos[Segment::bottomLeft];
    const double between = chords.ChordSlopeDifferenceCos[End::left];
    const bool countsAlongTop =
        measure == PanelMeasure::alongTopChord || context.input.LeftEnd.IsTopChordBearing;
    // Lengths along the top chord shrink by the cosine between the chords when carried over to the
    // bottom one.
    const double scale = countsAlongTop ? between : 1;

    const double shift = context.mesh.request.CamberEndShift[End::left];
    const double lead = shift / cosine + leadOverOtherChord(context, Chord::bottom);
    const double depth =
        std::tan(std::acos(between)) * shift + context.mesh.bearings.BearingPinDepth[End::left];

    BySegment<double>& offsets = context.mesh.model.ChordEndOffset;
    offsets[Segment::bottomLeft] =
        (depth * chords.ChordSlopeSin[Segment::bottomLeft] + lead * scale) * cosine;
    const double run = scale * cosine * lengthOfPanels(context, Chord::bottom, bottomMainPanels);
    // The right end takes what remains. For level chords, no shift, empty templates and main
    // panels of 24, the left offset is 12; ten panels run 240, and a span of 264 leaves 12 here
    // too.
    offsets[Segment::bottomRight] = chords.DesignSpan - (offsets[Segment::bottomLeft] + run);
}

void layEndPanels(const MeshContext& context, MeshPass& pass) {
    const TrussInput& input = context.input;
    if (startingChord(input) == Chord::top) {
        BearingPinOffset(context, pass.MainPanels[Chord::bottom], PanelMeasure::alongLeftBearingChord);
        // With both bearings on the top chord the bottom chord gets its offsets but no end panels.
        if (input.BearingLocation != BearingChords::topTop) endPanelsFromOffsets(context, Chord::bottom);
        return;
    }

    TopChordEnds top(context, pass.MainPanels[Chord::top]);
    // A vertical web at the left settles the whole chord, so the steps for the right end are
    // skipped.
    if (input.LeftEnd.VerticalWeb) return top.TopChordOffsetsLeftVertical();
    top.TopChordOffsets();
    // Reads both offsets that TopChordOffsets has just stored.
    if (input.RightEnd.IsTopChordBearing) endPanelsFromOffsets(context, Chord::top);
    if (input.RightEnd.VerticalWeb) top.TopChordOffsetsRightVertical();
}

}  // namespace trelvapi
