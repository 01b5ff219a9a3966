#include "KeyFilters.h"

#include <gtest/gtest.h>

namespace selvara {
namespace {

// What stands in an empty field after these keys.
template <class Filter>
std::string typed(platform::Text keys, Filter passes) {
    std::string text;
    for (const char key : keys)
        if (passes(key, text)) text += key;
    return text;
}

TEST(KeyFilters, LetEachMarkPassOnce) {
    const platform::Text keys = "-1a2.'' 3 .-\"\"";
    EXPECT_EQ(typed(keys, [](char key, auto text) { return NumericOnly(key, Sign::any, text); }), "-12.3.");
    EXPECT_EQ(typed(keys, [](char key, auto text) { return NumericOnly(key, Sign::positive, text); }),
              "12.3.");
    EXPECT_EQ(typed(keys, [](char key, auto text) { return decimalOnly(key, Sign::any, text, false); }),
              "-12.3");
    EXPECT_EQ(typed(keys, FeetInchKeyFilter), "-12.'3.-\"");
    EXPECT_EQ(typed(keys, GridFeetInchKeyFilter), "-12.' 3.-\"");
    EXPECT_EQ(typed("5 3/8", GridFeetInchKeyFilter), "5 3/8");
}

TEST(KeyFilters, ANumberThatIsAllSelectedDoesNotCount) {
    EXPECT_TRUE(NumericOnly('-', Sign::any, "-4", true));
    EXPECT_TRUE(decimalOnly('.', Sign::any, "0.25", true));
}

}  // namespace
}  // namespace selvara
