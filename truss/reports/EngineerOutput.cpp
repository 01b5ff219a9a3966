/*
 * Draws the heading of an engineering report on a canvas and can save it as a PDF. The title lines
 * and the project table both print through the page's cursor, font and pen, so each sets its own
 * before it starts. The table's height then decides where the body may begin. A what-if design
 * gets neither heading nor PDF.
 */
#include "EngineerOutput.h"

#include <algorithm>
#include <tuple>

#include "TextNumbers.h"
#include "TextOutputs.h"
#include "platform/Error.h"
#include "platform/WrappedText.h"
#include "truss/jobfiles/ReleaseRows.h"
#include "truss/jobfiles/Titles.h"
#include "truss/services/InstalledFiles.h"

namespace trelvapi {

using namespace platform;

namespace {

constexpr char ReportFontName[] = "Arial";
constexpr double ReportFontSize = 9, ReportHeaderFontSize = 9;  // points

// Twips
constexpr double inch = 1440;
constexpr double margin = 0.25 * inch;  // on top of what a printer leaves free
constexpr Point logoSize{2.1 * inch, 0.66 * inch};
constexpr double logoTop = 0.2 * inch, titleTop = 0.75 * inch, tableTop = 0.5 * inch, bodyTop = 1.3125 * inch;
// The first column starts at 2.75 inches, the second at 6.
constexpr double tableLeft = margin + 2.5 * inch, columnWidth = 3.25 * inch;
constexpr double columnGap = 0.15 * inch, rowGap = 0.04 * inch;

struct Cell {
    TextId label;
    std::string value;
};
using Row = std::vector<Cell>;

void SetReportFont(Canvas& page, double size) {
    page.font = {ReportFontName, size};
    page.pen.colour = 0;
}

void DrawLogo(Canvas& page, const Services& services) {
    page.picture(findFile(services.DataFolder() / logoFile), {margin, logoTop}, logoSize);
}

void PageTitle(Canvas& page, const JobOutputs& outputs, int pageNumber) {
    const TextDatabase& texts = outputs.services.texts;
    const std::string lines[] = {
        "",
        texts.caption(textReportTitle) + " " + VersionText(),
        textOf(outputs.identity.LastDesigned_DateTime) + std::string(6, ' ') + texts.caption(textPage) + " " +
            std::to_string(pageNumber),
    };
    SetReportFont(page, ReportHeaderFontSize);
    page.at.y = titleTop;
    for (const std::string& line : lines) {
        page.at.x = margin;
        page.printLine(line);
    }
}

std::vector<Row> projectRows(const ReportSubject& subject) {
    // These names bind by position, so they must follow the order of the members of the outputs.
    const auto& [services, job, identity] = subject.outputs;
    const Cell project{textProject, identity.ProjectName}, truss{textTruss, identity.MemberTypeID};
    const Cell location{textLocation, identity.CityState};
    const Cell quantity{textQuantity, std::to_string(subject.quantity)};
    const Cell delivery{textDelivery, "R" + identity.ReleaseNumber};
    const Cell number{textProjectNumber, identity.ProjectNumber};
    const Cell description{textDeliveryDescription,
                           ReleaseDescription(services.texts, job, keysOf(identity))};
    // The description stands alone in its row, which gives it the full width up to the margin.
    const Row first{project, truss}, second{location, quantity}, third{delivery, number}, last{description};
    return {first, second, third, last};
}

// A cell that is too long goes on in further lines. The last of a row has all the room up to the margin.
void printRow(Canvas& page, const TextDatabase& texts, const Row& row) {
    const double top = page.at.y;
    double left = tableLeft, bottom = top;
    for (const Cell& cell : row) {
        // The gap is the room kept free at the right edge of the page. For a cell that is not the
        // last, it makes the text end 0.15 inch before the next column: at 5.85 inches for one
        // that starts at 2.75. The addresses are compared, so the loop has to take its cells by
        // reference.
        const double gap = &cell == &row.back() ? margin : page.area().x - left - columnWidth + columnGap;
        page.at = {left, top};
        PrintWrapped(page, texts.caption(cell.label) + ": " + cell.value, left, gap);
        page.printLine();
        // The cell with the most lines sets where the next row starts, so wrapped text is not
        // printed over.
        bottom = std::max(bottom, page.at.y);
        left += columnWidth;
    }
    page.at.y = bottom + rowGap;
}

void ProjectTable(Canvas& page, const ReportSubject& subject) {
    SetReportFont(page, ReportFontSize);
    page.at.y = tableTop;
    for (const Row& row : projectRows(subject)) printRow(page, subject.outputs.services.texts, row);
}

}  // namespace

void PageHeader(Canvas& page, const ReportSubject& subject, int pageNumber) {
    if (subject.WhatIfDesign) return;
    // The tuple holds copies, as the title and the table change the page's font and pen; the
    // caller gets its own back at the end.
    const std::tuple style{page.font, page.pen};
    DrawLogo(page, subject.outputs.services);
    PageTitle(page, subject.outputs, pageNumber);
    ProjectTable(page, subject);
    // The gap after the last row is taken off again. A short table leaves the body at bodyTop, and
    // a longer one pushes it down.
    page.at = {0, std::max(bodyTop, page.at.y - rowGap)};
    std::tie(page.font, page.pen) = style;
}

void BuildReport(Canvas& document, const ReportSubject& subject) {
    PageHeader(document, subject, 1);
}

// False means that there is no finished PDF: for a what-if design, an empty path or a platform
// Error in any step, finish() included. Other exceptions pass through to the caller.
bool SaveReportAsPdf(const ReportSubject& subject, const PdfMaker& makePdf) {
    if (subject.WhatIfDesign) return false;
    try {
        const Path file = outputPath(subject.outputs, OutputType::engineeringReport);
        if (file.empty()) return false;
        const std::unique_ptr<Canvas> document = makePdf(file);
        BuildReport(*document, subject);
        document->finish();
        return true;
    } catch (const Error&) {
        return false;
    }
}

}  // namespace trelvapi
