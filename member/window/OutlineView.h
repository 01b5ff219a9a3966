// Shows the outline of a workspace, and reports what the user does to its nodes.
#pragma once
#include <QTreeWidget>

#include "member/pages/Page.h"

namespace selvara {

class OutlineView : public QTreeWidget, public platform::Entry {
public:
    explicit OutlineView(PageWindow& owner);

    // The listener is told where the menu of the clicked node's kind is to pop up.
    void onPopup(std::function<void(NodeKind, QPoint)> listener) { popup = std::move(listener); }

    void display(bool withTicks);
    void beginRenaming();  // the selected node
    bool finishEntry() override;
    void keyboardSearch(const QString&) override {}  // what is typed for a name must select no other node

protected:
    void closeEditor(QWidget* editor, QAbstractItemDelegate::EndEditHint) override;
    void mousePressEvent(QMouseEvent* event) override;
    void mouseReleaseEvent(QMouseEvent* event) override;
    void mouseDoubleClickEvent(QMouseEvent* event) override;
    void keyPressEvent(QKeyEvent* event) override;
    void contextMenuEvent(QContextMenuEvent* event) override;

private:
    class Node;
    template <class Nodes, class Show>
    void displayChildren(QTreeWidgetItem& parent, const Nodes& nodes, Show show);
    void openCurrent(bool looksAgain = false);

    PageWindow& owner;
    std::function<void(NodeKind, QPoint)> popup;
    bool renaming = false;
};

}  // namespace selvara
