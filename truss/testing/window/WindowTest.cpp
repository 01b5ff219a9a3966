// The user of all tests with windows.
#include "WindowTest.h"

#include <QDialog>
#include <QTimer>
#include <cstdlib>

namespace trelvapi {

using namespace platform;

// Sees the events of the whole application and sends the user to each modal dialog that opens. The
// application object must exist before a WindowUser is made.
class WindowUser::Watcher : public QObject {
public:
    explicit Watcher(WindowUser& user) : user(user) { qApp->installEventFilter(this); }

    bool eventFilter(QObject* object, QEvent* event) override {
        auto* dialog = event->type() == QEvent::Show ? qobject_cast<QDialog*>(object) : nullptr;
        // The filter runs before the dialog has handled its own Show event, so the visit waits for
        // the next turn of the event loop. With the dialog as context, the timer drops the visit
        // if the dialog is gone by then.
        if (dialog && dialog->isModal())
            QTimer::singleShot(0, dialog, [this, dialog] { user.visit(*dialog); });
        return false;
    }

private:
    WindowUser& user;
};

WindowUser::WindowUser() : watcher(std::make_unique<Watcher>(*this)) {}

// A dialog that was announced but never came fails the test here.
WindowUser::~WindowUser() {
    for (const Visit& left : visits) ADD_FAILURE() << left.dialog.toStdString() << " did not open.";
}

// Only queues the steps, so it must be called before the action that opens the dialog. Dialogs are
// expected in the order of the calls.
void WindowUser::inDialog(const QString& name, std::function<void()> steps) {
    visits.push_back({name, std::move(steps)});
}

void WindowUser::visit(QDialog& dialog) {
    QWidget* const before = workIn(&dialog);
    try {
        if (visits.empty() || visits.front().dialog != dialog.objectName())
            throw Error(0, "It was not expected.");
        // Copied and removed before its steps run, because these may open a further dialog, which
        // must find its own visit in front.
        const Visit next = visits.front();
        visits.pop_front();
        show(dialog, dialog.size());
        next.steps();
        if (dialog.isVisible()) throw Error(0, "It was left open.");
    } catch (const std::exception& error) {
        ADD_FAILURE() << dialog.objectName().toStdString() << ": " << error.what();
        // Names the base class to pass by any override of done(), so the dialog closes and the
        // code waiting for it goes on.
        dialog.QDialog::done(QDialog::Rejected);
    }
    // Done after a failure too, so later steps work in the earlier window again.
    workIn(before);
    if (before && before->isVisible()) before->activateWindow();
}

void WindowUser::picture(const std::string& name) const {
    // Without the variable no picture is saved.
    if (const char* folder = std::getenv("SELVARA_PICTURES")) savePicture(Path(folder) / (name + ".png"));
}

}  // namespace trelvapi
