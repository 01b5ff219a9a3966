/*
 * Moves project values and sets of design parameters between the engine's records and the job
 * file, and decides which truss is in work afterwards. Edits are made directly in the records, so
 * `stored` keeps the project's values as the job file has them; comparing the two tells whether to
 * write, and quit() copies `stored` back. ok() and browse() both save through StoreDialogToJob(),
 * and only then let readTruss() replace the current truss by the one chosen in the summary. open()
 * has to run first, as it fills the snapshots that the other methods compare with.
 */
#include "ProjectDefaults.h"

#include <algorithm>

#include "platform/Texts.h"
#include "truss/jobfiles/ReleaseRows.h"
#include "truss/projects/JobItemRecords.h"
#include "truss/projects/ParameterSetRows.h"
#include "truss/properties/DefaultDurations.h"
#include "truss/services/ErrorTraps.h"
#include "truss/workspace/JobLists.h"
#include "truss/workspace/Prompts.h"

namespace trelvapi {

using namespace platform;

namespace {

constexpr TextId textProjectNotReread{20502}, textProjectNotRead{35511};
constexpr TextId textStepEnded{21518}, textStoredIsKept{21519}, textRunStopped{21521},
    textNoProjectOpen{21522};

constexpr int designButton = 9;  // of tbrDialog

}  // namespace

void Defaults::open() {
    // Taken before ShowJobDefaults() can move to another delivery, so that
    // HeaderSelectionChanged() sees such a move as a change.
    opened = keysOf(records.identity);
    releaseListChanged = false;
    // Gives quit() something to restore even when no job file is open; otherwise ShowJobDefaults()
    // takes the values anew after its reading.
    stored = projectValues();
    keptUserInformation = engine.UserInformation;
    switchFeaturesOn();
    if (!engine.job.JobDB.isOpen()) return;

    ShowJobDefaults(engine.forms.gMDI.cboMemberTypeID.Text());
    sets.show(records.input.DesignParameterID);
}

void Defaults::ShowJobDefaults(const std::string& mark) {
    if (!readProject(records))
        services.messages.ReportMessage(services.texts.sGetmessage(textProjectNotRead), boxCritical,
                                        {.title = productName});
    // Without this, values just read would look like edits, and the next save would write them.
    stored = projectValues();

    summary.show(FillReleaseList(), mark);
    MemberKeys truss = summary.keys();  // a main window keeps the one that it has in hand
    if (!services.flags.MainWindowOpen) truss.MemberTypeID = FirstMemberTypeID(engine.job, truss);
    readTruss(truss);
}

bool Defaults::readProject(JobRecords& into) {
    bool read = false;
    // The answer stays False if an error leaves the reading before it is assigned, so callers see
    // one kind of failure.
    succeeds(services,
             [&] { read = ReadProjectInfo(services, engine.job, records.identity.ProjectNumber, into); });
    return read;
}

// Answers the current delivery, or the first in place of one that is not there.
std::string Defaults::FillReleaseList() {
    deliveries = releaseNumbers(engine.job, records.identity.ProjectNumber);
    const std::string& current = records.identity.ReleaseNumber;
    // With deliveries 1 and 2, a current 2 stays 2 and a current 7 becomes the first one listed. A
    // project without deliveries keeps the current number.
    return deliveries.empty() ? current : listedOrFirst(deliveries, current);
}

// A truss that cannot be read does not keep the user from choosing another.
void Defaults::readTruss(const MemberKeys& truss) {
    succeeds(services, [&] { makeCurrent(engine, truss); });
}

// The values of the project are those of all its deliveries, so their edits stay.
void Defaults::chooseRelease(const std::string& release) {
    // Only a copy is read into, and it is thrown away: the reading just tells whether the project
    // can still be read. The delivery is shown in either case.
    JobRecords reread = records;
    if (!readProject(reread)) prompt(services, textProjectNotReread, boxOK);
    summary.show(release);
}

void Defaults::chooseSet(const std::string& name) {
    // Choosing writes the edits of the set that is left, so unsound values keep the user there.
    if (edits.ValidateDefaultsInput()) sets.choose(name);
    summary.refresh();
}

void Defaults::acceptSetName() {
    sets.acceptName();
    summary.refresh();
}

void Defaults::deleteSet() {
    sets.deleteShown();
    summary.refresh();
}

void Defaults::saveUserInformation() {
    WriteUserInformation(services, JoinUserInformation(engine.UserInformation));
    keptUserInformation = engine.UserInformation;
}

void Defaults::browse(JobLevel level, const std::function<void()>& showWindow) {
    const auto steps = [&] {
        if (engine.job.JobDB.isOpen()) {
            // Only edits are judged. Stored values that break a rule do not bar the way to the
            // other window.
            const bool isEdited = sets.isEdited() || projectValues() != stored;
            if (isEdited && !isAcceptable()) return;
            // Adds up over several visits, as refreshMainWindow() looks at the flag only after OK.
            releaseListChanged |= StoreDialogToJob();
            readTruss(summary.keys());
        }
        showWindow();
        if (services.flags.ShuttingDown || !engine.job.JobDB.isOpen()) return;

        const std::vector<std::string> before = deliveries;
        if (level == JobLevel::project)
            ShowJobDefaults({});
        else
            summary.show(FillReleaseList(), records.identity.MemberTypeID);
        releaseListChanged |= level == JobLevel::project || deliveries != before;
        sets.show(std::string(sets.shown()));
        switchFeaturesOn();
    };
    trapped(services, steps, [&](const Error&) { stopAfterError(); });
}

void Defaults::stopAfterError() {
    const TextDatabase& texts = services.texts;
    MessageText message =
        texts.sGetmessage(textStepEnded) + lineBreak + texts.caption(textStoredIsKept) + lineBreak;
    if (trimmed(records.identity.ProjectNumber).empty())
        message += lineBreak + texts.caption(textNoProjectOpen) + lineBreak;
    ShutDown(services, message + texts.caption(textRunStopped));
}

bool Defaults::isAcceptable() {
    return edits.ValidateDefaultsInput() && edits.CheckCodeRules();
}

// Stores the edits. Answers True when the project is no longer as it was designed.
bool Defaults::StoreDialogToJob() {
    JobFile& job = engine.job;
    // Compares with the last design and not with `stored`, so it can be True although nothing was
    // edited in this window.
    const bool projectChanged = bProjectDesignInfoChanged(job, records);
    job.JobDB.file().together([&] {
        if (projectValues() != stored) SaveProjectInfo(job, records, Copy::input);
        if (projectChanged)
            ResetStatusForParameterChange(services, job, parameterSetOf(records), Members::ofProject);
        sets.save();
    });
    // Renewed only after the writes: if one of them throws, the edits still count as not saved.
    stored = projectValues();
    keptUserInformation = engine.UserInformation;
    return projectChanged;
}

bool Defaults::ok() {
    if (!onlyDeliveries && !isAcceptable()) return false;
    if (engine.job.JobDB.isOpen()) {
        const bool projectChanged = StoreDialogToJob();
        if (!sameText(summary.keys().ReleaseNumber, records.identity.ReleaseNumber) ||
            !sameText(summary.keys().MemberTypeID, records.identity.MemberTypeID))
            readTruss(summary.keys());
        refreshMainWindow(projectChanged);
    }
    if (!onlyDeliveries) saveAsProgramDefaults();
    SetEngineRunDefaults();
    switchFeaturesOn();
    return true;
}

// The project is saved whether this succeeds or not.
void Defaults::saveAsProgramDefaults() {
    if (edits.durationsEditable())
        succeeds(services, [&] { SaveLoadDurationFactors(services, records.durations); });
}

void Defaults::SetEngineRunDefaults() {
    engine.options.AcceleratorsOn = engine.options.EndPatternSwitch = true;
    records.input.FixedPinInput = false;
}

void Defaults::switchFeaturesOn() {
    RunOptions& options = engine.options;
    options.WebForceOption = options.PropertyCapOption = options.LoadCaseOption = options.LoadFactorOption =
        true;
}

bool Defaults::HeaderSelectionChanged() const {
    const quenmar::cMDI& gMDI = engine.forms.gMDI;
    const auto lists = {&gMDI.cboConfiguration, &gMDI.cboSeries,  &gMDI.cboProfile,
                        &gMDI.cboMemberTypeID,  &gMDI.cboSpacing, &gMDI.cboDesignParameter};
    // A list without a choice counts as a change too. The mark is not compared, so another truss
    // of the same delivery is no change by itself.
    return records.identity.ProjectNumber != opened.ProjectNumber ||
           records.identity.ReleaseNumber != opened.ReleaseNumber ||
           std::ranges::any_of(lists, [](const quenmar::cListBox* list) { return list->Text().empty(); });
}

// The engine gets the set back that the main window shows, or else that of the truss.
void Defaults::refreshMainWindow(bool projectChanged) {
    quenmar::cMDI& gMDI = engine.forms.gMDI;
    // Asked before the list of trusses is filled below, since an empty list is part of the
    // question.
    if (HeaderSelectionChanged() || projectChanged || releaseListChanged)
        gMDI.tbrDialog.Buttons[designButton].Value = 0;
    FillCurrentMemberList(engine, summary.keys().MemberTypeID, gMDI.cboMemberTypeID);

    ParameterSetKeys set = parameterSetOf(records);
    if (!gMDI.cboDesignParameter.Text().empty()) set.DesignParameterID = gMDI.cboDesignParameter.Text();
    ReadDesignParameters(engine.job, set, records.parameters);
    UpdateCeilingButton(records.input, records.parameters, gMDI);
}

void Defaults::quit() {
    // Goes back to the last save and not to the opening, because StoreDialogToJob() renews both
    // snapshots. Edits of a set go when the truss is read again.
    records.project = stored.project;
    records.durations.Project = stored.durations;
    engine.UserInformation = keptUserInformation;
    sets.EndSetNameEntry();
    if (engine.job.JobDB.isOpen()) readTruss(keysOf(records.identity));
}

}  // namespace trelvapi
