/*
 * Designs the sample truss, then overwrites single results in the shared run and judges again, to
 * see the ways to fail and the words given for them. Because design() comes first, it is the
 * changed value that turns a working truss into a failing one. The later tests look at the
 * attempt, the load places and the capacity limit.
 */
#include "Verdict.h"

#include "DesignTest.h"
#include "GivingUp.h"
#include "truss/records/ModelQuestions.h"

namespace trelvapi {
namespace {

using VerdictOnTheSample = DesignTest<Fixture::sample>;

TEST_F(VerdictOnTheSample, FailsByAReasonAloneThoughEveryPartIsStrongEnough) {
    design();
    const mirevo::Output noMessages;
    ASSERT_TRUE(judgeDesign(context(), noMessages).works);

    const auto expectToFailBy = [&](const std::string& reason) {
        const Verdict verdict = judgeDesign(context(), noMessages);
        EXPECT_FALSE(verdict.works) << reason;
        // The reason has to be number 1 and come last, which shows that no other numbered reason
        // and no further line goes with it.
        EXPECT_TRUE(whyItFails(context(), verdict).words.ends_with("\r\n1. " + reason)) << reason;
    };
    run.mesh.bearings.BearingFailureFlag = true;
    expectToFailBy("A chord ends too close to its last pin, or a bearing clip does not fit.");

    // Put back, or the next reason would not stand alone.
    run.mesh.bearings.BearingFailureFlag = false;
    form.chkQuillory.Value = 1;
    expectToFailBy("The truss was designed with the special end option.");
}

TEST_F(VerdictOnTheSample, NamesWhatTheChecksOfItsPartsDoNotKnow) {
    design();
    mirevo::Output messages;
    const auto expectToSay = [&](const std::string& reasons) {
        const Verdict verdict = judgeDesign(context(), messages);
        EXPECT_FALSE(verdict.works) << reasons;
        EXPECT_EQ(whyItFails(context(), verdict).words, text(99004) + "\r\n" + reasons);
    };
    // Fails the truss without a text of its own, so the words can come only from the vibration.
    run.mesh.model.DesignPasses = false;
    run.TrussVibration.emplace().CouldNotBeChecked = true;
    expectToSay("Cannot check vibration.");

    run.control.controlling = {.percent = 110, .part = TrussPart::vibration};
    // A second emplace makes a new result and so clears CouldNotBeChecked, which would otherwise
    // be answered before the rating is read.
    run.TrussVibration.emplace().Criterion.Rating = 1.1;
    expectToSay(
        "The truss is strong enough, but its floor vibrates too much: it is at 110% of the vibration "
        "criterion.");

    run.mesh.model.DesignPasses = true;
    run.control.controlling.reset();
    run.TrussVibration.reset();
    run.mesh.obstacle = MeshObstacle::drill;
    expectToSay("The panel layout cannot be built.");

    run.mesh.obstacle.reset();
    run.findings.warnings = {{"No such clip", TextKind{.ErrorType = mirevo::errtype_Constraint}}};
    expectToSay("No such clip");

    *messages.AddMessage() = {.MessageString = "Special hardware", .ErrorType = mirevo::errtype_Constraint};
    // The warning is still in place, yet the filed message is looked at first.
    expectToSay("Special hardware");
}

// Other panels may leave the chord a much shorter end, which then bends its last pin less, too.
TEST_F(VerdictOnTheSample, GivesNoTrussUpForTheEndsOfItsChords) {
    design();
    const auto comesNearWith = [&](double ofEndPiece, double atItsPin, double atNextPin) {
        const int pin = ChordEndPanelPoint(model, Segment::topLeft);
        run.tables.ChordExtensionResults[Chord::top][End::left] = {.MomentRatio = ofEndPiece / 100};
        run.use.PinPercent[pin] = atItsPin;
        run.use.PinPercent[pin + 2] = atNextPin;
        const Attempt attempt = judgeDesign(context(), {}).attempt();
        EXPECT_EQ(attempt.percent, std::max({ofEndPiece, atItsPin, atNextPin}));
        return comesNear(attempt);
    };
    // Without the chord end and its pin, 120 is left in the first case, which still counts as
    // near. In the second 140 remains, which does not, though its highest use is lower than the
    // 150 before.
    EXPECT_TRUE(comesNearWith(150, 140, 120));
    EXPECT_FALSE(comesNearWith(120, 120, 140));
}

// The concentrated load of a floor is one that may stand anywhere.
TEST_F(VerdictOnTheSample, RefusesADesignWhoseLoadsOnlyStoodWhereTheyWereEntered) {
    records.parameters.ConcentratedLoadRequirement = 300;
    design();
    ASSERT_TRUE(judgeDesign(context(), {}).works);
    // Analyses again with the loads as entered, which replaces the finished analysis of the
    // design.
    run.analysed = analyseLayout(context().loads(), run.loads);
    const Verdict verdict = judgeDesign(context(), {});
    EXPECT_FALSE(verdict.works);
    EXPECT_TRUE(
        holds(whyItFails(context(), verdict).words, "not checked with its loads at their worst places"));
}

TEST_F(VerdictOnTheSample, ComparesTheUseItselfWithItsLimit) {
    design();
    run.control.DesignCapacityLimit = 100;
    // Both would show as 100.0 with one decimal, but the unrounded values are compared with the
    // limit: 99.9966 is below 100 and works, 100.0034 does not.
    for (const auto& [percent, works] : {std::pair{99.9966, true}, {100.0034, false}}) {
        run.use.PanelPercent[31] = percent;
        judgeTrial(records.chords, run);
        EXPECT_EQ(judgeDesign(context(), {}).works, works) << percent;
    }
}

}  // namespace
}  // namespace trelvapi
