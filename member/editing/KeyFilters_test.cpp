/*
 * Types strings into the filters one key at a time and compares what is left. Small wrappers fix
 * the sign, so that all filters share one signature. The last test asks the filters directly, as
 * typed never has its text selected.
 */
#include "KeyFilters.h"

#include <gtest/gtest.h>

namespace selvara {
namespace {

using Filter = bool (*)(char key, platform::Text text, bool allSelected);

bool anyNumber(char key, platform::Text text, bool allSelected) {
    return NumericOnly(key, Sign::any, text, allSelected);
}
bool positiveNumber(char key, platform::Text text, bool allSelected) {
    return NumericOnly(key, Sign::positive, text, allSelected);
}
bool decimal(char key, platform::Text text, bool allSelected) {
    return decimalOnly(key, Sign::any, text, allSelected);
}

// What stands in an empty field after these keys.
std::string typed(platform::Text keys, Filter passes) {
    std::string text;
    // The filter sees what has passed so far, not the keys that were dropped.
    for (const char key : keys)
        if (passes(key, text, false)) text += key;
    return text;
}

TEST(KeyFilters, DropWhatCannotBeginANumberAndRepeatedMarks) {
    // The second minus goes, but the last point stays, as NumericOnly does not count points.
    EXPECT_EQ(typed("Hall -1-2.5.", anyNumber), "-12.5.");
    EXPECT_EQ(typed("-4", positiveNumber), "4");
    EXPECT_EQ(typed("0..5", decimal), "0.5");
    EXPECT_EQ(typed("x ''7", FeetInchKeyFilter), "'7");
    EXPECT_EQ(typed("  7", GridFeetInchKeyFilter), " 7");
}

TEST(KeyFilters, DropNothingThatWouldLeaveAnotherValue) {
    // Each text begins with a digit, so what follows must pass. Without its comma, "1,5" would
    // turn into 15.
    for (const Filter passes : {anyNumber, positiveNumber, decimal, FeetInchKeyFilter, GridFeetInchKeyFilter})
        for (const char* text : {"1,5", "5 3/8", "7 3 8", "6''", "10-15", "6in", "1.5k"})
            EXPECT_EQ(typed(text, passes), text);
}

TEST(KeyFilters, TextThatIsAllSelectedDoesNotCount) {
    EXPECT_TRUE(NumericOnly('-', Sign::any, "-4", true));
    EXPECT_TRUE(decimalOnly('.', Sign::any, "0.25", true));
    EXPECT_FALSE(GridFeetInchKeyFilter('x', "20'- 0.0\"", true));
}

}  // namespace
}  // namespace selvara
