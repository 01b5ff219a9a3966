/*
 * Carries a design command from the checks of the input to the stored result. design() lets
 * prepare() refuse first, and then a Passes object does the work: panels of the truss's own are
 * designed, saved and repeated under the three locks, matched panels take one pass, and an
 * automatic redesign begins with the stored layout. A pass first marks the truss as not designed
 * in the job file, and a save after a passing verdict lifts that again, so a broken command leaves
 * no stale status. The passes share the workspace's run, the lists of the form and the command's
 * verdict.
 */
#include "DesignCommand.h"

#include "platform/Numbers.h"
#include "platform/Texts.h"
#include "truss/design/FiledMessages.h"
#include "truss/design/FinishDesign.h"
#include "truss/design/RunSteps.h"
#include "truss/design/UsualOptions.h"
#include "truss/input/InvalidateDesign.h"
#include "truss/jobfiles/DesignDetails.h"
#include "truss/jobfiles/MemberIndex.h"
#include "truss/jobfiles/MemberReader.h"
#include "truss/jobfiles/MemberSave.h"
#include "truss/jobfiles/ProjectRows.h"
#include "truss/layout/PanelInputs.h"
#include "truss/loadentry/LoadGroupChoice.h"
#include "truss/matching/FixedLayoutDesign.h"
#include "truss/matching/MatchedDesign.h"
#include "truss/materials/MaterialsForm.h"
#include "truss/materials/StoredChoices.h"
#include "truss/output/FailureReasons.h"
#include "truss/printing/OutputSources.h"
#include "truss/services/ErrorTraps.h"
#include "truss/workspace/JobLists.h"
#include "truss/workspace/Prompts.h"

namespace trelvapi {

using namespace platform;

namespace {

constexpr TextId textRidgeNotAccepted{10001}, textScissorsRidge{10002}, textTimeTaken{10003};
constexpr TextId textMatchedAndLocked{10505}, textNotRedesigned{10507}, textUnexpectedError{10510};
constexpr TextId textLayoutIsLocked{10513}, textAcceptUndrillable{10514}, titleDrilling{10515};
constexpr TextId textLayoutIncomplete{10516}, textFillInPanels{10517}, textOutputsNotDeleted{10518};
constexpr TextId textOnlyChosenGroups{99220};

constexpr Lock allLocks[] = {Lock::panels, Lock::bridging, Lock::materials};  // in the order of setting them

std::string paragraphs(const TextDatabase& texts, TextId first, TextId second) {
    return texts.caption(first) + lineBreak + lineBreak + texts.caption(second);
}

// An object of this class puts the locks back at its end, also after an error.
class SavedLockStates {
public:
    explicit SavedLockStates(TrussWorkspace& workspace) : workspace(workspace) {
        for (const Lock lock : allLocks) saved[lock] = workspace.isLocked(lock);
    }
    SavedLockStates(const SavedLockStates&) = delete;
    ~SavedLockStates() {
        for (const Lock lock : allLocks) workspace.SetLockButton(lock, saved[lock]);
    }

private:
    TrussWorkspace& workspace;
    FixedTable<bool, Lock::panels, Lock::materials> saved;
};

// What a pass takes over from the run before it, which its own start forgets.
class HandedOn {
public:
    enum Ends { newEnds, sameEnds };

    // Must be built before the pass starts. The web materials are copied, since the table in the
    // run gives way to a new one, and with newEnds the shift and the angles stay at their initial
    // values.
    HandedOn(const DesignRun& before, Ends ends) : webMaterials(before.properties.WebMaterialTable) {
        if (ends == newEnds) return;
        CamberEndShift = before.mesh.request.CamberEndShift;
        EndPairAngle = before.mesh.webAngles.EndPairAngle;
    }

    // Stored webs name their tubes by row number, and the new table may have other rows. With
    // materials fixed by the user, the tubes are therefore looked up again by way of the old
    // table.
    void giveTo(DesignRun& run, StoredDesign& design) const {
        run.mesh.request.CamberEndShift = CamberEndShift;
        run.mesh.webAngles.EndPairAngle = EndPairAngle;
        if (design.UserFixedMaterials)
            findTubesAnew(webMaterials, run.properties.WebMaterialTable, design.Materials.Webs);
    }

private:
    const Table<WebMaterialRow> webMaterials;
    ByEnd<double> CamberEndShift, EndPairAngle;
};

std::optional<FixedPanelLayout> enteredLayout(Engine& engine, const FixedPanelLayout& stored) try {
    std::optional<FixedPanelLayout> layout = ReadPanelInputs(engine.units, engine.forms.gfrmPanels, true);
    if (layout) addGroupsBeyondGrid(engine.units, stored, *layout);
    return layout;
} catch (const Error& error) {
    // An entry of the wrong type counts as an incomplete layout. Other errors go on to the trap of
    // the command.
    if (error.number != errTypeMismatch) throw;
    return std::nullopt;
}

void putAtHead(quenmar::cListBox& list, Text text) {
    // The place moves on only with a line that is added, so the lines keep their order and blank
    // ones leave no gap. Two lines with an empty one between them go to places 0 and 1, above what
    // the list held.
    for (int place = 0; const std::string& line : split(text, lineBreak)) {
        if (!trimmed(line).empty()) list.AddItem(line, place++);
    }
}

// The button may be released afterwards, and the stored status is that of any design.
void noteWhatIf(const DesignContext& context) {
    if (context.run.loads.groups.LoadGroupsChosen)
        putAtHead(context.form.lstOverLoaded, context.services.texts.caption(textOnlyChosenGroups));
}

}  // namespace

// The passes of one command.
class DesignCommand::Passes {
public:
    Passes(DesignCommand& command, DesignView& view, std::optional<std::vector<int>> groups)
        : workspace(command.workspace), verdict(command.judged), context(workspace.context(view)) {
        context.chosenGroups = std::move(groups);
    }

    // Runs the passes. Answers True when the truss passes and is stored.
    bool run() {
        const FixedPanelLayout before = storedLayout();
        const bool isStored = designAndStore();
        // Trusses matched to this one took over its panels. Their designs stand only while this
        // one is stored with the same layout, so a failure takes them back even when the layout
        // has not changed.
        if (!isStored || storedLayout() != before)
            TakeBackMatched(context.file, context.job.identity.MemberTypeIDIndex);
        // Asked after the last pass, so that a span error is told once and not for both passes. A
        // pass that stopped early has no finished layout to measure.
        if (context.run.isFinished) reportSpanError(context.layout());
        return isStored;
    }

private:
    FixedPanelLayout storedLayout() const {
        FixedPanelLayout layout;
        ReadStoredLayout(services, context.file, keysOf(context.job.identity), layout);
        return layout;
    }

    bool designAndStore() {
        if (isAutomatic()) return redesign();
        // The first pass is saved before the repetition begins. The repetition marks the truss as
        // not designed again, so the command fails as a whole when the second pass fails.
        if (!designPass(HandedOn::newEnds) || !saveIfPassing()) return false;
        return matchesPanels(input.Matching) || (lockedRepeatPass() && saveIfPassing());
    }

    bool isAutomatic() const { return context.forms.gMDI.tbrDialog.Buttons[autoButton].Value != 0; }

    // The layout as the Panels page shows it, to four decimals, is what the plant builds.
    bool lockedRepeatPass() {
        // The locks go back when this method returns, and thus before saveIfPassing() is called
        // for the repeated pass.
        const SavedLockStates before(workspace);
        const std::string layoutNumber = form.txtPreviousLayoutNbr.Text();  // a locked one has none
        for (const Lock lock : allLocks) {
            if (!workspace.isLocked(lock)) workspace.SetLockButton(lock, true);
        }
        if (!designPass(HandedOn::sameEnds)) return false;
        form.txtPreviousLayoutNbr.Text(layoutNumber);
        return true;
    }

    // Designs the stored layout first, and then with the stored bridging and materials, as far as they still
    // fit.
    bool redesign() {
        // Nothing is saved between the two passes. The stored bridging and materials are still
        // needed by the next step, and a save here would put those of this pass in their place.
        if (!designPass(HandedOn::newEnds) || !model.DesignPasses)
            return refuse(services, textNotRedesigned, boxOK);
        if (!lockStoredChoices(context, workspace)) return false;
        // The button is asked again because it may have been released since the start. The
        // repetition with temporary locks then takes the place of the second automatic pass.
        return (isAutomatic() ? designPass(HandedOn::sameEnds) : lockedRepeatPass()) && saveIfPassing();
    }

    // A save that loses details of the design only lists them, and stores the truss as not designed.
    bool saveIfPassing() {
        return verdict && verdict->works && saveDesign(context, *verdict, InputCopy::keep) &&
               MemberStatus(context.file, keysOf(context.job.identity)) != DesignStatus::notDesigned;
    }

    // Until a pass has passed, nothing in the job file vouches for the truss. A redesign needs the details.
    bool storeAsNotDesigned() {
        if (isAutomatic()) {
            SetMemberStatus(context.file, keysOf(context.job.identity), DesignStatus::notDesigned);
            return true;
        }
        // An empty model goes in with the user's input. With locked panels the entered layout
        // follows at once, so it is kept for later even if the design then fails.
        const TrussModel none;
        return SaveMember(services, context.file, context.job,
                          {none, context.run.properties, {}, form.lstOverLoaded}, InputCopy::saveFirst) &&
               (!workspace.isLocked(Lock::panels) || storeLockedLayout());
    }

    bool storeLockedLayout() {
        const std::optional<FixedPanelLayout> layout =
            enteredLayout(workspace.engine, context.job.design.PanelLayout);
        if (!layout)
            return refuse(services, paragraphs(services.texts, textLayoutIncomplete, textFillInPanels));
        context.job.design.PanelLayout = *layout;
        DetailWriter writer(services, context.file, context.job.identity.MemberTypeIDIndex,
                            form.lstOverLoaded);
        context.file.JobDB.file().together([&] {
            writer.SavePanelDesigns(*layout);
            writer.SavePanelMisc(*layout);
        });
        return true;
    }

    // Does one pass. Answers False when it was stopped. It has a verdict only when it came through its
    // wrap-up.
    bool designPass(HandedOn::Ends ends) {
        const HandedOn handedOn(context.run, ends);
        const bool isLocked = workspace.isLocked(Lock::panels);
        // These resets come before the first way out. run() looks at isFinished and
        // saveIfPassing() at the verdict, and after an early return neither may speak of the pass
        // before.
        verdict.reset();
        context.run.isFinished = false;
        context.run.findings = {};
        ClearDesignResults(form);
        if (!storeAsNotDesigned()) return false;

        context.options.FixedLayoutRequested = isLocked;
        std::optional<Match> match;
        if (input.Matching != MatchingMode::independent && !(match = takeMatch())) return false;
        ReadDesignParameters(context.file, parameterSetOf(context.job), context.job.parameters);
        VerticalWebCantileverShutoff(services, input);

        const auto messages = std::make_shared<mirevo::Output>();
        // Has to live until the layout is designed, since judge() reads the messages gathered
        // here.
        const MessagesTo listening(services, messages);
        const double start = services.host.steadyTime();
        if (const std::optional<RunStop> stop = designLayout(match, handedOn)) {
            putAtHead(form.lstOverLoaded, stop->message);
            return false;
        }

        // The order sets the look of the list. The time goes into the first line, the What-If note
        // above it and the reasons for a failure above both, while noteRidge() adds at the end.
        if (!isLocked) noteTime(services.host.steadyTime() - start);
        noteWhatIf(context);
        if (context.run.isFinished) judge(*messages);
        if (model.DesignPasses) noteRidge(isLocked);
        return true;
    }

    std::optional<Match> takeMatch() {
        std::optional<Match> match = MatchToTruss(context);
        if (match) {
            context.matchTo = match->matchTo;
        } else {
            form.lstPanels.Clear();
        }
        return match;
    }

    std::optional<RunStop> designLayout(const std::optional<Match>& match, const HandedOn& handedOn) {
        // The match is read here only for a mode that matches panels, so it may be empty for an
        // independent truss. A mode that matches something else has a match too, but goes through
        // the analysis below.
        if (matchesPanels(input.Matching)) return DesignTruss(context, *match);
        return AutomatedAnalysis(context, [&] {
            // Done inside the callback, because values given before the start of the analysis
            // would be lost.
            handedOn.giveTo(context.run, context.job.design);
            fixedLayoutDesign(context)();
        });
    }

    void judge(const mirevo::Output& messages) {
        // The verdict overrules the search. A layout can pass the search and still fail here, for
        // example at an overloaded bearing.
        verdict = judgeDesign(context, messages);
        model.DesignPasses = verdict->works;
        if (verdict->works) return;
        putAtHead(form.lstOverLoaded, whyItFails(context, *verdict).words);
    }

    void noteRidge(bool isLocked) {
        if (input.Profile == TrussProfile::radiusPitched && !model.RadiusRidgeShiftEnabled)
            form.lstOverLoaded.AddItem(services.texts.caption(textRidgeNotAccepted));
        if (input.Profile == TrussProfile::scissors && !isLocked)
            form.lstOverLoaded.AddItem(services.texts.caption(textScissorsRidge));
    }

    void noteTime(double seconds) {
        // One decimal is shown, so 2.34 seconds end as 2.3. If the list has a first line, the time
        // is joined to it and no line is added.
        const std::string time = services.texts.caption(textTimeTaken) + " " + format(seconds, "0.0");
        quenmar::cListBox& list = form.lstOverLoaded;
        list.ListCount() == 0 ? list.AddItem(time) : list.List(0, list.List(0) + ",  " + time);
    }

    TrussWorkspace& workspace;
    std::optional<Verdict>& verdict;
    // Stands before the references below, which are bound to its parts in the order of
    // declaration.
    DesignContext context;
    Services& services = context.services;
    TrussInput& input = context.job.input;
    TrussModel& model = context.run.mesh.model;
    quenmar::cfrmDesign& form = context.form;
};

void DesignCommand::design(DesignView& view, const DesignWishes& wishes) {
    const auto steps = [&] {
        if (!prepare(wishes)) return;
        view.clearPicture();
        // The run counts as passing only if the truss has also been stored. After a failed save
        // this becomes False, though the verdict may still say that the truss works.
        workspace.run.mesh.model.DesignPasses = Passes(*this, view, chooseGroups(wishes)).run();
    };
    trapped(services, steps, [this](const Error& error) { fail(error); });

    // Released after the passes, which read it, and also after a refusal or a trapped error, so an
    // automatic redesign lasts for one command.
    workspace.forms.gMDI.tbrDialog.Buttons[autoButton].Value = 0;
    workspace.AutoRedesignArmed = false;

    // What a search had in hand when it broke off is not the layout that the Panels page would lock.
    const bool isTrial = !workspace.run.isFinished && !workspace.isLocked(Lock::panels);
    if (isTrial || !workspace.hasLayout()) workspace.ResetDesignState();
}

// Gets the truss ready. Answers False when there is to be no design. The last one then stays.
bool DesignCommand::prepare(const DesignWishes& wishes) {
    const TextDatabase& texts = services.texts;
    TrussInput& input = records.input;
    const bool isLocked = workspace.isLocked(Lock::panels);
    if (!requireParameterSet(engine, input.DesignParameterID)) return false;
    if (bSlopeCorrectDeadLoad(services, records.chords, engine.forms.gfrmMessage, slopeQuestionOff))
        return false;
    if (isLocked && matchesPanels(input.Matching)) return refuse(services, textMatchedAndLocked, boxOK);

    RunOptions options = usualOptions(texts, input);
    options.TemplateNumber = wishes.templateCount.value_or(options.TemplateNumber);
    options.OldDesignFlag = engine.options.OldDesignFlag;
    // A wish for relaxed drilling goes to one of two options. With locked panels the user must
    // first say Yes, and a No lets the design go on under the normal limits.
    options.RelaxDrillSearch = wishes.relaxDrill && !isLocked;
    options.RelaxDrillLocked = wishes.relaxDrill && isLocked &&
                               prompt(services, paragraphs(texts, textLayoutIsLocked, textAcceptUndrillable),
                                      boxYesNo | boxQuestion, texts.caption(titleDrilling)) == answerYes;
    if (DeleteOutputFiles(jobOutputs(engine))) return refuse(services, textOutputsNotDeleted, boxOK);

    // Set after the last refusal, so a refused command leaves the options of the last design in
    // place.
    engine.options = options;
    input.SymmetricalLayouts = false;
    if (input.Matching != MatchingMode::independent) input.RestrictToUniformLayout = false;
    return true;
}

// Without groups of its own a truss has nothing to leave out.
std::optional<std::vector<int>> DesignCommand::chooseGroups(const DesignWishes& wishes) {
    std::int32_t& whatIf = workspace.forms.gMDI.tbrMenu.Buttons[whatIfButton].Value;
    if (whatIf == 0) return std::nullopt;
    LoadGroupChoice choice(engine.job, records.identity.MemberTypeIDIndex);
    if (choice.groups().empty()) {
        whatIf = 0;
        return std::nullopt;
    }
    if (wishes.chooseGroups) wishes.chooseGroups(choice);
    return choice.GetSelectedLoadGroups();
}

void DesignCommand::fail(const Error& error) {
    // The state is cleared before the message, and so also for errEngine, which gets no message
    // here.
    judged.reset();
    workspace.run = {};
    ClearDesignResults(engine.forms.gfrmDesign);
    if (error.number == errEngine) return;
    if (error.number <= 0) return reportUnexpectedError(services, error);
    prompt(services,
           services.texts.caption(textUnexpectedError) + lineBreak + "Error Number: " + plain(error.number) +
               ". " + error.what(),
           boxCritical, std::string(productName) + " - Global Error Trap");
}

void RefreshDesignLists(TrussWorkspace& workspace) {
    const SavedLockStates before(workspace);
    workspace.SetLockButton(Lock::bridging, true);  // the rows have been checked and stored where they are

    DesignView nobody;
    const DesignContext context = workspace.context(nobody);
    // Both are emptied first, or the notes of the last listing would stand beside the new ones.
    context.run.findings = {};
    context.form.lstOverLoaded.Clear();
    canBeDrilled(context);  // the verdict asks the MeshRecords for the answer
    ListDesignResults(context, Listing::full);
    FinishDesign(context);
    noteWhatIf(context);
}

}  // namespace trelvapi
