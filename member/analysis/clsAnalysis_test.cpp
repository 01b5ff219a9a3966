#include "clsAnalysis.h"

#include <gtest/gtest.h>

#include "ErrorOf.h"
#include "Files.h"
#include "LoadMask.h"
#include "TestLoads.h"

namespace selvara {
namespace {

struct TestMember {
    float length;
    MemberKind kind = spanMember;
};
using Members = std::vector<TestMember>;
using Loads = std::vector<AnalysisLoad>;

struct Extreme {
    double value, location;
    std::int32_t mask = loadMask::allSpans;
};

class Analysis : public testing::Test {
protected:
    static constexpr float EI = 3e8f, rigidInShear = 1e30f;

    StringTable texts{platform::installedData() / "Vostrel/Selvara/texts.txt"};
    std::unique_ptr<IAnalysis> analysis;

    void describe(const Members& members, const Loads& loads, const char* elementName = "D+L") {
        analysis = std::make_unique<clsAnalysis>(texts);
        for (const TestMember& member : members) analysis->AppendMember(member.length, member.kind);
        for (const AnalysisLoad& load : loads) analysis->AppendLoad(load);
        LoadCombinationValues combination;
        combination.Use = "Strength";
        combination.LoadDurationID = Floor;
        combination.LoadDurationDL = 0.9f;
        combination.ElementName = elementName;
        combination.Factors = {1, 1};
        combination.ElementID = 2;
        analysis->LoadCombination(combination);
        analysis->DesignMethod(IBC2009);
    }
    void solve(const Members& members, const Loads& loads, float memberWeight = 0) {
        describe(members, loads);
        analysis->DoAnalysis({.OC = 1, .MemberWeight = memberWeight});
    }

    double reaction(int support, float memberWeight = 0) {
        return analysis->MaxVerticalReaction(support, totalLoad, 1, memberWeight).Value;
    }
    double deflection(int member, AnalysisLoadType type = totalLoad, float K = rigidInShear) {
        return analysis->MaximumDeflection({member, type, EI, K, 1}).Value;
    }
    template <class Visit>
    void walkMomentsOfAllConditions(Visit visit) {
        for (analysis->MoveFirst(walkConditions); !analysis->IndexEOF(walkConditions);
             analysis->MoveNext(walkConditions)) {
            for (analysis->MoveFirst(walkMoments); !analysis->IndexEOF(walkMoments);
                 analysis->MoveNext(walkMoments)) {
                const StationForce moment = analysis->Moment(1);
                visit(Extreme{moment.Value, moment.Location, analysis->LoadConditionMask(0, walkMoments)});
            }
        }
    }
    // The first one that no other exceeds by more than rounding.
    Extreme extremeMoment(int sign) {
        Extreme found{0, 0};
        walkMomentsOfAllConditions([&](const Extreme& moment) {
            if (sign * moment.value > sign * found.value + 1e-6) found = moment;
        });
        return found;
    }
};

// Beam formulas, and a calculation with finite elements for each load pattern.
TEST_F(Analysis, FindsTheWorstOfAllPatterns) {
    constexpr MemberKind L = leftOverhang, R = rightOverhang;
    struct Case {
        const char* name;
        Members members;
        Loads loads;
        std::vector<double> reactions, uplifts;
        Extreme leastMoment, largestMoment;
        std::vector<double> deflections;
    };
    AnalysisLoad application = uniformLoad(0, 10, 0, 240), replacing = uniformLoad(0, 30, 48, 96);
    application.ApplicationLoad = -1;
    replacing.Replace = true;
    const Case cases[] = {
        {"two spans",
         {{120}, {120}},
         {uniformLoad(40, 5, 0, 240)},
         {2325, 6750, 2325},
         {-75, 0, -75},
         {-81000, 120},
         {60062.5, 51.667, loadMask::oddMembers},
         {0.27, 0.27}                                                    },
        {"three spans",
         {{120}, {120}, {120}},
         {uniformLoad(10, 0, 0, 360)},
         {540, 1440, 1440, 540},
         {-60, 0, 0, -60},
         {-16800, 120, loadMask::adjacentFirst},
         {14580, 54, loadMask::oddMembers},
         {0.0684, 0.0468, 0.0684}                                        },
        {"an overhang",
         {{48, L}, {120}},
         {uniformLoad(40, 5, 0, 168)},
         {5292, 2652},
         {0, -132},
         {-51840, 48},
         {78145.6, 109.07, loadMask::evenMembers},
         {0.37371, 0.38772}                                              },
        {"a point load",
         {{120}, {120}},
         {pointLoad(1000, 60)},
         {406.25, 687.5, 0},
         {0, 0, -93.75},
         {-11250, 120},
         {24375, 60},
         {0.08625, -0.03456}                                             },
        {"a load on part of the span",
         {{120}},
         {uniformLoad(10, 0, 24, 72)},
         {288, 192},
         {0, 0},
         {0, 0},
         {11059.2, 52.8},
         {0.05072}                                                       },
        {"a load that rises along the span",
         {{120}, {120}},
         {taperedLoad(0, 20, 0, 120)},
         {320, 960, 0},
         {0, 0, -80},
         {-9600, 120},
         {13219.8, 61.968},
         {0.0612, -0.02949}                                              },
        {"a load that rises from a point load on",
         {{120}},
         {taperedLoad(0, 10, 60, 120), pointLoad(98, 60)},
         {99, 299},
         {0, 0},
         {0, 0},
         {5942.3, 63.464},
         {0.02796}                                                       },
        {"a load in place of the application load",
         {{240}},
         {application, replacing},
         {1872, 1488},
         {0, 0},
         {0, 0},
         {110630.4, 94.4},
         {2.15885}                                                       },
        {"five spans and two overhangs",
         {{36, L}, {144}, {180}, {120}, {168}, {156}, {48, R}},
         {uniformLoad(20, 5, 0, 852), taperedLoad(0, 30, 200, 300), pointLoad(600, 804)},
         {2594.19, 5668.94, 5403.39, 4214.26, 4843.52, 3711.31},
         {0, 0, 0, 0, 0, 0},
         {-94677.3, 180, loadMask::adjacentSecond},
         {87736.2, 270.90, loadMask::oddMembers},
         {0.22704, 0.30313, 0.79524, -0.24499, 0.46171, 0.40627, 0.32769}},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        solve(c.members, c.loads);
        for (int i = 0; i < analysis->supportCount(); ++i) {
            EXPECT_NEAR(reaction(i + 1), c.reactions[i], 0.01) << "support " << i + 1;
            EXPECT_NEAR(analysis->NetUplift(i + 1, totalLoad, 1).Value, c.uplifts[i], 0.01)
                << "support " << i + 1;
        }
        for (const auto& [sign, expected] : {std::pair(-1, c.leastMoment), std::pair(1, c.largestMoment)}) {
            const Extreme found = extremeMoment(sign);
            EXPECT_NEAR(found.value, expected.value, 0.1);
            EXPECT_NEAR(found.location, expected.location, 0.01);
            EXPECT_EQ(found.mask, expected.mask);
        }
        for (int i = 0; i < analysis->memberCount(); ++i)
            EXPECT_NEAR(deflection(i + 1), c.deflections[i], 0.00002) << "member " << i + 1;
    }
}

}  // namespace
}  // namespace selvara
