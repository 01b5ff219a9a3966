// The heading that opens every printed page.
#include <algorithm>

#include "CalcSheet.h"
#include "member/services/BuildingCodes.h"
#include "platform/Dates.h"
#include "platform/Files.h"
#include "platform/Texts.h"

namespace selvara {

using platform::Text;

// Lays out logo, company, project fields and product line from top to bottom. Each part starts
// where the cursor was left, so their order matters.
void CalcSheet::PrintCalcHeading(bool continued) {
    const Application& application = member.services.application;
    canvas.picture(application.Path(platform::Folder::commonData) / "Logo.png", {100, 100});
    canvas.font = {.size = 9};
    canvas.printLine();
    const double top = canvas.at.y;
    canvas.font = {.size = 20, .bold = true};
    const double large = canvas.extent("X").y;
    canvas.font.size = 12;
    // Lowers the smaller type by the difference in height, so both sizes end at the same depth. If
    // an X were 400 high in the large font and 240 in the small, the cursor would move down by
    // 160.
    canvas.at.y = top + large - canvas.extent("X").y;
    canvas.font = {.size = 9};
    endLines(2);
    canvas.font.size = 12;
    PrintLJust(canvas, {}, 34);
    printUpTo(canvas.area().x, platform::trimmed(details.Company));
    canvas.font.size = 9;
    endLines(2);

    printProjectFields();
    if (continued) {
        if (limitStates) canvas.at.y += canvas.extent("X").y / 3;  // below the large name of the method
        canvas.at.x = canvas.area().x / 20;
        canvas.font.size = 8;
        canvas.printLine(texts[textContinuation]);
        canvas.font.size = 9;
    }
    DoubleLine(canvas, false);
    canvas.font.bold = true;
    canvas.print(texts[textType]);
    canvas.font.bold = false;
    printUpTo(canvas.area().x, details.Mark + "     " + design.TypeUse() + "  " + details.Desc);
    headingEnd = canvas.at.y;
}

// A text without room gets smaller, and is cut where even that does not help.
void CalcSheet::printUpTo(double right, Text text) {
    const platform::Font font = canvas.font;
    constexpr double leastReadable = 6.5;  // points
    // The room is counted from the cursor, so callers must set its place before the call.
    const double width = right - canvas.at.x;
    fitFont(canvas, text, width);
    // The floor comes after the fitting and before the cut. A text that would fit only at 5 points
    // is printed at 6.5 and loses its end.
    canvas.font.size = std::max(canvas.font.size, leastReadable);
    canvas.print(cutToFit(canvas, text, width));
    // Puts the caller's font back, so that one long field does not shrink those after it.
    canvas.font = font;
}

void CalcSheet::printProjectFields() {
    constexpr int fields = 45, designerColumn = 68;
    const double right = canvas.area().x;
    const auto printField = [&](SheetText name, const std::string& value, double end) {
        PrintLJust(canvas, texts[name], fields);
        printUpTo(end, " " + value + " ");
    };
    printField(textSectionName, details.Project, right);
    canvas.printLine();

    const std::string date = platform::format(member.services.host.now(), "mm/dd/yyyy");
    // Room for the date is set aside first, with one more character as a gap. The location has to
    // end there and shrinks rather than run into the date.
    const double dateStart = right - canvas.extent(date + "X").x;
    canvas.at.x = 1;
    canvas.print(std::string("  (v") + Application::Version() + "-" + member.services.user.Extension() + ")");
    printField(textLocation, details.Location, dateStart);
    canvas.at.x = dateStart;
    canvas.printLine(date);

    const platform::Point line = canvas.at;
    if (limitStates) canvas.font.size = 12;
    canvas.print(limitStates ? design.DesignMethodName()
                             : buildingCode(member.properties.DesignsMethod()).Name);
    canvas.font.size = 9;
    // The method's name may be in larger type and moves the cursor. Going back lets the job number
    // start on the same line, as if nothing had been printed.
    canvas.at = line;
    // The sheet number is written by hand. A long job number leaves the designer half of the line.
    const double sheetStart = right - canvas.extent(texts[textSheet] + "XXXX").x;
    const double fieldStart = canvas.extent(std::string(fields, 'X')).x;
    // The job number may reach halfway between the field column and the sheet number: with these
    // at 4500 and 10500, up to 7500.
    printField(textSectionNumber, details.JobNo, (fieldStart + sheetStart) / 2);
    const std::string designer = texts[textDesigner] + details.Designer + " ";
    const double latest = sheetStart - canvas.extent(designer).x;
    const double usual = canvas.extent(std::string(designerColumn, 'X')).x;
    // The designer starts at the usual column, or further left if the name needs the room. With
    // the usual column at 6800, the sheet number at 10500 and a width of 4200, that is 6300. The
    // end of the job number plus a blank comes first, though, and printUpTo then fits the name
    // into what is left.
    canvas.at.x = std::max(canvas.at.x + canvas.extent(" ").x, std::min(usual, latest));
    canvas.print(texts[textDesigner]);
    printUpTo(sheetStart, details.Designer);
    canvas.at.x = sheetStart;
    canvas.printLine(texts[textSheet]);
}

}  // namespace selvara
