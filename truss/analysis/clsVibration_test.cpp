/*
 * Runs the two checks on one sample floor, with a scripted host in place of a user. A test passes
 * a change of the sample to check(), which builds a fresh clsVibration, feeds it through its
 * setters and answers what Calc says. The ratio, rating, notes and messages are then read from
 * that object, which lives until the next check().
 */
#include "clsVibration.h"

#include <gtest/gtest.h>

#include <cmath>
#include <filesystem>

#include "clsPerformance.h"
#include "platform/testing/ScriptedHost.h"

namespace trelvapi {
namespace {

using namespace flooring;

// Trusses of 20 ft, 16 in deep and 16 in apart, under a glued deck and 50 psf.
struct Floor {
    FloorInput input;
    // Tributary is in feet: 16 / 12 stands for a spacing of 16 in.
    FloorCalculation calculation{
        .Tributary = 16 / 12.0f, .Series = "Vek-X", .NBC = true, .WithPerformance = true};
    int series = 1;

    Floor() {
        input.Spans = {240};
        input.Joist = {.GluedFloor = true,
                       .MemberDepth = 16,
                       .MOE = 2e6f,
                       .EIy = 1.3e9f,
                       .FThickness = 1.5f,
                       .FWidth = 3.5f};
        input.Sheathing = {4, "24 oc"};
        input.AppLoad = 50;
        input.AppDefl = 0.45f;
    }
};

using Change = void (*)(Floor&);

class TrussFloor : public testing::Test {
protected:
    platform::ScriptedHost host;
    Services services{host};
    std::optional<clsVibration> vibration;

    // Each call starts from an unchanged Floor, so a change cannot reach the next case. Calc comes
    // last, since it works on what the setters stored.
    std::string check(Change change = [](Floor&) {}) {
        Floor floor;
        change(floor);
        const FloorInput& input = floor.input;
        vibration.emplace(services, floor.series);
        vibration->AppLoad(input.AppClass, input.AppLoad);
        vibration->AppDefl(input.AppDefl);
        for (const float length : input.Spans) vibration->AppendMember(length);
        vibration->Check(input.Joist);
        vibration->Sheathing(input.Sheathing.Code, input.Sheathing.Name);
        vibration->Ceiling(input.Ceiling.Code, input.Ceiling.Name);
        vibration->Topping(input.Topping.Code, input.Topping.Name);
        vibration->Bridging(input.Bridging.Code, input.Bridging.Name);
        return vibration->Calc(floor.calculation);
    }

    platform::Path traceFile() const { return host.folder(platform::Folder::documents) / "Vib_out.txt"; }
};

// A lower ratio is better, but a higher rating is. Some changes touch one figure alone: the name
// of the series moves the ratio from 0.878 to 0.950, its id the rating from 4.31 to 2.73. This
// holds apart the two ways in which the series is looked up.
TEST_F(TrussFloor, IsCheckedAndRated) {
    struct Case {
        const char* name;
        Change change;
        double ratio, rating;
    };
    // clang-format off
    const Case cases[] = {
        {"as it is",         [](Floor&) {},                                                     0.878, 4.31},
        {"nailed",           [](Floor& floor) { floor.input.Joist.GluedFloor = false; },        1.163, 2.65},
        {"blocking",         [](Floor& floor) { floor.input.Bridging = {1, "1 Row Blocking"}; }, 0.616, 5.93},
        {"gypsum ceiling",   [](Floor& floor) { floor.input.Ceiling.Code = 1; },                0.808, 4.31},
        {"topping",          [](Floor& floor) { floor.input.Topping.Code = 1; },                0.793, 2.43},
        {"flexible support", [](Floor& floor) { floor.calculation.BeamSupport = 1; },           0.878, 3.94},
        {"two spans",        [](Floor& floor) { floor.input.Spans.push_back(192); },            0.878, 6.81},
        {"series by name",   [](Floor& floor) { floor.calculation.Series = "Vek-T"; },          0.950, 4.31},
        {"series by id",     [](Floor& floor) { floor.series = 2; },                            0.878, 2.73},
    };
    // clang-format on
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        check(c.change);
        // Rating() is the ratio of the criterion, Rating(true) the figure of clsPerformance. The
        // tolerances are half of the last digit listed.
        EXPECT_NEAR(vibration->Rating(), c.ratio, 0.0005);
        EXPECT_NEAR(vibration->Rating(true), c.rating, 0.005);
    }
}

TEST_F(TrussFloor, TellsWhatItsResultsRestOn) {
    EXPECT_EQ(
        check([](Floor& floor) {
            // Both names count as nothing chosen, and come out as "no".
            floor.input.Ceiling.Name = " NONE ";
            floor.input.Topping.Name = "0";
        }),
        "Truss design MEETS Canadian Vibration Criteria, based on: 24 oc sheathing, glued and nailed, \r\n"
        "no ceiling, no topping. Design / Control = 88%");
    EXPECT_EQ(vibration->Warning(), "");
    EXPECT_EQ(vibration->Message(), "Vibration controls: 1 kN = 88%, bare truss = 54%.");
    EXPECT_EQ(vibration->Note(true),
              "Performance rating is based on: 24 oc, glued and nailed, no ceiling, no topping, simple span, "
              "rigid supports. Selvara has not performed a structural analysis of the sheathing.");
    EXPECT_EQ(vibration->Message(true), "Performance controls: frequency = 11.9 Hz.");

    EXPECT_EQ(
        check([](Floor& floor) {
            // Two equal spans give the ratio of one, 1.163 as in the table for the nailed deck,
            // which is above the limit and shown as 116%.
            floor.input.Joist.GluedFloor = false;
            floor.input.Ceiling.Name = " Boards ";
            floor.input.Topping.Name = "Carpet?";
            floor.input.Spans.push_back(240);
            // The table uses 1 for a flexible support; -1 counts as one too.
            floor.calculation.BeamSupport = -1;
        }),
        "Truss design DOES NOT MEET Canadian Vibration Criteria, based on: 24 oc sheathing, nailed, \r\n"
        "Boards ceiling, Carpet? topping. Design / Control = 116%");
    EXPECT_EQ(vibration->Warning(), "Critical vibration control: 116%.");
    EXPECT_NE(vibration->Note(true).find("nailed, Boards, Carpet?, continuous spans, flexible support. "),
              std::string::npos);
}

// Each of these inputs ends in a platform::Error inside Calc, which must leave neither a figure
// nor a text of either check.
TEST_F(TrussFloor, ThatCannotBeCheckedNeverLooksGood) {
    const std::pair<const char*, Change> cases[] = {
        {"a deck without values", [](Floor& floor) { floor.input.Sheathing.Code = 5; }},
        {"no span", [](Floor& floor) { floor.input.Spans.clear(); }},
        {"no spacing", [](Floor& floor) { floor.calculation.Tributary = 0; }},
        {"no deflection", [](Floor& floor) { floor.input.AppDefl = 0; }},
        {"an endless deflection", [](Floor& floor) { floor.input.AppDefl = INFINITY; }},
        {"a depth that is no number", [](Floor& floor) { floor.input.Joist.MemberDepth = NAN; }},
    };
    for (const auto& [name, change] : cases) {
        SCOPED_TRACE(name);
        EXPECT_EQ(check(change), "Cannot check vibration.");
        for (const bool performance : {false, true}) {
            EXPECT_EQ(vibration->Rating(performance), 0);
            EXPECT_EQ(vibration->Note(performance) + vibration->Message(performance), "");
        }
    }

    const Floor floor;
    // ratedSeries answers null for this id, so Calc throws and catches within itself.
    clsPerformance ofUnratedSeries(services, 11, floor.input);
    EXPECT_EQ(ofUnratedSeries.Calc(floor.calculation), "Cannot check performance.");
    EXPECT_EQ(ofUnratedSeries.Rating(), 0);
}

TEST_F(TrussFloor, IsCheckedOnlyAsFarAsAsked) {
    // Without NBC the criterion is skipped, yet the rating is still made.
    EXPECT_EQ(check([](Floor& floor) { floor.calculation.NBC = false; }), "");
    EXPECT_NEAR(vibration->Rating(true), 4.31, 0.005);
    EXPECT_NE(check([](Floor& floor) { floor.calculation.WithPerformance = false; }), "");
    EXPECT_EQ(vibration->Note(true), "");
    // Any AppClass but 0 returns before the rating is started.
    EXPECT_EQ(check([](Floor& floor) { floor.input.AppClass = 1; }), "");
    EXPECT_EQ(vibration->Note(true), "");
    // 0.5 rounds to the even 0, which stops both checks.
    EXPECT_EQ(check([](Floor& floor) { floor.input.Joist.EIy = 0.5f; }), "");
    EXPECT_EQ(vibration->Note(true), "");
}

TEST_F(TrussFloor, KeepsItsRatingUntilTheNextCheck) {
    check();
    vibration->Reset();
    // An empty calculation finds nothing to check, so the early return keeps the ratio.
    EXPECT_EQ(vibration->Calc({}), "");
    EXPECT_NEAR(vibration->Rating(), 0.878, 0.0005);
    // This one gets past the early return and fails on what Reset left of the input, so the kept
    // ratio is dropped.
    EXPECT_EQ(vibration->Calc(Floor().calculation), "Cannot check vibration.");
    EXPECT_EQ(vibration->Rating(), 0);
}

// The chords alone would deflect 0.217 in. A pitched truss deflects less, without being stiff in shear beyond
// all bounds.
TEST_F(TrussFloor, GainsNothingByANegativeShearStiffness) {
    // Just above what the chords deflect, about 0.2167 in, so shear adds next to nothing; at 0.1
    // in the difference is negative and the stiffness becomes infinite. Both must show the same
    // frequency.
    check([](Floor& floor) { floor.input.AppDefl = 0.2171f; });
    const std::string withoutShear = vibration->Message(true);
    check([](Floor& floor) { floor.input.AppDefl = 0.1f; });
    EXPECT_EQ(vibration->Message(true), withoutShear);
}

TEST_F(TrussFloor, IsTracedForAPersonOnly) {
    host.arguments = "/Z";
    check();
    // In the services' initial state the argument alone brings up no question.
    EXPECT_TRUE(host.asked.empty());

    services.flags.APIMode = false;
    host.answers = {platform::answerYes, platform::answerYes};
    check();
    const std::string trace = platform::readFile(traceFile());
    for (const char* lines : {"Span 1\t240", "\tDFv=-0.0", "\r\n\tPR=1\r\n", "\r\nDEFLECTION\r\nA\t0\r\n",
                              "\r\nFrequency\t11.", "\r\nDefl\t0.3", "\r\nEA\t2547"})
        EXPECT_NE(trace.find(lines), std::string::npos) << lines << " in " << trace;

    // A folder in place of the file makes writing fail. The file goes first, as create_directory
    // cannot replace it. The note must survive the failure.
    std::filesystem::remove(traceFile());
    std::filesystem::create_directory(traceFile());
    host.answers = {platform::answerNo, platform::answerYes};
    EXPECT_NE(check().find("MEETS"), std::string::npos);
    EXPECT_NE(host.asked.back().text.find("could not be added"), std::string::npos);
}

}  // namespace
}  // namespace trelvapi
