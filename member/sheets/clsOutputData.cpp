// Prints the sheet that fits the member. What goes wrong on the way is told, and leaves no half sheet behind.
#include "JoistSheet.h"
#include "OpenWebSheet.h"
#include "ProductWords.h"

namespace selvara {

using platform::Canvas;
using platform::Error;

namespace {

constexpr const char* printerTrouble =
    "Possible causes include the following:\r\n\r\n"
    "You don't have a printer installed.\r\n"
    "Your printer isn't online.\r\n"
    "Your printer is jammed or out of paper.\r\n"
    "Your printer can accept text only.\r\n"
    "You selected Cancel from a printer dialog.\r\n";

}  // namespace

// A printer error gets a box with the likely causes. In a batch it goes to tell() instead, like
// errors of other kinds.
void clsOutputData::tellTrouble(const Error& error, bool ofReport) const {
    if (error.number == platform::errPrinter && !input.BatchPrintingInProgress())
        services.host.ask(std::string(ofReport ? "Unable to print.  " : "Unable to print. ") +
                          printerTrouble);
    else
        tell(error);
}

void clsOutputData::ShowGraphs(Canvas& canvas, float spacing, const GraphPortion& portion,
                               bool loadsOnly) const {
    if (hasTables()) diagramOf(member(), spacing).ShowGraphs(canvas, portion, loadsOnly);
}

// Both kinds of sheet, on paper, picture or report, go through here. An Error ends here as a
// message and the answer false; exceptions of other types pass through to the caller.
bool clsOutputData::printSheet(const SheetRequest& request) {
    try {
        // Comes before anything touches the canvas, which is why this one error needs no abort
        // below.
        requireFeasibleDesign();
        const DesignedMember designed = member();
        noteShownProduct();
        // The two sheet classes are handled by one generic lambda. isForUse is set after print()
        // has returned, so a sheet that fails leaves the answer of the one before it.
        const auto print = [&](auto sheet) {
            sheet.print();
            isForUse = sheet.isForUse();
        };
        if (QW())
            print(OpenWebSheet(designed, request));
        else
            print(JoistSheet(designed, request));
        // Done on both ways out, and on failure before the message, so the box does not appear
        // while the program still shows itself as busy.
        services.host.busy(false);
        return true;
    } catch (const Error& error) {
        if (error.number != errNoFeasibleDesign) request.canvas.abort();
        services.host.busy(false);
        tellTrouble(error, request.report != nullptr);
        return false;
    }
}

bool clsOutputData::PrintCalc(Canvas& canvas, const GraphPortion& portion, const SheetTexts& details,
                              SheetResults results) {
    if (!printSheet({canvas, portion, details, results})) return false;
    // Paper and a picture of all results bring up no box. drawResults goes straight to printSheet,
    // so drawing anew after a change of size doesn't repeat the messages.
    if (canvas.kind() == platform::Surface::picture && results == SheetResults::governing) tellMessages();
    return true;
}

void clsOutputData::drawResults(Canvas& picture, SheetResults results) {
    printSheet({picture, {resultsPictureTop, 1 / 15.0f, 5}, {}, results});
}

void clsOutputData::tellMessages() const {
    const std::string messages = Design().Messages(!QW());
    if (!messages.empty() && !input.BatchPrintingInProgress())
        services.host.ask(messages, platform::boxExclamation);
}

bool clsOutputData::VPrintCalc(Canvas& pages, const SheetTexts& details, const ReportTexts& report) {
    // ProductName is not called once IndexEOF is true. The name is compared with the one noted by
    // the last sheet, and choosing another product since then refuses the report.
    if (Design().IndexEOF() || Design().ProductName() != shownProduct) {
        services.host.ask("Please re-run the design before printing.", platform::boxExclamation);
        return false;
    }
    const GraphPortion loadDiagram{.Height = 1 / 15.0f, .Margin = 8};
    return printSheet({.canvas = pages, .portion = loadDiagram, .details = details, .report = &report});
}

void clsOutputData::Preview(PreviewWindows& windows, const GraphPortion& portion) {
    // Closes the old window before the next is opened; the assignment alone would destroy it after
    // open() had returned, with two windows there for a moment.
    preview.reset();
    preview = windows.open("Form1", PreviewWindows::maximized);
    PrintCalc(preview->picture(), portion);
}

}  // namespace selvara
