#include "PanelPoints.h"

#include <gtest/gtest.h>

namespace trelvapi {
namespace {

// 500 lb at the tip of a chord that slopes by 3 in 5 pull or press along its end piece with 300 lb.
TEST(PanelPoints, TheLastPinHoldsWhatLoadsItMore) {
    const struct {
        double endPiece, panel, expected;
    } cases[] = {
        {0, -800, -800},
        {300, -20, 300},
        {-300, -20, -300},
        {300, -800, -800},
    };
    for (const auto& [endPiece, panel, expected] : cases) {
        const PanelPoint first{1, {}, {true, false}, false}, last{1, {}, {false, true}, false};
        EXPECT_EQ(first.governingChordForce({endPiece, panel}), expected);
        EXPECT_EQ(last.governingChordForce({panel, endPiece}), expected);
    }
}

// Left of a pin between two level panels, and right of it
TEST(PanelPoints, APinBetweenAPullAndAPushCountsBoth) {
    const PanelPoint pin{5, {6, 7}, {}, false};
    const struct {
        double one, other, force, tension;
    } cases[] = {
        {-800, 300, -800, 300},
        {800, -300, 800, 0},
        {-800, -300, -300, 0},
        {-800, -0.2, -800, 0},
    };
    for (const auto& [one, other, force, tension] : cases) {
        for (const auto& [left, right] : {std::pair{one, other}, {other, one}}) {
            const PanelPointResult result =
                pin.resultUnder({.onLeft = {.x = left}, .onRight = {.x = -right}});
            EXPECT_EQ(result.ChordForce, force) << left << " " << right;
            EXPECT_EQ(result.TensionBeside, tension) << left << " " << right;
        }
    }
}

}  // namespace
}  // namespace trelvapi
