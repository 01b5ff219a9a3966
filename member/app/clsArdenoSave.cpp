// clsArdeno: saving.
#include <algorithm>
#include <map>
#include <set>

#include "JobHeaders.h"
#include "clsArdeno.h"
#include "member/model/ClassLoads.h"
#include "platform/Error.h"
#include "platform/Texts.h"

namespace selvara {
namespace {

using platform::Error;

[[noreturn]] void fail(const std::string& reason) {
    throw Error(platform::errObjectBase, reason, "clsArdeno");
}

}  // namespace

// Then no project and no member can be written, and the transaction may be gone, too.
bool clsArdeno::isOfFile(const Error& error) {
    return error.number == platform::errDisk || error.number == platform::errDatabaseReplaced ||
           error.number == platform::errPermissionDenied || error.number == platform::errDatabaseInUse;
}

// One save is one transaction, in which each project and member succeeds or fails by itself. Nothing that is
// held changes while it writes: each step notes what is to follow from it, and that happens after the commit.
class clsArdeno::Save {
public:
    explicit Save(clsArdeno& document) : document(document), file(document.file.dbConnection()) {}

    void run(bool withProjects, bool withMembers) {
        const auto writeAll = [&] {
            // Read within the same transaction as the writing, so that the checks for unseen types
            // are made against the very rows that will be written over or deleted.
            document.follow();
            if (withProjects) {
                // Projects go before members: a member needs the id under which its project is
                // stored, and members of a removed project are not to be written.
                for (HeldProject* held : waiting(document.projects)) write(*held);
                storeJob();
            }
            if (withMembers)
                for (HeldMember* held : waiting(document.members))
                    if (!removedProjects.contains(held->cursor.ProjectID())) write(*held);
            // Only now is it clear whether a project has lost its last type, since the members
            // written above may belong to it.
            for (const std::int32_t project : leftProjects)
                document.noProject.cursor.DeleteMark(project, true);
            // Read inside the transaction, so these fingerprints include the rows of this save,
            // and its own writing does not look like a change by another program.
            afterCommit.push_back(
                [this, written = memberFingerprints(file)] { document.fingerprints = written; });
        };
        try {
            document.openAnotherInItsPlace();
            // Without changes the file is only read: it may be write-protected.
            document.HasChanged() ? file.together(writeAll) : file.readTogether(writeAll);
        } catch (const Error& error) {
            throw Error(error.number,
                        error.what() + std::string(" Nothing was saved in it. \"Save As\" with another name "
                                                   "or folder keeps everything that you have entered."),
                        error.source);
        }
        // Reached only after the commit. When the transaction throws, none of the noted steps
        // runs, and the entries wait for the next save.
        for (const auto& step : afterCommit) step();
        // The new code has moved the rows of members that were not written, too, so what is held
        // for them has to follow.
        if (newBuildingCode) document.moveHeld(*newBuildingCode, true);
        document.look();
        for (HeldMember& held : document.members)
            for (const int copy : {workingCopy, savedCopy}) forgetFormerLoads(held.input->InputDetail(copy));
        // Last, so that whatever did succeed has been taken over before the error goes to the
        // caller.
        if (!failures.empty()) fail("Not everything could be saved.\n" + failures);
    }

private:
    // What the file has lost comes back first, under its own id: in a backup that is free for new ones, too.
    template <class Held>
    static std::vector<Held*> waiting(std::list<Held>& all) {
        std::vector<Held*> lost, others;
        for (Held& held : all)
            if (held.id() > 0 && !held.cursor.isStored())
                lost.push_back(&held);
            else if (held.cursor.Deleted() || isUnsaved(held))
                others.push_back(&held);
        lost.insert(lost.end(), others.begin(), others.end());
        return lost;
    }

    void write(auto& held) {
        try {
            // An error here becomes a line in failures and the next one is tried. Errors of the
            // file itself go on upwards and end the whole save.
            held.cursor.Deleted() ? remove(held) : store(held);
        } catch (const Error& error) {
            if (isOfFile(error)) throw;
            failures += "\n" + held.name() + ": " + error.what();
        }
    }

    void storeJob();
    void store(HeldProject& held) { writeRow(held); }
    void store(HeldMember& held);
    void remove(HeldProject& held);
    void remove(HeldMember& held);
    bool isUnseen(std::int32_t member);

    void writeRow(HeldProject& held);
    void takeOver(HeldProject& held, const clsProject& cursor);
    std::int32_t storedProjectOf(const HeldMember& held);

    clsArdeno& document;
    platform::Database& file;
    // Run in the order in which they were noted. They refer to held projects and members by
    // reference, which holds because elements of a list do not move.
    std::vector<std::function<void()>> afterCommit;
    std::string failures;                                  // a line each
    std::map<std::int32_t, std::int32_t> storedProjects;   // from the id that they are held under
    std::set<std::int32_t> removedProjects, leftProjects;  // the latter go when nothing is left in them
    std::optional<std::int32_t> newBuildingCode;           // to whose classes this save has moved all members
};

// ---- Projects

// Any project stores what all of them share.
void clsArdeno::Save::storeJob() {
    if (!document.jobHasChanged()) return;
    if (document.projects.empty()) document.holdAnyProject();
    // The first project that is written enters itself in storedProjects, and the rest are skipped.
    // If it fails, the next one gets its turn. Where a project was stored earlier in this save,
    // the job fields went with it.
    for (HeldProject& held : document.projects)
        if (storedProjects.empty() && !removedProjects.contains(held.id())) write(held);
}

void clsArdeno::Save::writeRow(HeldProject& held) {
    // Header and cursor are copies, so a failure leaves the held project as it was.
    ProjectHeader header = *held.header;
    // The job fields come from the selected project, whichever project is written, as its header
    // is where they are entered.
    JobFields::copy(header, *document.project->header);
    clsProject cursor = held.cursor;
    cursor.together([&](clsProject& project) {
        if (!project.isStored()) project.NewProjectID();
        // Asked before SaveProject puts the new code in its place; a difference tells the later
        // steps that members have to move.
        const std::int32_t formerCode = project.header().BuildingCode;
        project.SaveProject(header, true);
        if (header.BuildingCode != formerCode) newBuildingCode = header.BuildingCode;
    });
    // Entered under the id that the project is still held under, because members refer to it by
    // that one until the commit.
    storedProjects[held.id()] = cursor.ProjectID();
    afterCommit.push_back([=, this, &held] { takeOver(held, cursor); });
}

void clsArdeno::Save::takeOver(HeldProject& held, const clsProject& cursor) {
    // Kept before the cursor is replaced, as id() gives the new one afterwards and the members are
    // still to be found by the old one.
    const std::int32_t earlierID = held.id();
    clsInputProject &header = *held.header, &job = *document.project->header;
    held.cursor = cursor;
    header.ProjID = held.id();
    header.InputProject(savedCopy, header.Clone(savedCopy));
    // The job may be the header of another project, so its saved copy is brought up to date
    // separately; otherwise jobHasChanged would stay true after the save.
    JobFields::copy(*job.InputProject(savedCopy), job);
    for (HeldMember& each : document.members)
        if (each.cursor.ProjectID() == earlierID) each.cursor.ProjectID(held.id());
}

void clsArdeno::Save::remove(HeldProject& held) {
    bool hasUnseen = false;
    for (const ListedFolder& folder : document.listed)
        for (const ListedType& type : folder.types)
            if (folder.id == held.id()) hasUnseen |= isUnseen(type.id);
    if (held.id() > 0 && !hasUnseen) clsMember::DeleteAllMarks(document.file, held.id());
    // Noted even if the deletion fails below, so that run writes no member of this project.
    removedProjects.insert(held.id());
    // Noted before fail throws: the project is dropped from what is held in either case, and the
    // user decides again on the basis of the file.
    afterCommit.push_back([this, &held] { document.forget(held); });
    if (hasUnseen) fail("types in it were changed in the file meanwhile, and it is still there.");
}

// What others have saved is not deleted before the user has heard of it, as he does now.
bool clsArdeno::Save::isUnseen(std::int32_t member) {
    if (document.hasSeen(member)) return false;
    // After the commit the type counts as seen, so a second request to delete it goes through.
    afterCommit.push_back([=, this] { document.unseen.erase(member); });
    return true;
}

// ---- Members

// Nobody writes over what he has not seen: what was entered for a type that another program has changed
// becomes a second one.
void clsArdeno::Save::store(HeldMember& held) {
    const clsInput& entered = held.input->InputDetail();
    // A copy, because a new building code may move these values and the entry itself must stay as
    // it is until the commit.
    MemberValues values = entered;
    if (newBuildingCode) document.move(values, *newBuildingCode);
    const bool isSecond = !document.hasSeen(held.id());
    // For an unseen type the clone takes the entry as a new row, and the row of the other program
    // stays untouched.
    clsMember cursor = isSecond ? held.cursor.Clone() : held.cursor;
    cursor.ProjectID(storedProjectOf(held));
    // Asked before AddMark below gives the member a row: an id from the file without a row means
    // that someone has deleted it.
    const bool isBack = cursor.MarkID() > 0 && !cursor.isStored();
    StoredMember written;
    cursor.together([&](clsMember& member) {
        // The row has to exist before the steps below can write its name, geometry, loads and
        // holes.
        if (!member.isStored()) member.AddMark(values.Mark);
        member.EditMarkName(values.Mark);
        member.UpdateGeometry(values);
        member.SaveAppClass(values);
        member.updateProduct(values);
        member.UpdateLoads(entered.Loading.GetRows(allLoads));
        member.UpdateHoles(entered.Holes.GetRows());
        // Read back after the last write. Later comparisons with the file use these rows, so they
        // must hold what the file really took.
        written = rowsOf(member);
    });
    afterCommit.push_back([=, this, &held] {
        // The cursor comes first, since held.id() in the steps below already has to give the
        // stored id.
        held.cursor = cursor;
        held.stored = written;
        held.input->becomeMember(held.id());
        held.input->InputDetail().AppID = written.values.AppID;
        held.input->InputDetail().ProductID = written.values.ProductID;
        held.input->LoadDBInputSaveChanges();
        if (isSecond)
            document.tell("Another program has changed the type \"" + written.values.Mark +
                          "\", too. What you have entered is a second type now, below it.");
        if (isBack)
            document.tell("Another program had deleted the type \"" + written.values.Mark +
                          "\". With what you have entered it is in the file again.");
    });
}

// Tries the id given in this save, then the row that the project already has, and otherwise writes
// the project now. The last case arises when members are saved without projects.
std::int32_t clsArdeno::Save::storedProjectOf(const HeldMember& held) {
    HeldProject& owner = document.heldProject(held.cursor.ProjectID());
    if (storedProjects.contains(owner.id())) return storedProjects[owner.id()];
    if (owner.cursor.isStored()) return owner.id();
    writeRow(owner);
    return storedProjects[owner.id()];
}

void clsArdeno::Save::remove(HeldMember& held) {
    const bool wasChanged = isUnseen(held.id());
    if (held.id() > 0 && !wasChanged) {
        // Done on a copy, so the held cursor does not change before the commit.
        clsMember(held.cursor).DeleteMark();
        // Whether the project goes as well is decided at the end of the save, when other members
        // may have been stored in it.
        leftProjects.insert(held.cursor.ProjectID());
    }
    // As with projects, the deletion is dropped from what is held even when it is refused, and the
    // refusal is reported.
    afterCommit.push_back([this, &held] { document.forget(held); });
    if (wasChanged) fail("it was changed in the file meanwhile, and is still there.");
}

// ---- The document

bool clsArdeno::HeldProject::hasChanged() const {
    return !OwnFields::areEqual(*header, *header->InputProject(savedCopy));
}

bool clsArdeno::jobHasChanged() const {
    return !JobFields::areEqual(*project->header, *project->header->InputProject(savedCopy));
}

// A client may have entered something for the job before it has selected a project.
void clsArdeno::holdAnyProject() {
    // Without a stored project nothing is held, and storeJob then finds none to write through.
    const platform::Grid stored = noProject.cursor.PickList(projectRecord);
    if (!stored.empty()) heldProject(platform::as<std::int32_t>(stored[0][0]));
}

int clsArdeno::ProjectCount() const {
    int count = project->cursor.ProjectCount();
    for (const HeldProject& held : projects) count += growth(held);
    return count;
}

int clsArdeno::MarkCount() const {
    int count = project->cursor.MarkCount();
    for (const HeldMember& held : members)
        if (held.cursor.ProjectID() == ProjectID()) count += growth(held);
    return count;
}

// Also decides in a save whether the file is opened for writing or just read.
bool clsArdeno::HasChanged() const {
    return jobHasChanged() || std::ranges::any_of(members, isUnsaved<HeldMember>) ||
           std::ranges::any_of(projects, isUnsaved<HeldProject>);
}

void clsArdeno::SaveDBProject() {
    Save(*this).run(true, false);
}

// May still write a project, when a member belongs to one that has no row yet.
void clsArdeno::SaveDBInput() {
    Save(*this).run(false, true);
}

void clsArdeno::save() {
    Save(*this).run(true, true);
}

void clsArdeno::forget(const HeldProject& held) {
    // Copied, because the project that held refers to is destroyed by the last line.
    const std::int32_t id = held.id();
    forgetMembers([id](const HeldMember& each) { return each.cursor.ProjectID() == id; });
    // Not the case if forgetMembers has already selected a type of another project; otherwise
    // another project is selected here before this one is removed.
    if (ProjectID() == id) {
        const auto next = std::ranges::find_if(projects, [id](const auto& each) { return each.id() != id; });
        select(next == projects.end() ? noProject : *next, noMember);
    }
    projects.remove_if([id](const HeldProject& each) { return each.id() == id; });
}

void clsArdeno::forget(const HeldMember& held) {
    // Compared by address, so exactly this member goes, whatever its id is.
    forgetMembers([&held](const HeldMember& each) { return &each == &held; });
}

// When the selected one goes, the first of the others takes its place.
void clsArdeno::forgetMembers(const std::function<bool(const HeldMember&)>& isGone) {
    // The selection moves before the removal, or member would point to a destroyed element. If no
    // other type is left, the project stays selected without one.
    if (isGone(*member)) {
        const auto next = std::ranges::find_if_not(members, isGone);
        if (next == members.end())
            select(*project, noMember);
        else
            select(heldProject(next->cursor.ProjectID()), *next);
    }
    members.remove_if(isGone);
}

}  // namespace selvara
