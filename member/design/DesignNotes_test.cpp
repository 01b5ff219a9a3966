/*
 * Puts a joist or a beam through a full design and compares the notes and messages that come out.
 * The tests set geometry, loading, products or the user first and call run() last, because run()
 * loads what is set at that moment into a new analysis and then designs with its results. State
 * carries over from one pass of a loop to the next, so loops whose cases must not add up empty the
 * spans or the loading, and joists come before beams where both are tested. Notes form one string
 * with its parts separated by "|", which is why tests look for a whole text, an ending or a
 * fragment.
 */
#include "DesignTest.h"

namespace selvara {
namespace {

class DesignNotes : public DesignTest {};

TEST_F(DesignNotes, TellWhereTheEdgesNeedSupport) {
    // Follows the top edge sentence of a joist where the bottom length is 0. A beam names its
    // bottom edge within its own sentence instead.
    const std::string joistBottom = "  Lateral support at bottom edge shall be per Vostrel recommendations.";
    struct Case {
        // 0 means braced continuously and -1 braced at the bearings; other values are distances
        // between braces.
        float top, bottom;  // feet
        // An empty beam text means that the beam gets the same words as the joist, and the second
        // loop then compares with joist.
        std::string joist, beam;
    };
    // Distances are told in whole inches, with halves going to the even number: 0.875 ft are 10.5
    // in and read 10, while 1.125 ft are 13.5 in and read 14.
    const Case cases[] = {
        {0, 0, "Continuous lateral support required at top edge." + joistBottom,
         "Continuous lateral support required at top and bottom edge"},
        {-1, 0, "Lateral support required at bearings for top edge." + joistBottom,
         "Continuous lateral support required at bottom edge. Lateral support required at bearings for top "
         "edge"},
        {0.875f, 0, "Lateral support required at 10 inches on center along top edge." + joistBottom,
         "Continuous lateral support required at bottom edge. Lateral support required at 10 inches on "
         "center "
         "along top edge"},
        {2,
         1.125f,
         "Lateral support required at  24 inches on center along top edge. Lateral support required at 14 "
         "inches "
         "on center along the compression zone of the bottom edge",
         {}},
        {-1, -1, "Lateral support required at bearings for top edge and bottom edge", {}},
    };
    geometry.Span(1, 8);
    for (const Case& c : cases) {
        SCOPED_TRACE(c.joist);
        geometry.UnbracedLength(topEdge, c.top);
        geometry.UnbracedLength(bottomEdge, c.bottom);
        run();
        // The 1.75 in match the ExtBearing of the fixture's joist, so a change there changes this
        // text.
        EXPECT_EQ(design.Notes(), "End bearing length required is 1.75 in.|" + c.joist);
    }
    // Comes after the joist loop because the fixture has no call that leads back to the joist. The
    // span of 8 ft stays.
    useBeam();
    for (const Case& c : cases) {
        geometry.UnbracedLength(topEdge, c.top);
        geometry.UnbracedLength(bottomEdge, c.bottom);
        run();
        EXPECT_EQ(design.Notes(), "Support bearing length requirements must be checked separately.|" +
                                      (c.beam.empty() ? c.joist : c.beam));
    }
}

// The joist carries 10 psf of dead load, of which 6 hold it down when the wind lifts it by 0.6 of its load.
TEST_F(DesignNotes, AskForABracedBottomEdgeWhereAJoistBendsUpward) {
    struct Case {
        const char* name;
        std::vector<float> spans;
        float overhang, wind, from, to;  // feet; psf, or pounds at one place
        bool isBentUpward;
    };
    // With the factor of 0.6, 11 psf of wind lift by 6.6 and overcome the 6 that hold the joist
    // down, while 9 psf lift by 5.4 and do not.
    const Case cases[] = {
        // clang-format off
        {"the wind lifts more than the joist weighs",    {14},        0, -11, 0,  14, true },
        {"or less",                                      {14},        0, -9,  0,  14, false},
        {"it lifts one span of two",                     {14, 14},    0, -30, 14, 28, true },
        {"or the overhang alone",                        {14},        3, -60, 14, 17, false},
        {"a post pulls it up",                           {14},        0, -600, 7, 7,  true },
        {"floor load bends a short span up, and no wind", {18, 5, 18}, 0, 0,   0,  41, false},
        // clang-format on
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        // Cases differ in their number of spans. Without this, the second span of one case would
        // still be there in the next, which sets one span.
        geometry.RedimSpans(0);
        for (std::size_t i = 0; i < c.spans.size(); ++i) geometry.Span(static_cast<int>(i) + 1, c.spans[i]);
        geometry.OHRight(c.overhang);
        loading = clsLoading();
        // Equal ends make a point load of the wind, and different ends a uniform one between them.
        loading.Append({.TypeCode = c.from == c.to ? "P" : "U",
                        .StartingLL = c.wind,
                        .EndingLL = c.wind,
                        .StartLocation = c.from,
                        .EndLocation = c.to,
                        .LoadDurationIndex = Wind,
                        .UseOC = true});
        run();
        // A joist that does not bend upward gets a sentence for the top edge and a separate one
        // for the bottom, so this wording tells the two apart.
        const bool asks = design.Notes().find("Continuous lateral support required at top and bottom edge") !=
                          std::string::npos;
        EXPECT_EQ(asks, c.isBentUpward) << design.Notes();
    }
}

// A ply carries 7897 lb of shear. On a span of 4 ft, a load w brings 2 w to its ends, and 1.01 w without that
// within the depth of 11.875 in beside them; over the middle of two such spans 2.5 w and 1.51 w.
TEST_F(DesignNotes, AskForJoistsOnTopWhereABeamPassesOnlyWithThem) {
    struct Case {
        const char* name;
        std::vector<float> spans;
        float load;
        int plies;
        TypeUseIndex use;
        bool asks;
    };
    // The 7897 lb are two thirds of 285 psi on 3.5 by 11.875 in. A load of 4000 brings 8000 lb, or
    // 101 %, and 4040 lb, or 51 %, without the part near the ends, so joists on top help. At 8000
    // even the reduced 8080 lb are too much for one ply, and the note would be of no use; two
    // plies carry 15794 lb and bring it back.
    const Case cases[] = {
        // clang-format off
        {"99 % with all load",                   {4},    3900, 1, floorBeam,  false},
        {"101 %, and 51 % without",              {4},    4000, 1, floorBeam,  true },
        {"102 % without",                        {4},    8000, 1, floorBeam,  false},
        {"two plies share that",                 {4},    8000, 2, floorBeam,  true },
        {"98 % over the support in the middle",  {4, 4}, 3100, 1, floorBeam,  false},
        {"101 % there",                          {4, 4}, 3200, 1, floorBeam,  true },
        {"the deck of a joist lies on its top",  {4},    4000, 1, floorJoist, false},
        // clang-format on
    };
    // Leaves the loads in the table as all that acts, which keeps the percentages exact. It takes
    // effect through useProducts(), which builds the beam from this field.
    beamWeight = 0;
    useProducts();
    useBeam();
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        geometry.RedimSpans(0);
        for (std::size_t i = 0; i < c.spans.size(); ++i) geometry.Span(static_cast<int>(i) + 1, c.spans[i]);
        loading = clsLoading();
        // Runs over the whole member, as the spans in the table are 4 ft each.
        loading.Append({.StartingLL = c.load,
                        .EndingLL = c.load,
                        .EndLocation = 4 * static_cast<float>(c.spans.size()),
                        .LoadDurationIndex = Floor});
        design.Multiple(c.plies);
        // The last case repeats the load of the second with the use of a joist, so the use alone
        // decides whether the note appears.
        design.TypeUse(c.use);
        run();
        EXPECT_EQ(design.Notes().find("Joists must rest on top of this beam") != std::string::npos, c.asks)
            << design.Notes();
    }
}

// 1500 lb on 5.25 in are 3428.571 lb/ft.
TEST_F(DesignNotes, AskForStiffenersUnderAPostThatIsEnteredWithItsWidth) {
    geometry.Span(1, 8);
    // 3428.57 lb/ft on 0.4375 ft come to 1499.9994 lb, a hair below 1500, and must still count as
    // reaching it. 3420 lb/ft make 1496.25 lb and must not.
    for (const auto& [load, asks] : {std::pair{3428.57f, true}, {3420.0f, false}}) {
        loading = clsLoading();
        loading.Append({.StartingLL = load,
                        .EndingLL = load,
                        .StartLocation = 4,
                        .EndLocation = 4.4375f,
                        .LoadDurationIndex = Floor});
        run();
        EXPECT_EQ(design.Messages().starts_with("Web stiffeners tight to top flange"), asks);
    }
}

TEST_F(DesignNotes, AskToConnectThePliesOfJoistsAndBeams) {
    const std::string note = "|Connect multiple ply members per Vostrel™ Installation Guidelines.";
    geometry.Span(1, 8);
    for (const bool beam : {false, true}) {
        if (beam) useBeam();
        // The number of plies is set in each pass, so the two plies of the joist do not carry over
        // to the single beam.
        for (const int plies : {1, 2}) {
            design.Multiple(plies);
            run();
            EXPECT_EQ(design.Notes().ends_with(note), plies == 2) << design.Notes();
        }
    }
}

TEST_F(DesignNotes, AskForOnePieceOverInnerSupports) {
    geometry.Span(1, 8);
    geometry.OHRight(2);
    // With one span, the overhang runs on over the right support, yet that one does not count as
    // an inner support. The second span adds one that does.
    for (const int spans : {1, 2}) {
        if (spans == 2) geometry.Span(2, 8);
        run();
        EXPECT_EQ(design.Notes().find("over the inner supports in one piece") != std::string::npos,
                  spans == 2);
    }
}

TEST_F(DesignNotes, NameTheSheathingAndWarnWhereItDoesNotSpanFromJoistToJoist) {
    design.DeckMaterialName = "Panels";
    geometry.Span(1, 8);
    struct Case {
        std::int16_t sheathing;  // rated for 24, 32 and 48 in
        float spacing;
        const char* warning;
    };
    // Each rating is tried at its own spacing, and the two lower ones also at the next wider
    // spacing. A panel that spans exactly its rating gets no warning.
    for (const Case& c : {Case{4, 24, ""},
                          {4, 32, " does not span 32 in. Choose thicker panels"},
                          {6, 32, ""},
                          {6, 48, " does not span 48 in. Choose thicker panels"},
                          {7, 48, ""}}) {
        design.DeckMaterial = c.sheathing;
        // Tributary() takes feet, while the table and the warning are in inches: 32 in go in as
        // 2.667 ft.
        design.Tributary(c.spacing / 12);
        run();
        EXPECT_TRUE(design.Notes().ends_with(std::string("|Sheathing: Panels") + c.warning))
            << design.Notes();
    }
    // The sheathing of the last pass is still set, and a beam must not mention it.
    useBeam();
    run();
    EXPECT_EQ(design.Notes().find("Sheathing"), std::string::npos);
}

// P at the end of 4 ft of overhang lifts the far end of a span of 12 ft by P / 3, on which 35.6 lb more than
// that of dead load rest.
TEST_F(DesignNotes, TellOfUpliftAbove200Pounds) {
    struct Case {
        float load;
        bool beam;
        std::string message, note;
        // In inches per foot, so 12 is a slope of 45 degrees.
        float slope = 0;
    };
    // 700 / 3 - 35.6 is 197.7 lb and stays quiet, while 1000 lb give 297.7. On the slope, 800 / 3
    // - 50.3 is 216.4 lb, and that is held against the 200, not the 153 across the joist.
    const Case cases[] = {
        {700, false, "", ""},
        // Dead load lies along the slope: 50.3 lb. Of the 216 lb that the sheet tells 153 act across the
        // joist.
        {800, false, "Net uplift over 200 lb detected.  Please review connection design.",
         "Net uplift over 200 lb detected.", 12},
        {1000, false, "Net uplift over 200 lb detected.  Please review connection design.",
         "Net uplift over 200 lb detected."},
        {1000, true, "", "Net uplift (see reactions) requires additional connector consideration."},
    };
    geometry.Span(1, 12);
    geometry.OHRight(4);
    for (const Case& c : cases) {
        SCOPED_TRACE(c.load);
        loading = clsLoading();
        geometry.Slope(c.slope);
        addPointLoad(c.load, 16);
        // The beam has to be the last case, since the ones after it would be beams too.
        if (c.beam) useBeam();
        run();
        EXPECT_EQ(design.UpliftDetectedMsg(1), c.message);
        EXPECT_EQ(design.UpliftDetectedMsg(2), c.note);
        EXPECT_EQ(design.UpliftDetectedMsg(), "");
        EXPECT_TRUE(design.Notes().ends_with(c.note));
    }
}

TEST_F(DesignNotes, SayWhatToDoAboutAnOverstress) {
    geometry.Span(1, 12);
    geometry.OHRight(4);
    useBeam();
    // Loose limits keep deflection out of the messages, so that strength alone is reported.
    design.DeflectionCriteriaLL(100);
    design.DeflectionCriteriaTL(100);
    // 2900 psi on 3.5 by 11.875 in make about 19,880 ft-lb, of which the 22,000 at the right
    // support are 111 %.
    addPointLoad(5500, 16);  // 22000 ft-lb
    run();
    EXPECT_TRUE(
        design.Messages(true).ends_with("PRODUCT OVERSTRESSED\r\n\r\nNegative Moment 111%\r\n\r\n"
                                        "SELECT NEW PRODUCT OR CHECK LATERAL SUPPORT AT BOTTOM EDGE"))
        << design.Messages(true);
    // Adds to the 5500 lb, as the loading is not emptied. Once more than the negative moment
    // fails, the advice on the bottom edge drops out and only the new product is left.
    addPointLoad(9000, 1);  // and shear
    run();
    EXPECT_TRUE(design.Messages(true).ends_with("%\r\n\r\nSELECT NEW PRODUCT")) << design.Messages(true);
}

TEST_F(DesignNotes, RecommendAStifferFloor) {
    const std::string recommendation =
        "|Live load deflection meets code but may not meet Vostrel™ recommendations.";
    struct Case {
        const char* profile;
        float span;
        // True where the floor reaches the recommended ratio, so that the note stays away.
        bool recommended;
    };
    // Commercial sales recommend span / 600, others span / 480. The floors reach span / 540 and span / 403.
    const char *seller = "\"\",FALCATE,TOLVEK", *other = "\"\",WINSLOPE,\"\"";
    // Span / 540 satisfies 480 but not 600, and span / 403 neither. Both are stiffer than the
    // limit of 360 set by the fixture, so the design is OK each time and the note alone differs.
    for (const Case& c : {Case{other, 18, true}, {other, 20, false}, {seller, 18, false}}) {
        SCOPED_TRACE(testing::Message() << c.profile << " " << c.span);
        logOn(c.profile);
        // Assigned in place, so the pointer that the design got from the fixture still leads to
        // the geometry in use.
        geometry = clsGeometry(services.texts);
        geometry.Span(1, c.span);
        run();
        EXPECT_TRUE(design.OK());
        EXPECT_EQ(design.Notes().ends_with(recommendation), !c.recommended);
    }
}

}  // namespace
}  // namespace selvara
