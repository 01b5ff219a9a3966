#include "AutomatedAnalysis.h"

#include <span>

#include "AutomatedDesign.h"
#include "DesignResultList.h"
#include "ErrorTraps.h"
#include "LoadChecks.h"
#include "RunSteps.h"
#include "SetUpDesign.h"
#include "TextNumbers.h"
#include "Texts.h"

namespace trelvapi {
namespace {

std::string linesOf(TextDatabase& texts, std::span<const TextId> ids) {
    std::vector<std::string> lines;
    for (TextId id : ids) lines.push_back(texts.sGetmessage(id));
    return platform::join(lines, lineBreak);
}

std::string report(Services& services, const std::string& reason) {
    services.messages.ReportMessage(reason);
    return stoppedAndReported;
}

// The stop text of a run that has failed; else empty.
std::string reportFailure(const DesignContext& context) {
    const RunControl& control = context.run.control;
    Services& services = context.services;
    if (control.DesignErrorCount > 0) return stoppedAndReported;
    if (control.ReactionFlags.NegativeReactionsFound)
        return report(services, NegativeReactionsText(services.texts));
    if (control.LoadPlacementStop) return report(services, LoadPlacementText(services.texts));
    return {};
}

void AnalyseAndDraw(const DesignContext& context) {
    context.run.RunStartTime = context.services.host.steadyTime();
    analyseMesh(context);
    context.view.showAnalysis();
    context.view.pauseAfterStage();
}

// It finds what would stop every layout, and gives the search its first materials and camber.
std::string designFirstLayout(const DesignContext& context) {
    Services& services = context.services;
    const JobRecords& job = context.job;

    AnalyseAndDraw(context);
    SetUpDesign(context);
    if (hasFailed(context.run.control)) return reportFailure(context);
    if (!ApplyCamber(context)) return services.texts.sGetmessage(textCamberFailed);

    const ErrorLines faults = ValidateLoadGroups(services, context.file, job.identity.MemberTypeIDIndex,
                                                 job.input, job.parameters.MemberApplication);
    if (faults.any()) {
        report(services, faults.text);
        return faults.text;
    }
    context.view.showResult();
    ListDesignResults(context, Listing::full);
    context.view.pauseAfterStage();
    context.run.costs = context.costs();
    return {};
}

std::string runPipeline(const DesignContext& context, const FixedRoad& fixedRoad) {
    Services& services = context.services;
    const RunControl& control = context.run.control;

    if (std::string stop = PrepareDesignRun(context, fixedRoad); !stop.empty()) return stop;
    if (control.DesignErrorCount > 0) {
        const std::string stop = services.texts.sGetmessage(textEndedByErrors);
        report(services, stop);
        return stop;
    }
    if (control.DesignStopFlag && !context.run.isFinished) return services.texts.sGetmessage(textStopped);
    if (takesFixedRoad(context)) return reportFailure(context);
    context.view.pauseAfterStage();

    if (hasValidMesh(context)) {
        if (std::string stop = designFirstLayout(context); !stop.empty()) return stop;
    }
    context.form.cmdCosts.Enabled = context.form.cmdStopDesignProcess.Enabled = true;
    const std::string stop = RunAutomatedDesign(context);
    SignalBeeps(services, 2);
    return hasFailed(control) ? reportFailure(context) : stop;
}

}  // namespace

std::string AutomatedAnalysis(const DesignContext& context, const FixedRoad& fixedRoad) {
    return trapped(
        context.services, [&] { return runPipeline(context, fixedRoad); },
        [&](const platform::Error& error) -> std::string {
            failRun(context, error);
            return stoppedAndReported;
        });
}

std::string NegativeReactionsText(TextDatabase& texts) {
    return linesOf(texts, textsOfNegativeReactions);
}

std::string LoadPlacementText(TextDatabase& texts) {
    return linesOf(texts, textsOfLoadPlacement);
}

}  // namespace trelvapi
