/*
 * Saves design cases on a candidate and checks which of them it keeps as governing and what its
 * getters and OK() then answer. The fixture selects a catalogue product, clears its controls and
 * stores one passing deflection, so that the cases a test adds decide the outcome. Order matters
 * in these tests: lighter cases are saved after heavier ones to show that they do not replace
 * them.
 */
#include "ProductsTest.h"
#include "clsProduct.h"
#include "platform/testing/ErrorOf.h"

namespace selvara {
namespace {

class CandidateControls : public CatalogueTest {
protected:
    CandidateControls() {
        candidate.Category("Vek-I");
        candidate.Item("210");
        candidate.ResetControls();
        candidate.DeflectionCriteria(360);
        candidate.SaveDeflectionControl({{.Share = 0.9}});
    }

    clsProduct candidate{properties};
};

// The moment's size over the allowable one decides: 1004 / 1000 = 1.004 passes and 1005 / 1000 =
// 1.005 already fails. An allowable moment of 0 fails once anything is applied.
TEST_F(CandidateControls, ACaseFailsFromHalfAPercentAboveItsLimit) {
    struct Case {
        const char* name;
        float applied, allowable;
        bool passes;
    };
    const Case cases[] = {
        {"just within the tolerance", 1004, 1000, true},
        {"at the tolerance", 1005, 1000, false},
        {"nothing is carried", 1, 0, false},
        {"negative moment", -1004, 1000, true},
        {"negative moment, too much", -1500, 1000, false},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        // The candidate goes into a second object and back, so the chosen product and its settings
        // have to survive two moves.
        clsProduct one = std::move(candidate);
        one.SaveMomentControl({.Applied = c.applied, .Allowable = c.allowable});
        EXPECT_EQ(one.OK(), c.passes);
        candidate = std::move(one);
        // Without the reset, a moment that failed in this round could still govern the next.
        candidate.ResetControls();
        candidate.SaveDeflectionControl({{.Share = 0.9}});
    }
}

TEST_F(CandidateControls, AnswersTheSavedCases) {
    EXPECT_EQ(candidate.DesignReaction(2), 0);
    EXPECT_EQ(candidate.ShearControl(), 3.402823e+38f);
    EXPECT_EQ(platform::errorOf([&] { candidate.MomentControl(1); }), platform::errIndex);

    // The last argument, false, files the case as an inner reaction, which is read back at index
    // 2. The end reaction keeps its share of 0, while this one uses 800 / 1000 = 0.8.
    candidate.SaveReactionControl({.LoadMask = 6,
                                   .LoadDuration = 1.15f,
                                   .LoadDurationID = 2,
                                   .LoadCombinationID = 7,
                                   .Applied = 800,
                                   .Allowable = 1000},
                                  false);
    EXPECT_EQ(candidate.ControlReaction(2), 800);
    EXPECT_EQ(candidate.DesignReaction(2), 1000);
    EXPECT_EQ(candidate.ControlReactionLoadMask(2), 6);
    EXPECT_EQ(candidate.ControlReactionLoadDurationID(2), 2);
    EXPECT_EQ(candidate.ControlLoadCombinationID(reactionControl, 2), 7);
    EXPECT_FLOAT_EQ(candidate.ReactionControl(false), 0.8f);
    EXPECT_EQ(candidate.PercentReactionControl(true), 0);
    EXPECT_EQ(platform::errorOf([&] { candidate.DesignReaction(3); }), platform::errIndex);

    candidate.SaveMomentControl({.Applied = -500, .Allowable = 1000});
    EXPECT_EQ(candidate.ControlMoment(2), -500);
    EXPECT_EQ(candidate.PercentMomentControl(-1), 0.5f);
}

TEST_F(CandidateControls, KeepTheWorstHole) {
    // Holes are compared by the size of the shear: 400 leaves hole 1 in place, an equal 500 moves
    // on to the later hole 3, and -900 counts as 900.
    const auto save = [&](float applied, std::int16_t hole) {
        candidate.SaveHoleShearControl(
            {.LoadDuration = 1, .Applied = applied, .Allowable = 1000, .HoleNumber = hole});
        return candidate.ControlHoleShearHoleNumber();
    };
    EXPECT_EQ(save(500, 1), 1);
    EXPECT_EQ(save(400, 2), 1);
    EXPECT_EQ(save(500, 3), 3);
    EXPECT_EQ(save(-900, 4), 4);
}

TEST_F(CandidateControls, TheMovementThatUsesMostOfItsLimitGoverns) {
    candidate.DeflectionCriteria(480, 600, 240);
    const auto save = [&](double live, double total, double shareOfTip) {
        candidate.SaveDeflectionControl(
            {{.MemberNumber = 1, .IsTip = true, .LLDesignValue = 999, .Share = shareOfTip},
             {.MemberNumber = 2,
              .LLDesignValue = live,
              .TLDesignValue = total,
              .Share = std::max(480 / live, 240 / total)}});
    };
    save(479.6, 240, 0.9);
    EXPECT_TRUE(candidate.ControlDeflection(1));
    EXPECT_FALSE(candidate.ControlDeflectionRecommended());
    // 480 / 478 = 1.0042 misses the limit for ControlDeflection but is below the 1.005 at which
    // OK() fails; the 480 / 477 = 1.0063 that follows is not.
    save(478, 239, 0.9);
    EXPECT_FALSE(candidate.ControlDeflection(1));
    EXPECT_TRUE(candidate.OK());  // within half a percent
    save(477, 240, 0.9);
    EXPECT_FALSE(candidate.OK());
    EXPECT_FALSE(candidate.hasFailingTip());
    // Member 2 now uses exactly its limit, so the tip's 1.01 governs and is reported as a failing
    // tip.
    save(480, 240, 1.01);
    EXPECT_FALSE(candidate.OK());
    EXPECT_TRUE(candidate.hasFailingTip());
}

TEST_F(CandidateControls, KeepTheLongestBearings) {
    candidate.SaveBearingControl({1.75f, 1.75f}, 1, true);
    candidate.SaveBearingControl({3.5f, 1.75f}, 1, true);
    candidate.SaveBearingControl({2, 0}, 1, true);
    // Each pair holds the length without and with web stiffeners, and each is kept at its own
    // maximum. Once noLengthApplies is saved for support 2, the plain 3.5 of the next case does
    // not bring a length back.
    candidate.SaveBearingControl({noLengthApplies, 5.25f}, 2, false);
    candidate.SaveBearingControl({3.5f, 3.5f}, 2, false);
    EXPECT_EQ(candidate.RequiredBearingLengths(1), "|3.50|-");
    EXPECT_EQ(candidate.RequiredBearingLengths(2), "|1.75|5.25");
    EXPECT_EQ(candidate.BearingLength(2), 5.25f);
    EXPECT_EQ(candidate.MinBrgLength(1), 3.5f);
    EXPECT_EQ(candidate.MinBrgLength(1, true), 1.75f);
    EXPECT_EQ(candidate.MinBrgLength(2), 3.4e+38f);
    EXPECT_TRUE(candidate.OK());

    candidate.SaveBearingControl({noLengthApplies, noLengthSuffices}, 3, true);
    EXPECT_EQ(candidate.RequiredBearingLengths(2), "|1.75|5.25|-");
    EXPECT_FALSE(candidate.OK());
    candidate.ResetBearingControl();
    EXPECT_TRUE(candidate.OK());
}

// Whatever the other end needs, and in whichever order the cases come.
TEST_F(CandidateControls, AnEndThatNeedsStiffenersInOneCaseNeedsThem) {
    const auto save = [&](BearingLengths lengths) {
        for (const int support : {1, 2}) candidate.SaveBearingControl(lengths, support, true);
    };
    save({3.25f, 1.75f});
    save({noLengthApplies, 2.5f});
    // The last case needs no stiffeners, but that must not undo the second one. The stiffened
    // length stays at the longest of 1.75, 2.5 and 0.
    save({2, 0});
    for (const int end : {1, 2}) {
        EXPECT_EQ(candidate.MinBrgLength(end), 3.4e+38f);
        EXPECT_EQ(candidate.MinBrgLength(end, true), 2.5f);
    }
}

TEST_F(CandidateControls, ReinforcedEndsAddUp) {
    // End 1 and then end 2 give 3, which stands for both, and 0 clears what was saved.
    for (const auto& [end, ends] : {std::pair{1, 1}, {2, 3}, {0, 0}}) {
        candidate.SaveReinforcedControl(end);
        EXPECT_EQ(candidate.ControlReinforcedEnd(), ends);
    }
}

}  // namespace
}  // namespace selvara
