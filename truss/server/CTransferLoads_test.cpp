/*
 * Members with added loads run through the whole server here, and the effect is read where it
 * shows best: in the support reactions, in the stored and resolved load groups, or in the share of
 * strength used. The default truss gives each support 304 lb of dead and 810 lb of live load, and
 * most expected values are built on these. The member's first two loads are its base loads, so a
 * load that a test adds comes third in the member but first in its group.
 */
#include "ServerTest.h"

namespace trelvapi {
namespace {

using mirevo::LC_Dead, mirevo::LC_Floor, mirevo::LC_Roof, mirevo::LC_Seismic, mirevo::LC_Snow,
    mirevo::LC_Wind;
using mirevo::LT_Anywhere, mirevo::LT_Concentrated, mirevo::LT_Distributed;
using mirevo::Member, mirevo::QW_N, mirevo::QW_T;
using LoadTransfer = ServerTest;

// With this live load the largest live reaction in the tests below is 405 lb, half that of the
// default truss.
const ClientTruss roof{.application = 0, .live = 20};

// Adds wind of -40 psf at 24 in.
void addWind(Member& member) {
    // The size is in pounds per inch, and minus means upward. Over 240 in it makes 1600 lb, or 800
    // lb at each support.
    addLoad(member, {LT_Distributed, 0, 240, 0, -80 / 12.0, LC_Wind});
}

TEST_F(LoadTransfer, PointLoadReachesTheSupportsByStatics) {
    ASSERT_EQ(run({}, [](Member& m) { addLoad(m, {.from = 60, .dead = 200}); }), 0) << shown();
    // A load of 200 lb at 60 of 240 in gives about three quarters to the near support and one
    // quarter to the far one.
    for (const auto& [support, share] : {std::pair{1, 151}, std::pair{2, 49}}) {
        // The smallest reaction is still that of the base dead load, so there must be a case in
        // which the added load does not act.
        EXPECT_ABOUT(smallestReaction(support).total, 304);
        EXPECT_ABOUT(largestReaction(support).live, 810);
        // Taking off the base loads leaves only the share of the added one.
        EXPECT_NEAR(largestReaction(support).total - 810 - 304, share, 1.5);
    }
}

TEST_F(LoadTransfer, LoadsKeepTheirDistanceFromTheSupportPoint) {
    struct Case {
        const char* name;
        ClientTruss truss;
        double from, chordStart, chordEnd, place;
        bool asSeriesN = false;  // on its own narrower supports, after the client has measured for series T
    };
    // Clear spans are measured from the inner face of the support. With an overhang of 24 in and a
    // support of 5.5 in, 84 becomes 84 - 24 + 5.5 = 65.5, and on the 3.5 in support of series N it
    // becomes 63.5. The chord starts at -24 + 5.5 = -18.5 or at -20.5 in the same way. Points at a
    // tip are moved inward by 0.125.
    const Case cases[] = {
        // clang-format off
        {"centre lines",         {},                                      60,   -1.5,                                    241.5,  60     },
        {"clear span",           {.clearSpan = true},                     60,   0.25,                                    246.75, 63.5   },
        {"overhang",             {.leftOverhang = 24},                    0,    -24,                                     241.5,  -23.875},
        {"overhang, clear span", {.clearSpan = true, .leftOverhang = 24}, 0,    -18.5,                                   248.75, -18.375},
        {"in the span",          {.clearSpan = true, .leftOverhang = 24}, 84,   -18.5,                                   248.75, 65.5   },
        {"series N",             {.clearSpan = true, .leftOverhang = 24}, 84,   -20.5,                                   246.75, 63.5,    true},
        {"series N, centre lines",                      {.leftOverhang = 24},                                      84, -24, 241.5,    60,      true},
        // clang-format on
        {"right tip, on the bottom chord",
         {.rightOverhang = 24, .bearing = mirevo::QW_Bottom},
         264,
         -1.6875,
         264,
         263.875},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        EXPECT_EQ(run(c.truss,
                      [&](Member& m) {
                          // The point load is added first and the roaming one second, and the
                          // checks below find them in the group by that order.
                          addLoad(m, {.from = c.from, .dead = 50});
                          addRoamingLoad(m, 50);
                          if (!c.asSeriesN) return;
                          // The series is changed after the member has been made, so its lengths
                          // are still those measured on the supports of the first series.
                          m.Products(1)->Series = QW_N;
                          m.Products(1)->SupportWidth[mirevo::QW_Left] = 3.5;
                      }),
                  0);
        EXPECT_TRUE(works()) << shown();
        EXPECT_NEAR(input.LeftEnd.TopChordEnd, c.chordStart, 0.001);
        EXPECT_NEAR(input.RightEnd.TopChordEnd, c.chordEnd, 0.001);
        EXPECT_NEAR(stored[1].Loads[1].LoadStartLocation, c.place, 0.001);
        // The roaming load has to reach both ends of the chord. The tolerance is wider than the
        // tiny margin by which distributed loads are kept inside.
        EXPECT_NEAR(stored[1].Loads[2].LoadStartLocation, c.chordStart, 0.001);
        EXPECT_NEAR(stored[1].Loads[2].LoadEndLocation, c.chordEnd, 0.001);
    }
}

TEST_F(LoadTransfer, EachTypeKeepsItsSize) {
    struct Case {
        mirevo::LoadType type;
        bool tapered, bySpacing;
        LoadType expected;
        double start, end;  // of the live load
    };
    // A load that depends on the spacing is multiplied by 24 in: 0.1 becomes 2.4, and the tapered
    // end of 0.2 becomes 4.8. Loads at a point are expected to have no size at their end.
    const Case cases[] = {
        // clang-format off
        {LT_Concentrated, false, false, LoadType::point,   0.1, 0  },
        {LT_Concentrated, false, true,  LoadType::point,   2.4, 0  },
        {LT_Anywhere,     false, false, LoadType::roaming, 0.1, 0  },
        {LT_Anywhere,     false, true,  LoadType::roaming, 2.4, 0  },
        {LT_Distributed,  false, false, LoadType::uniform, 0.1, 0.1},
        {LT_Distributed,  false, true,  LoadType::uniform, 2.4, 2.4},
        {LT_Distributed,  true,  false, LoadType::tapered, 0.1, 0.2},
        {LT_Distributed,  true,  true,  LoadType::tapered, 2.4, 4.8},
        // clang-format on
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(&c - cases);
        ASSERT_EQ(run({},
                      [&](Member& m) {
                          addLoad(m, {.from = 30});  // it is nothing, and is left out
                          mirevo::Load& load = addLoad(m, {c.type, 48, 96, 0.05, 0.1});
                          // The other end and the wish to replace the application load are set in
                          // every case, to show that they count only for the types that can have
                          // them.
                          load.EndMagnitudeLive = 0.2;
                          load.IsSpacingSensitiveLoad = c.bySpacing;
                          load.ReplacesApplicationLoad = true;
                          if (c.tapered) load.StyleOfLoad = mirevo::LdStyleBoth;
                      }),
                  0)
            << shown();
        // The load without a size must be gone, and the other one takes the first place.
        ASSERT_EQ(resolved[1].Loads.size(), 1);
        const TrussGroupLoad& load = resolved[1].Loads[1];
        EXPECT_EQ(load.LoadTypeID, c.expected);
        EXPECT_EQ(load.ReplacesApplicationLoad, c.type == LT_Distributed);
        // The dead load was given as half the live load, 0.05 against 0.1, so its expected value
        // is half as well.
        EXPECT_NEAR(load.StartDeadLoad, c.start / 2, 1e-6);
        EXPECT_NEAR(load.StartLiveLoad, c.start, 1e-6);
        EXPECT_NEAR(load.EndLiveLoad, c.end, 1e-6);
    }
}

// Beside more snow a storage area's floor load counts in full (NBC), also where a row holds it.
TEST_F(LoadTransfer, StorageWeighsAsMuchInTheRowThatReplacesAnotherLoad) {
    std::vector<double> shares;
    for (const bool asRow : {false, true}) {
        // The same 100 psf of floor load comes once as the base load and once as a row that
        // replaces a base load of 40 psf.
        ASSERT_EQ(run({.depths = {24}, .spacings = {12}, .live = asRow ? 40.0 : 100.0},
                      [&](Member& m) {
                          m.Settings()->BuildCode = mirevo::BuildCode_NBCC;
                          m.Settings()->DesignMeth = mirevo::DM_LSD;
                          // At a spacing of 12 in, 22 lb per inch is 264 psf, so the snow
                          // outweighs the floor load of 100 psf.
                          addLoad(m, {LT_Distributed, 0, 240, 0, 22, LC_Snow});
                          if (!asRow) return;
                          mirevo::Load& row = addLoad(m, {LT_Distributed, 0, 240, 15 / 144.0, 100 / 144.0});
                          // The sizes of the row are in pounds per square inch, so it has to
                          // depend on the spacing. Without the second flag it would be added to
                          // the base load instead of taking its place.
                          row.IsSpacingSensitiveLoad = row.ReplacesApplicationLoad = true;
                      }),
                  0)
            << shown();
        // The share of strength used shows the factored loads, which must not depend on the way
        // the floor load was given.
        shares.push_back(output().CriticalComponentPercent);
    }
    EXPECT_ABOUT(shares[1], shares[0]);
}

// The uplift is that of 800 lb of wind, less 0.6 times 304 lb of dead load.
TEST_F(LoadTransfer, WindLiftsARoofWhateverElseItCarries) {
    // The wind comes alone, then beside a roaming load that must not lessen the uplift, and then
    // marked as wind by its load group alone, with a classification of 0.
    const Change loadings[] = {
        addWind,
        [](Member& m) {
            addWind(m);
            addRoamingLoad(m, 300);
        },
        [](Member& m) {
            addWind(m);
            m.Loads(3)->LoadGroupID = mirevo::LT_Wind;
            m.Loads(3)->LiveLoadClassification = 0;
        },
    };
    for (const Change& loading : loadings) {
        SCOPED_TRACE(&loading - loadings);
        ASSERT_EQ(run(roof, loading), 0) << shown();
        EXPECT_TRUE(works()) << shown();
        // The wind counts at 0.6 as well: 0.6 * 304 - 0.6 * 800 = 182.4 - 480 = -297.6 lb.
        EXPECT_ABOUT(smallestReaction(1).total, -298);
        EXPECT_EQ(smallestReaction(1).duration, LC_Wind);
        // The largest reaction comes from the roof load alone, as the wind only lifts.
        EXPECT_ABOUT(largestReaction(1).live, 405);
        EXPECT_EQ(largestReaction(1).duration, LC_Roof);
    }
}

TEST_F(LoadTransfer, LoadsKeepTheirClass) {
    // It is enough that one case of that duration has about this live load, as other cases may
    // stand beside it.
    const auto hasCase = [&](int duration, double live) {
        return std::ranges::any_of(reactions(1), [&](const Reaction& reaction) {
            return reaction.duration == duration && std::abs(reaction.live - live) < 3;
        });
    };
    const auto addFloorLoad = [](Member& m) {
        addLoad(m, {.from = 120, .live = 400, .loadClass = LC_Floor});
    };
    // The 400 lb stand in the middle, so each support gets 200, and there must be a case of the
    // floor load without the roof's 405.
    ASSERT_EQ(run(roof, addFloorLoad), 0) << shown();
    EXPECT_TRUE(hasCase(LC_Floor, 200));

    member->Settings()->BuildCode = mirevo::BuildCode_NBCC;
    member->Settings()->DesignMeth = mirevo::DM_LSD;
    // This runs the same member again, with the load still in place and only the code changed.
    // Under this code the roof's case also takes the floor load along.
    ASSERT_EQ(run(), 0) << shown();
    EXPECT_TRUE(hasCase(LC_Roof, 200 + 405));

    ASSERT_EQ(run(roof, [](Member& m) { addLoad(m, {.from = 120, .live = 400, .loadClass = LC_Dead}); }), 0);
    // The live load marked as dead has moved to the dead side: the live reaction stays at 405, and
    // the total grows by its 200.
    EXPECT_ABOUT(largestReaction(1).live, 405);
    EXPECT_ABOUT(largestReaction(1).total, 405 + 304 + 200);
}

// Each support gets half of what stands in the middle. The dead loads stay, whichever of the two acts, and
// hold the truss down without the roaming load.
TEST_F(LoadTransfer, WindAndEarthquakesActInTurns) {
    ASSERT_EQ(run(roof,
                  [](Member& m) {
                      addLoad(m, {.from = 120, .dead = 100, .live = 600, .loadClass = LC_Wind});
                      addLoad(m, {.from = 120, .dead = 200, .live = 400, .loadClass = LC_Seismic});
                      addRoamingLoad(m, 50);
                  }),
              0);
    EXPECT_TRUE(works()) << shown();
    // Each support gets 300 lb of the wind and 200 lb of the earthquake, which count at 0.6 and
    // 0.7 beside the roof load.
    for (const auto& [duration, withRoof] :
         {std::pair{LC_Wind, 0.6 * 300}, {LC_Seismic, 0.7 * 200}}) {  // ASCE 7, 2.4.1
        std::vector<Reaction> lasting = reactions(1);
        std::erase_if(lasting, [&](const Reaction& reaction) { return reaction.duration != duration; });
        const auto dead = [](const Reaction& reaction) { return reaction.total - reaction.live; };
        // Three quarters of both live loads together make 0.75 * (405 + 180) = 438.75 lb for wind
        // and 0.75 * (405 + 140) = 408.75 for the earthquake. A case that held both would exceed
        // this.
        EXPECT_ABOUT(std::ranges::max(lasting, {}, &Reaction::live).live, 0.75 * (405 + withRoof));
        // The two dead loads bring (100 + 200) / 2 = 150 lb to each support, and the roaming load
        // its full 50 when it stands over the support. The smallest value shows that the group
        // without the roaming load is there too.
        EXPECT_ABOUT(dead(std::ranges::max(lasting, {}, dead)), 304 + 150 + 50);
        EXPECT_ABOUT(dead(std::ranges::min(lasting, {}, dead)), 304 + 150);
    }
}

// Reactions come without the load factors, so the use of the clip shows what the design took.
TEST_F(LoadTransfer, LimitStatesTakeAFullFloorLoadWithPartOfTheOthers) {
    const auto clipUse = [&](int edition, double pounds, mirevo::LoadClass loadClass) {
        run({}, [&](Member& m) {
            m.Settings()->BuildCode = mirevo::BuildCode_NBCC;
            m.Settings()->DesignMeth = mirevo::DM_LSD;
            m.Settings()->CodeEdition = edition;
            // With a duration factor of 1 for wind, the use of the clip changes by the load
            // factors alone.
            m.Settings()->LoadDurationFactorWind = 1;
            addLoad(m, {.from = 120, .live = pounds, .loadClass = loadClass});
        });
        return output().BearingClipCapacity();
    };
    // The base loads give 1.25 * 304 + 1.5 * 810 = 1595 lb. The added load of 0 lb is dropped in
    // the transfer, so this is the use by the floor alone.
    const double floorAlone = 1.25 * 304 + 1.5 * 810, useByFloor = clipUse(2015, 0, LC_Wind);
    for (const auto& [edition, loadClass, share] :
         {std::tuple{2015, LC_Wind, 0.4}, {2010, LC_Snow, 0.5}, {2015, LC_Snow, 1.0}}) {
        const double gain = clipUse(edition, 600, loadClass) / useByFloor;
        // Half of the 600 lb reaches the support. At a share of 0.4 the use grows by (1595 + 120)
        // / 1595 = 1.075, and at 1.0 by 1.188.
        EXPECT_ABOUT(gain, (floorAlone + share * 300) / floorAlone);
    }
}

TEST_F(LoadTransfer, PartitionsAndTheConcentratedLoadOfAHomeCount) {
    // The second load is the one for partitions. Its 10 psf adds about a quarter of the 810 lb
    // that the floor load brings.
    ASSERT_EQ(run({}, [](Member& m) { m.Loads(2)->StartMagnitudeLive = 10 / 144.0; }), 0) << shown();
    EXPECT_ABOUT(largestReaction(1).total, 810 + 304 + 202);

    // No truss of this size holds 20000 lb, so the failure shows that the requirement was counted.
    ASSERT_EQ(run({}, [](Member& m) { m.Settings()->ConcentratedLoadRequirement = 20000; }), 0) << shown();
    EXPECT_FALSE(works());
    EXPECT_EQ(output().LoadCombinationDesignValues_Count(), 2);
}

}  // namespace
}  // namespace trelvapi
