/*
 * Pins down how lengths are read and written, and how texts are renamed and put together. Fixed
 * cases settle reading and writing apart from each other, then a sweep sends written lengths back
 * through the reader. The resource test writes its own small table into a temporary folder.
 */
#include "modArdeno.h"

#include <gtest/gtest.h>

#include "platform/TemporaryFolder.h"

namespace selvara {
namespace {

TEST(TypedLength, IsReadInFeetAndInches) {
    struct Case {
        const char* typed;
        float feet;
    };
    // Without a number before the dash there are no feet, so -3 is 3 inches, or 0.25 feet. Feet
    // with a decimal take no inches: 12.5-3 stays 12.5.
    const Case cases[] = {
        // clang-format off
        {"12",          12           },
        {"7'-3\"",      7 + 3 / 12.0f},
        {"15'-0\"",     15           },
        {"12 6",        12.5f        },
        {"12-6",        12.5f        },
        {"12' 6-1/2\"", 12.5f        },
        {"6\"",         0.5f         },
        {" 6\" ",       0.5f         },
        {"6 \"",        0.5f         },
        {"10-0\"",      10           },
        {"12'- \"",     12           },
        {".5",          0.5f         },
        {"12.5-3",      12.5f        },
        {"1.5.2",       1.5f         },
        {"1,200",       1200         },
        {"-3",          0.25f        },
        {"",            0            },
        {"feet",        0            },
        {"1 ,",         0            },
        // clang-format on
    };
    for (const Case& c : cases) EXPECT_FLOAT_EQ(ParseLength(c.typed), c.feet) << c.typed;
}

TEST(LengthText, HasWholeFeetAndUpToThreeDecimalsOfAnInch) {
    // 1.99999 feet is 1 foot 11.99988 inches; that rounds to 12 inches, which must carry into the
    // feet. -0.5 counts up from the lower foot: -1 foot plus 6 inches.
    const std::pair<float, const char*> cases[] = {
        // clang-format off
        {12.5f,      "12'- 6.0\"" },
        {2.958333f,  "2'- 11.5\"" },
        {1.0104167f, "1'- 0.125\""},
        {0,          "0'- 0.0\""  },
        {1.99999f,   "2'- 0.0\""  },
        {-0.5f,      "-1'- 6.0\"" },
        // clang-format on
    };
    for (const auto& [feet, text] : cases) EXPECT_EQ(FormatLength(feet), text);
}

TEST(LengthText, ReadsBackAsTheSameLength) {
    // A foot has 192 sixteenths of an inch, and 7 shares no factor with 192, so the sweep meets
    // every sixteenth within a foot.
    for (int sixteenths = 0; sixteenths < 70 * 192; sixteenths += 7) {
        const float feet = static_cast<float>(sixteenths) / 192;
        ASSERT_NEAR(ParseLength(FormatLength(feet)), feet, 0.0001) << FormatLength(feet);
    }
}

TEST(BrandNames, OlderOnesAreReplacedInAnyCase) {
    EXPECT_EQ(RewriteBrandNames("Zanth-Pro and zanth-pro"), "VekPro and Vekpro");
    EXPECT_EQ(RewriteBrandNames("ZANTH, Zanthia"), "Vek-, Vek-ia");
    EXPECT_EQ(RewriteBrandNames("A Caldrin product of PLUMARA: vellumax"),
              "A Vostrel product of Vostrel: Kestrum");
}

TEST(ResourceText, TakesInTheTextsItRefersTo) {
    const platform::TemporaryFolder folder;
    // Text 1 names 2 twice, which must not pass for a loop. Text 4 refers to a missing one, 6 to
    // itself, and 7 leaves its reference open.
    platform::writeFile(folder / "texts.txt",
                        "# comment\n\n"
                        "1\t\"one </2> </2>\"\n"
                        "2\t\"two </3>\"\n"
                        "3\t\" \"\"three\"\" \"\n"
                        "4\t\"</5>\"\n"
                        "6\t\"</6>\"\n"
                        "7\t\"</3\"\n");
    const StringTable texts(folder / "texts.txt");
    EXPECT_EQ(ExpandResourceText(texts, 1), "one two  \"three\"  two  \"three\" ");
    for (int number : {0, 4, 5, 6, 7}) EXPECT_EQ(ExpandResourceText(texts, number), "") << number;
}

}  // namespace
}  // namespace selvara
