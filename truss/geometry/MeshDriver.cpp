/*
 * Takes one layout through the stages of a mesh and answers with the first obstacle, or with none
 * when the layout holds. Panel lengths and pins are repeated until the bearing clips agree with
 * the first webs; then members are built, webs fitted and the result checked. The stages hand
 * their results on through the mesh records and one MeshPass, so each relies on those before it. A
 * final layout skips the checks that only serve to choose between layouts, but must still pass the
 * checks of pins and model.
 */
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

constexpr double tangentOf20Degrees = 0.363970234267487;

// Every step answers with the obstacle that the layout meets in it.
class MeshDriver {
public:
    MeshDriver(const MeshContext& context, Ridge ridge) : context(context), ridge(ridge) {}

    std::optional<MeshObstacle> generate() {
        begin();
        return take({&MeshDriver::settlePins, &MeshDriver::makeMembers, &MeshDriver::fitWebs,
                     &MeshDriver::checkPins, &MeshDriver::checkTrial, &MeshDriver::checkModel});
    }

private:
    using Step = std::optional<MeshObstacle> (MeshDriver::*)();

    // Stops at the first obstacle, so a step may count on all earlier ones having succeeded. Steps
    // call this themselves for their own parts.
    std::optional<MeshObstacle> take(std::initializer_list<Step> steps) {
        for (const Step step : steps) {
            if (const std::optional<MeshObstacle> obstacle = (this->*step)()) return obstacle;
        }
        return std::nullopt;
    }

    // The nodes and members of the mesh before stay for now: the clips look at them.
    void begin() {
        if (input.BearingLocation == BearingChords::notSet) {
            throw engineError(context.services, textNoBearingLocation);
        }
        // The longest panel is the first guess from which layMainPanels iterates. It is set once
        // for each mesh, so later clip passes go on from the length found before.
        model.MainPanelLength = sizes.MaxTopPanelLength;
        // Later steps set these offsets only for certain ends and chords, so old values would
        // otherwise enter the span to divide.
        model.ChordEndOffset = {};
        model.EndPanelLength = {};
        model.EndPanelOutOfRange = {};
        mesh.bearings.BearingOffset = {};
        // Meshes 21, 42, 63 and so on swap the colour. The count itself goes on from mesh to mesh.
        if (++model.MeshRunCount % meshesPerBlink == 0) {
            std::int32_t& colour = context.display.txtNbrTemplates.BackColor;
            colour = colour == white ? green : white;
        }
    }

    // A pedestal clip moves its pin with the angle of the first web, which moves with the pin.
    std::optional<MeshObstacle> settlePins() {
        // Each pass places everything anew with the web angles of the pass before. It ends without
        // an obstacle once followStarterWebs asks for no further pass; if the passes run out
        // first, the layout is refused.
        for (int number = 0; number < mostClipPasses; ++number) {
            const std::optional<MeshObstacle> obstacle =
                take({&MeshDriver::placeClips, &MeshDriver::divideSpan, &MeshDriver::divideEnds,
                      &MeshDriver::placePins, &MeshDriver::checkBearingPanels});
            if (obstacle || !followStarterWebs(model, input, chords, pass.StarterWebAngles)) return obstacle;
        }
        return MeshObstacle::bearingPanel;
    }

    std::optional<MeshObstacle> placeClips() { return placeClipsAnew(context, pass.StarterWebAngles); }

    std::optional<MeshObstacle> divideSpan() {
        // Must precede layMainPanels, which subtracts the top chord's left offset from the span.
        shiftVerticalWebs();
        if (const std::optional<MeshObstacle> unsettled = layMainPanels(context, pass)) return unsettled;
        // Main panels may fall short of the ridge's minimum by up to 3 in: with a minimum of 24, a
        // length of 21 passes and 20.9 does not.
        const bool isTooShortForRidge =
            isPitched(input.Profile) &&
            RidgePanelMinimum(input, context.properties) - ridgePanelAllowance > model.MainPanelLength;
        // layMainPanels also counts as settled when the length leaves its range, so MainPanelsFit
        // has to be asked separately. With a ridge that alone is no reason to refuse. The count of
        // the second chord is derived from the first and can fall below 0.
        if (isTooShortForRidge || (!pass.MainPanelsFit && !hasRidge(input.Profile)) ||
            pass.MainPanels[Chord::top] < 0 || pass.MainPanels[Chord::bottom] < 0) {
            return pass.MainPanelsFit ? MeshObstacle::mainPanelCount : MeshObstacle::mainPanelLength;
        }

        if (input.Profile == TrussProfile::scissors) return std::nullopt;  // bending changes every panel
        // A probe for pins only asks whether the main panels fit, without the limits for the other
        // panels.
        return mesh.request.PinProbe ? unless(pass.MainPanelsFit, MeshObstacle::mainPanelLength)
                                     : CheckPanelLengthLimits(mesh, sizes);
    }

    std::optional<MeshObstacle> divideEnds() {
        layEndPanels(context, pass);
        // Repeated after the end panels, so that the pins are placed with the camber shift at the
        // vertical webs.
        shiftVerticalWebs();
        // A final layout keeps its end panels even out of range, and its cantilever panels are not
        // laid out again.
        if (isFinal) return std::nullopt;
        const bool isOutOfRange = model.EndPanelOutOfRange[End::left] || model.EndPanelOutOfRange[End::right];
        if (isOutOfRange && !hasRidge(input.Profile)) return MeshObstacle::endPanelLength;
        return LayoutCantileverPanels(context);
    }

    void shiftVerticalWebs() {
        for (End end : bothEnds) {
            if (input[end].VerticalWeb)
                model.ChordEndOffset[EndChordToCode(Chord::top, end)] = mesh.request.CamberEndShift[end];
        }
    }

    std::optional<MeshObstacle> placePins() {
        // Comes first because it sizes and empties the node tables that the following calls fill.
        pass.EndPatterns = CountNodes(input, mesh, pass.MainPanels);
        if (const std::optional<MeshObstacle> obstacle = placeChordPins(context, pass)) return obstacle;
        if (const std::optional<MeshObstacle> obstacle = PlaceBearingPins(context)) return obstacle;
        if (const std::optional<MeshObstacle> obstacle = shapeRidge()) return obstacle;

        FinishNodeCoordinates(model);
        AdjustEndNodesForClips(context);
        // The answer is held back: on trial, a first web that does not clear its clip is reported
        // ahead of it.
        const std::optional<MeshObstacle> obstacle = SetStarterWebs(context);
        if (isOnTrial && !(starterWebClearsClip(End::left) && starterWebClearsClip(End::right)))
            return MeshObstacle::starterWeb;
        return obstacle;
    }

    std::optional<MeshObstacle> shapeRidge() {
        if (!hasRidge(input.Profile)) return std::nullopt;
        // CountNodes has cleared the ridge node, so it must be found again, even when the ridge is
        // then left straight.
        if (const std::optional<MeshObstacle> obstacle = findRidgeNode(context)) return obstacle;
        if (ridge == Ridge::leftStraight) return std::nullopt;
        return input.Profile == TrussProfile::scissors ? BuildScissors(context) : BuildRidge(context);
    }

    std::optional<MeshObstacle> checkBearingPanels() { return CheckEndPanelLengths(model, input, chords); }

    // The horizontal run of the first web, positive towards the middle at both ends: a right pin
    // at 300 with its neighbour at 290 gives -1 * (290 - 300) = 10.
    double starterWebRun(End end) const {
        const int pin = innerSupportNode(model, end);
        return inward(end) * (model.NodeX[pin + inward(end)] - model.NodeX[pin]);
    }

    bool starterWebClearsClip(End end) const {
        // The angle is measured from the vertical, so depth times tangent is the least run: a
        // depth of 4 in and a limit of 45 degrees ask for 4 in.
        const double tangent =
            std::tan(mesh.bearings.StarterWebAngleLimit[innerSlot(end)] * radiansPerDegree);
        return !input[end].IsTopChordBearing ||
               std::abs(mesh.bearings.BearingPinDepth[end] * tangent) <= std::abs(starterWebRun(end));
    }

    std::optional<MeshObstacle> makeMembers() {
        CountMembers(input, mesh, pass.MainPanels, pass.EndPatterns);
        // Tested before any member is built, as the tables are sized by now but still empty.
        if (!areMemberCountsAllowed(model.TopChordMemberCount, model.BottomChordMemberCount))
            return MeshObstacle::panelCount;
        // The order matters: validity and the slope of the last web are only looked at once the
        // members exist. A final layout gets its validity test in checkModel instead.
        if (!buildMembers(context.services, input, context.properties, model) ||
            (isOnTrial && !IsMeshValid(model, input)) || lastWebIsTooSteep()) {
            return MeshObstacle::starterWeb;
        }
        CentrePins(model);
        if (isOnTrial && (hasLongPanel(Chord::top) || hasLongPanel(Chord::bottom))) {
            model.InteriorPanelsFit = false;
            return MeshObstacle::panelLength;
        }
        return unless(fitsClearSpan(context), MeshObstacle::span);
    }

    bool lastWebIsTooSteep() const {
        // The web must lean at least 20 degrees from the vertical: for a pin depth of 3 in, its
        // run has to reach about 1.09 in. This holds for final layouts too.
        return input.RightEnd.IsTopChordBearing &&
               mesh.bearings.BearingPinDepth[End::right] * tangentOf20Degrees > starterWebRun(End::right);
    }

    bool hasLongPanel(Chord chord) const {
        return longestPanel(model, chord) > sizes.MaxTopPanelLength + longPanelAllowance[chord];
    }

    std::optional<MeshObstacle> fitWebs() {
        const SeriesWebAngles& angles = context.properties.WebAngles;
        if (isFinal) {
            // Without room for its webs, the end stays as it is.
            InsertVerticalWebs(context, {angles.SeriesWebAngle, angles.MinimumWebChordAngle});
        } else if (const std::optional<MeshObstacle> obstacle = fitTrialWebs()) {
            return obstacle;
        }

        const bool hasCantilever = input.LeftEnd.EndIsCantilevered() || input.RightEnd.EndIsCantilevered();
        // Matching the chord panels moves pins, and so can clips. The webs were measured before
        // that, so they are built again to take their lengths and directions from the new
        // positions.
        if (hasCantilever) MatchCantileverChordPanels(context);
        const bool pinsMoved = hasCantilever || bIsClipEndConfiguration(input, End::left) ||
                               bIsClipEndConfiguration(input, End::right);
        return unless(!pinsMoved || BuildWebMembers(context.services, input, context.properties, model),
                      MeshObstacle::verticalWeb);
    }

    // The layout of main panels and a scissors truss are only judged once their tubes are chosen.
    std::optional<MeshObstacle> fitTrialWebs() {
        // For the layout of main panels alone, missing room for the vertical webs is not held
        // against it, and the work goes on.
        if (const std::optional<MeshObstacle> obstacle = InsertVerticalWebs(context)) {
            showResultsNowAndThen(context);
            if (hasTemplate) return obstacle;
        }
        const bool isJudged = hasTemplate && input.Profile != TrussProfile::scissors;
        const std::optional<MeshObstacle> obstacle =
            CheckWebAngles(context, pass.EndPatterns, isJudged ? WebChecks::firstFailure : WebChecks::skip);
        if (isJudged) return obstacle;
        // The flags would otherwise make checkWebs refuse a scissors truss with a template, though
        // its angles are not judged yet.
        mesh.webAngles.clearAngleFlags();
        return std::nullopt;
    }

    std::optional<MeshObstacle> checkPins() { return unless(pinsKeepApart(), MeshObstacle::endPanelLength); }

    std::optional<MeshObstacle> checkTrial() {
        if (isFinal) return std::nullopt;
        // The webs come first, so their obstacle is the one reported when several rules are
        // broken.
        return take({&MeshDriver::checkWebs, &MeshDriver::checkPitchedChord, &MeshDriver::checkEndPieces});
    }

    std::optional<MeshObstacle> checkPitchedChord() {
        if (!isPitched(input.Profile) || ridge != Ridge::built) return std::nullopt;
        return CheckChordPanelLengths(model, sizes);
    }

    std::optional<MeshObstacle> checkEndPieces() {
        // Only segments at a cantilevered end have an end piece to test; all others pass.
        const auto fits = [&](Segment segment) {
            return !input[endOf(segment)].EndIsCantilevered() || endPieceFits(context, segment);
        };
        return unless(std::ranges::all_of(allSegments, fits), MeshObstacle::cantileverEndPiece);
    }

    std::optional<MeshObstacle> checkModel() {
        // Asked again for layouts on trial, since fitting the webs may have moved pins after the
        // first test.
        return unless(IsMeshValid(model, input), MeshObstacle::calculation);
    }

    bool pinsKeepApart() const {
        // Nodes two numbers apart are neighbours on one chord, so node 3 is the first with one
        // before it. The second apex node is exempt, as it shares its place with the first.
        for (int node = 3; node <= model.NodeCount; ++node) {
            if (isSecondApexNode(model, input, Chord::bottom, node)) continue;
            // After a pin at 120, the next must stand at 120.2 or beyond. The negated form also
            // refuses coordinates that are not numbers.
            if (!(model.NodeX[node] - closestPins >= model.NodeX[node - 2])) return false;
        }
        return true;
    }

    std::optional<MeshObstacle> checkWebs() {
        if (!hasTemplate) return std::nullopt;
        if (mesh.webAngles.anyAngleFails()) {
            showResultsNowAndThen(context);
            return MeshObstacle::webAngles;
        }
        mesh.webAngles.ShortWebFlag = WebsTooShort(model, input, context.properties.Series);
        if (!mesh.webAngles.ShortWebFlag) return std::nullopt;

        constexpr char tooShort[] = "One or more web(s) are too short. A mesh may not be possible.";
        quenmar::cListBox& list = context.display.lstOverLoaded;
        // Replaces the first row if there is one, so that layout after layout with short webs does
        // not lengthen the list.
        list.ListCount() == 0 ? list.AddItem(tooShort) : list.List(0, tooShort);
        return MeshObstacle::webLength;
    }

    const MeshContext& context;
    const Ridge ridge;
    const TrussInput& input = context.input;
    const PanelSizeLimits& sizes = context.properties.PanelSizes;
    const ChordGeometry& chords = context.chords;
    MeshRecords& mesh = context.mesh;
    TrussModel& model = mesh.model;

    // Members are initialised in the order of their declaration, so these flags must stay below
    // the references that they read.
    const bool hasTemplate = mesh.request.CurrentTemplate > 0;
    const bool isFinal = context.control.FixedLayoutDesigned;  // it has passed before, or is the user's
    const bool isOnTrial = hasTemplate && !isFinal;
    // Lives as long as the driver, which carries the web angles from one clip pass to the next and
    // the panel counts on to makeMembers.
    MeshPass pass;
};

}  // namespace

std::optional<MeshObstacle> GenerateMesh(const MeshContext& context, Ridge ridge) {
    return MeshDriver(context, ridge).generate();
}

}  // namespace trelvapi
