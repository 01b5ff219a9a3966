/*
 * Ends the handling of a layout that has been set up. Vibration is judged on every call, but
 * costs, messages, shop notes and isFinished wait for the last pass over a layout that is final.
 * The steps hand their results on through the run and the job, so their order counts.
 */
#include "FinishDesign.h"

#include "ControllingCheck.h"
#include "MessagesAndNotes.h"
#include "TextNumbers.h"
#include "Vibration.h"
#include "platform/Texts.h"
#include "truss/geometry/RadiusRidge.h"
#include "truss/jobfiles/ShopNotes.h"
#include "truss/messages/DesignMessages.h"
#include "truss/services/ErrorTraps.h"

namespace trelvapi {
namespace {

constexpr int redesignButton = 9;  // of tbrDialog

// The first pass of an automatic redesign is only there to find what the next one locks.
bool isLastPass(const DesignContext& context) {
    // One of the three is enough: no redesign is asked for, the user has fixed the materials, or
    // the bridging is already locked.
    const StoredDesign& design = context.job.design;
    return context.forms.gMDI.tbrDialog.Buttons[redesignButton].Value == 0 || design.UserFixedMaterials ||
           design.Bridging.BridgingLocationsLocked;
}

// The design stands without such a step: its failure is a warning.
void tryStep(Services& services, TextId name, const std::function<void()>& step) {
    trapped(services, step, [&](const platform::Error&) {
        const TextDatabase& texts = services.texts;
        services.messages.ReportMessage(replaceAll(texts.sGetmessage(textStepFailed),
                                                   texts.caption(textStepPlaceholder), texts.caption(name)));
    });
}

}  // namespace

void FinishDesign(const DesignContext& context) {
    DesignRun& run = context.run;
    JobRecords& job = context.job;

    judgeVibration(context, ControllingPercent(context.run));
    if (!isLastPass(context) || !(run.control.FixedLayoutDesigned || context.options.FixedLayoutRequested))
        return;

    run.costs = context.costs();
    warnOfMissingUnitCosts(context.services, run.costs);
    ShiftRadiusRidgeNodes(run.mesh.model, job.chords);
    listMessages(context);
    tryStep(context.services, textMakingShopNotes, [&] { writeShopNotes(context); });
    // This step has a trap of its own, so the notes are saved even if writing them has failed. The
    // summary goes in before the notes are joined, or the saved text would lack it.
    tryStep(context.services, textSavingShopNotes, [&] {
        AddMessageSummary(context.services, context.lists(), job.design.ShopNotes, Summary::insert);
        SaveShopNotes(context.file, job.identity.MemberTypeIDIndex, JoinShopNotes(job.design.ShopNotes));
    });
    // Reached even when both tried steps have failed. An error from the steps above them leaves
    // isFinished as it was.
    run.isFinished = true;
}

}  // namespace trelvapi
