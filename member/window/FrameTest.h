// For tests of the whole program: the frame, started on a new project file.
#pragma once
#include <QTreeWidget>

#include "frmArdeno.h"
#include "mdiArdeno.h"
#include "member/pages/PageTest.h"

namespace selvara {

class FrameTest : public WindowTest {
protected:
    FrameTest() {
        frame.setWindowState(Qt::WindowNoState);
        show(frame, {1366, 740});
    }

    void start() {
        host.arguments = "/f:" + path.string();
        frame.openStartFile();
        settle();
    }
    void reopen() {
        host.files = {path};
        click("mnuFileOpen");
    }

    void typeLine(const QString& text) {
        type(text);
        press(Qt::Key_Return);
    }

    bool isOpen() const { return frame.projectWindow(); }
    Workspace& workspace() const { return frame.projectWindow()->workspace; }
    clsInput& record() const { return workspace().member().record(); }

    void goTo(Tab tab) { clickTab("tabRoot", static_cast<int>(tab)); }
    Tab tab() const { return static_cast<Tab>(find<platform::PageTabs>("tabRoot").current()); }

    // The names in the tree, with the selected one in brackets and the shown type starred.
    std::string tree() const {
        std::string names;
        for (QTreeWidgetItemIterator each(&find<QTreeWidget>("tvwProject")); *each; ++each) {
            const std::string name = (*each)->text(0).toStdString() + ((*each)->font(0).bold() ? "*" : "");
            names += (names.empty() ? "" : ", ") + ((*each)->isSelected() ? "[" + name + "]" : name);
        }
        return names;
    }

    mdiArdeno frame{services, properties, printer};
};

}  // namespace selvara
