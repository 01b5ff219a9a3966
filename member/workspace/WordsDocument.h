// For tests of reports.
#pragma once
#include <map>

#include "Reports.h"
#include "platform/testing/RecordingCanvas.h"

namespace selvara {

// Its PDF files hold the words of the report.
class WordsDocument : public ReportDocument {
public:
    platform::RecordingCanvas pages{{11520, 15120}, platform::Surface::preview};
    std::map<std::string, std::int32_t> errors;  // by the name of the file

    platform::Canvas& canvas() override { return pages; }
    void clear() override { pages = platform::RecordingCanvas(pages.area(), pages.kind()); }
    bool hasPages() const override { return pages.finished; }
    void savePdf(const platform::Path& file) override {
        if (errors.contains(file.filename())) throw platform::Error(errors[file.filename()], "Disk trouble.");
        platform::writeFile(file, pages.words());
    }
};

}  // namespace selvara
