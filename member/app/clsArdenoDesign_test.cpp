#include "DocumentTest.h"
#include "platform/testing/ErrorOf.h"

namespace selvara {
namespace {

class DocumentDesign : public DocumentTest {
protected:
    DocumentDesign() { document.MarkID(1); }
};

// The type of a new file: 20 ft, 16 in on centre, 40 + 15 psf.
TEST_F(DocumentDesign, TakesTheMemberAsItWasEntered) {
    document.design();
    const IDesign& design = document.OutputData().Design();
    EXPECT_EQ(design.ProductName(), "14 INCH Vek-I 210");
    EXPECT_NEAR(design.ControlReaction(1), 55 * 16 / 12.0 * 20 / 2, 0.5);
    EXPECT_FALSE(design.PerformanceNote().empty());
    EXPECT_FALSE(document.HasChanged());

    input().Span[1] = 10;
    input().CheckPerformance = false;
    document.design();
    EXPECT_NEAR(design.ControlReaction(1), 55 * 16 / 12.0 * 10 / 2, 0.5);
    EXPECT_TRUE(design.PerformanceNote().empty());

    document.DesignMethod(NBC2015);  // this code limits how much a floor may vibrate
    document.design();
    EXPECT_FALSE(document.OutputData().Design().VibrationNote().empty());
}

// 21 + 15 psf at 2 ft and 60 plf of live load, factored, on 16 ft.
TEST_F(DocumentDesign, CarriesWhatIsAddedToACanadianRoofTogetherWithItsOwnLoad) {
    document.DesignMethod(NBC2015);
    input().AppMemUse = "Roof Joist";
    input().AppLiveLoad = 21;
    input().AppLoadDurIndex = Roof;
    input().Span[1] = 16;
    input().Tributary = 2;
    input().Loading.Append({.StartingLL = 60, .EndingLL = 60, .EndLocation = 16, .LoadDurationIndex = Snow});
    document.design();
    EXPECT_NEAR(document.OutputData().Design().ControlReaction(1), (1.25 * 15 * 2 + 1.5 * (21 * 2 + 60)) * 8,
                0.5);
}

TEST_F(DocumentDesign, NeedsTheLoadsThatAreThereNow) {
    document.design();
    input().AppDeadLoad = 0;
    document.design();
    EXPECT_NEAR(document.OutputData().Design().ControlReaction(1), 40 * 16 / 12.0 * 20 / 2, 0.5);
    input().AppLiveLoad = 0;
    EXPECT_EQ(platform::errorOf([&] { document.design(); }), 17495);
}

TEST_F(DocumentDesign, KeepsToItsBuildingCodeWhateverOtherWindowsShow) {
    const platform::Path canadian = host.folders / "Canadian.qzd";
    platform::copyFile(path, canadian);
    platform::Database::open(canadian).run({"UPDATE Project SET BuildingCode = ?", {-NBC2015}});
    clsArdeno window(services, properties);
    window.DataSource(canadian);
    window.MarkID(1);
    window.design();
    document.design();
    EXPECT_NEAR(document.OutputData().Design().ControlReaction(1), 55 * 16 / 12.0 * 20 / 2, 0.5);
    window.design();  // with load factors
    EXPECT_NEAR(window.OutputData().Design().ControlReaction(1), (1.5 * 40 + 1.25 * 15) * 16 / 12.0 * 20 / 2,
                0.5);
}

TEST_F(DocumentDesign, SaysWhyThereIsNone) {
    const auto makeBeam = [](clsInput& member) {
        member.AppMemUse = "Floor Beam";
        member.Series = "ZQ..";
        member.Product = "Kestrum";
        member.Width = 1.75;
        member.Depth = 9.25;
        member.Tributary = 0;
    };
    const auto makeTruss = [](const char* profile) {  // without a slope
        return [profile](clsInput& member) {
            member.AppMemUse = "Roof Joist";
            member.AppLoadDurIndex = Roof;
            member.Series = "Vek-QW";
            member.Product = "T";
            member.Depth = 16;
            member.Profile = profile;
        };
    };
    const char* allMissing =
        "Cannot run (Select All) with holes. Choose one series, one depth and one spacing on the Design "
        "page.";
    const auto addHole = [](clsInput& member, float height, float location) {
        member.Holes.Append({.Height = height, .Location = location});
    };
    struct Case {
        const char* reason;
        std::function<void(clsInput&)> enter;
    };
    const Case cases[] = {
        {"Cannot mix snow and roof load durations.",
         [](clsInput& member) {
             for (const std::int16_t type : {Snow, Roof})
                 member.Loading.Append(
                     {.StartingLL = 10, .EndingLL = 10, .EndLocation = 20, .LoadDurationIndex = type});
         }},
        {"Cannot design with errors: ", [&](clsInput& member) { addHole(member, 4, 0.25f); }},
        {"Cannot design with errors: A hole has no location.",
         [&](clsInput& member) { addHole(member, 4, 0); }},
        {"Cannot design with errors: Product", [](clsInput& member) { member.Product = "999"; }},
        {"Cannot design with errors: Custom", [](clsInput& member) { member.Depth = 20; }},
        {"Cannot design with errors: Custom",
         [](clsInput& member) {
             member.AppMemUse = "Roof Joist";
             member.Profile = "Tapered";
             member.Slope = 0.25f;  // 19 in deep at the right end
         }},
        {"Cannot design with errors: A tapered", makeTruss("Tapered")},
        {"Cannot design with errors: A pitched", makeTruss("Pitched")},
        {"Tributary width must be input for beams", makeBeam},
        {allMissing,
         [&](clsInput& member) {
             member.Product = "";
             member.Depth = member.Tributary = 0;
             addHole(member, 2, 10);
         }},
        {"Cannot run (Select All) with holes. Choose one depth on the Design page.",
         [&](clsInput& member) {
             member.Depth = 0;
             member.Holes.Append({.Shape = squareHole, .Height = 12, .Width = 12, .Location = 10});
         }},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.reason);
        document.MarkID(document.CopyMark("Type"));
        c.enter(input());
        const std::string error = platform::errorTextOf([&] { document.design(); });
        EXPECT_EQ(error.find(c.reason), std::string("16384: ").size()) << error;
        document.MarkID(1);
    }
}

TEST_F(DocumentDesign, ReinforcesAnOverhangOnlyWhenAskedTo) {
    input().Span[1] = 16;
    input().OHLeft = 2;
    input().Depth = 11.875f;
    input().Loading.Append({.TypeCode = "P", .StartingLL = 1400, .LoadDurationIndex = Floor});
    using enum Overhangs;
    for (const Overhangs asked : {reinforced, plain, plain, reinforced, reinforced, plain}) {
        document.design(nullptr, asked);
        const IDesign& design = document.OutputData().Design();
        EXPECT_EQ(design.OK(), asked == reinforced);
        EXPECT_EQ(design.Notes().find("Reinforce left cantilever") != std::string::npos, asked == reinforced);
    }
}

TEST_F(DocumentDesign, TakesAnotherProductAfterADesign) {
    struct Case {
        const char *use, *series, *product;
        float width, depth;
        std::int16_t plies;
        const char* name;
    };
    const Case cases[] = {
        {"Floor Joist", "Vek-I", "210", 0, 14, 1, "14 INCH Vek-I 210"},
        {"Floor Joist", "Vek-I", "240", 0, 14, 1, "14 INCH Vek-I 240"},
        {"Floor Beam", "ZQ..", "Kestrum", 1.75, 9.25, 1, "1.75 x 9.25 INCH Kestrum"},
        {"Floor Beam", "ZQ..", "Kestrum", 1.75, 16, 2, "1.75 x 16 INCH Kestrum"},
    };
    input().Series = "Vek-QW";
    document.InputData().applyInput();
    for (const Case& c : cases) {
        input().AppMemUse = c.use;
        input().Series = c.series;
        input().Product = c.product;
        input().Width = c.width;
        input().Depth = c.depth;
        input().Multiple = c.plies;
        document.design();
        IDesign& design = document.OutputData().Design();
        EXPECT_NE(design.ProductName().find(c.name), std::string::npos) << design.ProductName();
        design.MoveNext();  // where a listing of the products ends
    }
    EXPECT_TRUE(host.asked.empty());
}

TEST_F(DocumentDesign, TakesTheDurationOfTheBuildingCodeThatWasSaved) {
    input().AppMemUse = "Snow Roof Joist";
    input().AppClassID = 28;
    input().AppLoadDur = 115;
    input().AppLoadDurIndex = Snow;
    for (const auto& [code, duration] : {std::pair{NBC2015, 100}, {IBC2021, 115}, {NBC2015, 100}}) {
        document.BuildingCode(code);
        document.save();
        EXPECT_EQ(input().AppLoadDur, duration);

        Program other;
        other.document.DataSource(path);
        other.document.MarkID(1);
        EXPECT_EQ(other.document.InputData().InputDetail().AppLoadDur, duration);
    }
}

TEST_F(DocumentDesign, RatesAFloorOnBeamsLowerThanOneOnWalls) {
    document.design();
    const double onWalls = document.OutputData().Design().PerformanceRating();
    EXPECT_TRUE(document.OutputData().PerformanceCheck);
    EXPECT_TRUE(document.OutputData().Design().Residential());
    input().SType[1] = input().SType[2] = supportOnBeam;
    document.design();
    EXPECT_LT(document.OutputData().Design().PerformanceRating(), onWalls - 0.2);
}

TEST_F(DocumentDesign, RatesTheFloorOfTheProductThatIsChosen) {
    input().Span[1] = 16;
    input().Tributary = 2;
    document.design();
    const IDesign& design = document.OutputData().Design();
    const double rating = design.PerformanceRating();
    input().Tributary = 0;
    document.design();
    document.chooseProduct(3);
    EXPECT_EQ(design.Tributary(), 2);
    EXPECT_EQ(design.PerformanceRating(), rating);
    EXPECT_EQ(platform::errorOf([&] { document.chooseProduct(design.ProductCount()); }),
              platform::errInvalidArgument);
}

}  // namespace
}  // namespace selvara
