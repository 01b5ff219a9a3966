// Menus that are made from a table, and the tables of the frame and of the project window.
#pragma once
#include <QAction>
#include <QMenu>
#include <cstdint>
#include <functional>
#include <span>

namespace selvara {

struct MenuEntry {
    enum State { normal = 0, hidden = 1, disabled = 2, checkable = 4 };

    int level;  // 0 is the menu bar; an entry that deeper ones follow is a menu
    const char* name;
    const char* caption;  // "-" is a line
    int state = normal;
    const char* shortcut = "";
    std::int32_t designMethod = 0;  // of an entry that chooses the default building code
};

std::span<const MenuEntry> frameMenus();
std::span<const MenuEntry> projectMenus();

class Menus {
public:
    Menus(QWidget& owner, std::span<const MenuEntry> entries);  // which owns what is made

    const QList<QAction*>& bar() const { return top; }
    QAction& operator[](const QString& name) const { return *actions.value(name); }

    void on(const QString& name, std::function<void()> command) const;
    // For a command that may do away with the menu's own window: it runs when the click is over. A second
    // click that waits meanwhile is void, as it would begin inside the first one's question.
    void later(const QString& name, QObject& survivor, std::function<void()> command) const;

private:
    QList<QAction*> top;
    QHash<QString, QAction*> actions;
};

}  // namespace selvara
