#include "AutomatedAnalysis.h"

#include "AutomatedDesign.h"
#include "DesignResultList.h"
#include "ErrorTraps.h"
#include "FrameAnalysis.h"
#include "LoadChecks.h"
#include "ModelQuestions.h"
#include "RunStart.h"
#include "RunSteps.h"
#include "SetUpDesign.h"
#include "TextNumbers.h"
#include "Texts.h"

namespace trelvapi {
namespace {

std::string report(Services& services, const MessageText& reason, int style = platform::boxCritical) {
    services.messages.ReportMessage(reason, style);
    return stoppedAndReported;
}

void AnalyseAndDraw(const DesignContext& context) {
    context.run.RunStartTime = context.services.host.steadyTime();
    analyseMesh(context);
    context.view.showAnalysis();
    context.view.pauseAfterStage();
}

// One that cannot stand is left to the search, which tries others.
std::string tryFirstLayout(const DesignContext& context) try {
    return designFirstLayout(context, platform::boxCritical,
                             [&] { return context.services.texts.caption(textCamberFailed); });
} catch (const platform::Error& error) {
    if (error.number != errCannotStand) throw;
    ClearMesh(context.run.mesh.model);
    return {};
}

std::string runPipeline(const DesignContext& context, const FixedRoad& fixedRoad) {
    Services& services = context.services;
    const RunControl& control = context.run.control;

    if (std::string stop = PrepareDesignRun(context, fixedRoad); !stop.empty()) return stop;
    if (control.DesignErrorCount > 0) {
        const MessageText stop = services.texts.sGetmessage(textEndedByErrors);
        report(services, stop);
        return stop.words;
    }
    if (control.DesignStopFlag && !control.FixedLayoutDesigned) return services.texts.caption(textStopped);
    if (takesFixedRoad(context)) return reportFailure(context, platform::boxCritical);
    context.view.pauseAfterStage();

    if (hasValidMesh(context)) {
        const std::string stop = tryFirstLayout(context);
        if (!stop.empty()) return stop;
    }
    context.form.cmdCosts.Enabled = context.form.cmdStopDesignProcess.Enabled = true;
    const std::string stop = RunAutomatedDesign(context);
    SignalBeeps(services, 2);
    return hasFailed(control) ? reportFailure(context, platform::boxCritical) : stop;
}

}  // namespace

std::string reportFailure(const DesignContext& context, int style) {
    const RunControl& control = context.run.control;
    Services& services = context.services;
    if (control.DesignErrorCount > 0) return stoppedAndReported;
    if (control.ReactionFlags.NegativeReactionsFound)
        return report(services, NegativeReactionsText(services.texts), style);
    if (control.LoadPlacementStop) return report(services, LoadPlacementText(services.texts), style);
    return {};
}

std::string designFirstLayout(const DesignContext& context, int style,
                              const std::function<std::string()>& camberFailed) {
    Services& services = context.services;
    const JobRecords& job = context.job;

    AnalyseAndDraw(context);
    SetUpDesign(context);
    if (hasFailed(context.run.control)) return reportFailure(context, style);
    if (!ApplyCamber(context)) return camberFailed();

    const ErrorLines faults = ValidateLoadGroups(services, context.file, job.identity.MemberTypeIDIndex,
                                                 job.input, job.parameters.MemberApplication);
    if (faults.any()) {
        report(services, faults.text, style);
        return faults.text.words;
    }
    context.view.showResult();
    ListDesignResults(context, Listing::full);
    context.view.pauseAfterStage();
    context.run.costs = context.costs();
    return {};
}

std::string AutomatedAnalysis(const DesignContext& context, const FixedRoad& fixedRoad) {
    return trapped(
        context.services, [&] { return runPipeline(context, fixedRoad); },
        [&](const platform::Error& error) -> std::string {
            failRun(context, error);
            return stoppedAndReported;
        });
}

MessageText NegativeReactionsText(const TextDatabase& texts) {
    return texts.lines(textsOfNegativeReactions);
}

MessageText LoadPlacementText(const TextDatabase& texts) {
    return texts.lines(textsOfLoadPlacement);
}

}  // namespace trelvapi
