/*
 * Lists the printers that Qt knows and prints on them. A job gathers its pages as a document
 * first, and a QPrinter is opened only when finish() is called.
 */
#include "SystemPrinters.h"

#include <QPrinter>
#include <QPrinterInfo>
#include <algorithm>

#include "PageDocument.h"
#include "QtText.h"
#include "platform/Error.h"

namespace platform {
namespace {

class PrintJob : public PageDocument {
public:
    explicit PrintJob(const QPrinterInfo& info) : PageDocument(Surface::printer), info(info) {}

    // The document is cleared before the error is thrown, so a failed job keeps no pages.
    void finish() override {
        PageDocument::finish();
        QPrinter printer(info, QPrinter::HighResolution);
        printer.setPageOrientation(QPageLayout::Portrait);
        printer.setFullPage(true);  // the document has its own margins
        printOn(printer);
        clearDocument();
        if (printer.printerState() == QPrinter::Error) throw Error(errPrinter, "The printer failed.");
    }

private:
    const QPrinterInfo info;
};

}  // namespace

std::vector<InstalledPrinter> SystemPrinters::installed() const {
    std::vector<InstalledPrinter> printers;
    for (const QString& name : QPrinterInfo::availablePrinterNames())
        printers.push_back({name.toStdString()});
    return printers;
}

// Without any printer, value(0) yields an empty string and this returns one.
std::string SystemPrinters::defaultPrinter() const {
    const QString marked = QPrinterInfo::defaultPrinterName();
    return (marked.isEmpty() ? QPrinterInfo::availablePrinterNames().value(0) : marked).toStdString();
}

// id() reads an int as a Windows paper number, so the values of Paper must be such numbers. An
// unknown printer supports no sizes and takes nothing.
bool SystemPrinters::takes(Text printer, Paper paper) const {
    const QPageSize wanted(QPageSize::id(static_cast<int>(paper)));
    return std::ranges::any_of(QPrinterInfo::printerInfo(qtText(printer)).supportedPageSizes(),
                               [&](const QPageSize& size) { return size.isEquivalentTo(wanted); });
}

std::unique_ptr<Canvas> SystemPrinters::beginJob(Text printer) {
    const QPrinterInfo info = QPrinterInfo::printerInfo(qtText(printer));
    // The name may come from an older list, and the printer may have gone since.
    if (info.isNull()) throw Error(errPrinter, "The printer is not available.");
    return std::make_unique<PrintJob>(info);
}

}  // namespace platform
