/*
 * Carries out the commands of a project window and keeps what it shows in step with the workspace.
 * A command first finishes the open entry, then runs, then the news is told and the window
 * displayed; an edit reaches the same display through the listener set in the constructor. The key
 * filters for the entry boxes are made here too.
 */
#include "Page.h"

#include "member/editing/Notes.h"
#include "platform/Host.h"
#include "platform/qt/QtHost.h"

namespace selvara {

PageWindow::PageWindow(Services& services, clsProperties& properties, platform::Printer& printer)
    : workspace(services, properties), printer(printer) {
    workspace.onChanged([this] { displayAnew(); });
}

// The pages go before the workspace that they show.
PageWindow::~PageWindow() {
    // The listener goes first. A change reported while the pages are deleted would otherwise call
    // display(), whose override no longer exists in this destructor.
    workspace.onChanged({});
    while (QWidget* child = findChild<QWidget*>(QString(), Qt::FindDirectChildrenOnly)) delete child;
}

bool PageWindow::run(const std::function<void()>& command) {
    if (!platform::finishEntries(*this)) return false;
    const bool ran = succeeds(workspace.services(), [&] {
        // The hourglass lives only inside the lambda, so it is gone before the news is told.
        const platform::Hourglass busy(workspace.services().host);
        command();
    });
    // Reached after a failed command too, since succeeds() returns false instead of letting the
    // error through.
    workspace.tellNews();
    displayAnew();
    return ran;
}

// A failure here says nothing of the edit or the command before it.
void PageWindow::displayAnew() {
    ++steps;
    // What is being typed was meant for the record that was shown.
    if (std::exchange(shownRecord, workspace.recordNumber()) != workspace.recordNumber())
        platform::dropEntries(*this);
    platform::guarded([this] { display(); });
}

platform::KeyFilter beeping(platform::Host& host, platform::KeyFilter filter) {
    // The filter is moved into the result, but the host is held by reference and must outlive it.
    return [&host, filter = std::move(filter)](char key, platform::Text text, bool allSelected) {
        const bool passes = filter(key, text, allSelected);
        if (!passes) host.beep();
        return passes;
    };
}

platform::KeyFilter Page::numberKeys(Sign sign) const {
    return beeping(workspace.services().host, [sign](char key, platform::Text text, bool allSelected) {
        return NumericOnly(key, sign, text, allSelected);
    });
}

platform::KeyFilter Page::decimalKeys(Sign sign) const {
    return beeping(workspace.services().host, [sign](char key, platform::Text text, bool allSelected) {
        return decimalOnly(key, sign, text, allSelected);
    });
}

std::string Page::text(int number) const {
    return shownText(workspace.services().texts, number);
}

}  // namespace selvara
