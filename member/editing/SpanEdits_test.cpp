/*
 * Drives the edits of a member's shape as a user would: text goes in through edit(), which answers
 * with the messages the user was told, "" for none and "|" between two. Expectations then compare
 * those messages with the record, the input's overall length or the printed sheet. Some tests
 * write to the record directly, to reach a state that the edits would not let through. Where a
 * test saves and reopens, what follows can rest on nothing but the stored record. Many tests run
 * several cases on one member, so the order of their rows and the restoring of the record between
 * them matter.
 */
#include "SpanEdits.h"

#include "EditingTest.h"
#include "Entries.h"
#include "LoadRowEdits.h"
#include "MemberKind.h"
#include "platform/testing/RecordingCanvas.h"

namespace selvara {
namespace {

// Helpers for one member in one document. Lengths and places are in feet, measured from the left
// tip and not from the first support.
class Spans : public EditingTest {
protected:
    // Fills the spans from number 1 on and accepts no message, so the lengths must be inside the
    // limits. Spans beyond the list stay as they are. A failed ASSERT leaves this helper alone;
    // the test that called it goes on.
    void enterSpans(std::vector<const char*> typed) {
        for (int span = 1; const char* text : typed) ASSERT_EQ(edit(enterSpan, span++, text), "");
    }
    // Spans count from 1, so entry 0 of the array is left out.
    std::vector<float> spans() {
        const auto& span = record().Span;
        return {span[1], span[2], span[3], span[4], span[5]};
    }
    // Writes the kind straight into the record and leaves the lengths alone, even those a truss
    // may not have. They are fitted when a test calls fitSpansToKind().
    void becomeTruss(const char* profile = "Parallel") {
        record().Series = openWebSeries;
        record().Product = record().Grade = "";
        record().Profile = profile;
    }
    // Start and end are feet.
    void addLoadFromTo(float start, float end) {
        edit(pasteLoad,
             LoadRow{.StartingLL = 10, .EndingLL = 10, .StartLocation = start, .EndLocation = end});
    }
    // The design has to run before the printing, for the sheet shows its results. The words come
    // back separated by line breaks, which lets a test look for neighbouring numbers.
    std::string sheet() {
        document.design();
        platform::RecordingCanvas paper({11520, 15120}, platform::Surface::printer);
        document.OutputData().PrintCalc(paper, {0, 1 / 15.0f, 5});
        return paper.words();
    }
    // Cells 2 and 3 hold the start and the end as the user reads them. Loads outside the uniform
    // grid, such as tapered and point loads, don't appear here.
    std::string loadPlaces() {
        std::string places;
        for (const auto& cells : loadCells(member, LoadGrid::uniform))
            places += cells[2].Text + " to " + cells[3].Text + "; ";
        return places;
    }
};

TEST_F(Spans, ALengthOutsideTheLimitsBecomesTheNearestOne) {
    struct Case {
        bool truss, overhang;
        const char* typed;
        float feet;
        const char* told;
    };
    // A plain number is feet and a second one inches: "12 6" is 12 + 6/12 = 12.5. Both a quote and
    // two apostrophes mark inches, so 3" is 0.25 feet and is raised to 0.5, or to 1 for a truss.
    // An empty overhang is 0 and not the minimum.
    const Case cases[] = {
        // clang-format off
        {false, false, "12 6", 12.5f, ""                                              },
        {false, false, "1",    2,     "Minimum span length allowed is 2'- 0.0\"."     },
        {false, false, "65",   60,    "Maximum span length allowed is 60'- 0.0\"."    },
        {false, true,  "6\"",  0.5f,  ""                                              },
        {false, true,  "6''",  0.5f,  ""                                              },
        {false, true,  "3\"",  0.5f,  "Minimum overhang length allowed is 0'- 6.0\"." },
        {false, true,  "25",   20,    "Maximum overhang length allowed is 20'- 0.0\"."},
        {false, true,  "",     0,     ""                                              },
        {true,  false, "1",    3,     "Minimum span length allowed is 3'- 0.0\"."     },
        {true,  false, "65",   65,    ""                                              },
        {true,  true,  "3\"",  1,     "Minimum overhang length allowed is 1'- 0.0\"." },
        // clang-format on
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.typed);
        // Nothing turns the member back into a joist, so the truss rows must stay behind the
        // others.
        if (c.truss) becomeTruss();
        EXPECT_EQ(c.overhang ? edit(enterOverhang, rightEnd, c.typed) : edit(enterSpan, 1, c.typed), c.told);
        EXPECT_EQ(c.overhang ? record().OHRight : record().Span[1], c.feet);
        // The corrected length has to reach the input too, not just the record.
        EXPECT_EQ(member.input().OverallInputLength(), overallLength(record()));
    }
}

TEST_F(Spans, ARefusedEntryIsRefusedEveryTimeAndChangesNothing) {
    // The second round shows that a refused text isn't remembered as the current entry, which
    // would let it pass in silence when it is typed again.
    for (int attempt = 0; attempt < 2; ++attempt) {
        EXPECT_EQ(edit(enterSpan, 1, ""), "First span may not be zero.");
        // Leading zeros count as digits: this is 12 feet, but written with seven of them.
        EXPECT_EQ(edit(enterSpan, 2, "0000012'- 0\""), "Maximum of six digits for feet.");
        EXPECT_EQ(edit(enterLateralSupport, topEdge, "32000.5"), "Input number is too large.");
        EXPECT_EQ(edit(enterLateralSupport, topEdge, "At Supprts"), "\"At Supprts\" is not a number.");
        EXPECT_EQ(edit(enterLateralSupport, topEdge, "-48"), "Invalid unbraced length.");
    }
    EXPECT_FALSE(document.HasChanged());
}

// An empty text takes a span or an overhang away. Text that can't be read must not be taken for an
// empty one, or a typing error would cost the user a length.
TEST_F(Spans, WhatIsNoLengthTakesNoSpanOrOverhangAway) {
    edit(enterSpan, 2, "10");
    edit(enterOverhang, rightEnd, "2");
    // "5 3/8" and "12-1/2" lack the inch mark that would tell inches from feet; with it, 12-1/2"
    // is a length. Others put decimals before a second number, repeat a mark or have a fraction
    // that no ruler shows, such as 5/12 or 8/8.
    for (const std::string typed : {".",         "'",        "ten",      "-8",    "12..5",     "12 .",
                                    "3,5",       "1-6-3",    "12.5-3",   "7 3 8", "14''6",     "'12'- 6.0\"",
                                    "6\"'",      "12.5 6.5", "5 3/8",    "1/2",   "12-1/2",    "12   1/2\"",
                                    "8''-3/4''", "12 1/2'",  "6 5/12\"", "8/8\"", "6.5 1/2\"", "6\" 1/2\""}) {
        const std::string refusal =
            '"' + typed + "\" is not a length. Write 12 6 1/2 for feet and inches, or 6 1/2\" for inches.";
        EXPECT_EQ(edit(enterSpan, 2, typed), refusal);
        EXPECT_EQ(edit(enterOverhang, rightEnd, typed), refusal);
    }
    // The first span of 20 that the member starts with, the second of 10 and the overhang of 2 are
    // still there.
    EXPECT_EQ(overallLength(record()), 32);
}

TEST_F(Spans, AFractionOfAnInchIsReadLikeItsDecimals) {
    const std::pair<const char*, double> cases[] = {
        {"12' 6 1/2\"", 150.5}, {"12'-6-1/2\"", 150.5}, {"12 6 1/2", 150.5}, {"12' 1/2\"", 144.5},
        {"12 1/2\"", 12.5},     {"12-1/2\"", 12.5},     {"1/2\"", 0.5},      {"17'- 3 63/64''", 207.984375},
    };
    // typedLength() answers in feet, hence the 12. The last case is 17 * 12 + 3 + 63/64 =
    // 207.984375 inches.
    for (const auto& [typed, inches] : cases) EXPECT_FLOAT_EQ(typedLength(typed) * 12, inches) << typed;
    for (const char* typed : {"4 1/2", "4-1/2\"", "4 1/2''", "4.5\""}) {
        // Without this reset, an entry that did nothing would pass on the 4.5 left by the one
        // before it.
        record().UnBracedTop = 0;
        EXPECT_EQ(edit(enterLateralSupport, topEdge, typed), "");
        EXPECT_EQ(record().UnBracedTop, 4.5) << typed;
    }
    // A brace distance is in inches alone, so there is no place for feet in front of it.
    EXPECT_EQ(edit(enterLateralSupport, topEdge, "1 4 1/2"), "\"1 4 1/2\" is not a number.");
    EXPECT_EQ(edit(enterSlope, "6/12"), "\"6/12\" is not a number.");
}

TEST_F(Spans, AnEmptiedSpanIsGoneFromTheFile) {
    enterSpans({"12", "10", "8"});
    edit(enterSpan, 2, "");
    saveAndReopen();
    // The 8 has moved up into the second place. A gap there would end the member after 12 feet or
    // leave an empty span between two supports.
    EXPECT_EQ(spans(), (std::vector<float>{12, 8, 0, 0, 0}));
    EXPECT_EQ(member.input().OverallInputLength(), 20);

    // Number 5 is beyond the next free place, so the new span becomes the third one and leaves no
    // gap.
    edit(enterSpan, 5, "6");
    EXPECT_EQ(spans(), (std::vector<float>{12, 8, 6, 0, 0}));
}

// The load starts 1 foot behind the left support, at 0.5 + 1. As the overhang grows to 1 foot, the
// start goes to 2 and keeps that distance. The load's end was at the right tip, 20.5, and follows
// it to 1 + 3 = 4.
TEST_F(Spans, ATrussKeepsItsFirstSpanAndComesInsideItsLimits) {
    enterSpans({"2", "10", "8"});
    edit(enterOverhang, leftEnd, "6\"");
    addLoadFromTo(1.5f, 20.5f);
    becomeTruss();
    EXPECT_EQ(edit(fitSpansToKind), "");
    EXPECT_EQ(spans(), (std::vector<float>{3, 0, 0, 0, 0}));
    EXPECT_EQ(record().OHLeft, 1);
    EXPECT_EQ(loadPlaces(), "2'- 0.0\" to 4'- 0.0\"; ");
    EXPECT_FALSE(canAddSpan(member));
}

TEST_F(Spans, LoadsAndHolesFollowTheEnds) {
    enterSpans({"16"});
    addLoadFromTo(3, 5);
    addLoadFromTo(0, 5);
    addLoadFromTo(10, 16);
    member.input().AppendHole({.Height = 2, .Location = 8});

    record().Loading.OverallLength(0);  // as long as the design doesn't take the record
    // The usual overhang is 2 feet. Of the three loads only the one that reached the old end at 16
    // grows, to 18.
    edit(addOverhang, rightEnd);
    EXPECT_EQ(loadPlaces(), "3'- 0.0\" to 5'- 0.0\"; 0'- 0.0\" to 5'- 0.0\"; 10'- 0.0\" to 18'- 0.0\"; ");
    // Places count from the left tip, so a longer left overhang moves everything by 2 feet, except
    // a start at the tip itself: that load grows from 5 to 7 feet instead.
    edit(enterOverhang, leftEnd, "2'0\"");
    EXPECT_EQ(loadPlaces(), "5'- 0.0\" to 7'- 0.0\"; 0'- 0.0\" to 7'- 0.0\"; 12'- 0.0\" to 20'- 0.0\"; ");
    EXPECT_EQ(record().Holes.row(1).Location, 10);
    // The member is now 2 + 2 + 2 = 6 feet long. Loads that ended at 7 are cut to 6, while the
    // load from 12 and the hole at 10 lie beyond the end and go. The question is answered with
    // consent, as no other answer is queued.
    edit(enterSpan, 1, "2");
    EXPECT_EQ(loadPlaces(), "5'- 0.0\" to 6'- 0.0\"; 0'- 0.0\" to 6'- 0.0\"; ");
    EXPECT_EQ(member.input().HoleCount(), 0);
}

// The member is 2 + 6 + 6 + 4 + 2 = 20 feet long. The load at 19.25 is too far from the tip to
// move with it, so a shorter right side loses it. The hole at 17 goes once the end is at 16 or
// less.
TEST_F(Spans, LoadsAndHolesGoOnlyWithConsent) {
    edit(enterOverhang, leftEnd, "2");
    edit(enterOverhang, rightEnd, "2");
    enterSpans({"6", "6", "4"});
    for (const float feet : {1.0f, 3.0f, 19.25f})
        member.input().AppendLoad({.TypeCode = "P", .StartingLL = 900, .StartLocation = feet}, 1);
    member.input().AppendHole({.Height = 2, .Location = 17});
    const clsInput whole = record().Clone(bookmarkCopy);

    const std::string lost = "If you select 'OK' you will lose:\r\n1 load beyond the new end\r\n",
                      otherwise = "If you choose to 'Cancel' your old settings will be restored.",
                      aLoad = lost + otherwise,
                      loadAndHole = lost + "1 hole beyond the new end\r\n" + otherwise;
    const struct {
        const char* way;
        std::function<void(Editing)> shorten;
        std::string told;
        int loads, holes;  // that are left
    } cases[] = {
        {"an overhang that goes", [](Editing m) { enterOverhang(m, leftEnd, ""); }, aLoad, 2, 1},
        {"a shorter overhang", [](Editing m) { enterOverhang(m, rightEnd, "1"); }, aLoad, 2, 1},
        {"the last span", [](Editing m) { enterSpan(m, 3, ""); }, loadAndHole, 2, 0},
        {"a middle span", [](Editing m) { enterSpan(m, 2, ""); }, loadAndHole, 2, 0},
        {"a length at its limit", [](Editing m) { enterSpan(m, 1, "1"); },
         "Minimum span length allowed is 2'- 0.0\".|" + loadAndHole, 2, 0},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.way);
        host.answers = {platform::answerCancel};
        // A length outside the limits brings its own message first. That one takes an OK, so that
        // the Cancel meets the question about the loads.
        if (c.told.starts_with("Minimum")) host.answers.push_front(platform::answerOK);
        EXPECT_EQ(edit(c.shorten), c.told);
        // Cancel has to restore the length along with the loads and holes.
        EXPECT_FALSE(record().HasChanged(whole));

        // The queued answers are used up, and the host now consents.
        EXPECT_EQ(edit(c.shorten), c.told);
        EXPECT_EQ(record().Loading.Count(), c.loads);
        EXPECT_EQ(record().Holes.Count(), c.holes);
        record() = whole.Clone(workingCopy);
    }
}

TEST_F(Spans, ALengthThatComesBackBringsWhatItHadCutOff) {
    enterSpans({"16"});
    addLoadFromTo(4, 12);
    edit(pasteLoad, LoadRow{.TypeCode = "T", .StartingLL = 10, .EndingLL = 20, .EndLocation = 16});
    const clsInput whole = record().Clone(bookmarkCopy);
    // At 5 feet the first load is cut to 4 to 5 and the tapered one to its first 5 feet. No load
    // starts beyond that, so nothing is lost and nobody is asked. At 16 both must equal the copy
    // again.
    for (const char* length : {"5", "12", "16"}) EXPECT_EQ(edit(enterSpan, 1, length), "");
    EXPECT_FALSE(record().HasChanged(whole));

    edit(enterSpan, 1, "8");
    member.input().MoveFirst(loadRows);
    // Changes the current row, here the first one, between the cut and the longer span. The load
    // reached the end at 8 feet and still has to go with it to 10.
    member.input().StartingLiveLoad(30);
    edit(enterSpan, 1, "10");
    EXPECT_EQ(loadPlaces(), "4'- 0.0\" to 10'- 0.0\"; ");
}

// What a cut leaves lies on the lines of the load, so nothing has to remember them.
TEST_F(Spans, ATaperedLoadComesBackWithItsLengthAfterReopening) {
    enterSpans({"14"});
    for (const MemberEnd end : {leftEnd, rightEnd}) edit(enterOverhang, end, "3");
    const LoadRow whole{.TypeCode = "T",
                        .StartingLL = 200,
                        .EndingLL = 0,
                        .StartingDL = 33.3f,
                        .EndingDL = 100,
                        .EndLocation = 20};
    edit(pasteLoad, whole);
    for (const MemberEnd end : {leftEnd, rightEnd})
        for (const char* tried : {"", "1 7.3", "8"}) {
            // Without the right overhang the member ends at 17, where the live load is 200 - 17 *
            // 10 = 30. The line through 200 and 30 leads back to 0 at 20 feet. The "8" tries the
            // other direction, a longer member. The record isn't renewed between the rounds, so
            // errors would add up.
            SCOPED_TRACE(testing::Message() << end << ": " << tried);
            for (const char* length : {tried, "3"}) {
                edit(enterOverhang, end, length);
                // Saving after both steps leaves no memory of the whole load to fall back on.
                saveAndReopen();
            }
            const LoadRow& load = record().Loading.row(1);
            EXPECT_NEAR(load.StartingLL, whole.StartingLL, 0.001);
            EXPECT_NEAR(load.EndingLL, whole.EndingLL, 0.001);
            EXPECT_NEAR(load.StartingDL, whole.StartingDL, 0.001);
            EXPECT_NEAR(load.EndingDL, whole.EndingDL, 0.001);
            EXPECT_NEAR(load.StartLocation, 0, 0.0001);
            EXPECT_NEAR(load.EndLocation, 20, 0.0001);
        }
}

TEST_F(Spans, APointLoadStaysOverItsSupportOrBesideItsTip) {
    const auto addPointLoad = [&](float place) {
        edit(pasteLoad, LoadRow{.TypeCode = "P", .StartingDL = 500, .StartLocation = place});
    };
    const auto places = [&] {
        std::vector<float> found;
        for (const LoadRow& load : loadsIn(record(), LoadGrid::point)) found.push_back(load.StartLocation);
        return found;
    };
    enterSpans({"16"});
    addPointLoad(0);
    addPointLoad(16);
    edit(addOverhang, leftEnd);
    edit(addOverhang, rightEnd);
    // Both loads were at an end and over a support at once. They stay with the support, at 2 and 2
    // + 16, and don't go out to the new tips.
    EXPECT_EQ(places(), (std::vector<float>{2, 18}));

    for (const float place : {0.0f, 20.0f, 0.25f, 19.5f}) addPointLoad(place);
    edit(enterOverhang, leftEnd, "3");
    edit(enterOverhang, rightEnd, "1");
    // The supports are now at 3 and 19, and the tips at 0 and 20. Loads up to half a foot from a
    // tip keep their distance from it: 19.5 went to 20.5 with the left overhang and back with the
    // right one.
    EXPECT_EQ(places(), (std::vector<float>{3, 19, 0, 20, 0.25f, 19.5f}));
    edit(enterSpan, 1, "18");
    // A longer span moves the right support to 21, but the load at 19 stays where it is. The two
    // loads at the right tip go along by 2 feet.
    EXPECT_EQ(places(), (std::vector<float>{3, 19, 0, 22, 0.25f, 21.5f}));

    for (const MemberEnd end : {leftEnd, rightEnd})  // with its tip, the loads on it go
        EXPECT_TRUE(edit(enterOverhang, end, "").starts_with("If you select 'OK' you will lose:\r\n2 loads"));
    EXPECT_EQ(places(), (std::vector<float>{0, 16}));

    // At 0.5 feet the load is over the support and also near enough to the tip to belong to it.
    // The support has to win, even after reopening, so the load goes to 2 with it.
    edit(enterOverhang, leftEnd, "6\"");  // its support is as near to the tip as a wall may be
    saveAndReopen();
    edit(enterOverhang, leftEnd, "2");
    EXPECT_EQ(places(), (std::vector<float>{2, 18}));
}

// The supports are at 0, 14.5 and 24.5, and the tip is at 28.5. The load over the whole length and
// the one at 28.25 follow the ends and are not reported. A change of the first span leaves two
// loads and the hole behind; one of the second span leaves just the load from 24.5, for the hole
// at 20 is in front of the support that moves.
TEST_F(Spans, TheUserIsToldWhatStaysBehindASupportThatMoves) {
    enterSpans({"14 6", "10"});
    edit(enterOverhang, rightEnd, "4");
    addLoadFromTo(0, 28.5f);
    addLoadFromTo(24.5f, 26);
    for (const float place : {14.5f, 28.25f})  // over the inner support, and a wall on the tip
        edit(pasteLoad, LoadRow{.TypeCode = "P", .StartingLL = 500, .StartLocation = place});
    member.input().AppendHole({.Height = 2, .Location = 20});
    const clsInput whole = record().Clone(bookmarkCopy);

    const auto left = [](const std::string& rows) {
        return "A support has moved, but not what stands behind it:\r\n" + rows +
               "Check whether it has to move, too.";
    };
    const std::string aLoad = left("1 load\r\n"), all = left("2 loads\r\n1 hole\r\n");
    const struct {
        const char* way;
        std::function<void(Editing)> change;
        std::string told;
    } cases[] = {
        {"a shorter span", [](Editing m) { enterSpan(m, 1, "12 6"); }, all},
        {"a longer one", [](Editing m) { enterSpan(m, 1, "15"); }, all},
        {"the last one", [](Editing m) { enterSpan(m, 2, "9"); }, aLoad},
        {"a new one", [](Editing m) { addSpan(m); }, aLoad},
        {"one that goes", [](Editing m) { enterSpan(m, 2, ""); },
         "If you select 'OK' you will lose:\r\n1 load beyond the new end\r\n1 hole beyond the new end\r\n"
         "If you choose to 'Cancel' your old settings will be restored.|" +
             aLoad},
        {"an overhang", [](Editing m) { enterOverhang(m, rightEnd, "5"); }, ""},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.way);
        EXPECT_EQ(edit(c.change), c.told);
        // In the first two cases this moves the inner support again, but back to where the loads
        // and holes were entered for it, so there is nothing to tell.
        EXPECT_EQ(edit(enterSpan, 1, "14 6"), "") << "as it was entered";
        record() = whole.Clone(workingCopy);
    }
}

// Neither what a sum of lengths misses nor what a box leaves out is a change.
TEST_F(Spans, ThatIsToldByLengthsAsTheyAreShown) {
    enterSpans({"12", "12"});
    edit(pasteLoad, LoadRow{.TypeCode = "P", .StartingLL = 500, .StartLocation = typedLength("22 5")});
    // 12' and 10'- 5" put the support exactly under the load at 22'- 5", but a sum of floats can
    // miss that place by a trifle. The load must still count as one at the support.
    EXPECT_NE(edit(enterSpan, 2, "10 5"), "");
    // 7 1/16 inches are 7.0625. The 7.062 entered next differs by 0.0005 inches, too little to
    // count as a moved support.
    EXPECT_NE(edit(enterSpan, 1, "12 7 1/16"), "");
    EXPECT_EQ(edit(enterSpan, 1, "12 7.062"), "");
}

TEST_F(Spans, TheUserIsToldWhereALoadEndsOnNewLength) {
    enterSpans({"12"});
    edit(pasteLoad, LoadRow{.TypeCode = "T",
                            .StartingLL = 50,
                            .EndingLL = 60,
                            .StartingDL = 20,
                            .EndingDL = 0,
                            .EndLocation = 12});
    edit(pasteLoad, LoadRow{.TypeCode = "T", .StartingLL = 50, .EndLocation = 12});  // has no rest
    // At 14.5 feet the dead load would be 20 - 14.5 * 20 / 12, which is below 0. So the load stops
    // at 12, although its live load could go on. The second load has run out altogether at 12 and
    // isn't mentioned.
    EXPECT_EQ(edit(enterSpan, 1, "14 6"),
              "A load reaches only to 12'- 0.0\", where its live or its dead load is 0.\r\n"
              "Enter what goes on from there.");
    EXPECT_EQ(record().Loading.row(1).EndLocation, 12);
    EXPECT_EQ(edit(enterSpan, 1, "14"), "") << "it is known";
    EXPECT_EQ(edit(enterSpan, 1, "10"), "");
    // To the left both lines of the first load stay above 0: 2 feet out, the live load is about 48
    // and the dead load about 23. The load can follow the new tip.
    EXPECT_EQ(edit(addOverhang, leftEnd), "");
}

// Both give its loads and holes another owner.
TEST_F(Spans, ALengthComesBackAfterACopyAndAfterAFirstSave) {
    enterSpans({"12 6"});
    edit(pasteLoad, LoadRow{.TypeCode = "T", .StartingLL = 10, .EndingLL = 20, .EndLocation = 12.5f});
    member.input().AppendHole({.Height = 2, .Location = 6});
    const clsInput whole = record().Clone(bookmarkCopy);
    // Compares the rows alone, since a copied member can't equal the first one in its mark.
    const auto isWhole = [&] {
        return !record().Loading.HasChanged(whole.Loading) && !record().Holes.HasChanged(whole.Holes);
    };
    for (const MemberEnd end : {leftEnd, rightEnd}) {
        SCOPED_TRACE(end);
        edit(enterOverhang, end, "3");
        // Makes the copy the current member, so the next entry has to restore the loads of the
        // copy. The second round copies that copy.
        document.MarkID(document.CopyMark("Copy"));
        edit(enterOverhang, end, "");
        EXPECT_TRUE(isWhole());
        edit(enterOverhang, end, "3");
        document.save();
        edit(enterOverhang, end, "");
        EXPECT_TRUE(isWhole());
    }
    document.save();
    const std::int32_t last = document.MarkID();
    saveAndReopen();
    // Selects the same member again after reopening, before its stored rows are compared.
    document.MarkID(last);
    EXPECT_TRUE(isWhole());
}

// The dead load of 20 plf gives support moments of -350 and -40 ft-lb, and so its three reactions.
TEST_F(Spans, TheDesignStandsOnTheSupportsThatWereEntered) {
    enterSpans({"12", "12"});
    edit(enterOverhang, rightEnd, "2");
    edit(enterLateralSupport, topEdge, "96");
    const std::string words = sheet();
    // From the moments, the reactions are 120 - 350/12 = 91, then 240 + 350/12 + 310/12 = 295, and
    // 120 - 310/12 + 40 = 134. Together they carry 20 * 26 = 520 pounds. The line breaks around
    // the numbers keep them in order and whole.
    for (const char* expected : {"\n91\n295\n134\n", "at 96 inches on center along top edge"})
        EXPECT_NE(words.find(expected), std::string::npos) << words;
}

TEST_F(Spans, PlusAndMinusWorkAtTheLastSpan) {
    enterSpans({"12", "10"});
    // Three clicks fill the five places; the fourth must change nothing.
    for (int click = 0; click < 4; ++click) edit(addSpan);
    EXPECT_EQ(spans(), (std::vector<float>{12, 10, 10, 10, 10}));
    for (int last = 5; last > 1; --last) edit(enterSpan, last, "");
    EXPECT_EQ(spans(), (std::vector<float>{12, 0, 0, 0, 0}));
}

TEST_F(Spans, AStoredSpanThatIsTooLongStandsInTheWayOfNoOther) {
    // Set past the edit, which would have made it 60. The second span still has to be taken, and
    // once the first one is valid both count: 20 + 10 = 30.
    record().Span[1] = 80;
    EXPECT_NO_THROW(enterSpan(member, 2, "10"));
    EXPECT_EQ(edit(enterSpan, 1, "20"), "");
    EXPECT_EQ(member.input().OverallInputLength(), 30);
}

TEST_F(Spans, LateralSupportIsInInchesOrOneOfTheChoices) {
    struct Case {
        const char* typed;
        float stored;
        const char* shown;
        int chosen;
    };
    // The order matters: the blank text has to leave the 96 of the row before it. A Chosen of -1
    // means that the text is none of the choices, while a stored -1 means "At Supports".
    const Case cases[] = {
        {"96", 96, "96.0", -1},
        {" ", 96, "96.0", -1},
        {"At Supports", -1, "At Supports", 1},
        {"0", 0, "Continuous", 0},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.typed);
        EXPECT_EQ(edit(enterLateralSupport, bottomEdge, c.typed), "");
        EXPECT_EQ(record().UnBracedBottom, c.stored);
        EXPECT_EQ(record().UnBracedTop, 0);
        EXPECT_EQ(lateralSupportChoices(member, bottomEdge).Text, c.shown);
        EXPECT_EQ(lateralSupportChoices(member, bottomEdge).Chosen, c.chosen);
    }
}

TEST_F(Spans, TheSlopeOfARoofNeedNotBeInTheList) {
    member.input().TypeUse(roofJoist);
    edit(enterSlope, "4");
    // 4 inches per foot are atan(4/12), about 18.4 degrees.
    EXPECT_NEAR(member.input().SlopeAngleDegrees(), 18, 0.5);
    edit(enterSlope, "3.5");
    EXPECT_EQ(slopeChoices(member).Text, "3.5");
    for (const char* typed : {"13", "-13"})
        EXPECT_EQ(edit(enterSlope, typed),
                  "Invalid slope. It may be 0 to 12 inches per foot, or as much downward, with a minus.");
    EXPECT_EQ(record().Slope, 3.5f);
    // An empty slope is the first choice here. A tapered or pitched truss can't have it, as the
    // next test shows.
    edit(enterSlope, "");
    EXPECT_EQ(slopeChoices(member).Chosen, 0);
}

TEST_F(Spans, ATopChordHasASmallSlopeThatSuitsItsProfile) {
    struct Case {
        const char *profile, *typed;
        bool valid;
    };
    // The sign belongs to the profile: -0.25 suits a tapered truss and is refused for a pitched
    // one. A flat top chord, typed as 0 or left empty, is refused as well.
    const Case cases[] = {
        // clang-format off
        {"Tapered", "-0.25", true },
        {"Tapered", "0",     false},
        {"Tapered", "1",     false},
        {"Tapered", "-1",    false},
        {"Pitched", "0.5",   true },
        {"Pitched", "-0.25", false},
        {"Pitched", "",      false},
        // clang-format on
    };
    member.input().TypeUse(roofJoist);
    for (const Case& c : cases) {
        becomeTruss(c.profile);
        const std::string told = edit(enterSlope, c.typed);
        EXPECT_EQ(told.starts_with("Invalid slope. It may be 0.001 to 0.5 inches per foot"), !c.valid)
            << c.profile << c.typed << told;
        // The list and the check must agree, or the user could pick an entry that is then refused.
        for (const cItem& offered : slopeChoices(member).Entries)
            EXPECT_EQ(edit(enterSlope, offered.Value.c_str()), "") << c.profile;
    }
}

TEST_F(Spans, EachEndHasItsBitOfTheBearingLocation) {
    edit(chooseBearing, leftEnd, 1);
    EXPECT_EQ(record().BearingLocation, 1);
    edit(chooseBearing, rightEnd, 1);
    EXPECT_EQ(record().BearingLocation, 3);
    edit(addOverhang, leftEnd);
    edit(chooseBearing, leftEnd, 0);
    // Clearing the left bit takes 3 to 2 and must leave the right end alone.
    EXPECT_EQ(record().BearingLocation, 2);
    EXPECT_EQ(bearingChoices(record(), rightEnd).Text, "Bottom");
    EXPECT_TRUE(hasSupportChoice(record(), leftEnd));

    becomeTruss();
    EXPECT_EQ(bearingChoices(record(), leftEnd).Text, "Top Chord");
    // The left end now bears on the top chord beside an overhang, which leaves a truss no choice.
    // The same record did have one as a joist, and the right end keeps its own because it bears on
    // the bottom.
    EXPECT_FALSE(hasSupportChoice(record(), leftEnd));
    EXPECT_TRUE(hasSupportChoice(record(), rightEnd));
}

TEST_F(Spans, ASupportThatWasOnlyTriedIsAsItWasSaved) {
    constexpr int wall = 0, beam = 1;
    enterSpans({"12", "12"});
    record().SType[2] = supportOnBeam;  // nobody has chosen the other two: they are 0
    saveAndReopen();
    const auto saved = record().SType;
    for (const int support : {1, 2, 3}) {
        const int shown = supportChoices(record(), support).Chosen;
        // The last try picks the entry shown at first. It has to bring back the stored 0 of a
        // support nobody chose, and not the code of the entry, or the document would count as
        // changed.
        for (const int tried : {wall, beam, shown}) edit(chooseSupport, support, tried);
    }
    EXPECT_EQ(record().SType, saved);
    EXPECT_FALSE(document.HasChanged());
}

TEST_F(Spans, SupportsOnBeamsCountFromLeftToRight) {
    constexpr int wall = 0, beam = 1;
    edit(chooseSupport, leftEnd, wall);
    EXPECT_FALSE(document.HasChanged());

    enterSpans({"12", "12"});
    edit(addOverhang, leftEnd);
    EXPECT_EQ(supportsFromLeft(record()), (std::vector{1, 3, 2}));
    edit(chooseSupport, leftEnd, beam);
    edit(chooseSupport, rightEnd, beam);
    // The mask counts places from the left, not support numbers. The right end is number 2 but
    // stands third, so the bits are 1 + 4 = 5.
    EXPECT_EQ(member.input().BeamSupportMask(), 5);

    enterSpans({"8", "8", "8", "8", "8"});
    EXPECT_EQ(overallLength(record()), 40 + 2);
    edit(chooseSupport, leftEnd, wall);
    // With five spans the right end is sixth from the left, so its bit has moved from 4 to 32,
    // though its entry in the record is the same. The left end gives up its 1.
    EXPECT_EQ(member.input().BeamSupportMask(), 32);
}

}  // namespace
}  // namespace selvara
