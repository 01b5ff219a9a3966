/*
 * Builds the mesh of one layout of a matched truss, and answers with the obstacle that stops it,
 * if there is one. MeshMatchedLayout prepares the inputs and runs MatchedMesh, which repeats its
 * steps until the bearing clips hold still: place the clips, fit the end panels and offsets, build
 * the model, check the webs. The steps hand on their results through the shared mesh records, the
 * model and the fixed layout state, so their order matters. After an obstacle the mesh is cleared
 * and refused.
 */
#include "MatchedMesh.h"

#include <algorithm>
#include <cmath>

#include "FixedLayoutMesh.h"
#include "MatchedLayout.h"
#include "MatchedPanelLists.h"
#include "truss/design/RunSteps.h"
#include "truss/geometry/Angles.h"
#include "truss/geometry/Cantilevers.h"
#include "truss/geometry/EndPanels.h"
#include "truss/geometry/Members.h"
#include "truss/geometry/MeshCounts.h"
#include "truss/geometry/MeshSteps.h"
#include "truss/geometry/PanelLengthChecks.h"
#include "truss/geometry/VerticalWebs.h"
#include "truss/geometry/WebAngles.h"
#include "truss/records/InputQuestions.h"
#include "truss/records/ModelQuestions.h"
#include "truss/services/ErrorTraps.h"

namespace trelvapi {
namespace {

// Every step answers with the obstacle that the layout meets in it.
class MatchedMesh {
public:
    MatchedMesh(const MeshContext& context, const MatchedLayout& layout, const MatchedPass& pass,
                FixedLayoutState& state)
        : context(context), layout(layout), pass(pass), state(state) {}

    std::optional<MeshObstacle> BuildMatchedMesh() {
        model.CentrePinTable = {};
        mesh.bearings.BearingOffset = {};
        ++model.MeshRunCount;
        if (const std::optional<MeshObstacle> obstacle = settleClips()) return obstacle;
        return unless(IsMeshValid(model, input), MeshObstacle::bearingPanel);
    }

private:
    // A pedestal clip moves its pin with the angle of the first web, which moves with the pin.
    std::optional<MeshObstacle> settleClips() {
        ByEnd<double> firstWebAngles;
        // A step runs only while none before it has met an obstacle. The web angles of one pass
        // place the clips of the next, and a layout that has not settled after the last pass is
        // refused.
        for (int number = 0; number < mostClipPasses; ++number) {
            std::optional<MeshObstacle> obstacle = placeClipsAnew(context, firstWebAngles);
            if (!obstacle) obstacle = fitEnds();
            if (!obstacle) obstacle = buildModel();
            if (!obstacle) obstacle = fitWebs();
            if (!obstacle) obstacle = CheckEndPanelLengths(model, input, chords);
            // followStarterWebs is asked only about a model without obstacles. When it answers
            // false, the empty obstacle reports success.
            if (obstacle || !followStarterWebs(model, input, chords, firstWebAngles)) return obstacle;
        }
        return MeshObstacle::bearingPanel;
    }

    std::optional<MeshObstacle> fitEnds() {
        const MatchedEndPanels ends{layout, pass, input, chords, context.properties.PanelSizes, mesh};
        if (!ends.SetEndPanelLengths()) return MeshObstacle::endPanelLength;

        // The offsets are worked out from the lengths in the template, so the end panels must be
        // fitted first.
        setChordEndOffsets();
        return isFinal ? std::nullopt : LayoutCantileverPanels(context, CantileverSlopes::realChords);
    }

    // Sets the offsets of the chord that does not bear at the left end, whose pins lie midway between the
    // other's.
    void setChordEndOffsets() {
        const Chord hanging = other(input.LeftEnd.bearingChord());
        model.MainPanelLength = layout.MatchedMainPanelLengths[EndChordToCode(hanging, End::left)];
        if (hanging == Chord::bottom) {
            BearingPinOffset(context, pass.PassCounters[Chord::bottom], PanelMeasure::alongTopChord);
        } else {
            TopChordEndOffsets();
        }
        // When the hanging chord bears at the right, the other one bears at the left only, and its
        // offset at the right is set here.
        if (hanging == input.RightEnd.bearingChord()) setOffsetAtRightEnd(other(hanging));
        // An end with a vertical web takes the shift of the request instead. This stays last,
        // since the steps above may set the same offsets.
        for (End end : bothEnds) {
            if (input[end].VerticalWeb)
                model.ChordEndOffset[EndChordToCode(Chord::top, end)] = mesh.request.CamberEndShift[end];
        }
    }

    // Sets the offset of a chord that bears at the left end only. A cantilever at the right begins at its
    // last pin.
    void setOffsetAtRightEnd(Chord chord) {
        const auto runOf = [&](End end, double length) {
            return length * std::cos(endSlope(chords, chord, end));
        };
        // The offset is what the panels leave of the design span. Five main panels with a run of
        // 24 and template runs of 30 and 36 make 186, so a span of 200 leaves 14.
        double x = pass.PassCounters[chord] *
                   runOf(End::left, layout.MatchedMainPanelLengths[EndChordToCode(chord, End::left)]);
        for (End end : bothEnds) x += runOf(end, mesh.currentTemplate().length(EndChordToCode(chord, end)));
        model.ChordEndOffset[EndChordToCode(chord, End::right)] = chords.DesignSpan - x;
    }

    // Walks along the top chord from its first pin, over the left template, the main panels and
    // the right template. What then remains of the design span is the offset at the right.
    void TopChordEndOffsets() {
        const LayoutTemplate& panels = mesh.currentTemplate();
        const auto runOf = [&](End end, double length) {
            return length * std::cos(endSlope(chords, Chord::top, end)) /
                   std::cos(angleBetweenChords(chords, end));
        };
        const double lean =
            mesh.bearings.BearingPinDepth[End::left] * std::sin(endSlope(chords, Chord::bottom, End::left));
        const double start = runOf(End::left, leadOverOtherChord(context, Chord::top) - lean);

        double x = start + runOf(End::left, panels.length(Segment::topLeft));
        for (int panel = 0; panel < pass.PassCounters[Chord::top]; ++panel) {
            // A panel that would end past the ridge takes the length of the right slope. From x =
            // 100 with a run of 24 it would end at 124, past a ridge at 120.
            const double beforeRidge = x + runOf(End::left, layout.MatchedMainPanelLengths[Segment::topLeft]);
            x = isPastRidge(beforeRidge)
                    ? x + runOf(End::right, layout.MatchedMainPanelLengths[Segment::topRight])
                    : beforeRidge;
        }
        x += runOf(End::right, panels.length(Segment::topRight));
        model.ChordEndOffset[Segment::topLeft] = start;
        model.ChordEndOffset[Segment::topRight] = chords.DesignSpan - x;
    }

    // A point up to 0.1 beyond the ridge still counts as before it, and a ridge distance of 0.1 or
    // less counts as no ridge.
    bool isPastRidge(double x) const {
        constexpr double tolerance = 0.1;  // inches
        return hasRidge(input.Profile) && input.RidgeDistance > tolerance &&
               x > input.RidgeDistance + tolerance;
    }

    // Builds the model once and, where the match needs it, a second time with the first web
    // shifted. The shift is measured on the points of the first build, so that build cannot be
    // left out.
    std::optional<MeshObstacle> buildModel() {
        endPatterns = CountNodes(input, mesh, pass.PassCounters);
        FixedPanels panels = buildMatchedPanels(context, layout, pass.PassCounters, endPatterns);
        if (!areMemberCountsAllowed(panels.PanelLists[Chord::top].size(),
                                    panels.PanelLists[Chord::bottom].size()))
            return MeshObstacle::panelCount;

        const MeshObstacle obstacle =
            hasRidge(input.Profile) ? MeshObstacle::ridge : MeshObstacle::starterWeb;
        if (!BuildFixedLayoutMesh(context, state, panels)) return obstacle;
        if (input.Matching != MatchingMode::leftEnd && input.Profile != TrussProfile::parallel &&
            !input.LeftEnd.VerticalWeb) {
            panels.FirstWeb += input.Matching == MatchingMode::rightEnd ? RightEndWebShift() : centreShift();
            if (!BuildFixedLayoutMesh(context, state, panels)) return obstacle;
        }
        return unless(IsMeshValid(model, input) && fitsClearSpan(context), MeshObstacle::span);
    }

    // By how much the bottom chord must move to the right, for the last web to stand as in the other truss.
    double RightEndWebShift() const {
        const auto lastWebRun = [](const ByChord<PanelPoints>& points) {
            const auto& [top, bottom] = points.entries;
            // The last point is the end of the chord, and the one before it the outermost pin. If
            // the last web runs 10 here and 7 in the other truss, a level bottom chord moves 3 to
            // the right and the web then runs 7.
            return top[top.last() - 1].x - bottom[bottom.last() - 1].x;
        };
        return (lastWebRun(state.Points) - lastWebRun(layout.MatchedPanels)) /
               std::cos(endSlope(chords, Chord::bottom, End::right));
    }

    // By how much the pins of a matched centre must move.
    double centreShift() const {
        // Slot 2 is 0 when there is a single pin, so the larger of the two slots is the inner pin.
        const int leftPin = 1 + std::max(state.panels.BearingPins[1], state.panels.BearingPins[2]);
        // Lays the left bearing pins of both trusses on each other: adding origin turns an x of
        // the other truss into one of this truss.
        const double origin =
            state.Points[input.LeftEnd.bearingChord()][leftPin].x - MatchBearingPinX(layout, End::left);
        const auto offsetOf = [&](Chord chord) {
            const double wanted = origin + MatchedZoneBoundaryX(layout, chord, End::right);
            const auto distance = [&](const FixedLayoutPoint& point) { return std::abs(point.x - wanted); };
            return std::ranges::min(state.Points[chord], {}, distance).x - wanted;
        };
        // Only the difference between the chords is corrected. If the nearest top point lies 2 too
        // far right and the bottom one 0.5, the bottom moves by 1.5, and both are then off by the
        // same 2.
        return offsetOf(Chord::top) - offsetOf(Chord::bottom);
    }

    std::optional<MeshObstacle> fitWebs() {
        const std::optional<MeshObstacle> noRoom = InsertVerticalWebs(context);
        // In the final design, a vertical web without room does not stop the mesh.
        if (noRoom && !isFinal) return giveUp(*noRoom);

        const std::optional<MeshObstacle> obstacle =
            CheckWebAngles(context, endPatterns, WebChecks::firstFailure);
        if (bIsClipEndConfiguration(input, End::left) || bIsClipEndConfiguration(input, End::right))
            BuildWebMembers(context.services, input, context.properties, model);
        // Before the final design, and with a template number above 0, a failing angle refuses the
        // layout whatever CheckWebAngles answered. Otherwise that answer stands.
        const bool isJudged = !isFinal && mesh.request.CurrentTemplate > 0;
        return isJudged && mesh.webAngles.anyAngleFails() ? giveUp(MeshObstacle::webAngles) : obstacle;
    }

    std::optional<MeshObstacle> giveUp(MeshObstacle obstacle) const {
        showResultsNowAndThen(context);
        return obstacle;
    }

    // Members are set in the order of their declaration, and those below read from context. It
    // must stay above them, and mesh above model.
    const MeshContext& context;
    const MatchedLayout& layout;
    const MatchedPass& pass;
    FixedLayoutState& state;

    const TrussInput& input = context.input;
    const ChordGeometry& chords = context.chords;
    MeshRecords& mesh = context.mesh;
    TrussModel& model = mesh.model;
    const bool isFinal = context.control.FixedLayoutDesigned;

    // Set by buildModel and read by fitWebs in the same pass.
    ByEnd<bool> endPatterns;
};

}  // namespace

std::optional<MeshObstacle> MeshMatchedLayout(const DesignContext& context, const MatchedLayout& layout,
                                              const MatchedPass& pass, FixedLayoutState& state) {
    MeshRecords& mesh = context.run.mesh;
    mesh.obstacle.reset();
    const auto obstacle = withMeshContext(context, [&](const MeshContext& entered) {
        // MatchedMesh keeps a reference to the context that comes from here, so prepared has to
        // live until the build is over.
        const PreparedMeshInputs prepared(entered);
        return trapped(
            context.services,
            [&] { return MatchedMesh(prepared.context(), layout, pass, state).BuildMatchedMesh(); },
            [](const platform::Error& error) -> std::optional<MeshObstacle> {
                // Errors with negative numbers go on to the caller. Others, such as a place that
                // the other layout does not have, only refuse this layout.
                if (error.number < 0) throw error;
                return MeshObstacle::calculation;
            });
    });
    if (obstacle) {
        ClearMesh(mesh.model);
        mesh.refuse(*obstacle);
        return obstacle;
    }
    if (isPitched(context.job.input.Profile)) {
        const auto tooLong = CheckChordPanelLengths(mesh.model, context.run.properties.PanelSizes);
        if (tooLong) mesh.refuse(*tooLong);
    }
    return std::nullopt;
}

}  // namespace trelvapi
