/*
 * Rates one sample floor in many variants and compares the rating, the sentence that explains it
 * and the trace file with fixed values. A case holds a function that changes a fresh floor; the
 * object under test is then built from the changed input, and Calc gets the changed calculation.
 * Calc has to run before the rating or the note is read. The scripted host stands in for the user
 * and the file system, so the trace test can answer questions and read back what was written.
 */
#include "clsPerformance.h"

#include <gtest/gtest.h>

#include "FloorTest.h"
#include "platform/testing/ScriptedHost.h"

namespace selvara {
namespace {

// A glued floor on I-joists of 16 ft, 16 in apart, with 3/4 in sheathing.
struct Floor {
    FloorInput input;
    FloorCalculation calculation;
    Floor() {
        input.Spans = {192};
        input.Joist = gluedJoist;
        input.Sheathing = {4, "24 oc (23/32\", 3/4\")"};
        // The spacing is in feet, 16 / 12 = 1.333; without the f the division would be one of
        // integers and give 1.
        calculation.Tributary = 16 / 12.0f;
        calculation.Series = "Vek-I 60";
    }
};

class Performance : public testing::Test {
protected:
    // Has to be declared before the services, which are built from it; members are initialised in
    // the order of their declaration.
    platform::ScriptedHost host;
    Services services{host};
};

// The ratings were worked out from the formulas apart from this program.
TEST_F(Performance, RatesFloors) {
    struct Case {
        const char* name;
        // A plain function pointer is enough because the lambdas capture nothing; what they change
        // is the floor handed to them.
        void (*change)(Floor&);
        double rating;
    };
    // Each case departs from the first, so the differences show what one choice does: nailing
    // without glue takes 7.381 down to 5.589, and a gypsum ceiling down to 7.200.
    const Case cases[] = {
        {"as it is", [](Floor&) {}, 7.381},
        {"nailed", [](Floor& floor) { floor.input.Joist.GluedFloor = false; }, 5.589},
        {"lightweight topping", [](Floor& floor) { floor.input.Topping.Code = 1; }, 5.607},
        {"gypsum ceiling", [](Floor& floor) { floor.input.Ceiling.Code = 1; }, 7.200},
        {"gypsum ceiling and blocking",
         [](Floor& floor) {
             // The ceiling is set again here because each case starts from a new floor; blocking
             // then lifts 7.200 to 7.792.
             floor.input.Ceiling.Code = 1;
             floor.input.Bridging = {1, "1 Row Blocking"};
         },
         7.792},
        {"on a beam at one end", [](Floor& floor) { floor.calculation.BeamSupport = 2; }, 7.072},
        {"two spans",
         [](Floor& floor) {
             floor.input.Spans = {192, 192};
         },
         8.709},
        {"no better for a short span behind",
         [](Floor& floor) {
             // The rating stays at the 8.709 of two equal spans, although the second is 72 in
             // shorter.
             floor.input.Spans = {192, 120};
         },
         8.709},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        Floor floor;
        c.change(floor);
        clsPerformance performance(services, floor.input);
        // A failed check answers with a text too, so this alone does not prove a rating; the next
        // line does, as a failure leaves 0.
        EXPECT_NE(performance.Calc(floor.calculation), "");
        EXPECT_NEAR(performance.Rating(), c.rating, 0.005);
    }
}

TEST_F(Performance, TellsWhatTheRatingRestsOn) {
    struct Case {
        const char* name;
        void (*change)(Floor&);
        const char* basis;
    };
    // The second case gives the name None but leaves the codes alone, and must read just like a
    // floor without these choices.
    const Case cases[] = {
        {"nothing but the deck", [](Floor&) {},
         "24 oc (23/32\", 3/4\") sheathing, glued and nailed, simple span, rigid supports"},
        {"choices of none",
         [](Floor& floor) { floor.input.Topping.Name = floor.input.Ceiling.Name = "None"; },
         "24 oc (23/32\", 3/4\") sheathing, glued and nailed, simple span, rigid supports"},
        {"all there is",
         [](Floor& floor) {
             floor.input.Spans = {192, 150};
             floor.input.Joist.GluedFloor = false;
             floor.input.Topping = {1, "Concrete"};
             floor.input.Ceiling = {1, "Gypsum"};
             floor.input.Bridging = {1, "1 Row Blocking"};
             floor.calculation.BeamSupport = 1;
         },
         "24 oc (23/32\", 3/4\") sheathing, nailed only, Concrete topping, 1 Row Blocking, Gypsum ceiling, "
         "continuous spans, flexible support"},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        Floor floor;
        c.change(floor);
        clsPerformance performance(services, floor.input);
        // The whole sentence is compared, which also pins the order of its parts: topping,
        // blocking, ceiling, spans, supports.
        EXPECT_EQ(performance.Calc(floor.calculation),
                  std::string("Performance rating is based on: ") + c.basis +
                      ". Selvara has not performed a structural analysis of the sheathing.");
    }
}

TEST_F(Performance, RatesNothingThatItCannotCheck) {
    struct Case {
        const char* name;
        void (*change)(Floor&);
    };
    // Each case spoils a single value of a floor that can otherwise be rated, so the refusal can
    // have no other cause.
    const Case cases[] = {
        {"no span", [](Floor& floor) { floor.input.Spans.clear(); }},
        {"no sheathing", [](Floor& floor) { floor.input.Sheathing.Code = 0; }},
        {"an unknown ceiling", [](Floor& floor) { floor.input.Ceiling.Code = 3; }},
        {"no shear stiffness", [](Floor& floor) { floor.input.Joist.Ky = 0; }},
        {"no spacing", [](Floor& floor) { floor.calculation.Tributary = 0; }},
        {"an open-web truss", [](Floor& floor) { floor.calculation.Series = "Vek-QW"; }},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        Floor floor;
        c.change(floor);
        clsPerformance performance(services, floor.input);
        EXPECT_EQ(performance.Calc(floor.calculation), "Cannot check performance.");
        EXPECT_EQ(performance.Rating(), 0);
        // The refusal is only returned; it is not kept as the note.
        EXPECT_EQ(performance.Note(), "");
    }
}

TEST_F(Performance, AddsItsTraceToAFileOnRequest) {
    host.arguments = "Selvara /V";
    // Two answers serve three calculations: the first writes the file, the second declines, and
    // the third must not ask.
    host.answers = {platform::answerYes, platform::answerNo};
    Floor floor;
    clsPerformance performance(services, floor.input);
    performance.Calc(floor.calculation);
    const platform::Path file = host.folder(platform::Folder::documents) / "Vib_out.txt";
    const std::string trace = platform::readFile(file);
    EXPECT_NE(trace.find("EIeff=443.98"), std::string::npos) << trace;
    // The number is cut short on purpose: further decimals may follow 15.5.
    EXPECT_NE(trace.find("\nFrequency\t15.5"), std::string::npos) << trace;
    for (const char* lines : {"\nDEFLECTION\nA\t", "\nACCELERATION\nNeutral axis\t"})
        EXPECT_NE(trace.find(lines), std::string::npos) << trace;
    performance.Calc(floor.calculation);
    // This path begins with the letters of the switch, /v, but must not be taken for it.
    host.arguments = "/var/Vostrel/Job.qzd";
    performance.Calc(floor.calculation);
    EXPECT_EQ(host.asked.size(), 2u);
    // Neither the declined request nor the run without the switch may have added to the file.
    EXPECT_EQ(platform::readFile(file), trace);
}

}  // namespace
}  // namespace selvara
