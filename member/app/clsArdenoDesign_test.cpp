#include "DocumentTest.h"
#include "ErrorOf.h"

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
         }                                                                                               },
        {"Cannot design with errors: ",              [&](clsInput& member) { addHole(member, 4, 0.25f); }},
        {"Cannot design with errors: Product",       [](clsInput& member) { member.Product = "999"; }    },
        {"Cannot design with errors: Custom",        [](clsInput& member) { member.Depth = 20; }         },
        {"Cannot design with errors: Custom",
         [](clsInput& member) {
             member.AppMemUse = "Roof Joist";
             member.Profile = "Tapered";
             member.Slope = 0.25f;  // 19 in deep at the right end
         }                                                                                               },
        {"Tributary width must be input for beams",  makeBeam                                            },
        {"Cannot run (Select All) with holes.",
         [&](clsInput& member) {
             member.Depth = 0;
             addHole(member, 2, 10);
         }                                                                                               },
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

}  // namespace
}  // namespace selvara
