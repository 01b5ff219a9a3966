/*
 * Turns a matched truss into a list of panel lengths for each chord, with the places of the
 * bearing pins and the offset of the first web. ChordList writes a chord from left to right: left
 * end, left template, main panels, right template, right end. The ends are copied from the other
 * truss or made from cutoffs and cantilever runs, as the match asks. Trimmed template panels and
 * the end pieces of a left cantilever are written back to the shared records, so a call changes
 * more than its result.
 */
#include "MatchedPanelLists.h"

#include <algorithm>
#include <cmath>
#include <numeric>

#include "FixedLayoutMesh.h"
#include "MatchedLayout.h"
#include "truss/geometry/MeshCounts.h"
#include "truss/layout/PanelInputs.h"

namespace trelvapi {
namespace {

// Writes one chord from left to right, and the numbers of its bearing pins.
class ChordList {
public:
    ChordList(const MeshContext& context, const MatchedLayout& layout, Chord chord, FixedPanels& panels)
        : context(context), layout(layout), chord(chord), panels(panels) {}

    // Writes the list, and answers the x of the chord's first pin. The top chord's comes first, as the bottom
    // chord's follows it.
    double write(int mainPanels, double topStartX) {
        double startX = writeLeftEnd(topStartX);
        // What is trimmed off the left template moves the first pin to the right by as much, so
        // that the panels after it keep their place. Two panels trimmed by 3 on a level chord move
        // it by 6.
        startX += writeTemplatePanels(End::left) * cosine(left);
        writeMainPanels(mainPanels);
        writeTemplatePanels(End::right);
        writeRightEnd();
        return startX;
    }

private:
    double writeLeftEnd(double topStartX) {
        if (input.Matching == MatchingMode::leftEnd) return copyLeftEnd();
        if (input.LeftEnd.EndIsCantilevered()) return writeLeftCantilever();

        list.add(chords.ChordCutoffLength[left]);
        // The end piece must be in the list by now, as placePins takes the place of the pin from
        // the length of the list.
        placePins(End::left, false);
        if (chord == Chord::top) return cosine(left) * list[1];
        const BySegment<double>& offsets = mesh.model.ChordEndOffset;
        // When the bottom chord bears, the first top pin lies to the right of the bottom one by
        // the top's offset, so that offset is taken off. When the top bears, the bottom's own
        // offset is added.
        return topStartX + (bears(End::left) ? -offsets[Segment::topLeft] : offsets[Segment::bottomLeft]);
    }

    double copyLeftEnd() {
        const int pin = MatchPinIndexOnChord(layout, chord, End::left);
        // PanelLength belongs to the panel that ends at the point, so copying starts at point 2,
        // with the end piece.
        for (int point = 2; point <= pin; ++point) list.add(points[point].PanelLength);
        placePins(End::left, points[pin].Kind == PanelPointKind::leftSecondPin);
        if (input.LeftEnd.EndIsCantilevered()) chords.ChordCutoffLength[left] = list[1];
        return points[2].x;
    }

    double writeLeftCantilever() {
        list = cantilever(End::left);
        // The cantilever is listed outward from the span, but the left end is written from its tip
        // inward.
        std::ranges::reverse(list);
        placePins(End::left, bearsOnTwoPins(input.LeftEnd));
        chords.ChordCutoffLength[left] = list[1];
        const BySegment<double>& extensions = chords.CantileverChordExtension;
        // The x is measured from the tip of the top chord. For the top the two extensions cancel
        // out; a bottom chord that reaches 48 beside a top of 50 starts 2 further right.
        return cosine(left) * list[1] + extensions[Segment::topLeft] - extensions[left];
    }

    void writeRightEnd() {
        const bool isCarriedOver = input.Matching == MatchingMode::rightEnd;
        if (!input.RightEnd.EndIsCantilevered()) {
            // At the right the pins come before the end pieces, so they are noted before anything
            // more is added.
            placePins(End::right, false);
            list.add(isCarriedOver && chord == Chord::bottom ? points[points.last()].PanelLength
                                                             : chords.ChordCutoffLength[right]);
        } else if (isCarriedOver) {
            const int pin = MatchPinIndexOnChord(layout, chord, End::right);
            placePins(End::right, points[pin].Kind == PanelPointKind::rightFirstPin);
            for (int point = pin + 1; point <= points.last(); ++point) list.add(points[point].PanelLength);
        } else {
            placePins(End::right, bearsOnTwoPins(input.RightEnd));
            for (double panel : cantilever(End::right)) list.add(panel);
        }
    }

    // The panels from the chord's outermost pin in the span to its end.
    Table<double> cantilever(End end) const {
        const Segment segment = EndChordToCode(chord, end);
        const CantileverRun& run = mesh.cantilevers[segment];
        Table<double> lengths;
        double reach = chords.CantileverChordExtension[segment];
        if (!bears(end)) {
            lengths.add(run.CantileverInnerPanelLength);
            reach += mesh.model.ChordEndOffset[segment];
        } else if (bearsOnTwoPins(input[end])) {
            lengths.add(mesh.bearings.DoublePinSpacing[end]);
        }
        lengths.resize(lengths.last() + run.CantileverMainPanels, mainPanel);
        lengths.resize(lengths.last() + run.CantileverPanelCount, run.CantileverPanelLength);
        // The outermost panel takes up the rest: a level reach of 60 with panels of 24 and 20
        // before it leaves 16.
        lengths.add(reach / cosine(segment) - std::accumulate(lengths.begin(), lengths.end(), 0.0));
        return lengths;
    }

    // Notes the bearing pins of an end, when the list has come as far as the inner one.
    void placePins(End end, bool areTwo) {
        if (!bears(end)) return;
        // At the left the outer pin has already been passed, so a list of three panels with two
        // pins gives 2 and 3. At the right the outer pin is still to come, so a list of ten gives
        // 10 and 11. The index of the point is one higher, as the chord's end is point 1.
        const int first = list.last() - (end == End::left && areTwo ? 1 : 0);
        const int slot = firstPinPlace(end);
        panels.BearingPins[slot] = first;
        panels.BearingPins[slot + 1] = areTwo ? first + 1 : 0;
    }

    // Writes the panels of the template, and answers what was trimmed off them.
    double writeTemplatePanels(End end) {
        // This is a reference, so a trim also shortens the template in the mesh records.
        Table<double>& lengths = mesh.currentTemplate().TemplatePanelLengths[EndChordToCode(chord, end)];
        double trimmed = 0;
        for (int step = 0; step < lengths.size(); ++step) {
            // Panel 1 is the outermost at both ends, so the right template is read backwards.
            const int panel = end == End::left ? 1 + step : lengths.last() - step;
            const double trim =
                chord == Chord::bottom ? TemplatePanelTrim(input, mesh, end, panel, mainPanel) : 0;
            list.add(lengths[panel] -= trim);
            trimmed += trim;
        }
        return trimmed;
    }

    // Writes the main panels. Beyond a ridge they keep their run, and take their length from the other slope.
    void writeMainPanels(int count) {
        const double run = mainPanel * cosine(left);
        const double ridge = input.RidgeDistance - mesh.bearings.BearingOffset[End::left];
        double x = mesh.model.ChordEndOffset[left] + mesh.currentTemplate().length(left) * cosine(left);
        // The middle of the panel decides: from x = 100 with a run of 24 it lies at 112, beyond a
        // ridge at 110. On either slope x moves on by the same run.
        for (int panel = 0; panel < count; ++panel, x += run)
            list.add(hasRidge(input.Profile) && x + run / 2 > ridge ? layout.MatchedMainPanelLengths[right]
                                                                    : mainPanel);
    }

    bool bears(End end) const { return input[end].bearingChord() == chord; }
    double cosine(Segment segment) const { return std::cos(chords.TrussChordSlope[segment]); }

    const MeshContext& context;
    const MatchedLayout& layout;
    const Chord chord;
    FixedPanels& panels;

    const TrussInput& input = context.input;
    ChordGeometry& chords = context.chords;
    MeshRecords& mesh = context.mesh;
    // left is used below to set mainPanel, so it must stay declared above it.
    const Segment left = EndChordToCode(chord, End::left), right = EndChordToCode(chord, End::right);
    const PanelPoints& points = layout.MatchedPanels[chord];
    const double mainPanel = layout.MatchedMainPanelLengths[left];
    // Refers into panels, which both chords share. Each ChordList fills the list of its own chord.
    Table<double>& list = panels.PanelLists[chord];
};

// How many webs meet at the first top pin.
int MatchedEndConfiguration(const TrussEndInput& left, bool endPattern) {
    if (!left.EndIsCantilevered()) return left.IsTopChordBearing ? 1 : 2;
    if (left.IsTopChordBearing) return endPattern ? 2 : 1;
    return endPattern || left.CantileverVerticalWebs[1] ? 1 : 2;
}

}  // namespace

FixedPanels buildMatchedPanels(const MeshContext& context, const MatchedLayout& layout,
                               ByChord<int> mainPanels, ByEnd<bool> endPatterns) {
    FixedPanels panels;
    const double topStartX = ChordList(context, layout, Chord::top, panels).write(mainPanels[Chord::top], 0);
    const double bottomStartX =
        ChordList(context, layout, Chord::bottom, panels).write(mainPanels[Chord::bottom], topStartX);
    panels.NumberWebs = MatchedEndConfiguration(context.input.LeftEnd, endPatterns[End::left]);

    // Turns the horizontal gap between the first pins into a length along the bottom chord: 12 at
    // a cosine of 0.8 gives 15. The end rise is then taken off it.
    const double StartOffsetAlongBottom =
        (bottomStartX - topStartX) / std::cos(context.chords.TrussChordSlope[Segment::bottomLeft]);
    panels.FirstWeb = StartOffsetAlongBottom - FixedLayoutEndRise(context, StartOffsetAlongBottom);
    return panels;
}

double TemplatePanelTrim(const TrussInput& input, const MeshRecords& mesh, End end, int panel,
                         double mainPanel) {
    constexpr double mainPanelTolerance = 0.02, leastTrim = 3;  // inches
    const Table<double>& lengths =
        mesh.currentTemplate().TemplatePanelLengths[EndChordToCode(Chord::bottom, end)];
    const double correction = mesh.webAngles.MatchAdjustment[end];
    // A match of the middle has no matched end, so the comparison fails and nothing is trimmed.
    const bool hangsAtFreeEnd = matchedEnd(input.Matching) == other(end) && input[end].IsTopChordBearing &&
                                !input[end].EndIsCantilevered();
    if (correction == 0 || !hangsAtFreeEnd || std::abs(lengths[panel] - mainPanel) > mainPanelTolerance)
        return 0;
    // A correction of 12 over three panels takes 4 off a panel; one of 6 would take 2, which is
    // raised to 3. A panel trimmed by that much no longer equals the main panel, so while the
    // template keeps it, a later call answers 0.
    return std::max(correction / lengths.size(), leastTrim);
}

}  // namespace trelvapi
