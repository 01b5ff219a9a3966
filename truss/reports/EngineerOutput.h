// The engineering report of a truss: one page, whose head names the design. It has no body.
#pragma once
#include <functional>
#include <memory>

#include "platform/Canvas.h"
#include "truss/jobfiles/DirectorySystems.h"

namespace trelvapi {

struct ReportSubject {
    JobOutputs outputs;
    int quantity = 1;
    bool WhatIfDesign = false;  // it has no report
};

// Draws the logo, the title lines and the project table. The page goes on below them, in the font that it
// had.
void PageHeader(platform::Canvas& page, const ReportSubject& subject, int pageNumber);

// Draws the whole report; the caller finishes the document.
void BuildReport(platform::Canvas& document, const ReportSubject& subject);

using PdfMaker = std::function<std::unique_ptr<platform::Canvas>(const platform::Path&)>;

// Saves the report among the truss's outputs, for clients. Answers False after any failure, and for a what-if
// design.
bool SaveReportAsPdf(const ReportSubject& subject, const PdfMaker& makePdf);

}  // namespace trelvapi
