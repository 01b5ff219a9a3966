/*
 * Checks what writeMember tells the engine by writing a request and reading the numbers back from
 * the member. The fixture keeps the request and the member written last. The tests loop over cases
 * or profiles, change the request and write it anew in each round, so a change lasts into later
 * rounds unless they set it again. A member starts with three fixed loads, which is why entered
 * rows are looked for from number 4.
 */
#include "TrussRequest.h"

#include <gtest/gtest.h>

#include "member/model/TypeUseIndex.h"
#include "member/products/clsProduct.h"

namespace selvara {
namespace {

using namespace mirevo;

// A floor of 20 ft with 40 + 15 psf, in series T, 16 in deep and 24 in apart.
class TrussRequests : public testing::Test {
protected:
    // Frees the member written before, so a reference from an earlier call must not be used after
    // this one.
    Member& written() {
        member = std::make_unique<Member>();
        writeMember(request, *member);
        return *member;
    }

    // The framework makes a new fixture for each test, so changes to the request do not reach the
    // next test.
    TrussRequest request{.Span = 240,
                         .Application = {.LiveLoad = 40,
                                         .DeadLoad = 15,
                                         .LoadDurationIndex = Floor,
                                         .LoadDuration = 1,
                                         .OverallLength = 20},
                         .Candidate = {.Application = gluedFloorJoist, .Series = "T", .Depth = 16},
                         .DesignMethod = IBC2021,
                         .Run = {.OC = 2}};
    std::unique_ptr<Member> member;
};

TEST_F(TrussRequests, LengthsAndPlacesCountFromTheSupportsOfTheSeries) {
    const struct {
        const char* name;
        bool clear;
        float leftOverhang, rightOverhang;
        std::int16_t bearing;
        // The told lengths follow from the widths: an overhang of 24 in less a support of 5.5 in
        // is 18.5, and 240 in clear between 3.5 and 3.875 in is 247.375.
        double leftWidth, rightWidth, span, leftTold, rightTold, loadPlace;
    } cases[] = {
        {"between centre lines", false, 0, 0, 0, 3.5, 3.5, 240, 0, 0, 63.5},
        {"clear", true, 0, 0, 0, 3.5, 3.5, 247, 0, 0, 63.5},
        {"clear, right end on its bottom chord", true, 0, 0, 2, 3.5, 3.875, 247.375, 0, 0, 63.5},
        {"overhangs", false, 24, 36, 0, 5.5, 5.5, 240, 18.5, 30.5, 60},
        {"overhang on the bottom chord, clear", true, 24, 0, 1, 3.875, 3.5, 247.375, 20.125, 0, 60},
    };
    // A point load needs no end place, since addRow copies it from the start.
    request.Loads = {{.StartDL = 200, .StartLocation = 60, .PointLoad = true}};
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        request.Run.ClearSpan = c.clear;
        request.Run.BearingLocation = c.bearing;
        request.LeftOverhang = c.leftOverhang;
        request.RightOverhang = c.rightOverhang;
        Member& truss = written();
        EXPECT_EQ(truss.SupportWidth[1], c.leftWidth);
        EXPECT_EQ(truss.SupportWidth[2], c.rightWidth);
        EXPECT_EQ(truss.SpanReference[2], c.clear ? QW_OutsideFace : 0);
        EXPECT_EQ(truss.MainSpanLength, c.span);
        EXPECT_EQ(truss.LeftOverhangLength, c.leftTold);
        EXPECT_EQ(truss.RightOverhangLength, c.rightTold);
        // Number 3 is the roaming load, which keeps the reach that addLoad gave it. Its end
        // therefore shows the whole length, 18.5 + 240 + 30.5 = 289 in the case named "overhangs".
        EXPECT_EQ(truss.Loads(3)->EndLocation(), c.leftTold + c.span + c.rightTold);
        EXPECT_EQ(truss.Loads(4)->StartLocation(), c.loadPlace);
    }
}

TEST_F(TrussRequests, RowsBecomePoundsAndInchesOfTheirOwnClass) {
    const struct {
        const char* name;
        AnalysisLoad row;
        std::int32_t code, style, loadClass;
        // Pounds stay pounds, 120 plf across make 120 / 12 = 10, and 72 psf make 72 / 144 = 0.5. A
        // wind of -36 plf makes -3, or -3 / 0.6 = -5 under IBC2009. Snow of 120 plf makes 10,
        // times 0.7 under IBC2024.
        double dead, live, endLive;
    } cases[] = {
        {"lb, whose end values are left over",
         {.StartLL = 300, .EndLL = 7, .StartDL = 120, .LoadDurationIndex = Floor, .PointLoad = true},
         IBC2021,
         LdStyleConcentrated,
         LC_Floor,
         120,
         300,
         300},
        {"plf across",
         {.StartLL = 120, .LoadDurationIndex = Snow, .PointLoad = true, .UseOC = true},
         IBC2021,
         LdStyleConcentrated,
         LC_Snow,
         0,
         10,
         10},
        {"plf",
         {.StartLL = 60, .EndLL = 60, .StartDL = 24, .EndDL = 24, .LoadDurationIndex = Roof},
         IBC2021,
         LdStyleDistributed,
         LC_Roof,
         2,
         5,
         5},
        {"psf, from nothing",
         {.EndLL = 72, .LoadDurationIndex = Quake, .UseOC = true},
         IBC2009,
         LdStyleBoth,
         LC_Seismic,
         0,
         0,
         0.5},
        {"wind",
         {.StartLL = -36, .EndLL = -36, .LoadDurationIndex = Wind},
         IBC2021,
         LdStyleDistributed,
         LC_Wind,
         0,
         -3,
         -3},
        {"wind at service level",
         {.StartLL = -36, .EndLL = -36, .StartDL = 12, .EndDL = 12, .LoadDurationIndex = Wind},
         IBC2009,
         LdStyleDistributed,
         LC_Wind,
         1,
         -5,
         -5},
        {"snow at the level of strength",
         {.StartLL = 120, .EndLL = 120, .LoadDurationIndex = Snow},
         IBC2024,
         LdStyleDistributed,
         LC_Snow,
         0,
         7,
         7},
        {"dead",
         {.StartLL = 12, .EndLL = 12, .LoadDurationIndex = Dead},
         IBC2021,
         LdStyleDistributed,
         LC_Dead,
         0,
         1,
         1},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        request.DesignMethod = c.code;
        // The first row is marked as an application load, and the second has a place but no
        // magnitude.
        request.Loads = {{.StartLL = 40, .ApplicationLoad = -1},
                         {.EndLocation = 60},
                         c.row};  // the first two are no loads
        // The three fixed loads and the row of the case. A wrong count ends the test here, before
        // Loads(4) is used.
        ASSERT_EQ(written().Loads_Count(), 4);
        const Load& load = *member->Loads(4);
        EXPECT_EQ(load.StyleOfLoad, c.style);
        EXPECT_EQ(load.LiveLoadClassification, c.loadClass);
        EXPECT_EQ(load.IsSpacingSensitiveLoad, c.row.UseOC);
        // Compared with a tolerance, since a twelfth has no exact binary form.
        EXPECT_NEAR(load.StartMagnitudeDead, c.dead, 1e-9);
        EXPECT_NEAR(load.StartMagnitudeLive, c.live, 1e-9);
        EXPECT_NEAR(load.EndMagnitudeLive, c.endLive, 1e-9);
    }
}

// 9 in 12 make 15 in of roof from 12 in of plan, whatever the profile.
TEST_F(TrussRequests, DeadLoadCountsAlongTheSlope) {
    request.Run.RoofSlope = 9;
    // The use is still a floor joist, yet the live load is scaled as snow, because writeLoads goes
    // by the entered type.
    request.Application.LoadDurationIndex = Snow;
    request.DesignMethod = IBC2024;  // 40 psf of snow are 28 at the level of service
    request.Loads = {{.StartLL = 60, .EndLL = 60, .StartDL = 24, .EndDL = 48, .LoadDurationIndex = Roof},
                     {.StartLL = 60, .StartDL = 24, .LoadDurationIndex = Roof, .PointLoad = true}};
    // The slope itself is told to the engine for the parallel profile alone, but the dead load
    // must grow with it for both.
    for (const MemberProfile profile : {parallelProfile, taperedProfile}) {
        request.Candidate.Profile = profile;
        const Member& truss = written();
        EXPECT_NEAR(truss.BaseLoad()->StartMagnitudeDead, 15 * 1.25 / 144, 1e-7);
        EXPECT_NEAR(truss.BaseLoad()->StartMagnitudeLive, 28 / 144.0, 1e-7);
        // 24 / 12 * 1.25 = 2.5 at the start, and 48 / 12 * 1.25 = 5 at the end.
        EXPECT_NEAR(truss.Loads(4)->StartMagnitudeDead, 2.5, 1e-6);
        EXPECT_NEAR(truss.Loads(4)->EndMagnitudeDead, 5, 1e-6);
        // Live load does not grow with the slope: 60 / 12 = 5.
        EXPECT_EQ(truss.Loads(4)->StartMagnitudeLive, 5);
        // A point load stays in pounds and gets neither the twelfth nor the 1.25.
        EXPECT_EQ(truss.Loads(5)->StartMagnitudeDead, 24);
    }
}

TEST_F(TrussRequests, DurationsAreNeverLongerThanThoseEntered) {
    const struct {
        const char* name;
        std::int32_t code;
        TypeUseIndex use;
        std::int16_t loadType;
        float entered, ofSnowRow;
        std::int32_t application;
        // The expected factors. A Floor load of duration 1 on a roof joist lowers the roof factor
        // from 1.25 to 1, while a snow row of 1.1 lowers the snow factor from 1.15 to 1 and not to
        // 1.1.
        float snow, roof;
    } cases[] = {
        // clang-format off
        {"floor",                         IBC2021, floorJoist,    Floor, 1,     1.15f, SysT_Floor, 1.15f, 1.25f},
        {"floor with a row of long snow", IBC2021, floorJoist,    Floor, 1,     1.1f,  SysT_Floor, 1,     1.25f},
        {"roof",                          IBC2021, roofJoist,     Roof,  1.25f, 1.15f, 0,          1.15f, 1.25f},
        {"roof that people use",          IBC2021, roofJoist,     Floor, 1,     1.15f, 0,          1.15f, 1    },
        {"roof under snow",               IBC2021, roofJoist,     Snow,  1,     1.15f, SysT_Roof,  1,     1.25f},
        {"Canada",                        NBC2015, snowRoofJoist, Snow,  1,     1,     SysT_Roof,  1,     1    },
        // clang-format on
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        request.DesignMethod = c.code;
        request.Candidate.Application = c.use;
        request.Application.LoadDurationIndex = c.loadType;
        request.Application.LoadDuration = c.entered;
        // The one row is snow in each case, so it can lower the snow factor even where the
        // application load is of another type.
        request.Loads = {{.StartLL = 10, .LoadDurationIndex = Snow, .LoadDuration = c.ofSnowRow}};
        const Settings& settings = *written().Settings();
        EXPECT_EQ(settings.ApplicationType, c.application);
        EXPECT_EQ(settings.AllowUnbalancedSnowLoading, c.application == SysT_Roof);
        EXPECT_EQ(settings.BuildCode, c.code == NBC2015 ? BuildCode_NBCC : BuildCode_UBC);
        EXPECT_EQ(settings.CodeEdition, c.code == NBC2015 ? 2015 : 2021);
        EXPECT_EQ(settings.LoadDurationFactorSnow, c.snow);
        EXPECT_EQ(settings.LoadDurationFactorRoof, c.roof);
    }
}

TEST_F(TrussRequests, ListsGiveEverySeriesItsSupportsAndEveryDepthItsRise) {
    // This replaces the whole run, and the lists take the place of the single series, depth and
    // spacing of the fixture.
    request.Run = {
        .RoofSlope = 0.25f, .ProductList = {"N", "T"}, .DepthList = {12, 14.5}, .OCList = {19.2, 24}};
    // The overhang sets the two series apart: at that end N gets a support of 3.5 in and T one of
    // 5.5 in.
    request.RightOverhang = 36;
    request.Application.OverallLength = 23;
    for (const auto& [profile, depths] : {std::pair{parallelProfile, DepthSet{14.5, 14.5, 0}},
                                          {taperedProfile, {14.5, 20.3, 0}},
                                          {pitchedProfile, {14.5, 14.5, 17.4}}}) {
        request.Candidate.Profile = profile;
        // Number 2 comes from the 14.5 in the list. The left end keeps that depth in each profile,
        // while the rise goes to the right end when tapered (5.8 in) and to the ridge when pitched
        // (2.9 in).
        EXPECT_EQ(written().Depths(2), depths);
        EXPECT_EQ(member->Settings()->MemberSlope, profile == parallelProfile ? 0.25 : 0);
    }
    // From here on the member is that of the last round, the pitched one.
    ASSERT_EQ(member->TributaryWidthCount(), 2);
    // The products do not multiply with the spacings; the first one carries the first spacing of
    // the list.
    EXPECT_EQ(member->Products(1)->TributaryWidth, 19.2);
    EXPECT_EQ(member->Products(1)->SupportWidth[2], 3.5);
    EXPECT_EQ(member->Products(2)->SupportWidth[2], 5.5);
    EXPECT_EQ(member->Products(2)->Series, QW_T);
    // The second product is a clone, so this holds only if cloning keeps the profile.
    EXPECT_EQ(member->Products(2)->Profile, Pitched);
}

}  // namespace
}  // namespace selvara
