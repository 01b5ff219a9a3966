// A truss from its record through the engine's own process to its sheet. Reactions are worked by hand, for
// a top chord of 243 in.
#include <regex>

#include "BuiltEngine.h"
#include "DesignCommand.h"
#include "TrussWorkspaceTest.h"

namespace selvara {
namespace {

class TrussDesign : public TrussWorkspaceTest {
protected:
    TrussDesign() { useBuiltTrussEngine(services); }

    // With one blank between any two words.
    std::string designedSheet() {
        EXPECT_TRUE(designMember(workspace));
        return std::regex_replace(sheet(), std::regex("[| ]+"), " ");
    }
    void addPointLoad(float live, float dead, float feet) {
        record().Loading.Append({.TypeCode = "P",
                                 .StartingLL = live,
                                 .StartingDL = dead,
                                 .StartLocation = feet,
                                 .LoadDurationIndex = Floor});
    }
};

TEST_F(TrussDesign, APointLoadReachesTheSupportsByItsPlace) {
    EXPECT_TRUE(holds(designedSheet(), "810 (100) 810 (100) Dead ( lb) 304 304"));
    addPointLoad(0, 200, 5);
    const std::string loaded = designedSheet();
    EXPECT_TRUE(holds(loaded, "Dead ( lb) 455 352"));
    EXPECT_TRUE(holds(loaded, "*** USE 16\" Vek-QW T @ 24\" o.c."));
    record().ClearSpan = true;  // 3.5 in longer
    EXPECT_TRUE(holds(designedSheet(), "822 (100) 822 (100) Dead ( lb) 459 358"));
}

// 0.6 (304 - 810), and with wind at service level 0.6 x 304 - 810, on a chord that is loaded for 240 in.
TEST_F(TrussDesign, WindLiftsARoofAtTheLevelOfItsCode) {
    useRoof();
    record().Loading.Append(
        {.StartingLL = -40, .EndingLL = -40, .EndLocation = 20, .LoadDurationIndex = Wind, .UseOC = true});
    for (const auto& [code, uplift] : {
             std::pair{IBC2021, "-298 (160)"},
             {IBC2009, "-618 (160)"}
    }) {
        workspace.document().BuildingCode(code);
        EXPECT_TRUE(holds(designedSheet(), std::string("Net Uplift (DOL) ") + uplift));
    }
}

TEST_F(TrussDesign, AnOverloadedOneIsNotFeasibleAndTheSheetSaysWhy) {
    record().AppLiveLoad = 120;
    const std::string text = designedSheet();
    EXPECT_FALSE(design().OK());
    EXPECT_TRUE(holds(text, "DO NOT USE"));
    EXPECT_TRUE(holds(text, "This truss does not pass: 1"));
    EXPECT_TRUE(holds(text, "This truss design is NOT feasible."));
}

TEST_F(TrussDesign, ACanadianFloorHasUnfactoredReactionsAndItsVibrationNote) {
    workspace.document().BuildingCode(NBC2015);
    const std::string text = designedSheet();
    EXPECT_TRUE(holds(text, "Unfactored Max. Reactions Support 1 Support 2 Live ( lb) (DOL%) 810 (100)"));
    EXPECT_TRUE(holds(text, "MEETS Canadian Vibration Criteria"));
}

}  // namespace
}  // namespace selvara
