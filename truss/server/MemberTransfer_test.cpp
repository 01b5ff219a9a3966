/*
 * Sends client trusses through the server and compares the engine's records with the values
 * expected. Each test changes a default truss, by its description or by a function that edits the
 * member, and first requires run to answer 0, since the records tell nothing useful after a
 * failure. Together they cover the code tables, the roof's own rules and the geometry of a ridge.
 */
#include "ServerTest.h"

namespace trelvapi {
namespace {

using namespace mirevo;
using MemberTransfer = ServerTest;

// The records are those that came back from the job file.
TEST_F(MemberTransfer, TranslatesTheCodes) {
    // The first five codes go into the member, and the rest are expected in the records. The rows
    // are filled by position, so a new field needs a value at the same place in each row.
    struct Case {
        int code, ceiling, panel, material, clip;
        int buildingCode, ceilingIndex, deck, topping, supportKind, clipID;
        CamberMode camber;
    };
    // The rows also cover the fallbacks. A panel of 4096 + 6 is expected as deck 6 with topping 1,
    // the unknown panel 99 as deck 3 without topping, and IBC as building code 1.
    const Case cases[] = {
        {BuildCode_DSA, CT_HalfInchGypsum, 4096 + 6, SteelSupport, CL_PClip, 4, 1, 6, 1, 4, 102,
         CamberMode::reduced},
        {BuildCode_LAC, CT_FiveEightsGypsum, DM_112500_Panels, LVLBeam, CL_ZClip, 5, 2, 7, 0, 3, 101,
         CamberMode::reduced},
        {BuildCode_NBCC, CT_None, 4, PocketInMasonryWall, CL_TClip, 7, 0, 4, 0, 2, 101, CamberMode::standard},
        {BuildCode_IBC, CT_Suspended, 99, 0, CL_Default, 1, 0, 3, 0, 1, 101, CamberMode::standard},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.code);
        ASSERT_EQ(run({},
                      [&](Member& m) {
                          m.Settings()->BuildCode = c.code;
                          m.Settings()->CeilingType = c.ceiling;
                          m.Settings()->SheathingPanelID = c.panel;
                          m.SupportMaterial[QW_Right] = c.material;
                          m.RightBearingClip = c.clip;
                      }),
                  0)
            << shown();
        const DesignParameterInput& parameters = engine.records.parameters;
        EXPECT_EQ(engine.records.project.ProjectBuildingCode, c.buildingCode);
        EXPECT_EQ(parameters.CeilingMaterialIndex, c.ceilingIndex);
        EXPECT_EQ(parameters.DeckMaterialIndex, c.deck);
        EXPECT_EQ(parameters.ToppingMaterialIndex, c.topping);
        EXPECT_EQ(input.RightEnd.SupportMaterialIndex, c.supportKind);
        EXPECT_EQ(input.BearingClipRecords[End::right].ClipID, c.clipID);
        // Only the right clip was changed, so the left one shows that the ends are not mixed up.
        EXPECT_EQ(input.BearingClipRecords[End::left].ClipID, 101);
        // The gypsum ceilings, index 1 and 2, reduce the camber; no ceiling and a suspended one,
        // both index 0, leave it standard.
        EXPECT_EQ(input.Camber, c.camber);
    }
}

TEST_F(MemberTransfer, KeepsASlopedSnowRoofThroughTheJobFile) {
    ASSERT_EQ(run({.series = {QW_N}, .application = SysT_Roof},
                  [](Member& m) {
                      Settings& settings = *m.Settings();
                      settings.MemberSlope = 3;
                      // The two factors lie on either side of the least one: 1 is kept, though
                      // 1.15 is usual for snow, and 0.0009 is replaced by 1.25.
                      settings.LoadDurationFactorSnow = 1;
                      settings.LoadDurationFactorRoof = 0.0009f;
                      settings.UOMLength = 3;
                      settings.UserName = "Ann Lee";
                      settings.UserPhone = "555-0100";
                  }),
              0)
        << shown();
    const JobRecords& records = engine.records;
    // A slope of 3 inches in 12 gives a tangent of 0.25.
    EXPECT_NEAR(std::tan(records.chords.TrussChordSlope[Segment::bottomLeft]), 0.25, 1e-6);
    EXPECT_EQ(records.durations.Project[trelvapi::DesignMethod::limitStates],
              (ByLoadClass<float>{0.9f, 1, 1, 1.25f, 1.6f, 1.6f}));
    EXPECT_EQ(records.parameters.MemberApplication, Application::snowRoof);
    EXPECT_EQ(input.UnbalancedLoadPercent, 100);
    // The deck is transferred for floors alone, so a roof has no value here, not 0.
    EXPECT_EQ(records.parameters.DeckMaterialIndex, std::nullopt);

    EXPECT_EQ(input.ChordIndex, (ByChord<int>{30, 30}));
    EXPECT_EQ(output().PricingIndex, 110);
    EXPECT_EQ(engine.UnitsMode, "1");
    EXPECT_EQ(engine.UserInformation[2], "555-0100");
    EXPECT_FALSE(messageWithID(vibrationCarrier));
}

TEST_F(MemberTransfer, PutsTheRidgeHalfwayBetweenTheEnds) {
    ASSERT_EQ(run({.span = 288,
                   .leftOverhang = 36,
                   .profile = Pitched,
                   .rise = 12,
                   .series = {QW_N},
                   .application = 0,
                   .live = 20}),
              0)
        << shown();
    // The truss runs from 36 left of the grid line to 288 right of it, so its middle is at 126.
    EXPECT_NEAR(input.RidgeLocation, (288 - 36) / 2.0, 0.001);
    // The end depth of 16 and the rise of 12.
    EXPECT_EQ(input.RidgeDepth, 28);
    // The whole length is 324, so the ridge is 162 from the tip. At 36 the chord has risen 12 * 36
    // / 162, about 2.67, which makes the depth 18.67.
    EXPECT_NEAR(input.LeftEnd.TrussDepth, 16 + 12 * 36.0 / 162, 0.001);  // 36 in from the tip
    // Without an overhang the right end bears at its tip, where nothing of the rise is left.
    EXPECT_EQ(input.RightEnd.TrussDepth, 16);
}

}  // namespace
}  // namespace trelvapi
