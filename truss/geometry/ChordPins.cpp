// The pins of both chords, on the straight lines over the truss's ends. The top chord begins at (0, 0).
#include "MeshCounts.h"
#include "MeshPass.h"
#include "Point.h"
#include "truss/records/ModelQuestions.h"

namespace trelvapi {

namespace {

// Goes along one chord from left to right, and leaves a node at every stop.
class ChordWalk {
public:
    ChordWalk(const MeshContext& context, const MeshPass& pass, Chord chord)
        : context(context), pass(pass), chord(chord) {}

    // Stops are counted even past the model's NodeCount, so a walk with too many or too few of
    // them ends on a number other than the chord's end node and answers false.
    bool placePins() {
        input.LeftEnd.EndIsCantilevered() ? leftCantilever() : leftEnd();
        span();
        input.RightEnd.EndIsCantilevered() ? rightCantilever() : step(chords.ChordCutoffLength[right]);
        return node == chordEndNode(model, input, chord, End::right);
    }

private:
    void leftEnd() {
        const double cutoff = chords.ChordCutoffLength[left];
        if (chord == Chord::top) {
            stopAt({});
        } else {
            // The first top chord pin is read back from the model, so the top chord must have been
            // walked before the bottom one.
            const double firstTopX = model.NodeX[firstNode(input, Chord::top) + 2];
            const double bearingX =
                firstTopX - (bears(End::left) ? model.ChordEndOffset[Segment::topLeft] : 0);
            const Point firstPin =
                atLeftBearing(bearingX).along(tangent(), bearingX + offsetFromBearing(End::left));
            // The chord's end lies back from the pin by the cutoff, and the step below returns to
            // the pin, so that both get a node.
            stopAt(firstPin - direction * cutoff);
        }
        step(cutoff);
    }

    void leftCantilever() {
        const CantileverRun& run = context.mesh.cantilevers[left];
        const double bearingX = chords.CantileverChordExtension[Segment::topLeft];
        stopAt(atLeftBearing(bearingX).along(tangent(), bearingX - chords.CantileverChordExtension[left]));
        if (bears(End::left) && pass.EndPatterns[End::left]) stopAgain(left);

        if (chord == Chord::bottom && context.options.FixedLayoutRequested) {
            step(chords.ChordCutoffLength[left] -
                 leftDepth() * direction.y / chords.ChordSlopeDifferenceCos[End::left]);
        } else {
            const double panels = run.CantileverPanelCount * run.CantileverPanelLength +
                                  run.CantileverMainPanels * model.MainPanelLength;
            // Measures back from the place where the span begins, so that the steps below arrive
            // there. Two panels of 48 and one main panel of 60, with a factor of 1 and a single
            // bearing pin, put this stop 156 along the chord before that pin.
            const double length = panels * factor() + lengthOverBearing(End::left);
            stopAt(here.along(tangent(), bearingX + offsetFromBearing(End::left) - length * direction.x));
        }
        stepPanels(run.CantileverPanelCount, run.CantileverPanelLength);
        stepPanels(run.CantileverMainPanels, model.MainPanelLength);
        stepOverBearing(End::left);
    }

    void span() {
        // The chord that startingChord names takes no end panel; the other one does where
        // hasEndPanel asks for it.
        const auto stepEndPanel = [&](End end) {
            if (chord != startingChord(input) && hasEndPanel(input, end))
                stepPanels(1, model.EndPanelLength[end]);
        };
        const BySegment<Table<double>>& templatePanels = context.mesh.currentTemplate().TemplatePanelLengths;
        const bool endPanelIsLast = input.BearingLocation == BearingChords::bottomBottom;

        stepEndPanel(End::left);
        for (double length : templatePanels[left]) stepPanels(1, length);
        stepPanels(pass.MainPanels[chord], model.MainPanelLength);
        if (!endPanelIsLast) stepEndPanel(End::right);
        // The right template lists its panels from the truss's end inward, so a walk to the right
        // takes them backwards, down to entry 1.
        for (int panel = templatePanels[right].last(); panel >= 1; --panel)
            stepPanels(1, templatePanels[right][panel]);
        if (endPanelIsLast) stepEndPanel(End::right);
    }

    void rightCantilever() {
        const CantileverRun& run = context.mesh.cantilevers[right];
        // Taken before the steps below, while `here` is still where the span ended. The bottom
        // chord works back from the top chord's end node, which again needs the top chord to be
        // walked first.
        const double bearingX = chord == Chord::top
                                    ? here.x + offsetFromBearing(End::right)
                                    : model.NodeX[chordEndNode(model, input, Chord::top, End::right)] -
                                          chords.CantileverChordExtension[Segment::topRight];
        stepOverBearing(End::right);
        stepPanels(run.CantileverMainPanels, model.MainPanelLength);
        stepPanels(run.CantileverPanelCount, run.CantileverPanelLength);
        if (bears(End::right) && pass.EndPatterns[End::right]) stopAgain(right);
        stopAt(here.along(tangent(), bearingX + chords.CantileverChordExtension[right]));
    }

    // The length from one bearing pin of a cantilever to the other, or of the other chord's panel across from
    // them.
    double lengthOverBearing(End end) const {
        if (!bears(end))
            return context.mesh.cantilevers[EndChordToCode(chord, end)].CantileverInnerPanelLength;
        return bearsOnTwoPins(input[end]) ? context.mesh.bearings.DoublePinSpacing[end] : 0;
    }

    // With one pin the bearing chord makes no stop here and the other chord makes one; with two
    // pins they make one and two. The other chord thus gets one stop more in either case.
    void stepOverBearing(End end) {
        const bool twoPins = bearsOnTwoPins(input[end]);
        if (twoPins && !bears(end)) stopAgain(EndChordToCode(chord, end));
        if (twoPins || !bears(end)) step(lengthOverBearing(end));
    }

    bool bears(End end) const { return input[end].bearingChord() == chord; }
    double offsetFromBearing(End end) const {
        return bears(end) ? 0 : model.ChordEndOffset[EndChordToCode(chord, end)];
    }
    double tangent() const { return direction.y / direction.x; }
    double leftDepth() const { return context.mesh.bearings.BearingPinDepth[End::left]; }

    Point atLeftBearing(double x) const {
        const double topY =
            x * chords.ChordSlopeSin[Segment::topLeft] / chords.ChordSlopeCos[Segment::topLeft];
        return {x, chord == Chord::top ? topY : topY - leftDepth()};
    }

    // Panel lengths count along the chord that bears at the left end.
    double factor() const {
        if (bears(End::left)) return 1;
        const double between = chords.ChordSlopeDifferenceCos[End::left];
        // With a cosine of 0.8 and panels of 48, the top chord steps 60 where the bottom chord
        // bears, and the bottom chord steps 38.4 where the top chord bears.
        return chord == Chord::top ? 1 / between : between;
    }

    void stepPanels(int count, double length) {
        for (int panel = 0; panel < count; ++panel) step(length * factor());
    }
    // Panels arrive here already scaled by factor(), while cutoffs and the step over a bearing are
    // lengths along this chord and come unscaled.
    void step(double length) { stopAt(here + direction * length); }

    // Leaves a node without a pin, which keeps the numbers of the two chords in step.
    void stopAgain(Segment segment) {
        stopAt(here);
        model.CentrePinTable[segment] = node;
    }

    void stopAt(Point point) {
        here = point;
        node += 2;
        if (node <= model.NodeCount) moveNode(model, node, here);
    }

    const MeshContext& context;
    const MeshPass& pass;
    const Chord chord;
    const TrussInput& input = context.input;
    const ChordGeometry& chords = context.chords;
    TrussModel& model = context.mesh.model;
    const Segment left = EndChordToCode(chord, End::left), right = EndChordToCode(chord, End::right);
    // Members are initialised in the order of their declaration, so `chords` and `left` must stay
    // above `direction`.
    const Point direction{chords.ChordSlopeCos[left], chords.ChordSlopeSin[left]};

    // Two below the chord's first node, as stopAt adds two before it places a node.
    int node = firstNode(input, chord) - 2;
    Point here;
};

}  // namespace

bool hasEndPanel(const TrussInput& input, End end) {
    if (end == End::left) return input.LeftEnd.VerticalWeb;
    return input.RightEnd.VerticalWeb || input.RightEnd.bearingChord() != startingChord(input);
}

std::optional<MeshObstacle> placeChordPins(const MeshContext& context, const MeshPass& pass) {
    // Cleared for each placement, so that entries from an earlier one are not taken for nodes
    // doubled in this one.
    context.mesh.model.CentrePinTable = {};
    for (Chord chord : bothChords) {
        // Returning here leaves the nodes already moved in their new places and the end panel
        // lengths untouched.
        if (!ChordWalk(context, pass, chord).placePins()) return MeshObstacle::endPanelLength;
    }
    for (End end : bothEnds) {
        if (!hasEndPanel(context.input, end)) context.mesh.model.EndPanelLength[end] = 0;
    }
    return std::nullopt;
}

}  // namespace trelvapi
