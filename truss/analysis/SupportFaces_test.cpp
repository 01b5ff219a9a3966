#include "AnalysisTest.h"
#include "truss/records/ModelQuestions.h"

namespace trelvapi {
namespace {

constexpr double overSupport = 3.5 + 1.25, beyond = 12;  // from the bearing pin to the face, and to the tip

// With a load P at the tip: the chord has a on the support, and b beyond it.
TEST(SupportFaces, HoldAChordThatSinksAndLetOneRise) {
    struct Case {
        const char* name;
        double atTip, onSpan;
        bool isStiff;   // the truss beyond the pin
        double moment;  // the largest over the support
        LoadType ofSpan = LoadType::point;
    };
    const Case cases[] = {
        {"P b at the face where the truss does not give", 100, 0, true, 100 * beyond},
        {"P (a + b) where the span sinks and lifts the chord", 40, 4000, false, 40 * (overSupport + beyond)},
        {"P (a + b) where a roaming load may stand so", 40, 4000, false, 40 * (overSupport + beyond),
         LoadType::roaming},
        {"P (a + b) where the tip is lifted", -100, 0, false, 100 * (overSupport + beyond)},
    };
    for (const Case& c : cases) {
        for (const End end : bothEnds) {
            SCOPED_TRACE(std::string(c.name) + (end == End::left ? ", left" : ", right"));
            const EndShape overhanging{.topOverhang = beyond};
            LoadedTruss truss(end == End::left ? TrussShape{.left = overhanging}
                                               : TrussShape{.right = overhanging});
            truss.records.parameters.BaseLoads = {};
            TrussModel& model = truss.model;
            const int piece = EndMember(model, Chord::top, end);
            for (int member = 1; member <= model.MemberCount && c.isStiff; ++member) {
                model.MemberArea[member] *= 1e6;
                if (member != piece) model.MemberInertia[member] *= 1e6;
            }
            const double origin = truss.records.input.LeftEnd.TopChordEnd;
            const double tip = model.NodeX[chordEndNode(model, truss.records.input, Chord::top, end)];
            truss.carry({{.from = origin + tip, .dead = c.atTip},
                         {.type = c.ofSpan, .from = 144, .to = 192, .dead = c.onSpan}});
            const LoadCaseTables analysedCases = analysed(truss).cases;
            EXPECT_NEAR(bendingAtPin(analysedCases, 1, model.SupportNodes[end].pin), c.moment,
                        c.moment / 200);
        }
    }
}

// Through a soft truss the push at one end turns the chord at the other. All is alike on both sides.
TEST(SupportFaces, PushAlikeAtBothEnds) {
    const EndShape overhanging{.topOverhang = beyond};
    LoadedTruss truss({.left = overhanging, .right = overhanging});
    truss.records.parameters.BaseLoads = {};
    TrussModel& model = truss.model;
    for (int web = 1; web <= model.WebMemberCount; ++web) model.MemberArea[web] /= 1e4;
    const ByEnd<int> tips = truss.loadContext().index.ChordEndNodes[Chord::top];
    const double origin = truss.records.input.LeftEnd.TopChordEnd;
    truss.carry({{.from = origin + model.NodeX[tips[End::left]] + 1, .dead = 100},
                 {.from = origin + model.NodeX[tips[End::right]] - 1, .dead = 100}});
    const LoadCaseTables cases = analysed(truss).cases;
    const auto nodes = cases.PanelPointResults[1];
    EXPECT_LT(nodes[tips[End::left]].Deflection, 0);
    EXPECT_NEAR(nodes[tips[End::left]].Deflection / nodes[tips[End::right]].Deflection, 1, 1e-4);
}

}  // namespace
}  // namespace trelvapi
