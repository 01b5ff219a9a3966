/*
 * Prepares and carries out the printing of a designed truss. load() must come first: it fills the
 * lists of printers, papers and reports, and the chosen printer and paper are positions in those
 * lists. print() then saves the choice, tries the printer and goes through the ticked reports for
 * each copy. Failures are told by attempt(), mostly around a single report, so that the others can
 * still be printed.
 */
#include "PrintRun.h"

#include <algorithm>

#include "OutputSources.h"
#include "platform/Texts.h"
#include "truss/geometry/RadiusRidge.h"
#include "truss/reports/TextOutputs.h"
#include "truss/services/ErrorTraps.h"
#include "truss/workspace/Prompts.h"

namespace trelvapi {

using namespace platform;

namespace {

constexpr TextId textFixedFont{8004};
constexpr TextId textPrinterUnusable{8502}, textPrintingStopped{8503}, textNoUsablePrinter{8504};
constexpr TextId textTextNotPrinted{8505}, textNoPrinter{8506};
constexpr TextId textReportNotPrinted{49820}, textProfileNotPrinted{49821}, textTextNotSent{49822};

constexpr char usualPrinter[] = "HP LaserJet 4000";
constexpr char formFeed = '\f';

// Tells of a failure, and answers False then.
bool attempt(Services& services, TextId failure, const std::function<void()>& steps,
             int style = boxCritical) {
    const auto all = [&] {
        steps();
        return true;
    };
    return trapped(services, all, [&](const Error&) { return refuse(services, failure, style); });
}

// Printers on these ports produce a file or a fax instead of paper.
bool IsUsablePrinter(const InstalledPrinter& printer) {
    return printer.Port != "FILE:" && printer.Port != "FAXMODEM";
}

// The first line of a file; nothing when it cannot be read.
std::optional<std::string> firstLine(const Services& services, const Path& file) {
    const auto read = [&] {
        const std::vector<std::string> lines = readLines(file);
        // An empty file gives an empty line, which is not the same as nothing: callers use their
        // fallback only when reading failed.
        return std::optional(lines.empty() ? "" : lines.front());
    };
    return trapped(services, read, [](const Error&) { return std::nullopt; });
}

// What the head of a text output says of the design that it was written for.
std::string OutputRunStamp(const Services& services, const Path& file) {
    constexpr int titleWidth = 60;
    const std::string head = firstLine(services, file).value_or("");
    // The stamp begins after the 60 characters of the title and ends before "PAGE", or at the end
    // of the line without that word. Measuring the cut title keeps the start inside a shorter
    // line, where substr() would otherwise throw.
    const std::string stamp = head.substr(cut(head, titleWidth).size());
    return trimmed(stamp.substr(0, findText(stamp, "PAGE")));
}

// Begins a page in the largest font in which a whole line has room.
void StartTextPage(Canvas& page, const TextDatabase& texts) {
    constexpr double lineRoom = 558 * 20;                       // twips
    constexpr double largest = 7.5, smallest = 2, step = 0.25;  // points
    const std::string longestLine(126, ' ');
    // A line of 126 blanks is measured, which suffices in a fixed font. The size falls from 7.5 by
    // 0.25 until the line is narrower than 11160 twips, or until it has dropped below 2 points.
    page.font = {texts.caption(textFixedFont), largest};
    while (page.extent(longestLine).x >= lineRoom && page.font.size >= smallest) page.font.size -= step;
    page.printLine();
}

void printLines(Canvas& pages, const TextDatabase& texts, std::vector<std::string> lines) {
    // A form feed in the last line would open an empty page at the end, so that line is left out.
    if (!lines.empty() && lines.back().find(formFeed) != Text::npos) lines.pop_back();
    StartTextPage(pages, texts);
    for (std::string& line : lines) {
        const std::size_t pageEnd = line.find(formFeed);
        // The form feed becomes a blank and its line is still printed on the old page; the new
        // page begins after it.
        if (pageEnd != Text::npos) line[pageEnd] = ' ';
        pages.printLine("   " + line);
        if (pageEnd == Text::npos) continue;
        pages.newPage();
        StartTextPage(pages, texts);
    }
}

Path fileOf(Engine& engine, Report report) {
    // The cast relies on the numbers of Report being those of OutputType.
    return outputPath(jobOutputs(engine), static_cast<OutputType>(report));
}

}  // namespace

bool PrintRun::load() {
    if (!listPrinters()) return false;
    copies = 1;
    FillPaperSizes();
    offerReports();
    return true;
}

bool PrintRun::listPrinters() {
    const std::vector<InstalledPrinter> installed = printers.installed();
    if (installed.empty()) return refuse(engine.services, textNoPrinter, boxExclamation);

    const std::string remembered = ReadRememberedPrinter();
    names.clear();
    chosenPrinter = 0;
    for (const InstalledPrinter& printer : installed) {
        if (!IsUsablePrinter(printer)) continue;
        // The position is that in names, not in the installed list: with an unusable printer
        // first, the second one gets 0. Of several names that contain the remembered one the last
        // wins, unless the search below finds an exact match.
        if (findText(printer.DeviceName, remembered) != Text::npos) chosenPrinter = std::ssize(names);
        names.push_back(printer.DeviceName);
    }
    // "Office" is not "Office Annex".
    if (const auto same = std::ranges::find(names, remembered); same != names.end())
        chosenPrinter = same - names.begin();
    return !names.empty() || refuse(engine.services, textNoUsablePrinter);
}

void PrintRun::FillPaperSizes() {
    papers = profilePapers(TrussLength(run.mesh.model));
    const auto last = std::ranges::find(papers, engine.ProfilePaperSize);
    // A size that this truss's list does not offer falls back to the first paper.
    chosenPaper = last == papers.end() ? 0 : last - papers.begin();
}

// Offers the reports; of the text outputs only those that belong to the same design as the first.
void PrintRun::offerReports() {
    // Starting from fresh boxes also drops the ticks of an earlier load.
    boxes = {};
    boxes[Report::engineering].enabled = boxes[Report::profile].enabled = true;
    boxes[Report::bracing].visible = false;

    std::string firstStamp;
    for (const Report report : textOutputs) {
        const Path file = fileOf(engine, report);
        if (file.empty()) break;  // they all have the same folder
        boxes[report].isMissing = !FileExists(file);
        if (boxes[report].isMissing) continue;
        const std::string stamp = OutputRunStamp(engine.services, file);
        // The first stamp that is not empty sets the measure. With stamps A, A and B the third
        // report is disabled, and so is one whose stamp cannot be read.
        if (firstStamp.empty()) firstStamp = stamp;
        boxes[report].enabled = !stamp.empty() && sameText(stamp, firstStamp);
    }

    // This comes last because it has to override what was enabled above.
    if (!run.loads.groups.LoadGroupsChosen) return;
    for (const Report report : {Report::loadGroups, Report::manufacturing, Report::engineering})
        boxes[report].enabled = false;
}

void PrintRun::check(Report report, bool checked) {
    // A disabled report cannot be ticked, so print() need only look at the ticks.
    boxes[report].checked = checked && boxes[report].enabled;
}

bool PrintRun::canPrint() const {
    return std::ranges::any_of(boxes, &ReportBox::checked);
}

void PrintRun::selectAll() {
    for (ReportBox& box : boxes) {
        if (box.enabled && box.visible) box.checked = true;
    }
}

void PrintRun::cancel() {
    engine.ProfilePaperSize = Paper::letter;
}

Path PrintRun::printerFile() const {
    return engine.services.DataFolder() / "LatticaPrinterName.Txt";
}

std::string PrintRun::ReadRememberedPrinter() const {
    if (!FileExists(printerFile())) return usualPrinter;
    return trimmed(firstLine(engine.services, printerFile()).value_or(usualPrinter));
}

// A choice that cannot be kept does not hold up the printing.
void PrintRun::SaveRememberedPrinter() const {
    namespace fs = std::filesystem;
    // With an error code permissions() does not throw, so a file that does not exist yet is no
    // failure. Write permission is added first so that a read-only file can be replaced.
    std::error_code isMissing;
    fs::permissions(printerFile(), fs::perms::owner_write, fs::perm_options::add, isMissing);
    const std::string line = trimmed(names.at(chosenPrinter)) + lineBreak;
    trapped(
        engine.services, [&] { writeFile(printerFile(), line); }, [](const Error&) {});
}

// Answers the position among all installed printers, unlike chosenPrinter, which leaves out the
// unusable ones; -1 if the name is not found.
int PrintRun::PrinterIndex(const std::string& name) const {
    const std::vector<InstalledPrinter> installed = printers.installed();
    const auto found = std::ranges::find(installed, name, &InstalledPrinter::DeviceName);
    return found == installed.end() ? -1 : found - installed.begin();
}

void PrintRun::print() {
    Services& services = engine.services;
    SaveRememberedPrinter();
    engine.ProfilePaperSize = papers.at(chosenPaper);

    // The job is discarded at once. It only shows whether the printer can be opened, so that an
    // unusable one is told once and not for every report.
    const auto tryPrinter = [&] { printers.beginJob(names.at(chosenPrinter)); };
    if (!attempt(services, textPrinterUnusable, tryPrinter, boxExclamation)) return;
    // The outer attempt catches what fails outside the attempts for single reports, and that ends
    // the remaining copies as well.
    attempt(services, textPrintingStopped, [&] {
        for (int copy = 1; copy <= copies; ++copy) {
            printGraphics();
            for (const Report report : textOutputs) {
                if (boxes[report].checked)
                    attempt(services, textTextNotSent, [&] { PrintTextOutput(report); });
            }
        }
    });
}

void PrintRun::printGraphics() {
    const std::string& printer = names.at(chosenPrinter);
    // The object is named so that it lives to the end of the method and spans both drawings; a
    // temporary would be gone before the first.
    const RoundedRidge ridge(run.mesh.model, engine.records.chords);
    if (boxes[Report::engineering].checked) {
        attempt(engine.services, textReportNotPrinted, [&] {
            const std::unique_ptr<Canvas> job = printers.beginJob(printer);
            BuildReport(*job, reportSubject(engine, run));
            job->finish();
        });
    }
    if (boxes[Report::profile].checked) {
        attempt(engine.services, textProfileNotPrinted, [&] {
            PrintProfileOnPrinter(profileContext(engine, run), printers,
                                  {trimmed(printer), PrinterIndex(printer),
                                   PrinterIndex(printers.defaultPrinter()), printerFile()});
        });
    }
}

void PrintRun::PrintTextOutput(Report report) {
    const Path file = fileOf(engine, report);
    const std::unique_ptr<Canvas> job = printers.beginJob(names.at(chosenPrinter));
    const auto draw = [&] { printLines(*job, engine.services.texts, readLines(file)); };
    // The job is finished only if all lines were drawn. A failure to read or draw is told here,
    // while one in beginJob() above goes to the attempt in print().
    if (attempt(engine.services, textTextNotPrinted, draw)) job->finish();
}

}  // namespace trelvapi
