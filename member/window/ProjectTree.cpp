/*
 * Shows the nodes of the workspace as an outline and lets the user add, copy, rename and delete
 * them. The work hangs on the menu entries: buttons trigger them and popup menus offer them, while
 * their handlers change the workspace through the owner's run. What is enabled follows from the
 * selected node, and display has to be called to bring it up to date.
 */
#include "ProjectTree.h"

#include <QToolButton>
#include <algorithm>

#include "OutlineView.h"
#include "member/pages/PageLayout.h"
#include "member/workspace/TreeCommands.h"
#include "platform/qt/Pictures.h"

namespace selvara {
namespace {

// The entries of this menu are enabled while a node of its kind is selected.
const char* menuOf(NodeKind kind) {
    return kind == NodeKind::root ? "mnuProject" : kind == NodeKind::folder ? "mnuJobNo" : "mnuMark";
}

}  // namespace

ProjectTree::ProjectTree(PageWindow& owner, const Menus& menus)
    : owner(owner), menus(menus), nodes(new OutlineView(owner)) {
    QToolButton* add = addButton(0, "TreeAdd", "Add a Folder to the Project or add a Type to a  Folder",
                                 {"mnuAddJobNo", "mnuAddMark"});
    QToolButton* copy = addButton(1, "TreeCopy", "Create a copy of a selected Type", {"mnuCopyMark"});
    QToolButton* remove =
        addButton(2, "TreeDelete", "Delete a selected Folder or Type", {"mnuDeleteJobNo", "mnuDeleteMark"});
    QHBoxLayout* strip = row({add, copy, remove, stretch});
    strip->setSpacing(strip->spacing() / 2);
    setLayout(column({Piece(nodes, 1), strip}));

    nodes->onPopup(
        [&menus](NodeKind kind, QPoint place) { menus[menuOf(kind)].menu<QMenu*>()->popup(place); });
    connectCommands();
}

QToolButton* ProjectTree::addButton(int number, const QString& picture, const QString& tip,
                                    QStringList entries) {
    auto* button = new QToolButton;
    button->setObjectName(QString("cmdTreeView(%1)").arg(number));
    button->setIcon(platform::picture(picture));
    button->setIconSize(nodes->iconSize());
    button->setToolTip(tip);
    button->setAccessibleName(tip);
    takeDoubleClickAsOne(*button);
    // The entries are tested at the click and in the order of the list, so the first enabled one
    // wins. If none is enabled, the click does nothing.
    connect(button, &QToolButton::clicked, this, [this, entries] {
        const auto enabled =
            std::ranges::find_if(entries, [this](const QString& name) { return menus[name].isEnabled(); });
        if (enabled != entries.end()) menus[*enabled].trigger();
    });
    buttons.append({button, entries});
    return button;
}

void ProjectTree::connectCommands() {
    for (const char* entry : {"mnuRenameProject", "mnuRenameJobNo", "mnuRenameMark"})
        menus.on(entry, [this] {
            // An entry that is still open has to be finished first; if that fails, no renaming
            // begins.
            if (platform::finishEntries(*this)) nodes->beginRenaming();
        });
    addNode("mnuAddJobNo", addFolder);
    addNode("mnuAddMark", addType);
    addNode("mnuCopyMark", copyType);
    for (const auto& [entry, remove] :
         {std::pair{"mnuDeleteMark", &deleteType}, std::pair{"mnuDeleteJobNo", &deleteFolder}})
        menus.on(entry, [this, remove = remove] {
            // The function pointer was copied into the handler, which is kept beyond this loop.
            // The focus returns to the tree only if run succeeds.
            if (owner.run([&] { remove(owner.workspace); })) nodes->setFocus();
        });
}

// The new node's name is opened for typing at once. If add returns false or is not reached, added
// stays false and no renaming begins.
void ProjectTree::addNode(const QString& entry, bool (*add)(Workspace&)) {
    menus.on(entry, [this, add] {
        bool added = false;
        owner.run([&] { added = add(owner.workspace); });
        if (added) nodes->beginRenaming();
    });
}

void ProjectTree::display(bool withTicks) {
    nodes->display(withTicks);
    for (const NodeKind kind : {NodeKind::root, NodeKind::folder, NodeKind::type})
        for (QAction* entry : menus[menuOf(kind)].menu<QMenu*>()->actions())
            entry->setEnabled(kind == owner.workspace.selected().kind);
    // This has to follow the loop, which may have set the same entry by its menu: a type can be
    // added from a folder or from another type. The buttons come last because they read the state
    // of the entries.
    menus["mnuAddMark"].setEnabled(owner.workspace.selected().kind != NodeKind::root);
    for (const auto& [button, entries] : buttons)
        button->setEnabled(
            std::ranges::any_of(entries, [this](const QString& name) { return menus[name].isEnabled(); }));
}

}  // namespace selvara
