// The deflections of every span and overhang.
#include "CalcSheet.h"

namespace selvara {

// Prints one row for each overhang and span. The columns for upward deflection repeat those for
// downward deflection blockWidth further right, so live load at 18 returns at 50; they appear only
// when the member has an overhang.
void CalcSheet::PrintResults() {
    const clsGeometry& geometry = member.geometry;
    const bool hasOverhang = geometry.Count(countOverhangs) > 0;
    constexpr int labelEnd = 10, blockWidth = 32;

    endLines(2);
    canvas.font.bold = true;
    PrintRJustNew(canvas, "Deflections", labelEnd);
    PrintCJustNew(canvas, "Down", 27);
    if (hasOverhang) PrintCJustNew(canvas, "Up", 27 + blockWidth);
    canvas.printLine();
    for (const int block : {0, blockWidth}) {
        if (block > 0 && !hasOverhang) continue;
        PrintRJustNew(canvas, texts[textLiveLoad], block + 18);
        PrintRJustNew(canvas, texts[textRatio], block + 26);
        PrintRJustNew(canvas, texts[textTotalLoad], block + 34);
        PrintRJustNew(canvas, texts[textRatio], block + 42);
    }
    canvas.printLine();

    // The search is a copy, so turning its direction upward for the second block does not reach
    // the caller. Rows of spans leave that block empty.
    const auto printRow = [&](const std::string& label, DeflectionSearch search) {
        const DeflectionMark mark = search.MemberKind == spanMembers ? spanMark : overhangMark;
        canvas.font.bold = true;
        PrintRJustNew(canvas, label, labelEnd);
        canvas.font.bold = false;
        printDeflection(design.MaximumDeflectionLL(search), 18, 22, mark);
        printDeflection(design.MaximumDeflectionTL(search), 34, 38, mark);
        if (mark == overhangMark) {
            search.Direction = upwardDeflection;
            printDeflection(design.MaximumDeflectionLL(search), 18 + blockWidth, 22 + blockWidth, mark);
            printDeflection(design.MaximumDeflectionTL(search), 34 + blockWidth, 38 + blockWidth, mark);
        }
        canvas.printLine();
    };
    // Members are numbered from left to right with the overhangs included: the left one is member
    // 1, the right one the last member.
    if (geometry.OHLeft() > 0) printRow("Left OH", {.MemberKind = overhangMembers, .MemberNumber = 1});
    if (geometry.OHRight() > 0)
        printRow("Right OH", {.MemberKind = overhangMembers, .MemberNumber = geometry.Count(countMembers)});
    const int first = geometry.FirstSpanMember();
    // Labels count spans only: when the first span is member 2, member 3 is labelled 2. MaxAbs
    // lets an upward deflection win when it is the larger one.
    for (int span = first; span <= geometry.LastSpanMember(); ++span)
        printRow(texts[textSpan] + " " + platform::plain(span - first + 1),
                 {.MemberNumber = span, .MaxAbs = true});
}

}  // namespace selvara
