#include "OutlineView.h"

#include <QMouseEvent>
#include <QProxyStyle>
#include <QScopedValueRollback>
#include <QStyleOption>
#include <optional>

#include "member/workspace/TreeCommands.h"
#include "platform/qt/Pictures.h"
#include "platform/qt/QtText.h"

namespace selvara {
namespace {

// A tick has a box that is drawn in a darker tone of the window: in a dark theme that is the tree's own.
class TickBoxes : public QProxyStyle {
public:
    explicit TickBoxes(QWidget& view) { setParent(&view); }

    void drawPrimitive(PrimitiveElement element, const QStyleOption* option, QPainter* painter,
                       const QWidget* widget) const override {
        const auto* const box = qstyleoption_cast<const QStyleOptionButton*>(option);
        if (element != PE_IndicatorCheckBox || !box || !platform::isDark(option->palette))
            return QProxyStyle::drawPrimitive(element, option, painter, widget);
        QStyleOptionButton legible(*box);
        legible.palette.setColor(QPalette::Window, option->palette.color(QPalette::Text));
        QProxyStyle::drawPrimitive(element, &legible, painter, widget);
    }
};

}  // namespace

// What the user changes goes to the workspace, and comes back with the next showing.
class OutlineView::Node : public QTreeWidgetItem {
public:
    struct Look {
        NodeKey key;
        std::string name, image;
        std::optional<bool> tick;
        bool isShownType = false;
        bool operator==(const Look&) const = default;
    };

    Node() { setFlags(flags() | Qt::ItemIsEditable); }

    static Node& of(QTreeWidgetItem* item) { return *static_cast<Node*>(item); }
    NodeKey key() const { return look.key; }

    void display(Look next) {
        if (next == look) return;
        look = std::move(next);
        emitDataChanged();
    }

    QVariant data(int, int role) const override {
        switch (role) {
            case Qt::DisplayRole:
                return look.name.empty() && look.key.kind == NodeKind::root ? "(no job number)"
                                                                            : platform::qtText(look.name);
            case Qt::EditRole:
                return platform::qtText(look.name);
            case Qt::ToolTipRole:  // the tree may be narrower than the name
                return look.name.empty() ? QString() : platform::neverMarkup(look.name);
            case Qt::DecorationRole:
                return look.image.empty() ? QIcon()
                                          : platform::picture(platform::qtText(
                                                look.image + (look.isShownType ? "Selected" : "")));
            case Qt::CheckStateRole:
                return look.tick ? QVariant(*look.tick ? Qt::Checked : Qt::Unchecked) : QVariant();
            case Qt::FontRole:
                return look.isShownType ? QVariant(bold(view().font())) : QVariant();
            default:
                return {};
        }
    }

    void setData(int, int role, const QVariant& value) override {
        PageWindow& owner = view().owner;
        if (role == Qt::CheckStateRole) {
            owner.run([&] { owner.workspace.outline().tick(key(), value == Qt::Checked); });
        } else if (role == Qt::EditRole && value != data(0, role) && !view().renaming) {
            const QScopedValueRollback once(view().renaming, true);
            owner.run([&] { renameSelected(owner.workspace, value.toString().toStdString()); });
        }
    }

private:
    OutlineView& view() const { return *static_cast<OutlineView*>(treeWidget()); }
    static QFont bold(QFont font) {
        font.setBold(true);
        return font;
    }

    Look look;
};

OutlineView::OutlineView(PageWindow& owner) : owner(owner) {
    setObjectName("tvwProject");
    setStyle(new TickBoxes(*this));
    setHeaderHidden(true);
    setRootIsDecorated(false);
    setUniformRowHeights(true);
    setEditTriggers(EditKeyPressed);
    setExpandsOnDoubleClick(false);
    const int icon = fontMetrics().height() * 4 / 3;
    setIconSize({icon, icon});
    setIndentation(icon);
    addTopLevelItem(new Node);
    // Nothing is left to click on when it is folded.
    connect(this, &QTreeWidget::itemCollapsed, [this](QTreeWidgetItem* item) {
        if (item == topLevelItem(0)) item->setExpanded(true);
    });
}

// Items stay with their nodes, and so does whether a folder is open. One that was saved has another id now.
template <class Nodes, class Show>
void OutlineView::displayChildren(QTreeWidgetItem& parent, const Nodes& nodes, Show show) {
    const int count = static_cast<int>(nodes.size());
    for (int place = 0; place < parent.childCount();) {
        const NodeKey key = Node::of(parent.child(place)).key();
        const bool isStored = key.id < 0 && place < count && nodes[place].id > 0;
        const bool stays =
            (place < count && key == nodes[place].key()) || isStored ||
            std::ranges::find(nodes, key, [](const auto& node) { return node.key(); }) != nodes.end();
        if (stays)
            ++place;
        else
            delete parent.child(place);
    }
    while (parent.childCount() > count) delete parent.child(count);
    const bool isNew = parent.childCount() == 0;
    if (parent.childCount() < count) {
        QList<QTreeWidgetItem*> added(count - parent.childCount());
        for (QTreeWidgetItem*& item : added) item = new Node;
        parent.addChildren(added);
    }
    if (isNew) parent.setExpanded(true);
    for (int place = 0; place < count; ++place) show(Node::of(parent.child(place)), nodes[place]);
}

void OutlineView::display(bool withTicks) {
    Workspace& workspace = owner.workspace;
    const Outline& outline = workspace.outline();
    Node* selected = nullptr;
    const auto show = [&, shownType = workspace.shownType()](Node& node, NodeKey key, const std::string& name,
                                                             const std::string& image, bool ticked) {
        node.display({key, name, image, withTicks ? std::optional(ticked) : std::nullopt, key == shownType});
        if (key == workspace.selected()) selected = &node;
    };

    show(Node::of(topLevelItem(0)), {}, outline.jobNumber, "Root", outline.ticked);
    displayChildren(*topLevelItem(0), outline.folders, [&](Node& item, const FolderNode& folder) {
        show(item, folder.key(), folder.name, "SectionFolder", folder.ticked);
        displayChildren(item, folder.types, [&](Node& node, const TypeNode& type) {
            show(node, type.key(), type.name, type.image, type.ticked);
        });
    });
    if (selected && (selected != currentItem() || !selected->isSelected()))
        setCurrentItem(selected, 0, QItemSelectionModel::ClearAndSelect);
}

void OutlineView::beginRenaming() {
    setFocus();
    scrollToItem(currentItem());
    editItem(currentItem());
}

// The command that has ended the entry was meant for the type that was shown.
bool OutlineView::finishEntry() {
    QWidget* editor = state() == EditingState && !renaming ? indexWidget(currentIndex()) : nullptr;
    if (!editor) return true;
    const int record = owner.workspace.recordNumber();
    commitData(editor);
    if (indexWidget(currentIndex()) == editor) closeEditor(editor, QAbstractItemDelegate::NoHint);
    return owner.workspace.recordNumber() == record;
}

// Tab would go on to the name of a node that is not the selected one.
void OutlineView::closeEditor(QWidget* editor, QAbstractItemDelegate::EndEditHint) {
    QTreeWidget::closeEditor(editor, QAbstractItemDelegate::NoHint);
}

// After each click and key the highlighted node is the selected one again: the commands work on that one.
void OutlineView::openCurrent(bool looksAgain) {
    if (!currentItem()) return;
    Workspace& workspace = owner.workspace;
    const NodeKey node = Node::of(currentItem()).key();
    const bool isOpen = node == workspace.selected() && currentItem()->isSelected();
    if (isOpen && !looksAgain) return;
    if (!owner.run([&] { isOpen ? void(workspace.refresh()) : workspace.openNode(node); })) owner.display();
}

void OutlineView::mousePressEvent(QMouseEvent* event) {
    if (!itemAt(event->pos())) return;
    QTreeWidget::mousePressEvent(event);
    if (event->button() != Qt::LeftButton) openCurrent();
}

// A click on a tick has shown the window anew, with the selection as it was.
void OutlineView::mouseReleaseEvent(QMouseEvent* event) {
    QTreeWidget::mouseReleaseEvent(event);
    openCurrent(event->button() == Qt::LeftButton);
}

// The tree may have grown by the first click of the two, and show another node under the mouse.
void OutlineView::mouseDoubleClickEvent(QMouseEvent* event) {
    if (itemAt(event->pos()) == currentItem()) QTreeWidget::mouseDoubleClickEvent(event);
}

void OutlineView::keyPressEvent(QKeyEvent* event) {
    QTreeWidget::keyPressEvent(event);
    openCurrent();
}

void OutlineView::contextMenuEvent(QContextMenuEvent* event) {
    QTreeWidgetItem* item =
        event->reason() == QContextMenuEvent::Mouse ? itemAt(event->pos()) : currentItem();
    if (item) popup(Node::of(item).key().kind, event->globalPos());
}

}  // namespace selvara
