/*
 * Sends whole members through RunDesign and checks what a client gets back: status, messages,
 * ratios, reactions and deflections. run builds the member from a ClientTruss, lets an optional
 * Change alter it and returns the status; without arguments it sends the current member again. The
 * helpers read the output of the latest run, so a value that is needed later has to be copied
 * before the next one. Some tests alter the installed databases between runs. A status of
 * trussDesigned does not say that the truss passes; that is what works() is for.
 */
#include "ServerTest.h"
#include "platform/testing/SmallDisk.h"

namespace trelvapi {
namespace {

using namespace mirevo;

class Processor : public ServerTest {
protected:
    // Any part of a constraint's text will do, so a few telling words are enough.
    void expectConstraint(const std::string& words) const {
        EXPECT_NE(constraints().find(words), std::string::npos) << shown();
    }
    // Answers the first check of this type, counting from 1. Without one the answer is 0, so a
    // test that expects a ratio above some limit fails when the check is missing.
    float ratioOf(CriticalCheckType type) const {
        for (int index = 1; index <= output().CriticalDesignChecks_Count(); ++index) {
            const auto check = output().GetCriticalDesignCheckByIndex(index);
            if (check->CheckType == type) return check->Ratio;
        }
        return 0;
    }
    // Combinations count from 1, and the span is a Loc_ constant. The arrays in the result are
    // indexed by that constant again, which is why callers name it twice.
    std::shared_ptr<PatternDesignValue> deflections(int combination, int span) const {
        return output().GetLoadCombinationDesignValueByIndex(combination)->GetSpanDesignValueByIndex(span);
    }
};

const ClientTruss trussA{.span = 281, .clearSpan = true};

TEST_F(Processor, DesignsAGivenTruss) {
    ASSERT_EQ(run(trussA, [](Member& m) { m.Settings()->DoAlternateDeflectionCheck = true; }), 0) << shown();
    EXPECT_TRUE(works()) << shown();
    EXPECT_NEAR(output().CriticalComponentPercent, 0.94, 0.03);
    // The pin check governs this truss, so its ratio is the overall one.
    EXPECT_NEAR(ratioOf(ChkPin), output().CriticalComponentPercent, 0.0001);
    // The full reaction at one support, 359 + 958 = 1317 lb, over 3000 lb.
    EXPECT_NEAR(output().BearingClipCapacity(), 1317 / 3000.0, 0.01);
    // Each pin stands 1.25 in inside the clear span: 281 - 2 * 1.25 = 278.5 in.
    EXPECT_NEAR(member->MainDesignSpan, 278.5, 0.001);
    EXPECT_EQ(member->Products(1)->GetBearingDesc(QW_Right), "Chord clip");
    EXPECT_EQ(output().PricingLoad, 110);
    EXPECT_TRUE(messageWithID(performanceCarrier)->Ignore);
    EXPECT_EQ(output().NetUplift[QW_Left].Value, 0);
    EXPECT_EQ(output().BottomChordBraceSpacing, 0) << "nothing compresses the bottom chord";

    // 287.5 in of chord under 80 and 30 plf; dead load alone, then with the live load.
    ASSERT_EQ(output().LoadCombinationDesignValues_Count(), 2);
    // Each support takes half the chord: 30 / 12 * 287.5 / 2 = 359 lb of dead load and 80 / 12 *
    // 287.5 / 2 = 958 lb of live load. The smallest reaction is the dead load alone, the largest
    // has both.
    for (const int support : {1, 2}) {
        EXPECT_ABOUT(smallestReaction(support).total, 359);
        EXPECT_EQ(smallestReaction(support).duration, LC_Dead);
        EXPECT_ABOUT(largestReaction(support).total, 359 + 958);
        EXPECT_ABOUT(largestReaction(support).live, 958);
    }
    const double total = deflections(2, Loc_MainSpan)->TotalLoadDeflectionPos[Loc_MainSpan];
    EXPECT_NEAR(total, 0.7, 0.15);
    // Deflection grows in proportion to the load, and the live load is 80 of 110 plf, the same
    // share as 40 of 55.
    EXPECT_ABOUT(deflections(2, Loc_MainSpan)->LiveLoadDeflectionPos[Loc_MainSpan], total * 40 / 55);
    EXPECT_EQ(output().AlternateDeflection_MainSpan, total);
}

// The end pieces are all that the cheapest grade does not carry.
TEST_F(Processor, ChoosesAChordGradeThatCarriesTheEndPieces) {
    EXPECT_EQ(run({.span = 144, .bearing = QW_Bottom, .depths = {18}}), 0);
    EXPECT_TRUE(works()) << shown();
}

// Wind of 15 lb/in lifts 240 in at the level of strength, against 0.6 of the dead load.
TEST_F(Processor, TellsWhatWindLiftsAndHowItsBottomChordIsBraced) {
    ASSERT_EQ(run({.span = 240, .application = 0, .live = 20},
                  [](Member& m) {
                      addLoad(m, {LT_Distributed, 0, 240, 0, -15, LC_Wind});
                  }),
              0);
    // The first combination holds the dead load alone.
    const double dead = reactions(QW_Left).front().total;
    EXPECT_EQ(output().NetUplift[QW_Left].LoadDurationClass, LC_Wind);
    // The wind lifts 15 * 240 / 2 = 1800 lb at each support, of which 0.6 counts: 1080 lb. The
    // value has a sign, and the dead load that holds the truss down is the positive part.
    EXPECT_NEAR(output().NetUplift[QW_Left].Value, 0.6 * dead - 0.6 * 15 * 240 / 2, 1);
    EXPECT_GT(output().BottomChordBraceSpacing, 24);
    EXPECT_LT(output().BottomChordBraceSpacing, 50 * 3.5);
}

TEST_F(Processor, LeavesNothingOfOneRequestToTheNext) {
    ASSERT_EQ(run(trussA), 0);
    // Kept so that the very same member can be sent again, with its old results still in it.
    const auto first = member;
    const auto results = [&] {
        return std::tuple{output().CriticalComponentPercent, shown(), largestReaction(1).total,
                          output().LoadCombinationDesignValues_Count()};
    };
    const auto before = results();
    EXPECT_FALSE(engine.JobPreparationActive || engine.services.flags.AutomationInputFlag);
    EXPECT_EQ(engine.job.JobFileName, "");
    EXPECT_TRUE(std::filesystem::is_empty(scratch.path()));

    // Differs from trussA in profile, series, overhang and loads, so that anything left behind by
    // it could show in the results of the next run.
    run({.leftOverhang = 30, .profile = Pitched, .rise = 10, .series = {QW_N}, .application = SysT_Roof},
        [](Member& m) { addRoamingLoad(m, 300); });
    member = first;
    ASSERT_EQ(run(), 0);
    // Compared for equality, without a tolerance: the same input has to give the same numbers.
    EXPECT_EQ(results(), before);
}

TEST_F(Processor, FindsWhatAUserHasChangedWithTheNextTruss) {
    // The engine is not started again between these runs, so each request has to read the changed
    // tables for itself.
    for (const int rows : {1, 2}) {
        host.change("DEFAULTS_QW.MDB", "UPDATE BridgingRowCount SET [Row Count] = " + std::to_string(rows));
        ASSERT_EQ(run(trussA), 0);
        EXPECT_EQ(engine.records.design.Bridging.NumberBridgingRows, rows);
    }
    // Lowers the value in every row, so no chord material is left that could carry the truss.
    host.change("PROPERTY_QW.MDB", "UPDATE ChordMaterial SET Fb = 1");
    run(trussA);
    EXPECT_FALSE(works());
}

TEST_F(Processor, GivesTheDeflectionOfAnOverhangAtItsOwnEnd) {
    ASSERT_EQ(run({.rightOverhang = 36}), 0) << shown();
    // The load on the span turns the tip upward.
    EXPECT_LT(deflections(1, Loc_RighCant)->TotalLoadDeflectionNeg[Loc_RighCant], -0.01);
    // There is no overhang at the left, so its deflection is exactly 0.
    EXPECT_EQ(deflections(1, Loc_LeftCant)->TotalLoadDeflectionNeg[Loc_LeftCant], 0);
    // 36 in from the tip to the middle of the support, 2.75 in to its inner face and 1.25 in to
    // the pin make 40 in.
    EXPECT_NEAR(member->RightOverhangDesignSpan, 36 + 5.5 / 2 + 1.25, 0.001);  // to the inner pin
}

// One of them only gets a layout that is divided from its other end.
TEST_F(Processor, JudgesATrussAndItsMirrorImageAlike) {
    ByEnd<float> use;
    for (const End end : bothEnds) {
        const bool atLeft = end == End::left;
        run({.span = 216,
             .leftOverhang = atLeft ? 52.0 : 0,
             .rightOverhang = atLeft ? 0 : 52.0,
             .profile = Pitched,
             .rise = 16.8,
             .depths = {26},
             .application = 0});
        EXPECT_TRUE(works()) << shown();
        // The support beside the overhang also carries the 52 in beyond it, hence the wide margin.
        EXPECT_GT(largestReaction(numberOf(end)).total, 1.5 * largestReaction(numberOf(other(end))).total);
        const int overhang = atLeft ? Loc_LeftCant : Loc_RighCant;
        EXPECT_LT(deflections(1, overhang)->TotalLoadDeflectionNeg[overhang], -0.001);
        // Copied, because the run for the other end replaces the output.
        use[end] = output().CriticalComponentPercent;
    }
    EXPECT_NEAR(use[End::left], use[End::right], 0.01);
}

// A first run with the load fixed at the tip gives the expected values. In the second run the same
// weight roams, and the design has to find that worst place by itself. The overhang of 60 in gets
// 200 lb and that of 14 in gets 100 lb, each at both ends.
TEST_F(Processor, FollowsARoamingLoadToTheTipOfAnOverhang) {
    for (const double overhang : {60, 14}) {
        for (const End end : bothEnds) {
            const bool atLeft = end == End::left;
            const ClientTruss truss{.leftOverhang = atLeft ? overhang : 0,
                                    .rightOverhang = atLeft ? 0 : overhang};
            const double pounds = overhang > 24 ? 200 : 100;
            // The largest over all combinations, because the one that has the load at the tip need
            // not have the same number in both runs.
            const auto sag = [&] {
                const int side = atLeft ? Loc_LeftCant : Loc_RighCant;
                double most = 0;
                for (int index = 1; index <= output().LoadCombinationDesignValues_Count(); ++index)
                    most = std::max(most, deflections(index, side)->TotalLoadDeflectionPos[side]);
                return most;
            };
            // Places count from the left end of the chord: the left tip is at 0, the right one at
            // 240 + 60 = 300 or 240 + 14 = 254 in.
            run(truss,
                [&](Member& m) { addLoad(m, {.from = atLeft ? 0.0 : 240 + overhang, .dead = pounds}); });
            const double bearing = largestReaction(numberOf(end)).total,
                         held = smallestReaction(numberOf(other(end))).total, lowered = sag();

            run(truss, [&](Member& m) { addRoamingLoad(m, pounds); });
            EXPECT_ABOUT(largestReaction(numberOf(end)).total, bearing);
            EXPECT_ABOUT(smallestReaction(numberOf(other(end))).total, held);
            // Without this the next line could pass on two deflections of 0.
            EXPECT_GT(lowered, 0.01);
            EXPECT_NEAR(sag(), lowered, 0.02);  // the chords may have got other grades
        }
    }
}

// A beam with an overhang of b = 18 - 5.5 / 2 + 5.5 + 1.25 in beyond its bearing pin, under 110 lb/ft: the
// lever arm adds b / L of a load at the tip to the near support, and takes it from the far one.
TEST_F(Processor, CarriesAShortOverhangByItsTopChordAlone) {
    constexpr double pounds = 80, perInch = 110.0 / 12, b = 22;
    for (const End end : bothEnds) {
        const bool atLeft = end == End::left;
        const int near = numberOf(end), far = numberOf(other(end));
        const ClientTruss truss{.leftOverhang = atLeft ? 18.0 : 0, .rightOverhang = atLeft ? 0 : 18.0};
        ASSERT_EQ(run(truss), trussDesigned) << shown();
        EXPECT_TRUE(works()) << shown();
        EXPECT_NE(shown().find("The top chord alone carries the overhang"), std::string::npos);
        EXPECT_EQ(shown().find("exceeds the limit"), std::string::npos) << shown();  // 2 b / 480
        const double span = member->MainDesignSpan, bearing = largestReaction(near).total,
                     held = smallestReaction(far).total;
        // Moments about the far support: the load w on the length L + b gives w (L + b)^2 / (2 L)
        // at the near one, which is w (L / 2 + b + b^2 / (2 L)).
        EXPECT_NEAR(bearing, perInch * (span / 2 + b + b * b / (2 * span)), 1);
        EXPECT_NEAR(atLeft ? member->LeftOverhangDesignSpan : member->RightOverhangDesignSpan, b, 0.001);

        run(truss, [&](Member& m) { addLoad(m, {.from = atLeft ? 0.0 : 258, .dead = pounds}); });
        EXPECT_TRUE(works()) << shown();
        // If the span were 220 in, b / L would be 0.1: 80 lb at the tip would add 88 lb to the
        // near support and take 8 lb from the far one.
        EXPECT_NEAR(largestReaction(near).total - bearing, pounds * (1 + b / span), 0.5);
        EXPECT_NEAR(smallestReaction(far).total - held, -pounds * b / span, 0.5);
    }
}

TEST_F(Processor, RefusesALoadThatTheChordOfAnOverhangCannotCarry) {
    // No layout can pass here, so the search is kept short.
    host.stopwatchStep = 0.5;
    // The load stands at the tip, 240 + 12 = 252 in. The truss is designed all the same; only its
    // ratio and the constraint tell that it fails.
    ASSERT_EQ(run({.rightOverhang = 12}, [](Member& m) { addLoad(m, {.from = 252, .live = 300}); }),
              trussDesigned);
    expectConstraint("This truss does not pass:");
    expectConstraint("An overhang that is shorter");
    EXPECT_GT(ratioOf(ChkChord), 1.005);
}

// The longer one has room for webs.
TEST_F(Processor, ChoosesForEachOverhangHowItIsCarried) {
    ASSERT_EQ(run({.leftOverhang = 12, .rightOverhang = 48}), trussDesigned) << shown();
    EXPECT_TRUE(works()) << shown();
    // Cantilevers at both ends are tried first. The next pair changes only the shorter overhang,
    // here the 12 in at the left, and leaves the one of 48 in a cantilever.
    EXPECT_FALSE(input.LeftEnd.EndIsCantilevered());
    EXPECT_TRUE(input.RightEnd.EndIsCantilevered());

    // In both roofs the left overhang is the shorter one: 27 against 42 in, and 21 against 47 in.
    const ClientTruss roofs[] = {
        {.span = 277,
         .leftOverhang = 27,
         .rightOverhang = 42,
         .profile = Pitched,
         .rise = 8,
         .depths = {30},
         .spacings = {16},
         .application = 0,
         .dead = 17},
        {.span = 266,
         .leftOverhang = 21,
         .rightOverhang = 47,
         .profile = Tapered,
         .rise = 12,
         .depths = {28},
         .spacings = {19.2},
         .application = 0,
         .dead = 10},
    };
    for (const ClientTruss& roof : roofs) {
        SCOPED_TRACE(roof.span);
        EXPECT_EQ(run(roof), trussDesigned);
        EXPECT_TRUE(works()) << shown();
    }
}

// The search prefers a template with a panel fewer, which overloads an end of the top chord.
TEST_F(Processor, FallsBackOnTheLayoutThatARankingHasFound) {
    const ClientTruss roof{.span = 372,
                           .clearSpan = true,
                           .bearing = QW_Bottom,
                           .profile = Pitched,
                           .rise = 7.75,
                           .depths = {14},
                           .spacings = {16},
                           .application = SysT_Roof,
                           .dead = 10};
    run(roof, [](Member& m) {
        m.Settings()->CodeEdition = 2021;
        addRoamingLoad(m, 200);
    });
    // Which template was taken is not checked, only that the truss passes with it.
    EXPECT_TRUE(works()) << shown();
}

TEST_F(Processor, RefusesWithAReasonAndGoesOn) {
    // Comparisons such as < and > are false for NaN, so a check for too small or too large a value
    // does not catch it.
    const double noNumber = std::nan("");
    struct Case {
        const char* reason;
        Change change;
    };
    // Each change spoils the default truss in one respect, and the reason is a piece of the
    // message it must bring. The default truss has two loads of its own, so the first added one is
    // load 3, and its span is 240 in, so a load at 250 is off the chord. takeOptions removes the
    // 16 from an action, so 32 + 16 is refused as action 32. A quantity of 32768 is one more than
    // a signed 16-bit number holds.
    const Case cases[] = {
        {"building code 9", [](Member& m) { m.Settings()->BuildCode = 9; }},
        {"methodology 3", [](Member& m) { m.Settings()->DesignMeth = 3; }},
        {"the slope is not a number", [&](Member& m) { m.Settings()->MemberSlope = noNumber; }},
        {"the right end must bear", [](Member& m) { m.BearingLocation[QW_Right] = 0; }},
        {"left end is 0 wide", [](Member& m) { m.SupportWidth[QW_Left] = 0; }},
        {"from point 4", [](Member& m) { m.SpanReference[QW_Left] = 4; }},
        {"the span is 0", [](Member& m) { m.MainSpanLength = 0; }},
        {"the span is no number", [&](Member& m) { m.MainSpanLength = noNumber; }},
        {"overhang at the left end is -2", [](Member& m) { m.LeftOverhangLength = -2; }},
        {"profile 4", [](Member& m) { m.Products(1)->Profile = Cambered; }},
        {"ridge is 0", [](Member& m) { m.Products(1)->Profile = Pitched; }},
        {"the spacing is 0", [](Member& m) { m.Products(1)->TributaryWidth = 0; }},
        {"quantity is 32768", [](Member& m) { m.Products(1)->Quantity = 32768; }},
        {"series 14", [](Member& m) { m.Products(1)->Series = 14; }},
        {"series Vek-B", [](Member& m) { m.Products(1)->Series = QW_B; }},
        {"no display", [](Member& m) { m.Settings()->Action = apiSaveOnly + 16; }},
        {"action 32", [](Member& m) { m.Settings()->Action = 32 + 16; }},
        {"only on a level floor",
         [](Member& m) {
             // The two together are refused: on a level floor such a requirement is accepted, as
             // TheEndsOfATopChordChooseItsPanels shows.
             m.Settings()->ConcentratedLoadRequirement = 1000;
             m.Settings()->MemberSlope = 0.5;
         }},
        {"21 added loads",
         [](Member& m) {
             // They stand at 10 to 210 in, all on the span of 240 in, so only their number can be
             // the reason.
             for (int i = 1; i <= 21; ++i) addLoad(m, {.from = 10.0 * i, .dead = 5});
         }},
        {"load 3 is not a number", [&](Member& m) { addLoad(m, {.from = 60, .live = noNumber}); }},
        {"load 1 is not a number", [&](Member& m) { m.Loads(1)->StartMagnitudeLive = noNumber; }},
        {"not located on the chord", [](Member& m) { addLoad(m, {.from = 250, .dead = 100}); }},
        {"greater than Load End",
         [](Member& m) {
             addLoad(m, {LT_Distributed, 100, 50, 5});
         }},
        {"Maximum", [](Member& m) { m.MainSpanLength = 800; }},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.reason);
        EXPECT_EQ(run({}, c.change), trussNotDesigned);
        expectConstraint(c.reason);
        // A refused request must not leave results that a client could take for a design.
        EXPECT_EQ(output().LoadCombinationDesignValues_Count(), 0);
    }
    // Without a product there is no output to take a message, so the status is all that the client
    // gets.
    EXPECT_EQ(run({}, [](Member& m) { m.RemoveProduct(); }), platform::errIndex);
    // After all these refusals the same engine still has to design the unchanged truss.
    EXPECT_EQ(run({}), trussDesigned);
    EXPECT_TRUE(works()) << shown();
}

TEST_F(Processor, FindsALayoutForOrdinaryOverhangs) {
    struct Case {
        const char* name;
        ClientTruss truss;
    };
    // Each has one overhang, at the left. The first two bear on the bottom chord, so longEndPieces
    // is the only way besides a cantilever. The third bears on the top chord, where topChordAlone
    // comes before it.
    const Case cases[] = {
        {"no room for webs up to the tip of the bottom chord",
         {.leftOverhang = 26, .bearing = QW_Bottom, .depths = {40}}},
        {"main panels too long for a cantilever",
         {.span = 228, .leftOverhang = 12, .bearing = QW_Bottom, .series = {QW_N}, .depths = {12}}},
        {"only webs at a flat angle in panels up to the tip",
         {.span = 324,
          .leftOverhang = 30,
          .profile = Tapered,
          .rise = 14.8,
          .series = {QW_N},
          .depths = {12},
          .application = 0}},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        EXPECT_EQ(run(c.truss), trussDesigned);
        EXPECT_TRUE(works()) << shown();
    }
}

TEST_F(Processor, NamesAnOverhangThatLeavesNoRoomForItsWebs) {
    const ClientTruss roof{.span = 120,
                           .leftOverhang = 22,
                           .bearing = QW_Bottom,
                           .profile = Pitched,
                           .rise = 3,
                           .depths = {30},
                           .application = 0};
    // Here no layout fits at all, so the status itself is a failure, unlike that of an overloaded
    // truss, which is designed but does not pass.
    EXPECT_EQ(run(roof), trussNotDesigned);
    expectConstraint("An overhang that is shorter");
}

// The truss has a layout, and its top chord would break.
TEST_F(Processor, TellsThatALongOverhangIsTooHeavilyLoaded) {
    EXPECT_EQ(run({.span = 684, .leftOverhang = 196, .depths = {44}}), trussDesigned);
    expectConstraint("loaded above the capacity limit");
}

// The connector has no part in the ratio of the search.
TEST_F(Processor, FailsATrussByItsRidgeConnector) {
    const ClientTruss roof{.profile = Pitched, .rise = 10, .series = {QW_N}, .application = 0, .live = 20};
    const Change wind = [](Member& m) { addLoad(m, {LT_Distributed, 0, 240, 0, -10, LC_Wind}); };
    // The truss has to work first. Then only the connector's strength changes, so nothing else can
    // explain the failure.
    run(roof, wind);
    ASSERT_TRUE(works()) << shown();
    host.change("PROPERTY_QW.MDB", "UPDATE RidgeConnector SET [Tension Steel] = 100");
    run(roof, wind);
    expectConstraint("Ridge connection is overloaded");
    expectConstraint("This truss does not pass:");
}

TEST_F(Processor, RefusesASupportThatNoClipSuits) {
    // Empties the table for both ends; the message names the left one.
    host.change("PROPERTY_QW.MDB", "DELETE FROM BearingOption");
    EXPECT_EQ(run({}), trussNotDesigned);
    expectConstraint("No bearing clip of series Vek-T suits the support at the left end.");
    EXPECT_TRUE(messageWithID(noBearingClipMessage));
}

TEST_F(Processor, AnswersEveryRequestWithAFailedStart) {
    // Closed first, so that the start reads the installed files again and finds one of them gone.
    engine.CloseAll();
    std::filesystem::remove(host.installedFile("PROPERTY_QW.MDB"));
    engine.start();
    for (int request = 1; request <= 2; ++request) {
        EXPECT_EQ(run({}), trussNotDesigned);
        // RunDesign clears the output each time, so the failure is filed once for each request and
        // does not pile up.
        EXPECT_EQ(output().Messages_Count(), 1);
        expectConstraint("PROPERTY_QW.MDB");
    }
}

TEST_F(Processor, SaysWhatAFileMeansThatIsGoneSinceTheLastTruss) {
    ASSERT_EQ(run(trussA), 0);
    // The engine has started well and has designed a truss, so the missing file is only noticed
    // within the next request.
    std::filesystem::remove(host.installedFile("UOM_QW.MDB"));
    EXPECT_EQ(run(trussA), trussNotDesigned);
    expectConstraint(engine.services.texts.caption(TextId{31501}));
}

TEST_F(Processor, AnswersAnErrorWithItsNumber) {
    platform::writeFile(host.installedFile("DEFAULT_FILE_JOB.MDB"), "no job file at all");
    EXPECT_EQ(run({}), platform::errNotADatabase);
    expectConstraint("00000_PN.JOB");
    // A job that could not be made must leave nothing behind either.
    EXPECT_TRUE(std::filesystem::is_empty(scratch.path()));
}

TEST_F(Processor, SaysThatTheDiskIsFull) {
    // A named object, so that it lasts while the request runs.
    const platform::SmallDisk full(100);
    EXPECT_EQ(run({}), platform::errDisk);
    expectConstraint("the disk is full or fails.");
}

TEST_F(Processor, SaysWhyADesignedTrussDoesNotWork) {
    host.stopwatchStep = 0.5;  // a hopeless search soon runs out of time

    struct Case {
        const char* why;
        ClientTruss truss;
        // Left empty where the truss alone is enough to fail.
        Change change = {};
    };
    // The case of the special hardware has to stay last, because the two checks after the loop
    // read the output of the last run.
    const Case cases[] = {
        {"%: ", {.span = 281, .clearSpan = true, .live = 80}},
        {"Reaction at support",
         {.span = 120},
         [](Member& m) {
             // Together 3600 lb within the first inch of the chord, so nearly all of it goes to
             // the left support.
             for (const double place : {0.0, 0.5, 1.0}) addLoad(m, {.from = place, .live = 1200});
         }},

        {"Uplift on the bearing clip",
         {.span = 120, .depths = {20}, .application = 0, .live = 20},
         [](Member& m) {
             // Lifts 60 * 120 / 2 = 3600 lb at each support, of which 0.6 counts: 2160 lb, less
             // what the dead load holds down.
             addLoad(m, {LT_Distributed, 0, 120, 0, -60, LC_Wind});
         }},
        {"special hardware",
         {.span = 120},
         [](Member& m) { addLoad(m, {.from = 1, .dead = 600, .live = 1000}); }},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.why);
        EXPECT_EQ(run(c.truss, c.change), trussDesigned);
        expectConstraint("This truss does not pass:");
        expectConstraint(c.why);
    }
    EXPECT_TRUE(messageWithID(specialHardwareMessage));
    // The ratio stays below 1, so it is not the ratio that fails this truss.
    EXPECT_LT(output().CriticalComponentPercent, 1);
}

// The search rates only the panels, which carry this load with ease.
TEST_F(Processor, CountsTheEndPieceOfAnOverhangAmongTheChords) {
    host.stopwatchStep = 0.5;
    // The load stands at 0, the tip of the overhang, so it bends the end piece and not a panel.
    ASSERT_EQ(run({.leftOverhang = 24}, [](Member& m) { addLoad(m, {.from = 0, .live = 900}); }),
              trussDesigned);
    expectConstraint("This truss does not pass:");
    EXPECT_GT(ratioOf(ChkChord), 1.2);
    // The overall ratio may not be less than that of the chords; the small margin allows for
    // rounding.
    EXPECT_GE(output().CriticalComponentPercent, ratioOf(ChkChord) - 0.0001);
}

TEST_F(Processor, TakesTheOptionBitsAndNamesTheChordsForLoadTables) {
    // Of the three option bits only 16 asks for something, the search of all layouts. All of them
    // have to be gone from the action afterwards.
    ASSERT_EQ(run(trussA, [](Member& m) { m.Settings()->Action = apiLoadTables + 4 + 8 + 16; }), 0);
    EXPECT_EQ(member->Settings()->Action, apiLoadTables);
    EXPECT_TRUE(engine.options.SearchAllLayouts);
    // designBest has the chord grades written for this action only.
    EXPECT_TRUE(output().GetMessageByIndex(1)->MessageString.starts_with("@LoadTables:2")) << shown();
}

// The longest panels that carry the floor leave its top chord free ends that break under 2,000 lb.
TEST_F(Processor, TheEndsOfATopChordChooseItsPanels) {
    const ClientTruss floor{.span = 276, .bearing = QW_Bottom, .depths = {18}, .live = 50};
    // The floor is level, so the requirement is accepted; with a slope it would be refused.
    ASSERT_EQ(run(floor, [](Member& m) { m.Settings()->ConcentratedLoadRequirement = 2000; }), 0);
    EXPECT_TRUE(works()) << shown();
}

}  // namespace
}  // namespace trelvapi
