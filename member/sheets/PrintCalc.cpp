// Prints the sheet that fits the member. What goes wrong on the way is told, and leaves no half sheet behind.
#include "JoistSheet.h"
#include "OpenWebSheet.h"
#include "ProductWords.h"
#include "member/services/modTools.h"

namespace selvara {

using platform::Canvas;
using platform::Error;

namespace {

constexpr std::int32_t errNoFeasibleDesign = 0x4461;  // one that only informs the user

constexpr const char* printerTrouble =
    "Possible causes include the following:\r\n\r\n"
    "You don't have a printer installed.\r\n"
    "Your printer isn't online.\r\n"
    "Your printer is jammed or out of paper.\r\n"
    "Your printer can accept text only.\r\n"
    "You selected Cancel from a printer dialog.\r\n";

}  // namespace

// Nobody is there to close a message during a batch run.
void clsOutputData::tell(const Error& error, bool ofReport) const {
    platform::Host& host = services.host;
    // During a batch run each error goes to the log, whatever its number. Otherwise the number
    // picks the words: printer trouble gets the list of causes, an infeasible design its text
    // alone, and the rest the number before the text.
    if (input.BatchPrintingInProgress())
        LogError(host, error);
    else if (error.number == platform::errPrinter)
        host.ask(std::string(ofReport ? "Unable to print.  " : "Unable to print. ") + printerTrouble);
    else if (error.number == errNoFeasibleDesign)
        host.ask(error.what());
    else
        host.ask(platform::plain(error.number) + ": " + error.what());
}

bool clsOutputData::meetsDeflectionLimits() const {
    return DeflectionsOK(*design, member().geometry);
}

void clsOutputData::requireFeasibleDesign() const {
    if (!design->DesignOrAnalysisDidNotRun()) return;
    // The truss is asked for first, so a design that answers yes to both questions is still called
    // a truss.
    const char* kind = design->IsLattica() ? "truss" : design->ICrossSection() ? "joist" : "beam";
    throw Error(errNoFeasibleDesign, clsProduct::noFeasibleDesign(kind));
}

// The common path of paper sheet, picture and report. A platform::Error ends here: it is told to
// the user or logged, and callers only see false, so they need not report it again.
bool clsOutputData::printSheet(const SheetRequest& request) {
    try {
        // Must come before any drawing, because the handler below leaves the canvas alone for this
        // error.
        requireFeasibleDesign();
        const DesignedMember designed = member();
        // Remembers the product for VPrintCalc, which refuses a report when the name has changed
        // since. A design that did not run never gets this far and leaves the remembered name as
        // it was.
        noteShownProduct();
        if (analysis->QW())
            OpenWebSheet(designed, request).print();
        else
            JoistSheet(designed, request).print();
        services.host.busy(false);
        return true;
    } catch (const Error& error) {
        // With no feasible design nothing has been drawn yet. Other errors may come in the middle
        // of a sheet, so the canvas is aborted.
        if (error.number != errNoFeasibleDesign) request.canvas.abort();
        // CalcSheet::printHeading turned the busy state on. It has to end before tell, which may
        // wait for the user to answer.
        services.host.busy(false);
        tell(error, request.report != nullptr);
        return false;
    }
}

bool clsOutputData::PrintCalc(Canvas& canvas, const GraphPortion& portion, const SheetTexts& details,
                              SheetResults results) {
    if (!printSheet({canvas, portion, details, results})) return false;
    // The design's messages follow only a picture that was drawn with the governing results.
    // Paper, and pictures made through drawResults, do not bring them up.
    if (canvas.kind() == platform::Surface::picture && results == SheetResults::governing) tellMessages();
    return true;
}

void clsOutputData::drawResults(Canvas& picture, SheetResults results) {
    printSheet({
        picture, {resultsPictureTop, 1 / 15.0f, 5},
         { },
         results
    });
}

void clsOutputData::tellMessages() const {
    const std::string messages = design->Messages(!analysis->QW());
    if (!messages.empty() && !input.BatchPrintingInProgress())
        services.host.ask(messages, platform::boxExclamation);
}

bool clsOutputData::VPrintCalc(Canvas& pages, const SheetTexts& details, const ReportTexts& report) {
    // The end of the index is tested first, so the name is compared only when there is a current
    // product.
    if (design->IndexEOF() || design->ProductName() != shownProduct) {
        services.host.ask("Please re-run the design before printing.", platform::boxExclamation);
        return false;
    }
    const GraphPortion loadDiagram{.Height = 1 / 15.0f, .Margin = 8};
    return printSheet({.canvas = pages, .portion = loadDiagram, .details = details, .report = &report});
}

void clsOutputData::Preview(PreviewWindows& windows, const GraphPortion& portion) {
    // Lets go of the old preview first. With the assignment alone, the new window would be opened
    // while the old one was still held.
    preview.reset();
    preview = windows.open("Form1", PreviewWindows::maximized);
    PrintCalc(preview->picture(), portion);
}

}  // namespace selvara
