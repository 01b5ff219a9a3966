// Tabs with a page each. Clicks, keys and code all change the page in one way, which an open entry can
// refuse.
#pragma once
#include <QWidget>
#include <functional>

class QStackedWidget;
class QTabBar;

namespace platform {

class PageTabs : public QWidget {
public:
    explicit PageTabs(const QString& name, int firstNumber = 0);  // its objectName; tabs are numbered on

    void addPage(const QString& caption, QWidget* page);  // "&" marks the access key
    void onChanged(std::function<void()> listener) { changed = std::move(listener); }

    // Finishes the open entry first. Stays when that is refused, or when the tab is disabled by then. Answers
    // whether the page is shown.
    bool open(int number);
    int current() const;
    QWidget* page(int number) const;

    void enable(int number, bool enabled);  // the current tab stays current
    bool isTabEnabled(int number) const;
    // The current tab when there is no such one.
    int PreviousEnabledPage() const { return enabledNeighbour(-1); }
    int NextEnabledPage() const { return enabledNeighbour(1); }

    QTabBar& bar() const;

private:
    class Bar;
    int enabledNeighbour(int step) const;
    void markCurrent();

    const int first;
    Bar* tabs;
    QStackedWidget* pages;
    std::function<void()> changed;
};

}  // namespace platform
