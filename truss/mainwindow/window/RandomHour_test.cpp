// An engineer who works at random on every page and in every window.
#include <QDialog>
#include <QPointer>
#include <QTimer>

#include "MDI.h"
#include "platform/qt/testing/Desktop.h"
#include "platform/qt/testing/PdfPrinters.h"
#include "platform/qt/testing/RandomUser.h"
#include "truss/testing/DialogTest.h"

namespace trelvapi {
namespace {

using namespace platform;

class RandomHour : public DialogTest, protected Desktop {
protected:
    RandomHour() : DialogTest(Fixture::trussA) {
        user.avoids = [](const QString& name) { return name == "cboCamber"; };  // takes no sign
        user.clears = [](const QString& name) {
            return name.startsWith("cmdAddLG") || name.startsWith("cmdCopyLG") ||
                   name.startsWith("cmdClearPanelInputs") || name.startsWith("datLoadGroup") ||
                   name == "cmdSlopeDirection" || name == "cmdCalcRidgeLocation";
        };
        workspace.readTruss();
        window.display();
        show(window, {1366, 800});
        qApp->installEventFilter(&watcher);
    }

    // Sees that somebody works in each dialog and leaves it.
    class Watcher : public QObject {
    public:
        explicit Watcher(RandomHour& test) : test(test) {}

        // Installed on the application, the filter sees the events of all its objects, and so also
        // a dialog that opens in the middle of a step. It answers false to let each event go on.
        bool eventFilter(QObject* object, QEvent* event) override {
            auto* dialog = event->type() == QEvent::Show ? qobject_cast<QDialog*>(object) : nullptr;
            // The Show event comes before the dialog's own event loop runs, so the visit waits for
            // that loop. With the dialog as context, Qt drops the call if the dialog is destroyed
            // first.
            if (dialog && dialog->isModal())
                QTimer::singleShot(0, dialog, [this, dialog] { test.visit(*dialog); });
            return false;
        }

    private:
        RandomHour& test;
    };

    // An action may close or even destroy the dialog. The QPointer then turns null, and isOpen()
    // ends the loop without touching a dead object.
    void visit(QDialog& dialog) {
        ++visits;
        const QPointer<QDialog> open(&dialog);
        const auto isOpen = [&] { return open && open->isVisible(); };
        dialog.activateWindow();
        for (int steps = user.below(20); steps > 0 && isOpen(); --steps) {
            user.act(dialog);
            settle();
        }
        if (isOpen()) open->reject();
        // A dialog may override reject() and stay open. Calling QDialog::done() by its qualified
        // name passes over such overrides, so the step that opened the dialog can return.
        if (isOpen()) open->QDialog::done(QDialog::Rejected);
    }

    // Makes two checks. The action may change only what the user's rules allow, which is not asked
    // when a dialog was visited, as much more may have changed there. A further display() must
    // then change nothing, or the screen held something that the workspace did not.
    void step() {
        const Screen before(window);
        const std::size_t told = host.asked.size();
        const int visited = visits;
        user.act(window);
        settle();
        if (!QApplication::activePopupWidget() && !window.isActiveWindow()) window.activateWindow();
        SCOPED_TRACE(user.lastSteps());
        const Screen after(window);
        if (visits == visited) {
            EXPECT_EQ(user.damage(before, after, host.asked.size() > told), "");
        }
        window.display();
        EXPECT_EQ(differences(after, Screen(window)), "") << "on the screen alone";
    }

    // Open entries are finished and the truss is left before it is read again; if either is
    // refused, there is nothing to compare. Both screens are taken after display(), so a
    // difference comes from the reading.
    void readAnew() {
        if (workspace.page() != PageButton::general) return;  // others also show what only a design stores
        if (!finishEntries(window) || !workspace.leaveTruss()) return;
        window.display();
        const Screen shown(window);
        workspace.readTruss();
        window.display();
        EXPECT_EQ(differences(shown, Screen(window)), "") << "in the file";
    }

    // The order of declaration is the order of construction and must stay: printers needs the
    // folder, window needs printers, and workspace refers into window. The watcher comes last and
    // is destroyed first, which ends its filtering before the window goes.
    TemporaryFolder printouts;
    PdfPrinters printers{printouts.path()};
    MDI window{engine, printers};
    TrussWorkspace& workspace = window.workspace;
    RandomUser user;
    int visits = 0;  // of dialogs, in which more is done than a step
    Watcher watcher{*this};
};

TEST_F(RandomHour, LosesNothingAndChangesNothingElse) {
    // A failed EXPECT does not leave the loop by itself; HasFailure() ends it before further steps
    // build on a damaged state.
    while (user.goesOn() && !HasFailure()) {
        step();
        if (user.below(40) == 0) readAnew();
    }
}

}  // namespace
}  // namespace trelvapi
