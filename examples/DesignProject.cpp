// Designs every member of a project file and writes its calculation sheet: DesignProject [file [folder]]. The
// installed sample project is the default, and so is the folder "Sheets".
#include <cmath>
#include <filesystem>
#include <iomanip>
#include <iostream>
#include <set>

#include "ProjectMembers.h"
#include "member/products/clsSystem.h"
#include "member/trussbridge/TrussEngine.h"
#include "member/workspace/PdfFiles.h"
#include "platform/ProcessHost.h"
#include "platform/Texts.h"
#include "platform/UnfinishedFiles.h"
#include "platform/qt/QtCanvas.h"
#include "platform/qt/QtHost.h"

using namespace selvara;
using platform::Error;
using platform::Path;

namespace {

// Gives each member a path of its own within one run. The set remembers the names handed out by
// this object, not the files on disk, so a later run over the same folder arrives at the same
// names and replaces the sheets.
class SheetFolder {
public:
    explicit SheetFolder(const Path& path) : path(path) { std::filesystem::create_directories(path); }

    // Members may have the same name, and names may hold what a file's must not.
    Path sheetFor(const std::string& mark) {
        // A slash would be read as a folder, so the mark "A/B" becomes "A-B".
        const std::string name = platform::replaceAll(platform::printable(mark), "/", "-");
        std::string free = platform::fittingName(name, ".pdf");
        // insert() reports false for a name already taken, so a second "B1" gets "B1 2.pdf" and a
        // third "B1 3.pdf". Each try starts again from the plain name, so the numbers do not pile
        // up, and the loop ends with the free name already recorded.
        for (int number = 2; !taken.insert(free).second; ++number)
            free = platform::fittingName(name, " " + std::to_string(number) + ".pdf");
        return path / free;
    }

private:
    Path path;
    std::set<std::string> taken;
};

// Needs a document whose current member is already designed, because PrintCalc reads the results
// as well as the input.
void writeSheet(clsInputData& input, const Path& file) {
    const ProjectHeader& project = *input.InputProject();
    const SheetTexts texts = {.Project = project.Project,
                              .Location = project.Location,
                              .Designer = project.Designer,
                              .JobNo = project.JobNo,
                              .Mark = input.InputDetail().Mark,
                              .Desc = input.InputDetail().AppDesc};
    const auto sheet = platform::pdfCanvas(file);
    // The error reaches designMember, which reports it on the member's line and lets the run go on
    // with the next one.
    if (!input.OutputData().PrintCalc(*sheet, {.Height = 1 / 15.0f, .Margin = 5}, texts))
        throw Error(platform::errPrinter, "There is no calculation sheet.");
}

// In one line.
std::string notesOf(const IDesign& design) {
    std::string notes = design.Notes();
    for (const char* end : {IDesign::Delimiter(), "\r\n"}) notes = platform::replaceAll(notes, end, " ");
    return notes;
}

// Completes the line that designMember began with the mark, and relies on the left alignment set
// there for the product's text.
void print(const DesignRun& run) {
    const IDesign& design = run.Design();
    std::cout << std::setw(26) << productText(design) << "  ";
    // An incomplete run is reported by its notes alone and returns before governing() is asked for
    // a control.
    if (design.IsLattica() && !run.Complete()) {
        std::cout << "FAILS: " << notesOf(design) << '\n';
        return;
    }
    const Control control = governing(run);
    // OK() settles the matter for other products; where IsLattica() holds, the deflection limits
    // must be met too.
    const bool works = design.OK() && (!design.IsLattica() || run.meetsDeflectionLimits());
    // Share is a fraction: 0.874 prints as 87 %.
    std::cout << (works ? "works" : "FAILS") << std::right << std::setw(5) << std::lround(control.Share * 100)
              << " % of its " << control.Name;
    // With a share below the limit the percentage does not explain the failure, so the notes are
    // added.
    if (design.IsLattica() && !works && control.Share < passLimit) std::cout << ": " << notesOf(design);
    if (design.hasFailingTip()) std::cout << ", the tip of an overhang moves too far";
    if (design.failsVibration())
        std::cout << ", does not meet the vibration criterion ("
                  << std::lround(design.VibrationRating() * 100) << " %)";
    // fixed and the precision stay set on the stream, but the percentages are whole numbers from
    // lround, so the next member's line is unaffected.
    if (!design.PerformanceNote().empty())
        std::cout << ", floor rating " << std::fixed << std::setprecision(1) << design.PerformanceRating();
    std::cout << '\n';
}

// Answers whether there is a design, good or bad.
bool designMember(clsArdeno& document, const ListedMember& member, SheetFolder& sheets) {
    std::cout << std::left << std::setw(24) << platform::printable(member.Mark) << "  ";
    // The name is claimed before the design is tried, so a member that fails still uses up its
    // name. Later members with the same mark keep their numbers from run to run, and the catch
    // block knows which older sheet to set aside.
    const Path sheet = sheets.sheetFor(member.Mark);
    try {
        document.MarkID(member.SpanID);
        document.design();
        // The sheet comes before the printed result: if it cannot be written, the line shows the
        // error and no verdict.
        writeSheet(document.InputData(), sheet);
        print(document.OutputData());
        return true;
    } catch (const Error& error) {
        // Whatever setAside has to say about an older sheet is joined to the error. Exceptions of
        // other types pass on to main and end the run.
        std::cout << platform::printable(error.what() + setAside(sheet), "\n") << '\n';
        return false;
    }
}

}  // namespace

int main(int argc, char** argv) {
    const Path file = argc > 1 ? argv[1] : platform::installedData() / "Vostrel/Selvara/Sample.qzd";
    // Made absolute at once, so the closing message shows the full folder.
    const Path folder = std::filesystem::absolute(argc > 2 ? argv[2] : "Sheets");
    try {
        // Each object is built from earlier ones and destroyed in the reverse order, so the host
        // outlives them all. Keep this order.
        const auto host = platform::terminalHost(argc, argv);  // asks and tells on the terminal
        Services services(*host);                              // texts, the user's rights, the error log
        clsSystem system(services);  // load combinations, uses of members with their loads
        clsProperties products(services, system);
        clsArdeno document(services, products);  // the project file
        useTrussEngine(services);
        services.application.BatchPrintingInProgress = true;

        document.DataSource(file);
        if (document.DataSource().empty()) return 1;  // the user was told why
        // Created after the project has opened, so a file that cannot be read leaves no new folder
        // behind.
        SheetFolder sheets(folder);
        // &= does not short-circuit, so the members after a failed one are still designed.
        bool allDesigned = true;
        for (const ListedMember& member : membersOf(document))
            allDesigned &= designMember(document, member, sheets);
        std::cout << "The calculation sheets are in " << folder.string() << ".\n"
                  << services.application.ProductNotice() << '\n';
        // Zero means that each member has a design, not that it works: one printed as FAILS still
        // counts.
        return allDesigned ? 0 : 1;
    } catch (const std::exception& error) {
        std::cerr << platform::printable(error.what(), "\n") << '\n';
        return 1;
    }
}
