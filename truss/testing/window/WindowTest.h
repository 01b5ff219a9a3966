// For tests with the real widgets: a user who works with keys and clicks, also in dialogs.
#pragma once
#include <deque>
#include <functional>

#include "platform/qt/testing/Desktop.h"
#include "truss/testing/DialogTest.h"

class QDialog;

namespace trelvapi {

class WindowUser : public platform::Desktop {
public:
    WindowUser();
    ~WindowUser();

    // What the user does in the next dialog that opens; say so before the click that opens it, and for
    // several in their order. The test fails when another one opens, when this one doesn't, or when the steps
    // leave it open.
    //     inDialog("frmFixedPin", [&] { enter("txtLocation", "24"); click("cmdOK"); });
    void inDialog(const QString& name, std::function<void()> steps);

    // Saves the window in use as <name>.png, when the environment's SELVARA_PICTURES names a folder.
    void picture(const std::string& name) const;

private:
    struct Visit {
        QString dialog;
        std::function<void()> steps;
    };
    class Watcher;

    void visit(QDialog& dialog);

    std::deque<Visit> visits;
    std::unique_ptr<Watcher> watcher;
};

class WindowTest : public DialogTest, protected WindowUser {
protected:
    using DialogTest::DialogTest;
};

}  // namespace trelvapi
