// What all pages of the project window have in common, and what they have of the window.
#pragma once
#include <QWidget>

#include "member/editing/KeyFilters.h"
#include "member/workspace/Workspace.h"
#include "platform/qt/Entry.h"

namespace platform {
class Printer;
}

namespace selvara {

enum class Tab {
    project = 1,
    member,
    spans,
    loads,
    serviceability,
    holes,
    design,
    results,
    hangers,
    print,
    batch
};

// A window that shows pages of one workspace, and shows itself anew after each edit and command.
class PageWindow : public QWidget {
public:
    PageWindow(Services& services, clsProperties& properties, platform::Printer& printer);
    ~PageWindow() override;

    // The way of every button, menu entry and click in the tree: finishes the open entry, and stops when that
    // is refused; runs the command under the hourglass; tells the user of an error; shows all anew. True when
    // the command ran to its end.
    bool run(const std::function<void()>& command);

    virtual void display() = 0;
    virtual void open(Tab tab) = 0;

    Workspace workspace;
    platform::Printer& printer;

protected:
    int stepsSoFar() const { return steps; }  // each edit and each command

private:
    void displayAnew();

    int steps = 0, shownRecord = 0;
};

// Lets a key pass that the filter takes, and beeps at any other.
platform::KeyFilter beeping(platform::Host& host, platform::KeyFilter filter);

// A page holds no value of the member. Its controls report to edit(), and display() shows the record.
class Page : public QWidget {
public:
    // Writes nothing, asks nothing and reports nothing.
    virtual void display() = 0;
    // The user has come to the page, which has its size now. Runs as a command.
    virtual void entered() {}
    virtual int helpTopic() const { return 0; }  // when it is another than that of the page's tab

protected:
    explicit Page(PageWindow& owner) : owner(owner), workspace(owner.workspace) {}

    bool edit(const std::function<void(Editing)>& change) { return workspace.edit(change); }
    // The listener of a control: the change gets the member, these arguments, and what the control reports.
    //     box.onEntered(editing(enterAppLoad, AppLoad::dead));
    auto editing(auto change, auto... which) {
        return
            [=, this](auto entry) { return edit([&](Editing member) { change(member, which..., entry); }); };
    }
    platform::KeyFilter numberKeys(Sign sign) const;
    platform::KeyFilter decimalKeys(Sign sign) const;  // with one point at most

    Editing member() const { return workspace.member(); }  // to read
    const clsInput& record() const { return member().record(); }
    std::string text(int number) const;  // of the installed texts, with line ends for "<br>"

    PageWindow& owner;
    Workspace& workspace;
};

}  // namespace selvara
