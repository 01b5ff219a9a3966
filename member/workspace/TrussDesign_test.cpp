// A truss from its record through the engine's own process to its sheet. Reactions are worked by hand, for
// a top chord of 243 in.
#include <regex>

#include "DesignCommand.h"
#include "TrussWorkspaceTest.h"
#include "member/trussbridge/BuiltEngine.h"

namespace selvara {
namespace {

class TrussDesign : public TrussWorkspaceTest {
protected:
    TrussDesign() { useBuiltTrussEngine(services); }

    // The words of the sheet have one blank between them.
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
    EXPECT_TRUE(holds(loaded,
                      "Right Support: Top Chord clip, Approx. clip height 3\", Approx. clip width: 3.5\" "
                      "Assumed bearing width: 3.5\""));
    record().ClearSpan = true;  // 3.5 in longer
    EXPECT_TRUE(holds(designedSheet(), "822 (100) 822 (100) Dead ( lb) 459 358"));
}

// Wind at the level of strength lifts each end by 0.6 (304 - 810) lb, and wind at service level by
// 0.6 x 304 - 810 lb. The chord is loaded for 240 in.
TEST_F(TrussDesign, WindLiftsARoofAtTheLevelOfItsCode) {
    useRoof();
    record().Loading.Append(
        {.StartingLL = -40, .EndingLL = -40, .EndLocation = 20, .LoadDurationIndex = Wind, .UseOC = true});
    for (const auto& [code, uplift] : {std::pair{IBC2021, "-298 (160)"}, {IBC2009, "-618 (160)"}}) {
        workspace.document().BuildingCode(code);
        EXPECT_TRUE(holds(designedSheet(),
                          std::string("Dead ( lb) 304 304 On Next Member, Roof: 405 405 On Next Member, "
                                      "Wind: -800 -800 Net Uplift (DOL) ") +
                              uplift));
    }
}

// The code of 2024 designs for 0.7 of the snow that is entered.
TEST_F(TrussDesign, TheNextMemberGetsTheSnowThatWasEntered) {
    useRoof();
    record().AppMemUse = design().TypeUseName(snowRoofJoist);
    record().AppLoadDurIndex = Snow;
    workspace.document().BuildingCode(IBC2024);
    EXPECT_TRUE(
        holds(designedSheet(), "284 (115) 284 (115) Dead ( lb) 304 304 On Next Member, Snow: 405 405"));
    workspace.document().BuildingCode(IBC2021);
    EXPECT_FALSE(holds(designedSheet(), "On Next Member"));
}

// 20 psf at 2 ft give 405 lb, and 10 plf on 240 in 100 lb.
TEST_F(TrussDesign, ACanadianRoofCarriesWhatIsAddedToItsOwnLoad) {
    workspace.document().BuildingCode(NBC2015);
    useRoof();
    record().Loading.Append({.StartingLL = 10, .EndingLL = 10, .EndLocation = 20, .LoadDurationIndex = Snow});
    EXPECT_TRUE(holds(designedSheet(), "Live ( lb) (DOL%) 505 (100)"));
}

TEST_F(TrussDesign, AnOverloadedOneIsNotFeasibleAndTheSheetSaysWhy) {
    record().AppLiveLoad = 120;
    const std::string text = designedSheet();
    EXPECT_FALSE(design().OK());
    EXPECT_TRUE(holds(text, "DO NOT USE"));
    EXPECT_TRUE(holds(text, "This truss does not pass: 1"));
    EXPECT_TRUE(holds(text, "This truss design is NOT feasible."));
}

// On the bottom chord the pins stand over the middle of the supports: 30 plf on 265.7 in give 363 lb on the
// left.
TEST_F(TrussDesign, ALoadAtTheTipOfAnOverhangKeepsItsLeverArm) {
    record().OHLeft = 2;
    record().BearingLocation = 3;
    EXPECT_TRUE(holds(designedSheet(), "Dead ( lb) 363 301"));
    addPointLoad(0, 400, 0);
    EXPECT_TRUE(holds(designedSheet(), "Dead ( lb) 803 ")) << "400 (1 + 24 / 240) more";
}

TEST_F(TrussDesign, AChosenRowHasTheSheetOfThatTrussAlone) {
    usePitchedRoof();
    record().BearingLocation = 3;
    record().Depth = 20;
    for (const int row : {0, 1}) {  // the series have supports of different widths
        record().Product = "";
        ASSERT_TRUE(designMember(workspace));
        ASSERT_EQ(workspace.results()->rows.size(), 2u);
        if (row > 0) chooseResult(workspace, row);
        const std::string ranked = sheet();
        record().Product = design().ProductType(ofCandidate);
        ASSERT_TRUE(designMember(workspace));
        EXPECT_EQ(sheet(), ranked);
    }
}

TEST_F(TrussDesign, ACanadianFloorHasUnfactoredReactionsAndItsVibrationNote) {
    workspace.document().BuildingCode(NBC2015);
    const std::string text = designedSheet();
    EXPECT_TRUE(holds(text, "Unfactored Max. Reactions Support 1 Support 2 Live ( lb) (DOL%) 810 (100)"));
    EXPECT_TRUE(holds(text, "MEETS Canadian Vibration Criteria"));
}

// The dead load of 15 psf brings 304 lb to each end, partitions of 20 psf 405 lb more, and what may stand
// anywhere its 300 lb.
TEST_F(TrussDesign, NothingThatIsEnteredForAFloorIsLostOnTheWay) {
    workspace.document().BuildingCode(NBC2015);
    record().AppPartitionLoad = 20;
    record().AppRoamingLoad = 300;
    record().AppSafeLoad = 1500;
    record().Ceiling = record().Topping = 1;
    const std::string text = designedSheet();
    for (const char* words :
         {"Dead ( lb) 1009 1009", "Top chord checked for a concentrated load of 1500.0 LBS",
          "23/32 in panel sheathing", "glued and nailed", "1/2 in gypsum ceiling", "concrete topping"})
        EXPECT_TRUE(holds(text, words));
}

TEST_F(TrussDesign, AFloorThatOnlyVibratesIsNotCalledOverstressed) {
    workspace.document().BuildingCode(NBC2015);
    record().Product = "N";
    record().Depth = 12;
    record().Tributary = 16 / 12.0f;
    record().Span[1] = 23;
    const std::string text = designedSheet();
    EXPECT_TRUE(holds(text, "*** VIBRATES TOO MUCH! DO NOT USE"));
    EXPECT_TRUE(holds(text, "This truss does not pass: The truss is strong enough, but its floor vibrates"));
    EXPECT_FALSE(holds(text, "capacity limit") || holds(text, "critical component"));
    EXPECT_FALSE(holds(text, "A lighter truss may do"));
}

}  // namespace
}  // namespace selvara
