/*
 * Checks the ratio of an applied force to its capacity, above all where that capacity is no usable
 * number.
 */
#include "StrengthCases.h"

#include <gtest/gtest.h>

#include <limits>

namespace selvara {
namespace {

TEST(StrengthRatio, NothingPassesWithoutAKnownCapacity) {
    constexpr float unknown = std::numeric_limits<float>::quiet_NaN();
    // The sign of the force drops out: 150 / 100.
    EXPECT_EQ(StrengthRatio(-150, 100), 1.5);
    for (const auto& [applied, allowable] :
         {std::pair{150.0f, 0.0f}, {150.0f, -100.0f}, {150.0f, unknown}, {unknown, 100.0f}})
        EXPECT_EQ(StrengthRatio(applied, allowable), 3.402823e38) << applied << " of " << allowable;
}

}  // namespace
}  // namespace selvara
