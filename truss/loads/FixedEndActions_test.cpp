/*
 * Checks the end actions of single loads on one level member against values worked out by hand,
 * then the release at the ridge and the step to the nodes. Downward loads are negative, so the
 * upward end forces come out positive.
 */
#include "FixedEndActions.h"

#include <gtest/gtest.h>

#include <algorithm>

#include "truss/testing/HandModel.h"

namespace trelvapi {
namespace {

constexpr int member = 6;  // from node 3 to node 5, 48 in long

// One load gives one loaded member, so front() is the whole result.
LoadedMember loaded(const TrussModel& model, const MemberLoad& load) {
    return fixedEndActions(model, {&load, 1}).front();
}

TrussModel twoPanels() {
    return levelModel({0, 3, 51, 99, 102}, {20, 27, 75, 82});
}

// The order is left moment, left force, right moment, right force.
void expectActions(const ByEnd<EndAction>& actions, const std::array<double, 4>& expected) {
    EXPECT_NEAR(actions[End::left].Moment, expected[0], 1e-9);
    EXPECT_NEAR(actions[End::left].Transverse, expected[1], 1e-9);
    EXPECT_NEAR(actions[End::right].Moment, expected[2], 1e-9);
    EXPECT_NEAR(actions[End::right].Transverse, expected[3], 1e-9);
}

TEST(FixedEndActions, AgreeWithClosedForms) {
    struct Case {
        const char* name;
        Shape shape;
        double from, to, load;
        std::array<double, 4> actions;
    };
    // The rising load from 12 to 36 totals 120 with its centre at 28, so simple supports would
    // take 50 and 70. The end moments of 558 and -762 shift 204 / 48 = 4.25 to the right, giving
    // 45.75 and 74.25.
    const Case cases[] = {
        {"wL^2/12", Shape::uniform, 0, 48, 10, {1920, 240, -1920, 240}},
        {"wc(3L^2 - c^2)/24L", Shape::uniform, 12, 36, 10, {1320, 120, -1320, 120}},
        {"wL^2/30 and wL^2/20", Shape::rising, 0, 48, 10, {768, 72, -1152, 168}},
        {"by integration", Shape::rising, 12, 36, 10, {558, 45.75, -762, 74.25}},
        {"its mirror image", Shape::falling, 12, 36, 10, {762, 74.25, -558, 45.75}},
        {"Pab^2/L^2", Shape::point, 12, 36, 800, {5400, 675, -1800, 125}},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        expectActions(loaded(twoPanels(), {false, c.from, c.to, 0, -c.load, member, c.shape}).actions,
                      c.actions);
    }
}

// Freeing one end raises the other moment from 1920 to 2880. The shear of 2880 / 48 = 60 then
// turns 240 and 240 into 300 at the fixed end and 180 at the hinge. Hinging each end in turn
// covers both branches.
TEST(FixedEndActions, AMemberAtTheRidgeIsAProppedCantilever) {
    TrussModel model = twoPanels();
    const MemberLoad load{false, 0, 48, 0, -10, member, Shape::uniform};
    model.RidgeHinge = 5;
    expectActions(loaded(model, load).actions, {2880, 300, 0, 180});
    model.RidgeHinge = 3;
    expectActions(loaded(model, load).actions, {0, 180, -2880, 300});
}

// The end actions of the point load reach the nodes with their signs reversed. The axial load of
// 100 sits a quarter of the way along, so the far node takes 25 of it.
TEST(FixedEndActions, LoadTheFreedomsOfTheNodes) {
    const TrussModel model = twoPanels();
    const auto loads = loadsOnNodes(model, loaded(model, {false, 12, 36, 100, -800, member, Shape::point}));
    const std::pair<int, double> expected[] = {{model.NodeDofTable[3][Freedom::rotation], -5400},
                                               {model.NodeDofTable[5][Freedom::x], 25},
                                               {model.NodeDofTable[5][Freedom::y], -125}};
    for (const auto& [freedom, load] : expected)
        EXPECT_DOUBLE_EQ(std::ranges::find(loads, freedom, &FreedomLoad::freedom)->load, load);
}

}  // namespace
}  // namespace trelvapi
