// For tests of the main window and its pages: it stands open on the fixture's truss.
#pragma once
#include "WindowTest.h"
#include "platform/qt/testing/PdfPrinters.h"
#include "truss/mainwindow/window/MDI.h"

namespace trelvapi {

class MainWindowTest : public WindowTest {
protected:
    explicit MainWindowTest(Fixture fixture = Fixture::sample) : WindowTest(fixture) {
        workspace.readTruss();
        window.display();
        show(window, {1366, 800});
    }

    void goTo(PageButton page) { click("tbrDialog" + QString::number(numberOf(page))); }

    platform::TemporaryFolder printouts;
    platform::PdfPrinters printers{printouts.path()};
    MDI window{engine, printers};
    TrussWorkspace& workspace = window.workspace;
};

}  // namespace trelvapi
