// Which outputs of the designed truss go to which printer, how often, and their printing. Each output is a
// job of its own; one that fails is dropped as a whole, and the others go on.
#pragma once
#include <string>
#include <vector>

#include "platform/Files.h"
#include "platform/PrinterList.h"
#include "truss/records/Table.h"

namespace trelvapi {

class Engine;
struct DesignRun;

// The first five are the text outputs, by the numbers of their types.
enum class Report { supplement = 1, loadGroups, validation, manufacturing, bracing, engineering, profile };

inline constexpr Report textOutputs[] = {Report::supplement, Report::loadGroups, Report::validation,
                                         Report::manufacturing, Report::bracing};

struct ReportBox {
    bool enabled = false, checked = false, visible = true;
    bool isMissing = false;  // there is no such file
};
using ReportBoxes = FixedTable<ReportBox, Report::supplement, Report::profile>;

class PrintRun {
public:
    static constexpr int mostCopies = 5;

    // The run has a finished design.
    PrintRun(Engine& engine, DesignRun& run, platform::PrinterList& printers)
        : engine(engine), run(run), printers(printers) {}

    // Reads the outputs and the printers; call it before each use. Answers False, and tells the user, when
    // there is nothing to print on.
    bool load();

    const std::vector<std::string>& printerNames() const { return names; }
    const std::vector<platform::Paper>& paperSizes() const { return papers; }  // of the profile
    int chosenPrinter = 0, chosenPaper = 0;                                    // places in these
    int copies = 1;

    const ReportBoxes& reports() const { return boxes; }
    void check(Report report, bool checked);
    bool canPrint() const;

    void selectAll();
    void cancel();
    void print();

private:
    bool listPrinters();
    void FillPaperSizes();
    void offerReports();

    platform::Path printerFile() const;
    std::string ReadRememberedPrinter() const;
    void SaveRememberedPrinter() const;
    int PrinterIndex(const std::string& name) const;  // among the installed ones; -1 for none

    void printGraphics();
    void PrintTextOutput(Report report);

    Engine& engine;
    DesignRun& run;
    platform::PrinterList& printers;

    std::vector<std::string> names;
    std::vector<platform::Paper> papers;
    ReportBoxes boxes;
};

}  // namespace trelvapi
