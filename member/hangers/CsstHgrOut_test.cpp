/*
 * Checks the texts that a record makes of its fasteners: those for display, and the ID that tells
 * one hanger from another.
 */
#include "CsstHgrOut.h"

#include <gtest/gtest.h>

namespace selvara {
namespace {

TEST(HangerRecord, NamesItsFasteners) {
    struct Case {
        std::int32_t quantity, code;
        const char* text;
    };
    for (const Case& c : {Case{3, 1, "(3) 0.148x3"},
                          {8, 88, "(8) SDS 1/4\"x2.5\""},
                          {2, 73, "(2) 73"},
                          {2, 0, "(2) "},
                          {0, 1, ""}})
        EXPECT_EQ(CsstHgrOut({.tfNailType = c.code, .tfNailQty = c.quantity}).TFFastener(), c.text);
    // Without a quantity in the first place there is no face text, even if the second place has 6.
    EXPECT_EQ(CsstHgrOut({.hNailType = {1, 1}, .hNailQty = {0, 6}}).FaceFastener(), "");
}

TEST(HangerRecord, IsKnownByModelFastenersCapacitiesAndCost) {
    // The digits 214600 are quantity before type for face, joist and top: 2 and 1, 4 and 6, 0 and
    // 0. The nines in the second places leave no trace.
    EXPECT_EQ(HangerRecordID({.model = "ITS",
                              .hNailType = {1, 9},
                              .hNailQty = {2, 9},
                              .jNailType = 6,
                              .jNailQty = 4,
                              .Load = 1500,
                              .Uplift = 300,
                              .ici = 12}),
              "ITS|214600|1500|300|12");
}

}  // namespace
}  // namespace selvara
