/*
 * Carries out the commands on the tree of folders and types, working on the document, its outline
 * and the shown type of one workspace. Commands that add or delete first refresh the workspace and
 * check the selected node, and change nothing when either fails. Adding puts the records into the
 * document, rebuilds the tree and opens the new type, so that the edit that follows works on that
 * one. Deleting asks, opens a neighbour and only then marks the node. Values and outlines needed
 * later are copied first, as these steps replace what the workspace shows.
 */
#include "TreeCommands.h"

#include <algorithm>

#include "member/editing/FloorEdits.h"
#include "member/editing/LoadEdits.h"
#include "member/editing/MemberKind.h"
#include "member/editing/SpanEdits.h"
#include "member/model/ClassLoads.h"
#include "member/services/clsErrorHandle.h"
#include "platform/Numbers.h"
#include "platform/Texts.h"

namespace selvara {
namespace {

using platform::Text;

constexpr float firstSpan = 15, firstSpacing = 16 / 12.0f;  // feet, of a new type
constexpr const char* warningTitle = "Selvara Warning";

// The job number and the names of types are both held to the size of JobNo, the names of folders
// to that of Project.
std::string fitted(Workspace& workspace, Text name, Text column) {
    return platform::cut(name, workspace.document().Project().ColumnSize(column, projectRecord));
}

// ---- Adding

// The first type of a folder takes over what a designer chooses from lists. Of what is typed into boxes and
// grids, only its application loads come along.
void startLike(MemberValues& fresh, const MemberValues& shown) {
    using M = MemberValues;
    // Each listed field is assigned in turn. A field that is missing here keeps the value the
    // fresh record had, so a new choice from a list has to be added to come along.
    [&](auto... fields) {
        ((fresh.*fields = shown.*fields), ...);
    }(&M::AppMemUse, &M::MemType, &M::SectionType, &M::Glued, &M::Series, &M::Product, &M::Grade, &M::Profile,
      &M::Width, &M::Depth, &M::Multiple, &M::Repetitive, &M::Vented, &M::Slope, &M::ClearSpan,
      &M::UnBracedTop, &M::UnBracedBottom, &M::LLDefl, &M::TLDefl, &M::Topping, &M::Sheathing, &M::Ceiling,
      &M::Bridging);
    fresh.Span[1] = firstSpan;
    // Asked after the copy, since it is the copied choices that make the new type a beam or not. A
    // joist starts at 16 / 12 = 1.33 ft.
    fresh.Tributary = IsBeamSelected(fresh) ? 0 : firstSpacing;
    fresh.Qty = 1;
}

// What lies on joists lies on the beam below them as well: of the usual loads and those of the shown type,
// the heavier hold. Snow is that of the site, as it was entered. Wind stays away, as its short duration lets
// a member carry more.
void startWithLoads(Editing member, const MemberValues& shown) {
    clsInput& record = member.record();
    clsInputData& input = member.input();
    record.leftOtherUse = nullptr;  // this and the next one are of the shown type
    record.lastWithInput.clear();
    const auto useClass = [&](std::int32_t wanted) {
        input.AppClassID(wanted);
        UseAppClass(member, DefaultAppClass(member));
    };
    useClass(0);
    // Compared while the record still holds the usual loads of class 0, for the next step may
    // overwrite them. Equal loads don't count as lighter, so the shown class stays.
    const bool isLighter = shown.AppLiveLoad < record.AppLiveLoad;
    // Snow comes along even when it is light: 15 psf holds against a usual 20. Wind of 60 psf
    // doesn't, and any other load has to reach the usual one.
    if (shown.AppLoadDurIndex == Snow || (shown.AppLoadDurIndex != Wind && !isLighter)) {
        useClass(shown.AppClassID);
        // Choosing the class brought the live load of that class, so the entered one is put back
        // after it.
        input.AppLiveLoad(shown.AppLiveLoad);
    }
    // The other loads are compared one by one, whichever class was kept. A light attic loses its
    // class, but its 20 psf of partitions still hold against none.
    input.AppDeadLoad(std::max(record.AppDeadLoad, shown.AppDeadLoad));
    input.AppPartitionLoad(std::max(record.AppPartitionLoad, shown.AppPartitionLoad));
    input.AppSafeLoad(std::max(record.AppSafeLoad, shown.AppSafeLoad));
    input.AppRoamingLoad(std::max(record.AppRoamingLoad, shown.AppRoamingLoad));
    // Comes after the last of the loads is settled, so that what is remembered is what the type
    // really has.
    rememberLoads(record, member.document.System());
    record.cameToUse = record.inCountries;  // another use leaves them behind
}

// The copy of the shown type becomes the last type of its folder, and is shown.
void showCopy(Workspace& workspace, const std::string& name) {
    // The copy's id is derived from the highest one in the outline: beside type 1 it becomes -2
    // until the save.
    const std::int32_t id = workspace.document().CopyMark(name, workspace.outline().HighestNodeID());
    workspace.showTree();
    workspace.openNode({NodeKind::type, id});
}

// ---- Deleting. The neighbour is opened first: when it cannot be read, nothing is deleted.

// The neighbour is the node below, or for the last one that above it.
template <class Node>
NodeKey neighbourOf(const std::vector<Node>& nodes, NodeKey node) {
    // The node has to be in the list, and not alone in it: a sole node has nothing above it
    // either. Both delete commands turn that case away first.
    const auto found = std::ranges::find(nodes, node, &Node::key);
    return (found + 1 == nodes.end() ? found - 1 : found + 1)->key();
}

// Nobody deletes what others have saved before he has heard of it.
bool hasHeardOfAll(Workspace& workspace, NodeKey node, const Outline& seen) {
    if (!workspace.refresh()) return false;
    clsArdeno& document = workspace.document();
    node.kind == NodeKind::folder ? document.tellUnseen(node.id, 0) : document.tellUnseen(0, node.id);
    workspace.showTree();
    // Both have to hold: no news for this node, and an outline equal to the one the user was
    // looking at when the command began.
    if (document.News.empty() && workspace.outline() == seen) return true;
    workspace.tellNews("Nothing was deleted: look first at what others have saved.");
    return false;
}

bool agrees(Workspace& workspace, NodeKey node, Text question, int icon, Text title = {}) {
    // A copy, because the check rebuilds the tree. It is compared before the question and again
    // after a yes, as others may save while the box is open.
    const Outline seen = workspace.outline();
    if (!hasHeardOfAll(workspace, node, seen)) return false;
    if (workspace.services().host.ask(question, platform::boxYesNo | icon | platform::boxSecondIsDefault,
                                      title) == platform::answerYes)
        return hasHeardOfAll(workspace, node, seen);
    // After a no, a selected folder gives way to its first type.
    if (workspace.selected().kind == NodeKind::folder)
        workspace.openNode(workspace.outline().FirstTypeNode(workspace.selected())->key());
    return false;
}

bool mayLoseFolder(Workspace& workspace) {
    if (workspace.outline().folders.size() > 1) return true;
    workspace.services().host.ask("This is the last folder in the current project. It cannot be deleted.",
                                  platform::boxExclamation);
    return false;
}

}  // namespace

void renameSelected(Workspace& workspace, Text name) {
    const NodeKey node = workspace.selected();
    workspace.edit([&](Editing member) {
        ProjectHeader& header = *member.input().InputProject();
        // Cleaned before it is cut, so that characters that are dropped take no room from those
        // that stay.
        const std::string next =
            fitted(workspace, cleanedName(name), node.kind == NodeKind::folder ? "Project" : "JobNo");
        // Tested on the cleaned name, so "?" counts as empty too. The error ends the edit before
        // anything is assigned. A job number may be empty.
        if (node.kind != NodeKind::root && platform::trimmed(next).empty())
            throw platform::Error(
                ownError, node.kind == NodeKind::folder ? "A folder needs a name." : "A type needs a name.");
        (node.kind == NodeKind::root     ? header.JobNo
         : node.kind == NodeKind::folder ? header.Project
                                         : member.record().Mark) = next;
        workspace.showTree();
    });
}

bool addFolder(Workspace& workspace) {
    if (!workspace.refresh() || workspace.selected().kind != NodeKind::root) return false;
    // A cancelled box gives no text, is taken as an empty name and ends at the test below.
    const auto typed =
        workspace.services().host.askText("Enter the new folder name.", "Add Folder", "New Folder");
    const std::string name = fitted(workspace, typed.value_or(""), "Project");
    if (platform::trimmed(cleanedName(name)).empty()) return false;

    clsArdeno& document = workspace.document();
    // A copy of the values alone, taken before the new type replaces the shown one. Both helpers
    // below compare with it or copy from it.
    const MemberValues shown = workspace.member().record();
    // Read once for both records, so the folder and its type get the same provisional number, such
    // as -3 and -3.
    const std::int32_t highest = workspace.outline().HighestNodeID();
    // The new folder becomes the current one before the type is added, which places the type in
    // it.
    document.ProjectID(document.AddProject(name, highest));
    document.MarkID(document.AddMark("Type", highest));
    startLike(workspace.member().record(), shown);
    workspace.showTree();
    workspace.openNode(workspace.shownType());
    workspace.edit([&](Editing member) {
        checkFloorRating(member, inputsOf(member).FloorRating);
        startWithLoads(member, shown);
    });
    return true;
}

bool addType(Workspace& workspace) {
    if (!workspace.refresh() || workspace.selected().kind == NodeKind::root) return false;
    showCopy(workspace, fitted(workspace, "New Type", "JobNo"));
    workspace.edit([](Editing member) {
        // Kept from before the changes below, for the loads are weighed against those of the shown
        // type.
        const MemberValues shown = member.record();
        member.record().Loading.removeRelief();  // it was entered for the shown type
        keepOneSpan(member, firstSpan);          // further ones and overhangs relieve it as well
        if (IsBeamSelected(shown)) member.record().Tributary = 0;
        member.record().Multiple = 1;
        checkFloorRating(member, true);
        // Whether the new type is glued follows from its use alone: a floor is, a roof isn't,
        // whatever the shown type had.
        UseFacts use = useOf(member);
        use.Glued = use.Floor;
        member.input().TypeUse(typeUseOf(use));
        startWithLoads(member, shown);
    });
    return true;
}

bool copyType(Workspace& workspace) {
    if (!workspace.refresh() || workspace.selected().kind != NodeKind::type) return false;
    std::string name = workspace.outline().FirstTypeNode(workspace.selected())->name;
    // Upper and lower case and blanks at the end don't matter here, so a copy of a copy doesn't
    // become "copy copy".
    if (!platform::lower(platform::trimmed(name)).ends_with("copy"))
        name = name.erase(name.find_last_not_of(' ') + 1) + " copy";
    showCopy(workspace, fitted(workspace, name, "JobNo"));
    return true;
}

void deleteType(Workspace& workspace) {
    if (!workspace.refresh() || workspace.selected().kind != NodeKind::type) return;
    const NodeKey type = workspace.selected();
    // A copy, since the question rebuilds the outline and the neighbour is looked up in this list
    // afterwards.
    const std::vector<TypeNode> types = workspace.outline().folderOf(type)->types;
    if (types.size() == 1) {
        // The last folder is refused before any question. After a yes, deleteFolder asks once more
        // for the folder itself, so two answers are needed.
        if (mayLoseFolder(workspace) && agrees(workspace, type,
                                               "This is the last type in the current folder. If this\r\n"
                                               "type is deleted, the folder will also be deleted. Are\r\n"
                                               "you sure you want to delete this type?",
                                               platform::boxQuestion))
            deleteFolder(workspace);
        return;
    }
    if (!agrees(workspace, type, "Are you sure you want to delete this type?", platform::boxExclamation,
                warningTitle))
        return;
    workspace.openNode(neighbourOf(types, type));
    // If the type is still shown, the neighbour didn't open. If it has no folder any more, the
    // outline has lost it meanwhile.
    if (workspace.shownType() == type || !workspace.outline().folderOf(type)) return;
    workspace.document().Member(type.id).Deleted(true);
    workspace.showTree();
}

void deleteFolder(Workspace& workspace) {
    if (!workspace.refresh() || workspace.selected().kind == NodeKind::root || !mayLoseFolder(workspace))
        return;
    Outline& outline = workspace.outline();
    // The key is kept by value, as the folder node itself may be replaced when the tree is
    // rebuilt.
    const NodeKey folder = outline.folderOf(workspace.selected())->key();
    if (!agrees(workspace, folder, "Are you sure you want to delete this folder?", platform::boxExclamation,
                warningTitle))
        return;
    workspace.openNode(neighbourOf(outline.folders, folder));
    // The neighbour's first type should be shown by now. A shown type that still belongs to this
    // folder means that it didn't open.
    if (outline.folderOf(workspace.shownType())->key() == folder) return;
    workspace.document().ProjectDelete(folder.id);
    workspace.showTree();
}

}  // namespace selvara
