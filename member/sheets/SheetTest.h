// Fixtures for tests of the sheets.
#pragma once
#include "clsOutputData.h"
#include "member/run/testing/RunTest.h"
#include "platform/testing/RecordingCanvas.h"

namespace selvara {

// The texts of a canvas line by line, with "|" between those that were placed apart.
inline std::string linesOf(const platform::RecordingCanvas& canvas) {
    std::string lines;
    double y = -1;
    for (const platform::RecordingCanvas::Step& step : canvas.steps) {
        if (step.kind != platform::RecordingCanvas::Step::text) continue;
        if (y >= 0) lines += step.from.y == y ? "|" : "\n";
        lines += step.words;
        y = step.from.y;
    }
    return lines + "\n";
}

class SheetTest : public MemberTest<clsOutputData> {
protected:
    // The sheet on paper.
    platform::RecordingCanvas printed(const SheetTexts& details = {}) {
        platform::RecordingCanvas paper({11520, 15120}, platform::Surface::printer);
        EXPECT_TRUE(output.PrintCalc(paper, {0, 1 / 15.0f, 5}, details)) << host.asked.back().text;
        EXPECT_TRUE(paper.finished);
        return paper;
    }
    std::string sheet(const SheetTexts& details = {}) { return linesOf(printed(details)); }

    clsOutputData& output = run;
};

class TrussSheetTest : public SheetTest {
protected:
    TrussSheetTest() { useTruss(); }
};

}  // namespace selvara
