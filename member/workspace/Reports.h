// The report of the shown type on the screen, on paper and as a PDF file, and the other things to print.
#pragma once
#include "Workspace.h"

namespace selvara {

// The pages of one report, which the caller can show, print and save.
class ReportDocument {
public:
    virtual ~ReportDocument() = default;

    virtual platform::Canvas& canvas() = 0;
    virtual void clear() = 0;
    virtual bool hasPages() const = 0;
    // Replaces the file as a whole, or throws.
    virtual void savePdf(const platform::Path& file) = 0;
};

enum class ReportForm { brief, detailed };

// Writes the report anew. False when the document is empty instead; the user was told if there is no design.
bool ShowReport(Workspace& workspace, ReportDocument& document, ReportForm form);

// These take the report that the document holds, and tell the user of a failure.
void saveAutomaticCopy(Workspace& workspace, ReportDocument& document);
// Asks for the file, beginning in that folder, which then becomes the one of the file.
void savePdfAs(Workspace& workspace, ReportDocument& document, platform::Path& lastFolder);

// Where automatic copies and the batch go: "Mill Street Batch" beside "Mill Street.qzd".
platform::Path BatchFolder(const platform::Path& projectFile);

void printCoverSheet(Workspace& workspace, platform::Canvas& printer);
void printPreview(Workspace& workspace, PreviewWindows& windows);

}  // namespace selvara
