// Prints the page that lies on top of a project's calculation sheets.
#include <algorithm>

#include "SheetText.h"
#include "SheetTextNumbers.h"
#include "clsOutputData.h"
#include "platform/Dates.h"
#include "platform/Files.h"
#include "platform/Numbers.h"
#include "platform/Texts.h"

namespace selvara {

using platform::Canvas;
using platform::Text;
using platform::trimmed;

namespace {

// Letterhead and foot both take these texts, so a change here shows in the two places.
const std::string company = "Vostrel, LLC", division = "Engineered Wood Products";
const std::string address = "200 Millpond Road, Duluth, Minnesota 55802";

// Prints the page from top to bottom with one canvas. Each part starts where the one before left
// canvas.at, so the order of calls in print() is the layout, and canvas.finish() comes after the
// last part. It keeps references only, so services and canvas must outlive it.
class CoverSheet {
public:
    CoverSheet(Services& services, Canvas& canvas) : services(services), canvas(canvas) {}
    void print(const SheetTexts& details);

private:
    void printCompany();
    void printProject(const SheetTexts& details);
    void printBody();
    void printFoot();

    void endLines(int count) {
        for (; count > 0; --count) canvas.printLine();
    }

    Services& services;
    Canvas& canvas;
};

void CoverSheet::print(const SheetTexts& details) {
    printCompany();
    printProject(details);
    printBody();
    printFoot();
    canvas.finish();
}

void CoverSheet::printCompany() {
    canvas.font = {.size = 10};
    endLines(4);
    canvas.font = {.size = 16, .bold = true};
    // Measured while the large bold font is set, so the division below clears the tall letters
    // although it is printed in size 10.
    const double nextLine = canvas.at.y + canvas.extent("X").y;
    printCentred(canvas, company);
    // Assigning the whole font puts bold back to its default; the lines below change only the
    // size.
    canvas.font = {.size = 10};
    canvas.at.y = nextLine;
    printCentred(canvas, division);
    endLines(6);
    canvas.font.size = 14;
    // The letters are spaced by hand, so this heading does not follow company when that changes.
    printCentred(canvas, "V o s t r e l , L L C       C O V E R S H E E T");
    endLines(2);
    canvas.font.size = 12;
    endLines(2);
}

// The project in the middle, or further to the left when it is long. To its right is a column where the date
// begins and the labels end.
void CoverSheet::printProject(const SheetTexts& details) {
    const StringTable& texts = services.texts;
    const std::string date = platform::format(services.host.now(), "mm/dd/yy");
    const std::string designer = trimmed(details.Designer), jobNo = trimmed(details.JobNo);
    // Taken before the size drops to 10, so it is seven X at the size 12 that printCompany leaves,
    // the same margin as in printBody.
    const double margin = canvas.extent("XXXXXXX").x;
    canvas.font.size = 10;
    double widest = 0;
    for (const std::string& text : {date, designer, std::string("XXX")})
        widest = std::max(widest, canvas.extent(text + "X").x);
    // A long designer's name may claim at most a third of the width; printRow fits the value into
    // what is left.
    widest = std::min(widest, canvas.area().x / 3);
    const double column = canvas.area().x - widest - margin;

    // The label ends at column and the title at least one X before the label. With a width of 100,
    // a title of 60 and titleEnd at 70, centring would start it at 20 and end it at 80, so it
    // starts at 70 - 60 = 10 instead.
    const auto printRow = [&](const std::string& title, const std::string& label, const std::string& value) {
        canvas.font.size = 10;
        const double start = column - canvas.extent(label).x, titleEnd = start - canvas.extent("X").x;
        canvas.font.size = 12;
        fitFont(canvas, title, titleEnd);
        // Measured after fitFont, which may have changed the size.
        const double width = canvas.extent(title).x;
        canvas.at.x = std::min((canvas.area().x - width) / 2, titleEnd - width);
        canvas.print(title);
        canvas.font.size = 10;
        canvas.at.x = start;
        canvas.print(label);
        fitFont(canvas, value, widest);
        canvas.print(value);
        canvas.font.size = 12;
        canvas.printLine();
    };
    printRow(trimmed(details.Project), "", date);
    printRow(trimmed(details.Location), designer.empty() ? "" : texts[textDesigner], designer);
    printRow(jobNo.empty() ? "" : "Section Number: " + jobNo, texts[textSheet], "");  // written by hand
}

// Lines of the template without an empty one between them are one paragraph.
void CoverSheet::printBody() {
    canvas.font.size = 12;
    const double margin = canvas.extent("XXXXXXX").x;
    const auto folder = services.application.Path(platform::Folder::commonData);
    std::string body = platform::replaceAll(platform::readFile(folder / "ENGCOVER"), "\r\n", "\n");
    // A final line break would otherwise count as one more empty line and add its two line ends.
    if (body.ends_with('\n')) body.pop_back();
    for (const std::string& line : platform::split(body, "\n")) {
        PrintWrapped(canvas, line, margin, margin);
        if (line.empty()) endLines(2);
    }
    endLines(4);
}

void CoverSheet::printFoot() {
    DoubleLine(canvas, true);
    canvas.font.size = 8;
    canvas.print(company + ", " + division + ", " + address);
    const std::string version = std::string(Application::ProductName) + " (" + Application::Version() + ")";
    // Flush right, but not before the end of the address: with a width of 100, an address ending
    // at 70 and a version 40 wide, it starts at 70 and not at 60.
    canvas.at.x = std::max(canvas.at.x, canvas.area().x - canvas.extent(version).x);
    canvas.printLine(version);
}

}  // namespace

// The canvas is finished only when all parts were printed. On a platform::Error it is aborted
// instead, and the error goes on to the caller.
void clsOutputData::PrintCoverSheet(Canvas& canvas, const SheetTexts& details) {
    try {
        CoverSheet(services, canvas).print(details);
    } catch (const platform::Error&) {
        canvas.abort();
        throw;
    }
}

}  // namespace selvara
