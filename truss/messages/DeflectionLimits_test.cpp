/*
 * Checks GetDeflectionLimits on a table of spans and uses, among them floor spans at the end of
 * the short range and just past it.
 */
#include "DeflectionLimits.h"

#include <gtest/gtest.h>

namespace trelvapi {
namespace {

TEST(DeflectionLimits, GoByTheUseAndTheSpan) {
    using enum Application;
    struct Case {
        double span;
        Application application;
        bool sloped;
        int code;
        double total, live, liveRatio;
    };
    // For a commercial floor the short range ends at 192 inches, as 192 / 480 = 240 / 600 = 0.4.
    // At 193 the limit is still 0.4, but the ratio has changed to 600.
    const Case cases[] = {
        // clang-format off
        {286, residentialFloor, false, 1, 1.1917, 0.5958, 480},
        {200, residentialFloor, false, 1, 0.8333, 0.5,    480},
        {180, residentialFloor, false, 1, 0.75,   0.5,    360},
        {286, commercialFloor,  true,  1, 1.1917, 0.4767, 600},
        {193, commercialFloor,  false, 1, 0.8042, 0.4,    600},
        {192, commercialFloor,  false, 1, 0.8,    0.4,    480},
        {286, roof,             false, 1, 1.1917, 0.7944, 360},
        {286, snowRoof,         true,  1, 1.5889, 1.1917, 240},
        {286, snowRoof,         true,  7, 1.5889, 0.7944, 360},
        // clang-format on
    };
    for (const Case& c : cases) {
        // Names the row by its index when a check fails.
        SCOPED_TRACE(&c - cases);
        const DeflectionLimits limits = GetDeflectionLimits(c.span, c.application, c.sloped, c.code);
        EXPECT_NEAR(limits.Total.Limit, c.total, 0.00005);
        EXPECT_NEAR(limits.Live.Limit, c.live, 0.00005);
        EXPECT_EQ(limits.Live.SpanRatio, c.liveRatio);
    }
}

}  // namespace
}  // namespace trelvapi
