#include "MeshDriver.h"

#include <algorithm>
#include <cmath>

#include "Cantilevers.h"
#include "Members.h"
#include "MeshCounts.h"
#include "MeshPass.h"
#include "MeshQuestions.h"
#include "MeshSteps.h"
#include "NodeCoordinates.h"
#include "PanelLengthChecks.h"
#include "QWVirtualForms/cListBox.h"
#include "TextNumbers.h"
#include "VerticalWebs.h"
#include "WebAngles.h"
#include "truss/records/InputQuestions.h"
#include "truss/records/ModelQuestions.h"
#include "truss/services/ErrorTraps.h"

namespace trelvapi {

namespace {

constexpr int meshesPerBlink = 21;
constexpr std::int32_t white = 0xFFFFFF, green = 0x00FF00;

// Inches
constexpr double ridgePanelAllowance = 3;
constexpr ByChord<double> longPanelAllowance{5, 4};
constexpr double closestPins = 0.2;
constexpr double cutoffTolerance = 0.01;

constexpr double tangentOf20Degrees = 0.363970234267487;

// Every step answers whether the layout is still in the running.
class MeshDriver {
public:
    MeshDriver(const MeshContext& context, Ridge ridge) : context(context), ridge(ridge) {}

    std::optional<MeshObstacle> generate() {
        begin();
        if (!settlePins() || !makeMembers() || !fitWebs() || !passesLastChecks()) return ahead;
        if (!IsMeshValid(model, input)) return MeshObstacle::calculation;
        return std::nullopt;
    }

private:
    // The nodes and members of the mesh before stay for now: the clips look at them.
    void begin() {
        if (input.BearingLocation == BearingChords::notSet) {
            throw engineError(context.services, textNoBearingLocation);
        }
        model.MeshFailed = false;
        model.MainPanelLength = sizes.MaxTopPanelLength;
        model.ChordEndOffset = {};
        model.EndPanelLength = {};
        model.EndPanelOutOfRange = {};
        mesh.bearings.BearingOffset = {};
        if (++model.MeshRunCount % meshesPerBlink == 0) {
            std::int32_t& colour = context.display.txtNbrTemplates.BackColor;
            colour = colour == white ? green : white;
        }
    }

    // A pedestal clip moves its pin with the angle of the first web, which moves with the pin.
    bool settlePins() {
        for (int number = 0; number < mostClipPasses; ++number) {
            if (!placeClips() || !divideSpan() || !divideEnds() || !placePins()) return false;
            ahead = MeshObstacle::bearingPanel;
            const bool anglesMoved = CheckEndPanelLengths(context, pass.StarterWebAngles);
            if (model.MeshFailed) return false;
            if (!anglesMoved) return true;
        }
        return false;
    }

    bool placeClips() {
        ahead = MeshObstacle::bearingClips;
        return placeClipsAnew(context, pass.StarterWebAngles);
    }

    bool divideSpan() {
        ahead = MeshObstacle::mainPanelLength;
        shiftVerticalWebs();
        if (!layMainPanels(context, pass)) return false;
        if (isPitched(input.Profile) &&
            RidgePanelMinimum(input, context.properties) - ridgePanelAllowance > model.MainPanelLength) {
            return false;
        }
        if (model.MeshFailed && !hasRidge(input.Profile)) return false;
        if (pass.MainPanels[Chord::top] < 0 || pass.MainPanels[Chord::bottom] < 0) return false;

        if (!mesh.request.PinProbe) CheckPanelLengthLimits(context);
        if (input.Profile == TrussProfile::scissors) model.MeshFailed = false;  // bending changes every panel
        return !model.MeshFailed || isFinal || (hasRidge(input.Profile) && !hasTemplate);
    }

    bool divideEnds() {
        ahead = MeshObstacle::endPanelLength;
        layEndPanels(context, pass);
        shiftVerticalWebs();
        if (!isFinal) {
            const bool isOutOfRange =
                model.EndPanelOutOfRange[End::left] || model.EndPanelOutOfRange[End::right];
            if (isOutOfRange && !hasRidge(input.Profile)) return false;
            if (!model.MeshFailed) ahead = MeshObstacle::cantileverPanels;
            LayoutCantileverPanels(context);
        }
        return !model.MeshFailed;
    }

    void shiftVerticalWebs() {
        for (End end : bothEnds) {
            if (input[end].VerticalWeb)
                model.ChordEndOffset[EndChordToCode(Chord::top, end)] = mesh.request.CamberEndShift[end];
        }
    }

    bool placePins() {
        ahead = MeshObstacle::endPanelLength;
        pass.EndPatterns = CountNodes(context, pass.MainPanels);
        if (!placeChordPins(context, pass)) return markFailed();
        if (!PlaceBearingPins(context)) return false;
        if (hasRidge(input.Profile) && !shapeRidge()) return markFailed();

        FinishNodeCoordinates(model);
        AdjustEndNodesForClips(context);
        ahead = MeshObstacle::starterWeb;
        SetStarterWebs(context);
        return !isOnTrial || (starterWebClearsClip(End::left) && starterWebClearsClip(End::right));
    }

    bool shapeRidge() {
        ahead = MeshObstacle::ridge;
        if (!findRidgeNode(context)) return false;
        if (ridge == Ridge::leftStraight) return true;
        return input.Profile == TrussProfile::scissors ? BuildScissors(context) : BuildRidge(context);
    }

    double starterWebRun(End end) const {
        const int pin = innerSupportNode(model, end);
        return inward(end) * (model.NodeX[pin + inward(end)] - model.NodeX[pin]);
    }

    bool starterWebClearsClip(End end) const {
        const double tangent =
            std::tan(mesh.bearings.StarterWebAngleLimit[innerSlot(end)] * radiansPerDegree);
        return !input[end].IsTopChordBearing ||
               std::abs(mesh.bearings.BearingPinDepth[end] * tangent) <= std::abs(starterWebRun(end));
    }

    bool makeMembers() {
        ahead = MeshObstacle::panelCount;
        CountMembers(context, pass.MainPanels, pass.EndPatterns);
        if (!areMemberCountsAllowed(model.TopChordMemberCount, model.BottomChordMemberCount)) return false;
        ahead = MeshObstacle::starterWeb;
        if (!BuildWebMembers(context)) return markFailed();
        if (!BuildTopChordMembers(context) || !BuildBottomChordMembers(context)) return false;
        if (isOnTrial && !IsMeshValid(model, input)) return false;
        if (input.RightEnd.IsTopChordBearing &&
            mesh.bearings.BearingPinDepth[End::right] * tangentOf20Degrees > starterWebRun(End::right)) {
            return false;
        }
        ahead = MeshObstacle::panelLength;
        CentrePins(model);
        if (isOnTrial && (hasLongPanel(Chord::top) || hasLongPanel(Chord::bottom))) {
            model.InteriorPanelsFit = false;
            return false;
        }
        ahead = MeshObstacle::span;
        return fitsClearSpan(context);
    }

    bool hasLongPanel(Chord chord) const {
        return longestPanel(model, chord) > sizes.MaxTopPanelLength + longPanelAllowance[chord];
    }

    bool fitWebs() {
        ahead = MeshObstacle::verticalWeb;
        if (isFinal) {
            const SeriesWebAngles& angles = context.properties.WebAngles;
            InsertVerticalWebs(context, {angles.SeriesWebAngle, angles.MinimumWebChordAngle});
        } else {
            if (!InsertVerticalWebs(context)) {
                showResultsNowAndThen(context);
                if (hasTemplate) return false;
            }
            checkWebAngles();
        }

        const bool hasCantilever = input.LeftEnd.EndIsCantilevered() || input.RightEnd.EndIsCantilevered();
        if (hasCantilever) MatchCantileverChordPanels(context);
        const bool pinsMoved = hasCantilever || bIsClipEndConfiguration(input, End::left) ||
                               bIsClipEndConfiguration(input, End::right);
        return !pinsMoved || BuildWebMembers(context) || markFailed();
    }

    // The layout of main panels and a scissors truss are only judged once their tubes are chosen.
    void checkWebAngles() {
        const bool isJudged = hasTemplate && input.Profile != TrussProfile::scissors;
        CheckWebAngles(context, pass.EndPatterns, isJudged ? WebChecks::firstFailure : WebChecks::skip);
        if (isJudged) return;
        mesh.webAngles.clearAngleFlags();
        model.MeshFailed = false;
    }

    bool passesLastChecks() {
        ahead = MeshObstacle::endPanelLength;
        if (!pinsKeepApart()) return markFailed();
        if (isFinal) return true;
        if (hasTemplate && !websCanBeMade()) return false;
        if (isPitched(input.Profile) && ridge == Ridge::built) {
            ahead = MeshObstacle::ridgePanelLength;
            CheckChordPanelLengths(context);
            if (model.MeshFailed) return false;
        }
        ahead = MeshObstacle::cantileverEndPiece;
        return std::ranges::all_of(allSegments, [&](Segment segment) { return endPieceFits(segment); });
    }

    bool pinsKeepApart() const {
        for (int node = 3; node <= model.NodeCount; ++node) {
            if (isSecondApexNode(model, input, Chord::bottom, node)) continue;
            if (!(model.NodeX[node] - closestPins >= model.NodeX[node - 2])) return false;
        }
        return true;
    }

    bool websCanBeMade() {
        ahead = MeshObstacle::webAngles;
        if (mesh.webAngles.anyAngleFails()) {
            showResultsNowAndThen(context);
            return false;
        }
        ahead = MeshObstacle::webLength;
        if (!WebsTooShort(context)) return true;

        constexpr char tooShort[] = "One or more web(s) are too short. A mesh may not be possible.";
        quenmar::cListBox& list = context.display.lstOverLoaded;
        list.ListCount() == 0 ? list.AddItem(tooShort) : list.List(0, tooShort);
        return false;
    }

    bool endPieceFits(Segment segment) const {
        if (!input[endOf(segment)].EndIsCantilevered()) return true;
        const double length = model.MemberLength[EndMember(model, chordOf(segment), endOf(segment))];
        return length >= chords.ChordCutoff[segment] - cutoffTolerance &&
               length <= chords.ChordCutoffMaximum[segment] + cutoffTolerance;
    }

    bool markFailed() {
        model.MeshFailed = true;
        return false;
    }

    const MeshContext& context;
    const Ridge ridge;
    const TrussInput& input = context.input;
    const PanelSizeLimits& sizes = context.properties.PanelSizes;
    ChordGeometry& chords = context.chords;
    MeshRecords& mesh = context.mesh;
    TrussModel& model = mesh.model;

    const bool hasTemplate = mesh.request.CurrentTemplate > 0;
    const bool isFinal = context.control.FixedLayoutDesigned;  // it has passed before, or is the user's
    const bool isOnTrial = hasTemplate && !isFinal;
    MeshPass pass;
    MeshObstacle ahead = MeshObstacle::calculation;  // what a refusal by the step in hand is put down to
};

}  // namespace

std::optional<MeshObstacle> GenerateMesh(const MeshContext& context, Ridge ridge) {
    return MeshDriver(context, ridge).generate();
}

}  // namespace trelvapi
