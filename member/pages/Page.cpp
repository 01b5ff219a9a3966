#include "Page.h"

#include "Hourglass.h"
#include "Texts.h"

namespace selvara {

PageWindow::PageWindow(Services& services, clsProperties& properties, platform::Printer& printer)
    : workspace(services, properties), printer(printer) {
    workspace.onChanged([this] { display(); });
}

// The pages go before the workspace that they show.
PageWindow::~PageWindow() {
    workspace.onChanged({});
    while (QWidget* child = findChild<QWidget*>(QString(), Qt::FindDirectChildrenOnly)) delete child;
}

bool PageWindow::run(const std::function<void()>& command) {
    if (!platform::finishEntries(*this)) return false;
    const bool ran = succeeds(workspace.services(), [&] {
        const platform::Hourglass busy(workspace.services().host);
        command();
    });
    display();
    return ran;
}

platform::EntryListener Page::editing(std::function<void(Editing, platform::Text)> enter) {
    return [this, enter = std::move(enter)](platform::Text typed) {
        return edit([&](Editing member) { enter(member, typed); });
    };
}

platform::KeyFilter beeping(platform::Host& host, platform::KeyFilter filter) {
    return [&host, filter = std::move(filter)](char key, platform::Text text, bool allSelected) {
        const bool passes = filter(key, text, allSelected);
        if (!passes) host.beep();
        return passes;
    };
}

platform::KeyFilter Page::beeping(platform::KeyFilter filter) {
    return selvara::beeping(workspace.services().host, std::move(filter));
}

std::string Page::text(int number) const {
    return platform::replaceAll(workspace.services().texts[number], "<br>", "\n");
}

}  // namespace selvara
