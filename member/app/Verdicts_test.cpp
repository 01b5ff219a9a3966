// From a stored member to its result. Each case changes the type of a new file, a Vek-I 210 of 14 in that
// spans 20 ft at 16 in under 40 + 15 psf, and is compared with a hand calculation.
#include "DocumentTest.h"
#include "platform/Texts.h"
#include "platform/testing/ErrorOf.h"
#include "platform/testing/RecordingCanvas.h"

namespace selvara {
namespace {

const std::string roof = "UPDATE Application SET MemUse = 'Roof Joist', AppClassID = 22;";
const std::string beam =
    "UPDATE Application SET MemUse = 'Floor Beam';"
    "UPDATE Product SET Series = 'ZQ..', Product = 'Kestrum', Width = 1.75, Depth = 11.875, LLDefl = 360;";
const std::string sawnJoist =
    "UPDATE Product SET Series = 'SS..', Product = 'No.2', Width = 1.5, Depth = 7.25, LLDefl = 360;";

class Verdicts : public DocumentTest {
protected:
    void open(const std::string& changes) {
        document.DataSource({});
        platform::copyFile(templateFile, path);
        for (const std::string& sql : platform::split(changes, ";"))
            if (!sql.empty()) change(sql);
        document.DataSource(path);
        document.MarkID(1);
    }
    IDesign& design() { return document.OutputData().Design(); }

    platform::RecordingCanvas sheetOf(const std::string& changes) {
        open(changes);
        document.design();
        return sheet();
    }
    platform::RecordingCanvas sheet() {
        platform::RecordingCanvas paper({11520, 15120}, platform::Surface::printer);
        EXPECT_TRUE(document.OutputData().PrintCalc(paper, {0, 1 / 15.0f, 5}));
        return paper;
    }
};

double moment(const IDesign& design) {
    return design.ControlMoment(1);
}
double reaction(const IDesign& design) {
    return design.ControlReaction(1);
}
double shear(const IDesign& design) {
    return std::abs(design.ControlShear());
}
double holeShear(const IDesign& design) {
    return std::abs(design.ControlHoleShear());
}
double allowedMoment(const IDesign& design) {
    return design.DesignMoment(1).Value;
}
double allowedOverSupport(const IDesign& design) {
    return design.DesignMoment(2).Value;
}

TEST_F(Verdicts, FollowEveryStoredValue) {
    constexpr double width = 16 / 12.0, slope = 1.41421;  // along 12 in 12, for each foot of the plan
    struct Case {
        std::string changes;
        double (*result)(const IDesign&);
        double expected;
        bool passes;
        std::int32_t savedUnder = 0;  // another building code
    };
    // clang-format off
    const Case cases[] = {
        {"", moment, 55 * width * 20 * 20 / 8, true},
        {"UPDATE Application SET LiveLoad = 60", moment, 75 * width * 20 * 20 / 8, false},
        {"UPDATE Application SET DeadLoad = 30", moment, 70 * width * 20 * 20 / 8, false},
        {"UPDATE Application SET PartitionLoad = 15", moment, 70 * width * 20 * 20 / 8, false},
        {"UPDATE Spans SET Tributary = 2", moment, 55 * 2 * 20 * 20 / 8.0, false},
        // Half a bearing of 1.75 in is added at each end.
        {"UPDATE Spans SET ClearSpan = -1", moment, 55 * width * 20.1458 * 20.1458 / 8, true},
        {"INSERT INTO Loads (SpanID, TypeCode, StLiveLoad, StartLoc, Units, LoadDurIndex) VALUES (1, 'P', 500, 10, 'lb', 1)",
         moment, 55 * width * 20 * 20 / 8 + 500 * 20 / 4.0, false},
        // Within 11.875 in of a support even load doesn't count, but all of one that begins there: 575 lb from 3 in on.
        {beam + "UPDATE Spans SET Span1 = 12; INSERT INTO Loads (SpanID, TypeCode, StLiveLoad, EndLiveLoad, StartLoc, EndLoc, Units, LoadDurIndex) VALUES (1, 'U', 100, 100, 0.25, 12, 'plf', 1)",
         shear, (55 * width + 5.05) * 5.0104 + 575.3, true},
        // A live load that lifts the joist may be absent.
        {"INSERT INTO Loads (SpanID, TypeCode, StLiveLoad, StartLoc, Units, LoadDurIndex) VALUES (1, 'P', -500, 10, 'lb', 1)",
         moment, 55 * width * 20 * 20 / 8, true},

        // Two joists share a concentrated load, which takes the place of the live load, also where there is none.
        {"UPDATE Application SET SafeLoad = 2000", moment, 1000 * 20 / 4.0 + 15 * width * 20 * 20 / 8, false},
        {"UPDATE Application SET SafeLoad = 2000, LiveLoad = 0", moment, 1000 * 20 / 4.0 + 15 * width * 20 * 20 / 8, false},
        // A beam stands alone, whatever the width that it carries. Its own weight is 5 lb/ft.
        {beam + "UPDATE Application SET SafeLoad = 2000; UPDATE Spans SET Span1 = 10, Tributary = 2",
         moment, 2000 * 10 / 4.0 + (15 * 2 + 5) * 10 * 10 / 8, true},
        // An attic has 300 lb in Canada.
        {"UPDATE Application SET AppClassID = 21, LiveLoad = 20, SafeLoad = 200; UPDATE Spans SET Span1 = 4",
         moment, 1.5 * 150 * 4 / 4 + 1.25 * 15 * width * 4 * 4 / 8, true, NBC2015},

        // The flange as a column: slenderness 19.2, 2041 psi against 1800, a factor of 0.804 on 1800 / 1600.
        {"UPDATE Spans SET UnbracedTop = 48", allowedMoment, 4270 * 0.804 * 1800 / 1600, true},
        // The longer span buckles: effective length 270.3 in, 1162 psi against 2900, a factor of 0.3883 on 9954 ft-lb.
        {beam + "UPDATE Spans SET Span1 = 9, Span2 = 12", allowedOverSupport, 9954 * 0.3883, true},
        {beam + "UPDATE Spans SET Span1 = 12, Span2 = 9", allowedOverSupport, 9954 * 0.3883, true},
        // The longer span of a large beam has the most volume: 98,400 ft-lb by 0.5^0.1 for 24 in and 0.875^0.1 for 24 ft.
        {beam + "UPDATE Product SET Series = 'GLB..', Product = '24F', Width = 5.125, Depth = 24; UPDATE Spans SET Span1 = 9, Span2 = 24",
         allowedMoment, 98400 * 0.93303 * 0.98674, true},
        // 900 psi, by 1.2 for size and 1.15 for repetition, on 13.14 in3. Free, it buckles at 823 psi: 0.6136.
        {sawnJoist + "UPDATE Spans SET Span1 = 10, Tributary = 1", allowedMoment, 1242 * 13.14 / 12, true},
        {sawnJoist + "UPDATE Spans SET Span1 = 12, Tributary = 1, UnbracedTop = -1; UPDATE Application SET DeadLoad = 10",
         allowedMoment, 1242 * 13.14 / 12 * 0.6136, false},

        // Dead load lies along the slope. A reaction is upright; the shear at a hole is square to the joist, with
        // live load on the longer side alone.
        {roof + "UPDATE Spans SET Span1 = 12, Slope = 12", reaction, (40 + 15 * slope) * width * 12 / 2, true},
        {roof + "UPDATE Spans SET Span1 = 12, Slope = 12; INSERT INTO HoleInfo (SpanID, Shape, Height, Location) VALUES (1, 'Round', 2, 3)",
         holeShear, (40 * 9 * 9 / 24.0 + 15 * slope * 3) * width / slope, true},
        // A post of 800 lb in line with a hole, whose place was rounded when it was stored. It counts on the side where
        // live load on the longer part of the joist adds to it.
        {"UPDATE Spans SET Span1 = 16; INSERT INTO Loads (SpanID, TypeCode, StLiveLoad, StartLoc, Units, LoadDurIndex) VALUES (1, 'P', 800, 11.8333333, 'lb', 1);"
         "INSERT INTO HoleInfo (SpanID, Shape, Height, Location) VALUES (1, 'Round', 6, 11.8333)",
         holeShear, 800 * 11.8333 / 16 + (40 * 11.8333 * 11.8333 / 32 + 15 * 3.8333) * width, false},
    };
    // clang-format on
    for (const Case& c : cases) {
        SCOPED_TRACE(c.changes);
        open(c.changes);
        if (c.savedUnder != 0) {
            document.BuildingCode(c.savedUnder);
            document.save();
        }
        document.design();
        EXPECT_NEAR(c.result(design()), c.expected, c.expected * 0.002);
        EXPECT_EQ(design().OK(), c.passes);
    }
}

TEST_F(Verdicts, AreGivenOnlyForWhatIsOffered) {
    const std::string anySpacing = "UPDATE Spans SET Span1 = 10, Tributary = 0;";
    const char *depth = "depth is not within", *product = "is not offered";
    struct Case {
        std::string changes;
        const char* refusal;
    };
    // clang-format off
    const Case cases[] = {
        {anySpacing + "UPDATE Product SET Depth = 18", depth},
        {anySpacing + "UPDATE Product SET Depth = 18, Product = ''", depth},
        {anySpacing + "UPDATE Product SET Depth = 9.5, Product = '300'", depth},
        {anySpacing + "UPDATE Product SET Product = '999'", product},
        {anySpacing + "UPDATE Product SET Product = '240'", product},  // switched off
        {anySpacing + "UPDATE Product SET Series = 'Vek-X'", product},
        {beam + sawnJoist + "UPDATE Product SET Depth = 16, Width = 0", depth},
        {beam + "UPDATE Product SET Depth = 0, Width = 3.5", product},
        {"UPDATE Product SET Multiple = 3", product},
        {roof + "UPDATE Product SET Profile = 'Tapered'; UPDATE Spans SET Slope = 0.25", depth},
    };
    // clang-format on
    const platform::Path ownList = host.folders / "Own.sys";
    platform::copyFile(templateFile.parent_path() / "Selvara.sys", ownList);
    system.DataSource(platform::Database::open(ownList));
    system.Update(true, "240", "Vek-I", 0);
    for (const Case& c : cases) {
        SCOPED_TRACE(c.changes);
        open(c.changes);
        const std::string error = platform::errorTextOf([&] { document.design(); });
        EXPECT_NE(error.find(c.refusal), std::string::npos) << error;
        EXPECT_EQ(platform::errorTextOf([&] { document.InputData().DoDesign(); }), error);

        document.OutputData().DoDesign();  // for a caller who goes round the input
        for (design().MoveFirst(); !design().IndexEOF(); design().MoveNext())
            EXPECT_FALSE(design().OK() && design().Multiple() < 3);
    }
    // The tapered one has stayed on its item, and tells why it fails.
    design().MoveFirst();
    EXPECT_GE(allowedMoment(design()), 0.9 * 4270);
    EXPECT_NE(design().Notes().find(depth), std::string::npos);

    open(anySpacing + "UPDATE Product SET Depth = 13");
    document.design();
    EXPECT_EQ(design().ProductName(), "13 INCH Vek-I 210");
    EXPECT_TRUE(design().OK());
}

// It would be 9.5 in deep where it bends most, and be checked as 14 in deep.
TEST_F(Verdicts, AreNotGivenForARidgeBelowTheEnds) {
    open(roof + "UPDATE Product SET Profile = 'Pitched'; UPDATE Spans SET Span1 = 18, Slope = -0.5");
    const std::string error = platform::errorTextOf([&] { document.design(); });
    EXPECT_NE(error.find("negative slope"), std::string::npos) << error;
}

const std::string canada = "UPDATE Project SET BuildingCode = -" + std::to_string(NBC2015) + ";";

// The code is chosen once for all types of a project, and another one may be shown meanwhile.
TEST_F(Verdicts, AreNotGivenForAProductThatTheCodeDoesNotOffer) {
    const std::string residential =
        "UPDATE Spans SET Span1 = 10, Tributary = 1; UPDATE Product SET Series = 'Vek-IR', Depth = 9.5, "
        "Product = ";
    open(residential + "'165'");
    document.design();
    EXPECT_TRUE(design().OK());
    for (const char* product : {"'165'", "''"}) {
        open(canada + residential + product);
        const std::string error = platform::errorTextOf([&] { document.design(); });
        EXPECT_NE(error.find("is not offered under 2015 NBC"), std::string::npos) << error;
    }
}
const std::string bareBeam = beam +
                             "UPDATE Product SET Multiple = 2; UPDATE Spans SET UnbracedBottom = 0;"
                             "UPDATE Application SET LiveLoad = 0, DeadLoad = 0;";

std::string lineLoad(int live, int dead, int to, LoadDurationIndex type, int replaces = 0) {
    const std::string loads = std::to_string(live) + ", " + std::to_string(dead) + ", ";
    return "INSERT INTO Loads (SpanID, TypeCode, Units, StLiveLoad, StDeadLoad, EndLiveLoad, EndDeadLoad, "
           "EndLoc, "
           "LoadDurIndex, AddOrReplace) VALUES (1, 'U', 'plf', " +
           loads + loads + std::to_string(to) + ", " + std::to_string(type) + ", " +
           std::to_string(replaces) + ");";
}

std::string post(int live, int dead = 0) {
    return "INSERT INTO Loads (SpanID, TypeCode, Units, StLiveLoad, StDeadLoad, StartLoc, LoadDurIndex) "
           "VALUES (1, 'P', 'lb', " +
           std::to_string(live) + ", " + std::to_string(dead) + ", 10, 1);";
}

// The span turns its end by w L^3 / 24 EI, which lifts the tip by 0.77 in under live load: 0.5 are allowed.
TEST_F(Verdicts, FailATipThatRisesTooFar) {
    const std::string sheet =
        sheetOf(bareBeam + lineLoad(150, 20, 16, Floor) +
                "UPDATE Product SET Depth = 9.25; UPDATE Spans SET Span1 = 16, OHRight = 8")
            .words();
    EXPECT_NEAR(design().MaximumDeflectionLL({upwardDeflection, overhangMembers}).Value, -0.767, 0.002);
    EXPECT_FALSE(design().OK());
    EXPECT_NE(sheet.find("criteria at an overhang"), std::string::npos) << sheet;
}

// 0.9 x 374 lb of dead load hold down 1.4 x 360 of wind and 0.5 x 300 from the tip.
TEST_F(Verdicts, HoldWindDownByNineTenthsOfTheDeadLoadInCanada) {
    const std::string sheet =
        sheetOf(canada + bareBeam + lineLoad(0, 60, 16, Floor) + lineLoad(-60, 0, 12, Wind) +
                "INSERT INTO Loads (SpanID, TypeCode, StLiveLoad, StartLoc, Units, LoadDurIndex) "
                "VALUES (1, 'P', 900, 16, 'lb', 1); UPDATE Spans SET Span1 = 12, OHRight = 4")
            .words();
    EXPECT_NE(sheet.find("Factored Net Uplift (DOL)\n-31"), std::string::npos) << sheet;
}

TEST_F(Verdicts, TakeATenthOfTheSnowBesideAnEarthquakeSince2024) {
    for (const auto& [code, snow] : {std::pair{IBC2021, 0.75}, {IBC2024, 0.1}}) {
        system.SetupLoadCombinations(code);
        int found = 0;
        for (const LoadCombinationRow& row : system.LoadCombinations(0))
            if (row.Factors[Quake] != 0) found += std::abs(row.Factors[Snow] - snow) < 0.001;
        EXPECT_EQ(found, 2);
    }
}

TEST_F(Verdicts, ComeWithTheWordsThatKeepASheetFromBeingMisread) {
    struct Case {
        std::string changes;
        const char* words;
        bool shown;
    };
    const Case cases[] = {
        {lineLoad(50, 10, 8, Floor, 1), "replaces", true},
        {lineLoad(50, 10, 8, Floor), "replaces", false},
        {lineLoad(-50, 0, 8, Wind), "plain sum of all loads", true},
        {lineLoad(50, 0, 8, Floor) + lineLoad(0, 10, 8, Snow), "plain sum of all loads", false},
        {canada + roof + lineLoad(10, 0, 8, Snow), "plain sum of all loads", false},
        // A post that is entered with its width is marked, also under snow; a longer load isn't.
        {lineLoad(3000, 0, 1, Snow), "Install web stiffeners", true},
        {lineLoad(3000, 0, 3, Floor), "Install web stiffeners", false},
        // Without them 1440 lb are allowed, and in Canada a factored load of 2070.
        {post(1450), "Install web stiffeners", true},
        {post(1430), "Install web stiffeners", false},
        {canada + post(1390), "Install web stiffeners", true},
        {canada + post(1370), "Install web stiffeners", false},
        // Dead load alone lasts longer: 0.9 x 1440 lb are allowed, and in Canada 0.65 x 2070 / 1.4.
        {post(0, 975) + "UPDATE Loads SET Units = 'plf'", "Install web stiffeners", true},  // 16 in apart
        {post(0, 1290), "Install web stiffeners", false},
        {canada + post(0, 970), "Install web stiffeners", true},
        {canada + post(0, 950), "Install web stiffeners", false},
        // The load as it was entered counts 1.5 times, though 1.25 x 500 + 1.5 x 900 lb are less than 2070.
        {canada + post(900, 500), "Install web stiffeners", true},
        // The shear keeps its sign over the third support.
        {"UPDATE Spans SET Span2 = 6, Span3 = 12", "\n-517'#\n", true},
    };
    for (const Case& c : cases) {
        const std::string sheet = sheetOf(c.changes).words();
        EXPECT_EQ(sheet.find(c.words) != std::string::npos, c.shown) << c.words << "\n" << sheet;
    }
}

// Joists 32 in apart don't share the concentrated load, which stands 15 in from a support: 1000 x 105 / 120.
TEST_F(Verdicts, TellTheReactionsAtEverySpacingThatWasFound) {
    open("UPDATE Application SET SafeLoad = 1000; UPDATE Spans SET Span1 = 10, Tributary = 0");
    document.design();
    for (const auto& [product, inches, reaction] :
         {std::tuple{4, 32, "\n875 (100)"}, {3, 24, "\n438 (100)"}}) {
        document.chooseProduct(product);
        EXPECT_NEAR(design().Tributary() * 12, inches, 0.01);
        const std::string words = sheet().words();
        EXPECT_NE(words.find(reaction), std::string::npos) << words;
    }
}

TEST_F(Verdicts, ShowAFloorThatVibratesTooMuchInRed) {
    for (const auto& [span, fails] : {std::pair{"12", false}, {"22", true}}) {
        const platform::RecordingCanvas paper = sheetOf(canada + "UPDATE Spans SET Span1 = " + span);
        const auto note = std::ranges::find_if(paper.steps, [](const auto& step) {
            return step.words.find("Canadian Vibration") != std::string::npos;
        });
        ASSERT_NE(note, paper.steps.end());
        EXPECT_TRUE(note->font.bold);
        EXPECT_EQ(note->pen.colour, fails ? 0x0000FF : 0);
    }
}

TEST_F(Verdicts, AreNotGivenUnderABuildingCodeThatCannotBe) {
    EXPECT_THROW(open("UPDATE Project SET BuildingCode = -2147483648"), platform::Error);
    EXPECT_PRED2(platform::contains, host.asked.back().text, "building code");
}

}  // namespace
}  // namespace selvara
