// The design run of a truss whose panels are matched to another.
#include "MatchTexts.h"
#include "MatchedDepths.h"
#include "MatchedDesign.h"
#include "MatchedSearch.h"
#include "Tell.h"
#include "truss/design/AutomatedAnalysis.h"
#include "truss/design/RunStart.h"
#include "truss/design/RunSteps.h"
#include "truss/records/ModelQuestions.h"
#include "truss/services/ErrorTraps.h"

namespace trelvapi {
namespace {

// Inches by which a truss may exceed the other one without a question
constexpr double spanAllowance = 6, spacingAllowance = 1;

// Gives the common start of a run the texts and steps of a matched design. The search is handed in
// from outside because the template counts and first layout made here are used again after the
// return.
std::optional<RunStop> ReadDesignInputs(const DesignContext& context, MatchedDepths& depths,
                                        MatchedSearch& search) {
    // The limits of the panels go by the depths, which must therefore be settled before the properties.
    const auto takeDepths = [&]() -> std::optional<RunStop> {
        // The flag is written either way: depths that match clear it, and others set it and end
        // the start with an input stop.
        context.run.control.DesignStopFlag = !depths.MatchEndDepths();
        if (!context.run.control.DesignStopFlag) return std::nullopt;
        return RunStop{StopReason::input};
    };
    // Never stops the run, whatever comes of the mesh; runMatchedDesign() asks hasValidMesh()
    // later.
    const auto firstLayout = [&] {
        search.meshFirstLayout();
        return std::nullopt;
    };
    return startRun(context, {.textOfNoHardware = textMatchInputsUnread,
                              .textOfUnsuitableSlopes = textMatchNeedsLevelChord,
                              .textOfErrorInReset = textErrorInMatchReset,
                              .textOfErrorInInput = textErrorInMatchInput,
                              .textOfErrorInProperties = textErrorInMatchProperties,
                              .textOfErrorInTemplates = textErrorInMatchTemplates,
                              .textOfErrorInFirstLayout = textErrorInFirstMatchedMesh,
                              .afterInput = takeDepths,
                              .afterTemplates = [&] { search.PrepareTemplateCounts(); },
                              .firstLayout = firstLayout});
}

// The other truss's panels may be too long for one that carries more.
bool userCancels(const DesignContext& context, const Match& match) {
    Services& services = context.services;
    const bool isLonger = context.job.chords.DesignSpan - spanAllowance > match.matchTo.MatchSpan;
    const bool isSpacedWider = match.CurrentSnapshot.input.ApplicationOCSpacing - spacingAllowance >
                               match.MatchToSnapshot.input.ApplicationOCSpacing;
    return (isLonger && cancels(services, textLongerThanMatch)) ||
           (isSpacedWider && cancels(services, textSpacedWiderThanMatch));
}

std::optional<RunStop> runMatchedDesign(const DesignContext& context, const Match& match,
                                        MatchedDepths& depths) {
    Services& services = context.services;
    RunControl& control = context.run.control;
    context.view.clearPicture();

    MatchedSearch search(context, match.layout);
    if (std::optional<RunStop> stop = ReadDesignInputs(context, depths, search)) return stop;
    // Errors and a user's stop can also stand in the control without a stop being returned. The
    // errors are asked first, so they win when both are present.
    if (control.DesignErrorCount > 0) return RunStop{StopReason::error};
    if (control.DesignStopFlag) return RunStop{StopReason::user};
    if (userCancels(context, match)) {
        control.DesignStopFlag = true;
        return RunStop{StopReason::user, services.texts.caption(textMatchStopped)};
    }
    context.view.pauseAfterStage();

    // Without a valid first mesh this stage is skipped and the search starts directly. With one,
    // any stop it returns ends the run before the search.
    if (hasValidMesh(context)) {
        const std::optional<RunStop> stop = designFirstLayout(
            context, platform::boxInformation, [&] { return tell(services, textMatchedCamberFailed); });
        control.DesignStopFlag = stop.has_value();
        if (stop) return stop;
    }

    context.form.cmdStopDesignProcess.Enabled = true;
    // An error thrown in the search becomes a stop, and is also counted in the control, because
    // hasFailed() below judges by the control. On a failure, the result of reportFailure()
    // replaces the stop of the search.
    const std::optional<RunStop> stop = trapped(
        services, [&] { return search.RunMatchedLayoutSearch(); },
        [&](const platform::Error&) -> std::optional<RunStop> {
            control.DesignErrorCount = trappedErrorCount;
            return RunStop{StopReason::error, tell(services, textErrorInMatchedSearch)};
        });
    // This must come before hasFailed(), which reads the same control.
    if (loadsForbidDesign(control)) control.DesignStopFlag = true;
    return hasFailed(control) ? reportFailure(context, platform::boxInformation) : stop;
}

}  // namespace

// The run works on a copy of the context that carries the match, so the caller's own matchTo stays
// as it was. The depths are made outside the trapped call: they must survive an error in it to be
// restored afterwards.
std::optional<RunStop> DesignTruss(const DesignContext& context, const Match& match) {
    DesignContext matched = context;
    matched.matchTo = match.matchTo;
    MatchedDepths depths(context, match);
    const std::optional<RunStop> stop = trapped(
        context.services, [&] { return runMatchedDesign(matched, match, depths); },
        [&](const platform::Error&) -> std::optional<RunStop> {
            return RunStop{StopReason::error, tell(context.services, textErrorInMatchedDesign)};
        });
    // A finished run keeps its matched depths and its model. Any other end, by error, by input or
    // by the user, puts the entered depths back and clears the mesh, so that no half-made model is
    // left looking like a passing design.
    if (context.run.isFinished) return stop;

    depths.restoreEntered();
    ClearMesh(context.run.mesh.model);
    context.run.mesh.model.DesignPasses = false;
    return stop;
}

}  // namespace trelvapi
