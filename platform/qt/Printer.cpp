/*
 * Prints documents on a printer that the user chooses in Qt's dialogs. One QPrinter is made at the
 * first setUp() or print() and kept, so that paper chosen in the page setup still holds in later
 * prints.
 */
#include "Printer.h"

#include <QApplication>
#include <QPageSetupDialog>
#include <QPrintDialog>
#include <QPrinter>
#include <QPrinterInfo>
#include <optional>

#include "QtHost.h"
#include "platform/Error.h"

namespace platform {
namespace {

class SystemPrinter : public Printer {
public:
    // Asks for the names alone, without making the QPrinter.
    bool isInstalled() const override { return !QPrinterInfo::availablePrinterNames().isEmpty(); }

    void setUp() override {
        QPageSetupDialog dialog(&printer(), QApplication::activeWindow());
        showDialog(dialog);
    }

    void print(const PageDocument& document) override {
        QPrintDialog dialog(&printer(), QApplication::activeWindow());
        dialog.setOption(QPrintDialog::PrintPageRange, false);
        // Also leaves here when showDialog() refuses to open a dialog because the session ends.
        if (showDialog(dialog) != QDialog::Accepted) return;
        printer().setFullPage(true);  // the document has its own margins
        document.printOn(printer());
        // The state tells of a failure that printOn() itself did not report.
        if (printer().printerState() == QPrinter::Error) throw Error(errPrinter, "The printer failed.");
    }

private:
    // The printer is made when it is needed, since that asks the print service.
    QPrinter& printer() { return chosen ? *chosen : chosen.emplace(QPrinter::HighResolution); }

    std::optional<QPrinter> chosen;
};

}  // namespace

std::unique_ptr<Printer> systemPrinter() {
    return std::make_unique<SystemPrinter>();
}

}  // namespace platform
