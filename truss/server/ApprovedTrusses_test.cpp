// No truss is approved that fails under its loads. Here a frame of their own carries them, and a roaming load
// stands all along the top chord.
#include "DenseFrameTest.h"
#include "FiledMessages.h"
#include "InputQuestions.h"
#include "MemberLoads.h"
#include "PanelFormulas.h"
#include "PinFormulas.h"
#include "ProductDesign.h"
#include "ServerTest.h"

namespace trelvapi {
namespace {

constexpr double inchesBetweenPlaces = 6, inchesBetweenMoments = 0.5, squareInchesPerSquareFoot = 144;
constexpr double deadDuration = 0.9;
constexpr double limit = 100.5, rounding = 0.5;  // percent

TrussModel asBuilt(const DesignRun& run) {
    TrussModel model = run.mesh.model;
    const auto modulusAt = [&](int node) {
        const ChordMaterialRow& grade = run.properties.ChordMaterialTable[run.tables.NodeChordRow[node]];
        return grade.E * grade.k_moe;
    };
    for (int web = 1; web <= model.WebMemberCount; ++web)
        model.MemberArea[web] = run.properties.WebMaterialTable[run.tables.Webs[web].MaterialRow].Area;
    for (int member = model.firstMember(Chord::top); member <= model.MemberCount; ++member) {
        const auto [start, end] = model.MemberNodes[member];
        model.MemberModulus[member] = std::min(modulusAt(start), modulusAt(end));
    }
    return model;
}

struct ChordLoads {
    double perInch = 0;
    double pounds = 0;
    double x = 0;  // of the model: where those stand
    StrengthFactors factors = {};
};

// Of a level truss that stands less than 48 in from the next.
class TopChord {
public:
    explicit TopChord(const DesignContext& context)
        : run(context.run),
          input(context.job.input),
          model(asBuilt(run)),
          index(SetEndConditions(model, input, context.job.chords)),
          frame(model, run.properties.Series.DoubleChord ? 0 : run.properties.Series.SpringFactor) {}

    double end(End which) const { return model.NodeX[index.ChordEndNodes[Chord::top][which]]; }

    // Percent of the panel or pin that is used most.
    double use(const ChordLoads& loads) const {
        const Table<DenseFrame::Six> forces = frame.solve(memberLoads(loads)).memberForces;
        const int first = model.firstMember(Chord::top), last = model.lastMember(Chord::top);
        double most = 0;
        for (int member = first; member < last; ++member) {
            if (member > first) most = std::max(most, panelRatio(member, forces[member], loads));
            most = std::max(most, pinRatio(member, forces[member], forces[member + 1], loads.factors));
        }
        return 100 * most;
    }

    // Of an end whose top chord overhangs alone: how far the tip sinks as a cantilever from the support's
    // face on, or rises with the chord as it turns about the pin.
    double tipMovement(End which, const ChordLoads& loads) const {
        const int pin = model.SupportNodes[which].pin, piece = index.ChordMembers[Chord::top][which];
        const double turn = inward(which) * frame.solve(memberLoads(loads)).moves[3 * pin + 2];
        const double length = input[which].TopChordAdjustment, cube = length * length * length;
        const double held = turn < 0 ? model.MemberLength[piece] - length : 0;
        const double bending = loads.perInch * cube * (length / 8 + held / 6) +
                               loads.pounds * length * length * (length / 3 + held / 2);
        return turn * (length + held) + bending / (model.MemberModulus[piece] * model.MemberInertia[piece]);
    }

private:
    // How much of a member lies on a support, for the loads on a chord that overhangs alone.
    ByEnd<double> heldOf(int member) const {
        ByEnd<double> held;
        for (const End which : bothEnds) {
            if (isChordOverhang(input[which]) && member == index.ChordMembers[Chord::top][which])
                held[which] = model.MemberLength[member] - input[which].TopChordAdjustment;
        }
        return held;
    }

    double startOf(int member) const { return model.NodeX[model.MemberNodes[member].start]; }
    bool carries(int member, double x) const {
        const double from = x - startOf(member);
        return from >= 0 && (from < model.MemberLength[member] || member == model.lastMember(Chord::top));
    }

    // What stands on the chord over a support goes straight to it. The lever arms beyond count from its face.
    std::vector<MemberLoad> memberLoads(const ChordLoads& loads) const {
        std::vector<MemberLoad> all;
        ByEnd<int> members = index.ChordMembers[Chord::top];
        for (const End end : bothEnds) members[end] += hasEndPiece(index, end) ? inward(end) : 0;
        for (int member = members[End::left]; member <= members[End::right]; ++member) {
            const auto [heldLeft, heldRight] = heldOf(member).entries;
            const double length = model.MemberLength[member];
            const double from = std::clamp(loads.x - startOf(member) + heldLeft - heldRight, 0.0, length);
            all.push_back({.StartPos = heldLeft,
                           .EndPos = length - heldRight,
                           .TransverseLoad = -loads.perInch,
                           .LoadMember = member});
            if (!carries(member, loads.x)) continue;
            all.push_back({.StartPos = from,
                           .EndPos = length - from,
                           .TransverseLoad = -loads.pounds,
                           .LoadMember = member,
                           .LoadShape = Shape::point});
        }
        return all;
    }

    double saggingMoment(int member, const DenseFrame::Six& forces, const ChordLoads& loads) const {
        double largest = 0;
        for (double place = 0; place < model.MemberLength[member]; place += inchesBetweenMoments) {
            const double beyondLoad = carries(member, loads.x) ? startOf(member) + place - loads.x : 0;
            largest = std::max(largest, forces[1] * place - forces[2] - loads.perInch * place * place / 2 -
                                            loads.pounds * std::max(beyondLoad, 0.0));
        }
        return largest;
    }

    double panelRatio(int member, const DenseFrame::Six& forces, const ChordLoads& loads) const {
        const ForceAndMoment load{std::abs(forces[0]), saggingMoment(member, forces, loads)};
        const auto [start, end] = model.MemberNodes[member];
        double largest = 0;
        for (const int node : {start, end}) {
            const ChordMaterialRow& grade = run.properties.ChordMaterialTable[run.tables.NodeChordRow[node]];
            const ChordPanel panel{run.properties, grade, model.MemberLength[member]};
            largest = std::max(largest, forces[0] > 0 ? CheckPanelNDS2001(panel, load, loads.factors)
                                                      : CheckTensionPanel(grade, load, loads.factors));
        }
        return largest;
    }

    // Compressed panels press on the pin with the smaller of their forces. Beside a chord's end there is one.
    double pinRatio(int left, const DenseFrame::Six& before, const DenseFrame::Six& after,
                    const StrengthFactors& factors) const {
        const int node = model.MemberNodes[left].end;
        const DrilledChord wood{run.properties.ChordMaterialTable[run.tables.NodeChordRow[node]],
                                run.tables.NodePinZone[node], run.tables.NodeRout[node]};
        const PinForces onWood{std::abs(before[3] + after[0]), std::abs(before[4] + after[1])};
        const double force = left == model.firstMember(Chord::top) ? std::abs(after[0])
                             : left + 1 == model.lastMember(Chord::top)
                                 ? std::abs(before[3])
                                 : std::min(std::abs(before[3]), std::abs(after[0]));
        const ForceAndMoment load{force, std::abs(after[2])};
        return std::max({CheckPinSquared(wood, load, factors), PinBearingRatio(wood, onWood, factors),
                         CrossGrainBendingRatio(wood, onWood, factors)});
    }

    const DesignRun& run;
    const TrussInput& input;
    const TrussModel model;
    const ChordIndexTables index;
    const DenseFrame frame;
};

struct LoadedTruss {
    ClientTruss truss = {};
    double pounds = 0;
    std::optional<double> place = {};  // of live load; without it the load is dead load and roams
};

double largestUse(const LoadedTruss& given, const DesignContext& context) {
    const TopChord chord(context);
    const ClientTruss& truss = given.truss;
    const auto useUnder = [&](double psf, double x, double duration) {
        const StrengthFactors factors{.duration = duration, .cappedDuration = duration};
        return chord.use(
            {psf * truss.spacings.front() / squareInchesPerSquareFoot, given.pounds, x, factors});
    };
    const double start = chord.end(End::left), end = chord.end(End::right);
    const double all = truss.dead + truss.live;
    if (given.place) {
        const double fromSupport = *given.place - truss.leftOverhang;
        return useUnder(all, start + fromSupport - context.job.input.LeftEnd.TopChordEnd, 1);
    }
    double largest = 0;
    for (double x = start; x < end + inchesBetweenPlaces; x += inchesBetweenPlaces) {
        const double place = std::min(x, end);
        largest = std::max({largest, useUnder(all, place, 1), useUnder(truss.dead, place, deadDuration)});
    }
    return largest;
}

struct ApprovedTrusses : ServerTest {
    // What `measure` finds on the truss; nothing when the server does not approve it.
    template <class Measure>
    std::optional<double> approved(const LoadedTruss& given, Measure measure) {
        member = clientMember(given.truss);
        if (given.place) {
            addLoad(*member, {.from = *given.place, .to = *given.place, .live = given.pounds});
        } else if (given.pounds > 0) {
            addRoamingLoad(*member, given.pounds);
        }
        const std::shared_ptr<mirevo::Output> messages = member->Products(1)->Output();
        const MessagesTo filing(engine.services, messages);
        ScratchJob job(engine, scratch.path());
        const Request request{engine, *member, job, *this};
        ProductDesign truss(request, *messages);
        const std::optional<Verdict> verdict = truss.design();
        if (!verdict || !verdict->works) return std::nullopt;
        return measure(truss.context());
    }
};

TEST_F(ApprovedTrusses, CarryTheirLoadWhereverItStands) {
    constexpr auto onBottom = mirevo::QW_Bottom;
    // clang-format off
    const std::pair<const char*, LoadedTruss> cases[] = {
        {"beside the middle of a panel", {{.depths = {20}}, 600, 76}},
        {"near a support", {{.span = 192, .rightOverhang = 24, .depths = {20}, .spacings = {16}, .dead = 10}, 800, 180.9}},
        {"on double chords", {{.span = 315, .bearing = onBottom, .series = {mirevo::QW_N}, .depths = {18}, .live = 60}, 850, 152.7}},
        {"to the ends of a chord", {{.bearing = onBottom}, 300, {}}},
        {"onto an overhang", {{.leftOverhang = 24, .bearing = onBottom}, 200, {}}},
        {"onto a chord that overhangs alone", {{.leftOverhang = 14, .rightOverhang = 10}, 150, {}}},
        {"at the tip of such a chord", {{.rightOverhang = 16, .depths = {24}}, 100, 256}},
        {"close to a pin beside a long panel", {{.leftOverhang = 48, .depths = {24}}, 300, {}}},
    };
    // clang-format on
    for (const auto& [name, given] : cases) {
        SCOPED_TRACE(name);
        const std::optional<double> use =
            approved(given, [&](const DesignContext& context) { return largestUse(given, context); });
        ASSERT_TRUE(use);
        EXPECT_LT(*use, limit + rounding);
    }
}

// The whole load of a roof, which has no deck to help it.
TEST_F(ApprovedTrusses, MoveAtTheTipOfAChordThatOverhangsAlone) {
    struct Case {
        const char* name;
        double overhang, live, pounds;
        bool sinks;
    };
    const Case cases[] = {
        {"sinks under a load at the tip", 16, 0,  100, true },
        {"rises as the span sinks",       8,  20, 0,   false},
    };
    for (const Case& c : cases) {
        for (const End end : bothEnds) {
            SCOPED_TRACE(std::string(c.name) + (end == End::left ? ", left" : ", right"));
            const bool atLeft = end == End::left;
            LoadedTruss given{.pounds = c.pounds};
            given.truss.application = 0;
            given.truss.live = c.live;
            (atLeft ? given.truss.leftOverhang : given.truss.rightOverhang) = c.overhang;
            if (c.pounds > 0) given.place = atLeft ? 0 : 240 + c.overhang;
            const auto difference = approved(given, [&](const DesignContext& context) {
                const TopChord chord(context);
                const double perInch = (given.truss.dead + given.truss.live) * 24 / squareInchesPerSquareFoot;
                const double expected = chord.tipMovement(end, {perInch, c.pounds, chord.end(end)});
                EXPECT_EQ(expected > 0, c.sinks);
                const LoadCaseTables& cases = context.run.analysed.cases;
                const auto full =
                    std::ranges::find(cases.DesignCases, Pattern::full, &DesignCase::PatternNumber);
                const int designCase = 1 + static_cast<int>(full - cases.DesignCases.begin());
                const int tip = context.run.deflections.CantileverTipNodes[end].value();
                return -cases.PanelPointResults[designCase][tip].Deflection / expected - 1;
            });
            ASSERT_TRUE(difference);
            EXPECT_NEAR(*difference, 0, 0.02);  // the server keeps a load 1/8 in off the tip
        }
    }
}

}  // namespace
}  // namespace trelvapi
