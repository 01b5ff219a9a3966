// clsArdeno: the selection, what is read for it, and what is added.
#include "clsArdeno.h"

#include <algorithm>
#include <cstdlib>

#include "JobHeaders.h"
#include "member/jobdb/MemberUse.h"
#include "member/model/ClassLoads.h"
#include "member/products/clsSystem.h"
#include "platform/Numbers.h"
#include "platform/Texts.h"

namespace selvara {
namespace {

using platform::Error;

// The answer is null when nothing with this id is held.
auto* find(auto& all, std::int32_t id) {
    const auto found = std::ranges::find_if(
        all, [id](const auto& held) { return held.id() == id || (id < 0 && held.earlierID() == id); });
    return found == all.end() ? nullptr : &*found;
}

// A new id is below 0, and never one that something held has or had.
std::int32_t newID(const auto& all, std::int32_t largestID) {
    for (const auto& held : all)
        largestID = std::max({largestID, std::abs(held.id()), std::abs(held.earlierID())});
    return -(largestID + 1);
}

std::shared_ptr<clsInputProject> threeCopiesOf(const ProjectHeader& values) {
    auto header = std::make_shared<clsInputProject>();
    static_cast<ProjectHeader&>(*header) = values.Clone(workingCopy);
    header->InputComplete = true;
    for (const int copy : {savedCopy, bookmarkCopy}) header->InputProject(copy, header->Clone(copy));
    return header;
}

int rowCount(const platform::Grid& rows) {
    return rows.empty() ? 0 : static_cast<int>(rows[0].size()) - 1;  // the last one holds the names
}

// What follows from the use and the product, whatever the file holds.
void deriveValues(MemberValues& member, const clsSystem& system, std::int32_t buildingCode) {
    member.Glued = platform::hasText(member.AppMemUse, "Glued");
    if (familyOf(member.Series) == ProductFamily::iJoist) member.UnBracedBottom = unbracedContinuous;

    if (member.AppClassID == 0) return;
    const auto use = system.AppClassInfo(member.AppClassID, buildingCode);
    if (!use || use->LoadDurationIndex == Dead) return;
    member.AppLoadDurIndex = use->LoadDurationIndex;
    member.AppLoadDur = platform::toInt16(use->LoadDuration);
    if (member.AppMemUse.find("Floor") == std::string::npos) member.AppPartitionLoad = 0;
}

}  // namespace

clsArdeno::clsArdeno(Services& services, clsProperties& properties)
    : services(services), properties(properties), file(services.host), noProject{clsProject(properties), {}} {
    startAnew();
}

void clsArdeno::startAnew() {
    project = &noProject;
    members.clear();
    projects.clear();
    News.clear();
    const std::int32_t code = properties.BuildingCodeID(false);
    noProject = {clsProject(properties), std::make_shared<clsInputProject>(NewProjectCopies(code))};
    noProject.cursor.DataSource(&file);
    noMember = {{}, std::make_unique<clsInputData>(services, properties), {}};
    select(noProject, noMember);
}

// ---- The selection

// The design method is one for the whole program, in which another window may show another job.
void clsArdeno::useDesignMethodOf(const HeldProject& shown) {
    const std::int32_t code = shown.header->BuildingCode;
    if (code != properties.DesignsMethod()) properties.DesignsMethod(code);
}

clsInputData& clsArdeno::InputData() {
    useDesignMethodOf(*project);
    member->input->DesignMethod(project->header->BuildingCode);
    return *member->input;
}

// What all projects of a file share has one place: the header that is selected, in which it is edited.
void clsArdeno::select(HeldProject& nextProject, HeldMember& nextMember) {
    for (const int copy : {workingCopy, savedCopy})
        JobFields::copy(*nextProject.header->InputProject(copy), *project->header->InputProject(copy));
    useDesignMethodOf(nextProject);  // when this fails, the selection stays
    project = &nextProject;
    member = &nextMember;
    member->input->InputProject(project->header);
}

void clsArdeno::leaveSelection() {
    member->input->LoadDBInputBookmark();
    member->input->LoadDBProjectBookmark();
}

void clsArdeno::ProjectID(std::int32_t id) {
    leaveSelection();
    HeldProject& next = id == 0 ? noProject : heldProject(id);
    if (&next != project) select(next, noMember);
}

void clsArdeno::MarkID(std::int32_t id) {
    leaveSelection();
    if (id == 0) return select(*project, noMember);
    HeldMember& next = heldMember(id);
    select(heldProject(next.cursor.ProjectID()), next);
}

clsMember& clsArdeno::Member(std::int32_t id) {
    HeldMember* held = id == 0 ? member : find(members, id);
    if (!held) throw Error(platform::errInvalidArgument, "This type has not been opened.", "clsArdeno");
    return held->cursor;
}

clsProject* clsArdeno::FindProject(std::int32_t earlierID) {
    const auto found = std::ranges::find(projects, earlierID, &HeldProject::earlierID);
    return found == projects.end() ? nullptr : &found->cursor;
}

clsMember* clsArdeno::FindMember(std::int32_t earlierID) {
    const auto found = std::ranges::find(members, earlierID, &HeldMember::earlierID);
    return found == members.end() ? nullptr : &found->cursor;
}

void clsArdeno::ProjectDelete(std::int32_t id) {
    HeldProject* const held = id == 0 ? project : find(projects, id);
    if (held && !held->cursor.isStored()) return forget(*held);
    if (held) held->cursor.Deleted(true);
}

// ---- Reading. What cannot be read leaves the selection and all that is held as they were.

clsArdeno::HeldProject& clsArdeno::heldProject(std::int32_t id) {
    if (HeldProject* held = find(projects, id)) return *held;
    HeldProject fresh = newProject(id);
    fresh.header = threeCopiesOf(fresh.cursor.header());
    return projects.emplace_back(std::move(fresh));
}

// What another program has changed is read anew, unless an entry for it waits.
clsArdeno::HeldMember& clsArdeno::heldMember(std::int32_t id) {
    HeldMember* const held = find(members, id);
    if (held && !isOutdated(*held)) return *held;
    try {
        const std::string formerName = held ? held->input->InputDetail().Mark : "";
        HeldMember* opened = nullptr;
        file.dbConnection().readTogether([&] {
            HeldMember fresh =
                newMember(held ? held->id() : id, std::make_unique<clsInputData>(services, properties));
            read(fresh);
            opened = &hold(std::move(fresh));
        });
        if (held) tell("Another program has changed the type \"" + formerName + "\".");
        return *opened;
    } catch (const Error& error) {
        version = {};                                              // the next look tries again
        const std::string name = clsMember::storedMark(file, id);  // empty when the file cannot be read
        const std::string type = name.empty() ? "This type" : "The type \"" + name + "\"";
        throw Error(platform::errObjectBase, type + " cannot be opened. " + error.what(), "clsArdeno");
    }
}

// A member is read as a whole or not at all: the next save would delete what was left out.
void clsArdeno::read(HeldMember& fresh) {
    fresh.stored = rowsOf(fresh.cursor);
    clsInput& entered = fresh.input->InputDetail();
    static_cast<MemberValues&>(entered) = fresh.stored.values;
    if (const auto use = useOfShortWord(entered))
        entered.AppMemUse = fresh.input->OutputData().Design().TypeUseName(*use);
    // A program that did not know of a new building code yet may have saved it with the former one's loads.
    for (const int copy : {savedCopy, workingCopy})
        moveClass(entered, System(), project->header->InputProject(copy)->BuildingCode);
    deriveValues(entered, System(), project->header->BuildingCode);
    entered.Loading.SetRows(entered.Loading.GetRows(allLoads, fresh.cursor));
    entered.Holes.SetRows(entered.Holes.GetRows(fresh.cursor));
    if (entered.Loading.Count() != rowCount(fresh.stored.loads) ||
        entered.Holes.Count() != rowCount(fresh.stored.holes))
        throw Error(platform::errObjectBase, "Its loads or holes cannot be told apart.", "clsArdeno");
}

clsArdeno::HeldProject clsArdeno::newProject(std::int32_t id) {
    HeldProject fresh{clsProject(properties), {}};
    fresh.cursor.DataSource(&file);
    fresh.cursor.ProjectID(*this, id);
    return fresh;
}

clsArdeno::HeldMember clsArdeno::newMember(std::int32_t id, std::unique_ptr<clsInputData> input) {
    HeldMember fresh{{}, std::move(input), {}};
    fresh.cursor.DataSource(&file);
    fresh.cursor.ProjectID(ProjectID());  // that of a stored member comes from its row
    fresh.cursor.MarkID(*this, id);
    fresh.input->ObjectID(id);
    return fresh;
}

// From here on the copies of its input are equal, until something is edited.
clsArdeno::HeldMember& clsArdeno::hold(HeldMember fresh) {
    heldProject(fresh.cursor.ProjectID());
    fresh.input->LoadDBInputComplete();
    fresh.input->LoadDBInputSaveChanges();
    unseen.erase(fresh.id());
    HeldMember* former = find(members, fresh.id());
    if (!former) return members.emplace_back(std::move(fresh));
    former->input = std::move(fresh.input);
    former->stored = std::move(fresh.stored);
    return *former;
}

clsArdeno::StoredMember clsArdeno::rowsOf(const clsMember& cursor) {
    return {cursor.values(), cursor.GetRows(allLoads), cursor.GetRows(holeRecords)};
}

void clsArdeno::LoadDBInputComplete() {
    if (!InputData().InputDetail().InputComplete) InputData().LoadDBInputComplete();
}

// ---- Adding

std::int32_t clsArdeno::AddProject(std::string name, std::int32_t largestID) {
    HeldProject fresh = newProject(newID(projects, largestID));
    ProjectHeader header;
    header.ProjID = fresh.id();
    header.Project = std::move(name);
    fresh.header = threeCopiesOf(header);
    return projects.emplace_back(std::move(fresh)).id();
}

std::int32_t clsArdeno::AddMark(std::string name, std::int32_t largestID) {
    return addMember(ProjectID(), std::make_unique<clsInputData>(services, properties), std::move(name),
                     largestID);
}

std::int32_t clsArdeno::CopyMark(std::string name, std::int32_t largestID) {
    return addMember(ProjectID(), InputData().Clone(), std::move(name), largestID);
}

std::int32_t clsArdeno::addMember(std::int32_t projectID, std::unique_ptr<clsInputData> input,
                                  std::string name, std::int32_t largestID) {
    if (projectID == 0)
        throw Error(platform::errInvalidArgument, "A type needs a folder: select one first.", "clsArdeno");
    input->InputDetail().Mark = std::move(name);
    HeldMember fresh = newMember(newID(members, largestID), std::move(input));
    fresh.cursor.ProjectID(projectID);
    return hold(std::move(fresh)).id();
}

// ---- What all projects of the file share

// All members follow at once, with what was saved of them: it is no entry for any of them.
void clsArdeno::BuildingCode(std::int32_t code) {
    properties.DesignsMethod(code);  // refuses one without products before anything is noted
    if (code != project->header->BuildingCode)
        for (HeldMember& held : members)
            for (const int copy : allCopies) moveClass(held.input->InputDetail(copy), System(), code);
    project->header->BuildingCode = code;
}

bool clsArdeno::carries(std::int16_t loadType) const {
    const auto holdsOne = [&](const HeldMember& held) { return held.input->InputDetail().carries(loadType); };
    return std::ranges::any_of(members, holdsOne) ||
           file.dbConnection()
               .read({R"(SELECT 1 FROM Application WHERE LoadDurIndex = ?1 AND LiveLoad <> 0
                         UNION ALL
                         SELECT 1 FROM Loads WHERE LoadDurIndex = ?1 AND (StLiveLoad <> 0 OR EndLiveLoad <> 0))",
                      {loadType}})
               .any();
}

void clsArdeno::DesignMethod(std::int32_t code) {
    InputData().DesignMethod(code);
    for (HeldMember& held : members) held.input->DesignMethod(code);
}

}  // namespace selvara
