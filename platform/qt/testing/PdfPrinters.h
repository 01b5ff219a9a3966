// For tests that print: one printer, whose jobs become the files "1.pdf", "2.pdf" and so on of a folder.
#pragma once
#include "platform/PrinterList.h"
#include "platform/qt/QtCanvas.h"

namespace platform {

class PdfPrinters : public PrinterList {
public:
    explicit PdfPrinters(Path folder) : folder(std::move(folder)) {}

    Path job(int number) const { return folder / (std::to_string(number) + ".pdf"); }
    int jobCount() const {
        int count = 0;
        while (std::filesystem::exists(job(count + 1))) ++count;
        return count;
    }

    std::vector<InstalledPrinter> installed() const override { return {{defaultPrinter()}}; }
    std::string defaultPrinter() const override { return "PDF"; }
    bool takes(Text, Paper) const override { return true; }
    std::unique_ptr<Canvas> beginJob(Text) override { return pdfCanvas(job(jobCount() + 1)); }

private:
    const Path folder;
};

}  // namespace platform
