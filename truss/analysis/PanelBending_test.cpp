// The bending of every panel, held against another solver and a walk along the chord in small steps.
#include "PanelBending.h"

#include <cmath>

#include "AnalysisTest.h"
#include "DenseFrameTest.h"
#include "truss/records/ModelQuestions.h"

namespace trelvapi {
namespace {

// Even, so that the step numbered steps / 2 - 1 ends exactly at the middle of the member, where
// the walk has to take a moment.
constexpr int steps = 4000;

// How much of a load of 1 lies between two places.
double shareBetween(double from, double to, const MemberLoad& load) {
    // A step holds its start but not its end, so a load on the border between two steps counts
    // once and not twice.
    if (load.isConcentrated()) return from <= load.StartPos && load.StartPos < to ? 1 : 0;
    // Along runs from 0 at the start of the load to 1 at its end, and is taken at the middle of
    // the step. For a load that rises over 10 in, the step from 2 to 4 in gets 2 * 0.3 = 0.6,
    // which is its exact sum. A step across an end of the load counts wholly or not at all.
    const double middle = (from + to) / 2, along = (middle - load.StartPos) / (load.EndPos - load.StartPos);
    if (along < 0 || along > 1) return 0;
    return (to - from) * (load.LoadShape == Shape::rising    ? along
                          : load.LoadShape == Shape::falling ? 1 - along
                                                             : 1);
}

// Adds the loads up to the shear, and the shear to the moment, from the start of a member to its
// end. It only needs what holds the start, so it shares no formula with the code under test.
struct Walk {
    // What holds the start of the member, from the solver.
    Walk(const DenseFrame::Six& ends, double length, double ceiling, std::span<const MemberLoad> loads) {
        // The solver gives what acts on the member. A push at its start is compression and a
        // counter-clockwise moment there is hogging, hence the two minus signs.
        double axial = -ends[0], shear = ends[1], moment = -ends[2];
        const double step = length / steps;
        for (int number = 0; number < steps; ++number) {
            const double from = number * step, before = shear, axialBefore = axial;
            bool underLoad = false;
            for (const MemberLoad& load : loads) {
                const double share = shareBetween(from, from + step, load);
                axial -= share * load.AxialLoad;
                shear += share * load.TransverseLoad;
                // A concentrated load within about a step of a pin is not looked at, as its moment
                // is that of the pin.
                underLoad |= load.isConcentrated() && share > 0 && from > step && from < length - 2 * step;
            }
            // The mean of the shear before and after the step is exact under a uniform load. Where
            // a concentrated load falls inside the step, the error is at most half its size times
            // the step.
            moment += (before + shear) / 2 * step;
            // The moment can only peak where the shear changes its sign, be it gradually or under
            // a load. The axial force jumps under a sloped load, so the larger of the two sides is
            // handed on. The last argument is the moment of a uniform load on a beam fixed at both
            // ends: length * length / 24 in the middle.
            if (underLoad || number == steps / 2 - 1 || before * shear < 0)
                note(moment, std::abs(axial) > std::abs(axialBefore) ? axial : axialBefore,
                     ceiling * (from * (length - from) / 2 - length * length / 12));
        }
    }

    // The ceiling's own bending is taken off only where it goes the same way: its sagging from the
    // largest moment, its hogging from the least. The axial force changes only when the moment
    // furthest from 0 grows, so the first of equal places keeps it.
    void note(double moment, double force, double ofCeiling) {
        const double most = std::max(largest, -least);
        largest = std::max(largest, moment - std::max(ofCeiling, 0.0));
        least = std::min(least, moment - std::min(ofCeiling, 0.0));
        if (std::max(largest, -least) > most) axialForce = force;
    }

    // The first place noted replaces both infinities, whatever its sign. The middle is noted on
    // each walk, so none of them is left over.
    double largest = -INFINITY, least = INFINITY, axialForce = 0;
};

// The loads of a design case of the given group, factored. There are no cantilevers, and so no patterns.
std::vector<MemberLoad> loadsIn(const AnalysedLayout& layout, int designCase) {
    std::vector<MemberLoad> loads;
    for (int number = 1; number <= layout.loads.AnalysisCaseCount(); ++number) {
        const AnalysisCase& analysed = layout.loads.AnalysisCases[number];
        if (analysed.CaseGroup != layout.cases.DesignCases[designCase].GroupPosition) continue;
        if (analysed.CaseType > AnalysisType::rightCantilever) continue;  // beyond the last pins
        // Both factors go by the class of the load, so one analysis case has a single factor in a
        // design case.
        const double factor = layout.cases.CaseLoadFactors[designCase][analysed.CaseClass] *
                              layout.cases.CaseCombinationFactors[designCase][analysed.CaseClass];
        if (factor == 0) continue;
        // A copy, as the factor must not get into the table that the other design cases read.
        for (MemberLoad load : layout.loads.loadsOf(number)) {
            load.AxialLoad *= factor;
            load.TransverseLoad *= factor;
            loads.push_back(load);
        }
    }
    return loads;
}

// Forty places where the load of one panel changes.
std::vector<EnteredLoad> manyLoads() {
    std::vector<EnteredLoad> loads;
    for (int number = 0; number < 20; ++number) {
        // The starts are at whole inches from 25 to 44 and the ends at three quarters from 27.75
        // to 46.75, so no two places coincide.
        const double from = 25.0 + number;
        loads.push_back({.type = LoadType::tapered,
                         .from = from,
                         .to = from + 2.75,
                         .dead = 1.0 + number,
                         .deadAtEnd = 9});
    }
    return loads;
}

struct Case {
    const char* name;
    TrussShape shape;
    std::vector<EnteredLoad> loads;
};

using enum LoadType;
const Case cases[] = {
    {"a load beside the middle, and one that lifts",
     {},
     {{.from = 76, .live = 600}, {.from = 151, .live = -900, .liveClass = LoadClass::wind}}},
    {"loads on parts of panels",
     {},
     {{.type = uniform, .from = 100, .to = 110, .dead = 30, .live = 20},
      {.type = tapered, .from = 170, .to = 205, .dead = 5, .live = 10, .deadAtEnd = 20, .liveAtEnd = -30},
      {.from = 180, .dead = 200}}},
    {"on the bottom chord",
     {},
     {{.from = 100, .dead = 300, .chord = LoadedChord::bottom},
      {.type = uniform, .from = 180, .to = 190, .live = 40, .chord = LoadedChord::bottom}}},
    {"many loads", {}, manyLoads()},
    {"on slopes",
     {.profile = TrussProfile::pitched, .ridgeDepth = 36},
     {{.from = 70, .live = 800}, {.from = 212, .live = 800}}},
    {"dead and live load at one place of a slope",
     {.profile = TrussProfile::pitched, .ridgeDepth = 36},
     {{.from = 76, .dead = 700, .live = 800}}},
};

// One solver is built for each truss, as only the loads differ between its design cases. It takes
// the loads of the whole frame at once, while the walk gets those of its own member and the
// solver's forces at the start.
TEST(PanelBending, IsTheLargestBetweenThePins) {
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        LoadedTruss truss(c.shape);
        truss.records.project.DesignMethodologyID = DesignMethod::limitStates;
        truss.carry(c.loads);
        const AnalysedLayout layout = analysed(truss);
        const TrussModel& model = truss.model;
        const DenseFrame frame(model, truss.properties.Series.SpringFactor);
        for (int designCase = 1; designCase <= layout.cases.DesignCaseCount(); ++designCase) {
            SCOPED_TRACE(designCase);
            const std::vector<MemberLoad> loads = loadsIn(layout, designCase);
            const DenseFrame::Solution solution = frame.solve(loads);
            for (int member = model.firstMember(Chord::top); member <= model.MemberCount; ++member) {
                if (EndMemberNode(model, member)) continue;
                std::vector<MemberLoad> onMember;
                std::ranges::copy_if(loads, std::back_inserter(onMember),
                                     [&](const MemberLoad& load) { return load.LoadMember == member; });
                const bool isBottom = chordOfMember(model, member) == Chord::bottom;
                // The ceiling comes to 0.83 lb/in. In the middle of a panel of 24 in that is 0.83
                // * 24 * 24 / 24, or 20 lb-in that are not counted.
                const Walk walk(solution.memberForces[member], model.MemberLength[member],
                                isBottom ? 5 * 24 / 144.0 : 0, onMember);
                const MemberCaseResult found = layout.cases.MemberCaseResults[designCase][member];
                EXPECT_NEAR(found.PanelMoment, walk.largest, 5) << member;
                EXPECT_NEAR(found.LeastPanelMoment, walk.least, 5) << member;
                EXPECT_NEAR(found.AxialForce, walk.axialForce, 1) << member;
                if (isBottom) continue;
                // The table has no signs, so its largest entry is held against the moment furthest
                // from 0.
                EXPECT_NEAR(std::ranges::max(layout.cases.ChordBendingTable[designCase][member].entries),
                            std::max(walk.largest, -walk.least), 5)
                    << member;
            }
        }
    }
}

// Panels of 24 in on simple supports, and a chord of 2 in. What stands within 2 in of a pin counts by its
// share of them, or not at all where it is spread.
TEST(PanelShear, LeavesOutWhatStandsBesideAPin) {
    const auto spread = [](Shape shape, double from, double to) {
        return MemberLoad{.StartPos = from, .EndPos = to, .TransverseLoad = -10, .LoadShape = shape};
    };
    // The second position of a concentrated load is its distance from the far pin: a load at 6 in
    // has 18 there.
    const auto point = [](double from) {
        return MemberLoad{
            .StartPos = from, .EndPos = 24 - from, .TransverseLoad = -600, .LoadShape = Shape::point};
    };
    // Each row has the load, the shear at the start, and the largest shear expected. The uniform
    // load puts 120 lb on each pin; the 20 lb within 2 in of it have their centre 1 in away and
    // send 23 / 24 of themselves there, which is taken off. The 600 lb at 1 in put 575 lb on the
    // near pin, and half of that counts, as 1 in is half of the chord's depth.
    const std::tuple<const char*, MemberLoad, double, double> cases[] = {
        {"uniform", spread(Shape::uniform, 0, 24), 120, 120 - 20 * 23 / 24.0},
        {"beside the middle", point(6), 450, 450},
        {"1 in from a pin", point(1), 575, 575 / 2.0},
        {"1 in from the other", point(23), 25, 575 / 2.0},
        {"on a pin", point(0), 600, 0},
        {"rising", spread(Shape::rising, 0, 24), 40, 80 - 10 * 2 * (23 / 24.0) * (23.0 - 1 / 69.0) / 24},
    };
    for (const auto& [name, load, reaction, expected] : cases) {
        const FactoredLoad alone{&load, 1};
        // Simple supports leave no moment at the start, so the reaction is all that holds it.
        const FreePanel panel{24, {0, reaction, 0}, {&alone, 1}};
        EXPECT_NEAR(largestShear(panel, 2), expected, 0.05) << name;
    }
}

}  // namespace
}  // namespace trelvapi
