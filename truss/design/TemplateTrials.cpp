/*
 * Designs a template's layouts one at a time and judges after each whether more are worth making.
 * DesignLayout sorts a trial by its outcome: a designed layout is kept if it works or has its
 * overload compared with the last one, while a refused mesh is checked for lengths already passed
 * and for angles that keep failing. The verdicts gather in flags that the caller reads after each
 * trial. Those flags and counts carry over from trial to trial, so one object serves one template,
 * with its lengths tried from the longest down.
 */
#include "TemplateTrials.h"

#include <algorithm>
#include <array>

#include "Accelerators.h"
#include "HopelessLayouts.h"
#include "RunSteps.h"
#include "SetUpDesign.h"
#include "TemplateRules.h"
#include "truss/records/ModelQuestions.h"
#include "truss/services/ErrorTraps.h"

namespace trelvapi {
namespace {

// After the first mesh, so a trial meshes at most three times.
constexpr int mostRemeshes = 2;
constexpr int mostBendingCalls = 2;
constexpr int mostRefusals = 3;  // in a row

// Whether the obstacle goes, or comes, as a free panel of the template gets another length.
bool isOfPanelLengths(MeshObstacle obstacle) {
    using enum MeshObstacle;
    constexpr std::array ofLengths{mainPanelLength,  endPanelLength, cantileverPanels, ridge, bearingPanel,
                                   ridgePanelLength, drill};
    return std::ranges::find(ofLengths, obstacle) != ofLengths.end();
}

// Whether a part beyond a support is overloaded, and another mesh would lay other panels there.
bool wantsOtherCantilever(const TrussInput& input, const CantileverRuns& runs) {
    return std::ranges::any_of(bothEnds, [&](End end) {
        const CantileverRun& run = runs[EndChordToCode(input[end].bearingChord(), end)];
        return run.CantileverSkipMainLayout && run.hasMainPanelsOnly();
    });
}

}  // namespace

void TemplateTrials::DesignLayout(Trial trial) {
    // The flags last through the remeshes of one trial, which are there to answer them, but must
    // not reach the next trial.
    for (CantileverRun& run : mesh.cantilevers) run.CantileverSkipMainLayout = false;
    // Counted in advance; meshAndSetUp sets it back to 0 once a mesh can be analysed.
    ++FailedTrialCount;
    isAbandoned = false;

    const auto breakOff = [&](const platform::Error& error) {
        // Negative numbers go on up to the caller. Other errors cost only this trial: the mesh is
        // cleared and the search continues.
        if (error.number < 0) throw error;
        search.lastError = error;
        ClearMesh(model);
        return Outcome::brokenOff;
    };
    const auto attempt = [&] {
        return trapped(
            context.services, [&] { return meshAndSetUp(); }, breakOff);
    };
    Outcome outcome = attempt();
    for (int remesh = 0; remesh < mostRemeshes; ++remesh) {
        if (outcome != Outcome::designed || !wantsOtherCantilever(input, mesh.cantilevers)) break;
        outcome = attempt();
    }

    if (outcome == Outcome::designed) return judgeDesign(trial);
    model.DesignPasses = false;
    if (outcome == Outcome::endPanelOutOfRange) keepsVarying = true;
    // With a fixed pin the lengths are not chosen by keepsVarying, so a refusal teaches nothing
    // here.
    if (outcome == Outcome::refused && !input.FixedPin) noteRefusal(trial);
}

TemplateTrials::Outcome TemplateTrials::meshAndSetUp() {
    const std::optional<MeshObstacle> obstacle = MeshTruss(context);
    // Asked before the obstacle, so that an end panel out of range keeps the lengths varying even
    // if the mesh was refused as well.
    if (model.EndPanelOutOfRange[End::left] || model.EndPanelOutOfRange[End::right])
        return Outcome::endPanelOutOfRange;
    if (obstacle || !canBeBuilt()) return Outcome::refused;

    FailedTrialCount = 0;
    analyseMesh(context);
    SetUpDesign(context, SetUp::untilTooWeak);
    if (hasFailed(control)) return Outcome::brokenOff;

    judgeTrial(context);
    const bool isScissors = input.Profile == TrussProfile::scissors;
    if (isScissors && !context.options.FixedLayoutRequested && !failsByRatio(control))
        control.DesignStopFlag = true;
    return Outcome::designed;
}

bool TemplateTrials::canBeBuilt() {
    const bool isForbidden = search.endPanels.forbids(context);
    ApplyCamber(context);
    // Scissors trusses leave here, with their camber applied but without the tests of the end
    // panel and of drilling.
    if (input.Profile == TrussProfile::scissors) return true;
    if (isForbidden) mesh.refuse(MeshObstacle::endPanelLength);
    return !hasLayoutFailure(mesh) && canBeDrilled(context);
}

void TemplateTrials::judgeDesign(Trial trial) {
    checkTrialWebs(context);
    // The count rises only with the switch on, so the costly question is put to the first two
    // designed layouts. Giving up here does not stop the judging: this layout may still be kept.
    if (context.options.EndPatternSwitch && HeavyBendingCalls++ < mostBendingCalls &&
        hasCombinedBendingOverload(context)) {
        abandon();
    }
    if (!model.DesignPasses || mesh.webAngles.anyAngleFails()) return noteOverload(trial);
    search.keepIfBest(mesh, {Reached::works});
    BuildPanelLayoutText(context);
}

void TemplateTrials::noteOverload(Trial trial) {
    search.endPanels.LogOverloadedEndPanels(context);
    // A layout may come here with its members passing, because the angle of a web fails.
    model.DesignPasses = false;

    const std::optional<ControllingPart> part = roundedForTrials(control.controlling);
    const double ratio = ratioOfTrial(part);
    const Attempt attempt{Reached::isTooWeak, ratio};
    // An attempt equal to the failed one already kept is not offered again, so the earlier layout
    // stays.
    if (part && !(search.failed && search.failed->attempt == attempt)) search.keepIfBest(mesh, attempt);
    // A check without any capacity tells of a bad shape, not of a weak truss; so does the end piece of a
    // chord, which other panels may leave shorter.
    const bool isEndPiece = part && part->part == TrussPart::panel && EndMemberNode(model, part->number);
    search.weakTrials += ratio < largestPercent && !isEndPiece;

    if (trial == Trial::firstLength) keepsVarying = true;
    // The same part controlling twice running shows that this panel's length does not help. A
    // first length has no such test, as it follows another sweep.
    if (trial == Trial::laterLength && part == previous && ratio < largestPercent) keepsVarying = false;
    previous = part;

    if (keepsVarying && CheckOverloadPercent(context)) {
        keepsVarying = false;
        abandon();
    }
}

void TemplateTrials::noteRefusal(Trial trial) {
    if (trial == Trial::firstLength) {
        previous.reset();
        keepsVarying = true;
    }
    // The lengths have passed through those that can be meshed.
    const bool isByLengths = mesh.obstacle && isOfPanelLengths(*mesh.obstacle);
    // `previous` is set once a layout of this sweep was analysed, and the lengths only get shorter
    // from there.
    if (isByLengths && previous) keepsVarying = false;
    if (isByLengths || !keepsVarying) return;

    const WebAngleResults& webs = mesh.webAngles;
    // Refusals by lengths were counted too, though they left above. The count starts again at 0,
    // which gives the next sweep its own three.
    if (FailedTrialCount >= mostRefusals && !input.LeftEnd.VerticalWeb && !input.RightEnd.VerticalWeb) {
        FailedTrialCount = 0;
        keepsVarying = false;
    } else if ((webs.WebChordAngleFlag &&
                WebChordRepeat.comesOnceTooOften(webs.WebChordFailureAngle, webs.WebChordFailureNode)) ||
               (webs.WebPairAngleFlag &&
                WebPairRepeat.comesOnceTooOften(webs.WebPairFailureAngle, webs.WebPairFailureNode))) {
        keepsVarying = false;
    }
}

bool TemplateTrials::Repeat::comesOnceTooOften(double failedAngle, int failedNode) {
    // The same angle at the same node gives 1, 2, 3 and answers true at the third; another node or
    // angle starts again at 1. The match is exact, without a tolerance.
    count = failedAngle == angle && failedNode == node ? count + 1 : 1;
    angle = failedAngle;
    node = failedNode;
    return count >= mostRefusals;
}

}  // namespace trelvapi
