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
        if (earlierID < 1) cursor.NewProjectID();
        const ProjectHeader stored = cursor.header();
        if (earlierID > 0) {
            OwnFields::refresh(header, stored);
            refreshJob(stored);
        }
        codeChanges = header.BuildingCode != stored.BuildingCode;
        cursor.SaveProject(header, true);
    });
    header.ProjID = held.id();
    header.InputProject(2, header.Clone(2));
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

void clsArdeno::store(HeldMember& held) {
    HeldProject& owner = heldProject(held.cursor.ProjectID());
    if (owner.id() < 1) store(owner);

    clsInput& entered = held.input->InputDetail();
    StoredMember written;
    held.cursor.together([&](clsMember& cursor) {
        if (held.id() < 1)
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

void clsArdeno::remove(HeldProject& held) {
    const std::int32_t id = held.id();
    if (id > 0) clsMember::DeleteAllMarks(file, id);
    forgetMembers([id](const HeldMember& each) { return each.cursor.ProjectID() == id; });
    const bool selectedGoes = ProjectID() == id;
    projects.remove_if([id](const HeldProject& each) { return each.id() == id; });
    if (selectedGoes) select(projects.empty() ? noProject : projects.front(), noMember);
}

void clsArdeno::remove(HeldMember& held) {
    const std::int32_t id = held.id();
    if (id > 0) held.cursor.DeleteMark();
    forgetMembers([id](const HeldMember& each) { return each.id() == id; });
}

// When the selected one goes, the first of the others takes its place.
void clsArdeno::forgetMembers(const std::function<bool(const HeldMember&)>& isGone) {
    const bool selectedGoes = isGone(*member);
    members.remove_if(isGone);
    if (!selectedGoes) return;
    if (members.empty())
        select(*project, noMember);
    else
        select(heldProject(members.front().cursor.ProjectID()), members.front());
}

}  // namespace selvara
