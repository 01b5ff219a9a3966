/*
 * Runs the floor edits on the member of the fixture and looks at what record, choices and design
 * hold afterwards. An edit answers the message of its refusal, or an empty text if it went
 * through. What is stored by code is looked at again after saving and reopening.
 */
#include "FloorEdits.h"

#include "EditingTest.h"
#include "SpanEdits.h"

namespace selvara {
namespace {

using FloorEdits = EditingTest;

TEST_F(FloorEdits, RecordAndDesignHoldTheSameRatio) {
    const struct {
        const char* typed;
        int least;
        const char* told;
        int ratio;
    } cases[] = {
        // clang-format off
        {"420",     0,   "",                           420},
        {"240",     0,   "",                           360}, // the least for a floor
        {"400",     480, "",                           480},
        {"",        0,   "Mandatory entry.",           480},
        {"32000.5", 0,   "Input number is too large.", 480},
        {"-1e9",    0,   "",                           360},
        // clang-format on
    };
    // The cases build on each other: both refusals expect the 480 that the case before them left,
    // so their order matters.
    for (const auto& c : cases) {
        EXPECT_EQ(edit(enterRatio, RatioLoad::live, c.typed, c.least), c.told);
        EXPECT_EQ(ratioChoices(member, RatioLoad::live).Text, std::to_string(c.ratio));
        EXPECT_EQ(design().DeflectionCriteriaLL(), c.ratio);
    }
    edit(enterRatio, RatioLoad::total, "100", 0);
    EXPECT_EQ(record().TLDefl, 240);
}

TEST_F(FloorEdits, RatioLimitsTheDeflection) {
    edit(enterSpan, 1, "15");
    edit(enterRatio, RatioLoad::live, "480", 0);
    document.design();
    // The span of 15 feet is 180 inches, so 180 / 480 allows 0.375 inches.
    EXPECT_NEAR(design().MaximumDeflectionLL().Allowable, 180.0 / 480, 1e-4);
}

TEST_F(FloorEdits, EachMaterialIsStoredByItsOwnCode) {
    edit(chooseMaterial, FloorPart::topping, 1);
    edit(chooseMaterial, FloorPart::sheathing, 2);
    edit(chooseMaterial, FloorPart::ceiling, 2);
    edit(chooseMaterial, FloorPart::blocking, 3);
    edit(chooseAttachment, 1);
    saveAndReopen();
    // Sheathing tells code and place apart: its entry 2 is stored as 6, while the other parts have
    // codes equal to their entries.
    EXPECT_EQ((std::array{record().Topping, record().Sheathing, record().Ceiling, record().Bridging}),
              (std::array{1, 6, 2, 3}));
    EXPECT_EQ(materialChoices(member, FloorPart::sheathing).Chosen, 2);
    EXPECT_EQ(record().AppMemUse, "Floor Joist");
    EXPECT_EQ(attachmentChoices(record()).Text, "Nailed");
}

}  // namespace
}  // namespace selvara
