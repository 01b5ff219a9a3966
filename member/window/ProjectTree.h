// The tree of folders and types, with its three buttons, its popup menus and its commands.
#pragma once
#include "Menus.h"
#include "member/pages/Page.h"

class QToolButton;

namespace selvara {

class OutlineView;

class ProjectTree : public QWidget {
public:
    ProjectTree(PageWindow& owner, const Menus& menus);

    void display(bool withTicks);

private:
    void connectCommands();
    void addNode(const QString& entry, bool (*add)(Workspace&));
    QToolButton* addButton(int number, const QString& picture, const QString& tip, QStringList entries);

    PageWindow& owner;
    const Menus& menus;
    OutlineView* nodes;
    QList<QPair<QToolButton*, QStringList>>
        buttons;  // each stands for that of its menu entries that is enabled
};

}  // namespace selvara
