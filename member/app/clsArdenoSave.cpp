// clsArdeno: saving.
#include <algorithm>
#include <map>
#include <optional>
#include <set>

#include "JobHeaders.h"
#include "clsArdeno.h"
#include "member/model/ClassLoads.h"
#include "member/services/BuildingCodes.h"
#include "platform/Error.h"
#include "platform/Texts.h"

namespace selvara {
namespace {

using platform::Error;

// The rows that the file gains by saving this; -1 for one that goes.
int growth(const auto& held) {
    return (held.id() < 1 ? 1 : 0) - (held.cursor.Deleted() ? 1 : 0);
}

bool isUnsaved(const auto& held) {
    return growth(held) != 0 || (!held.cursor.Deleted() && held.hasChanged());
}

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
        const auto projects = withProjects ? waiting(document.projects) : std::vector<HeldProject*>();
        const auto members = withMembers ? waiting(document.members) : std::vector<HeldMember*>();
        const auto writeAll = [&] {
            followStoredBuildingCode();
            for (HeldProject* held : projects) write(*held);
            for (HeldMember* held : members)
                if (!removedProjects.contains(held->cursor.ProjectID())) write(*held);
        };
        try {
            // Without changes the file is only read: it may be write-protected.
            if (projects.empty() && members.empty())
                writeAll();
            else
                file.together(writeAll);
        } catch (const Error& error) {
            throw Error(error.number,
                        error.what() + std::string(" Nothing was saved in it. \"Save As\" with another name "
                                                   "or folder keeps everything that you have entered."),
                        error.source);
        }
        for (const auto& step : afterCommit) step();
        if (!newBuildingCodes.empty()) useNewBuildingCode();
        for (HeldMember& held : document.members)
            for (const int copy : {1, 2}) forgetFormerLoads(held.input->InputDetail(copy));
        if (!replacedTexts.empty())
            changesOfOthers.push_back(
                "Another program had changed this in the file since you opened it. What you entered has "
                "taken its place.\n" +
                replacedTexts);
        if (!changesOfOthers.empty())
            document.services.host.ask(platform::join(changesOfOthers, "\n\n"), platform::boxExclamation);
        if (!failures.empty()) fail("Not everything could be saved.\n" + failures);
    }

private:
    template <class Held>
    static std::vector<Held*> waiting(std::list<Held>& all) {
        std::vector<Held*> found;
        for (Held& held : all)
            if (held.cursor.Deleted() || isUnsaved(held)) found.push_back(&held);
        return found;
    }

    void write(auto& held) {
        try {
            held.cursor.Deleted() ? remove(held) : store(held);
        } catch (const Error& error) {
            if (isOfFile(error)) throw;
            failures += "\n" + held.name() + ": " + error.what();
        }
    }

    void store(HeldProject& held);
    void store(HeldMember& held);
    void remove(HeldProject& held);
    void remove(HeldMember& held);

    void writeRow(HeldProject& held);
    void keepUnopenedKnown(const std::function<void()>& changeOfAllMembers);
    void takeOver(HeldProject& held, const clsProject& cursor);
    std::int32_t storedProjectOf(const HeldMember& held);
    void followStoredBuildingCode();
    void useNewBuildingCode();
    void followBuildingCode(MemberValues& member) const;
    StoredMember expectedRows(const HeldMember& held) const;
    bool isOutdated(const HeldMember& held) const { return document.isOutdated(held, expectedRows(held)); }
    bool hasCopy(const HeldMember& held) const;
    platform::Values changedByOthers(std::int32_t project) const;

    clsArdeno& document;
    platform::Database& file;
    std::vector<std::function<void()>> afterCommit;
    std::string failures;                      // a line each
    std::string replacedTexts;                 // of others, in the headers of projects; also a line each
    std::vector<std::string> changesOfOthers;  // that the user is told of

    // What the file holds by now, and what is held does not know yet.
    std::map<std::int32_t, std::int32_t> storedProjects;  // from the id that they are held under
    std::set<std::int32_t> removedProjects;
    std::vector<std::int32_t> newBuildingCodes;  // another program's, and then this user's
    std::optional<MemberFingerprints> unopened;
};

// ---- Projects

// Any project stores what the job shares for all of them.
void clsArdeno::Save::store(HeldProject& held) {
    const bool hasOwnChanges =
        held.id() < 1 || !OwnFields::areEqual(*held.header, *held.header->InputProject(2));
    if (hasOwnChanges || storedProjects.empty()) writeRow(held);
}

void clsArdeno::Save::writeRow(HeldProject& held) {
    const ProjectHeader &entered = *held.header, &saved = *held.header->InputProject(2);
    clsProject cursor = held.cursor;
    cursor.together([&](clsProject& project) {
        const bool hasJob = project.ProjectCount() > 0, isNew = !project.isStored();
        if (isNew) project.NewProjectID();
        const ProjectHeader stored = project.header();
        ProjectHeader next = entered;
        if (!isNew) OwnFields::refresh(next, saved, stored);
        if (hasJob) JobFields::refresh(next, saved, stored);
        for (const auto& [name, text] : headerTexts)
            if (!isNew && stored.*text != saved.*text && stored.*text != next.*text)
                replacedTexts += "\n" + std::string(name) + ": \"" + stored.*text + "\"";
        const auto writeRows = [&] { project.SaveProject(next, true); };
        if (next.BuildingCode == stored.BuildingCode) return writeRows();
        keepUnopenedKnown(writeRows);
        newBuildingCodes.push_back(next.BuildingCode);
    });
    storedProjects[held.id()] = cursor.ProjectID();
    afterCommit.push_back([=, this, &held] { takeOver(held, cursor); });
}

// What this program itself does to all members must not look like another program's work later.
void clsArdeno::Save::keepUnopenedKnown(const std::function<void()>& changeOfAllMembers) {
    const MemberFingerprints before = memberFingerprints(file);
    changeOfAllMembers();
    MemberFingerprints after = memberFingerprints(file);
    std::erase_if(after, [&](const auto& member) {
        const auto known = document.unopened.find(member.first);
        return known == document.unopened.end() || known->second != before.at(member.first);
    });
    unopened = std::move(after);
}

void clsArdeno::Save::takeOver(HeldProject& held, const clsProject& cursor) {
    const std::int32_t earlierID = held.id();
    clsInputProject& header = *held.header;
    held.cursor = cursor;
    header.ProjID = held.id();
    header.InputProject(2, header.Clone(2));
    for (HeldProject& each : document.projects) JobFields::copy(*each.header->InputProject(2), header);
    for (HeldMember& each : document.members)
        if (each.cursor.ProjectID() == earlierID) each.cursor.ProjectID(held.id());
}

void clsArdeno::Save::remove(HeldProject& held) {
    const std::int32_t id = held.id();
    const platform::Values kept = id > 0 ? changedByOthers(id) : platform::Values();
    if (id > 0) clsMember::DeleteAllMarks(document.file, id, kept);
    removedProjects.insert(id);
    afterCommit.push_back([this, &held] { document.forget(held); });
    if (!kept.empty()) fail("types that were changed in the file since you opened it are still there.");
}

// The types of a project that this user has not seen as they are now.
platform::Values clsArdeno::Save::changedByOthers(std::int32_t project) const {
    platform::Values changed;
    const platform::Grid stored = document.noProject.cursor.PickList(spansRecord, project);
    if (stored.empty()) return changed;
    const MemberFingerprints now = memberFingerprints(file),
                             &known = unopened ? *unopened : document.unopened;
    for (const platform::Value& each : stored[0]) {
        const auto type = platform::as<std::int32_t>(each);
        const auto held = std::ranges::find(document.members, type, &HeldMember::id);
        const bool isAsItWas = held != document.members.end()
                                   ? !isOutdated(*held)
                                   : known.contains(type) && known.at(type) == now.at(type);
        if (!isAsItWas) changed.push_back(each);
    }
    return changed;
}

// ---- Members

void clsArdeno::Save::store(HeldMember& held) {
    // The user kept a copy, as the error below says. The next selection reads what the file holds.
    if (&held != document.member && isOutdated(held) && hasCopy(held))
        return afterCommit.push_back([this, &held] { document.forget(held); });

    const clsInput& entered = held.input->InputDetail();
    MemberValues values = entered;
    followBuildingCode(values);
    clsMember cursor = held.cursor;
    cursor.ProjectID(storedProjectOf(held));
    StoredMember written;
    cursor.together([&](clsMember& member) {
        if (!member.isStored())  // new, or deleted by another program
            member.AddMark(values.Mark);
        else if (rowsOf(member) != expectedRows(held))
            fail(
                "it was changed in the file since you opened it. To keep your version, copy it and save "
                "again.");
        member.EditMarkName(values.Mark);
        member.UpdateGeometry(values);
        member.SaveAppClass(values);
        member.updateProduct(values);
        member.UpdateLoads(entered.Loading.GetRows(allLoads));
        member.UpdateHoles(entered.Holes.GetRows());
        written = rowsOf(member);
    });
    afterCommit.push_back([=, &held] {
        held.cursor = cursor;
        held.stored = written;
        held.input->ObjectID(held.id());
        held.input->InputDetail().AppID = written.values.AppID;
        held.input->InputDetail().ProductID = written.values.ProductID;
        held.input->LoadDBInputSaveChanges();
    });
}

std::int32_t clsArdeno::Save::storedProjectOf(const HeldMember& held) {
    HeldProject& owner = document.heldProject(held.cursor.ProjectID());
    if (storedProjects.contains(owner.id())) return storedProjects[owner.id()];
    if (owner.cursor.isStored()) return owner.id();
    writeRow(owner);
    return storedProjects[owner.id()];
}

void clsArdeno::Save::remove(HeldMember& held) {
    const bool isKept = held.id() > 0 && isOutdated(held);
    if (held.id() > 0 && !isKept) clsMember(held.cursor).DeleteMark();
    afterCommit.push_back([this, &held] { document.forget(held); });
    if (isKept) fail("it was changed in the file since you opened it, and is still there.");
}

// Another program may have changed the building code. That counts here too, unless this user has chosen one.
void clsArdeno::Save::followStoredBuildingCode() {
    const auto held = std::ranges::find_if(document.projects,
                                           [](const HeldProject& each) { return each.cursor.isStored(); });
    if (held == document.projects.end()) return;
    const std::int32_t stored = held->cursor.header().BuildingCode, entered = held->header->BuildingCode,
                       saved = held->header->InputProject(2)->BuildingCode;
    if (stored == saved) return;
    if (isUnknownCode(stored))
        fail("\"" + document.DataSource().string() +
             "\" has a building code by now that this version of Selvara™ does not know.");
    newBuildingCodes = {stored};
    const std::string name = buildingCode(stored).Name;
    if (entered == saved)
        changesOfOthers.push_back("Another program has changed the building code to " + name +
                                  ". Your types are designed by it, too, from now on: check their loads.");
    else if (entered != stored)
        replacedTexts = "\nBuilding code: \"" + name + "\"";
}

void clsArdeno::Save::useNewBuildingCode() {
    if (unopened) document.unopened = *unopened;
    for (HeldProject& each : document.projects) {
        ProjectHeader &shown = *each.header, &saved = *each.header->InputProject(2);
        if (shown.BuildingCode == saved.BuildingCode) shown.BuildingCode = newBuildingCodes.back();
        saved.BuildingCode = newBuildingCodes.back();
    }
    for (HeldMember& each : document.members) {
        each.stored = expectedRows(each);
        for (const int copy : {1, 2, 3}) followBuildingCode(each.input->InputDetail(copy));
    }
}

// A change of the building code has moved the rows in the file to other classes; the members that are held
// follow.
void clsArdeno::Save::followBuildingCode(MemberValues& member) const {
    for (const std::int32_t code : newBuildingCodes) {
        moveClass(member, document.System(), code);
        member.ImpDesignOK = false;
    }
}

clsArdeno::StoredMember clsArdeno::Save::expectedRows(const HeldMember& held) const {
    StoredMember rows = held.stored;
    followBuildingCode(rows.values);
    rows.values.AppLoadDur = held.stored.values.AppLoadDur;  // this column is never written
    return rows;
}

// What was entered for it is held as another type too.
bool clsArdeno::Save::hasCopy(const HeldMember& held) const {
    const clsInput& entered = held.input->InputDetail();
    return std::ranges::any_of(document.members, [&](const HeldMember& other) {
        clsInput copy = other.input->InputDetail().Clone(1);
        copy.Mark = entered.Mark;
        copy.ProductID = entered.ProductID;
        copy.SpanID(entered.SpanID());
        return &other != &held && !other.cursor.Deleted() && !copy.HasChanged(entered);
    });
}

// ---- The document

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

bool clsArdeno::HasChanged() const {
    return std::ranges::any_of(members, isUnsaved<HeldMember>) ||
           std::ranges::any_of(projects, isUnsaved<HeldProject>);
}

void clsArdeno::SaveDBProject() {
    shareJob();
    Save(*this).run(true, false);
}

void clsArdeno::SaveDBInput() {
    Save(*this).run(false, true);
}

void clsArdeno::save() {
    shareJob();
    Save(*this).run(true, true);
}

void clsArdeno::forget(const HeldProject& held) {
    const std::int32_t id = held.id();
    forgetMembers([id](const HeldMember& each) { return each.cursor.ProjectID() == id; });
    if (ProjectID() == id) {
        const auto next = std::ranges::find_if(projects, [id](const auto& each) { return each.id() != id; });
        select(next == projects.end() ? noProject : *next, noMember);
    }
    projects.remove_if([id](const HeldProject& each) { return each.id() == id; });
}

void clsArdeno::forget(const HeldMember& held) {
    forgetMembers([&held](const HeldMember& each) { return &each == &held; });
}

// When the selected one goes, the first of the others takes its place.
void clsArdeno::forgetMembers(const std::function<bool(const HeldMember&)>& isGone) {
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
