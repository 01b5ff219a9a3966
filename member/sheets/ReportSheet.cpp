// What the report adds to the paper sheet.
#include "CalcSheet.h"
#include "platform/Texts.h"

namespace selvara {

// "Supports:  1 Wall (Flush),  2 Beam,  3 Wall (Bottom)"
void CalcSheet::printSupportTypes() {
    // Only VPrintCalc supplies report texts; for paper sheets and pictures the pointer is null.
    if (!report) return;
    std::vector<std::string> supports = platform::split(report->SupportTypeList, "|");
    for (std::size_t i = 0; i < supports.size(); ++i) supports[i].insert(0, platform::plain(i + 1.0) + " ");
    const auto addBearing = [](std::string& support, const std::string& bearing) {
        if (!bearing.empty()) support += " (" + bearing + " bearing)";
    };
    // Only the outermost supports have a bearing to name, and an empty one adds nothing. The list
    // must hold at least one support; if it is the only one, it gets both.
    addBearing(supports.front(), report->LeftBearing);
    addBearing(supports.back(), report->RightBearing);
    canvas.print("  Supports:  ");
    PrintWrapped(canvas, platform::join(supports, ",  "), canvas.at.x);
    canvas.printLine();
}

void CalcSheet::printFloorRating() {
    // The rating with its scale is handed over as one block, so a page break does not part them.
    if (report && hasFloorRating())
        keepTogether([&] { PrintPerformanceRating(canvas, design.PerformanceRating()); });
}

void CalcSheet::printSupplement() {
    if (report && report->PrintSupplement) keepTogether([&] { PrintResults(); });
}

void CalcSheet::printFilePath() {
    if (!report) return;
    canvas.font.size = 8;
    // A long path shrinks and is then cut at the right edge instead of running past it.
    printUpTo(canvas.area().x, "File: " + report->PathFileName);
    canvas.printLine();
}

}  // namespace selvara
