/*
 * Takes a truss through its stages: preparation, design of the first layout, then the search for a
 * better one. An empty answer from a stage means that the run goes on, and a RunStop ends it and
 * travels up to the caller. Stages also report through the counters and flags in run.control,
 * which is why these are checked between the steps. Errors that escape are turned into a stop at
 * the outermost call.
 */
#include "AutomatedAnalysis.h"

#include "AutomatedDesign.h"
#include "DesignResultList.h"
#include "RunStart.h"
#include "RunSteps.h"
#include "SetUpDesign.h"
#include "TextNumbers.h"
#include "platform/Texts.h"
#include "truss/analysis/FrameAnalysis.h"
#include "truss/input/LoadChecks.h"
#include "truss/records/ModelQuestions.h"
#include "truss/services/ErrorTraps.h"

namespace trelvapi {
namespace {

void AnalyseAndDraw(const DesignContext& context) {
    context.run.RunStartTime = context.services.host.steadyTime();
    analyseMesh(context);
    context.view.showAnalysis();
    context.view.pauseAfterStage();
}

// Designs the first layout. One that cannot stand is left to the search, which tries others.
std::optional<RunStop> tryFirstLayout(const DesignContext& context) try {
    return designFirstLayout(context, platform::boxCritical,
                             [&] { return context.services.texts.caption(textCamberFailed); });
} catch (const platform::Error& error) {
    // Only a layout that cannot stand is forgiven. Its mesh is cleared, and the empty answer lets
    // runPipeline go on to the search as it does after a success. Other errors pass on to the trap
    // in AutomatedAnalysis.
    if (error.number != errCannotStand) throw;
    ClearMesh(context.run.mesh.model);
    return std::nullopt;
}

std::optional<RunStop> runPipeline(const DesignContext& context, const FixedLayoutDesign& designFixed) {
    Services& services = context.services;
    const RunControl& control = context.run.control;

    if (std::optional<RunStop> stop = PrepareDesignRun(context, designFixed)) return stop;
    // PrepareDesignRun may count errors without answering a stop, so an empty answer alone does
    // not show that the run can go on.
    if (control.DesignErrorCount > 0) {
        const MessageText stop = services.texts.sGetmessage(textEndedByErrors);
        services.messages.ReportMessage(stop, platform::boxCritical);
        return RunStop{StopReason::error, stop.words};
    }
    if (control.DesignStopFlag && !control.FixedLayoutDesigned)
        return RunStop{StopReason::user, services.texts.caption(textStopped)};
    // The preparation has already designed a fixed layout, so nothing is searched. What remains is
    // to tell of a failure, and without one the answer is empty.
    if (designsFixedLayout(context)) return reportFailure(context, platform::boxCritical);
    context.view.pauseAfterStage();

    if (hasValidMesh(context)) {
        if (std::optional<RunStop> stop = tryFirstLayout(context)) return stop;
    }
    context.form.cmdCosts.Enabled = context.form.cmdStopDesignProcess.Enabled = true;
    const std::optional<RunStop> stop = RunAutomatedDesign(context);
    SignalBeeps(services, 2);
    // A failure recorded during the search takes precedence over the stop that the search
    // answered.
    return hasFailed(control) ? reportFailure(context, platform::boxCritical) : stop;
}

}  // namespace

std::optional<RunStop> reportFailure(const DesignContext& context, int style) {
    const RunControl& control = context.run.control;
    Services& services = context.services;
    // Errors go before loads and bring no message from here, only a stop without words. With
    // neither kind of failure the answer is empty.
    if (control.DesignErrorCount > 0) return RunStop{StopReason::error};
    if (!loadsForbidDesign(control)) return std::nullopt;
    services.messages.ReportMessage(control.ReactionFlags.NegativeReactionsFound
                                        ? NegativeReactionsText(services.texts)
                                        : LoadPlacementText(services.texts),
                                    style);
    return RunStop{StopReason::loads};
}

std::optional<RunStop> designFirstLayout(const DesignContext& context, int style,
                                         const std::function<std::string()>& camberFailed) {
    Services& services = context.services;
    const JobRecords& job = context.job;

    AnalyseAndDraw(context);
    SetUpDesign(context, SetUp::untilFarTooWeak);
    if (hasFailed(context.run.control)) return reportFailure(context, style);
    // The text comes from a function, so it is looked up only when the camber fails. Unlike the
    // load faults below, this stop shows no message here.
    if (!ApplyCamber(context)) return RunStop{StopReason::camber, camberFailed()};

    const ErrorLines faults = ValidateLoadGroups(services, context.file, job.identity.MemberTypeIDIndex,
                                                 job.input, job.parameters.MemberApplication);
    if (faults.any()) {
        services.messages.ReportMessage(faults.text, style);
        return RunStop{StopReason::loads, faults.text.words};
    }
    context.view.showResult();
    ListDesignResults(context, Listing::full);
    context.view.pauseAfterStage();
    context.run.costs = context.costs();
    return std::nullopt;
}

std::optional<RunStop> AutomatedAnalysis(const DesignContext& context, const FixedLayoutDesign& designFixed) {
    return trapped(
        context.services, [&] { return runPipeline(context, designFixed); },
        [&](const platform::Error& error) -> std::optional<RunStop> {
            failRun(context, error);
            return RunStop{StopReason::error};
        });
}

MessageText NegativeReactionsText(const TextDatabase& texts) {
    return texts.lines(textsOfNegativeReactions);
}

MessageText LoadPlacementText(const TextDatabase& texts) {
    return texts.lines(textsOfLoadPlacement);
}

}  // namespace trelvapi
