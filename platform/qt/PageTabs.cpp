#include "PageTabs.h"

#include <QStackedWidget>
#include <QTabBar>
#include <QVBoxLayout>
#include <QWheelEvent>

#include "Entry.h"

namespace platform {
namespace {

// The control that had the focus last, or the first one that Tab comes to on the page itself.
void enterPage(QWidget& page) {
    const auto takesKeys = [&page](QWidget* control) {
        return control && page.isAncestorOf(control) && control->focusPolicy() & Qt::TabFocus &&
               control->isVisible() && control->isEnabled() && !qobject_cast<QTabBar*>(control);
    };
    QWidget* control = page.focusWidget();
    if (!takesKeys(control)) control = page.nextInFocusChain();
    while (control != &page && !takesKeys(control)) control = control->nextInFocusChain();
    if (control != &page) control->setFocus(Qt::ShortcutFocusReason);
}

}  // namespace

// Keys that follow an access key are meant for its page, and not for the tree beside it.
class PageTabs::Bar : public QTabBar {
public:
    explicit Bar(const PageTabs& owner) : owner(owner) {}

    bool wasRefused = false;

protected:
    void wheelEvent(QWheelEvent* event) override { event->ignore(); }
    bool event(QEvent* event) override {
        if (event->type() != QEvent::Shortcut) return QTabBar::event(event);
        wasRefused = false;
        const bool handled = QTabBar::event(event);
        if (!wasRefused) enterPage(*owner.pages->currentWidget());
        return handled;
    }

private:
    const PageTabs& owner;
};

PageTabs::PageTabs(const QString& name, int firstNumber)
    : first(firstNumber), tabs(new Bar(*this)), pages(new QStackedWidget) {
    setObjectName(name);
    tabs->setExpanding(false);
    auto* layout = new QVBoxLayout(this);
    layout->setContentsMargins({});
    layout->setSpacing(0);
    layout->addWidget(tabs);
    layout->addWidget(pages, 1);

    connect(tabs, &QTabBar::currentChanged, this, [this](int place) {
        markCurrent();  // the bar has gone ahead
        tabs->wasRefused = !open(first + place);
    });
}

void PageTabs::addPage(const QString& caption, QWidget* page) {
    const QSignalBlocker quiet(tabs);
    pages->addWidget(page);
    tabs->addTab(caption);
}

bool PageTabs::open(int number) {
    if (number == current()) return true;
    if (!finishEntries(*this) || !isTabEnabled(number)) return false;
    pages->setCurrentIndex(number - first);
    markCurrent();
    // Qt gives the focus back to the control that had it last on this page, even when that is hidden by now.
    if (const QWidget* focused = window()->focusWidget(); focused && !focused->isVisibleTo(window()))
        tabs->setFocus();
    if (changed) changed();
    return true;
}

int PageTabs::current() const {
    return first + pages->currentIndex();
}

QTabBar& PageTabs::bar() const {
    return *tabs;
}

QWidget* PageTabs::page(int number) const {
    return pages->widget(number - first);
}

void PageTabs::enable(int number, bool enabled) {
    if (isTabEnabled(number) == enabled) return;
    const QSignalBlocker quiet(tabs);
    tabs->setTabEnabled(number - first, enabled);
    markCurrent();
}

bool PageTabs::isTabEnabled(int number) const {
    return tabs->isTabEnabled(number - first);
}

int PageTabs::enabledNeighbour(int step) const {
    for (int number = current() + step; page(number); number += step)
        if (isTabEnabled(number)) return number;
    return current();
}

void PageTabs::markCurrent() {
    const QSignalBlocker quiet(tabs);
    tabs->setCurrentIndex(pages->currentIndex());
}

}  // namespace platform
