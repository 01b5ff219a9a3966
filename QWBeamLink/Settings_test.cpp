/*
 * Checks that a packed panel ID splits into deck and topping, and that different codes of the same
 * deck come out as one.
 */
#include "Settings.h"

#include <gtest/gtest.h>

namespace mirevo {
namespace {

TEST(Settings, ReadTheDeckInBothCodes) {
    struct Case {
        std::int32_t id, deck, topping;
    };
    // 20 and 24 are both deck 6; 0 and 99 have no case of their own and fall back to 3.
    const Case cases[] = {
        // clang-format off
        {2 * 4096 + 21, 3, 2},
        {19,            5, 0},
        {20,            6, 0},
        {24,            6, 0},
        {22,            3, 0},
        {23,            4, 0},
        {4096 + 25,     7, 1},
        {5,             5, 0},
        {7,             7, 0},
        {0,             3, 0},
        {99,            3, 0},
        // clang-format on
    };
    for (const Case& c : cases) {
        Settings settings;
        settings.SheathingPanelID = c.id;
        EXPECT_EQ(settings.deck(), c.deck) << c.id;
        EXPECT_EQ(settings.topping(), c.topping) << c.id;
    }
}

}  // namespace
}  // namespace mirevo
