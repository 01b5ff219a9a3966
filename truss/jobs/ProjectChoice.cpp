/*
 * Turns what was typed and picked in entries into an opened job, or into a refusal with a message.
 * openExisting() and createNew() both fill a separate JobFile, let bTestSecuredOpen() probe its
 * check-out, open the database and pass it to makeCurrent(), which closes the engine's job and
 * moves the new one into its place. The job in work, picked once more, is the exception: it is
 * checked inside the engine and not replaced. start() fills in the folder, the file and the
 * default building code; enterFolder() changes the first two.
 */
#include "ProjectChoice.h"

#include <algorithm>

#include "DefaultPath.h"
#include "platform/Error.h"
#include "platform/Texts.h"
#include "truss/jobfiles/FileCopies.h"
#include "truss/projects/JobFileRepair.h"
#include "truss/projects/JobFileUpgrade.h"
#include "truss/services/Lists.h"
#include "truss/units/TextChecks.h"
#include "truss/workspace/Prompts.h"

namespace trelvapi {

using namespace platform;
namespace fs = std::filesystem;

namespace {

constexpr TextId textNumberLength{26001}, textFolderNotOpened{26002}, textNoJobFileIn{26003};
constexpr TextId textChooseFile{26004}, textChooseFolder{26005}, textReadOnly{26006};
constexpr TextId textEnterName{26007}, textEnterLocation{26008};
constexpr TextId textOpenedByOthers{26021}, textNotOpened{26022}, textNoProject{26023}, textErrorTitle{26025};
constexpr TextId textNumberCharacters{26026}, textRootFolder{26027};
constexpr TextId textFormerProject{27039}, textFormerProjectTitle{27040};

// start() takes the default index from this table and buildingCodes() the entries, so both must
// use the same one for the index to fit.
constexpr char buildingCodeTable[] = "BuildingCodesForCBO";

// The overload with an error_code gives false for a path that is missing or cannot be reached,
// instead of throwing.
bool isFolder(const Path& path) {
    std::error_code ignored;
    return fs::is_directory(path, ignored);
}

// Compares the folders themselves, not their spelling, so a link and its target count as the same
// one.
bool isSameFolder(const Path& one, const Path& other) {
    std::error_code ignored;
    return fs::equivalent(one, other, ignored);
}

Path firstFolder(const Services& services) {
    const Path projects = findFile(services.DataFolder() / "Projects");
    return isFolder(projects) ? projects : services.host.folder(Folder::documents);
}

// Case is ignored first and the exact name settles ties: b.JOB, a.JOB and A.JOB become A.JOB,
// a.JOB, b.JOB.
void sortByName(std::vector<std::string>& names) {
    std::ranges::sort(names, {}, [](const std::string& name) { return std::pair(upper(name), name); });
}

}  // namespace

ProjectChoice::ProjectChoice(Engine& engine, DisplayOption option, StatusLine status)
    : engine(engine), services(engine.services), option(option), status(std::move(status)) {}

// ---- The entries

void ProjectChoice::start() {
    entries.project.BuildingCode = DefaultListIndex(services, buildingCodeTable);
    const Path folder = engine.job.JobDB.isOpen() ? engine.job.NetDrive.DrivePath()
                                                  : ReadDefaultPath(services).value_or(firstFolder(services));
    showFolder(folder);
    if (!fileNames.empty()) return;

    if (services.flags.ZipvaneMode) return giveUp("Project file was not found.");
    prompt(services, services.texts.caption(textNoJobFileIn) + "   " + folder.string());
    // A folder that exists stays, even without a job file, as a new project can be made in it. A
    // missing one is replaced without a second message.
    if (!isFolder(folder)) showFolder(firstFolder(services));
}

const std::vector<TableEntry>& ProjectChoice::buildingCodes() const {
    return services.texts.entries(buildingCodeTable);
}

// Resets entries.file as well: to the job in work if it belongs here, else to the first name in
// order, else to empty. A name picked earlier is lost, so callers set theirs afterwards.
void ProjectChoice::showFolder(const Path& folder) {
    entries.folder = folder;
    folderNames.clear();
    fileNames.clear();
    for (const Path& entry : entriesOf(folder)) {
        const std::string name = entry.filename();
        if (isFolder(entry)) {
            if (!name.starts_with('.')) folderNames.push_back(name);
        } else if (sameText(entry.extension().native(), ".JOB")) {
            fileNames.push_back(name);
        }
    }
    // While it is checked out, the job in work is not there under its name.
    const JobFile& job = engine.job;
    const bool holdsJobInWork = job.JobDB.isOpen() && isSameFolder(folder, job.NetDrive.DrivePath());
    // The count prevents a second entry when the file does lie in the folder.
    if (holdsJobInWork && std::ranges::count(fileNames, job.JobFileName) == 0)
        fileNames.push_back(job.JobFileName);

    sortByName(folderNames);
    sortByName(fileNames);
    // Inserted after the sorting, to stay in front. A root such as / has no relative part and gets
    // no way up.
    if (folder.has_relative_path()) folderNames.insert(folderNames.begin(), "..");
    entries.file = holdsJobInWork ? job.JobFileName : fileNames.empty() ? "" : fileNames.front();
}

bool ProjectChoice::enterFolder(const Path& folder) {
    std::error_code problem;
    // An absolute path replaces entries.folder in the join. canonical() resolves the dots, so ..
    // from /jobs/a gives /jobs, and it fails for a path that does not exist.
    const Path found = fs::canonical(findFile(entries.folder / folder), problem);
    // Made only to see whether the folder can be listed. A failure is found here, before
    // showFolder() clears the lists.
    if (!problem) fs::directory_iterator(found, problem);
    if (problem) {
        const std::string cause = std::to_string(problem.value()) + ", " + problem.message();
        return trelvapi::refuse(services, services.texts.caption(textFolderNotOpened) + cause,
                                boxInformation);
    }
    showFolder(found);
    return true;
}

void ProjectChoice::chooseKind(bool isNew) {
    entries.isNew = isNew;
    entries.offersRepair = !isNew;
}

// Looks at the characters only; the length is left to checkNewProject(). A refused text leaves the
// former number in place.
bool ProjectChoice::enterProjectNumber(Text typed) {
    if (!bValidFileNameText(typed, true)) return refuse(textNumberCharacters);
    entries.project.ProjectNumber = typed;
    return true;
}

bool ProjectChoice::takesNumberKey(char key) const {
    return key != '_' && key != '-' && bValidProjectNumberText(services, {&key, 1});
}

// ---- The commands

void ProjectChoice::cmdContinue() {
    Step step = Step::refused;
    if (!entries.folder.has_relative_path()) {
        refuse(textRootFolder, boxCritical);
    } else {
        step = entries.isNew ? createNew() : openExisting();
    }

    // The default folder is stored only after success. Step::unitsRefused counts as a failure here
    // too, so the window stays, or in ZipvaneMode the program is shut down.
    if (step == Step::done) {
        if (entries.storeFolder) StoreDefaultPath(services, entries.folder);
        result = entries.isNew ? ProjectOutcome::created : ProjectOutcome::opened;
        over = true;
    } else if (services.flags.ZipvaneMode) {
        giveUp("An unknown error occurred while starting program.");
    }
}

void ProjectChoice::cmdQuit() {
    if (option == DisplayOption::quit) ShutDown(services);
    over = true;
}

void ProjectChoice::giveUp(const std::string& message) {
    ShutDown(services, message);
    over = true;
}

bool ProjectChoice::refuse(TextId why, int style) {
    return trelvapi::refuse(services, why, style);
}

// ---- An existing file

bool ProjectChoice::isJobInWork() const {
    const JobFile& job = engine.job;
    std::error_code ignored;
    return job.JobDB.isOpen() &&
           fs::weakly_canonical(entries.folder / entries.file, ignored) ==
               fs::weakly_canonical(job.NetDrive.DrivePath() / job.JobFileName, ignored);
}

ProjectChoice::Step ProjectChoice::openExisting() {
    const Path chosen = entries.folder / entries.file;
    Step step = Step::refused;
    if (isJobInWork()) {
        step = checkAndRepair(engine.job);
    } else if (bCheckSelectedFile()) {
        JobFile next;
        next.NetDrive.OpenFile(services, chosen, status);
        if (bTestSecuredOpen(next.NetDrive, chosen)) step = checkAndRepair(next);
        // A file can pass the check and still hold no project number; makeCurrent() then refuses
        // it before the engine's job is touched.
        if (step == Step::done && !makeCurrent(next)) step = Step::refused;
        CloseJobDatabase(next);  // a refused one goes back at once
    }
    // After unitsRefused the folder and file stay as picked, without the message about the former
    // project.
    if (step == Step::refused) ReselectPreviousJob();
    return step;
}

bool ProjectChoice::bCheckSelectedFile() {
    if (entries.file.empty()) return refuse(textChooseFile);
    if (!isFolder(entries.folder)) return refuse(textChooseFolder);
    return makeWritable(entries.folder / entries.file) || refuse(textReadOnly);
}

// When the check-out has got no file, this finds out why. That others have it, the user has been told.
bool ProjectChoice::bTestSecuredOpen(const cNetDrive& drive, const Path& chosen) {
    // An empty OpenName() means that the check-out failed. The chosen file is then probed only for
    // the cause, and the answer is false even if it opens.
    const bool hasFile = !drive.OpenName().empty();
    try {
        Database::open(hasFile ? drive.OpenName() : chosen, {.readOnly = true, .exclusive = true});
        return hasFile;
    } catch (const Error& error) {
        if (!isInUse(error)) {
            prompt(services, error.what(), boxOK,
                   services.texts.caption(textErrorTitle) + " " + std::to_string(error.number));
        } else if (hasFile) {
            // Without a checked-out file the user already knows that others have it, so a second
            // message is left out.
            prompt(services, error.what(), boxOK);
        }
        return false;
    }
}

// Checks the file, and leaves the database open, as far as it can be opened. The job stays checked out
// meanwhile.
ProjectChoice::Step ProjectChoice::checkAndRepair(JobFile& job) {
    const bool wasOpen = job.JobDB.isOpen();
    // An open job is checked under the path that its database really has, which need not be the
    // one shown in the window.
    const Path file = wasOpen ? job.JobDB.file().path() : job.NetDrive.OpenName();
    const VersionCheck check = bUpRevCheckConversionSpecs(services, file, engine.units.ScreenUOM);
    if (check != VersionCheck::accepted)
        return check == VersionCheck::refused ? Step::refused : Step::unitsRefused;

    bool isFit = true;
    if (entries.repair) {
        // The repair works on the file by its path, so the database is closed first and opened
        // again below.
        job.JobDB.close();
        isFit = RepairJobDatabase(services, file);
    }
    // After a failed repair the job in work is opened again all the same, or the engine would be
    // left without its job. Another file stays closed. Both count as refused.
    if (!job.JobDB.isOpen() && (isFit || wasOpen) && !openDatabase(job, file)) return Step::refused;
    return isFit ? Step::done : Step::refused;
}

void ProjectChoice::ReselectPreviousJob() {
    if (!engine.job.JobDB.isOpen()) return;
    const TextDatabase& texts = services.texts;
    prompt(services, texts.caption(textFormerProject), boxInformation, texts.caption(textFormerProjectTitle));
    showFolder(engine.job.NetDrive.DrivePath());
}

// ---- A new project

ProjectChoice::Step ProjectChoice::createNew() {
    if (!checkNewProject()) return Step::refused;
    const Path file = bCreateNewJobFile(services, entries.folder, entries.project, engine.UserInformation,
                                        engine.units.ScreenUOM);
    if (file.empty()) return Step::refused;

    JobFile next;
    next.NetDrive.OpenFile(services, file, status);
    // The order matters: the probe wants the file for itself, so it has to be over before
    // openDatabase() takes it exclusively.
    if (bTestSecuredOpen(next.NetDrive, file) && openDatabase(next, next.NetDrive.OpenName()) &&
        makeCurrent(next))
        return Step::done;
    CloseJobDatabase(next);
    showFolder(entries.folder);  // the project is there, and can be opened later
    return Step::refused;
}

bool ProjectChoice::checkNewProject() {
    // Bound by reference, so the trimmed texts are the ones that createNew() passes on: " 12345 "
    // is stored as "12345".
    auto& [number, name, location, code] = entries.project;
    for (std::string* entry : {&number, &name, &location}) *entry = trimmed(*entry);

    // Counted after trimming, so "1234 " has four characters. The first check that fails gives the
    // only message.
    if (std::ssize(number) < shortestProjectNumber || std::ssize(number) > longestProjectNumber)
        return refuse(textNumberLength);
    // Checked again because entries is public and can be filled without enterProjectNumber().
    if (!std::ranges::all_of(number, [this](char c) { return takesNumberKey(c); }))
        return refuse(textNumberCharacters);
    if (name.empty()) return refuse(textEnterName);
    if (location.empty()) return refuse(textEnterLocation);
    return isFolder(entries.folder) || refuse(textChooseFolder);
}

// ---- Both

bool ProjectChoice::openDatabase(JobFile& job, const Path& file) {
    try {
        // Only JobDB is taken over, so the NetDrive that holds the check-out stays in job. If
        // opening throws, job is unchanged.
        job.JobDB = openJobFile(file, {.exclusive = true}).JobDB;
        job.JobFileName = file.filename();
        return true;
    } catch (const Error& error) {
        const TextId what = error.number == errOpenedExclusively ? textOpenedByOthers : textNotOpened;
        return trelvapi::refuse(services, services.texts.caption(what) + lineBreak + error.what(),
                                boxInformation);
    }
}

bool ProjectChoice::makeCurrent(JobFile& next) {
    const std::optional<std::string> number = bReadJobProjectNumber(next.JobDB.file());
    if (!number) return refuse(textNoProject, boxCritical);
    JobIdentity identity;
    identity.ProjectNumber = *number;
    const QueryParameters ofProject = MemberKeys{*number}.parameters();
    // A number without a row here is no refusal; the name and the city then stay empty.
    if (const Rows project = next.JobDB.read("qryProjectNumbers", ofProject); project.any()) {
        identity.ProjectName = textOf(project["ProjectName"]);
        identity.CityState = textOf(project["CityState"]);
    }

    CloseJobDatabase(engine.job);
    // Has to come before the move, which overwrites the NetDrive of the engine's job.
    engine.job.NetDrive.CopyDeleteMeList(next.NetDrive);
    engine.job = std::move(next);
    engine.records.identity = identity;
    return true;
}

}  // namespace trelvapi
