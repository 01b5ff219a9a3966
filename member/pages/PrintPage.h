// The report of the designed type as it will be printed.
#pragma once
#include "Page.h"
#include "ReportPages.h"

class QPushButton;

namespace selvara {

class PrintPage : public Page {
public:
    explicit PrintPage(PageWindow& owner);

    void display() override;
    void entered() override;
    void print();  // a command, also from another page

private:
    // What a report may differ in while the member stays the same.
    struct Edition {
        int sheetNumber = 0;
        ProjectHeader header;
        platform::Path file;
        ReportForm form = ReportForm::brief;
        bool operator==(const Edition&) const = default;
    };
    Edition currentEdition() const;
    bool write();
    bool writeAnew();  // of the type as the file has it now

    ReportPages report;
    platform::PagePreview preview{"vpOutput", report.pages};
    QPushButton *savePdf, *detail;
    ReportForm form = ReportForm::brief;
    Edition written;
    platform::Path lastPdfFolder;
};

}  // namespace selvara
