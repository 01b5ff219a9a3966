// A whole query: its requests, the reading of the answers, and the hangers that are kept.
#include <gtest/gtest.h>

#include <algorithm>
#include <sstream>

#include "HangerErrors.h"
#include "HangerRequest.h"
#include "member/hangers/testing/SampleService.h"
#include "member/services/Services.h"
#include "platform/Texts.h"
#include "platform/curl/HttpClient.h"
#include "platform/curl/testing/LocalServer.h"
#include "platform/testing/ErrorOf.h"

namespace selvara {
namespace {

using namespace platform;

// Both bits lie above the low 16, so left + 6 keeps the direction apart from the 6 degrees.
constexpr std::int32_t left = 0x10000, down = 0x20000;  // of the angles
const WebAnswer unauthorized{401, "Unauthorized", ""};
// Each hanger reads as name, fastener codes, load, uplift and cost; the star is the mark for web
// stiffeners. LSSR-1 appears twice because the narrow header gets it with short nails, at 0.77 of
// 1500 and 600, and with screws, at full capacity but for 74 instead of 60.
const std::string withTwoPlies =
    "HX-1 1/2/0 1100 70 20, HX-2* 1/2/0 1000 70 15, HX-5* 1/2/1 1300 100 28, LSSR-1* 2/2/0 1155 462 60, "
    "LSSR-1* 68/2/0 1500 600 74";

WebAnswer ok(std::string body) {
    return {200, "OK", std::move(body)};
}

// A sample hanger under another name and with changes.
CsstHgrOut like(
    const char* sample, std::string model, const std::function<void(CsstHgrOut&)>& change = [](auto&) {}) {
    const HangerList all = sampleHangers();
    // The sample must exist, as the result of the search is used without a check. It is found by
    // its old name, so the new name is set afterwards.
    CsstHgrOut hanger = *std::ranges::find(all, sample, &CsstHgrOut::model);
    hanger.model = std::move(model);
    change(hanger);
    return hanger;
}

// An I-joist of 15 ft under 55 psf, 19.2 in apart, on two plies of LVL.
CHangerVAZ floorJoist() {
    CHangerVAZ joist;
    // Half the span carries 7.5 ft * 55 psf * 1.6 ft = 660 lb. With critical and maximum loads
    // alike, one request for hangers is enough; a test that wants two runs has to change one of
    // them.
    joist.CriticalLoad = joist.MaximumLoad = 660;
    // A duration of 100 keeps the pounds as they are, so the tests can compare capacities with 660
    // directly.
    joist.CriticalLoadDuration = joist.MaximumLoadDuration = 100;
    joist.CriticalUpLiftDuration = joist.MaximumUpLiftDuration = 100;
    joist.jType(0, otherIJoist);
    joist.jWidth(0, 2.5);
    joist.jHeight(0, 11.875);
    joist.jPly(0, 1);
    joist.hType(13);
    joist.hPly(2);
    // This is below the 3 inches from which the filter takes long nails. Tests of a wide header
    // set 3.5.
    joist.hWidth(1.75);
    joist.hHeight(11.875);
    joist.FlangeLength = 3.5;
    // The gap between this length and the next lets a seat fail for a bare joist and still do for
    // a stiffened one.
    joist.BearingLengthWithOutWS = 2.25;
    joist.BearingLengthWithWS = 1.75;
    return joist;
}

// Runs whole queries against a scripted host, which answers in place of the service and records
// what is posted. Each test gets a fresh host, fresh services and the floor joist, so tokens and
// settings do not carry over.
class HangersOfAJoist : public testing::Test {
protected:
    HangersOfAJoist() { useSampleService(host); }

    // Each hanger is told with the codes of its fasteners at face, joist and top, its load, uplift and cost.
    // An error takes the place of them all.
    std::string hangers() {
        const std::string error = errorTextOf([&] { query.GetHangers(services); });
        if (!error.empty()) return error;
        std::vector<std::string> lines;
        for (const CsstHgrOut& h : query.HangersCollection())
            lines.push_back((std::ostringstream()
                             << h.model << h.spec << ' ' << h.hNailType[0] << '/' << h.jNailType << '/'
                             << h.tfNailType << ' ' << h.Load << ' ' << h.Uplift << ' ' << h.ici)
                                .str());
        return join(lines, ", ");
    }
    std::string hangersFrom(const std::string& answer) {
        // With a token at hand the query goes straight to the hangers, and the answer given here
        // is not used up as the reply to a token request.
        services.application.VAZ_Token("t-1");
        // Every request gets this same answer. Where a query makes two runs, both therefore offer
        // the same hangers, and what is missing afterwards was dropped on our side.
        host.web = [answer](const WebRequest&) { return ok(answer); };
        return hangers();
    }
    // The requests since the last call are T for a token, and H for hangers.
    std::string requests() {
        std::string kinds;
        // The exchange leaves the record of the host empty, so the next call counts from here.
        for (const WebRequest& each : std::exchange(host.posted, {}))
            kinds += each.path.ends_with("token") ? 'T' : 'H';
        return kinds;
    }

    // Members are built in this order, and services needs the host.
    ScriptedHost host;
    Services services{host};
    CHangerVAZ query = floorJoist();
};

// ---- Requests

TEST_F(HangersOfAJoist, AreAskedForInTheFormOfTheService) {
    // The result does not matter here. The token is asked for first, so the last body posted is
    // the one for hangers.
    hangers();
    EXPECT_EQ(
        host.posted.back().body,
        R"({"buildingCode": 20, "concealed": 0, "designInformations":{"downloadDurationType": 100, )"
        R"("upliftLoadDurationType": 100}, "fastenerType": 0, "filters":{"depth": 0, "series": "", )"
        R"("webStiffeners": 0, "width": 0}, "hangerOptions":{"topFlangeOptions":{"topFlangeOffset": 0, )"
        R"("topFlangeOpenClosedAngle": 0, "topFlangeOpenClosedType": 0, "topFlangeSlopedDownAngle": 0, )"
        R"("topFlangeSlopedDownType": 0}, "verticalAlignment":{"alignmentDirection": 0, )"
        R"("alignmentOffset": 0, "alignmentOrigin": 0}}, "headerMember":{"depth": 11.875, "material": 13, )"
        R"("ply": 2, "topChord": 1, "width": 1.75}, "joistMember":{"angle":{"skewAngle": 0, "skewType": 0, )"
        R"("slopeAngle": 0, "slopeType": 0}, "depth": 11.875, "loads":{"load": 660, "uplift": 0}, )"
        R"("material": 39, "ply": 1, "width": 2.5}, "ledger": 0, "manufacturer": 0, "sort": 11, "style": 0})");
}

TEST(HangerLoads, AreSentForTheDurationsThatTheServiceRates) {
    struct Case {
        bool limitStates;
        HangerLoad load, asDown, asUplift;
    };
    // Under limit states 1300 lb at 65 become 1300 * 100 / 65 = 2000, and 1002 lb at 80 give
    // 1252.5, expected as 1252. At 115 a downward load only changes its duration, and an uplift
    // not even that. A duration of 0 is outside the range and passes through, so nothing is
    // divided by it. Without limit states downward loads stay as they are, while an uplift of 450
    // at 90 becomes 500; at 125 only its duration changes, and at 160 nothing does.
    const Case cases[] = {
        // clang-format off
        {true,  {1300, 65},  {2000, 100}, {2000, 100}},
        {true,  {1002, 80},  {1252, 100}, {1252, 100}},
        {true,  {1000, 115}, {1000, 100}, {1000, 115}},
        {true,  {1000, 0},   {1000, 0},   {1000, 0}  },
        {false, {450, 90},   {450, 90},   {500, 100} },
        {false, {450, 125},  {450, 125},  {450, 100} },
        {false, {450, 160},  {450, 160},  {450, 160} },
        // clang-format on
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.load.duration);
        EXPECT_EQ(NormaliseLoad(c.load, LoadDirection::down, c.limitStates), c.asDown);
        EXPECT_EQ(NormaliseLoad(c.load, LoadDirection::up, c.limitStates), c.asUplift);
    }
    // The quotient would fit, but the product before it does not: 30,000,000 * 100 is
    // 3,000,000,000, above the largest 32-bit integer of 2,147,483,647.
    EXPECT_EQ(errorOf([] { NormaliseLoad({30'000'000, 65}, LoadDirection::down, true); }), errOverflow);
}

TEST_F(HangersOfAJoist, NeedOneTokenUntilItIsRefused) {
    // A maximum that differs from the critical 660 takes two requests for hangers, both with the
    // one token. Back at 660 a single request is left, and the token is still in use.
    query.MaximumLoad = 700;
    EXPECT_EQ(hangers(), withTwoPlies);
    EXPECT_EQ(requests(), "THH");
    query.MaximumLoad = 660;
    EXPECT_EQ(hangers(), withTwoPlies);
    EXPECT_EQ(requests(), "H");

    // The refused request is followed by a new token and then sent again, with the same body as
    // before.
    services.application.VAZ_Token("expired");
    EXPECT_EQ(hangers(), withTwoPlies);
    EXPECT_EQ(host.posted.front().body, host.posted.back().body);
    EXPECT_EQ(requests(), "HTH");

    // The second refusal comes right after a fresh token. It is reported and not tried again,
    // otherwise the query could go round for ever.
    host.webAnswers = {unauthorized, ok(R"(["t-2"])"), unauthorized};
    EXPECT_EQ(hangers(), "401: Unauthorized");
    EXPECT_EQ(requests(), "HTH");
}

TEST_F(HangersOfAJoist, AreNotAskedForWithoutAToken) {
    // In turn: no text, no items, no JSON, an empty token, null, a line break, a blank, and a
    // sound token with text after it.
    for (const char* answer : {"", "{}", "<html>", R"({"t": ""})", R"({"t": null})", R"({"t": "a\r\nX: b"})",
                               R"({"t": "a b"})", R"({"t": "t-1"} x)"}) {
        services.application.VAZ_Token("before");
        host.webAnswers = {unauthorized, ok(answer)};
        EXPECT_EQ(hangers(), "-2147220986: The hanger service gave no access token.") << answer;
        EXPECT_EQ(requests(), "HT");
        // A failed attempt leaves the old token in place.
        EXPECT_EQ(services.application.VAZ_Token(), "before");
    }
    // With no token to try, the query has to begin with T, and its failure ends the query before
    // hangers are asked for.
    services.application.VAZ_Token("");
    host.settings["HANGERCLIENTSECRET"] = "wrong";
    EXPECT_EQ(hangers(), "400: Bad Request");
    EXPECT_EQ(requests(), "T");
}

TEST_F(HangersOfAJoist, AreNotAskedForWithoutSoundSettings) {
    // Three settings are emptied in turn. The last one is filled, but has a line break within it.
    for (const auto& [key, value] : {std::pair{"HANGERSERVICE", ""},
                                     {"HANGERCLIENTID", ""},
                                     {"HANGERCLIENTSECRET", ""},
                                     {"HANGERCLIENTSECRET", "a\r\n--12345"}}) {
        // Restores the settings, so that each round has one fault and not those of the rounds
        // before.
        useSampleService(host);
        host.settings[key] = value;
        EXPECT_EQ(errorOf([&] { query.GetHangers(services); }), errHangerSettings) << key;
    }
    // The settings are checked before anything is sent, so even the token request is missing.
    EXPECT_EQ(requests(), "");
}

TEST_F(HangersOfAJoist, TellNoSecretThatTheServerQuotes) {
    // The status text quotes both the token just issued and the client secret. Both must come out
    // as stars, and the control character must be gone.
    host.webAnswers = {ok(R"(["t-1"])"), {403, std::string("No\a t-1 for ") + sampleSecret, ""}};
    EXPECT_EQ(hangers(), "403: No *** for ***");
}

TEST_F(HangersOfAJoist, ComeOverARealConnection) {
    // Atomic, because the handler of the server may run on another thread than the test that sets
    // it.
    std::atomic<bool> floods = false;
    // Optional, so that the server can be shut down in the middle of the test.
    std::optional<LocalServer> server;
    server.emplace(
        [&](const WebRequest& request) {
            // The flood is 5 * 1,048,576 blanks, sent with a good status, so only the size can be
            // what is refused.
            return replyOf(floods ? ok(std::string(5 << 20, ' ')) : sampleAnswer(request));
        },
        ServerOptions{.certificate = host.folders / "server.pem"});
    HttpClient client;
    // The client is captured by reference: the one assigned further down, which trusts the
    // certificate, serves the later requests without a change here.
    host.web = [&](const WebRequest& request) { return client.post(request); };

    // An address with a path after the origin counts as a bad setting.
    host.settings["HANGERSERVICE"] = server->origin() + "/gws";
    EXPECT_EQ(errorOf([&] { query.GetHangers(services); }), errHangerSettings);
    host.settings["HANGERSERVICE"] = server->origin();
    // The certificate of the local server is not yet trusted by this client, so the connection
    // must fail before hangers are read.
    EXPECT_EQ(hangers(), "-2147012721: The hanger service could not prove its identity.");
    client = HttpClient({.trustedCertificates = host.folders / "server.pem"});
    EXPECT_EQ(hangers(), withTwoPlies);
    floods = true;
    EXPECT_EQ(hangers(), "-2147220986: The answer of the hanger service is too large.");
    server.reset();
    EXPECT_EQ(hangers(), "-2147012867: The hanger service cannot be reached.");
}

// ---- Answers

TEST_F(HangersOfAJoist, AreReadByPlace) {
    // The 22 items mix the forms that must be accepted: a size in quotes, a number as catalog, a
    // cost of 20.5 that is read as 20, and control characters of one and of two bytes within
    // texts.
    const std::string entry =
        R"([0, "2.5", 77, 0, [10, 4], [1, 3], 11.88, 20.5, 2, 2, 1100, " H\tX ", 0, 0, 0, 0, "a\u0085b", 6, 7, 1.5, 70, 2.56])";
    // The second entry differs only by a small x in its name and must vanish as a double. The
    // status -13 is not among the refusals, and the text after the list is ignored.
    hangersFrom("[1, [" + entry + ", " + replaceAll(entry, "X", "x") + "], [-13]] stray text");
    // The ID joins 10 and 1, 2 and 2, 6 and 7, which are quantity and type at face, joist and top.
    // The second face pair, 4 and 3, is kept in the record but not in the ID.
    const CsstHgrOut expected{"HX|1012267|1100|70|20",
                              "HX",
                              "77",
                              2.56,
                              11.88,
                              2.5,
                              1.5,
                              0,
                              {1, 3},
                              {10, 4},
                              2,
                              2,
                              7,
                              6,
                              1100,
                              70,
                              20,
                              "ab"};
    EXPECT_EQ(query.HangersCollection(), HangerList{expected});
}

TEST_F(HangersOfAJoist, StayAsTheyWereAfterABadAnswer) {
    const std::string good = answerWith(sampleHangers());
    // Without its uplift an entry is one item short: the value after it moves up and the last
    // place is empty, hence the index error. A pair of one item fails alike. The figure 2000 is
    // then replaced by null, a word, a list, and a number beyond 32 bits. The hundred brackets
    // fail by depth, before any place is read.
    const std::pair<std::string, std::int32_t> cases[] = {
        {"", errTypeMismatch},
        {good.substr(0, 200), errTypeMismatch},
        {replaceAll(good, R"("uplift": 600, )", ""), errIndex},
        {replaceAll(good, "[14, 0]", "[14]"), errIndex},
        {replaceAll(good, "2000", "null"), errInvalidNull},
        {replaceAll(good, "2000", R"("many")"), errTypeMismatch},
        {replaceAll(good, "2000", "[2000]"), errTypeMismatch},
        {replaceAll(good, "2000", "3e9"), errOverflow},
        {std::string(100, '['), errHangerAnswer},
    };
    // Fills the collection with five hangers, which the failures below must leave alone.
    hangers();
    for (const auto& [answer, number] : cases)
        EXPECT_EQ(hangersFrom(answer),
                  std::to_string(number) + ": The answer of the hanger service cannot be read.");
    EXPECT_EQ(hangersFrom(answerWith(sampleHangers(), -1001)),
              "-2147220988: (-1001) multi joist load distrib warning");
    EXPECT_EQ(query.HangersCollection().size(), 5u);
    // An answer without hangers is no failure: it replaces the five by none.
    EXPECT_EQ(hangersFrom(answerWith({})), "");
}

TEST_F(HangersOfAJoist, MustBeOfferedInBothRunsWithTheSameFasteners) {
    // The quantities and types used below are 1 and 12 against 11 and 2. Written one after the
    // other both give 112, so the runs can be told apart only if the key keeps the numbers
    // separate.
    const auto nailed = [](std::int32_t quantity, std::int32_t type) {
        return like("HX-1", "N", [=](auto& h) { h.hNailQty[0] = quantity, h.hNailType[0] = type; });
    };
    query.MaximumLoad = 700;
    // The answers are used in order: the token, the critical run, the maximum run. B and C are
    // each missing from one run, and D falls just short of the critical 660. Only A is left, with
    // the load of 1265 and the cost of 21 from the maximum run.
    host.webAnswers = {
        ok(R"(["t-1"])"),
        ok(answerWith({like("HX-1", "A"), like("HX-1", "B"), nailed(1, 12),
                       like("HX-1", "D", [](auto& h) { h.Load = 659; })})),
        ok(answerWith({like("HX-1", "C"), like("HX-1", "D"),
                       like("HX-1", "A", [](auto& h) { h.Load = 1265, h.ici = 21; }), nailed(11, 2)})),
    };
    EXPECT_EQ(hangers(), "A 1/2/0 1265 70 21");
}

// ---- The filter

TEST_F(HangersOfAJoist, SuitJoistAndHeader) {
    const auto wide = [](CHangerVAZ& q) { q.hWidth(3.5); };
    const auto asItIs = [](CHangerVAZ&) {};
    // This is just as long as a model may be. With "cut" behind it the name is cut back to the
    // same 25 characters, yet both hangers stay, because their top fasteners differ.
    const std::string longName(25, 'L');
    // Short nails leave an LSSR hanger 1155 lb of load and 462 lb of uplift. A critical load of
    // 1200 or an uplift of 463 is therefore enough to leave only the offer with screws. Under
    // limit states 900 lb become 1385 lb, which also rules out a hanger for 1300 lb but not one
    // for 1500 lb.
    struct Case {
        const char* name;
        std::function<void(CHangerVAZ&)> change;
        // Two offers may meet after an exchange of nails. An LSSR hanger that would turn into
        // another offer gives way to it, so the one for 1600 lb stays; of two DGT hangers that end
        // up alike, one is left.
        HangerList offered;
        std::string kept;
    };
    // clang-format off
    const Case cases[] = {
        {"a narrow header", asItIs, sampleHangers(), withTwoPlies},
        {"a wide header", wide, sampleHangers(),
         "HX-1 1/2/0 1100 70 20, HX-2* 1/2/0 1000 70 15, HX-5* 1/2/1 1300 100 28, LSSR-1* 1/2/0 1500 600 60, "
         "DGT-1 1/2/1 2500 100 70"},
        {"too heavy for short nails", [](auto& q) { q.CriticalLoad = 1200; }, {like("LSSR-1", "LSSR")},
         "LSSR* 68/2/0 1500 600 74"},
        {"too much uplift for them", [](auto& q) { q.MaximumUpLift = 463; }, {like("LSSR-1", "LSSR")},
         "LSSR* 68/2/0 1500 600 74"},
        // 420 lb that last are asked for as 467 lb.
        {"too much permanent uplift for them",
         [](auto& q) { q.MaximumUpLift = 420, q.MaximumUpLiftDuration = 90; }, {like("LSSR-1", "LSSR")},
         "LSSR* 68/2/0 1500 600 74"},
        // 900 lb at 65 % are asked for as 1385 lb, and 320 lb of uplift as 492 lb.
        {"too heavy for them under limit states",
         [](auto& q) { q.LimitStatesMethod = true, q.MaximumLoad = 900, q.MaximumLoadDuration = 65; },
         {like("LSSR-1", "LSSR")}, "LSSR* 68/2/0 1500 600 74"},
        {"too much uplift for them under limit states",
         [](auto& q) { q.LimitStatesMethod = true, q.CriticalUpLift = 320, q.CriticalUpLiftDuration = 65; },
         {like("LSSR-1", "LSSR")}, "LSSR* 68/2/0 1500 600 74"},
        {"too weak", [](auto& q) { q.MaximumUpLift = 70; },
         {like("HX-1", "A", [](auto& h) { h.Load = 659; }), like("HX-1", "B", [](auto& h) { h.Uplift = 69; }),
          like("HX-1", "C")},
         "C 1/2/0 1100 70 20"},
        {"too weak for what lasts under limit states",
         [](auto& q) { q.LimitStatesMethod = true, q.MaximumLoad = 900, q.MaximumLoadDuration = 65; },
         {like("HX-5", "A"), like("HX-4", "B", [](auto& h) { h.tfSize = 0; })}, "B 0/2/1 1500 100 30"},
        {"no figure for an uplift that is none", asItIs, {like("HX-1", "A", [](auto& h) { h.Uplift = -1; })},
         "A 1/2/0 1100 -1 20"},
        {"seats too short for a bare joist", wide,
         {like("DGT-1", "DGT", [](auto& h) { h.bSize = 2; }),
          like("HX-2", "DGHT")},
         "DGT* 1/2/1 2500 100 70, DGHT* 1/2/0 1000 70 15"},
        {"no I-joist", [](auto& q) { q.jType(0, 13), q.Skew(0, left + 6); }, sampleHangers(),
         "HX-1 1/2/0 1100 70 20, LSSR-1* 82/2/0 1500 600 60, WP-1 0/2/82 2000 0 50, DGT-1 82/2/82 2500 100 70"},
        {"a skew of 6", [](auto& q) { q.Skew(0, left + 6); }, sampleHangers(),
         replaceAll(withTwoPlies, "HX-1", "HX-1*")},
        {"a slope of 5", [](auto& q) { q.Slope(0, down + 5); },
         {like("HX-1", "A"), like("HX-1", "B", [](auto& h) { h.spec = "SLD5", h.jNailType = 13; })},
         "A 1/2/0 1100 70 20, B*SLD5 1/2/0 1100 70 20"},
        {"a joist that needs stiffeners in these", [](auto& q) { q.ProductName = "14 INCH Vek-K57M"; },
         {like("HX-1", "IUS"), like("HX-1", "ITS"), like("HX-1", "A")},
         "IUS* 1/2/0 1100 70 20, ITS* 1/2/0 1100 70 20, A 1/2/0 1100 70 20"},
        {"two that become the same", asItIs,
         {like("HX-2", "A"), like("HX-2", "A", [](auto& h) { h.Load = 1200; })}, "A* 1/2/0 1000 70 15"},
        {"one that is offered so anyway", wide,
         {like("LSSR-1", "LSSR"), like("LSSR-1", "LSSR", [](auto& h) { h.hNailType[0] = 1, h.Load = 1600; })},
         "LSSR* 1/2/0 1600 600 60"},
        {"one with both fasteners", wide,
         {like("DGT-1", "DGT-2"), like("DGT-1", "DGT-2", [](auto& h) { h.hNailType[0] = h.tfNailType = 1; })},
         "DGT-2 1/2/1 2500 100 70"},
        {"long names", asItIs, {like("HX-5", longName + "cut"), like("HX-2", longName)},
         longName + "* 1/2/1 1300 100 28, " + longName + "* 1/2/0 1000 70 15"},
    };
    // clang-format on
    for (const Case& c : cases) {
        // Begins again from the plain joist, since the change of the case before would otherwise
        // remain.
        query = floorJoist();
        c.change(query);
        EXPECT_EQ(hangersFrom(answerWith(c.offered)), c.kept) << c.name;
    }
}

}  // namespace
}  // namespace selvara
