// For tests of trusses in the workspace: the type is a glued floor truss of a home, in series T, 16 in deep,
// 20 ft between the centre lines of its supports and 24 in apart, under 40 + 15 psf.
#pragma once
#include "WorkspaceTest.h"
#include "platform/testing/RecordingCanvas.h"

namespace selvara {

class TrussWorkspaceTest : public WorkspaceTest {
protected:
    TrussWorkspaceTest() {
        record().Series = "Vek-QW";
        record().Product = "T";
        record().Depth = 16;
        record().Tributary = 2;
        record().Sheathing = 4;
        record().LLDefl = 360;
        workspace.document().InputData().applyInput();
    }

    void useRoof() {  // 20 + 15 psf
        record().AppMemUse = design().TypeUseName(roofJoist);
        record().AppLiveLoad = 20;
        record().AppLoadDurIndex = Roof;
        record().AppLoadDur = 125;
    }
    void usePitchedRoof() {  // whose ridge is 5 in deeper than its ends
        useRoof();
        record().Profile = "Pitched";
        record().Slope = 0.5f;
        record().AppRoamingLoad = 300;
    }

    IDesign& design() { return workspace.document().OutputData().Design(); }

    // The texts of the sheet on paper, each behind a "|"; empty when there is no sheet.
    std::string sheet() {
        platform::RecordingCanvas paper({11520, 15120}, platform::Surface::printer);
        workspace.document().OutputData().PrintCalc(paper, {0, 1 / 15.0f, 5});
        std::string texts;
        for (const auto& step : paper.steps)
            if (step.kind == platform::RecordingCanvas::Step::text) texts += "|" + step.words;
        return texts;
    }
    static testing::AssertionResult holds(const std::string& text, platform::Text words) {
        return testing::AssertionResult(text.find(words) != std::string::npos) << words << "\n" << text;
    }
};

}  // namespace selvara
