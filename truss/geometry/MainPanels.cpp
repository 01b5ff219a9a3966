// How many main panels a chord takes, and how long they are.
#include <algorithm>
#include <cmath>

#include "MeshPass.h"
#include "platform/Numbers.h"

namespace trelvapi {

namespace {

constexpr int mostIterations = 51;

// Inches
constexpr double settledChange = 0.00001;
constexpr double rangeAllowance = 5;  // beyond the series' limits, while the length is still on its way

// Solves for the length of the main panels, which goes round in a circle: the template's panels are formulas
// of it, and where the right end bears on the other chord, the last pin lies half a panel short of it.
class MainPanelSolver {
public:
    MainPanelSolver(const MeshContext& context, Chord chord)
        : context(context),
          chord(chord),
          rightOffset(model.ChordEndOffset[EndChordToCode(chord, End::right)]) {}

    int panels = 0;
    bool isInRange = false;  // the length, with some allowance

    // Solves for the length. Answers whether it settles, or leaves the range before.
    bool solve() {
        rightOffset = context.input.RightEnd.VerticalWeb && chord == Chord::top
                          ? request.CamberEndShift[End::right]
                          : 0;
        bool offsetMoves = stopsShortOfBearing();
        if (offsetMoves) rightOffset = offsetBefore(sizes.MaxTopPanelLength);

        const double fewest =
            std::max<double>(lengthBetweenEndPins() / sizes.MaxTopPanelLength, request.BasePanelCount);
        panels = platform::toInt16(std::ceil(fewest)) + request.MainPanelIncrement -
                 request.TemplateReduction - layout.panelCount(chord);

        for (int iteration = 1; iteration <= mostIterations; ++iteration) {
            const double lengthBefore = model.MainPanelLength, offsetWas = rightOffset;
            isInRange = divide();
            if (!isInRange) return true;

            if (chord == Chord::top && rightOffset == 0) offsetMoves = false;
            if (offsetMoves) rightOffset = offsetBefore(model.MainPanelLength);
            const double change =
                std::max(std::abs(model.MainPanelLength - lengthBefore), std::abs(rightOffset - offsetWas));
            if (change <= settledChange && iteration < mostIterations) return true;
        }
        return chord == Chord::bottom;
    }

private:
    bool stopsShortOfBearing() const {
        return context.input.RightEnd.bearingChord() != chord && !context.input.RightEnd.VerticalWeb;
    }

    // The distance from the chord's last pin to the right bearing pin.
    double offsetBefore(double panel) const {
        const double half = panel / 2 - request.CutoffIncrease[End::right];
        const double lean =
            context.mesh.bearings.BearingPinDepth[End::right] * chords.ChordSlopeSin[Segment::bottomLeft];
        if (chord == Chord::bottom) return (half - lean) * cosine();
        return std::max(0.0, (half + lean / chords.ChordSlopeDifferenceCos[End::right]) * cosine());
    }

    double cosine() const { return chords.ChordSlopeCos[EndChordToCode(chord, End::left)]; }

    double lengthBetweenEndPins() const {
        const double leftOffset = chord == Chord::top ? model.ChordEndOffset[Segment::topLeft] : 0;
        return (chords.DesignSpan - rightOffset - leftOffset) / cosine();
    }

    // Panel lengths count along the chord that bears at the left end.
    bool divide() {
        if (request.CurrentTemplate > 0) TemplateOffset(layout, model.MainPanelLength);
        if (panels <= 0) return false;
        const double scale =
            chord == context.input.LeftEnd.bearingChord() ? 1 : chords.ChordSlopeDifferenceCos[End::left];
        model.MainPanelLength = (scale * lengthBetweenEndPins() - layout.length(chord)) / panels;
        return model.MainPanelLength <= sizes.MaxTopPanelLength + rangeAllowance &&
               model.MainPanelLength >= sizes.MinimumMainPanelSize - rangeAllowance;
    }

    const MeshContext& context;
    const ChordGeometry& chords = context.chords;
    const PanelSizeLimits& sizes = context.properties.PanelSizes;
    const MeshRequest& request = context.mesh.request;
    LayoutTemplate& layout = context.mesh.currentTemplate();
    TrussModel& model = context.mesh.model;
    const Chord chord;
    double& rightOffset;
};

}  // namespace

Chord startingChord(const TrussInput& input) {
    const TrussEndInput &left = input.LeftEnd, &right = input.RightEnd;
    const bool onTop =
        left.IsTopChordBearing || (left.VerticalWeb && (right.IsTopChordBearing || right.VerticalWeb));
    return onTop ? Chord::top : Chord::bottom;
}

std::optional<MeshObstacle> layMainPanels(const MeshContext& context, MeshPass& pass) {
    const Chord chord = startingChord(context.input);
    MainPanelSolver solver(context, chord);
    const bool isSettled = solver.solve();

    const LayoutTemplate& layout = context.mesh.currentTemplate();
    pass.MainPanelsFit = solver.isInRange;
    pass.MainPanels[chord] = solver.panels;
    pass.MainPanels[other(chord)] =
        solver.panels + layout.panelCount(chord) - 1 - layout.panelCount(other(chord));
    return unless(isSettled, MeshObstacle::mainPanelCount);
}

}  // namespace trelvapi
