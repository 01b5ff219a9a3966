/*
 * Keeps the records in memory, the forms on screen and the job file in step for the truss in hand.
 * Reading builds the new records aside, swaps them in, fills the forms from them and then informs
 * the pages. A change goes the other way: the records are taken from the forms, the old results
 * are dropped, and store writes the input and the moved loads together. isRead and isStored tell
 * whether the records can be relied on and whether the file lacks a change; leaving a truss or
 * switching pages depends on them.
 */
#include "TrussWorkspace.h"

#include "JobLists.h"
#include "Lumber.h"
#include "Prompts.h"
#include "platform/Error.h"
#include "platform/Numbers.h"
#include "platform/Texts.h"
#include "truss/drawing/DetailImage.h"
#include "truss/input/ChordSlopes.h"
#include "truss/input/EndInputs.h"
#include "truss/input/GeneralForm.h"
#include "truss/input/HeaderLists.h"
#include "truss/input/InvalidateDesign.h"
#include "truss/jobfiles/MemberIndex.h"
#include "truss/jobfiles/MemberReader.h"
#include "truss/jobfiles/MemberSave.h"
#include "truss/jobfiles/ProjectRows.h"
#include "truss/layout/PanelInputs.h"
#include "truss/records/ModelQuestions.h"
#include "truss/services/Lists.h"

namespace trelvapi {

using namespace platform;

namespace {

constexpr TextId textShowGeneral{571}, textNeedsLayout{582}, textDropChanges{651}, textNotRead{652};

constexpr int firstVersionAlike = 5;  // earlier ones designed otherwise

// A truss without a recorded version has not been designed, so it is not old. Version 4.2 would be
// old, and 5.0 would not.
bool isOldDesign(const JobFile& job, const MemberKeys& keys) {
    const std::string version = LastDesignedVersion(job, keys);
    return !version.empty() && leadingNumber(version) < firstVersionAlike;
}

// The pages show nothing of the truss before.
void renewPageForms(quenmar::Forms& forms) {
    forms.gfrmGeneral = quenmar::cfrmGeneral();
    forms.gfrmDesign = quenmar::cfrmDesign();
    forms.gfrmMaterials = quenmar::cfrmMaterials();
    forms.gfrmPanels = quenmar::cfrmPanels();
}

void showStoredLayout(const Units& units, const FixedPanelLayout& layout, quenmar::cfrmPanels& form) {
    ClearPanelInputs(units, form);
    // A layout equal to an empty one means that none is stored, and the inputs stay cleared.
    if (layout != FixedPanelLayout{}) LoadPanelInputs(units, layout, form);
}

// A truss that has no such choice yet gets the one that its header shows.
void takeHeaderChoices(const Units& units, const quenmar::cMDI& gMDI, TrussInput& input) {
    // The header lists must be loaded by now, as their selected entries are read back here. The
    // spacing, in contrast, is taken from the header only if the truss has none above 0.
    input.BearingLocation = BearingChords{ListItemData(gMDI.cboConfiguration)};
    input.Profile = TrussProfile{ListItemData(gMDI.cboProfile)};
    input.Series = ListItemData(gMDI.cboSeries);
    input.SeriesText = gMDI.cboSeries.Text();
    if (input.ApplicationOCSpacing <= 0)
        input.ApplicationOCSpacing = units.readLength(gMDI.cboSpacing.Text()).value;
}

void drawSupports(Canvas& picture, const Units& units, const JobRecords& records) {
    for (const End end : bothEnds) {
        // Made anew for each end, so that a clip style given for one does not carry over to the
        // other.
        DetailValues given;
        if (records.input[end].MinimumPinBearing) given.clipStyle = plain(numberOf(ClipStyle::rotated));
        DrawSupportDetailImage(picture, units, records.input, records.chords, end, given);
    }
}

}  // namespace

TrussWorkspace::TrussWorkspace(Engine& engine) : engine(engine) {
    chooseListUnits(engine.units);
}

void TrussWorkspace::chooseTruss(Text mark) {
    if (!leaveTruss()) return;
    // A copy, so that the records keep naming the present truss if the reading fails.
    JobIdentity chosen = records.identity;
    chosen.MemberTypeID = trimmed(mark);
    read(chosen);
}

void TrussWorkspace::readTruss() {
    // Cleared first: if a step below fails, leaveTruss does not try to store records that may be
    // half renewed.
    isRead = false;
    run = {};
    // This must come before read, which copies the project and the durations out of the records
    // into the new ones.
    ReadProjectInfo(services, engine.job, std::string(records.identity.ProjectNumber), records);
    FillCurrentMemberList(engine, std::string(records.identity.MemberTypeID), forms.gMDI.cboMemberTypeID);
    read(records.identity);
}

void TrussWorkspace::read(const JobIdentity& identity) {
    JobFile& job = engine.job;
    const MemberKeys keys = keysOf(identity);
    // The member is read into a separate object, so an error up to the swap below leaves the
    // present truss and its forms untouched.
    JobRecords truss{.identity = identity,
                     .project = records.project,
                     .durations = records.durations,
                     .parameters = {},
                     .input = {},
                     .chords = {},
                     .design = {}};
    truss.identity.MemberTypeIDIndex = MemberTypeIDIndex(job, keys);

    // The designed copy is out of date after a change, but its panels serve the automatic redesign.
    const bool changed = MemberStatus(job, keys) == DesignStatus::notDesigned;
    const bool hasClips =
        ReadMember(services, job, engine.PropertyDB, keys, changed ? Copy::input : Copy::designed, truss);
    // The input copy was read in this case, so the panels have to be fetched separately.
    if (changed) ReadStoredLayout(services, job, keys, truss.design.PanelLayout);

    // Stays False until the forms are filled too; an error in between leaves a truss that is not
    // stored over the file.
    isRead = false;
    records = std::move(truss);
    renewPageForms(forms);
    // The reset writes to the general form and the new records, so it has to follow the renewal of
    // both.
    if (!hasClips) {
        for (const End end : bothEnds) ResetSupportConfiguration(end, records.input, forms.gfrmGeneral);
    }
    engine.options.OldDesignFlag = isOldDesign(job, keys);
    showTruss();
    // Set before the pages are informed, because dropResults throws while no truss is read.
    isRead = isStored = true;
    for (const auto& [button, rules] : pages) rules->trussRead();
}

void TrussWorkspace::showTruss() {
    quenmar::cMDI& gMDI = forms.gMDI;
    TrussInput& input = records.input;
    AutoRedesignArmed = false;
    ResetDesignState();
    // Releasing the panels lock releases the other two with it.
    SetLockButton(Lock::panels, false);

    FillCurrentMemberList(engine, std::string(records.identity.MemberTypeID), gMDI.cboMemberTypeID);
    // The list answers the parameter set it has settled on, and the parameters are read for that
    // one, so the order matters.
    input.DesignParameterID =
        FillDesignParameterList(engine, input.DesignParameterID, gMDI.cboDesignParameter);
    ReadDesignParameters(engine.job, parameterSetOf(records), records.parameters);

    UpdateCeilingButton(input, records.parameters, gMDI);  // first: the stored camber holds over its proposal
    LoadHeaderLists(engine.units, engine.job, records, gMDI);
    takeHeaderChoices(engine.units, gMDI, input);
    selectStoredLumber(services, input, forms.gfrmGeneral);
    FillGeneralDialog(engine.units, input, forms.gfrmGeneral);
    showStoredLayout(engine.units, records.design.PanelLayout, forms.gfrmPanels);
    RefreshGeneralInputs();
    // Taken after the ends have been worked out again from the form. A small difference from the
    // stored ends is thus not mistaken for a change that moves loads at the next store.
    loadedEnds = chordEndsOf(input);
}

// Moved loads are told first, even when nothing is left to store. An unstored truss with both
// supports is stored now, and a failure keeps the user on it; without a support it cannot be
// stored, so the user is asked whether to drop the changes, with No as the default.
bool TrussWorkspace::leaveTruss() {
    tellOfMovedLoads();
    if (isStored || !isRead) return true;
    if (isConfigured(End::left) && isConfigured(End::right)) return succeeds(services, [this] { store(); });
    return prompt(services, textDropChanges, boxYesNo | boxQuestion | boxSecondIsDefault) == answerYes;
}

bool TrussWorkspace::isConfigured(End end) const {
    // The colour of the button is what records the choice, so code that paints these buttons also
    // decides whether the truss can be stored.
    return forms.gfrmGeneral.cmdConfiguration[numberOf(end)].BackColor != colourNotConfigured;
}

void TrussWorkspace::inputChanged() {
    // Marked first, so that the change still counts as unstored if a later step throws. leaveTruss
    // or openPage then tries again.
    isStored = false;
    ResetDesignState();
    RefreshGeneralInputs();
    dropResults();
    store();
}

// A truss without its supports could not be read back: it waits for them, and so do its loads.
void TrussWorkspace::store() {
    if (!isConfigured(End::left) || !isConfigured(End::right)) return;
    const ChordEnds ends = chordEndsOf(records.input);
    std::set<int> moved;
    // The status, the loads and the input are written together or not at all. The members below
    // change only after success, so a repeated attempt still measures the move from the ends to
    // which the loads in the file fit.
    engine.job.JobDB.file().together([&] {
        SetMemberStatus(engine.job, keysOf(records.identity), DesignStatus::notDesigned);
        moved = MoveLoadsAfterChordChange(engine.job, records.identity.MemberTypeIDIndex, loadedEnds, ends);
        SaveIfNotDesigned(services, engine.job, records, run.mesh.model, true, records.identity.MemberTypeID);
    });
    // Groups gather over several stores until the user is told: group 1 after one edit and groups
    // 1 and 3 after the next give 1 and 3.
    movedGroups.merge(moved);
    loadedEnds = ends;
    isStored = true;
}

void TrussWorkspace::forgetDesign() {
    // The run is emptied first, so the invalidation in dropResults works on an empty model.
    ResetDesignState();
    dropResults();
}

void TrussWorkspace::dropResults() {
    if (!isRead) throw Error(errObjectNotSet, services.texts.caption(textNotRead));
    run.isFinished = false;
    InvalidateByControl({services, engine.job, records.identity}, run.mesh.model, forms.gfrmDesign);
    SetMemberStatus(engine.job, keysOf(records.identity), DesignStatus::notDesigned);
    TakeBackMatched(engine.job);
}

void TrussWorkspace::ResetDesignState() {
    run = {};
    SetLockButton(Lock::bridging, false);
    SetLockButton(Lock::materials, false);
}

// What is wrong is told when the page is left, or by the design.
void TrussWorkspace::RefreshGeneralInputs() {
    ErrorLines errors;
    // The slopes are computed last, from the ends and slope inputs that the two calls before have
    // put into the records.
    UpdateEndGeometry(engine.units, forms.gfrmGeneral, records.input, errors);
    ReadSlopeInputs(engine.units, forms.gMDI, records.input, records.chords, errors);
    ComputeChordSlopes(services.texts, records.input, records.chords);
}

void TrussWorkspace::tellOfMovedLoads() {
    if (movedGroups.empty()) return;
    // The exchange empties the set before the box is shown, so the same move is not told twice.
    prompt(services, LoadsMovedMessage(std::exchange(movedGroups, {})), boxCritical, "Trelvane");
}

DesignContext TrussWorkspace::context(DesignView& view) {
    return {services,       engine.units, forms, engine.PropertyDB, engine.unitCosts, engine.job, records,
            engine.options, run,          view};
}

bool TrussWorkspace::hasLayout() const {
    return IsMeshValid(run.mesh.model, records.input);
}

bool TrussWorkspace::isDesigned() const {
    return hasLayout() && run.mesh.model.DesignPasses;
}

bool TrussWorkspace::RequireTrussLayout(Text pageName) {
    return hasLayout() ||
           refuse(services, std::string(pageName) + services.texts.caption(textNeedsLayout), boxInformation);
}

bool TrussWorkspace::isLocked(Lock lock) const {
    const StoredDesign& design = records.design;
    if (lock == Lock::panels) return design.PanelsLocked;
    return lock == Lock::bridging ? design.Bridging.BridgingLocationsLocked : design.UserFixedMaterials;
}

void TrussWorkspace::SetLockButton(Lock lock, bool locked) {
    StoredDesign& design = records.design;
    // The values of Lock are the button numbers on the toolbar; bridging, for instance, is button
    // 11.
    forms.gMDI.tbrDialog.Buttons[numberOf(lock)].Value = locked;
    if (lock == Lock::bridging) design.Bridging.BridgingLocationsLocked = locked;
    if (lock == Lock::materials) design.UserFixedMaterials = locked;
    if (lock != Lock::panels) return;
    design.PanelsLocked = locked;
    // Setting the panels lock releases the other two as well, whether it is being closed or
    // opened.
    SetLockButton(Lock::bridging, false);
    SetLockButton(Lock::materials, false);
}

void TrussWorkspace::lockWithPanels(Lock lock) {
    // The panels lock must be set before the other, since setting it afterwards would release the
    // new lock. If it already holds it is not set again, which would release the other of the two.
    if (!isLocked(Lock::panels)) SetLockButton(Lock::panels, true);
    SetLockButton(lock, true);
}

bool TrussWorkspace::openPage(PageButton page) {
    if (page == current) return true;
    PageRules* const left = rulesOf(current);
    PageRules* const opened = rulesOf(page);
    // The page in front may refuse before anything is stored, and it is not deactivated until the
    // new page has agreed to open. A refusal by either therefore leaves it in front and active.
    if (left && !left->mayLeave()) return false;
    if (!isStored) store();  // after a failure: the other pages work on the loads in the file
    if (opened && !opened->mayOpen()) return false;
    if (left) left->deactivate();
    // Changed before activate runs, so that the new page already finds itself in front.
    current = page;
    if (opened) opened->activate();
    return true;
}

bool TrussWorkspace::RequireGeneralDialog() {
    return current == PageButton::general || refuse(services, textShowGeneral, boxInformation);
}

bool TrussWorkspace::ShopNoteEditPending() const {
    const PageRules* rules = rulesOf(current);
    return rules && rules->hasPendingEdit();
}

bool TrussWorkspace::pageListsErrors() const {
    const PageRules* rules = rulesOf(current);
    return rules && rules->listsErrors();
}

void TrussWorkspace::drawPicture(Canvas& picture) {
    picture.clear();
    PageRules* rules = rulesOf(current);
    // The supports are drawn when the page has no rules registered or leaves the picture to the
    // window.
    if (!rules || !rules->draw(picture)) drawSupports(picture, engine.units, records);
    picture.finish();
}

PageRules* TrussWorkspace::rulesOf(PageButton page) const {
    const auto found = pages.find(page);
    return found == pages.end() ? nullptr : found->second;
}

// A page enters itself under its button, and its destructor takes the entry out again. The
// workspace does not own the page and must outlive it, and two pages must not share a button, as
// the second would replace the first.
PageRules::PageRules(TrussWorkspace& workspace, PageButton page) : workspace(workspace), button(page) {
    workspace.pages[button] = this;
}

PageRules::~PageRules() {
    workspace.pages.erase(button);
}

}  // namespace trelvapi
