// No part of an approved truss is used further than the design tells, wherever a roaming load stands. Random
// trusses are held against it; SELVARA_TRUSSES=<count> asks for more of them, in smaller steps of the load,
// and the number of a truss makes it again.
#include <random>

#include "EnvelopeTest.h"
#include "ProductDesign.h"
#include "ServerTest.h"
#include "truss/design/FiledMessages.h"

namespace trelvapi {
namespace {

using namespace mirevo;

constexpr double squareInchesPerSquareFoot = 144;
// Parts that are used less than 50 percent are not compared, and the others may exceed the told
// use by 0.6 percent of it.
constexpr double leastUse = 50, tolerance = 1.006;  // percent, and a share

// One case as a client would send it. memberOf makes the server's member of it, and combinationsOf
// works out its loads separately, so a new field that changes the loads must be heeded in both.
struct LoadedTruss {
    ClientTruss truss = {};
    ClientLoad load = {};
    std::optional<LatticaChord> rightBearing = {};  // where it is not that of the left end
    bool limitStates = false;

    bool roams() const { return load.type == LT_Anywhere; }
};

// Places are inches from the left tip, overhangs included: with a span of 240 and a right overhang
// of 16, the right tip is at 256.
ClientLoad liveLoadAt(double place, double pounds) {
    return {.from = place, .to = place, .live = pounds};
}
// The pounds count as dead load, so they are in both combinations, also in the one without live
// load.
ClientLoad anywhere(double pounds) {
    return {.type = LT_Anywhere, .dead = pounds};
}

std::shared_ptr<Member> memberOf(const LoadedTruss& given) {
    const auto member = clientMember(given.truss);
    if (given.rightBearing) member->BearingLocation[QW_Right] = *given.rightBearing;
    if (given.limitStates) {
        Settings& settings = *member->Settings();
        settings.BuildCode = BuildCode_NBCC;
        settings.DesignMeth = DM_LSD;
        // These are the durations that combinationsOf gives its limit states combinations, 0.65
        // for dead load alone and 1 with live load. Change them in both places, or the envelope
        // and the design will rate different strengths.
        settings.LoadDurationFactorDead = 0.65f;
        settings.LoadDurationFactorFloor = settings.LoadDurationFactorSnow = settings.LoadDurationFactorRoof =
            1;
    }
    if (given.roams()) {
        mirevo::Load& load = addRoamingLoad(*member, given.load.dead);
        // addRoamingLoad is handed just the dead part. The live part goes to both ends of the
        // load, and its class is set here too.
        load.StartMagnitudeLive = load.EndMagnitudeLive = given.load.live;
        load.LiveLoadClassification = given.load.loadClass;
    } else {
        addLoad(*member, given.load);
    }
    return member;
}

// Makes the same truss for the same number. The standard fixes the sequence of mt19937 but not the
// results of its distributions, so the choices are made with a plain remainder. A draw that is
// added, dropped or moved changes the trusses that the numbers stand for.
class RandomTruss {
public:
    explicit RandomTruss(unsigned number) : random(number) {}

    LoadedTruss make() {
        LoadedTruss made{shape(), {}};
        const ClientTruss& truss = made.truss;
        // One truss in about three gets a right bearing of its own, which may still turn out the
        // same as the left one.
        if (any({0, 0, 1})) made.rightBearing = any({QW_Top, QW_Bottom});
        made.limitStates = any({0, 0, 1});
        // The class follows the application, as does the live duration in combinationsOf: 1 for
        // floors, 1.15 for SysT_Roof and 1.25 for the rest. A class drawn freely would set the two
        // at odds.
        made.load = {.type = any({LT_Anywhere, LT_Concentrated}),
                     .dead = any({0.0, 100.0, 200.0, 300.0}),
                     .live = any({0.0, 100.0, 200.0, 300.0, 400.0, 600.0}),
                     .loadClass = truss.application == SysT_Floor  ? LC_Floor
                                  : truss.application == SysT_Roof ? LC_Snow
                                                                   : LC_Roof};
        // A fixed load stands on a whole inch from tip to tip: for a span of 240 with overhangs of
        // 10 and 16, from 0 to 266. One draw sets both `from` and `to`, which makes it a point.
        if (!made.roams())
            made.load.from = made.load.to = upTo(truss.leftOverhang + truss.span + truss.rightOverhang);
        return made;
    }

private:
    // A choice that is listed more than once is drawn more often: three zeros among seven
    // overhangs leave about three trusses in seven without one at that end.
    template <class T>
    T any(std::initializer_list<T> choices) {
        return choices.begin()[random() % choices.size()];
    }
    // A whole number from 0 to `most`, both included. Hence 120 + upTo(216) gives spans from 120
    // to 336, and 12 + 2 * upTo(9) gives even depths from 12 to 30.
    double upTo(double most) { return random() % static_cast<unsigned>(most + 1); }

    // The draws stand in braces, which C++ evaluates from left to right; as arguments of a
    // function call their order would be open, and a number could give different trusses.
    ClientTruss shape() {
        ClientTruss truss{.span = 120 + upTo(216),
                          .clearSpan = any({false, true}),
                          .leftOverhang = any({0.0, 0.0, 0.0, 10.0, 16.0, 24.0, 48.0}),
                          .rightOverhang = any({0.0, 0.0, 0.0, 10.0, 16.0, 24.0, 48.0}),
                          .bearing = any({QW_Top, QW_Bottom}),
                          .profile = any({Parallel, Parallel, Parallel, Tapered, Pitched}),
                          .series = {any({QW_T, QW_T, QW_N})},
                          .depths = {12 + 2 * upTo(9)},
                          .spacings = {any({12.0, 16.0, 19.2, 24.0})},
                          .application = any({0, 1, 1, 2}),
                          .live = any({40.0, 50.0, 60.0, 80.0}),
                          .dead = any({10.0, 15.0, 20.0})};
        // Parallel trusses skip this draw, so what is drawn after it differs between profiles even
        // where all else was equal.
        if (truss.profile != Parallel) truss.rise = any({4.0, 8.0, 12.0});
        return truss;
    }

    std::mt19937 random;
};

// The factored loads on the top chord: pounds per inch, the pounds of the single load, and the
// duration factor. Dead load alone is a combination of its own, because its lower duration factor
// can make it the worse one where there is little live load.
std::vector<TopLoads> combinationsOf(const LoadedTruss& given) {
    const ClientTruss& truss = given.truss;
    // Loads per square foot times a spacing in inches, over 144, give pounds per inch: 10 dead and
    // 40 live at 24 in make 50 * 24 / 144 = 8.33. With the limit states factors 1.25 and 1.5 it is
    // 72.5 * 24 / 144 = 12.08.
    const auto combine = [&](double dead, double live, double duration) {
        return TopLoads{
            (dead * truss.dead + live * truss.live) * truss.spacings.front() / squareInchesPerSquareFoot,
            dead * given.load.dead + live * given.load.live, duration};
    };
    if (given.limitStates) return {combine(1.4, 0, 0.65), combine(1.25, 1.5, 1)};
    const double ofLive = truss.application == SysT_Floor ? 1 : truss.application == SysT_Roof ? 1.15 : 1.25;
    return {combine(1, 0, 0.9), combine(1, 1, ofLive)};
}

// Compares one way only: a design that tells more than the envelope finds passes. Where 80 percent
// is used, 79.6 told is enough, as 1.006 times that is 80.08, but 79.5 is not, with 79.98. `told`
// is a function, so that a caller can join several tables under one number.
void expectTold(const char* part, const Table<double>& used, const auto& told) {
    for (int number = 1; number <= used.last(); ++number) {
        if (used[number] < leastUse) continue;
        EXPECT_LE(used[number], tolerance * told(number)) << part << " " << number;
    }
}

struct ApprovedTrusses : ServerTest {
    // Designs the truss. Answers false when the server does not approve it; else `examine` gets its design.
    template <class Examine>
    bool isApproved(const LoadedTruss& given, Examine examine) {
        member = memberOf(given);
        const std::shared_ptr<Output> messages = member->Products(1)->Output();
        const MessagesTo filing(engine.services, messages);
        ScratchJob job(engine, scratch.path());
        const Request request{engine, *member, job, *this};
        // The context that `examine` gets belongs to this local design, so nothing of it may be
        // kept after the call.
        ProductDesign truss(request, *messages);
        const std::optional<Verdict> verdict = truss.design();
        if (!verdict || !verdict->works) return false;
        examine(truss.context());
        return true;
    }

    // The answer tells just whether the truss was approved. A part that is used too far fails the
    // test through the expectations in compareUses, and the answer is still true.
    bool holdAgainstEnvelope(const LoadedTruss& given, double inchesBetweenPlaces) {
        return isApproved(
            given, [&](const DesignContext& context) { compareUses(given, context, inchesBetweenPlaces); });
    }

private:
    static void compareUses(const LoadedTruss& given, const DesignContext& context,
                            double inchesBetweenPlaces) {
        const DesignRun& run = context.run;
        TrussEnvelope envelope(context);
        const std::vector<TopLoads> combinations = combinationsOf(given);
        const double start = envelope.end(End::left), end = envelope.end(End::right);
        // The bound lies one step past the end and `x` is cut back to it, so the end itself is
        // always tried: from 0 to 20 in steps of 8 the load stands at 0, 8, 16 and 20. A load that
        // does not roam skips the loop.
        for (double x = start; given.roams() && x < end + inchesBetweenPlaces; x += inchesBetweenPlaces)
            envelope.add(std::min(x, end), combinations);
        // The place of a fixed load is read back from the design and not from the case, since the
        // server may have shifted it, as it does at a tip.
        for (const TrussLoadGroup& group : run.analysed.loadList.Groups) {
            for (const TrussGroupLoad& load : group.Loads) {
                if (!given.roams() && load.LoadTypeID == trelvapi::LoadType::point)
                    envelope.add(start + load.LoadStartLocation, combinations);
            }
        }
        const LayoutUse& use = run.use;
        expectTold("panel", envelope.panels, [&](int member) { return use.PanelPercent[member]; });
        expectTold("web", envelope.webs, [&](int web) { return use.WebPercent[web]; });
        // The envelope has one figure for each pin, so it is held against the largest of the three
        // that the design tells.
        expectTold("pin", envelope.pins, [&](int node) {
            return std::max({use.PinPercent[node], use.PinBearingPercent[node], use.CrossGrainPercent[node]});
        });
    }
};

// Each case has to be approved, because a refused truss is compared with nothing and would pass
// unseen. The names say what is special about the place of the load; fields that are left out keep
// the defaults of ClientTruss.
TEST_F(ApprovedTrusses, CarryTheirLoadWhereverItStands) {
    constexpr auto onBottom = QW_Bottom;
    // clang-format off
    const std::pair<const char*, LoadedTruss> cases[] = {
        {"beside the middle of a panel", {{.depths = {20}}, liveLoadAt(76, 600)}},
        {"near a support", {{.span = 192, .rightOverhang = 24, .depths = {20}, .spacings = {16}, .dead = 10}, liveLoadAt(180.9, 800)}},
        {"on double chords", {{.span = 315, .bearing = onBottom, .series = {QW_N}, .depths = {18}, .live = 60}, liveLoadAt(152.7, 850)}},
        {"to the ends of a chord", {{.bearing = onBottom}, anywhere(200)}},
        {"onto an overhang", {{.leftOverhang = 24, .bearing = onBottom}, anywhere(200)}},
        {"onto a chord that overhangs alone", {{.leftOverhang = 14, .rightOverhang = 10}, anywhere(150)}},
        {"on a pitched one", {{.span = 188, .leftOverhang = 10, .rightOverhang = 10, .profile = Pitched, .rise = 8, .depths = {14}, .application = 0, .live = 50}, {.from = 90, .to = 90, .live = 300, .loadClass = LC_Roof}}},
        {"on panels that rise steeply", {{.span = 213, .clearSpan = true, .leftOverhang = 10, .rightOverhang = 16, .bearing = onBottom, .profile = Pitched, .rise = 12, .depths = {24}, .application = 0, .live = 60, .dead = 10}, {.from = 76, .to = 76, .dead = 100, .live = 200, .loadClass = LC_Roof}}},
        {"at the tip of such a chord", {{.rightOverhang = 16, .depths = {24}}, liveLoadAt(256, 100)}},
        {"beyond a bottom chord that ends in a stub", {{.rightOverhang = 18, .bearing = onBottom, .depths = {28}}, liveLoadAt(258, 200)}},
        {"close to a pin beside a long panel", {{.leftOverhang = 48, .depths = {24}}, anywhere(300)}},
        {"where a pin bears harder than under the largest shear", {{.span = 375, .leftOverhang = 48, .rightOverhang = 16, .bearing = onBottom, .profile = Pitched, .rise = 1, .series = {QW_N}, .depths = {20}, .application = SysT_Roof, .live = 80}, {.type = LT_Anywhere, .live = 600, .loadClass = LC_Snow}}},
        {"where compression turns into tension", {{.span = 159, .leftOverhang = 24, .rightOverhang = 48, .bearing = onBottom, .depths = {28}, .spacings = {16}, .live = 60, .dead = 20}, liveLoadAt(100, 10)}},
    };
    // clang-format on
    for (const auto& [name, given] : cases) {
        SCOPED_TRACE(name);
        EXPECT_TRUE(holdAgainstEnvelope(given, 6));
    }
}

TEST_F(ApprovedTrusses, AreUsedNoFurtherThanTold) {
    const char* asked = std::getenv("SELVARA_TRUSSES");
    // A text that is not a number gives 0 trusses, and then the last expectation fails, as 0 is
    // not greater than 0.
    const unsigned count = asked ? static_cast<unsigned>(std::atoi(asked)) : 6;
    unsigned approved = 0;
    for (unsigned number = 1; number <= count; ++number) {
        SCOPED_TRACE(testing::Message() << "truss " << number);
        approved += holdAgainstEnvelope(RandomTruss(number).make(), asked ? 1 : 8);
    }
    // The division drops the remainder: of the usual 6 trusses more than 1 must be approved, so at
    // least 2. Without this the test could pass with hardly a truss compared.
    EXPECT_GT(approved, count / 4) << "The others were refused.";
}

// The tip carries the whole load of a roof, which has no deck to help it.
TEST_F(ApprovedTrusses, MoveAtTheTipOfAnOverhang) {
    struct Case {
        const char* name;
        double overhang, live, pounds;
        bool sinks;
    };
    const Case cases[] = {
        {"sinks under a load at the tip", 16, 0, 100, true},
        {"rises as the span sinks", 8, 20, 0, false},
        {"sinks past its last webs", 50, 0, 400, true},
    };
    for (const Case& c : cases) {
        for (const End end : bothEnds) {
            SCOPED_TRACE(std::string(c.name) + (end == End::left ? ", left" : ", right"));
            const bool atLeft = end == End::left;
            LoadedTruss given;
            given.truss.application = 0;  // a roof without snow
            given.truss.live = c.live;
            (atLeft ? given.truss.leftOverhang : given.truss.rightOverhang) = c.overhang;
            // The truss keeps its default span, so the 240 here must match that default; likewise
            // the 24 below must match the default spacing.
            given.load = liveLoadAt(atLeft ? 0 : 240 + c.overhang, c.pounds);
            EXPECT_TRUE(isApproved(given, [&](const DesignContext& context) {
                // The loads are not factored, because the movement is compared with the server's
                // deflection under the full pattern and not with a strength.
                const double perInch = (given.truss.dead + given.truss.live) * 24 / squareInchesPerSquareFoot;
                const double expected = TrussEnvelope(context).tipMovement(end, {perInch, c.pounds});
                // The direction is checked by itself, since the quotient below would also be 1 if
                // both movements had the wrong sign.
                EXPECT_EQ(expected > 0, c.sinks);
                const LoadCaseTables& cases = context.run.analysed.cases;
                const auto full =
                    std::ranges::find(cases.DesignCases, Pattern::full, &DesignCase::PatternNumber);
                // The tables count cases from 1, while the distance from the start of the list
                // counts from 0.
                const int designCase = 1 + static_cast<int>(full - cases.DesignCases.begin());
                // Deflections are negative downwards and `expected` is positive, hence the minus
                // sign in the comparison.
                const int tip = context.run.deflections.CantileverTipNodes[end].value();
                // The server keeps a load 1/8 in off the tip.
                EXPECT_NEAR(-cases.PanelPointResults[designCase][tip].Deflection / expected, 1, 0.02);
            }));
        }
    }
}

}  // namespace
}  // namespace trelvapi
