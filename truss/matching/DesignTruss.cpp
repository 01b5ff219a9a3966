// The design run of a truss whose panels are matched to another.
#include "AutomatedAnalysis.h"
#include "ErrorTraps.h"
#include "MatchTexts.h"
#include "MatchedDepths.h"
#include "MatchedSearch.h"
#include "MatchingSubs.h"
#include "RunStart.h"
#include "RunSteps.h"

namespace trelvapi {
namespace {

// Inches by which a truss may exceed the other one without a question
constexpr double spanAllowance = 6, spacingAllowance = 1;

std::string tell(Services& services, TextId reason) {
    const std::string text = services.texts.sGetmessage(reason);
    services.messages.ReportMessage(text, platform::boxInformation);
    return text;
}

std::string ReadDesignInputs(const DesignContext& context, const Match& match, MatchedSearch& search) {
    const auto firstLayout = [&] {
        if (MatchEndDepths(context, match)) {
            search.meshFirstLayout();
        } else {
            context.run.control.DesignStopFlag = true;
        }
        return std::string();
    };
    return startRun(context, {.textOfNoHardware = textMatchInputsUnread,
                              .textOfUnsuitableSlopes = textMatchNeedsLevelChord,
                              .textOfErrorInReset = textErrorInMatchReset,
                              .textOfErrorInInput = textErrorInMatchInput,
                              .textOfErrorInProperties = textErrorInMatchProperties,
                              .textOfErrorInTemplates = textErrorInMatchTemplates,
                              .textOfErrorInFirstLayout = textErrorInFirstMatchedMesh,
                              .afterTemplates = [&] { search.PrepareTemplateCounts(); },
                              .firstLayout = firstLayout});
}

// The other truss's panels may be too long for one that carries more.
bool userCancels(const DesignContext& context, const Match& match) {
    Services& services = context.services;
    const auto cancels = [&](TextId question) {
        return services.messages.ReportMessage(services.texts.sGetmessage(question), platform::boxOKCancel) ==
               platform::answerCancel;
    };
    const bool isLonger = context.job.chords.DesignSpan - spanAllowance > match.matchTo.MatchSpan;
    const bool isSpacedWider = match.CurrentSnapshot.input.ApplicationOCSpacing - spacingAllowance >
                               match.MatchToSnapshot.input.ApplicationOCSpacing;
    return (isLonger && cancels(textLongerThanMatch)) || (isSpacedWider && cancels(textSpacedWiderThanMatch));
}

std::string runMatchedDesign(const DesignContext& context, const Match& match) {
    Services& services = context.services;
    RunControl& control = context.run.control;
    context.view.clearPicture();

    MatchedSearch search(context, match.layout);
    if (std::string stop = ReadDesignInputs(context, match, search); !stop.empty()) return stop;
    if (control.DesignErrorCount > 0 || control.DesignStopFlag) return stoppedAndReported;
    if (userCancels(context, match)) {
        control.DesignStopFlag = true;
        return services.texts.sGetmessage(textMatchStopped);
    }
    context.view.pauseAfterStage();

    if (hasValidMesh(context)) {
        const std::string stop = designFirstLayout(context, platform::boxInformation,
                                                   [&] { return tell(services, textMatchedCamberFailed); });
        control.DesignStopFlag = !stop.empty();
        if (control.DesignStopFlag) return stop;
    }

    context.form.cmdStopDesignProcess.Enabled = true;
    const std::string stop = trapped(
        services, [&] { return search.RunMatchedLayoutSearch(); },
        [&](const platform::Error&) {
            control.DesignErrorCount = trappedErrorCount;
            return tell(services, textErrorInMatchedSearch);
        });
    if (loadsForbidDesign(control)) control.DesignStopFlag = true;
    return hasFailed(control) ? reportFailure(context, platform::boxInformation) : stop;
}

}  // namespace

std::string DesignTruss(const DesignContext& context, const Match& match) {
    DesignContext matched = context;
    matched.matchTo = match.matchTo;
    return trapped(
        context.services, [&] { return runMatchedDesign(matched, match); },
        [&](const platform::Error&) { return tell(context.services, textErrorInMatchedDesign); });
}

}  // namespace trelvapi
