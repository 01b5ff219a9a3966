// The whole folder on layouts that the mesh has made.
#include <numeric>

#include "Bridging.h"
#include "Camber.h"
#include "Drillability.h"
#include "LayoutTest.h"
#include "LayoutTexts.h"
#include "PanelInputs.h"
#include "truss/geometry/MeshQuestions.h"
#include "truss/jobfiles/MemberReader.h"
#include "truss/testing/MeshedTruss.h"

namespace trelvapi {
namespace {

// A meshed truss with the records that a layout fills in. The functions under test write through
// `laid`, and the tests read the results back from `layout`.
struct LaidOutTruss : MeshedTruss {
    using MeshedTruss::MeshedTruss;

    // Runs the mesh through the Panels dialog and back, and on the way fills the plain groups and
    // the first web values that later steps use.
    FixedPanelLayout shown() { return ShowPanelLayout(laid, forms.gfrmPanels, false); }
    // A value from the check stands for a refusal. The warnings gathered on the way stay in
    // `found`, where a failing test can print them.
    bool isRefused() {
        quenmar::cfrmDesign& form = forms.gfrmDesign;
        return CheckDrillability(laid, {found, form.lstOverLoaded}, form.chkRelaxDrillConstraints)
            .has_value();
    }

    // Declared before `laid`, which is built from it.
    LayoutRecords layout;
    const LayoutContext laid{services, units,   records.input, records.chords, properties,
                             control,  options, mesh,          layout};
};

TEST(MeshedLayouts, TheSampleIsAsItsJobFileHoldsIt) {
    LaidOutTruss truss(Fixture::sample);
    // Has to precede the lines below, since it builds the groups they read.
    const FixedPanelLayout shown = truss.shown();
    // In words, a group is its quantity, "x" and its length; a single panel shows the length
    // alone, and the star marks the main group. The first and last entries are the end pieces.
    EXPECT_EQ(inWords(truss.layout.groups.Plain[Chord::top]), "4.25 12x23.8333* 4.25");
    EXPECT_EQ(inWords(truss.layout.groups.Plain[Chord::bottom]), "9 11x23.8333* 9");
    EXPECT_EQ(WebPairingPercentage(truss.model), 100);
    EXPECT_NEAR(LayoutDesignSpan(truss.model, truss.records.input, truss.mesh.bearings), 288, 0.001);
    EXPECT_FALSE(truss.isRefused());

    // The layout read from the job file is the yardstick for the one that came out of the form.
    // Lengths get a tolerance, as the form holds them as rounded text; counts and pins must agree
    // exactly.
    FixedPanelLayout stored;
    ASSERT_TRUE(ReadStoredLayout(truss.services, truss.job, keysOf(truss.records.identity), stored));
    for (Chord chord : bothChords) EXPECT_EQ(inWords(shown.Groups[chord]), inWords(stored.Groups[chord]));
    EXPECT_NEAR(shown.EndToLeftFirstPin, stored.EndToLeftFirstPin, 0.001);
    EXPECT_NEAR(shown.FirstWeb, stored.FirstWeb, 0.001);
    EXPECT_EQ(shown.NumberWebs, stored.NumberWebs);
    EXPECT_EQ(shown.BearingPins, stored.BearingPins);

    // The same state is designed twice: without the flag for a designed layout no rows come out,
    // and with it one row does.
    BridgingState bridging;
    DesignBridging(truss.laid, truss.records.parameters, bridging);
    EXPECT_EQ(bridging.NumberBridgingRows, 0);
    truss.control.FixedLayoutDesigned = true;
    DesignBridging(truss.laid, truss.records.parameters, bridging);
    EXPECT_EQ(bridging.BridgingRows, (Table<BridgingRow>{{16}}));
}

TEST(MeshedLayouts, EveryKindOfTrussIsShownCamberedDrilledAndBridged) {
    struct Case {
        const char* name;
        TrussShape shape;
        // First and second pin of the left end, then of the right end, as panel point numbers; 0
        // means that there is no second pin.
        FixedTable<int, 1, 4> pins;
        // Webs that meet at the outermost top pin of the left end.
        int webs;
        bool rises;  // the first web
    };
    const EndShape onBottom{.bearing = Chord::bottom};
    const Case cases[] = {
        // clang-format off
        {"on the bottom chord", {.left = onBottom, .right = onBottom},                      {1, 0, 11, 0}, 2, true },
        {"bottom, then top",    {.left = onBottom},                                         {1, 0, 10, 0}, 2, true },
        {"top, then bottom",    {.right = onBottom},                                        {1, 0, 10, 0}, 1, false},
        {"tapered",             {.profile = TrussProfile::tapered, .right = {.depth = 24}}, {1, 0, 11, 0}, 1, false},
        {"pitched",             {.profile = TrussProfile::pitched, .ridgeDepth = 28},       {1, 0, 11, 0}, 1, false},
        {"rounded",             {.profile = TrussProfile::radiusPitched, .ridgeDepth = 17}, {1, 0, 11, 0}, 1, false},
        // clang-format on
        {"scissors",
         {.profile = TrussProfile::scissors, .slope = 1, .ridgeDepth = 30},
         {1, 0, 13, 0},
         1,
         false},
        {"cantilever", {.left = {.cantilever = 60}}, {3, 4, 14, 0}, 2, false},
    };
    // One truss serves all cases, and `beginRun` gives it the next shape.
    LaidOutTruss truss(Fixture::trussA);
    const TrussModel& model = truss.model;
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        truss.beginRun(c.shape);
        ASSERT_TRUE(truss.meshFewestPanels());
        if (c.shape.profile == TrussProfile::scissors) {  // its bottom panels would be too long to drill
            // The longer increment takes effect only through the new mesh, so `remesh` has to
            // follow.
            truss.mesh.request.MainPanelIncrement += 2;
            ASSERT_TRUE(truss.remesh());
        }
        const FixedPanelLayout shown = truss.shown();
        EXPECT_EQ(shown.BearingPins.entries, c.pins.entries);
        EXPECT_EQ(shown.NumberWebs, c.webs);
        // The run of the first web is negative when the web rises from the end, as it does in the
        // two cases that bear on the bottom chord at the left.
        EXPECT_EQ(shown.FirstWeb < 0, c.rises);

        ASSERT_TRUE(ApplyCamber(truss.laid, 0.5));
        for (Chord chord : bothChords) {
            // Members count from 1 and iterators from 0, so the sum starts one place before the
            // first member's number and stops just behind the last member.
            const auto lengthOfChord = [&](const Table<double>& lengths) {
                return std::accumulate(lengths.begin() + model.firstMember(chord) - 1,
                                       lengths.begin() + model.lastMember(chord), 0.0);
            };
            // Camber may alter single panels, but the length of the whole chord has to stay.
            EXPECT_NEAR(lengthOfChord(truss.layout.camber.CamberedMemberLengths),
                        lengthOfChord(model.MemberLength), 1e-9);
        }

        // Set before the bridging is designed, which gave no rows without it in the test above.
        truss.control.FixedLayoutDesigned = true;
        EXPECT_FALSE(truss.isRefused()) << testing::PrintToString(wordsOf(truss.found.warnings));
        BridgingState bridging;
        DesignBridging(truss.laid, truss.records.parameters, bridging);
        // The cantilevered case expects one row more than the others.
        EXPECT_EQ(bridging.NumberBridgingRows, c.shape.left.cantilever > 0 ? 2 : 1);
    }
}

}  // namespace
}  // namespace trelvapi
