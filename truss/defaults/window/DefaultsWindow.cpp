/*
 * Runs the Defaults window with the system printer, restricted to deliveries, and returns whether
 * it was accepted.
 */
#include "DefaultsWindow.h"

#include "frmDefaults.h"
#include "platform/qt/Printer.h"

namespace trelvapi {

bool showDefaultsWindow(Engine& engine, QWidget* parent, int startTab) {
    // Made before the window, and so destroyed after it, because the first tab keeps a reference
    // to it.
    const std::unique_ptr<platform::Printer> printer = platform::systemPrinter();
    frmDefaults window(engine, *printer, parent);
    window.DefaultsStartTab = startTab;
    window.restrictToDeliveries();
    return window.showModal();
}

}  // namespace trelvapi
