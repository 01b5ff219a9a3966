// Printers for tests: they keep the jobs that were sent.
#pragma once
#include <algorithm>

#include "RecordingCanvas.h"
#include "platform/Error.h"
#include "platform/PrinterList.h"

namespace platform {

class ScriptedPrinters : public PrinterList {
public:
    struct Job {
        std::string printer;
        RecordingCanvas pages;
    };

    std::vector<InstalledPrinter> printers{{"Office"}};  // the first is the default
    std::vector<Paper> papers{Paper::letter, Paper::legal, Paper::tabloid};
    int jobsToFail = 0;  // the next so many fail as they are sent
    std::vector<Job> jobs;

    std::vector<InstalledPrinter> installed() const override { return printers; }
    std::string defaultPrinter() const override { return printers.empty() ? "" : printers[0].DeviceName; }
    // All the printers take the same papers; the name is not looked at.
    bool takes(Text, Paper paper) const override { return std::ranges::count(papers, paper) > 0; }

    // The canvas refers back to this list, so the list must outlive it. A name that is not in
    // `printers` throws before there is a canvas.
    std::unique_ptr<Canvas> beginJob(Text printer) override {
        if (std::ranges::count(printers, printer, &InstalledPrinter::DeviceName) == 0)
            throw Error(errPrinter, "There is no such printer.");
        return std::make_unique<Pages>(*this, printer);
    }

private:
    struct Pages : RecordingCanvas {
        Pages(ScriptedPrinters& list, Text printer)
            : RecordingCanvas({11520, 15120}, Surface::printer), list(list), printer(printer) {}

        void finish() override {
            // Counts down at each try: with jobsToFail = 1 the first finish() throws and keeps no
            // job, and the second is kept.
            if (list.jobsToFail-- > 0) throw Error(errPrinter, "The paper is jammed.");
            // Copies only the RecordingCanvas part, so the job stays when this canvas is gone.
            list.jobs.push_back({printer, *this});
        }

        ScriptedPrinters& list;
        const std::string printer;
    };
};

}  // namespace platform
