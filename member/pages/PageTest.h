// For tests of one page: it stands alone in a window, on a new project file.
#pragma once
#include <gtest/gtest.h>

#include <QVBoxLayout>

#include "Page.h"
#include "member/products/clsSystem.h"
#include "platform/qt/testing/Desktop.h"
#include "platform/testing/ScriptedHost.h"

namespace selvara {

// What a program with windows has once, and a new project file that is not open yet.
class WindowTest : public testing::Test, protected platform::Desktop {
protected:
    WindowTest() {
        platform::copyFile(services.application.Path(platform::Folder::commonData) / "Default.sys", path);
    }

    platform::ScriptedHost host;
    Services services{host};
    clsSystem system{services};
    clsProperties properties{services, system};
    platform::RecordingPrinter printer;
    const platform::Path path = host.folders / "Job.qzd";
};

template <class TestedPage>
class PageTest : public WindowTest {
protected:
    struct Window : PageWindow {
        Window(PageTest& test) : PageWindow(test.services, test.properties, test.printer) {
            workspace.open(test.path);
            page = new TestedPage(*this);
            (new QVBoxLayout(this))->addWidget(page);
            layout()->setContentsMargins({});
        }
        void display() override {
            if (page) page->display();
        }
        void open(Tab tab) override { opened.push_back(tab); }

        TestedPage* page = nullptr;
        std::vector<Tab> opened;  // that the page has asked for
    };

    PageTest() {
        window.display();
        show(window);
    }

    clsInput& record() { return workspace.member().record(); }

    Window window{*this};
    Workspace& workspace = window.workspace;
    TestedPage& page = *window.page;
};

}  // namespace selvara
