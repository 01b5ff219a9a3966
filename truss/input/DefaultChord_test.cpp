/*
 * Runs a table of offers through the choice, with rows in which different rules decide, down to
 * the offer that yields nothing.
 */
#include "DefaultChord.h"

#include <gtest/gtest.h>

namespace trelvapi {
namespace {

TEST(DefaultChord, IsTheStrongestOfTheKindThatTheSeriesPrefers) {
    struct Case {
        const char* name;
        int series;
        Table<SeriesChord> offered;
        std::optional<SeriesChord> chosen;
    };
    // In the first row 10 is the smallest id but of the wrong kind, so 11 wins. In the second the
    // plain 30 goes before the smaller 20, because a double chord series asks for it first.
    const Case cases[] = {
        // clang-format off
        {"multi-grade",         1, {{10, false}, {12, true}, {11, true}},  {{11, true}} },
        {"grade 30 before LVL", 2, {{20, false}, {30, true}, {30, false}}, {{30, false}}},
        {"plain",               6, {{10, true}, {30, false}, {20, false}}, {{20, false}}},
        {"no plain one",        2, {{31, true}, {30, true}},               {{30, true}} },
        {"the only one",        1, {{12, false}},                          {{12, false}}},
        {"none suits",          1, {{10, false}, {11, false}},             std::nullopt },
        // clang-format on
    };
    for (const Case& c : cases)
        EXPECT_EQ(SelectDefaultChordMaterial(c.offered, c.series), c.chosen) << c.name;
}

}  // namespace
}  // namespace trelvapi
