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
        EXPECT_EQ(governingChordForce(first, {endPiece, panel}), expected);
        EXPECT_EQ(governingChordForce(last, {panel, endPiece}), expected);
    }
}

}  // namespace
}  // namespace trelvapi
