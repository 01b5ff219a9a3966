/*
 * Takes one member through a complete design or trial. Both go through carryOut, which writes the
 * client's member and loads into the job, reads them back as records, fills the forms from these,
 * searches for a layout and judges it. The steps share the engine, records and run of the pass, so
 * their order matters. A Refused thrown on the way ends the pass without a verdict, and the
 * questions about refused input and overhangs are then answered from what the run has left behind.
 */
#include "DesignPass.h"

#include <algorithm>

#include "CTransferLoads.h"
#include "MemberTransfer.h"
#include "Refusal.h"
#include "TextNumbers.h"
#include "truss/design/AutomatedAnalysis.h"
#include "truss/design/FiledMessages.h"
#include "truss/design/MessagesAndNotes.h"
#include "truss/design/UsualOptions.h"
#include "truss/input/ChordSlopes.h"
#include "truss/input/EndInputs.h"
#include "truss/input/GeneralForm.h"
#include "truss/input/HeaderLists.h"
#include "truss/input/InputReader.h"
#include "truss/input/InvalidateDesign.h"
#include "truss/jobfiles/LoadGroupRows.h"
#include "truss/jobfiles/MemberReader.h"
#include "truss/jobfiles/MemberSave.h"
#include "truss/jobfiles/ProjectRows.h"
#include "truss/records/InputQuestions.h"
#include "truss/records/ModelQuestions.h"

namespace trelvapi {
namespace {

// Such an overhang may leave no room for a panel of its own, so that its top chord must carry it alone.
bool isShortOverhang(const TrussEndInput& end) {
    // An adjustment equal to the depth is not short: 12 at a depth of 12 passes, 8 does not.
    return (end.EndIsCantilevered() || isChordOverhang(end)) && end.TopChordAdjustment < end.TrussDepth;
}

MessageText whyNoLayout(const DesignContext& context) {
    const TextDatabase& texts = context.services.texts;
    const TrussInput& input = context.job.input;
    // The hint about the overhang is joined to the general reason if either end is short, be it a
    // cantilever or a chord overhang.
    const MessageText text = noLayoutText(context);
    return std::ranges::any_of(bothEnds, [&](End end) { return isShortOverhang(input[end]); })
               ? text + " " + texts.caption(textOverhangTooShort)
               : text;
}

// Narrower than the hint for a missing layout: here a layout exists but fails, and only a short
// chord overhang is named, not a cantilever.
void explainWeakOverhang(const DesignContext& context, const mirevo::Output& messages) {
    const TrussInput& input = context.job.input;
    if (std::ranges::any_of(
            bothEnds, [&](End end) { return isChordOverhang(input[end]) && isShortOverhang(input[end]); }))
        fileConstraint(context.services, messages, context.services.texts.caption(textOverhangTooShort));
}

}  // namespace

// The context refers to the pass's own members, so whatever the steps write to the records,
// options and run is what the search and the verdict see.
DesignPass::DesignPass(const Request& request, const mirevo::Output& messages,
                       const ByEnd<OverhangKind>& overhangs)
    : request(request),
      messages(messages),
      overhangs(overhangs),
      designed{services, engine.units,   engine.forms, engine.PropertyDB, engine.unitCosts, engine.job,
               records,  engine.options, run,          request.view} {}

// Unlike a trial, a design takes the user information, invalidates by control and saves its
// result, and it leaves the choice of search to nobody.
std::optional<Verdict> DesignPass::design() {
    return carryOut(Purpose::design, LayoutSearch::all);
}

std::optional<Verdict> DesignPass::trial(LayoutSearch search) {
    return carryOut(Purpose::trial, search);
}

// A run reads the properties as soon as its input has passed the checks.
bool DesignPass::inputWasRefused() const {
    return run.properties.ChordMaterialTable.empty();
}

bool DesignPass::overhangMayBeAtFault() const {
    // The first is set by searchLayout once the search has ended, the second by the run itself.
    return foundNone || run.overhangMayBeAtFault;
}

// The try covers the whole body, so Refused from any step becomes an empty result, while other
// exceptions go on to the caller. A design that fails its checks is no refusal: its verdict is
// returned.
std::optional<Verdict> DesignPass::carryOut(Purpose purpose, LayoutSearch search) try {
    // searchLayout stops the pass if this flag is set, so one left over from an earlier pass must
    // not remain.
    services.flags.ShuttingDown = false;
    PrepareMemberJob();
    LoadMemberFromJob();
    if (purpose == Purpose::design) takeUserInformation();
    // Has to follow the load, which replaces the input that this changes, and precede the search,
    // which reads the options.
    setOptions(purpose, search);
    fillForms();
    readEnds();
    if (purpose == Purpose::design)
        InvalidateByControl({services, engine.job, records.identity}, run.mesh.model, designed.form);
    searchLayout();
    const Verdict verdict = judgeDesign(designed, messages);
    reportIfFailing(designed, verdict);
    if (!verdict.works) explainWeakOverhang(designed, messages);
    // A design that cannot be saved yields no verdict, even if it works.
    if (purpose == Purpose::design && !saveDesign(designed, verdict, InputCopy::saveFirst)) stop(services);
    return verdict;
} catch (const Refused&) {
    return std::nullopt;
}

void DesignPass::PrepareMemberJob() {
    mirevo::Member& member = request.member;
    transferMember(member, engine, overhangs);
    request.job.open();
    fillForms();  // which gives the chords' ends, by which the loads are placed

    const Table<TrussLoadGroup> groups = TransferAPILoadsToLattica(member, *member.Products(1), engine);
    engine.job.JobDB.file().together([&] {
        // The input is saved first, as not yet designed. If that fails, the pass stops before any
        // load groups are written for the member.
        if (!SaveTrussInput(services, engine.job, records,
                            {.status = DesignStatus::notDesigned, .addIfMissing = true}))
            stop(services);
        SaveLoadGroups(engine.job, records.identity.MemberTypeIDIndex, groups);
    });
    services.flags.AutomationInputFlag = true;
}

void DesignPass::LoadMemberFromJob() {
    // The identity must be in place before the read, which takes its keys from it.
    const SharedRecords& shared = request.job.sharedRecords();
    records.identity = shared.identity;
    records.project = shared.project;
    records.durations = shared.durations;
    if (!ReadMember(services, engine.job, engine.PropertyDB, keysOf(records.identity), Copy::designed,
                    records)) {
        // On a failed read the supports of both ends are reset, in the records and in the form,
        // before the pass stops.
        for (const End end : bothEnds)
            ResetSupportConfiguration(end, records.input, engine.forms.gfrmGeneral);
        stop(services, services.texts.sGetmessage(textClipsUnread));
    }
    // Assigned after the read, so that the shared parameters have the last word over anything read
    // with the member.
    records.parameters = shared.parameters;
}

void DesignPass::takeUserInformation() {
    const mirevo::Settings& settings = *request.member.Settings();
    const int member = records.identity.MemberTypeIDIndex;
    // A name without a phone number, or the reverse, does not count as given, and the text stored
    // in the job is used instead. Either way the text is written back, so the job and the engine
    // hold the same.
    const bool given = !settings.UserName.empty() && !settings.UserPhone.empty();
    const std::string text = given ? JoinUserInformation({settings.UserName, settings.UserPhone})
                                   : ReadUserInformation(engine.job, member);
    WriteUserInformation(engine.job, member, text);
    engine.UserInformation = SplitUserInformation(text);
}

void DesignPass::setOptions(Purpose purpose, LayoutSearch search) {
    // Set first, because the usual options are made from this input.
    records.input.RestrictToUniformLayout = search == LayoutSearch::mainPanels;
    // Replaces the options as a whole, so the settings below must come after it or be lost.
    engine.options = usualOptions(services.texts, records.input);
    engine.options.CodeEdition = request.member.Settings()->CodeEdition;
    engine.options.SearchAllLayouts = request.searchAllLayouts;
    engine.options.IsTrial = purpose == Purpose::trial;
    engine.options.SearchTurnedRound = search == LayoutSearch::all;
}

// The design reads its input from the forms, and compares them with the records.
void DesignPass::fillForms() {
    // Runs twice in a pass: on the transferred member, and again on the records read back from the
    // job. Errors are gathered over all the steps and reported together at the end.
    ErrorLines errors;
    LoadHeaderLists(engine.units, engine.job, records, engine.forms.gMDI);
    FillGeneralDialog(engine.units, records.input, engine.forms.gfrmGeneral);
    UpdateEndGeometry(engine.units, engine.forms.gfrmGeneral, records.input, errors);
    stopAt(errors);
}

void DesignPass::readEnds() {
    ErrorLines errors;
    // The ends come first, since reading the slopes works on the same input and chords.
    TransferEndInputs(records.input, records.chords);
    ReadSlopeInputs(engine.units, engine.forms.gMDI, records.input, records.chords, errors);
    stopAt(errors);
}

void DesignPass::stopAt(const ErrorLines& errors) {
    if (!errors.any()) return;
    // The reason is filed before stopping, as the caller of the pass gets only an empty result.
    fileConstraint(services, messages, errors.text.words);
    stop(services);
}

void DesignPass::searchLayout() {
    bool slopeQuestionOff = false;
    VerticalWebCantileverShutoff(services, records.input);
    if (bSlopeCorrectDeadLoad(services, records.chords, engine.forms.gfrmMessage, slopeQuestionOff))
        stop(services);

    // A reason means that the search was broken off; its message is filed before the pass stops.
    // The flag can stop the pass without one.
    const std::optional<RunStop> reason = AutomatedAnalysis(designed);
    if (reason) fileConstraint(services, messages, reason->message);
    if (reason || services.flags.ShuttingDown) stop(services);

    // A layout counts as kept only if the run designed it and its mesh is valid for the present
    // input.
    const bool keptLayout = run.control.FixedLayoutDesigned && IsMeshValid(run.mesh.model, records.input);
    // Recorded before the stops below, so that overhangMayBeAtFault can still tell after a
    // refusal.
    foundNone = !keptLayout;
    // The general reason is given only where no constraint is shown yet. Otherwise the next line
    // stops the pass without adding to it, as it does for a kept layout whose run did not finish.
    if (!keptLayout && !showsConstraint(messages)) stop(services, whyNoLayout(designed));
    if (!keptLayout || !run.isFinished) stop(services);
}

}  // namespace trelvapi
