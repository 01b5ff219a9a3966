/*
 * Checks the printed sheet of joists and beams by its text and by the place of its parts. A test
 * sets geometry, product and loads, calls DoDesign() and compares the printed lines, in which a
 * bar separates the cells. Most expected numbers can be worked out by hand from spans and loads.
 * The later tests use a made-up design and analysis instead, so that they can set reactions,
 * shares and notes directly and look only at rounding and page layout.
 */
#include <algorithm>
#include <cmath>

#include "SheetTest.h"
#include "member/design/clsDesign.h"
#include "platform/Texts.h"

namespace selvara {
namespace {

using platform::RecordingCanvas;
using platform::Surface;

class JoistSheets : public SheetTest {
protected:
    // Makes each load a floor load, whatever kind the row had. Tests that need another kind append
    // to input.Loading themselves.
    void addLoad(LoadRow load) {
        load.LoadDurationIndex = Floor;
        input.Loading.Append(std::move(load));
    }
};

// Looks for whole lines, with a line break on both sides, so a longer or shorter number does not
// match by chance. A failure prints the whole sheet.
void expectLines(const std::string& sheet, std::initializer_list<const char*> lines) {
    for (const char* line : lines)
        EXPECT_NE(sheet.find(std::string("\n") + line + "\n"), std::string::npos) << line << "\n" << sheet;
}

// Looks for the words anywhere, so even a part of a line counts as a find.
void expectNone(const std::string& sheet, std::initializer_list<const char*> words) {
    for (const char* each : words) EXPECT_EQ(sheet.find(each), std::string::npos) << each << "\n" << sheet;
}

// The reactions below follow from statics.

TEST_F(JoistSheets, ListInputAndReactionsOfFloorJoist) {
    geometry.Span(1, 16);
    useJoist(floorJoist, 40, 15);
    output.DoDesign();
    const std::string plain = sheet();
    // A spacing of 16 in is 4/3 ft, so 55 psf make 73 plf. Over half of 16 ft, 40 psf give 40 *
    // 4/3 * 8 = 427 lb at each support and 15 psf give 160 lb.
    expectLines(plain, {"  Trib: 16 in  Input reflects horizontal center to center spans",
                        " W1= 73 plf                |LL = 40 psf    DL = 15 psf  Duration = 100%",
                        "Critical Live Load (DOL)|427 (100)|427 (100)", "Dead Load:|160|160"});
    expectNone(plain, {"Maximum Live", "Uplift", "Member Weight", "SLOPE", "OVERSTRESSED"});

    // In the middle of the span the load adds half to each support: 426.7 + 250 = 677 lb live and
    // 160 + 50.25 = 210 lb dead. Its sum of 600.5 lb is rounded to the even 600.
    addLoad({.TypeCode = "P", .StartingLL = 500, .StartingDL = 100.5f, .StartLocation = 8, .Notes = "Post"});
    input.Holes.Append({.Height = 4, .Location = 6});
    // DoDesign() keeps a complete analysis, so it is reset before the member is designed with the
    // new load and hole.
    output.ResetAnalysis(false, true);
    output.DoDesign();
    expectLines(sheet(), {" P1= 600 lb @ 8 ft         |LL = 500 lb    DL = 100.5 lb  Duration = 100%|Post",
                          " H1=|4 in Diameter| Round  Hole Through Web, Center @ 6 ft",
                          "Critical Live Load (DOL)|677 (100)|677 (100)", "Dead Load:|210|210"});
}

// Live load lies on the horizontal, dead load on the slope.
TEST_F(JoistSheets, MeasureLoadsOfRoofAlongItsSlope) {
    geometry.Span(1, 12);
    geometry.Slope(4);
    useJoist(snowRoofJoist, 20, 15, 2);
    output.DoDesign();
    const std::string roof = sheet();
    // Live load gives 20 * 2 * 6 = 240 lb. Dead load is longer along the slope by the root of 1 +
    // (4/12)^2, or 1.054, and 15 * 2 * 6 * 1.054 is 190 lb.
    expectLines(roof, {" W1= 70 plf                |LL = 20 psf    DL = 15 psf along slope  Duration = 115%",
                       "Critical Live Load (DOL)|240 (115)|240 (115)", "Dead Load:|190|190"});
    EXPECT_NE(roof.find("TOP CHORD SLOPE (IN/FT) 4/12"), std::string::npos);
}

// What a designer enters on the next member, kind by kind: "Floor 2400 2400, Snow ...".
std::string onNextMember(const std::string& sheet) {
    // A row such as "On Next Member, Floor:|2240|2240" becomes "Floor 2240 2240", with commas
    // between the rows. A sheet without such rows gives an empty string.
    constexpr std::string_view label = "On Next Member, ";
    std::string rows;
    for (const std::string& line : platform::split(sheet, "\n"))
        if (line.starts_with(label)) rows += (rows.empty() ? "" : ", ") + line.substr(label.size());
    return platform::replaceAll(platform::replaceAll(rows, "|", " "), ":", "");
}

// A beam of 12 ft, in the second case with a further span, and an overhang of 4 ft where there is one. It
// carries a width of 2 ft and slopes, which changes no load of the horizontal.
TEST_F(JoistSheets, TellTheNextMemberEachKindOfLoadAsItWasEntered) {
    // The row takes load per square foot and UseOC, so half of plf times the width of 2 ft is plf
    // again.
    const auto line = [](std::int16_t kind, float plf, float end = 12, float start = 0) {
        return LoadRow{.StartingLL = plf / 2,
                       .EndingLL = plf / 2,
                       .StartLocation = start,
                       .EndLocation = end,
                       .LoadDurationIndex = kind,
                       .UseOC = true};
    };
    // A concentrated load is entered in pounds, so it does not use the width.
    const auto post = [](std::int16_t kind, float pounds, float place) {
        return LoadRow{
            .TypeCode = "P", .StartingLL = pounds, .StartLocation = place, .LoadDurationIndex = kind};
    };
    struct Case {
        const char* name;
        DesignMethodCode code;
        float secondSpan, overhang;
        std::vector<LoadRow> loads;
        // Left to right, one number for each support; empty when the sheet must print no such
        // rows.
        const char* rows;
    };
    // 400 plf on 12 ft give 2400 lb at each end, and the rows list this without the 0.75. On two
    // spans 100 plf give an end at most 7/16 * 1200 = 525 lb and the middle 1.25 * 1200 = 1500.
    // With the overhang, 100 plf on 16 ft press the right support with 1600 * 8 / 12 = 1067 lb,
    // while the left one gets its 600 with the overhang bare. An uplift of 80 plf on the first 6
    // ft takes 360 lb from the left and 120 from the right.
    const Case cases[] = {
        // clang-format off
        {"0.75 of both govern", IBC2018, 0, 0, {line(Floor, 400), line(Snow, 400)},
         "Floor 2400 2400, Snow 2400 2400"},
        {"any span may be bare", IBC2018, 12, 0, {line(Floor, 100, 24), post(Roof, 900, 0)},
         "Floor 525 1500 525, Roof 900 0 0"},
        {"one kind stands above", IBC2021, 0, 4, {line(Snow, 400, 16), post(Snow, 500, 0)}, ""},
        {"but not the snow of 2024", IBC2024, 0, 0, {line(Snow, 400)}, "Snow 2400 2400"},
        {"nor wind", IBC2021, 0, 0, {line(Wind, 100)}, "Wind 600 600"},
        {"which counts in full in Canada", NBC2015, 0, 0, {line(Wind, 100)}, ""},
        {"where it does not lift", NBC2015, 0, 0, {line(Wind, -100)}, "Wind -600 -600"},
        // The overhang's 400 lb lift the far end by 67, and what lifts it presses there.
        {"each member where it presses or lifts", IBC2021, 0, 4, {line(Floor, 100, 16), line(Quake, -50, 16)},
         "Floor 600 1067, Quake -300 -533"},
        {"all that lifts a support", IBC2021, 0, 4, {line(Wind, 100, 16), post(Wind, -1200, 6)},
         "Wind 600 1067, Wind -667 -600"},
        {"a wind up and down", IBC2021, 0, 0, {line(Wind, 50), line(Wind, -80, 6)},
         "Wind 300 300, Wind -360 -120"},
        {"next to no uplift", IBC2021, 0, 0, {line(Floor, 100), post(Wind, -0.9f, 6)}, ""},
        {"the load of a roof is snow in Canada", NBC2015, 0, 0, {line(Floor, 100), line(Roof, 50)},
         "Floor 600 600, Snow 300 300"},
        // clang-format on
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        properties.DesignsMethod(c.code);
        output.DesignMethod(c.code);
        // A new table for each case, so its design method has to be set again before loads are
        // added.
        input.Loading = {};
        input.Loading.LimitStatesDesign(isLimitStates(c.code));
        // The cases share one geometry; without this the second span of one case would stay for
        // the next.
        geometry.RedimSpans(0);
        geometry.Span(1, 12);
        if (c.secondSpan > 0) geometry.Span(2, c.secondSpan);
        geometry.OHRight(c.overhang);
        geometry.Slope(5);
        useBeam();
        output.Design().Tributary(2);
        for (const LoadRow& load : c.loads) input.Loading.Append(load);
        output.DoDesign();
        EXPECT_EQ(onNextMember(sheet()), c.rows);
    }
}

// A roof beam brings 2520 + 1951 lb to a floor beam of 14 ft, and that one its left end to a girder of 12 ft.
// By the live load above its rows, 2895 lb as load of a roof, the girder would pass at 98 %.
TEST_F(JoistSheets, CarryTheLoadsOfAHouseDownWhole) {
    properties.DesignsMethod(IBC2018);
    output.DesignMethod(IBC2018);
    // Builds a beam of a single ply, 16 in deep, with 40 psf live and 15 psf dead load on the
    // given width, adds the posts and returns the printed sheet.
    const auto sheetOf = [&](float span, float width, std::vector<LoadRow> posts) {
        geometry.RedimSpans(0);
        geometry.Span(1, span);
        useBeam();
        output.Design().EndDepth(1, 16);
        output.Design().Multiple(1);
        input.Loading = {};
        addLoad({.StartingLL = 40 * width,
                 .EndingLL = 40 * width,
                 .StartingDL = 15 * width,
                 .EndingDL = 15 * width,
                 .EndLocation = span});
        // Appended directly, because addLoad() would turn the roof loads into floor loads.
        for (LoadRow& post : posts) {
            post.TypeCode = "P";
            input.Loading.Append(post);
        }
        output.ResetAnalysis(false, true);
        output.DoDesign();
        return sheet();
    };
    // The floor gives 40 * 8 * 7 = 2240 lb at each end. Of the 2520 lb at 5 ft the left end takes
    // 9/14, or 1620, and the right end 900. On the left, 0.75 * (2240 + 1620) makes the 2895 lb.
    expectLines(
        sheetOf(14, 8,
                {{.StartingLL = 2520, .StartingDL = 1951, .StartLocation = 5, .LoadDurationIndex = Roof}}),
        {"Critical Live Load (DOL)|2895 (125)|2240 (100)", "Dead Load:|2142|1584",
         "On Next Member, Floor:|2240|2240", "On Next Member, Roof:|1620|900"});
    // The left end of the floor beam arrives as two rows at the same place, one for each kind of
    // live load. Its dead load stands in the first row only, so that it counts once.
    const std::string girder =
        sheetOf(12, 10,
                {{.StartingLL = 2240, .StartingDL = 2142, .StartLocation = 6, .LoadDurationIndex = Floor},
                 {.StartingLL = 1620, .StartLocation = 6, .LoadDurationIndex = Roof}});
    // The floor gives 40 * 10 * 6 = 2400 lb, and half of 2240 makes it 3520; half of 1620 is 810.
    expectLines(girder, {"On Next Member, Floor:|3520|3520", "On Next Member, Roof:|810|810"});
    EXPECT_NE(girder.find("Positive Moment (ft-lb)|134%"), std::string::npos) << girder;
}

TEST_F(JoistSheets, PutTheDepthsOfATaperedJoistOnALineOfTheirOwn) {
    geometry.Span(1, 12);
    geometry.Slope(0.25f);
    useJoist(snowRoofJoist, 20, 15, 2);
    output.Design().Profile(taperedProfile);
    output.DoDesign();
    const std::string printed = sheet();
    const std::size_t start =
        printed.find("\n• The allowable shear is based on 11.875 in depth and the allowable ");
    ASSERT_NE(start, std::string::npos) << printed;
    // The two searches meet at the same place only when the first "depth." of the note ends its
    // line and the next line starts a new note.
    EXPECT_EQ(printed.find("depth.\n• ", start), printed.find("depth.", start)) << printed;
}

// All fields are as long as the project file takes them, and a row of loads was never filled in.
TEST_F(JoistSheets, KeepLongNamesApartAndLeaveOutEmptyLoads) {
    geometry.Span(1, 12);
    useJoist(floorJoist, 40, 15, 2);
    addLoad({.TypeCode = "P"});
    // Repeats a wide letter, so that the texts also need much room for their number of letters.
    const auto longest = [](int letters) { return std::string(letters, 'W'); };
    for (const auto& [code, name] :
         {std::pair{NBC2015, "Canadian Limit States Design 2015"}, {IBC2021, "2021 IBC ASD (US)"}}) {
        properties.DesignsMethod(code);
        output.DesignMethod(code);
        output.ResetAnalysis(false, true);
        output.DoDesign();
        const RecordingCanvas paper = printed({.Project = longest(50),
                                               .Location = longest(64),
                                               .Designer = longest(64),
                                               .JobNo = longest(50),
                                               .Mark = longest(50),
                                               .Desc = longest(200)});
        // Compares each text above the loads with the step just before it.
        for (std::size_t i = 1; i < paper.steps.size(); ++i) {
            const RecordingCanvas::Step &before = paper.steps[i - 1], &text = paper.steps[i];
            if (text.words == "LOADS") break;
            // Only two texts in a row can be compared; boxes and other steps between them are
            // passed over.
            if (before.kind != text.kind || text.kind != RecordingCanvas::Step::text) continue;
            // Long entries beside these fixed words must not shrink them.
            if (text.words == "SHEET: " || text.words == "2021 IBC ASD (US)") {
                EXPECT_EQ(text.font.size, 9) << text.words;
            }
            EXPECT_LE(text.to.x, 11520) << text.words;
            // The text either stands on another line or begins where the one before ended, give or
            // take one unit.
            EXPECT_TRUE(text.from.y != before.from.y || text.from.x >= before.to.x - 1) << text.words;
        }
        const std::string sheet = linesOf(paper);
        EXPECT_NE(sheet.find(std::string("\n") + name + "|SECTION NUMBER:"), std::string::npos) << sheet;
        // The row that was never filled in must not appear as a load.
        expectNone(sheet, {"P1="});
    }
}

TEST_F(JoistSheets, TellUpliftWhereItOccurs) {
    geometry.Span(1, 12);
    geometry.Span(2, 12);
    useJoist(floorJoist, 40, 5, 2);
    output.DoDesign();
    // Here 80 plf live load give the ends 7/16 * 960 = 420 lb and the middle 1200; 10 plf dead
    // load give 45 and 150. With only the other span loaded an end is lifted by 960 / 16 = 60 lb,
    // which leaves 45 - 60 = -15.
    expectLines(sheet(), {"Critical Live Load (DOL)|420 (100)|1200 (100)|420 (100)", "Dead Load:|45|150|45",
                          "Net Uplift (DOL)|-15 (100)|-15 (100)"});
}

// One loaded span lifts the end of the other with 1.5 * 60 lb, and a concentrated load in its middle with
// 1.5 * 1000 * 3 / 32. The dead load of 90 lb that holds it down counts nine tenths.
TEST_F(JoistSheets, HoldDownByNineTenthsOfTheDeadLoadInCanada) {
    properties.DesignsMethod(NBC2015);
    output.DesignMethod(NBC2015);
    geometry.Span(1, 12);
    geometry.Span(2, 12);
    useJoist(floorJoist, 40, 10, 2);
    output.DoDesign();
    // Nine tenths of 90 lb are 81, and 81 - 1.5 * 60 = -9.
    expectLines(sheet(), {"Dead Load:|90|300|90", "Factored Net Uplift (DOL)|-9 (100)|-9 (100)"});
    output.ResetAnalysis(false, true);
    // The concentrated load lifts with 1.5 * 1000 * 3 / 32 = 140.6 lb, more than the 90 lb of the
    // loaded span, and 81 - 140.6 rounds to -60.
    output.DoDesign(2000);
    expectLines(sheet(), {"Factored Net Uplift (DOL)|-60 (100)|-60 (100)"});
}

// Factored, 1.5 * 500 + 280 lb of snow are more than 1.5 * 500 + 0.4 * 317 lb of wind.
TEST_F(JoistSheets, ListTheLargestLiveLoadAsEnteredInCanada) {
    properties.DesignsMethod(NBC2015);
    output.DesignMethod(NBC2015);
    geometry.Span(1, 10);
    useBeam();
    // Half of 10 ft carries to each support: 500 lb of floor, 280 of snow and 317 of wind. Snow
    // governs with factors, so 780 is critical, but 817 with wind is the larger sum as entered and
    // gets a row of its own.
    for (const auto& [duration, plf] : {std::pair{Floor, 100.0f}, {Snow, 56}, {Wind, 63.4f}}) {
        LoadRow load{.StartingLL = plf, .EndingLL = plf, .EndLocation = 10};
        load.LoadDurationIndex = duration;
        input.Loading.Append(load);
    }
    output.DoDesign();
    expectLines(sheet(), {"Critical Live Load (DOL)|780 (115)|780 (115)",
                          "Maximum Live Load (DOL)|817 (160)|817 (160)"});
}

// Two plies of 1.75 by 11.875 in weigh 10.1 plf at 35 pounds per cubic foot.
TEST_F(JoistSheets, ListLoadsOfBeamWithoutItsWeight) {
    geometry.Span(1, 12);
    useBeam();
    addLoad({.StartingLL = 400, .EndingLL = 400, .StartingDL = 100, .EndingDL = 100, .EndLocation = 12});
    addLoad({.TypeCode = "T",
             .StartingLL = 10,
             .EndingLL = 20,
             .StartingDL = 20,
             .EndingDL = 10,
             .EndLocation = 12});
    output.DoDesign();
    // The first row is 400 + 100 = 500 plf without the weight of the beam, which follows as the
    // last row. The second changes along the beam, but 10 + 20 and 20 + 10 both make 30.
    expectLines(sheet(),
                {" W1= 500 plf               |LL = 400 plf    DL = 100 plf  Duration = 100%",
                 " W2= 30 plf                |LL = 10 to 20  plf    DL = 20 to 10  plf  Duration = 100%",
                 " W3= 10 plf                |Member Weight = 10.1 plf"});
}

TEST_F(JoistSheets, TellWhereLoadsStandAndFromWhereThatIsMeasured) {
    constexpr std::int16_t flush = 0, onBottom = 1;
    const std::string face = "the inner face of the left support", center = "the center of the left support";
    struct Case {
        const char* name;
        float overhang;
        // Together with the overhang, the clear spans and the number of spans, the bearing decides
        // from where places are measured.
        std::int16_t bearing;
        bool clear, twoSpans;
        std::string origin;
    };
    const Case cases[] = {
        {"in a hanger", 0, flush, false, false, face},
        {"on a wall", 0, onBottom, false, true, center},
        {"with an overhang", 2, flush, false, false, "the left end of the member"},
        {"clear", 0, onBottom, true, false, face},
        {"clear, with an inner support", 0, onBottom, true, true, face + ", without the widths of supports"},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        input.Loading = {};
        geometry.RedimSpans(0);
        geometry.Span(1, 16);
        if (c.twoSpans) geometry.Span(2, 16);
        geometry.OHLeft(c.overhang);
        geometry.BearingLocation(c.bearing);
        geometry.ClearSpan(c.clear);
        // Read after spans and overhang are set, so that the first load covers the whole member.
        const float length = geometry.OverallLength();
        useBeam();
        addLoad({.StartingLL = 100, .EndingLL = 100, .EndLocation = length});
        output.ResetAnalysis(false, true);
        output.DoDesign();
        // A load over the whole length needs no place, so neither the sentence about measuring nor
        // a range after "plf," may be printed.
        expectNone(sheet(), {"measured", "plf,"});
        // Each of these two loads leaves a part of the member free, so ranges and the sentence
        // about their origin must now appear. 14 ft 4 in is printed as 14.33.
        addLoad({.StartingLL = 120, .EndingLL = 120, .StartLocation = 2.25f, .EndLocation = length});
        addLoad({.TypeCode = "T", .StartingLL = 90, .EndingLL = 60, .EndLocation = 14 + 4 / 12.0f});
        output.DoDesign();
        const std::string printed = sheet();
        expectLines(printed, {(" Places are measured horizontally from " + c.origin + ".").c_str()});
        for (const std::string& load : {" W2= 120 plf, 2.25 to " + platform::plain(length) + " ft ",
                                        std::string(" W3= 90 to 60 plf, 0 to 14.33 ft ")})
            EXPECT_NE(printed.find("\n" + load), std::string::npos) << load << "\n" << printed;
    }
}

TEST_F(JoistSheets, CarryLongLoadListOverToTheNextPage) {
    properties.DesignsMethod(NBC2015);
    output.DesignMethod(NBC2015);
    geometry.Span(1, 18);
    useBeam();
    constexpr int loads = 60;
    // The loads stand 3 inches apart, from 0.25 to 15 ft, so all lie within the span of 18 ft.
    // Their numbered notes tell them apart on the sheet.
    for (int i = 1; i <= loads; ++i)
        addLoad({.TypeCode = "P",
                 .StartingLL = 20,
                 .StartLocation = i / 4.0f,
                 .Notes = "Load " + std::to_string(i)});
    output.DoDesign();
    const RecordingCanvas paper = printed();
    const std::string lines = linesOf(paper);
    // No load may be lost at the page break.
    for (int i = 1; i <= loads; ++i)
        EXPECT_NE(lines.find("|Load " + std::to_string(i) + "\n"), std::string::npos) << i;
    // The old page ends with the remark that the list goes on, and the new one starts with the
    // heading before the list is taken up again.
    EXPECT_NE(lines.find("    (Continued Next Page) \nSECTION NAME:"), std::string::npos);
    EXPECT_NE(lines.find("(Continuation from previous page)\nType "), std::string::npos);

    const auto placeOf = [&](const char* start) {
        return *std::ranges::find_if(paper.steps,
                                     [&](const auto& step) { return step.words.starts_with(start); });
    };
    // The continued list begins below the design method in the heading and does not run into it.
    EXPECT_GE(placeOf("(Continuation").from.y, placeOf("Canadian Limit States").to.y);
}

// 3000 lb in the middle of one of two spans L lift the other by 0.064 M L^2 / EI, with M = 3 PL / 32. The
// member's own 10 plf hold it down by 0.002 in, and bend it down by as much when it carries nothing else.
TEST_F(JoistSheets, TellHowFarASpanIsLifted) {
    geometry.Span(1, 12);
    geometry.Span(2, 12);
    useBeam();
    addLoad({.TypeCode = "P", .StartingLL = 3000, .StartLocation = 6});
    output.DoDesign();
    RecordingCanvas paper({11520, 15120}, Surface::printer);
    // Asks for all results, which prints the table of deflections span by span.
    EXPECT_TRUE(output.PrintCalc(paper, {0, 1 / 15.0f, 5}, {}, SheetResults::all));
    const std::string results = linesOf(paper);
    // The live load lifts the second span by 0.055 in; in the total the beam's own weight takes
    // 0.002 off, which leaves 0.053.
    for (const char* deflection : {"\nSpan 2|-0.055|", "|-0.053|"})
        EXPECT_NE(results.find(deflection), std::string::npos) << results;
}

// 10 ft / 900 are 0.1333 in, and 10 ft / 820 are 0.1463: rounded to 0.01 in they would be off by 2.5 %.
TEST_F(JoistSheets, DrawARedBarWhereADeflectionFails) {
    constexpr std::int32_t red = 0x0000FF;
    geometry.Span(1, 10);
    useBeam();
    // Replaces all loads by one along the span and returns the live load deflection, so it can be
    // called again with another load.
    const auto designUnder = [&](double plf) {
        const auto load = static_cast<float>(plf);
        input.Loading = {};
        addLoad({.StartingLL = load, .EndingLL = load, .EndLocation = 10});
        output.ResetAnalysis(false, true);
        output.DoDesign();
        return output.Design().MaximumDeflectionLL();
    };
    // The negative load bends the beam upward, which must count in the same way.
    for (const double plf : {100, -100})
        for (const float ratio : {900.0f, 820.0f})
            for (const auto& [share, passes] : {std::pair{1.003, true}, {1.007, false}}) {
                SCOPED_TRACE(testing::Message() << plf << ": " << share << " of L / " << ratio);
                output.Design().DeflectionCriteriaLL(ratio);
                const LargestDeflection deflection = designUnder(plf);
                // Deflection grows in proportion to load. If 100 plf use half of what is allowed,
                // 200 plf use all of it, and a share of 1.003 makes 200.6. The absolute value
                // keeps the direction of the load.
                designUnder(plf * share * deflection.Allowable / std::abs(deflection.Value));
                const RecordingCanvas paper = printed();
                const bool hasRedBar =
                    std::ranges::any_of(paper.steps, [](const RecordingCanvas::Step& step) {
                        return step.kind == RecordingCanvas::Step::box && step.brush.colour == red;
                    });
                // The verdict on the sheet and the colour of the bar must agree: 0.3% too much
                // still passes, 0.7% fails.
                EXPECT_EQ(output.sheetIsForUse(), passes);
                EXPECT_EQ(hasRedBar, !passes);
            }
}

// A design whose checks a test fills in.
class MadeUpDesign : public clsDesign {
public:
    // Keeps a reference to the product, which therefore has to outlive the design.
    MadeUpDesign(Services& services, clsProperties& properties, const clsProduct& product)
        : clsDesign(services, properties), product(product) {}
    std::string ControlLoadCombinationElementName(ControlKind, int, AnalysisIndexKind) const override {
        return "1.0D+1.0L";
    }
    // Empty results leave the allowable deflection to its default, so the deflections depend on no
    // analysis.
    LargestDeflection MaximumDeflectionLL(const DeflectionSearch&) const override { return {}; }
    LargestDeflection MaximumDeflectionTL(const DeflectionSearch&) const override { return {}; }
    std::string Notes(int*) const override { return note; }
    std::string Messages(bool) const override { return {}; }
    std::string note;

private:
    // Gives the design the product of the test, so that controls saved on that product are the
    // ones printed.
    const clsProduct& candidate() const override { return product; }
    const clsProduct& product;
};

class MadeUpJoist : public JoistSheets {
protected:
    // The two factories must be set before DesignMethod() is called: it has the design made, and
    // the lines after it already use the pointer. The pointer only observes, as the design belongs
    // to whoever called the factory.
    MadeUpJoist() {
        geometry.Span(1, 12);
        makeDesign = [this] {
            auto made = std::make_unique<MadeUpDesign>(services, properties, product);
            design = made.get();
            return made;
        };
        makeAnalysis = [this] { return std::make_unique<MadeUpAnalysis>(system, services.texts, reactions); };
        output.DesignMethod(IBC2021);
        design->TypeUse(floorJoist);
        product.Category("Vek-I");
        product.Item("210");
        for (const int end : {1, 2}) product.Depth(end, 11.875f);
        product.TryFirstCategory();
    }
    // A duration of 1 is printed as 100%.
    static StrengthControlEntry check(float applied, float allowable) {
        return {.LoadDuration = 1, .Applied = applied, .Allowable = allowable};
    }

    clsProduct product{properties};
    MadeUpDesign* design = nullptr;
};

TEST_F(MadeUpJoist, RoundsNumbersToTheEvenNeighbour) {
    product.Tributary(1.6f);
    input.Loading.AppLiveLoad(1, Floor, 12, 40);
    // Halves go to the even neighbour: 1234.5 becomes 1234 and 1235.5 becomes 1236, 0.5 becomes 0
    // and 1.5 becomes 2. The width of 1.6 ft is printed as 19.2 in.
    reactions = {{{1234.5, 0.9608f}, {1235.5, 1.15f}}, {{0.5}, {1.5}}, {{0}, {-100.4, 1.6f}}};
    expectLines(sheet(), {"*** OVERSTRESSED! DO NOT USE  11.875\" Vek-I 210 @ 19.2\" o.c. ***",
                          "Critical Live Load (DOL)|1234 (96)|1236 (115)", "Dead Load:|0|2",
                          "Net Uplift (DOL)|-100 (160)"});
}

TEST_F(MadeUpJoist, ShowsShareOfWhatIsCarried) {
    struct Case {
        const char* name;
        // The reaction is a share of 1000 lb; the others are the values themselves, each followed
        // by its capacity.
        float reaction, shear, shearCapacity, moment, momentCapacity;
        std::vector<const char*> lines;
        bool hasReaction;
    };
    // 587 of 1420 is 41%, and 2347 of 3150 is 75%. The first two cases lie on either side of the
    // limit for reactions. In the third, a capacity of 0.4 counts as none. In the last, shear with
    // no capacity shows 99999% even without a load, while a moment shows 0%.
    const Case cases[] = {
        {"all is well",
         1.0049f,
         587,
         1420,
         2347,
         3150,
         {"Shear (lb)|41%|587|1420|100%| - 1.0D+1.0L",
          "Positive Moment (ft-lb)|75%|2347|3150|100%| - 1.0D+1.0L"},
         false},
        {"the end support fails",
         1.005f,
         587,
         1420,
         2347,
         3150,
         {"End Reaction (lb)|101%|1005|1000|100%| - 1.0D+1.0L"},
         true},
        {"nothing is carried",
         0,
         587,
         0,
         2347,
         0.4f,
         {"Shear (lb)|99999%|587|0|100%| - 1.0D+1.0L",
          "Positive Moment (ft-lb)|99999%|2347|0|100%| - 1.0D+1.0L"},
         false},
        {"and nothing is asked",
         0,
         0,
         0,
         0.3f,
         0,
         {"Shear (lb)|99999%|0|0|100%| - 1.0D+1.0L", "Positive Moment (ft-lb)|0%|0|0|100%| - 1.0D+1.0L"},
         false},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        // Clears the checks of the case before, since the cases share one product.
        product.ResetControls();
        product.SaveReactionControl(check(c.reaction * 1000, 1000), true);
        product.SaveShearControl(check(c.shear, c.shearCapacity));
        product.SaveMomentControl(check(c.moment, c.momentCapacity));
        const std::string printed = sheet();
        for (const char* line : c.lines) expectLines(printed, {line});
        // A reaction is printed only when it fails, so a missing row is part of what is expected.
        EXPECT_EQ(printed.find("End Reaction") != std::string::npos, c.hasReaction);
    }
}

// Taller diagrams push the results down. These lose blank lines first, and then go on to the next page as a
// whole, where they have their room again. What no page can hold begins below the diagrams.
TEST_F(MadeUpJoist, KeepsItsResultsOnOnePage) {
    // What changes when the diagrams grow: the number of pages, the page where the product line
    // stands and the space above the deflections.
    struct Layout {
        int pages = 1, pageOfResults = 0;
        long gap = 0;  // half lines above the deflections
        bool operator==(const Layout&) const = default;
    };
    const auto layoutFor = [&](float diagramHeight, int notes) {
        design->note = "Note";
        // The bar separates notes, so each round adds one more line to the sheet.
        for (int i = 1; i < notes; ++i) design->note += "|Note";
        RecordingCanvas paper({11520, 15120}, Surface::printer);
        EXPECT_TRUE(output.PrintCalc(paper, {0, diagramHeight, 5}));
        Layout layout;
        double lastLine = 0;
        for (const RecordingCanvas::Step& step : paper.steps) {
            if (step.kind == RecordingCanvas::Step::newPage) ++layout.pages;
            if (step.kind != RecordingCanvas::Step::text) continue;
            if (step.words.starts_with("***")) layout.pageOfResults = layout.pages;
            // Twice the space since the last text, divided by the height of the letters: two empty
            // lines give 4.
            if (step.words.starts_with("Deflection"))
                layout.gap = std::lround(2 * (step.from.y - lastLine) / (step.to.y - step.from.y));
            if (step.words == "Maximum Reactions") {
                EXPECT_GE(step.from.y, lastLine) << "below the product, in its larger letters";
            }
            if (step.words == "• Note.") {
                // Notes must leave the lowest 1920 of the 15120 units free.
                EXPECT_LE(step.to.y, 15120 - 8 * 240) << "above the closing lines";
            }
            lastLine = step.to.y;
        }
        return layout;
    };
    std::vector<Layout> layouts;
    // Grows the diagrams in small steps and records a layout only when it differs from the one
    // before, so the list shows the order in which the layouts occur.
    for (float height = 0.04f; height < 0.16f; height += 0.001f)
        if (const Layout next = layoutFor(height, 2); layouts.empty() || layouts.back() != next)
            layouts.push_back(next);
    // The space shrinks from 4 to 2, 1 and 0 half lines while the results stay on the first page.
    // Then they move to the second page and have all 4 again.
    EXPECT_EQ(layouts, (std::vector<Layout>{{1, 1, 4}, {1, 1, 2}, {1, 1, 1}, {1, 1, 0}, {2, 2, 4}}));

    // Up to 39 notes the results move on as a whole and fit on the second page. With 40 they are
    // too long for one page, so moving them would not help and they begin on the first.
    for (int notes = 2; notes < 40; ++notes) EXPECT_EQ(layoutFor(0.14f, notes).pages, 2) << notes;
    EXPECT_EQ(layoutFor(0.14f, 40).pageOfResults, 1);
}

TEST_F(MadeUpJoist, TellsWhoSharesTheConcentratedLoadWithoutANewPage) {
    // Counts page breaks, not pages; halved changes what is told about the concentrated load.
    const auto pagesFor = [&](float diagramHeight, bool halved) {
        product.BasicLoad(2000, halved);
        RecordingCanvas paper({16000, 15120}, Surface::printer);  // as wide as the shorter note
        EXPECT_TRUE(output.PrintCalc(paper, {0, diagramHeight, 5}));
        return std::ranges::count(paper.steps, RecordingCanvas::Step::newPage, &RecordingCanvas::Step::kind);
    };
    // Goes through the heights at which the results just fit, where one more line would be enough
    // to start a new page.
    for (float height = 0.04f; height < 0.16f; height += 0.001f)
        EXPECT_LE(pagesFor(height, true), pagesFor(height, false)) << height;
}

}  // namespace
}  // namespace selvara
