/*
 * Checks the texts that a designer reads about a candidate, for an I-joist and for a solid beam
 * from the catalogue. Bearing lengths, shares and reinforcement are saved on the candidates first,
 * and the notes are then compared with the expected wording and separators. Saved cases add up
 * within a test, so later expectations include what earlier lines have saved.
 */
#include "ProductsTest.h"
#include "clsProduct.h"

namespace selvara {
namespace {

class CandidateNotes : public CatalogueTest {
protected:
    CandidateNotes() {
        for (clsProduct* one : {&joist, &beam}) {
            one->Category(one == &joist ? "Vek-I" : "ZQ..");
            one->Item(one == &joist ? "210" : "Kestrum");
            one->ResetControls();
        }
    }
    clsProduct joist{properties}, beam{properties};
    const BearingLengths failed{noLengthApplies, noLengthSuffices};
};

TEST_F(CandidateNotes, NameWhatTheSupportsNeed) {
    EXPECT_EQ(beam.ControlReactionNotes(0.5f), "");  // before any reaction
    // Both cases are for support 1: the last argument, not the number, decides between the end and
    // the intermediate note. A slope of -0.5 counts by its size.
    beam.SaveBearingControl(failed, 1, true);
    beam.SaveBearingControl(failed, 1, false);
    EXPECT_EQ(beam.ControlReactionNotes(-0.5f),
              "End reaction capacity exceeded.  Intermediate reaction capacity exceeded.  Sloped connections "
              "require "
              "additional consideration.  Support bearing length requirements must be checked separately.");

    // Lengths of 0 give no note, and a slope of exactly 0.25 is still level.
    joist.SaveBearingControl({0, 0}, 1, true);
    EXPECT_EQ(joist.ControlReactionNotes(0.25f), "");
    joist.ReinforcedOH(2);
    joist.SaveReinforcedControl(3);
    EXPECT_EQ(
        joist.ControlReactionNotes(0),
        "Joist capacities shown are with reinforcement. See Vostrel™ Vek-I™ joist literature for capacities "
        "without reinforcement.  Reinforce both cantilevers both sides per Vostrel™ Installation Detail "
        "F10.");
    // With 0 for the ends, the name of the cantilevers drops out of the sentence and the sides
    // remain.
    joist.SaveReinforcedControl(0);
    EXPECT_TRUE(joist.ControlReactionNotes(0).ends_with(
        "  Reinforce both sides per Vostrel™ Installation Detail F10."));
}

// Up to 1080 lb at an end, and 2160 lb inside, the joist needs 1.75 and 3.5 in.
TEST_F(CandidateNotes, TellWhichBearingsAJoistCountsOn) {
    const auto save = [&](float reaction, int support, bool exterior) {
        // AllowableReaction updates the lengths it is handed, so they start at 0 here, and the
        // candidate itself keeps the longest over the calls.
        BearingLengths lengths{};
        joist.AllowableReaction({.ExteriorSupport = exterior}, reaction, 1, 0, lengths);
        joist.SaveBearingControl(lengths, support, exterior);
    };
    save(1000, 1, true);
    EXPECT_EQ(joist.ControlReactionNotes(0), "End bearing length required is 1.75 in");
    save(2100, 2, false);
    EXPECT_EQ(joist.ControlReactionNotes(0),
              "End bearing length required is 1.75 in.  Intermediate bearing length required is 3.5 in");
    // 1190 is above the 1080 that the short end bearing carries, so a longer one is needed. 2860
    // is too much for the inner bearings without stiffeners.
    save(1190, 4, true);
    save(2860, 3, false);
    EXPECT_EQ(joist.ControlReactionNotes(0),
              "End bearing length required is 2.62 in.  Intermediate bearing length required is 4.37 in with "
              "web stiffeners");
}

TEST_F(CandidateNotes, ListTheChecksThatFail) {
    joist.SaveBearingControl(failed, 1, true);
    joist.SaveReactionControl({.Applied = 1052.3f, .Allowable = 1000}, true);
    joist.SaveBearingControl(failed, 1, false);
    // The inner reaction uses 980 / 1000 = 0.98, so it is listed for its failed bearing and
    // without a percentage. Shear at 1.004 stays off the list.
    joist.SaveReactionControl({.Applied = 980, .Allowable = 1000}, false);
    joist.SaveShearControl({.Applied = 1004, .Allowable = 1000});
    joist.SaveMomentControl({.Applied = -1500, .Allowable = 1000});
    joist.SaveHoleShearControl({.LoadDuration = 1, .Applied = 2000, .Allowable = 1000});
    EXPECT_EQ(joist.OverStressedMsg(),
              "End Reaction 105%\r\nIntermediate Reaction capacity exceeded.\r\nNegative Moment 150%\r\n"
              "Shear @ Holes 200%\r\n");
    EXPECT_EQ(beam.OverStressedMsg(), "");
    EXPECT_TRUE(
        clsProduct(properties).OverStressedMsg().starts_with("A feasible beam design meeting the selected"));
}

TEST_F(CandidateNotes, NameTheCheckLoadAndThePlies) {
    EXPECT_EQ(joist.BasicLoadNotes(), "");
    const std::string note =
        "Joist design includes consideration for a 250 lb load distributed over a 30\" square area and all "
        "live loads removed.";
    joist.BasicLoad(250, false);
    EXPECT_EQ(joist.BasicLoadNotes(), note);
    joist.BasicLoad(250, true);
    EXPECT_EQ(joist.BasicLoadNotes(), note + " One joist carries half of it.");
    EXPECT_EQ(joist.MultipleNote(), "");
    joist.Multiple(2);
    EXPECT_EQ(joist.MultipleNote(), "Connect multiple ply members per Vostrel™ Installation Guidelines.");
}

}  // namespace
}  // namespace selvara
