// clsArdeno: saving. Each project and each member is a transaction of its own, and what is held takes a new
// id over only once that has ended well.
#include <algorithm>

#include "Error.h"
#include "JobHeaders.h"
#include "JobWideUpdate.h"
#include "clsArdeno.h"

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

// Answers a line that says what failed.
std::string attempt(const std::string& name, const std::function<void()>& steps) {
    try {
        steps();
        return {};
    } catch (const std::exception& error) {
        return "\n" + name + ": " + error.what();
    }
}

void report(const std::string& failures) {
    if (!failures.empty())
        throw Error(platform::errObjectBase, "Not everything could be saved.\n" + failures, "clsArdeno");
}

}  // namespace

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
    report(saveAll(projects));
}

void clsArdeno::SaveDBInput() {
    report(saveAll(members));
}

void clsArdeno::save() {
    shareJob();
    std::string failures = saveAll(projects);
    failures += saveAll(members);
    report(failures);
}

template <class Held>
std::string clsArdeno::saveAll(std::list<Held>& all) {
    const auto isWaiting = [](const Held& held) { return held.cursor.Deleted() || isUnsaved(held); };
    // While another program keeps the file to itself, this waits and fails once, and not for each of them.
    if (std::ranges::any_of(all, isWaiting)) file.dbConnection().together([] {});

    std::string failures;
    for (auto next = all.begin(); next != all.end();) {
        Held& held = *next++;  // which may go
        failures += attempt(held.name(), [&] {
            if (held.cursor.Deleted())
                remove(held);
            else if (isUnsaved(held))
                store(held);
        });
    }
    return failures;
}

void clsArdeno::store(HeldProject& held) {
    clsInputProject& header = *held.header;
    const std::int32_t earlierID = held.id();
    bool codeChanges = false;
    held.cursor.together([&](clsProject& cursor) {
        const bool hasJob = cursor.ProjectCount() > 0, isNew = !cursor.isStored();
        if (isNew) cursor.NewProjectID();
        const ProjectHeader stored = cursor.header(), &saved = *header.InputProject(2);
        ProjectHeader next = header;
        if (!isNew) OwnFields::refresh(next, saved, stored);
        if (hasJob) JobFields::refresh(next, saved, stored);
        codeChanges = next.BuildingCode != stored.BuildingCode;
        cursor.SaveProject(next, true);
    });
    header.ProjID = held.id();
    header.InputProject(2, header.Clone(2));
    for (HeldProject& each : projects) JobFields::copy(*each.header->InputProject(2), header);
    for (HeldMember& each : members) {
        if (each.cursor.ProjectID() == earlierID) each.cursor.ProjectID(held.id());
        if (codeChanges) followBuildingCode(each, header.BuildingCode);
    }
}

// As its rows in the file did.
void clsArdeno::followBuildingCode(HeldMember& held, std::int32_t code) const {
    MemberValues* copies[] = {&held.stored.values, &held.input->InputDetail(1), &held.input->InputDetail(2),
                              &held.input->InputDetail(3)};
    for (MemberValues* copy : copies) {
        moveClass(*copy, properties.System(), code);
        copy->ImpDesignOK = false;
    }
}

// Another program has saved it since this one read or wrote it.
bool clsArdeno::isOutdated(const HeldMember& held) const {
    clsMember stored = held.cursor.Clone();
    stored.MarkID(*this, held.id());
    return stored.isStored() && rowsOf(stored) != held.stored;
}

// What was entered for it is held as another type too.
bool clsArdeno::hasCopy(const HeldMember& held) const {
    const clsInput& entered = held.input->InputDetail();
    return std::ranges::any_of(members, [&](const HeldMember& other) {
        clsInput copy = other.input->InputDetail().Clone(1);
        copy.Mark = entered.Mark;
        copy.ProductID = entered.ProductID;
        copy.SpanID(entered.SpanID());
        return &other != &held && !other.cursor.Deleted() && !copy.HasChanged(entered);
    });
}

void clsArdeno::store(HeldMember& held) {
    // The user kept a copy, as the error below says. The next selection reads what the file holds.
    if (&held != member && isOutdated(held) && hasCopy(held)) return forget(held);

    HeldProject& owner = heldProject(held.cursor.ProjectID());
    if (!owner.cursor.isStored()) store(owner);

    clsInput& entered = held.input->InputDetail();
    StoredMember written;
    held.cursor.together([&](clsMember& cursor) {
        if (!cursor.isStored())  // new, or deleted by another program
            cursor.AddMark(entered.Mark);
        else if (rowsOf(cursor) != held.stored)
            throw Error(platform::errObjectBase,
                        "it was changed in the file since you opened it. To keep your version, copy it and "
                        "save again.",
                        "clsArdeno");
        cursor.EditMarkName(entered.Mark);
        cursor.UpdateGeometry(entered);
        cursor.SaveAppClass(entered);
        cursor.updateProduct(entered);
        cursor.UpdateLoads(entered.Loading.GetRows(allLoads));
        cursor.UpdateHoles(entered.Holes.GetRows());
        written = rowsOf(cursor);
    });
    held.input->ObjectID(held.id());
    entered.AppID = written.values.AppID;
    entered.ProductID = written.values.ProductID;
    held.stored = std::move(written);
    held.input->LoadDBInputSaveChanges();
}

// The types of a project that this user has not seen as they are now.
platform::Values clsArdeno::changedByOthers(std::int32_t id) const {
    platform::Values changed;
    const platform::Grid stored = noProject.cursor.PickList(spansRecord, id);
    if (stored.empty()) return changed;
    for (const platform::Value& each : stored[0]) {
        const auto type = platform::as<std::int32_t>(each);
        const auto held = std::ranges::find(members, type, &HeldMember::id);
        if (held == members.end() ? type > newestMember : isOutdated(*held)) changed.push_back(each);
    }
    return changed;
}

void clsArdeno::remove(HeldProject& held) {
    const std::int32_t id = held.id();
    platform::Values kept;
    if (id > 0)
        file.dbConnection().together([&] {
            kept = changedByOthers(id);
            clsMember::DeleteAllMarks(file, id, kept);
        });
    forgetMembers([id](const HeldMember& each) { return each.cursor.ProjectID() == id; });
    if (ProjectID() == id) {
        const auto next = std::ranges::find_if(projects, [id](const auto& each) { return each.id() != id; });
        select(next == projects.end() ? noProject : *next, noMember);
    }
    projects.remove_if([id](const HeldProject& each) { return each.id() == id; });
    if (!kept.empty())
        throw Error(platform::errObjectBase,
                    "types that were changed in the file since you opened it are still there.", "clsArdeno");
}

void clsArdeno::remove(HeldMember& held) {
    bool isKept = false;
    if (held.id() > 0)
        file.dbConnection().together([&] {
            isKept = isOutdated(held);
            if (!isKept) held.cursor.DeleteMark();
        });
    forget(held);
    if (isKept)
        throw Error(platform::errObjectBase,
                    "it was changed in the file since you opened it, and is still there.", "clsArdeno");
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
