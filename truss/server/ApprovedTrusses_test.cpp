// No truss is approved that fails under its loads. Here a frame of their own carries them, and a roaming load
// stands all along the top chord.
#include "DenseFrameTest.h"
#include "DesignPass.h"
#include "FiledMessages.h"
#include "MemberLoads.h"
#include "PanelFormulas.h"
#include "PinFormulas.h"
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
          model(asBuilt(run)),
          index(SetEndConditions(model, context.job.input, context.job.chords)),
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

private:
    double startOf(int member) const { return model.NodeX[model.MemberNodes[member].start]; }
    bool carries(int member, double x) const {
        const double from = x - startOf(member);
        return from >= 0 && (from < model.MemberLength[member] || member == model.lastMember(Chord::top));
    }

    // What stands on the chord beyond a bearing pin goes straight to the support.
    std::vector<MemberLoad> memberLoads(const ChordLoads& loads) const {
        std::vector<MemberLoad> all;
        ByEnd<int> members = index.ChordMembers[Chord::top];
        for (const End end : bothEnds) members[end] += hasEndPiece(index, end) ? inward(end) : 0;
        for (int member = members[End::left]; member <= members[End::right]; ++member) {
            const double length = model.MemberLength[member], from = loads.x - startOf(member);
            all.push_back({.EndPos = length, .TransverseLoad = -loads.perInch, .LoadMember = member});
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

    // Compressed panels press on the pin with the smaller of their forces.
    double pinRatio(int left, const DenseFrame::Six& before, const DenseFrame::Six& after,
                    const StrengthFactors& factors) const {
        const int node = model.MemberNodes[left].end;
        const DrilledChord wood{run.properties.ChordMaterialTable[run.tables.NodeChordRow[node]],
                                run.tables.NodePinZone[node], run.tables.NodeRout[node]};
        const PinForces onWood{std::abs(before[3] + after[0]), std::abs(before[4] + after[1])};
        const ForceAndMoment load{std::min(std::abs(before[3]), std::abs(after[0])), std::abs(after[2])};
        return std::max({CheckPinSquared(wood, load, factors), PinBearingRatio(wood, onWood, factors),
                         CrossGrainBendingRatio(wood, onWood, factors)});
    }

    const DesignRun& run;
    const TrussModel model;
    const ChordIndexTables index;
    const DenseFrame frame;
};

struct LoadedTruss {
    ClientTruss truss;
    double pounds;
    std::optional<double> place;  // of live load; without it the load is dead load and roams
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
    // Percent; none when the server does not approve the truss.
    std::optional<double> largestUseOf(const LoadedTruss& given) {
        member = clientMember(given.truss);
        if (given.place) {
            addLoad(*member, {.from = *given.place, .to = *given.place, .live = given.pounds});
        } else {
            addRoamingLoad(*member, given.pounds);
        }
        const std::shared_ptr<mirevo::Output> messages = member->Products(1)->Output();
        const MessagesTo filing(engine.services, messages);
        ScratchJob job(engine, scratch.path());
        const Request request{engine, *member, job, *this};
        DesignPass pass(request, *messages);
        const std::optional<Verdict> verdict = pass.design();
        if (!verdict || !verdict->works) return std::nullopt;
        return largestUse(given, pass.context());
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
        {"close to a pin beside a long panel", {{.leftOverhang = 48, .depths = {24}}, 300, {}}},
    };
    // clang-format on
    for (const auto& [name, given] : cases) {
        SCOPED_TRACE(name);
        const std::optional<double> use = largestUseOf(given);
        ASSERT_TRUE(use);
        EXPECT_LT(*use, limit + rounding);
    }
}

}  // namespace
}  // namespace trelvapi
