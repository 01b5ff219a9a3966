/*
 * Shows the items of the open job file and creates, changes or deletes them for the jobs window.
 * Open comes first: it fills the lists and sets ready, without which the commands do nothing. What
 * the person enters is kept in typed, while picked holds the listed item chosen last, which is
 * also the source of a new one; named turns the typed text into the keys of a stored item where
 * there is one. Commands check and tidy typed before they use it. After Create and Delete the
 * lists are read again, and then the picked truss becomes the current one.
 */
#include "JobItems.h"

#include <algorithm>
#include <span>

#include "JobItemTexts.h"
#include "platform/Numbers.h"
#include "platform/Texts.h"
#include "truss/jobfiles/Columns.h"
#include "truss/jobfiles/DirectorySystems.h"
#include "truss/jobfiles/GroupOrigins.h"
#include "truss/jobfiles/ProjectRows.h"
#include "truss/jobfiles/ReleaseRows.h"
#include "truss/jobfiles/Titles.h"
#include "truss/projects/JobItemRecords.h"
#include "truss/services/ErrorTraps.h"
#include "truss/units/TextChecks.h"
#include "truss/workspace/JobLists.h"
#include "truss/workspace/Prompts.h"

namespace trelvapi {

using namespace platform;

namespace {

constexpr TextId textUnknownLevel{30041}, textNoDelivery{30028}, textNoFileName{26026};
constexpr TextId textOutputsNotDeleted{29525}, textQuantityNeeded{30071}, textSaving{30073};
constexpr TextId textReplace{30075}, textWhatGoes{30076}, textUnknownGroups{30077}, textDeleteGroups{30078};
constexpr TextId textNothingChanged{30501}, textDescriptionOf{30016}, textNotStored{30017};
constexpr TextId textsOfDescriptionQuestion[] = {TextId{30502}, TextId{30503}};
constexpr TextId textsOfProjectQuestion[] = {TextId{30505}, TextId{30506}, TextId{30507}};
constexpr TextId textFileKeepsName{30508};
constexpr TextId textTypeID{30064}, textFormOfID{30065}, textIDNeeded{30066}, textServerFailed{48503};

ProjectNames namesOf(const JobIdentity& identity) {
    return {identity.ProjectNumber, identity.ProjectName, identity.CityState};
}

// Every line ends with a line break, and a blank line parts them from the last line. Any answer
// but Cancel counts as consent.
bool confirms(Services& services, std::span<const TextId> lines, const std::string& lastLine = {}) {
    std::string question;
    for (const TextId line : lines) question += services.texts.caption(line) + lineBreak;
    return prompt(services, question + lineBreak + lastLine, boxQuestion | boxOKCancel,
                  "Delivery Information Modification") != answerCancel;
}

}  // namespace

// ---- Showing

void JobItems::open() {
    typed = {};
    result = {};
    // Must come before the lists are read, because they are looked up by the project number in
    // picked.
    showCurrentProject();
    if (!isKnown(request.level)) {
        prompt(services, textUnknownLevel, boxCritical);
    } else if (const auto missing = missingForLevel(request.level, identity)) {
        prompt(services, *missing);
    } else {
        listDeliveries(identity.ReleaseNumber, identity.MemberTypeID);
        // With no current delivery or truss, the call above may have picked a truss of its own
        // accord. That choice is cleared here.
        if (identity.ReleaseNumber.empty() || identity.MemberTypeID.empty()) pickMember("");
        // A project or a delivery can be made in a project that has no deliveries yet; an area or
        // a truss needs one to go into.
        ready = !releases.empty() || request.level <= JobLevel::release;
        if (!ready) prompt(services, textNoDelivery);
        if (!ready || !request.saves) return;
        // The proposal looks through marks, so the lists must be filled by now. Picking a truss
        // leaves the quantity alone when the caller saves one, hence the quantity of the request
        // is set separately.
        enterMember(proposedID());
        typed.Quantity = plain(request.saves->Quantity);
    }
}

std::string JobItems::title() const {
    return services.texts.caption(request.saves ? textSaving : jobsTitle(request));
}

void JobItems::showCurrentProject() {
    typed.project = namesOf(identity);
    picked.ProjectNumber = identity.ProjectNumber;
}

void JobItems::listDeliveries(Text wanted, Text wantedMark) {
    releases = releaseNumbers(job, picked.ProjectNumber);
    pickDelivery(listedOrFirst(releases, wanted), wantedMark);
}

// The number goes into picked first, since both the list of trusses and the description are looked
// up with it. Typed entries for delivery, description and truss are overwritten, so a caller that
// wants other values must enter them afterwards.
void JobItems::pickDelivery(const std::string& number, Text wantedMark) {
    picked.ReleaseNumber = number;
    marks = GetTrussMemberIDs(job, picked);
    pickMember(listedOrFirst(marks, wantedMark));
    typed.ReleaseNumber = picked.ReleaseNumber;
    // Apply compares the typed description with this one to tell whether it was edited.
    storedDescription = releases.empty() ? "" : ReleaseDescription(services.texts, job, picked);
    typed.ReleaseDescription = storedDescription;
}

// Unless a truss is being saved, this also replaces a quantity that was typed before.
void JobItems::pickMember(const std::string& mark) {
    typed.MemberTypeID = picked.MemberTypeID = mark;
    if (request.saves) return;  // its own quantity
    typed.Quantity = storedText(job.JobDB, "qryUserSelFor_TrussIDInfo", picked.parameters(), "Quantity");
}

// A file from elsewhere may hold a delivery "01", which is not to be taken for a new "1".
MemberKeys JobItems::named(const JobInputs& inputs) const {
    MemberKeys keys = inputs.keys();
    const auto isIt = [&](Text listedNumber) {
        // Both sides are compared in plain form, so a listed "05" matches a typed "5". A listed
        // text that is no number from 1 to 999 gives nothing and matches no entry.
        return plainReleaseNumber(listedNumber) == keys.ReleaseNumber;
    };
    // The picked delivery is tried first because a file may list both "1" and "01". With "01"
    // picked, the check turns the typed number into "1", and this gives "01" back instead of
    // moving to the other delivery.
    if (isIt(picked.ReleaseNumber)) {
        keys.ReleaseNumber = picked.ReleaseNumber;
    } else if (const auto found = std::ranges::find_if(releases, isIt); found != releases.end()) {
        keys.ReleaseNumber = *found;
    }
    return keys;
}

bool JobItems::exists(const JobInputs& inputs) const {
    return ready && hasJobItem(job, named(inputs), request.level);
}

// ---- Entries

bool JobItems::enterProjectNumber(Text number) {
    // A number that is refused leaves the earlier one in place.
    if (!bValidFileNameText(number, true)) return refuse(services, textNoFileName, boxInformation);
    typed.project.ProjectNumber = number;
    return true;
}

void JobItems::enterDelivery(Text number) {
    // Stored before the search, since named reads it: " 01" is looked up as it stands, and then as
    // "1". If neither is listed, picked keeps the previous delivery, from whose truss the new one
    // is then copied.
    typed.ReleaseNumber = number;
    auto found = listed(releases, number);
    if (!found) found = listed(releases, named().ReleaseNumber);
    if (found) pickDelivery(*found);
}

void JobItems::enterMember(Text id) {
    typed.MemberTypeID = id;
    // An ID that is not listed leaves the picked truss as it was, to serve as the source of the
    // new one.
    if (const auto found = listed(marks, trimmed(id))) pickMember(*found);
}

// ---- What the commands share

bool JobItems::passesCheck() {
    if (!ready) return false;
    // Only the entries that can be edited at this level are checked. Thus a project without a
    // location does not keep a truss from being created.
    const ErrorLines errors = ValidateJobInputs(typed, editable());
    return !errors.any() || refuse(services, errors.text.words);
}

// A client learns of the failure too.
bool JobItems::carryOut(const std::string& failure, const std::function<void()>& steps) {
    // Callers return when this gives False, before they touch the lists, the outcome or the
    // current truss. The message joins the failure text and the words of the error with a blank
    // line between them.
    return trapped(
        services,
        [&] {
            steps();
            return true;
        },
        [&](const Error& error) {
            services.messages.ReportMessage(failure + lineBreak + lineBreak + error.what(), boxCritical,
                                            {.title = productName});
            return false;
        });
}

void JobItems::makeShownCurrent() {
    // Set before the truss is read, because the file has changed however the reading turns out.
    result.JobsChanged = true;
    succeeds(services, [this] { makeCurrent(engine, picked); });
    // Making the truss current updates identity, so the list and the caption of the main window
    // have to follow it.
    FillCurrentMemberList(engine, identity.MemberTypeID, engine.forms.gMDI.cboMemberTypeID);
    engine.forms.gMDI.Caption = MemberTitleText(identity);
}

// ---- Create

void JobItems::create() {
    if (!passesCheck()) return;
    if (request.level == JobLevel::project) {  // a project is a file, which the project window makes
        SaveProjectInfo(job, engine.records, Copy::input);
        return showCurrentProject();
    }
    // Asked before the ID is checked as a new one, so that an existing item is reported as such
    // whatever its ID looks like.
    if (exists(typed)) return refuseExisting();
    // Needed for a new delivery too, since it is created together with a first truss of this ID.
    if (const ErrorLines errors = checkNewMemberTypeID(services, typed.MemberTypeID); errors.any()) {
        prompt(services, errors.text.words, boxCritical);
        return;
    }

    // The source is the picked truss, not the typed one: after picking 1A and typing delivery
    // "03", the new 3A is copied from 1A. A quantity is passed on for a truss alone, and one that
    // cannot be used does not stop the creation.
    const NewJobItem item{
        .level = request.level,
        .keys = named(),
        .ReleaseDescription = typed.ReleaseDescription,
        .Quantity = request.level == JobLevel::member ? quantityOf(typed.Quantity) : std::nullopt,
        .source = MemberTypeIDIndex(job, picked),
        .withLoads = typed.withLoads,
        .withShopNotes = typed.withShopNotes};
    if (!carryOut(notCreatedText(services.texts, item.keys, item.level),
                  [&] { AddJobRecords(services, job, item, engine.UserInformation); }))
        return;
    result.gNewMemberCreated = true;
    // Picks the new item, which the next call then makes current.
    listDeliveries(item.keys.ReleaseNumber, item.keys.MemberTypeID);
    makeShownCurrent();
}

void JobItems::refuseExisting() {
    // Worded first, because listing the deliveries again overwrites the typed number that named
    // reads.
    const std::string why = alreadyExistsText(services.texts, named(), request.level);
    if (request.level == JobLevel::release) listDeliveries(identity.ReleaseNumber, identity.MemberTypeID);
    prompt(services, why);
}

// ---- Delete

void JobItems::remove() {
    if (!passesCheck() || !exists(typed)) return;
    const MemberKeys item = named();
    // Asked before any output is deleted, so the last item keeps its files as well as its rows.
    if (bAtMostOneJobItem(job, item, request.level)) {
        prompt(services, lastItemText(services.texts, item, request.level));
        return;
    }

    // A copy of the identity that points at the picked item, which need not be the current truss.
    // The current one changes only after the rows are gone.
    JobIdentity whose = identity;
    whose.ReleaseNumber = picked.ReleaseNumber;
    whose.MemberTypeID = picked.MemberTypeID;
    const JobOutputs outputs{services, job, whose};
    // Deleting a delivery takes the outputs of its other trusses along; otherwise those of a
    // single truss go.
    const Whose deleted = request.level == JobLevel::release ? Whose::all : Whose::current;
    // Tried first: when these files cannot be deleted, the rows and the other outputs are still
    // untouched.
    if (!DeleteManufacturingOutputs(outputs, deleted)) {
        prompt(services, textOutputsNotDeleted);
        return;
    }
    DeleteAllOutputs(outputs, deleted);

    if (!carryOut(notDeletedText(services.texts, item, request.level),
                  [&] { deleteJobItem(job, item, request.level); }))
        return;
    showCurrentProject();
    // Empty names lead to the first item left. After truss 2B is deleted, delivery 2 stays and 2A
    // is picked; after delivery 2 is deleted, the choice falls on 1A.
    listDeliveries(request.level <= JobLevel::release ? "" : item.ReleaseNumber, "");
    makeShownCurrent();
}

// ---- Apply

void JobItems::apply() {
    if (!passesCheck()) return;
    // Changed project names come first, and that path also stores a changed description, so one
    // confirmation covers both.
    if (typed.project != namesOf(identity)) return applyProject();
    if (typed.ReleaseDescription != storedDescription) return applyDescription();
    prompt(services, textNothingChanged);
}

void JobItems::applyProject() {
    if (!confirms(services, textsOfProjectQuestion, services.texts.caption(textFileKeepsName))) return;
    // The description is saved before the names change because picked still holds the old project
    // number, under which the delivery is found. The fields in memory follow once both are
    // written.
    job.JobDB.file().together([&] {
        if (typed.ReleaseDescription != storedDescription)
            SaveReleaseDescription(job, picked, typed.ReleaseDescription);
        changeProjectNames(job, identity.ProjectNumber, typed.project);
    });
    storedDescription = typed.ReleaseDescription;
    // Later lookups go by picked and the comparison in apply goes by identity, so both need the
    // new number.
    identity.ProjectNumber = picked.ProjectNumber = typed.project.ProjectNumber;
    identity.ProjectName = typed.project.ProjectName;
    identity.CityState = typed.project.CityState;
    engine.forms.gMDI.Caption = MemberTitleText(identity);
}

void JobItems::applyDescription() {
    if (!confirms(services, textsOfDescriptionQuestion)) return;
    // If it was not stored, storedDescription keeps its old value and a further Apply tries again.
    if (changeReleaseDescription(job, picked, typed.ReleaseDescription)) {
        storedDescription = typed.ReleaseDescription;
        return;
    }
    prompt(services, services.texts.caption(textDescriptionOf) + " " + picked.ReleaseNumber + " " +
                         services.texts.caption(textNotStored));
}

// ---- The pricing server

void JobItems::selectFromPricingServer() {
    // At the level of a delivery the server supplies the delivery, and a person is asked for the
    // ID if no truss was selected. At the level of a truss it is given the current delivery as
    // "R2" for number 2. For a truss that the caller saves, the ID is merely entered, since choose
    // takes it from there.
    BridgeCon& server = engine.pricing;
    const std::string& project = identity.ProjectNumber;
    std::string delivery, description, mark;
    const auto select = [&] {
        if (request.level == JobLevel::release &&
            server.SelectReleaseFromServer(project, delivery, description)) {
            if (!server.SelectMemberFromServer(false, false, project, delivery, mark))
                mark = AskMemberTypeID();
            SelectServerDelivery(delivery, description, mark);
        } else if (request.level == JobLevel::member &&
                   server.SelectMemberFromServer(true, true, project, "R" + identity.ReleaseNumber, mark)) {
            enterMember(mark);
            if (!request.saves) create();
        }
    };
    trapped(services, select, [&](const Error&) { prompt(services, textServerFailed); });
}

void JobItems::SelectServerDelivery(std::string number, const std::string& description,
                                    const std::string& mark) {
    // "R12" and "r1" become "12" and "1"; a lone "R" is left as it is.
    if (number.size() > 1 && upper(number).starts_with('R')) number.erase(0, 1);
    enterDelivery(number);
    // An existing delivery has just been picked, so it is shown with its own description and
    // nothing is created.
    if (exists(typed)) return;
    // Set after the delivery was entered, since picking a listed one replaces both fields.
    typed.ReleaseDescription = description;
    typed.MemberTypeID = mark;
    create();
}

std::string JobItems::AskMemberTypeID() {
    const std::string gap = std::string(lineBreak) + lineBreak;
    const std::string question =
        services.texts.caption(textTypeID) + gap + gap + services.texts.caption(textFormOfID);
    // Ends only with a usable ID. A question that is dismissed counts as an empty answer and comes
    // again. The ID keeps its case here; create puts it into capitals when it checks the entries.
    for (;;) {
        const std::string id = trimmed(services.host.askText(question, productName).value_or(""));
        if (id.empty()) {
            prompt(services, textIDNeeded, boxExclamation);
        } else if (const ErrorLines errors = checkNewMemberTypeID(services, id); errors.any()) {
            prompt(services, errors.text.words, boxOK);
        } else {
            return id;
        }
    }
}

// ---- A truss that the caller saves

// The ID that is proposed: the client's own, or else one that nobody has entered anything for, or a new one:
// A to Z, A2 to Z2, ...
std::string JobItems::proposedID() const {
    // Needs a request with a truss to save. The client's " f3 " is taken as "F3" if that is free.
    if (const std::string own = upper(trimmed(request.saves->MemberTypeID)); isFree(own)) return own;
    const auto empty = std::ranges::find_if(marks, [this](const auto& mark) { return isFree(mark); });
    if (empty != marks.end()) return *empty;
    for (int number = 1;; ++number) {
        for (char letter = 'A'; letter <= 'Z'; ++letter) {
            const std::string id = letter + (number == 1 ? "" : plain(number));
            if (isFree(id)) return id;
        }
    }
}

// A listed ID can be free as well, namely when its truss holds nothing that would be missed.
bool JobItems::isFree(const std::string& id) const {
    return !id.empty() && !checkNewMemberTypeID(services, id).any() && !holdsTruss(id);
}

// Whether the mark names a truss that somebody would miss.
bool JobItems::holdsTruss(const std::string& mark) const {
    MemberKeys keys = picked;
    keys.MemberTypeID = mark;
    const int index = MemberTypeIDIndex(job, keys);
    // A truss counts when it has input and is not among those in TrussesMade.
    return !job.TrussesMade.contains(index) && std::ranges::count(trussesWithInput(job), index) > 0;
}

// The check runs first, so the keys and the description below are the tidied ones. The outcome is
// set at the very end, after every question has been answered.
bool JobItems::choose() {
    if (!passesCheck()) return false;
    const std::optional<int> quantity = quantityOf(typed.Quantity);
    if (!quantity) return refuse(services, textQuantityNeeded, boxInformation);

    ChosenTruss truss{named(), typed.ReleaseDescription, *quantity};
    // A new ID must pass the stricter check, while a stored one is accepted as it is. A stored
    // truss that nobody would miss is taken without a question.
    if (!exists(typed)) {
        if (const ErrorLines errors = checkNewMemberTypeID(services, typed.MemberTypeID); errors.any())
            return refuse(services, errors.text.words);
    } else if (holdsTruss(truss.keys.MemberTypeID)) {
        // A file from elsewhere may hold a truss "b", whose outputs have that name.
        truss.keys.MemberTypeID = listed(marks, truss.keys.MemberTypeID).value_or(truss.keys.MemberTypeID);
        if (!confirmsReplacement(truss)) return false;
        truss.replaces = true;
    }
    result.chosen = truss;
    return true;
}

// The question about load groups follows only after a Yes. The second button, No, is the default,
// so a hasty key press replaces nothing.
bool JobItems::confirmsReplacement(ChosenTruss& truss) {
    const TextDatabase& texts = services.texts;
    const std::string question =
        replaceAll(texts.caption(textReplace), "<MemberTypeID>", truss.keys.MemberTypeID) + lineBreak +
        lineBreak + texts.caption(textWhatGoes);
    return prompt(services, question, boxYesNo | boxExclamation | boxSecondIsDefault) == answerYes &&
           confirmsGroups(truss);
}

bool JobItems::confirmsGroups(ChosenTruss& truss) {
    const int member = MemberTypeIDIndex(job, truss.keys);
    const std::vector<int> unknown = groupsOfOrigin(job, member, GroupOrigin::unknown);
    if (unknown.empty()) return true;

    const TextDatabase& texts = services.texts;
    std::string question =
        replaceAll(texts.caption(textUnknownGroups), "<MemberTypeID>", truss.keys.MemberTypeID) + lineBreak;
    for (Rows group = job.JobDB.read("qryLoadGroups", ofMember(member)); group.any(); group.next()) {
        const int number = as<int>(group["LoadGroup"]);
        // The question names just the groups of unknown origin, each as number and comment, such
        // as "2. Screen".
        if (std::ranges::count(unknown, number) > 0)
            question += lineBreak + plain(number) + ". " + textOf(group["LoadGroupComment"]);
    }
    question += std::string(lineBreak) + lineBreak + texts.caption(textDeleteGroups);
    const int answer = prompt(services, question, boxYesNoCancel | boxQuestion | boxSecondIsDefault);
    // Yes replaces the truss and drops these groups, No replaces it and keeps them, and Cancel
    // gives up the whole choice.
    truss.dropsUnknownGroups = answer == answerYes;
    return answer == answerYes || answer == answerNo;
}

// ---- Close

void JobItems::close() {
    // Stores nothing: edits that were not applied are left behind with the window.
    engine.forms.gMDI.Caption = MemberTitleText(identity);
}

}  // namespace trelvapi
