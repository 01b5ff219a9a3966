/*
 * Designs a small floor joist against a sample hanger service and checks what is asked of it, what
 * is offered, and what is saved and printed. The fixture drives the workspace as a user would:
 * design, choose an entry by its text, pick a hanger by its place, save and reopen. Requests
 * gather in host.posted, which the helpers empty before each step, so a test sees just those of
 * its last step. The expected loads are worked out by hand from the 660 lb at each end.
 */
#include "HangerResults.h"

#include <cmath>

#include "BatchRun.h"
#include "DesignCommand.h"
#include "WordsDocument.h"
#include "WorkspaceTest.h"
#include "member/editing/HangerTexts.h"
#include "member/editing/KindEdits.h"
#include "member/editing/ProjectEdits.h"
#include "member/hangers/testing/SampleService.h"
#include "platform/Texts.h"

namespace selvara {
namespace {

using platform::WebAnswer;
using platform::WebRequest;

// The text under which the third hanger of the left end is both stored and printed. Its star
// belongs to the report's line on web stiffeners.
const std::string hx5 = "HX-5* Top:(4) 0.148x3 Face:(2) 0.148x3 Joist:(2) 0.148x1.5";

// A named function rather than a bare find, so that EXPECT_PRED2 prints both texts when the part
// is missing.
bool has(const std::string& text, const std::string& part) {
    return text.find(part) != std::string::npos;
}

// A floor joist 11.875 in deep, 15 ft long and 19.2 in apart: 55 psf x 1.6 ft x 7.5 ft = 660 lb at each end.
class Hangers : public WorkspaceTest {
protected:
    // Saving and reopening gives each test a file without changes, so that HasChanged can later
    // show whether a design alone has altered it.
    Hangers() {
        useSampleService(host);
        span("15");
        workspace.edit(
            [](Editing member) { member.record().Depth = 11.875f, member.record().Tributary = 1.6f; });
        saveAndReopen();
    }

    // The assertion leaves only this helper when it fails; the test that called it runs on.
    void design() {
        host.posted.clear();
        ASSERT_TRUE(designMember(workspace));
    }
    // The entry is looked up by its shown text in the choices of that moment, so a header type has
    // to be chosen before a size that belongs to it. The requests are emptied first, and those
    // found afterwards come from this edit.
    void choose(MemberEnd end, HangerInput which, const std::string& text) {
        host.posted.clear();
        const int entry = chosenByText(hangerChoices(workspace.member(), end, which).Entries, text).Chosen;
        changeHangerRequest(workspace, end,
                            [&](Editing member) { chooseHangerInput(member, end, which, entry); });
    }
    // Both header choices must come before the pick: place 2 is HX-5* only in the list offered for
    // this header. Without it the third place is an LSSR-1*.
    void hangLeftEndInHX5() {
        design();
        choose(leftEnd, headerType, "LVL DF/SP");
        choose(leftEnd, headerSize, "(2) 1-3/4 x 11-7/8");
        pickHanger(workspace, leftEnd, 2);
    }
    // The slope is the rise on a run of 12, so "4" comes to about 18 degrees and "12" to 45.
    void slopeRoof(const char* slope) {
        workspace.edit(chooseRoof);
        workspace.edit([slope](Editing member) { enterSlope(member, slope); });
    }
    // A number below 0 is thrown as a platform error, as if no answer had come. Any other is
    // answered as an HTTP status, with the same reason text for each.
    void failWith(std::int32_t number) {
        host.web = [number](const WebRequest&) -> WebAnswer {
            if (number < 0) throw platform::Error(number, "");
            return {number, "Not Found", ""};
        };
    }

    // A negative weight pulls upward, which is how the uplift test makes its wind.
    void addPointLoad(float pounds, float feet, LoadDurationIndex duration) {
        workspace.edit([&](Editing member) {
            member.record().Loading.Append({.TypeCode = "P",
                                            .StartingLL = pounds,
                                            .StartLocation = feet,
                                            .LoadDurationIndex = duration});
        });
    }

    // Needs a finished design, since value() throws while there are no results.
    const EndHangers& at(MemberEnd end) { return workspace.results().value().hangers[end]; }
    // An empty list gives an empty text and a missing one gives "no list", so a test can tell a
    // service that found nothing from one that was not asked.
    std::string models(MemberEnd end) {
        std::vector<std::string> names;
        for (const CsstHgrOut& hanger : at(end).offer.list.value_or(HangerList()))
            names.push_back(hanger.model);
        return at(end).offer.list ? platform::join(names, " ") : "no list";
    }
    std::string shown(MemberEnd end, HangerInput which) {
        return hangerChoices(workspace.member(), end, which).Text;
    }
    // The result is dereferenced unchecked, so a test has to design before it looks at the query
    // of an end.
    const CHangerVAZ& query(MemberEnd end) { return *workspace.document().OutputData().Hanger(end); }
    std::string hangerAt(MemberEnd end) { return printedHanger(workspace.document().OutputData(), end); }
    std::string report() {
        EXPECT_TRUE(ShowReport(workspace, document, ReportForm::brief));
        return document.pages.words();
    }

    WordsDocument document;
};

TEST_F(Hangers, AChosenOneIsSavedFoundAgainAndPrinted) {
    hangLeftEndInHX5();
    // The last request still is the one that followed the choice of the header size, because
    // pickHanger sends none. It holds the header as two plies of 1.75 in and the joist with its
    // 660 lb.
    for (const char* part :
         {R"("headerMember":{"depth": 11.875, "material": 13, "ply": 2, "topChord": 1, "width": 1.75})",
          R"("depth": 11.875, "loads":{"load": 660, "uplift": 0}, "material": 39, "ply": 1, "width": 2.5})"})
        EXPECT_PRED2(has, host.posted.back().body, part);
    EXPECT_EQ(models(leftEnd), "HX-1 HX-2 HX-5* LSSR-1* LSSR-1*");
    saveAndReopen();
    design();
    EXPECT_EQ(at(leftEnd).chosen, 2);
    EXPECT_EQ(hangerAt(leftEnd), hx5);
    // Finding the stored hanger again must not count as an edit, or a mere design would ask the
    // user to save.
    EXPECT_FALSE(workspace.document().HasChanged());
    for (const std::string part :
         {hx5.c_str(), "Header: LVL DF/SP, (2) 1-3/4 x 11-7/8", "* Web stiffeners required."})
        EXPECT_PRED2(has, report(), part);
    EXPECT_PRED2(has, report(), "Right Hanger:\nNone Selected\n");
    EXPECT_EQ(told(), "");
}

TEST_F(Hangers, AChosenOneGoesWithAHeaderThatTheBuildingCodeLacks) {
    design();
    choose(leftEnd, headerType, "Wall DF, Sheathed Gap");
    choose(leftEnd, headerSize, "(2) 2x4 Plate");
    pickHanger(workspace, leftEnd, 0);
    choose(rightEnd, headerType, "Sawn SP");
    choose(rightEnd, headerSize, "3-1/2 x 11-1/4");
    changeHangerRequest(workspace, rightEnd,
                        [](Editing member) { enterFlangeLength(member, rightEnd, "2"); });
    workspace.edit([](Editing member) { chooseBuildingCode(member, NBC2015); });
    design();
    // Nothing of the left header exists under this code, so type, size and flange length all fall
    // back to what an untouched end has. On the right only the type is replaced: the size and the
    // entered flange length of 2 stay.
    EXPECT_EQ(shown(leftEnd, headerType) + ", " + shown(leftEnd, headerSize), "Sawn DF, 1-1/2 x 5-1/2");
    EXPECT_EQ(query(leftEnd).FlangeLength, 1.5);
    EXPECT_EQ(shown(rightEnd, headerType) + ", " + shown(rightEnd, headerSize), "Sawn DF, 3-1/2 x 11-1/4");
    EXPECT_EQ(query(rightEnd).FlangeLength, 2);
    EXPECT_PRED2(has, report(), "Left Hanger:\nNone Selected\n");

    // Back under the first code the stored hanger is found at its old place, so the design under
    // the other code has not written its substitute header over the stored one.
    workspace.edit([](Editing member) { chooseBuildingCode(member, IBC2021); });
    design();
    EXPECT_EQ(at(leftEnd).chosen, 0) << "the code was only tried";
    workspace.edit([](Editing member) { chooseBuildingCode(member, NBC2015); });
    design();
    // An edit made under the new code is different from a mere design: the hanger stored for the
    // old header is no longer selected after it.
    changeHangerRequest(workspace, leftEnd, [](Editing member) { enterFlangeLength(member, leftEnd, "2"); });
    EXPECT_EQ(query(leftEnd).FlangeLength, 2);
    EXPECT_EQ(hangerAt(leftEnd), "None Selected") << "for the new header";
}

TEST_F(Hangers, OpeningAsksNothingAndADesignChangesNothing) {
    EXPECT_TRUE(host.posted.empty());
    design();
    EXPECT_EQ(shown(rightEnd, headerType) + ", " + shown(rightEnd, headerSize), "Sawn DF, 1-1/2 x 5-1/2");
    EXPECT_EQ(flangeLengthText(workspace.member(), rightEnd), "1.5");
    EXPECT_EQ(models(rightEnd), "HX-1 HX-2 LSSR-1* LSSR-1*");
    EXPECT_EQ(hangerAt(rightEnd), "None Selected");
    EXPECT_FALSE(workspace.document().HasChanged());

    // The sheet number is taken before the pick, because a change of it is the sign that the
    // report was renewed.
    const int written = workspace.sheetNumber();
    pickHanger(workspace, rightEnd, 0);
    EXPECT_NE(workspace.sheetNumber(), written);  // the report is written anew
    // Until now the defaults were only shown. The pick writes them into the record for its own
    // end, index 1, while the header type of the left end stays 0.
    EXPECT_EQ(std::tuple(record().HeaderType[0], record().HeaderType[1], record().HeaderSize[1],
                         record().FlangeLength[1]),
              std::tuple(0, 1, 111, 1.5f));
}

TEST_F(Hangers, AnEditAsksForItsEndAloneAndKeepsTheDesign) {
    design();
    choose(rightEnd, hangerStyle, "Top Flange");
    ASSERT_EQ(host.posted.size(), 1u);
    EXPECT_PRED2(has, host.posted[0].body, R"("style": 2})");

    // A new header type leaves the size open, and without a size nothing is asked and there is no
    // list. The request goes out with the next choice.
    choose(rightEnd, headerType, "Wall DF, Sheathed Gap");
    EXPECT_TRUE(host.posted.empty());
    EXPECT_EQ(shown(rightEnd, headerSize) + models(rightEnd), "no list");
    choose(rightEnd, headerSize, "(2) 2x4 Plate");
    EXPECT_EQ(record().FlangeLength[1], 3.5f);  // not twice that
    EXPECT_FALSE(has(models(rightEnd), "HX-4"));

    // HX-4 is offered at a flange length of 4 but not at 3.5. The entry may carry an inch sign,
    // and 4.00004 is rounded to 4 before it is stored.
    changeHangerRequest(workspace, rightEnd,
                        [](Editing member) { enterFlangeLength(member, rightEnd, "4.00004\""); });
    EXPECT_EQ(record().FlangeLength[1], 4);
    EXPECT_PRED2(has, models(rightEnd), "HX-4");

    // Each of the four choices sends a request of its own, but the last one must hold them all,
    // since the edits add up in the record.
    choose(rightEnd, hangerSkew, "7º Right");
    choose(rightEnd, flangeOpen, "3º Closed");
    choose(rightEnd, flangeSloped, "4º Right");
    choose(rightEnd, flangeOffset, "Left");
    for (const char* part :
         {R"("skewAngle": 7, "skewType": 2)",
          R"(Offset": 1, "topFlangeOpenClosedAngle": 3, )"
          R"("topFlangeOpenClosedType": 1, "topFlangeSlopedDownAngle": 4, "topFlangeSlopedDownType": 2)"})
        EXPECT_PRED2(has, host.posted.back().body, part);
    // The left end was not edited and still has neither a style nor a skew.
    EXPECT_EQ(query(leftEnd).Style() + query(leftEnd).SkewType(0), 0);
    EXPECT_PRED2(has, report(), "Vek-I");
}

// With 200 lb of snow, 180 + 0.75 x (480 + 200) lb is the largest reaction, but 660 lb last longer.
TEST_F(Hangers, TheLargestLoadNeedNotBeTheCriticalOne) {
    // In midspan the 400 lb put 200 lb on each end.
    addPointLoad(400, 7.5f, Snow);
    design();
    const CHangerVAZ& left = query(leftEnd);
    // What counts is the load divided by its duration factor: 660 / 1.00 = 660 against 690 / 1.15
    // = 600. The critical load is therefore the smaller of the two, and both are kept with their
    // durations.
    EXPECT_EQ(
        std::tuple(left.CriticalLoad, left.CriticalLoadDuration, left.MaximumLoad, left.MaximumLoadDuration),
        std::tuple(660, 100, 690, 115));
    EXPECT_EQ(left.ProductName, "11.875 INCH Vek-I 210");
}

TEST_F(Hangers, EachEndNeedsItsOwnBearingLength) {
    // At 14 ft of 15 the right end takes 600 x 14 / 15 = 560 lb and the left one only 40 lb, so
    // just the right end needs a longer seat.
    addPointLoad(600, 14, Floor);
    design();
    EXPECT_EQ(query(leftEnd).BearingLengthWithOutWS, 1.75);
    EXPECT_GT(query(rightEnd).BearingLengthWithOutWS, 1.75);
}

// Two plies weigh 10.1 plf.
TEST_F(Hangers, CarryABeamsOwnWeight) {
    workspace.edit([](Editing member) {
        MemberValues& beam = member.record();
        beam.AppMemUse = "Floor Beam", beam.Series = "ZQ..", beam.Product = "Kestrum";
        beam.Width = 1.75f, beam.Multiple = 2;
    });
    design();
    // Half the span carries 10.1 x 7.5 = 75.75 lb of beam, which makes about 736 lb with the 660
    // lb of the floor.
    EXPECT_NEAR(query(leftEnd).MaximumLoad, 660 + 10.1 * 7.5, 1);
}

// 0.6 of the dead load along the slope holds down 0.6 of the wind.
TEST_F(Hangers, UpliftOnASlopeIsUpright) {
    workspace.edit([](Editing member) { chooseBuildingCode(member, IBC2021); });
    slopeRoof("12");
    addPointLoad(-2000, 7.5f, Wind);
    design();
    // At 45 degrees the joist is longer than its level span by the root of 2, so the 180 lb of
    // dead load become about 255 lb. Of the 2000 lb of wind each end has 1000 lb, and 0.6 x (1000
    // - 255) gives about 447 lb.
    EXPECT_NEAR(query(leftEnd).MaximumUpLift, 0.6 * (1000 - 180 * std::sqrt(2)), 1);
}

TEST_F(Hangers, LoadsAreThoseOfTheirOwnSupport) {
    // The inner moment relieves the left end by moment / 15. Load on both spans gives 660 - 1925 /
    // 15 = 532 lb, and live load on the long span alone gives 535 lb, so the second case rules.
    workspace.edit([](Editing member) { enterSpan(member, 2, "5"); });
    design();
    // Under 88 plf on both spans the inner moment is 88 (15^3 + 5^3) / (8 x 20) = 1925 ft-lb. With live load
    // on the long span alone it is (88 x 15^3 + 24 x 5^3) / 160 = 1875 ft-lb.
    EXPECT_EQ(query(leftEnd).MaximumLoad, 660 - 1875 / 15);
    // The moment lifts the far end of the short span by 1875 / 5 = 375 lb, and half of that span's
    // dead load, 24 x 5 / 2 = 60 lb, holds it down. The 315 lb that remain leave only two hangers
    // in the list.
    EXPECT_EQ(query(rightEnd).MaximumUpLift, 1875 / 5 - 60);
    EXPECT_EQ(query(leftEnd).MaximumUpLift, 0);
    EXPECT_EQ(models(rightEnd), "LSSR-1* LSSR-1*");
}

TEST_F(Hangers, EachProductOfASearchHasItsOwn) {
    // With no tributary width given, the design searches and returns several rows, each with its
    // own spacing.
    workspace.edit([](Editing member) { member.record().Tributary = 0; });
    design();
    ASSERT_GT(workspace.results()->rows.size(), 1u);
    // After each choice of a row the last request must carry the load of that row's spacing. At
    // 1.6 ft, for example, it is 55 x 1.6 x 7.5 = 660 lb.
    for (const int row : {1, 0}) {
        chooseResult(workspace, row);
        const float spacing = workspace.document().OutputData().Design().Tributary();
        EXPECT_PRED2(has, host.posted.back().body,
                     "\"load\": " + std::to_string(std::lrint(55 * spacing * 7.5)));
    }
}

TEST_F(Hangers, ASlopeReachesTheRequestAlsoAfterASave) {
    slopeRoof("4");
    saveAndReopen();
    // The low 16 bits hold the angle and the high ones the type: 65554 = 1 x 65536 + 18 and 131090
    // = 2 x 65536 + 18. The angle is that of 4 in 12, 18.4 degrees, in whole degrees.
    EXPECT_EQ(std::pair(record().HangerSlope[0], record().HangerSlope[1]), std::pair(65554, 131090));
    // A file whose slope columns are 0 gets the slope from the roof when it is designed, and that
    // must not mark the file as changed.
    changeFile("UPDATE Product SET HangerSlopeLeft = 0, HangerSlopeRight = 0");
    workspace.open(path);
    design();
    EXPECT_PRED2(has, host.posted.back().body, R"("slopeAngle": 18, "slopeType": 2)");
    EXPECT_EQ(shown(leftEnd, hangerSlope), "18º Up");
    EXPECT_FALSE(workspace.document().HasChanged());
    // The live load stands on the level length, the dead load on the sloped one.
    const double cosine = 12 / std::hypot(12, 4), level = 1.6 * 7.5;
    // The cosine is 12 / 12.65 = 0.949, so each foot of level length carries 1.054 times the dead
    // load.
    EXPECT_NEAR(query(leftEnd).MaximumLoad, (record().AppLiveLoad + record().AppDeadLoad / cosine) * level,
                0.5);

    // A slope that the user sets to none stays none through a save and a design, and is not taken
    // from the roof again.
    choose(leftEnd, hangerSlope, "0 None");
    choose(leftEnd, hangerStyle, "Face Mount");
    saveAndReopen();
    design();
    EXPECT_EQ(query(leftEnd).SlopeType(0), 0);
    EXPECT_EQ(shown(leftEnd, hangerSlope), "0 None");
    // The right end still had its slope; turning the roof into a floor clears it.
    workspace.edit(chooseFloor);
    EXPECT_EQ(record().HangerSlope[1], 0);
}

TEST_F(Hangers, LimitStatesHaveTheirOwnCodeAndHeaders) {
    design();
    workspace.edit([](Editing member) { chooseBuildingCode(member, NBC2015); });
    design();
    // Without this check the loop below would pass with no request at all.
    ASSERT_GE(host.posted.size(), 2u);
    for (const WebRequest& request : host.posted) EXPECT_PRED2(has, request.body, R"("buildingCode": 41)");
    for (const MemberEnd end : {leftEnd, rightEnd})
        EXPECT_EQ(hangerChoices(workspace.member(), end, headerType).Entries.size(), 14u);
}

TEST_F(Hangers, OneWithAnOlderNameIsFound) {
    useSampleService(host, {{.model = "AB",
                             .bSize = 3,
                             .hNailType = {33, 0},
                             .hNailQty = {2, 0},
                             .tfNailType = 1,
                             .tfNailQty = 4,
                             .Load = 900,
                             .spec = "12"}});
    // Letter case, the older nail names and the missing brackets do not matter: 10d is matched
    // with 0.148x3 and 8dx1.5 with 0.131x1.5. The second name lacks the face nails that the
    // offered hanger has, so it is not taken for the same one.
    record().HangerName[0] = "ab12 Top:4-10d Face:2-8dx1.5\"";
    record().HangerName[1] = "AB12 Top:4-10d";
    design();
    EXPECT_EQ(hangerAt(leftEnd), "AB12 Top:(4) 0.148x3 Face:(2) 0.131x1.5");
    EXPECT_EQ(hangerAt(rightEnd), "None Selected");
}

TEST_F(Hangers, AFailureOrRefusalIsPrintedInThePlaceOfTheStoredOne) {
    hangLeftEndInHX5();
    failWith(platform::errWebTimeout);
    design();
    // The left offer with its failure goes along to the right end, which then does not wait for
    // the service a second time.
    EXPECT_EQ(host.posted.size(), 1u);
    EXPECT_EQ(told(),
              "The member is designed, but no hangers are listed for this end.\r\n\r\n"
              "Selvara cannot proceed with hanger selection. The error information is: \r\n\r\n"
              "-2147012894: The hanger service did not answer in time.");
    EXPECT_PRED2(has, report(), "Left Hanger:\nNot Checked\nRight Hanger:\nNot Checked\n");

    // An answer without hangers is no failure: it is printed as "None Found" and no box appears.
    // The stored name outlasts both this and the timeout.
    host.web = [](const WebRequest&) { return WebAnswer{200, "OK", answerWith({}, -5)}; };
    design();
    EXPECT_PRED2(has, report(), "Left Hanger:\nNone Found\n");
    EXPECT_EQ(told(), "");
    EXPECT_EQ(record().HangerName[0], hx5);
}

TEST_F(Hangers, AFailureIsToldOnceForBothEnds) {
    const std::string advice = R"( is unavailable. Go to the Spans tab and set right bearing to "Bottom".)";
    // The messages are written for the right end. A design tells the left one first, so the test
    // swaps the word there; the 404 text names no side and stays as it is.
    const std::pair<std::int32_t, std::string> cases[] = {
        {platform::errWebUnknownHost,
         "Selvara cannot connect to the Vazmark API server. Please check internet connection. Design without "
         "hangers may be feasible while the internet connection" +
             advice},
        {503,
         "Selvara cannot connect to the Vazmark API server because it is temporarily unavailable. Please try "
         "again later. Design without hangers may be feasible while the server" +
             advice},
        {404,
         "Selvara cannot proceed with hanger selection. The error information is: \r\n\r\n404: Not Found"},
    };
    for (const auto& [number, message] : cases) {
        failWith(number);
        const std::string designed =
            "The member is designed, but no hangers are listed for this end.\r\n\r\n";
        design();
        EXPECT_EQ(told(), designed + platform::replaceAll(message, "right", "left"));
        // An edit asks for its own end afresh, so the failure is told again, now with the right
        // end in title and advice.
        choose(rightEnd, hangerStyle, "Any");
        EXPECT_EQ(host.asked.at(0).title, "Hanger Selection for Right End");
        EXPECT_EQ(told(), designed + message);
    }
}

TEST_F(Hangers, MissingSettingsStandInTheWayOfNoDesign) {
    host.settings.clear();
    design();
    EXPECT_EQ(told(), "");
    // The failure is kept in the offer instead of being shown in a box, and no request is sent.
    ASSERT_TRUE(at(leftEnd).offer.failure);
    EXPECT_STREQ(at(leftEnd).offer.failure->what(),
                 "The hanger service is not set up: it needs the settings HANGERSERVICE, HANGERCLIENTID and "
                 "HANGERCLIENTSECRET.");
    EXPECT_TRUE(host.posted.empty());
    EXPECT_FALSE(has(report(), "Hanger"));
    choose(leftEnd, headerType, "LVL DF/SP");  // and its size left open
    EXPECT_FALSE(has(report(), "Hanger"));
    // A stored hanger is what brings its end into the report without a service. The right end has
    // none and is left out.
    record().HangerName[0] = hx5;
    design();
    EXPECT_PRED2(has, report(), "Left Hanger:\nNot Checked\n");
    EXPECT_FALSE(has(report(), "Right Hanger"));
}

// The star and the joist nails differ with and without stiffeners, so the printed name changes
// though the hanger does not. The stored one must be found under either form.
TEST_F(Hangers, AChosenOneStaysWhenItsStiffenersComeOrGo) {
    constexpr std::int32_t nails = 1, strongGrip = 13;
    const auto hanger = [](const char* model) {
        return CsstHgrOut{.model = model,
                          .bSize = 2,
                          .hNailType = {nails, 0},
                          .hNailQty = {8, 0},
                          .jNailType = strongGrip,
                          .jNailQty = 2,
                          .Load = 2000};
    };
    useSampleService(host, {hanger("HX-8"), hanger("HX-9")});
    design();
    pickHanger(workspace, rightEnd, 1);
    // The right end gets 700 x 14 / 15 = 653 lb more, about 1313 lb in all, which is still below
    // the 2000 lb of the hanger.
    addPointLoad(700, 14, Floor);  // bare joists need a longer seat now
    design();
    EXPECT_EQ(hangerAt(rightEnd), "HX-9* Face:(8) 0.148x3 Joist:(2) 0.148x1.5");
    EXPECT_PRED2(has, report(), "* Web stiffeners required.");
    workspace.edit([](Editing member) { member.record().Loading = {}; });
    design();
    EXPECT_PRED2(has, report(), "\nHX-9 Face:(8) 0.148x3 Joist:(2) Strong-Grip\n");
}

TEST_F(Hangers, AnEndThatDoesNotHangHasNone) {
    hangLeftEndInHX5();
    pickHanger(workspace, rightEnd, 0);
    // An overhang on the left and another bearing on the right both take away the need for a
    // hanger, so there is no request and no line in the report.
    workspace.edit(
        [](Editing member) { enterOverhang(member, leftEnd, "2"), chooseBearing(member, rightEnd, 1); });
    design();
    EXPECT_TRUE(host.posted.empty());
    EXPECT_FALSE(at(leftEnd).needed || at(rightEnd).needed);
    EXPECT_FALSE(has(report(), "Hanger"));

    workspace.edit(
        [](Editing member) { enterOverhang(member, leftEnd, "0"), chooseBearing(member, rightEnd, 0); });
    design();
    // The stored hangers survived the time without need and are found at their old places.
    EXPECT_EQ(std::pair(at(leftEnd).chosen, at(rightEnd).chosen), std::pair(2, 0));
}

TEST_F(Hangers, ABatchChecksEachAndWaitsForALostServiceOnce) {
    hangLeftEndInHX5();
    copyOf(typeKey(1), "Copy");
    for (TypeNode& type : workspace.outline().folders[0].types) type.ticked = true;
    EXPECT_TRUE(workspace.SaveProjectFile());
    runBatch(workspace, document, [] {});
    EXPECT_PRED2(has, document.pages.words(), hx5);

    failWith(platform::errWebNoConnection);
    host.posted.clear();
    runBatch(workspace, document, [] {});
    // One lost connection is enough: neither the other end nor the other ticked type tries again
    // in this run. The batch shows no box, and the loss is seen only in print.
    EXPECT_EQ(host.posted.size(), 1u);
    EXPECT_PRED2(has, document.pages.words(), "Left Hanger:\nNot Checked\n");
    EXPECT_EQ(told(), "");

    // The loss is not remembered beyond the batch, and the next design asks again.
    useSampleService(host);
    design();
    EXPECT_EQ(at(leftEnd).chosen, 2);
}

TEST(HangerTexts, TellBearingLengthsInHundredths) {
    // 2.456 is rounded and not cut. A length near the top of the range of a float is told as a
    // word instead of digits.
    EXPECT_EQ(BearingLengthText(2.456), "2.46");
    EXPECT_EQ(BearingLengthText(3.4e38), "OVER");
}

}  // namespace
}  // namespace selvara
