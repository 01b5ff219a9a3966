/*
 * Prepares a window, shows it modally and answers whether it was accepted. The preparation runs
 * under succeeds(), so an error in opening() or display() keeps the window from appearing and
 * makes the answer False.
 */
#include "Dialog.h"

#include "platform/qt/QtHost.h"
#include "platform/qt/QtText.h"
#include "truss/workspace/Prompts.h"

namespace trelvapi {

using namespace platform;

Dialog::Dialog(Services& services, const QString& name, Text title, QWidget* parent)
    : QDialog(parent), View(services, *this) {
    setObjectName(name);
    setWindowTitle(qtText(title));
}

bool Dialog::showModal() {
    // Lives until the function returns, so it covers the preparation as well as the wait.
    const MessageRoutine::Shown shown(services.messages, services.host);
    bool opened = false;
    const bool ready = succeeds(services, [&] {
        opened = opening();
        if (opened) display();
    });
    return ready && opened && showDialog(*this) == Accepted;
}

QPushButton* Dialog::cancelButton(const QString& name, Text caption) {
    QPushButton* made = button(qtText(caption), name, [this] { reject(); });
    made->setAutoDefault(false);
    // A click then leaves the focus in the open box, so the box does not finish its entry.
    made->setFocusPolicy(Qt::TabFocus);
    return made;
}

}  // namespace trelvapi
