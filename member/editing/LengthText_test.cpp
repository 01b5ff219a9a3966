/*
 * Checks the written form of lengths against fixed texts and against ParseLength.
 */
#include "LengthText.h"

#include <gtest/gtest.h>

#include "member/services/modArdeno.h"

namespace selvara {
namespace {

TEST(LengthText, HasWholeFeetAndUpToThreeDecimalsOfAnInch) {
    const std::pair<float, const char*> cases[] = {
        {12.5f,      "12'- 6.0\"" },
        {2.958333f,  "2'- 11.5\"" },
        {1.0104167f, "1'- 0.125\""},
        {0,          "0'- 0.0\""  },
        {1.99999f,   "2'- 0.0\""  },
        {-0.5f,      "-1'- 6.0\"" },
    };
    for (const auto& [feet, text] : cases) EXPECT_EQ(FormatLength(feet), text);
}

TEST(LengthText, ReadsBackAsTheSameLength) {
    // A foot has 192 sixteenths of an inch. As 7 shares no factor with 192, the steps up to 70
    // feet meet each sixteenth within a foot.
    for (int sixteenths = 0; sixteenths < 70 * 192; sixteenths += 7) {
        const float feet = static_cast<float>(sixteenths) / 192;
        ASSERT_NEAR(ParseLength(FormatLength(feet)), feet, 0.0001) << FormatLength(feet);
    }
}

}  // namespace
}  // namespace selvara
