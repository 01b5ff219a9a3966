// The way of a truss from its record to its results, with a server whose answers are made up.
#include "DesignCommand.h"
#include "TrussWorkspaceTest.h"
#include "member/editing/HangerEdits.h"
#include "member/editing/ProductEdits.h"
#include "member/trussbridge/MadeUpServer.h"
#include "platform/Numbers.h"

namespace selvara {
namespace {

// The constructor hands answer to the made-up server, and the tests assign to it afterwards, often
// several times in one test. A new design therefore meets whatever answer holds at that moment.
class TrussResults : public TrussWorkspaceTest {
protected:
    TrussResults() { services.trussServer = MadeUpServer::source(answer); }

    // Ranks the depths in their order, in the first series and at the first spacing.
    static std::int32_t rankDepths(mirevo::Member& member) {
        const mirevo::Product& first = *member.Products(1);
        // With a single depth nothing is ranked and the truss is merely designed. A search over
        // three depths adds items ranked 10, 20 and 30; the later run for one chosen row adds
        // none.
        for (int i = 1; member.Depths_Count() > 1 && i <= member.Depths_Count(); ++i) {
            const mirevo::DepthSet depths = *member.Depths(i);
            member.Output()->Optimized_AddItem({10.0 * i, first.Series, depths.LeftEndDepth,
                                                depths.RightEndDepth, depths.RidgeDepth,
                                                first.TributaryWidth});
        }
        return workingTruss(member);
    }

    MadeUpServer::Answer answer = rankDepths;
};

// The hanger is set both in the record and in the output. The design of a truss has to empty what
// is printed but leave the record's name alone.
TEST_F(TrussResults, TheHangersOfAJoistAreNoneOfATruss) {
    record().HangerName[0] = workspace.document().OutputData().HangerModelLeft = "HX-1";
    ASSERT_TRUE(designMember(workspace));
    EXPECT_EQ(printedHanger(workspace.document().OutputData(), leftEnd), "")
        << "its sheet would keep room for it";
    EXPECT_EQ(record().HangerName[0], "HX-1") << "it may be a joist again";
}

TEST_F(TrussResults, WhatIsLeftOpenIsChosenFromAllOnOffer) {
    usePitchedRoof();
    record().Product = "";
    // An empty product and zeros for depth and spacing leave all three open, so the server must be
    // offered the full range of each.
    record().Depth = record().Tributary = 0;
    answer = [](mirevo::Member& member) {
        EXPECT_EQ(member.Products_Count(), 2);
        EXPECT_EQ(member.TributaryWidthCount(), 6);
        // The ridge of the fixture's roof lies 5 in above the ends, so the last set is 42 at both
        // ends and 42 + 5 = 47 at the ridge.
        EXPECT_EQ(member.Depths(member.Depths_Count()), (mirevo::DepthSet{42, 42, 47}));  // 48 is the deepest
        return rankDepths(member);
    };
    workspace.document().design();  // without the lists of the window
    // The ranking holds one series at one spacing, so the count follows the depths and is not
    // multiplied by the 2 products and 6 spacings on offer.
    EXPECT_EQ(design().ProductCount(), 16);
    EXPECT_TRUE(design().OK());
}

// With a clear span, 3.5 in are added at either end: 240 + 2 * 3.5 = 247. The load entered at 5 ft
// moves by the left one: 60 + 3.5 = 63.5.
TEST_F(TrussResults, AClearSpanGetsNoAllowancesOfAJoist) {
    record().ClearSpan = true;
    record().Loading.Append({.TypeCode = "P", .StartingDL = 200, .StartLocation = 5});
    answer = [](mirevo::Member& member) {
        EXPECT_EQ(member.MainSpanLength, 247);
        EXPECT_EQ(member.Loads(4)->StartLocation(), 63.5);
        return workingTruss(member);
    };
    EXPECT_TRUE(designMember(workspace)) << told();
}

// L / 360 of 240 in are 0.667 in.
TEST_F(TrussResults, TheFirstRowThatDeflectsNoMoreThanItMayIsChosen) {
    // The trials are the deflections in the ranking of the search, the designs those of the full
    // run for a row. In the third case row 1 passes its trial with 0.66, but its design in run 2
    // gives 0.69, above 0.667, so run 3 designs row 2. In the fifth case row 1 fails in the same
    // way and no other trial passes, so run 3 returns to row 0.
    struct Case {
        const char* name;
        std::vector<double> trials, designs;  // the deflection of each row
        int chosen, runs;
        std::string rows;  // whether they keep the limit, as far as it is known
        int weak = -1;     // the row whose design carries too much
    };
    // The search also brings the design of the first row, which is why a choice of row 0 can end
    // after one run. A trial of 0 counts as not known: in the last case row 0 gets its minus from
    // its design of 0.8, while row 1 stays a question mark.
    const Case cases[] = {
        {"the first one", {0.5, 0.9, 0.4}, {0.5, 0.9, 0.4}, 0, 1, "+-+"},
        {"the first whose trial does", {0.8, 0.7, 0.6, 0.4}, {0.8, 0.7, 0.6, 0.4}, 2, 2, "--++"},
        {"the first whose design does too", {0.8, 0.66, 0.6}, {0.8, 0.69, 0.6}, 2, 3, "--+"},
        {"the first whose design is strong enough", {0.8, 0.6, 0.5}, {0.8, 0.6, 0.5}, 2, 3, "-++", 1},
        {"the first of all when none does", {0.8, 0.66, 0.9}, {0.8, 0.69, 0.9}, 0, 3, "---"},
        {"and when nothing is known of the others", {0, 0}, {0.8, 0.4}, 0, 1, "-?"},
    };
    record().Depth = 0;
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        int runs = 0;
        std::vector<double> depths;
        answer = [&](mirevo::Member& member) {
            // The first run of a case is the search and fills depths; the later ones find their
            // row in it. Depths() counts from 1, the rows of the case from 0.
            const bool isSearch = ++runs == 1;
            for (std::size_t row = 0; isSearch && row < c.trials.size(); ++row) {
                depths.push_back(member.Depths(static_cast<int>(row) + 1)->LeftEndDepth);
                mirevo::OptimizedItem item{1.0 * row, member.Products(1)->Series, depths[row], depths[row], 0,
                                           24};
                item.Deflections.LiveLoadDeflectionPos[mirevo::Loc_MainSpan] = c.trials[row];
                item.Deflections.TotalLoadDeflectionPos[mirevo::Loc_MainSpan] = c.trials[row];
                member.Output()->Optimized_AddItem(item);
            }
            // Depths(1) tells which row this run designs: the first one during the search, the one
            // that was sent alone after that. For a depth that was never ranked, designs.at()
            // below would throw.
            const auto row = std::ranges::find(depths, member.Depths(1)->LeftEndDepth) - depths.begin();
            workingTruss(member);
            // A share of 1.2 means 120 percent of what the component may carry. The row is passed
            // over for its strength, yet its deflection keeps the plus sign.
            if (row == c.weak) outputOf(member).CriticalComponentPercent = 1.2;
            mirevo::PatternDesignValue& spans = addCase(member, mirevo::LC_Floor, 0, 0);
            spans.LiveLoadDeflectionPos[mirevo::Loc_MainSpan] = c.designs.at(row);
            spans.TotalLoadDeflectionPos[mirevo::Loc_MainSpan] = c.designs.at(row);
            return trelvapi::trussDesigned;
        };
        ASSERT_TRUE(designMember(workspace)) << told();
        std::string rows;
        for (const ResultRow& row : workspace.results()->rows)
            rows += row.deflection == ResultRow::notKnown       ? '?'
                    : row.deflection == ResultRow::withinLimits ? '+'
                                                                : '-';
        EXPECT_EQ(std::tuple(workspace.results()->chosen, runs, rows), std::tuple(c.chosen, c.runs, c.rows));
        // The chosen row must also be the one on the sheet, not merely the one marked in the grid.
        EXPECT_TRUE(holds(sheet(), platform::plain(depths[c.chosen]) + "\" Vek-QW T"));
    }
}

TEST_F(TrussResults, AListThatIsNotCompleteSaysSoOnTheSheetOfEachRow) {
    record().Depth = 0;
    const std::string cutOff = "The time for the search ran out.";
    answer = [&](mirevo::Member& member) {
        // The note comes with a ranking alone. When row 1 is chosen below, the server gets one
        // depth and stays silent, so the note has to survive from the search.
        if (member.Depths_Count() > 1)
            addMessage(member, {.MessageID = mirevo::incompleteRankingMessage, .MessageString = cutOff});
        return rankDepths(member);
    };
    ASSERT_TRUE(designMember(workspace));
    for (const int row : {0, 1}) {
        if (row > 0) chooseResult(workspace, row);
        EXPECT_EQ(workspace.results()->listNote, cutOff);
        EXPECT_TRUE(holds(sheet(), "• " + cutOff));
    }
    record().Depth = 16;
    // Now the depth comes from the record, with no picks in the depth list. The server gets one
    // depth and sends no note, and the earlier one must not linger.
    workspace.document().OutputData().DepthList.clear();
    ASSERT_TRUE(designMember(workspace));
    EXPECT_FALSE(holds(sheet(), cutOff));
}

TEST_F(TrussResults, AChosenRowIsSentAsItWouldBeAlone) {
    usePitchedRoof();
    record().Depth = 0;
    ASSERT_TRUE(designMember(workspace)) << told();
    // This ranking carries no deflections, so a row that has not been designed is not known to
    // keep the limit, but it still passes.
    EXPECT_EQ(workspace.results()->rows[2].deflection, ResultRow::notKnown);
    EXPECT_TRUE(workspace.results()->rows[2].passes);

    answer = [](mirevo::Member& member) {
        // Row 2 has ends of 16 in and a ridge of 16 + 5 = 21 in. The roaming load of 300 lb must
        // go with it as it would in a design of its own.
        EXPECT_EQ(member.Depths(1), (mirevo::DepthSet{16, 16, 21}));
        EXPECT_EQ(member.Loads(3)->StartMagnitudeDead, 300);
        return rankDepths(member);
    };
    chooseResult(workspace, 2);
    const std::string chosen = sheet();
    EXPECT_TRUE(holds(chosen, "16-21-16\" Vek-QW T"));
    EXPECT_TRUE(holds(chosen, "Roaming Load: |DL = 300 lb"));
    record().Depth = 16;
    workspace.document().OutputData().DepthList.clear();
    ASSERT_TRUE(designMember(workspace));
    // The whole text is compared, so a choice from the list and a design of that depth alone may
    // not differ in a single word.
    EXPECT_EQ(sheet(), chosen);
}

TEST_F(TrussResults, NoSheetShowsTheResultsOfAnotherRow) {
    record().Depth = 0;
    ASSERT_TRUE(designMember(workspace));
    // The design now stands on another product than the row that was chosen, and the sheet has to
    // stay empty rather than mix the two.
    design().MoveAbsolute(2);
    EXPECT_EQ(sheet(), "");
    told();

    // This answer claims success without any output. It is told as a server that is not available,
    // and the results go, so that moving back to the first product brings no sheet either.
    answer = [](mirevo::Member&) { return trelvapi::trussDesigned; };
    chooseResult(workspace, 1);
    EXPECT_EQ(told(), "34313: The truss design server is not available.");
    EXPECT_FALSE(workspace.results());
    design().MoveFirst();
    EXPECT_EQ(sheet(), "");

    answer = rankDepths;
    EXPECT_TRUE(designMember(workspace));
}

// A click with Ctrl adds a row to "(Select All)", which takes its place again.
TEST_F(TrussResults, PicksBesideSelectAllLeaveTheSheetAsItIs) {
    record().Product = "";
    record().Depth = record().Tributary = 0;
    ASSERT_TRUE(designMember(workspace));
    const std::string before = sheet();
    EXPECT_TRUE(holds(before, "@ 12\" o.c."));
    // Workspace::edit drops the results when a list of picks differs from before. Results that
    // remain show that the lists ended as they began.
    for (const auto pick : {pickSeries, pickDepths, pickSpacings}) {
        workspace.edit([pick](Editing member) { pick(member, {0, 2}); });
        EXPECT_TRUE(workspace.results());
        EXPECT_EQ(sheet(), before);
    }
}

TEST_F(TrussResults, TheRowTellsOfDeflectionAsItsSheetDoes) {
    // The limit is now 240 / 600 = 0.4 in, which the 0.5 in below exceeds. With the depth fixed
    // the row fails; with the depth left open it passes with a caution, although its deflection is
    // beyond the limit in both.
    record().LLDefl = 600;
    answer = [](mirevo::Member& member) {
        addCase(member, mirevo::LC_Floor, 0, 0).LiveLoadDeflectionPos[mirevo::Loc_MainSpan] = 0.5;
        return rankDepths(member);
    };
    for (const auto& [depth, words] : {std::pair{16.0f, "NOT feasible"}, {0.0f, "CAUTION"}}) {
        record().Depth = depth;
        ASSERT_TRUE(designMember(workspace));
        EXPECT_TRUE(holds(sheet(), words));
        EXPECT_EQ(workspace.results()->rows[0].passes, depth == 0);
        EXPECT_EQ(workspace.results()->rows[0].deflection, ResultRow::beyondLimits);
    }
}

TEST_F(TrussResults, TheRowTellsOfATipThatMovesTooFar) {
    // The overhang is 3 ft, and its limit goes by twice that length: 72 / 360 = 0.2 in, just under
    // the 0.21 in of the answer.
    record().OHLeft = 3;
    answer = [](mirevo::Member& member) {
        addCase(member, mirevo::LC_Floor, 0, 0).LiveLoadDeflectionPos[mirevo::Loc_LeftCant] =
            0.21;  // 72 / 343
        return workingTruss(member);
    };
    ASSERT_TRUE(designMember(workspace));
    EXPECT_EQ(workspace.results()->rows[0].deflection, ResultRow::beyondLimits);
    EXPECT_FALSE(workspace.results()->rows[0].passes);
    EXPECT_TRUE(holds(sheet(), "DO NOT USE"));
}

TEST_F(TrussResults, ARefusalHasASheetWithItsReasonOrElseAMessage) {
    answer = refusedTruss;
    ASSERT_TRUE(designMember(workspace)) << told();
    EXPECT_FALSE(workspace.results()->rows[0].passes);
    const std::string refused = sheet();
    for (const char* words : {"DO NOT USE", "The span is too long.", "NOT feasible"})
        EXPECT_TRUE(holds(refused, words));
    EXPECT_FALSE(holds(refused, "Reactions")) << "there are none";

    answer = [](mirevo::Member& member) {
        // The output holds a refusal, but the code returned is an error. The code decides: there
        // is no sheet, and the reason goes into the message.
        refusedTruss(member);
        return 13;  // an error, such as that of a full disk
    };
    EXPECT_FALSE(designMember(workspace)) << "a verdict on a truss that was not designed";
    EXPECT_PRED_FORMAT2(testing::IsSubstring, "The truss was not designed. The span", told());

    // A refusal without a reason leaves nothing to print, so a general text is told instead.
    answer = [](mirevo::Member&) { return trelvapi::trussNotDesigned; };
    EXPECT_FALSE(designMember(workspace));
    EXPECT_EQ(told(), services.texts[1283]);
}

// One document designs a truss, then a joist, then the truss again, so anything left over from the
// kind before would show here.
TEST_F(TrussResults, EachDesignIsOfTheKindOfItsRecord) {
    const MemberValues truss = record();
    answer = refusedTruss;
    workspace.document().OutputData().ProductList = "N|T";
    workspace.document().design();

    record().Series = "Vek-I";
    record().Product = "300";
    workspace.document().design();
    EXPECT_GT(design().ControlMoment(1), 0);

    // Just the MemberValues part of the record is put back; what the record holds beyond it stays.
    static_cast<MemberValues&>(record()) = truss;
    record().Depth = 48;
    record().Width = 3.5f;  // a joist of this section is too slender
    constexpr int upperFloorsOfOffices = 23;
    for (const auto& [occupancy, structure] : {std::pair{record().AppClassID, mirevo::SC_Residential},
                                               {upperFloorsOfOffices, mirevo::SC_Commercial}}) {
        record().AppClassID = occupancy;
        answer = [&](mirevo::Member& member) {
            EXPECT_EQ(member.Products_Count(), 1);
            EXPECT_EQ(member.Settings()->StructuralClass, structure);
            EXPECT_EQ(member.Settings()->SheathingPanelID, 4);
            return workingTruss(member);
        };
        workspace.document().design();
        EXPECT_EQ(design().ProductName(), "48 INCH Vek-QW T");
        EXPECT_TRUE(design().OK());
    }
    EXPECT_EQ(told(), "");
}

TEST_F(TrussResults, TheFloorKeepsTheRatingOfTheEngine) {
    record().CheckPerformance = true;
    // The rating travels as a message, with number and note parted by a bar. The vibration check
    // that follows the design must not replace it.
    answer = [](mirevo::Member& member) {
        addMessage(member,
                   {.MessageID = mirevo::performanceCarrier, .MessageString = "4.5|Good", .Ignore = true});
        return workingTruss(member);
    };
    ASSERT_TRUE(designMember(workspace));
    checkVibration(workspace);
    EXPECT_EQ(design().PerformanceRating(), 4.5);
    EXPECT_EQ(design().PerformanceNote(), "Good");
}

}  // namespace
}  // namespace selvara
